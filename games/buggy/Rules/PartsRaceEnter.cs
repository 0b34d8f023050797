namespace PartsRace;

/// <summary>Two race along a winding road, and build their vehicles out of what lies on it.</summary>
public sealed class PartsRaceEnter : Singleton<PartsRaceEnter>, IFTinyNet
{
    internal const string Folder = "divivezeri/partsrace/prefab/";

    public int Level => levelId;

    /// <summary>It plays when the manager has what it asks for by itself.</summary>
    protected override bool LoadsMore => true;

    private static GameManager? Manager => GameManager.Instance is var manager && manager != null ? manager : null;

    protected override string[] AssetsOf(int level) =>
        [$"{Folder}elements/airunner.prefab", $"{Folder}elements/runner.prefab", $"{Folder}levels/level{level}.prefab", $"{Folder}elements/game.prefab"];

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        NetGetter?.Invoke(gameType, static _ => { });
        var game = world.Instantiate((SceneObject)assets[^1]);
        game.Get<GameManager>()!.OnInit();
        return game;
    }

    public void AllResourceLoadComplete() => SetStatePlaying();

    /// <summary>All who live in the race hear of it too, once.</summary>
    protected override void End(bool won)
    {
        var isFirst = !isEnd && CanEnd;
        var world = World;
        if (isFirst && !won) Tell(manager => manager.Fail());
        base.End(won);
        if (isFirst && won) Tell(manager => manager.Success());

        void Tell(Action<GameManager> how)
        {
            if (world is null) return;
            using var _ = world.Use();
            if (Manager is var manager && manager != null) how(manager);
        }
    }
}

public abstract class Singleton<T> : GameEntry<T> where T : Singleton<T>, new();

/// <summary>Brings assets while a race is on.</summary>
public sealed class ResMgr
{
    public static ResMgr Instance { get; } = new();

    /// <param name="callback">Gets null when there is no such thing.</param>
    public void LoadAsync<T>(string path, Action<T?> callback) where T : EngineObject =>
        PartsRaceEnter.Instance.Session.Load(path, asset => callback(asset as T));
}
