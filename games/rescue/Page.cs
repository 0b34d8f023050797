/*
 * Describes the rescue game to the pages around it and supplies the strokes a GamePlayer draws to
 * win, to lose or to try the lazy way. The loss text and the crew both hang on the picture name of
 * the level now in the world, read afresh at each call. Winning takes its stroke from the level,
 * losing uses a fixed one, and the lazy way builds one around her position.
 */
using RescueLine;

namespace Client.Games;

public sealed class RescuePage : GamePage
{
    /// <summary>A post at the edge of the picture, of no use to anybody.</summary>
    public static readonly Vector2[] Idle = [new(4.16f, -1.18f), new(4.16f, 0.04f)];

    public override string Name => "rescue";

    public override string About => "one line falls down as a thing, and must save a tourist";

    public override Tile Tile => new("Tourist Trouble", "tourist", "green", "Draw");

    public override GameEntry Game => RescueLineEnter.Instance;

    public override int Levels => 13;

    public override float Farewell => 0.6f;

    public override string Cheer => "Click! One for the album.";

    /// <summary>
    /// The arms match the whole picture name, so a renamed picture falls through to "Bump!".
    /// </summary>
    public override LossText Loss => Danger switch
    {
        "bee" => new("Bzzz!", "Now her nose fills the picture.", "Leave no gap: bees find it."),
        "angry bomb" => new("Boom!", "A little overexposed.", "No line stops a blast. Keep the bomb far away."),
        "fish" => new("Splash!", "The fish photographs itself.", "A line can also catch somebody."),
        "cactus" => new("Ouch!", "She only wanted a close-up.", "A long line is a heavy one."),
        "doughnut" => new("Still hungry!", "The picnic has not arrived.", "Both must reach the blanket."),
        "fine tiger" => new("Roar!", "He wanted to be in the picture, too.", "Drop the line where the plank should tip."),
        "propeller" => new("Whoosh!", "Her hat arrived first.", "What leans on a post holds her."),
        "monkey" => new("Hee hee!", "He has a hundred pictures of himself.", "Lay it over him like a bell."),
        _ => new("Bump!", "The last picture is a little blurred.", "A line that stands on two feet stays."),
    };

    /// <summary>She, and what she has photographed.</summary>
    public override string[] Crew => ["tourist", Danger, "pencil"];

    /// <summary>
    /// Keeps what follows the last slash: "portraits/propeller" gives "propeller". Without a slash,
    /// -1 + 1 starts at 0 and keeps it all.
    /// </summary>
    private string Danger => Game.World is { IsClosed: false } game && game.Find<LevelBehaviour>() is { IsDestroyed: false, Picture.Name: var path }
        ? path[(path.LastIndexOf('/') + 1)..] : "bee";

    /// <summary>
    /// The outcome does not matter, since PlayerBehaviour only swaps models and stays the same
    /// component.
    /// </summary>
    public override Transform? FindHero(World game, bool isWon) => game.Find<PlayerBehaviour>()?.Transform;

    protected override void Win(GamePlayer player) => player.Draw(player.Find<LevelBehaviour>().Answer);

    protected override void Lose(GamePlayer player) => player.Draw(Idle);

    /// <summary>The arch of the first level, over her head.</summary>
    protected override void Lazy(GamePlayer player)
    {
        var her = player.Find<PlayerBehaviour>().Transform.Position.AsVector2();
        // Offsets from her, in drawing order from left foot to right: if she is at (2, 0), the top
        // is at (2, 2.2).
        player.Draw(new Vector2[] { new(-1.5f, -1.2f), new(-1.4f, 1), new(0, 2.2f), new(1.4f, 1), new(1.5f, -1.2f) }.Select(point => her + point));
    }
}
