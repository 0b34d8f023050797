namespace ZavorUzaz;

public enum CalType
{
    None,
    Add,
    Minus,
    Multiplication,
    Division,
}

public enum PlatformType
{
    LongW,
    ShortW,
    MidW,
    BounceMid,
    BounceShort,
    BounceLong,
}

/// <summary>The sums that stand on steps.</summary>
public static class Sums
{
    /// <summary>By how much a number of balls changes. Broken balls are lost.</summary>
    public static int Change(this CalType sign, int num, int curNum) => sign switch
    {
        CalType.Add => num,
        CalType.Minus => -num,
        CalType.Multiplication => curNum * num - curNum,
        CalType.Division => (num == 0 ? 0 : curNum / num) - curNum,
        _ => 0,
    };

    public static string Write(this CalType sign, int num) => sign switch
    {
        CalType.Add => $"+{num}",
        CalType.Minus => $"-{num}",
        CalType.Multiplication => $"x{num}",
        CalType.Division => $"÷{num}",
        _ => "",
    };
}

/// <summary>Something on which the train lands.</summary>
public class BaseHit : Component
{
    private const float Give = -0.14f;

    private static readonly Color Bright = new(1.45f, 1.4f, 1.05f);

    public virtual void onHit() { }

    /// <summary>Shines as long as the train hops to it: whoever sits in front hides where it lies.</summary>
    public void Shine(bool isNext)
    {
        foreach (var part in Object.GetAllBelow<MeshRenderer>())
            if (part.Name.Contains("Ban")) part.Values.Set("_Color", isNext ? Bright : Color.White);
    }

    /// <summary>Paints the boards of a step, and lets them give way.</summary>
    public static void changeColor(SceneObject obj, Color color)
    {
        foreach (var part in obj.GetAllBelow<MeshRenderer>())
        {
            if (!part.Name.Contains("Ban")) continue;
            part.Values.Set("_Color", color);
            part.Transform.Punch(new(0, Give, 0), 0.35f, 2, 0.4f);
        }
    }
}

/// <summary>A step with a sum.</summary>
public sealed class Platform : BaseHit
{
    public CalType mCalType;
    public int num = 5;
    public PlatformType mType = PlatformType.MidW;
    public Color HitColor = Color.White;
    public Color Text_BuffColor = Color.White;
    public Color Text_DeBuffColor = Color.White;
    public TextRenderer textNum = null!;

    // One for each type. A step that never changes its shape has only that one.
    public SceneObject? Obj_LongW;
    public SceneObject? Obj_ShortW;
    public SceneObject? Obj_MidW;
    public SceneObject? Obj_BounceMid;
    public SceneObject? Obj_BounceShort;
    public SceneObject? Obj_BounceLong;

    /// <summary>From there one flies twice as high and long.</summary>
    public bool IsBouncy => mType is PlatformType.BounceMid or PlatformType.BounceShort or PlatformType.BounceLong;

    private SceneObject?[] Shapes => [Obj_LongW, Obj_ShortW, Obj_MidW, Obj_BounceMid, Obj_BounceShort, Obj_BounceLong];

    public int ChangeNum(int curNum) => mCalType.Change(num, curNum);

    public void setText()
    {
        num = Math.Abs(num);
        textNum.Text = mCalType.Write(num);
        textNum.Color = mCalType is CalType.Minus or CalType.Division ? Text_DeBuffColor : Text_BuffColor;
    }

    public void setPlatformType()
    {
        foreach (var (type, shape) in Shapes.Index())
            if (shape != null) shape.SetActive(type == (int)mType);
    }

    public override void onHit()
    {
        var shape = Shapes[(int)mType];
        if (shape == null) return;
        changeColor(shape, HitColor);
        if (IsBouncy) playAni(shape);
        textNum.Transform.PunchScale(new(0.4f), 0.35f);
    }

    public void playAni(SceneObject obj) => obj.Transform[0].Get<ClipPlayer>()!.Play("Bounce");

    protected override void OnAuthored()
    {
        setText();
        setPlatformType();
    }
}

/// <summary>A golden step.</summary>
public sealed class SpcPlatform : BaseHit
{
    public CalType mCalType = CalType.Multiplication;
    public int num = 5;
    public TextRenderer textNum = null!;
    public SceneObject Obj_MidW = null!;
    public Emitter[] parts = [];

    public int ChangeNum(int curNum) => mCalType.Change(num, curNum);

    public void setText(int n)
    {
        num = Math.Abs(n);
        textNum.Text = mCalType.Write(num);
    }

    public override void onHit()
    {
        playEffect();
        textNum.Transform.PunchScale(new(0.5f), 0.35f);
    }

    public void playEffect()
    {
        foreach (var part in parts) part.Play();
    }
}

/// <summary>A step with a white mark that is to be hit.</summary>
public sealed class FeverPlatform : BaseHit
{
    private const float Farthest = 0.3f, Sight = 1;

    public Transform ObjFeverPoint = null!;
    public Color PonitColor = Color.White;

    /// <summary>How far the mark lies from the middle.</summary>
    public float PonitX;

    public Color NormalColor = Color.White;
    public Color HitColor = Color.White;

    /// <summary>Along the hollow of the step.</summary>
    public void setPoint(float x)
    {
        ObjFeverPoint.LocalPosition = new(x, ObjFeverPoint.LocalPosition.Y, MathF.Abs(x) / Farthest * 0.0291f - 1.2751f);
        ObjFeverPoint.LocalEuler = new(0, -50 * x, 0);
    }

    public bool CheckHitPoint(Ball ball)
    {
        if (World.Physics3D.Ray(ball.Transform.Position, -Vector3.UnitY, Sight, 1 << LayerDefine.LAYER_Fever) is null) return false;
        foreach (var part in ObjFeverPoint.Object.GetAllBelow<MeshRenderer>()) part.Values.Set("_Color", PonitColor);
        World.Effects.Play("stars", ObjFeverPoint.Position);
        return true;
    }

    public override void onHit() => changeColor(Object, HitColor);

    protected override void OnAuthored()
    {
        PonitX = Math.Clamp(PonitX, -Farthest, Farthest);
        setPoint(PonitX);
    }
}

public sealed class Finish : BaseHit
{
    /// <summary>The most with which one can come here.</summary>
    public int Best;

    public Color NormalColor = Color.White;
    public Color HitColor = Color.White;

    public override void onHit() => changeColor(Object, HitColor);
}

/// <summary>Swallows some balls, and becomes a trampoline then.</summary>
public sealed class SingleCup : Component
{
    public int num = 5;
    public SceneObject Bounse = null!;
    public SceneObject Cup = null!;
    public TextRenderer textNum = null!;

    /// <summary>How many it still takes.</summary>
    [field: NotStored] public int curHp { get; private set; }

    public void minusNum()
    {
        curHp--;
        setText(curHp);
        Cup.Transform.KillTweens();
        Cup.Transform.LocalScale = new(1.1f, 0.9f, 1.1f);
        Cup.Transform.ScaleTo(1, 0.2f);
        if (curHp != 0) return;
        Bounse.SetActive(true);
        Cup.SetActive(false);
        textNum.Object.SetActive(false);
    }

    public void setText(int n) => textNum.Text = $"{Math.Abs(n)}";

    protected override void OnCreate() => curHp = num;

    protected override void OnAuthored() => setText(num);
}

/// <summary>Where all want to be: the hatch of the van.</summary>
public sealed class LevelEndBox : Component
{
    /// <summary>To which the balls fly.</summary>
    public Transform ballPos = null!;

    /// <summary>Where they drop, in turn.</summary>
    public Transform[] pos = [];

    public Emitter[] parts = [];

    /// <summary>Gives a little with each that comes in.</summary>
    public Transform Van = null!;

    private int index;

    /// <summary>The last one that came.</summary>
    [NotStored] public Ball? Guest;

    /// <summary>Whom one should see in the end.</summary>
    public Transform Hero => Guest != null ? Guest.Transform : Van;

    /// <summary>The last one looks out of the hatch.</summary>
    public void Welcome()
    {
        Guest!.Transform.Position = ballPos.Position + new Vector3(0, -0.46f, -0.18f);
        Guest.Transform.LocalScale = new(0.85f);
        Guest.Pop();
        Guest.Object.Feel(Mood.Grin);
        Shake();
        World.Sounds.Play("pop 1");
    }

    public Vector3 getNewPos()
    {
        index = (index + 1) % pos.Length;
        return pos[index].Position;
    }

    public void Shake()
    {
        Van.KillTweens();
        Van.LocalScale = new(1.02f, 0.96f, 1.02f);
        Van.ScaleTo(1, 0.25f).Ease(Ease.BackOut);
    }

    public void playEffect()
    {
        foreach (var part in parts) part.Play();
    }
}

/// <summary>
/// A sum that can be read wherever its step hangs. High up, where nobody lands soon, it makes room for the signs, and far ahead for those that come first.
/// </summary>
public sealed class SumSign : Component
{
    private const float MostTilt = 25, Highest = 112, Farthest = 20;

    protected override void OnLateUpdate()
    {
        var side = MathF.IEEERemainder(Transform.Parent!.Euler.Z, 360);
        Transform.LocalEuler = Transform.LocalEuler with { Z = Math.Clamp(side, -MostTilt, MostTilt) - side };
        Get<TextRenderer>()!.Enabled =
            MathF.Abs(side) < Highest && Transform.Position.Z - World.MainCamera!.Transform.Position.Z < Farthest;
    }
}

/// <summary>Turns with nothing that it hangs on.</summary>
public sealed class StaysUpright : Component
{
    protected override void OnLateUpdate() => Transform.Rotation = Quaternion.Identity;
}
