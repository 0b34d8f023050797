/*
 * Steps a small world by hand and checks how its clock limits time and when delayed calls run.
 * Scaled time is capped for a long frame while real time is not, and bad numbers must not keep a
 * step from returning.
 */
namespace Tests.Time;

public sealed class ClockTests : IDisposable
{
    private sealed class Actor : Component;

    private readonly Stage stage = new();

    private World World => stage.World;

    public void Dispose() => stage.Dispose();

    [Fact]
    public void ALongFrameCountsOnlyItsBeginning()
    {
        World.Step(3);
        Assert.Equal(0.1f, World.Clock.Delta, 3);
        // Of the 3 seconds 0.1 count as game time. The last argument is the number of decimals
        // compared.
        Assert.Equal(0.1f, World.Clock.Time, 3);
        Assert.Equal(3, World.Clock.RealTime, 3);
    }

    [Fact]
    public void AStepAlwaysTakesSomeTime()
    {
        World.Clock.FixedStep = 0;
        World.Step(0.01f);
        Assert.True(World.Clock.FixedStep > 0);
    }

    [Fact]
    public void DelayedCallsComeByTheirTimeAndThenAsTheyWereAskedFor()
    {
        var actor = World.Create<Actor>("actor");
        var heard = new List<string>();
        actor.CallLater(() => heard.Add("late"), 0.09f);
        actor.CallLater(() => heard.Add("first"), 0.05f);
        actor.CallLater(() => heard.Add("second"), 0.05f);
        // One step makes all three due, so the order comes from the due times 0.05, 0.05 and 0.09,
        // and for equal times from the order of asking.
        World.Step(0.1f);
        Assert.Equal(["first", "second", "late"], heard);
    }

    [Fact]
    public void ADelayedCallMayStepTheWorldItself()
    {
        var actor = World.Create<Actor>("actor");
        var count = 0;
        // The inner step begins while the second call is due as well; that call must be neither
        // lost nor run twice.
        actor.CallLater(() => World.Step(0.1f), 0.05f);
        actor.CallLater(() => count++, 0.05f);
        World.Step(0.1f);
        Assert.Equal(1, count);
    }

    [Fact]
    public void ANightInWhichTheMachineSleptIsNotMadeUpFor()
    {
        var count = 0;
        World.Create<Actor>("actor").CallLater(() => count++, 0, 0.25f, realTime: true);
        // 28800 seconds at an interval of 0.25 would be 115200 calls. The long step makes one, and
        // the next quarter of a second one more.
        World.Step(8 * 3600);
        World.Step(0.25f);
        Assert.Equal(2, count);
    }

    /// <summary>Such as 1 / 0 in a script: it would be work without end.</summary>
    [Fact]
    public void AWrongNumberHoldsUpNoFrame()
    {
        var clock = World.Clock;
        clock.Scale = float.PositiveInfinity;
        clock.FixedStep = float.NaN;
        stage.Frames();
        clock.Scale = 1;
        var player = World.Create<ClipPlayer>("Player");
        player.Speed = float.PositiveInfinity;
        player.Play(new Clip("walk", 1, true) { Events = { new() { Time = 0.5f, Method = "OnStep" } } });
        // float.Epsilon is so small that adding it to a time such as 0.05 changes nothing, so
        // catching up by adding intervals would not end.
        player.CallLater(() => { }, 0, float.Epsilon);
        World.Create<Emitter>("Emitter").Rate = float.PositiveInfinity;
        stage.Frames(3);
        Assert.Equal(4, clock.Frame);
    }
}
