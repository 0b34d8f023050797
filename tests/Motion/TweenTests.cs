/*
 * Runs tweens on one toy in a test world and checks their values, timing, callbacks and life span.
 * A test starts tweens, lets the stage run for some seconds or frames, and then reads the
 * transform. Comparisons without a tolerance are meant: an end value must be hit exactly, not
 * approached. Many tests let several tweens work on the same value, where each must still find the
 * right start and end.
 */
namespace Tests.Motion;

public sealed class TweenTests : IDisposable
{
    private readonly Stage stage = new();
    private readonly List<string> heard = [];
    private readonly Transform toy;

    public TweenTests() => toy = stage.World.Create("Toy").Transform;

    public void Dispose() => stage.Dispose();

    [Fact]
    public void ArrivesExactlyAndThenTellsIt()
    {
        // None of these fractions has an exact binary form, so adding up small steps would miss
        // them. Reading the position inside OnDone shows that the end value is in place before the
        // callback.
        var to = new Vector3(0.1f, 0.7f, 1 / 3f);
        toy.LocalPosition = new(123.4f, 0.3f, 9.9f);
        var seen = Vector3.Zero;
        toy.MoveTo(to, 0.5f).Ease(Ease.ElasticOut).OnDone(() => seen = toy.Position);
        stage.Seconds(0.6f);
        Assert.Equal(to, seen);
        Assert.Equal(0, stage.World.Motion.TweenCount);
    }

    [Fact]
    public void OvershootsWhereItsEaseDoes()
    {
        var most = 0f;
        // The peak lies between the start and the end, so it has to be caught update by update.
        toy.ScaleTo(2, 1).Ease(Ease.BackOut).OnUpdate(() => most = MathF.Max(most, toy.LocalScale.X));
        stage.Seconds(1.1f);
        Assert.InRange(most, 2.2f, 2.5f);
    }

    [Fact]
    public void ReadsItsStartWhenTheDelayIsOver()
    {
        toy.MoveXTo(10, 1).Ease(Ease.Linear).Delay(0.5f);
        stage.Seconds(0.4f);
        toy.Position = new(8, 0, 0);
        stage.Seconds(0.6f);
        // Halfway from 8 to 10. A start read when the tween was made would be 0 and give about 5.
        Assert.Equal(9, toy.Position.X, 0.05f);
    }

    [Fact]
    public void StandsStillWithTheClockUnlessInRealTime()
    {
        stage.World.Clock.Scale = 0;
        // Even a move of no length needs the clock to run: X stays at 0 until the scale is 1
        // again, and then one frame is enough.
        toy.MoveXTo(1, 0);
        toy.MoveYTo(1, 0.1f).RealTime();
        stage.Seconds(0.2f);
        Assert.Equal(new(0, 1, 0), toy.Position);
        stage.World.Clock.Scale = 1;
        stage.Frames();
        Assert.Equal(1, toy.Position.X);
    }

    [Theory]
    [InlineData(LoopKind.Restart, 1, 2.5f)]
    [InlineData(LoopKind.PingPong, 1, 2.5f)]
    [InlineData(LoopKind.AddUp, 3, 12.5f)]
    public void Loops(LoopKind kind, float end, float middle)
    {
        // Three runs of 5 units in a second each, looked at after 2.5 seconds.
        toy.MoveXTo(5, 1).Ease(Ease.Linear).Loop(3, kind).OnLoop(() => heard.Add("loop"));
        stage.Seconds(2.5f);
        // The third run is half done and goes forward in each kind, so X is 2.5; adding up puts
        // the 10 units of two runs before it.
        Assert.Equal(middle, toy.Position.X, 0.1f);
        stage.Seconds(0.6f);
        Assert.Equal(end * 5, toy.Position.X);
        // OnLoop comes between runs, so three runs give two calls.
        Assert.Equal(["loop", "loop"], heard);
    }

    [Fact]
    public void EndlessLoopsOfNoLengthDoNotHang()
    {
        toy.MoveXTo(5, 0).Loop();
        stage.World.Motion.Sequence().Call(() => heard.Add("call")).Loop();
        stage.Frames(3);
        // One round for each frame. Looping until the frame's time was used up would never return,
        // as a round uses none.
        Assert.Equal(3, heard.Count);
    }

    [Fact]
    public void GoesBySpeedAndRelativeToItsStart()
    {
        toy.Position = new(10, 0, 0);
        // With BySpeed the 2 means units per second: 6 units take 3 s, and after 1.5 s X is 10 +
        // 3.
        toy.MoveBy(new(6, 0, 0), 2).BySpeed().Ease(Ease.Linear);
        stage.Seconds(1.5f);
        Assert.Equal(13, toy.Position.X, 0.05f);
        stage.Seconds(1.6f);
        Assert.Equal(16, toy.Position.X);
    }

    [Fact]
    public void TurnsTheShortWayAndSpinsTheLongOne()
    {
        toy.LocalEuler = new(0, 350, 0);
        toy.TurnTo(new Vector3(0, 20, 0), 1).Ease(Ease.Linear);
        stage.Seconds(0.5f);
        // From 350 to 20 the short way is 30 degrees through 360, so its middle is 5; the long way
        // would pass 185.
        Assert.Equal(5, toy.Euler.Y, 1f);
        stage.Seconds(0.6f);

        var before = toy.Euler.Y;
        var turned = 0f;
        // Angles read back repeat after a full turn, so the turns are summed update by update. The
        // right side is worked out before either variable is set, so both parts use the old angle.
        toy.SpinTo(new(0, 740, 0), 1).OnUpdate(() => (turned, before) = (turned + Maths.AngleBetween(before, toy.Euler.Y), toy.Euler.Y));
        stage.Seconds(1.1f);
        Assert.Equal(720, turned, 0.5f);
    }

    [Fact]
    public void ShakesAndPunchesComeToRestWhereTheyBegan()
    {
        toy.Position = new(1, 2, 3);
        var farthest = 0f;
        toy.Shake(new(0.5f), 0.4f).OnUpdate(() => farthest = MathF.Max(farthest, Vector3.Distance(toy.Position, new(1, 2, 3))));
        stage.Seconds(0.5f);
        Assert.Equal(new(1, 2, 3), toy.Position);
        // Half a unit on each of three axes reaches at most about 0.87.
        Assert.InRange(farthest, 0.1f, 0.9f);
        for (var i = 0; i < 5; i++)
        {
            // Each lasts 0.4 s but a new one begins after 0.1 s, so several overlap. One that took
            // the shaken value for its place of rest would leave the toy displaced.
            toy.Shake(new(0.5f), 0.4f);
            toy.PunchTurn(new(0, 0, 30), 0.4f);
            toy.PunchScale(new(0.3f), 0.4f);
            stage.Seconds(0.1f);
        }

        stage.Seconds(0.5f);
        Assert.Equal(0, Vector3.Distance(new(1, 2, 3), toy.Position), 0.0001f);
        Assert.Equal(0, Maths.AngleBetween(0, toy.Euler.Z), 0.001f);
        Assert.Equal(1, toy.LocalScale.X, 0.0001f);

        for (var i = 0; i < 3; i++)
        {
            toy.Hop(1, 0.4f);
            stage.Seconds(0.1f);
        }

        stage.Seconds(0.5f);
        Assert.Equal(new(1, 2, 3), toy.Position);
    }

    [Fact]
    public void WhatBeginsAnewBeforeItsEndStillEndsWhereItBelongs()
    {
        toy.MoveYTo(3, 0.3f);
        for (var i = 0; i < 5; i++)
        {
            // Caught in the middle of its predecessor each time, yet the scale must come back to
            // 1, not to the value it was caught at.
            toy.ScaleTo(1.5f, 0.3f).PingPong(2);
            toy.LocalTurnTo(new Vector3(0, 0, 40), 0.3f).PingPong(2);
            toy.MoveYTo(5, 0.3f).PingPong(2);
            // Relative moves add up, so five of them end at X = 5 even though each begins before
            // the last has arrived.
            stage.World.Motion.Sequence().Append(toy.LocalMoveXTo(1, 0.3f).Relative());
            stage.Seconds(0.1f);
        }

        stage.Seconds(0.6f);
        Assert.Equal(Vector3.One, toy.LocalScale);
        Assert.Equal(0, Maths.AngleBetween(0, toy.Euler.Z), 0.001f);
        // Y is 3, the end of the first move, because the later ones swing back to where it was
        // heading.
        Assert.Equal(new(5, 3, 0), toy.Position);
    }

    [Fact]
    public void WhoHopsOnALongWayDoesNotLeapToItsEnd()
    {
        toy.LocalMoveTo(new(10, 0, 0), 10).Ease(Ease.Linear);
        stage.Seconds(1);
        toy.MoveBy(new(0, 1, 0), 0.2f).PingPong(2);
        stage.Seconds(0.2f);
        // The long move has come to X = 1 when the hop begins. A hop that took over its end, as
        // short overlapping tweens do, would throw the toy to 10.
        Assert.Equal(1, toy.Position.X, 0.1f);
    }

    [Fact]
    public void WhoHopsAtTheEndOfAWayArrives()
    {
        for (var tenths = 1; tenths < 12; tenths++)
        {
            toy.LocalMoveTo(new(tenths, 0, 0), 1.2f);
            // Begins late enough to end together with the move. With 4 tenths it starts at 0.8 s,
            // takes 0.2 s up and 0.2 s down, and both are over at 1.2 s.
            toy.MoveBy(new(0, 1, 0), tenths / 20f).PingPong(2).Delay(1.2f - tenths / 10f);
            stage.Seconds(1.5f);
            Assert.Equal(new(tenths, 0, 0), toy.LocalPosition);
        }
    }

    [Fact]
    public void KillingKeepsTheValueAndSaysNothing()
    {
        var tween = toy.MoveXTo(10, 1).OnDone(() => heard.Add("done"));
        stage.Seconds(0.5f);
        var there = toy.Position.X;
        tween.Kill();
        // Finishing a killed tween must neither move the toy nor call OnDone.
        tween.Finish();
        stage.Seconds(1);
        Assert.Equal(there, toy.Position.X);
        Assert.Empty(heard);
    }

    [Fact]
    public void FinishingTellsItOnlyIfAsked()
    {
        toy.MoveXTo(3, 1).OnDone(() => heard.Add("x")).Finish();
        // Without callbacks the value still jumps to its end.
        toy.MoveYTo(4, 1).OnDone(() => heard.Add("y")).Finish(callbacks: false);
        Assert.Equal(new(3, 4, 0), toy.Position);
        Assert.Equal(["x"], heard);
    }

    [Fact]
    public void EndsSilentlyWithItsObjectButOutlivesItsSwitch()
    {
        toy.MoveXTo(1, 0.1f).OnDone(() => heard.Add("hidden"));
        // Switching the object off neither halts the tween nor silences it; destroying it does
        // both.
        toy.Object.SetActive(false);
        stage.Seconds(0.2f);
        toy.MoveXTo(2, 0.1f).OnDone(() => heard.Add("destroyed"));
        toy.Object.DestroyNow();
        stage.Seconds(0.2f);
        Assert.Equal(["hidden"], heard);
        Assert.Equal(0, stage.World.Motion.TweenCount);
    }

    [Fact]
    public void CallbacksMayKillStartAndDestroyAnything()
    {
        var other = stage.World.Create("Other").Transform;
        Tween? later = null;
        // The lambda reads later when it runs, by which time the variable has been set. Killing on
        // the first update comes before the Z tween has moved, so Z stays exactly 0.
        toy.MoveXTo(1, 0.1f).OnUpdate(() => later!.Kill()).OnDone(() =>
        {
            heard.Add("first");
            other.Object.DestroyNow();
            // A tween of no length started here must not end inside this callback, so its word
            // comes after "end of first".
            toy.MoveYTo(1, 0).OnDone(() => heard.Add("next frame"));
            heard.Add("end of first");
        });
        later = toy.MoveZTo(1, 5);
        // Due in the same frame as the first tween, whose callback destroys this target before its
        // turn.
        other.MoveXTo(1, 0.1f).OnDone(() => heard.Add("never"));
        stage.Seconds(0.3f);
        Assert.Equal(["first", "end of first", "next frame"], heard);
        Assert.Equal(0, toy.Position.Z);
    }

    [Fact]
    public void WhoeverStepsTheWorldWhenOneEndsSeesOthersMove()
    {
        var other = stage.World.Create("Other").Transform;
        var seen = 0f;
        other.MoveXTo(1, 0.2f).In(TweenPass.Late);
        toy.MoveXTo(1, 0.1f).OnDone(() =>
        {
            // Steps the world from inside its own step. These 0.2 s are enough for the other
            // tween, although the outer step has not returned yet.
            for (var i = 0; i < 20; i++) stage.World.Step(0.01f);
            seen = other.Position.X;
        });
        stage.Seconds(0.2f);
        Assert.Equal(1, seen);
    }

    [Fact]
    public void ABrokenCallbackEndsOnlyItsOwnTween()
    {
        var errors = 0;
        using var _ = Log.Listen(entry => errors += entry.Text.Contains("broken on purpose") ? 1 : 0);
        toy.MoveXTo(1, 0.2f).OnUpdate(() => throw new InvalidOperationException("broken on purpose"));
        toy.MoveYTo(1, 0.2f);
        stage.Seconds(0.3f);
        // Many frames fit into 0.2 s, so a tween that went on after its exception would be counted
        // more than once.
        Assert.Equal(1, errors);
        Assert.Equal(1, toy.Position.Y);
    }

    [Fact]
    public void StartsAgainWithItsFirstValues()
    {
        var tween = toy.MoveXTo(10, 0.2f);
        stage.Seconds(0.3f);
        tween.Restart();
        // The first value is back at once, before another frame has run.
        Assert.Equal(0, toy.Position.X);
        stage.Seconds(0.3f);
        Assert.Equal(10, toy.Position.X);
    }

    [Fact]
    public void IsFoundByNameAndByTarget()
    {
        toy.MoveXTo(1, 0.1f).Named("point");
        toy.MoveYTo(1, 0.1f);
        stage.World.Motion.Kill("point");
        stage.Seconds(0.2f);
        Assert.Equal(new(0, 1, 0), toy.Position);
        toy.MoveZTo(1, 0.1f);
        toy.Object.KillTweens();
        stage.Seconds(0.2f);
        Assert.Equal(0, toy.Position.Z);
    }

    [Fact]
    public void APausedOneLeavesWithItsObject()
    {
        toy.MoveXTo(1, 1).Pause();
        toy.Object.DestroyNow();
        stage.Frames();
        // A paused tween does not advance, so its removal must not depend on its being advanced.
        Assert.Equal(0, stage.World.Motion.TweenCount);
    }

    [Fact]
    public void FixedAndLateTweensMoveInTheirPasses()
    {
        stage.World.Clock.FixedStep = 0.05f;
        toy.MoveXTo(1, 1).Ease(Ease.Linear).In(TweenPass.FixedStep);
        toy.MoveYTo(1, 1).Ease(Ease.Linear).In(TweenPass.Late);
        stage.Frames(2);
        Assert.Equal(0, toy.Position.X);
        stage.Frames();
        // Three frames make up 0.05 s, the first moment at which a fixed step is due. The late
        // tween has moved in each of them and comes to the same value.
        Assert.Equal(0.05f, toy.Position.X, 0.0001f);
        Assert.Equal(0.05f, toy.Position.Y, 0.0001f);
        stage.World.IsPaused = true;
        stage.Frames(3);
        Assert.Equal(0.05f, toy.Position.Y, 0.0001f);
    }
}
