namespace Zuz.Render;

/// <summary>
/// Gives a text in the world an outline: four copies behind it, on child objects whose names begin with <see cref="PREFIX"/>.
/// </summary>
public class OutlineTextMeshWrapper : Component
{
    public const int TIMES = 4;
    public const string PREFIX = "@@@@@@";
    private const float Behind = 0.001f;

    /// <summary>First the text itself.</summary>
    public List<TextRenderer> m_AllTextMesh = [];
    public Color m_OutlineColor = Color.Black;

    /// <summary>How far the copies are shifted.</summary>
    public float m_ChildOffset = 0.01f;

    public string text
    {
        get => Texts is [var own, ..] ? own.Text : "";
        set => Texts.ForEach(mesh => mesh.Text = value);
    }

    /// <summary>Of the text, not of its outline.</summary>
    public Color color
    {
        get => Texts is [var own, ..] ? own.Color : default;
        set
        {
            if (Texts is [var own, ..]) own.Color = value;
        }
    }

    public Color outlineColor
    {
        set
        {
            m_OutlineColor = value;
            ShowOutline();
        }
    }

    /// <summary>Scripts also read and fill what has not been seen yet.</summary>
    private List<TextRenderer> Texts
    {
        get
        {
            if (m_AllTextMesh.Count == 0) ReaddMesh(Object.GetAllBelow<TextRenderer>(true));
            return m_AllTextMesh;
        }
    }

    public void SetTransformOffset(Transform transform, int index) => transform.LocalPosition =
        new((index & 1) != 0 ? m_ChildOffset : -m_ChildOffset, (index & 2) != 0 ? m_ChildOffset : -m_ChildOffset, Behind);

    /// <summary>Takes the copies out of these texts, the first of which is the object's own.</summary>
    public void ReaddMesh(TextRenderer[] meshSet)
    {
        m_AllTextMesh.Clear();
        if (Object.Get<TextRenderer>() is not { } own) return;
        m_AllTextMesh.Add(own);
        foreach (var mesh in meshSet)
        {
            if (mesh == own) continue;
            mesh.Order = own.Order - 1;
            if (mesh.Name.StartsWith(PREFIX, StringComparison.Ordinal)) m_AllTextMesh.Add(mesh);
        }
    }

    protected override void OnCreate() => _ = Texts;

    /// <summary>For patches.</summary>
    protected override void OnDestroy() { }

    protected override void OnAuthored() => ShowOutline();

    private void ShowOutline()
    {
        for (var i = 1; i < Texts.Count; i++)
        {
            SetTransformOffset(Texts[i].Transform, i - 1);
            Texts[i].Color = m_OutlineColor;
        }
    }
}
