using Quib;

namespace DiviveZeri.JaroPlatformDuel;

public enum CubeType
{
    None,
    Normal,
    Bomb,
    Brick,
    Bounce,
}

/// <summary>What duellists stand on, and what stands between them.</summary>
public sealed class PlatformDuelCubeBase : QuibMono
{
    public CubeType type = CubeType.Normal;
}

/// <summary>Bullets bounce off.</summary>
public sealed class PlatformDuelCubeBounce : QuibMono;

public enum ECubeType
{
    /// <summary>Nothing moves it.</summary>
    Null,

    /// <summary>It gives way and swings back.</summary>
    Normal,
}

/// <summary>A block on a soft mooring: it gives way when somebody shoots from it, and may be a ferry.</summary>
public sealed class PlatformDuelPlatform : QuibMono
{
    private const float Pull = 140, Damping = 7;

    public ECubeType type = ECubeType.Normal;

    /// <summary>How far it goes to both sides, and how many seconds it needs until it is back.</summary>
    public Vector3 way;

    /// <inheritdoc cref="way"/>
    public float seconds;

    private Body3D body = null!;
    private Vector3 home;
    private float time;

    protected override void OnStart() => (body, home) = (Get<Body3D>()!, Transform.Position);

    protected override void OnFixedUpdate()
    {
        if (type == ECubeType.Null) return;
        var goal = home;
        var speed = Vector3.Zero;
        if (seconds > 0)
        {
            time += Clock.FixedStep;
            var turn = 2 * MathF.PI / seconds;
            var (sin, cos) = MathF.SinCos(time * turn);
            goal = home + way * sin;
            speed = way * (cos * turn);
        }

        body.AddForce((goal - Transform.Position) * Pull + (speed - body.Velocity) * Damping, Push.Acceleration);
    }
}

/// <summary>A bullet blows it up, and with it all that is near.</summary>
public sealed class PlatformDuelCubeBomb : QuibMono
{
    /// <summary>Until the next one follows.</summary>
    private const float Fuse = 0.14f;

    /// <summary>Nobody becomes faster than the blast itself.</summary>
    private const float Fastest = 8.5f;

    private static readonly Vector3 Lift = new(0, 0.35f, 0);

    public SceneObject? IntactCube, breakCube;
    public QuibFunc_OnCollideEnter? col;
    public float boomRange = 10, boomForce = 100, boomForcePlayer = 100;

    public bool isBreak { get; private set; }

    public void BreakCube()
    {
        if (isBreak) return;
        isBreak = true;
        IntactCube!.SetActive(false);
        breakCube!.SetActive(true);
        Rubble.Vanish(breakCube);
        Boom();
    }

    protected override void OnStart()
    {
        IntactCube!.SetActive(true);
        breakCube!.SetActive(false);
        col!.onCollideEnter += contact =>
        {
            if (contact.Other.Object.Get<PlatformDuelBullet>() != null) BreakCube();
        };
    }

    /// <summary>Whatever was found is pushed again with each further thing: the more there is around, the further everything flies.</summary>
    private void Boom()
    {
        var middle = Transform.Position;
        var duellists = new List<PlatformDuelPlayer>();
        var things = new List<Body3D>();
        foreach (var near in World.Physics3D.OverlapAll(Probe.Ball(boomRange), middle, triggers: false))
        {
            if (near.Object.Get<FigurePart>() is { } part) Add(duellists, part.Figure.Get<PlatformDuelPlayer>());
            else if (near.Object.Get<Body3D>() is { } body) Add(things, body);
            if (near.Object.GetAbove<PlatformDuelCubeBrick>() is { } wall) wall.BreakCube();
            foreach (var duellist in duellists)
                if (duellist.ragdollRig!.Trunk.Body.Velocity.Length() < Fastest) duellist.Push(boomForcePlayer * Away(duellist.Chest));
            foreach (var thing in things)
            {
                if (thing.GetAbove<PlatformDuelCubeBomb>() is { isBreak: false } other && !other.IsCallPending()) other.CallLater(other.BreakCube, Fuse);
                thing.AddForce(boomForce * Away(thing.Center), Push.Impulse);
            }
        }

        foreach (var duellist in duellists) Root.Any<QuibLevelMgr>()!.curLevel!.Savour(duellist);
        Root.Any<QuibVfxMgr>()!.PlayVfxForAWhile("EF_pinghengduijue_03_baozha", 3, middle + Lift);
        Root.Any<QuibSfxMgr>()!.PlaySfxForAWhile("Explosion 19", 3);
        Root.Any<VibrationMgr>()!.PlayPreset(HapticType.SoftImpact);
        Root.Any<PlatformDuelGameMgr>()!.Stop(0.06f);
        Root.Any<CameraMgr>()!.Tremble(1.8f, 0.4f);

        Vector3 Away(Vector3 place) => Vector3.Normalize(Vector3.Normalize(place - middle) + Lift);

        static void Add<T>(List<T> found, T? one) where T : Component
        {
            if (one != null && !found.Contains(one)) found.Add(one);
        }
    }
}

/// <summary>The first bullet cracks it, the second one shatters it.</summary>
public sealed class PlatformDuelCubeBrick : QuibMono
{
    /// <summary>Whole, cracked and in pieces.</summary>
    public SceneObject? IntactCube, preBreakCube, breakCube;

    /// <summary>Of the whole and of the cracked one.</summary>
    public QuibFunc_OnCollideEnter? col, col1;

    /// <summary>How hard the pieces fly apart.</summary>
    public float breakForce = 40;

    public bool isPreBreak { get; private set; }

    public bool isBreak { get; private set; }

    public void PreBreakCube()
    {
        if (isPreBreak) return;
        isPreBreak = true;
        Show(preBreakCube);
        Root.Any<VibrationMgr>()!.PlayPreset(HapticType.SoftImpact);
        Root.Any<QuibVfxMgr>()!.PlayVfxForAWhile("brick dust", 1, Transform.Position + new Vector3(0, 1, 0));
        Root.Any<QuibSfxMgr>()!.PlaySfxForAWhile("brick_crack", 1);
    }

    public void BreakCube()
    {
        if (isBreak) return;
        isPreBreak = true;
        isBreak = true;
        Show(breakCube);
        Root.Any<QuibVfxMgr>()!.PlayVfxForAWhile("brick dust", 2, Transform.Position + new Vector3(0, 1, 0));
        Root.Any<QuibSfxMgr>()!.PlaySfxForAWhile("brick_break", 2);
        Root.Any<CameraMgr>()!.Tremble(0.5f, 0.2f);
        CubeChip();
    }

    protected override void OnStart()
    {
        Show(IntactCube);
        col!.onCollideEnter += contact => Hear(contact, PreBreakCube);
        col1!.onCollideEnter += contact => Hear(contact, BreakCube);
    }

    private static void Hear(in Contact contact, Action answer)
    {
        if (contact.Other.Object.Get<PlatformDuelBullet>() != null) answer();
    }

    private void Show(SceneObject? shown)
    {
        foreach (var state in new[] { IntactCube!, preBreakCube!, breakCube! }) state.SetActive(state == shown);
    }

    private void CubeChip()
    {
        foreach (var piece in breakCube!.GetAllBelow<Body3D>())
            piece.AddForce(new(Any(), Any(), Any()), Push.Impulse);
        Rubble.Vanish(breakCube);

        float Any() => World.Dice.Range(-breakForce, breakForce);
    }
}

/// <summary>What is left of broken things.</summary>
internal static class Rubble
{
    private const float Seconds = 5, ShrinkSeconds = 0.6f;

    /// <summary>It drifts about for a while.</summary>
    public static void Vanish(SceneObject pieces)
    {
        foreach (var piece in pieces.GetAllBelow<Body3D>())
            piece.Transform.ScaleTo(0.05f, ShrinkSeconds).Delay(Seconds + piece.World.Dice.Range(0, 1f)).OnDone(() => piece.Object.SetActive(false));
    }
}
