/*
 * Puts one material on each renderer of the list that is not null; a lookup by index or name that
 * yields none leaves the renderers as they are.
 */
namespace Kesh.MiniGameBase;

/// <summary>Gives several renderers another material of its list.</summary>
public class MaterialSwitcher : Component
{
    public List<Renderer> renderers = [];
    public List<Material> materials = [];

    public void SwitchByIndex(int index) => Show(materials.At(index));

    public void SwitchByName(string name) => Show(materials.Named(name, "Sprite"));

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
