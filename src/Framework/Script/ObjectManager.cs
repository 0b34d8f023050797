namespace Zuz.Script;

/// <summary>When in a frame an object is called.</summary>
public enum TRIGGER_TYPE
{
    TRIGGER_TYPE_NON = 0,
    TRIGGER_TYPE_UPDATE = 0,
    TRIGGER_TYPE_FIXEDUPDATE = 1,
    TRIGGER_TYPE_LATEDUPDATE = 2,
    TRIGGER_TYPE_TYPE_MAX = 3,
}

/// <summary>
/// Calls the scripts' objects. New ones stand at the head of their list at once; those that leave are taken out before
/// the next pass, so no list changes while it is walked.
/// </summary>
public class ObjectManager
{
    private const int Phases = (int)TRIGGER_TYPE.TRIGGER_TYPE_TYPE_MAX;

    public readonly LinkedList<BaseObject> m_Objects = new();
    private readonly LinkedList<BaseObject>[] m_triggerObjects = [new(), new(), new()];
    private readonly List<BaseObject>[] m_triggerObjectsRemove = [[], [], []];

    public ObjectManager() => Instance = this;

    public static ObjectManager? Instance { get; private set; }

    public void RegisterTrigger(TRIGGER_TYPE type, BaseObject obj) => m_triggerObjects[Check(type)].AddFirst(obj);

    public void UnregisterTrigger(TRIGGER_TYPE type, BaseObject obj) => m_triggerObjectsRemove[Check(type)].Add(obj);

    public void Update(float deltaTime) =>
        CallEach(TRIGGER_TYPE.TRIGGER_TYPE_UPDATE, deltaTime, static (obj, delta) => obj.Update(delta));

    public void FixedUpdate(float fixedDeltaTime) =>
        CallEach(TRIGGER_TYPE.TRIGGER_TYPE_FIXEDUPDATE, fixedDeltaTime, static (obj, delta) => obj.FixedUpdate(delta));

    public void LateUpdate() => CallEach(TRIGGER_TYPE.TRIGGER_TYPE_LATEDUPDATE, 0, static (obj, _) => obj.LateUpdate());

    public void Destroy()
    {
        for (var phase = 0; phase < Phases; phase++)
        {
            for (var node = Begin((TRIGGER_TYPE)phase); node is not null; node = node.Next) node.Value.Dispose();
            m_triggerObjects[phase].Clear();
        }

        if (Instance == this) Instance = null;
    }

    /// <summary>For scripts that keep <see cref="m_Objects"/>: they call it, and patch it. Nobody else does.</summary>
    public void OnObjectCreate(BaseObject obj) { }

    /// <inheritdoc cref="OnObjectCreate"/>
    public void OnObjectDestroy(BaseObject obj) { }

    public static int Count() => Instance?.m_Objects.Count ?? 0;

    /// <summary>How many calls a frame makes; an object in two phases counts twice.</summary>
    public static int RunCount() => Instance?.m_triggerObjects.Sum(objects => objects.Count) ?? 0;

    /// <summary>Whoever fails keeps nobody behind him from his turn.</summary>
    private void CallEach(TRIGGER_TYPE type, float delta, Action<BaseObject, float> call)
    {
        for (var node = Begin(type); node is not null; node = node.Next)
        {
            try
            {
                call(node.Value, delta);
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }

    private LinkedListNode<BaseObject>? Begin(TRIGGER_TYPE type)
    {
        var objects = m_triggerObjects[(int)type];
        var leaving = m_triggerObjectsRemove[(int)type];
        foreach (var obj in leaving) objects.Remove(obj);
        leaving.Clear();
        return objects.First;
    }

    private static int Check(TRIGGER_TYPE type) =>
        (int)type is >= 0 and < Phases ? (int)type : throw new ArgumentOutOfRangeException(nameof(type));
}
