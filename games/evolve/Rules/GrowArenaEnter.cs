namespace GrowArena;

/// <summary>Hatch, eat, grow through four shapes, and bite the tyrant down to size.</summary>
public sealed class GrowArenaEnter : GameEntry<GrowArenaEnter>
{
    /// <summary>Of the song of a level.</summary>
    public static float bgmVolume = 1;

    /// <summary>A level that has begun enters itself here; this is the one that comes again.</summary>
    public int curLevelID
    {
        get => levelId;
        set => levelId = value;
    }

    public override void Reset()
    {
        if (ArenaGameManager.Instance is { IsDestroyed: false } manager) manager.Btn_Retry();
        base.Reset();
    }

    public override void Fail()
    {
        if (ArenaGameManager.Instance is { IsDestroyed: false } manager) manager.Btn_Back();
        base.Fail();
    }

    protected override string[] AssetsOf(int level) => [$"divivezeri/growarena/prefab/scene/level{level:00}.prefab"];
}

public enum CallBackType
{
    Succeeded,
    Failed,
}
