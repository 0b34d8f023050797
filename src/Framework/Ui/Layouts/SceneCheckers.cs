namespace Zuz.UI;

/// <summary>Lets a plain camera draw while the scene has none, from the first change of scenes on.</summary>
public class BackGroundCameraChecker : Component
{
    public Camera? m_SolidCamera;

    /// <summary>The plain camera is on.</summary>
    [NotStored]
    public bool m_SolidCameraAcitve;

    [NotStored]
    public Camera? m_MainCamera;

    [NotStored]
    public bool m_bStart;

    protected override void OnStart()
    {
        m_SolidCameraAcitve = true;
        if (m_SolidCamera != null) m_SolidCamera.IsMain = false;
        World.Scenes.Changed += Begin;
    }

    protected override void OnUpdate()
    {
        if (!m_bStart) return;
        // Another one may have taken its place.
        if (m_MainCamera == null || !m_MainCamera.Object.IsActive) m_MainCamera = World.MainCamera;
        var isNeeded = m_MainCamera == null || !m_MainCamera.Object.IsActive;
        if (isNeeded == m_SolidCameraAcitve) return;
        m_SolidCameraAcitve = isNeeded;
        if (m_SolidCamera != null) m_SolidCamera.Object.SetActive(isNeeded);
    }

    protected override void OnDestroy() => World.Scenes.Changed -= Begin;

    private void Begin(Scene? before, Scene now)
    {
        m_bStart = true;
        World.Scenes.Changed -= Begin;
    }
}

/// <summary>Tells when more children are active than a certain number, and when no longer.</summary>
public class ChildCountChecker : Component
{
    [Stored]
    public class HasExtraChild : EventList<bool>;

    public HasExtraChild m_OnHasExtraChild = new();

    /// <summary>As many as there were when it last told something.</summary>
    [NotStored]
    public int m_PreChildCount;
    public int m_ChildCheckCount = 1;

    /// <summary>Counts no farther than it must.</summary>
    public int GetActiveChildCount()
    {
        var count = 0;
        foreach (var child in Transform)
            if (child.Object.IsSelfActive && ++count > m_ChildCheckCount) break;
        return count;
    }

    protected override void OnStart() => m_PreChildCount = Transform.ChildCount;

    protected override void OnLateUpdate()
    {
        var count = GetActiveChildCount();
        var hasExtra = count > m_ChildCheckCount;
        if (hasExtra == m_PreChildCount > m_ChildCheckCount) return;
        m_PreChildCount = count;
        m_OnHasExtraChild.Raise(hasExtra);
    }
}

/// <summary>Switches a camera that draws things into the interface.</summary>
public class CanvasWithMeshChecker : Component
{
    public SceneObject? m_UICameraGameObject;

    public void OnHasExtraChild(bool hasChild)
    {
        if (m_UICameraGameObject != null) m_UICameraGameObject.SetActive(hasChild);
    }
}
