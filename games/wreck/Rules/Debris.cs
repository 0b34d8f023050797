namespace RopeWrecker;

/// <summary>What a piece gives way to.</summary>
public enum Weakness
{
    Anything,

    /// <summary>It laughs at the hook, but not at a tight rope that lies on it.</summary>
    Rope,

    /// <summary>It only goes with the others of its group.</summary>
    Neighbours,
}

/// <summary>A piece of a building.</summary>
public sealed class Debris : Component
{
    private const float BurstSeconds = 10, Floating = 3, Falls = 0.3f, FastestPush = 5;

    /// <summary>How it goes by itself: units a second for each of height, aside, and degrees a second.</summary>
    private const float Tipping = 0.55f, Aside = 0.9f, Tumbling = 90, Bursting = 1.1f;

    public Builder builder = null!;

    public Weakness weakness;

    /// <summary>Others count it among what holds them.</summary>
    public bool calculateNearList = true;

    [NotStored] public List<Debris> nearList = [];

    /// <summary>It waits to break, and it has.</summary>
    [NotStored] public bool hadRegisterBreak, hadBreak;

    /// <summary>It went because its neighbours had gone.</summary>
    [NotStored] public bool DelayBreaking;

    /// <summary>What it is pushed with when it comes off.</summary>
    [NotStored] public Vector3 force;

    public Vector3 Middle => Get<MeshRenderer>()!.Bounds.Center;

    /// <summary>A burst in the colours of a piece.</summary>
    public static void Show(SceneObject burst, Vector3 place, MeshRenderer piece, float size = 1)
    {
        burst.Transform.Position = place;
        burst.Transform.LocalScale = new(size);
        var paint = piece.Mesh!.Colors;
        var dye = paint.Count == 0 ? piece.Material!.Color
            : ParticleColor.AnyOf(Color.Unpack(paint[0]).Fade(1), Color.Unpack(paint[paint.Count / 2]).Fade(1));
        foreach (var emitter in burst.GetAllBelow<Emitter>(true))
        {
            emitter.Color = dye;
            emitter.Play();
        }
    }

    public void Break(Vector3 force)
    {
        this.force = force;
        if (hadRegisterBreak) return;
        hadRegisterBreak = true;
        builder.builderBroken.RegisterWillBreakDebris(this);
    }

    public void CompleteBreak()
    {
        if (hadBreak || IsDestroyed) return;
        hadBreak = hadRegisterBreak = true;
        foreach (var nested in Object.GetAllBelow<Debris>(true))
            if (nested != this) nested.Transform.SetParent(builder.Transform);
        builder.builderBroken.Forget(this);
        var middle = Middle;
        GameManager.Instance!.CreatBreakEffect(burst =>
        {
            Show(burst, middle, Get<MeshRenderer>()!);
            burst.Destroy(BurstSeconds);
            World.Sounds.Play("stone break", 0.5f);
        });
        builder.completeNumber++;
        if (builder.audioInterTime > 2)
        {
            builder.audioInterTime = 0;
            VintryToolKit.GetCurrentLevel<LevelEnter>()!.BuildBreakAudio.Play();
        }

        Transform.SetParent(VintryToolKit.GetCurrentLevel<LevelEnter>()!.Transform);
        var body = Object.GetOrAdd<Body3D>();
        body.Mass = 1;
        body.Drag = Falls;
        body.SpinDrag = Floating;
        // The higher, the faster towards the car, as a whole tower tips over. What nobody tears apart falls to all sides, like a house of cards.
        var (car, dice) = (VintryToolKit.GetCurrentLevel<LevelEnter>()!.levelBehaviour.car.Position, World.Dice);
        var apart = (middle - builder.builderBroken.Transform.Position) with { Y = 0 };
        var way = weakness == Weakness.Neighbours ? apart : (car - middle) with { Y = 0 };
        var tipping = weakness == Weakness.Neighbours ? Bursting : Tipping;
        // Low ones go to all sides.
        var pull = way / MathF.Max(way.Length(), 0.1f) * (middle.Y * tipping) + apart * (Aside / MathF.Max(middle.Y, 1));
        body.Velocity += Shorten(force * 2) + pull + new Vector3(dice.Range(-Aside, Aside), 0, dice.Range(-Aside, Aside));
        body.Spin += new Vector3(dice.Range(-Tumbling, Tumbling), dice.Range(-Tumbling, Tumbling), dice.Range(-Tumbling, Tumbling));
        // At first it really falls, then it comes to rest soon.
        CallLater(() => body.Drag = Floating, 1.5f);
    }

    protected override void OnUpdate()
    {
        if (hadRegisterBreak || DelayBreaking || nearList.Count == 0) return;
        var gone = 0;
        var way = Vector3.Zero;
        foreach (var other in nearList)
        {
            if (!other.hadBreak) continue;
            gone++;
            if (other.Get<Body3D>() is { IsDestroyed: false } body) way += body.Velocity;
        }

        if (gone <= nearList.Count / 2) return;
        force = way / gone;
        CompleteBreak();
        DelayBreaking = true;
    }

    private static Vector3 Shorten(Vector3 push) => push.Length() > FastestPush ? Vector3.Normalize(push) * FastestPush : push;
}

/// <summary>Pieces that let go together: when half of them, or of the groups beside them, are gone.</summary>
public sealed class BigDebris : Component
{
    private bool hadInit;

    public List<BigDebris> nearDebris = [];

    [NotStored] public List<Debris> SelfDebris = [];

    public bool hadBreak { get; private set; }

    public void Init()
    {
        SelfDebris = [.. Object.GetAllBelow<Debris>(true)];
        hadInit = true;
    }

    public void BigDebrisBreak()
    {
        hadBreak = true;
        // From above and from the front, so that none is in the way of another.
        var car = VintryToolKit.GetCurrentLevel<LevelEnter>()!.levelBehaviour.car.Position;
        foreach (var piece in SelfDebris.OrderByDescending(piece => MathF.Round(piece.Middle.Y)).ThenBy(piece => Vector3.Distance(piece.Middle, car)))
            piece.Break(default);
        SelfDebris.Clear();
    }

    protected override void OnUpdate()
    {
        if (!hadInit || hadBreak) return;
        var gone = SelfDebris.Count(piece => piece.hadBreak);
        var groups = nearDebris.Count(group => group.hadBreak);
        if (SelfDebris.Count == 1 ? gone == 1 : gone >= SelfDebris.Count / 2) BigDebrisBreak();
        else if (nearDebris.Count == 1 ? groups == 1 : groups > nearDebris.Count / 2) BigDebrisBreak();
    }
}
