namespace Engine;

public enum PictureStage
{
    /// <summary>Nothing to do now, which costs nothing.</summary>
    None,

    /// <summary>Once all solid things are drawn.</summary>
    Solids,

    /// <summary>Once everything is drawn.</summary>
    All,
}

/// <summary>
/// Changes the picture of the camera on its object in several steps. Where one material is enough, <see cref="Camera.Effects"/> is simpler.
/// </summary>
public interface IPictureHook
{
    PictureStage PictureStage { get; }

    /// <summary>
    /// Each step is a <see cref="DrawingSystem.Copy"/>, done at once. If nothing is copied into the last picture, all stays as it was.
    /// </summary>
    void OnPicture(RenderTexture source, RenderTexture destination);
}

/// <summary>What shaders can learn about a view beside its colours.</summary>
[Flags]
public enum DepthMode
{
    None = 0,

    /// <summary>How far everything is, as "cameraDepth".</summary>
    Depth = 1,

    /// <summary>Follows from the depth.</summary>
    Normals = 2,
    Motion = 4,
}
