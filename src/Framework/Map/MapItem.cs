using Zuz.Base;

namespace Zuz.Game;

/// <summary>Something on a map that can be touched and marked.</summary>
public abstract class MapItem : Component
{
    public Transform? m_ScaleTransform;

    /// <summary>A marker from the object pool, which gets it back when this is switched off.</summary>
    [NotStored]
    public Transform? m_Selected;

    [NotStored]
    public SpriteRenderer? m_Renderer;

    [NotStored]
    public Vector3 m_LocalScale = Vector3.One;

    public void SetColor(Color c)
    {
        if (m_Renderer != null) m_Renderer.Color = c;
    }

    protected override void OnCreate()
    {
        m_Selected = null;
        if (m_ScaleTransform == null) return;
        m_Renderer = m_ScaleTransform.Object.Get<SpriteRenderer>();
        m_LocalScale = m_ScaleTransform.LocalScale;
    }

    protected override void OnDisable()
    {
        if (m_Selected != null) GameObjectPool.Release(m_Selected.Object);
        m_Selected = null;
    }
}

/// <summary>A cell of a map.</summary>
public class MapGrid : MapItem
{
    private const int AutomaticEvents = 10;

    /// <summary>Nobody walks onto the cell when it has one.</summary>
    public int eventSid;

    /// <summary>Whoever comes here stays when there is one.</summary>
    public int[] autoEventSid = new int[AutomaticEvents];

    public int eventID;
    public int isWall;

    /// <summary>Takes the cell and its event.</summary>
    [NotStored]
    public Action<Transform, int>? onTouchItem;

    public int ESid
    {
        get => eventSid;
        set => eventSid = value;
    }

    public int[] AutoSid
    {
        get => autoEventSid;
        set => autoEventSid = value;
    }

    public int eID
    {
        get => eventID;
        set => eventID = value;
    }

    public int IsWall
    {
        get => isWall;
        set => isWall = value;
    }

    public void OnTouched() => onTouchItem?.Invoke(Transform, eventSid);

    protected override void OnCreate()
    {
        m_ScaleTransform = Transform;
        base.OnCreate();
    }
}

/// <summary>The way into a level.</summary>
public class HookLevel : MapItem
{
    public int mLevel;

    [NotStored]
    public Action<int>? onTouchLevel;

    public int level
    {
        get => mLevel;
        set => mLevel = value;
    }

    public void OnTouched() => onTouchLevel?.Invoke(mLevel);
}
