/*
 * Notes the routines, event handlers, timers and tweens started for one owner, so that Undo can
 * end them together. Routines and events go to whichever scene is current at the call, so starting
 * them needs one, while Undo manages without. Finished routines and tweens and destroyed timers
 * are dropped whenever another of their kind is added.
 */
using System.Collections;
using ITimer = ZaviZaror.ITimer;

namespace Morvane;

/// <summary>What somebody has set going in the scene, so that it can end with him.</summary>
public sealed class Doings
{
    private readonly List<Routine> routines = [];
    private readonly List<(Type Type, Action<BaseEvent> Handler)> events = [];
    private readonly List<ITimer> timers = [];
    private readonly List<Tween> tweens = [];
    private bool isUndone;

    private static IBaseScene? Scene => SceneController.Instance.CurScene;

    public Routine StartRoutine(IEnumerator routine)
    {
        routines.RemoveAll(static one => one.IsDone);
        // What counts is whether the flag changes during the start. A routine started while Undo
        // is already running is therefore listed, and the loop there still reaches it.
        var wasUndone = isUndone;
        var started = Scene!.StartRoutine(routine);
        // Before its first wait it may end whoever started it.
        if (isUndone == wasUndone) routines.Add(started);
        else started.Stop();
        return started;
    }

    public void AddEvent(Type type, Action<BaseEvent> handler)
    {
        Scene!.AddEvent(type, handler);
        events.Add((type, handler));
    }

    public void RemoveEvent(Type type, Action<BaseEvent> handler)
    {
        Scene!.RemoveEvent(type, handler);
        events.Remove((type, handler));
    }

    public ITimer Add(ITimer timer)
    {
        timers.RemoveAll(static one => one is Timer { IsDestroyed: true });
        timers.Add(timer);
        return timer;
    }

    public void Add(Tween? tween)
    {
        tweens.RemoveAll(static one => one.IsDone);
        if (tween is not null) tweens.Add(tween);
    }

    public void Undo()
    {
        isUndone = true;
        // Their ends may start others.
        while (routines.Count > 0)
        {
            // Taken off the list before it is stopped, because stopping may change the list or
            // call Undo again, and this one must not be met twice.
            var first = routines[0];
            routines.RemoveAt(0);
            first.Stop();
        }

        foreach (var (type, handler) in events) Scene?.RemoveEvent(type, handler);
        foreach (var timer in timers) timer.Kill();
        foreach (var tween in tweens) tween.Kill();
        events.Clear();
        timers.Clear();
        tweens.Clear();
    }
}
