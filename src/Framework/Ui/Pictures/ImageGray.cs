namespace Zuz.UI;

/// <summary>Takes the colour out of a picture or a thing, and gives it back.</summary>
public class ImageGray : Component
{
    public Material? grayMaterial;

    /// <summary>For things; pictures go back to their usual one.</summary>
    public Material? normalMaterial;

    public void SetEnable(bool enable)
    {
        if (Object.Get<Image>() is var image && image != null) image.Material = enable ? grayMaterial : null;
    }

    /// <summary>False when there is no mesh on the object, as in the next two.</summary>
    public bool SetMeshGrayEnable(bool enable) => Paint(Object.Get<MeshRenderer>(), enable);

    public bool SetSkinnedMeshGrayEnable(bool enable) => Paint(Object.Get<MeshRenderer>(), enable);

    public bool SetRendererGrayEnable(bool enable) => Paint(Object.Get<Renderer>(), enable);

    public void SetSpriteGrayEnable(bool enable) => SetRendererGrayEnable(enable);

    private bool Paint(Renderer? renderer, bool isGray)
    {
        if (renderer == null) return false;
        renderer.Material = isGray ? grayMaterial : normalMaterial;
        return true;
    }
}
