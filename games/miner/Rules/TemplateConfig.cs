/*
 * Names the prefabs of the game by path and holds the loaded templates of ores and effects.
 * InitOrefabs and InitEffectTemplates hand their paths to Load, whose callbacks fill one
 * dictionary as the files arrive. HasLoaded turns true once the paths of both lists are in it;
 * before that, OreObjects and the effect properties can fail with a KeyNotFoundException, so a
 * level has to wait. Panels are listed here but neither loaded by Load nor counted by HasLoaded.
 */
namespace ZaviZaror;

/// <summary>The templates of the game, and where they lie.</summary>
public sealed class TemplateConfig
{
    public const string Folder = "divivezeri/zavizaror/prefabs/", Ores = Folder + "oreprefabs/";

    public const string Diamond_path = Ores + "diamond.prefab", SmallGold_path = Ores + "smallgold.prefab", MidGold_path = Ores + "midgold.prefab",
        BigGold_path = Ores + "biggold.prefab", SmallStone_path = Ores + "smallstone.prefab", MidStone_path = Ores + "midstone.prefab",
        BigStone_path = Ores + "bigstone.prefab", SmallBone_path = Ores + "smallbone.prefab", MidBone_path = Ores + "midbone.prefab",
        LargeBone_path = Ores + "largebone.prefab", TNT_path = Ores + "tnt.prefab", Squirrel_path = Ores + "squirrel.prefab";

    /// <summary>
    /// FlyGiftTemplate_path lies outside Folder and is listed with the panels, not with the effects
    /// that are loaded here.
    /// </summary>
    public const string GoldCoinBlast_path = Folder + "goldcoinblast.prefab", Boom11_path = Folder + "boom11.prefab",
        SmallExplosionFire_path = Folder + "starfogyellow.prefab", MoneyFlyTemplate_path = Folder + "moneyfly.prefab", FlyGiftTemplate_path = "Prefabs/FlyGift";

    public const string SuccessPanel_path = Folder + "successpanel.prefab", FailPanel_path = Folder + "failpanel.prefab",
        SettingPanel_path = Folder + "settingpanel.prefab", BuyPropPanel_path = Folder + "buyproppanel.prefab",
        LucklySpinPanel_path = Folder + "lucklyspinsanel.prefab", MysteryPanel_path = Folder + "mysterypanel.prefab",
        RewardPanel_path = Folder + "rewardpanel.prefab", GuidePanel_path = Folder + "guidepanel.prefab";

    /// <summary>
    /// Has to stay a constant, since the UITemplate attribute of CountrySign takes it.
    /// </summary>
    public const string CountrySign_path = Folder + "countrysign.prefab";

    /// <summary>Those that may be wanted in any level.</summary>
    public static readonly string[] Panels = [SuccessPanel_path, FailPanel_path, SettingPanel_path, LucklySpinPanel_path, BuyPropPanel_path, RewardPanel_path,
        MysteryPanel_path, AlertManager.Toast, AlertManager.Dialog, FlyGiftTemplate_path];

    /// <summary>In the order of the kinds. Squirrels with a diamond come out of the same template.</summary>
    public static readonly string[] OrePaths = [Diamond_path, SmallGold_path, MidGold_path, BigGold_path, SmallStone_path, MidStone_path, BigStone_path,
        SmallBone_path, MidBone_path, LargeBone_path, TNT_path, Squirrel_path, Squirrel_path];

    /// <summary>
    /// The effect properties look up these paths. One that is missing here would not be loaded, and
    /// HasLoaded would not notice.
    /// </summary>
    private static readonly string[] EffectPaths = [GoldCoinBlast_path, SmallExplosionFire_path, Boom11_path, MoneyFlyTemplate_path];

    /// <summary>
    /// The key is the whole path, so both kinds of squirrel share one entry.
    /// </summary>
    private static readonly PerGame<Dictionary<string, SceneObject>> Loaded = new(() => []);

    /// <summary>Coins for what has come up.</summary>
    public static SceneObject GoldCoinBlast => Loaded.Value[GoldCoinBlast_path];

    /// <summary>Where the hook bumps into a wall.</summary>
    public static SceneObject SmallExplosionFire => Loaded.Value[SmallExplosionFire_path];

    public static SceneObject Boom11 => Loaded.Value[Boom11_path];

    public static SceneObject MoneyFlyTemplate => Loaded.Value[MoneyFlyTemplate_path];

    /// <summary>Everything that a level is built of has come.</summary>
    public static bool HasLoaded => OrePaths.Concat(EffectPaths).All(Loaded.Value.ContainsKey);

    /// <param name="type">From 1 on.</param>
    public static SceneObject OreObjects(int type) => Loaded.Value[OrePaths[type - 1]];

    /// <summary>
    /// OrePaths has 13 entries, but the squirrel's path stands there twice, so Distinct leaves 12
    /// requests. OreObjects(12) and OreObjects(13) then find the same template.
    /// </summary>
    public static void InitOrefabs() => Load(OrePaths.Distinct());

    public static void InitEffectTemplates() => Load(EffectPaths);

    private static void Load(IEnumerable<string> paths)
    {
        // Fetched once, so that late answers go into the dictionary that was current when they
        // were asked for.
        var loaded = Loaded.Value;
        foreach (var path in paths)
            GoldMinerEnter.Instance.resourceLoader(path, asset =>
            {
                // Loading a path again just replaces its entry. A missing file, or one that is no
                // SceneObject, closes the game: without its entry HasLoaded would stay false.
                if (asset is SceneObject template) loaded[path] = template;
                else GoldMinerEnter.Instance.Close();
            });
    }
}
