namespace DiviveZeri.DoreVuDidJARO;

/// <summary>Keeps whatever is put somewhere on the nearest point of a grid, until it falls.</summary>
public sealed class GridPoint : Component
{
    public float gridWidth = 0.6f;

    private Vector3? last;

    protected override void OnUpdate()
    {
        var place = Transform.Position;
        if (place == last || (Get<Body>() is { Kind: BodyKind.Dynamic })) return;
        Transform.Position = new(Snap(place.X), Snap(place.Y), Snap(place.Z));
        last = Transform.Position;
    }

    private float Snap(float value) => MathF.Round(value / gridWidth) * gridWidth;
}
