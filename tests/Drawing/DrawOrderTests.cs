/*
 * Checks in which order a world's drawing lists what a camera sees, and how far it joins alike
 * things into one call. Each test places renderers, has List or ListOverlay fill the shared
 * painter, and then reads the painter's calls, states, vertices and indices; nothing is drawn on a
 * card. Calls are painted in their order, so the last one lies on top. Most tests tell things
 * apart by their materials, which Drawn collects call by call.
 */
namespace Tests.Drawing;

public class DrawOrderTests
{
    /// <summary>Paints what a test tells it to.</summary>
    private sealed class Dauber : Renderer
    {
        /// <summary>
        /// Does nothing until a test sets it, so a Dauber without a task adds no call.
        /// </summary>
        public Action<Painter> Paint = static _ => { };
        public bool IsOnTop;

        public override bool IsOverlay => IsOnTop;

        protected override void OnDraw(Painter painter) => Paint(painter);
    }

    private readonly World world = new();
    private readonly Camera camera;
    private readonly Painter painter = new();

    /// <summary>
    /// The camera stays at its first place and looks along Z, so the Z of a thing is its distance.
    /// </summary>
    public DrawOrderTests() => camera = world.Create<Camera>("Camera");

    /// <summary>Each row names what lies on top of what, whatever was made first.</summary>
    [Theory]
    [InlineData("the nearer one", 0, 0, 3000, 9f, 0, 0, 3000, 5f)]
    [InlineData("the later queue", 0, 0, 3000, 5f, 0, 0, 3002, 9f)]
    [InlineData("the higher order", 0, -3, 3002, 5f, 0, 2, 3000, 9f)]
    [InlineData("the higher layer", 1, 900, 3000, 5f, 2, -900, 3000, 9f)]
    public void OnTopLies(string _, int layer, int order, int queue, float distance, int topLayer, int topOrder, int topQueue, float topDistance)
    {
        // The upper one is made first, so painting in order of creation would fail. The rows also
        // set weaker rules against the one they test: order 2 beats order -3 although its queue is
        // lower and it is farther away.
        var above = Sprite("above", topLayer, topOrder, topQueue, topDistance);
        var below = Sprite("below", layer, order, queue, distance);
        world.Drawing.List(camera, painter);
        Assert.Equal([below.Material, above.Material], Drawn());
    }

    [Fact]
    public void AMeshLiesBetweenSpritesByItsOrder()
    {
        // Both the order of creation and the order from far to near (9, 5, 4) would give exactly
        // the reverse, so only Order can lead to the expected result.
        var above = Sprite("above", 0, 2, 3000, 9);
        var mesh = world.Create<MeshRenderer>("mesh");
        mesh.Mesh = Triangle();
        mesh.Order = 1;
        mesh.Material = new("lit");
        mesh.Transform.Position = new(0, 0, 5);
        var below = Sprite("below", 0, 0, 3000, 4);
        world.Drawing.List(camera, painter);
        Assert.Equal([below.Material, mesh.Material, above.Material], Drawn());
    }

    [Fact]
    public void ACanvasKeepsItsOwnOrderWhateverItsMaterialsWant()
    {
        // Sorted by queue, the second material would come first. Within one renderer the order of
        // the painting calls has to win.
        Material[] materials = [Flat(3000), Flat(2500), Flat(3002)];
        var canvas = world.Create<Dauber>("canvas");
        canvas.Paint = to => { foreach (var material in materials) to.Quads(1, material, null); };
        world.Drawing.List(camera, painter);
        Assert.Equal(materials, Drawn());
    }

    [Fact]
    public void WhatLiesOverTheScreenIsNotSeenByCameras()
    {
        var inside = Flat(3000);
        var onTop = Flat(3000);
        world.Create<Dauber>("inside").Paint = to => to.Quads(1, inside, null);
        var overlay = world.Create<Dauber>("overlay");
        overlay.IsOnTop = true;
        overlay.Paint = to => to.Quads(1, onTop, null);
        world.Drawing.List(camera, painter);
        Assert.Equal([inside], Drawn());
        // The painter is filled anew by each listing: the material from inside must be gone here,
        // not merely followed by the other.
        world.Drawing.ListOverlay(painter);
        Assert.Equal([onTop], Drawn());
    }

    [Fact]
    public void AlikeThingsAreOneCall()
    {
        var mesh = Triangle();
        var material = new Material("lit");
        for (var i = 0; i < 100; i++)
        {
            var shown = world.Create<MeshRenderer>("toy");
            shown.Mesh = mesh;
            shown.Material = material;
            shown.Transform.Position = new(0, 0, 5 + i % 7);
            // Values belong to the single thing, so a hundred colours must not split the call as a
            // hundred materials would.
            shown.Values.Set("_Color", Color.FromHsv(i / 100f, 1, 1));
            // Sprite gives each its own material, which would keep them apart; the shared one
            // replaces it.
            Sprite("sprite", 0, 0, 3000, 10 - i % 7).Material = SpriteRenderer.Plain;
        }

        world.Drawing.List(camera, painter);
        Assert.Equal(2, painter.Calls.Length);
        // For meshes Count is the number of things, for sprites the number of indices: 100 squares
        // of 6 indices each are 600.
        Assert.Equal(100, painter.Calls[0].Count);
        Assert.Equal(600, painter.Calls[1].Count);
    }

    [Fact]
    public void TrianglesAreDrawnFromFarToNearWithTheirOwnCorners()
    {
        foreach (var z in new[] { 4f, 9, 6 })
        {
            var dauber = world.Create<Dauber>("triangle");
            dauber.Transform.Position = new(0, 0, z);
            // The first corner carries the distance as its X, so the vertices tell later which
            // triangle they came from.
            dauber.Paint = to => to.Triangles([new(new(z, 0, 0), default, 0), default, default], [0, 1, 2], SpriteRenderer.Plain, null, Matrix4x4.Identity);
        }

        world.Drawing.List(camera, painter);
        var call = painter.Calls[0];
        Assert.Equal(9, call.Count);
        // Places 0, 3 and 6 are the first corners of the three triangles. They are looked up
        // through Indices because each triangle names its corners 0, 1, 2, which must have been
        // shifted to its own vertices in the joint list.
        Assert.Equal([9, 6, 4], new[] { 0, 3, 6 }.Select(i => painter.Vertices[painter.Indices[call.First + i]].Position.X));
    }

    [Fact]
    public void WhatTheCameraCannotSeeIsLeftOutUnlessItsShadowShows()
    {
        var shown = world.Create<MeshRenderer>("toy");
        shown.Mesh = Triangle();
        shown.Material = new("lit");
        // Beside the view, high in the sun.
        shown.Transform.Position = new(-3.5f, 5, 5);
        world.Drawing.List(camera, painter);
        Assert.Equal(DrawTraits.CastsShadow | DrawTraits.Unseen, painter.Calls[0].Traits);
        // Without a shadow there is no reason left to list a thing out of sight, so even the call
        // marked Unseen goes.
        shown.CastsShadow = false;
        world.Drawing.List(camera, painter);
        Assert.Equal(0, painter.Calls.Length);
        shown.Transform.Position = new(0, 0, 5);
        world.Drawing.List(camera, painter);
        Assert.Equal(1, painter.Calls.Length);
    }

    [Fact]
    public void AStillSceneAllocatesNothing()
    {
        // Runs the other test for its 200 things. Its listing also lets the painter grow its lists
        // before allocations are counted.
        AlikeThingsAreOneCall();
        var text = world.Create<TextRenderer>("text");
        text.Text = "x3";
        text.Transform.Position = new(0, 0, 5);
        Allocation.None(() => world.Drawing.List(camera, painter));
    }

    private List<Material?> Drawn()
    {
        var drawn = new List<Material?>();
        // A call holds only the index of its state; the material is found there.
        foreach (var call in painter.Calls) drawn.Add(painter.States[call.State].Material);
        return drawn;
    }

    private SpriteRenderer Sprite(string name, int layer, int order, int queue, float distance)
    {
        var shown = world.Create<SpriteRenderer>(name);
        shown.Sprite = Square;
        shown.SortingLayer = layer;
        shown.Order = order;
        shown.Material = Flat(queue);
        shown.Transform.Position = new(0, 0, distance);
        return shown;
    }

    /// <summary>
    /// Shared by all sprites, since a texture of its own for each would keep them from becoming one
    /// call.
    /// </summary>
    private static readonly Sprite Square = new(new Texture(4, 4));

    /// <summary>
    /// Makes a new material at each call, so a test can recognise a thing by it.
    /// </summary>
    private static Material Flat(int queue) => new("sprite") { Blending = Blending.Alpha, WritesDepth = false, Queue = queue };

    private static Mesh Triangle() => new() { Positions = [new(0, 0, 0), new(0, 1, 0), new(1, 0, 0)], Triangles = [0, 1, 2] };
}
