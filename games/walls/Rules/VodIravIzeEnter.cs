namespace VodIravIze;

/// <summary>Draw walls of icing, and keep a hungry horde from the cake for six seconds.</summary>
public sealed class VodIravIzeEnter : GameEntry<VodIravIzeEnter>
{
    private const string Home = "divivezeri/vodiravize/prefab/levelcomponents/";

    public void Finish() => End(true);

    protected override bool LeavingWins => true;

    protected override string[] AssetsOf(int level) => [Home + "game.prefab", $"{Home}level{level}.prefab", Home + "player.prefab"];

    /// <summary>What all levels share holds the level, and that the one who guards the cake.</summary>
    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        var game = world.Instantiate((SceneObject)assets[0]);
        var actions = LevelActions();
        actions["Finish"] = Finish;
        game.Get<VodIravIzeLevelEnter>()!.Init(levelId, actions, (SceneObject)assets[1], (SceneObject)assets[2]);
        return game;
    }
}
