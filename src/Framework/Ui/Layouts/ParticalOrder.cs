namespace Zuz.UI;

/// <summary>Moves all that is drawn below it in front of other things.</summary>
public class ParticalOrder : Component
{
    public int order;

    /// <summary>Each keeps its own order on top of that.</summary>
    public bool useIncrement;

    /// <summary>What they had at first.</summary>
    public int[] m_originalOrder = [];

    public void SetOrder(int nOrder)
    {
        order = nOrder;
        ApplyOrder();
    }

    /// <summary>Seen with the next <see cref="ApplyOrder"/>.</summary>
    public void SetUseIncrement(bool bValue) => useIncrement = bValue;

    public void ApplyOrder()
    {
        var renderers = Object.GetAllBelow<Renderer>();
        if (m_originalOrder.Length == 0) m_originalOrder = [.. renderers.Select(renderer => renderer.Order)];
        for (var i = 0; i < renderers.Length; i++)
            renderers[i].Order = useIncrement && i < m_originalOrder.Length ? order + m_originalOrder[i] : order;
    }

    protected override void OnAuthored() => ApplyOrder();
}
