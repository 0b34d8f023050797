/*
 * Presses, drags and switches controls on a canvas and checks both the events they raise and how
 * they look afterwards. Most tests add handlers that write to a list, so the order and number of
 * events are checked together. Where a look settles over time, frames run before it is read. The
 * tests share the collection "client", so they do not run in parallel with others of that
 * collection.
 */
using Zuz.Game;
using Zuz.UI;

namespace Tests.Interface;

/// <summary>Buttons, switches and the groups that they belong to.</summary>
[Collection("client")]
public sealed class ButtonTests : CanvasRoom
{
    [Fact]
    public void APressThatBecomesAScrollClicksNothing()
    {
        // The content is larger than its view, so that a drag can scroll it.
        var list = Add<ScrollView>("List", size: 400);
        list.Content = Add<Image>("Content", list, size: 1000).Rectangle;
        var state = Add<StateButton>("State", list.Content);
        var press = Add<PressButton>("Press", list.Content, 150);
        var heard = new List<string>();
        state.onClick.Add(() => heard.Add("click"));
        press.onPress.Add(() => heard.Add("press"));
        press.onExit.Add(() => heard.Add("exit"));
        state.pressedSize = 0.9f;

        Drag(default, new(0, 80));
        Assert.Empty(heard);
        // The button had shrunk to 0.9 under the finger and must be back at full size although no
        // click came.
        Assert.Equal(Vector3.One, state.Transform.LocalScale);
        // The drag has moved the content and may have left it in motion. Both are undone, or the
        // presses below would miss their buttons.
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
        // Takes a number with a fraction: 2.7 gives the selected look. The opacity of 0.2 from the
        // blank state must not stay behind.
        button.SetState(2.7);
        Assert.Equal((0.8f, chosen), (image.Opacity, image.Sprite));
        button.SetState(1);
        Assert.Equal((0.8f, usual), (image.Opacity, image.Sprite));
    }

    [Fact]
    public void WhatIsChosenLooksSoAlsoWhereEachStateHasItsPicture()
    {
        var button = Add<SelectButton>("Button");
        button.Transition = Transition.Sprite;
        button.selectedSprite = new();
        button.Sprites.Highlighted = new();
        button.Select();
        button.OnPointerEnter(new(Stage.World, 0));
        // While the pointer is over the button, the highlighted picture goes before the selected
        // one. Once it leaves, the selected one returns and not the plain one.
        Assert.Same(button.Sprites.Highlighted, button.Get<Image>()!.ShownSprite);
        button.OnPointerExit(new(Stage.World, 0));
        Assert.Same(button.selectedSprite, button.Get<Image>()!.ShownSprite);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(5)]
    public void OneClickWaitsForTheSecondWhateverTheGamesClockDoes(float timeScale)
    {
        // At scale 0 the game's clock stands still, so the wait for a second click has to run on
        // real time.
        Stage.World.Clock.Scale = timeScale;
        var button = Add<DoubleClickButton>("Button");
        var heard = new List<string>();
        button.onClick.Add(() => heard.Add("one"));
        button.onDoubleClick.Add(() => heard.Add("two"));
        Press(0, 0);
        // A single click is told late, when no second one can follow. The pair further down
        // therefore gives "two" without another "one".
        Assert.Empty(heard);
        Stage.Seconds(0.5f);
        Press(0, 0);
        Press(0, 0);
        Stage.Seconds(0.5f);
        Assert.Equal(["one", "two"], heard);
    }

    [Fact]
    public void AButtonThatIsSwitchedOffForAMomentTellsTheEndOfAPressOnce()
    {
        var pump = Add<PressButton>("Pump");
        var heard = new List<string>();
        pump.onPress.Add(() => heard.Add("press"));
        pump.onExit.Add(() => heard.Add("exit"));
        Stage.World.Input.PointerDown(Middle);
        Stage.Frames(2);
        // Switching off ends the press with an exit. The finger that lifts later belongs to no
        // press any more and must not give a second exit, but the next full press works as usual.
        pump.Enabled = false;
        pump.Enabled = true;
        Stage.World.Input.PointerUp(Middle);
        Stage.Frames(2);
        Stage.Press(Middle.X, Middle.Y);
        Assert.Equal(["press", "exit", "press", "exit"], heard);
    }

    [Fact]
    public void AButtonThatIsMovedIntoALockedGroupLooksLocked()
    {
        var button = Add<Button>("Button");
        var group = Add<CanvasGroup>("Group");
        group.IsInteractive = false;
        // Lets the button settle outside the group first, so that the change of parent alone has
        // to bring the locked look. The half second after it leaves time for the colours to fade.
        Stage.Frames();
        button.Transform.SetParent(group.Transform);
        Stage.Seconds(0.5f);
        Assert.Equal(button.Colors.Disabled, button.Get<Image>()!.Tint);
    }

    [Fact]
    public void ASwitchAsksAndOnlyItsOwnerChangesIt()
    {
        var toggle = Add<PreHeatToggle>("Switch");
        toggle.switchImage = Add<Image>("Knob", toggle, size: 10);
        // The knob lies on the switch and would otherwise take the presses meant for it.
        toggle.switchImage.CatchesPointer = false;
        var asked = new List<bool>();
        // The handler notes the wish and does not grant it, so isOn stays false after the press. A
        // press asks for the opposite of the present value: true first, then false once the owner
        // has set it.
        toggle.onValueWillChanged.Add(asked.Add);
        Press(0, 0);
        Assert.False(toggle.isOn);
        // As on a page that grows into sight.
        toggle.Transform.LocalScale = new(0.5f);
        toggle.isOn = true;
        toggle.Transform.LocalScale = Vector3.One;
        Press(0, 0);
        Assert.Equal([true, false], asked);
        Assert.Equal(37, toggle.switchImage.Transform.LocalPosition.X);
        Stage.Frames();
        // The knob must still be at 37 a frame later, since the second press was a question and
        // changed nothing.
        Assert.Equal((true, 37), (toggle.isOn, toggle.switchImage.Transform.LocalPosition.X));
    }

    [Fact]
    public void AMarkThatAScriptAddsIsOnlySeenWhileItsToggleIsOn()
    {
        var toggle = Add<Toggle>("Toggle");
        toggle.Mark = Add<Image>("Mark", toggle);
        var asking = Add<PreHeatToggle>("Switch");
        asking.graphic = Add<Image>("Mark", asking);
        Stage.Frames();
        // Both marks were given after their toggles existed, and both toggles are off, so the
        // marks must have turned invisible by themselves.
        Assert.Equal((0, 0), (toggle.Mark.Tint.A, asking.graphic.Tint.A));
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
        // The first tab was on when it was hidden. On its return it has to yield to the one chosen
        // meanwhile.
        tabs[0].Object.SetActive(true);
        Assert.Equal([false, true], tabs.Select(static tab => tab.IsOn));

        // Now the whole group is hidden during the choice. Each tab is chosen once while the other
        // is still on, so neither place in the order may win by itself.
        foreach (var chosen in tabs)
        {
            group.Object.SetActive(false);
            chosen.IsOn = true;
            group.Object.SetActive(true);
            Assert.Equal([chosen], tabs.Where(static tab => tab.IsOn));
        }
    }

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
        // Two kinds of button sit on one object, so the number alone decides which event is
        // raised.
        press.Object.Add<Button>().Clicked.Add(() => all.Add("click"));
        press.onPress.Add(() => all.Add("press"));
        press.onExit.Add(() => all.Add("exit"));
        var state = Add<StateButton>("State");
        state.onClick.Add(() => all.Add("state"));
        Zuz.Script.Utility.ExecuteUIEvents(press.Object, kind);
        // With kinds other than 4 the target is null, which must raise nothing and not throw. With
        // 4 the call above finds no StateButton on its object, and "state" comes from this one.
        Zuz.Script.Utility.ExecuteUIEvents(kind == 4 ? state.Object : null, kind);
        Assert.Equal(heard, string.Join(' ', all));
    }
}
