/*
 * Changes one property of a thing between two values, an in end and an out end. Most classes here
 * only set defaults in the constructor and put the value they are handed by Write onto a
 * transform, picture, light, sound or material; they hold no timing of their own. Where a value
 * can be relative or multiplied, the property as it first was is kept once and later writes count
 * from it, not from the last result. TweenActive writes nothing and acts on arrival, and
 * TweenMaterial is a plain Component that swaps without any time between.
 */
namespace ZizuVere;

public sealed class TweenPosition : PlaceOfTwo;

/// <summary>In degrees, seen from the parent.</summary>
public sealed class TweenRotation : TwoEnds<Vector3>
{
    public bool x = true, y = true, z = true, relative;

    private Vector3? originRot;

    public TweenRotation() => startState = StartStateType.In;

    protected override void Write(Vector3 value)
    {
        // Kept from the first write on, before anything is changed. Read anew each time, a
        // relative turn would add to its own result: 10 degrees and a value of 5 would give 15,
        // 20, 25 instead of staying at 15.
        originRot ??= Transform.LocalEuler;
        if (relative) value += originRot.Value;
        var now = Transform.LocalEuler;
        // An axis that is switched off gets back what it has now, not what it had at first, so
        // others may turn it meanwhile.
        Transform.LocalEuler = new(x ? value.X : now.X, y ? value.Y : now.Y, z ? value.Z : now.Z);
    }
}

public sealed class TweenScale : TwoEnds<Vector3>
{
    public bool x = true, y = true, z = true, relative;

    private Vector3? originScale;

    /// <summary>
    /// The in end has a depth of 0, and it is written as long as z is on. With relative it adds
    /// nothing, so the depth stays as it was.
    /// </summary>
    public TweenScale() => (valueIn, startState) = (new(1, 1, 0), StartStateType.Out);

    protected override bool WakesBothWays => false;

    protected override void Write(Vector3 value)
    {
        originScale ??= Transform.LocalScale;
        if (relative) value += originScale.Value;
        var now = Transform.LocalScale;
        Transform.LocalScale = new(x ? value.X : now.X, y ? value.Y : now.Y, z ? value.Z : now.Z);
        // Only a Rectangle can lie in a layout, so only then is a new scale reported.
        if (Transform is Rectangle) Layouts.SetDirty(Transform);
    }
}

/// <summary>Of something on a canvas.</summary>
public sealed class TweenSize : TwoEnds<Vector2>
{
    public bool x = true, y = true, relative;

    private Vector2? originValue;

    public TweenSize()
    {
        // One number fills both sides: 100 by 100 at the in end, 50 by 50 at the out end.
        valueIn = new(100);
        valueOut = new(50);
        startState = StartStateType.Out;
    }

    protected override void Write(Vector2 value)
    {
        if (Transform is not Rectangle area) return;
        originValue ??= area.Size;
        if (relative) value += originValue.Value;
        area.Size = new(x ? value.X : area.Size.X, y ? value.Y : area.Size.Y);
    }
}

/// <summary>Of a group on a canvas, a picture there, or one in the world.</summary>
public sealed class TweenAlpha : TwoEnds<float>
{
    /// <summary>Times what it had when it was made.</summary>
    public bool multiplier;

    private float originValue = 1;

    public TweenAlpha()
    {
        valueIn = 1;
        timeIn = 1;
        timeOut = 1;
    }

    protected override bool RestartsWhenTold => true;

    protected override bool JumpsWhenHidden => true;

    protected override bool WakesBothWays => false;

    protected override bool TellsLast => true;

    protected override void OnCreate()
    {
        var group = Get<CanvasGroup>();
        var image = Get<Image>();
        var sprite = Get<SpriteRenderer>();
        // Asks in the same order as Write, so the factor comes from the component that is painted
        // later. A picture added after this moment is not asked, and the factor stays 1.
        originValue = group != null ? group.Opacity : image != null ? image.Color.A : sprite != null ? sprite.Color.A : 1;
    }

    protected override void Write(float value)
    {
        // Something made at 0.5 thus goes between 0 and 0.5 when the ends are 0 and 1.
        if (multiplier) value *= originValue;
        // Looked up at each write, so a picture that was added after this tween is painted as
        // well.
        var group = Get<CanvasGroup>();
        var image = Get<Image>();
        var sprite = Get<SpriteRenderer>();
        if (group != null) group.Opacity = value;
        else if (image != null) image.Color = image.Color with { A = value };
        else if (sprite != null) sprite.Color = sprite.Color with { A = value };
    }
}

/// <summary>Of a picture on a canvas.</summary>
public sealed class TweenColor : TwoEnds<Color>
{
    /// <summary>The picture stays as clear as it is.</summary>
    public bool ignoreAlpha;

    public TweenColor()
    {
        valueIn = Color.White;
        valueOut = new(0.5f, 0.5f, 0.5f);
        timeIn = 1;
        timeOut = 1;
    }

    protected override bool RestartsWhenTold => true;

    protected override bool JumpsWhenHidden => true;

    protected override bool WakesBothWays => false;

    protected override bool TellsLast => true;

    protected override void Write(Color value)
    {
        var image = Get<Image>();
        // White written to a picture with an alpha of 0.3 keeps the 0.3 with ignoreAlpha, and
        // takes the alpha of the value without it.
        if (image != null) image.Color = ignoreAlpha ? value with { A = image.Color.A } : value;
    }
}

/// <summary>How strongly a sun shines.</summary>
public sealed class TweenIntensity : TwoEnds<float>
{
    private Color? originValue;

    public TweenIntensity()
    {
        valueIn = 1;
        timeIn = 1;
        timeOut = 1;
        startState = StartStateType.In;
    }

    protected override bool TellsLast => true;

    protected override void Write(float value)
    {
        var light = Get<SceneLight>();
        if (light == null) return;
        // Stays unset as long as there is no light, so the sun is read when there is one to dim.
        // One factor for the whole colour keeps its hue.
        originValue ??= light.Surroundings.Sun;
        light.Surroundings.Sun = originValue.Value * value;
    }
}

public sealed class TweenAudioPitch : TwoEnds<float>
{
    public bool relative, multiplier;

    private float? originValue;

    public TweenAudioPitch()
    {
        valueIn = 2;
        valueOut = 1;
        startState = StartStateType.Out;
    }

    protected override void Write(float value)
    {
        var source = Get<SoundSource>();
        if (source == null) return;
        originValue ??= source.Pitch;
        // If both flags are set, relative wins. From a pitch of 1.5 a value of 2 gives 3.5
        // relative, 3 multiplied and 2 with neither.
        source.Pitch = relative ? originValue.Value + value : multiplier ? originValue.Value * value : value;
    }
}

public sealed class TweenAudioVolume : TwoEnds<float>
{
    public bool relative, multiplier;

    private float? originValue;

    public TweenAudioVolume()
    {
        valueIn = 2;
        valueOut = 1;
        startState = StartStateType.Out;
    }

    protected override void Write(float value)
    {
        var source = Get<SoundSource>();
        if (source == null) return;
        originValue ??= source.Volume;
        // Relative wins here too. From a volume of 0.4 a value of 2 gives 2.4, 0.8 or 2, handed on
        // without a limit.
        source.Volume = relative ? originValue.Value + value : multiplier ? originValue.Value * value : value;
    }
}

/// <summary>A value of the material, for this renderer alone.</summary>
public sealed class TweenMaterialValue : TwoEnds<Vector4>
{
    public enum ValueType
    {
        Float,
        Color,
        Vector,
    }

    public ValueType valueType;
    public string valueName = "";

    public TweenMaterialValue() => startState = StartStateType.Out;

    protected override void Write(Vector4 value)
    {
        var shown = Get<Renderer>();
        if (shown == null) return;
        // A Float takes X and drops the other three numbers; Color and Vector are both stored as
        // all four.
        if (valueType == ValueType.Float) shown.Values.Set(valueName, value.X);
        else shown.Values.Set(valueName, value);
    }
}

/// <summary>One material or the other, at once.</summary>
public sealed class TweenMaterial : Component
{
    public Material? valueIn, valueOut;
    public bool startState = true;

    private bool state;

    public bool State
    {
        get => state;
        set
        {
            if (value != state) ForceSetState(value);
        }
    }

    public void In() => State = true;

    public void Out() => State = false;

    public void Switch() => State = !state;

    public void ForceSetState(bool isIn)
    {
        state = isIn;
        var shown = Get<MeshRenderer>();
        if (shown != null) shown.Material = isIn ? valueIn : valueOut;
    }

    /// <summary>
    /// Forced, because state begins as false: through State, a startState of false would count as
    /// no change and valueOut would not be put on.
    /// </summary>
    protected override void OnStart() => ForceSetState(startState);
}

/// <summary>Shows or hides its object when the time is over.</summary>
public sealed class TweenActive : TwoEnds<float>
{
    public TweenActive()
    {
        valueIn = 1;
        timeIn = 1;
        timeOut = 1;
        startState = StartStateType.In;
    }

    protected override bool TellsLast => true;

    public override void ForceSetState(bool isIn)
    {
        base.ForceSetState(isIn);
        // Write does nothing here, so a jump has to switch the object itself; after a timed change
        // Arrive does it.
        Object.SetActive(isIn);
    }

    protected override void Write(float value) { }

    protected override void Arrive(bool isIn) => Object.SetActive(isIn);
}
