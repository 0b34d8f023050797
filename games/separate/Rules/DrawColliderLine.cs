namespace RoruzizaDeduruz;

/// <summary>One stroke across the ring becomes the rope. Two winches draw it tight, the wild ones leap, and then it is judged.</summary>
public sealed class DrawColliderLine : Component
{
    /// <summary>Where the posts stand, and where the ring ends above.</summary>
    public const float leftC = -2.9f, rightC = 2.9f, Post = 3, Top = 3.5f;

    private const float RoundTime = 5, LeapTime = 4, CheckTime = 4.5f, DrumTime = 2.8f;
    private const float LineWidth = 0.2f;

    /// <summary>A rope that is so much longer than it should be hangs in the winches: it is tight.</summary>
    private const float Tight = 1.012f;

    // How much is left between the posts when the winches stop, and for each one who is tied up.
    private const int RestCount = 38, RestForTied = 10;

    private const int FullSpeed = 2000;

    public Pen mPen = null!;
    public Rope mRope = null!;
    public LRRope mLeftRope = null!;
    public LRRope mRightRope = null!;

    /// <summary>Pieces of rope that each level allows.</summary>
    public int[] MaxRopeCounts = [];

    /// <summary>From the posts to the line, as long as one draws.</summary>
    public LineRenderer[] Loose = [];

    public GoalBar Bar = null!;

    private float CalculateTime;
    private bool isTight;

    /// <summary>The last round ended with somebody in a loop.</summary>
    [field: NotStored] public bool HasTied { get; private set; }

    public int MaxRopeCount => MaxRopeCounts[Math.Clamp(GameEntry.Of(World)!.levelId, 1, MaxRopeCounts.Length) - 1];

    private static LevelEnter Level => RoruzizaDeduruzEnter.Instance.curLevelEnter!;

    /// <summary>Whether a rope could not lie there, because of somebody or something.</summary>
    public bool CheckLineTouchObstacle2(Vector2 start, Vector2 end) => Touches(start, end, GameLayer.Obstacle, GameLayer.Attack, GameLayer.Defense);

    /// <summary>The same for things alone.</summary>
    public bool CheckLineTouchObstacle(Vector2 start, Vector2 end) => Touches(start, end, GameLayer.Obstacle);

    /// <summary>Positive to the left.</summary>
    public static float VectorAngle(Vector2 from, Vector2 to)
    {
        var size = from.Length() * to.Length();
        if (size < 1e-15f) return 0;
        var angle = MathF.Acos(Math.Clamp(Vector2.Dot(from, to) / size, -1, 1)) * 57.29578f;
        return from.X * to.Y - from.Y * to.X > 0 ? -angle : angle;
    }

    public void StartAttack()
    {
        foreach (var wild in Level.Object.GetAllBelow<AttackAnimal>()) wild.CanAttack();
        World.Sounds.Play("whoosh 2");
    }

    /// <summary>Once nobody hunts any more, there is nothing to wait for.</summary>
    public void CheckAtkOver()
    {
        if (!Level.Object.GetAllBelow<AttackAnimal>().Any(wild => wild.IsAttacking())) End();
    }

    /// <param name="Count">Pieces of rope between the posts.</param>
    public void UpdateRopeSpeed(int Count)
    {
        var speed = FullSpeed;
        if (Count <= MaxRopeCount / 2)
        {
            var tied = Animals().Count(animal => animal.checkBeContain());
            speed = Count < RestForTied * tied + RestCount ? 0 : Count * FullSpeed / MaxRopeCount;
        }

        // Whoever is well drawn in must not be dragged across.
        isTight |= mRope.Strand.CurrentLength > mRope.Strand.Length * Tight;
        if (isTight) speed = 0;
        mRightRope.setSpeed(speed);
        mLeftRope.setSpeed(-speed);
    }

    public void ReSet()
    {
        mPen.Clear();
        HideLoose();
        mPen.Enabled = true;
        mPen.Line!.SetActive(true);
        CreateRope.DestroyChildren(mRope);
        isTight = false;
        CalculateTime = 0;
        World.Clock.Scale = 1;
        Bar.ShowAnother("edit");
    }

    /// <summary>Judges the round, and ends it.</summary>
    public void CheckSuccess()
    {
        HasTied = checkBeContain();
        var isWon = !HasTied && checkArea2();
        Level.GameOver(isWon);
        Level.battleView.ShowResault(isWon);
    }

    /// <summary>Somebody is tied up.</summary>
    public bool checkBeContain() => Animals().Any(animal => animal.checkBeContain());

    /// <summary>All wild ones are on one side of the rope, and as many tame ones on the other.</summary>
    public bool checkArea2()
    {
        var rope = mRope.Points.Where(point => point.X is > leftC and < rightC).ToList();
        if (rope.Count == 0) return false;
        var isFromLeft = rope[0].X - leftC < rightC - rope[0].X;
        List<Vector2> above = isFromLeft
            ? [new(leftC, 0), .. rope, new(rightC, 0), new(Post, Top), new(-Post, Top)]
            : [new(rightC, 0), .. rope, new(leftC, 0), new(-Post, Top), new(Post, Top)];
        var wild = Level.Object.GetAllBelow<AttackAnimal>().ToLookup(Inside);
        var tame = Level.Object.GetAllBelow<DefenseAnimal>().ToLookup(Inside);
        var wildIn = wild[true].Count();
        var wildOut = wild[false].Count();
        var tameIn = tame[true].Count();
        var tameOut = tame[false].Count();
        Log.Info($"{wildIn} {tameIn}");
        Log.Info($"{wildOut} {tameOut}");
        return wildIn == 0 && tameOut == 0 && wildOut == tameIn || wildOut == 0 && tameIn == 0 && wildIn == tameOut;

        bool Inside(BaseAnimal animal) => PositionPnpoly(above, animal.Place);
    }

    public static bool PositionPnpoly(List<Vector2> Overlaps, Vector2 p) => Maths.IsInside(p, Overlaps);

    /// <summary>Somebody has jumped at the rope.</summary>
    public void Bulge(Vector2 at, Vector2 way)
    {
        var places = mRope.Strand.Positions;
        var speeds = mRope.Strand.Velocities;
        for (var i = 0; i < places.Length; i++)
        {
            var near = 1 - Vector2.Distance(new(places[i].X, places[i].Z), at) / 1.2f;
            if (near > 0) speeds[i] += new Vector3(way.X, 0, way.Y) * near * 5;
        }

        mRope.Strand.Wake();
        World.MainCamera!.Transform.Shake(new(0.08f, 0.08f, 0), 0.25f);
    }

    protected override void OnCreate() => Only<DrawColliderLine>.Instance = this;

    protected override void OnStart()
    {
        EventManager.Instance.AddListener(EventDefine.Battle_Reset, ReSet);
        mPen.Ink = (MaxRopeCount - 4) * mRope.SegmentHeight;
        mPen.Drawn += ShowLoose;
        mPen.Done += Hang;
    }

    protected override void OnUpdate()
    {
        mPen.Enabled = Level.CurState == GameState.Draw && !Level.isLoading;
        if (Level.CurState == GameState.Draw) return;
        UpdateRopeSpeed((int)(mRope.Strand.Length / mRope.SegmentHeight));
        if (Level.CurState != GameState.Calculate) return;
        var before = CalculateTime;
        CalculateTime += Clock.Delta;
        Level.battleView.UpdateDeadTime(MathF.Min(CalculateTime, RoundTime), RoundTime);
        Bar.Value = 1 - CalculateTime / RoundTime;
        if (before < DrumTime && CalculateTime >= DrumTime) Crouch();
        if (before < LeapTime && CalculateTime >= LeapTime) StartAttack();
        if (CalculateTime >= RoundTime) End();
        else if (CalculateTime >= CheckTime) CheckAtkOver();
    }

    private static IEnumerable<BaseAnimal> Animals() => Level.Object.GetAllBelow<BaseAnimal>();

    private void End()
    {
        Level.CurState = GameState.Over;
        Level.battleView.HideDeadTime();
        CheckSuccess();
    }

    /// <summary>A drum roll: whoever is wild makes himself small.</summary>
    private void Crouch()
    {
        World.Sounds.Play("drum roll", 0.7f);
        foreach (var wild in Level.Object.GetAllBelow<AttackAnimal>()) wild.Figure.PunchScale(new(0.1f, -0.24f, 0.1f), LeapTime - DrumTime, 1, 0.2f);
    }

    /// <summary>The line is tied to the post beside which it began, and to the other one.</summary>
    private List<Vector2> Whole()
    {
        var line = mPen.Stroke.Points;
        var side = line[0].X - leftC < rightC - line[0].X ? -1 : 1;
        return [new(side * Post, 0), .. line, new(-side * Post, 0)];
    }

    private void ShowLoose()
    {
        if (mPen.Stroke.Points.Count == 0) return;
        var line = Whole();
        Loose[0].Points = [new(line[0], 0), new(line[1], 0)];
        Loose[1].Points = [new(line[^2], 0), new(line[^1], 0)];
        foreach (var end in Loose) end.Object.SetActive(true);
    }

    private void HideLoose()
    {
        foreach (var end in Loose) end.Object.SetActive(false);
    }

    private void Hang()
    {
        HideLoose();
        if (mPen.Stroke.Points.Count == 0) return;
        var line = Whole();
        mRope.nodes = [.. line.Select(point => new Vector3(point, 0))];
        var count = CreateRope.calcuteRope(mRope).Count;
        Log.Info($"绳子数量：{count}");
        if (count > MaxRopeCount) Refuse("绳子数量过多 取消绳子", "Too long!", line[^2]);
        else if (CheckLineTouchObstacle(line[^2], line[^1]) || CheckLineTouchObstacle(line[0], line[1])) Refuse("绳子穿过障碍", "Blocked!", line[^2]);
        else
        {
            Level.CurState = GameState.Calculate;
            Level.Thrift = 1 - count / (float)MaxRopeCount;
            mPen.Line!.SetActive(false);
            CreateRope.UpdateRope(mRope);
            CalculateTime = 0;
            isTight = false;
            Level.battleView.ShowDeadTime();
            Level.HideTip();
            Level.SetRenIdleOrWalk(PlayerAnimation.Walk);
            GameSigns.HideHint(World, forGood: true);
            Bar.ShowAnother("clock");
            World.Sounds.Play("rope stretch");
        }
    }

    private void Refuse(string reason, string word, Vector2 at)
    {
        Log.Info(reason);
        mPen.Clear();
        FlyingText.Show(World, word, new(Math.Clamp(at.X, -1.5f, 1.5f), 1, at.Y), 0.55f, Color.Rgb(0xFFE97A), 0.8f);
        World.Sounds.Play("never mind");
    }

    private bool Touches(Vector2 start, Vector2 end, params string[] layers)
    {
        var middle = (start + end) / 2;
        var way = end - start;
        var mask = World.Layers.Mask(layers);
        var box = Probe.Box(new(way.Length(), 1, LineWidth), Rotation.FromEuler(0, -VectorAngle(way, Vector2.UnitX), 0));
        if (World.Physics3D.Overlap(box, new(middle.X, 0.5f, middle.Y), mask) is not { } hit) return false;
        Log.Info($"hit==  {hit.Name}");
        return true;
    }
}
