/*
 * Gives shaders what they need to draw a lamp's shadows on a flat ground, and reads or sets the
 * draw order of renderers. On enabling, the lamp's position is copied from sun first and the
 * matrix is built from that copy, so a lamp that moves later needs both steps again. The order
 * helper works apart from this: it copies orders into a list, and an edited entry reaches its
 * renderer through ChangeOrder.
 */
namespace Zuz.Battle;

public enum LightType
{
    Spot,
    Directional,
    Point,
}

/// <summary>Tells all shaders how a lamp throws shadows onto a flat ground: as "PlanarProjectMT" and "_ShadowPlaneY".</summary>
public class PlanarShadow : Component
{
    /// <summary>Where the lamp hangs.</summary>
    public Transform? sun;

    public SceneObject? projectPlane;
    public LightType lightType = LightType.Point;
    public Vector3 lightDir;
    public Vector3 lightPos;

    public void InitSunProperty()
    {
        // Without a sun the fields keep what they hold, so values set by hand stay.
        if (sun != null)
        {
            lightDir = sun.Forward;
            lightPos = sun.Position;
        }
    }

    public void CalculateProjectionMT()
    {
        // The matrix method reads projectPlane unchecked, so this check has to come first.
        if (projectPlane == null) return;
        World.Drawing.Values.Set("PlanarProjectMT", CalculatePointLightProjectionMT());
        World.Drawing.Values.Set("_ShadowPlaneY", projectPlane.Transform.Position.Y);
    }

    /// <summary>From a point to its shadow, for columns: M times the point.</summary>
    public Matrix4x4 CalculatePointLightProjectionMT()
    {
        // The product must still be divided by its fourth part. With up (0,1,0), height 0 and lamp
        // (0,10,0), the point (1,5,0) gives (10,0,0,5), so its shadow lies at (2,0,0).
        var up = projectPlane!.Transform.Up;
        var lamp = lightPos;
        var height = Vector3.Dot(up, projectPlane.Transform.Position);
        var over = Vector3.Dot(up, lamp);
        var way = over - height;
        return new(
            way - lamp.X * up.X, -lamp.X * up.Y, -lamp.X * up.Z, lamp.X * height,
            -lamp.Y * up.X, way - lamp.Y * up.Y, -lamp.Y * up.Z, lamp.Y * height,
            -lamp.Z * up.X, -lamp.Z * up.Y, way - lamp.Z * up.Z, lamp.Z * height,
            -up.X, -up.Y, -up.Z, over);
    }

    protected override void OnCreate() => InitSunProperty();

    protected override void OnEnable()
    {
        InitSunProperty();
        CalculateProjectionMT();
    }
}

/// <summary>Looks at, and sets, the order of all that can be seen of a model.</summary>
public class SkinnedMeshRendererHelper : Component
{
    [Stored]
    public class OrderConfig
    {
        public Renderer? mr;
        public int order;

        public void ChangeOrder()
        {
            if (mr == null || mr.Order == order) return;
            Log.Info($"Change order in:{mr.Name} new:{order} ,old:{mr.Order}");
            mr.Order = order;
        }
    }

    public List<OrderConfig> list = [];
    public Renderer? select;
    public OrderConfig Edit = new();
    public int SeqOrder = 200;

    public void FindAllMeshRenderer()
    {
        list.Clear();
        foreach (var renderer in Object.GetAllBelow<Renderer>(true)) list.Add(new() { mr = renderer, order = renderer.Order });
    }

    public void ChangeRenderer()
    {
        if (select != null) Edit = new() { mr = select, order = select.Order };
    }

    public void SeqSorter()
    {
        // Entries in list keep the orders they were filled with, so ChangeOrder on an older one
        // undoes this: an entry of 5 takes its renderer from 200 back to 5.
        foreach (var renderer in Object.GetAllBelow<Renderer>(true)) renderer.Order = SeqOrder;
    }
}
