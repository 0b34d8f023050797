/*
 * Checks how the worlds of one device share pointers, keys and frames. The constructor runs anew
 * for each test and puts the game at height 1 above the client, though the client is added later.
 * Tests send input to the device's stack, call Step so that the worlds take it in, and only then
 * read each world's Input or Clock.
 */
namespace Tests.Drawing;

public class WorldStackTests
{
    private readonly Device device = new();
    private readonly World client, game;

    public WorldStackTests()
    {
        client = new World(device);
        game = new World(device);
        device.Worlds.Add(game, 1);
        device.Worlds.Add(client);
    }

    [Fact]
    public void AFingerStaysWithTheTopmostWorldThatWantedIt()
    {
        // The game wants the press at 200 but not the place 50. It keeps the finger there all the
        // same, since the choice is made at the press; only a new press at 50 reaches the client.
        game.Input.Wants = static place => place.Y > 100;
        device.Worlds.PointerDown(new(5, 200));
        device.Worlds.PointerMove(new(5, 50));
        device.Worlds.Step(0.01f);
        Assert.True(game.Input.IsHeld);
        Assert.Equal(50, game.Input.Position.Y);
        Assert.False(client.Input.IsHeld);

        device.Worlds.PointerUp(new(5, 50));
        device.Worlds.Step(0.01f);
        device.Worlds.PointerDown(new(5, 50));
        device.Worlds.Step(0.01f);
        Assert.False(game.Input.IsHeld);
        Assert.True(client.Input.IsHeld);
    }

    /// <summary>Whoever goes on tapping is heard again, also where the game has been open for weeks.</summary>
    [Theory, InlineData(0), InlineData(3e6f)]
    public void TheSecondTapOfADoubleTapIsForNoWorldThatCameAfterTheFirst(float secondsBefore)
    {
        // Near 3e6 seconds neighbouring floats lie 0.25 apart, so a float clock would swallow
        // steps of 0.07.
        device.Worlds.Step(secondsBefore);
        Tap();
        game.Close();
        // These taps go down 0.14, 0.28 and 0.42 seconds after the first one did. Only the last is
        // heard, so a refused tap must not start the wait again.
        foreach (var isHeard in new[] { false, false, true }) Assert.Equal(isHeard, Tap());

        bool Tap()
        {
            device.Worlds.PointerDown(new(5, 5));
            device.Worlds.Step(0.07f);
            var isHeld = client.Input.IsHeld;
            device.Worlds.PointerUp(new(5, 5));
            device.Worlds.Step(0.07f);
            return isHeld;
        }
    }

    [Fact]
    public void OneWorldMayStepAllOfThem()
    {
        client.Post(() => device.Worlds.Step(0.01f));
        device.Worlds.Step(0.01f);
        // One frame comes from the posted inner step, one from the outer.
        Assert.Equal(2, game.Clock.Frame);
    }

    [Fact]
    public void AMouseThatJoinsAFingerElsewhereLeavesNothingHeld()
    {
        game.Input.Wants = static place => place.Y > 100;
        device.Worlds.PointerDown(new(5, 200));
        device.Worlds.Step(0.01f);
        // The same finger goes down again before it was lifted, now where only the client wants
        // it.
        device.Worlds.PointerDown(new(5, 50));
        device.Worlds.PointerUp(new(5, 50));
        device.Worlds.PointerUp(new(5, 200));
        for (var frame = 0; frame < 3; frame++) device.Worlds.Step(0.01f);
        Assert.Equal((false, false), (game.Input.IsHeld, client.Input.IsHeld));
    }

    [Fact]
    public void OfTheSameHeightTheYoungestIsOnTop()
    {
        var sign = new World(device);
        device.Worlds.Add(sign, 1);
        device.Worlds.PointerDown(new(5, 5));
        device.Worlds.Step(0.01f);
        Assert.Equal((true, false), (sign.Input.IsHeld, game.Input.IsHeld));
    }

    [Fact]
    public void TheSecondTapIsForNothingThatTheFirstHasOpenedHoweverLongItLoads()
    {
        device.Worlds.PointerDown(new(5, 5));
        device.Worlds.Step(0.01f);
        device.Worlds.PointerUp(new(5, 5));
        var opened = new World(device);
        device.Worlds.Add(opened, 2);
        // One long frame counts as loading: 0.6 seconds pass, yet the next press is still refused.
        device.Worlds.Step(0.6f);
        device.Worlds.PointerDown(new(5, 5));
        device.Worlds.Step(0.01f);
        Assert.False(opened.Input.IsHeld);
        // But who goes on has begun to steer.
        device.Worlds.PointerMove(new(60, 5));
        // The finger moved 55 sideways without lifting, and this same press now counts.
        device.Worlds.Step(0.01f);
        Assert.True(opened.Input.IsHeld);
    }

    [Fact]
    public void AWorldMayCloseAnotherInTheMiddleOfAFrame()
    {
        client.Post(game.Close);
        device.Worlds.PointerDown(new(5, 5));
        device.Worlds.Step(0.01f);
        device.Worlds.PointerUp(new(5, 5));
        device.Worlds.Step(0.01f);
        Assert.Equal(1, device.Worlds.Count);
        // The client's second frame shows that closing the game did not stop the stack.
        Assert.Equal(2, client.Clock.Frame);
    }

    [Fact]
    public void LosingTheFocusLiftsFingersAndKeys()
    {
        device.Worlds.PointerDown(new(5, 5));
        device.Worlds.Key(Key.Left, true);
        device.Worlds.Step(0.01f);
        Assert.True(game.Input.IsKeyHeld(Key.Left));
        device.Worlds.CancelInput();
        // The cancelled touch stays listed for this frame, so that a world can see how it ended.
        device.Worlds.Step(0.01f);
        Assert.Equal(TouchPhase.Canceled, game.Input.Touches[0].Phase);
        Assert.False(game.Input.IsKeyHeld(Key.Left));
        // The mouse that comes back is seen by whoever lies below it now.
        game.Input.Wants = static _ => false;
        device.Worlds.PointerMove(new(70, 80));
        device.Worlds.Step(0.01f);
        Assert.Equal(new(70, 80), client.Input.Position);
    }
}
