namespace VodIravIze;

/// <summary>Up is away from the player.</summary>
public enum GSDir
{
    None = 0,
    Up = 1,
    Down = 2,
    Left = 3,
    Right = 4,
}

public static class Directions
{
    public static Vector3 Way(this GSDir direction) => direction switch
    {
        GSDir.Up => Vector3.UnitZ,
        GSDir.Down => -Vector3.UnitZ,
        GSDir.Left => -Vector3.UnitX,
        GSDir.Right => Vector3.UnitX,
        _ => Vector3.Zero,
    };
}

/// <summary>The way to the cake: a point each below it.</summary>
public sealed class GetPath : Component
{
    public Transform End => Transform[Transform.ChildCount - 1];

    protected override void OnStart() => playerpos.transPos();
}

/// <summary>On a level: whoever came into it last stands where the way of the horde ends.</summary>
public sealed class playerpos : Component
{
    public static Transform player => Only<playerpos>.Instance!.Last;

    private Transform Last => Transform[Transform.ChildCount - 1];

    public static void transPos() => player.Position = player.World.Find<GetPath>()!.End.Position;

    protected override void OnCreate() => Only<playerpos>.Instance = this;
}

/// <summary>One of the horde: along its path, or straight ahead with the head down.</summary>
public sealed class MonsterMove : Component
{
    private const float Passed = 0.8f, AtCake = 1, Turning = 0.15f;

    public float speed = 2;

    /// <summary>How hard it pushes.</summary>
    public float force = 2;

    public bool gostraight;
    public GSDir GoDir = GSDir.Down;
    public GetPath Path = null!;
    public Transform Figure = null!;

    private Body3D body = null!;
    private int index;

    private Vector3 Waypoint => Path.Transform[index].Position;

    public void Run()
    {
        Play("run", 1);
        Object.Feel(Mood.Grim);
        World.Effects.Play("dust", Transform.Position, 0.5f);
    }

    /// <summary>Stays where it is for good.</summary>
    public void Stand()
    {
        Play("idle", 1);
        if (body == null) return;
        body.Destroy();
        Get<Collider>()!.Enabled = false;
    }

    /// <summary>There is icing on its fork.</summary>
    public void Feast()
    {
        Object.Feel(Mood.Grin);
        Play("cheer", World.Dice.Range(0.8f, 1.3f));
        Figure.FindDeep("bite")!.Object.SetActive(true);
    }

    /// <summary>Head first into the cake; the others pile up behind.</summary>
    public void Dive(Vector3 cake, bool isFirst)
    {
        Stand();
        var place = isFirst ? cake + new Vector3(0, 2.1f, 0) : cake + (Transform.Position - cake) * 0.55f;
        Transform.JumpTo(place, 1.6f, isFirst ? 0.5f : 0.8f);
        if (isFirst) Figure.SpinBy(new(170, 0, 0), 0.5f);
        Play(isFirst ? "run" : "cheer", 1.4f);
        Object.Feel(Mood.Grin);
    }

    protected override void OnEnable() => VodIravIzeLevelEnter.Ins.Monsters.Add(this);

    protected override void OnDisable()
    {
        if (VodIravIzeLevelEnter.IsInitialized) VodIravIzeLevelEnter.Ins.Monsters.Remove(this);
    }

    protected override void OnStart()
    {
        body = Get<Body3D>()!;
        Play("idle", World.Dice.Range(0.8f, 1.3f));
    }

    protected override void OnFixedUpdate()
    {
        if (!VodIravIzeLevelEnter.Ins.canMove) return;
        if (index < Path.Transform.ChildCount - 1 && Flat(Waypoint - Transform.Position).Length() < Passed) index++;
        if (gostraight) StraightMove();
        else Moving();
    }

    /// <summary>A step towards the next point of its path.</summary>
    public void Moving() => Push(Towards(Waypoint), 1);

    /// <summary>A step ahead, whatever the path says, until the cake is near. It is half as fast and strong as others would be.</summary>
    public void StraightMove()
    {
        var end = Path.End.Position - Transform.Position;
        Push(MathF.Abs(end.X) <= AtCake && MathF.Abs(end.Z) <= AtCake ? Towards(Waypoint) : GoDir.Way(), 0.5f);
    }

    /// <summary>Turns something a part of the way towards where it goes.</summary>
    public static void Rotate(Transform figure, float fhorizontal, float fvertical, float fRotateSpeed)
    {
        if (fhorizontal == 0 && fvertical == 0) return;
        figure.LocalRotation = Quaternion.Slerp(figure.LocalRotation, Rotation.Towards(new(fhorizontal, 0, fvertical)), fRotateSpeed);
    }

    private Vector3 Towards(Vector3 place) => Vector3.Normalize(Flat(place - Transform.Position));

    private void Push(Vector3 way, float share)
    {
        var wanted = way * speed * share;
        // As strong as it is, and no stronger, whatever stands in its way.
        var missing = (wanted - Flat(body.Velocity)) * body.Mass / Clock.Delta;
        var most = force * share * Strength;
        if (missing.Length() > most) missing *= most / missing.Length();
        body.AddForce(missing);
        Rotate(Figure, way.X, way.Z, Turning);
    }

    /// <summary>A push of 1, in newtons.</summary>
    private const float Strength = 3;

    private static Vector3 Flat(Vector3 way) => way with { Y = 0 };

    private void Play(string motion, float pace)
    {
        var player = Figure.Object.GetBelow<ClipPlayer>()!;
        player.Play(motion);
        player.Speed = pace;
    }
}
