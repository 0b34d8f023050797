namespace ZaviZaror;

/// <summary>The templates of the game, and where they lie.</summary>
public sealed class TemplateConfig
{
    public const string Folder = "divivezeri/zavizaror/prefabs/", Ores = Folder + "oreprefabs/";
    public const string GoldCoinBlast_path = Folder + "goldcoinblast.prefab", Boom11_path = Folder + "boom11.prefab";
    public const string MoneyFlyTemplate_path = Folder + "moneyfly.prefab";
    public const string SuccessPanel_path = Folder + "successpanel.prefab", SettingPanel_path = Folder + "settingpanel.prefab",
        BuyPropPanel_path = Folder + "buyproppanel.prefab", LucklySpinPanel_path = Folder + "lucklyspinsanel.prefab",
        MysteryPanel_path = Folder + "mysterypanel.prefab", RewardPanel_path = Folder + "rewardpanel.prefab", GuidePanel_path = Folder + "guidepanel.prefab";

    public const string CountrySign_path = Folder + "countrysign.prefab";

    /// <summary>Those that may be wanted in any level.</summary>
    public static readonly string[] Panels = [SuccessPanel_path, SettingPanel_path, LucklySpinPanel_path, BuyPropPanel_path, RewardPanel_path,
        MysteryPanel_path, AlertManager.Toast, AlertManager.Dialog];

    /// <summary>In the order of the kinds. Squirrels with a diamond come out of the same template.</summary>
    public static readonly string[] OrePaths =
    [
        .. new[] { "diamond", "smallgold", "midgold", "biggold", "smallstone", "midstone", "bigstone", "smallbone", "midbone", "largebone", "tnt", "squirrel",
        "squirrel" }
            .Select(name => $"{Ores}{name}.prefab"),
    ];

    private static readonly PerGame<Dictionary<string, SceneObject>> Loaded = new(() => []);

    public static SceneObject GoldCoinBlast => Loaded.Value[GoldCoinBlast_path];

    public static SceneObject Boom11 => Loaded.Value[Boom11_path];

    public static SceneObject MoneyFlyTemplate => Loaded.Value[MoneyFlyTemplate_path];

    private static IEnumerable<string> Needed => [.. OrePaths.Distinct(), GoldCoinBlast_path, Boom11_path, MoneyFlyTemplate_path];

    /// <summary>Everything that a level is built of has come.</summary>
    public static bool HasLoaded => Needed.All(Loaded.Value.ContainsKey);

    /// <param name="type">From 1 on.</param>
    public static SceneObject OreObjects(int type) => Loaded.Value[OrePaths[type - 1]];

    public static void InitOrefabs()
    {
        var loaded = Loaded.Value;
        foreach (var path in Needed)
            GoldMinerEnter.Instance.resourceLoader(path, asset =>
            {
                if (asset is SceneObject template) loaded[path] = template;
                else GoldMinerEnter.Instance.Close();
            });
    }
}
