using BriskHuoChaiRen.Script;
using Client.Games;

namespace Tests.Games;

[Collection("client")]
public class MatchstickTests
{
    private static GamePage Page => GamePage.Games.First(page => page.Name == "matchstick");

    public static TheoryData<int> Levels => [.. Enumerable.Range(1, Page.Levels)];

    /// <summary>A good line helps, a dot does not.</summary>
    [Theory, MemberData(nameof(Levels))]
    public void OneLineDecides(int level)
    {
        foreach (var play in Page.Players.Values)
        {
            var world = new World();
            world.Device.Worlds.Add(world);
            using var stage = new Stage(world, () => world.Device.Worlds.Step(Stage.FrameTime));
            using (world.Use()) Page.Build(world, level);
            try
            {
                // It throws when the game ends the other way.
                play(stage);
            }
            finally
            {
                Page.Game.Close();
            }
        }
    }
}
