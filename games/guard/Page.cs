/*
 * Describes the guard game to its page: texts, tile, entry and number of levels. Win and Lose draw
 * the solution and the mistake kept by the current level, while Lazy works out a line from the
 * character's place.
 */
using DiviveZeri.DoreVuDidJARO;

namespace Client.Games;

public sealed class GuardPage : GamePage
{
    public override string Name => "guard";

    public override string About => "one line must keep everything from a friend for three seconds";

    public override Tile Tile => new("Guard Line", "wooden shield", "green", "Draw");

    public override GameEntry Game => ShieldDrawEnter.Instance;

    /// <summary>
    /// Kept by hand in step with the twelve plans of GuardPlans.All.
    /// </summary>
    public override int Levels => 12;

    public override string Cheer => "The line holds!";

    public override LossText Loss => Game.World?.Find<Player>() is { IsHurtByLine: true }
        ? new("Ouch!", "The line itself fell on your friend.", "A line is as heavy as it is long. Let it stand on something.")
        : new("Ouch!", "Something got past your line.", "Whatever has a red sign attacks. Close all its ways.");

    /// <summary>The one who was protected, first.</summary>
    public override string[] Crew
    {
        get
        {
            // With the mayor saved the crew is mayor, girl, postman; with no character left it is
            // girl, postman, clown.
            var saved = Game.World is { IsClosed: false } game && game.Find<Player>() is { IsDestroyed: false } hero ? hero.ani!.Object.Name : "girl";
            return [saved, .. new[] { "girl", "postman", "clown" }.Where(friend => friend != saved).Take(2)];
        }
    }

    public override Transform? FindHero(World game, bool isWon) => isWon ? game.Find<Player>()?.Transform : null;

    protected override void Win(GamePlayer player) => player.Draw(player.Find<SaveQuibLevel>().solution);

    protected override void Lose(GamePlayer player) => player.Draw(player.Find<SaveQuibLevel>().mistake);

    /// <summary>A roof over his head, whatever comes.</summary>
    protected override void Lazy(GamePlayer player)
    {
        var head = player.Find<Player>().Transform.Position;
        // Position is his middle. The roof is up to 5.2 wide, cut off at 3.9 on both sides: at 2.6
        // it goes from 0 to 3.9.
        player.Draw([new(MathF.Max(head.X - 2.6f, -3.9f), head.Y + 3), new(MathF.Min(head.X + 2.6f, 3.9f), head.Y + 3)]);
    }
}
