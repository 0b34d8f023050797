/*
 * Presents the snake game on its page and can play it without a person. Win and Lose each look up
 * the level's Guide and hand Crawl a wish, the X where the head should be; Crawl turns that into
 * the strokes of a finger. Lazy just rests a finger. All three stop once the game state is no
 * longer Battle, so the battle has to run before they are of use.
 */
using SnakeRunner;

namespace Client.Games;

public sealed class SnakeRunPage : GamePage
{
    /// <summary>How far ahead one looks.</summary>
    private const float Ahead = 1.3f;

    /// <summary>Dots a second that a finger moves for each unit that the head is off its way, and at most.</summary>
    private const float Haste = 960, Quickest = 1560;

    public override string Name => "snakerun";

    public override string About => "crawl, grow, and wind round as many pillars as you can";

    public override Tile Tile => new("Long Story", "road snake head", "mint", "Run");

    public override GameEntry Game => SnakeRunnerEnter.Instance;

    public override int Levels => 10;

    public override string[] Crew => ["road snake head", "small snake head", "small snake head"];

    public override string Cheer => "All wound up!";

    /// <summary>
    /// The first arm that fits wins, so the order counts: giving up goes through Snake.TriggerDead
    /// too, and would read as Poof if IsDead were asked first. One missing bite, or no living
    /// level, ends in the last arm.
    /// </summary>
    public override LossText Loss => Game.World?.Find<LevelBehaviour>() switch
    {
        { IsDestroyed: false, HasFallen: true } => new("Whoops!", "Snakes can't fly.", "Slide early, and let go to stop."),
        { IsDestroyed: false, Player.HasGivenUp: true } => new("Bonk!", "Heads are no hammers.", "Slide round what is in the way."),
        { IsDestroyed: false, Player.Snake.IsDead: true } => new("Poof!", "Nothing is left but a tongue.", "Red gates and thorns make a snake shorter."),
        { IsDestroyed: false, IsMorning: true, Player.IsCrawling: true } => new("Good morning!", "The night was too short.", "Slide round what is in the way."),
        { IsDestroyed: false } level when level.Missing is > 1 and var missing =>
            new("Too short!", $"{missing} more bites, and the star was yours.", "Every berry is a piece of snake."),
        _ => new("So close!", "One more bite, and the star was yours.", "Every berry is a piece of snake."),
    };

    public override Transform? FindHero(World game, bool isWon) =>
        game.Find<LevelBehaviour>() is { IsDestroyed: false } level ? level.Player.Snake.HeadTrans : null;

    protected override void Win(GamePlayer player)
    {
        var guide = player.Find<Guide>();
        Crawl(player, place => guide.At(place.Z + Ahead));
    }

    /// <summary>Goes out of the way of everything good.</summary>
    protected override void Lose(GamePlayer player)
    {
        var guide = player.Find<Guide>();
        Crawl(player, place => guide.At(place.Z + Ahead) > 0 ? -2.3f : 2.3f);
    }

    /// <summary>Holds, and never slides.</summary>
    protected override void Lazy(GamePlayer player) =>
        player.Follow(() => new(360, 400), () => WorldManager.Instance!.CurGameState != GameDefine.EGameState.Battle, 150);

    /// <param name="wish">Where to be from side to side, asked in each frame.</param>
    private static void Crawl(GamePlayer player, Func<Vector3, float> wish)
    {
        var head = player.Find<PlayerBehaviour>().Transform;
        // Each round sets a fresh finger down midway between 40 and 680; it ends when the finger
        // leaves that range or a saw blocks the way, and 400 rounds bound the loop.
        for (var left = 400; left > 0 && IsOn(); left--)
        {
            player.Until(() => !IsBlocked(), 10, "a free way");
            var finger = new Vector2(360, 400);
            player.Follow(() =>
            {
                // The gap sets the finger's speed, not its place: 0.5 units off gives 480 dots a
                // second, and from 1.625 units on it stays at 1560. FrameTime makes that
                // independent of frame length.
                finger.X += Math.Clamp((wish(head.Position) - head.Position.X) * Haste, -Quickest, Quickest) * player.FrameTime;
                return finger;
            }, () => !IsOn() || finger.X is < 40 or > 680 || IsBlocked(), 60);
        }

        // A saw that is about to start: better wait.
        bool IsBlocked() => player.World.FindAll<Shuttle>().Any(saw => saw.Transform.Position.Z - head.Position.Z is > 1 and < 2.2f && saw.Free < 1.7f);

        static bool IsOn() => WorldManager.Instance!.CurGameState == GameDefine.EGameState.Battle;
    }
}
