namespace Kesh.MiniGameBase;

/// <summary>Gives several renderers another material of its list.</summary>
public class MaterialSwitcher : Component
{
    public List<Renderer> renderers = [];
    public List<Material> materials = [];

    private NamedAssets<Material>? materialDic;

    private NamedAssets<Material> Names => materialDic ??= new(materials, "Sprite");

    public void SwitchByIndex(int index) => Show(Names.At(index));

    public void SwitchByName(string name) => Show(Names.Named(name));

    public void SwitchAllRender(Material material)
    {
        foreach (var renderer in renderers)
            if (renderer != null) renderer.Material = material;
    }

    private void Show(Material? material)
    {
        if (material != null) SwitchAllRender(material);
    }
}
