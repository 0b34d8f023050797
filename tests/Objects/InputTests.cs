/*
 * Checks how pointer, key, text and wheel events that come in between frames are handed out frame
 * by frame. The tests pass events to the Input of one world, or to Worlds, which shares them out
 * among several, then turn frames and read what each one shows. Order matters throughout: events
 * that come within one gap may have to be spread over several frames, so that a short press is
 * seen going down and then up.
 */
namespace Tests.Objects;

public sealed class InputTests
{
    [Fact]
    public void AQuickTapIsSeenGoingDownAndThenUp()
    {
        using var stage = new Stage();
        var input = stage.World.Input;
        input.PointerDown(new(10, 20));
        input.PointerUp(new(12, 20));
        stage.Frames();
        // Both events are in by now, but the first frame shows only the press; the release waits
        // for the second.
        Assert.True(input is { WentDown: true, IsHeld: true, WentUp: false });
        Assert.Equal(TouchPhase.Began, input.Touches[0].Phase);
        stage.Frames();
        Assert.True(input is { WentDown: false, IsHeld: false, WentUp: true });
        // The way from 10 to 12 is not lost: it is reported together with the end of the touch.
        Assert.Equal((TouchPhase.Ended, new Vector2(2, 0)), (input.Touches[0].Phase, input.Touches[0].Movement));
        stage.Frames();
        Assert.Equal(0, input.Touches.Length);
    }

    /// <summary>A stick has its middle there.</summary>
    [Fact]
    public void AFingerThatHadToWaitIsSeenFirstWhereItCameDown()
    {
        using var stage = new Stage();
        var input = stage.World.Input;
        input.Delay(0.1f);
        input.PointerDown(new(10, 20));
        stage.Frames(2);
        // The finger moves on while its press is still held back by the delay. The press must show
        // up at (10, 20) all the same, with the move after it.
        input.PointerMove(new(90, 20));
        var places = new List<Vector2>();
        for (var left = 10; left > 0; left--)
        {
            stage.Frames();
            if (input.IsHeld) places.Add(input.Position);
        }

        // Distinct keeps the order of first appearance, so this also proves that the landing place
        // came first.
        Assert.Equal([new(10, 20), new(90, 20)], places.Distinct());
    }

    [Fact]
    public void AMouseThatIsLetGoAndMovesOnWithinAFrameIsNotHeldAnyLonger()
    {
        using var stage = new Stage();
        var input = stage.World.Input;
        input.PointerDown(new(10, 20));
        stage.Frames();
        input.PointerUp(new(10, 20));
        input.PointerMove(new(90, 20));
        stage.Frames();
        // The frame of the release still shows where the button was let go; the later move waits
        // for the next frame.
        Assert.Equal((TouchPhase.Ended, new Vector2(10, 20)), (input.Touches[0].Phase, input.Position));
        stage.Frames();
        Assert.Equal((0, new Vector2(90, 20)), (input.Touches.Length, input.Position));
    }

    [Fact]
    public void WhatIsTakenAwayBeforeAFrameHasSeenItIsNotHeld()
    {
        using var stage = new Stage();
        var input = stage.World.Input;
        input.PointerDown(new(10, 20));
        input.KeyDown(Key.MouseRight);
        input.Cancel();
        // More than one frame, so that an event still waiting after Cancel would have time to
        // show.
        stage.Frames(3);
        Assert.Equal((0, false, false), (input.Touches.Length, input.IsHeld, input.IsKeyHeld(Key.MouseRight)));
    }

    /// <summary>The second thumb is there before the first one goes. It takes over as soon as it moves: one that rests on the screen does nothing.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ThumbsTakeTurns(bool isMultiTouch)
    {
        using var stage = new Stage();
        var input = stage.World.Input;
        input.IsMultiTouch = isMultiTouch;
        input.PointerDown(new(10, 20));
        input.PointerDown(new(300, 20), 1);
        input.PointerMove(new(200, 20), 1);
        stage.Frames(2);
        // The first finger sets the position in both modes; without multi-touch the second is not
        // even listed.
        Assert.Equal((isMultiTouch ? 2 : 1, new Vector2(10, 20)), (input.Touches.Length, input.Position));
        input.PointerUp(new(10, 20));
        // The second thumb moves by 5 in the same gap in which the first one goes. That does not
        // make it take over, and the next frame still shows nothing held.
        input.PointerMove(new(205, 20), 1);
        stage.Frames();
        Assert.True(input is { WentUp: true, IsHeld: false });
        stage.Frames();
        Assert.True(input is { WentDown: false, IsHeld: false });
        input.PointerMove(new(250, 20), 1);
        stage.Frames();
        // The move from 205 to 250 brings the second thumb in, and it counts as a new press at the
        // place it has reached.
        Assert.True(input is { WentDown: true, IsHeld: true, Position.X: 250 });
        input.PointerDown(new(10, 20));
        // The first thumb is back before the second goes, yet the frame shows a release: the
        // newcomer does not carry the old press on.
        input.PointerUp(new(250, 20), 1);
        stage.Frames();
        Assert.True(input is { WentUp: true, IsHeld: false });
    }

    [Fact]
    public void APausedWorldTakesNoTouchesAndLetsNoneThrough()
    {
        var below = new World();
        var above = new World();
        var worlds = below.Device.Worlds;
        worlds.Add(below);
        worlds.Add(above, 1);
        above.IsPaused = true;
        worlds.PointerDown(new(10, 20));
        worlds.TurnWheel(new(10, 20), new(0, 1));
        worlds.Key(Key.Back, true);
        worlds.Key(Key.Back, false);
        worlds.Type("a");
        // The pause ends before the step, so events that had merely been put off, and not dropped,
        // would show up now.
        above.IsPaused = false;
        worlds.Step(Stage.UsualFrame);
        Assert.False(above.Input.IsHeld || below.Input.IsHeld);
        Assert.Equal((false, "", Vector2.Zero), (above.Input.DidKeyGoDown(Key.Back), above.Input.Text, above.Input.Wheel));
        worlds.PointerDown(new(10, 20));
        worlds.Step(Stage.UsualFrame);
        // The same press once more, without a pause: the upper world takes it and the lower one
        // gets nothing. This shows that the silence above came from the pause.
        Assert.True(above.Input.IsHeld && !below.Input.IsHeld);
    }

    [Fact]
    public void WhatIsLetGoInAPauseDoesNotGoOff()
    {
        var world = new World();
        var worlds = world.Device.Worlds;
        worlds.Add(world);
        worlds.PointerDown(new(10, 20));
        worlds.Step(Stage.UsualFrame);
        world.IsPaused = true;
        worlds.PointerUp(new(10, 20));
        worlds.Step(Stage.UsualFrame);
        world.IsPaused = false;
        worlds.Step(Stage.UsualFrame);
        // The release is still reported, or the press would stay held for good, but it is marked
        // as taken.
        Assert.True(world.Input is { IsHeld: false, WentUp: true, WasTaken: true });
    }

    [Fact]
    public void AKeyPressedAndReleasedWithinAFrameIsNotLost()
    {
        using var stage = new Stage();
        var input = stage.World.Input;
        input.KeyDown(Key.Back);
        input.KeyUp(Key.Back);
        input.KeyDown(Key.Enter);
        stage.Frames();
        // Back was already released again, yet the first frame shows it as held. Enter, pressed
        // after that release, does not have to wait for it and goes down in the same frame.
        Assert.True(input.DidKeyGoDown(Key.Back) && input.IsKeyHeld(Key.Back) && input.DidKeyGoDown(Key.Enter));
        stage.Frames();
        Assert.True(input.DidKeyGoUp(Key.Back) && !input.IsKeyHeld(Key.Back));
    }
}
