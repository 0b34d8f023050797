namespace Engine;

/// <summary>Knows the cameras and renderers of a world, and lists in order what each camera sees.</summary>
public sealed class DrawingSystem : WorldSystem
{
    /// <summary>Enough for several effects at once. Windows that are being resized ask for other sizes in each frame.</summary>
    private const int MostSpare = 32;

    /// <summary>1130 times a whole turn, to the thousandth.</summary>
    private const double Round = 7100;

    private readonly MemberList<Renderer> renderers = new();
    private readonly List<Renderer> overlays = [];
    private readonly List<Camera> cameras = [];
    private readonly List<Camera> byDepth = [];
    private readonly List<RenderTexture> spare = [];
    private bool areOverlaysKnown;

    /// <summary>Light, sky and fog.</summary>
    public Surroundings Surroundings { get; set => field = value ?? new(); } = new();

    /// <summary>It fills the screen, so that worlds below it need not be drawn.</summary>
    public bool HidesOthers { get; set; }

    /// <summary>It is still being put together: nobody shall see half of it.</summary>
    public bool IsHidden { get; set; }

    /// <summary>From below: layers that content names.</summary>
    public List<string> SortingLayers { get; } = ["Default", "Hud", "Dim", "HeroLayer1", "HudLayer1", "Jumpout"];

    /// <summary>
    /// Seconds for shaders, which begin anew every two hours: after days floats count in steps that one sees. Sines of whole multiples go on
    /// there as if nothing had happened, and so does what moves by hundredths in a second.
    /// </summary>
    public float Time => (float)(World.Clock.Seconds % Round);

    /// <summary>For all shaders, where neither a renderer nor its material says otherwise.</summary>
    public ValueSet Values { get; } = new();

    /// <summary>By depth; those of the same depth as they came.</summary>
    public IReadOnlyList<Camera> Cameras
    {
        get
        {
            for (var i = 1; i < byDepth.Count; i++)
            {
                var camera = byDepth[i];
                var place = i;
                for (; place > 0 && byDepth[place - 1].Depth > camera.Depth; place--) byDepth[place] = byDepth[place - 1];
                byDepth[place] = camera;
            }

            return byDepth;
        }
    }

    /// <summary>Cameras that are off and still owe one picture; whoever draws them clears the list.</summary>
    public List<Camera> Ordered { get; } = [];

    /// <summary>Pictures to be copied through a material before the cameras draw; whoever does it clears the list.</summary>
    public List<(Texture From, RenderTexture To, Material Through)> Copies { get; } = [];

    /// <summary>While a picture is being changed, whoever draws it copies at once.</summary>
    public Action<Texture, RenderTexture, Material>? Copier { get; set; }

    /// <summary>Fills a texture with another one as a material shows it: blurred, masked, tinted.</summary>
    public void Copy(Texture from, RenderTexture to, Material through)
    {
        if (Copier is { } now) now(from, to, through);
        else Copies.Add((from, to, through));
    }

    /// <summary>A camera is about to show what it sees.</summary>
    public event Action<Camera>? CameraBegins;

    /// <summary>It is known what the camera shows.</summary>
    public event Action<Camera>? CameraEnds;

    /// <summary>Materials whose shaders are to be compiled ahead of need; whoever does it clears the list.</summary>
    public List<Material> Awaited { get; } = [];

    /// <summary>Compiles the shader of a material before it is first seen. Content may name one that did not come.</summary>
    public void Prepare(Material? material)
    {
        if (material != null) Awaited.Add(material);
    }

    /// <summary>A texture to draw into for a moment; those given back are used again.</summary>
    public RenderTexture Borrow(int width, int height)
    {
        var place = spare.Count - 1;
        while (place >= 0 && (spare[place] == null || spare[place].Width != width || spare[place].Height != height)) place--;
        if (place < 0) return new(width, height);
        var found = spare[place];
        spare.RemoveAt(place);
        return found;
    }

    public void GiveBack(RenderTexture? texture)
    {
        if (texture == null || spare.Contains(texture)) return;
        if (spare.Count == MostSpare)
        {
            spare[0].LeaveCard();
            spare.RemoveAt(0);
        }

        spare.Add(texture);
    }

    public Camera? MainCamera => cameras.Find(camera => camera.IsMain);

    protected override void OnJoin() => World.LayerChanged += static place =>
    {
        foreach (var part in place.Components)
            if (part is Renderer renderer) renderer.LayerBit = 1 << place.Layer;
    };

    internal void Add(Renderer renderer)
    {
        renderers.Add(renderer);
        areOverlaysKnown = false;
    }

    internal void Remove(Renderer renderer)
    {
        renderers.Remove(renderer);
        areOverlaysKnown = false;
    }

    internal void Add(Camera camera)
    {
        cameras.Add(camera);
        byDepth.Add(camera);
    }

    internal void OrderPicture(Camera camera)
    {
        if (!Ordered.Contains(camera)) Ordered.Add(camera);
    }

    internal void Remove(Camera camera)
    {
        cameras.Remove(camera);
        byDepth.Remove(camera);
    }

    /// <summary>Lists what a camera sees.</summary>
    [NotForScripts]
    public void List(Camera camera, Painter painter)
    {
        using var _ = World.Use();
        CameraBegins.Tell(camera);
        painter.Start(camera);
        overlays.Clear();
        renderers.BeginWalk();
        Ask(painter, camera.LayerMask);
        areOverlaysKnown = true;
        painter.Finish();
        CameraEnds.Tell(camera);
    }

    /// <summary>
    /// Lists what lies over the pictures of all cameras. Its space is the screen: x to the right, y up, from the lower left.
    /// </summary>
    [NotForScripts]
    public void ListOverlay(Painter painter)
    {
        using var _ = World.Use();
        if (!areOverlaysKnown) FindOverlays();
        areOverlaysKnown = false;
        painter.Start(null);
        foreach (var renderer in overlays)
        {
            try
            {
                painter.Ask(renderer);
            }
            catch (Exception error)
            {
                Log.Exception(error, renderer);
            }
        }

        painter.Finish();
    }

    /// <summary>In the same frame cameras were asked already, and found on their way what is not for them.</summary>
    private void FindOverlays()
    {
        overlays.Clear();
        renderers.BeginWalk();
        for (var i = 0; i < renderers.Count; i++)
            if (renderers[i] is { IsOverlay: true } renderer) overlays.Add(renderer);
    }

    private void Ask(Painter painter, int layers)
    {
        // One guard for all, entered anew after a failure: a guard for each would cost as much as most of them paint.
        for (var i = 0; i < renderers.Count; i++)
        {
            try
            {
                AskFrom(ref i, painter, layers);
            }
            catch (Exception error)
            {
                Log.Exception(error, renderers[i]);
            }
        }
    }

    private void AskFrom(ref int place, Painter painter, int layers)
    {
        for (; place < renderers.Count; place++)
        {
            if (renderers[place] is not { } renderer) continue;
            if (renderer.IsOverlay) overlays.Add(renderer);
            else if ((layers & renderer.LayerBit) != 0) painter.Ask(renderer);
        }
    }
}

public sealed partial class World
{
    private DrawingSystem? drawing;

    public DrawingSystem Drawing => drawing ??= System<DrawingSystem>();

    /// <summary>The first enabled main camera.</summary>
    public Camera? MainCamera => Drawing.MainCamera;
}
