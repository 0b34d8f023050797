/*
 * Sets up a level of the rope maze, turns the state of the ropes into ways for the player's fish,
 * and decides how the game ends. Init reads the places, readies posts and path finder, then
 * creates the fish and sends the player's one off. Later ways come from GetCurrentPath, which the
 * fish asks for after a rope has moved, and which FindWay borrows for a preview. When the fish
 * rests, CheckPlace may start the duel with the boss; a death reported to CheckGame, or reaching
 * the exit, leads to CallWin or Fail. ClearCache ends the level and empties the shared player and
 * boss.
 */
using DiviveZeri.ZoraZav.Bubble;
using Quib;

namespace DiviveZeri.ZoraZav.PullRope;

/// <summary>Opens the game of the fish among the ropes.</summary>
public sealed class RopeFishEnter : FishEnter<RopeFishEnter>
{
    protected override int First => 17;

    protected override string Part => "pullrope";
}

[Stored]
public record struct PRFishConfig(int ID, int BasicFight);

[Stored]
public sealed class PRGameSetting : FishCameraSetting;

public sealed class PRConfigMgr : ConfigMgr
{
    public QuibReferObject FishCfgTextRefer = new();
    public PRGameSetting PRGameSetting = new();
    [NotStored] public PRFishConfig[]? FishConfigs;

    /// <summary>
    /// Takes the id from the second column and the number from the third; the first is not read.
    /// </summary>
    public override void InitAllCustomCsv() => FishConfigs = Read(FishCfgTextRefer, row => new PRFishConfig(Whole(row[1]), Whole(row[2])));
}

public enum PlaceType
{
    Start,
    End,
    Boss,
    None,
}

/// <summary>A place of the level that means something.</summary>
public sealed class PRPlaces : GridPlace
{
    public PlaceType PlaceType = PlaceType.None;
}

public sealed class PRLevelMgr : FishLevelMgr;

public sealed class PRLevel : SampleLevel
{
    public List<BubblePlaceHolder> enemyPlaceList = [];
    public Transform? enemyGroup;
    public List<PRPlaces> placesList = [];
    public List<PRSingleNode> nodesList = [];
    public PRPathFinder? PathFinder;

    /// <summary>What the camera shows; without it, the player's fish.</summary>
    public SceneObject? middle;

    /// <summary>By how much nearer than usual it looks.</summary>
    public float closeUp = 1;

    /// <summary>While an end is held over a post, one sees where the fish would go.</summary>
    public bool showsWay;

    /// <summary>The drags that solve it: from, to.</summary>
    public List<Vector2> solution = [];

    /// <summary>The same into somebody's mouth.</summary>
    public List<Vector2> mistake = [];
}

/// <summary>Ropes bar a maze. When one is moved, the fish swims wherever it can: to the exit, or into somebody's mouth.</summary>
public sealed class PRGameMgr : FishDuelMgr
{
    private const int PlayerId = 1002;
    private const float FreeSize = 3.6f, FamilySize = 1.22f, FreeSeconds = 0.7f, FreeDepth = 4, FriendDepth = 5, Towards = 56;

    public PRBaseFish? playerGo;
    public PRBaseFish? enemyGo;
    public PRGameSetting _gameSetting = new();
    public SceneObject? TutGo;

    /// <summary>Small ones who come to whoever is free.</summary>
    public SceneObject? family;

    /// <summary>Shows the way that the fish would take.</summary>
    public WayBubbles? way;

    /// <summary>
    /// ClearCache empties it, and late callbacks such as PRMoveFollowPath.Rest take null as the
    /// sign that their level is gone.
    /// </summary>
    [NotStored] public PRBaseFish? player;
    [NotStored] public PRBaseFish? boss;

    private SceneObject? currenttTut;
    /// <summary>
    /// How far each duellist is from the meeting place; CallBoss fills it before the duel starts,
    /// and DuelUnit hands it on.
    /// </summary>
    private (float Player, float Boss) duelWays;

    [field: NotStored] public Vector2 StartPos { get; private set; }
    [field: NotStored] public Vector2 EndPos { get; private set; }
    [field: NotStored] public List<Vector2> bossPosList { get; private set; } = [];
    [field: NotStored] public List<PRBaseFish> enemyList { get; private set; } = [];
    [field: NotStored] public List<PRSingleNode> nodeList { get; private set; } = [];
    [field: NotStored] public PRPathFinder? _pathFinder { get; private set; }
    [field: NotStored] public bool isInTut { get; private set; }

    public override ReefFish? Hero => player;

    protected override ReefFish? Boss => boss;

    protected override DuelRules Duel { get; } = new() { Arrived = 2, BossRate = 0.1f, PlayerRate = 0.1f, Pause = 2 };

    protected override (float Player, float Boss) DuelUnit => duelWays;

    private Vector2 PlayerPlace => player!.Transform.Position.AsVector2();

    public override void Init()
    {
        base.Init();
        Root.Any<MessageCenter>()!.RegisterListener(PRMessageType.SwitchNode, RefreshNode);
        // Must be set before any fish is created, because each multiplies its number by it as soon
        // as its data is read.
        fightMg = 1;
        var level = (PRLevel)Root.Any<PRLevelMgr>()!.curLevel!;
        // Comes first, since the player's fish is created at StartPos and the finder starts its
        // search from there.
        InitPlaces(level);
        nodeList = level.nodesList;
        foreach (var node in nodeList) node.Init();
        _pathFinder = level.PathFinder!;
        _pathFinder.Init(level.Transform);

        player = World.Instantiate(playerGo!, new Vector3(StartPos, 0), null, level.Transform);
        player.Object.SetActive(true);
        player.Init(PlayerId, (int)FishType.Player);
        _pathFinder.InitAllPathCanPass(StartPos);
        // The boss, if the level has one, is in this list too, and AddEnemy also stores it in its
        // own field.
        enemyList = [.. level.enemyPlaceList.Select(place => AddEnemy(place, level))];

        if (Root.Any<CameraMgr>() is { } cameras)
        {
            cameras.SetRatio();
            // Half the height shows things twice as large: closeUp 2 turns a half height of 10
            // into 5.
            cameras.mainCam!.HalfHeight /= level.closeUp;
            _gameSetting.Follow(cameras, level.middle == null ? player.Object : level.middle, new(100, 100));
        }

        Root.Any<PRInputMgr>()!.Init();
        if (uiMgr != null) uiMgr.ShowLevel();
        // Comes last, because setting out locks the posts through the SwitchNode listener and
        // needs the finder and the fish to be ready.
        player.InitMove();
    }

    /// <summary>The way on which the fish sets out.</summary>
    public List<Vector2> InitMove(out bool isFound)
    {
        // There is no earlier place yet, so zero is passed for it. A zero in the result means that
        // no direction is open, and the way stays empty.
        _pathFinder!.FindNodeAroundCanPassNode(Vector2.Zero, PlayerPlace, out var way, true);
        var path = way == Vector2.Zero ? [] : Places(_pathFinder.FindPathWithInitDirection(PlayerPlace, way));
        isFound = path.Count > 0;
        return path;
    }

    /// <summary>To the place that a rope has just set free, and on from there.</summary>
    public List<Vector2>? GetCurrentPath(out bool isFound)
    {
        isFound = false;
        // Without a changed node there is nothing new to swim to, so the fish stays. The result is
        // null exactly when isFound is false.
        if (!_pathFinder!.FindChangeNode(PlayerPlace, out var changed)) return null;
        var first = Places(_pathFinder.FindPathWithEndPoint(PlayerPlace, changed!.Place).Path);
        // The step below needs the last two places to know from which side the fish arrives, so a
        // shorter way is refused.
        if (first.Count < 2) return null;
        isFound = true;
        // Looks for a way onward from the freed place, coming from the place before it. If none is
        // found, the fish stops at the freed place.
        _pathFinder.FindNodeAroundCanPassNode(first[^2], first[^1], out var way, false);
        if (way != Vector2.Zero) first.AddRange(Places(_pathFinder.FindPathWithInitDirection(changed.Place, way)));
        return first;
    }

    /// <summary>The same if an end of a rope were tied to another post; only where the level shows it.</summary>
    public List<Vector2>? FindWay(PRSingleHandle end, PRSingleNode post)
    {
        if (!((PRLevel)Root.Any<PRLevelMgr>()!.curLevel!).showsWay) return null;
        var before = end.linkedFrontNode;
        // The search sees the rope as if it were already tied there. The old link is put back
        // before returning, so a preview leaves the rope as it was.
        end.linkedFrontNode = post;
        var found = GetCurrentPath(out _);
        end.linkedFrontNode = before;
        return found;
    }

    /// <summary>Tells whether the way reaches its end.</summary>
    public bool GetPathForEnemy(Vector2 start, Vector2 end, out List<Vector2> path)
    {
        var (nodes, isFound) = _pathFinder!.FindPathWithEndPoint(start, end);
        path = Places(nodes);
        return isFound;
    }

    public void UpdateFinderState() => _pathFinder!.UpdateAllPathCanPass(PlayerPlace);

    /// <summary>While the fish swims, no rope can be moved.</summary>
    public void RefreshNode(bool active)
    {
        Log.Info($"switch node to{active}");
        foreach (var node in nodeList) node.SwitchNode(active);
    }

    /// <summary>
    /// Only a true body unlocks the posts; false, null or anything else locks them.
    /// </summary>
    public void RefreshNode(Message msg) => RefreshNode(msg.Body is true);

    /// <summary>The fish has come to rest.</summary>
    public void CheckPlace()
    {
        // The limit is a squared distance, so 0.01 means within 0.1 of the place.
        foreach (var place in bossPosList)
            if (Vector2.DistanceSquared(place, PlayerPlace) < 0.01f) CallBoss();
    }

    /// <summary>For places of a level at which the boss wakes up.</summary>
    public void CallBoss()
    {
        // Several boss places may match, or the fish may rest on one again; the duel still starts
        // just once, and a level without a boss ignores them.
        if (isEnterBoss || boss == null) return;
        RefreshNode(false);
        // From here the duel moves the fish. A mover left in place could still pull it towards its
        // old goal.
        player!.CloseMove();
        Shake(HapticType.Warning);
        boss.FlipToTarget(player.Transform.Position.X, player.Transform.Position.Y);
        // Measured before anybody moves. With the player at 0, the meeting place at 1 and the boss
        // at 3 on one line, the ways are 1 and 2.
        var meeting = GetMovePos(PlayerPlace, boss.Transform.Position.AsVector2());
        duelWays = (Vector2.Distance(PlayerPlace, meeting), Vector2.Distance(boss.Transform.Position.AsVector2(), meeting));
        StartDuel();
    }

    public override void CheckGame(Message msg)
    {
        // The body names who died, so a dead boss is the player's victory.
        if (msg.Body is FishType.Boss) CallWin();
        else if (msg.Body is FishType.Player) Fail();
    }

    /// <summary>It is out.</summary>
    public void CallWin()
    {
        player!.DestroyFightUI();
        Win();
        // Nobody bites a winner, and no number hangs before its face.
        foreach (var enemy in enemyList)
        {
            // Die does not take eaten fish out of the list, so both calls must also bear a fish
            // that is already hidden and has lost its number.
            enemy.Calm();
            enemy.DestroyFightUI();
        }

        ShowFree(player);
    }

    public override void Win()
    {
        base.Win();
        PauseGame();
    }

    public override void Fail()
    {
        base.Fail();
        PauseGame();
    }

    /// <summary>
    /// Win and Fail both pass through here, which stops the player's fish, so the exit is not
    /// reported again on its next update.
    /// </summary>
    public override void PauseGame()
    {
        base.PauseGame();
        if (player != null) player.PauseMove();
    }

    public void StartTut()
    {
        if (TutGo == null) return;
        isInTut = true;
        // Made once and then shown again, until CloseTutFirstStep destroys it.
        if (currenttTut == null) currenttTut = World.Instantiate(TutGo, TutGo.Transform.Parent);
        currenttTut.SetActive(true);
    }

    /// <summary>The player has moved a rope.</summary>
    public void CloseTutFirstStep()
    {
        if (currenttTut != null) currenttTut.Destroy();
        currenttTut = null;
        isInTut = false;
        GameSigns.HideHint(World);
    }

    public void CloseTut()
    {
        isInTut = false;
        Root.Any<PRInputMgr>()!.Object.SetActive(true);
        // Makes the fish look for a way as though a rope had just been moved.
        Root.Any<MessageCenter>()!.SendMessage(PRMessageType.RopeChange);
        player!.ResumeMove();
    }

    public PRFishConfig GetFishDataByID(int id)
    {
        // An unknown id gives a record of zeros and no error; only a missing table is logged.
        if (Root.Any<PRConfigMgr>()!.FishConfigs is { } rows) return Array.Find(rows, row => row.ID == id);
        Log.Error("data list not exist!");
        return default;
    }

    public override void ClearCache()
    {
        base.ClearCache();
        player = boss = null;
        if (family != null) family.SetActive(false);
        CloseTutFirstStep();
        Root.Any<PRInputMgr>()!.ClearCacheData();
    }

    protected override void Devour(ReefFish winner, ReefFish loser)
    {
        ((PRBaseFish)winner).Devour((PRBaseFish)loser);
        // Ends the manager's running routines, so that no further step of the duel follows the
        // bite.
        StopRoutines();
    }

    /// <summary>In the open water before the maze it is as big as it feels.</summary>
    private void ShowFree(PRBaseFish fish)
    {
        var place = fish.Transform;
        // The shrinking at the exit may still be running and would work against the growing below.
        place.KillTweens();
        place.Position = place.Position with { Z = -FreeDepth };
        place.Euler = Vector3.Zero;
        place.LocalScale = Vector3.Zero;
        var level = (PRLevel)Root.Any<PRLevelMgr>()!.curLevel!;
        var middle = level.middle;
        // Divided by the closeUp that narrowed the view, so it looks equally big in each level: at
        // 2 it grows to 1.8 in a view half as high.
        place.ScaleTo(FreeSize / level.closeUp, FreeSeconds).Ease(Ease.BackOut);
        // Without a middle there is no open water to go to: the fish just grows where it is, and
        // the family stays away.
        if (middle == null) return;
        var open = middle.Transform.Position with { Z = -FreeDepth };
        place.MoveTo(open, FreeSeconds).Ease(Ease.CubicOut);
        // One wants to see its face.
        place.TurnTo(new Vector3(0, Towards, 0), FreeSeconds);
        fish.Object.Feel(Mood.Grin);
        World.Effects.Play("bubbles", open, 2);
        CallLater(() => Celebrate(place, open, FamilySize / level.closeUp), FreeSeconds);
    }

    /// <summary>It leaps for joy, and the others come from all sides.</summary>
    private void Celebrate(Transform fish, Vector3 open, float size)
    {
        // This runs after a delay, in which the level may have been cleared away.
        if (fish.IsDestroyed) return;
        World.Sounds.Play("giggle");
        fish.MoveBy(new(0, 0.4f, 0), 0.32f).Ease(Ease.SineOut).PingPong();
        if (family == null) return;
        family.Transform.Position = open with { Z = -FriendDepth };
        family.Transform.LocalScale = new(size);
        family.SetActive(true);
        foreach (var friend in family.Transform)
        {
            // Place and size are read before they are overwritten, since they are the goal of the
            // tweens. A friend that belongs at (1, 0) starts at (2.6, 0) with no size.
            var place = friend.LocalPosition;
            var full = friend.LocalScale;
            friend.LocalPosition = place * 2.6f;
            friend.LocalScale = Vector3.Zero;
            friend.LocalMoveTo(place, FreeSeconds).Ease(Ease.BackOut);
            friend.ScaleTo(full, FreeSeconds / 2);
        }
    }

    private static List<Vector2> Places(List<PRPathNode>? nodes) => nodes is null ? [] : [.. nodes.Select(node => node.Place)];

    private void InitPlaces(PRLevel level)
    {
        bossPosList = [];
        // The last of several Start or End places counts, while Boss places are all collected.
        foreach (var place in level.placesList)
        {
            var at = place.Transform.Position.AsVector2();
            if (place.PlaceType == PlaceType.Start) StartPos = at;
            else if (place.PlaceType == PlaceType.End) EndPos = at;
            else if (place.PlaceType == PlaceType.Boss) bossPosList.Add(at);
        }
    }

    private PRBaseFish AddEnemy(BubblePlaceHolder place, PRLevel level)
    {
        var fish = World.Instantiate(enemyGo!, place.Transform.Position, Rotation.FromEuler(place.Transform.Euler with { X = 0 }), level.enemyGroup);
        fish.Object.SetActive(true);
        // Passes the type as a plain number into this game's own FishType, so the two enums must
        // agree on the number of Boss.
        fish.Init(place.id, (int)place.Type);
        if (place.Type == Bubble.FishType.Boss) boss = fish;
        // Without a detectEnd such a fish gets no watcher and simply stands there.
        if (place.Type == Bubble.FishType.Hurting && place.detectEnd != null) fish.Object.Add<PRHurting>().Init(place.detectEnd.Transform.Position.AsVector2());
        if (place.Type == Bubble.FishType.Patrol)
        {
            var ends = place.Object.GetAllBelow<PRPatrolPlace>(true);
            fish.Object.Add<PRPatrol>().Init(End(PatrolPlaceType.Start), End(PatrolPlaceType.End));

            // Both ends must exist below the placeholder; a missing one is found as null, and
            // reading its position fails.
            Vector2 End(PatrolPlaceType type) => Array.Find(ends, end => end.PatrolPlaceType == type)!.Transform.Position.AsVector2();
        }

        // The placeholder only marks the spot, so it is hidden once its position, angle and patrol
        // ends have been read.
        place.Object.SetActive(false);
        return fish;
    }
}
