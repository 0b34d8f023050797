namespace Engine;

/// <summary>
/// A part of the engine that works once a frame for a whole world, like physics or tweens. Get it with <see cref="World.System{T}"/>.
/// </summary>
public abstract class WorldSystem
{
    private bool isAtWork;

    public World World { get; private set; } = null!;

    /// <summary>Lower numbers come first within each step of the frame.</summary>
    public virtual int Order => 0;

    /// <summary>Whoever hears something from it may step the world himself: whether it does its part in that, too, or rests until he is done.</summary>
    protected virtual bool WorksWithin => false;

    /// <summary>It has just joined its world.</summary>
    protected virtual void OnJoin() { }

    /// <summary>Before anything else: hands out pointer and key events.</summary>
    protected virtual void OnInput() { }

    /// <summary>After the fixed callbacks, before the routines that wait for the step.</summary>
    protected virtual void OnFixedStep() { }

    /// <summary>After updates, routines and delayed calls; before the late callbacks.</summary>
    protected virtual void OnMotion() { }

    /// <summary>After the late callbacks, and also while the world is paused: last chance before the picture.</summary>
    protected virtual void OnLayout() { }

    /// <summary>After the picture.</summary>
    protected virtual void OnEndFrame() { }

    /// <summary>The world is closed; nothing lives in it any more.</summary>
    protected virtual void OnClose() { }

    internal void Join(World world)
    {
        World = world;
        OnJoin();
    }

    internal void Leave() => OnClose();

    internal void CallInput() => Guard(static system => system.OnInput());
    internal void CallFixedStep() => Guard(static system => system.OnFixedStep());
    internal void CallMotion() => Guard(static system => system.OnMotion());
    internal void CallLayout() => Guard(static system => system.OnLayout());
    internal void CallEndFrame() => Guard(static system => system.OnEndFrame());

    private void Guard(Action<WorldSystem> step)
    {
        if (isAtWork && !WorksWithin) return;
        isAtWork = true;
        try
        {
            step(this);
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }

        isAtWork = false;
    }
}
