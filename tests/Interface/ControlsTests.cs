/*
 * Tries the controls as a player or a script would use them: buttons, toggles, text fields,
 * swipes, radars and other pictures. The constructor puts a canvas into a stage of the test's own,
 * Add places a control on it, and Press, Drag or the stage's Input send fingers and keys. What the
 * controls report is mostly gathered in lists or counters by handlers added beforehand, and
 * compared at the end. Input given directly through Input needs stage.Frames before its effect is
 * read, while many properties and methods are expected to work at once.
 */
using System.Diagnostics;
using Zuz.UI;

namespace Tests.Interface;

/// <summary>
/// xUnit runs the classes of one collection one after another. That matters here because some tests
/// change static state, such as GRaycaster.BlockAll or the world in use.
/// </summary>
[Collection("client")]
public sealed class ControlsTests : IDisposable
{
    /// <summary>
    /// Press and Drag add this to their offsets, so that the numbers given to them are the same as
    /// those given to Add for a control directly on the canvas.
    /// </summary>
    private static readonly Vector2 Middle = new(360, 640);

    private readonly Stage stage = new();
    private readonly Canvas canvas;

    public ControlsTests() => canvas = stage.World.Create<CanvasRaycaster>("Canvas").Canvas;

    public void Dispose() => stage.Dispose();

    /// <summary>
    /// The place counts from the middle of the parent, or of the canvas when there is none. The
    /// Image comes along so that the control has something to draw and a finger something to hit.
    /// </summary>
    private T Add<T>(string name, Component? parent = null, float x = 0, float y = 0, float size = 100) where T : Component
    {
        var made = stage.World.Create(name, (parent == null ? canvas : parent).Transform, typeof(Image), typeof(T));
        ((Rectangle)made.Transform).Put(x, y, size, size);
        return made.Get<T>()!;
    }

    private void Press(float x, float y) => stage.Press(Middle.X + x, Middle.Y + y);

    private void Drag(Vector2 from, Vector2 to) => stage.Drag(Middle + from, Middle + to);

    [Fact]
    public void APressThatBecomesAScrollClicksNothing()
    {
        var list = Add<ScrollView>("List", size: 400);
        list.Content = Add<Image>("Content", list, size: 1000).Rectangle;
        var state = Add<StateButton>("State", list.Content);
        var press = Add<PressButton>("Press", list.Content, 150);
        var heard = new List<string>();
        state.onClick.Add(() => heard.Add("click"));
        press.onPress.Add(() => heard.Add("press"));
        press.onExit.Add(() => heard.Add("exit"));
        // A press that the scroll did not undo would leave the button at 0.9, which the check of
        // its scale would show.
        state.pressedSize = 0.9f;

        // The finger goes down on the state button and moves 80 up, which the list takes as a
        // scroll.
        Drag(default, new(0, 80));
        Assert.Empty(heard);
        Assert.Equal(Vector3.One, state.Transform.LocalScale);
        // The drag has moved the content and may have left it gliding. Both are undone, so that
        // the buttons lie at 0 and 150 again for the presses that follow.
        list.Content.AnchoredPosition = default;
        list.Stop();
        Press(0, 0);
        Press(150, 0);
        Assert.Equal(["click", "press", "exit"], heard);
    }

    [Fact]
    public void StatesUndoWhatTheOneBeforeHasChanged()
    {
        var button = Add<StateButton>("Button");
        var image = button.Get<Image>()!;
        var usual = new Sprite { Name = "usual" };
        var chosen = new Sprite { Name = "chosen" };
        image.Sprite = usual;
        image.Opacity = 0.8f;
        button.selectedSprite = chosen;
        button.blankOpacity = 0.2f;
        button.SetState(0);
        Assert.Equal(0.2f, image.Opacity);
        // A script may hand over a number with a fraction. 2.7 shows the chosen sprite, and the
        // opacity of 0.2 from state 0 must be back at the 0.8 the image had before.
        button.SetState(2.7);
        Assert.Equal((0.8f, chosen), (image.Opacity, image.Sprite));
        button.SetState(1);
        Assert.Equal((0.8f, usual), (image.Opacity, image.Sprite));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(5)]
    public void OneClickWaitsForTheSecondWhateverTheGamesClockDoes(float timeScale)
    {
        // At 0 the game stands still and at 5 it races. The wait for a second click must last the
        // same real time in both.
        stage.World.Clock.Scale = timeScale;
        var button = Add<DoubleClickButton>("Button");
        var heard = new List<string>();
        button.onClick.Add(() => heard.Add("one"));
        button.onDoubleClick.Add(() => heard.Add("two"));
        Press(0, 0);
        // A single press stays silent at first, since a second may follow. After half a second it
        // counts as one click, while the two quick presses after it give only the double click.
        Assert.Empty(heard);
        stage.Seconds(0.5f);
        Press(0, 0);
        Press(0, 0);
        stage.Seconds(0.5f);
        Assert.Equal(["one", "two"], heard);
    }

    [Fact]
    public void ASwitchAsksAndOnlyItsOwnerChangesIt()
    {
        var toggle = Add<PreHeatToggle>("Switch");
        toggle.switchImage = Add<Image>("Knob", toggle, size: 10);
        // The knob lies over the middle of the switch and would otherwise be what the finger
        // meets.
        toggle.switchImage.CatchesPointer = false;
        var asked = new List<bool>();
        toggle.onValueWillChanged.Add(asked.Add);
        Press(0, 0);
        Assert.False(toggle.isOn);
        // As on a page that grows into sight.
        toggle.Transform.LocalScale = new(0.5f);
        // The knob is moved while the switch has half its size. Its place of 37 counts within the
        // switch, so the scale must not enter into it.
        toggle.isOn = true;
        toggle.Transform.LocalScale = Vector3.One;
        Press(0, 0);
        // The switch asks for the opposite of what it is: true while off, then false while on. The
        // first press changed nothing, and only the assignment above has turned it on.
        Assert.Equal([true, false], asked);
        Assert.Equal(37, toggle.switchImage.Transform.LocalPosition.X);
        stage.Frames();
        Assert.Equal((true, 37), (toggle.isOn, toggle.switchImage.Transform.LocalPosition.X));
    }

    [Fact]
    public void AMarkThatAScriptAddsIsOnlySeenWhileItsToggleIsOn()
    {
        var toggle = Add<Toggle>("Toggle");
        toggle.Mark = Add<Image>("Mark", toggle);
        var asking = Add<PreHeatToggle>("Switch");
        asking.graphic = Add<Image>("Mark", asking);
        stage.Frames();
        // The marks were assigned after the toggles had been made, so the toggles, both off, have
        // to hide a mark they did not know at the start.
        Assert.Equal((0, 0), (toggle.Mark.Tint.A, asking.graphic.Tint.A));
    }

    /// <summary>
    /// A minus counts only at the front and a number takes one point. Names keep blanks,
    /// apostrophes and letters of other scripts with their combining signs, but lose the
    /// exclamation mark and the comma. A limit of 0 sets none.
    /// </summary>
    [Theory]
    [InlineData(InputKind.WholeNumber, 0, "-1a2-3.", "-123")]
    [InlineData(InputKind.Number, 0, "1-.5.2", "1.52")]
    [InlineData(InputKind.Name, 0, "Ada! O'战斗_1", "Ada O'战斗_1")]
    [InlineData(InputKind.Name, 0, "นิด, नमिता", "นิด नमिता")]
    [InlineData(InputKind.Anything, 3, "ab\n😀c", "ab")]
    public void OnlyWhatFitsIsTyped(InputKind kind, int limit, string typed, string taken)
    {
        var field = Add<InputField>("Field");
        field.Kind = kind;
        field.Limit = limit;
        // In the row with limit 3 the line break is dropped and "ab" leaves room for one. The
        // emoji takes two UTF-16 units and does not fit, and typing ends there: the "c" is not
        // taken, although it would have fitted.
        field.Insert(typed);
        Assert.Equal(taken, field.Content);
    }

    [Theory]
    [InlineData("a😀", 2)]
    [InlineData("abc", 2)]
    public void NothingIsTypedIntoTheMiddleOfACharacter(string before, int caret)
    {
        var field = Add<InputField>("Field");
        field.Content = before;
        // Place 2 in "a😀" lies between the two halves of the emoji. In "abc" it is a good place,
        // and becomes a bad one only when the content is replaced. Both times the caret must go
        // back to 1, or the insertion would tear the character apart.
        field.Caret = caret;
        field.Content = "a😀";
        field.Insert("x");
        Assert.Equal("ax😀", field.Content);
    }

    [Fact]
    public void OfTheTogglesOfAGroupOneIsOnAlsoWhenItWasHiddenMeanwhile()
    {
        var group = Add<ToggleGroup>("Group");
        var tabs = new[] { Add<Toggle>("First", group), Add<Toggle>("Second", group) };
        foreach (var tab in tabs) tab.Group = group;
        tabs[0].IsOn = true;
        tabs[0].Object.SetActive(false);
        tabs[1].IsOn = true;
        tabs[0].Object.SetActive(true);
        Assert.Equal([false, true], tabs.Select(static tab => tab.IsOn));

        // Now the whole group is hidden while one tab is chosen. Each tab has its turn, so the
        // right result cannot come merely from the order in which the tabs wake.
        foreach (var chosen in tabs)
        {
            group.Object.SetActive(false);
            chosen.IsOn = true;
            group.Object.SetActive(true);
            Assert.Equal([chosen], tabs.Where(static tab => tab.IsOn));
        }
    }

    [Fact]
    public void AButtonThatIsMovedIntoALockedGroupLooksLocked()
    {
        var button = Add<Button>("Button");
        var group = Add<CanvasGroup>("Group");
        group.IsInteractive = false;
        stage.Frames();
        button.Transform.SetParent(group.Transform);
        // The button first showed itself unlocked, and its colour needs time to fade to the
        // disabled one.
        stage.Seconds(0.5f);
        Assert.Equal(button.Colors.Disabled, button.Get<Image>()!.Tint);
    }

    [Fact]
    public void AFieldThatWasSwitchedOffWhileSomebodyTypedCanBeTypedIntoAgain()
    {
        var field = Add<InputField>("Field");
        foreach (var letter in new[] { "a", "b" })
        {
            Press(0, 0);
            stage.World.Input.Type(letter);
            stage.Frames();
            // Switched off in the middle of typing, the field must let go of the keyboard. If it
            // still took itself for busy, the second press would start nothing and the "b" would
            // be lost.
            field.Enabled = false;
            stage.Seconds(0.5f);
            field.Enabled = true;
        }

        Assert.Equal("ab", field.Content);
    }

    [Fact]
    public void ACopyOfWhatIsInUseIsAtRest()
    {
        var field = Add<InputField>("Field");
        field.Label = Add<Text>("Label", field);
        field.Select();
        stage.Frames();
        var copy = stage.World.Instantiate(field, canvas.Transform);
        stage.Frames();
        // The label's first child is a graphic that is on only while somebody types. The original
        // is being typed into, the copy is not.
        Assert.Equal([true, false], new[] { field, copy }.Select(static one => one.Label!.Transform[0].Object.Get<Graphic>()!.Enabled));

        var button = Add<StateButton>("Button");
        button.pressedSize = 0.8f;
        stage.World.Input.PointerDown(Middle);
        stage.Frames();
        Assert.Equal(new(0.8f), button.Transform.LocalScale);
        // The finger is still down on the original, which has shrunk to 0.8. The copy was never
        // pressed and must start at full size.
        Assert.Equal(Vector3.One, stage.World.Instantiate(button, canvas.Transform).Transform.LocalScale);

        var stick = Add<Joystick>("Stick");
        stick.walkImage = stick.Get<Image>();
        stick.walkRadiusBase = 0.5f;
        stick.thumbImage = Add<Image>("Thumb", stick, size: 10);
        stage.Frames();
        // Moves the thumb off the middle without a finger. The copy made next has to have its
        // thumb back at zero.
        stick.OnDragEvent(default, default, new(0, 5));
        Assert.NotEqual(Vector3.Zero, stick.thumbImage.Transform.LocalPosition);
        var other = stage.World.Instantiate(stick, canvas.Transform);
        var aim = Add<Crosshair>("Aim");
        aim.m_CrosshairSprite = new();
        aim.CreateImgs();
        var otherAim = stage.World.Instantiate(aim, canvas.Transform);
        stage.Frames();
        Assert.Equal(Vector3.Zero, other.thumbImage!.Transform.LocalPosition);
        // CreateImgs has given the crosshair four pictures as children. The copy holds none of
        // them, since they belong to the original's use.
        Assert.Equal((4, 0), (aim.Transform.ChildCount, otherAim.Transform.ChildCount));
    }

    [Fact]
    public void AFieldThatIsLockedWhileSomebodyTypesTakesNoMore()
    {
        var field = Add<InputField>("Field");
        var ended = new List<string>();
        field.Ended.Add(ended.Add);
        field.Select();
        stage.World.Input.Type("a");
        stage.Frames();
        field.IsInteractive = false;
        stage.World.Input.Type("b");
        stage.Frames();
        // Locking ends the typing and reports the text exactly once. The "b" arrives after that
        // and is dropped.
        Assert.Equal(["a"], ended);
        Assert.Equal((false, "a"), (field.IsTyping, field.Content));
    }

    [Fact]
    public void AWordThatIsStillComposedIsSeenButNotTyped()
    {
        var field = Add<InputField>("Field");
        field.Label = Add<Text>("Text", field);
        field.Select();
        field.Insert("ab");
        field.Caret = 1;
        stage.World.Device.Composed = "ni hao";
        stage.Frames();
        // The six characters still being composed are shown at the caret, between "a" and "b",
        // while the content stays as it was.
        Assert.Equal(("ani haob", "ab"), (field.Label.Content, field.Content));
        // Place 7 of the label is 1 + 6, right behind the composed word. In the content, that spot
        // is still place 1, so a press there must not set the caret to 7, which would be past the
        // end.
        var behindIt = field.Label.Transform.ToWorld(new(field.Label.Layout.CaretAt(7), 0));
        stage.Press(behindIt.X, behindIt.Y);
        Assert.Equal(1, field.Caret);
        field.Caret = 0;
        // No frame runs after the caret is moved, so the label has to follow at once.
        Assert.Equal("ni haoab", field.Label.Content);
        field.Caret = 1;
        stage.World.Device.Composed = "";
        stage.World.Input.Type("你好");
        stage.Frames();
        Assert.Equal(("a你好b", "a你好b"), (field.Label.Content, field.Content));
    }

    [Fact]
    public void TheLineThatIsTypedIsSeen()
    {
        var field = Add<InputField>("Field");
        field.Label = Add<Text>("Text", field);
        field.HasLines = true;
        field.Select();
        field.Insert("1\n2\n3\n4\n5\n6");
        stage.Frames(2);
        var label = field.Label.Rectangle;
        var line = field.Label.Layout.CaretAt(field.Caret).Y;
        // The field is 100 high around its middle, so -50 to 50 is what can be seen. The label has
        // to be shifted until the caret's line, the last of six, falls within it. With the caret
        // at the front, the shift goes back to zero.
        Assert.InRange(line + label.AnchoredPosition.Y, -50, 50);
        field.Caret = 0;
        stage.Frames(2);
        Assert.Equal(0, label.AnchoredPosition.Y, 3);
    }

    [Theory]
    [InlineData("Dan")]
    [InlineData("דני")]
    [InlineData("سلام")]
    public void ACaretGoesWhereTheArrowPoints(string text)
    {
        var field = Add<InputField>("Field");
        field.Label = Add<Text>("Text", field);
        field.Select();
        field.Insert(text);
        stage.Frames();
        field.Caret = 1;
        // Arrows follow the eye, not the order of the characters. From 1, "Dan" goes to 0, 1, 2
        // and 1, but the Hebrew word goes to 2, 1, 0 and 1, since its places run from right to
        // left. Starting at 1 leaves room on both sides.
        foreach (var (key, way) in new[] { (Key.Left, -1), (Key.Right, 1), (Key.Right, 1), (Key.Left, -1) })
        {
            var before = field.Label.Layout.CaretAt(field.Caret).X;
            stage.World.Input.KeyDown(key);
            stage.Frames();
            stage.World.Input.KeyUp(key);
            stage.Frames();
            Assert.Equal(way, MathF.Sign(field.Label.Layout.CaretAt(field.Caret).X - before));
        }
    }

    [Fact]
    public void ALongTextIsPastedAtOnce()
    {
        var field = Add<InputField>("Field");
        var watch = Stopwatch.StartNew();
        var text = new string('a', 300_000);
        field.Insert(text);
        field.Caret = 1;
        field.Insert(text);
        // The second text goes in at 1, so the caret ends behind it at 1 + 300,000. The time limit
        // is generous, but work that grows with the square of the length would break it.
        Assert.Equal((600_000, 300_001), (field.Content.Length, field.Caret));
        Assert.InRange(watch.Elapsed.TotalSeconds, 0, 5);
    }

    [Fact]
    public void OnlyTheHoleLetsTheFingerThrough()
    {
        var inside = Add<Button>("Inside", x: 100, y: 50, size: 60);
        var outside = Add<Button>("Outside", x: -100, size: 60);
        var hole = stage.World.Create<UIMakeHole>("Cover", canvas.Transform);
        hole.Rectangle.Fill();
        // The hole takes the place and size of the button it is given, here (100, 50) and 60,
        // counted from the middle. Everything else under the cover is out of reach, so the button
        // outside hears nothing.
        hole.SetArrow(inside.Rectangle);
        var clicks = new List<string>();
        foreach (var button in new[] { inside, outside }) button.Clicked.Add(() => clicks.Add(button.Name));
        stage.Frames();
        Press(100, 50);
        Press(-100, 0);
        Assert.Equal(["Inside"], clicks);
        Assert.Equal((new Vector2(100, 50), new Vector2(60)), (hole.center, hole.size));
        hole.RemoveArrow();
        stage.Frames();
        // Without an arrow the hole is closed, and the same spot now belongs to the cover.
        Press(100, 50);
        Assert.Single(clicks);
        Assert.Equal(default, hole.size);
    }

    [Fact]
    public void AClickGoesOnToAllThatLiesUnderTheFinger()
    {
        var clicks = new List<string>();
        foreach (var name in new[] { "Below", "Above" }) Add<Button>(name).Clicked.Add(() => clicks.Add(name));
        var pass = Add<UIEventPass>("Pass");
        pass.Object.Add<Button>().Clicked.Add(() => clicks.Add("Pass"));
        Press(0, 0);
        // The names are sorted, because what matters is that each button hears the click exactly
        // once, not in which order.
        Assert.Equal(["Above", "Below", "Pass"], clicks.Order());
        clicks.Clear();
        // The finger now meets the picture first, and the click reaches "Pass" only through its
        // child. That must neither lose a button nor count one twice.
        Add<Image>("Picture", pass, size: 50);
        Press(0, 0);
        Assert.Equal(["Above", "Below", "Pass"], clicks.Order());
        Assert.False(pass.hasPassedEvent);
    }

    [Fact]
    public void OneSwitchMakesAllInterfacesDeaf()
    {
        var casters = stage.World.Create<GRaycaster>("Other").Canvas;
        Add<Image>("Image", casters);
        Assert.True(stage.World.Pointers.IsOverInterface(Middle));
        GRaycaster.BlockAll = true;
        Assert.False(stage.World.Pointers.IsOverInterface(Middle));
        // The switch is static and would leave the interfaces of later tests deaf as well.
        GRaycaster.BlockAll = false;
    }

    [Fact]
    public void WhoAsksWhetherTheInterfaceIsTouchedLearnsWhatOfItIs()
    {
        using var _ = stage.World.Use();
        var image = Add<Image>("Image");
        stage.Frames();
        Assert.True(ClickIsOverUI.Instance.IsPointerOverUIObject(Middle));
        // The results are those of the question just asked, so this has to come after it.
        Assert.Equal(image.Object, ClickIsOverUI.Instance.results[0].Object);
    }

    [Fact]
    public void ASwipeFollowsOneFingerBesideTheInterface()
    {
        Add<Image>("Button", x: 200);
        var swipe = stage.World.Create<SwipeOnScreen>("Swipe");
        var moves = new List<Vector2>();
        var ends = 0;
        swipe.onMove.Add(moves.Add);
        swipe.onMoveEnd.Add(_ => ends++);
        Drag(new(200, 0), new(200, 100));
        Drag(new(-300, 0), new(-100, 0));
        // Neither drag counts: the first begins on the button and the second 300 pixels left of
        // the middle.
        Assert.Equal((0, 0), (moves.Count, ends));

        var input = stage.World.Input;
        input.PointerDown(Middle, 1);
        stage.Frames();
        input.PointerDown(Middle + new Vector2(0, 200), 2);
        input.PointerMove(Middle + new Vector2(36, -18), 1);
        stage.Frames();
        input.PointerMove(Middle + new Vector2(0, 300), 2);
        input.PointerUp(Middle + new Vector2(36, -18), 1);
        stage.Frames();
        // Only the finger that began the swipe counts. Its way of 36 and -18 pixels is reported as
        // a 72nd of that, 0.5 and -0.25, and the moves of the second finger add nothing.
        Assert.Equal([new(0.5f, -0.25f)], moves);
        Assert.Equal(1, ends);
    }

    [Fact]
    public void LiftingOneOfTwoFingersTapsOnNothing()
    {
        var taps = 0;
        stage.World.Create<ClickedOnScreen>("Taps").onClick.Add(_ => taps++);
        var input = stage.World.Input;
        input.PointerDown(Middle);
        input.PointerDown(Middle + new Vector2(100, 0), 1);
        stage.Frames();
        input.PointerUp(Middle);
        stage.Frames();
        input.PointerMove(Middle + new Vector2(150, 0), 1);
        stage.Frames(2);
        // Two fingers land, one leaves and the other moves on, and all of this makes a single tap.
        Assert.Equal(1, taps);
    }

    [Fact]
    public void APanelFollowsTheSafeAreaAndKeepsWhatIsAskedFor()
    {
        var device = stage.World.Device;
        // The screen has to be set before the panel is made, since the panel fits itself at once
        // and no frame runs here.
        device.ScreenSize = new(1080, 2340);
        device.SafeArea = new(0, 80, 1080, 2180);
        var panel = Add<UISafeArea>("Panel").Panel!;
        // The anchors are parts of the screen's height: 80 / 2340 = 0.0342 below and (80 + 2180) /
        // 2340 = 0.9658 above.
        Assert.Equal((0.0342f, 0.9658f), (MathF.Round(panel.AnchorMin.Y, 4), MathF.Round(panel.AnchorMax.Y, 4)));
        var area = panel.Get<UISafeArea>()!;
        area.ConformY = false;
        area.ApplySafeArea(device.SafeArea);
        // An area that is not a number is passed over, and the anchors stay as the call before has
        // left them.
        area.ApplySafeArea(new(float.NaN, 0, 10, 10));
        Assert.Equal((Vector2.Zero, Vector2.One), (panel.AnchorMin, panel.AnchorMax));
    }

    [Fact]
    public void RadarsHaveACornerForEachValueAndKeepTheLastGoodOnes()
    {
        var radar = stage.World.Create<Zuz.Script.Radar>("Radar", canvas.Transform);
        radar.EasyRadar([1, 2, 0, 0, 3]);
        var log = new LogProbe();
        // Four values are too few, so the radar logs this and keeps the five corners from before,
        // which the checks below still find.
        using (log) radar.EasyRadar([1, 2, 3, 4]);
        Assert.Contains(log.Texts, text => text.Contains("not less than 5"));
        stage.Frames();
        Assert.Equal([new(0, 0, -1), new(0, 1, -1)], radar._calcInnerPos!.Take(2));
        // A fan of five triangles around the centre, which has index 0. The last one closes the
        // ring by going from 5 back to 1.
        Assert.Equal([0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 5, 0, 5, 1], radar._triangleIndex!);
    }

    [Fact]
    public void ACopyShowsWhatTheOriginalDoes()
    {
        var star = Add<SelectButton>("Star");
        star.selectedSprite = new() { Name = "chosen" };
        star.Select();
        // Being selected is a lasting state and goes over to a copy, unlike a press or a drag. The
        // copy is read without a frame, so it has to show its sprite from the start.
        Assert.Same(star.selectedSprite, stage.World.Instantiate(star, canvas.Transform).Get<Image>()!.ShownSprite);
        var tab = Add<ClickButton>("Tab");
        tab.selectedSprite = star.selectedSprite;
        tab.Select();
        Assert.Same(tab.selectedSprite, stage.World.Instantiate(tab, canvas.Transform).Get<Image>()!.ShownSprite);
        var radar = stage.World.Create<Zuz.Script.Radar>("Radar", canvas.Transform);
        radar.EasyRadar([1, 2, 0, 0, 3]);
        Assert.Equal(radar._calcInnerPos, stage.World.Instantiate(radar, canvas.Transform)._calcInnerPos);
    }

    [Fact]
    public void CompassWindowsGoOverTheSeam()
    {
        var compass = stage.World.Create<CompassImage>("Compass", canvas.Transform);
        compass.Sprite = new(new Texture(8, 2), new(0, 0, 8, 2));
        compass.Rectangle.Size = new(200, 20);
        compass.offset = 0.95f;
        compass.range = 0.2f;
        var mesh = new MeshBuffer();
        compass.GenerateFilledSprite(mesh, true);
        // The window reaches from 0.95 - 0.1 = 0.85 to 1.05 and so crosses the seam at 1. The part
        // before it is 0.15 of 0.2, three quarters of the 200 units, which puts the cut at x = 50.
        // There the second piece begins again at 0.
        Assert.Equal([(-100f, 0.85f), (50f, 1f), (50f, 0f), (100f, 0.05f)],
            new[] { mesh[0], mesh[1], mesh[4], mesh[5] }.Select(corner => (MathF.Round(corner.Position.X, 2), MathF.Round(corner.Uv.X, 2))));
        compass.offset = 0.5f;
        compass.GenerateFilledSprite(mesh, true);
        // From 0.4 to 0.6 there is no seam and one piece is enough. A count of 4 also shows that
        // the buffer was emptied before it was filled again.
        Assert.Equal((4, 0.4f, 0.6f), (mesh.Count, MathF.Round(mesh[0].Uv.X, 3), MathF.Round(mesh[1].Uv.X, 3)));
    }

    /// <summary>
    /// A quarter filled completely is a square of 4 corners and 6 indices, so one half takes two of
    /// them. An eighth is a single triangle, the full picture one square, and next to nothing draws
    /// nothing. The side is 1 for the right, -1 for the left and 0 where it is not checked.
    /// </summary>
    [Theory]
    [InlineData(0.5f, true, 8, 12, 1)]
    [InlineData(0.125f, true, 3, 3, 1)]
    [InlineData(0.25f, false, 4, 6, -1)]
    [InlineData(1, true, 4, 6, 0)]
    [InlineData(0.0005f, true, 0, 0, 0)]
    public void PicturesFillQuarterByQuarterFromTheTop(float amount, bool clockwise, int corners, int indices, int side)
    {
        var picture = new SceneObject("Timer").Add<Zuz.Render.FilledSprite>();
        picture.sprite = new(new Texture(100, 100), new(0, 0, 100, 100));
        picture.m_FillAmount = amount;
        picture.m_FillClockwise = clockwise;
        var timer = stage.World.Instantiate(picture.Object).Get<Zuz.Render.FilledSprite>()!;
        Assert.Equal((corners, indices), (timer.currentVertCount, timer.currentIndexCount));
        Assert.All(timer.Get<MeshRenderer>()!.Mesh!.Positions, place => Assert.True(side == 0 || place.X * side >= -0.001f));
    }

    [Fact]
    public void AWheelTurnsTheShorterWay()
    {
        var wheel = stage.World.Create<Zuz.Script.CircleGroup>("Wheel");
        for (var i = 0; i < 4; i++)
        {
            wheel.posGroup.Add(stage.World.Create("Slot", wheel.Transform).Transform);
            wheel.objectList.Add(stage.World.Create("Thing"));
        }

        var early = stage.World.Instantiate(wheel);
        early.SetIndex(3);
        stage.Frames();
        // Four slots lie 90 degrees apart. Index 3 is three steps of -90 one way but a single step
        // of 90 the other, and the wheel takes the latter, even when asked before its first frame.
        Assert.Equal((90, 90), (early.tempAngle, early.Transform.LocalEuler.Z));
        var angles = new List<float>();
        foreach (var index in new[] { 1, 2, 3, 0, 3 })
        {
            wheel.SetIndex(index);
            angles.Add(wheel.nextAngle);
        }

        // Angles run on past a full turn: from 3 to 0 is one more step, to -360, and not the long
        // way back to 0. Going to 3 again then takes one step back.
        Assert.Equal([-90, -180, -270, -360, -270], angles);
        wheel.GodAhead();
        // One step ahead from the last index, 3, comes round to the first.
        Assert.Equal(0, wheel.GetCurIndex());
    }
}
