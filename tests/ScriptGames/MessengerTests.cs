/*
 * Checks the messenger, which tells registered listeners about a numbered event, and the pool of
 * message bodies. Listeners are named by letters and write their names into one list, so the order
 * of telling can be read as text. The messenger is static, so each test works inside its stage's
 * world, and Dispose empties the messenger before the stage goes.
 */
using Kesh.MiniGameBase;

namespace Tests.ScriptGames;

[Collection("client")]
public sealed class MessengerTests : IDisposable
{
    private const int Key = 7;
    private readonly Stage stage = new();
    private readonly List<string> heard = [];
    private readonly Dictionary<string, Listener> listeners = [];

    /// <summary>Notes that it was told, then does something to the others.</summary>
    private sealed class Listener(string name, MessengerTests tests) : IEventSink
    {
        public Action? Then;

        public void OnExcute(int code, object? context)
        {
            tests.heard.Add(name);
            Then?.Invoke();
        }
    }

    public void Dispose()
    {
        using (stage.World.Use()) EventMessager.Dispose();
        stage.Dispose();
    }

    /// <summary>
    /// Gives the same listener for a name each time, so Remove passes the very object that Add
    /// registered.
    /// </summary>
    private Listener this[string name] => listeners.TryGetValue(name, out var known) ? known : listeners[name] = new(name, this);

    private void Add(string name) => EventMessager.RegisterEvent(Key, this[name]);

    private void Remove(string name) => EventMessager.UnRegisterEvent(Key, this[name]);

    /// <summary>
    /// The changes are made by a, the first to be told. One removed before its turn is skipped, and
    /// one added is still told in the same round. Once the list has been emptied the round is over,
    /// so d in the last case hears nothing.
    /// </summary>
    [Theory]
    [InlineData("", "a b c")]
    [InlineData("-a", "a b c")]
    [InlineData("-a -b", "a c")]
    [InlineData("-b -c", "a")]
    [InlineData("-c", "a b")]
    [InlineData("+d", "a b c d")]
    [InlineData("-a -b -c", "a")]
    [InlineData("-a -b -c +d", "a")]
    public void ListenersComeAndGoWhileTheyAreTold(string changes, string expected)
    {
        using var _ = stage.World.Use();
        foreach (var name in (string[])["a", "b", "c"]) Add(name);
        this["a"].Then = () =>
        {
            foreach (var change in changes.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                if (change[0] == '+') Add(change[1..]);
                else Remove(change[1..]);
            }
        };
        Assert.True(EventMessager.SendEvent(Key, null));
        Assert.Equal(expected, string.Join(' ', heard));
    }

    [Fact]
    public void OneIsToldOnceHoweverOftenItRegisters()
    {
        using var _ = stage.World.Use();
        Assert.True(EventMessager.RegisterEvent(Key, this["a"]));
        Assert.False(EventMessager.RegisterEvent(Key, this["a"]));
        EventMessager.SendEvent(Key, null);
        Assert.Equal(["a"], heard);
        Remove("a");
        // SendEvent returns false when nobody is registered.
        Assert.False(EventMessager.SendEvent(Key, null));
    }

    private sealed class Hit : MsgBody;

    [Fact]
    public void AMessageReturnsToThePoolOfItsKind()
    {
        using var _ = stage.World.Use();
        var hit = MsgBody.Allocate<Hit>(DayOfWeek.Friday);
        // Friday has the value 5 in DayOfWeek, and that becomes the event number.
        Assert.Equal(5, hit.EventID);
        hit.Processed = true;
        hit.Recycle();
        Assert.Same(hit, MsgBody.Allocate<Hit>(DayOfWeek.Monday));
        // Processed was true when the message went back, so it is cleared on the way through the
        // pool.
        Assert.False(hit.Processed);
    }
}
