namespace PartsRace;

/// <summary>Two race along a winding road, and build their vehicles out of what lies on it.</summary>
public sealed class PartsRaceEnter : Singleton<PartsRaceEnter>, IFTinyNet
{
    internal const string Folder = "divivezeri/partsrace/prefab/";

    public int Level => levelId;

    /// <summary>It plays when the manager has what it asks for by itself.</summary>
    protected override bool LoadsMore => true;

    public override void Open(int levelId, GameLoader loader, GameMessager messager)
    {
        ReadRecord(static _ => { });
        base.Open(levelId, loader, messager);
    }

    protected override string[] AssetsOf(int level) =>
        [$"{Folder}elements/airunner.prefab", $"{Folder}elements/runner.prefab", $"{Folder}levels/level{level}.prefab", $"{Folder}elements/game.prefab"];

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        var game = world.Instantiate((SceneObject)assets[^1]);
        game.Get<GameManager>()!.OnInit();
        return game;
    }

    public void AllResourceLoadComplete() => SetStatePlaying();

    /// <summary>Whoever has not started yet need not wait for the same road again.</summary>
    protected override bool Restart(World world)
    {
        if (GameManager.Instance is not { State: GameState.Idle } manager) return false;
        manager.ShowGuide();
        manager.Intro.OnReset();
        return true;
    }

    /// <summary>All who live in the race hear of it too.</summary>
    protected override void OnEnd(bool won)
    {
        if (GameManager.Instance is not { IsDestroyed: false } manager) return;
        if (won) manager.Success();
        else manager.Fail();
    }
}

public abstract class Singleton<T> : GameEntry<T> where T : Singleton<T>, new();

/// <summary>Brings assets while a race is on.</summary>
public sealed class ResMgr
{
    public static ResMgr Instance { get; } = new();

    /// <param name="callback">Gets null when there is no such thing.</param>
    public void LoadAsync<T>(string path, Action<T?>? callback) where T : EngineObject =>
        PartsRaceEnter.Instance.Session.Load(path, asset => callback?.Invoke(asset as T));
}
