/*
 * Describes the fish game to the site and plays it by itself in three manners. Win hands over to
 * Eat, which weighs each bite against the dangers on the way; Lazy takes the nearest smaller fish
 * or sign without a look at dangers; Lose swims along the top and eats nothing on purpose. All
 * three run the same loop: look at the world, press a point, let some time pass, and stop once the
 * boss is entered, the progress is finished or the taps run out.
 */
using DiviveZeri.ZoraZav;

namespace Client.Games;

public sealed class BigFishPage : GamePage
{
    private const float Sight = 8;
    /// <summary>
    /// Spare water demanded between the own body and a mouth, on top of both their sizes.
    /// </summary>
    private const float Room = 1.4f;
    private const float School = 5;
    /// <summary>
    /// Ends a run that never gets to the boss: 500 taps are 70 seconds in Eat, 225 in Lazy and 250
    /// in Lose.
    /// </summary>
    private const int MostTaps = 500;

    public override string Name => "bigfish";

    public override string About => "eat who is smaller, keep away from who is not";

    public override Tile Tile => new("Big Fish", "great snapper", "teal", "Grow");

    public override GameEntry Game => EatFishEnter.Instance;

    /// <summary>
    /// As many as there are plans in BigFishPlans.All.
    /// </summary>
    public override int Levels => 6;

    /// <summary>
    /// The seconds do not count here; without a living manager it is 1 star.
    /// </summary>
    public override int CountStars(float seconds) => Game.World?.Find<EatFishGameMgr>() is { IsDestroyed: false } manager ? manager.Stars : 1;

    public override string[] Crew => ["great snapper", "young snapper", "tiny snapper"];

    public override string Cheer => "King of the sea!";

    public override LossText Loss =>
        new("Gulp!", "Somebody was bigger than you.", "Red numbers eat you, white ones are your lunch. Grow before you meet the boss.");

    public override Dictionary<PictureRule, string> Excuses => new()
    {
        [PictureRule.FreeSigns] = "Numbers swim with their fish, and some come by behind the signs.",
    };

    /// <summary>
    /// After a win it is the player's fish, or null if that is gone; after a loss it is whatever
    /// the manager holds as Rescued.
    /// </summary>
    public override Transform? FindHero(World game, bool isWon) => game.Find<EatFishGameMgr>() is not { IsDestroyed: false } manager ? null
        : isWon ? manager.player is { IsDestroyed: false } fish ? fish.Transform : null : manager.Rescued;

    protected override void Win(GamePlayer player) => Eat(player);

    /// <summary>Straight to the boss, without a bite.</summary>
    protected override void Lose(GamePlayer player)
    {
        var game = player.Find<EatFishGameMgr>();
        for (var i = 0; i < MostTaps && !game.isEnterBoss && !game.isProgressFinish; i++)
        {
            // The height is set outright and only X moves on, so he stays at the upper edge
            // wherever he started.
            player.Press(game.player!.Transform.Position with { Y = 8.4f } + new Vector3(5, 0, 0));
            player.Seconds(0.5f);
        }
    }

    /// <summary>To the nearest white number, whoever swims beside it. He does not see what plus and times are good for.</summary>
    protected override void Lazy(GamePlayer player)
    {
        var game = player.Find<EatFishGameMgr>();
        for (var i = 0; i < MostTaps && !game.isEnterBoss && !game.isProgressFinish; i++)
        {
            var own = game.player!;
            var place = game.player!.Transform.Position;
            var food = player.World.FindAll<CEatFishFish>()
                .Where(fish => fish != own && !fish.isBeingEat && fish.FishType != EFishType.Boss && fish.fishValue < own.fishValue)
                .Select(fish => fish.Transform.Position)
                .Concat(player.World.FindAll<CEatFishGrade>().Where(grade => grade.gradeType is not (EGradeType.GradeJia or EGradeType.GradeChen))
                .Select(grade => grade.Transform.Position))
                .Concat(player.World.FindAll<CMagnet>().Select(magnet => magnet.Transform.Position))
                .Where(bite => bite.X > place.X + 1 && bite.X < place.X + Sight).ToArray();
            // With nothing between 1 and 8 ahead he swims straight on, so that new food comes into
            // sight.
            player.Press(food.Length > 0 ? food.MinBy(bite => Vector3.DistanceSquared(bite, place)) : place + new Vector3(5, 0, 0));
            player.Seconds(0.45f);
        }
    }

    /// <summary>Always to the best bite that can be reached without meeting somebody bigger.</summary>
    public static void Eat(GamePlayer player)
    {
        var game = player.Find<EatFishGameMgr>();
        for (var i = 0; i < MostTaps && !game.isEnterBoss && !game.isProgressFinish; i++)
        {
            var own = game.player!;
            // Taken anew for each tap, as everybody moves and the own number grows; the local
            // functions below work on these values.
            var place = own.Transform.Position;
            var others = player.World.FindAll<CEatFishFish>().Where(fish => fish != own && !fish.isBeingEat && fish.FishType != EFishType.Boss).ToArray();
            // Looks 12 to both sides, farther than for food, since a mouth beyond the bite or
            // behind can still be in the way. A fish with the same number is neither danger nor
            // food.
            var dangers = others.Where(fish => fish.fishValue > own.fishValue && MathF.Abs(fish.Transform.Position.X - place.X) < Sight + 4).ToArray();
            var body = own.GetBelow<BoxCollider2D>() is { } box ? box.Size.X / 2 : 1;
            var grades = player.World.FindAll<CEatFishGrade>().ToArray();
            // Whatever is added should be there before it is doubled.
            var adds = grades.Any(grade => grade.gradeType == EGradeType.GradeJia && grade.Transform.Position.X > place.X
                && grade.Transform.Position.X < place.X + Sight + 4);
            // Worth is roughly what the number gains: at 20, a fish of 6 is worth 6 and a times
            // 20, but 0 while a plus is still ahead within 12.
            var food = others.Where(fish => fish.fishValue < own.fishValue).Select(fish => (fish.Transform.Position, Worth: (float)fish.fishValue))
                .Concat(grades.Select(grade => (grade.Transform.Position, Worth: grade.gradeType switch
                {
                    EGradeType.GradeChen => adds ? 0 : own.fishValue,
                    EGradeType.GradeJia => grade.gradeValue,
                    _ => School,
                })))
                .Concat(player.World.FindAll<CMagnet>().Select(magnet => (magnet.Transform.Position, Worth: Catch(magnet))))
                .Where(bite => bite.Position.X > place.X + 0.4f && bite.Position.X < place.X + Sight);
            // With no bite left the default has a value of 0, which leads to the fallback below:
            // of nine heights from -8.4 to 8.4, the one with the most room.
            var best = food.Select(bite => (bite.Position, Value: Rate(bite.Position, bite.Worth))).Where(bite => bite.Value > 0)
                .OrderByDescending(bite => bite.Value).FirstOrDefault();
            // A little farther, to arrive with some speed.
            var goal = best.Value > 0 ? best.Position + Vector3.Normalize(best.Position - place) : Enumerable.Range(-4, 9)
                .Select(row => new Vector3(place.X + 2.5f, row * 2.1f, 0)).MaxBy(Clearance);
            player.Press(goal);
            player.Seconds(0.14f);

            // All who are near, if none of them is bigger.
            float Catch(CMagnet magnet)
            {
                var near = others.Where(fish => Vector3.Distance(fish.Transform.Position, magnet.Transform.Position) < magnet.skillRange).ToArray();
                var bites = grades.Where(grade => Vector3.Distance(grade.Transform.Position, magnet.Transform.Position) < magnet.skillRange);
                // One bigger fish in range spoils the whole catch. Otherwise fish of 3 and 4 and a
                // sign of 5 make 12.
                return near.Any(fish => fish.fishValue > own.fishValue) ? 0 : near.Sum(fish => fish.fishValue) + bites.Sum(grade => grade.gradeValue);
            }

            // Near beats rich: 5 at distance 1 gives 2.08, 10 at distance 6 only 1.36. The 0.2
            // keeps a bite worth 0 above zero, as a last choice.
            float Rate(Vector3 bite, float worth) => Clearance(bite) < 0 ? 0 : (worth + 0.2f) / (Vector3.Distance(bite, place) + 1.5f);

            // How much room is left on the way there.
            float Clearance(Vector3 goal) => dangers.Length == 0 ? 10 - MathF.Abs(goal.Y - place.Y) * 0.1f : dangers.Min(danger => Gap(danger, goal));

            // From its mouth, not from its tail.
            float Gap(CEatFishFish danger, Vector3 goal)
            {
                var mouth = danger.listLevel[0].eatTrigger2D!;
                var way = goal - place;
                var other = mouth.Transform.Position;
                // How far along the way the mouth is closest, from 0 at the start to 1 at the
                // goal. The 0.01 avoids a division by zero when both are the same point.
                var share = Math.Clamp(Vector3.Dot(other - place, way) / MathF.Max(way.LengthSquared(), 0.01f), 0, 1);
                // Below zero means too close. On the way from (0, 0) to (4, 0), a mouth at (2, 3)
                // has a share of 0.5 and a distance of 3; with a radius of 0.5 and a body of 1,
                // 0.1 is left.
                return Vector3.Distance(place + way * share, other) - mouth.Get<CircleCollider2D>()!.Radius - body - Room;
            }
        }
    }
}
