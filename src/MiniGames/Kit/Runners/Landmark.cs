namespace Kit;

/// <summary>Something on a track that notices a runner. Its object needs a collider.</summary>
public abstract class Landmark<T> : Component, ITriggerHooks where T : Component
{
    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (other.Get<T>() is var runner && runner != null) OnReach(runner);
    }

    void ITriggerHooks.OnTriggerStay(Collider other)
    {
        if (other.Get<T>() is var runner && runner != null) OnStay(runner);
    }

    void ITriggerHooks.OnTriggerExit(Collider other)
    {
        if (other.Get<T>() is var runner && runner != null) OnPass(runner);
    }

    protected abstract void OnReach(T runner);

    /// <summary>After each step until it passes.</summary>
    protected virtual void OnStay(T runner) { }

    protected virtual void OnPass(T runner) { }

    protected override void OnStart() => Get<Collider>()!.IsTrigger = true;
}

/// <summary>The end of a track: whoever comes there stops, and is led to its line.</summary>
public abstract class Finish<T> : Landmark<T> where T : Leader
{
    /// <summary>The middle of where one lines up.</summary>
    public Transform Line = null!;

    /// <summary>Until one stands there.</summary>
    protected const float Seconds = 1;

    private bool isReached;

    protected sealed override void OnReach(T runner)
    {
        if (isReached) return;
        isReached = true;
        runner.CanSteer = false;
        runner.Halt(Line.Position, Seconds);
        OnFinish(runner);
    }

    protected abstract void OnFinish(T runner);
}
