/*
 * Loads a rescue in two steps, because the table must be read before the name of the level's
 * template is known, then builds the game and starts the round.
 */
namespace RescueLine;

/// <summary>Saves somebody with one line, which falls down as a thing.</summary>
public sealed class RescueLineEnter : RoundsEntry<RescueLineEnter>
{
    protected override string[] AssetsOf(int level) => [GameDefine.DATA_LEVEL, GameDefine.PREFAB_GAME];

    protected override string[]? AssetsAfter(EngineObject[] first)
    {
        // The table must be registered before the next line asks for the row; the countdown reads
        // it again later.
        StaticPool.Register(new LevelStatic<LevelStaticItem>(((TextAsset)first[0]).Bytes));
        if (StaticPool.Get<LevelStatic<LevelStaticItem>>().GetByKey(levelId) is { } row) return [string.Format(GameDefine.PREFAB_LEVEL_FORMAT, row.LevelName)];
        Log.Error($"There is no rescue {levelId}.");
        return null;
    }

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        // What is dangerous only touches her where it is judged.
        world.Layers.SetTouch(13, 14, false);
        var game = world.Instantiate((SceneObject)assets[1]);
        var manager = game.GetBelow<WorldManager>()!;
        // The level has to hang below the manager first, as InitBattle looks for its
        // LevelBehaviour there.
        world.Instantiate((SceneObject)assets[2], Vector3.Zero, Quaternion.Identity, manager.Transform);
        manager.InitBattle(levelId);
        return game;
    }

    public override void Close()
    {
        StaticPool.Clear();
        base.Close();
    }
}
