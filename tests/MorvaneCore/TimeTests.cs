/*
 * Checks timers and sequences of timed parts against a clock that is stepped by hand. Timers come
 * from the shared TimerManager, while tests of sequences first put a fresh ClownController in
 * place, so that none inherits running parts from another. Most results are notes of the form time
 * or frame, colon, name or value, which Take returns in the order they were made.
 */
using Morvane;
using ZaviZaror;

namespace Tests.MorvaneCore;

public class TimeTests
{
    private sealed class Act(Trial trial, string name) : Clown
    {
        protected override void Excute() => trial.Notes.Add($"{trial.World.Clock.Time:0.##}:{name}");
    }

    /// <summary>
    /// With a duration of 1, frames of 0.375 reach 1.125 in the third, which leaves 0.125. A frame
    /// of 2.5 calls once and keeps 1.5; the next two frames add 0.25 each and take 1 off, leaving
    /// 0.75 and 0. With a duration of 0 nothing is taken off, so the time just adds up.
    /// </summary>
    [Theory]
    [InlineData(1, "0.375 0.375 0.375 0.375 0.375 0.375", "3:0.125 6:0.25")]
    [InlineData(1, "2.5 0.25 0.25", "1:1.5 2:0.75 3:0")]
    [InlineData(0, "0.25 0.25", "1:0.25 2:0.5")]
    public void ATimerCallsAtMostOnceAFrameAndMakesUpForTheRest(float duration, string frames, string calls)
    {
        using var trial = new Trial();
        using var here = trial.Use();
        var frame = 0;
        TimerManager.Instance.StartTimer(timer => trial.Notes.Add($"{frame}:{timer.CurTime:0.###}"), duration);
        foreach (var seconds in frames.Split(' '))
        {
            frame++;
            trial.Frames(1, float.Parse(seconds));
        }

        Assert.Equal(calls, trial.Take());
    }

    [Fact]
    public void ATimerForOnceStaysOverUnlessItIsStartedAnew()
    {
        using var trial = new Trial();
        using var here = trial.Use();
        // Its exception must not keep the other two timers from running.
        var failed = TimerManager.Instance.StartOnceTimer(_ => throw new InvalidOperationException("A script fails."), 0.5f);
        // Restart within the callback does not save a timer for once, but Start does: eight frames
        // are 2 seconds, so again is called 4 times at 0.5 each.
        var over = TimerManager.Instance.StartOnceTimer(timer => timer.Restart(), 0.5f);
        var again = TimerManager.Instance.StartOnceTimer(timer => timer.Start(), 0.5f);
        trial.Frames(8);
        Assert.False(over.IsRunning);
        Assert.True(over is Morvane.Timer { IsDestroyed: true });
        Assert.True(failed is Morvane.Timer { IsDestroyed: true });
        Assert.Equal(4, again.TriggerCount);
        again.Pause();
        trial.Frames(8);
        Assert.Equal(4, again.TriggerCount);
    }

    [Fact]
    public void ASequenceStartsEachPartWhenItsTimeHasCome()
    {
        using var trial = new Trial();
        using var here = trial.Use();
        ClownController.Instance = new ClownController();
        trial.Frames();
        // Run comes after this frame, so the first pass of the sequence is one frame of 0.25
        // later.
        var start = trial.World.Clock.Time + 0.25f;
        var made = new ClownSequenceBuilder()
            .Append(new Act(trial, "first") { BlockTime = 1 })
            .AppendInterval(0.5f)
            .AppendCallback(() => trial.Notes.Add($"{trial.World.Clock.Time:0.##}:call"))
            .Insert(0.2f, new Act(trial, "second") { BlockTime = 2 })
            .OnComplete(() => trial.Notes.Add($"{trial.World.Clock.Time:0.##}:done"))
            .Build();
        // The appended parts end at 1 + 0.5 = 1.5, the inserted one at 0.2 + 2 = 2.2, and the
        // later end counts. In steps of 0.25 the callback is due in the sixth pass and the end in
        // the ninth, at 2.25.
        Assert.Equal(2.2f, made.BlockTime);
        made.Run();
        trial.Frames(20);
        // The pass that starts it steps it once already, as it comes after the controller.
        Assert.Equal($"{start:0.##}:first {start:0.##}:second {start + 1.25f:0.##}:call {start + 2:0.##}:done", trial.Take());
        Assert.True(ClownController.Instance.IsEmpty());
    }

    [Fact]
    public void WhatIsKilledEndsWithoutAWord()
    {
        using var trial = new Trial();
        using var here = trial.Use();
        ClownController.Instance = new ClownController();
        var part = new Act(trial, "part") { BlockTime = 1 };
        var made = new ClownSequence();
        made.Append(part).AppendCallback(() => trial.Notes.Add("call"));
        made.OnComplete(() => trial.Notes.Add("done"));
        // It would never come to the end of itself.
        Assert.Throws<MorvaneFrameworkException>(() => made.Append(new ClownSequence().Append(made)));
        made.Run();
        // Three frames are 0.75 seconds, so the kill falls within the part, which lasts 1.
        trial.Frames(3);
        made.Kill();
        trial.Frames(8);
        // Take puts a blank between notes, so no blank means that neither call nor done followed
        // the part.
        Assert.DoesNotContain(' ', trial.Take());
        Assert.True(made.IsDestroyed && part.IsDestroyed);
    }

    [Fact]
    public void WhatIsGoneBeforeItsTurnNeverBegins()
    {
        using var trial = new Trial();
        using var here = trial.Use();
        ClownController.Instance = new ClownController();
        var next = new Act(trial, "next");
        // The callback stands before next in the sequence and destroys it, so its turn comes when
        // it is already gone.
        new ClownSequenceBuilder().AppendCallback(next.Destroy).Append(next).Build().Run();
        trial.Frames(2);
        Assert.Equal("", trial.Take());
    }
}
