using Quib;

namespace DiviveZeri.lib_Ordwin;

/// <summary>Tells the game which cameras it has.</summary>
public sealed class CameraMgr : QuibMonoSingleton<CameraMgr>
{
    public Camera? mainCam;
    public Camera? uiCam;

    /// <summary>Where the main camera was in the beginning.</summary>
    public Vector3 initPos;

    /// <summary>For the scripts.</summary>
    public Vector3 targetPos;

    protected override void OnCreate()
    {
        Root.mainCam = mainCam;
        Root.uiCam = uiCam;
        initPos = targetPos = mainCam!.Transform.Position;
    }
}
