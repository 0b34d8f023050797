using System.Collections;

namespace UI;

/// <summary>Arranges its rectangle in each frame.</summary>
public class LayoutRebuildImmediate : Component
{
    public bool bNeedsUpdate = true;

    /// <summary>A routine that arranges a rectangle until it has a width.</summary>
    public IEnumerator UpdateLayout(Rectangle rect)
    {
        do
        {
            Engine.Layouts.Rebuild(rect);
            yield return Wait.EndOfFrame;
        }
        while (rect != null && rect.Width == 0);
        bNeedsUpdate = true;
    }

    protected override void OnUpdate() => Engine.Layouts.Rebuild(Transform);
}
