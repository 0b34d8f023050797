namespace StrokeBridge;

/// <summary>Cuts what hangs in the air along a line, as far as that would go on. What is below the line falls, the rest flies away.</summary>
public sealed class GroundCutter : Component
{
    private const float Gone = 3;

    /// <summary>The block over the hole, and whatever else can be cut by mistake. Each has a mesh, and an edge as its child "Edge".</summary>
    public SceneObject target = null!;

    public List<SceneObject> others = [];

    private readonly List<SceneObject> _objUps = [], _objDowns = [];

    /// <returns>False when the line does not cross the block; then nothing has changed.</returns>
    public bool CustomCut(Vector3 start, Vector3 end, Vector3 normal)
    {
        if (!target.IsSelfActive || !Cut(target, start, normal)) return false;
        foreach (var other in others) Cut(other, start, normal);
        return true;
    }

    /// <summary>All hangs there in one piece again.</summary>
    public void ResetCut()
    {
        foreach (var piece in _objUps.Concat(_objDowns)) piece.Destroy();
        _objUps.Clear();
        _objDowns.Clear();
        foreach (var block in others.Append(target)) block.SetActive(true);
    }

    private bool Cut(SceneObject block, Vector3 start, Vector3 normal)
    {
        var renderer = block.Get<MeshRenderer>()!;
        var place = Vector3.Normalize(normal);
        var plane = new Plane(place, -Vector3.Dot(place, start - block.Transform.Position));
        if (!MeshCutter.Cut(renderer.Mesh!, plane, out var above, out var below)) return false;
        block.SetActive(false);
        foreach (var part in FlatMeshes.Parts(above)) Lift(Piece(block, part, plane, isAbove: true));
        foreach (var part in FlatMeshes.Parts(below)) Drop(Piece(block, part, plane, isAbove: false));
        return true;
    }

    private SceneObject Piece(SceneObject block, Mesh mesh, Plane plane, bool isAbove)
    {
        var piece = World.Create<MeshRenderer>(block.Name, Transform);
        piece.Transform.Position = block.Transform.Position;
        (piece.Mesh, piece.Material, piece.Order) = (mesh, block.Get<MeshRenderer>()!.Material, block.Get<MeshRenderer>()!.Order);
        mesh.Apply();
        var outline = FlatMeshes.Outline(mesh);
        var left = outline.Min(point => point.X);
        var right = outline.Max(point => point.X);
        for (var i = 0; i < block.Transform.ChildCount; i++)
        {
            var part = block.Transform[i];
            // Bones, stones, grass and balloons go with the piece that they are on.
            var at = part.LocalPosition;
            if (part.Name != "Edge" && (Plane.DotCoordinate(plane, at) > 0 != isAbove || at.X < left || at.X > right)) continue;
            var copy = World.Instantiate(part.Object, piece.Transform).Transform;
            copy.LocalPosition = at;
            if (part.Name == "Edge") copy.Object.Get<LineRenderer>()!.Points = [.. outline.Select(point => new Vector3(point, 0))];
        }

        (isAbove ? _objUps : _objDowns).Add(piece.Object);
        return piece.Object;
    }

    private static void Drop(SceneObject piece)
    {
        piece.Add<Body2D>().Frozen = Axes.TurnZ | Axes.MoveX;
        piece.Add<PolygonCollider2D>().Points = FlatMeshes.Outline(piece.Get<MeshRenderer>()!.Mesh!);
        piece.Add<Thud>();
    }

    /// <summary>Lighter now, it sails off on its balloons.</summary>
    private void Lift(SceneObject piece)
    {
        var side = World.Dice.Chance(0.5f) ? 1 : -1;
        piece.Transform.MoveBy(new(side * 1.6f, 11, 0), Gone).Ease(Ease.SineIn);
        piece.Transform.LocalTurnTo(new Vector3(0, 0, -side * 12), Gone).Ease(Ease.SineOut);
    }
}

/// <summary>One feels how heavy earth is.</summary>
public sealed class Thud : Component, IContactHooks
{
    private const float Hard = 1.5f;

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (contact.Speed < Hard) return;
        World.Sounds.Play("giant step", 0.8f);
        var bounds = Get<Collider2D>()!.Bounds;
        foreach (var x in new[] { bounds.Min.X, bounds.Max.X }) World.Effects.Play("dust", new(x, bounds.Max.Y, -5));
        if (World.MainCamera is var eye && eye != null) eye.Transform.Shake(new(0.09f, 0.09f, 0), 0.25f);
    }
}
