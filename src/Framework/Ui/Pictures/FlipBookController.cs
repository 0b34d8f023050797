namespace Zuz.UI;

/// <summary>
/// A book whose pages turn again and again: a page that moves lies over one that does not. Asked to stop, it turns a few more, lies still
/// and tells. An animation of the moving page calls <see cref="OnFlip"/> or <see cref="OnFlipLast"/> at the end of each turn.
/// </summary>
public class FlipBookController : Component
{
    public enum FlippingState
    {
        Flipping,
        WaitForLast,
        Lastpage,
    }

    public delegate void FlipBookEventHandler();

    /// <summary>Kept for scripts.</summary>
    public Material? cover_material;

    /// <summary>In order; at least two.</summary>
    public List<Material> page_material = [];

    /// <summary>The page that turns.</summary>
    public Renderer? mesh;

    /// <summary>The page below.</summary>
    public Renderer? di_mesh;

    /// <summary>How many turns it still makes when asked to stop.</summary>
    public int minLoop;

    /// <summary>What lies below.</summary>
    public int di_index;
    public int loopCount;

    /// <summary>Only seen while pages turn.</summary>
    public Image? image;

    /// <summary>Called once.</summary>
    public FlipBookEventHandler? onFlipEnd;
    public FlippingState state;

    public void Stop(FlipBookEventHandler? handler) => (onFlipEnd, state) = (handler, FlippingState.WaitForLast);

    public void FlipToNext()
    {
        if (page_material.Count == 0) return;
        Show(mesh, di_index);
        di_index = (di_index + 1) % page_material.Count;
        Show(di_mesh, di_index);
    }

    public void OnFlip()
    {
        FlipToNext();
        if (state == FlippingState.Lastpage) End();
    }

    public void OnFlipLast()
    {
        if (state == FlippingState.Lastpage)
        {
            End();
        }
        else if (state == FlippingState.Flipping || loopCount < minLoop)
        {
            if (state == FlippingState.WaitForLast) loopCount++;
            FlipToNext();
        }
        else
        {
            Show(mesh, di_index);
            SetBelowActive(false);
            End();
        }
    }

    public void CallBack()
    {
        var handler = onFlipEnd;
        onFlipEnd = null;
        handler?.Invoke();
    }

    protected override void OnEnable()
    {
        state = FlippingState.Flipping;
        loopCount = 0;
        di_index = 1;
        SetBelowActive(true);
        Show(mesh, 0);
        Show(di_mesh, 1);
    }

    /// <summary>Not in the middle of the animation that called.</summary>
    private void End()
    {
        CallLater(nameof(CallBack), 0);
        state = FlippingState.Flipping;
    }

    private void Show(Renderer? page, int index)
    {
        if (page != null && index < page_material.Count) page.Material = page_material[index];
    }

    private void SetBelowActive(bool isActive)
    {
        if (di_mesh != null) di_mesh.Object.SetActive(isActive);
        if (image != null) image.Object.SetActive(isActive);
    }
}
