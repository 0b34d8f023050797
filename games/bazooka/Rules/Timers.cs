using RocketRound.Common;

namespace RocketRound.Server;

/// <summary>Calls back after some time of the player, however slow the game runs just then. Each level has its own.</summary>
public sealed class TimerSvc : SystemRoot
{
    private static readonly double[] Milliseconds = [1, 1000, 60_000, 3_600_000, 86_400_000];

    private readonly List<Task> tasks = [];
    private int lastId;

    public static TimerSvc? Instance => Only<TimerSvc>.Instance;

    public void InitSvc()
    {
        Only<TimerSvc>.Instance = this;
        Log.Info("Init TimerSvc...");
    }

    /// <param name="callback">Takes the number of the task.</param>
    /// <param name="count">How often, each time after the same delay.</param>
    /// <returns>Its number, never 0.</returns>
    public int AddTimerTask(Action<int> callback, double delay, TimeUnit timeUnit = TimeUnit.Millisecond, int count = 1)
    {
        delay *= Milliseconds[(int)timeUnit];
        tasks.Add(new(++lastId, callback, delay, count) { Due = GetNowTime() + delay });
        return lastId;
    }

    public double GetNowTime() => Clock.UnscaledTime * 1000.0;

    /// <summary>One that is over or was never there changes nothing.</summary>
    public void DelTimerTask(int tid) => tasks.RemoveAll(task => task.Id == tid);

    protected override void OnUpdate()
    {
        var now = GetNowTime();
        foreach (var task in tasks.Where(task => task.Due <= now).ToArray())
        {
            // One before it may have taken it away.
            if (!tasks.Contains(task)) continue;
            if (--task.Left > 0) task.Due += task.Delay;
            else tasks.Remove(task);
            try
            {
                task.Callback(task.Id);
            }
            catch (Exception error)
            {
                Log.Error($"A timer has failed: {error}");
            }
        }
    }

    private sealed class Task(int id, Action<int> callback, double delay, int count)
    {
        public int Id => id;
        public Action<int> Callback => callback;
        public double Delay => delay;
        public int Left = count;
        public double Due;
    }
}

public enum TimeUnit
{
    Millisecond,
    Second,
    Minute,
    Hour,
    Day,
}
