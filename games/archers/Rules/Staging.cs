namespace RingArena;

/// <summary>Follows the band, steps back as it grows, and sees more from certain sizes on.</summary>
public sealed class CameraBehaviour : TrailingCamera
{
    private const float Calm = 1.2f, ReturnSpeed = 28;
    private const float FogStart = 60, FogEnd = 190;
    private const int Jump = 5, None = -1;

    /// <summary>Degrees a second.</summary>
    public int mFieldSpeed = 5;

    public int mMinFieldVal = 60, mMaxFieldVal = 70;

    /// <summary>By turns the size of a band, and how many degrees are seen from then on.</summary>
    public List<int> mCount2FieldList = [];

    private readonly Dictionary<int, int> mCount2FieldMap = [];
    private Vector3 mOldFollowVec, mCurFollowVec, mTargetFollowVec;
    private RobotBehaviour? mFollowRobot;
    private Camera mCamera = null!;
    private float mCurFieldVal, mFieldSpeed2 = 10;
    private int mTargetFieldVal = None, _count;

    /// <summary>From now on at the same distance as now.</summary>
    public void SetFollow(RobotBehaviour robot)
    {
        mFollowRobot = robot;
        mOldFollowVec = mCurFollowVec = mTargetFollowVec = Transform.Position - robot.Transform.Position;
        mTargetFieldVal = None;
        mCamera.FieldOfView = mCurFieldVal = mMinFieldVal;
    }

    public void CancelFollow() => mFollowRobot = null;

    public void SetTargetField(int v)
    {
        if (v != mTargetFieldVal) mTargetFieldVal = Math.Clamp(v, mMinFieldVal, mMaxFieldVal);
    }

    /// <summary>Back along its line of sight, as the ring grows.</summary>
    public void SetOffVector()
    {
        if (mFollowRobot == null) return;
        var radius = mFollowRobot.Spread;
        mTargetFollowVec = mOldFollowVec + (radius > Calm ? Vector3.Normalize(mOldFollowVec) * (2 * radius - Calm) : Vector3.Zero);
        // What is looked at stays out of the haze.
        var (light, back) = (World.Drawing.Surroundings, mCurFollowVec.Length() - mOldFollowVec.Length());
        light.FogStart = FogStart + back;
        light.FogEnd = FogEnd + 2 * back;
        // From far away the rings on the ground can't be told apart otherwise.
        mCamera.Near = mCurFollowVec.Length() / 5;
    }

    /// <summary>On the other side for what lies behind the camera: whoever points there points the right way.</summary>
    public Vector2 GetScreenPoint(Vector3 world)
    {
        var seen = mCamera.WorldToScreen(world);
        return seen.Z < 0 ? new(-seen.X, -seen.Y) : new(seen.X, seen.Y);
    }

    protected override void OnCreate()
    {
        mCamera = Get<Camera>()!;
        mCurFieldVal = mCamera.FieldOfView;
        for (var i = 0; i + 1 < mCount2FieldList.Count; i += 2) mCount2FieldMap[mCount2FieldList[i]] = mCount2FieldList[i + 1];
    }

    protected override Vector3 Goal()
    {
        if (mFollowRobot == null) return Transform.Position;
        SetOffVector();
        ChooseField(mFollowRobot.Strength);
        if (mTargetFieldVal != None)
        {
            mCurFieldVal = Maths.Approach(mCurFieldVal, mTargetFieldVal, mFieldSpeed * Clock.Delta);
            if (mCurFieldVal == mTargetFieldVal) mTargetFieldVal = None;
            mCamera.FieldOfView = mCurFieldVal;
        }

        // After the match the band comes together, and one wants to see it from near.
        var speed = GameMgr.Instance!.CurGameState == EGameState.Over ? ReturnSpeed : mFieldSpeed2;
        mCurFollowVec = Maths.Approach(mCurFollowVec, mTargetFollowVec, speed * Clock.Delta);
        return mFollowRobot.Transform.Position + mCurFollowVec;
    }

    private void ChooseField(int size)
    {
        if (mCount2FieldMap.TryGetValue(size, out var field)) SetTargetField(field);
        else if (size > _count + Jump)
        {
            // Many at once: it must hurry, and no step may be missed.
            mFieldSpeed2 = size * mFieldSpeed * 3;
            foreach (var (count, wide) in mCount2FieldMap)
                if (count < size && mTargetFieldVal < wide) SetTargetField(wide);
        }
        else mFieldSpeed2 = 2 * mFieldSpeed;

        _count = size;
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

/// <summary>Arrows fly in a flat arc, in the colour of whoever shoots.</summary>
public sealed class ArrowBehaviour : Component
{
    private const float Arch = 0.5f;

    public float mSpeed = 26;
    public SceneObject arrow = null!;

    private readonly IdleThings idle = new();

    /// <summary>By those at whom they were shot.</summary>
    private readonly Dictionary<int, List<SceneObject>> _dictionary = [];

    /// <summary>A point between two others, over a third one.</summary>
    public static Vector3 GetBezierPoint(float t, Vector3 p0, Vector3 p1, Vector3 p2) => (1 - t) * (1 - t) * p0 + 2 * t * (1 - t) * p1 + t * t * p2;

    /// <param name="id">Of the archer at whom it is shot. It stays where it lands until he is gone.</param>
    public void ShootArrow(int id, Vector3 start, Vector3 end, Color color)
    {
        var over = (start + end) / 2 + new Vector3(0, Arch, 0);
        var made = idle.Take() ?? World.Instantiate(arrow, Transform);
        made.SetActive(true);
        made.Transform.Position = start;
        foreach (var part in made.GetAllBelow<MeshRenderer>()) part.Values.Set("_Color", color);
        var path = new List<Vector3> { start };
        for (var i = 1; i <= Const.Arrow_Path_Num; i++) path.Add(GetBezierPoint(i / (float)Const.Arrow_Path_Num, start, over, end));
        made.Transform.MoveAlong(new(path), Math.Max(0.08f, Vector3.Distance(start, end) / mSpeed), facing: true);
        if (!_dictionary.TryGetValue(id, out var others)) _dictionary.Add(id, others = []);
        others.Add(made);
    }

    public void RecycleArrow(int id)
    {
        if (!_dictionary.Remove(id, out var arrows)) return;
        foreach (var made in arrows)
        {
            made.Transform.KillTweens();
            idle.Keep(made);
        }
    }
}

/// <summary>Shoes: whoever touches them first is fast for a while.</summary>
public sealed class BuffBehaviour : Component
{
    private const float Turns = 180;

    public bool mPicked { get; private set; }

    public void Pick(RobotBehaviour robot)
    {
        if (mPicked) return;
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
    private const float Gap = 0.05f;

    private float _lastAddTime, _lastShotTime, lastHit, lastFall;

    public void PlayGameSuccessEvent() => World.Sounds.Play("crowd cheer");

    /// <param name="done">Called when one has heard it.</param>
    public void PlayGameFailEvent(Action? done)
    {
        var groan = World.Sounds.Find("crowd groan")!;
        World.Sounds.Play(groan);
        if (done is not null) CallLater(done, groan.Seconds);
    }

    public void PlayCrown()
    {
        World.Sounds.Play("crown");
        World.Sounds.Play("crowd cheer", 0.6f);
    }

    public void PlayAdd() => Play("hello", 0.55f, ref _lastAddTime);

    public void PlayShot() => Play("arrow", 1, ref _lastShotTime);

    public void PlayHit() => Play("hit soft", 0.7f, ref lastHit);

    /// <summary>One is gone, or a crate is open.</summary>
    public void PlayGone() => Play("pop 2", 0.7f, ref lastFall);

    private void Play(string sound, float volume, ref float before)
    {
        if (Clock.Time - before < Gap) return;
        before = Clock.Time;
        World.Sounds.Play(sound, volume);
    }
}

/// <summary>Tags, ranking and clock. It begins the match when the hand has shown how, and ends it when the time is over.</summary>
[Order(-50)]
public sealed class UIPanel : ComponentSingleton<UIPanel>
{
    private const float LessonTime = 2, CrownTextTime = 1.4f, WinTime = 2, CheerTime = 0.6f;
    private const int Cheers = 12;

    /// <summary>In larger rings number and crown have room in the middle.</summary>
    private const int RoomyRing = 6;

    private const float AboveHead = 3.1f, Ground = 0.2f;

    public ArenaBoard board = null!;
    public GameSigns signs = null!;
    public Text crown = null!;

    /// <summary>Names and hints of the levels.</summary>
    public List<string> names = [], hints = [];

    /// <summary>Where the shoes lie.</summary>
    private NameInfoUI? shoes;

    private float lesson, crownText;

    public int mRemainTime => board.Remaining;

    private static GameMgr Game => GameMgr.Instance!;

    public void Init(LevelStaticItem level)
    {
        signs.Level = $"{level.Id} · {names[level.Id - 1]}";
        signs.Hint = hints[level.Id - 1];
        board.Middle = Game.mPlayerRobot.Transform;
        // Who has come so far needs no lesson.
        lesson = level.Id > 8 ? 0.3f : LessonTime;
        board.Begin(level.Time);
    }

    /// <summary>A number over his head, and his face at the edge while he is out of the picture.</summary>
    public void RegisterPlayerInfoItem(int id, string name, Color color, bool isPlayer) =>
        board.Add(id, name, color, TeamBehaviour.Instance!.ToyOf(color), isPlayer).IsNameVisible = !isPlayer;

    public void RemovePlayerInfoItem(int id) => board.Remove(id);

    /// <param name="place">Of the middle of his band.</param>
    /// <param name="show">Whether he wears the crown.</param>
    public void UpdatePlayerInfo(int id, Vector3 place, int num, bool show)
    {
        var isRoomy = num >= RoomyRing;
        if (board.Update(id, place + (isRoomy ? new(0, Ground, 0) : new(0, AboveHead, 0.3f)), num, show) is not { } tag) return;
        tag.Mark = !tag.IsPlayer && num > Game.mPlayerRobot.Strength ? "!" : "";
        // The wider the ring, the farther away one looks from.
        tag.Size = (tag.IsPlayer ? isRoomy ? 48 : 40 : 34) + (isRoomy ? Math.Min(26, num * 0.6f) : 0);
    }

    public void UpdateRankItem() => board.UpdateRankItem();

    /// <summary>Somebody has joined the player's band.</summary>
    public void PlayAddAnim() => board.Find(Game.mPlayerRobot.TeamId)?.Gain(1);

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
        // Beside them stand the sizes of bands.
        (shoes.Place, shoes.CellNum, shoes.Mark) = (place + new Vector3(0, 1.6f, 0), (int)distance, " m");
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
