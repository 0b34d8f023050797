using System.Collections;

namespace ShapeRun;

/// <summary>On the root of a collection: templates that the game finds by their names.</summary>
public sealed class LoadBehaviour : Component
{
    public List<SceneObject> loadList = [];

    private Dictionary<string, SceneObject>? known;

    public Dictionary<string, SceneObject> dic
    {
        get
        {
            if (known is null) Init();
            return known!;
        }
        set => known = value;
    }

    public void Init()
    {
        if (known is not null) return;
        known = [];
        foreach (var template in loadList) known[template.Name] = template;
    }
}

/// <summary>The way along which one runs.</summary>
public sealed class TrackPath : Component
{
    public Spline Way = new();
}

/// <summary>On the root of a level, beside its music.</summary>
public sealed class LevelEnter : Component
{
    public TrackPath trackPath = null!;
    public SceneObject[] cucumberPars = [];
    public SceneObject[] hamburgerPars = [];

    /// <summary>That of the running game.</summary>
    public static LevelEnter? _levelEnter => Only<LevelEnter>.Instance;

    public int levelId { get; private set; }

    /// <summary>All of the level is there.</summary>
    public bool isload { get; private set; }

    public event Action<int>? OnInit;

    /// <param name="map">What a level can ask of its game.</param>
    public void Init(int levelId, Dictionary<string, Action> map, SceneObject levelBase, SceneObject finishScene)
    {
        World.Instantiate(levelBase, Transform);
        this.levelId = levelId;
        var end = Transform.Find("Level/zhongdian")!;
        end.LocalScale = Vector3.One;
        World.Instantiate(finishScene, end).Transform.LocalPosition = Vector3.Zero;
        LoadComplete();
    }

    public int GetLevelID() => levelId;

    protected override void OnCreate() => Only<LevelEnter>.Instance = this;

    protected override void OnStart() => Get<SoundSource>()!.Volume = ShapeRunEnter.bgmVolume;

    private void LoadComplete()
    {
        isload = true;
        PlayerManager.instance!.Init(levelId, trackPath, cucumberPars, hamburgerPars);
        UIManager.instance!.Init(levelId);
        OnInit.Tell(levelId);
    }
}

public sealed class LTimer : Component
{
    /// <summary>Calls something later, unless its host is gone or switched off by then.</summary>
    public static Routine CreateTimer(Component host, float seconds, Action action) => host.StartRoutine(Steps(seconds, action), rests: false);

    private static IEnumerator Steps(float seconds, Action action)
    {
        yield return Wait.Seconds(seconds);
        action();
    }
}
