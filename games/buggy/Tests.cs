/*
 * Plays the race in a test host and checks its rules: what a knock takes, which wheel is replaced,
 * how the rival keeps pace, and how water, walls and the ridge behave. Most tests call Start,
 * which returns once the race is on, then move the runners to the place of interest and let frames
 * pass. Rules about parts are checked directly on the held data, without driving. The runners come
 * from GameManager.Instance, which is shared, so one race has to be over before the next begins.
 */
using Client.Games;
using PartsRace;

namespace Tests.Games;

/// <summary>
/// Tests of one collection do not run side by side, which the shared Instance fields need.
/// </summary>
[Collection("client")]
public class BuggyTests
{
    /// <summary>
    /// Ids of parts, as the table of StaticPool knows them.
    /// </summary>
    private const int Frame = 11, Wheel = 12, Motor = 13, Nose = 14, BetterWheel = 22, BestWheel = 32, BestNose = 34, Skis = 46;

    private static GamePage Page => GamePage.Games.First(page => page.Name == "buggy");

    public static TheoryData<int> Levels => [.. Enumerable.Range(1, Page.Levels)];

    /// <summary>
    /// One case for each level of the page, so a new level is tested without a change here.
    /// </summary>
    [Theory, MemberData(nameof(Levels))]
    public void EachRaceCanBeWonAndLost(int level) => Page.LetAllPlay(level);

    /// <summary>With what a runner holds, and how many of it a knock takes.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(0, 0, Skis)]
    [InlineData(1, 1, Frame)]
    [InlineData(1, 2, Frame, Wheel)]
    [InlineData(3, 5, Frame, Wheel, Wheel, Motor, Nose)]
    public void AKnockTakesMostOfIt(int least, int most, params int[] parts)
    {
        using var host = Start(2, out var runner, out _);
        var held = runner.Parts;
        // The number of lost parts varies within a range, so one try would prove little. Each
        // round starts from empty hands.
        for (var turn = 0; turn < 20; turn++)
        {
            held.OnReset();
            foreach (var part in parts) held.OnTriggerCollectable(Part(part));
            var dropped = held.OnDropParts();
            // A most of 0 stands for nothing to lose. Skis alone are such a case: they do not fall
            // off, so a runner with nothing else is treated as empty-handed.
            if (most == 0) Assert.Null(dropped);
            else Assert.InRange(dropped!.Count, least, most);
            // The body goes first, and nothing that swims falls off.
            if (parts.Contains(Nose)) Assert.Equal(Nose, dropped![0].Id);
            Assert.Equal(parts.Contains(Skis), held.CheckIsUpWater());
        }
    }

    [Fact]
    public void AThirdWheelTakesThePlaceOfTheWorse()
    {
        using var host = Start(2, out var runner, out _);
        var held = runner.Parts.CollectableData;
        // The result says whether the front slot changed. The first wheel goes to the front, the
        // best one to the back, and the better one then replaces the plain wheel in front.
        Assert.Equal([true, false, true], new[] { Wheel, BestWheel, BetterWheel }.Select(wheel => held.UpdateData(Part(wheel))));
        Assert.Equal([BetterWheel, BestWheel], held.wheels.Select(wheel => wheel.Id));
        // No wheel, so not the front one either. The body after it takes its place although its id
        // is lower: bodies are not compared as wheels are.
        Assert.False(held.UpdateData(Part(BestNose)));
        held.UpdateData(Part(Nose));
        Assert.Equal(Nose, held.body!.Id);
    }

    /// <summary>By how far the player is ahead, and what he thought before.</summary>
    [Theory]
    [InlineData(AiState.Normal, 49, AiState.Normal)]
    [InlineData(AiState.Normal, 60, AiState.RunAfter)]
    [InlineData(AiState.RunAfter, 18, AiState.RunAfter)]
    [InlineData(AiState.RunAfter, 16, AiState.RunAfterStay)]
    [InlineData(AiState.RunAfter, -5, AiState.Normal)]
    [InlineData(AiState.RunAfterStay, 10, AiState.Normal)]
    [InlineData(AiState.Normal, -100, AiState.SlowWait)]
    [InlineData(AiState.SlowWait, -20, AiState.SlowWait)]
    [InlineData(AiState.SlowWait, 5, AiState.Normal)]
    public void TheRivalKeepsTheRaceClose(AiState before, float ahead, AiState after)
    {
        // Each case sets a gap and an earlier state, and looks at what the rival makes of them.
        using var host = Start(3, out var runner, out var rival);
        // They hardly move.
        (runner.moveSpeed, rival.moveSpeed) = (1, 0);
        host.Stage.Frames(2);
        // The gap is put on whoever leads: 60 sets the player at 70 and the rival at 10, and -100
        // sets the player at 10 and the rival at 110.
        runner.Transform.Position = new(-5, 0, 10 + MathF.Max(0, ahead));
        rival.Transform.Position = new(5, 0, 10 + MathF.Max(0, -ahead));
        // Set after the frames above, which might have changed it.
        rival.Get<AIPlayer>()!.CurState = before;
        host.Stage.Frames();
        Assert.Equal(after, rival.Get<AIPlayer>()!.CurState);
    }

    /// <summary>However fast he catches up, a rock does not drive him over the edge of a road without walls.</summary>
    [Theory]
    [InlineData(20)]
    [InlineData(46)]
    public void TheRivalStaysOnTheRidge(int speed)
    {
        // The player stands at 110 along the ridge and the rival starts at 2. In RunAfter his
        // speed comes from hers, up to 1.25 times as much, so her moveSpeed sets his pace.
        using var host = Start(10, out var runner, out var rival);
        var ridge = host.Game.World!.Find("Ridge")!.Transform;
        (runner.Transform.Position, rival.Transform.Position) = (ridge.ToWorld(new(0, 0, 110)), ridge.ToWorld(new(0, 0, 2)));
        // She waits there, and he thinks that she is as fast as that.
        (runner.Enabled, runner.moveSpeed, rival.Get<AIPlayer>()!.CurState) = (false, speed, AiState.RunAfter);
        // Stops at 90, before he reaches her. His height must then be within half a unit of 0, or
        // he has gone over the edge.
        host.Stage.Until(() => ridge.ToLocal(rival.Transform.Position).Z > 90);
        Assert.Equal(0, rival.Transform.Position.Y, 0.5f);
    }

    [Fact]
    public void WhoeverHoldsNothingLosesByAKnockAndAFinishAfterThatIsNotHeard()
    {
        using var host = Start(2, out var runner, out var rival);
        using (host.Game.World!.Use())
        {
            // The rival has no parts either, but his knock leaves the race running. Only the
            // player's ends it.
            rival.OnTriggerObstacle();
            Assert.Equal(GameState.Playing, GameManager.Instance!.State);
            runner.OnTriggerObstacle();
        }

        // Comes after the loss, so it must add nothing: the host hears a single finish, and that
        // is False.
        host.Game.Success();
        host.Stage.Frames(3);
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    [Fact]
    public void WhoeverFallsOffTheRidgeIsNotToldOfRocks()
    {
        using var host = Start(10, out var runner, out _);
        // Sets her 20 units beside the middle of the ridge, so that she falls. The loss has to
        // name the missing road as its reason.
        runner.Transform.Position = host.Game.World!.Find("Ridge")!.Transform.ToWorld(new(20, 0, 40));
        host.Stage.Until(() => host.Heard.Count > 0);
        Assert.Equal("There was no road any more.", Page.Loss.What);
    }

    [Fact]
    public void SkisCarryOverWaterAndStayThere()
    {
        using var host = Start(5, out var runner, out _);
        var canal = host.Game.World!.Find("Canal")!.Transform;
        // A real pick-up from the level is used, not just its data, because the runner takes the
        // model and the text from it.
        using (host.Game.World.Use()) runner.OnTriggerCollectable(host.Game.World.FindAll<Collectable>().First(part => part.StaticItem.Id == Skis));
        runner.Transform.Position = canal.ToWorld(new(-2, 0, -8));
        // 30 units on she still has to be at the height of the road, so the skis have carried her.
        host.Stage.Until(() => runner.Transform.Position.Z > canal.Position.Z + 30);
        Assert.Equal(0, runner.Transform.Position.Y, 0.1f);
        host.Stage.Until(() => runner.Transform.Position.Z > canal.Position.Z + 78);
        // Beyond the canal the skis are gone, and she can no longer float.
        Assert.False(runner.Parts.CheckIsUpWater());
    }

    [Fact]
    public void AQuickFingerLeadsAwayFromAWall()
    {
        using var host = Start(2, out var runner, out _);
        var screen = host.World.Device.Worlds;
        // The walls are searched only for a runner who holds something, so one part is needed
        // here.
        runner.Parts.OnTriggerCollectable(Part(Frame));
        runner.Transform.Position = new(7, 0, 10);
        screen.PointerDown(new(360, 400));
        host.Stage.Frames(5);
        // The finger jumps 200 dots to the left in one move. The wall on the right must not
        // swallow that pull, and within 20 frames she has to be clearly away from it.
        screen.PointerMove(new(160, 400));
        host.Stage.Frames(20);
        Assert.True(runner.Transform.Position.X < 5, $"{runner.Transform.Position}");
    }

    /// <summary>The race is on.</summary>
    private static TestHost Start(int level, out Player runner, out Player rival)
    {
        // The caller has to dispose of the host. Both runners are read only after the state is
        // Playing, when the level has been built.
        var host = new TestHost(PartsRaceEnter.Instance);
        host.Play(level).Press(new Vector2(360, 700));
        host.Deliver();
        host.Stage.Until(() => GameManager.Instance!.State == GameState.Playing);
        runner = GameManager.Instance!.Runner!.Get<Player>()!;
        rival = GameManager.Instance.AiRunner!.Get<Player>()!;
        return host;
    }

    /// <summary>
    /// The id has to be in the table; null is not expected.
    /// </summary>
    private static PartStaticItem Part(int id) => StaticPool.Parts.GetByKey(id)!;
}
