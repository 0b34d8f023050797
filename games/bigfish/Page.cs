using DiviveZeri.ZoraZav;

namespace Client.Games;

public sealed class BigFishPage : GamePage
{
    private const float Sight = 8;
    private const float Room = 1.6f;
    private const int MostTaps = 500;

    public override string Name => "bigfish";

    public override string About => "eat who is smaller, keep away from who is not";

    public override Tile Tile => new("Big Fish", "king fish", "teal", "Grow");

    public override GameEntry Game => EatFishEnter.Instance;

    public override int Levels => 6;

    public override float QuickWin => 60;

    public override string[] Crew => ["king fish", "brave fish", "small fry"];

    public override LossText Loss => new("Gulp!", "Somebody was bigger than you.", "Red numbers eat you, white ones are your lunch. Grow before you meet the boss.");

    public override Transform? FindHero(World game, bool isWon) => game.Find<EatFishGameMgr>() is { IsDestroyed: false } manager && (isWon ? manager.player : manager.boss) is { IsDestroyed: false } fish ? fish.Transform : null;

    protected override void Win(GamePlayer player) => Eat(player);

    /// <summary>Straight to the boss, without a bite.</summary>
    protected override void Lose(GamePlayer player)
    {
        var game = player.Find<EatFishGameMgr>();
        for (var i = 0; i < MostTaps && !game.isEnterBoss && !game.isProgressFinish; i++)
        {
            player.Press(game.player!.Transform.Position with { Y = 8.4f } + new Vector3(5, 0, 0));
            player.Seconds(0.5f);
        }
    }

    /// <summary>Always to the best bite that can be reached without meeting somebody bigger.</summary>
    public static void Eat(GamePlayer player)
    {
        var game = player.Find<EatFishGameMgr>();
        for (var i = 0; i < MostTaps && !game.isEnterBoss && !game.isProgressFinish; i++)
        {
            var own = game.player!;
            var place = own.Transform.Position;
            var others = player.World.FindAll<CEatFishFish>().Where(fish => fish != own && !fish.isBeingEat && fish.FishType != EFishType.Boss).ToArray();
            var dangers = others.Where(fish => fish.fishValue > own.fishValue && MathF.Abs(fish.Transform.Position.X - place.X) < Sight + 4).ToArray();
            var food = others.Where(fish => fish.fishValue < own.fishValue).Select(fish => (fish.Transform.Position, Worth: (float)fish.fishValue))
                .Concat(player.World.FindAll<CEatFishGrade>().Select(grade => (grade.Transform.Position, Worth: (float)(grade.gradeType == EGradeType.GradeChen ? own.fishValue : grade.gradeValue))))
                .Concat(player.World.FindAll<CMagnet>().Select(magnet => (magnet.Transform.Position, Worth: own.fishValue * 0.8f)))
                .Where(bite => bite.Position.X > place.X + 0.4f && bite.Position.X < place.X + Sight);
            var best = food.Select(bite => (bite.Position, Value: Rate(bite.Position, bite.Worth))).Where(bite => bite.Value > 0).OrderByDescending(bite => bite.Value).FirstOrDefault();
            // A little farther, to arrive with some speed.
            var goal = best.Value > 0 ? best.Position + Vector3.Normalize(best.Position - place) : Enumerable.Range(-4, 9).Select(row => new Vector3(place.X + 2.5f, row * 2.1f, 0)).MaxBy(Clearance);
            player.Press(goal);
            player.Seconds(0.12f);

            float Rate(Vector3 bite, float worth) => Clearance(bite) < 0 ? 0 : (worth + 0.2f) / (Vector3.Distance(bite, place) + 1.5f);

            // How much room is left on the way there.
            float Clearance(Vector3 goal) => dangers.Length == 0 ? 10 - MathF.Abs(goal.Y - place.Y) * 0.1f : dangers.Min(danger => Gap(danger, goal));

            float Gap(CEatFishFish danger, Vector3 goal)
            {
                var (way, other) = (goal - place, danger.Transform.Position);
                var share = Math.Clamp(Vector3.Dot(other - place, way) / MathF.Max(way.LengthSquared(), 0.01f), 0, 1);
                return Vector3.Distance(place + way * share, other) - Room - 0.15f * MathF.Log2(danger.fishValue);
            }
        }
    }
}
