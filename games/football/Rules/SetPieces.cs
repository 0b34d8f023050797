/*
 * Stores the line-up of a set piece as plain data and builds it again from templates when the
 * piece is played. LevelItem.Init aims the camera at the ball, hands two templates to LevelData
 * and calls InitScene, which makes the field players, links the passers, makes the goalkeeper and
 * then lets the teams collect their players. SetData goes the other way: it describes the
 * footballers below its object and destroys them. UserModels stands apart from this: it shows one
 * background, chosen by the level number, and fills it with spectators from the pool.
 */
namespace ZodeRivizaze;

/// <summary>On the root of a set piece.</summary>
public sealed class LevelItem : Component
{
    public Camera gameCamera = null!;
    public Transform footBallTran = null!;
    public MatchManager matchManager = null!;
    public GoalKeeperFSM? goalKeeperFsm;
    public bool isHavePassShoot;
    public bool isFootBall;

    /// <summary>
    /// Needs a CameraFollow on the camera and a LevelData on the same object. Both templates must
    /// be handed over before InitScene, which copies them.
    /// </summary>
    public void Init(LoadLevel loader, Transform ball)
    {
        gameCamera.Get<CameraFollow>()!.target = ball;
        ball.Object.SetActive(false);
        var data = Get<LevelData>()!;
        data.goalKeeperFSMObj = loader.PlayerGoalKeeper;
        data.inFieldPlayerFSMObj = loader.InFieldPlayer;
        data.InitScene();
    }

    protected override void OnAuthored()
    {
        // A flag that is already true stays so. Passes count in both their forms, as components on
        // footballers and as records, because SetData turns the first into the second.
        isHavePassShoot |= GetBelow<PassBallToTarget>(inactive: true) != null || Get<LevelData>() is { passingBallDatas.Count: > 0 };
        isFootBall = footBallTran != null && footBallTran.Get<MeshRenderer>() != null;
    }
}

/// <summary>One footballer of a set piece: where he begins, on which side, and what he can do.</summary>
[Stored]
public sealed class NpcDate
{
    public Transform Parent = null!;
    public Vector3 Position;
    public Quaternion Rotation = Quaternion.Identity;
    public TeamType TeamType;
    public FootballPlayerProperty FootballPlayerProperty = new();
    public float Speed;
    public float PickRadius;
    public float DistanceThreatMax;
    /// <summary>
    /// Not the team state of the same name: InitScene copies it to defaultState of a field player.
    /// </summary>
    public InFieldPlayerFSM.DefaultState DefendMainState;
}

/// <summary>Who passes to whom, as places in the list of footballers.</summary>
[Stored]
public record struct PassingBallData(int StartIndex, int ToIndex);

/// <summary>The footballers of a set piece. They are written down once, and made anew whenever it is played.</summary>
public sealed class LevelData : Component
{
    public List<NpcDate> npcDates = [];
    public List<PassingBallData> passingBallDatas = [];
    public NpcDate goalKeeper = new();

    [NotStored] public SceneObject inFieldPlayerFSMObj = null!;
    [NotStored] public SceneObject goalKeeperFSMObj = null!;

    public void InitScene()
    {
        // Keeps the order of npcDates, since the pass records are places in that list.
        var players = new List<Player>();
        foreach (var npc in npcDates)
        {
            var made = Make(inFieldPlayerFSMObj, npc);
            made.Get<InFieldPlayerFSM>()!.defaultState = npc.DefendMainState;
            made.SetActive(true);
            players.Add(made.Get<Player>()!);
        }

        // Waits until all field players are made, because a pass may name a later one. The record
        // (0, 2) gives players[0] the target players[2]; a place outside the list throws.
        foreach (var pass in passingBallDatas) players[pass.StartIndex].Object.GetOrAdd<PassBallToTarget>().target = players[pass.ToIndex];
        Make(goalKeeperFSMObj, goalKeeper).SetActive(true);
        // Comes last, since a team collects only the players that exist at this moment, the keeper
        // among them.
        foreach (var team in Object.GetAllBelow<Team>(true)) team.SetPlayerData();
    }

    /// <summary>Writes down those who stand on the pitch, and takes them off it.</summary>
    public void SetData()
    {
        // The lists are replaced, not extended. When no keeper stands on the pitch, the stored one
        // stays as it was.
        npcDates.Clear();
        passingBallDatas.Clear();
        var players = Object.GetAllBelow<InFieldPlayerFSM>(true);
        foreach (var player in players) npcDates.Add(Describe(player.Object, player.defaultState));
        if (Object.GetBelow<GoalKeeperFSM>(true) is { } keeper)
        {
            goalKeeper = Describe(keeper.Object, 0);
            keeper.Object.DestroyNow();
        }

        // Entry i of players is also entry i of npcDates, so a pass from the first to the third is
        // stored as (0, 2). A mate who is not found gives -1, which is stored as 0.
        for (var i = 0; i < players.Length; i++)
            if (players[i].Get<PassBallToTarget>() is { target: { } mate })
                passingBallDatas.Add(new(i, Math.Max(0, Array.FindIndex(players, player => player.Object == mate.Object))));
        // The field players go only now, because the loop above still reads their components and
        // targets.
        foreach (var player in players) player.Object.DestroyNow();
        Object.SetActive(true);
    }

    private static NpcDate Describe(SceneObject one, InFieldPlayerFSM.DefaultState state)
    {
        var player = one.Get<Player>()!;
        return new()
        {
            Parent = one.Transform.Parent!, Position = one.Transform.Position, Rotation = one.Transform.Rotation,
                TeamType = one.Get<FootballPlayerSkin>()!.teamType,
            FootballPlayerProperty = player.property, Speed = player.speed, PickRadius = player.pickRadius, DistanceThreatMax = player.DistanceThreatMax,
            DefendMainState = state,
        };
    }

    /// <summary>
    /// Leaves the switching on to the caller, who may still have a state to set. The template must
    /// carry FootballPlayerSkin and Player.
    /// </summary>
    private SceneObject Make(SceneObject template, NpcDate npc)
    {
        var made = World.Instantiate(template, npc.Position, npc.Rotation, npc.Parent);
        made.Get<FootballPlayerSkin>()!.SetTeamType(npc.TeamType);
        made.Get<Player>()!.SetData(npc);
        return made;
    }
}

/// <summary>The place round the pitch, and who watches from there.</summary>
public sealed class UserModels : Component
{
    private const int Spectators = 10;

    /// <summary>One at a time; the first also has the places of the spectators.</summary>
    public SceneObject[] senceBgs = [];

    /// <summary>The last level of each but the last one.</summary>
    public int[] LastLevels = [16, 32];

    private PointArray? _pointArray;

    public void Init(int level)
    {
        // Takes the first limit that is not below the level, so the limits must ascend. With 16
        // and 32, level 16 gives 0 and level 17 gives 1; level 33 finds none and gets 2, the
        // background after the last limit.
        var id = Array.FindIndex(LastLevels, last => level <= last);
        ShowId(id < 0 ? LastLevels.Length : id);
    }

    public void ShowId(int id)
    {
        for (var i = 0; i < senceBgs.Length; i++) senceBgs[i].SetActive(i == id);
        // The places come from the first background, whichever is shown, so senceBgs must not be
        // empty.
        _pointArray = senceBgs[0].GetBelow<PointArray>(true);
        var pools = PoolMananger.instance;
        if (_pointArray == null || pools == null) return;
        for (var i = 0; i < Math.Min(Spectators, _pointArray.points.Count); i++)
            pools.SpawnFromPool("FootballSpectator", _pointArray.points[i].Position, _pointArray.points[i].Rotation);
    }

    public void SetTranAndRotate(Transform rootTran, Transform target) => rootTran.SetPose(target.Position, target.Rotation);
}
