namespace RazoRadidEnter;

/// <summary>Lies on the floor below a fighter, however he tumbles: one sees at a glance who is against whom.</summary>
public sealed class FloorRing : Component
{
    /// <summary>Over grass, which is not quite flat, and how far below him it is still seen.</summary>
    private const float Above = 0.09f, Farthest = 2.5f;

    private static readonly Quaternion Flat = Rotation.FromEuler(90, 0, 0);

    private SpriteRenderer? ring;

    protected override void OnCreate() => ring = Get<SpriteRenderer>();

    protected override void OnLateUpdate()
    {
        if (ring == null) return;
        var middle = Transform.Parent!.Position;
        var floor = World.Physics3D.Ray(middle, -Vector3.UnitY, Farthest, World.Layers.Mask(Sides.Floor));
        ring.Enabled = floor is not null;
        if (floor is { } found) Transform.SetPose(found.Point + new Vector3(0, Above, 0), Flat);
    }
}
