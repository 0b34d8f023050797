namespace Zuz.Script;

/// <summary>Keeps interface elements over things in the world, frame by frame.</summary>
public class PosASyn : Component
{
    public static PosASyn? instance;

    private static int lastId;

    [NotStored]
    public List<Entry> updates = [];

    public int SyncPosUI(Transform go, Camera goCam, Canvas? cv, Transform tT) => SyncPosUI(go, goCam, cv, tT, default);

    /// <returns>A number with which the element can be set free.</returns>
    public int SyncPosUI(Transform go, Camera goCam, Canvas? cv, Transform tT, Vector2 offset)
    {
        updates.Add(new(++lastId, go, goCam, cv, tT, offset));
        return lastId;
    }

    public void RemoveId(int id) => updates.RemoveAll(entry => entry.Id == id);

    protected override void OnCreate()
    {
        if (instance != null) Log.Warn($"More than one PosAsyn:{Name}:{instance.Name}");
        else instance = this;
    }

    protected override void OnLateUpdate()
    {
        for (var i = updates.Count - 1; i >= 0; i--)
        {
            var entry = updates[i];
            if (!Utility.SyncPosUI(entry.go, entry.goCam, entry.cv, entry.tT, entry.offset)) updates.Remove(entry);
        }
    }

    /// <summary>What one element follows.</summary>
    public sealed record Entry(int Id, Transform go, Camera goCam, Canvas? cv, Transform tT, Vector2 offset);
}
