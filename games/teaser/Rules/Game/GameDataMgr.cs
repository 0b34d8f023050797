using KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;
using KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager;
using KeshPuzzlewick.SampleFrame02.Scripts.UI.UI;
using KeshPuzzlewick.Scripts.UI;

namespace KeshPuzzlewick.Scripts.Common;

/// <summary>What the game remembers of its player. Each change is written at once.</summary>
public sealed class GameDataMgr : BaseManager<GameDataMgr>
{
    public const string AD_Banner01 = "600001", AD_Banner02 = "600002", AD_Banner03 = "600003", AD_Banner04 = "600004", AD_Banner05 = "600005",
        AD_Reward01 = "610001", AD_Reward02 = "610002", AD_Reward03 = "610003", AD_Reward04 = "610004", AD_Reward05 = "610005", AD_Reward06 = "610006",
            AD_Reward07 = "610007",
        AD_In01 = "620001", AD_In02 = "620002", AD_In03 = "620003", AD_In04 = "620004", AD_In05 = "620005", AD_In06 = "620006", AD_In07 = "620007";

    /// <summary>Earlier versions of the game kept everything under keys that begin so.</summary>
    private const string EarlierPrefix = "puzzlewick/";

    private readonly World world = World.Current;
    private readonly Dictionary<string, int> values = [];

    /// <summary>When a daily gift was taken last.</summary>
    public DateTime dateTime { get; set; }

    public bool Subs
    {
        get => Get("_subs") == 1;
        set => Set("_subs", value ? 1 : 0);
    }

    public int FIRST
    {
        get => Get("_first");
        set => Set("_first", value);
    }

    public int SignTip
    {
        get => Get("_signTip");
        set => Set("_signTip", value);
    }

    /// <summary>From 1 on. All before it count as passed.</summary>
    public int LevelIndex
    {
        get => Get("_levelIndex");
        set
        {
            if (PassedIndex + 1 < value) PassedIndex = value - 1;
            Set("_levelIndex", value);
        }
    }

    /// <summary>The last level that was passed.</summary>
    public int PassedIndex
    {
        get => Get("_passedIndex");
        set => Set("_passedIndex", Math.Min(value, LevelMgr.Instance.MaxLevel));
    }

    /// <summary>One for each hint.</summary>
    public int Bulb
    {
        get => Store.GetInt("_bulb");
        set => Count("_bulb", value - Bulb);
    }

    public int Money
    {
        get => Store.GetInt("_money");
        set => Count("_money", value - Money);
    }

    /// <summary>Daily gifts of this week.</summary>
    public int SignCount
    {
        get => Get("_signCount");
        set => Set("_signCount", value);
    }

    /// <summary>1 plays music, whatever its name says.</summary>
    public int MuteMusic
    {
        get => Get("_muteMusic");
        set => Set("_muteMusic", value);
    }

    /// <inheritdoc cref="MuteMusic"/>
    public int MuteSound
    {
        get => Get("_muteSound");
        set => Set("_muteSound", value);
    }

    public int Shake
    {
        get => Get("_shake");
        set => Set("_shake", value);
    }

    /// <summary>Chosen in the settings; until then the game speaks like the device.</summary>
    public LanguageType Language
    {
        get => (LanguageType)Get("_language");
        set => Set("_language", (int)value);
    }

    /// <summary>What there is to say about the present level.</summary>
    public LevelInfo? LevelInfo => LevelConfig.Instance.Current is { } all && LevelIndex >= 1 && LevelIndex <= all.Count ? all[LevelIndex - 1] : null;

    private Preferences Store => world.Device.Preferences;

    public void Init()
    {
        foreach (var key in (string[])["_passedIndex", "_signTip", "_first", "_subs", "_signCount", "_language"]) values[key] = Recall(key);
        foreach (var key in (string[])["_muteMusic", "_muteSound", "_shake"]) values[key] = Recall(key, 1);
        // These are counted on in the store itself.
        foreach (var key in (string[])["_bulb", "_money"])
            if (!Store.Has(key) && Recall(key) is > 0 and var earlier) Store.Set(key, earlier);
        values["_levelIndex"] = Math.Min(PassedIndex + 1, LevelMgr.Instance.MaxLevel);
        dateTime = new(Part("Year", 2020), Part("Month"), Part("Day"), Part("Hour"), Part("Minute"), Part("second"));

        int Part(string name, int otherwise = 1) => Recall($"signIn{name}", otherwise);
    }

    public void Save() => Store.SaveSoon();

    public void SaveDateTime()
    {
        foreach (var (name, value) in new[]
        {
            ("Year", dateTime.Year), ("Month", dateTime.Month), ("Day", dateTime.Day), ("Hour", dateTime.Hour), ("Minute", dateTime.Minute),
            ("second", dateTime.Second),
        }) Store.Set($"signIn{name}", value);
    }

    /// <summary>True once, at the first level.</summary>
    public bool FirstEvent()
    {
        if (FIRST != 0 || LevelIndex != 1) return false;
        FIRST = 1;
        return true;
    }

    /// <summary>Shows the daily gifts once to whoever comes from the list of levels.</summary>
    public void SignTipEvent()
    {
        if (SignTip != 0) return;
        SignTip = 1;
        ShowGifts();
    }

    /// <summary>Shows them with the first visit of a day.</summary>
    public void SignTipFirstOpenEvent()
    {
        var today = DateTime.Now;
        var year = Recall("LoginYear");
        var day = Recall("LoginDay");
        if (today.Year <= year && today.DayOfYear <= day) return;
        Store.Set("LoginYear", today.Year);
        Store.Set("LoginDay", today.DayOfYear);
        Save();
        ShowGifts();
    }

    private static void ShowGifts()
    {
        UIManager.Instance.Hide(UIDefine.MainPanel);
        UIManager.Instance.OpenSafeImmediately<SignInPanel>(UIDefine.SignInPanel, UILayer.mid);
    }

    private int Recall(string key, int otherwise = 0) => Store.GetInt(key, Store.GetInt(EarlierPrefix + key, otherwise));

    /// <summary>What is earned and spent in several windows counts together.</summary>
    private void Count(string key, int change)
    {
        Store.Add(key, change);
        Save();
    }

    private int Get(string key) => values.GetValueOrDefault(key);

    private void Set(string key, int value)
    {
        values[key] = value;
        Store.Set(key, value);
        Save();
    }
}
