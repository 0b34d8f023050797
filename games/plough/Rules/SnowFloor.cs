namespace VizezIdud;

/// <summary>A dot of snow: its column on the road, and its row from the start of the world.</summary>
public readonly record struct Point(int x, int y)
{
    public static Point Of(Vector3 place) =>
        new((int)MathF.Round(place.X * GameDefine.SNOW_PIX) + GameDefine.SNOW_PIXWID / 2, (int)MathF.Round(place.Z * GameDefine.SNOW_PIX));
}

/// <summary>Where the front edge of the blade was in the last frame, and where it is now.</summary>
public sealed class ClearnPoints
{
    private bool isFresh = true;

    public Point leftStart { get; private set; }
    public Point leftEnd { get; private set; }
    public Point rightStart { get; private set; }
    public Point rightEnd { get; private set; }
    public int maxY { get; private set; }
    public int minY { get; private set; }

    /// <summary>The first one after a while sweeps nothing but its own line.</summary>
    public void push(Vector3 left, Vector3 right)
    {
        var nextLeft = Point.Of(left);
        var nextRight = Point.Of(right);
        (leftStart, rightStart) = isFresh ? (nextLeft, nextRight) : (leftEnd, rightEnd);
        leftEnd = nextLeft;
        rightEnd = nextRight;
        isFresh = false;
        maxY = Math.Max(Math.Max(leftStart.y, leftEnd.y), Math.Max(rightStart.y, rightEnd.y));
        minY = Math.Min(Math.Min(leftStart.y, leftEnd.y), Math.Min(rightStart.y, rightEnd.y));
    }

    public void clear() => isFresh = true;
}

/// <summary>The snow on a block of the road, dot by dot.</summary>
public sealed class SnowFloor
{
    private const int Wide = GameDefine.SNOW_PIXWID, High = GameDefine.SNOW_PIXHIG, LastRow = High - 1, LastColumn = Wide - 1;

    /// <summary>Just over the road.</summary>
    private const float Height = 0.03f;

    private static readonly PerGame<Stack<SnowFloor>> _arPool = new(static () => []);

    private readonly SceneObject _plane = SceneMgr.ins.getTemplate("SnowPlane", SceneMgr.ins.sceneRoot);
    private readonly Texture _snowTex = new(Wide, High, format: TextureFormat.Gray);
    private readonly SnowBlock _blocks = new();
    private readonly Row[] cleanEdg = new Row[High];
    private bool isWhite;
    private int minPixZ;

    private SnowFloor()
    {
        var look = (Material)SnowMgr.snowMatSrc!.Copy();
        look.Texture = _snowTex;
        _plane.Get<MeshRenderer>()!.Material = look;
    }

    /// <summary>0 where the blade was, else 255.</summary>
    public ReadOnlySpan<byte> Dots => _snowTex.Pixels;

    /// <summary>Fresh snow.</summary>
    /// <param name="zPos">Where the block begins.</param>
    public static SnowFloor create(float zPos)
    {
        if (!_arPool.Value.TryPop(out var floor)) floor = new();
        floor.init(zPos);
        return floor;
    }

    public void remove()
    {
        _blocks.clear();
        _plane.SetActive(false);
        _arPool.Value.Push(this);
    }

    /// <summary>Takes away what the blade has swept since the last frame.</summary>
    public void update(ClearnPoints rast)
    {
        if (rast.maxY < minPixZ || rast.minY >= minPixZ + High) return;
        isWhite = false;
        Trace(rast.leftStart, rast.leftEnd, static (ref row, column) => row.Left = column);
        Trace(rast.rightStart, rast.rightEnd, static (ref row, column) => row.Right = column);
        Trace(rast.leftEnd, rast.rightEnd, static (ref row, column) => (row.Left, row.Right) = (Math.Min(column, row.Left), Math.Max(column, row.Right)));
        var first = Math.Clamp(rast.minY - minPixZ, 0, LastRow);
        var last = Math.Clamp(rast.maxY - minPixZ, 0, LastRow);
        for (var i = first; i <= last; i++)
        {
            ref var row = ref cleanEdg[i];
            var dots = _snowTex.Pixels.AsSpan(i * Wide, Wide);
            var near = Math.Min(row.Right, row.First);
            Clear(dots, row.Left, near);
            row.First = Math.Clamp(Math.Min(row.Left, row.First), 0, LastColumn);
            var rest = Math.Max(near, row.Last);
            row.Last = Math.Max(row.Right, rest);
            Clear(dots, rest, row.Last);
        }

        _snowTex.Apply(first, last - first + 1);
        _blocks.scanBlock(last, first, _snowTex.Pixels);
    }

    private static void Clear(Span<byte> dots, int from, int to)
    {
        if (from <= to) dots[from..(to + 1)].Clear();
    }

    private void init(float zPos)
    {
        if (!isWhite)
        {
            _snowTex.Pixels.AsSpan().Fill(byte.MaxValue);
            _snowTex.Apply();
            isWhite = true;
        }

        _plane.SetActive(true);
        _plane.Transform.LocalPosition = new(0, Height, zPos);
        minPixZ = (int)MathF.Floor(zPos * GameDefine.SNOW_PIX);
        Array.Fill(cleanEdg, new(LastColumn, 0, LastColumn, 0));
        _blocks.zPos = zPos;
    }

    /// <summary>Goes along an edge of the swept band, row by row.</summary>
    private void Trace(Point from, Point to, Mark mark)
    {
        var a = from.y - minPixZ;
        var b = to.y - minPixZ;
        if (a > LastRow && b > LastRow || a < 0 && b < 0) return;
        a = Math.Clamp(a, 0, LastRow);
        b = Math.Clamp(b, 0, LastRow);
        var slope = (to.x - from.x) / (MathF.Abs(to.y - from.y) + 1);
        for (var i = a; ; i += Math.Sign(b - a))
        {
            mark(ref cleanEdg[i], Math.Clamp((int)MathF.Round(MathF.Abs(minPixZ + i - from.y) * slope + from.x), 0, LastColumn));
            if (i == b) return;
        }
    }

    private delegate void Mark(ref Row row, int column);

    /// <param name="Left">The columns of the band in the frame in which an edge of it last went through this row.</param>
    /// <param name="First">The columns that were cleared so far.</param>
    private record struct Row(int Left, int Right, int First, int Last);
}

/// <summary>Lumps where snow and cleared road meet, as if it had been pushed aside.</summary>
public sealed class SnowBlock
{
    /// <summary>Dots in a cell, and cells in a block.</summary>
    private const int GRID_SIZE = 20, HIG_GRID = GameDefine.SNOW_PIXHIG / GRID_SIZE, WID_GRID = GameDefine.SNOW_PIXWID / GRID_SIZE;

    private const float Cell = (float)GRID_SIZE / GameDefine.SNOW_PIX;
    private const float Size = 0.6f;
    private const int Kinds = 4;

    private static readonly string[] Names = [.. Enumerable.Range(1, Kinds).Select(static kind => $"XueKuai00{kind}")];

    /// <summary>The corners of the cells from which the snow is gone.</summary>
    private readonly bool[,] emptyData = new bool[HIG_GRID + 1, WID_GRID + 1];

    private readonly SceneObject?[,] blockData = new SceneObject?[HIG_GRID, WID_GRID];

    /// <summary>Where the block begins.</summary>
    public float zPos;

    /// <summary>Looks at the rows that have changed.</summary>
    public void scanBlock(int topY, int bottomY, ReadOnlySpan<byte> raw)
    {
        var first = bottomY / GRID_SIZE;
        var last = (topY + GRID_SIZE - 1) / GRID_SIZE;
        for (var i = first; i <= last; i++)
        {
            var row = raw.Slice(Math.Min(i * GRID_SIZE, GameDefine.SNOW_PIXHIG - 1) * GameDefine.SNOW_PIXWID, GameDefine.SNOW_PIXWID);
            for (var j = 0; j <= WID_GRID; j++) emptyData[i, j] = row[j == WID_GRID ? GameDefine.SNOW_PIXWID - 1 : j * GRID_SIZE] == 0;
        }

        for (var i = Math.Max(first - 1, 0); i <= Math.Min(last, HIG_GRID - 1); i++)
            for (var j = 0; j < WID_GRID; j++) Settle(i, j);
    }

    public void clear()
    {
        for (var i = 0; i < HIG_GRID; i++)
            for (var j = 0; j < WID_GRID; j++) Remove(i, j);
        Array.Clear(emptyData);
    }

    private void Settle(int i, int j)
    {
        var free = Count(i, j) + Count(i, j + 1) + Count(i + 1, j) + Count(i + 1, j + 1);
        if (free is 0 or 4)
        {
            Remove(i, j);
            return;
        }

        if (blockData[i, j] == null) blockData[i, j] = addSnow();
        blockData[i, j]!.Transform.LocalPosition = new((j + 0.5f) * Cell - GameDefine.BLOCK_HALFWID, 0, (free == 1 ? i : i + 0.5f) * Cell + zPos);
    }

    private int Count(int i, int j) => emptyData[i, j] ? 1 : 0;

    private void Remove(int i, int j)
    {
        if (blockData[i, j] == null) return;
        SceneMgr.ins.recyleTemplate(blockData[i, j]!);
        blockData[i, j] = null;
    }

    private static SceneObject addSnow()
    {
        var scene = SceneMgr.ins;
        var dice = World.Current.Dice;
        var lump = scene.getTemplate(Names[dice.Range(0, Kinds)], scene.sceneRoot);
        lump.Transform.LocalEuler = new(0, dice.Range(0, 180), 0);
        lump.Transform.LocalScale = new(Size);
        return lump;
    }
}
