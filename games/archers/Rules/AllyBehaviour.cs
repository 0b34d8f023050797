namespace RingArena;

/// <summary>
/// An archer: free, one of a band, or on the ground. There are hundreds of them, so only those whom one sees have a figure.
/// </summary>
public sealed class AllyBehaviour(GameMgr game) : IPrize
{
    private const float HopTime = 0.3f, HopHeight = 1.1f, LandTime = 0.14f, FallTime = 0.95f, RingHaste = 9, TurnHaste = 12;
    private const float StuckTime = 1, Still = 0.1f;

    private float leg, legTime, stuck, hop = -1, fall, wait, yaw, bulk = 1;
    private Vector2 way, last;
    private string motion = "", look = "";
    private int team = -1, level;
    private SceneObject? figure, trail;

    /// <summary>By it arrows know at whom they were shot.</summary>
    public int Id { get; } = game.NextAlly++;

    public Vector2 Place { get; set; }

    public AllyState AllyState { get; private set; }

    public RobotBehaviour? Robot { get; private set; }

    /// <summary>Where he stands in his band.</summary>
    public Vector2 Slot { get; set; }

    public bool IsThere => AllyState == AllyState.Default;

    /// <summary>Where he is seen, if he is.</summary>
    public Transform? Figure => figure == null ? null : figure.Transform;

    /// <summary>He belongs to nobody, and strolls about.</summary>
    public void GameStart(Vector2 place)
    {
        AllyState = AllyState.Default;
        Robot = null;
        Place = place;
        hop = -1;
        fall = 0;
        team = -1;
        bulk = 1;
        Turn();
    }

    public void Join(RobotBehaviour robot, bool hops)
    {
        AllyState = AllyState.Organize;
        Robot = robot;
        if (hops) hop = 0;
        UpdateAllyData(robot.ColorIndex, robot.Level);
    }

    /// <summary>An arrow has hit him.</summary>
    /// <param name="delay">Those who are hit at the same moment fall one after the other.</param>
    public void Die(AllyBehaviour target, float delay)
    {
        AllyState = AllyState.Die;
        fall = 0;
        wait = delay;
        Left = Place + (target.Place == Vector2.Zero ? Vector2.Zero : Vector2.Normalize(target.Place));
    }

    /// <summary>Where his box will stand.</summary>
    public Vector2 Left { get; private set; }

    /// <summary>Strolls, in his own time.</summary>
    public void Stroll(float seconds)
    {
        if (Vector2.DistanceSquared(Place, last) >= Still * Still)
        {
            stuck = 0;
            last = Place;
        }
        else if ((stuck += seconds) > StuckTime) Turn();
        if ((leg += seconds) >= legTime) Turn();
        var next = Place + way * (GlobalConfig.GetAiSpeed() * seconds);
        var edge = Const.MapRadiusWalk - 1;
        Place = Vector2.Clamp(next, new(-edge), new(edge));
    }

    /// <summary>Keeps his place in the band.</summary>
    public void Follow(float seconds)
    {
        var goal = Robot!.Place + Slot;
        bulk = Robot.Bulk;
        Place = Vector2.Lerp(Place + Robot.Step, goal, 1 - MathF.Exp(-RingHaste * seconds));
        if (Vector2.DistanceSquared(Place, goal) > 36) Place = goal;
    }

    /// <returns>Whether he has left the field.</returns>
    public bool Fall(float seconds) => (wait -= seconds) <= 0 && (fall += seconds) > FallTime;

    /// <summary>Gives him a figure while one sees him.</summary>
    public void Show(Figures figures, bool isSeen, float seconds)
    {
        if (!isSeen)
        {
            Hide(figures);
            return;
        }

        if (figure == null)
        {
            look = LookOf();
            figure = figures.Take(look);
            motion = "";
            trail = figure.Transform.Find("Trail")!.Object;
        }

        var height = 0f;
        var size = (Robot is { IsPlayer: true } ? 1.2f : Robot is { Level: Const.LEVEL_2 } ? 1.26f : 1.1f) * bulk;
        var squash = 1f;
        if (hop >= 0)
        {
            hop += seconds;
            height = MathF.Sin(Math.Min(1, hop / HopTime) * MathF.PI) * HopHeight;
            if (hop > HopTime) squash = 1 - 0.15f * MathF.Sin(Math.Min(1, (hop - HopTime) / LandTime) * MathF.PI);
            if (hop > HopTime + LandTime) hop = -1;
        }

        var isTurnedToUs = game.CurGameState == EGameState.Ready || game.CurGameState == EGameState.Over && Robot is { IsPlayer: true };
        var wanted = isTurnedToUs ? 180 : AllyState == AllyState.Default ? Degrees(way) : Robot!.Yaw;
        yaw += Maths.AngleBetween(yaw, wanted) * (1 - MathF.Exp(-TurnHaste * seconds));
        figure.Transform.SetLocalPose(new(Place.X, height, Place.Y), Rotation.FromEuler(0, yaw, 0), new Vector3(2 - squash, squash, 2 - squash) * size);
        Play(Motion());
        DowithTrail(AllyState == AllyState.Organize && Robot!.mAddBuff);
    }

    /// <summary>Behind whoever has quick shoes.</summary>
    public void DowithTrail(bool isShow)
    {
        if (trail!.IsSelfActive != isShow) trail.SetActive(isShow);
    }

    public void Hide(Figures figures)
    {
        if (figure != null) figures.Return(look, figure);
        figure = null;
    }

    private string Motion()
    {
        if (AllyState == AllyState.Die) return wait > 0 ? "run" : "topple";
        if (game.CurGameState == EGameState.Ready) return AllyState == AllyState.Default || Robot!.IsPlayer ? "wave" : "idle";
        if (game.CurGameState == EGameState.Over) return Robot is not { IsPlayer: true } ? "idle" : game.IsWon ? "cheer" : "sad";
        if (AllyState == AllyState.Default) return game.IsPlayerNear(Place, 9) ? "wave" : "walk";
        return Robot!.IsAtk ? "draw bow" : "run";
    }

    /// <summary>A hat drops on his head.</summary>
    /// <param name="lv">Who hunts has a darker one.</param>
    public void UpdateAllyData(int index, int lv)
    {
        team = index;
        level = lv;
        if (figure == null) return;
        Hide(game.Figures);
        game.World.Effects.Play("dust", new(Place.X, 0.3f, Place.Y), 0.6f);
    }

    /// <summary>His band may be gone while he falls.</summary>
    private string LookOf() => team < 0 ? "free archer" : TeamBehaviour.Instance!.ToyOf(team, level);

    private void Play(string next)
    {
        if (motion == next) return;
        motion = next;
        figure!.Get<ClipPlayer>()!.Play(next, 0.12f);
    }

    private void Turn()
    {
        leg = 0;
        stuck = 0;
        GetRandomTime();
        GetRandomDir();
    }

    /// <summary>For how long he keeps his way.</summary>
    private void GetRandomTime() => legTime = game.World.Dice.Range(Const.LEVEL_COMMON_MOVE_TIME, Const.LEVEL_COMMON_MOVE_TIME1);

    private void GetRandomDir()
    {
        var (sin, cos) = MathF.SinCos(game.World.Dice.Range(0, MathF.Tau));
        way = new(cos, sin);
    }

    private static float Degrees(Vector2 way) => MathF.Atan2(way.X, way.Y) * 180 / MathF.PI;
}

/// <summary>Figures of all looks, lent to those archers who are seen.</summary>
public sealed class Figures(World world, SceneObject shelf, Transform home)
{
    private readonly Dictionary<string, IdleThings> idle = [];

    public SceneObject Take(string look)
    {
        if (!idle.TryGetValue(look, out var waiting)) idle.Add(look, waiting = new());
        return waiting.Take() ?? world.Instantiate(shelf.Transform.Find(look)!.Object, home);
    }

    public void Return(string look, SceneObject figure) => idle[look].Keep(figure);
}

/// <summary>What a fallen rival has left. Somebody is in it.</summary>
public sealed class CrateBehaviour(Vector2 place) : IPrize
{
    public Vector2 Place => place;

    public bool IsThere { get; set; } = true;

    public SceneObject? Shown { get; set; }
}

/// <summary>How the bands look: a colour and a hat for each, and darker hats for those who hunt.</summary>
public sealed class TeamBehaviour : ComponentSingleton<TeamBehaviour>
{
    /// <summary>Of the player's band, and of his arrows.</summary>
    public Color mPlayerMat, mArrowMat;

    /// <summary>Of the others.</summary>
    public Color[] mMats = [];

    /// <summary>What hides the colour of the hats of those who hunt.</summary>
    public Color[] mHatMats = [];

    /// <summary>Who wears the colours, the player's first.</summary>
    public string[] toys = [];

    /// <summary>Several may have the same.</summary>
    public int GetSkinIndex() => World.Dice.Range(0, mMats.Length);

    public Color GetColorByIndex(int i, int lv) => lv == Const.LEVEL_0 ? mPlayerMat : mMats[i];

    public Color GetArrorColorByIndex(int i, int lv) => lv == Const.LEVEL_0 ? mArrowMat : GetColorByIndex(i, lv);

    public Color GetHatColorByIndex(int i) => mHatMats[i];

    public string ToyOf(int i, int lv) => lv switch
    {
        Const.LEVEL_0 => toys[0],
        Const.LEVEL_1 => toys[i + 1],
        _ => HunterOf(toys[i + 1]),
    };

    /// <summary>Who wears a colour.</summary>
    public string ToyOf(Color color) => toys[Array.IndexOf(mMats, color) + 1];

    /// <summary>The name of the same toy among those who hunt.</summary>
    public static string HunterOf(string toy) => toy + " hunter";
}
