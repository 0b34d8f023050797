namespace Kesh.MiniGameBase;

/// <summary>A message with a number; derive classes for what it tells.</summary>
public class MsgBody : IPoolable
{
    /// <summary>Knows the pool that it came from.</summary>
    private Action<MsgBody>? release;

    public virtual int EventID { get; set; }
    public bool Processed { get; set; }
    public bool ReuseAble { get; set; }

    public static T Allocate<T>(Enum eventId) where T : MsgBody, new()
    {
        var body = ObjectPool.Acquire<T>();
        body.release = static used => ObjectPool.Release((T)used);
        body.EventID = Convert.ToInt32(eventId);
        body.ReuseAble = true;
        return body;
    }

    public virtual void Recycle() => release?.Invoke(this);

    public virtual void Init() => Processed = false;

    public virtual void Reset() => Processed = false;
}
