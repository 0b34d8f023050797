namespace DorivUdud;

/// <summary>Drop jellies into a glass, turned as you like, and keep them below the line.</summary>
public sealed class DorivUdudEnter : GameEntry<DorivUdudEnter>, IFTinyNet
{
    /// <summary>Each asset holds so many.</summary>
    public const int LevelsInList = 16;

    private static readonly string[] Cooks = ["chef", "baker", "old kettle"];

    /// <summary>The loudness of its sounds; the host may set it.</summary>
    public static float bgmVolume = 1;

    /// <summary>Each list of levels has a cook of its own.</summary>
    public static string CookOf(int level) => Cooks[Math.Clamp((level - 1) / LevelsInList, 0, Cooks.Length - 1)];

    protected override bool CanEnd => state == GAME_STATE.PLAYING;

    protected override string[] AssetsOf(int level) =>
        [$"divivezeri/dorivudud/prefab/levelcomponents/levellist{(level - 1) / LevelsInList + 1}.prefab"];

    protected override SceneObject Begin(World world, EngineObject[] assets) =>
        world.Instantiate(((SceneObject)assets[0]).Get<LevelList>()!.levelList[(levelId - 1) % LevelsInList]);

    public override void Pause()
    {
        if (DorivUdudManager.Instance is var level && level != null) level.FreezeGuide();
        base.Pause();
    }

    /// <summary>Whoever gives up in a pause hears nothing of it, nor later how it would have ended.</summary>
    protected override void End(bool won)
    {
        base.End(won);
        if (isEnd) return;
        isEnd = true;
        OnEnd(won);
    }

    protected override void OnEnd(bool won)
    {
        if (DorivUdudManager.Instance is var level && level != null) level.KillTweens();
    }
}

/// <summary>The levels of one asset, in order.</summary>
public sealed class LevelList : Component
{
    public List<SceneObject> levelList = [];
}
