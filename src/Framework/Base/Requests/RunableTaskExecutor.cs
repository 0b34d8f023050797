using System.Collections;

namespace Zuz.Base;

/// <summary>Work in steps, of which the executor runs some each frame.</summary>
public interface IRunnableTask
{
    IEnumerator OnExcute();
}

public interface IRunnableTaskExecutor
{
    void AddTask(IRunnableTask task);

    /// <param name="v">The most steps a frame.</param>
    void SetMaxConcurrent(int v);
}

/// <summary>Advances tasks one step after the other, in a circle, so that many of them cost a frame no more than few.</summary>
[NotForContent]
public class RunableTaskExecutor : Component, IRunnableTaskExecutor
{
    public static RunableTaskExecutor? _instance;

    private readonly LinkedList<IEnumerator> ieContainer = new();
    private LinkedListNode<IEnumerator>? curNode;
    private int mConcurrentCount = 10;

    public static RunableTaskExecutor instance
    {
        get
        {
            Initialize();
            return _instance!;
        }
    }

    /// <summary>Makes it in the client's world, where it lasts as long as that.</summary>
    public static void Initialize()
    {
        if (_instance != null) return;
        var world = MainThread.Instance.World;
        using var _ = world.Use();
        var place = world.Find(nameof(RunableTaskExecutor));
        if (place == null) place = world.Create(nameof(RunableTaskExecutor));
        world.Scenes.Keep(place);
        if (place.Get<RunableTaskExecutor>() == null) place.Add<RunableTaskExecutor>();
    }

    public void AddTask(IRunnableTask task) => ieContainer.AddLast(task.OnExcute());

    public void SetMaxConcurrent(int v) => mConcurrentCount = v;

    protected override void OnCreate()
    {
        _instance = this;
        CHttp.Instance.Create(this);
    }

    protected override void OnUpdate()
    {
        StringEx.frameCount = Clock.Frame;
        StringEx.realtimeSinceStartup = (float)Clock.RealTime;
        for (var left = Math.Min(mConcurrentCount, ieContainer.Count); left > 0; left--)
        {
            curNode ??= ieContainer.First;
            if (curNode is not { } node) return;
            var goesOn = Advance(node.Value);
            curNode = node.Next;
            if (!goesOn) ieContainer.Remove(node);
        }
    }

    private static bool Advance(IEnumerator steps)
    {
        try
        {
            return steps.MoveNext();
        }
        catch (Exception error)
        {
            Log.Error(error.ToString());
            return false;
        }
    }
}
