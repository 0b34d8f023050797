/*
 * Checks that controls keep or drop the right state when they are set up on a hidden page, hidden
 * in the middle of a gesture or effect, or copied while in use. Parts are added to the shared
 * canvas, brought into the state in question, and then shown, hidden or passed to Instantiate.
 * HideWhileHeld plays the same interrupted gesture for every control it is given. What was chosen
 * or set has to survive, while what belongs to a running gesture has to be gone.
 */
using Zuz.Common;
using Zuz.Game;
using Zuz.Render;
using Zuz.Script;
using Zuz.UI;

namespace Tests.Interface;

/// <summary>Pages that scripts fill before they are seen, hide under a finger, or copy while they are in use.</summary>
[Collection("client")]
public sealed class PageLifeTests : CanvasRoom
{
    [Fact]
    public void WhatScriptsSetOnAPageBeforeItIsSeenIsThereWhenItIsShown()
    {
        var page = Add<Image>("Page");
        // Hidden before anything is added below it, so the calls that follow reach components that
        // have not yet been active.
        page.Object.SetActive(false);
        var tab = Add<ImageSelectAnimation>("Tab", page);
        tab.m_PosOffset = new(0, 20, 0);
        tab.Select();
        var label = Stage.World.Create("Label", page.Transform, typeof(Text), typeof(FlowText)).Get<FlowText>()!;
        label.text = "News";
        var sign = Stage.World.Create("Sign", page.Transform, typeof(TextRenderer), typeof(OutlineTextMeshWrapper)).Get<OutlineTextMeshWrapper>()!;
        // Written to the renderer directly: the wrapper has to read that text even before it is
        // shown, and must not put an older one of its own over it.
        sign.Get<TextRenderer>()!.Text = "Out";
        Assert.Equal("Out", sign.text);
        sign.text = "Inn";
        var panel = Add<UISafeArea>("Panel", page);
        panel.Refresh();
        var aim = Add<Crosshair>("Aim", page);
        aim.m_CrosshairSprite = new();
        aim.CreateImgs();
        aim.Show();
        Sprite[] signs = [new() { Name = "silver" }, new() { Name = "gold" }];
        var ring = Add<SpriteChange>("Ring", page);
        ring.spriteList = signs;
        ring.Change(1);
        var medal = Add<SpriteSwitcher>("Medal", page);
        medal.SpriteList = signs;
        medal.UseIndex = 0;
        // Chosen by name after UseIndex was set to 0. Showing the page must not fall back to the
        // index, so the expected sprite is signs[1].
        medal.SwitchSpriteByName("gold");
        page.Object.SetActive(true);
        // Long enough for the tab's movement to be over, so that the exact end can be compared.
        Stage.Seconds(0.5f);
        Assert.Equal(4, aim.images.Count(piece => piece.Opacity > 0));
        Assert.Equal((new Vector3(0, 20, 0), Vector3.One), (tab.Transform.LocalPosition, tab.Transform.LocalScale));
        Assert.Equal((signs[1], signs[1]), (ring.Get<Image>()!.Sprite, medal.Get<Image>()!.Sprite));
        Assert.Equal(("News", "Inn"), (label.Get<Text>()!.Content, sign.Get<TextRenderer>()!.Text));
        Assert.Equal((Vector2.Zero, Vector2.One), (panel.Panel!.AnchorMin, panel.Panel.AnchorMax));
    }

    /// <summary>A tab that is chosen while its page is built.</summary>
    [Fact]
    public void ATabThatIsSelectedAtOnceIsSeen()
    {
        var tab = Add<ImageSelectAnimation>("Tab");
        tab.m_PosOffset = new(0, 20, 0);
        tab.Select();
        // No frame lies between adding and selecting, so the movement begins before the tab has
        // had its first frame.
        Stage.Seconds(0.5f);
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
        Assert.True(steps > 0);
        // Only steps are counted anew. ends runs on from the start, so the expected 1 means that
        // hiding ended the walk once and showing it did not end it again.
        steps = 0;
        Stage.Frames(5);
        Assert.Equal((0, 1, Vector3.Zero), (steps, ends, stick.thumbImage.Transform.LocalPosition));

        var outer = Add<ScrollView>("Outer", size: 300);
        outer.Content = Add<Image>("Wide", outer, size: 900).Rectangle;
        var inner = Add<VHScrollRect>("Inner", outer.Content, size: 200);
        inner.isVertical = true;
        inner.parentScroll = outer;
        // The finger moves sideways, across the way of the inner list, so the drag can be with the
        // outer one. Hiding the inner list has to end it there too, as the outer list stays
        // visible.
        HideWhileHeld(inner);
        Assert.False(outer.IsDragging);

        var button = Add<StateButton>("Button");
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
        // Each control reports its end exactly once, through being hidden, as the finger is lifted
        // only when it can no longer hear it.
        Assert.Equal(["press", "drag", "carry"], ended);
    }

    /// <summary>
    /// Presses, moves 30 to the side, hides the control, lifts the finger and only then shows it
    /// again. The frames between these steps let each one take effect; without the one before
    /// PointerUp, the control might still be told of the release.
    /// </summary>
    private void HideWhileHeld(Component control)
    {
        var input = Stage.World.Input;
        var to = Middle + new Vector2(30, 0);
        Stage.Frames();
        input.PointerDown(Middle);
        Stage.Frames();
        input.PointerMove(to);
        Stage.Frames(2);
        control.Object.SetActive(false);
        Stage.Frames();
        input.PointerUp(to);
        Stage.Frames();
        control.Object.SetActive(true);
    }

    [Fact]
    public void WhatIsHiddenInTheMiddleOfAnEffectHasItBehindItWhenItComesBack()
    {
        var thing = Add<SelectableObjectBase>("Thing");
        var tab = Add<ImageSelectAnimation>("Tab");
        var way = Add<GameItem>("Way in");
        thing.onTouch = _ => { };
        tab.m_PosOffset = new(0, 20, 0);
        way.m_ScaleTransform = way.Transform;
        way.m_LocalScale = new(2);
        Stage.Frames();
        thing.OnTouched();
        tab.Select();
        way.StartScaleEffect(0.01f, 1.3f, 0);
        Stage.Frames(3);
        // Makes sure that all three effects are really under way; otherwise the checks below would
        // prove nothing.
        Assert.True(thing.Transform.LocalScale.X > 1 && tab.Transform.LocalPosition.Y < 20 && way.Transform.LocalScale.X > 2);
        // Off and on with no frame in between, so hiding itself has to settle the effects. Each
        // goes to its own resting state: the way in to its m_LocalScale of 2 instead of 1, and the
        // tab to its offset, because it is still selected.
        Canvas.Object.SetActive(false);
        Canvas.Object.SetActive(true);
        Stage.Frames();
        Assert.Equal((Vector3.One, new(2)), (thing.Transform.LocalScale, way.Transform.LocalScale));
        Assert.Equal(new Vector3(0, 20, 0), tab.Transform.LocalPosition);
    }

    [Fact]
    public void ACopyOfWhatIsInUseIsAtRest()
    {
        var field = Add<InputField>("Field");
        field.Label = Add<Text>("Label", field);
        field.Select();
        Stage.Frames();
        var copy = Stage.World.Instantiate(field, Canvas.Transform);
        Stage.Frames();
        // The graphic in the first child of the label is enabled only in the field that is
        // selected. Each field is asked for its own Label, so the copy has to point to its own
        // child.
        Assert.Equal([true, false], new[] { field, copy }.Select(static one => one.Label!.Transform[0].Object.Get<Graphic>()!.Enabled));

        var button = Add<StateButton>("Button");
        button.pressedSize = 0.8f;
        Stage.World.Input.PointerDown(Middle);
        Stage.Frames();
        Assert.Equal(new(0.8f), button.Transform.LocalScale);
        // Read right after copying, with no frame run: the copy must not take the pressed size of
        // 0.8 for its normal one.
        Assert.Equal(Vector3.One, Stage.World.Instantiate(button, Canvas.Transform).Transform.LocalScale);

        var stick = Add<Joystick>("Stick");
        stick.walkImage = stick.Get<Image>();
        stick.walkRadiusBase = 0.5f;
        stick.thumbImage = Add<Image>("Thumb", stick, size: 10);
        Stage.Frames();
        // Calls the handler directly, which moves the thumb without any pointer. The copy's thumb
        // has to be back at zero.
        stick.OnDragEvent(default, default, new(0, 5));
        Assert.NotEqual(Vector3.Zero, stick.thumbImage.Transform.LocalPosition);
        var other = Stage.World.Instantiate(stick, Canvas.Transform);
        var aim = Add<Crosshair>("Aim");
        aim.m_CrosshairSprite = new();
        aim.CreateImgs();
        var otherAim = Stage.World.Instantiate(aim, Canvas.Transform);
        Stage.Frames();
        Assert.Equal(Vector3.Zero, other.thumbImage!.Transform.LocalPosition);
        // CreateImgs has made four pieces below the first crosshair; the copy starts without them,
        // so they cannot pile up if it makes its own.
        Assert.Equal((4, 0), (aim.Transform.ChildCount, otherAim.Transform.ChildCount));
    }

    [Fact]
    public void ACopyShowsWhatTheOriginalDoes()
    {
        var star = Add<SelectButton>("Star");
        star.selectedSprite = new() { Name = "chosen" };
        star.Select();
        // Compared without running a frame, so a copy has to show the chosen sprite from the
        // start.
        Assert.Same(star.selectedSprite, Stage.World.Instantiate(star, Canvas.Transform).Get<Image>()!.ShownSprite);
        var tab = Add<ClickButton>("Tab");
        tab.selectedSprite = star.selectedSprite;
        tab.Select();
        Assert.Same(tab.selectedSprite, Stage.World.Instantiate(tab, Canvas.Transform).Get<Image>()!.ShownSprite);
        var radar = Stage.World.Create<Zuz.Script.Radar>("Radar", Canvas.Transform);
        radar.EasyRadar([1, 2, 0, 0, 3]);
        // Positions calculated from the five values have to go along with the copy, which is never
        // given the values itself.
        Assert.Equal(radar._calcInnerPos, Stage.World.Instantiate(radar, Canvas.Transform)._calcInnerPos);
    }

    [Fact]
    public void CopiesOfAPageInUseAreLikeIt()
    {
        Stage.World.Device.ScreenSize = new(1080, 2400);
        var page = Stage.World.Create("Page");
        var effect = Stage.World.Create<Emitter>("Effect", page.Transform);
        var items = page.Add<ChildrenManager>();
        for (var i = 0; i < 3; i++) items.Add(Stage.World.Create("Item"));
        page.Add<UIParticleScale>();
        Stage.Frames();
        var copy = Stage.World.Instantiate(page);
        Stage.Frames();
        // The effect was already scaled to 0.8 when the page was copied. If the copy scaled it
        // once more, it would end at 0.8 * 0.8 = 0.64.
        Assert.Equal(0.8f, effect.Transform.LocalScale.X, 0.001f);
        Assert.Equal(effect.Transform.LocalScale, copy.GetBelow<Emitter>()!.Transform.LocalScale);
        copy.Get<ChildrenManager>()!.ShowPage(2);
        // The count includes the object itself, hence the - 1. The page keeps its effect and three
        // items, while the copy has only the effect, and asking it for page 2 must not change
        // that.
        Assert.Equal((1, 4), (copy.GetAllBelow<Transform>().Length - 1, page.GetAllBelow<Transform>().Length - 1));
    }
}
