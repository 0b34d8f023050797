namespace Kesh.MiniGameBase;

public delegate void OnEvent(int key, object? param);

/// <summary>Hears events; a script's table can be one.</summary>
public interface IEventSink
{
    void OnExcute(int code, object? context);
}

/// <summary>
/// Tells everybody who has registered for a number that something has happened, in the order of registration. Listeners may come and go
/// meanwhile: new ones still hear of it, removed ones do not.
/// </summary>
public class EventMessager : Singleton<EventMessager>
{
    private readonly Dictionary<int, ListenerWrap> mAllListenerMap = new(50);

    public static bool SendEvent(int key, object? param) => Instance.Send(key, param);

    public static bool RegisterEvent(int key, IEventSink sink) => Instance.Register(key, sink.OnExcute);

    public static void UnRegisterEvent(int key, IEventSink sink) => Instance.UnRegister(key, sink.OnExcute);

    /// <summary>False for one that is registered already.</summary>
    public bool Register(int key, OnEvent fun)
    {
        if (!mAllListenerMap.TryGetValue(key, out var wrap)) mAllListenerMap[key] = wrap = ObjectPool.Acquire<ListenerWrap>();
        if (wrap.Add(fun)) return true;
        Log.Warning("Already Register Same Event:" + key);
        return false;
    }

    public void UnRegister(int key, OnEvent fun)
    {
        if (!mAllListenerMap.TryGetValue(key, out var wrap)) return;
        wrap.Remove(fun);
        if (wrap.IsEmpty()) UnRegister(key);
    }

    public void UnRegister(int key)
    {
        if (!mAllListenerMap.Remove(key, out var wrap)) return;
        wrap.RemoveAll();
        ObjectPool.Release(wrap);
    }

    /// <summary>Whether anybody has registered.</summary>
    public bool Send(int key, object? param)
    {
        if (!mAllListenerMap.TryGetValue(key, out var wrap)) return false;
        wrap.Fire(key, param);
        return true;
    }

    public void OnRecycled() => mAllListenerMap.Clear();

    /// <summary>Those who have registered for one number.</summary>
    public class ListenerWrap : IPoolable
    {
        private Listeners mEventList = new(Changes.AtOnce);

        public bool Add(OnEvent listener)
        {
            if (mEventList.Has(listener)) return false;
            mEventList.Add(listener);
            return true;
        }

        public void Remove(OnEvent listener) => mEventList.Remove(listener);

        public void RemoveAll() => mEventList.Clear();

        public bool IsEmpty() => mEventList.Count == 0;

        public void Fire(int key, object? param)
        {
            foreach (var call in mEventList.As<OnEvent>()) call(key, param);
        }

        void IPoolable.Init() { }

        /// <summary>Someone may still be calling those who were in here; the next ones are somebody else's.</summary>
        void IPoolable.Reset() => mEventList = new(Changes.AtOnce);
    }
}
