/*
 * Plays rounds of the sheep game and checks what the host has heard when they end. A test starts a
 * game with host.Play, may move animals with Put, drags a line over the ground with Draw, and lets
 * the player run until host.Heard holds a result or a time limit passes. SheepHomingLevel.Instance
 * is read after Play, and switches such as CatchesByTouch are set before the line is drawn. Places
 * are written as Vector2, whose Y is the depth on the ground.
 */
using Client.Games;
using SheepHoming;

namespace Tests.Games;

/// <summary>
/// xUnit does not run the tests of one collection side by side. These need that, as they reach the
/// game through static members such as SheepHomingLevel.Instance and EventManager.
/// </summary>
[Collection("client")]
public sealed class HomingTests : IDisposable
{
    /// <summary>From the door round what stands in the middle, and back.</summary>
    private static readonly Vector2[] Bay = [new(-2, 4), new(-2, 0), new(2, 0), new(2, 4)];

    /// <summary>
    /// xUnit builds the class anew for each case and disposes of it afterwards, so each row of a
    /// theory has a host of its own.
    /// </summary>
    private readonly TestHost host = new(SheepHomingEnter.Instance);

    public void Dispose() => host.Dispose();

    /// <summary>Round all sheep, round one of them, round everybody with the wolf, round nobody.</summary>
    [Theory]
    [InlineData("Finish True 51", -2, 1.8f)]
    [InlineData("Finish False 51", -2, 0)]
    [InlineData("Finish False 51", -4, 1.8f)]
    [InlineData("Finish False 51", -0.7f, -0.6f)]
    public void OnlyAllSheepWithoutAWolfCount(string result, float left, float right)
    {
        var player = host.Play();
        Put(player, "Sheep", new(-1.2f, 2), new(1, 2), new(1.2f, 0.8f));
        Put(player, "Wolf", [new(-3.2f, 2)]);
        // The sheep stand between x = -1.2 and 1.2, the wolf at -3.2. From -2 to 1.8 the line
        // holds the three sheep alone, up to 0 just the one at -1.2; from -4 it takes in the wolf
        // too, and between -0.7 and -0.6 there is nobody.
        Draw(player, 1, new(left, 4), new(left, 0), new(right, 0), new(right, 4));
        player.Until(() => host.Heard.Count > 0, 12);
        // Another second is played so that a second report would show up: Assert.Equal compares
        // the whole list.
        player.Seconds(1);
        Assert.Equal([result], host.Heard);
    }

    /// <summary>Wherever one begins, either way round, a little too far or not quite to the end.</summary>
    [Theory]
    [InlineData(90, 380)]
    [InlineData(90, -380)]
    [InlineData(-90, 380)]
    [InlineData(-90, -340)]
    [InlineData(180, -385)]
    [InlineData(180, -420)]
    public void ARingRoundAllSheepBringsThemHome(float start, float turn)
    {
        var player = host.Play();
        // Ring gives 21 points in 20 equal steps on an ellipse about (0, 1.1). From 90 degrees it
        // begins at (0, 3.1); a turn of 380 goes on in steps of 19 degrees and ends 20 past the
        // beginning, while -340 stops 20 short of it.
        Draw(player, 2, Ring(start, turn));
        player.Until(() => host.Heard.Count > 0, 12);
        Assert.Equal(["Finish True 51"], host.Heard);
    }

    /// <summary>A ring round four sheep that leaves out the wolf between them: much more rope comes home than it takes to go round them.</summary>
    [Fact]
    public void ARopeMayLieRoundTheFlockInManyBends()
    {
        var player = host.Play(3);
        // The line goes round from x = -3 to 3, then comes back in at x = 0.9, runs down to z =
        // 0.6 and up again at -0.9, so the strip between lies outside. That is about 28.3 units of
        // line, where the plain rectangle would take 22.4.
        Draw(player, 3, new(-1, 4.3f), new(-3, 4.2f), new(-3, -1), new(3, -1), new(3, 4.2f), new(0.9f, 4.2f), new(0.9f, 0.6f), new(-0.9f, 0.6f), new(-0.9f, 3));
        player.Until(() => host.Heard.Count > 0, 12);
        Assert.Equal(["Finish True 51"], host.Heard);
    }

    /// <summary>The wolf stands a hand's breadth beside the line.</summary>
    [Theory]
    [InlineData(false, "Finish True 51")]
    [InlineData(true, "Finish False 51")]
    public void ARopeWithBurrsTakesAlongWhomItTouches(bool hasBurrs, string result)
    {
        var player = host.Play();
        SheepHomingLevel.Instance!.CatchesByTouch = hasBurrs;
        Put(player, "Sheep", new(-1, 2), new(1, 2), new(0, 0.8f));
        // The left side of Bay is at x = -2, so the wolf is 0.45 outside the line and counts just
        // when touching does.
        Put(player, "Wolf", [new(-2.45f, 2)]);
        Draw(player, 1, Bay);
        player.Until(() => host.Heard.Count > 0, 12);
        Assert.Equal([result], host.Heard);
    }

    /// <summary>The wolf runs into the rope when the first sheep is in.</summary>
    [Fact]
    public void WhoeverComesToTheDoorLateStaysOutside()
    {
        var player = host.Play();
        var level = SheepHomingLevel.Instance!;
        level.CatchesByTouch = true;
        Put(player, "Sheep", new(-1, 2), new(1, 2), new(0, 0.8f));
        Put(player, "Wolf", [new(-4, -2)]);
        Draw(player, 1, Bay);
        player.Until(() => level.Animals.Exists(animal => !animal.Object.IsActive), 12, "the first sheep at home");
        var rope = level.Rope.Positions[level.Rope.Positions.Length / 2];
        // The wolf is put on the middle of the rope as it lies at this moment. X and Z go in as X
        // and Y, because Put turns Y back into depth.
        Put(player, "Wolf", [new(rope.X, rope.Z)]);
        player.Until(() => host.Heard.Count > 0, 5, "the end");
        Assert.Equal(["Finish True 51"], host.Heard);
    }

    [Fact]
    public void AListenerThatFailsHoldsNoRopeUp()
    {
        var player = host.Play();
        using (player.World.Use()) EventManager.AddEvent("LevelStart", () => throw new InvalidOperationException());
        Draw(player, 2, Ring(0, 360));
        player.Until(() => host.Heard.Count > 0, 12);
        Assert.Equal(["Finish True 51"], host.Heard);
    }

    /// <summary>Also when it has asked for events before there was a game.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AScriptOfTheClientHearsTheGameOnShow(bool wasEarly)
    {
        using var _ = host.World.Use();
        if (wasEarly) EventManager.DispatchEvent("LevelStart");
        host.Play();
        var isHeard = false;
        EventManager.AddEvent("Failed", () => isHeard = true);
        host.Game.Fail();
        Assert.True(isHeard);
    }

    [Fact]
    public void TheClockStopsWhenAllAreAtTheDoor()
    {
        var player = host.Play();
        var level = SheepHomingLevel.Instance!;
        Put(player, "Sheep", new(-1, 2), new(1, 2), new(0, 0.8f));
        Put(player, "Wolf", [new(-4, -2)]);
        Draw(player, 1, Bay);
        player.Until(() => level.Animals.Exists(animal => !animal.Object.IsActive), 12, "the first sheep at home");
        level.totalTime = 0;
        player.Until(() => host.Heard.Count > 0, 5, "the end");
        Assert.Equal(["Finish True 51"], host.Heard);
    }

    [Theory]
    [InlineData(false, "All sheep must be inside.")]
    [InlineData(true, "Go close by: burrs hold on to wool.")]
    public void WhoeverForgetsASheepIsToldWhatThisRopeCanDo(bool hasBurrs, string tip)
    {
        var player = host.Play();
        SheepHomingLevel.Instance!.CatchesByTouch = hasBurrs;
        Put(player, "Sheep", new(-1, 2), new(1, 2), new(-4, -2));
        Put(player, "Wolf", [new(4, -2)]);
        Draw(player, 1, Bay);
        player.Until(() => host.Heard.Count > 0, 12);
        Assert.Equal(tip, new HomingPage().Loss.Tip);
    }

    /// <summary>The pond reaches out of the picture, and so does the finger's way. Without burrs nobody could win there.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OnlyBurrsGetTheSheepAtTheShore(bool hasBurrs)
    {
        var player = host.Play(10);
        SheepHomingLevel.Instance!.CatchesByTouch = hasBurrs;
        // Sorted by x, so that the first value expected below belongs to the leftmost sheep,
        // whatever order FindAll has.
        var flock = player.World.FindAll<Animals>().Where(animal => animal.AnimalsType == AnimalsType.Yang).OrderBy(animal => animal.Place.X).ToArray();
        Draw(player, 2, new(-3.3f, 4.3f), new(-3.3f, 1), new(-0.9f, -0.3f), new(0.6f, -0.7f), new(2.6f, 2.6f), new(2.6f, 4.3f));
        player.Seconds(0.5f);
        Assert.Equal([hasBurrs, true, true], flock.Select(sheep => sheep.IsCaught));
    }

    [Fact]
    public void WhereAHedgeFellOneSeesBareSoil()
    {
        var player = host.Play(9);
        // Counted before the event, since afterwards there must be no ChangeRoot left to count.
        var hedges = player.World.FindAll<ChangeRoot>().Count();
        using (player.World.Use()) EventManager.DispatchEvent("LevelStart");
        player.Seconds(1);
        Assert.Empty(player.World.FindAll<ChangeRoot>());
        Assert.Equal(hedges, player.World.FindAll<Transform>().Count(place => place.Name == "Soil(Clone)"));
    }

    [Fact]
    public void ATapIsNoLine()
    {
        var player = host.Play();
        player.Press(new Vector3(0, 0, 0));
        Assert.False(SheepHomingLevel.Instance!.IsHauling);
        Assert.True(SheepHomingLevel.Instance.Pen.Enabled);
        Assert.Equal(3, SheepHomingLevel.Instance.TotalNum);
    }

    private static void Put(GamePlayer player, string name, params Vector2[] places)
    {
        // Zip stops at the shorter side: animals beyond the places given stay where the level put
        // them, and places beyond the animals are dropped. Who gets which place depends on the
        // order of FindAll.
        foreach (var (animal, place) in player.World.FindAll<Animals>().Where(animal => animal.Object.Name == name).Zip(places))
            animal.Transform.Position = new(place.X, 0, place.Y);
    }

    /// <summary>
    /// The drag needs points of the picture, so each place is taken 0.12 above the ground and
    /// projected by PointOf. The seconds are for the whole way, not for one stretch.
    /// </summary>
    private static void Draw(GamePlayer player, float seconds, params Vector2[] line) =>
        player.Drag(seconds, [.. line.Select(place => player.PointOf(new Vector3(place.X, 0.12f, place.Y)))]);

    /// <summary>Round the middle of the flock.</summary>
    private static Vector2[] Ring(float start, float turn) =>
        [.. Enumerable.Range(0, 21).Select(i => MathF.SinCos(float.DegreesToRadians(start + turn * i / 20)))
            .Select(way => new Vector2(2.3f * way.Cos, 1.1f + 2 * way.Sin))];
}
