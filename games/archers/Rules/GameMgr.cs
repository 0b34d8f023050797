namespace RingArena;

/// <summary>A match: who is on the field, who touches whom, who wears the crown, and how it ends.</summary>
[Order(100)]
public sealed class GameMgr : ComponentSingleton<GameMgr>, IRivalField
{
    /// <summary>Of the player's band: whoever seems to touch it joins it.</summary>
    private const float Welcome = 1.6f;

    private const float Touch = 1, BuffTouch = 1.3f, SightAhead = 34, SightBack = 13, SightAside = 19, FallGap = 0.06f;
    private const float BotRoom = 40, BotGap = 30, Clear = 5, CrateEdge = 97;
    private const int Wide = 90, Near = 30, Tries = 400;

    /// <summary>The crown changes heads slowly.</summary>
    private const float CrownTime = 0.6f, CrownSpeed = 0.4f, CrownRest = 8, LastLook = 1.5f;

    /// <summary>Friends whom one sees at once.</summary>
    private static readonly Vector2[] First = [new(0.8f, 5.2f), new(-1.2f, 7.4f), new(2.1f, 8.5f), new(3.3f, 4.6f)];

    private readonly List<Vector2> mBornPosList = [], mAllyBornPosList = [];
    private readonly List<AllyBehaviour> falling = [], idle = [];
    private readonly List<CrateBehaviour> crates = [];
    private readonly IdleThings idleCrates = new();
    private SceneObject crateTemplate = null!, robotTemplate = null!, buffTemplate = null!;
    private Transform map = null!;
    private float crownTime, crownRest;
    private BuffBehaviour? buff;

    public EGameState CurGameState { get; private set; }
    public bool IsWon { get; private set; }
    public RobotBehaviour mPlayerRobot { get; private set; } = null!;
    public List<RobotBehaviour> Robots { get; } = [];
    public List<AllyBehaviour> FreeAllies { get; } = [];
    public IReadOnlyList<CrateBehaviour> Crates => crates;
    public Figures Figures { get; private set; } = null!;
    public SoundMgr Sounds { get; private set; } = null!;
    public ArrowBehaviour Arrows { get; private set; } = null!;
    public CameraBehaviour Eye { get; private set; } = null!;

    /// <summary>The number of the next archer.</summary>
    internal int NextAlly { get; set; }

    public Transform? Buff => buff == null ? null : buff.Transform;

    IRival? IRivalField.Player => GetPlayerRobot();

    public void Init(LevelStaticItem level, Transform map, Figures figures, SceneObject crate, SceneObject robot, SceneObject buff)
    {
        this.map = map;
        Figures = figures;
        crateTemplate = crate;
        robotTemplate = robot;
        buffTemplate = buff;
        Sounds = Get<SoundMgr>()!;
        Arrows = Get<ArrowBehaviour>()!;
        Eye = World.MainCamera!.Object.Get<CameraBehaviour>()!;
        InitBornPos(level.NormalCounts + level.HardCounts);
        InitAllyBornPos(level.WhiteCounts);

        mPlayerRobot = AddRobot(Const.PlayerName, Vector2.Zero, Const.LEVEL_0, 0, 1);
        mPlayerRobot.mMoveSpeed = GlobalConfig.GetPlayerSpeed();
        Eye.SetFollow(mPlayerRobot);
        for (var i = 0; i < mBornPosList.Count; i++)
        {
            var isHunter = i >= level.NormalCounts;
            var (from, to) = ArenaTables.RangeOf(isHunter ? level.HardRange : level.NormalRange);
            var rival = AddRobot(StringU.GetRandomString(), mBornPosList[i], isHunter ? Const.LEVEL_2 : Const.LEVEL_1,
                TeamBehaviour.Instance!.GetSkinIndex(), World.Dice.Range(from, to + 1));
            rival.Object.Add<EnemyBehaviour>().InitAI(isHunter ? EAIType.Normal : EAIType.Simple);
        }

        foreach (var place in mAllyBornPosList) FreeAllies.Add(BuildAlly(place));
        CheckCrown();
    }

    public void StartBattleMode()
    {
        if (CurGameState != EGameState.Ready) return;
        CurGameState = EGameState.Battle;
        CallLater(BuildBuff, GlobalConfig.GetBuffAppearTime());
    }

    /// <summary>Null once his band is gone.</summary>
    public RobotBehaviour? GetPlayerRobot() => mPlayerRobot.IsAlive ? mPlayerRobot : null;

    public RobotBehaviour? GetRobotByID(int id) => Robots.Find(robot => robot.TeamId == id);

    IRival? IRivalField.NearestTo(IRival rival) => GetClosestTargetRole((RobotBehaviour)rival);

    /// <param name="share">The chance that it is a free archer, not a crate.</param>
    IPrize? IRivalField.AnyPrize(float share) => GetRandomAlly(share);

    /// <summary>The nearest other band.</summary>
    public RobotBehaviour? GetClosestTargetRole(RobotBehaviour role)
    {
        var best = float.MaxValue;
        var found = (RobotBehaviour?)null;
        foreach (var other in Robots)
        {
            if (other == role || !other.IsAlive) continue;
            var distance = Vector2.DistanceSquared(other.Place, role.Place);
            if (distance < best)
            {
                best = distance;
                found = other;
            }
        }

        return found;
    }

    public IPrize? GetRandomAlly(float pro)
    {
        if (World.Dice.Chance(pro)) return FreeAllies.Count > 0 ? World.Dice.Pick(FreeAllies) : null;
        return crates.Count > 0 ? World.Dice.Pick(crates) : null;
    }

    public bool IsPlayerNear(Vector2 place, float reach) => Vector2.DistanceSquared(place, mPlayerRobot.Place) < reach * reach;

    /// <summary>Two bands trade one archer each.</summary>
    public void SendArrow(RobotBehaviour one, RobotBehaviour two)
    {
        if (CurGameState != EGameState.Battle || !one.IsAlive || !two.IsAlive) return;
        Duel(World.Dice.Pick(one.mAllyList), World.Dice.Pick(two.mAllyList));
    }

    /// <summary>It belongs to the largest band; when two are as large, to the player's, or to whoever came first.</summary>
    public RobotBehaviour? CheckCrown()
    {
        RobotBehaviour? best = null;
        foreach (var robot in Robots)
        {
            if (best == null || robot.Strength > best.Strength || robot.IsPlayer && robot.Strength == best.Strength) best = robot;
        }

        if (best == null || best.isFirst) return best;
        var isNews = CurGameState == EGameState.Battle && best.IsPlayer;
        foreach (var robot in Robots) robot.SetCrownActive(robot == best);
        if (isNews && crownRest <= 0) ShowCrown();
        return best;
    }

    public void GameTimeOut()
    {
        var first = CheckCrown();
        if (mPlayerRobot.IsAlive && first == mPlayerRobot) GameWin();
        else GameFail();
    }

    public void GameWin()
    {
        if (CurGameState != EGameState.Battle) return;
        IsWon = true;
        RingArenaEnter.Instance.IsWon = true;
        OnGameBackEvent();
        Sounds.PlayGameSuccessEvent();
        UIPanel.Instance!.PlayVictoryEffect(RingArenaEnter.Instance.Finish);
    }

    public void GameFail()
    {
        if (CurGameState != EGameState.Battle) return;
        // His last archer may have fallen together with that of the last rival.
        RingArenaEnter.Instance.IsWon = false;
        OnGameBackEvent();
        Sounds.PlayGameFailEvent(RingArenaEnter.Instance.Fail);
    }

    /// <summary>Everybody stands still, and the player's band comes together: no face at the edge hides it any longer.</summary>
    public void OnGameBackEvent()
    {
        CurGameState = EGameState.Over;
        World.Clock.Scale = 1;
        UIPanel.Instance!.board.MostAtEdge = 0;
        mPlayerRobot.Gather();
    }

    public void RemoveRobot(RobotBehaviour robot)
    {
        if (!Robots.Remove(robot)) return;
        UIPanel.Instance!.RemovePlayerInfoItem(robot.TeamId);
        if (robot.IsPlayer) GameFail();
        else
        {
            if (IsPlayerNear(robot.Place, 16)) FlyingText.Show(World, "Swish!", new(robot.Place.X, 2.6f, robot.Place.Y), 1.1f);
            robot.Object.Destroy();
            CheckCrown();
            if (Robots is not [{ IsPlayer: true }]) return;
            // With nobody left there is nothing to wait for.
            RingArenaEnter.Instance.IsWon = true;
            CallLater(GameWin, LastLook);
        }
    }

    public void BuildBuff()
    {
        if (CurGameState != EGameState.Battle || buff != null) return;
        buff = World.Instantiate(buffTemplate, map).Get<BuffBehaviour>()!;
        // Near enough to be worth the way.
        var place = Vector2.Clamp(mPlayerRobot.Place + World.Dice.InCircle() * 40, new(-Wide), new(Wide));
        buff.Transform.Position = new(place.X, 0.9f, place.Y);
    }

    protected override void OnFixedUpdate()
    {
        if (CurGameState != EGameState.Battle) return;
        for (var i = Robots.Count - 1; i >= 0; i--)
        {
            if (i >= Robots.Count) continue;
            var robot = Robots[i];
            Recruit(robot);
            for (var k = i - 1; k >= 0 && robot.IsAlive; k--) Clash(robot, Robots[k]);
        }
    }

    protected override void OnUpdate()
    {
        var seconds = Clock.Delta;
        crownRest -= Clock.UnscaledDelta;
        if (crownTime > 0 && (crownTime -= Clock.UnscaledDelta) <= 0) World.Clock.Scale = 1;
        var isOn = CurGameState == EGameState.Battle;
        foreach (var ally in FreeAllies)
        {
            if (isOn) ally.Stroll(seconds);
            ally.Show(Figures, IsSeen(ally.Place), seconds);
        }

        foreach (var robot in Robots)
            foreach (var ally in robot.mAllyList)
            {
                if (isOn || robot.IsPlayer && CurGameState == EGameState.Over) ally.Follow(seconds);
                ally.Show(Figures, IsSeen(ally.Place), seconds);
            }

        for (var i = falling.Count - 1; i >= 0; i--)
        {
            var ally = falling[i];
            ally.Show(Figures, IsSeen(ally.Place), seconds);
            if (ally.Fall(seconds)) Leave(ally, i);
        }

        foreach (var crate in crates) ShowCrate(crate);
    }

    private RobotBehaviour AddRobot(string name, Vector2 place, int level, int color, int archers)
    {
        var robot = World.Instantiate(robotTemplate, map).Get<RobotBehaviour>()!;
        robot.Object.Name = name;
        robot.Level = level;
        robot.ColorIndex = color;
        robot.IsPlayer = level == Const.LEVEL_0;
        robot.Transform.Position = new(place.X, 0, place.Y);
        UIPanel.Instance!.RegisterPlayerInfoItem(robot.TeamId, name, TeamBehaviour.Instance!.GetColorByIndex(color, level), robot.IsPlayer);
        Robots.Add(robot);
        for (var i = 0; i < archers; i++) robot.AddAlly(BuildAlly(place));
        return robot;
    }

    /// <summary>Somebody new, who still belongs to nobody.</summary>
    public AllyBehaviour BuildAlly(Vector2 place)
    {
        var ally = idle.Count > 0 ? idle[^1] : new(this);
        idle.Remove(ally);
        ally.GameStart(place);
        return ally;
    }

    public void RemoveEmptyAlly(AllyBehaviour ally) => FreeAllies.Remove(ally);

    private void Recruit(RobotBehaviour robot)
    {
        var near = robot.IsPlayer ? Welcome : Touch;
        for (var i = FreeAllies.Count - 1; i >= 0; i--)
        {
            var free = FreeAllies[i];
            if (Toucher(robot, free.Place, near) is not { } friend) continue;
            RemoveEmptyAlly(free);
            robot.AddAlly(free, robot.GetAllyIndex(friend));
        }

        // Who shoots has no hand free.
        for (var i = crates.Count - 1; i >= 0 && !robot.IsAtk; i--)
        {
            var crate = crates[i];
            if (Toucher(robot, crate.Place, near) is not { } friend) continue;
            RecycleCrate(crate);
            if (IsSeen(crate.Place))
            {
                World.Effects.Play("chips", new(crate.Place.X, 0.6f, crate.Place.Y), 1, color: Color.Rgb(0xC98A4B));
                Sounds.PlayGone();
            }

            robot.AddAlly(BuildAlly(crate.Place), robot.GetAllyIndex(friend));
        }

        if (buff == null || Toucher(robot, new(buff.Transform.Position.X, buff.Transform.Position.Z), BuffTouch) is null) return;
        buff.Pick(robot);
        buff = null;
        // Whether or not he lives so long.
        CallLater(BuildBuff, GlobalConfig.GetBuffTime() + GlobalConfig.GetBuffAppearTime());
    }

    private static AllyBehaviour? Toucher(RobotBehaviour robot, Vector2 place, float near)
    {
        var reach = robot.Radius + near;
        if (Vector2.DistanceSquared(robot.Place, place) > reach * reach) return null;
        foreach (var ally in robot.mAllyList)
            if (Vector2.DistanceSquared(ally.Place, place) < near * near) return ally;
        return null;
    }

    private void Clash(RobotBehaviour one, RobotBehaviour two)
    {
        var reach = one.Radius + two.Radius + Touch;
        if (!two.IsAlive || Vector2.DistanceSquared(one.Place, two.Place) > reach * reach) return;
        for (var i = one.mAllyList.Count - 1; i >= 0; i--)
            for (var k = two.mAllyList.Count - 1; k >= 0; k--)
            {
                var a = one.mAllyList[i];
                var b = two.mAllyList[k];
                if (Vector2.DistanceSquared(a.Place, b.Place) >= Touch * Touch) continue;
                Duel(a, b);
                break;
            }
    }

    /// <summary>Each shoots the other. It is counted at once; they fall one after the other, so that one sees it.</summary>
    private void Duel(AllyBehaviour a, AllyBehaviour b)
    {
        var one = a.Robot!;
        var two = b.Robot!;
        one.ShootArrow(b);
        two.ShootArrow(a);
        Fall(a, b);
        Fall(b, a);

        if (IsSeen(a.Place))
        {
            World.Effects.Play("hit", new((a.Place.X + b.Place.X) / 2, 1.4f, (a.Place.Y + b.Place.Y) / 2), 0.9f);
            Sounds.PlayHit();
        }

        if (one.IsPlayer || two.IsPlayer) Eye.Tremble(0.12f, 0.2f);
        one.RemoveAlly(a);
        two.RemoveAlly(b);
    }

    private void Fall(AllyBehaviour ally, AllyBehaviour by)
    {
        ally.Die(by, FallGap * Math.Min(falling.Count, 12));
        falling.Add(ally);
    }

    /// <summary>Ours come back as free men, others leave a crate.</summary>
    private void Leave(AllyBehaviour ally, int index)
    {
        falling.RemoveAt(index);
        ally.Hide(Figures);
        Arrows.RecycleArrow(ally.Id);
        if (IsSeen(ally.Place))
        {
            World.Effects.Play("stars", new(ally.Place.X, 0.6f, ally.Place.Y), 0.6f);
            Sounds.PlayGone();
        }

        if (ally.Robot!.IsPlayer) BuildEmptyAlly();
        else BuildCrate(ally.Left);
        idle.Add(ally);
    }

    /// <summary>A free archer comes onto the field.</summary>
    public void BuildEmptyAlly()
    {
        if (CurGameState == EGameState.Battle && mAllyBornPosList.Count > 0) FreeAllies.Add(BuildAlly(World.Dice.Pick(mAllyBornPosList)));
    }

    public void BuildCrate(Vector2 place) => crates.Add(new(Vector2.Clamp(place, new(-CrateEdge), new(CrateEdge))));

    public void RecycleCrate(CrateBehaviour crate)
    {
        crates.Remove(crate);
        crate.IsThere = false;
        if (crate.Shown != null) idleCrates.Keep(crate.Shown);
        crate.Shown = null;
    }

    private void ShowCrate(CrateBehaviour crate)
    {
        var isSeen = IsSeen(crate.Place);
        if (isSeen == (crate.Shown != null)) return;
        if (!isSeen)
        {
            idleCrates.Keep(crate.Shown!);
            crate.Shown = null;
            return;
        }

        crate.Shown = idleCrates.Take() ?? World.Instantiate(crateTemplate, map);
        crate.Shown.Transform.Position = new(crate.Place.X, 0, crate.Place.Y);
    }

    private void ShowCrown()
    {
        crownTime = CrownTime;
        crownRest = CrownRest;
        World.Clock.Scale = CrownSpeed;
        Sounds.PlayCrown();
        UIPanel.Instance!.ShowCrown();
        foreach (var ally in mPlayerRobot.mAllyList)
            if (ally.Figure is { IsDestroyed: false } figure) figure.Object.Feel(Mood.Grin);
    }

    /// <summary>The camera looks ahead from a place behind the player.</summary>
    private bool IsSeen(Vector2 place)
    {
        var eye = mPlayerRobot.Place;
        var back = 2 * mPlayerRobot.Radius;
        return MathF.Abs(place.X - eye.X) < SightAside + back && place.Y - eye.Y < SightAhead + back && eye.Y - place.Y < SightBack + back;
    }

    private void InitBornPos(int count)
    {
        var gap = BotGap;
        for (var tries = 0; mBornPosList.Count < count; tries++)
        {
            // Where there is no room for all, they stand closer.
            if (tries % Tries == Tries - 1) gap *= 0.8f;
            var place = new Vector2(World.Dice.Range(-Wide, Wide), World.Dice.Range(-Wide, Wide));
            if (place.Length() > BotRoom && mBornPosList.TrueForAll(other => Vector2.Distance(other, place) >= gap)) mBornPosList.Add(place);
        }
    }

    private void InitAllyBornPos(int count)
    {
        mAllyBornPosList.AddRange(First.Take(count));
        while (mAllyBornPosList.Count < count)
        {
            var reach = mAllyBornPosList.Count <= count / 2 ? Near : Wide;
            var place = new Vector2(World.Dice.Range(-reach, reach), World.Dice.Range(-reach, reach));
            if (place.Length() > Clear) mAllyBornPosList.Add(place);
        }
    }
}
