namespace RopeWrecker;

/// <summary>A building in both its forms, and the car, hook and rope before it.</summary>
public sealed class LevelBehaviour : Component
{
    /// <summary>Of all that can break off.</summary>
    public const int BuildingLayer = 13;

    private static readonly Vector3 Start = new(0, 0, -4);

    private const float ArrivalTime = 0.5f;

    public Transform carParent = null!, ropeSolverParent = null!, hookParent = null!;

    /// <summary>In one piece, until the hook has landed; then what breaks.</summary>
    public SceneObject Build_Full = null!, Build_Debris = null!;

    public float ropeLength = 10;
    public Transform player = null!;
    public Transform arrow = null!;

    [NotStored] public CarController _carController = null!;
    [NotStored] public RopeSolverController _ropeSolverController = null!;
    [NotStored] public HookController _hookController = null!;

    public Transform car => _carController.car;
    public Transform carReel => _carController.carReel;
    public Transform hook => _hookController.hook;
    public Transform hook2 => _hookController.hook2;
    public Transform ropeFollowCarTargetTran => _ropeSolverController.ropeFollowCarTargetTran;
    public Transform ropeFollowHookTargetTran => _ropeSolverController.ropeFollowHookTargetTran;
    public Transform ropeFollowHookTargetTran2 => _ropeSolverController.ropeFollowHookTargetTran2;

    /// <summary>Both forms of the building stand in the same place, and one sees no change.</summary>
    public void ShowWhole(bool isWhole)
    {
        Build_Full.SetActive(isWhole);
        Build_Debris.SetActive(!isWhole);
    }

    public void Init(float ropeLength, float builderDestroyForceRope, float builderDestroyForceGround, float builderDestroyForceDebris)
    {
        this.ropeLength = ropeLength;
        // However its maker left it.
        ShowWhole(true);
        foreach (var part in Build_Full.GetAllBelow<MeshRenderer>(true)) part.Object.GetOrAdd<BoxCollider>();
        foreach (var part in Build_Debris.GetAllBelow<Transform>(true)) part.Object.Layer = BuildingLayer;
        var broken = Build_Debris.Get<BuilderBroken>()!;
        broken.destroyForceRope = builderDestroyForceRope;
        broken.destroyForceGround = builderDestroyForceGround;
        broken.destroyForceDebris = builderDestroyForceDebris;

        var entry = RopeWreckerEnter.Instance;
        _carController = World.Instantiate(entry.carPrefabs!, carParent).Get<CarController>()!;
        car.LocalMoveXTo(car.LocalPosition.X + 0.052f, 1).Ease(Ease.Linear).PingPong();
        _hookController = World.Instantiate(entry.hookPrefabs!, hookParent).Get<HookController>()!;
        hook.SpinBy(new(0, 0, 180), 4).Ease(Ease.Linear).Loop(-1, LoopKind.AddUp);
        _hookController.overLength = ropeLength;
        _hookController.ropeLength = ropeLength;

        _ropeSolverController = World.Instantiate(entry.ropePrefabs!, ropeSolverParent).Get<RopeSolverController>()!;
        foreach (var (end, to) in new[] { (ropeFollowCarTargetTran, _carController.rope), (ropeFollowHookTargetTran, hook),
            (ropeFollowHookTargetTran2, hook2) })
        {
            end.SetParent(to, keepPose: false);
            end.LocalPosition = default;
        }

        _hookController.Take(_ropeSolverController.Hang());
        player.Position = Start;
        player.LocalMoveZTo(0, ArrivalTime).Ease(Ease.QuadOut);
    }
}

/// <summary>The rope, and the three points that it is tied to: move them, and its ends follow.</summary>
public sealed class RopeSolverController : Component
{
    public Transform ropeFollowCarTargetTran = null!, ropeFollowHookTargetTran = null!, ropeFollowHookTargetTran2 = null!;
    public ParticleRope rope = null!;

    /// <summary>Lays it from end to end.</summary>
    public ParticleRope Hang()
    {
        rope.Way = [rope.Transform.ToLocal(ropeFollowCarTargetTran.Position), rope.Transform.ToLocal(ropeFollowHookTargetTran2.Position),
            rope.Transform.ToLocal(ropeFollowHookTargetTran.Position)];
        rope.Lay();
        return rope;
    }
}
