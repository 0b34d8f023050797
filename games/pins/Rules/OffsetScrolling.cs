namespace DiviveZeri.JaroPinPuzzle;

/// <summary>Lets the picture of its renderer run sideways, round and round.</summary>
public sealed class OffsetScrolling : Component
{
    private Material? own;

    /// <summary>Widths of the picture a second.</summary>
    public float scrollSpeed = 0.25f;

    public Renderer? renderer;

    /// <summary>How much of the picture has run past, from 0 to 1.</summary>
    public float Offset => scrollSpeed * Clock.Time - MathF.Floor(scrollSpeed * Clock.Time);

    protected override void OnStart()
    {
        if (renderer == null) renderer = Get<Renderer>();
        if (renderer != null) own = renderer.OwnMaterial();
    }

    protected override void OnUpdate()
    {
        if (own == null) return;
        var shown = own.Values.Get("_MainTex_ST", new(1, 1, 0, 0));
        own.Values.Set("_MainTex_ST", shown with { Z = Offset, W = 0 });
    }
}
