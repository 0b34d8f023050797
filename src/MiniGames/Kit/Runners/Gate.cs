namespace Kit;

/// <summary>A gate across a part of the track: it works once, and of two beside each other only one can be taken.</summary>
public interface IGate
{
    /// <summary>Nobody has taken it yet, nor the one beside it.</summary>
    bool IsOpen { get; }

    /// <summary>One gains by it.</summary>
    bool IsGood { get; }
}

/// <inheritdoc cref="IGate"/>
public abstract class Gate<T> : Landmark<T>, IGate where T : Component
{
    private const float SunkenAt = -8, SinkTime = 0.35f;

    /// <summary>Whoever is no nearer to one of two than that is right between them.</summary>
    private const float Between = 0.001f;

    /// <summary>Hidden once the gate is taken.</summary>
    public SceneObject Root = null!;

    /// <summary>The one beside it. It sinks, or it would stand between the runner and the camera.</summary>
    public Gate<T>? Beside;

    [Stored] private bool isOpen = true;

    public bool IsOpen { get => isOpen; set => isOpen = value; }

    public abstract bool IsGood { get; }

    protected sealed override void OnReach(T runner)
    {
        if (!isOpen || !Lets(runner) || IsInOther(runner)) return;
        isOpen = false;
        if (Beside != null)
        {
            Beside.isOpen = false;
            Beside.Root.Transform.LocalMoveYTo(SunkenAt, SinkTime).Ease(Ease.BackIn);
        }

        World.Sounds.Play(IsGood ? "power up" : "debuff");
        Root.SetActive(false);
        OnTake(runner);
    }

    /// <summary>False as long as one may run through it as if it were not there.</summary>
    protected virtual bool Lets(T runner) => true;

    protected abstract void OnTake(T runner);

    /// <summary>Near the middle of two he touches both: the one counts in which he is, and right between them the left one.</summary>
    private bool IsInOther(T runner)
    {
        if (Beside is not { IsDestroyed: false, isOpen: true } other) return false;
        var place = runner.Transform.Position;
        var farther = Away(other) - Away(this);
        return MathF.Abs(farther) > Between ? farther < 0 : Vector3.Dot(other.Transform.Position - Transform.Position, runner.Transform.Right) < 0;

        float Away(Gate<T> gate) => Vector3.Distance(gate.Get<Collider>()!.ClosestPoint(place), place);
    }
}
