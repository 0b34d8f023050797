/*
 * Describes the teaser game and plays it through to a win or a loss. The number of levels is the
 * length of TeaserPlayer.Solutions, so a question added there becomes a level here. Win and Lose
 * both hand the current level to a new TeaserPlayer, and then see the game to its end.
 */
using KeshPuzzlewick.Scripts.KESH;

namespace Client.Games;

internal sealed class TeaserPage : GamePage
{
    public override string Name => "teaser";

    public override string About => "questions that are not what they seem";

    public override Tile Tile => new("Think Twice", "owl", "ice", "Think");

    public override GameEntry Game => PuzzlewickEnter.Instance;

    public override int Levels => TeaserPlayer.Solutions.Count;

    public override float Farewell => 0.3f;

    public override string[] Crew => ["professor", "owl", "rabbit"];

    public override bool HasOwnResult => true;

    public override LossText Loss => new("So close!", "The answer is still there.", "Press the bulb for a little hint.");

    public override Dictionary<PictureRule, string> Excuses => new() { [PictureRule.LargeHero] = "Every question has things of its own." };

    /// <summary>Each of its screens has one, and in the lists it leads to the menu.</summary>
    public override bool HasWayBack => true;

    protected override void Win(GamePlayer player)
    {
        new TeaserPlayer(player).Solve(Game.levelId);
        // The result's button comes some time after the answer, so it is awaited before it is
        // pressed.
        player.Until(() => player.World.Find("Btn_Com") != null, 12, "the result");
        player.Seconds(0.6f);
        player.Press("Btn_Com");
    }

    /// <summary>Tries what one tries first, and gives up.</summary>
    protected override void Lose(GamePlayer player)
    {
        new TeaserPlayer(player).Stumble(Game.levelId);
        player.Seconds(2);
        // The loss is called here and does not depend on what the wrong try did.
        Game.Fail();
    }
}
