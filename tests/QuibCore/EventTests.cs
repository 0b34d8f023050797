/*
 * Checks DelegateMgr, the bus through which scene objects hear actions and typed values. xUnit
 * builds a new instance for each test, so the constructor gives every test its own stage, bus and
 * two owners, a and b. Listeners write to heard, and the asserts compare that list in order, so
 * they prove both who was called and when. Dispose then tears the stage down.
 */
using Quib;

namespace Tests.QuibCore;

public sealed class EventTests : IDisposable
{
    private readonly Stage stage = new();
    private readonly List<string> heard = [];
    private readonly DelegateMgr bus;
    private readonly SceneObject a;
    private readonly SceneObject b;

    public EventTests()
    {
        var root = stage.World.Instantiate(Trial.EntryOf<TrialGame>()).Get<TrialGame>()!;
        bus = root.GetOrMake<DelegateMgr>();
        a = stage.World.Create("a");
        b = stage.World.Create("b");
    }

    public void Dispose() => stage.Dispose();

    [Fact]
    public void AnAddressIsAKeyAndATarget()
    {
        // Keys match without their outer spaces: " go " is reached by "go", and " word " by
        // "word".
        bus.SubAcion(a, () => heard.Add("all"), " go ");
        bus.SubAcion(a, () => heard.Add("at b"), "go", b);
        bus.Sub<int>(a, number => heard.Add($"{number}"), " word ");
        bus.FireAction("go");
        // Naming the bus's own Root as target equals naming none, so "all" is heard twice before
        // "at b".
        bus.FireAction("go", bus.Root);
        bus.FireAction("go", b);
        // The typed listener cannot be reached through a plain action name that joins type and
        // key; this adds nothing. Fire(6) adds nothing either, since it lacks the key "word".
        bus.FireAction("Int32_word");
        bus.Fire(5, "word");
        bus.Fire(6);
        Assert.Equal(["all", "all", "at b", "5"], heard);
    }

    /// <summary>None of these ends the round for all others, or leaves a function to a dead object.</summary>
    [Fact]
    public void ListenersComeAndGoWhileTheyAreCalled()
    {
        // In the first round a removes itself and b, so b is skipped although it was subscribed
        // when the round began, while c still gets its turn. The listener added on the way waits
        // for the second round, which gives "c", "late".
        bus.SubAcion(a, () =>
        {
            heard.Add("a");
            bus.UnSubAll(a);
            bus.UnSubAll(b);
            bus.SubAcion(stage.World.Create("late"), () => heard.Add("late"), "go");
        }, "go");
        bus.SubAcion(b, () => heard.Add("b"), "go");
        bus.SubAcion(stage.World.Create("c"), () => heard.Add("c"), "go");
        bus.FireAction("go");
        Assert.Equal(["a", "c"], heard);
        bus.FireAction("go");
        Assert.Equal(["a", "c", "c", "late"], heard);
    }

    [Fact]
    public void LeavingReachesEverything()
    {
        Action first = () => heard.Add("first"), second = () => heard.Add("second");
        bus.SubAcion(a, first, "go");
        bus.SubAcion(a, first, "go");
        bus.SubAcion(a, second, "go");
        bus.Sub<int>(a, _ => heard.Add("number"));
        // One removal takes away one of the two equal subscriptions, so "first" is still heard
        // once.
        bus.UnSubAction(a, first, "go");
        bus.FireAction("go");
        Assert.Equal(["first", "second"], heard);
        bus.UnSubAll(a);
        bus.FireAction("go");
        bus.Fire(1);
        Assert.Equal(2, heard.Count);
    }

    [Fact]
    public void NobodyCallsADestroyedObject()
    {
        bus.SubAcion(a, () => heard.Add("a"), "go");
        a.DestroyNow();
        bus.FireAction("go");
        Assert.Empty(heard);
    }

    [Fact]
    public void WhatIsMeantForOneThatIsGoneIsNotForAll()
    {
        bus.SubAcion(a, () => heard.Add("all"), "go");
        b.DestroyNow();
        bus.FireAction("go", b);
        Assert.Empty(heard);
    }

    [Fact]
    public async Task AllWhoNeedTimeAreWaitedFor()
    {
        var one = new TaskCompletionSource();
        var two = new TaskCompletionSource();
        // With no listener the result is null, not a finished task, so callers must check before
        // they await.
        Assert.Null(bus.FireAsync(1));
        bus.Sub<int>(a, _ => one.Task);
        bus.Sub<int>(b, _ => two.Task);
        // This one returns no task; FireAsync neither calls it nor waits for it, and heard stays
        // empty.
        bus.Sub<int>(b, _ => heard.Add("a second function of one owner"));
        var all = bus.FireAsync(1)!;
        one.SetResult();
        Assert.False(all.IsCompleted);
        two.SetResult();
        await all;
        Assert.Empty(heard);
    }

    [Fact]
    public void FiringLeavesNoGarbage()
    {
        var count = 0;
        bus.SubAcion(a, () => count++, "go");
        Allocation.None(() => bus.FireAction("go"));
    }
}
