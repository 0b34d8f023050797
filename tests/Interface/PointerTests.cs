/*
 * Checks how fingers, mouse and wheel find their target among canvases, controls and colliders,
 * and which events the target then gets. A test builds its scene through Canvas and Add, which put
 * things around the middle of the screen, where the touches go. Input is either queued on
 * World.Input and worked off by stage.Frames, or played whole by stage.Press and stage.Drag.
 * Results are read from Under, from the controls themselves, or from small components that write
 * down what they hear. The test framework makes a new instance for each test, so stage and its
 * world are not shared between tests.
 */
namespace Tests.Interface;

public sealed class PointerTests : IDisposable
{
    private static readonly Vector2 Middle = new(360, 640);

    private readonly Stage stage = new();

    private World World => stage.World;

    public void Dispose() => stage.Dispose();

    /// <summary>
    /// Asks only for a CanvasRaycaster and relies on the Canvas coming with it; the lookup would
    /// give null otherwise. Canvases made with the same order are told apart by when they were
    /// made.
    /// </summary>
    private Canvas Canvas(string name, int order = 0)
    {
        var canvas = World.Create(name, null, typeof(CanvasRaycaster)).Get<Canvas>()!;
        canvas.Order = order;
        return canvas;
    }

    /// <summary>
    /// Puts an Image beside T so that even a bare group or listener has a picture for the pointer
    /// to hit. Size is the side of a square, so the default of 200 around Middle covers x from 260
    /// to 460.
    /// </summary>
    private T Add<T>(string name, Component parent, float size = 200) where T : Component
    {
        var made = World.Create(name, parent.Transform, typeof(Image), typeof(T));
        ((Rectangle)made.Transform).Size = new(size);
        return made.Get<T>()!;
    }

    /// <summary>
    /// Gives the names in the order of FindAll, foremost first. Asking allocates, so it has to stay
    /// outside a stretch measured by Allocation.None.
    /// </summary>
    private string[] Under(Vector2 point)
    {
        var hits = new List<Hit>();
        World.Pointers.FindAll(point, hits);
        return [.. hits.Select(hit => hit.Object!.Name)];
    }

    /// <summary>It would be in the way of all that lies below.</summary>
    [Theory, InlineData(0, 0), InlineData(0, 1)]
    public void WhatWasShrunkToNothingIsHitNowhere(float width, float height)
    {
        Add<Image>("A", Canvas("Canvas")).Transform.LocalScale = new(width, height, 1);
        Assert.Empty(Under(Middle));
        // This point was outside the image even at full size: a picture without area must not
        // count as being everywhere.
        Assert.Empty(Under(new(10, 10)));
    }

    [Fact]
    public void TheForemostIsHitFirst()
    {
        var low = Canvas("Low", order: 1);
        var high = Canvas("High", order: 2);
        var late = Canvas("Late", order: 1);
        Add<Image>("A", low);
        Add<Image>("Below A", World.Find("Low/A")!.Transform);
        Add<Image>("B", high);
        Add<Image>("C", late);
        // The higher order wins, then the later canvas, and a child lies before its parent: B has
        // order 2, C and A share order 1 but C's canvas is younger.
        Assert.Equal(["B", "C", "Below A", "A"], Under(Middle));
        // A is the only child of Low, so moving it to the end changes nothing among the others;
        // only the new order of High shows in the second result, where B drops to the back.
        World.Find("Low/A")!.Transform.SetAsLast();
        high.Order = 0;
        Assert.Equal(["C", "Below A", "A", "B"], Under(Middle));
    }

    [Fact]
    public void AMouseThatRestsOnSomethingLeavesNoGarbage()
    {
        Add<Image>("Above", Add<Button>("Button", Canvas("Canvas")));
        World.Input.PointerMove(Middle);
        // These frames let the pointer arrive and settle first, since only the resting state has
        // to be free of allocations.
        stage.Frames(2);
        Assert.Equal(["Above", "Button"], Under(Middle));
        Allocation.None(() => stage.Frames());
    }

    [Fact]
    public void MasksGroupsAndFiltersKeepThePointerAway()
    {
        var canvas = Canvas("Canvas");
        var mask = Add<RectangleMask>("Mask", canvas, 100);
        Add<Image>("Masked", mask, 300);
        var group = Add<CanvasGroup>("Group", canvas, 10);
        Add<Image>("Grouped", group, 300);
        // At x = 440 the point is outside the mask (310 to 410) and the group's own picture (355
        // to 365), but inside both 300 wide children (210 to 510). The mask cuts its child off
        // there, while the group leaves its child reachable.
        Assert.Equal(["Grouped"], Under(Middle + new Vector2(80, 0)));
        Assert.Equal(["Grouped", "Group", "Masked", "Mask"], Under(Middle));
        // A group that cannot be seen takes itself and its children out of the way, so what lies
        // behind is hit.
        group.Opacity = 0;
        Assert.Equal(["Masked", "Mask"], Under(Middle));
    }

    /// <summary>
    /// The button lies inside the list's content, so both want the same finger. A short way leaves
    /// it to the button, a longer one hands it to the list, which also ends the press without a
    /// click.
    /// </summary>
    [Fact]
    public void AListTakesTheFingerFromItsButtonOnceItMoves()
    {
        var list = Add<ScrollView>("List", Canvas("Canvas"), 400);
        var content = Add<Image>("Content", list, 1000);
        list.Content = content.Rectangle;
        var button = Add<Button>("Button", content);
        var clicks = 0;
        button.Clicked.Add(() => clicks++);

        // About 4 units of travel still count as a tap, and the content must not move at all.
        stage.Drag(Middle, Middle + new Vector2(3, 3));
        Assert.Equal(1, clicks);
        Assert.Equal(Vector2.Zero, content.Rectangle.AnchoredPosition);

        stage.Drag(Middle, Middle + new Vector2(0, 80));
        Assert.Equal(1, clicks);
        // More than 50 of the 80 is asked for, which leaves room for the distance that passes
        // before a drag begins.
        Assert.True(content.Rectangle.AnchoredPosition.Y > 50);
        Assert.False(button.IsPressed);
    }

    /// <summary>A button may lead to another screen, which has a button at the same place.</summary>
    [Theory]
    [InlineData(false, 0.1f, 1)]
    [InlineData(true, 0.1f, 0)]
    [InlineData(true, 0.4f, 1)]
    [InlineData(true, 0.2f, 0, 60)]
    public void TheSecondTapOfADoubleTapPressesNothingThatHasJustCome(bool isCovered, float pause, int expected, int daysBefore = 0)
    {
        // With the clock halted, the pause between the taps has to be measured in time that Scale
        // does not touch.
        World.Clock.Scale = 0;
        // Lifts the limit on a single frame so that Advance can pass 60 days in one step. That is
        // 5184000 seconds, where neighbouring float values are 0.5 apart: a time kept as float
        // could not tell a pause of 0.2.
        World.Clock.LongestFrame = float.MaxValue;
        World.Clock.Advance(daysBefore * 86400f);
        var (button, next) = (Add<Button>("Button", Canvas("Screen")), Canvas("Next screen", order: 1));
        var clicks = 0;
        Add<Button>("Button", next).Clicked.Add(() => clicks++);
        // If the next screen is not hidden, it lies in front from the start because of its order,
        // and the first tap already goes to its button.
        next.Object.SetActive(!isCovered);
        button.Clicked.Add(() => next.Object.SetActive(true));
        stage.Press(Middle.X, Middle.Y);
        // Drops the click that the first tap gives when the next screen was already there, so that
        // only the second tap counts.
        clicks = 0;
        stage.Seconds(pause);
        World.Input.PointerDown(Middle);
        stage.Frames();
        // Read while the finger is still down: a tap that is swallowed must be missing from
        // Touches as well, not only from the clicks.
        var touches = World.Input.Touches.Length;
        World.Input.PointerUp(Middle);
        stage.Frames(2);
        Assert.Equal((expected, expected), (clicks, touches));
    }

    /// <summary>
    /// Both buttons are held at once, and a click on either destroys the panel. The second finger
    /// is lifted in the same frame and must find nothing left to click.
    /// </summary>
    [Fact]
    public void OfTwoFingersOnAPanelThatClosesTheFirstOneCounts()
    {
        var panel = Add<Image>("Panel", Canvas("Canvas"), 600);
        List<string> clicks = [];
        foreach (var (name, x) in new[] { ("Leave", -200f), ("Go on", 200f) })
        {
            var button = Add<Button>(name, panel);
            button.Transform.LocalPosition = new(x, 0, 0);
            button.Clicked.Add(() => clicks.Add(name));
            button.Clicked.Add(() => panel.Object.Destroy());
        }

        // Finger 0 goes to x = 360 - 200 = 160 and finger 1 to 360 + 200 = 560, the middles of the
        // two buttons.
        for (var id = 0; id < 2; id++) World.Input.PointerDown(Middle + new Vector2(400 * id - 200, 0), id);
        stage.Frames(2);
        for (var id = 0; id < 2; id++) World.Input.PointerUp(Middle + new Vector2(400 * id - 200, 0), id);
        stage.Frames(2);
        Assert.Equal(["Leave"], clicks);
    }

    [Fact]
    public void AFlickOnASlowMachineMovesAList()
    {
        var list = Add<ScrollView>("List", Canvas("Canvas"), 400);
        list.Content = Add<Image>("Content", list, 4000).Rectangle;
        World.Input.PointerDown(Middle);
        stage.Frames();
        // Move and release are queued without a frame between them, so the whole way of the finger
        // and its end arrive in one step, and the speed has to come from that step alone.
        World.Input.PointerMove(Middle + new Vector2(0, 150));
        World.Input.PointerUp(Middle + new Vector2(0, 150));
        stage.Frames();
        Assert.InRange(list.Content.AnchoredPosition.Y, 150, 200);
        stage.Seconds(1);
        // The content can go (4000 - 400) / 2 = 1800 from its middle, so the upper bound of 1500
        // means that the glide has not run into the end of the list.
        Assert.InRange(list.Content.AnchoredPosition.Y, 400, 1500);
    }

    /// <summary>
    /// Sixty rows do not fit on the screen. Ten drags bring the last option into view, the second
    /// round goes all the way back to the first, and a press on the row must both choose it and
    /// close the menu.
    /// </summary>
    [Fact]
    public void AMenuThatIsHigherThanTheScreenCanBeDrawnToEachOption()
    {
        var menu = new Kit.Widgets(World.Assets).Menu(Canvas("Canvas").Transform, 300, Enumerable.Range(0, 60).Select(i => $"{i}"));
        foreach (var (option, way) in new[] { (59, 600), (0, -600) })
        {
            stage.Press(menu);
            for (var i = 0; i < 10; i++) stage.Drag(Middle, Middle + new Vector2(0, way));
            // Lets the list come to rest, or the row could move away between the look at its place
            // and the press.
            stage.Seconds(1);
            var row = World.FindAll<Toggle>().First(row => row.Object.Name == $"Row {option}");
            Assert.InRange(((Rectangle)row.Transform).Middle.Y, 0, 1280);
            stage.Press(row);
            Assert.Equal((option, false), (menu.Value, menu.IsOpen));
        }
    }

    /// <summary>
    /// Both fingers lie on the list. Finger 1 starts to drag later and takes over, after which
    /// finger 0 has no effect, whether it moves or is lifted.
    /// </summary>
    [Fact]
    public void OfTwoFingersAListFollowsTheLastThatBeganToDrag()
    {
        var list = Add<ScrollView>("List", Canvas("Canvas"), 1000);
        var content = Add<Image>("Content", list, 4000).Rectangle;
        list.Content = content;
        var input = World.Input;
        var low = Middle - new Vector2(0, 300);
        input.PointerDown(Middle);
        input.PointerDown(low, 1);
        stage.Frames();
        input.PointerMove(Middle + new Vector2(0, 50));
        stage.Frames();
        input.PointerMove(low + new Vector2(0, 20), 1);
        stage.Frames();
        var place = content.AnchoredPosition;
        input.PointerMove(Middle + new Vector2(0, 60));
        stage.Frames();
        Assert.Equal(place, content.AnchoredPosition);
        input.PointerUp(Middle);
        input.PointerMove(low + new Vector2(0, 50), 1);
        stage.Frames();
        // The content goes on from where finger 1 took over: it was 20 from its start then and is
        // 50 now, which makes 30.
        Assert.Equal(place + new Vector2(0, 30), content.AnchoredPosition);
    }

    [Theory]
    [InlineData(ScrollLimit.Elastic)]
    [InlineData(ScrollLimit.Hard)]
    public void AListStaysInPlaceAndCanBeMovedWhileItsWindowHasNoSize(ScrollLimit limit)
    {
        var window = Add<Image>("Window", Canvas("Canvas"), 1000);
        var list = Add<ScrollView>("List", window, 400);
        list.Limit = limit;
        list.Content = Add<Image>("Content", list, 1000).Rectangle;
        // Nothing can be measured through a scale of zero, yet the position set next has to arrive
        // and survive a second of frames.
        window.Transform.LocalScale = Vector3.Zero;
        list.VerticalPosition = 1;
        stage.Seconds(1);
        window.Transform.LocalScale = Vector3.One;
        // A vertical position of 1 shows the top: the content's upper edge, 500 above its middle,
        // meets the list's at 200, hence 200 - 500 = -300. The frame after the window has its size
        // back must not shift it.
        Assert.Equal(new Vector2(0, -300), list.Content.AnchoredPosition);
        stage.Frames();
        Assert.Equal(new Vector2(0, -300), list.Content.AnchoredPosition);
    }

    /// <summary>
    /// Finger 0 holds the button, which lies in front of the list. Finger 1 is 200 higher, outside
    /// the button's half of 100, and so drags the list. Switching pointers off must end both within
    /// one frame, with no finger lifted.
    /// </summary>
    [Fact]
    public void WhatIsHeldWhenPointersAreSwitchedOffIsLetGo()
    {
        var canvas = Canvas("Canvas");
        var list = Add<ScrollView>("List", canvas, 1000);
        list.Content = Add<Image>("Content", list, 4000).Rectangle;
        var button = Add<Button>("Button", canvas);
        World.Input.PointerDown(Middle);
        World.Input.PointerDown(Middle + new Vector2(0, 200), 1);
        stage.Frames();
        World.Input.PointerMove(Middle + new Vector2(0, 250), 1);
        stage.Frames();
        Assert.True(button.IsPressed && list.IsDragging);
        World.Pointers.Enabled = false;
        stage.Frames();
        Assert.False(button.IsPressed || list.IsDragging);
    }

    /// <summary>Its picture is mostly larger than its share of the track.</summary>
    [Fact]
    public void ABarMovesWithTheFingerAndNotBefore()
    {
        var bar = Add<Scrollbar>("Bar", Canvas("Canvas"), 300);
        bar.Handle = World.Create<Image>("Handle", bar.Transform).Rectangle;
        // Makes the picture reach over its share, so a calculation from the picture's size instead
        // of the share would be off.
        bar.Handle.Fill(-20, 0, -20, 0);
        bar.HandleShare = 0.5f;
        stage.Frames();
        var handle = bar.Handle.Middle.AsVector2();
        // A press on the handle beside its middle must not make it jump there.
        stage.Press(handle.X + 10, handle.Y);
        Assert.Equal(0, bar.Value);
        stage.Drag(handle, Middle);
        // The handle takes 150 of the 300 wide track and has 150 left to travel. Its middle goes
        // from 285 to 360, which is 75 / 150 = 0.5.
        Assert.Equal(0.5f, bar.Value, 0.001f);
        // The track ends at 360 + 150 = 510, so this press is just inside its end and beyond the
        // handle, which is sent all the way.
        stage.Press(Middle.X + 149, Middle.Y);
        Assert.Equal(1, bar.Value, 0.01f);
    }

    /// <summary>
    /// The short drag leaves the list gliding, which is checked first, as a list at rest would pass
    /// for nothing. One turn of the wheel may move the content once, but afterwards it has to stand
    /// still.
    /// </summary>
    [Fact]
    public void TheWheelStopsAListThatGlides()
    {
        var list = Add<ScrollView>("List", Canvas("Canvas"), 400);
        var content = Add<Image>("Content", list, 4000).Rectangle;
        list.Content = content;
        stage.Drag(Middle, Middle + new Vector2(0, 150), 0.1f);
        Assert.True(list.Velocity.Y > 100);
        World.Input.TurnWheel(new(0, 1));
        stage.Frames();
        var place = content.AnchoredPosition;
        stage.Frames(10);
        Assert.Equal(place, content.AnchoredPosition);
    }

    /// <summary>
    /// The pivot is far from the middle, so setting one corner changes both size and position. The
    /// size follows from the corners: 30 + 10 = 40 and 40 + 20 = 60.
    /// </summary>
    [Fact]
    public void EachCornerOfARectangleMovesAlone()
    {
        var rectangle = Add<Image>("Image", Canvas("Canvas")).Rectangle;
        rectangle.Pivot = new(0.2f, 0.9f);
        rectangle.OffsetMin = new(-10, -20);
        rectangle.OffsetMax = new(30, 40);
        Assert.Equal(0, Vector2.Distance(new(-10, -20), rectangle.OffsetMin), 3);
        Assert.Equal(0, Vector2.Distance(new(30, 40), rectangle.OffsetMax), 3);
        Assert.Equal(0, Vector2.Distance(new(40, 60), rectangle.Size), 3);
    }

    [Fact]
    public void AControlSwitchedOffWhilePressedHearsNoMore()
    {
        var button = Add<Button>("Button", Canvas("Canvas"));
        var heard = new List<string>();
        button.Object.Add<Listener>().Heard = heard;
        button.Clicked.Add(() => heard.Add("clicked"));
        World.Input.PointerDown(Middle);
        stage.Frames(2);
        button.Object.SetActive(false);
        // The frame while the button is off is where the press gets dropped. Switched on again
        // before the finger goes up, the button must get neither up nor click.
        stage.Frames();
        button.Object.SetActive(true);
        World.Input.PointerUp(Middle);
        stage.Frames(2);
        Assert.Equal(["down"], heard);
        Assert.False(button.IsPressed);
    }

    /// <summary>
    /// The filter sits 200 to the right on another canvas, just where the finger is lifted. Its
    /// exception spoils the search for what lies there, but the button held since the press must
    /// still be let go.
    /// </summary>
    [Fact]
    public void AFingerThatIsLiftedWhereAFilterFailsLetsGoAllTheSame()
    {
        var button = Add<Button>("Button", Canvas("Canvas"));
        Add<FailingFilter>("Failing", Canvas("Other")).Transform.Position += new Vector3(200, 0, 0);
        stage.Drag(Middle, Middle + new Vector2(200, 0));
        Assert.False(button.IsPressed);
    }

    private sealed class FailingFilter : Component, IPointerFilter
    {
        public bool Accepts(Vector2 screenPoint, Camera? camera) => throw new InvalidOperationException("A script fails.");
    }

    /// <summary>
    /// One object gets all events, because 60 to the side is still within its half of 100: it is
    /// the thing pressed, dragged and dropped upon. So the order of the release can be read from
    /// one list.
    /// </summary>
    [Fact]
    public void AReleaseRunsUpClickDropAndEndOfDrag()
    {
        var canvas = Canvas("Canvas");
        var heard = new List<string>();
        Add<Listener>("Dragged", canvas).Heard = heard;
        stage.Drag(Middle, Middle + new Vector2(60, 0), 0);
        Assert.Equal(["down", "begin", "drag", "up", "click", "drop", "end"], heard);
    }

    [Fact]
    public void AClickMayDestroyEverything()
    {
        var canvas = Canvas("Canvas");
        var button = Add<Button>("Button", canvas);
        // DestroyNow works at once, while the click is still being handled, so nothing after the
        // listener may rely on the canvas or the button.
        button.Clicked.Add(canvas.Object.DestroyNow);
        stage.Press(Middle.X, Middle.Y);
        Assert.False(World.Pointers.IsOverInterface(Middle));
    }

    [Fact]
    public void WhatNobodyListensToAnyMoreIsForWhatCarriesIt()
    {
        var clicks = 0;
        var button = Add<Button>("Button", Canvas("Canvas"));
        button.Clicked.Add(() => clicks++);
        // The picture lies before the button and would take the click if its event still had a
        // listener. With the list empty again, the click has to go up to the button; -1 would show
        // that the removed listener ran.
        var clicked = Add<PointerListeners>("Picture", button).On(PointerEventKind.Click);
        Action<PointerEvent> listener = _ => clicks = -1;
        clicked.Add(listener);
        clicked.Remove(listener);
        stage.Press(Middle.X, Middle.Y);
        Assert.Equal(1, clicks);
    }

    /// <summary>Fingers may go while somebody waits there for something to move.</summary>
    [Fact]
    public void ATapCountsAlsoWhenTheWorldIsSteppedFromWithinIt()
    {
        var clicks = 0;
        var button = Add<Button>("Button", Canvas("Canvas"));
        button.Clicked.Add(() => clicks++);
        // The listener steps the world while the press is being handled, with the release already
        // queued. The nested step must neither lose the click nor count it twice.
        button.Object.Add<PointerListeners>().On(PointerEventKind.Down).Add(_ => World.Step(0.01f));
        World.Input.PointerDown(Middle);
        World.Input.PointerUp(Middle);
        stage.Frames(2);
        Assert.Equal(1, clicks);
    }

    /// <summary>
    /// The press follows the creation directly, so OnStart has to run before the first event
    /// reaches the component.
    /// </summary>
    [Fact]
    public void NothingIsTouchedBeforeItHasStarted()
    {
        var heard = Add<Late>("Late", Canvas("Canvas")).Heard;
        stage.Press(Middle.X, Middle.Y);
        Assert.Equal(["start", "down"], heard);
    }

    [Theory]
    [InlineData(typeof(BoxCollider))]
    [InlineData(typeof(BoxCollider2D))]
    public void CollidersAreTouchedUnlessTheInterfaceIsInFront(Type collider)
    {
        World.Create<Camera>("Camera").Transform.Position = new(0, 0, -10);
        var box = World.Create("Box", null, collider, typeof(Touched));
        var heard = box.Get<Touched>()!.Heard;
        // Being disabled does not keep the component from hearing touches, as the full list below
        // shows.
        box.Get<Touched>()!.Enabled = false;
        stage.Frames();
        World.Input.PointerDown(Middle);
        stage.Frames();
        // The corner of the screen is off the box. The box hears that the finger left, but as the
        // thing pressed it goes on getting drag and up.
        World.Input.PointerMove(Vector2.Zero);
        stage.Frames();
        World.Input.PointerUp(Vector2.Zero);
        stage.Frames();
        Assert.Equal(["enter", "over", "down", "drag", "exit", "drag", "up"], heard);

        heard.Clear();
        Add<Image>("Front", Canvas("Canvas"));
        stage.Press(Middle.X, Middle.Y);
        Assert.Empty(heard);
    }

    [Fact]
    public void ACanvasComesToTheFrontWhenItGetsAnOrderOfItsOwn()
    {
        var canvas = Canvas("Canvas");
        // Inner is made before High and has no order of its own yet, so it counts as an earlier
        // sibling and lies behind.
        var inner = World.Create("Inner", canvas.Transform, typeof(CanvasRaycaster)).Get<Canvas>()!;
        var low = Add<Image>("Low", inner);
        var high = Add<Image>("High", canvas);
        stage.Frames();
        Assert.Equal(high.Object, World.Pointers.First(Middle).Object);
        inner.HasOwnOrder = true;
        inner.Order = 1;
        stage.Frames();
        Assert.Equal(low.Object, World.Pointers.First(Middle).Object);
    }

    [Fact]
    public void ACanvasThatWasDeafForAWhileIsStillBehindLaterOnes()
    {
        var canvas = Canvas("Canvas");
        Add<Image>("Low", canvas);
        var high = Add<Image>("High", Canvas("Later"));
        // Off and on again without a frame between. Coming back must not count as being made anew,
        // or this canvas would overtake the later one of the same order.
        canvas.Get<CanvasRaycaster>()!.Enabled = false;
        canvas.Get<CanvasRaycaster>()!.Enabled = true;
        Assert.Equal(high.Object, World.Pointers.First(Middle).Object);
    }

    [Fact]
    public void WhatALaterCameraDrawsLiesBeforeColliders()
    {
        World.Create<Camera>("Camera").Transform.Position = new(0, 0, -5);
        World.Create<BoxCollider>("Box");
        var front = Add<Image>("Front", Canvas("Canvas"));
        var later = World.Create<Camera>("Later");
        // The canvas is drawn by the camera with the greater depth, over the picture of the first
        // camera, so it wins even though the first camera has the box right before it.
        later.Depth = 1;
        front.Canvas!.Space = CanvasSpace.Camera;
        front.Canvas!.Camera = later;
        stage.Frames();
        Assert.Equal(front.Object, World.Pointers.First(Middle).Object);
    }

    private sealed class Touched : Component, IColliderTouch
    {
        public readonly List<string> Heard = [];

        public void OnTouchDown() => Heard.Add("down");
        public void OnTouchUp() => Heard.Add("up");
        public void OnTouchDrag() => Heard.Add("drag");
        public void OnTouchEnter() => Heard.Add("enter");
        public void OnTouchOver() => Heard.Add("over");
        public void OnTouchExit() => Heard.Add("exit");
    }

    private sealed class Late : Component, IPointerDown
    {
        public readonly List<string> Heard = [];

        protected override void OnStart() => Heard.Add("start");
        public void OnPointerDown(PointerEvent pointer) => Heard.Add("down");
    }

    private sealed class Listener : Component, IPointerDown, IPointerUp, IPointerClick, IBeginDrag, IDrag, IEndDrag, IDrop
    {
        /// <summary>
        /// Has to be set before the first event, as the handlers do not check for null. It comes
        /// from the test so that the test can mix in entries of its own, such as "clicked".
        /// </summary>
        public List<string>? Heard;

        public void OnPointerDown(PointerEvent pointer) => Heard!.Add("down");
        public void OnPointerUp(PointerEvent pointer) => Heard!.Add("up");
        public void OnPointerClick(PointerEvent pointer) => Heard!.Add("click");
        public void OnBeginDrag(PointerEvent pointer) => Heard!.Add("begin");
        public void OnDrag(PointerEvent pointer) => Heard!.Add("drag");
        public void OnEndDrag(PointerEvent pointer) => Heard!.Add("end");
        public void OnDrop(PointerEvent pointer) => Heard!.Add("drop");
    }

    [Fact]
    public void WhereACanvasWasTakenOffOthersCanStillBeTouched()
    {
        Add<Image>("A", Canvas("Low"));
        // Destroys the Canvas component and not its Object, so the search meets an object that has
        // lost its canvas.
        Canvas("High", order: 2).DestroyNow();
        Assert.Equal(["A"], Under(Middle));
    }
}
