/*
 * Describes the dressup game to the client, with its tile, texts, cast and stars, and also plays
 * it unaided. Win, Lose and Lazy press to start; Win and Lazy then steer through Run, which builds
 * one Road and a fresh Sight for each steering answer. Road turns world positions into coordinates
 * along the carpet, and Sight uses these to list what lies ahead and to pick a sideways target.
 * Level and Poppy read the running game, so whatever uses them needs a current level.
 */
using ZaziZideZad;

namespace Client.Games;

internal sealed class DressupPage : GamePage
{
    private static readonly string[] Arrivals = ["muddy poppy", "shabby poppy", "tidy poppy", "smart poppy", "poppy at the ball"];

    public DressupPage()
    {
        // The keys 310225 to 310229 are those of HpBar.Names, from layer 1 to layer 5, so the
        // order here must match.
        foreach (var (i, state) in new[] { "Mud monster", "Little scruff", "Neat and tidy", "Pretty smart", "Star of the ball" }.Index())
            Say(310225 + i, state);
    }

    private static LevelEnter Level => ZaziZideZadEnter.Instance.curLevelEnter!;

    private static Player Poppy => Level.mPlayer;

    public override string Name => "dressup";

    public override string About => "Poppy runs to the ball, and is muddy from head to foot: get her clean";

    public override Tile Tile => new("Poppy's Ball", "poppy at the ball", "violet", "Run");

    public override GameEntry Game => ZaziZideZadEnter.Instance;

    public override int Levels => 10;

    public override string Cheer => Poppy.CurCleanLayer == 5 ? "The star of the ball!" : "Come in, come in!";

    /// <summary>
    /// Her death picks the first text; a loss while she lives, or a missing world or player, picks
    /// the second.
    /// </summary>
    public override LossText Loss => Game.World is { } game && game.Find<Player>() is { IsDead: true }
        ? new("Nothing but mud!", "Poppy went home for a bath.", "Every puddle and every burr makes her slower.")
        : new("Still muddy!", "They emptied a bucket over her, and she laughed.", "Soap and brushes first, puddles never.");

    /// <summary>
    /// Layer 1 takes the first arrival and layer 5 the last; a layer outside 1 to 5 would throw.
    /// </summary>
    public override string[] Crew => [Arrivals[Poppy.CurCleanLayer - 1], "king", "queen amberline"];

    public override float Farewell => 3;

    public override int CountStars(float seconds) => Poppy.CurCleanLayer == 5 ? 3 : Poppy.CurCleanLayer == 4 ? 2 : 1;

    public override Transform? FindHero(World game, bool isWon) => Poppy.Transform;

    public override Transform? FindPlayed(World game) => Poppy.Animator_.Transform;

    /// <summary>Looks at the whole stretch ahead, and runs where it does her most good.</summary>
    protected override void Win(GamePlayer player) => Run(player, sight => sight.BestWay());

    /// <summary>Only lets her run.</summary>
    protected override void Lose(GamePlayer player)
    {
        player.Press(new Vector2(360, 900));
        player.Until(() => Game.State() != GAME_STATE.PLAYING, 120);
    }

    /// <summary>Goes to the next good thing, and to the middle where there is none.</summary>
    protected override void Lazy(GamePlayer player) => Run(player, sight => sight.NextGood());

    private static void Run(GamePlayer player, Func<Sight, float> choose)
    {
        player.Press(new Vector2(360, 900));
        var road = new Road(Level);
        // The answer is twice the sideways distance still to go, so she eases in as she gets near:
        // from X 0.5 to a target at 1 it is 1. While she is held it is 0.
        player.Steer(() => Poppy.IsHeld ? 0 : new Sight(road) is var sight ? 2 * (choose(sight) - sight.Here.X) : 0, 150);
    }

    /// <summary>The carpet with its bends, as if it were straight.</summary>
    private sealed class Road
    {
        private const float Half = 2.9f, Bend = 5.5f;

        private readonly List<(Transform Piece, float Start)> pieces = [];

        public Road(LevelEnter level)
        {
            var way = 0f;
            // Pieces are laid end to end in child order, so that must be the order of the track. A
            // bend adds a quarter circle of radius 5.5, about 8.64; children without the suffix
            // add nothing.
            for (var i = 0; i < level.Transform.ChildCount; i++)
            {
                var piece = level.Transform[i];
                if (!piece.Name.EndsWith("_Variant")) continue;
                pieces.Add((piece, way));
                way += piece.Name == "Carpet_Variant" ? piece.LocalScale.Z : Bend * MathF.PI / 2;
            }
        }

        /// <returns>How far to the right of the middle, how high, and how far along the way.</returns>
        public Vector3? Find(Vector3 place)
        {
            foreach (var (piece, start) in pieces)
            {
                var local = piece.ToLocal(place);
                if (piece.Name == "Carpet_Variant")
                {
                    // The piece is stretched by its Z scale, so local Z runs from 0 to 1 whatever
                    // its length: 0.5 on a piece of scale 20 that starts at 10 is 20 along the
                    // way.
                    if (MathF.Abs(local.X) < Half && local.Z is >= 0 and < 1) return new(local.X, place.Y, start + local.Z * piece.LocalScale.Z);
                    continue;
                }

                var side = piece.Name == "Left_Variant" ? -1 : 1;
                // The bend's centre lies 5.5 towards the side it turns to. For local X 1 and Z 0,
                // a right bend gives a distance of 4.5 and a left one 6.5, and both come out as 1
                // to the right.
                var beside = Bend - side * local.X;
                var ahead = local.Z;
                var away = MathF.Sqrt(beside * beside + ahead * ahead);
                if (ahead >= 0 && beside >= 0 && MathF.Abs(away - Bend) < Half)
                    return new(side * (Bend - away), place.Y, start + MathF.Atan2(ahead, beside) * Bend);
            }

            return null;
        }
    }

    /// <summary>What she has before her.</summary>
    private sealed class Sight
    {
        private const int Lanes = 17;
        private const float Farthest = 26, Edge = 2, Reach = 0.75f, Care = 0.95f, Passed = 0.9f, SideSpeed = 3, Low = 1.2f;

        private readonly List<(Vector3 Place, float Worth, float Reach)> things = [];

        public Sight(Road road)
        {
            // Off the carpet she counts as standing at its start, in the middle.
            Here = road.Find(Poppy.Transform.Position) ?? default;
            foreach (var thing in Level.Object.GetAllBelow<PlayerTrigger>())
            {
                // A ladder leans on one side of its tower.
                var aside = thing is TiziTrigger ? thing.Get<Collider>()!.Offset.X : 0;
                if (road.Find(thing.Transform.ToWorld(new(aside, 0, 0))) is not { } place || place.Z < Here.Z - Passed || place.Z > Here.Z + Farthest) continue;
                var isLevel = MathF.Abs(place.Y - Here.Y) < Low;
                // Some harm is doubled so that it outweighs an equal gain; reach is how near a
                // lane must pass to touch the thing. What matches no case gets 0 and is left out
                // below. The ManBuff case with a gain must stay before the one that takes the
                // rest.
                var (worth, reach) = thing switch
                {
                    Tuomaogao soap when isLevel => (soap.addHp, Reach),
                    Diandongdao brush when isLevel => (brush.addHp, Reach),
                    Mao mud when isLevel => (2 * mud.MinusHp, Care),
                    ManBuff { ChangeHp: > 0 } man => (man.ChangeHp, 0.6f),
                    ManBuff man => (2 * man.ChangeHp, 1.2f),
                    FoamDoor bath => (bath.addHp, 0.8f),
                    JiaoBuPart mat => (mat.changeHp, 1),
                    // Nobody knows what comes out of it.
                    HuanYi => (-3, 1.3f),
                    SpringTrigger => (6, 0.6f),
                    TiziTrigger { isEnd: false } when isLevel => (10, 0.8f),
                    _ => (0, 0f),
                };
                // What is bad still is when she is halfway past it.
                if (worth < 0 || worth > 0 && place.Z > Here.Z) things.Add((place, worth, reach));
            }

            // NextGood takes the first match and BestWay the gaps between neighbours, so both need
            // the nearest thing first.
            things.Sort((a, b) => a.Place.Z.CompareTo(b.Place.Z));
        }

        public Vector3 Here { get; }

        /// <summary>
        /// Without a match Find gives a default tuple, whose Worth of 0 fails the pattern and leads
        /// to the middle.
        /// </summary>
        public float NextGood() => things.Find(thing => thing.Worth > 0) is { Worth: > 0 } next ? next.Place.X : 0;

        public float BestWay()
        {
            // From the farthest thing back to her: what each lane is worth from there on.
            var (best, next) = (new float[Lanes], new float[Lanes]);
            for (var i = things.Count - 1; i >= 0; i--)
            {
                var (place, worth, reach) = things[i];
                // How far she can shift sideways before the next thing: a gap of 4 at Speed 8
                // gives 4 / 8 * 3 = 1.5. Nothing follows the last thing, so its room is 0.
                var room = (i + 1 < things.Count ? things[i + 1].Place.Z - place.Z : 0) / Speed * SideSpeed;
                // Each lane of next is overwritten, so the two arrays can change places without
                // being cleared.
                for (var lane = 0; lane < Lanes; lane++)
                    next[lane] = BestFrom(best, LaneAt(lane), room).Worth + (MathF.Abs(LaneAt(lane) - place.X) < reach ? worth : 0);
                (best, next) = (next, best);
            }

            // A bad thing may lie up to 0.9 behind her and make the gap negative; the minimum of
            // 0.4 still leaves her room to move aside.
            return things.Count == 0 ? 0 : BestFrom(best, Here.X, Math.Max(0.4f, things[0].Place.Z - Here.Z) / Speed * SideSpeed).X;
        }

        private static float Speed => Poppy.MoveSpeedZ * 0.02f;

        /// <summary>
        /// Lane 0 lies at -2, lane 8 at 0 and lane 16 at 2, with 0.25 between neighbours.
        /// </summary>
        private static float LaneAt(int lane) => (lane * 2f / (Lanes - 1) - 1) * Edge;

        private static (float Worth, float X) BestFrom(float[] worth, float x, float room)
        {
            var best = (Worth: float.MinValue, X: x);
            for (var lane = 0; lane < Lanes; lane++)
            {
                var way = MathF.Abs(LaneAt(lane) - x);
                // The 0.13 is just over half a lane, so between -2 and 2 some lane is in reach
                // even with no room. The cost of 0.1 per unit keeps her near where lanes are worth
                // the same. If no lane is in reach, x itself is returned.
                if (way <= room + 0.13f && worth[lane] - way * 0.1f > best.Worth) best = (worth[lane] - way * 0.1f, LaneAt(lane));
            }

            return best;
        }
    }
}
