/*
 * Plays the towns of the thief puzzle by itself and describes them to the pages around it. A win
 * follows the town's scripted moves from Traps, then lets Hunt rate the moves that are left. A
 * loss may start with scripted mistakes and then keeps the officers far from the thief. Follow and
 * Run both carry out their choices as drags through Move, and stop once GameManager reports the
 * game over.
 */
using DuZhuTa;

namespace Client.Games;

internal sealed class PolicePage : GamePage
{
    /// <summary>Where officers go, in each town. If the thief turns another way then, the last one runs after him.</summary>
    private static readonly string[] Traps =
    [
        "A1-B1 B1-C1 C1-C2", "B3-B2 C2-C1", "C1-B1 B2-C2", "C2-C1 A3-B3 B3-A3", "C3-B3 C1-C2 C2-B2 B2-A2", "C2-C1 C1-B1 A3-B2 B2-A2",
        "A3-B3 B3-B4 C3-B3 B3-A3", "B3-B2", "B4-A4 A4-A3 A3-A2 A2-B2 B2-C2", "C1-B1 C2-B2 B2-A2", "C1-C2",
        "C3-B2 B2-A2 B5-B4 B4-B3 A2-B2 B3-B4 B4-B3", "C2-B2 B2-A3 A3-B3 B3-C3 A4-A3 A3-B2", "A5-B5 B5-C5 C2-C3 C5-C4",
        "A1-B1 B4-B3 B3-C3 C3-C2 C2-B2 B2-A2",
    ];

    /// <summary>Mistakes in towns where it is not enough to run away.</summary>
    private static readonly Dictionary<int, string> Mistakes = new()
    {
        [1] = "A1-B1 B1-C1 A2-A1 C1-C2 C2-C1 C1-C2 C2-C1",
        [3] = "B2-B1 C1-C2 C2-C1 C1-C2 C2-C1 C1-C2 C2-C1 C1-C2",
        [4] = "A3-B3",
        [5] = "C3-B3 C1-C2 C2-B2 B3-C3 B2-B3 B3-A3 A3-B3 B3-B2",
    };

    /// <summary>
    /// Bounds the moves of Run and also the search of WayToThief, which returns 40 when it can't
    /// reach the thief.
    /// </summary>
    private const int LongestChase = 40;

    /// <summary>
    /// GamePanel reads both texts when a level begins, so they must be set before that; level 3
    /// then shows "Level 3".
    /// </summary>
    public PolicePage() => (DuZhuTaEnter.Instance.strLevel, DuZhuTaEnter.Instance.strstr) = ("Level ", "Catch the thief");

    public override string Name => "police";

    public override string About => "surround a thief before he is out of town";

    public override Tile Tile => new("Police Trap", "police officer", "rose", "Think");

    public override GameEntry Game => DuZhuTaEnter.Instance;

    public override int Levels => Traps.Length;

    /// <summary>Until the cage has fallen, or the thief is out of town.</summary>
    public override float Farewell => Town.theif.NowPoint.pointType == E_PointType.Exit ? 3.2f : 2.4f;

    public override Transform? FindHero(World game, bool isWon) => Town.theif.Transform;

    /// <summary>
    /// The hero is the thief, so he is glad when the player loses.
    /// </summary>
    public override bool IsHeroGlad(bool isWon) => !isWon;

    public override string[] Crew => ["police officer", "police car", "dog"];

    public override string Cheer => "Gotcha!";

    public override LossText Loss =>
        new("He got away!", Town.theif.NowPoint.pointType == E_PointType.Exit ? "He was faster at the way out." : "Your officers are out of breath.",
            "Stand in his way instead of running after him.");

    public override Dictionary<PictureRule, string> Excuses => new()
    {
        [PictureRule.LargeHero] = "Some towns have many streets, and all of them must be seen.",
    };

    private static GameManager Town => GameManager.Instance!;

    private static List<PlayerController> Officers => PoliceManager.Instance!.polices;

    protected override void Win(GamePlayer player)
    {
        Follow(player, Traps[Game.levelId - 1]);
        var hunt = new Hunt();
        // Each move is rated as if its officer already stood on the new point and the others
        // stayed, because the thief moves next.
        Run(player, (runner, to) => hunt.Rate(Town.theif.NowPoint, Officers.Select(officer => officer == runner ? to : officer.NowPoint)));
    }

    /// <summary>Always goes where the thief is now.</summary>
    protected override void Lazy(GamePlayer player) => Run(player, (_, to) => -WayToThief(to));

    protected override void Lose(GamePlayer player)
    {
        if (Mistakes.TryGetValue(Game.levelId, out var moves)) Follow(player, moves);
        Run(player, (_, to) => WayToThief(to));
    }

    private static void Follow(GamePlayer player, string moves)
    {
        foreach (var move in moves.Split(' '))
        {
            if (Town.isGameOver) return;
            // In "A1-B1" the first two characters pick the officer who now stands on the point
            // ending in A1, and the rest gives the target "Point B1". First throws when nobody
            // stands there, so each step must fit where the earlier ones left the officers.
            Move(player, Officers.First(officer => officer.NowPoint.Object.Name.EndsWith(move[..2])), player.Find("Point " + move[3..]));
        }
    }

    /// <param name="worth">How good it is when an officer goes to a place.</param>
    private static void Run(GamePlayer player, Func<PlayerController, MovePoint, float> worth)
    {
        for (var i = 0; i < LongestChase && !Town.isGameOver; i++)
        {
            var moves = from officer in Officers
                        from to in officer.NowPoint.connectPointList
                        where to.isEnpty
                        select (Officer: officer, To: to);
            var next = moves.MaxBy(move => worth(move.Officer, move.To));
            Move(player, next.Officer, next.To.Transform);
        }
    }

    /// <summary>How many streets lie between.</summary>
    private static int WayToThief(MovePoint from)
    {
        var near = new HashSet<MovePoint> { from };
        var steps = 0;
        // Each round adds all neighbours: a thief on the starting point gives 0, one next to it 1.
        // ToList is needed because the set can't grow while it is being enumerated. Occupied
        // points don't block the way here.
        for (; !near.Contains(Town.theif.NowPoint) && steps < LongestChase; steps++) near.UnionWith(near.SelectMany(point => point.connectPointList).ToList());
        return steps;
    }

    private static void Move(GamePlayer player, PlayerController officer, Transform point)
    {
        player.Drag(0.3f, player.PointOf(officer.Transform), player.PointOf(point));
        player.Seconds(0.6f);
    }
}
