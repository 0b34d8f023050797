/*
 * Shows one sample scene, picked by level from the list of assets, which must not be empty; levels
 * outside the list take its first or last scene.
 */
namespace Client.Gallery;

/// <summary>The sample scenes of content/, one a level.</summary>
internal sealed class ScenesPage : Page
{
    public override string Name => "scenes";

    public override string About => "small scenes to start from, one a level";

    public override Tile Tile => new("Dioramas", "windmill", "green");

    public override void Build(World world, int level)
    {
        var scenes = world.Assets.List("scenes/");
        world.Instantiate(world.Assets.Get<SceneObject>(scenes[Math.Clamp(level, 1, scenes.Count) - 1]));
    }
}
