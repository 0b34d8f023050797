/*
 * Presents the matchstick game to its host: the texts, the number of levels and the ways a test
 * player can act. Loser and Loss get their answer from Man, which looks the figure up again on
 * each call, so they follow what the running level has done to him. Win draws the answer stored in
 * the level, Lazy builds a hut from the man's position, and Lose presses a single point.
 */
using BriskHuoChaiRen.Script;
using BriskHuoChaiRen.Script.Collision;
using BriskHuoChaiRen.Script.Level;

namespace Client.Games;

internal sealed class MatchstickPage : GamePage
{
    public override string Name => "matchstick";

    public override string About => "draw one line that saves a matchstick man";

    public override Tile Tile => new("Matchstick", "match lad", "rose", "Draw");

    public override GameEntry Game => keshBriskHuoChaiRenEnter.Instance;

    public override int Levels => 8;

    public override string[] Crew => ["match lad", "match lad", "match lad"];

    public override string Loser => Man is { IsDestroyed: false, overed: false } ? "match lad" : "burnt match lad";

    public override float QuickWin => 15;

    public override float Farewell => 1.2f;

    public override string Cheer => "Not even warm!";

    /// <summary>
    /// The arms are tried in order. A man not yet overed lost to the clock, so IsByLine matters
    /// only once something has touched him. Null, as when the world is closed, falls to the last
    /// arm.
    /// </summary>
    public override LossText Loss => Man switch
    {
        { IsDestroyed: false, overed: false } =>
            new("Too late!", Game.levelId == 7 ? "The ember did not come to its bucket." : "He did not come home in time.", "Leave no edge in the way."),
        { IsDestroyed: false, IsByLine: true } => new("Ouch!", "Your own line fell on him.", "A line that rests on something stays where it is."),
        _ => new("Ouch, hot!", "The line did not help him in time.", "A line that rests on something stays where it is."),
    };

    /// <summary>
    /// Of the pieces that end a level, the man is the one whose touch means a loss; goals have
    /// isOverOrNext false.
    /// </summary>
    private CollisionToEnd? Man =>
        Game.World is { IsClosed: false } game ? game.FindAll<CollisionToEnd>(true).FirstOrDefault(static one => one.isOverOrNext) : null;

    public override Transform? FindHero(World game, bool isWon) => game.Find("Matchstick man") is var man && man != null ? man.Transform : null;

    protected override void Win(GamePlayer player) => player.Draw(player.Find<Level>().Answer);

    /// <summary>Always a hut over him.</summary>
    protected override void Lazy(GamePlayer player)
    {
        var man = player.Find("Matchstick man").Position.AsVector2();
        player.Draw([man + new Vector2(-0.9f, -0.5f), man + new Vector2(-0.85f, 1), man + new Vector2(0, 1.35f), man + new Vector2(0.85f, 1),
            man + new Vector2(0.9f, -0.5f)]);
    }

    /// <summary>A mere dot.</summary>
    protected override void Lose(GamePlayer player) => player.Press(new Vector2(40, 600));
}
