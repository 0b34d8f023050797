/*
 * Runs interface components inside a simulated world and checks what they do over a number of
 * frames. The constructor builds one canvas on a Stage; tests put elements on it with Add, feed
 * pointer input or call the component directly, let frames pass and then compare transforms or
 * what listeners collected. ShowIn switches that canvas to another space and gives it a camera,
 * and has to run before elements are added and measured. HideWhileHeld plays the gesture shared by
 * the controls that are switched off under a finger. xUnit makes a new instance for each test
 * case, so no stage, canvas or listener is carried from one case to the next.
 */
using Zuz.Common;
using Zuz.Game;
using Zuz.Render;
using Zuz.Script;
using Zuz.UI;

namespace Tests.Interface;

/// <summary>
/// xUnit does not run classes of one collection side by side, so these tests never overlap with
/// InputFieldTests, which names the same collection.
/// </summary>
[Collection("client")]
public sealed class HelpersTests : IDisposable
{
    /// <summary>
    /// The place on the screen where an element added at 0, 0 has its centre. Touches are given as
    /// this plus an offset, so Middle + (200, 0) hits the centre of an element added at x 200.
    /// </summary>
    private static readonly Vector2 Middle = new(360, 640);

    private readonly Stage stage = new();
    private readonly Canvas canvas;

    public HelpersTests() => canvas = stage.World.Create<CanvasRaycaster>("Canvas").Canvas;

    public void Dispose() => stage.Dispose();

    /// <summary>
    /// The camera is created after the space is set, and the frames let the canvas adapt to both.
    /// Elements added before this call would be placed on a canvas that still changes.
    /// </summary>
    private void ShowIn(CanvasSpace space)
    {
        canvas.Space = space;
        canvas.Camera = stage.World.Create<Camera>("Camera");
        stage.Frames();
    }

    /// <summary>
    /// Makes a square element that carries an Image besides T. Without a parent it goes right below
    /// the canvas; x and y are relative to the parent, so the defaults put it on the parent's
    /// centre.
    /// </summary>
    private T Add<T>(string name, Component? parent = null, float x = 0, float y = 0, float size = 100) where T : Component
    {
        var made = stage.World.Create(name, (parent == null ? canvas : parent).Transform, typeof(Image), typeof(T));
        ((Rectangle)made.Transform).Put(x, y, size, size);
        return made.Get<T>()!;
    }

    /// <summary>
    /// A thing that is destroyed loses its update by itself, while one that is only inactive keeps
    /// it, so that it could be followed again, until RemoveId is called.
    /// </summary>
    [Fact]
    public void ElementsStayOverThingsUntilThoseAreGone()
    {
        var camera = stage.World.Create<Camera>("Camera");
        camera.Transform.Position = new(0, 0, -10);
        var follower = stage.World.Create<PosASyn>("Follower");
        var things = new[] { -1f, 1f }.Select(x => stage.World.Create("Thing").Transform).ToArray();
        var marks = things.Select((_, i) => Add<Image>("Mark" + i).Rectangle).ToArray();
        var ids = things.Select((thing, i) => follower.SyncPosUI(thing, camera, canvas, marks[i], new(0, 30))).ToArray();
        stage.Frames();
        // Both things are straight ahead of the camera, so just the offset of (0, 30) remains.
        Assert.All(marks, mark => Assert.Equal(new Vector2(0, 30), mark.AnchoredPosition));

        things[0].Object.DestroyNow();
        things[1].Object.SetActive(false);
        // A position the follower would not choose: if it still wrote for the inactive thing, the
        // next frame would replace (7, 7).
        marks[1].AnchoredPosition = new(7, 7);
        stage.Frames();
        Assert.Equal(new Vector2(7, 7), marks[1].AnchoredPosition);
        // One update is left, that of the inactive thing; the one of the destroyed thing is gone
        // without a call to RemoveId.
        Assert.Equal(ids[1], Assert.Single(follower.updates).Id);
        follower.RemoveId(ids[1]);
        Assert.Empty(follower.updates);
    }

    [Fact]
    public void MarksOnACanvasThatGoesWithACameraStayOverTheirThingsWhileItMoves()
    {
        // In this space the canvas moves with the camera, so the mark needs a new place in the
        // world after each camera move even though its thing stands still.
        ShowIn(CanvasSpace.Camera);
        var camera = canvas.Camera!;
        var thing = stage.World.Create("Thing").Transform;
        thing.Position = new(1, 2, 8);
        var mark = Add<Image>("Mark").Rectangle;
        stage.World.Create<PosASyn>("Follower").SyncPosUI(thing, camera, canvas, mark);
        camera.Transform.Position = new(2, 1, -1);
        stage.Frames();
        // The mark and the thing are at different depths, so they are compared where the camera
        // shows them and Z is left out.
        var (seen, wanted) = (camera.WorldToScreen(mark.Position), camera.WorldToScreen(thing.Position));
        Assert.Equal((wanted.X, wanted.Y), (seen.X, seen.Y), (a, b) => Math.Abs(a.X - b.X) + Math.Abs(a.Y - b.Y) < 0.1f);
    }

    /// <summary>
    /// Each kind has to reach its own listener and no other. Kind 1 is sent to a button that
    /// listens for clicks, presses and exits, and none of them may hear it.
    /// </summary>
    [Theory]
    [InlineData(-1, "click")]
    [InlineData(1, "")]
    [InlineData(2, "press")]
    [InlineData(3, "exit")]
    [InlineData(4, "state")]
    public void ScriptsCanDoWhatAFingerDoes(int kind, string heard)
    {
        var all = new List<string>();
        var press = Add<PressButton>("Button");
        press.Object.Add<Button>().Clicked.Add(() => all.Add("click"));
        press.onPress.Add(() => all.Add("press"));
        press.onExit.Add(() => all.Add("exit"));
        var state = Add<StateButton>("State");
        state.onClick.Add(() => all.Add("state"));
        Zuz.Script.Utility.ExecuteUIEvents(press.Object, kind);
        // For kind 4 the call above went to an object without a StateButton and has to stay
        // silent, so "state" is heard once. For the other kinds this call passes null, which must
        // neither throw nor add a word.
        Zuz.Script.Utility.ExecuteUIEvents(kind == 4 ? state.Object : null, kind);
        Assert.Equal(heard, string.Join(' ', all));
    }

    [Fact]
    public void OutlinesAndInvertedMasksDecideWhatIsTouched()
    {
        var outline = stage.World.Create<IrregularImage>("Triangle", canvas.Transform);
        outline.Rectangle.Size = new(200);
        // The long side of this triangle runs where x + y = 0. (-50, -50) lies on the inner side;
        // (50, 50) lies beyond it, though still within the 200 wide rectangle, so the polygon
        // decides and not the rectangle.
        outline.Object.Add<PolygonCollider2D>().Points = [new(-100, -100), new(100, -100), new(-100, 100)];
        stage.Frames();
        Assert.True(outline.IsHit(Middle + new Vector2(-50, -50), null));
        Assert.False(outline.IsHit(Middle + new Vector2(50, 50), null));

        // The mask covers x from 150 to 250 and the image below it x from 50 to 350. An inverted
        // mask takes away its own area: 200 is inside it and misses, 290 is outside it and hits.
        var mask = Add<HoleMask>("Mask", x: 200);
        var below = Add<Image>("Below", mask, size: 300);
        stage.Frames();
        Assert.False(below.IsHit(Middle + new Vector2(200, 0), null));
        Assert.True(below.IsHit(Middle + new Vector2(290, 0), null));
    }

    /// <summary>
    /// The items rest at multiples of 103. From -250 the neighbours are -206 and -309, and the
    /// direction of the drag picks one: moving up from -300 gives -206, moving down from -200 gives
    /// -309, although -206 is nearer. A row that did not move reports 0 for both the way and the
    /// rest.
    /// </summary>
    [Theory]
    [InlineData(-300, -250, 50, -206)]
    [InlineData(-200, -250, -50, -309)]
    [InlineData(-206, -206, 0, 0)]
    public void RowsProposeToRestAtAnItem(float from, float to, int moved, float end)
    {
        var row = Add<CScrollRect>("Row");
        row.Content = Add<Image>("Content", row, size: 2000).Rectangle;
        (int, float, float)? told = null;
        row.onEndDrag = (way, now, rest) => told = (way, now, rest);
        var pointer = new PointerEvent(stage.World, 0) { Position = Middle };
        // The content is put in place by hand around the begin and end calls, so the way is
        // exactly to minus from, free of whatever a real drag loses before it counts.
        row.SetContentAnchoredPosition(from);
        row.OnBeginDrag(pointer);
        row.SetContentAnchoredPosition(to);
        row.OnEndDrag(pointer);
        Assert.Equal((moved, to, end), told);
    }

    [Fact]
    public void ARowRestsWhereItsListenerPutsIt()
    {
        var row = Add<CScrollRect>("Row");
        row.Content = Add<Image>("Content", row, size: 2000).Rectangle;
        // The row only proposes a resting place; the listener has to put the content there. A drag
        // of -50 from 0 proposes -103, the next item in that direction.
        row.onEndDrag = (_, _, rest) => row.SetContentAnchoredPosition(rest);
        stage.Drag(Middle, Middle - new Vector2(50, 0));
        stage.Seconds(1);
        // Compared exactly after a whole second, so no movement left over from the drag may carry
        // the content on.
        Assert.Equal(-103, row.Content.AnchoredPosition.X);
    }

    /// <summary>
    /// The finger always lands on the inner list, which decides by the direction of the drag
    /// whether to scroll itself or to hand the drag to parentScroll.
    /// </summary>
    [Fact]
    public void AListInsideAnotherKeepsOnlyDragsThatGoItsWay()
    {
        var outer = Add<ScrollView>("Outer", size: 300);
        outer.Content = Add<Image>("Wide", outer, size: 900).Rectangle;
        var inner = Add<VHScrollRect>("Inner", outer.Content, size: 200);
        inner.Content = Add<Image>("High", inner, size: 800).Rectangle;
        outer.IsVertical = false;
        inner.IsHorizontal = false;
        inner.isVertical = true;
        inner.parentScroll = outer;
        // Mostly sideways, so the outer list moves and the inner one must not even take the 8
        // upwards.
        stage.Drag(Middle, Middle + new Vector2(60, 8));
        Assert.True(outer.Content.AnchoredPosition.X > 40 && inner.Content.AnchoredPosition.Y == 0);
        // Stopped before it is reset, because a list that still glides would move its content away
        // from 0 again and spoil the next check.
        outer.Stop();
        outer.Content.AnchoredPosition = default;
        stage.Drag(Middle, Middle + new Vector2(8, 60));
        Assert.True(outer.Content.AnchoredPosition.X == 0 && inner.Content.AnchoredPosition.Y > 40);

        // Two fingers may move one each.
        var ways = new[] { new Vector2(0, 60), new Vector2(60, 0) };
        // Both fingers land on the inner list. Finger 0 then goes up and finger 1 sideways, so the
        // decision has to be kept for each finger and not once for the list.
        for (var id = 0; id < 2; id++) stage.World.Input.PointerDown(Middle, id);
        stage.Frames();
        for (var id = 0; id < 2; id++) stage.World.Input.PointerMove(Middle + ways[id], id);
        stage.Frames();
        Assert.True(outer.IsDragging && inner.IsDragging);
        for (var id = 0; id < 2; id++) stage.World.Input.PointerUp(Middle + ways[id], id);
        stage.Frames(2);
        // Each list has to see the end of its own finger's drag, the outer one too, although that
        // finger never touched it directly.
        Assert.False(outer.IsDragging || inner.IsDragging);
    }

    /// <summary>
    /// The setters and calls here run while the page is inactive, so the components may not depend
    /// on having seen a frame before; whatever they are told has to be kept or applied at once.
    /// </summary>
    [Fact]
    public void WhatScriptsSetOnAPageBeforeItIsSeenIsThereWhenItIsShown()
    {
        var page = Add<Image>("Page");
        page.Object.SetActive(false);
        var tab = Add<ImageSelectAnimation>("Tab", page);
        tab.m_PosOffset = new(0, 20, 0);
        tab.Select();
        var label = stage.World.Create("Label", page.Transform, typeof(Text), typeof(FlowText)).Get<FlowText>()!;
        label.text = "News";
        var sign = stage.World.Create("Sign", page.Transform, typeof(TextRenderer), typeof(OutlineTextMeshWrapper)).Get<OutlineTextMeshWrapper>()!;
        sign.Get<TextRenderer>()!.Text = "Out";
        // The wrapper reads through to the TextRenderer beside it, even while both are hidden, and
        // below it writes through as well.
        Assert.Equal("Out", sign.text);
        sign.text = "Inn";
        var panel = Add<UISafeArea>("Panel", page);
        panel.Refresh();
        var aim = Add<Crosshair>("Aim", page);
        aim.m_CrosshairSprite = new();
        aim.CreateImgs();
        aim.Show();
        page.Object.SetActive(true);
        // Long enough for the tab's movement to be over, so that its end values can be compared
        // exactly.
        stage.Seconds(0.5f);
        Assert.Equal(4, aim.images.Count(piece => piece.Opacity > 0));
        Assert.Equal((new Vector3(0, 20, 0), Vector3.One), (tab.Transform.LocalPosition, tab.Transform.LocalScale));
        Assert.Equal(("News", "Inn"), (label.Get<Text>()!.Content, sign.Get<TextRenderer>()!.Text));
        Assert.Equal((Vector2.Zero, Vector2.One), (panel.Panel!.AnchorMin, panel.Panel.AnchorMax));
    }

    /// <summary>A tab that is chosen while its page is built.</summary>
    [Fact]
    public void ATabThatIsSelectedAtOnceIsSeen()
    {
        // No frame passes between the creation of the tab and Select, so the movement has to start
        // from a component that has not been updated yet.
        var tab = Add<ImageSelectAnimation>("Tab");
        tab.m_PosOffset = new(0, 20, 0);
        tab.Select();
        stage.Seconds(0.5f);
        Assert.Equal((new Vector3(0, 20, 0), Vector3.One), (tab.Transform.LocalPosition, tab.Transform.LocalScale));
    }

    /// <summary>None of them hears how the finger is lifted.</summary>
    [Fact]
    public void WhatIsHiddenUnderAFingerIsAtRestWhenItComesBack()
    {
        var stick = Add<Joystick>("Stick");
        stick.walkImage = stick.Get<Image>();
        stick.thumbImage = Add<Image>("Thumb", stick, size: 10);
        stick.walkRadiusBase = 0.5f;
        var steps = 0;
        var ends = 0;
        stick.onWalk.Add(_ => steps++);
        stick.onEndMove.Add(() => ends++);
        HideWhileHeld(stick);
        // Proves that the stick was really walking before it was hidden; otherwise the zero below
        // would mean nothing.
        Assert.True(steps > 0);
        steps = 0;
        stage.Frames(5);
        // After it comes back the stick tells no more steps, has told its end exactly once, and
        // its thumb is centred again.
        Assert.Equal((0, 1, Vector3.Zero), (steps, ends, stick.thumbImage.Transform.LocalPosition));

        var outer = Add<ScrollView>("Outer", size: 300);
        outer.Content = Add<Image>("Wide", outer, size: 900).Rectangle;
        var inner = Add<VHScrollRect>("Inner", outer.Content, size: 200);
        inner.isVertical = true;
        // The pull in HideWhileHeld goes sideways, so the inner list hands it to the outer one.
        // When the inner list is hidden it has to end the outer list's drag too, since the outer
        // list stays visible and would wait for a lift.
        inner.parentScroll = outer;
        HideWhileHeld(inner);
        Assert.False(outer.IsDragging);

        var button = Add<StateButton>("Button");
        // The button shrinks to 0.8 while it is held and must be at full size again as soon as it
        // is shown, before another frame.
        button.pressedSize = 0.8f;
        HideWhileHeld(button);
        Assert.Equal(Vector3.One, button.Transform.LocalScale);

        var ended = new List<string>();
        var pump = Add<PressButton>("Pump");
        pump.onExit.Add(() => ended.Add("press"));
        HideWhileHeld(pump);
        var row = Add<CScrollRect>("Row");
        row.Content = Add<Image>("Long", row, size: 900).Rectangle;
        row.onEndDrag = (_, _, _) => ended.Add("drag");
        HideWhileHeld(row);
        var coat = Add<DraggableImage>("Coat");
        coat.onEndDrag = () => ended.Add("carry");
        HideWhileHeld(coat);
        // One entry for each control: being hidden tells the end, and neither the later lift nor
        // being shown again tells it a second time.
        Assert.Equal(["press", "drag", "carry"], ended);
    }

    /// <summary>
    /// Switching the component off tells "exit" at once. The finger is still down when it is
    /// switched on again, but its lift belongs to a press that has already ended and adds nothing.
    /// The second pair of entries comes from a complete new press.
    /// </summary>
    [Fact]
    public void AButtonThatIsSwitchedOffForAMomentTellsTheEndOfAPressOnce()
    {
        var pump = Add<PressButton>("Pump");
        var heard = new List<string>();
        pump.onPress.Add(() => heard.Add("press"));
        pump.onExit.Add(() => heard.Add("exit"));
        stage.World.Input.PointerDown(Middle);
        stage.Frames(2);
        pump.Enabled = false;
        pump.Enabled = true;
        stage.World.Input.PointerUp(Middle);
        stage.Frames(2);
        stage.Press(Middle.X, Middle.Y);
        Assert.Equal(["press", "exit", "press", "exit"], heard);
    }

    /// <summary>
    /// Presses at Middle, pulls 30 to the right and hides the control before the finger is lifted,
    /// so the lift never reaches it. The control has to lie at Middle and above whatever else is
    /// there. It is shown again without a further frame, so the caller sees the state it comes back
    /// with.
    /// </summary>
    private void HideWhileHeld(Component control)
    {
        var input = stage.World.Input;
        var to = Middle + new Vector2(30, 0);
        stage.Frames();
        input.PointerDown(Middle);
        stage.Frames();
        input.PointerMove(to);
        stage.Frames(2);
        control.Object.SetActive(false);
        stage.Frames();
        input.PointerUp(to);
        stage.Frames();
        control.Object.SetActive(true);
    }

    [Fact]
    public void WhatIsHiddenInTheMiddleOfAnEffectHasItBehindItWhenItComesBack()
    {
        var thing = Add<SelectableObjectBase>("Thing");
        var tab = Add<ImageSelectAnimation>("Tab");
        var way = Add<GameItem>("Way in");
        // A listener that does nothing; the effect of a touch is what matters here.
        thing.onTouch = _ => { };
        tab.m_PosOffset = new(0, 20, 0);
        way.m_ScaleTransform = way.Transform;
        way.m_LocalScale = new(2);
        stage.Frames();
        thing.OnTouched();
        tab.Select();
        way.StartScaleEffect(0.01f, 1.3f, 0);
        stage.Frames(3);
        // Makes sure that all three effects are under way: two scales are above their resting
        // values of 1 and 2, and the tab has not reached 20 yet.
        Assert.True(thing.Transform.LocalScale.X > 1 && tab.Transform.LocalPosition.Y < 20 && way.Transform.LocalScale.X > 2);
        // The parent is switched and not the elements, and no frame passes between off and on, so
        // the effects have to be settled by the switch itself or in the frame after it.
        canvas.Object.SetActive(false);
        canvas.Object.SetActive(true);
        stage.Frames();
        // Each goes back to its own resting value, which for the item is m_LocalScale and not 1.
        // The tab, in contrast, jumps to the end of its movement.
        Assert.Equal((Vector3.One, new(2)), (thing.Transform.LocalScale, way.Transform.LocalScale));
        Assert.Equal(new Vector3(0, 20, 0), tab.Transform.LocalPosition);
    }

    /// <summary>Its whole way takes no longer than a frame there.</summary>
    [Fact]
    public void ATabThatIsChosenOnASlowMachineMovesAllTheSame()
    {
        var tab = Add<ImageSelectAnimation>("Tab");
        tab.m_PosOffset = new(0, 20, 0);
        stage.Frames();
        tab.Select();
        // Steps of 0.1 seconds each, far longer than a usual frame. The tab has to stop at exactly
        // 20 instead of shooting past it or staying where it was.
        for (var i = 0; i < 3; i++) stage.World.Step(0.1f);
        Assert.Equal(20, tab.Transform.LocalPosition.Y);
    }

    [Theory]
    [InlineData(CanvasSpace.Screen)]
    [InlineData(CanvasSpace.Camera)]
    public void ACrosshairIsAsLargeOnAnyCanvas(CanvasSpace space)
    {
        ShowIn(space);
        var aim = Add<Crosshair>("Aim");
        aim.m_CrosshairSprite = new();
        aim.CreateImgs();
        // Measured in the units of the canvas. In camera space the canvas has another scale in the
        // world, so a distance set in world units would differ between the two cases.
        Assert.Equal(aim.crosshairStartSpace, aim.images[0].Transform.LocalPosition.Length(), 0.01f);
    }

    /// <summary>
    /// Only the finger that began the drag counts, here number 1. Finger 2 lands on the same thumb
    /// and is lifted first, and must change neither the position nor the owner nor the number of
    /// ends.
    /// </summary>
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
        var input = stage.World.Input;
        input.PointerDown(Middle, 1);
        stage.Frames();
        input.PointerMove(Middle + new Vector2(0, 360), 1);
        input.PointerDown(Middle, 2);
        stage.Frames();
        // The finger went 360 up, but the thumb stops at 180, which is the radius of 0.25 times a
        // screen width of 720.
        Assert.Equal(new Vector3(0, 180, 0), thumb.Transform.LocalPosition, (a, b) => Vector3.Distance(a, b) < 0.1f);
        Assert.Equal([new(0, 0.5f)], steps);
        // A copy made during the drag starts at rest and does not take over the displaced
        // position.
        Assert.Equal(Vector3.Zero, stage.World.Instantiate(thumb, thumb.Transform.Parent).Transform.LocalPosition);
        input.PointerUp(Middle, 2);
        stage.Frames();
        Assert.Equal((1, 0), (thumb.m_PointerID, ends));
        input.PointerUp(Middle, 1);
        stage.Frames();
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
        stage.Frames();
        stage.World.Input.PointerMove(Middle + new Vector2(40, 60));
        stage.World.Input.TurnWheel(Vector2.UnitY);
        stage.Frames();
        // The place is told relative to the middle of the map, so the offset of the mouse from
        // Middle comes out unchanged on either canvas.
        Assert.Equal(new Vector2(40, 60), Assert.Single(told), (a, b) => Vector2.Distance(a, b) < 0.1f);
    }

    /// <summary>
    /// A second MoveTo replaces the first one along with its callback, so "first" is never heard.
    /// Hiding the mover on the way must not lose the movement or its callback.
    /// </summary>
    [Fact]
    public void OnlyTheLastMoveArrives()
    {
        var mover = stage.World.Create<SimpleMove>("Mover");
        mover.heightCurve = Curve.Linear((0, 0), (0.5f, 2), (1, 0));
        var heard = new List<string>();
        mover.MoveTo(new(9, 9, 9), 1, () => heard.Add("first"));
        mover.MoveTo(new(4, 0, 0), 1, () => heard.Add("second"));
        stage.Seconds(0.5f);
        // Halfway through, X is half of 4, and Y is the straight path's 0 plus the 2 that the
        // height curve has at 0.5. The tolerance allows for the length of a frame.
        Assert.Equal(2, mover.Transform.Position.X, 0.2f);
        Assert.Equal(2, mover.Transform.Position.Y, 0.2f);
        mover.Object.SetActive(false);
        stage.Frames();
        mover.Object.SetActive(true);
        // With the 0.5 seconds before, this is more than the full second, so the mover has arrived
        // and the curve has come back to a height of 0.
        stage.Seconds(0.6f);
        Assert.Equal(["second"], heard);
        Assert.Equal(new Vector3(4, 0, 0), mover.Transform.Position);
    }

    [Fact]
    public void EffectsMoveForwardTogether()
    {
        var orders = stage.World.Create<ParticalOrder>("Effects");
        foreach (var order in new[] { 0, 2, 5 }) stage.World.Create<SpriteRenderer>("Part", orders.Transform).Order = order;
        orders.SetUseIncrement(true);
        // The value is added to the orders the parts had at first, not to their present ones:
        // after 100, the part with 2 goes to 202 and not to 302.
        foreach (var (order, expected) in new[] { (100, new[] { 100, 102, 105 }), (200, [200, 202, 205]) })
        {
            orders.SetOrder(order);
            Assert.Equal(expected, orders.Object.GetAllBelow<SpriteRenderer>().Select(part => part.Order));
        }
    }

    [Fact]
    public void ChildrenAreCountedAndPaged()
    {
        var checker = stage.World.Create<ChildCountChecker>("Layers");
        var told = new List<bool>();
        checker.m_OnHasExtraChild.Add(told.Add);
        var eye = stage.World.Create("Eye");
        var switcher = stage.World.Create<CanvasWithMeshChecker>("Switch");
        switcher.m_UICameraGameObject = eye;
        // Bound by method name, so OnHasExtraChild is found through its name when the event is
        // raised, next to the ordinary listener above.
        checker.m_OnHasExtraChild.Bound.Add(switcher, nameof(switcher.OnHasExtraChild));
        var layers = Enumerable.Range(0, 2).Select(_ => stage.World.Create("Layer", checker.Transform)).ToArray();
        layers[1].SetActive(false);
        stage.Frames();
        // Drops whatever the first count told, so that only the two changes below are compared.
        told.Clear();
        foreach (var isActive in new[] { true, false })
        {
            layers[1].SetActive(isActive);
            stage.Frames(2);
            Assert.Equal(isActive, eye.IsActive);
        }

        // Two frames pass after each change, yet each is told once: the checker reports changes
        // and not its state in every frame.
        Assert.Equal([true, false], told);

        var pages = stage.World.Create<ChildrenManager>("Pages");
        for (var i = 0; i < 20; i++) pages.Add(stage.World.Create("Item"));
        pages.ShowPage(2);
        // Pages count from 1 and hold 9 children, so page 2 of 20 items shows the indices 9 to 17
        // and hides the rest.
        Assert.Equal(Enumerable.Range(9, 9), pages.m_ChildrenList.Select((child, i) => child.Object.IsActive ? i : -1).Where(i => i >= 0));
    }

    /// <summary>
    /// The page is copied after its scripts have already worked on it, so a copy could easily get
    /// their effect twice or share their items.
    /// </summary>
    [Fact]
    public void CopiesOfAPageInUseAreLikeIt()
    {
        stage.World.Device.ScreenSize = new(1080, 2400);
        var page = stage.World.Create("Page");
        var effect = stage.World.Create<Emitter>("Effect", page.Transform);
        var items = page.Add<ChildrenManager>();
        for (var i = 0; i < 3; i++) items.Add(stage.World.Create("Item"));
        page.Add<UIParticleScale>();
        stage.Frames();
        var copy = stage.World.Instantiate(page);
        stage.Frames();
        // 0.8 is 1080 / 2400 = 0.45 divided by 720 / 1280 = 0.5625. The copy has to show the same
        // scale; applying the factor again to the scaled effect would give 0.64.
        Assert.Equal(0.8f, effect.Transform.LocalScale.X, 0.001f);
        Assert.Equal(effect.Transform.LocalScale, copy.GetBelow<Emitter>()!.Transform.LocalScale);
        copy.Get<ChildrenManager>()!.ShowPage(2);
        // The search includes the page itself, hence the minus 1. The copy has only its effect
        // left, while the original still has the effect and its three items, so paging the copy
        // does not touch them.
        Assert.Equal((1, 4), (copy.GetAllBelow<Transform>().Length - 1, page.GetAllBelow<Transform>().Length - 1));
    }

    /// <summary>
    /// The checker switches the plain camera on while the loaded scene brings no camera, and off
    /// again once one does. The list goes back to "forest" to cover both directions.
    /// </summary>
    [Fact]
    public void APlainCameraDrawsWhileASceneHasNone()
    {
        var scenes = stage.World.Scenes;
        scenes.Add("forest", world => world.Create<Camera>("Forest"));
        scenes.Add("loading", world => world.Create("Sign"));
        var plain = stage.World.Create<Camera>("Plain");
        stage.World.Create<BackGroundCameraChecker>("Checker").m_SolidCamera = plain;
        stage.Frames();
        foreach (var (name, isNeeded) in new[] { ("forest", false), ("loading", true), ("forest", false) })
        {
            scenes.Load(name);
            stage.Frames(4);
            Assert.Equal(isNeeded, plain.Object.IsActive);
        }

        // Taken while the plain camera is off, so this is the one from the forest. When it is
        // hidden another camera is still active, and the plain one has to stay off.
        var wide = stage.World.MainCamera!;
        stage.World.Create<Camera>("Close");
        wide.Object.SetActive(false);
        stage.Frames();
        Assert.False(plain.Object.IsActive);
    }

    [Fact]
    public void SpritesAreFoundByNameAndSteppedInARing()
    {
        var sprites = new[] { "a", "b", "a" }.Select(name => new Sprite { Name = name }).ToArray();
        var assets = new SpriteAssets();
        assets.AddSpriteList(sprites);
        // Adding a list does not make its names known; they can be looked up only after
        // OnAfterLoad.
        Assert.Null(assets.GetSpriteByName("a"));
        assets.OnAfterLoad();
        // Of the two sprites called "a" the first is found by name, yet both count.
        Assert.Equal((sprites[0], 3), (assets.GetSpriteByName("a"), assets.GetSpriteCount()));

        var ring = Add<SpriteChange>("Ring");
        ring.spriteList = sprites;
        ring.offset = 2;
        stage.Frames();
        var seen = new List<int> { Array.IndexOf(sprites, ring.m_Image!.Sprite) };
        // Steps wrap around at both ends of the three sprites: from 2, one forward gives 0 and
        // then 1; three back is a full round to 1; one back gives 0.
        foreach (var step in new[] { 1, 1, -3, -1 })
        {
            ring.Change(step);
            seen.Add(Array.IndexOf(sprites, ring.m_Image.Sprite));
        }

        Assert.Equal([2, 0, 1, 1, 0], seen);

        var switcher = ring.Object.Add<SpriteSwitcher>();
        switcher.SpriteList = sprites;
        switcher.Switch(2);
        // Index 3 is past the end and leaves both the index and the picture as they were.
        switcher.Switch(3);
        Assert.Equal((2, sprites[2]), (switcher.UseIndex, ring.m_Image.Sprite));
        switcher.SwitchSpriteByName("b");
        switcher.SwitchSpriteByName("B");
        // Finding a sprite by name changes the picture but not UseIndex. "B" matches nothing, as
        // case counts, and leaves the picture alone.
        Assert.Equal((2, sprites[1]), (switcher.UseIndex, ring.m_Image.Sprite));
    }

    [Fact]
    public void ListsOfTemplatesReportWhatCannotBeFoundByName()
    {
        var first = new SceneObject("Hill");
        var second = new SceneObject("Hill");
        var assets = new PrefabAssets { Name = "Grounds" };
        assets.AddPrefabList([first, null, second]);
        // Opened before OnAfterLoad, because the entries are written during that call.
        using var log = new LogProbe("[Grounds]");
        assets.OnAfterLoad();
        // One entry for the empty place and one for the second "Hill", which its name cannot
        // reach. It can still be had by index, and the empty place keeps its number, so that index
        // is 2.
        Assert.Equal(2, log.Entries.Count);
        Assert.Equal((first, second, null), (assets.GetPrefabByName("Hill"), assets.GetPrefabByIndex(2), assets.GetPrefabByName("hill")));
    }

    [Fact]
    public void FramesAndTurnsAreTold()
    {
        var display = Add<Text>("Text").Object.Add<FPSDisplay>();
        var turned = Vector3.Zero;
        var gyroscope = stage.World.Create<GyroscopeInput>("Gyroscope");
        gyroscope.onGetGyroscopeInput = (x, y, z) => turned += new Vector3(x, y, z);
        stage.World.Input.Turning = new(0, 2, 0);
        stage.Seconds(1);
        Assert.Equal("60.00 FPS (16.7 ms)", display.Get<Text>()!.Content);
        // The listener gets the share of each frame, so at a rate of 2 a second the parts add up
        // to about 2 after one second.
        Assert.Equal(2, turned.Y, 0.1f);

        stage.World.Create<GyroscopeInput>("Another").Object.DestroyNow();
        // One listener for turns is still there, so the input has to stay on; it goes off only
        // with the last one.
        Assert.True(stage.World.Input.WantsTurns);
        gyroscope.Object.DestroyNow();
        Assert.False(stage.World.Input.WantsTurns);
    }
}
