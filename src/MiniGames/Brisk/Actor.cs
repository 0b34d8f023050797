using System.Runtime.CompilerServices;

namespace Brisk;

/// <summary>Somebody in a crowd, ours or theirs. What he does is in parts on one object below him; what one sees is below another.</summary>
public abstract class Actor<TSelf, TKind> : Fighter where TSelf : Actor<TSelf, TKind> where TKind : struct, Enum
{
    public Transform render = null!;
    public Transform logic = null!;

    [Stored] private TKind actorType;

    /// <summary>He is gone, however that came.</summary>
    public event Action<TSelf>? DestroyEvent;

    /// <summary>His side.</summary>
    public TKind ActorType
    {
        get => actorType;
        set => (actorType, Side) = (value, Unsafe.As<TKind, int>(ref value));
    }

    public bool bLive => IsAlive;

    protected override void OnDestroy()
    {
        DestroyEvent.Tell((TSelf)this);
        DestroyEvent = null;
    }

    protected T Part<T>(T? known) where T : ActorPart<TSelf> => known != null ? known : logic.Object.GetOrAdd<T>();
}

/// <summary>A part of somebody in a crowd.</summary>
public abstract class ActorPart<T> : Component where T : Fighter
{
    private T? owner;

    /// <summary>May be asked before this part itself has come to life.</summary>
    public T Owner => owner != null ? owner : owner = GetAbove<T>(true)!;
}
