using ZavorUzaz;

namespace Client.Games;

internal sealed class BallTrainPage : GamePage
{
    private static readonly Vector2 Middle = new(360, 900);

    private static readonly string[] Hats = ["cherry penguin", "lemon penguin", "violet penguin"];

    private static LevelEnter Level => ZavorUzazEnter.Instance.curLevelEnter!;

    public override string Name => "balltrain";

    public override string About => "turn a tube under hopping penguins, so that they always land on something good";

    public override Tile Tile => new("Penguin Train", "cherry penguin", "rose", "Run");

    public override GameEntry Game => ZavorUzazEnter.Instance;

    public override int Levels => 10;

    public override string Cheer => Level.Arrived == 1 ? "One penguin, nicely cool!" : $"{Level.Arrived} nicely cool penguins!";

    public override LossText Loss => new("Plop!", "The last one lies in the sugar.", "Look one step further.");

    public override string[] Crew => [Hats[(Game.levelId - 1) % 3], Hats[Game.levelId % 3], Hats[(Game.levelId + 1) % 3]];

    /// <summary>By how many of those who could have come did come.</summary>
    public override int CountStars(float seconds)
    {
        var best = Level.Object.GetBelow<Finish>(inactive: true)!.Best;
        return 3 * Level.Arrived >= 2 * best ? 3 : 3 * Level.Arrived >= best ? 2 : 1;
    }

    public override Transform? FindHero(World game, bool isWon) => isWon ? game.Find<LevelEndBox>()?.Hero : null;

    public override Transform? FindPlayed(World game) => game.Find<Ball>()?.Transform;

    /// <summary>Looks at the whole tube, and goes the way on which most arrive.</summary>
    protected override void Win(GamePlayer player) => Play(player, Sight.Best);

    /// <summary>Only lets them hop.</summary>
    protected override void Lose(GamePlayer player)
    {
        player.Press(Middle);
        player.Until(() => Game.State() != GAME_STATE.PLAYING, 20);
    }

    /// <summary>Takes what gives most at once.</summary>
    protected override void Lazy(GamePlayer player) => Play(player, Sight.Next);

    /// <param name="choose">By how much the tube should be turned.</param>
    private static void Play(GamePlayer player, Func<Sight, float> choose)
    {
        player.Press(Middle);
        var ring = -1;
        var wanted = 0f;
        player.Steer(() =>
        {
            if (!Level.mMoveCtrl.canMove || Level.mGameState != GameState.Playing) return 0;
            if (ring != Level.index)
            {
                ring = Level.index;
                wanted = Angle + choose(new(Level));
            }

            return Side(wanted - Angle) / 4;
        }, 120);
    }

    private static float Angle => Level.curPart!.Transform.LocalEuler.Z;

    private static float Side(float degrees) => MathF.IEEERemainder(degrees, 360);

    /// <summary>What one sees of the rings ahead, and thinks about them.</summary>
    private sealed class Sight(LevelEnter level)
    {
        private const int Fine = 5, AHop = 80;

        /// <summary>One does not aim at the edge of a step.</summary>
        private const float Margin = 3;

        private readonly Dictionary<(int Ring, int Angle, int Balls), int> known = [];

        private readonly (BaseHit Step, float Side, float Half)[][] rings =
            [.. level.platform.Select(ring => ring.Object.GetAllBelow<BaseHit>().Select(hit => (hit, SideOf(hit), HalfOf(hit))).ToArray())];

        public static float Next(Sight sight) => sight.Turn(level => level.index);

        public static float Best(Sight sight) => sight.Turn(level => level.platform.Count - 1);

        /// <param name="last">The last ring that one thinks of.</param>
        private float Turn(Func<LevelEnter, int> last)
        {
            var best = -1;
            var turn = 0;
            foreach (var way in Ways(From(StepAt(level.index - 1, 0))))
                if (After(level.index, way, level.mBallCtrl.GetNum(), last(level)) is var balls && balls > best)
                {
                    best = balls;
                    turn = way;
                }

            return turn;
        }

        /// <summary>Those near at hand first.</summary>
        private static IEnumerable<int> Ways(int farthest)
        {
            yield return 0;
            for (var way = Fine; way <= farthest; way += Fine)
            {
                yield return way;
                yield return -way;
            }
        }

        /// <summary>How far one can turn until they come down again.</summary>
        private static int From(BaseHit? step) => step is Platform { IsBouncy: true } ? 2 * AHop : AHop;

        /// <param name="angle">By which the tube has been turned from here on.</param>
        /// <returns>How many are left behind the last ring; -1 when nobody gets there.</returns>
        private int After(int ring, int angle, int balls, int last)
        {
            angle = (int)Side(angle);
            if (known.TryGetValue((ring, angle, balls), out var seen)) return seen;
            // Cups and the van can't be missed.
            if (rings[ring].Length == 0) return balls;
            var best = -1;
            var step = StepAt(ring, angle);
            if (step != null)
            {
                var left = balls + (step is Platform sum ? sum.ChangeNum(balls) : 0);
                if (left > 0 && (ring == last || step is Finish)) best = left;
                else if (left > 0)
                    foreach (var way in Ways(From(step)))
                        best = Math.Max(best, After(ring + 1, angle + way, left, last));
            }

            return known[(ring, angle, balls)] = best;
        }

        private BaseHit? StepAt(int ring, int angle) =>
            Array.Find(rings[ring], hit => MathF.Abs(Side(hit.Side + angle)) < hit.Half - Margin).Step;

        /// <summary>Of a step with a white mark that is all one wants.</summary>
        private static float SideOf(BaseHit hit)
        {
            if (hit is not FeverPlatform dotted) return hit.Transform.Euler.Z;
            var mark = dotted.ObjFeverPoint.Position - hit.Transform.Position;
            return MathF.Atan2(mark.X, -mark.Y) * 180 / MathF.PI;
        }

        private static float HalfOf(BaseHit hit) => hit switch
        {
            Platform { mType: PlatformType.LongW or PlatformType.BounceLong } => 42,
            Platform { mType: PlatformType.ShortW or PlatformType.BounceShort } => 14,
            Platform => 24,
            Finish => 66,
            _ => 10,
        };
    }
}
