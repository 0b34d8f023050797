/*
 * Checks highlights, buttons, switches and click zones on a bare stage, without a car park. Sign
 * builds an element of 200 by 200 under a canvas of its own, and HiddenSwitch builds a complete
 * switch on top of that. The tests press at 360, 640, which lies over such an element, let frames
 * pass, and compare where things ended and what was told to listeners.
 */
using Curbline.Gourdle;
using Ease = Curbline.Gourdle.Ease;

namespace Tests.Games;

[Collection("client")]
public sealed class CarParkControlsTests : IDisposable
{
    private readonly Stage stage = new();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void AHighlightEndsWhereItBeganThoughAnotherOneCutsIn()
    {
        using var _ = stage.World.Use();
        var moves = stage.World.Create<UIAnimations>("Moves");
        moves.rotationsAmount = 4;
        moves.rotationsDelay = 0.05f;
        var sign = Sign("Sign");
        sign.AnchoredPosition = new(30, 50);
        var highest = 0f;
        var widest = 0f;
        UIAnimations.HiglightAnimation1(sign);
        // The second one begins while the first is in the air.
        for (var frame = 0; frame < 120; frame++)
        {
            if (frame == 30) UIAnimations.JumpY(sign, 40, Ease.Type.Linear);
            stage.Frames(1);
            highest = Math.Max(highest, sign.AnchoredPosition.Y);
            // Brings an angle such as 350 to -10, so that turns to both sides are measured alike.
            widest = Math.Max(widest, Math.Abs(MathF.IEEERemainder(sign.LocalEuler.Z, 360)));
        }

        // The sign rests at 50 and the second jump is 40 high, so 90 is the top. A jump that
        // counted from the height reached in the air would go beyond it.
        Assert.InRange(highest, 80, 90.01f);
        Assert.InRange(widest, 9, 10.01f);
        Assert.Equal(new(30, 50), sign.AnchoredPosition);
        Assert.Equal(0, MathF.IEEERemainder(sign.LocalEuler.Z, 360), 0.01f);
    }

    [Fact]
    public void AButtonOnlyActsWhenTheFingerIsLiftedOverIt()
    {
        using var _ = stage.World.Use();
        var place = Sign("Button");
        place.Object.Add<Image>();
        var button = place.Object.Add<UXButton>();
        button.graphic = place.Object.Get<Image>()!;
        var clicks = 0;
        button.onClick.Add(() => clicks++);
        stage.Press(360, 640, 5);
        stage.Frames(5);
        Assert.Equal((1, 1f), (clicks, place.LocalScale.X));
        // The finger goes down on the button but is lifted away from it: the count stays at 1, and
        // the scale must still return to 1.
        stage.Drag(new(360, 640), new(20, 20));
        stage.Frames(5);
        Assert.Equal((1, 1f), (clicks, place.LocalScale.X));
    }

    [Fact]
    public void ASwitchTurnedBackOnItsWayEndsWhereItWasTurnedTo()
    {
        using var _ = stage.World.Use();
        var toggle = HiddenSwitch();
        toggle.Object.SetActive(true);
        var told = new List<bool>();
        toggle.OnStateChanged += told.Add;
        stage.Press(360, 640);
        // The ends are -60 and 60, so the knob is still on its way when it is turned back.
        Assert.InRange(toggle.movableElement.AnchoredPosition.X, -59, 59);
        toggle.SetState(true);
        toggle.Toggle();
        stage.Frames(20);
        // The press tells true and Toggle tells false. SetState(true) in between changes nothing
        // and so tells nobody.
        Assert.Equal([true, false], told);
        Assert.Equal((-60, Color.Black), (toggle.movableElement.AnchoredPosition.X, toggle.movableElementGraphic.Color));
    }

    [Fact]
    public void WhatIsSwitchedOrOpenedBeforeItIsSeenStaysSo()
    {
        using var _ = stage.World.Use();
        // A new switch is off, so Toggle has to lead to the same state as the two setters. The
        // knob and its colour must fit that state once the object is shown.
        foreach (var turn in new Action<SmartToggle>[] { one => one.SetState(true), one => one.SetStateImmediately(true), one => one.Toggle() })
        {
            var toggle = HiddenSwitch();
            turn(toggle);
            toggle.Object.SetActive(true);
            stage.Frames(20);
            Assert.Equal((true, 60, Color.White), (toggle.State, toggle.movableElement.AnchoredPosition.X, toggle.movableElementGraphic.Color));
        }

        var place = Sign("Zone");
        place.Object.SetActive(false);
        place.Object.Add<ClickZone>().Open();
        Assert.True(place.Object.IsActive);
    }

    [Fact]
    public void WhoFailsToListenKeepsNobodyElseFromHearing()
    {
        using var _ = stage.World.Use();
        var heard = new List<string>();
        Curbline.Gourdle.Tween.DelayedCall(0, () => throw new InvalidOperationException("a script's")).OnComplete(() => heard.Add("end"));
        stage.Frames(2);
        var zone = Sign("Zone").Object.Add<ClickZone>();
        // The assignment drops earlier listeners of this static member, and the thrower comes
        // first, so the second listener is only heard if the exception does not stop the round.
        ClickZone.OnZoneClick = _ => throw new InvalidOperationException("a script's");
        ClickZone.OnZoneClick += _ => heard.Add("zone");
        zone.Open();
        Assert.Equal(["end", "zone"], heard);
    }

    private SmartToggle HiddenSwitch()
    {
        var place = Sign("Switch");
        place.Object.Add<TouchArea>();
        // Made inactive before the toggle is added, so that its fields are filled before it is
        // first shown. Callers have to activate it themselves.
        place.Object.SetActive(false);
        var toggle = place.Object.Add<SmartToggle>();
        toggle.movableElementGraphic = Part("Knob").Add<Image>();
        toggle.movableElement = toggle.movableElementGraphic.Rectangle.Put(0, 0, 80, 80);
        toggle.enableText = Part("On").Add<Text>();
        toggle.disableText = Part("Off").Add<Text>();
        toggle.activeOnTextColor = Color.White;
        toggle.activeOffTextColor = Color.Black;
        return toggle;

        SceneObject Part(string name)
        {
            var part = new SceneObject(name, typeof(Rectangle));
            part.Transform.SetParent(place, keepPose: false);
            return part;
        }
    }

    private Rectangle Sign(string name)
    {
        var canvas = stage.World.Create<Canvas>("Canvas");
        canvas.Object.Add<CanvasRaycaster>();
        var sign = new SceneObject(name, typeof(Rectangle));
        sign.Transform.SetParent(canvas.Object.Transform, keepPose: false);
        return ((Rectangle)sign.Transform).Put(0, 0, 200, 200);
    }
}
