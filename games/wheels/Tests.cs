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
        using var host = Start(1, out var car);
        Assert.InRange(GradeOf(Ring(215)), 0, 1);
        Assert.InRange(GradeOf(Ring(20)), 0, 1);
        Assert.InRange(GradeOf(Bar(340)), 8, 10);
        Assert.InRange(GradeOf(Bar(160)), 5, 8);
        var before = car.fspeed;
        Assert.Equal(before, GradeOf([new(5, 5, 0), new(5, 5, 0)]));
        Assert.Equal(0, car.FR[0].ChildCount);

        float GradeOf(Vector3[] line)
        {
            using (host.Game.World!.Use()) car.ChangeTire(line);
            return car.fspeed;
        }
    }

    /// <summary>A bar for each stretch, a joint at each bend, and all four alike, round their own middle.</summary>
    [Fact]
    public void ALineBecomesFourWheels()
    {
        using var host = Start(1, out var car);
        using var world = host.Game.World!.Use();
        car.ChangeTire([new(300, 100, 0), new(360, 100, 0), new(420, 100, 0), new(420, 160, 0)]);
        foreach (var mount in new[] { car.FR, car.FL, car.BR, car.BL })
            Assert.Equal(["Tire_Cube", "Tire_Cube", "Tire_Cube", "Tire_Cube", "CombineTire"], NamesOf(mount[0]));
        Assert.Single(car.FR[0].Object.GetAllBelow<MeshRenderer>(), static shown => shown.Enabled);
        var low = new Vector3(9);
        var high = new Vector3(-9);
        for (var i = 0; i < 4; i++)
        {
            low = Vector3.Min(low, car.FR[0][i].LocalPosition);
            high = Vector3.Max(high, car.FR[0][i].LocalPosition);
        }

        Assert.Equal(0, (low + high).Length(), 0.001f);

        static string[] NamesOf(Transform wheel) => [.. Enumerable.Range(0, wheel.ChildCount).Select(i => wheel[i].Name.Split('(')[0])];
    }

    /// <summary>A wild scribble keeps its shape, but not all of its points; what one usually draws keeps all.</summary>
    [Fact]
    public void OnlyLongScribblesAreThinned()
    {
        List<Vector3> circle = [.. Ring(215)], scribble = [.. Enumerable.Range(0, 250).Select(static i => Knot(i * 0.15f))];
        var whole = circle.Count;
        var all = scribble.ToArray();
        Drawline.Thin(circle);
        Drawline.Thin(scribble);
        Assert.Equal(whole, circle.Count);
        Assert.InRange(scribble.Count, 30, 70);
        Assert.Equal((all[0], all[^1]), (scribble[0], scribble[^1]));
        Assert.Equal(all.Max(static point => point.Length()), scribble.Max(static point => point.Length()), 30f);

        static Vector3 Knot(float turn) => new Vector3(MathF.Sin(turn * 1.7f), MathF.Cos(turn * 1.1f), 0) * (120 + 90 * MathF.Sin(turn * 0.3f));
    }

    /// <summary>What lies inside of the outline touches nothing; without a frame to look from, all may touch.</summary>
    [Fact]
    public void OnlyTheOutlineIsSolid()
    {
        using var host = Start(1, out var car);
        using var world = host.Game.World!.Use();
        var spiral = Enumerable.Range(0, 60).Select(static i => new Vector3(MathF.Sin(i * 0.5f), MathF.Cos(i * 0.5f), 0) * (240 - i * 3)).ToArray();
        car.ChangeTire(spiral);
        var solid = car.FR.Object.GetAllBelow<CapsuleCollider>();
        Assert.InRange(solid.Length, 12, 45);
        Assert.True(solid.Max(static piece => piece.Transform.Parent!.LocalPosition.Length()) > 0.65f);
        car.DrawArea = default;
        car.ChangeTire(spiral);
        Assert.Equal(59, car.FR.Object.GetAllBelow<CapsuleCollider>().Length);
    }

    /// <summary>The first fire comes soon, only the wheels of the axle that is in it burn, and small ones are spared.</summary>
    [Fact]
    public void LavaTakesHalfOfTheWheelsOfOneAxle()
    {
        using var host = Start(1, out var car);
        using (host.Game.World!.Use())
        {
            car.ChangeTire(Ring(215));
            car.lun1.RuJava();
        }

        var pieces = PiecesOf(car.FR);
        host.Stage.Seconds(0.2f);
        Assert.Equal(pieces, PiecesOf(car.FR));
        host.Stage.Seconds(0.3f);
        Assert.Equal(pieces / 2, PiecesOf(car.FR));
        Assert.Equal(pieces / 2, PiecesOf(car.FL));
        Assert.Equal(pieces, PiecesOf(car.BR));
        host.Stage.Seconds(5);
        Assert.InRange(PiecesOf(car.FR), 4, 8);

        static int PiecesOf(Transform mount) => Enumerable.Range(0, mount[0].ChildCount).Count(i => mount[0][i].ChildCount > 0);
    }

    /// <summary>Metres in eight seconds, from a start in the middle of a flat stretch, and from one before stairs.</summary>
    [Fact]
    public void ACircleIsFastOnFlatGroundAndStuckOnStairs()
    {
        Vector3[] zigzag = [new(-200, 150, 0), new(-60, -150, 0), new(60, 150, 0), new(200, -150, 0)];
        Assert.True(Drive(1, Ring(215)) > Drive(1, zigzag) + 2);
        Assert.True(Drive(3, Cog()) > Drive(3, Ring(150)) + 4);
    }

    /// <summary>Also when they are drawn long before the cloth: it throws only where one comes over the ledge. A dot is no wheel.</summary>
    [Fact]
    public void SmallWheelsClearTheLedgeAtOnce()
    {
        Assert.True(Drive(5, Ring(90)) > 15);
        Assert.True(Drive(5, Ring(9)) < 14);
    }

    [Fact]
    public void ACarThatIsTornApartGoesOnFromWhereItWas()
    {
        using var host = Start(2, out var car);
        host.Stage.Seconds(1);
        var before = car.Z;
        using (host.Game.World!.Use()) car.Front.Position += new Vector3(0, 300, 200);
        host.Stage.Seconds(0.5f);
        Assert.InRange(car.Z, before - 0.2f, before + 4);
        Assert.InRange(Vector3.Distance(car.Front.Position, car.Back.Position), 1.5f, 2.1f);
    }

    /// <summary>For a moment its pieces may be anywhere.</summary>
    [Fact]
    public void ACrushedCarThatIsThrownOverTheFinishHasNotWon()
    {
        using var host = Start(2, out _);
        var race = host.Game.World!.Find<CJManager>()!;
        var rival = host.Game.World.Find<AILogic>()!;
        var before = rival.Z;
        rival.Car.Position += new Vector3(0, 0, 200);
        rival.Front.Position += new Vector3(0, 300, 0);
        host.Stage.Seconds(0.5f);
        Assert.Equal(0, race.gametype);
        Assert.InRange(rival.Z, before - 0.2f, before + 4);
    }

    /// <summary>The race ends when a nose is at the line; what both have to say must have begun by then.</summary>
    [Fact]
    public void BothSaySomethingAtTheFinish()
    {
        using var host = Start(2, out var car);
        var bubbles = host.Game.World!.FindAll<Animator>().Where(static part => part.Object.Name == "Bubble").ToArray();
        Assert.Equal(2, bubbles.Length);
        host.Stage.Until(() => Array.TrueForAll(bubbles, static bubble => bubble.StateName == "empty"), 10, "silence");
        using (host.Game.World.Use()) Move(car, MyGameManager.Getinstance.endscr.Transform.Position.Z - 4);
        host.Stage.Until(() => car.reachend, 10, "the end");
        host.Stage.Frames(2);
        Assert.All(bubbles, static bubble => Assert.NotEqual("empty", bubble.StateName));
    }

    /// <summary>Whatever is drawn in a hurry, the car stays in one piece and on its lane.</summary>
    [Fact]
    public void NewWheelsInEachSecondDoNoHarm()
    {
        using var host = Start(3, out var car);
        foreach (var shape in AILogic.dataList)
        {
            using (host.Game.World!.Use()) car.ChangeTire(shape.Point);
            for (var frame = 0; frame < 50; frame++)
            {
                host.Stage.Frames();
                Assert.InRange(Vector3.Distance(car.Front.Position, car.Back.Position), 1.5f, 2.1f);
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
        Assert.Equal(3, car.Front.Position.Y, 0.4f);
        using var world = host.Game.World!.Use();
        Assert.Equal((int)WheelMode.Water, LunTaiScr.Pltype);
        car.lun1.ChuJava();
        Assert.Equal(WheelMode.Water, car.lun1.ttype);
        car.lun1.ChuShui();
        Assert.Equal(WheelMode.Normal, car.lun1.ttype);
    }

    /// <summary>With a ring one hangs over a gap; a bar drawn there carries on, and at its end the wheels stand upright again.</summary>
    [Fact]
    public void ARingHangsInTheAirAndABarFlies()
    {
        using var host = Start(8, out var car);
        host.Stage.Until(() => car.isFly, 20, "the gap");
        host.Stage.Seconds(3);
        var hangs = car.Z;
        host.Stage.Seconds(2);
        Assert.Equal(hangs, car.Z, 0.2f);
        using (host.Game.World!.Use()) car.ChangeTire(Bar(340));
        host.Stage.Until(() => !car.isFly, 10, "the other side");
        host.Stage.Seconds(0.5f);
        Assert.Equal(0, Vector3.Distance(car.FR[0].Forward, -Vector3.UnitX), 0.5f);
        Assert.True(car.Z > hangs + 6);
    }

    [Fact]
    public void NobodyLosesHisFirstRace()
    {
        using var host = Start(1, out var car);
        using var world = host.Game.World!.Use();
        var race = MyGameManager.Getinstance;
        var end = MyGameManager.Getinstance.endscr.Transform.Position.Z;
        Move(race.aicaozuo!, end + 1);
        host.Stage.Seconds(1.5f);
        Assert.Empty(host.Heard);
        Move(car, end + 0.2f);
        host.Stage.Seconds(3);
        Assert.Equal(["Finish True 51"], host.Heard);
    }

    /// <summary>What somebody has pushed over the line decides nothing, and who drives alone wins.</summary>
    [Fact]
    public void OnlyCarsDecideARace()
    {
        using var host = new TestHost(ZozovevaRevedEnter.Instance);
        host.Open(2);
        host.Deliver();
        using var world = host.Game.World!.Use();
        host.Game.World!.Find<AILogic>()!.Object.DestroyNow();
        MyGameManager.Getinstance.aicaozuo = null;
        host.Stage.Frames(40);
        var car = Begin(host);
        var race = MyGameManager.Getinstance;
        var end = MyGameManager.Getinstance.endscr.Transform.Position.Z;
        host.Game.World.Find<WooddeScr>()!.Transform.Position = new(0, 1, end - 1);
        host.Stage.Seconds(1);
        Assert.Equal(0, race.cjkongzhiqi.gametype);
        Move(car, end - 1);
        host.Stage.Seconds(3);
        Assert.Equal(1, race.cjkongzhiqi.gametype);
        Assert.Equal(["Finish True 51"], host.Heard);
    }

    [Fact]
    public void WoodKnocksUnderThePlayersWheels()
    {
        using var host = Start(2, out _);
        host.Stage.Until(() => host.Game.World!.FindAll<WooddeScr>().Any(block => block.Get<SoundSource>() != null), 15, "a knock");
    }

    private static void Move(Rider rider, float z)
    {
        var way = new Vector3(0, 0.1f, z - rider.Z);
        foreach (var part in new[] { rider.Car, rider.Front, rider.Back }) part.Position += way;
    }

    private static float Drive(int level, Vector3[] wheels)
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
        car = Begin(host);
        return host;
    }

    /// <summary>With round wheels, and after the countdown.</summary>
    private static TireCreate Begin(TestHost host)
    {
        var car = host.Game.World!.Find<TireCreate>()!;
        using (host.Game.World.Use())
        {
            car.ChangeTire(Ring(215));
            CountDown.canCount = true;
        }

        host.Stage.Seconds(3.1f);
        return car;
    }

    private static Vector3[] Ring(float radius) =>
        [.. Enumerable.Range(0, 33).Select(i => new Vector3(MathF.Sin(i * MathF.Tau / 32), MathF.Cos(i * MathF.Tau / 32), 0) * radius)];

    private static Vector3[] Cog() => [.. Enumerable.Range(0, 29).Select(static i =>
        new Vector3(MathF.Sin(i * MathF.Tau / 28), MathF.Cos(i * MathF.Tau / 28), 0) * (i % 4 < 2 ? 240 : 170))];

    private static Vector3[] Bar(float half) => [.. Enumerable.Range(-4, 9).Select(i => new Vector3(i * half / 4, i * 3, 0))];
}
