using Engine;

namespace Toys;

/// <summary>Toys as scene objects: a node a part, ready to be moved, cloned or stored.</summary>
public static class ToyModel
{
    /// <summary>Shared by all toys, so that a crowd of them is a handful of draw calls.</summary>
    public static readonly Material Solid = new("lit") { Name = "Toy" };

    /// <summary>For soap bubbles and whatever else one looks through.</summary>
    public static readonly Material Clear = new("lit")
    {
        Name = "Clear toy", Blending = Blending.Alpha, WritesDepth = false, Queue = Material.Queues.Clear,
    };

    /// <summary>A template of a toy from the box, by name.</summary>
    public static SceneObject Make(string name, Detail? detail = null, ToyColor? main = null, ToyColor? trim = null) =>
        Make(name, ToyBox.Find(name).Make(detail, main, trim));

    public static SceneObject Make(string name, Toy toy)
    {
        var nodes = new Dictionary<ToyPart, SceneObject>();
        var root = new SceneObject(name);
        foreach (var part in toy.Parts)
        {
            var node = new SceneObject(part.Name);
            node.Transform.SetParent(part.Parent is { } parent ? nodes[parent].Transform : root.Transform, keepPose: false);
            Place(node.Transform, part.Rest);
            nodes[part] = node;
            if (part.Mesh.TriangleCount > 0) Show(node, $"{name} {part.Name}", part.Mesh);
        }

        return root;
    }

    /// <summary>The whole toy as one mesh, for crowds and scenery.</summary>
    public static SceneObject MakeStill(string name, Detail? detail = null, ToyColor? main = null, ToyColor? trim = null)
    {
        var root = new SceneObject(name);
        Show(root, name, ToyBox.Find(name).Make(detail, main, trim).Still());
        return root;
    }

    public static void Place(Transform transform, PartPose pose)
    {
        transform.LocalPosition = pose.Position;
        transform.LocalEuler = pose.Turn;
        transform.LocalScale = pose.Scale;
    }

    public static Mesh ToMesh(ToyMesh toy)
    {
        var mesh = new Mesh();
        foreach (var vertex in toy.Vertices)
        {
            mesh.Positions.Add(vertex.Position);
            mesh.Normals.Add(vertex.Normal);
            mesh.Colors.Add(vertex.Color.Red | (uint)vertex.Color.Green << 8 | (uint)vertex.Color.Blue << 16 | (uint)vertex.Finish << 24);
        }

        // Toys are wound the other way round.
        for (var i = 0; i < toy.Indices.Count; i += 3) mesh.Triangles.AddRange([toy.Indices[i], toy.Indices[i + 2], toy.Indices[i + 1]]);
        return mesh;
    }

    private static void Show(SceneObject node, string name, ToyMesh toy)
    {
        var renderer = node.Add<MeshRenderer>();
        renderer.Mesh = ToMesh(toy);
        renderer.Mesh.Name = name;
        renderer.Material = toy.Vertices.Any(vertex => vertex.Finish == Finish.Bubble) ? Clear : Solid;
    }
}
