namespace DuziRuzIvadu;

/// <summary>Takes room on the meadow: stakes, hedges and water stop everybody, roads and pits only stakes.</summary>
public sealed class Obstacle : Component
{
    public Vector2 Size = new(PreDataModel.GapX, PreDataModel.GapZ);
    public bool StopsWalkers = true;

    public Vector2[] Outline
    {
        get
        {
            var middle = new Vector2(Transform.Position.X, Transform.Position.Z);
            var half = Size / 2;
            return [middle - half, middle + new Vector2(half.X, -half.Y), middle + half, middle + new Vector2(-half.X, half.Y)];
        }
    }

    public bool Covers(Vector2 place)
    {
        var way = Vector2.Abs(place - new Vector2(Transform.Position.X, Transform.Position.Z));
        return way.X < Size.X / 2 - 0.01f && way.Y < Size.Y / 2 - 0.01f;
    }
}

/// <summary>Plants a stake in every place that a finger comes by.</summary>
public sealed class PlayerControl : Component
{
    private const float GrowTime = 0.12f, HigherEachTime = 1.02f;

    public SceneObject pfWoodenStake = null!;
    public Transform StakeParent = null!;

    /// <summary>Shows where nothing can stand.</summary>
    public SpriteRenderer refusal = null!;

    private readonly HashSet<Vector2> positionUsed = [];
    private Obstacle[] taken = [];
    private Vector2? before;

    /// <summary>Stakes that stand now.</summary>
    public int Count => positionUsed.Count;

    /// <summary>The nearest place of the grid.</summary>
    public static Vector2 Snap(Vector2 place) =>
        new(MathF.Round(place.X / PreDataModel.GapX) * PreDataModel.GapX, MathF.Round(place.Y / PreDataModel.GapZ) * PreDataModel.GapZ);

    protected override void OnStart() => taken = World.FindAll<Obstacle>();

    protected override void OnUpdate()
    {
        if (!GamingModel.GameRun) Detecting();
        else refusal.Object.SetActive(false);
    }

    /// <summary>A press on a button plants nothing, also when it slides off.</summary>
    private bool IsPointerOverUI() => World.Pointers.IsOverInterface(World.Input.Position);

    private void Detecting()
    {
        var input = World.Input;
        // Another touch is another row, also when it follows at once.
        if (input.WentDown) before = null;
        if ((input.IsHeld || input.WentUp) && (before is not null || input.WentDown && !IsPointerOverUI())) DetectTouchDrag();
        else
        {
            before = null;
            refusal.Object.SetActive(false);
        }
    }

    private void DetectTouchDrag()
    {
        var sight = World.MainCamera!.ScreenToRay(World.Input.Position);
        var touched = sight.Origin - sight.Direction * (sight.Origin.Y / sight.Direction.Y);
        var here = new Vector2(touched.X, touched.Z);
        // A quick finger leaves no holes.
        var from = before ?? here;
        var steps = Math.Max(1, (int)(Vector2.Distance(from, here) / (PreDataModel.GapX / 3)));
        for (var i = 1; i <= steps; i++)
        {
            var place = Vector2.Lerp(from, here, i / (float)steps);
            LandOneStake(new(place.X, 0, place.Y));
        }

        before = here;
    }

    /// <summary>Something may stand there: it is on the meadow, and nothing takes the room.</summary>
    public bool IsInUsableAreas(Vector3 pos)
    {
        var place = new Vector2(pos.X, pos.Z);
        var meadow = LocalMeshBuilder.Instance!;
        return !Array.Exists(taken, thing => thing.Covers(place)) && Vector2.Clamp(place, meadow.Low, meadow.High) == place;
    }

    /// <summary>In the nearest place of the grid, if it is free and there is a stake left.</summary>
    public void LandOneStake(Vector3 pos)
    {
        if (GamingModel.StakeCount < 1 || GamingModel.GameRun) return;
        var place = Snap(new(pos.X, pos.Z));
        if (positionUsed.Contains(place)) return;
        var isFree = IsInUsableAreas(new(place.X, 0, place.Y));
        refusal.Object.SetActive(!isFree);
        refusal.Transform.Position = new(place.X, 0.6f, place.Y);
        if (!isFree) return;
        positionUsed.Add(place);
        var stake = World.Instantiate(pfWoodenStake, new Vector3(place.X, PreDataModel.PosY, place.Y),
            Rotation.FromEuler(0, 40 * positionUsed.Count, 0), StakeParent);
        stake.SetActive(true);
        stake.Transform.LocalScale = new(1, 0, 1);
        stake.Transform.ScaleTo(1, GrowTime).Ease(Ease.BackOut);
        var voice = Get<SoundSource>()!;
        voice.Pitch = MathF.Pow(HigherEachTime, positionUsed.Count);
        voice.PlayOnce(voice.Sound);
        World.Effects.Play("dust", stake.Transform.Position, 0.35f);
        GameSigns.HideHint(World);
        new LandStakeCommand().Execute();
        TouchDownTeachEvent.Trigger();
    }
}

/// <summary>Shows the stakes that are left, and lets them run.</summary>
public sealed class TempUIManager : ComponentSingleton<TempUIManager>
{
    private const int Last = 5;

    public Text StakeCount = null!;
    public SceneObject BtnGamePlay = null!;

    public void UpdateStakeCount(int value)
    {
        StakeCount.Content = $"X{value}";
        if (value <= Last) StakeCount.Transform.PunchScale(new(0.4f), 0.25f);
    }

    /// <summary>The button asks for it.</summary>
    public void Run()
    {
        BtnGamePlay.SetActive(false);
        new GameRunCommand().Execute();
    }

    protected override void OnStart()
    {
        UpdateStakeCount(GamingModel.StakeCount);
        ClickBtnTeachEvent.Register(() => BtnGamePlay.SetActive(false));
    }
}

/// <summary>The points of a raft, in their order.</summary>
public enum RaftPointIndex
{
    RaftSelf,
    PointStart,
    PointEnd,
}

/// <summary>Carries one passenger over the water, once. Its picture goes to "RaftEnd"; one lands at "PointEnd".</summary>
public sealed class Raft : Component
{
    private const float TimeRaftMove = 1;

    private Transform sprite = null!, pointStart = null!, pointEnd = null!, end = null!;
    private bool occupied, reachTarget;

    /// <summary>Where its passenger gets off.</summary>
    public Vector3 Shore => pointEnd.Position;

    public bool RaftIsOccupied() => occupied;

    public bool RaftIsReachTarget() => reachTarget;

    public Vector3 RaftPos() => sprite.Position;

    /// <summary>By <see cref="RaftPointIndex"/>; none when somebody has taken it.</summary>
    public Transform[]? GetPointsInfo() => occupied ? null : [Transform, pointStart, pointEnd];

    public void OccupyThisRaft()
    {
        occupied = true;
        World.Sounds.Play("splash");
        World.Effects.Play("splash", sprite.Position, 0.6f);
        sprite.MoveTo(end.Position, TimeRaftMove).Ease(Ease.QuadInOut).OnDone(() => reachTarget = true);
    }

    protected override void OnCreate()
    {
        sprite = Part("RaftSprite");
        pointStart = Part("PointStart");
        pointEnd = Part("PointEnd");
        end = Part("RaftEnd");

        Transform Part(string name) => FindSceneObject.FindChild(Transform, name)!;
    }
}

public static class RaftTool
{
    /// <summary>The nearest one that nobody has taken; of two equally near ones the later.</summary>
    public static Raft? FindNearestValidRaft(Transform node) => Enumerable.Reverse(node.World.FindAll<Raft>()).Where(raft => !raft.RaftIsOccupied())
        .MinBy(raft => CalculateTool.Distance2D(raft.Transform.Position, node.Position));
}

/// <summary>A covered pit: whoever steps on it is gone.</summary>
public sealed class TrapCrack : Component, ITriggerHooks
{
    private SceneObject trap = null!, trapCrack = null!;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (!GamingModel.GameRun || other.Object.Get<Character>() is not { HasFallen: false } victim) return;
        trap.SetActive(true);
        trapCrack.SetActive(false);
        victim.DropIntoTrap(Transform.Position);
        if (victim.cType == CharacterType.Sheep) new SheepDeadCommand(Fate.Trapped).Execute();
    }

    protected override void OnCreate() => (trap, trapCrack) =
        (FindSceneObject.FindChild(Transform, "TrapHoleSprite")!.Object, FindSceneObject.FindChild(Transform, "TrapCrackSprite")!.Object);
}
