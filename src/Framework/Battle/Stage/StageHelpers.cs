/*
 * Small helpers for the stage: one speed for a set of animators, the mixer groups of battles, and
 * a lookup of sprites by name. BattleAudio.Initialize must run before its groups are read, as they
 * are null until then.
 */
namespace Zuz.Battle;

/// <summary>One speed for several figures.</summary>
public class AnimatorHub : Component
{
    public Animator?[] animators = [];

    public void SetSpeed(float speed)
    {
        foreach (var animator in animators)
            if (animator != null) animator.Speed = speed;
    }
}

/// <summary>The groups of the mixer that battles use.</summary>
public class BattleAudio
{
    public static MixerGroup? master;
    public static MixerGroup? bgm;
    public static MixerGroup? sfx;
    public static MixerGroup? ui;
    public static MixerGroup? battle;

    public static void Initialize(Mixer mixer)
    {
        master = Find("Master");
        bgm = Find("Master/BGM");
        sfx = Find("Master/SFX");
        ui = Find("Master/UI");
        battle = Find("Master/SFX/Battle");

        // Takes the first group that matches the path, or null if there is none.
        MixerGroup? Find(string path) => mixer.Find(path) is [var found, ..] ? found : null;
    }
}

/// <summary>Pictures by the names that reports give them.</summary>
public class BattleAssetIdentifyCollection : Asset, IStoredHooks
{
    [Stored]
    public class IdentifyingInfo
    {
        public string name = "";
        public Sprite? sprite;
    }

    public List<IdentifyingInfo> identifyingSet = [];
    [NotStored] public Dictionary<string, IdentifyingInfo> identifyingMap = [];

    /// <summary>
    /// Gives null for a name that isn't in the list.
    /// </summary>
    public IdentifyingInfo? GetAssetByName(string name) => identifyingMap.GetValueOrDefault(name);

    void IStoredHooks.OnBeforeStore() { }

    void IStoredHooks.OnAfterLoad()
    {
        // Only the list is stored, so the map is rebuilt after each load. If two entries share a
        // name, the later one wins.
        identifyingMap = [];
        foreach (var info in identifyingSet) identifyingMap[info.name] = info;
    }
}
