/*
 * Lets scripts reach one shared set of types under the namespace of each game, so that a game need
 * not declare them itself. The table All pairs a place inside a game with a shared type, and Apart
 * swaps the type for single full names. Open walks the concrete game roots and enters the
 * resulting full names as aliases for scripts. Find resolves one short name for one game straight
 * from the tables, so it does not need Open to have run. Both go through HomeOf and NameIn, so a
 * change to either helper shifts what both of them answer.
 */
using Quib.Fsm;
using Zuz.Script;

namespace Quib;

/// <summary>
/// Scripts find the types of the family in the namespace of each of its games, as <c>DiviveZeri.JaroGridWorm.QuibG.DelegateMgr</c>.
/// </summary>
internal static class QuibNames
{
    /// <summary>
    /// Its 11 characters are cut off to form the second name of a relay, so QuibFunc_OnTriggerEnter
    /// leaves TriggerEnter.
    /// </summary>
    private const string Heard = "QuibFunc_On";

    /// <summary>
    /// Must stay above All: static fields are filled in the order they are written, and All reads
    /// this one while it is built. Only public types are found, so a new public relay with this
    /// prefix gets its names without an entry of its own.
    /// </summary>
    private static readonly Type[] Relays = [.. typeof(QuibNames).Assembly.GetExportedTypes().Where(type => type.Name.StartsWith("QuibFunc_"))];

    /// <summary>A star stands for the name of the game.</summary>
    private static readonly (string Place, Type Type)[] All =
    [
        ("QuibG.DelegateMgr", typeof(DelegateMgr)), ("QuibG.QuibPoolMgr", typeof(QuibPoolMgr)), ("QuibG.FpsMgr", typeof(FpsMgr)),
        ("QuibG.QuibMono", typeof(QuibMono)), ("QuibG.QuibMonoSingleton", typeof(QuibMonoSingleton)), ("QuibG.QuibLoadingHelper", typeof(QuibLoadingHelper)),
        ("QuibG.Fsm.NFsm", typeof(NFsm)), ("QuibG.Fsm.QuibFsmSo", typeof(QuibFsmSo)), ("QuibG.Fsm.QuibFsmWrapper", typeof(QuibFsmWrapper)),
        ("Refer.QuibReferObject", typeof(QuibReferObject)), ("Refer.QuibReferSo", typeof(QuibReferSo)), ("QuibG.QuibReferSo", typeof(QuibReferSo)),
        ("QuibGamePath", typeof(QuibGamePath)), ("QuibGameEntry", typeof(QuibGameEntry)),
        ("QuibGameEntryGenFromPrefab", typeof(QuibGameEntryGenFromPrefab)), ("QuibLevel", typeof(QuibLevel)), ("Level.QuibLevel", typeof(QuibLevel)),
        ("QuibLocalizeMgr", typeof(QuibLocalizeMgr)),
        ("QuibLocalizer", typeof(QuibLocalizer)), ("QuibSfxMgr", typeof(QuibSfxMgr)), ("UI.QuibSfxMgr", typeof(QuibSfxMgr)),
        ("QuibVfxMgr", typeof(QuibVfxMgr)), ("VfxMgr", typeof(QuibVfxMgr)), ("VibrationMgr", typeof(VibrationMgr)), ("HapticType", typeof(HapticType)),
        ("InputMgr", typeof(InputMgr)), ("PlayerData", typeof(PlayerData)), ("QuibLoadMgr", typeof(QuibLoadMgr)),
        ("QuibG.QuibReferCollection", typeof(DiviveZeri.lib_Ordwin.QuibG.QuibReferCollection)),
        ("QuibG.QuibReferCollectionData", typeof(DiviveZeri.lib_Ordwin.QuibG.QuibReferCollectionData)),
        ("QuibG.JsonHelper", typeof(JsonHelper)), ("QuibG.EncryptHelper", typeof(EncryptHelper)),
        ("RandomHelper", typeof(RandomHelper)), ("MathfHelper", typeof(MathfHelper)), ("ArrayUtility", typeof(ArrayUtility)),
        ("UI.*SfxMgr", typeof(QuibSfxMgr)), ("*VfxMgr", typeof(QuibVfxMgr)), ("EffectFollow", typeof(EffectFollow)),
        ("ParticleSystemColorType", typeof(ParticleSystemColorType)), ("SoftShadowMgr", typeof(SoftShadowMgr)), ("OutlineManager", typeof(OutlineManager)),
        ("OutlineRefersSO", typeof(OutlineRefersSO)), ("SplineHelper", typeof(SplineHelper)), ("Tutorial.Tutorial", typeof(QuibTutorial)),
        ("*GameEntry", typeof(QuibGameEntry)), ("*GameEntryGenFromPrefab", typeof(QuibGameEntryGenFromPrefab)),
        ("*GameEntryGenFromTemplate", typeof(QuibGameEntryGenFromPrefab)),
        .. new[]
        {
            typeof(TutorialMgr), typeof(TutorialSo), typeof(TutorialStep), typeof(TutorialModule), typeof(TutorialModule_Arrow),
                typeof(TutorialModule_Highlighter),
            typeof(TutorialModule_Popup), typeof(ETutorialModule), typeof(TutorialActonTpe),
        }.Select(type => ($"Tutorial.{type.Name}", type)),
        .. new[] { typeof(QuibFsm), typeof(QuibFsmState), typeof(QuibFsmTransition), typeof(FiringMode) }.Select(type => ($"QuibG.Fsm.{type.Name}", type)),
        .. new[] { typeof(QuibMonoAsync), typeof(QuibLoadingRefer), typeof(QuibCancellationTokenSource), typeof(QuibCancellationTokenSourceEX) }
            .Select(type => ($"QuibG.{type.Name}", type)),
        .. Relays.Select(relay => ($"QuibG.MonoFunc.{relay.Name}", relay)),
        // Those for triggers and contacts have two names: QuibFunc_OnTriggerEnter is also called QuibTriggerEnterRelay.
        .. Relays.Where(relay => relay.Name.StartsWith(Heard)).Select(relay => ($"QuibG.MonoFunc.Quib{relay.Name[Heard.Length..]}Relay", relay)),
    ];

    /// <summary>One game has more of them than the others.</summary>
    private static readonly Dictionary<string, Type> Apart = new()
    {
        ["DiviveZeri.ZoraZav.VfxMgr"] = typeof(VfxMgr),
        ["DiviveZeri.ZoraZav.QuibGameEntryGenFromPrefab"] = typeof(DiviveZeri.ZoraZav.QuibG.QuibGameEntryGenFromPrefab),
    };

    /// <summary>The shared type that a game has under a short name of its own.</summary>
    public static Type? Find(Type game, string name)
    {
        var home = HomeOf(game);
        // Compares only the part after the last dot, once the star is filled in: in
        // DiviveZeri.JaroGridWorm, UI.*SfxMgr answers to JaroGridWormSfxMgr. The first match in
        // table order wins. Apart is asked only after a match, so a type there also needs a place
        // in All.
        foreach (var (place, type) in All)
            if (NameIn(home, place).Split('.')[^1] == name) return Apart.GetValueOrDefault($"{home}.{name}", type);
        // No place ends in that name. Unlike Open, this search does not ask whether the game has a
        // type of its own.
        return null;
    }

    /// <summary>A game's own type of a name goes first.</summary>
    public static void Open()
    {
        // One game speaks of its texts under a name of its own.
        foreach (var type in new[] { typeof(QuibLocalizeMgr), typeof(QuibLocalizer) }) LuaEnvironment.Types.Alias($"DiviveZeri.Sample.{type.Name}", type);
        foreach (var root in GameLibraries.Types)
        {
            // QuibRoot is no subclass of itself, so it drops out here along with abstract roots.
            if (!root.IsSubclassOf(typeof(QuibRoot)) || root.IsAbstract) continue;
            // Drops the last part of the namespace: a root in DiviveZeri.JaroGridWorm.QuibG gives
            // DiviveZeri.JaroGridWorm. A root placed one level higher would give just DiviveZeri,
            // and its aliases would land there.
            var home = HomeOf(root);
            foreach (var (place, type) in All)
            {
                // For example, *GameEntry becomes DiviveZeri.JaroGridWorm.JaroGridWormGameEntry.
                var name = $"{home}.{NameIn(home, place)}";
                // Apart is looked up by the full name, including any inner namespace, so its keys
                // must match this spelling exactly.
                if (GameLibraries.Find(name) is null) LuaEnvironment.Types.Alias(name, Apart.GetValueOrDefault(name, type));
            }
        }
    }

    /// <summary>The namespace of a game, without the part that holds its root.</summary>
    private static string HomeOf(Type root) => root.Namespace is { } space && space.LastIndexOf('.') is > 0 and var end ? space[..end] : root.Namespace ?? "";

    /// <summary>
    /// Without a dot in home, LastIndexOf gives -1 and the slice starts at 0, so the star becomes
    /// the whole of home. A place without a star comes back unchanged.
    /// </summary>
    private static string NameIn(string home, string place) => place.Replace("*", home[(home.LastIndexOf('.') + 1)..]);
}
