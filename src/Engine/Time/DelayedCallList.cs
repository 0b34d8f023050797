/*
 * Keeps calls until the world's clock reaches their time. Run gathers what is due in a second
 * list, makes those calls in order of time and then drops what is over. A call may add or cancel
 * others meanwhile: new ones wait for the next Run, cancelled ones are only marked.
 */
namespace Engine;

/// <summary>The delayed and repeated calls of a world. They outlast everything but the end of their component.</summary>
internal sealed class DelayedCallList(World world)
{
    private sealed class Call(Component? owner, string method, Action? action, bool isRealTime, float interval, long number)
    {
        public readonly Component? Owner = owner;
        public readonly string Method = method;
        public readonly Action? Action = action;
        public readonly bool IsRealTime = isRealTime;
        public readonly float Interval = interval;
        public readonly long Number = number;
        public double Due;
        public bool IsOver;
    }

    private readonly List<Call> pending = [];
    private readonly List<Call> due = [];
    private long requests;

    /// <summary>
    /// An interval of 0 or less means a single call. A negative delay counts as 0: due at the next
    /// Run.
    /// </summary>
    public void Add(Component? owner, string method, Action? action, float delay, float interval, bool isRealTime)
    {
        // One that is next to nothing would be calls without end.
        if (interval > 0) interval = MathF.Max(interval, 0.0001f);
        var call = new Call(owner, method, action, isRealTime, interval, requests++);
        call.Due = Now(call) + Math.Max(delay, 0);
        pending.Add(call);
    }

    /// <summary>
    /// Marking also reaches a call that Run has already gathered; taking it out of the list would
    /// not.
    /// </summary>
    public void Cancel(Component owner, string? method)
    {
        foreach (var call in pending)
            if (Matches(call, owner, method)) call.IsOver = true;
    }

    public bool IsPending(Component owner, string? method)
    {
        foreach (var call in pending)
            if (Matches(call, owner, method)) return true;
        return false;
    }

    public void Run()
    {
        // One of them may step the world itself.
        if (pending.Count == 0 || due.Count > 0) return;
        foreach (var call in pending)
            if (call.Due <= Now(call)) due.Add(call);
        if (due.Count > 0)
        {
            // The sort does not keep equals in place, so the number does: first added, first
            // called.
            due.Sort(static (a, b) => a.Due != b.Due ? a.Due.CompareTo(b.Due) : a.Number.CompareTo(b.Number));
            foreach (var call in due) Run(call);
            due.Clear();
        }

        pending.RemoveAll(static call => call.IsOver || call.Owner is { IsDestroyed: true });
    }

    private static bool Matches(Call call, Component owner, string? method) =>
        !call.IsOver && ReferenceEquals(call.Owner, owner) && (method is null || call.Method == method);

    private double Now(Call call) => call.IsRealTime ? world.Clock.RealTime : world.Clock.Seconds;

    private void Run(Call call)
    {
        // What comes again and again has not gathered while the machine slept: no frame counts longer.
        if (call is { IsRealTime: true, Interval: > 0 }) call.Due = Math.Max(call.Due, Now(call) - world.Clock.LongestFrame);
        // Makes up for missed turns: due at 1, every 0.25, now 1.6 gives three calls, and 1.75 is
        // next.
        do
        {
            if (call.IsOver || call.Owner is { IsDestroyed: true }) return;
            // Settled before the call, so a single one is no longer pending inside its own action.
            if (call.Interval > 0) call.Due += call.Interval;
            else call.IsOver = true;
            try
            {
                if (call.Action is { } action) action();
                else call.Owner!.Shape.Call(call.Owner, call.Method);
            }
            catch (Exception error)
            {
                // An error that escaped would leave the due list filled, and each later Run would
                // return at once.
                Log.Exception(error, call.Owner);
            }
        }
        while (!call.IsOver && call.Due <= Now(call));
    }
}
