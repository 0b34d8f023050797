namespace Zuz.Battle;

/// <summary>
/// Plays a battle that the server has decided. Scripts turn its report into actors and episodes, let the player load all that, and let
/// it play; <see cref="BattleEvent"/> tells them how far it is.
/// </summary>
public partial class BattlePlayer : Component
{
    /// <summary>The first place of those who stand above.</summary>
    public const int FirstUpper = 6;

    private const string Plane = "DimPlane";

    public static List<BattlePlayer> activeList = [];
    public static BattlePlayer? Instance;

    [NotStored] public TimelinePlayer? eventDirector;
    public BattleEvent battleEvent = new();
    public List<Episode> postlude = [];

    /// <summary>Heroes, also those that come later.</summary>
    public Dictionary<uint, Role> roles = [];

    public Dictionary<uint, Role> weapons = [];

    /// <summary>For the scripts.</summary>
    public List<Episode> resetEpisodes = [];

    public List<Episode> prelude = [];
    public List<Episode> episodes = [];
    public Factory factory = new();

    /// <summary>The stage, as long as one is loaded.</summary>
    [NotStored] public BattleComponentHub? hub;

    public BattleRandom? random;
    public BattleLayoutDirectory? layoutDirectory;
    public BattleBackgroundDirectory? backgroundDirectory;
    public Canvas? UICanvas;

    /// <summary>Hides the stage until play begins.</summary>
    public SceneObject? mask;

    public int fontSize = 26;

    /// <summary>Who stands above the dim plane.</summary>
    public HashSet<uint> lightTargetsSet = [];

    [NotStored] public DimPlaneRenderer? dimPlaneRenderer;
    private bool bInterruptSkillBySelf;

    /// <summary>The last round that was announced.</summary>
    [NotStored] public int CurrentRound;

    /// <summary>What the append calls add to.</summary>
    public Episode? currentAction;

    public BattlePlayer()
    {
        layoutLoader = new(this);
        backgroundLoader = new(this);
    }

    public BattleLayoutLoader layoutLoader { get; }

    public BattleBackgroundLoader backgroundLoader { get; }

    public Episode? CurrentAction
    {
        get => currentAction;
        set => currentAction = value;
    }

    /// <summary>A skill may begin before the last one of the same hero has ended. Off again in each battle.</summary>
    public bool EnableInterruptSkillBySelf
    {
        get => bInterruptSkillBySelf;
        set => bInterruptSkillBySelf = value;
    }

    /// <summary>What is added while a skill plays belongs to that skill.</summary>
    public void SetCurrentAction(EpisodeAction action) => currentAction = action;

    /// <summary>For patches.</summary>
    public void BattleEnd() { }

    /// <summary>For patches.</summary>
    public void Reset(uint casterID, string resrouce) { }

    public void SetMaskEnable(bool enable)
    {
        if (mask != null) mask.SetActive(enable);
    }

    public void SetBubbleFontSize(int size) => fontSize = size;

    public void ClearBattle()
    {
        if (UICanvas != null) UICanvas.Camera = UICanvas.Object.GetBelow<Camera>(true);
        if (hub != null) hub.Clear();
        // Before the actors go, whose skills end with that: blows that were still to come would leave their numbers on the stage.
        ClearEpisodes(prelude);
        ClearEpisodes(episodes);
        ClearEpisodes(postlude);
        Unload();
        ClearRoles(roles);
        ClearRoles(weapons);
        loadingTask.Clear();
        StopRoutines();
        random?.Dispose();
        random = null;
        lightTargetsSet.Clear();
        if (dimPlaneRenderer != null) dimPlaneRenderer.Clear();
        currentAction = null;
        playingAction = null;
        bInterruptSkillBySelf = false;
    }

    /// <summary>Our side stays for the next opponents.</summary>
    public void ClearBattleRightPals()
    {
        if (hub != null && hub.fxManager != null) hub.fxManager.Reset();
        foreach (var list in new[] { prelude, episodes, postlude })
        {
            UnloadEpisodes(list);
            ClearEpisodes(list);
        }

        Leave(roles);
        Leave(weapons);
        StopRoutines();
        // The dark of the last skill may have been about to go.
        if (dimPlaneRenderer != null) dimPlaneRenderer.SetDimPlaneActive(false, false, null);
        currentAction = null;

        void Leave(Dictionary<uint, Role> actors)
        {
            foreach (var (id, role) in actors)
            {
                if (role.position < FirstUpper)
                {
                    // What he was still at would strike for his next skill.
                    role.StopAllDirector();
                    continue;
                }

                layoutLoader.LeavePosition(role.position);
                loadingTask.Remove(role);
                role.Clear();
                actors.Remove(id);
            }
        }
    }

    public void UnloadEpisodes(List<Episode> list)
    {
        foreach (var episode in list)
        {
            episode.Unload();
            loadingTask.Remove(episode);
        }
    }

    public void ClearEpisodes(List<Episode> list)
    {
        foreach (var episode in list)
        {
            episode.Clear();
            factory.DestroyEpisode(episode);
        }

        list.Clear();
    }

    public void Close()
    {
        if (hasPlayed)
        {
            EndPlay();
            BattleEvent.OnBattleEvent = null;
            PlayCoroutin = null;
            hasPlayed = false;
        }

        activeList.Remove(this);
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    protected override void OnCreate()
    {
        Instance = this;
        activeList.Add(this);
        if (UICanvas == null && World.Find("UIRoot/CanvasBelowHUD") is { } found) UICanvas = found.Get<Canvas>();
        eventDirector = Get<TimelinePlayer>();
        InitializeInternalHandler();
        if (Transform.Find(Plane) is not { } plane)
        {
            Log.Error("BattlePlayer 在子节点中未找到 DimPlane 节点，请手动创建", this);
            return;
        }

        plane.Object.SetActive(false);
        dimPlaneRenderer = plane.Get<DimPlaneRenderer>();
        if (dimPlaneRenderer == null) Log.Error("子节点 DimPlane 未找到 DimPlaneRenderer 组件", this);
    }

    protected override void OnLateUpdate()
    {
        foreach (var role in roles.Values) role.LateUpdate();
    }

    protected override void OnDestroy() => Close();

    private void ClearRoles(Dictionary<uint, Role> actors)
    {
        foreach (var role in actors.Values)
        {
            role.Clear();
            factory.Destroy(role);
        }

        actors.Clear();
    }
}
