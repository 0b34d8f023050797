using System.Collections;
using Quib;

namespace DiviveZeri.JaroGridWorm;

/// <summary>What the letters of a board mean.</summary>
public sealed class WormPieces : QuibMonoSingleton<WormPieces>
{
    public Wall? wall;
    public Box? box;
    public Food? food;
    public Dici? thorns;
    public Chilun? gear;
    public WinPort? home;
    public Worm? worm;

    /// <summary>Null for air and for what belongs to the worm.</summary>
    public GridMono? Of(char letter) => letter switch
    {
        '#' => wall,
        'o' => box,
        '+' => food,
        '^' => thorns,
        '*' => gear,
        '@' => home,
        _ => null,
    };
}

/// <summary>A board of letters; those of the worm are a, b, c and so on from its head.</summary>
public sealed class GridWormQuibLevel : QuibLevel
{
    private const int LevelsInAPlace = 4;
    private const float LeastSize = 4.6f;

    /// <summary>Rows from the top.</summary>
    public List<string> board = [];

    /// <summary>A way to solve it, in the letters U, D, L and R.</summary>
    public string solution = "";

    /// <summary>Shows the way, or the first steps of it.</summary>
    public WormCopyDataSo? copyDataSo;

    public WormCopy? wormCopyTemplate;

    /// <summary>What one crawls on in this place.</summary>
    public Wall? ground;

    /// <summary>Who crawls here; -1 leaves it to the number of the level.</summary>
    public int skinIndex = -1;

    private WormCopy? wormCopy;

    public override IEnumerator InitLevel()
    {
        Root.Manager<GridMgr>()!.Init();
        var worm = GetBelow<Worm>()!;
        worm.Init();
        worm.SyncSpriteRender();
        worm.OnGameBegin();
        foreach (var piece in Object.GetAllBelow<Likeable>()) piece.SyncSprite(piece is Food ? worm.so!.food! : worm.so!.home!);
        if (copyDataSo != null) Teach(copyDataSo);
        yield return null;
    }

    /// <summary>Whoever moves needs no more example.</summary>
    public void StopShowing()
    {
        if (wormCopy != null) wormCopy.StopAnim();
    }

    /// <summary>Makes the pieces.</summary>
    protected override void OnCreate()
    {
        var pieces = Root.Manager<WormPieces>()!;
        var worm = World.Instantiate(pieces.worm!, Transform);
        var parts = new SortedDictionary<char, Cell>();
        for (var row = board.Count - 1; row >= 0; row--)
            for (var column = 0; column < board[row].Length; column++)
            {
                var letter = board[row][column];
                var cell = new Cell(column, board.Count - 1 - row);
                if (char.IsAsciiLetterLower(letter) && letter != 'o') parts[letter] = cell;
                else if (letter == '#' && ground != null) Put(ground, Transform, cell);
                else if (pieces.Of(letter) is { } piece) Put(piece, Transform, cell);
            }

        foreach (var cell in parts.Values) worm.partList.Add(Put(worm.wormPartTemplate!, worm.Transform, cell));
        if (skinIndex >= 0) worm.skinIndex = skinIndex;
        worm.Object.SetActive(true);
        if (Root.Any<CameraMgr>() is { } cameras) Frame(cameras);
    }

    private T Put<T>(T template, Transform parent, Cell cell) where T : GridMono
    {
        var made = World.Instantiate(template, parent);
        made.Transform.LocalPosition = new(cell, 0);
        made.Object.SetActive(true);
        return made;
    }

    /// <summary>The board fills the room between the signs above and the buttons below.</summary>
    private void Frame(CameraMgr cameras)
    {
        const float Top = 140, Bottom = 385, Margin = 0.4f;
        var (first, last) = Columns();
        var width = last - first + 1 + 2 * Margin;
        var height = board.Count + 2 * Margin;
        var screen = World.Device.ScreenSize;
        var size = MathF.Max(LeastSize, MathF.Max(width / 2 / (screen.X / screen.Y), height / 2 / (1 - (Top + Bottom) / screen.Y)));
        var shift = (Bottom - Top) / screen.Y * size;
        if (Root.Any<BgMgr>() is { } background) background.Show((levelIndex - 1) / LevelsInAPlace);
        cameras.Frame(new((first + last) / 2f, (height - 1) / 2 - Margin - shift), size);
    }

    /// <summary>The first and last column of the way home: some ways lead past the edge of the board.</summary>
    private (int First, int Last) Columns()
    {
        var column = board.Max(row => row.IndexOf('a'));
        var first = 0;
        var last = board.Max(row => row.Length) - 1;
        foreach (var step in solution)
        {
            column += step switch { 'L' => -1, 'R' => 1, _ => 0 };
            first = Math.Min(first, column);
            last = Math.Max(last, column);
        }

        return (first, last);
    }

    private void Teach(WormCopyDataSo lesson)
    {
        if (wormCopy == null && wormCopyTemplate != null)
        {
            wormCopy = World.Instantiate(wormCopyTemplate, Transform);
            wormCopy.Object.SetActive(true);
            wormCopy.dataListList = lesson.copyDataListList;
        }

        if (wormCopy != null)
        {
            wormCopy.StopAnim();
            wormCopy.StartAnim();
        }

        if (Root.Any<UIMgr>() is { } signs) signs.keyList = [.. lesson.keyList];
    }
}
