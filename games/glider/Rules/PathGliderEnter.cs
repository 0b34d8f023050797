namespace PathGlider;

/// <summary>Draw where a handle flies; an acrobat hangs below it, lower than one thinks.</summary>
public sealed class PathGliderEnter : RoundsEntry<PathGliderEnter>
{
    protected override string[] AssetsOf(int level) => [GameDefine.PREFAB_GAME, string.Format(GameDefine.PREFAB_LEVEL, level)];

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        // His world is his own, so nothing of it has to be put back.
        foreach (var layer in new[] { GameDefine.LAYER_ROLE, GameDefine.LAYER_HANDLE }) world.Layers.SetTouch(GameDefine.LAYER_ROLE, layer, false);
        var game = base.Begin(world, assets);
        world.Instantiate((SceneObject)assets[1], Vector3.Zero, Quaternion.Identity, game.Transform.Find("World"));
        game.GetBelow<WorldManager>()!.InitBattle(levelId);
        return game;
    }
}
