/*
 * Sets up the canvas and the clown controller after the base scene, and drops pools and controller
 * before the base goes.
 */
using Morvane;

namespace ZaviZaror;

/// <summary>What the whole game lives in.</summary>
public class UniformScene : BaseScene
{
    public override void Init()
    {
        base.Init();
        GI.UIMgr.InitCanvas();
        ClownController.Instance = new ClownController();
    }

    protected override void OnDestroy()
    {
        GI.PoolMgr.DestroyAllPool();
        ClownController.Instance = null;
        base.OnDestroy();
    }
}
