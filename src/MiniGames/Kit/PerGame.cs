using System.Runtime.CompilerServices;

namespace Kit;

/// <summary>
/// A value that each opened game has for itself, in place of a static field: it lives on the game's world and goes with it,
/// so no opening finds what another one left behind.
/// </summary>
/// <param name="make">Makes it when it is first asked for.</param>
public sealed class PerGame<T>(Func<T>? make = null)
{
    private readonly ConditionalWeakTable<World, Slot> slots = [];
    private WeakReference<World>? last;

    /// <summary>That of the game at work; for code that speaks from outside, such as a script of the client, that of the game on show.</summary>
    public T Value
    {
        get => Find() is { } slot ? slot.Value : make is null ? default! : Add(make());
        set
        {
            if (Find() is { } slot) slot.Value = value;
            else Add(value);
        }
    }

    /// <summary>The game at work, or else the one on show; without any the world that asks.</summary>
    private static World Home
    {
        get
        {
            var world = World.Current;
            if (GameEntry.Of(world) is not null) return world;
            var shown = world.Device.Worlds;
            for (var i = shown.Count - 1; i >= 0; i--)
                if (!shown[i].IsClosed && GameEntry.Of(shown[i]) is not null) return shown[i];
            return world;
        }
    }

    private Slot? Find()
    {
        // Between two frames nobody is at work; whoever asks then means the game that began last.
        if (World.CurrentOrNone is not { } world) return last?.TryGetTarget(out var latest) == true && !latest.IsClosed ? In(latest) : null;
        // Components belong to the world in which they live.
        return In(world) is { Value: Component } own ? own : In(Home);
    }

    private Slot? In(World world) => slots.TryGetValue(world, out var slot) ? slot : null;

    private T Add(T value)
    {
        var home = value is Component ? World.Current : Home;
        slots.AddOrUpdate(home, new(value));
        last = new(home);
        return value;
    }

    private sealed class Slot(T value)
    {
        public T Value = value;
    }
}

/// <summary>The one thing of its kind in a game. Components that others find by their class enter themselves here.</summary>
public static class Only<T> where T : class
{
    private static readonly PerGame<T?> One = new();

    /// <summary>Null as long as there is none, and when it was destroyed.</summary>
    public static T? Instance
    {
        get => One.Value is { } one && one is not EngineObject { IsDestroyed: true } ? one : null;
        set => One.Value = value;
    }
}
