namespace Engine;

/// <summary>
/// Waits for other threads. Scripts are at work on one thread at a time: whoever keeps them to himself while he waits for a thread that needs them
/// waits for ever.
/// </summary>
[NotForScripts]
public static class Blocking
{
    /// <summary>Runs something that only waits, and lets others have their turn meanwhile.</summary>
    public static Action<Action> Wait { get; set; } = static wait => wait();

    /// <summary>Holds a lock until the scope ends: <c>using (Blocking.Hold(gate))</c>.</summary>
    public static Lock.Scope Hold(Lock gate)
    {
        if (!gate.TryEnter()) Wait(gate.Enter);
        var scope = gate.EnterScope();
        // The scope has it once more.
        gate.Exit();
        return scope;
    }
}
