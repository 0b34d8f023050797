using Morvane;

namespace ZaviZaror;

/// <summary>What the things on the screen hear of.</summary>
public static class EventConfig
{
    public sealed class RefreshMoneyEvent : BaseEvent;

    public sealed class RefreshPropEvent : BaseEvent;

    public sealed class RefreshHookCountEvent : BaseEvent;

    /// <summary>A level has begun, or something was paid for.</summary>
    public sealed class RefreshLevelEvent : BaseEvent;

    /// <summary>The hook flies out.</summary>
    public sealed class HookThrownEvent : BaseEvent;

    /// <summary>It comes back with nothing.</summary>
    public sealed class HookMissedEvent : BaseEvent;

    public sealed class OreCaughtEvent(OreCtrl ore) : BaseEvent
    {
        public OreCtrl ore { get; } = ore;
    }

    /// <summary>It has come up, and was worth something.</summary>
    public sealed class OrePaidEvent(OreCtrl ore) : BaseEvent
    {
        public OreCtrl ore { get; } = ore;
    }

    public sealed class BoomEvent : BaseEvent;

    /// <summary>The level has brought what it asked for.</summary>
    public sealed class GameWinEvent : BaseEvent;

    /// <summary>No throw is left, and too little has come up.</summary>
    public sealed class DieEvent(object? content) : BaseEvent
    {
        /// <summary>The money that was missing.</summary>
        public object? content { get; } = content;
    }

    /// <summary>There is another number of turns of the wheel.</summary>
    public sealed class RefreshLucklySpinCountEvent : BaseEvent;

    /// <summary>The game's own news: it goes on also when somebody who listens fails.</summary>
    internal static void Tell(this IEventOperation? scene, BaseEvent news)
    {
        try
        {
            scene?.SendEvent(news);
        }
        catch (MorvaneFrameworkException error)
        {
            Engine.Log.Exception(error.InnerException ?? error);
        }
    }
}
