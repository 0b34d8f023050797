/*
 * Holds what the rest of the game reaches without a reference: single instances, the clock of
 * play, a pool of ready-made objects and the sounds. The components enter themselves in OnCreate;
 * Singleton and MusicManager let the newest take the place, while GlobalObject and PoolMananger
 * keep one that is already there. TimeSet tells its listeners of a change before it changes its
 * own flag. PoolMananger fills its queues in OnCreate and lends from them by tag. MusicPlay turns
 * a MusicType into a place in the clips of MusicManager.
 */
namespace ZodeRivizaze;

/// <summary>A component that the others find by its class: the one that was created last.</summary>
public abstract class Singleton<T> : Component where T : Singleton<T>
{
    public static T? Instance => Only<T>.Instance;

    /// <summary>
    /// The cast holds when a class names itself as T; one that named another class would fail here.
    /// </summary>
    protected override void OnCreate() => Only<T>.Instance = (T)this;
}

/// <summary>The one object of its class that outlives every match.</summary>
public abstract class SingletonSimple<T> : GameEntry<T> where T : SingletonSimple<T>, new();

/// <summary>What everybody on the pitch looks at.</summary>
public sealed class GlobalObject : Component
{
    public Football Football = null!;
    public Goal Goal = null!;

    public static GlobalObject? Instance => Only<GlobalObject>.Instance;

    protected override void OnCreate()
    {
        if (Instance == null) Only<GlobalObject>.Instance = this;
    }
}

public static class CommTag
{
    public static readonly string TAG_BALL = "tag1", TAG_PLAY = "tag2";
}

public delegate void TimeScaleUpdateDelegate(bool isRun);

/// <summary>Play time stands still while a shot is drawn: nobody thinks, runs or moves a limb. The world's own time goes on.</summary>
public static class TimeSet
{
    private sealed class Play
    {
        public readonly List<TimeScaleUpdateDelegate> Delegates = [];
        /// <summary>
        /// Begins as false, so play stands still until somebody sets it.
        /// </summary>
        public bool IsTimeRun;
    }

    private static readonly PerGame<Play> Now = new(() => new());

    /// <summary>
    /// Setting this tells no listener; UpdateTimeState does both.
    /// </summary>
    public static bool IsTimeRun { get => Now.Value.IsTimeRun; set => Now.Value.IsTimeRun = value; }

    public static List<TimeScaleUpdateDelegate> Delegates => Now.Value.Delegates;

    /// <summary>A second time changes nothing.</summary>
    public static void BindEvent(TimeScaleUpdateDelegate d)
    {
        if (!Delegates.Contains(d)) Delegates.Add(d);
    }

    /// <summary>
    /// Needs a delegate equal to the bound one. Two mentions of one static method are equal, two
    /// lambdas written out separately are not. One that is not bound is ignored.
    /// </summary>
    public static void UnBindEvent(TimeScaleUpdateDelegate d) => Delegates.Remove(d);

    public static void RemoveAll() => Delegates.Clear();

    public static void UpdateTimeState(bool isRun)
    {
        // Some listen only once.
        foreach (var one in Delegates.ToArray()) one.Tell(isRun, static (listener, isRun) => listener(isRun));
        // Changes last, so a listener that reads IsTimeRun while it is told still sees the old
        // value and must go by its argument.
        IsTimeRun = isRun;
    }
}

[Stored]
public sealed class Pool
{
    public string tag = "";
    public SceneObject prefab = null!;
    public int size;
}

/// <summary>Things that are made before the match and lent by tag. There are never more of them than at the start.</summary>
public sealed class PoolMananger : Component
{
    public Transform parent = null!;
    public List<Pool> pools = [];

    public static PoolMananger? instance => Only<PoolMananger>.Instance;

    public Dictionary<string, Queue<SceneObject>> poolDictionary { get; private set; } = [];

    public void InstantiatePool()
    {
        poolDictionary = [];
        foreach (var pool in pools)
        {
            var waiting = new Queue<SceneObject>();
            for (var i = 0; i < pool.size; i++)
            {
                var made = World.Instantiate(pool.prefab, parent);
                // Being switched off is what marks a thing as free; there is no other record of
                // it.
                made.SetActive(false);
                waiting.Enqueue(made);
            }

            // Throws on a tag that is already there, so the tags of the pools must differ.
            poolDictionary.Add(pool.tag, waiting);
        }
    }

    /// <returns>Null when all of them are out.</returns>
    public SceneObject? SpawnFromPool(string tag, Vector3 position, Quaternion rotation)
    {
        if (Find(tag) is not { } all) return null;
        // The queue works as a ring: what is looked at goes to the back and stays in the queue
        // even while it is lent. With A out and B and C free, A moves back, B is lent, and the
        // order is then C, A, B. One full turn without a free thing ends the search.
        for (var i = 0; i < all.Count; i++)
        {
            var thing = all.Dequeue();
            all.Enqueue(thing);
            if (thing.IsActive) continue;
            thing.SetActive(true);
            thing.Transform.SetPose(position, rotation);
            return thing;
        }

        return null;
    }

    /// <summary>
    /// Takes back everything with this tag. Nothing has to be queued again, because a lent thing
    /// has not left its queue.
    /// </summary>
    public void DespawnToPool(string tag)
    {
        if (Find(tag) is not { } all) return;
        foreach (var thing in all) thing.SetActive(false);
    }

    public void DelayDespawn(SceneObject g, float delayTime) => this.StartDelayCall(delayTime, () =>
    {
        // The thing may have been destroyed during the delay.
        if (g == null) return;
        g.Transform.SetParent(parent);
        g.SetActive(false);
    });

    protected override void OnCreate()
    {
        if (instance == null) Only<PoolMananger>.Instance = this;
        InstantiatePool();
    }

    private Queue<SceneObject>? Find(string tag)
    {
        if (poolDictionary.TryGetValue(tag, out var all)) return all;
        Log.Warn($"Pool with tag {tag} doesn't exist!");
        return null;
    }
}

/// <summary>
/// The numbers are places in MusicManager.clips, so a new member in the middle shifts the sounds of
/// those after it unless clips is rearranged too.
/// </summary>
public enum MusicType
{
    Click,
    Shoot,
    Intercept,
    Fail,
    Win,
}

public sealed class MusicManager : Component
{
    private const string Key = "MUSIC_SOUND";

    /// <summary>In the order of <see cref="MusicType"/>.</summary>
    public List<Sound> clips = [];

    public SoundSource? audiosource;

    public static MusicManager? Instance => Only<MusicManager>.Instance;

    public static bool SoundOn
    {
        get => World.Current.Device.Preferences.GetInt(Key) == 1;
        set => World.Current.Device.Preferences.Set(Key, value ? 1 : 0);
    }

    public static void PlaySFX(int index)
    {
        var player = Instance;
        // The cast lets one comparison cover both ends: an index of -1 becomes 4294967295, which
        // is beyond any count.
        if (player == null || !SoundOn || (uint)index >= player.clips.Count) return;
        player.audiosource!.PlayOnce(player.clips[index]);
        Log.Info($"--->播放音乐{player.clips[index].Name}");
    }

    protected override void OnCreate()
    {
        Only<MusicManager>.Instance = this;
        if (audiosource == null) audiosource = Object.GetOrAdd<SoundSource>();
        // The source plays only what PlaySFX hands it, so it must neither begin by itself nor
        // repeat.
        audiosource.PlaysWhenEnabled = false;
        audiosource.Loops = false;
    }
}

public static class MusicPlay
{
    public static void Play(MusicType type) => MusicManager.PlaySFX((int)type);

    public static void Open(bool isOpen) => MusicManager.SoundOn = isOpen;
}
