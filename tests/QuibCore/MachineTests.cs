/*
 * Checks the state machines: NFsm, the generic QbFsm and QuibFsmWrapper, which runs a machine from
 * stored data. The tests configure states, fire triggers and compare the steps and entries noted
 * in seen, because the order of these calls is as much a part of the contract as the final state.
 */
using Quib;
using Quib.Fsm;

namespace Tests.QuibCore;

public sealed class MachineTests
{
    private readonly List<string> seen = [];

    [Theory]
    [InlineData(FiringMode.Queued, "a>b enter b b>c enter c")]
    [InlineData(FiringMode.Immediate, "a>b b>c enter c enter b")]
    public void ATriggerInsideAStepWaitsOrNot(FiringMode mode, string order)
    {
        var machine = new NFsm("a", mode);
        machine.Configure("a").Permit("on", "b");
        machine.Configure("b").Permit("on", "c").OnEntry(() => seen.Add("enter b"));
        machine.Configure("c").OnEntry(() => seen.Add("enter c"));
        machine.OnTransitioned(step =>
        {
            seen.Add($"{step.Source}>{step.Destination}");
            // Fired from within the step a>b, before b is entered. Queued finishes "enter b" first
            // and then goes to c; Immediate runs the whole step to c at once, so "enter b" comes
            // last. TryFire returns true in both modes.
            if (step.Destination == "b") Assert.True(machine.TryFire("on"));
        });
        Assert.True(machine.TryFire("on"));
        Assert.Equal(order, string.Join(' ', seen));
        // State c has no way for "on", so the trigger is refused and the state stays.
        Assert.False(machine.TryFire("on"));
        Assert.Equal("c", machine.State);
    }

    [Fact]
    public void AStateKnowsWhatTheOneAboveItKnows()
    {
        var machine = new NFsm("inner");
        var isOpen = false;
        machine.Configure("inner").SubstateOf("outer").OnExit(() => seen.Add("leave inner")).Ignore("idle");
        machine.Configure("outer").Permit("on", "end", () => isOpen).OnExit(() => seen.Add("leave outer")).OnActivate(() => seen.Add("active"));
        machine.Activate();
        // "inner" has no way for "on" and asks "outer", whose guard is still closed, so the
        // trigger is refused.
        Assert.False(machine.TryFire("on"));
        // An ignored trigger counts as handled: the result is true though no step is taken.
        Assert.True(machine.TryFire("idle"));
        isOpen = true;
        Assert.True(machine.TryFire("on"));
        // Activating "inner" also activates "outer", and leaving goes from the inside out.
        Assert.Equal(["active", "leave inner", "leave outer"], seen);
    }

    [Fact]
    public void SomeTriggersLeadOnFromAnywhere()
    {
        var machine = new QbFsm<string, string>("any", "a", FiringMode.Queued);
        machine.Configure("z").Any("panic").OnEntry(() => seen.Add("z"));
        machine.FireAny("panic", false, false);
        // Being in z already does not stop a second entry; only the last flag, set in the next
        // call, does. Hence two entries from three calls.
        machine.FireAny("panic", false, false);
        machine.FireAny("panic", false, true);
        Assert.Equal(["z", "z"], seen);
        // An error on the way must not leave the machine in the other mode.
        machine.Configure("bad").Any("fall").OnEntry(() => throw new InvalidOperationException());
        Assert.Throws<InvalidOperationException>(() => machine.FireAny("fall", true, false));
        machine.Configure("bad").Permit("up", "a");
        // The way "up" starts at "bad", so this listener runs only if the failed entry still left
        // the machine there. A "panic" fired by TryFire is refused, and z is not entered a third
        // time.
        machine.OnTransitioned(_ => seen.Add($"{machine.TryFire("panic")}"));
        machine.TryFire("up");
        Assert.Equal(["z", "z", "False"], seen);
    }

    [Fact]
    public void AMachineMayGoOnAsSoonAsItIsSwitchedOn()
    {
        var machine = new QbFsm<string, DayOfWeek>("any", "a", FiringMode.Queued);
        // The trigger fired on activation is the default of its type, and for DayOfWeek that is
        // Sunday.
        machine.Configure("a").Permit(DayOfWeek.Sunday, "b").OnActiveFireDefault();
        machine.Activate();
        Assert.Equal("b", machine.State);
    }

    [Fact]
    public void AMachineFromDataKeepsTheDataUpToDate()
    {
        var off = new QuibFsmState { name = "off", guid = "1" };
        var on = new QuibFsmState { name = "on", guid = "2" };
        off.AddTransition(on, "wrong");
        // A second transition to the same target replaces the first, so "wrong" no longer leads
        // anywhere.
        off.AddTransition(on, "press");
        var wrapper = new QuibFsmWrapper { disk = true, so = new() { stateList = [off, on] } };
        // Keeps hold of the data from before Init, which puts a copy in its place when disk is
        // set. The step moves the copy to index 1 and leaves the stored data at 0.
        var stored = wrapper.so;
        var sign = new SceneObject("Sign", typeof(Text), typeof(QuibLocalizer)).Get<QuibLocalizer>()!;
        sign.text = sign.Get<Text>();
        // Bound by method name and argument on the stored data, yet it must also work on the copy,
        // which is the one that changes its index.
        stored.onIndexChange.Bound.Add(sign, nameof(sign.SetTextFromCS), "moved");
        wrapper.onTran += step => seen.Add($"{step.Source}-{step.Destination}");
        wrapper.Init(true);
        Assert.False(wrapper.quibFsm!.TryFire("wrong"));
        Assert.True(wrapper.quibFsm.TryFire("press"));
        Assert.Equal((1, 0), (wrapper.so.curIndex, stored.curIndex));
        Assert.Equal(["off-on"], seen);
        Assert.Equal("moved", sign.text!.Content);
    }
}
