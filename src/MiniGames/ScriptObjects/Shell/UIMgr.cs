using Quib;

namespace DiviveZeri.lib_Ordwin;

/// <summary>Shows the canvases of the game through its main camera.</summary>
public sealed class UIMgr : QuibInterface
{
    public Rectangle? worldCanvasUI3DParent;
    public Rectangle? screenCanvasParent;
}
