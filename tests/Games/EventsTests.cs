/*
 * Checks how Events and StrictEvents keep, call and drop their listeners. Events is tried with
 * changes made in the middle of a call and with destroyed owners, StrictEvents with listeners
 * whose types do not fit and with Lua functions. Listeners write into one shared list or into a
 * Lua variable, both named heard, and the tests compare that text, so the order of calls counts as
 * well.
 */
using Engine.Lua;
using Kit;

namespace Tests.Games;

public sealed class EventsTests
{
    /// <summary>
    /// The test runner makes a new instance for each test case, so this starts empty every time.
    /// </summary>
    private readonly List<string> heard = [];

    /// <summary>
    /// In the first call a removes b and adds d. With Later both changes wait for the next call;
    /// with OfLeavers b is gone at once but d waits; with AtOnce both take effect in the same call.
    /// The second call is the same for all three.
    /// </summary>
    [Theory]
    [InlineData(Changes.Later, "a b c", "a c d")]
    [InlineData(Changes.OfLeavers, "a c", "a c d")]
    [InlineData(Changes.AtOnce, "a c d", "a c d")]
    public void ListenersComeAndGoWhileTheyAreCalled(Changes changes, string now, string next)
    {
        var events = new Events<string>(changes);
        // Lets a change the list in the first call only; otherwise each further call would add one
        // more d.
        var isFirst = true;
        // Kept in a variable, because Remove needs the same delegate that was added.
        Action b = () => heard.Add("b");
        events["go"].Add(() =>
        {
            heard.Add("a");
            if (!isFirst) return;
            isFirst = false;
            events["go"].Remove(b);
            events["go"].Add(() => heard.Add("d"));
        });
        events["go"].Add(b);
        events["go"].Add(() => heard.Add("c"));
        events["go"].Raise();
        Assert.Equal(now, string.Join(' ', heard));
        heard.Clear();
        events["go"].Raise();
        Assert.Equal(next, string.Join(' ', heard));
    }

    private sealed class Bell : Component
    {
        public int Rung;

        public void Ring() => Rung++;
    }

    [Fact]
    public void NobodyCallsADestroyedObject()
    {
        using var stage = new Stage();
        var events = new Events<int>();
        var own = stage.World.Create<Bell>("own");
        var lent = stage.World.Create<Bell>("lent");
        events[1].Add(own.Ring);
        // The delegate of a lambda does not point to the component, so the owner has to be named.
        // For own.Ring the component is itself the target of the delegate.
        events[1].Add(() => heard.Add("lent"), owner: lent);
        events[1].Raise();
        own.Object.DestroyNow();
        lent.Object.DestroyNow();
        events[1].Raise();
        // Both were called once, before they were destroyed. The second call reached neither and
        // left no listener behind.
        Assert.Equal((1, 1, 0), (own.Rung, heard.Count, events[1].Count));
    }

    [Fact]
    public void StrictEventsRefuseWhatDoesNotFit()
    {
        var events = new StrictEvents<int>();
        Action<bool> listener = _ => heard.Add("called");
        events.Add(5, listener);
        // The first listener fixes the kind of event 5 as Action<bool>. Adding, removing or
        // telling with a plain Action is refused, and so is removing from event 6, which has no
        // listeners. Each message is compared by a part of its text.
        foreach (var (refused, text) in ((Action, string)[])
        [
            (() => events.Add(5, () => { }), "尝试为事件5"),
            (() => events.Remove(5, () => { }), "移除监听错误：尝试为事件5"),
            (() => events.Tell<Action>(5, static listener => listener()), "广播事件错误：事件5"),
            (() => events.Remove(6, listener), "没有事件码6"),
        ]) Assert.Contains(text, Assert.Throws<InvalidOperationException>(refused).Message);
        // The refused calls must have left the one proper listener in its place, to be called
        // exactly once.
        events.Tell<Action<bool>>(5, static listener => listener(true));
        Assert.Equal(["called"], heard);
        events.Remove(5, listener);
        Assert.Throws<InvalidOperationException>(() => events.Remove(5, listener));
    }

    /// <summary>Scripts name no types: they listen in the same way whatever an event tells.</summary>
    [Fact]
    public void AScriptHearsEachEventWithItsValues()
    {
        using var lua = new LuaRuntime();
        // Writes the number of values and the first of them: ("a", 2) gives "2a " and a call
        // without values gives "0 ".
        lua.Run("heard = '' function listen(...) heard = heard .. #{...} .. (... or '') .. ' ' end");
        var script = lua.Get<Action>("listen")!;
        Action<string, int> own = (name, _) => heard.Add(name);
        var events = new StrictEvents<int>();
        events.Add(5, script);
        events.Add(5, own);
        events.Add(5, script);
        events.Tell<Action<string, int>>(5, static listener => listener("a", 2));
        // The script was added twice, and Remove takes away one of the two.
        events.Remove(5, script);
        events.Remove(5, own);
        // With the C# listener gone only the script is left, so the event may now be told without
        // values. After the last Remove, telling it reaches nobody and must not throw.
        events.Tell<Action>(5, static listener => listener());
        events.Remove(5, script);
        events.Tell<Action>(5, static listener => listener());
        Assert.Equal(("2a 2a 0 ", "a"), (lua.Get<string>("heard"), string.Join(' ', heard)));
    }

    /// <summary>They also know one kind of number only, and whoever listens in C# has chosen another.</summary>
    [Fact]
    public void AScriptRaisesEventsThatCarryValues()
    {
        using var lua = new LuaRuntime();
        var events = new StrictEvents<int>();
        // Lua gives plain numbers, which have to be turned into what the listener takes: 5 becomes
        // a float and gives 2.5, while 1 becomes the Changes value OfLeavers.
        events.Add(1, (float share) => heard.Add($"{share / 2}"));
        events.Add(2, (Changes change) => heard.Add($"{change}"));
        events.Add(3, (string word) => heard.Add(word));
        events.Add(4, () => heard.Add("nothing"));
        events.Add(6, (string word, float share) => heard.Add($"{word} {share / 2}"));
        Action<int, object?> raise = (key, value) => events.TellValues(key, value);
        Action<int, object?, object?> raiseTwo = (key, first, second) => events.TellValues(key, first, second);
        lua.Set("raise", raise);
        lua.Set("raiseTwo", raiseTwo);
        lua.Run("heard = '' raise(1, 5) raise(1, 2.5) raise(2, 1) raise(3, 'go') raiseTwo(6, 'half of 3:', 3)");
        // A Lua function listens as an Action<int> here, so its event passes from script to C# and
        // back to script.
        events.Add(5, lua.Run("return function(value) heard = value end")[0] is LuaFunction listener ? listener.As<Action<int>>() : null!);
        lua.Run("raise(5, 7)");
        Assert.Equal("2.5 1.25 OfLeavers go half of 3: 1.5", string.Join(' ', heard));
        Assert.Equal(7, lua.Get<int>("heard"));
        // The listener of event 4 takes no values, so telling it one is refused.
        Assert.Throws<InvalidOperationException>(() => events.TellValues(4, 1));
    }
}
