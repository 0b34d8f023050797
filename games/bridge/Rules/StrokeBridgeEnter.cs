namespace StrokeBridge;

/// <summary>One cut drops just as much earth into a hole as a sheep needs to get over it.</summary>
public sealed class StrokeBridgeEnter : GameEntry<StrokeBridgeEnter>, IFTinyNet
{
    public static float bgmVolume = 1;

    /// <summary>What was drawn in the level before it was opened anew, so that one learns from it.</summary>
    private (int Level, bool IsSecond, Vector3 From, Vector3 To)? last;

    /// <summary>The second hole of a level is open, or comes next.</summary>
    private bool isSecond, goesOn;

    /// <summary>Seconds at the first hole.</summary>
    private float before;

    public override float Played => before + base.Played;

    protected override bool LeavingWins => true;

    protected override string[] AssetsOf(int level) => [$"divivezeri/strokebridge/prefab/levelcomponents/{level}{(isSecond ? "b" : "")}.prefab"];

    public override void Open(int levelId, GameLoader loader, GameMessager messager)
    {
        (isSecond, goesOn, before) = (goesOn, false, goesOn ? Played : 0);
        base.Open(levelId, loader, messager);
    }

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        var level = base.Begin(world, assets);
        level.Get<StrokeBridgeScene>()!.Init(levelId, LevelActions());
        if (last is { } line && line.Level == levelId && line.IsSecond == isSecond) level.GetBelow<DrawLine>()!.Recall(line.From, line.To);
        return level;
    }

    public void Remember(Vector3 from, Vector3 to) => last = (levelId, isSecond, from, to);

    protected override bool Restart(World world)
    {
        if (gameObj is not { IsDestroyed: false } level) return false;
        level.Get<StrokeBridgeScene>()!.Restart();
        return true;
    }

    public void Finish() => End(true);

    /// <summary>Another lamb waits behind the next hole.</summary>
    public void GoOn()
    {
        goesOn = true;
        GoToLevel(levelId);
    }
}
