namespace JellyArena;

/// <summary>A jelly: a head with a tail of cells. The more it has eaten, the larger and slower it is.</summary>
public abstract class RoleBehaviour : Component, IRival
{
    /// <summary>Times the size of the jelly.</summary>
    private const float NORMAL_HEIGHT = 0.1f, Shape = 1.42f, HeadSize = 1.25f, HeadBody = 0.9f, CellBody = 0.5f, HeadGap = 1.2f, CellGap = 0.96f;

    /// <summary>It slides on when nobody steers.</summary>
    private const float Drag = 0.8f;

    private const float AboveHead = 1.5f, SwellTime = 0.3f, Swell = 0.08f, BiteRest = 0.35f, Haste = 1.15f, GrowthHaste = 4, OpenMouth = 2;
    private const float FaceRoom = 2.2f, FaceHaste = 3.5f;
    private const int HopEach = 5;

    /// <summary>The face slides over the round head to where it is going; away from us it only looks up.</summary>
    private const float Aside = 62, Up = 26, Lean = 10, TurnHaste = 7;

    public Transform mHeadTrans = null!;
    public SpriteRenderer mHeightSprite = null!, mColorSprite = null!;

    /// <summary>Behind the eyes, in the colour of the jelly.</summary>
    public MeshRenderer[] mEyeBackRendererArr = [];

    /// <summary>The same head with its mouth closed and open.</summary>
    public SceneObject calm = null!, hungry = null!;

    private readonly List<Cell> mCellList = [], mSorted = [];
    private readonly List<Drop> mDropList = [];
    private float mBodyHeight, mBaseSpeed, mNormalMoveSpeed, mEatRange, tail, scale, swell, rest, breath, lean;
    private int mMaxCellNum, meals;
    private Mood? mood;

    public List<Cell> CellList => mCellList;
    public IReadOnlyList<Drop> DropList => mDropList;
    public string PlayerName { get; private set; } = "";
    public Color RoleColor { get; private set; }
    public int HeadScore { get; private set; }
    public int TotalScore { get; private set; }

    /// <summary>Those whom it has swallowed.</summary>
    public int EatNum { get; private set; }

    public bool IsAlive { get; private set; }

    /// <summary>Between the start and the end of a match.</summary>
    public bool CanBattle { get; private set; }

    [field: NotStored] public Vector2 Place { get; set; }
    public Vector2 Velocity { get; private set; }

    /// <summary>Where its face turns to.</summary>
    public Vector2 HeadDir { get; private set; }

    public float MoveSpeed => Velocity.Length();

    /// <summary>How large it is, 1 for somebody who has eaten nothing.</summary>
    public float Size { get; private set; } = 1;

    public float BodySize => HeadBody * Size;
    public float EatRange => mEatRange * Size;

    /// <summary>To the end of its tail, with all that it can reach.</summary>
    public float Reach { get; private set; }

    public bool IsPlayer => this is PlayerBehaviour;

    float IRival.Radius => tail;
    int IRival.Strength => TotalScore;

    protected static WorldManager Match => WorldManager.Instance!;
    private static InGameUI Screen => InGameUI.Instance!;

    public void InitRole(string playerName, Color color, Vector2 place)
    {
        PlayerName = playerName;
        RoleColor = color;
        Place = place;
        Velocity = Vector2.Zero;
        mBaseSpeed = Setting(1);
        mEatRange = Setting(8);
        mMaxCellNum = Setting(9);
        mNormalMoveSpeed = mBaseSpeed;
        Size = 1;
        scale = 1;
        HeadDir = -Vector2.UnitY;
        IsAlive = true;
        CanBattle = false;
        HeadScore = 1;
        TotalScore = 1;
        EatNum = 0;
        mColorSprite.Color = color;
        foreach (var back in mEyeBackRendererArr) back.Values.Set("_Color", color);
        UpdateHeight();
        hungry.SetActive(false);
        Screen.RegisterPlayerInfoItem(Object.Id, playerName, color, IsPlayer);

        static int Setting(int key) => StaticPool.GlobalConfig.GetByKey(key)!.Param1;
    }

    public virtual void StartBattle() => CanBattle = true;

    public void StopBattle() => (CanBattle, Velocity) = (false, Vector2.Zero);

    /// <summary>Something has arrived there: one more cell, or when there are enough, larger ones.</summary>
    public void AddCell(Vector2 place, int score)
    {
        TotalScore += score;
        if (mCellList.Count < mMaxCellNum) AddCell(place);
        OnScoreChanged();
    }

    public void SetScore(int total)
    {
        TotalScore = total;
        OnScoreChanged();
    }

    /// <summary>Spreads the score evenly; what is left over is for the head and those behind it.</summary>
    public void OnScoreChanged()
    {
        var (share, left) = Math.DivRem(TotalScore, mCellList.Count + 1);
        HeadScore = share + (left-- > 0 ? 1 : 0);
        for (var i = 0; i < mCellList.Count; i++) mCellList[i].Score = share + (i < left ? 1 : 0);
        UpdateSize();
    }

    /// <summary>Somebody has bitten it off.</summary>
    public void DropCell(Cell cell)
    {
        if (!mCellList.Remove(cell)) return;
        mSorted.Remove(cell);
        for (var i = mDropList.Count - 1; i >= 0; i--)
            if (mDropList[i].AttractTrans == cell.Transform) Free(i);
        TotalScore -= cell.Score;
        rest = BiteRest;
        Screen.board.Find(Object.Id)?.Gain(-cell.Score);
        UpdateSize();
        Return(cell);
        if (!IsPlayer) return;
        World.Sounds.Play("boing");
        Match.CameraMgr.Tremble(0.07f, 0.2f);
    }

    /// <summary>It has just been bitten, and gets away with that for a moment.</summary>
    public bool IsSpared => rest > 0;

    public void AddDrop(Drop drop) => mDropList.Add(drop);

    /// <summary>A thread has brought it.</summary>
    public void Swallow(int index)
    {
        var drop = mDropList[index];
        var place = mDropList[index].Place;
        var score = mDropList[index].Score;
        mDropList.RemoveAt(index);
        Match.RemoveEmptyDrop(drop);
        // The time is over: nobody outgrows the winner any more.
        if (Match.CurGameState == EGameState.Over && Match.IsWon != IsPlayer) return;
        AddCell(place, score);
        swell = SwellTime;
        if (!IsPlayer) return;
        Screen.board.Find(Object.Id)?.Gain(score);
        SoundManager.Instance!.PlayMeal();
        if (++meals % HopEach != 0) return;
        World.Sounds.Play("burp", 0.6f);
        breath = 1;
    }

    public void AddEaten()
    {
        EatNum++;
        if (IsPlayer) Screen.UpdateEatTxt(EatNum);
    }

    /// <summary>It is gone.</summary>
    public void BeEaten()
    {
        IsAlive = CanBattle = false;
        ClearRole();
        PrefabPoolManager.Instance!.Recycle(Object);
    }

    /// <summary>What its threads had caught lies there again, and its tail is lent to others.</summary>
    public void ClearRole()
    {
        for (var i = mDropList.Count - 1; i >= 0; i--) Free(i);
        foreach (var cell in mCellList) Return(cell);
        mCellList.Clear();
        mSorted.Clear();
        TotalScore = 0;
        Screen.RemovePlayerInfoItem(Object.Id);
    }

    /// <summary>One frame of its way.</summary>
    public void Crawl(float seconds)
    {
        Velocity /= 1 + Drag * seconds;
        if (Wish() is { } wish) Velocity = wish;
        var map = Match.Map;
        var before = Place;
        Place = map.Keep(Place + Velocity * seconds, BodySize);
        while (mCellList.Count < mMaxCellNum && mCellList.Count + 1 < TotalScore && TotalScore > mMaxCellNum) AddSomeCell();
        var isOver = Match.CurGameState == EGameState.Over;
        if (isOver) ClearFace(seconds);
        Trail(map, MathF.Max(Vector2.Distance(before, Place), 0.2f * seconds) * Haste + (isOver ? FaceHaste : 0.6f) * seconds);
    }

    /// <summary>At the end one wants to see how it feels: what lies before its face goes round to the back.</summary>
    private void ClearFace(float seconds)
    {
        foreach (var cell in mCellList)
        {
            var way = cell.Place - Place;
            if (way.Y < 0.5f * Size && way.LengthSquared() < FaceRoom * FaceRoom * Size * Size)
                cell.Place += new Vector2(way.X < 0 ? -1 : 1, 0.8f) * (FaceHaste * seconds);
        }
    }

    public void Show(float seconds, RoleBehaviour? player)
    {
        rest -= seconds;
        swell = Math.Max(0, swell - seconds);
        breath = Math.Max(0, breath - seconds * 2);
        scale = Maths.Blend(scale, Size, GrowthHaste * seconds);
        var idle = MathF.Sin(World.Clock.Time * 3 + Object.Id % 100) * 0.02f;
        var size = HeadSize * scale * (1 + Swell * MathF.Sin(swell / SwellTime * MathF.PI));
        Transform.LocalPosition = new(Place.X, MathF.Sin(breath * MathF.PI) * 0.5f, Place.Y);
        Transform.LocalScale = new(size * (1 - idle), size * (1 + idle), size * (1 - idle));
        mHeightSprite.Color = Liquid.HeightOf(mBodyHeight, Shape * (1 + idle) + Transform.LocalPosition.Y);
        // The number is on the far side of where it goes, so that it lies on nobody's tail.
        Screen.UpdatePlayerInfo(Object.Id, new(Place.X, AboveHead * Size, Place.Y + 0.5f * Size), TotalScore);
        Turn(seconds);
        for (var i = 0; i < mCellList.Count; i++) mCellList[i].Show(scale, MathF.Sin(World.Clock.Time * 3 - i * 0.7f) * 0.03f);
        ShowFace(player);
    }

    /// <summary>Where it wants to go, and how fast; null to let it slide.</summary>
    protected abstract Vector2? Wish();

    protected float FullSpeed => mNormalMoveSpeed;

    /// <summary>Of the largest ones.</summary>
    protected float SlowSpeed => mBaseSpeed * StaticPool.GetRateListByType(ERateType.Speed)[^1].Rate / 100;

    private void AddCell(Vector2 place)
    {
        var cell = PrefabPoolManager.Instance!.Get(GameDefine.PREFAB_KEY_CELL)!.Get<Cell>()!;
        cell.Transform.SetParent(Transform.Parent, keepPose: false);
        cell.Begin(this, place);
        mCellList.Add(cell);
        mSorted.Add(cell);
    }

    /// <summary>Whoever is worth more than he has cells for gets the missing ones back.</summary>
    private void AddSomeCell()
    {
        AddCell((mCellList.Count > 0 ? World.Dice.Pick(mCellList).Place : Place) + World.Dice.InCircle());
        OnScoreChanged();
    }

    private void Return(Cell cell)
    {
        cell.Owner = null;
        PrefabPoolManager.Instance!.Recycle(cell.Object);
    }

    private void Free(int index)
    {
        var drop = mDropList[index];
        mDropList.RemoveAt(index);
        drop.SetEmptyDrop(RoleColor);
    }

    private void UpdateSize()
    {
        Size = StaticPool.RateAt(ERateType.Size, TotalScore) ?? Size;
        mNormalMoveSpeed = StaticPool.RateAt(ERateType.Speed, TotalScore) * mBaseSpeed ?? mNormalMoveSpeed;
        UpdateHeight();
    }

    /// <summary>The skin is as much higher as the jelly is larger.</summary>
    private void UpdateHeight()
    {
        mBodyHeight = Math.Clamp(Size * NORMAL_HEIGHT, 0, 1);
        foreach (var cell in mCellList) cell.UpdateHeight(mBodyHeight);
    }

    /// <summary>Those next to the head follow it, all others follow them.</summary>
    private void Trail(MapBehaviour map, float most)
    {
        foreach (var cell in mSorted) cell.Distance = Vector2.DistanceSquared(cell.Place, Place);
        // It hardly changes from frame to frame.
        for (var i = 1; i < mSorted.Count; i++)
            for (var k = i; k > 0 && mSorted[k].Distance < mSorted[k - 1].Distance; k--) (mSorted[k], mSorted[k - 1]) = (mSorted[k - 1], mSorted[k]);
        var first = mSorted.Count < 5 ? 1 : mSorted.Count < 10 ? 5 : 10;
        var headGap = HeadGap * Size;
        var gap = CellGap * Size;
        tail = 0;
        for (var i = 0; i < mSorted.Count; i++)
        {
            var cell = mSorted[i];
            cell.Follower = i < first ? Transform : mSorted[i % first].Transform;
            cell.FollowTarget(i < first ? Place : mSorted[i % first].Place, i < first ? headGap : gap, most);
            if (Vector2.Distance(cell.Place, Place) is var room && room < headGap) cell.Place += Away(cell.Place - Place) * (headGap - room);
            for (var k = 0; k < i; k++)
            {
                var other = mSorted[k];
                var distance = Vector2.Distance(cell.Place, other.Place);
                if (distance >= gap) continue;
                var push = Away(cell.Place - other.Place) * ((gap - distance) / 2);
                cell.Place += push;
                other.Place -= push;
            }
        }

        foreach (var cell in mSorted)
        {
            cell.Place = map.Keep(cell.Place, CellBody * Size);
            tail = Math.Max(tail, Vector2.Distance(cell.Place, Place));
        }

        Reach = tail + EatRange + BodySize;

        static Vector2 Away(Vector2 way) => way == Vector2.Zero ? Vector2.UnitX : Vector2.Normalize(way);
    }

    private void Turn(float seconds)
    {
        var goal = MoveSpeed > 0.3f ? Vector2.Normalize(Velocity) : -Vector2.UnitY;
        lean = Maths.Blend(lean, Math.Clamp((goal.X - HeadDir.X) * 3, -1, 1) * Lean, TurnHaste * seconds);
        HeadDir = Maths.Blend(HeadDir, goal, TurnHaste * seconds);
        mHeadTrans.LocalRotation = Rotation.FromEuler(Math.Max(0, HeadDir.Y) * -Up, 180 - HeadDir.X * Aside, lean);
    }

    /// <summary>Whoever is smaller than the player is afraid of him; a mouth opens before a smaller one.</summary>
    private void ShowFace(RoleBehaviour? player)
    {
        var next = Match.CurGameState == EGameState.Over ? Match.IsWon == IsPlayer ? Mood.Grin : Mood.Sad
            : IsPlayer || player == null ? Mood.Smile : player.Beats(this) ? Mood.Scared : Mood.Grim;
        if (next != mood)
        {
            mood = next;
            calm.Feel(next);
        }

        var isHungry = mDropList.Exists(static drop => drop.isHead);
        if (CanBattle)
            foreach (var other in Match.Roles)
                if (other != this && Vector2.Distance(other.Place, Place) < OpenMouth + BodySize + other.BodySize && Beats(other)) isHungry = true;
        if (hungry.IsSelfActive == isHungry) return;
        hungry.SetActive(isHungry);
        calm.SetActive(!isHungry);
    }

    /// <summary>A tie is for the player.</summary>
    public bool Beats(RoleBehaviour other) => TotalScore > other.TotalScore || TotalScore == other.TotalScore && IsPlayer;
}
