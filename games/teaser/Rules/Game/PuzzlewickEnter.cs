using KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;
using KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager;
using KeshPuzzlewick.Scripts.Common;

namespace KeshPuzzlewick.Scripts.KESH;

/// <summary>A question that is not what it seems. The root of the game asks for all else, and tells when the first question is there.</summary>
public sealed class PuzzlewickEnter : GameEntry<PuzzlewickEnter>
{
    private List<SceneObject> _list = [];

    /// <summary>Each question has its own time, whatever was asked before it.</summary>
    public override float Played => GameMgr.Instance is var game && game != null ? game.GetTimeCost() : 0;

    protected override bool LoadsMore => true;

    protected override object[] ResultOf(bool won) => [won, won, 0];

    protected override string[] AssetsOf(int level) => ["divivezeri/puzzlewick/res/level/root.prefab"];

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        ResMgr.Instance.SetLoadFun(Session.Load);
        var saved = GameDataMgr.Instance;
        saved.Init();
        saved.LevelIndex = levelId;
        var root = base.Begin(world, assets);
        ResourceLoad.CurLang = saved.Language == LanguageType.None ? LanguageOf(world.Device.Language) : saved.Language;
        GameMgr.Instance!.Begin();
        return root;
    }

    /// <summary>A question, but no menu.</summary>
    protected override bool Restart(World world) => GameMgr.Instance!.Restart();

    /// <summary>The question was answered, and the player has seen enough.</summary>
    public void Finish() => End(true);

    /// <summary>The player went on to another question inside the game.</summary>
    public void GoTo(int level) => levelId = level;

    public void SetList(List<SceneObject> list) => _list = list;

    public void HideThing() => _list.ForEach(thing => thing.SetActive(false));

    public void ResetThing() => _list.ForEach(thing => thing.SetActive(true));

    /// <summary>Whoever speaks none of the four is greeted in English, as on the home screen.</summary>
    private static LanguageType LanguageOf(string language) => language switch
    {
        "Chinese" or "ChineseSimplified" or "ChineseTraditional" => LanguageType.zh_cn,
        "Spanish" => LanguageType.es_es,
        "Portuguese" => LanguageType.pt_pt,
        _ => LanguageType.en_us,
    };
}

/// <inheritdoc/>
public sealed class LevelEnter : LevelPanel;
