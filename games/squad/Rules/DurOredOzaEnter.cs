namespace DurOredOza;

/// <summary>A swarm with honey guns runs to a castle, through cubes that say how much they take.</summary>
public sealed class DurOredOzaEnter : GameEntry<DurOredOzaEnter>
{
    private const string Home = "divivezeri/duroredoza/prefab/levelcomponents/";

    /// <summary>What the buttons of a level can ask for, by name.</summary>
    public Dictionary<string, Action> btnLables { get; private set; } = [];

    public void Finish() => End(true);

    protected override string[] AssetsOf(int level) => [Home + "games.prefab", $"{Home}{level}.prefab"];

    /// <summary>What all levels share holds the level.</summary>
    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        // Another finger would pull the swarm to itself.
        world.Input.IsMultiTouch = false;
        var game = world.Instantiate((SceneObject)assets[0]);
        btnLables = LevelActions();
        btnLables["NextLevel"] = () => GoToLevel(levelId + 1);
        btnLables["Finish"] = Finish;
        game.Get<DurOredOzaLevelEnter>()!.Init(levelId, btnLables, (SceneObject)assets[1]);
        return game;
    }
}
