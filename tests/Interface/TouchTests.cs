/*
 * Checks which object hears of a finger, wheel or turn of the device, and with what numbers. The
 * tests place parts on the canvas of the base class, with coordinates counted from its middle,
 * then send input to the world, run frames and read what the listeners noted. Fingers are told
 * apart by their id, so the order of down, move and up among them matters in the tests with two.
 * The collection keeps these tests from running beside others of the same name, which matters for
 * static state such as GRaycaster.BlockAll.
 */
using Zuz.Game;
using Zuz.UI;

namespace Tests.Interface;

/// <summary>Who hears of a finger, and what it is told.</summary>
[Collection("client")]
public sealed class TouchTests : CanvasRoom
{
    [Fact]
    public void OnlyTheHoleLetsTheFingerThrough()
    {
        var inside = Add<Button>("Inside", x: 100, y: 50, size: 60);
        var outside = Add<Button>("Outside", x: -100, size: 60);
        var hole = Stage.World.Create<UIMakeHole>("Cover", Canvas.Transform);
        hole.Rectangle.Fill();
        // The cover fills the canvas and takes all fingers except within the rectangle of this
        // target, whose middle and size it copies into center and size.
        hole.SetArrow(inside.Rectangle);
        var clicks = new List<string>();
        foreach (var button in new[] { inside, outside }) button.Clicked.Add(() => clicks.Add(button.Name));
        Stage.Frames();
        Press(100, 50);
        Press(-100, 0);
        Assert.Equal(["Inside"], clicks);
        Assert.Equal((new Vector2(100, 50), new Vector2(60)), (hole.center, hole.size));
        // Without a target there is no hole, its size is zero and the same press no longer reaches
        // the button.
        hole.RemoveArrow();
        Stage.Frames();
        Press(100, 50);
        Assert.Single(clicks);
        Assert.Equal(default, hole.size);
    }

    [Fact]
    public void OutlinesAndInvertedMasksDecideWhatIsTouched()
    {
        var outline = Stage.World.Create<IrregularImage>("Triangle", Canvas.Transform);
        outline.Rectangle.Size = new(200);
        // The long side of this triangle runs along x + y = 0. So -50, -50 is inside, while 50, 50
        // is outside although it lies within the rectangle of 200.
        outline.Object.Add<PolygonCollider2D>().Points = [new(-100, -100), new(100, -100), new(-100, 100)];
        Stage.Frames();
        Assert.True(outline.IsHit(Middle + new Vector2(-50, -50), null));
        Assert.False(outline.IsHit(Middle + new Vector2(50, 50), null));

        var mask = Add<HoleMask>("Mask", x: 200);
        // The picture reaches from 50 to 350 across the canvas. Under the mask, at 200, it is not
        // hit; at 290 it is beside the mask and can be touched, the reverse of a common mask.
        var below = Add<Image>("Below", mask, size: 300);
        Stage.Frames();
        Assert.False(below.IsHit(Middle + new Vector2(200, 0), null));
        Assert.True(below.IsHit(Middle + new Vector2(290, 0), null));
    }

    [Fact]
    public void AClickGoesOnToAllThatLiesUnderTheFinger()
    {
        var clicks = new List<string>();
        foreach (var name in new[] { "Below", "Above" }) Add<Button>(name).Clicked.Add(() => clicks.Add(name));
        var pass = Add<UIEventPass>("Pass");
        pass.Object.Add<Button>().Clicked.Add(() => clicks.Add("Pass"));
        Press(0, 0);
        // The names are sorted, so this tells that each button heard the click once, not which
        // came first.
        Assert.Equal(["Above", "Below", "Pass"], clicks.Order());
        clicks.Clear();
        // The child now lies in front and takes the press itself, yet the parent and the buttons
        // below still hear of it once each.
        Add<Image>("Picture", pass, size: 50);
        Press(0, 0);
        Assert.Equal(["Above", "Below", "Pass"], clicks.Order());
        // The flag must be down again after a press, or it would still be up when the next one
        // comes.
        Assert.False(pass.hasPassedEvent);
    }

    [Fact]
    public void OneSwitchMakesAllInterfacesDeaf()
    {
        var casters = Stage.World.Create<GRaycaster>("Other").Canvas;
        Add<Image>("Image", casters);
        Assert.True(Stage.World.Pointers.IsOverInterface(Middle));
        GRaycaster.BlockAll = true;
        Assert.False(Stage.World.Pointers.IsOverInterface(Middle));
        // The field is static and outlives the stage, so it has to be set back for the tests that
        // follow.
        GRaycaster.BlockAll = false;
    }

    [Fact]
    public void WhoAsksWhetherTheInterfaceIsTouchedLearnsWhatOfItIs()
    {
        // Instance is asked without naming a world, so the world of this stage is made the current
        // one first.
        using var _ = Stage.World.Use();
        var image = Add<Image>("Image");
        Stage.Frames();
        Assert.True(ClickIsOverUI.Instance.IsPointerOverUIObject(Middle));
        // The list is filled by the question before it, so it is read only afterwards.
        Assert.Equal(image.Object, ClickIsOverUI.Instance.results[0].Object);
    }

    [Fact]
    public void ASwipeFollowsOneFingerBesideTheInterface()
    {
        Add<Image>("Button", x: 200);
        var swipe = Stage.World.Create<SwipeOnScreen>("Swipe");
        var moves = new List<Vector2>();
        var ends = 0;
        swipe.onMove.Add(moves.Add);
        swipe.onMoveEnd.Add(_ => ends++);
        // Neither a drag that starts on the button nor one that starts at -300 is told, and no end
        // is told either.
        Drag(new(200, 0), new(200, 100));
        Drag(new(-300, 0), new(-100, 0));
        Assert.Equal((0, 0), (moves.Count, ends));

        var input = Stage.World.Input;
        input.PointerDown(Middle, 1);
        Stage.Frames();
        input.PointerDown(Middle + new Vector2(0, 200), 2);
        // Finger 1 came first and is the one that is followed: 36 and -18 are told as 0.5 and
        // -0.25, so 72 make one unit. What finger 2 does meanwhile is not told, and the end comes
        // once, with finger 1.
        input.PointerMove(Middle + new Vector2(36, -18), 1);
        Stage.Frames();
        input.PointerMove(Middle + new Vector2(0, 300), 2);
        input.PointerUp(Middle + new Vector2(36, -18), 1);
        Stage.Frames();
        Assert.Equal([new(0.5f, -0.25f)], moves);
        Assert.Equal(1, ends);

        // While another one rests on the button.
        input.PointerUp(Middle, 2);
        Stage.Frames();
        input.PointerDown(Middle + new Vector2(200, 0), 1);
        Stage.Frames();
        // Finger 1 rests on the button and does not count, so this finger, with the id used by
        // default, can begin a swipe of its own.
        input.PointerDown(Middle);
        Stage.Frames();
        input.PointerMove(Middle + new Vector2(36, -18));
        Stage.Frames();
        Assert.Equal(2, moves.Count);
    }

    [Fact]
    public void LiftingOneOfTwoFingersTapsOnNothing()
    {
        var taps = 0;
        Stage.World.Create<ClickedOnScreen>("Taps").onClick.Add(_ => taps++);
        var input = Stage.World.Input;
        input.PointerDown(Middle);
        input.PointerDown(Middle + new Vector2(100, 0), 1);
        Stage.Frames();
        input.PointerUp(Middle);
        Stage.Frames();
        // The finger that stays moves on after the first is lifted. The whole course gives one
        // tap, so neither this move nor the changed number of fingers makes another.
        input.PointerMove(Middle + new Vector2(150, 0), 1);
        Stage.Frames(2);
        Assert.Equal(1, taps);
    }

    [Theory]
    [InlineData(CanvasSpace.Screen)]
    [InlineData(CanvasSpace.Camera)]
    public void AThumbFollowsOneFingerWithinItsReach(CanvasSpace space)
    {
        ShowIn(space);
        var thumb = Add<DragOnScreen>("Thumb", Add<Image>("Ground", size: 300));
        thumb.radius = 0.25f;
        var steps = new List<Vector2>();
        var ends = 0;
        thumb.onDrag.Add(steps.Add);
        thumb.onEndDrag.Add(() => ends++);
        var input = Stage.World.Input;
        input.PointerDown(Middle, 1);
        Stage.Frames();
        // With a radius of 0.25 the thumb stops at 180, a quarter of 720, but the step is told
        // uncut as 360 / 720 = 0.5.
        input.PointerMove(Middle + new Vector2(0, 360), 1);
        input.PointerDown(Middle, 2);
        Stage.Frames();
        Assert.Equal(new Vector3(0, 180, 0), thumb.Transform.LocalPosition, (a, b) => Vector3.Distance(a, b) < 0.1f);
        Assert.Equal([new(0, 0.5f)], steps);
        // A copy made during the drag begins at rest in the middle, not where the finger has
        // pulled the thumb.
        Assert.Equal(Vector3.Zero, Stage.World.Instantiate(thumb, thumb.Transform.Parent).Transform.LocalPosition);
        // Finger 2 never held the thumb, so lifting it ends nothing. Only finger 1 sends it back
        // to the middle and tells the end.
        input.PointerUp(Middle, 2);
        Stage.Frames();
        Assert.Equal((1, 0), (thumb.m_PointerID, ends));
        input.PointerUp(Middle, 1);
        Stage.Frames();
        Assert.Equal((Vector3.Zero, 1), (thumb.Transform.LocalPosition, ends));
    }

    [Theory]
    [InlineData(CanvasSpace.Screen)]
    [InlineData(CanvasSpace.Camera)]
    public void TheWheelIsToldWithThePlaceOfTheMouse(CanvasSpace space)
    {
        ShowIn(space);
        var told = new List<Vector2>();
        Add<Zoomer>("Map").onZoom = (place, _) => told.Add(place);
        Stage.Frames();
        Stage.World.Input.PointerMove(Middle + new Vector2(40, 60));
        Stage.World.Input.TurnWheel(Vector2.UnitY);
        Stage.Frames();
        // The place is counted from the middle of the map in units of the canvas, so it is the
        // same in both spaces. Single also makes sure that one turn is told once.
        Assert.Equal(new Vector2(40, 60), Assert.Single(told), (a, b) => Vector2.Distance(a, b) < 0.1f);
    }

    [Fact]
    public void FramesAndTurnsAreTold()
    {
        var display = Add<Text>("Text").Object.Add<FPSDisplay>();
        var turned = Vector3.Zero;
        var gyroscope = Stage.World.Create<GyroscopeInput>("Gyroscope");
        gyroscope.onGetGyroscopeInput = (x, y, z) => turned += new Vector3(x, y, z);
        // Turning is a speed for each second. The parts told in the frames of one second add up to
        // 2, whatever the number of frames.
        Stage.World.Input.Turning = new(0, 2, 0);
        Stage.Seconds(1);
        // A frame of 1 / 60 second takes 16.67 ms, which is rounded to one digit.
        Assert.Equal("60.00 FPS (16.7 ms)", display.Get<Text>()!.Content);
        Assert.Equal(2, turned.Y, 0.1f);

        // As long as one listener is left, turns are still wanted; they end with the last one.
        Stage.World.Create<GyroscopeInput>("Another").Object.DestroyNow();
        Assert.True(Stage.World.Input.WantsTurns);
        gyroscope.Object.DestroyNow();
        Assert.False(Stage.World.Input.WantsTurns);
    }
}
