namespace Engine;

/// <summary>Knows the cameras and renderers of a world, and lists in order what each camera sees.</summary>
public sealed class DrawingSystem : WorldSystem
{
    private readonly List<Renderer> renderers = [];
    private readonly List<Camera> cameras = [];

    /// <summary>From below: layers that content names.</summary>
    public List<string> SortingLayers { get; } = ["Default", "Hud", "Dim", "HeroLayer1", "HudLayer1", "Jumpout"];

    /// <summary>By depth.</summary>
    public IReadOnlyList<Camera> Cameras => cameras;

    public Camera? MainCamera => cameras.Find(camera => camera.IsMain);

    internal void Add(Renderer renderer) => renderers.Add(renderer);

    internal void Remove(Renderer renderer) => renderers.Remove(renderer);

    internal void Add(Camera camera) => cameras.Add(camera);

    internal void Remove(Camera camera) => cameras.Remove(camera);

    /// <summary>Lists what a camera sees.</summary>
    public void List(Camera camera, Painter painter)
    {
        using var _ = World.Use();
        painter.Start(camera);
        foreach (var renderer in renderers)
            if ((camera.LayerMask & 1 << renderer.Object.Layer) != 0) painter.Ask(renderer);
    }
}

public sealed partial class World
{
    private DrawingSystem? drawing;

    public DrawingSystem Drawing => drawing ??= System<DrawingSystem>();

    /// <summary>The first enabled main camera.</summary>
    public Camera? MainCamera => Drawing.MainCamera;
}
