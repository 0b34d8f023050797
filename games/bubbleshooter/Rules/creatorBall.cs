namespace ZiredozEdarazEnter;

/// <summary>Builds the honeycomb and its bubbles, knows who is beside whom, and moves all of it so that the lowest ones stay in reach.</summary>
public sealed class creatorBall : ComponentSingleton<creatorBall>
{
    public const int columns = 11, rows = 70;
    public const float Wide = 0.67f, High = 0.58f, offsetStep = 0.33f;

    /// <summary>Where the lowest bubble hangs after a move, and how far it may hang below that.</summary>
    private const float LowestHeight = 0.2f, Slack = 0.5f;

    private const float ScrollSpeed = 6;

    /// <summary>Above the picture.</summary>
    private const float Outside = 8;

    /// <summary>What bubbles are made of; their kinds add what one sees.</summary>
    public SceneObject ball_hd = null!;

    /// <summary>Carries cells, bubbles and the border above them.</summary>
    public Transform Meshes = null!;

    private readonly List<Square> squares = [];

    /// <summary>Where the border hangs when nothing is above the picture.</summary>
    private float home;

    /// <summary>The honeycomb is on its way up or down.</summary>
    public bool levelMoving { get; private set; }

    /// <summary>Everything hangs on an axle in the middle.</summary>
    public static bool IsRound => LevelData.GetTarget() == TargetType.Round;

    /// <summary>Where a shot ends that meets no bubble.</summary>
    public float Top => IsRound ? Outside : squares[0].Transform.Position.Y;

    /// <summary>All bubbles that hang, the highest first.</summary>
    public IEnumerable<Ball> Balls
    {
        get
        {
            foreach (var square in squares)
                if (square.Busy is var ball && ball != null) yield return ball;
        }
    }

    protected override void OnStart()
    {
        home = Meshes.Position.Y;
        LevelData.LoadLevel((_, _) =>
        {
            createMesh();
            if (IsRound) Object.Add<LockLevelRounded>().Centre(squares[Array.FindIndex(LevelData.map, IsAxle)]);
            LoadMap(LevelData.map);
        });
        Meshes.Position += new Vector3(0, Way(), 0);

        static bool IsAxle(int code) => code > 0 && LevelEditorBase.THIS!.items[code].itemType == ItemTypes.Rotation;
    }

    public void createMesh()
    {
        for (var row = 0; row <= rows; row++) AddMesh();
    }

    /// <summary>Hangs up what the codes of a level say, row by row.</summary>
    public void LoadMap(int[] map)
    {
        foreach (var square in squares)
            if (square.row < rows && map[columns * square.row + square.col] is > 0 and var code) CreateItem(square, LevelEditorBase.THIS!.items[code]);
            else if (square.row == 0 && LevelData.GetTarget() == TargetType.Top) ShowStar(square);
    }

    /// <summary>The cell there; beyond the edge the last one before it.</summary>
    public Square GetSquare(int row, int col) => squares[columns * Math.Clamp(row, 0, LevelData.maxRows - 1) + Math.Clamp(col, 0, LevelData.maxCols - 1)];

    /// <summary>The cell itself and those around it, ring by ring.</summary>
    public List<Square> GetSquaresAround(Square square, int radius)
    {
        List<Square> found = [square];
        for (var (ring, done) = (0, 0); ring < radius; ring++)
            for (var end = found.Count; done < end; done++)
                AddNeighbours(found[done], found);
        return found;
    }

    /// <summary>All cells between two places, both included, from the last one back to the first; x is the column.</summary>
    public List<Square> GetSquares(Vector2 start, Vector2 end)
    {
        List<Square> found = [];
        for (var row = (int)end.Y; ; row += Math.Sign((int)start.Y - row))
        {
            for (var col = (int)end.X; ; col += Math.Sign((int)start.X - col))
            {
                if (GetSquare(row, col) is var square && !found.Contains(square)) found.Add(square);
                if (col == (int)start.X) break;
            }

            if (row == (int)start.Y) return found;
        }
    }

    /// <summary>The free cell for a bubble that has come so far. Of two that are equally near it takes the higher.</summary>
    public Square FreeSquare(Vector2 place)
    {
        const float Tie = 0.08f;
        var best = squares[0];
        var least = float.PositiveInfinity;
        foreach (var square in squares)
        {
            if (square.Busy != null) continue;
            var far = Vector2.Distance(Flat(square.Transform), place);
            // They come from the top down.
            if (far < least - Tie)
            {
                best = square;
                least = far;
            }
        }

        return best;
    }

    public Ball CreateItem(Square square, ItemKind kind)
    {
        if (kind.color == ItemColor.random) kind = LevelEditorBase.THIS!.Find(GetRandomColor(LevelData.colorsDict), kind.itemType);
        var ball = createBall(square.Transform.Position, kind);
        ball.Transform.SetParent(Meshes);
        ball.isTarget = kind.itemType == ItemTypes.Cub || LevelData.GetTarget() == TargetType.Top && square.row == 0;
        square.Busy = ball;
        return ball;
    }

    /// <summary>Marks a place at the top that is free.</summary>
    public void ShowStar(Square square) => ZiredozEdarazEnter.Instance.LoadRes(ZiredozEdarazEnter.Home + "prefabs/targetstar.prefab", found =>
    {
        if (found == null) return;
        var star = World.Instantiate((SceneObject)found, square.Transform.Position with { Z = 1 });
        ZiredozEdarazEnter.Instance.InsertTempPool(star);
        star.Transform.PunchScale(new(0.5f), 0.4f);
    });

    public Ball createBall(Vector3 position, ItemKind kind)
    {
        var ball = World.Instantiate(ball_hd, position).Get<Ball>()!;
        ball.itemKind = kind;
        ball.Object.SetActive(true);
        return ball;
    }

    public ItemColor GetRandomColor(Dictionary<int, ItemColor> from) => from[World.Dice.Range(0, from.Count)];

    /// <summary>A plain bubble of that colour.</summary>
    public static ItemKind GetItemKindByColor(ItemColor color) => LevelEditorBase.THIS!.Find(color, ItemTypes.Simple);

    /// <summary>Brings the lowest bubbles back into reach, after a moment in which one sees that something goes on.</summary>
    public void MoveLevelDown()
    {
        var way = Way();
        if (MathF.Abs(way) < 0.01f) return;
        levelMoving = true;
        World.Sounds.Play("creak", 0.5f);
        Meshes.MoveYTo(Meshes.Position.Y + way, 0.25f + MathF.Abs(way) / ScrollSpeed).Ease(Ease.QuadInOut).OnDone(() => levelMoving = false);
    }

    /// <summary>Brings those who are still caught into sight, as far as there is room below.</summary>
    public void ShowCaptives()
    {
        const float best = 1.6f, lowest = -2;
        var captive = float.PositiveInfinity;
        var last = float.PositiveInfinity;
        foreach (var ball in Balls)
        {
            var height = ball.square!.Transform.Position.Y;
            last = Math.Min(last, height);
            if (ball.isTarget) captive = Math.Min(captive, height);
        }

        var way = Math.Min(captive - best, last - lowest);
        if (!IsRound && way > 0 && float.IsFinite(way)) Meshes.MoveYTo(Meshes.Position.Y - way, 0.8f).Ease(Ease.QuadInOut);
    }

    /// <summary>Everything comes down by a row, and a new one grows above.</summary>
    public void Drop()
    {
        foreach (var ball in Balls.Reverse().ToArray())
        {
            var from = ball.square!;
            var to = GetSquare(ball.square!.row + 1, ball.square.col);
            from.Busy = null;
            to.Busy = ball;
            ball.Transform.LocalMoveTo(to.Transform.LocalPosition, 0.3f).Ease(Ease.BounceOut);
        }

        createRow(0);
        MoveLevelDown();
    }

    /// <summary>Fills a row with bubbles of any colour.</summary>
    public void createRow(int row)
    {
        for (var col = 0; col < LevelData.maxCols; col++) CreateItem(GetSquare(row, col), GetItemKindByColor(GetRandomColor(LevelData.colorsDict)));
    }

    /// <summary>How far everything has to go. The border never comes lower than where it began.</summary>
    private float Way()
    {
        if (IsRound) return 0;
        var lowest = float.PositiveInfinity;
        foreach (var ball in Balls) lowest = Math.Min(lowest, ball.square!.Transform.Position.Y);
        if (!float.IsFinite(lowest)) return 0;
        var way = LowestHeight - lowest;
        return way > 0 ? way > Slack ? way : 0 : Math.Max(way, home - Meshes.Position.Y);
    }

    /// <summary>One more row of cells below the last one.</summary>
    public void AddMesh()
    {
        var row = squares.Count / columns;
        var shift = row % 2 * offsetStep;
        for (var col = 0; col < columns; col++)
        {
            var square = World.Create<Square>("Square", Meshes);
            square.Transform.LocalPosition = new(Transform.LocalPosition.X + col * Wide + shift, Transform.LocalPosition.Y - row * High, 0);
            square.row = row;
            square.col = col;
            square.offset = shift;
            squares.Add(square);
        }
    }

    private void AddNeighbours(Square square, List<Square> into)
    {
        // Shifted rows have their neighbours one column farther.
        var shift = square.offset > 0 ? 1 : 0;
        for (var row = -1; row <= 1; row++)
            for (var col = row == 0 ? -1 : shift - 1; col <= (row == 0 ? 1 : shift); col++)
            {
                if (square.row + row < 0 || square.row + row > rows || square.col + col < 0 || square.col + col >= columns) continue;
                var other = squares[columns * (square.row + row) + square.col + col];
                if (!into.Contains(other)) into.Add(other);
            }
    }

    private static Vector2 Flat(Transform place) => new(place.Position.X, place.Position.Y);
}
