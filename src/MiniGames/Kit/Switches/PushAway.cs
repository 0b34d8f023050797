namespace Kit;

/// <summary>Pushes away what lies round it, each thing with a strength of its own.</summary>
public abstract class PushAway : Component
{
    public int layerMask = -1;
    public bool explodeOnStart;

    /// <summary>Its middle, seen from the object.</summary>
    public Vector3 offset;

    public float radius = 5;
    public Vector2 forceRange = new(500, 1000);
    public float upward = 1;

    public void Explode()
    {
        var middle = Transform.ToWorld(offset);
        foreach (var thing in World.Physics3D.OverlapAll(Probe.Ball(radius), middle, layerMask))
            if (thing.Body is var body && body != null)
                body.AddExplosion(VectorUtils.Random(forceRange), middle, radius, upward, Push.Force);
        var eye = World.MainCamera == null ? null : World.MainCamera.Get<TrailingCamera>();
        if (eye != null) eye.Tremble(0.25f);
    }

    protected override void OnStart()
    {
        if (explodeOnStart) Explode();
    }
}
