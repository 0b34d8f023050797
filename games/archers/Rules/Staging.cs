namespace RingArena;

/// <summary>Follows the band, and steps back as it grows.</summary>
public sealed class CameraBehaviour : TrailingCamera
{
    private const float mFieldSpeed = 5, OffsetSpeed = 10, ReturnSpeed = 28, Calm = 1.2f;

    /// <summary>From so many archers on it sees so many degrees.</summary>
    private static readonly (int Count, float Field)[] Fields = [(1, 60), (12, 63), (20, 66), (30, 70), (45, 76), (60, 81), (80, 84)];

    private Vector3 mOldFollowVec, mCurFollowVec;
    private RobotBehaviour? mFollowRobot;
    private float mCurFieldVal = Fields[0].Field;

    /// <summary>From now on at the same distance as now.</summary>
    public void SetFollow(RobotBehaviour robot)
    {
        mFollowRobot = robot;
        mOldFollowVec = mCurFollowVec = Transform.Position - robot.Transform.Position;
    }

    protected override Vector3 Goal()
    {
        if (mFollowRobot == null) return Transform.Position;
        var (player, radius) = (mFollowRobot, mFollowRobot.Spread);
        var target = mOldFollowVec + (radius > Calm ? Vector3.Normalize(mOldFollowVec) * (2 * radius - Calm) : Vector3.Zero);
        var isOver = GameMgr.Instance!.CurGameState == EGameState.Over;
        mCurFollowVec = Maths.Approach(mCurFollowVec, target, (isOver ? ReturnSpeed : OffsetSpeed) * Clock.Delta);
        var field = Fields[0].Field;
        foreach (var (count, wide) in Fields)
            if (player.Strength >= count) field = wide;
        Get<Camera>()!.FieldOfView = mCurFieldVal = Maths.Approach(mCurFieldVal, field, mFieldSpeed * Clock.Delta);
        return player.Transform.Position + mCurFollowVec;
    }
}

/// <summary>Sand, lawn or snow.</summary>
public sealed class MapBehaviour : Component
{
    public List<SceneObject> looks = [];

    public void Show(int map)
    {
        for (var i = 0; i < looks.Count; i++) looks[i].SetActive(i == map - 1);
    }
}

/// <summary>Arrows fly in a flat arc, with a white trail.</summary>
public sealed class ArrowBehaviour : Component
{
    private const float Height = 1.2f, Arch = 0.5f;

    public float mSpeed = 26;
    public SceneObject arrow = null!;

    private readonly IdleThings idle = new();

    /// <summary>A point between two others, over a third one.</summary>
    public static Vector3 GetBezierPoint(float t, Vector3 p0, Vector3 p1, Vector3 p2) => (1 - t) * (1 - t) * p0 + 2 * t * (1 - t) * p1 + t * t * p2;

    public void ShootArrow(Vector2 from, Vector2 to)
    {
        if (!GameMgr.Instance!.IsPlayerNear(to, 24)) return;
        var (start, end) = (new Vector3(from.X, Height, from.Y), new Vector3(to.X, Height, to.Y));
        var over = (start + end) / 2 + new Vector3(0, Arch, 0);
        var made = idle.Take() is var known && known != null ? known : World.Instantiate(arrow, Transform);
        made.SetActive(true);
        made.Transform.Position = start;
        var path = new List<Vector3> { start };
        for (var i = 1; i <= Const.Arrow_Path_Num; i++) path.Add(GetBezierPoint(i / (float)Const.Arrow_Path_Num, start, over, end));
        made.Transform.MoveAlong(new(path), Math.Max(0.08f, Vector3.Distance(start, end) / mSpeed), facing: true).OnDone(() => idle.Keep(made));
    }
}

/// <summary>Shoes: whoever touches them first is fast for a while.</summary>
public sealed class BuffBehaviour : Component
{
    private const float Turns = 180;

    public bool mPicked { get; private set; }

    public void Pick(RobotBehaviour robot)
    {
        mPicked = true;
        UIPanel.Instance!.HideBuffInfo();
        if (robot.IsPlayer) World.Sounds.Play("power up");
        robot.AddBuff();
        Object.Destroy();
    }

    protected override void OnUpdate()
    {
        if (mPicked || GameMgr.Instance is not { CurGameState: EGameState.Battle } game) return;
        Transform.Rotate(Vector3.UnitY, Turns * Clock.Delta);
        UIPanel.Instance!.UpdateBuffInfo(Transform.Position, Vector3.Distance(Transform.Position, game.mPlayerRobot.Transform.Position));
    }
}

/// <summary>What is heard; recruits and shots that come at once are heard once.</summary>
public sealed class SoundMgr : Component
{
    private const float Gap = 0.05f, FailTime = 0.9f;

    private float _lastAddTime, _lastShotTime;

    public void PlayGameSuccessEvent() => World.Sounds.Play("crowd cheer");

    /// <param name="done">Called when one has heard it.</param>
    public void PlayGameFailEvent(Action done)
    {
        World.Sounds.Play("crowd groan");
        CallLater(done, FailTime);
    }

    public void PlayCrown()
    {
        World.Sounds.Play("crown");
        World.Sounds.Play("crowd cheer", 0.6f);
    }

    public void PlayAdd() => Play("hello", ref _lastAddTime);

    public void PlayShot() => Play("arrow", ref _lastShotTime);

    private void Play(string sound, ref float before)
    {
        if (Clock.Time - before < Gap) return;
        before = Clock.Time;
        World.Sounds.Play(sound);
    }
}

/// <summary>Tags, ranking and clock. It begins the match when the hand has shown how, and ends it when the time is over.</summary>
[Order(-50)]
public sealed class UIPanel : ComponentSingleton<UIPanel>
{
    private const float LessonTime = 2, CrownTextTime = 1.4f, WinTime = 1.6f, CheerTime = 0.6f;
    private const int Cheers = 12;

    /// <summary>In larger rings number and crown have room in the middle.</summary>
    private const int RoomyRing = 6;

    private const float AboveHead = 3.1f, Ground = 0.2f;

    public ArenaBoard board = null!;
    public GameSigns signs = null!;
    public Text crown = null!;

    /// <summary>Names and hints of the levels.</summary>
    public List<string> names = [], hints = [];

    private readonly Dictionary<int, ArenaTag> tags = [];

    /// <summary>Where the shoes lie.</summary>
    private ArenaTag? shoes;

    private float lesson, crownText;

    public int mRemainTime => board.Remaining;

    private static GameMgr Game => GameMgr.Instance!;

    public void Init(LevelStaticItem level)
    {
        (signs.Level, signs.Hint) = ($"{level.Id} · {names[level.Id - 1]}", hints[level.Id - 1]);
        board.Middle = Game.mPlayerRobot.Transform;
        // Who has come so far needs no lesson.
        lesson = level.Id > 8 ? 0.3f : LessonTime;
        board.Begin(level.Time);
    }

    public ArenaTag RegisterPlayerInfoItem(int id, string name, int color) =>
        tags[id] = board.Add(name, TeamBehaviour.GetColorByIndex(color), TeamBehaviour.ToyOf(color), color == 0);

    public void RemovePlayerInfoItem(int id)
    {
        if (tags.Remove(id, out var tag)) board.Remove(tag);
    }

    /// <summary>Paper rains on the band once all have come together.</summary>
    public void PlayVictoryEffect(Action done)
    {
        CallLater(() =>
        {
            foreach (var ally in Game.mPlayerRobot.mAllyList.Take(Cheers)) World.Effects.Play("confetti", new(ally.Place.X, 2, ally.Place.Y), 0.5f);
        }, CheerTime);
        CallLater(done, WinTime);
    }

    /// <summary>Where the shoes lie, and how far from the player.</summary>
    public void UpdateBuffInfo(Vector3 place, float distance)
    {
        shoes ??= board.AddThing("Shoes", Color.Rgb(0xFFB01F), "icon/boot");
        (shoes.Place, shoes.Count) = (place + new Vector3(0, 1.6f, 0), (int)distance);
    }

    public void HideBuffInfo()
    {
        if (shoes is not null) board.Remove(shoes);
        shoes = null;
    }

    public void ShowCrown()
    {
        crownText = CrownTextTime;
        crown.Object.SetActive(true);
        crown.Transform.PunchScale(new(0.3f), 0.4f);
    }

    protected override void OnUpdate()
    {
        if (crownText > 0 && (crownText -= Clock.UnscaledDelta) <= 0) crown.Object.SetActive(false);
        if (Game.CurGameState == EGameState.Ready && (lesson -= Clock.Delta) <= 0) Game.StartBattleMode();
        if (Game.CurGameState == EGameState.Battle && board.Count(Clock.Delta)) Game.GameTimeOut();
        var own = Game.mPlayerRobot.Strength;
        foreach (var robot in Game.Robots)
        {
            var (tag, place) = (robot.Tag, robot.Place);
            var isRoomy = robot.Strength >= RoomyRing;
            (tag.Count, tag.HasCrown, tag.Mark) = (robot.Strength, robot.isFirst, !robot.IsPlayer && robot.Strength > own ? "!" : "");
            tag.Place = new(place.X, isRoomy ? Ground : AboveHead, place.Y + (isRoomy ? 0 : 0.3f));
            tag.Size = robot.IsPlayer ? isRoomy ? 48 : 40 : 34;
        }
    }
}

/// <summary>Barrels and hay hop aside when a band runs into them.</summary>
public sealed class Hurdle : Component
{
    private const float Reach = 0.9f, Jump = 1.6f, Seconds = 0.35f, Rest = 0.6f;

    private float rest;

    protected override void OnUpdate()
    {
        var player = GameMgr.Instance!.mPlayerRobot;
        var way = new Vector2(Transform.Position.X, Transform.Position.Z) - player.Place;
        var reach = player.Radius + Reach;
        if ((rest -= Clock.Delta) > 0 || way.LengthSquared() > reach * reach) return;
        rest = Rest;
        way = way == Vector2.Zero ? Vector2.UnitX : Vector2.Normalize(way);
        // To the side on which it lies, so that it is not met again.
        var ahead = new Vector2(MathF.Sin(player.Yaw * MathF.PI / 180), MathF.Cos(player.Yaw * MathF.PI / 180));
        var side = new Vector2(ahead.Y, -ahead.X);
        if (Vector2.Dot(side, way) < 0) side = -side;
        var to = Transform.Position + new Vector3(side.X, 0, side.Y) * (player.Radius + Jump);
        World.Sounds.Play("boing", 0.5f);
        Transform.JumpTo(to, 1.2f, Seconds);
        Transform.SpinBy(new(0, 140, 0), Seconds);
    }
}
