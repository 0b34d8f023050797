/*
 * Offers a page that a script fills, and a player that checks two of its games from the stall to
 * the spoken verdict. For each visit the player presses the stall's Play, waits for the game to
 * run, ends it, and waits for the words that should follow.
 */
using Targets;

namespace Client.Gallery;

/// <summary>Three small games that a script opens by itself: content/Scripts/fair.lua.</summary>
internal sealed class FairPage : LuaPage
{
    public override string Name => "fair";

    public override string About => "three small games, opened and judged by a script";

    public override Tile Tile => new("Toy Fair", "ticket", "rose");

    public override IReadOnlyDictionary<string, Action<Stage>> Players { get; } = new Dictionary<string, Action<Stage>> { ["try"] = WinOneAndLeaveOne };

    private static void WinOneAndLeaveOne(Stage stage)
    {
        stage.Until(() => stage.World.Find("Stalls") != null, 60, "the stalls");
        stage.Seconds(1);
        // One game is won and the other closed early, so both ways out are tried, each with its
        // own answer.
        Visit("Carousel", TargetsEnter.Instance, game => game.Success(), "medal");
        Visit("Apple Rain", Catch.Instance, game => game.Close(), "Off already");

        void Visit(string stall, GameEntry game, Action<GameEntry> end, string said)
        {
            stage.Press($"Stalls/{stall}/Play");
            // The stalls must be gone as well: the next wait looks for "Stalls/Speech", and stalls
            // still standing could answer it too early.
            stage.Until(() => game.State() == GAME_STATE.PLAYING && stage.World.Find("Stalls") == null, 30, $"the game of {stall}");
            stage.Seconds(1);
            end(game);
            stage.Until(() => stage.World.Find("Stalls/Speech") is { } speech && speech.GetBelow<Text>()!.Content.Contains(said), 10,
                $"'{said}' after {stall}");
            stage.Seconds(1);
        }
    }
}
