namespace Kesh;

/// <summary>Draw a line that keeps a friend safe from what falls.</summary>
public sealed class ShieldLine : ScriptGame<ShieldLine>
{
    protected override string Script => "shieldline";
}

/// <summary>A drawn line that gives way a little where something hits it, and springs back. What others touch stays as it was.</summary>
public sealed class Twang : Component
{
    private const float Seconds = 0.28f, Swings = 1.5f;
    private const float Depth = 0.16f, Breadth = 0.8f;

    private readonly List<Vector3> rest = [];
    private Vector3 place, push;
    private float left;

    public LineRenderer? Line;

    /// <param name="way">Where it is driven, in the world, at most 1 long.</param>
    public void Hit(Vector3 at, Vector3 way)
    {
        if (rest.Count == 0) rest.AddRange(Line!.Points);
        place = Transform.ToLocal(at);
        push = Transform.ToLocal(Transform.Position + way);
        left = Seconds;
    }

    protected override void OnUpdate()
    {
        if (left <= 0) return;
        left = MathF.Max(0, left - Clock.Delta);
        var bend = push * (Depth * left / Seconds * MathF.Cos((1 - left / Seconds) * Swings * MathF.Tau));
        for (var i = 0; i < rest.Count; i++)
            Line!.Points[i] = rest[i] + bend * MathF.Exp(-Vector3.DistanceSquared(rest[i], place) / (Breadth * Breadth));
    }
}
