using Client.Games;
using KeshPuzzlewick.Scripts.KESH;

namespace Tests.Games;

[Collection("client")]
public class TeaserTests
{
    public static TheoryData<int> Questions => [.. Enumerable.Range(1, TeaserPlayer.Solutions.Count)];

    /// <summary>What one tries first leaves the question open, and it can still be answered.</summary>
    [Theory, MemberData(nameof(Questions))]
    public void AQuestionIsSolvedByItsAnswerOnly(int level)
    {
        using var game = new Opening(level);
        game.Person.Stumble(level);
        game.Stage.Seconds(7);
        Assert.Null(game.World.Find("Btn_Com"));
        game.Person.Solve(level);
        game.Stage.Until(() => game.World.Find("Btn_Com") != null, 10, $"the end of question {level}");
    }

    /// <summary>A game that a person plays.</summary>
    private sealed class Opening : IDisposable
    {
        public Opening(int level)
        {
            var host = new World();
            host.Device.Worlds.Add(host);
            Stage = new(host, () => host.Device.Worlds.Step(Stage.FrameTime));
            var page = GamePage.Games.First(page => page.Name == "teaser");
            using (host.Use()) page.Build(host, level);
            Stage.Until(() => page.Game.State() == Kesh.GAME_STATE.PLAYING, 30, "the question");
            Stage.Frames(10);
            Player = new(Stage, page.Game);
            Person = new(Player);
        }

        public Stage Stage { get; }

        public GamePlayer Player { get; }

        public TeaserPlayer Person { get; }

        public World World => Player.World;

        public void Dispose()
        {
            PuzzlewickEnter.Instance.Close();
            Stage.Dispose();
        }
    }
}
