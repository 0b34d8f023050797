using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Brings canvases up to date before each picture: layouts first, then the graphics that have changed.</summary>
public sealed class InterfaceSystem : WorldSystem
{
    private const int MostRounds = 8;

    private readonly List<Canvas> canvases = [];
    private readonly MeshBuffer buffer = new();
    private readonly List<Graphic> fading = [];
    private readonly MemberList<Text> texts = new();
    private readonly List<Transform> layouts = [];
    private List<Graphic> changed = [];
    private List<Graphic> building = [];
    private readonly ConditionalWeakTable<Material, Material> masks = [];
    private bool isTreeChanged;

    public override int Order => 100;

    public IReadOnlyList<Canvas> Canvases => canvases;

    /// <summary>For pictures without a material of their own: over the screen, and among the things that a camera sees.</summary>
    public Material ScreenMaterial { get; } = Flat("sprite", isAmongThings: false);

    /// <inheritdoc cref="ScreenMaterial"/>
    public Material WorldMaterial { get; } = Flat("sprite", isAmongThings: true);

    /// <summary>For text without a material of its own.</summary>
    public Material ScreenLetters { get; } = Flat("text", isAmongThings: false);

    /// <inheritdoc cref="ScreenLetters"/>
    public Material WorldLetters { get; } = Flat("text", isAmongThings: true);

    internal RectangleCut Cutter { get; } = new();

    /// <summary>The same material, leaving nothing but its shape in the stencil.</summary>
    internal Material MaskOf(Material material)
    {
        if (masks.TryGetValue(material, out var mask)) return mask;
        mask = (Material)material.Copy();
        mask.IsInvisible = true;
        mask.SetKeyword("CUT", true);
        masks.Add(material, mask);
        return mask;
    }

    /// <summary>How many graphics were rebuilt for the last picture.</summary>
    public int RebuiltGraphics { get; private set; }

    internal void Add(Canvas canvas)
    {
        canvases.Add(canvas);
        isTreeChanged = true;
    }

    internal void Remove(Canvas canvas)
    {
        canvases.Remove(canvas);
        isTreeChanged = true;
    }

    internal void Add(Text text) => texts.Add(text);

    internal void Remove(Text text) => texts.Remove(text);

    /// <summary>Something came, went or changed its place on a canvas.</summary>
    internal void TreeChanged() => isTreeChanged = true;

    internal void MeshChanged(Graphic graphic) => changed.Add(graphic);

    /// <summary>Lists and places everything as it is now.</summary>
    internal void Prepare()
    {
        if (!isTreeChanged) return;
        isTreeChanged = false;
        foreach (var canvas in canvases) canvas.Collect();
    }

    /// <summary>Layouts are at work: what they change does not call for them again.</summary>
    internal bool IsArranging { get; private set; }

    internal void LayoutChanged(Transform top)
    {
        if (!layouts.Contains(top)) layouts.Add(top);
    }

    internal void StartFading(Graphic graphic) => fading.Add(graphic);

    protected override void OnMotion()
    {
        for (var i = fading.Count - 1; i >= 0; i--)
            if (!fading[i].Fade(World.Clock.UnscaledDelta)) fading.RemoveAt(i);
    }

    protected override void OnLayout()
    {
        for (var i = 0; i < canvases.Count; i++) canvases[i].Fit();
        Arrange();
        Prepare();
        texts.BeginWalk();
        for (var i = 0; i < texts.Count; i++) texts[i]?.FollowScreen();
        RebuiltGraphics = 0;
        // Graphics may change others; those that never come to rest go on with the next picture.
        for (var round = 0; round < MostRounds && changed.Count > 0; round++)
        {
            (changed, building) = (building, changed);
            foreach (var graphic in building) Rebuild(graphic);
            RebuiltGraphics += building.Count;
            building.Clear();
        }
    }

    private void Arrange()
    {
        if (layouts.Count == 0) return;
        IsArranging = true;
        try
        {
            foreach (var top in layouts)
                if (top != null && top.Object.IsActive) Layouts.Rebuild(top);
        }
        finally
        {
            IsArranging = false;
            layouts.Clear();
        }
    }

    private static Material Flat(string shader, bool isAmongThings) => new(shader)
    {
        Queue = Material.Queues.Clear,
        Blending = Blending.Alpha,
        WritesDepth = false,
        TestsDepth = isAmongThings,
        IsTwoSided = true,
    };

    private void Rebuild(Graphic graphic)
    {
        try
        {
            graphic.Rebuild(buffer);
        }
        catch (Exception error)
        {
            Log.Exception(error, graphic);
        }
    }
}

public sealed partial class World
{
    private InterfaceSystem? interfaces;

    public InterfaceSystem Interface => interfaces ??= System<InterfaceSystem>();
}
