/*
 * Turns toys into engine objects for several shelves: trees with an object for each part, finer
 * ones of the people, and crowd versions in one piece. Model and Still build the objects, and both
 * leave the meshes to Cover, which gives them the two common materials. Share has entered those in
 * Shelf.Shared by then, so that toys can link to them by path.
 */
using Toys;

namespace ContentBuilder;

/// <summary>The toys as trees of objects, one for each part.</summary>
internal static class ToyShelves
{
    /// <summary>
    /// All reads this and Models while it is being set, so both must stand above it.
    /// </summary>
    private static readonly string[] Sources = ["art/Toys", "tools/ContentBuilder/ToyShelves.cs"];
    private static readonly Type[] Models = [typeof(MeshRenderer), typeof(Mesh)];

    /// <summary>For people who fill half the screen.</summary>
    private static readonly Detail Close = new(2.5f);

    public static readonly Material Solid = Share("materials/lit", new("lit"));

    /// <summary>For soap bubbles and the like: drawn last, and never in the way of what is behind.</summary>
    private static readonly Material Clear =
        Share("materials/clear", new("lit") { Blending = Blending.Alpha, Queue = Material.Queues.Clear, WritesDepth = false });

    public static readonly Shelf[] All =
    [
        new("materials", Sources[1..], [typeof(Material), typeof(ValueSet)], () =>
            new[] { Solid, Clear }.Select(material => new Item(Shelf.Shared[material], () => material))),
        new("toys", Sources, Models, () => ToyBox.All.Select(toy => new Item($"toys/{toy.Name}", () => Model(toy)))),
        new("close", Sources, Models, () =>
            ToyBox.All.Where(toy => toy.Family == nameof(People)).Select(toy => new Item($"close/{toy.Name}", () => Model(toy, Close)))),
        new("crowd", Sources, Models, () => ToyBox.All.Select(toy => new Item($"crowd/{toy.Name}", () => Still(toy)))),
    ];

    private static SceneObject Model(ToyEntry toy, Detail? detail = null)
    {
        // A parent must come before its children in Parts, or looking it up fails. The root must
        // be the very first, as the first one entered is handed back.
        var made = new Dictionary<ToyPart, SceneObject>();
        foreach (var part in toy.Make(detail).Parts)
        {
            var place = made[part] = new(part.Parent == null ? toy.Name : part.Name);
            if (part.Parent != null) place.Transform.SetParent(made[part.Parent].Transform, false);
            place.Transform.LocalPosition = part.Rest.Position;
            place.Transform.LocalEuler = part.Rest.Turn;
            place.Transform.LocalScale = part.Rest.Scale;
            if (part.Mesh.Indices.Count > 0) Cover(place.Add<MeshRenderer>(), part.Mesh);
        }

        return made.Values.First();
    }

    /// <summary>In one piece, which many of them need.</summary>
    private static SceneObject Still(ToyEntry toy)
    {
        var made = new SceneObject(toy.Name);
        Cover(made.Add<MeshRenderer>(), toy.Make(Detail.Crowd).Still());
        return made;
    }

    private static void Cover(MeshRenderer renderer, ToyMesh toy)
    {
        var mesh = renderer.Mesh = new() { Name = renderer.Name };
        foreach (var vertex in toy.Vertices)
        {
            mesh.Positions.Add(vertex.Position);
            mesh.Normals.Add(vertex.Normal);
            // Red is the lowest byte, the finish the highest: 1, 2, 3 and finish 4 give
            // 0x04030201.
            mesh.Colors.Add((uint)(vertex.Color.Red | vertex.Color.Green << 8 | vertex.Color.Blue << 16 | (byte)vertex.Finish << 24));
        }

        // Toys run the other way round.
        var clear = new List<int>();
        for (var i = 0; i < toy.Indices.Count; i += 3)
        {
            // The first corner decides for the whole triangle. Corners 0 1 2 are stored as 0 2 1.
            var isClear = FinishLook.Of(toy.Vertices[toy.Indices[i]].Finish).Clear > 0;
            (isClear ? clear : mesh.Triangles).AddRange([toy.Indices[i], toy.Indices[i + 2], toy.Indices[i + 1]]);
        }

        if (mesh.Triangles.Count > 0) renderer.Materials.Add(Solid);
        if (clear.Count == 0) return;
        // Solid triangles come first, and the materials keep that order. After two solid triangles
        // the clear part starts at 6; with only clear ones there is a single part and no start.
        if (mesh.Triangles.Count > 0) mesh.PartStarts.Add(mesh.Triangles.Count);
        mesh.Triangles.AddRange(clear);
        renderer.Materials.Add(Clear);
    }

    private static Material Share(string path, Material material)
    {
        material.Name = path[(path.IndexOf('/') + 1)..];
        Shelf.Shared[material] = path;
        return material;
    }
}
