/*
 * Checks how tweens, the lever, event data and short numbers behave, on a Stage whose time moves
 * only when a test says so. Make builds a tween that writes each completion into heard, so order
 * and number of the calls can be compared. Calls that start or force a tween go through Do, which
 * has the world of the stage in use while they run.
 */
using Engine.Lua;
using Kit;
using ZizuVere;
using Zuz.Script;

namespace Tests.Games;

[Collection("client")]
public sealed class SnowballShowTests : IDisposable
{
    private readonly Stage stage = new();
    /// <summary>
    /// xunit makes a new object of this class for each test, so the list and the stage begin empty.
    /// </summary>
    private readonly List<string> heard = [];

    public void Dispose() => stage.Dispose();

    [Fact]
    public void ItGoesAllTheWayToTheOtherEndWheneverItTurns()
    {
        var move = Make<TweenPosition>();
        move.valueIn = new(4, 4, 0);
        move.valueOut = new(0, 0, 0);
        move.timeIn = 1;
        move.timeOut = 1;
        move.easeIn = Ease.Linear;
        move.y = false;
        move.Transform.LocalPosition = new(0, 7, 0);
        Do(move.In);
        stage.Seconds(0.5f);
        // Half the time with linear easing is half the way: 4 * 0.5 = 2.
        Assert.Equal(2, move.Transform.LocalPosition.X, 1);
        Do(move.In);
        Do(move.Out);
        // Turning round at x = 2 first jumps to the in end at 4 and sets out from there. The 7
        // stays, because y is switched off.
        Assert.Equal(new(4, 7, 0), move.Transform.LocalPosition);
        stage.Seconds(1.1f);
        Assert.Equal(new(0, 7, 0), move.Transform.LocalPosition);
        // The in end was reached by a jump, not by time, so nobody heard "in".
        Assert.Equal(["out"], heard);
    }

    [Fact]
    public void OneWordCanShowAndHideAgain()
    {
        var size = Make<TweenScale>();
        size.valueIn = new(2);
        size.timeIn = 0.2f;
        size.timeOut = 0.2f;
        size.triggerOutWhenInComplete = true;
        size.disactiveWhenOut = true;
        // The clock of the world stands still, and yet the tween has to arrive.
        stage.World.Clock.Scale = 0;
        Do(size.In);
        // 0.2 seconds in and 0.2 out are over well before 0.6.
        stage.Seconds(0.6f);
        Assert.Equal(["in", "out"], heard);
        Assert.False(size.Object.IsActive);
    }

    [Fact]
    public void WhatNobodySeesNeedsNoTimeToFade()
    {
        var fade = Make<TweenAlpha>();
        var picture = fade.Object.Add<SpriteRenderer>();
        fade.valueIn = 1;
        fade.valueOut = 0.25f;
        fade.timeOut = 5;
        fade.destroyWhenOut = true;
        Do(() => fade.ForceSetState(true));
        fade.Object.SetActive(false);
        Do(() => fade.State = false);
        // Hidden, it is at the out value at once, in spite of its 5 seconds.
        Assert.Equal(0.25f, picture.Color.A);
        stage.Seconds(1);
        // Neither forcing a state nor the jump while hidden tells anybody, and destroyWhenOut is
        // not carried out either.
        Assert.Empty(heard);
        Assert.False(fade.IsDestroyed);
    }

    /// <summary>It blinks: whoever hears that it is gone lets it come again.</summary>
    [Fact]
    public void WhoeverHearsThatAPictureIsGoneCanBringItBack()
    {
        var fade = Make<TweenAlpha>();
        fade.activeWhenIn = true;
        fade.disactiveWhenOut = true;
        fade.timeOut = 0.2f;
        // Were the object hidden only after the listeners are called, that would undo what In has
        // just switched on.
        fade.onOutComplete.Add(fade.In);
        Do(() => fade.ForceSetState(true));
        Do(fade.Out);
        stage.Seconds(0.5f);
        Assert.Equal((true, true), (fade.Object.IsActive, fade.State));
    }

    [Fact]
    public void AThingCanBeHiddenAtOnce()
    {
        var thing = Make<TweenActive>();
        Do(() => thing.ForceSetState(false));
        Assert.False(thing.Object.IsActive);
        // In has to wake an object that is switched off.
        Do(thing.In);
        stage.Seconds(1.1f);
        Assert.Equal((true, "in"), (thing.Object.IsActive, Assert.Single(heard)));
    }

    /// <summary>As templates expect that set nothing.</summary>
    [Fact]
    public void ByItselfAPictureAppearsWithinASecond()
    {
        var fade = Make<TweenAlpha>();
        var picture = fade.Object.Add<SpriteRenderer>();
        Do(fade.Switch);
        stage.Seconds(0.9f);
        // Still on its way after 0.9 of the default second; 0.2 more bring it past the end, to
        // exactly 1.
        Assert.InRange(picture.Color.A, 0.9f, 0.9999f);
        stage.Seconds(0.2f);
        Assert.Equal(1, picture.Color.A);
    }

    [Fact]
    public void ASwitchLeavesWhatItIsForThoseWhoHearOfIt()
    {
        var lever = stage.World.Create<UIButtonSwitch>("Lever");
        lever.eventName = "lever";
        lever.On.Add(() => heard.Add("on"));
        lever.Off.Add(() => heard.Add("off"));
        using var _ = stage.World.Use();
        EventManager.StartListening("lever", () => heard.Add($"{EventManager.GetData("lever")}"));
        var pointer = new PointerEvent(stage.World, 0);
        lever.OnPointerDown(pointer);
        lever.OnPointerDown(pointer);
        // At each press On or Off comes before the event, whose data already holds the new state.
        Assert.Equal(["on", "True", "off", "False"], heard);
    }

    /// <summary>
    /// Shortening begins at 1000, with one decimal; a negative number stays written out.
    /// </summary>
    [Theory]
    [InlineData(999, "999")]
    [InlineData(-5000, "-5000")]
    [InlineData(1000, "1.0K")]
    [InlineData(1_500_000, "1.5M")]
    [InlineData(2_000_000_000, "2.0B")]
    [InlineData(1_000_000_000_000, "1.0T")]
    public void NumbersAreShort(long number, string text) => Assert.Equal(text, TextUtils.Parse(number));

    private T Make<T>() where T : Tweenable
    {
        var made = stage.World.Create<T>("Thing");
        made.onInComplete.Add(() => heard.Add("in"));
        made.onOutComplete.Add(() => heard.Add("out"));
        stage.Frames(2);
        return made;
    }

    private void Do(Action act)
    {
        using var _ = stage.World.Use();
        act();
    }

    [Fact]
    public void AScriptFindsTheNumberThatItHasLeft()
    {
        using var use = stage.World.Use();
        using var lua = new LuaRuntime(LuaEnvironment.Types);
        lua.Run("ZizuVere.EventManager.SetData('snow', 2.5) snow = ZizuVere.EventManager.GetFloat('snow')");
        // The same number reads as 2.5 or as 2, depending on the type asked for.
        Assert.Equal((2.5f, 2), (lua.Get<float>("snow"), EventManager.GetInt("snow")));
    }
}
