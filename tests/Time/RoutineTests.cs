/*
 * Runs iterator methods as routines of a component and checks when they go on, when they rest and
 * how they end. StartRoutine runs the first stretch itself; later ones run as the stage steps its
 * world. Most tests write to the shared list heard, so its order shows the order of events. A
 * stage frame lasts 1/60 second, which is where the expected frame numbers come from. Hiding,
 * stopping and destroying are tried from outside and from within a running routine.
 */
using System.Collections;

namespace Tests.Time;

public sealed class RoutineTests : IDisposable
{
    private sealed class Actor : Component
    {
        public List<string> Heard = [];

        /// <summary>
        /// Called by its name through CallLater, so renaming it means changing the strings too.
        /// </summary>
        public void Ring() => Heard.Add("ring " + Clock.Frame);
    }

    private sealed class Quiet : Component
    {
        /// <summary>
        /// Writes the transform every frame, so the allocation test covers moving objects and not
        /// just idle ones.
        /// </summary>
        protected override void OnUpdate() => Transform.LocalPosition += Vector3.UnitX;
    }

    private readonly Stage stage = new();
    private readonly Actor actor;
    private readonly List<string> heard = [];

    public RoutineTests() => actor = stage.World.Create("actor").Add<Actor>();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void TheFirstStretchRunsAtOnceAndNullWaitsForTheNextFrame()
    {
        IEnumerator Steps()
        {
            heard.Add("start");
            yield return null;
            heard.Add("frame " + stage.World.Clock.Frame);
            yield return Nested();
            heard.Add("after " + stage.World.Clock.Frame);
        }

        IEnumerator Nested()
        {
            heard.Add("nested");
            yield break;
        }

        var routine = actor.StartRoutine(Steps());
        Assert.Equal(["start"], heard);
        stage.Frames();
        // A nested routine that ends without waiting costs no frame: the outer one goes on in
        // frame 1 as well.
        Assert.Equal(["start", "frame 1", "nested", "after 1"], heard);
        Assert.False(routine.IsRunning);
    }

    [Fact]
    public void EachWaitEndsAtItsTime()
    {
        var until = false;
        IEnumerator Steps()
        {
            yield return Wait.Seconds(0.5f);
            heard.Add("scaled " + stage.World.Clock.Frame);
            yield return Wait.RealSeconds(0.5f);
            heard.Add("real " + stage.World.Clock.Frame);
            yield return Wait.Until(() => until);
            heard.Add("until");
            yield return Wait.Seconds(0);
            heard.Add("zero " + stage.World.Clock.Frame);
            foreach (object seconds in new object[] { 1, 1f, 1.0 })
            {
                yield return seconds;
                heard.Add($"{seconds.GetType().Name} {stage.World.Clock.Frame}");
            }
        }

        // At half speed 0.5 scaled seconds take 60 frames, while 0.5 real seconds take 30, which
        // gives 60 and 90. After frame 100 the condition holds, so it is seen in 101, and a wait
        // of zero still takes until 102. The plain numbers are scaled seconds of 120 frames each:
        // 222, 342 and 462.
        stage.World.Clock.Scale = 0.5f;
        actor.StartRoutine(Steps());
        stage.Frames(100);
        Assert.Equal(["scaled 60", "real 90"], heard);
        until = true;
        stage.Frames(2);
        Assert.Equal(["until", "zero 102"], heard[2..]);
        stage.Frames(360);
        Assert.Equal(["Int32 222", "Single 342", "Double 462"], heard[4..]);
    }

    [Fact]
    public void FixedStepAndEndOfFrameComeInTheirPlaces()
    {
        IEnumerator Steps()
        {
            for (var i = 0; i < 3; i++)
            {
                yield return Wait.FixedStep;
                heard.Add(stage.World.Clock.Delta == 0.02f ? "step" : "wrong");
            }

            yield return Wait.EndOfFrame;
            heard.Add("end");
        }

        actor.StartRoutine(Steps());
        // 0.07 seconds hold three fixed steps of 0.02, with 0.01 left over. During them Delta
        // reads as the fixed step, and the end of the same frame comes after them.
        stage.World.Step(0.07f);
        Assert.Equal(["step", "step", "step", "end"], heard);
    }

    [Fact]
    public void DeactivatingEndsRoutinesButNotDelayedCalls()
    {
        IEnumerator Steps()
        {
            while (true)
            {
                yield return null;
                heard.Add("step");
            }
        }

        actor.StartRoutine(Steps());
        actor.CallLater("Ring", 0.1f);
        // Going off and on again at once is enough to end the routine, so no later frame hears it.
        // The delayed call outlives this and the disabling below, and rings once when its 0.1
        // seconds, six frames, are over.
        actor.Object.SetActive(false);
        actor.Object.SetActive(true);
        actor.Enabled = false;
        stage.Frames(10);
        Assert.Empty(heard);
        Assert.Single(actor.Heard);
        // The component is still disabled here, which does not keep a new routine from running.
        actor.StartRoutine(Steps());
        stage.Frames();
        Assert.Single(heard);
    }

    [Fact]
    public void OneThatRestsGoesOnWhenItsObjectIsBack()
    {
        IEnumerator Steps(string name)
        {
            heard.Add(name);
            yield return null;
            heard.Add(name + " again");
        }

        actor.StartRoutine(Steps("seen"), rests: true);
        actor.Object.SetActive(false);
        // Started while its object is hidden, it does not even run its first stretch until the
        // object is back, and then after the older one.
        actor.StartRoutine(Steps("hidden"), rests: true);
        stage.Frames(3);
        Assert.Equal(["seen"], heard);
        actor.Object.SetActive(true);
        stage.Frames(2);
        Assert.Equal(["seen", "seen again", "hidden", "hidden again"], heard);
    }

    /// <summary>A level that was hidden for a moment goes on, and nothing in it goes on twice.</summary>
    [Fact]
    public void WhereAllWasHiddenRoutinesGoOnButForThoseThatBeginAnew()
    {
        IEnumerator Steps(string name)
        {
            for (var i = 1; ; i++)
            {
                heard.Add($"{name} {i}");
                yield return null;
            }
        }

        // Makes the actor's object the whole level, so hiding it lets routines rest without their
        // asking for it.
        stage.World.Whole = actor.Object;
        var renewed = stage.World.Create<Objects.Probe>("Renewed", actor.Transform);
        // Disabled until Do is set, so that the enabling below is the one that starts the routine.
        renewed.Enabled = false;
        renewed.Do = what =>
        {
            if (what == "enable") renewed.StartRoutine(Steps("new"));
        };
        renewed.Enabled = true;
        actor.StartRoutine(Steps("old"));
        actor.Object.SetActive(false);
        stage.Frames(3);
        actor.Object.SetActive(true);
        stage.Frames();
        // Showing the level enables the probe again, which starts a second "new 1". The one from
        // before must be gone, or "new 2" would be heard twice. The old routine goes on at 2 in
        // the next frame, ahead of the younger one.
        Assert.Equal(["new 1", "old 1", "new 1", "old 2", "new 2"], heard);
    }

    [Theory, InlineData(null, true), InlineData(false, false)]
    public void InALevelRoutinesRestWithWhoeverIsHiddenUnlessTheyAreToEnd(bool? rests, bool goesOn)
    {
        var turns = 0;
        IEnumerator Steps()
        {
            // Counts resumptions: the first stretch stops at the yield before turns++ is reached.
            for (; ; turns++) yield return null;
        }

        stage.World.Whole = actor.Object;
        var part = stage.World.Create<Objects.Probe>("Part", actor.Transform);
        part.StartRoutine(Steps(), rests);
        foreach (var isShown in new[] { false, true })
        {
            part.Object.SetActive(isShown);
            stage.Frames(3);
        }

        // Three frames pass hidden and three shown. A resting routine counts the shown ones, an
        // ended one none.
        Assert.Equal(goesOn ? 3 : 0, turns);
    }

    [Fact]
    public void WhatAComponentBeginsInItsEndEndsWithIt()
    {
        var turns = 0;
        IEnumerator Steps()
        {
            for (; ; turns++) yield return null;
        }

        var last = stage.World.Create<Objects.Probe>("Last");
        last.Do = what =>
        {
            if (what == "destroy") last.StartRoutine(Steps());
        };
        last.DestroyNow();
        stage.Frames(3);
        // Zero means that it was not resumed; its first stretch would not have counted.
        Assert.Equal(0, turns);
    }

    [Fact]
    public void StoppingFromInsideEndsAtTheNextWaitAndAnErrorEndsItsRoutine()
    {
        IEnumerator Steps()
        {
            // Stops the very routine that is running. An iterator cannot be broken off in the
            // middle, so it runs on to its next yield and is then dropped.
            actor.StopRoutines();
            heard.Add("still here");
            yield return null;
            heard.Add("wrong");
        }

        IEnumerator Failing()
        {
            yield return null;
            throw new InvalidOperationException("on purpose");
        }

        IEnumerator WaitingForWhatFails()
        {
            // Throws from the condition instead of the iterator, in frame 2, while the world is
            // checking the wait.
            yield return Wait.Until(() => stage.World.Clock.Frame > 1 ? throw new InvalidOperationException("on purpose") : false);
        }

        actor.StartRoutine(Steps());
        // Started after Steps, whose StopRoutines would otherwise end these as well. Their errors
        // must not come out of Frames.
        Routine[] failing = [actor.StartRoutine(Failing()), actor.StartRoutine(WaitingForWhatFails())];
        stage.Frames(3);
        Assert.Equal(["still here"], heard);
        Assert.DoesNotContain(failing, routine => routine.IsRunning);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void HoweverARoutineIsStoppedWhatItHoldsEndsOnceFromTheInsideOut(bool fromInside)
    {
        IEnumerator Outer(Action stop)
        {
            try
            {
                // Yielding the inner iterator does not tie it to this one: disposing the outer
                // would not run the inner finally block. Whoever ends the routine has to end both,
                // innermost first.
                yield return Inner(stop);
            }
            finally
            {
                heard.Add("outer");
            }
        }

        IEnumerator Inner(Action stop)
        {
            try
            {
                yield return null;
                if (fromInside) stop();
                heard.Add("still here");
                yield return null;
            }
            finally
            {
                heard.Add("inner");
                // Asks for the end again while it is under way and then fails. Neither may run a
                // block twice or keep the outer one from its turn.
                stop();
                throw new InvalidOperationException("on purpose");
            }
        }

        Action<Actor>[] ways =
        [
            static owner => owner.StopRoutines(),
            static owner => owner.Object.SetActive(false),
            static owner => owner.DestroyNow(),
            static owner => owner.Object.DestroyNow(),
            static owner => owner.World.Close(),
        ];
        foreach (var stop in ways)
        {
            heard.Clear();
            // Every way gets a stage of its own, since closing the world or destroying the owner
            // leaves nothing to use for the next.
            using var place = new Stage();
            var owner = place.World.Create<Actor>("owner");
            owner.StartRoutine(Outer(() => stop(owner)));
            if (fromInside) place.Frames();
            else stop(owner);
            // Runs once more after the end, so that anything still scheduled would be heard.
            place.Frames();
            Assert.Equal([.. fromInside ? ["still here"] : Array.Empty<string>(), "inner", "outer"], heard);
        }
    }

    [Fact]
    public void WhatARoutineHoldsEndsWhileAllAroundItIsStillThere()
    {
        IEnumerator Steps()
        {
            try
            {
                yield return Wait.Seconds(9);
            }
            finally
            {
                heard.Add("routine");
            }
        }

        actor.Object.Add<Objects.Probe>().Heard = heard;
        actor.StartRoutine(Steps());
        // Drops what the probe wrote while it was set up, so the list holds just the destruction:
        // the finally block falls between disable and destroy.
        heard.Clear();
        actor.Object.DestroyNow();
        Assert.Equal([" disable", "routine", " destroy"], heard);
    }

    [Fact]
    public void ARoutineMayStartAndStopOthersAsItEnds()
    {
        IEnumerator Steps(string name, Action? atEnd = null)
        {
            try
            {
                for (; ; heard.Add(name)) yield return null;
            }
            finally
            {
                heard.Add(name + " ends");
                atEnd?.Invoke();
            }
        }

        var other = stage.World.Create<Actor>("other");
        other.StartRoutine(Steps("other"));
        actor.StartRoutine(Steps("older"));
        // Its finally block starts a routine and hides another object while StopRoutines is still
        // at work. The younger one ends first; the other object's routine ends after the older
        // one, not in the midst of this block. The new routine is not caught by the stop and goes
        // on in the next frame.
        actor.StartRoutine(Steps("younger", () =>
        {
            actor.StartRoutine(Steps("new"));
            other.Object.SetActive(false);
        }));
        actor.StopRoutines();
        stage.Frames();
        Assert.Equal(["younger ends", "older ends", "other ends", "new"], heard);
        actor.DestroyNow();
        Assert.Equal("new ends", heard[^1]);
    }

    [Fact]
    public void WhenOneStepsTheWorldItselfTheOthersGoOn()
    {
        IEnumerator Steps(Action act)
        {
            yield return null;
            act();
        }

        actor.StartRoutine(Steps(() => heard.Add("first")));
        // Steps the world while the world is going through its routines. The last one must still
        // run, and run once, whichever of the two steps reaches it.
        actor.StartRoutine(Steps(() => stage.World.Step(0.01f)));
        actor.StartRoutine(Steps(() => heard.Add("last")));
        stage.Frames();
        Assert.Equal(["first", "last"], heard);
    }

    [Fact]
    public void RepeatedCallsKeepTheirRhythmUntilCancelled()
    {
        actor.CallLater("Ring", 0, 0.1f);
        Assert.Empty(actor.Heard);
        stage.Frames(30);
        // The first call is due at once and comes with frame 1. The later ones count from the
        // start and not from that frame, so 0.1 seconds fall on frame 6 and not 7, and the rhythm
        // does not drift.
        Assert.Equal(["ring 1", "ring 6", "ring 12", "ring 18", "ring 24", "ring 30"], actor.Heard);
        Assert.True(actor.IsCallPending("Ring"));
        actor.CancelCalls("Ring");
        stage.Frames(30);
        Assert.Equal(6, actor.Heard.Count);
        Assert.False(actor.IsCallPending());
    }

    [Fact]
    public async Task PostedWorkFromAnotherThreadRunsInOrder()
    {
        await Task.Run(() =>
        {
            for (var i = 0; i < 100; i++)
            {
                // A for loop has one variable for all its turns, so without this copy the posted
                // actions would see a later i.
                var number = i;
                stage.World.Post(() => heard.Add(number.ToString()));
            }
        }, TestContext.Current.CancellationToken);
        stage.Frames();
        Assert.Equal(Enumerable.Range(0, 100).Select(i => i.ToString()), heard);
    }

    [Fact]
    public void NoSecondThreadGetsIntoAWorldAtWork()
    {
        Exception? problem = null;
        void Come()
        {
            try
            {
                stage.Frames();
            }
            catch (InvalidOperationException error)
            {
                // Caught on the thread itself, as an unhandled exception there would end the test
                // process.
                problem = error;
            }
        }

        void Try()
        {
            var other = new Thread(Come);
            other.Start();
            // Waits for the thread to end, so problem is settled before the test reads it.
            other.Join();
        }

        // Use marks the world as busy on this thread until it is disposed, so the other thread's
        // step is refused.
        using (stage.World.Use()) Try();
        Assert.NotNull(problem);
        // Between two calls it may change hands.
        problem = null;
        Try();
        Assert.Null(problem);
    }

    [Fact]
    public void AQuietFrameAllocatesNothing()
    {
        IEnumerator Forever()
        {
            while (true) yield return null;
        }

        for (var i = 0; i < 100; i++) stage.World.Create("x", null, typeof(Quiet));
        actor.StartRoutine(Forever());
        // Lets the first frames do their one-time allocations before the measured one.
        stage.Frames(10);
        Allocation.None(() => stage.Frames());
    }

    [Fact]
    public void WhatIsOverIsForgottenAlthoughAnotherOneAlwaysRuns()
    {
        IEnumerator Steps()
        {
            yield return Wait.Seconds(0.05f);
        }

        // Hands back a weak reference alone, so the test keeps no strong one that would hold the
        // routine alive.
        WeakReference StartAndForget() => new(actor.StartRoutine(Steps()));

        var first = StartAndForget();
        // Each routine lasts about three frames and a new one starts every frame, so there is no
        // moment without one. Clearing up only when none is left would therefore keep the first
        // forever.
        for (var i = 0; i < 20; i++)
        {
            StartAndForget();
            stage.Frames();
        }

        GC.Collect();
        Assert.False(first.IsAlive);
    }
}
