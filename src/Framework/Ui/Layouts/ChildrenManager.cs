namespace Zuz.Script;

/// <summary>Keeps things in pages, and hides what holds them while there is no choice.</summary>
public class ChildrenManager : Component
{
    /// <summary>What is hidden while it holds less than two.</summary>
    public Transform? parentTrans;
    public bool autoHide;
    public int PageItemCount = 9;

    /// <summary>A copy has those of its own.</summary>
    public List<Transform> m_ChildrenList = [];

    public void Add(SceneObject child)
    {
        child.Transform.SetParent(Transform, keepPose: false);
        m_ChildrenList.Add(child.Transform);
        Show();
    }

    public void Remove(SceneObject child)
    {
        child.Transform.SetParent(null);
        m_ChildrenList.Remove(child.Transform);
        Hide();
    }

    /// <summary>They stay where they are.</summary>
    public void Clear()
    {
        m_ChildrenList.Clear();
        Hide();
    }

    public void Show()
    {
        if (parentTrans != null && autoHide && m_ChildrenList.Count > 1) parentTrans.Object.SetActive(true);
    }

    public void Hide()
    {
        if (parentTrans != null && autoHide && m_ChildrenList.Count <= 1) parentTrans.Object.SetActive(false);
    }

    /// <param name="page">From 1 on.</param>
    public void ShowPage(int page)
    {
        for (var i = 0; i < m_ChildrenList.Count; i++) m_ChildrenList[i].Object.SetActive(i / PageItemCount + 1 == page);
    }

    protected override void OnCreate() => Hide();
}
