namespace Zuz.Render;

/// <summary>Lets shaders be compiled before they are needed, so that nothing stutters later.</summary>
public class ShaderCollectionWarmUp : Component
{
    /// <summary>The one that started last.</summary>
    public static ShaderCollectionWarmUp? instance;

    /// <summary>Each material stands for a shader with its keywords.</summary>
    public Material[] m_ShaderVariantCollections = [];

    /// <summary>Kept for layouts.</summary>
    public string[] m_ExtraShaderNames = [];

    /// <summary>Materials whose shaders can be asked for by name.</summary>
    public List<Material> m_Shaders = [];

    /// <summary>The shader of a name, to make materials with.</summary>
    public static string? Find(string shader)
    {
        if (instance != null && instance.m_Shaders.Find(known => known != null && known.Shader == shader) is { } found) return found.Shader;
        return string.IsNullOrEmpty(shader) ? null : shader;
    }

    public void Warmup(Action? callback)
    {
        foreach (var variant in m_ShaderVariantCollections) World.Drawing.Prepare(variant);
        callback?.Invoke();
    }

    protected override void OnStart()
    {
        instance = this;
        Warmup(null);
    }
}
