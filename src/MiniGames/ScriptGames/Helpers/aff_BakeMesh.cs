/*
 * Bakes the mesh parts of a figure into one mesh on a separate object, which can then fall as a
 * solid body. OnStart creates that object without gravity, and each OnUpdate moves it to the
 * figure's pose and bakes it again. Boom hands it over to physics and ends the baking; it needs
 * OnStart to have run, since the body is made there. ClearUp destroys the copy, after which
 * OnUpdate does nothing.
 */
namespace DiviveZeri.ZadizOziduDava;

/// <summary>A solid copy of a moving figure, which falls in its last pose once it is let go.</summary>
public class aff_BakeMesh : Component
{
    private const float FallMass = 50;
    private const float FallDrag = 1.5f;

    public Transform? parent;
    public Material? mat;
    public string tag = "";

    private readonly List<MeshRenderer> parts = [];
    private Mesh Tmesh = null!;
    private SceneObject TgameObjects = null!;
    private ConvexCollider meshCollider = null!;
    private Body3D body = null!;
    /// <summary>
    /// Once set, OnUpdate no longer moves the copy back to the figure or changes its shape.
    /// </summary>
    private bool isboom;

    public SceneObject obj => TgameObjects;

    /// <summary>Lets the copy fall.</summary>
    public void Boom()
    {
        Log.Info("Boom");
        body.GravityShare = 1;
        body.Kind = BodyKind.Dynamic;
        body.Mass = FallMass;
        body.Drag = FallDrag;
        isboom = true;
    }

    public void ClearUp()
    {
        if (TgameObjects != null) TgameObjects.Destroy();
    }

    protected override void OnStart()
    {
        Tmesh = new();
        TgameObjects = World.Create("TarlingObject", parent);
        // Stays hidden until the first update has given it a pose and a shape.
        TgameObjects.SetActive(false);
        var renderer = TgameObjects.Add<MeshRenderer>();
        renderer.Material = mat;
        renderer.Mesh = Tmesh;
        meshCollider = TgameObjects.Add<ConvexCollider>();
        body = TgameObjects.Add<Body3D>();
        body.GravityShare = 0;
        TgameObjects.Tag = tag;
        TgameObjects.Layer = World.Layers.Find("L12");
        isboom = false;
    }

    protected override void OnUpdate()
    {
        if (isboom || TgameObjects == null) return;
        TgameObjects.SetActive(true);
        TgameObjects.Transform.SetPose(Transform.Position, Transform.Rotation);
        Bake();
        // The mesh object stays the same while its content changes, so the collider is given it
        // and rebuilt after each bake.
        meshCollider.Mesh = Tmesh;
        meshCollider.Rebuild();
    }

    /// <summary>All parts of the figure as they stand now become one mesh.</summary>
    private void Bake()
    {
        Tmesh.Clear();
        // Leads from the world into the space of the copy: with the figure at x = 5 and unturned,
        // a point at x = 7 lands at 2. Scale is left out because the copy takes over only position
        // and rotation, so the figure's own scale goes into the baked points.
        Matrix4x4.Invert(Matrix4x4.CreateFromQuaternion(Transform.Rotation) * Matrix4x4.CreateTranslation(Transform.Position), out var toCopy);
        parts.Clear();
        Object.CollectBelow(parts);
        foreach (var part in parts)
            if (part.Mesh is { IsDestroyed: false } mesh) Tmesh.Append(mesh, part.Transform.Matrix * toCopy);
        Tmesh.Apply();
    }
}
