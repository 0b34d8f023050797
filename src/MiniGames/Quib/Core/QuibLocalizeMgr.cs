namespace Quib;

/// <summary>The texts of a game, from a table with a column for each language.</summary>
[Order(-53)]
public sealed class QuibLocalizeMgr : QuibMonoSingleton<QuibLocalizeMgr>
{
    private const string Missing = "Error";

    /// <summary>A text with the table.</summary>
    public QuibReferObject LanguageCsv = new();

    /// <summary>There are texts, or others.</summary>
    public event Action? onLanguageCsvLoaded;

    private bool fromLua;

    /// <summary>The texts of each language by their keys, in the order of the table.</summary>
    public Dictionary<string, Dictionary<string, string>> languageDic { get; } = [];

    public Dictionary<string, string>? currentLanguageDic { get; private set; }

    public string GetTranslate(string key)
    {
        if (currentLanguageDic is null) Log.Error("current dic is null :");
        else if (currentLanguageDic.TryGetValue(key, out var text)) return text;
        else Log.Error($"get not exist key :{key}");
        return Missing;
    }

    /// <summary>Puts values in place of {0}, {1} and so on.</summary>
    public string GetTranslateFormat(string key, params object[] values) => string.Format(GetTranslate(key), values);

    /// <summary>Does nothing for a language that the table lacks.</summary>
    public void ChangeLanguage(string? name)
    {
        if (string.IsNullOrEmpty(name) || !languageDic.TryGetValue(name, out var texts)) return;
        currentLanguageDic = texts;
        Root.Language = name;
        onLanguageCsvLoaded.Tell();
    }

    /// <summary>For scripts that choose the texts themselves: reads the table now, and takes its first language.</summary>
    public void InitFromLua()
    {
        Log.Info(" self.csLocalizeMgr:InitFromLua()");
        fromLua = true;
        Load();
        // Scripts may change texts without touching the table's own.
        if (languageDic.FirstOrDefault(static language => language.Key != "").Value is { } texts) currentLanguageDic = new(texts);
    }

    public void RewriteFromLua(string key, string text)
    {
        if (currentLanguageDic?.ContainsKey(key) == true) currentLanguageDic[key] = text;
        else Log.Error($"no such key to rewrite : {key}");
    }

    public void AddLanguage(string name)
    {
        if (!languageDic.TryAdd(name, [])) Log.Error($"add exist language to dic：{name}");
    }

    /// <param name="texts">One for each language, in the order of the table.</param>
    public void AddTextToDic(string key, IReadOnlyList<string> texts)
    {
        var place = 0;
        var added = 0;
        foreach (var (language, known) in languageDic)
        {
            if (place >= texts.Count) break;
            if (known.TryAdd(key, texts[place++])) added++;
            else Log.Warn($"{language} language exist key :{key}");
        }

        if (added < texts.Count) Log.Warn("csv数据与字典不匹配,语言数据数量大于字典数量");
    }

    public QuibTable ConvertCSVtoDataTable(string text) => QuibTable.Parse(text);

    /// <summary>A cell as one sees it.</summary>
    public string ClearTex(string text)
    {
        text = text.Replace("\r", "");
        return Root.Copy.ReadsCarets ? text.Replace('^', ',') : text;
    }

    /// <summary>Also when there is no table: whoever waits shall go on.</summary>
    protected override void OnStart() => Root.WhenReady(() =>
    {
        if (!fromLua)
        {
            Load();
            if (string.IsNullOrEmpty(Root.Language)) Root.Language = Root.Copy.Languages.Of(World.Device.Language);
            Choose(Root.Language);
            onLanguageCsvLoaded.Tell();
        }

        SetAysncInitBool(true);
    });

    private void Choose(string language)
    {
        if (languageDic.TryGetValue(language, out var texts)) currentLanguageDic = texts;
        else if (languageDic.Count > 0)
        {
            var other = languageDic.ContainsKey("EN") ? "EN" : languageDic.First().Key;
            Log.Warn($"There are no texts in '{language}'; '{other}' takes its place.");
            currentLanguageDic = languageDic[other];
        }
    }

    private void Load()
    {
        languageDic.Clear();
        if (LanguageCsv.Refer == null && !LanguageCsv.notRealRefer) return;
        LanguageCsv.InitRefer(asset =>
        {
            if (asset is not TextAsset csv || csv == null) return;
            var table = ConvertCSVtoDataTable(csv.Text);
            foreach (var language in table.Columns.Skip(1)) AddLanguage(ClearTex(language));
            foreach (var row in table.Rows) AddTextToDic(row[0], [.. row.Skip(1).Select(ClearTex)]);
        });
    }
}

/// <summary>Shows a text of the game on the label beside it, in whatever language is chosen.</summary>
public sealed class QuibLocalizer : QuibMono
{
    public string key = "";
    public Text? text;

    private QuibLocalizeMgr? texts;

    /// <summary>Lets a label say a text of the game, also when the language changes later.</summary>
    public static void Say(Text label, string key)
    {
        var speaker = label.Object.GetOrAdd<QuibLocalizer>();
        speaker.text = label;
        speaker.key = key;
        speaker.SetTextFromKey();
    }

    public void SetTextFromKey()
    {
        Listen();
        if (key != "" && text != null && texts is { currentLanguageDic: not null }) text.Content = texts.GetTranslate(key);
    }

    public void SetTextFromCS(string content)
    {
        if (text != null) text.Content = content;
    }

    /// <summary>Takes what the label says for its key.</summary>
    public void SyncText()
    {
        if (text == null) text = Get<Text>();
        if (text != null) key = text.Content;
    }

    /// <summary>The text that it was made with is its key.</summary>
    protected override void OnAuthored()
    {
        if (key == "") SyncText();
    }

    protected override void OnStart()
    {
        if (text == null) text = Get<Text>();
        Root.WhenReady(SetTextFromKey);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (texts != null) texts.onLanguageCsvLoaded -= SetTextFromKey;
    }

    private void Listen()
    {
        if (texts != null || !Root.IsReady) return;
        texts = Root.Manager<QuibLocalizeMgr>();
        if (texts != null) texts.onLanguageCsvLoaded += SetTextFromKey;
    }
}
