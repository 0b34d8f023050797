using Quib;

namespace DiviveZeri.JaroHostageRig;

/// <summary>Colours that go together: of the wall, of blocks and their fronts, of the floor's two kinds of tiles, and of the beam above.</summary>
[Stored]
public record struct BgColorPair(Color colorBg, Color colorCube, Color colorFront, Color colorGround, Color colorGround2, Color colorTop);

/// <summary>Paints the workshop anew for every second level.</summary>
public sealed class BgColorMgr : QuibMonoSingleton
{
    public List<Renderer> bgs = [], cubes = [], grounds = [], grounds2 = [], tops = [], fronts = [];
    public List<BgColorPair> bgColorPairs = [];

    public int index;

    public BgColorPair curPair
    {
        get
        {
            index = Math.Clamp(index, 0, Math.Max(0, bgColorPairs.Count - 1));
            return bgColorPairs.Count > 0 ? bgColorPairs[index] : default;
        }
    }

    /// <summary>Two levels in a row look the same, and a level always does.</summary>
    public void RandomCore(int levelIndex)
    {
        index = bgColorPairs.Count == 0 ? 0 : new Dice((ulong)(levelIndex / 2)).Range(0, bgColorPairs.Count);
        var pair = curPair;
        Paint(bgs, pair.colorBg);
        Paint(cubes, pair.colorCube);
        Paint(grounds, pair.colorGround);
        Paint(grounds2, pair.colorGround2);
        Paint(fronts, pair.colorFront);
        Paint(tops, pair.colorTop);
        var level = Root.Any<QuibLevelMgr>()!.curLevel;
        if (level == null) return;
        foreach (var cube in level.Object.GetAllBelow<Ele_Cube>(true))
        {
            Paint(cube.meshRenderer, pair.colorCube);
            Paint(cube.meshRendererFront, pair.colorFront);
        }
    }

    private static void Paint(List<Renderer> group, Color color)
    {
        foreach (var renderer in group) renderer.Values.Set("_Color", color);
    }
}

/// <summary>A block of the level, in the colours of the workshop.</summary>
public sealed class Ele_Cube : QuibMono
{
    public List<Renderer> meshRenderer = [], meshRendererFront = [];
}

/// <summary>Shows a way only as long as the piece lies where it begins.</summary>
public sealed class GuideFromPiece : QuibMono
{
    private const float Astray = 0.6f;

    public Transform? piece;
    private Vector3 start;

    protected override void OnStart() => start = piece!.Position;

    protected override void OnUpdate()
    {
        if (piece == null || Vector3.Distance(piece.Position, start) > Astray) Object.SetActive(false);
    }
}

/// <summary>Takes a hint away once one has seen it often enough.</summary>
public sealed class UI_TutRepeat : QuibMono
{
    private const float FramesPerSecond = 60;

    /// <summary>Length of one round, in frames.</summary>
    public float frame = 1;

    public int count = 1;
    private float timer;

    protected override void OnStart() => timer = frame * count / FramesPerSecond;

    protected override void OnUpdate()
    {
        timer -= Clock.Delta;
        if (timer < 0) Object.SetActive(false);
    }
}
