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

    public class ListenerWrap : IPoolable
    {
        private static long lastNumber;

        private LinkedList<(long Number, OnEvent Call)>? mEventList;
        private int life;

        public bool Add(OnEvent listener)
        {
            mEventList ??= ObjectPool.AcquireLinkedList<(long, OnEvent)>();
            if (Find(listener) is not null) return false;
            mEventList.AddLast((++lastNumber, listener));
            return true;
        }

        public void Remove(OnEvent listener)
        {
            if (Find(listener) is { } node) mEventList!.Remove(node);
        }

        public void RemoveAll() => mEventList?.Clear();

        public bool IsEmpty() => mEventList is null or { Count: 0 };

        public bool Fire(int key, object? param)
        {
            if (mEventList is not { } list) return false;
            var (node, startedIn) = (list.First, life);
            while (node is not null)
            {
                var number = node.Value.Number;
                node.Value.Call(key, param);
                // Once all have left, what is in here belongs to somebody else.
                if (life != startedIn) break;
                node = node.List is null ? After(list, number) : node.Next;
            }

            return true;
        }

        void IPoolable.Init() => mEventList?.Clear();

        void IPoolable.Reset()
        {
            if (mEventList is { } list) ObjectPool.Release(list);
            mEventList = null;
            life++;
        }

        private static LinkedListNode<(long Number, OnEvent Call)>? After(LinkedList<(long Number, OnEvent Call)> list, long number)
        {
            var node = list.First;
            while (node is not null && node.Value.Number <= number) node = node.Next;
            return node;
        }

        private LinkedListNode<(long Number, OnEvent Call)>? Find(OnEvent listener)
        {
            for (var node = mEventList?.First; node is not null; node = node.Next)
                if (node.Value.Call == listener) return node;
            return null;
        }
    }
}
