namespace UI.UiExtend;

/// <summary>Names parts of a template, so that scripts find them wherever they hang.</summary>
public class ScrollRectItem : Component
{
    /// <summary>Each names the entry of <see cref="monos"/> at the same place.</summary>
    public List<string> names = [];

    public Rectangle? rectTransform;

    // For whoever fills the item.
    public EngineObject[] refers = [];

    /// <summary>Hears what the item delivers, as long as it lives.</summary>
    public Action<string, ScrollRectItem>? InvokeFunc;
    public EngineObject[]? monos;
    public object? data;
    public float fdata;

    public int Length => monos?.Length ?? 0;

    /// <summary>Nothing if there is no such part: a script may fill several kinds of items.</summary>
    public EngineObject? Get(string n) => Get(names.IndexOf(n) + 1);

    /// <param name="index">From 1 on.</param>
    public EngineObject? Get(int index) => index >= 1 && index <= Length ? monos![index - 1] : null;

    public void Deliver(string eName) => InvokeFunc?.Invoke(eName, this);

    protected override void OnStart()
    {
        if (rectTransform == null) rectTransform = Transform as Rectangle;
    }

    protected override void OnDestroy() => InvokeFunc = null;
}
