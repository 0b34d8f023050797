using Quib;

namespace DiviveZeri.JaroGridWorm;

public enum EWormPart
{
    Head,
    Tail,
    Body,
}

/// <summary>On which side of a part its neighbour lies. A quarter turn to the left leads from each side to the next.</summary>
public enum ENear
{
    Error = -1,
    None,
    Left,
    Down,
    Right,
    Up,
}

/// <summary>How a part looks that has its neighbours on these sides.</summary>
[Stored]
public record struct WormPartSkin(EWormPart eType, ENear eNear1, ENear eNear2, SceneObject? model, bool notMirror = false, float angle = 0)
{
    public readonly WormPartSkin Turned(int quarters) =>
        this with { eNear1 = Turn(eNear1, quarters), eNear2 = Turn(eNear2, quarters), angle = angle + 90 * quarters };

    private static ENear Turn(ENear side, int quarters) => side <= ENear.None ? side : (ENear)(((int)side - 1 + quarters) % 4 + 1);
}

/// <summary>What a worm looks like.</summary>
public sealed class WormSkinSo : Asset
{
    /// <summary>Barks when it eats; others meow, unless they have a voice of their own.</summary>
    public bool isDog;

    /// <summary>The sounds of a name differ by a number.</summary>
    public string voice = "";

    /// <summary>What makes it longer.</summary>
    public SceneObject? food;

    public SceneObject? home;

    public SceneObject? face;
    public SceneObject? win;
    public SceneObject? lose;
    public SceneObject? eat;

    /// <summary>One for each shape; the others are these, turned.</summary>
    public List<WormPartSkin> partPresetList = [];

    private readonly List<WormPartSkin> partPresetList2 = [];

    public void GenerateAllDirection()
    {
        partPresetList2.Clear();
        foreach (var preset in partPresetList)
            for (var quarters = 0; quarters < 4; quarters++)
            {
                var turned = preset.Turned(quarters);
                partPresetList2.Add(turned);
                if (!preset.notMirror) partPresetList2.Add(turned with { eNear1 = turned.eNear2, eNear2 = turned.eNear1 });
            }
    }

    /// <summary>Any that fits.</summary>
    public WormPartSkin? GetRandomByType(EWormPart eType, ENear eNear1, ENear eNear2, Dice dice)
    {
        var fitting = partPresetList2.FindAll(preset => (preset.eType, preset.eNear1, preset.eNear2) == (eType, eNear1, eNear2));
        if (fitting.Count > 0) return dice.Pick(fitting);
        Log.Error($"{eType} : {eNear1} : {eNear2}");
        return null;
    }
}

/// <summary>The skins of the game. A level always has the same one.</summary>
public sealed class WormSkinMgr : QuibMonoSingleton<WormSkinMgr>
{
    public List<WormSkinSo> soList = [];

    /// <summary>Copies with all directions.</summary>
    public List<WormSkinSo> soList2 { get; } = [];

    protected override void OnCreate()
    {
        foreach (var skin in soList)
        {
            var copy = (WormSkinSo)skin.Copy();
            copy.GenerateAllDirection();
            soList2.Add(copy);
        }
    }
}
