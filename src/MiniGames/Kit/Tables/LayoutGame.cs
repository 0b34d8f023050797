namespace Kit;

/// <summary>The controller of a level that builds itself from a layout, on the root of its game.</summary>
public interface ILayoutLevel
{
    /// <summary>All of it has come.</summary>
    bool IsBuilt { get; }

    void StartLoad(int levelId);

    /// <summary>Everything back to its place.</summary>
    void GameReSet();

    /// <summary>It is lost, and nobody has to be told.</summary>
    void GameFail() { }
}

/// <summary>A game whose root comes first, and then the pieces of the level. It begins again as it stands there, without loading anything.</summary>
public abstract class LayoutGame<TSelf, TLevel> : GameEntry<TSelf> where TSelf : LayoutGame<TSelf, TLevel>, new() where TLevel : Component, ILayoutLevel
{
    /// <summary>The level that is played.</summary>
    public TLevel? curLevelEnter { get; private set; }

    /// <summary>The root of the game.</summary>
    protected abstract string Root { get; }

    protected override bool LoadsMore => true;

    protected sealed override object[] ResultOf(bool won) => [won, won ? 100 : 51];

    protected sealed override string[] AssetsOf(int level) => [Root];

    /// <summary>Which layers pass through each other; called in the game's own world.</summary>
    protected abstract void Separate(Layers layers);

    protected sealed override SceneObject Begin(World world, EngineObject[] assets)
    {
        Separate(world.Layers);
        world.Drawing.IsHidden = true;
        var root = base.Begin(world, assets);
        curLevelEnter = root.Get<TLevel>()!;
        curLevelEnter.StartLoad(levelId);
        return root;
    }

    protected sealed override bool Restart(World world)
    {
        if (curLevelEnter is not { IsDestroyed: false, IsBuilt: true } level) return false;
        level.GameReSet();
        return true;
    }

    protected sealed override void OnEnd(bool won)
    {
        if (!won && curLevelEnter is { IsDestroyed: false, IsBuilt: true } level) level.GameFail();
    }

    public sealed override void Close()
    {
        curLevelEnter = null;
        base.Close();
    }
}
