/*
 * Presents the circus game to the site and plays it by itself to win, to lose or to do the least.
 * Win, Lose and Lazy differ only in the line they hand to Draw, which waits for the level, drags
 * along the points and gives the rope time to be pulled in. The texts, the stars and the hero are
 * read from the running world. Lines follows the order of Ring.All, with one solution for each
 * ring.
 */
using RoruzizaDeduruz;

namespace Client.Games;

internal sealed class SeparatePage : GamePage
{
    /// <summary>A line that keeps them apart in each ring, from winch to winch.</summary>
    private static readonly string[] Lines =
    [
        "-3,0 3,0",
        "-3,0 -1,0 -1,-0.5 -0.5,-0.5 -0.5,-1 0.5,-1 0.5,-1.5 1.5,-1.5 1.5,-1 2,-1 3,0",
        "-3,0 -3,1 -2.5,1 -2.5,1.5 -2,1.5 -2,2 -1,2 -1,1 -0.5,1 -1,0.5 -1,0 -1.5,0 -1.5,-0.5 -2,-0.5 -2,-1.5 -2.5,-1.5 -2.5,-2 -2,-2 -2,-3 -1,-3 -1,-2 0,-2 0,-1 0.5,-1 0.5,-0.5 1,-0.5 1,0 3,0",
        "-3,0 -0.5,-2.5 0,-2.5 0,-3 1,-3 1,-3.5 2,-3.5 2,-3 2.5,-3 2.5,-2.5 3,-2.5 3,-1.5 2.5,-1.5 2.5,-0.5 2,-0.5 2,0.5 1.5,0.5 1.5,1.5 1,1.5 1,2.5 1.5,2.5 1.5,3 2,3 2.5,2.5 2.5,2 3,2 3,0",
        "-3,0 -2,1 -1.5,1 -1.5,1.5 -0.5,1.5 -0.5,2 0,2 1,1 1.5,1 1.5,0.5 2.5,0.5 2.5,0 3,0",
        "-3,0 -3,2 -2.5,2 -2.5,2.5 -2,2.5 -2,3 -1,3 -1,2 -0.5,2 -1,1.5 -1,1 -1.5,1 -1.5,0.5 -2,0.5 -2,0 -1.5,-0.5 -1,-0.5 -1,-1 1,-1 1,-0.5 2.5,-0.5 2.5,0 3,0",
        "-3,0 -3,1 -2.5,1 -2.5,1.5 -2,1.5 -1.5,1 -1,1 -1,0 -0.5,0 0,-0.5 0,0 0.5,0 0.5,0.5 1,0.5 1,1 1.5,1 1.5,1.5 2,1.5 2.5,1 2.5,0.5 3,0.5 3,0",
        "-3,0 -2,0 -1.5,-0.5 -1.5,-1 -1,-1 -1,-2 0,-3 1,-2 0,-1 0,-0.5 -0.5,-0.5 -0.5,0.5 -1,0.5 -1,1.5 -0.5,1.5 -0.5,2 0,2 1,1 1.5,1 1.5,0.5 2.5,0.5 2.5,0 3,0",
        "-3,0 -2,0 0,-2 1,-1 0,0 0,0.5 -0.5,0.5 -0.5,1.5 -1,1.5 -1,2.5 -0.5,2.5 -0.5,3 0,3 3,0",
        "-3,0 -2.6,0.9 -1.5,0.6 -1.6,-0.4 -1.2,-1.2 -0.4,-1.3 0,-0.6 0.2,0.3 1,0.5 2,0.9 2.6,0.9 3,0",
        "-3,0 -2,0 -1,-1 -1.5,-1.5 -2,-1.5 -2,-2 -2.5,-2 -2.5,-2.5 -3,-2.5 -3,-3 -2,-4 -0.5,-2.5 -0.5,-2 0,-2 0,-1 1,-1 1,0 0,0 0,1 -0.5,1 -0.5,1.5 -1,1.5 -1,2.5 -0.5,2.5 -0.5,3 0,3 3,0",
    ];

    /// <summary>
    /// Looked up anew at each use, so it follows a restart. It may only be used once a level has
    /// been entered.
    /// </summary>
    private static LevelEnter Level => RoruzizaDeduruzEnter.Instance.curLevelEnter!;

    public override string Name => "separate";

    public override string About => "one drawn line becomes the rope between wild and tame";

    public override Tile Tile => new("Circus Rope", "lion", "orange", "Draw");

    public override GameEntry Game => RoruzizaDeduruzEnter.Instance;

    /// <summary>
    /// Counted from the solutions, so a ring without a line would not be offered.
    /// </summary>
    public override int Levels => Lines.Length;

    public override string Cheer => "Applause!";

    /// <summary>
    /// Being tied up has its own text; in other cases, also when there is no world or no line to
    /// ask, the second one is given.
    /// </summary>
    public override LossText Loss => Game.World is { } ring && ring.Find<DrawColliderLine>() is { HasTied: true }
        ? new("What a parcel!", "Somebody was tied up in the rope.", "Leave some room round everybody: the rope is drawn tight.")
        : new("What a show!", "Wild and tame were not kept apart.", "All red rings on one side of the rope, all blue ones on the other.");

    /// <summary>Those of the level: two who were kept apart, or not, and one from whom. Where all tame ones are alike, a clown who held the rope.</summary>
    public override string[] Crew
    {
        // Without an open world it falls back on a fixed three. Otherwise like names are first
        // made one: with only penguins among the tame, the second place goes to the clown.
        get
        {
            if (Game.World is not { IsClosed: false } game) return ["penguin", "clown", "lion"];
            var tame = game.FindAll<DefenseAnimal>().Select(animal => animal.Figure.Name).Distinct().ToArray();
            var wild = game.FindAll<AttackAnimal>().Select(animal => animal.Figure.Name);
            return [tame.FirstOrDefault("penguin"), tame.Skip(1).FirstOrDefault("clown"), wild.FirstOrDefault("lion")];
        }
    }

    /// <summary>By the rope that was left.</summary>
    public override int CountStars(float seconds) => Level.Thrift switch { > 0.2f => 3, > 0.08f => 2, _ => 1 };

    /// <summary>Whoever is safe, or whoever is full.</summary>
    public override Transform? FindHero(World game, bool isWon)
    {
        // After a loss only a wild animal that is not dead will do; if there is none, there is no
        // hero and null is returned.
        BaseAnimal? hero = isWon ? game.Find<DefenseAnimal>() : game.FindAll<AttackAnimal>().FirstOrDefault(wild => !wild.isDead);
        return hero == null ? null : hero.Figure;
    }

    /// <summary>The wild ones don't mind.</summary>
    public override bool IsHeroGlad(bool isWon) => true;

    /// <summary>
    /// Levels count from 1, the array from 0.
    /// </summary>
    protected override void Win(GamePlayer player) => Draw(player, [.. Lines[Game.levelId - 1].Split(' ').Select(Read)]);

    /// <summary>Below everybody.</summary>
    protected override void Lose(GamePlayer player) => Draw(player, new(-2.7f, 0), new(-2.3f, -3.9f), new(2.3f, -3.9f), new(2.7f, 0));

    /// <summary>Straight across.</summary>
    protected override void Lazy(GamePlayer player) => Draw(player, new(-2.7f, 0), new(2.7f, 0));

    /// <summary>
    /// The second number is y as in the layouts, upwards on the screen; Draw turns it into z.
    /// </summary>
    private static Vector2 Read(string point) => new(float.Parse(point.Split(',')[0]), float.Parse(point.Split(',')[1]));

    /// <summary>
    /// Shared by the three ways of playing; the points are in the layout's units.
    /// </summary>
    private static void Draw(GamePlayer player, params Vector2[] line)
    {
        // A stroke drawn while the level still loads would be lost, so this comes first.
        player.Until(() => !Level.isLoading);
        player.Seconds(0.3f);
        // The solutions start at the winches themselves, at 3; the clamp brings such a point in to
        // 2.75, so -3,0 becomes (-2.75, 0.09, 0). The height is that of the pen's plane, or the
        // tilted camera would shift the stroke.
        player.Drag(1.6f, [.. line.Select(point => player.PointOf(new Vector3(Math.Clamp(point.X, -2.75f, 2.75f), 0.09f, point.Y)))]);
        // Time for the rope to be wound in and the outcome to show.
        player.Seconds(6);
    }
}
