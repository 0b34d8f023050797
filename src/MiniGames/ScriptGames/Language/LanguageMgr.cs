namespace Kesh.Lang;

/// <summary>
/// The texts of a script's table. Its first line names the languages, each other one begins with a key. Cells end with a comma: what follows
/// the last comma of a line, and the last line, do not count.
/// </summary>
public class LanguageMgr
{
    private static readonly PerGame<LanguageMgr> One = new(() => new());

    private readonly List<Action> cbList = [];
    private readonly Dictionary<string, Dictionary<string, string>> languages;

    public readonly Dictionary<string, string> LangEnglishDic = [];
    public readonly Dictionary<string, string> LangPortugueseDic = [];
    public readonly Dictionary<string, string> LangJapaneseDic = [];
    public readonly Dictionary<string, string> LangRussianDic = [];
    public readonly Dictionary<string, string> LangFinnishDic = [];
    public readonly Dictionary<string, string> LangGermanDic = [];
    public readonly Dictionary<string, string> LangFrenchDic = [];
    public readonly Dictionary<string, string> LangThaiDic = [];
    public readonly Dictionary<string, string> LangIndonesianDic = [];
    public readonly Dictionary<string, string> LangSpanishDic = [];
    public readonly Dictionary<string, string> LangKoreanDic = [];

    public LanguageMgr() => languages = new()
    {
        ["English"] = LangEnglishDic, ["Portuguese"] = LangPortugueseDic, ["Japanese"] = LangJapaneseDic, ["Russian"] = LangRussianDic,
        ["Finnish"] = LangFinnishDic, ["German"] = LangGermanDic, ["French"] = LangFrenchDic, ["Thai"] = LangThaiDic,
        ["Indonesian"] = LangIndonesianDic, ["Spanish"] = LangSpanishDic, ["Korean"] = LangKoreanDic,
    };

    public static LanguageMgr Instance => One.Value;

    /// <summary>The language to show.</summary>
    public string currentArea { get; private set; } = "";

    /// <summary>There are texts.</summary>
    public bool IsDone { get; private set; }

    /// <summary>Fills labels as soon as there are texts.</summary>
    public static void Init() => LangText.regist_action = Register;

    /// <summary>Adds the texts of a table. Keys that are known already keep theirs.</summary>
    /// <param name="t">The language to show from now on.</param>
    public void Parsing(string s, string t)
    {
        currentArea = t;
        var lines = s.Split(["\r\n", "\n"], StringSplitOptions.RemoveEmptyEntries);
        var header = lines.Length > 0 ? lines[0].Split(',') : [];
        for (var i = 1; i < lines.Length - 1; i++)
        {
            var cells = lines[i].Split(',');
            for (var column = 1; column < Math.Min(cells.Length, header.Length) - 1; column++)
                if (languages.TryGetValue(header[column], out var texts)) texts.TryAdd(cells[0], cells[column]);
        }

        IsDone = true;
        foreach (var waiting in cbList.ToArray()) waiting.Tell();
    }

    /// <summary>Empty when there is none.</summary>
    public string Lang(string key) => languages.GetValueOrDefault(currentArea)?.GetValueOrDefault(key) ?? "";

    /// <param name="cb">Called as soon as there are texts, and again with each further table.</param>
    public void RegisterCB(Action cb)
    {
        cbList.Add(cb);
        if (IsDone) cb();
    }

    internal static void Register(LangText label) => Instance.RegisterCB(() => Instance.SetText(label));

    public void SetText(LangText lt)
    {
        if (lt == null) return;
        if (lt.Get<Text>() is { } label) label.Content = Lang(lt.key);
        else if (lt.Get<TextRenderer>() is { } sign) sign.Text = Lang(lt.key);
    }
}
