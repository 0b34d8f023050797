/*
 * Finds built-in texts by key and current language, and font materials by language. Load indexes
 * the rows by key; the lookups go through Table, which loads on first use, so none of them needs a
 * call beforehand. TextFontManager likewise sets itself up when Instance is first read. Both start
 * empty until rows or fonts are given.
 */
using System.Globalization;

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;

public sealed class LocalizationItem
{
    public string key = "";
    public string? zh_cn, zh_tw, en_us, es_es, pt_pt, ja_jp, hi_in;
}

/// <summary>What the program itself says before the game's own texts are there.</summary>
public sealed class Localization
{
    private static readonly PerGame<Localization?> One = new();

    public LocalizationItem[]? configs;

    private Dictionary<string, LocalizationItem> _localizationMap = [];

    private static Localization Table
    {
        get
        {
            LazyInit();
            return One.Value!;
        }
    }

    public static void LazyInit()
    {
        if (One.Value is null) Load();
    }

    /// <summary>The first row of a key counts.</summary>
    public static void Load() => Load((One.Value ??= new()).configs ?? []);

    /// <summary>Takes other rows.</summary>
    public static void Load(LocalizationItem[] rows)
    {
        var table = One.Value ??= new();
        table.configs = rows;
        // A new map, so keys of the earlier rows do not linger.
        table._localizationMap = [];
        foreach (var (line, row) in rows.Index())
            if (!table._localizationMap.TryAdd(row.key, row)) Log.Error($"already has key: {row.key} at line {line}");
    }

    /// <summary>
    /// Table has run Load by now, which sets configs at least to an empty array.
    /// </summary>
    public static int GetCount() => Table.configs!.Length;

    /// <summary>
    /// Counts rows as given, those with a repeated key included; an index outside them throws.
    /// </summary>
    public static LocalizationItem GetByIndex(int index) => Table.configs![index];

    /// <summary>
    /// An unknown key or missing text gives an empty string. Only None falls back: with zh_cn empty
    /// and en_us "Retry" it gives "Retry".
    /// </summary>
    public static string GetByKey(string key) => !Table._localizationMap.TryGetValue(key, out var row) ? "" : ResourceLoad.CurLang switch
    {
        LanguageType.None => string.IsNullOrEmpty(row.zh_cn) ? row.en_us : row.zh_cn,
        LanguageType.zh_cn => row.zh_cn,
        LanguageType.en_us => row.en_us,
        LanguageType.es_es => row.es_es,
        LanguageType.pt_pt => row.pt_pt,
        LanguageType.ja_jp => row.ja_jp,
        _ => null,
    } ?? "";

    /// <summary>
    /// Throws a FormatException if the text asks for more arguments than given, such as {1} with
    /// just one.
    /// </summary>
    public static string GetByKey(string key, params object?[] args) => string.Format(CultureInfo.InvariantCulture, GetByKey(key), args);

    /// <summary>
    /// Rows given to Load are lost with it; the next lookup starts from an empty table.
    /// </summary>
    public static void ClearInstance() => One.Value = null;
}

public sealed class TextLanguageItem
{
    public LanguageType languageType;
    public Material[] fontMats = [];
}

public sealed class TextFontGroup
{
    public string key = "";
    public TextLanguageItem[]? languageItems;

    [NotStored] public Dictionary<LanguageType, TextLanguageItem> languageItemDict = [];

    public void Init()
    {
        // Two items of the same language make ToDictionary throw. With no items the present
        // dictionary stays.
        if (languageItems is { Length: > 0 }) languageItemDict = languageItems.ToDictionary(item => item.languageType);
    }
}

/// <summary>Which letters are used in which language.</summary>
public sealed class TextFontManager
{
    private static readonly PerGame<TextFontManager?> One = new();

    /// <summary>
    /// After changing this, call Init or Load again, or the dictionaries of the new groups stay
    /// unfilled.
    /// </summary>
    public TextFontGroup[]? _fontList;

    public static TextFontManager Instance
    {
        get
        {
            if (One.Value is null) Load();
            return One.Value!;
        }
    }

    /// <summary>
    /// Keeps an existing instance with its list and only builds the dictionaries anew.
    /// </summary>
    public static void Load() => (One.Value ??= new()).Init();

    public void Init() => Array.ForEach(_fontList ?? [], group => group.Init());
}
