using System.Collections;
using Quib;

namespace DiviveZeri.JaroPlatformDuel;

/// <summary>Who is on which layer. Bullets pass through those of the own side, and pieces through all who fight.</summary>
public static class Layer
{
    public const int Hero = 12;
    public const int Bullets = 13;
    public const int Foes = 14;
    public const int Pieces = 15;
}

/// <summary>A level is a row of bouts.</summary>
public sealed class ProgressMgr : QuibFlow
{
    protected override FlowRules Rules { get; } = new() { Apart = [(Layer.Pieces, Layer.Hero), (Layer.Pieces, Layer.Foes), (Layer.Pieces, Layer.Pieces)] };

    protected override IEnumerator Prepare()
    {
        var levels = Root.Any<QuibLevelMgr>()!;
        levels.LoadLevelList(Root.levelIndex);
        yield return levels.GenLevelList(Root.levelIndex);
        Tell("GenLevel");
        if (levels.curLevelList.Count == 0)
        {
            // There is nothing to play; the host shall not wait for ever.
            NFail();
            yield return Wait.Until(static () => false);
        }

        levels.SetCurLevel();
        Tell("InitLevel");
    }
}

public sealed class CameraMgr : QuibCameras
{
    private Tween? tremor;

    public UnitCameraAdjust? Framing => mainCam!.Get<UnitCameraAdjust>();

    /// <summary>One feels a blow.</summary>
    public void Tremble(float degrees, float seconds)
    {
        if (tremor is not { IsRunning: true }) tremor = mainCam!.Transform.ShakeTurn(new(degrees, degrees * 0.6f, degrees * 0.6f), seconds).RealTime();
    }
}

public sealed class UIMgr : QuibInterface
{
    public PlatformDuelLevelUI? levelUIPanel;
}

/// <param name="fragmentIndex">The bouts, by the numbers of their templates.</param>
/// <param name="weaponID">What the player holds: an <see cref="EWeaponType"/>.</param>
/// <param name="shootSpeed">How fast the bullets of the others fly, in percent.</param>
/// <param name="shootTime">Hundredths of a second between two shots of an opponent.</param>
public sealed record PlatformDuelLevelConfig(int levelIndex, List<int> fragmentIndex, int weaponID, int shootSpeed, int shootTime)
{
    /// <summary>For a bout that no level names.</summary>
    public static PlatformDuelLevelConfig Usual { get; } = new(0, [], (int)EWeaponType.GunA, 100, 300);
}

public sealed class ConfigMgr : QuibConfig<PlatformDuelLevelConfig>
{
    /// <summary>Templates of all that a player may hold.</summary>
    public List<PlatformDuelWeaponBase> listWeapon = [];

    protected override PlatformDuelLevelConfig Read(string[] cells) =>
        new(QuibTable.Number(cells[0]), QuibTable.Numbers(cells[1]), QuibTable.Number(cells[2]), QuibTable.Number(cells[3]), QuibTable.Number(cells[4]));
}

/// <summary>Hears the finger that aims, as long as a bout is fought.</summary>
public sealed class PlatformDuelInputMgr : QuibTouch<PlatformDuelInputMgr>;

/// <summary>Sets the pace of the game: it stops for a moment at a hit, and the last one is seen slowly.</summary>
public sealed class PlatformDuelGameMgr : QuibMonoSingleton<PlatformDuelGameMgr>
{
    private const float Standstill = 0.02f;

    private float pace = 1, pause;

    /// <summary>1 is the usual pace.</summary>
    public float Pace
    {
        get => pace;
        set
        {
            pace = value;
            if (pause <= 0) World.Clock.Scale = pace;
        }
    }

    /// <param name="seconds">Real ones.</param>
    public void Stop(float seconds)
    {
        pause = MathF.Max(pause, seconds);
        World.Clock.Scale = Standstill;
    }

    protected override void OnUpdate()
    {
        if (pause > 0 && (pause -= Clock.UnscaledDelta) <= 0) World.Clock.Scale = pace;
    }
}

/// <summary>Builds all bouts of a level at once, and lets them be fought one after another.</summary>
public sealed class QuibLevelMgr : QuibLevels<JaroPlatformDuelQuibLevel>
{
    public List<JaroPlatformDuelQuibLevel> curLevelPrefabList { get; private set; } = [];

    public List<JaroPlatformDuelQuibLevel> curLevelList { get; } = [];

    public int curLevelIndex { get; private set; }

    /// <summary>The place of the next bout in the list.</summary>
    public int curLevelPartIndex { get; private set; }

    public void LoadLevelList(int index)
    {
        curLevelPrefabList = [];
        if (Root.Any<ConfigMgr>()!.levelConfigs.Find(level => level.levelIndex == index) is not { } row)
        {
            Log.Error($"not such level : {index}");
            return;
        }

        foreach (var number in row.fragmentIndex)
            if (levelParts.TryGetValue(number, out var template)) curLevelPrefabList.Add(template);
            else Log.Error($"Level {index} has a bout {number} that does not exist.");
    }

    public IEnumerator GenLevelList(int index)
    {
        foreach (var old in curLevelList) old.Object.Destroy();
        curLevelList.Clear();
        foreach (var template in curLevelPrefabList)
        {
            var made = World.Instantiate(template, Root.Transform);
            made.Object.SetActive(false);
            curLevelList.Add(made);
        }

        curLevel = null;
        curLevelPartIndex = 0;
        curLevelIndex = index;
        yield return null;
    }

    /// <summary>The next bout; after the last one the level is won.</summary>
    public void SetCurLevel()
    {
        if (curLevelPartIndex >= curLevelList.Count)
        {
            Root.Any<ProgressMgr>()!.FireWinRun();
            return;
        }

        if (curLevelPartIndex > 0) curLevelList[curLevelPartIndex - 1].Object.SetActive(false);
        curLevel = curLevelList[curLevelPartIndex];
        curLevel.Object.SetActive(true);
        StartRoutine(curLevel.InitLevel());
        Root.Any<UIMgr>()!.levelUIPanel!.SyncCurLevelImage(curLevelPartIndex);
        curLevelPartIndex++;
    }
}
