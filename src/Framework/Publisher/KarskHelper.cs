/*
 * Carries tasks from any thread to the game thread through one static list guarded by a lock.
 * RunOnGameThread adds to it, and OnUpdate of the component made by CreateObject copies it out and
 * runs the tasks in the order in which they were added.
 */
using Zuz.Base;

namespace Karsk;

/// <summary>Brings the publisher's answers to the game thread. What comes before it exists waits for it.</summary>
[NotPatchable]
public class KarskHelper : Component
{
    private static readonly List<Action> tasks_ = [];
    private static volatile bool hasTasks_;
    private static KarskHelper? instance_;

    private readonly List<Action> localTasks_ = [];

    public static void CreateObject()
    {
        if (instance_ == null) instance_ = MainThread.Instance.World.Create<KarskHelper>(nameof(KarskHelper));
    }

    public static void RunOnGameThread(Action? task)
    {
        if (task is null) return;
        lock (tasks_)
        {
            tasks_.Add(task);
            hasTasks_ = true;
        }
    }

    protected override void OnCreate() => World.Scenes.Keep(Object);

    /// <summary>Tasks that a task adds wait for the next frame.</summary>
    protected override void OnUpdate()
    {
        // Spares idle frames the lock. A task that comes just after this check stays in the list
        // for the next frame.
        if (!hasTasks_) return;
        localTasks_.Clear();
        lock (tasks_)
        {
            localTasks_.AddRange(tasks_);
            tasks_.Clear();
            hasTasks_ = false;
        }

        // Runs outside the lock, so a slow task doesn't hold up threads that add more. Each task
        // has its own try, so one failure doesn't drop the rest.
        foreach (var task in localTasks_)
        {
            try
            {
                task();
            }
            catch (Exception error)
            {
                Log.Warn("Failed to invoke callback: " + error.Message);
            }
        }
    }

    protected override void OnDisable()
    {
        if (ReferenceEquals(instance_, this)) instance_ = null;
    }
}
