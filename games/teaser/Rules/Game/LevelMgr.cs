using KeshPuzzlewick.Plugins.Corvid.XodaCore.ExSQLite;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;
using KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager;
using KeshPuzzlewick.Scripts.CSharp.Data.Static;
using KeshPuzzlewick.Scripts.KESH;

namespace KeshPuzzlewick.Scripts.Common;

public enum HintType
{
    STRING,
    IMAGE,

    /// <summary>The level shows it by itself.</summary>
    OTHER,
}

/// <param name="Index">The number of its template.</param>
/// <param name="TAG">What is said of it at the end.</param>
public sealed record LevelInfo(int Index, string TAG, string Hint, string Title, string EndEffect)
{
    /// <summary>A text names a picture by "help" and a number.</summary>
    public HintType hintType => Hint.StartsWith("help", StringComparison.Ordinal) ? HintType.IMAGE : Hint == "other" ? HintType.OTHER : HintType.STRING;
}

/// <summary>All levels as the player is told of them, a list for each language that was used.</summary>
public sealed class LevelConfig : BaseManager<LevelConfig>
{
    private readonly Dictionary<LanguageType, List<LevelInfo>> lists = [];

    public List<LevelInfo>? Zn_LevelInfos => lists.GetValueOrDefault(LanguageType.zh_cn);

    public List<LevelInfo>? En_LevelInfos => lists.GetValueOrDefault(LanguageType.en_us);

    public List<LevelInfo>? ES_LevelInfos => lists.GetValueOrDefault(LanguageType.es_es);

    public List<LevelInfo>? PT_LevelInfos => lists.GetValueOrDefault(LanguageType.pt_pt);

    public List<LevelInfo>? Current => lists.GetValueOrDefault(ResourceLoad.CurLang);

    public void Init() => ChangeLanguage();

    public void ChangeLanguage()
    {
        var language = ResourceLoad.CurLang;
        var table = StaticPool.Get<LevelStatic>();
        if (language is < LanguageType.zh_cn or > LanguageType.pt_pt || lists.ContainsKey(language) || !table.IsLoaded) return;
        lists[language] = [.. Enumerable.Range(1, table.Count).Select(number => table.GetByKey(number)!)
            .Select(row => new LevelInfo(row.Level, row.EndTips, row.Tips, row.Title, row.EndEffect))];
    }
}

/// <summary>Puts one level at a time into the scene, and leads from one to the next.</summary>
public sealed class LevelMgr : BaseManager<LevelMgr>
{
    private const int maxLevel = 90;

    private readonly Dictionary<int, SceneObject> levels = [];

    /// <summary>Counts what was asked for: a level that comes late is not wanted any more.</summary>
    private int asked;

    public SceneObject? curLevel { get; private set; }

    /// <summary>As many as there are questions.</summary>
    public int MaxLevel => LevelConfig.Instance.Current is { Count: > 0 } all ? Math.Min(all.Count, maxLevel) : maxLevel;

    public void Init() => levels.Clear();

    public void Open(int index)
    {
        if (curLevel != null) curLevel.DestroyNow();
        curLevel = null;
        Load(index, Place);
    }

    /// <summary>The same level anew, while the old one lives to the end of the frame. Nobody hears of a start.</summary>
    public void AsyncOpen(int index) => Load(index, template =>
    {
        CloseCur();
        curLevel = World.Current.Instantiate(template);
    });

    public void OpenNext()
    {
        Advance(LevelIndex % MaxLevel + 1);
        Open(LevelIndex);
    }

    /// <summary>Chooses the level that comes next: the same one as long as it is not passed.</summary>
    public void ContinueNext()
    {
        var next = LevelIndex % MaxLevel;
        Advance(GameDataMgr.Instance.PassedIndex >= next ? next + 1 : next);
    }

    public void CloseCur()
    {
        asked++;
        if (curLevel != null) curLevel.Destroy();
        curLevel = null;
    }

    /// <summary>LEVELLOAD tells the end, also when there is no such level, or another one was opened meanwhile.</summary>
    public void PreloadFirst()
    {
        Load(LevelIndex, _ => Tell(), Tell);

        static void Tell() => EventManager.Instance.TriggerEvent(EventDefine.LEVELLOAD);
    }

    /// <summary>The number of a template, or -1.</summary>
    public int GetIndex(SceneObject level) => levels.FirstOrDefault(known => known.Value == level, new(-1, level)).Key;

    private static int LevelIndex => GameDataMgr.Instance.LevelIndex;

    private void Advance(int next)
    {
        var saved = GameDataMgr.Instance;
        if (saved.LevelIndex == MaxLevel) saved.PassedIndex = MaxLevel;
        saved.LevelIndex = next;
    }

    private void Place(SceneObject template)
    {
        curLevel = World.Current.Instantiate(template);
        PuzzlewickEnter.Instance.SetStatePlaying();
        EventManager.Instance.TriggerEvent(EventDefine.START_LEVEL);
    }

    private void Load(int index, Action<SceneObject> use, Action? otherwise = null)
    {
        GameDataMgr.Instance.LevelIndex = index;
        PuzzlewickEnter.Instance.GoTo(index);
        var mine = ++asked;
        if (levels.TryGetValue(index, out var known))
        {
            use(known);
            return;
        }

        ResMgr.Instance.LoadAsync<SceneObject>($"Level/Level{GameDataMgr.Instance.LevelInfo?.Index ?? index}", template =>
        {
            if (template == null)
            {
                Log.Error($"There is no level {index}.");
                otherwise?.Invoke();
                // Nobody has seen another question yet, and the host still waits.
                if (PuzzlewickEnter.Instance.State() == GAME_STATE.LOADING) PuzzlewickEnter.Instance.Fail();
                return;
            }

            levels[index] = template;
            if (mine == asked) use(template);
            else otherwise?.Invoke();
        });
    }
}
