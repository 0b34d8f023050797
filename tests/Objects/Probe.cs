/*
 * Lets tests see which callbacks a component gets and in what order. Each override hands its word
 * to Hear, which adds a note to Heard, or to the Notes of the current thread if Heard is null, and
 * then calls Do.
 */
namespace Tests.Objects;

/// <summary>Writes down each callback that it gets, and may do something in it.</summary>
public class Probe : Component
{
    [NotStored] public List<string>? Heard;
    [NotStored] public Action<string>? Do;
    public string Label = "";

    protected override void OnCreate() => Hear("create");
    protected override void OnEnable() => Hear("enable");
    protected override void OnStart() => Hear("start");
    protected override void OnFixedUpdate() => Hear("fixed");
    protected override void OnUpdate() => Hear("update");
    protected override void OnLateUpdate() => Hear("late");
    protected override void OnDisable() => Hear("disable");
    protected override void OnDestroy() => Hear("destroy");

    private void Hear(string what)
    {
        (Heard ?? Notes)?.Add(Label + " " + what);
        // Comes after the note, so the note stands even if Do throws or destroys the probe.
        Do?.Invoke(what);
    }

    /// <summary>
    /// Null on a thread that has not set it; probes there without Heard write nothing.
    /// </summary>
    [ThreadStatic]
    public static List<string>? Notes;
}

[Order(-10)]
public sealed class EarlyProbe : Probe;
