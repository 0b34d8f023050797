/*
 * Checks how a canvas is rebuilt, laid out, drawn, touched, copied and animated, in small scenes
 * that the tests build themselves. xUnit makes a new instance of the class for each test, so the
 * stage and its world are not shared, and Dispose ends them. Many tests go the same way: they
 * create objects, let the stage run frames or seconds, then list the drawing into a Painter and
 * count corners or calls. Others read rectangles, tints or clicks directly. The expected places
 * rest on a screen of 720 by 1280 whose middle is (360, 640).
 */
using Kit;

namespace Tests.Interface;

public sealed class CanvasTests : IDisposable
{
    private readonly Stage stage = new();

    private World World => stage.World;

    public void Dispose() => stage.Dispose();

    [Fact]
    public void OnlyWhatHasChangedIsBuiltAndARestingCanvasAllocatesNothing()
    {
        var canvas = World.Create("Canvas", null, typeof(CanvasRaycaster));
        var texts = new List<Text>();
        // 250 rounds with one image and one text each make the 500 graphics that the first frame
        // has to build.
        for (var i = 0; i < 250; i++)
        {
            World.Create<Image>("Image", canvas.Transform);
            texts.Add(World.Create<Text>("Text", canvas.Transform));
            texts[^1].Content = $"Text {i}";
        }

        // One painter serves all the frames, so that making it is not counted among the
        // allocations of a frame.
        var painter = new Painter();
        void Frame()
        {
            stage.Frames();
            World.Drawing.ListOverlay(painter);
        }

        Frame();
        Assert.Equal(500, World.Interface.RebuiltGraphics);
        texts[7].Content = "New";
        Frame();
        Assert.Equal(1, World.Interface.RebuiltGraphics);

        // Nothing has changed since the frame before, so this one measures a canvas at rest. The
        // first two frames had work to do and are left out of the measurement.
        Allocation.None(() => Frame());
    }

    [Fact]
    public void NoPictureShowsAScreenTogetherWithTheOneThatTakesItsPlace()
    {
        var painter = new Painter();
        SceneObject MakeScreen()
        {
            var canvas = World.Create<Canvas>("Screen");
            World.Create<Image>("Image", canvas.Transform);
            return canvas.Object;
        }

        var before = MakeScreen();
        stage.Frames();
        // The swap is posted instead of done here, so the world carries it out itself. BeginFrame
        // and EndFrame are called by hand because the picture has to be listed between them, in
        // the middle of the frame.
        World.Post(() =>
        {
            before.Destroy();
            MakeScreen();
        });
        World.BeginFrame(Stage.UsualFrame);
        World.Drawing.ListOverlay(painter);
        World.EndFrame();
        // One image has 4 corners. Both screens together would give 8, and a gap between them 0.
        Assert.Equal(4, painter.Vertices.Length);
    }

    [Fact]
    public void RectanglesFollowTheirAnchorsAndKeepTheirPlaceWhenMoved()
    {
        var canvas = World.Create<Canvas>("Canvas");
        // The insets go left, bottom, right, top: 720 - 20 - 40 = 660 wide and 1280 - 30 - 50 =
        // 1200 high. The panel's upper right corner is therefore at (680, 1230), and the pinned
        // corner, 10 inside it on both axes, at (670, 1220).
        var panel = World.Create<Image>("Panel", canvas.Transform).Rectangle.Fill(20, 30, 40, 50);
        Assert.Equal(new(660, 1200), panel.Size);
        var corner = World.Create<Image>("Corner", panel).Rectangle.Pin(1, 1).Put(-10, -10, 100, 50);
        Assert.Equal(new(670, 1220, 0), corner.Position);
        panel.Width = 300;
        // Half the new width leads from the panel's middle to its right edge, and the corner stays
        // 10 inside that. No frame runs in between, so positions must be up to date as soon as
        // they are read.
        Assert.Equal(panel.Position.X + 150 - 10, corner.Position.X);

        var place = corner.Position;
        corner.SetParent(canvas.Transform);
        Assert.Equal(place, corner.Position);
        // The anchors stay at (1, 1) but now mean the upper right corner of the canvas, (720,
        // 1280). For the corner to keep its place, its anchored position has to become the
        // distance from there.
        Assert.Equal(new Vector2(place.X, place.Y) - new Vector2(720, 1280), corner.AnchoredPosition);
        // The position handed to Instantiate counts in the world, although the copy gets the panel
        // as its parent.
        Assert.Equal(new(50, 60, 0), World.Instantiate(corner, new Vector3(50, 60, 0), null, panel).Position);
    }

    [Fact]
    public void AColumnGivesEachChildTheHeightItAsksFor()
    {
        var canvas = World.Create<Canvas>("Canvas");
        var list = World.Create("List", canvas.Transform, typeof(ColumnLayout), typeof(SizeFitter));
        var column = list.Get<ColumnLayout>()!;
        var fitter = list.Get<SizeFitter>()!;
        column.Spacing = 10;
        column.Padding = new(5);
        column.SetsHeight = true;
        column.SetsWidth = true;
        column.ExpandsWidth = true;
        // The fitter gives the list the height that its column asks for. Without it, the sum
        // checked below would not reach the list's own rectangle.
        fitter.Height = FitMode.Preferred;
        ((Rectangle)list.Transform).Width = 200;
        var text = World.Create<Text>("Text", list.Transform);
        text.Content = "a text that needs several lines in so narrow a list";
        var item = World.Create<LayoutItem>("Item", list.Transform);
        item.Preferred = new(10, 40);
        stage.Frames();

        Assert.Equal(190, text.Rectangle.Width);
        // More than two lines high shows that the text was asked for its height at the narrow
        // width, where it wraps.
        Assert.True(text.Rectangle.Height > 2 * text.Size);
        // The parts are the text, the item's 40, one gap of 10 and the padding of 5 above and
        // below. The width of 190 is likewise 200 less 5 on both sides.
        Assert.Equal(text.Rectangle.Height + 40 + 10 + 10, ((Rectangle)list.Transform).Height, 0.01f);
        // Y grows upwards, so the first child has the greater one.
        Assert.True(text.Rectangle.Position.Y > item.Transform.Position.Y);
    }

    [Fact]
    public void LayoutsInsideLayoutsAskWhatTheyHoldOnlyAFewTimes()
    {
        Transform place = World.Create<Canvas>("Canvas").Transform;
        for (var depth = 0; depth < 8; depth++)
        {
            var column = World.Create<ColumnLayout>("Column", place);
            column.SetsHeight = true;
            place = column.Transform;
        }

        var item = World.Create<Asked>("Item", place);
        stage.Frames();
        Assert.Equal(30, ((Rectangle)item.Transform).Height);
        // Were the question doubled at each of the 8 columns, the item would be asked 2 to the
        // power of 8, or 256 times. The limit of 50 leaves room for a few passes but not for such
        // growth.
        Assert.InRange(item.Times, 1, 50);
    }

    /// <summary>
    /// Stands at the bottom of the nested columns and counts how often a layout asks for its size.
    /// It gives 30 on both axes, which is the height the test finds again.
    /// </summary>
    [Requires(typeof(Rectangle))]
    private sealed class Asked : Component, ILayoutItem
    {
        public int Times;

        public LayoutSize AskedSize(int axis)
        {
            Times++;
            return new(30, 30);
        }
    }

    [Theory]
    [InlineData(CanvasSpace.Camera)]
    [InlineData(CanvasSpace.World)]
    public void ACanvasAmongThingsIsTouchedWhereItIsSeen(CanvasSpace space)
    {
        var camera = World.Create<Camera>("Camera");
        camera.Transform.SetPose(new(3, 2, -10), Rotation.FromEuler(10, 20, 0));
        var canvas = World.Create("Canvas", null, typeof(CanvasRaycaster)).Get<Canvas>()!;
        canvas.Space = space;
        canvas.Camera = camera;
        if (space == CanvasSpace.World)
        {
            // At a hundredth of its size, 100 units of the canvas take one unit of the world. It
            // is placed 8 in front of the camera, at the middle of the screen.
            canvas.Transform.LocalScale = new(0.01f);
            canvas.Transform.Position = camera.ScreenToWorld(new(360, 640, 8));
        }

        var button = World.Create("Button", canvas.Transform, typeof(Image), typeof(Button)).Get<Button>()!;
        button.Rectangle.AnchoredPosition = new(120, -200);
        var clicks = 0;
        button.Clicked.Add(() => clicks++);
        stage.Frames();

        // The press goes where the camera shows the button, so drawing and touching must agree
        // even though the camera is moved and tilted. The second press, 150 pixels to the left,
        // has to miss.
        var seen = button.Rectangle.WorldToScreen(button.Transform.Position);
        stage.Press(seen.X, seen.Y);
        stage.Press(seen.X - 150, seen.Y);
        Assert.Equal(1, clicks);
        // Beyond the far plane a canvas is not drawn and must not be touched either. In the world
        // case it lies at a depth of 8, and the plane now ends the view at 6.
        camera.Far = 6;
        stage.Seconds(1);
        stage.Press(seen.X, seen.Y);
        Assert.Equal(1, clicks);
        // A canvas that fills the camera's view keeps to screen pixels whatever the camera's pose:
        // 360 + 120 = 480 and 640 - 200 = 440.
        if (space == CanvasSpace.Camera) Assert.Equal(new Vector2(480, 440), seen, (a, b) => Vector2.Distance(a, b) < 0.1f);
    }

    [Fact]
    public void ACanvasFillsWhatItsCameraDrawsAndIsTouchedOnlyOnTheScreen()
    {
        var camera = World.Create<Camera>("Camera");
        var canvas = World.Create("Canvas", null, typeof(CanvasRaycaster)).Get<Canvas>()!;
        canvas.Space = CanvasSpace.Camera;
        canvas.Camera = camera;
        World.Create<Image>("Ground", canvas.Transform).Rectangle.Fill();
        camera.Area = new(0, 0.5f, 1, 0.5f);
        stage.Frames();
        // The camera draws the upper half of the screen, from y = 640 on, so 645 is just inside
        // the canvas and 635 just below it.
        Assert.Equal((true, false), (IsTouched(5, 645), IsTouched(5, 635)));
        Assert.Equal(new Vector2(720, 640), canvas.Rectangle.Size);
        camera.Area = new(0, 0, 1, 1);
        // The camera now draws into a picture instead of the screen. The point (50, 50) lies
        // within its 100 by 100 pixels, yet a finger on the screen must not reach it.
        camera.Target = new(100, 100);
        stage.Frames();
        Assert.False(IsTouched(50, 50));

        bool IsTouched(float x, float y) => World.Pointers.IsOverInterface(new Vector2(x, y));
    }

    [Fact]
    public void ACanvasThatFillsTheViewOfACameraIsSeenByNoOther()
    {
        var canvas = World.Create<Canvas>("Canvas");
        World.Create<Image>("Image", canvas.Transform);
        Camera[] cameras = [World.Create<Camera>("Its own"), World.Create<Camera>("Other")];
        canvas.Space = CanvasSpace.Camera;
        canvas.Camera = cameras[0];
        stage.Frames();
        var painter = new Painter();
        // The cameras are listed one after the other into the same painter, which keeps only the
        // latest listing. Otherwise the second camera would show the first one's call again.
        Assert.Equal([1, 0], cameras.Select(camera =>
        {
            World.Drawing.List(camera, painter);
            return painter.Calls.Length;
        }));
    }

    [Fact]
    public void ATiledPictureFillsWhateverWidthItHas()
    {
        var image = stage.World.Create<Image>("Tiles", stage.World.Create<Canvas>("Canvas").Transform);
        image.Sprite = new(new Texture(30, 30)) { Border = new(10) };
        image.Kind = ImageKind.Tiled;
        var painter = new Painter();
        // The small steps cross 640, where the middle without its borders is 620, exactly 62 tiles
        // of 10. Around that width the number of tiles changes, and rounding could leave a gap or
        // an overhang at the right edge.
        for (var width = 639f; width < 641; width += 0.05f)
        {
            image.Rectangle.Size = new(width, 30);
            stage.Frames();
            stage.World.Drawing.ListOverlay(painter);
            Assert.Equal(360 + width / 2, painter.Vertices.ToArray().Max(corner => corner.Position.X), 0.01f);
        }
    }

    [Fact]
    public void ATemplateBindsWhatItsCopyDoes()
    {
        var template = new SceneObject("Counter", typeof(Rectangle), typeof(Button), typeof(Counter));
        // The binding names a component of the template itself. Instantiate has to turn it to the
        // copy's own Counter, or the click would add the 3 to the template's total.
        template.Get<Button>()!.Clicked.Bound.Add(template.Get<Counter>()!, nameof(Counter.Count), 3);
        var copy = World.Instantiate(template);
        copy.Get<Button>()!.Click();
        Assert.Equal((3, 0), (copy.Get<Counter>()!.Total, template.Get<Counter>()!.Total));
    }

    [Fact]
    public void AFrameLabelIsSeenForOneFrame()
    {
        var painter = new Painter();
        FrameLabels.Show(World, "FPS: 60", 576, 0, 32, Color.White);
        World.Drawing.ListOverlay(painter);
        // The text has seven characters, but the space draws nothing, which leaves 6 with 4
        // corners each. They are listed before a frame has run, and one frame later they are gone.
        Assert.Equal(6 * 4, painter.Vertices.Length);
        Assert.All(painter.Vertices.ToArray(), corner => Assert.InRange(corner.Position.Y, 1230, 1280));
        stage.Frames();
        World.Drawing.ListOverlay(painter);
        Assert.Equal(0, painter.Vertices.Length);
    }

    [Fact]
    public void WidgetsCanBeBuiltAsTemplatesAndStored()
    {
        var template = new SceneObject("Template", typeof(Rectangle));
        var widgets = new Widgets(World.Assets);
        widgets.Button(template.Transform, "Play", Tone.Marigold, new(300, 100), 46, "play");
        widgets.Menu(template.Transform, 200, "One", "Two");
        var stored = StoredForm.Write(template, World.Assets.PathOf);
        // Going through bytes and back makes sure that the copy below rests only on what is really
        // stored, not on objects shared with the template.
        var loaded = Bundle.FromBytes(World.Assets, Bundle.Write([("template", stored)]))!.First<SceneObject>()!;

        var canvas = World.Create("Canvas", null, typeof(CanvasRaycaster));
        var button = World.Instantiate(loaded, canvas.Transform).GetBelow<SlabButton>()!;
        stage.Frames();
        Assert.Equal(("Play", 46f, new Vector2(300, 100)), (button.Label!.Content, button.Label.Size, button.Rectangle.Size));
        Assert.Equal(2, canvas.GetBelow<Dropdown>()!.Options.Count);
        // The button is 300 wide around x = 360 and so begins at 210, which puts this finger 15
        // inside its left edge. It is not lifted, because IsPressed is read while it is down.
        World.Input.PointerDown(new(225, 640));
        stage.Frames(2);
        Assert.True(button.IsPressed);
    }

    [Fact]
    public void AButtonHasItsFullSizeWhateverElseScalesItWhenItIsPressed()
    {
        var canvas = World.Create("Canvas", null, typeof(CanvasRaycaster));
        var button = new Widgets(World.Assets).Button(canvas.Transform, "Play", Tone.Marigold, new(300, 100));
        button.Transform.LocalScale = Vector3.Zero;
        button.Transform.ScaleTo(1, 0.3f);
        stage.Seconds(0.1f);
        // The press comes a third of the way into the growth from zero. The button's own press
        // effect must not take that small size for its full one, nor may the punch on the second
        // click leave a trace.
        stage.Press(button);
        stage.Seconds(1);
        button.Clicked.Add(() => button.Transform.PunchScale(new(0.1f), 0.3f));
        stage.Press(button);
        stage.Seconds(1);
        Assert.Equal(Vector3.One, button.Transform.LocalScale);
    }

    private sealed class Counter : Component
    {
        public int Total;

        public void Count(int by) => Total += by;
    }

    [Fact]
    public void AFadeTakesItsTimeAlsoWhenItFollowsAnother()
    {
        var image = World.Create<Image>("Image", World.Create<Canvas>("Canvas").Transform);
        image.FadeTo(0.5f, 1);
        image.FadeTo(1, 0);
        // The fade of no duration puts the tint at 1 at once, and the last one starts from there,
        // so half of its second leaves 0.5. Neither earlier fade may go on beside it.
        image.FadeTo(0, 1);
        stage.Seconds(0.5f);
        Assert.Equal(0.5f, image.Tint.A, 0.01f);
    }

    [Fact]
    public void AMessageThatIsShownAgainWhileItFadesIsSeenAgain()
    {
        var image = World.Create<Image>("Image", World.Create<Canvas>("Canvas").Transform);
        // In the second round the first fade is only half done when the tint is set back to full.
        // If that fade went on, the image would be at 0 by the end instead of 0.5.
        for (var i = 0; i < 2; i++)
        {
            image.Tint = Color.White;
            image.FadeTo(0, 1);
            stage.Seconds(0.5f);
        }

        Assert.Equal(0.5f, image.Tint.A, 0.01f);
    }

    [Fact]
    public void MasksThatAreGoneLeaveNoMaterialBehind()
    {
        var canvas = World.Create<Canvas>("Canvas");
        var painter = new Painter();
        // A function of its own, so that no local variable of the test keeps the mask or its
        // material alive. Only the weak reference leaves it.
        WeakReference ShowAndForget()
        {
            var mask = World.Create<Image>("Mask", canvas.Transform);
            mask.Object.Add<Mask>();
            var own = new WeakReference(mask.OwnMaterial);
            Show();
            mask.Object.DestroyNow();
            return own;
        }

        void Show()
        {
            stage.Frames();
            World.Drawing.ListOverlay(painter);
        }

        var gone = ShowAndForget();
        // What was drawn last is still kept in mind.
        World.Create<Image>("Image", canvas.Transform);
        Show();
        GC.Collect();
        Assert.False(gone.IsAlive);
    }

    [Fact]
    public void EnterMayLeadFromOneFieldToTheNext()
    {
        var canvas = World.Create<Canvas>("Canvas").Transform;
        var name = World.Create<InputField>("Name", canvas);
        var word = World.Create<InputField>("Word", canvas);
        name.Submitted.Add(_ => word.Select());
        name.Select();
        // The handler selects the second field while the first is still submitting. What the first
        // does to end its own typing must not take that selection away again.
        name.OnSubmit();
        Assert.True(word.IsTyping);
        word.OnSubmit();
        Assert.Null(World.Pointers.Selected);
    }
}
