namespace RocketRound;

/// <summary>Three rockets for all bandits of the canyon.</summary>
public sealed class RocketRoundEnter : GameEntry<RocketRoundEnter>
{
    protected override string[] AssetsOf(int level) => [$"divivezeri/rocketround/prefab/level/{level}.prefab"];

    /// <summary>The level hangs below an object that has its number for a name.</summary>
    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        // Hats hurt nobody, and whoever flies does not fall on the shooter.
        foreach (var (a, b) in new[] { (Layer.Dropped, Layer.Hat), (Layer.Hat, Layer.Shooter), (Layer.Hat, Layer.Enemy), (Layer.Hat, Layer.Rocket),
            (Layer.Fallen, Layer.Shooter) })
            _ = new CollisionItem(a, b, true);
        var root = world.Create($"{levelId}");
        world.Instantiate((SceneObject)assets[0], root.Transform);
        return root;
    }

    /// <summary>The level is won.</summary>
    public void Finish() => Success();
}
