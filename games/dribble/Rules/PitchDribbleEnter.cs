/*
 * Builds a round: layer rules and gravity first, then the game prefab, then the level below its
 * manager, where InitBattle looks for it.
 */
namespace PitchDribble;

/// <summary>Lead a ball past everybody who wants it, into the goal.</summary>
public sealed class PitchDribbleEnter : RoundsEntry<PitchDribbleEnter>
{
    protected override string[] AssetsOf(int level) => [GameDefine.PREFAB_GAME, string.Format(GameDefine.PREFAB_LEVEL_FORMAT, level)];

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        // A ball on its usual layer ignores hole walls and floors; one on LAYER_BALLINHOLE ignores
        // the ground, so it can drop through.
        foreach (var (a, b) in new[]
        {
            (GameDefine.LAYER_BALL, GameDefine.LAYER_HOLE), (GameDefine.LAYER_BALL, GameDefine.LAYER_HOLEGROUND),
            (GameDefine.LAYER_BALLINHOLE, GameDefine.LAYER_GROUND),
        }) world.Layers.SetTouch(a, b, false);
        world.Physics3D.Gravity = new(0, -20, 0);
        var game = world.Instantiate((SceneObject)assets[0]);
        var manager = game.GetBelow<WorldManager>()!;
        world.Instantiate((SceneObject)assets[1], Vector3.Zero, Quaternion.Identity, manager.Transform);
        manager.InitBattle(levelId);
        return game;
    }
}
