namespace CustomMaterialProperty;

/// <summary>A number for a shader, kept by name.</summary>
[Stored]
public class FloatValue
{
    public string propertyName = "";
    public float value;

    /// <summary>For the loader.</summary>
    public FloatValue() { }

    public FloatValue(string propertyName, float value) => (this.propertyName, this.value) = (propertyName, value);

    public void SetValue(Material material) => SetValue(material.Values);

    /// <summary>For one renderer alone, see <see cref="Renderer.Values"/>.</summary>
    public void SetValue(ValueSet propertyBlock) => propertyBlock.Set(propertyName, value);
}
