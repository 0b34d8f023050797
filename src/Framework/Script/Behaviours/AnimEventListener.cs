using System.Globalization;

namespace Zuz.Script;

/// <summary>Lets scripts be called at moments of the clips that the animator of its object plays.</summary>
public class AnimEventListener : Component
{
    /// <summary>Who is called at one moment.</summary>
    public class AnimEvent(Action callback)
    {
        public string animName = "";
        public string animEventname = "";

        /// <summary>Where it lies in the clip.</summary>
        internal (Clip Clip, ClipEvent Event) Place;

        public event Action? m_voidEvent = callback;

        public void Invoke() => m_voidEvent.Tell();

        public void AddListener(Action callback) => m_voidEvent += callback;

        /// <summary>The one that was added last, if it was more than once.</summary>
        public void RemoveListener(Action callback) => m_voidEvent -= callback;

        public void RemoveAllListeners() => m_voidEvent = null;
    }

    private Dictionary<string, AnimEvent>? eventsMap;

    /// <summary>The listener of an object, which gets one if it has none.</summary>
    public static AnimEventListener? Get(SceneObject? go) => go == null ? null : go!.GetOrAdd<AnimEventListener>();

    /// <summary>False when the animator has no such clip.</summary>
    /// <param name="time">In seconds.</param>
    public bool AddEvent(string animName, float time, Action callback)
    {
        var name = GetAnimEventName(animName, time);
        if (eventsMap is not null && eventsMap.TryGetValue(name, out var known))
        {
            known.AddListener(callback);
            return true;
        }

        return _AddEvent(animName, name, time, new(callback) { animName = animName, animEventname = name });
    }

    public void RemoveEvent(string animName) => Remove(item => item.animName == animName);

    /// <summary>Takes away the moment, and later ones whose time begins with the same digits.</summary>
    public void RemoveEvent(string animName, float time)
    {
        var beginning = GetAnimEventName(animName, time, false);
        Remove(item => item.animEventname.StartsWith(beginning, StringComparison.Ordinal) && item.animName != beginning);
    }

    /// <summary>Clips call it by its name.</summary>
    public void OnAnimEvent(ClipEvent? animEvent)
    {
        if (animEvent is not null && eventsMap is not null && eventsMap.TryGetValue(animEvent.Text, out var item)) item.Invoke();
    }

    public void Print()
    {
        foreach (var name in (eventsMap ?? []).Keys) Log.Info($"eventName:{name}");
    }

    protected override void OnDestroy() => ClearEventsMap();

    /// <summary>Nobody is called any more.</summary>
    protected void ClearEventsMap()
    {
        foreach (var item in (eventsMap ?? []).Values) item.RemoveAllListeners();
    }

    /// <summary>The clip is shared, so the moment belongs to this animator's way of playing it.</summary>
    protected bool _AddEvent(string animName, string animEventName, float time, AnimEvent eventParam)
    {
        var animator = Get<Animator>();
        var clip = animator != null && animator.Controller is var controller && controller != null
            ? controller.Clips.FirstOrDefault(known => known.Name == animName) : null;
        if (clip == null)
        {
            Log.Warn($"not found animation clip #{animName}# on GameObject #{Name}#", this);
            return false;
        }

        eventParam.Place = (clip, new() { Time = time, Method = nameof(OnAnimEvent), Text = animEventName });
        (eventsMap ??= [])[animEventName] = eventParam;
        animator!.AddEvent(eventParam.Place.Clip, eventParam.Place.Event);
        return true;
    }

    /// <summary>Ends with a number of this listener's own.</summary>
    protected string GetAnimEventName(string animName, float time, bool isWhole = true) =>
        string.Create(CultureInfo.InvariantCulture, $"{animName}_{time}") + (isWhole ? $"_{Id}" : "");

    private void Remove(Predicate<AnimEvent> isMeant)
    {
        if (eventsMap is null) return;
        foreach (var (name, item) in eventsMap)
        {
            if (!isMeant(item)) continue;
            item.RemoveAllListeners();
            eventsMap.Remove(name);
            if (Get<Animator>() is { } animator) animator.RemoveEvent(item.Place.Clip, item.Place.Event);
        }
    }
}
