using System.Collections;

namespace Quib;

/// <summary>What a game shows beside its level. Derive it for a game, as <c>UIMgr</c>.</summary>
public abstract class QuibInterface : QuibMonoSingleton
{
    public Canvas? worldCanvas;
    public Canvas? worldCanvasOverlay;
    public Canvas? screenCanvas;
    public Canvas? overlayCanvas;

    /// <summary>Whether a canvas is seen through the camera of the interface, if there is one.</summary>
    protected virtual bool UsesUiCamera(Canvas canvas) => false;

    /// <summary>The level is there; play waits for the end of this.</summary>
    public virtual IEnumerator OnGameLoaded() { yield return null; }

    /// <summary>The level begins anew; that waits for the end of this.</summary>
    public virtual IEnumerator OnGameRun() { yield return null; }

    public virtual void OnGameEndRun(bool isWin) { }

    protected override void OnStart() => Root.WhenReady(() =>
    {
        foreach (var canvas in (Canvas?[])[worldCanvas, worldCanvasOverlay, screenCanvas, overlayCanvas])
            if (canvas != null) canvas.Camera = UsesUiCamera(canvas) && Root.uiCam != null ? Root.uiCam : Root.mainCam;
    });
}
