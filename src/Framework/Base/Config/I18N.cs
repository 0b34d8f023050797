using Zuz.GameUp;

/// <summary>Where the texts of each language lie.</summary>
[NotPatchable]
public static class I18NConfig
{
    private static readonly Dictionary<string, string> SupportedLanguages = new()
    {
        ["ChineseSimplified"] = "i18n/zh_CN",
        ["Chinese"] = "i18n/zh_CN",
        ["ChineseTraditional"] = "i18n/zh_HK ",
        ["English"] = "i18n/en_US",
        ["Indonesian"] = "i18n/id_ID",
        ["Vietnamese"] = "i18n/vn_VN",
        ["Thai"] = "i18n/th_TH",
        ["Korean"] = "i18n/kr_KR",
        ["German"] = "i18n/gm_GM",
        ["French"] = "i18n/fc_FC",
        ["Japanese"] = "i18n/jp_JP",
    };

    public static string? GetLanguageResPath(string language) => SupportedLanguages.GetValueOrDefault(language);
}

/// <summary>The few texts that are needed before the scripts bring theirs.</summary>
[NotPatchable]
public class I18NManager : Component
{
    public static I18NManager? Instance;

    private readonly Dictionary<string, Dictionary<string, object?>> _languages = [];
    private Dictionary<string, object?> _default = [];

    /// <summary>The key itself when there is no text for it.</summary>
    public static string GetText(string? key)
    {
        if (key is null) return "";
        if (Instance != null) return Instance!._GetText(key);
        Log.Warn("国际化化异常:" + key);
        return key;
    }

    public string _GetText(string key) => GetCurrStrings().Text(key) ?? _default.Text(key) ?? key;

    public Dictionary<string, object?> GetCurrStrings()
    {
        if (I18NConfig.GetLanguageResPath(World.Device.Language) is not { } path) return _default;
        if (_languages.TryGetValue(path, out var known)) return known;

        // One of the paths ends in a space, the file may not.
        return (JsonTable.Find(path) ?? JsonTable.Find(path.Trim())) is { } found ? _languages[path] = found : _default;
    }

    protected override void OnCreate()
    {
        Instance = this;
        if (JsonTable.Find("i18n/default") is { } texts) _default = texts;
        else Log.Error("解析国际化文本文件失败 i18n/default");
    }

    protected override void OnDestroy()
    {
        if (ReferenceEquals(Instance, this)) Instance = null;
    }
}

/// <summary>Shows a text by its key.</summary>
[NotPatchable]
public class I18NText : Component
{
    [Stored] private string? _i18nKey;
    private Text? _text;

    public string? i18nKey
    {
        get => _i18nKey;
        set => SetText(_i18nKey = value);
    }

    public void SetText(string? key)
    {
        if (_text != null) _text!.Content = I18NManager.GetText(key);
    }

    protected override void OnCreate() => _text = Object.Get<Text>();

    protected override void OnStart() => SetText(_i18nKey);
}
