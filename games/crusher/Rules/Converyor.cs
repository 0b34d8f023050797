namespace ZevireVirevav;

/// <summary>The surface of a belt: its picture runs.</summary>
public sealed class Converyor : Component
{
    /// <summary>Lengths of the picture a second.</summary>
    public float uvSpeed = 0.2f;

    private Material? mat;
    private float offest;

    protected override void OnStart() => mat = Get<MeshRenderer>()?.OwnMaterial();

    protected override void OnUpdate()
    {
        offest += uvSpeed * Clock.Delta;
        if (mat != null) mat.Values.Set("_MainTex_ST", new Vector4(1, 1, 0, offest));
    }
}
