/*
 * Presents the jelly game to its host and plays it by script, to a win or in two careless ways.
 * Win follows the entry of Fillings for the current level, while Lazy and Lose go through DropAll,
 * which takes the pieces as it finds them. Both ways end in Drop, which works the tray as a player
 * would: turn first, then drag, then wait. The slots are found by name, so the scene must call
 * them "Slot 1", "Slot 2" and so on.
 */
using DorivUdud;

namespace Client.Games;

internal sealed class JellyPage : GamePage
{
    /// <summary>How each glass is filled: a slot of the tray, how often its piece is turned, and where it is dropped.</summary>
    private static readonly string[] Fillings =
    [
        "1 0 0, 2 0 0", "1 2 0", "1 0 0, 2 0 0", "2 0 -0.7, 1 0 1.7",
        "1 1 0, 2 1 0", "1 0 -1.2, 2 0 1.2", "2 0 0, 1 0 0", "1 0 -1.2, 2 0 0.6",
        "1 0 -0.7, 2 2 0.7", "1 0 -1.8, 2 0 1.2", "1 0 0, 2 2 0", "1 0 -0.2, 2 2 0.2",
        "1 0 -0.7, 2 2 0.7", "1 0 -0.6, 2 1 1.7", "2 0 -1.8, 1 0 0.7, 3 2 1.8", "2 1 1.8, 4 1 0.7, 3 0 -1.3, 1 3 -1.2",
        "1 0 -1.7, 2 0 0", "2 0 0, 1 0 0", "1 0 -2.2, 2 0 -2.2, 3 0 -2", "1 0 -1.8, 2 0 0",
        "3 1 0.2, 1 1 1.6, 2 0 -1.2", "2 0 -1.2, 3 0 1.2, 1 2 0", "1 0 -1.6, 2 0 1.2", "3 0 -1.2, 1 0 1.3, 2 0 -0.9",
        "2 1 1.7, 3 0 0, 1 0 -0.7", "1 1 1.7, 2 0 0.2, 3 0 0.2, 4 0 -1.5", "1 0 0.2, 2 1 -0.7", "1 2 0, 2 0 -2.2, 3 0 2.2",
        "2 0 0, 1 0 0", "1 0 1.6, 2 0 -0.6", "1 2 0, 2 0 0, 3 0 0", "3 0 1.9, 1 0 -0.8, 2 2 0.25",
        "2 0 -1.4, 1 0 1.4", "1 0 0, 2 0 -1.5", "2 0 -1, 3 0 1, 1 0 0.6", "1 0 -1.5, 2 0 -1.2",
        "1 0 -0.8, 2 0 -0.3, 3 0 1.4", "1 2 0, 3 0 0, 2 2 0", "2 0 1.2, 1 0 -1, 3 0 -2.2", "1 2 -0.85, 2 0 1.8, 3 0 1.8",
        "3 0 -2.3, 2 0 1.2, 1 2 -1.05", "1 0 0, 2 2 0", "4 0 -0.8, 1 1 1.2, 2 1 -1.7, 3 0 -1.3", "3 0 1.2, 1 0 0, 2 1 -0.7, 4 0 1.2",
        "1 0 -0.7, 3 0 1.6, 2 0 -1.2", "2 0 0.7, 3 1 -1.2, 1 0 1.2", "1 0 -1.6, 2 0 -0.8", "1 2 2, 2 1 2, 3 1 -2, 4 0 -0.8",
    ];

    public override string Name => "jelly";

    public override string About => "drop jellies into a glass and stay below the line";

    public override Tile Tile => new("Jelly Drop", "jelly cube", "violet", "Think");

    public override GameEntry Game => DorivUdudEnter.Instance;

    /// <summary>
    /// One entry of Fillings stands for one level, so a level without an entry is not counted.
    /// </summary>
    public override int Levels => Fillings.Length;

    /// <summary>The fireworks were seen before.</summary>
    public override float Farewell => 0.9f;

    public override string[] Crew => [DorivUdudEnter.CookOf(Game.levelId), "strawberry", "cupcake"];

    /// <summary>For two or three pieces; more take longer.</summary>
    public override float QuickWin => 25;

    public override string Cheer => "Dessert is served!";

    public override LossText Loss => new("Wobble!", "One jelly pokes out over the line.", "Turn one, or begin with another.");

    /// <summary>A glass that is filled well, or a cook who is sorry.</summary>
    public override Transform? FindHero(World game, bool isWon) => game.Find(isWon ? "Glass" : "Cook") is { } hero ? hero.Transform : null;

    protected override void Win(GamePlayer player)
    {
        // Levels count from 1, the array from 0. Level 4 reads "2 0 -0.7, 1 0 1.7": the piece in
        // slot 2 goes first, unturned, to -0.7, then the one in slot 1 to 1.7.
        foreach (var move in Fillings[Game.levelId - 1].Split(", "))
        {
            var numbers = move.Split(' ');
            Drop(player, $"Slot {numbers[0]}", int.Parse(numbers[1]), float.Parse(numbers[2]));
        }
    }

    /// <summary>Drops all as they lie, one upon the other.</summary>
    protected override void Lazy(GamePlayer player) => DropAll(player, _ => 0);

    /// <summary>Makes towers of them.</summary>
    protected override void Lose(GamePlayer player) => DropAll(player, piece => piece.Size.X > piece.Size.Y ? 1 : 0);

    private static void DropAll(GamePlayer player, Func<JellyDrag, int> turns)
    {
        // The number is read once, before the first drop, because interactionObjCount itself falls
        // as pieces leave the tray.
        for (var count = DorivUdudManager.Instance!.interactionObjCount; count > 0; count--)
        {
            // Searched anew in each round, since the drop before has changed what lies in the
            // tray.
            var piece = player.World.FindAll<JellyDrag>().First(piece => piece.isCanRotate);
            Drop(player, piece.Object.Parent!.Name, turns(piece), 0);
        }
    }

    private static void Drop(GamePlayer player, string slot, int turns, float x)
    {
        // Turning comes before the drag, as the button belongs to the slot; each turn gets 0.4
        // seconds before the next press.
        for (; turns > 0; turns--)
        {
            player.Press(slot + "/Turn");
            player.Seconds(0.4f);
        }

        player.Drag(player.Find(slot)[0], new Vector3(x, 2, 0), 0.6f);
        player.Seconds(1.5f);
    }
}
