using Client.Games;
using ZozovevaReved;

namespace Tests.Games;

[Collection("client")]
public class WheelsTests
{
    private static GamePage Page => GamePage.Games.First(page => page.Name == "wheels");

    public static TheoryData<int> Levels => [.. Enumerable.Range(1, Page.Levels)];

    [Theory, MemberData(nameof(Levels))]
    public void EachRaceCanBeWonAndLost(int level) => Page.LetAllPlay(level);

    /// <summary>How well a shape rows, climbs and flies: a ring hardly does, a long bar through the hub does best.</summary>
    [Fact]
    public void AShapeHasItsGrade()
    {
        Assert.InRange(Ring(215).fspeed, 0, 1);
        Assert.InRange(Ring(20).fspeed, 0, 1);
        Assert.InRange(Bar(340).fspeed, 8, 10);
        Assert.InRange(Bar(160).fspeed, 5, 8);
        Assert.Equal(0, new Tires([]).fspeed);
        Assert.Equal(0, new Tires([new(5, 5), new(5, 5)]).fspeed);
    }

    /// <summary>However long a line is, its wheel has few pieces, round the hub.</summary>
    [Fact]
    public void AWheelHangsInItsMiddle()
    {
        var scribble = new Tires([.. Enumerable.Range(0, 900)
            .Select(static i => new Vector2(200 + 300 * MathF.Sin(i * 0.7f), 400 + 200 * MathF.Cos(i * 0.31f)))]);
        Assert.InRange(scribble.Points.Count, 10, 31);
        Assert.InRange(scribble.Points.Aggregate(static (sum, point) => sum + point).Length() / scribble.Points.Count, 0, 60);
        Assert.Equal(300, Bar(300, 100).Points[^1].X, 0.1f);
    }

    [Fact]
    public void LavaTakesHalfOfAWheel()
    {
        var wheel = Ring(215);
        Assert.Equal(wheel.Points.Count / 2, wheel.Burn()!.Points.Count);
        Assert.Null(new Tires([new(0, 0), new(90, 0), new(90, 90)]).Burn());
    }

    /// <summary>Metres in eight seconds, from a start in the middle of a flat stretch, and from one before stairs.</summary>
    [Fact]
    public void ACircleIsFastOnFlatGroundAndStuckOnStairs()
    {
        var zigzag = new Tires([new(-200, 150), new(-60, -150), new(60, 150), new(200, -150)]);
        Assert.True(Drive(1, Ring(215)) > Drive(1, zigzag) + 2);
        var cog = TireShapes.Cog(210, 35, 7);
        Assert.True(Drive(3, cog) > Drive(3, Ring(215)) + 2);
    }

    /// <summary>Whatever is drawn in a hurry, the car stays in one piece and on its lane.</summary>
    [Fact]
    public void NewWheelsInEachSecondDoNoHarm()
    {
        using var host = Start(3, out var car);
        for (var i = 0; i < TireShapes.dataList.Length; i++)
        {
            using (host.Game.World!.Use()) car.ChangeTire(TireShapes.dataList[i]);
            for (var frame = 0; frame < 50; frame++)
            {
                host.Stage.Frames();
                Assert.InRange(Vector3.Distance(car.lun1.Transform.Position, car.lun2.Transform.Position), 1.5f, 2.1f);
                Assert.InRange(car.carrig.Velocity.Length(), 0, 12);
            }
        }

        Assert.True(car.Z > 3);
        Assert.Equal(0, car.Car.Position.X, 0.05f);
    }

    /// <summary>What a script floods is water until it says otherwise.</summary>
    [Fact]
    public void AnAxleSwimsWhereItIsTold()
    {
        using var host = Start(1, out var car);
        using (host.Game.World!.Use())
            foreach (var axle in new[] { car.lun1, car.lun2 }) axle.RuShui(3);
        host.Stage.Seconds(2);
        Assert.Equal(3, car.lun1.Transform.Position.Y, 0.4f);
        car.lun1.ChuIce();
        Assert.Equal(WheelMode.Water, car.lun1.ttype);
        car.lun1.ChuShui();
        Assert.Equal(WheelMode.Normal, car.lun1.ttype);
    }

    [Fact]
    public void NobodyLosesHisFirstRace()
    {
        using var host = Start(1, out var car);
        using var world = host.Game.World!.Use();
        var (race, end) = (MyGameManager.Getinstance, host.Game.World!.Find<ReachEnd>()!.Transform.Position.Z);
        Move(race.aicaozuo, end + 1);
        host.Stage.Seconds(0.5f);
        Assert.Equal(0, race.cjkongzhiqi.gametype);
        Move(car, end + 0.2f);
        host.Stage.Seconds(0.2f);
        Assert.Equal(1, race.cjkongzhiqi.gametype);

        static void Move(Rider rider, float z)
        {
            var way = new Vector3(0, 0.1f, z - rider.Z);
            foreach (var part in new[] { rider.Car, rider.lun1.Transform, rider.lun2.Transform }) part.Position += way;
        }
    }

    private static float Drive(int level, Tires wheels)
    {
        using var host = Start(level, out var car);
        using (host.Game.World!.Use()) car.ChangeTire(wheels);
        host.Stage.Seconds(8);
        return car.Z;
    }

    /// <summary>The race is on.</summary>
    private static TestHost Start(int level, out TireCreate car)
    {
        var host = new TestHost(ZozovevaRevedEnter.Instance);
        host.Play(level);
        car = host.Game.World!.Find<TireCreate>()!;
        using (host.Game.World.Use())
        {
            car.ChangeTire(TireShapes.Round);
            MyGameManager.Getinstance.aicaozuo.ChangeTire(TireShapes.Round);
            MyGameManager.Getinstance.StarGame();
        }

        return host;
    }

    private static Tires Ring(float radius) =>
        new([.. Enumerable.Range(0, 33).Select(i => new Vector2(MathF.Sin(i * MathF.Tau / 32), MathF.Cos(i * MathF.Tau / 32)) * radius)]);

    private static Tires Bar(float half, float aside = 0) => new([.. Enumerable.Range(-4, 9).Select(i => new Vector2(aside + i * half / 4, i * 3))]);
}
