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
    public void OneLineDecides(int level) => Page.LetAllPlay(level);
}
