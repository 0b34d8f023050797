namespace SnakeRunner;

/// <summary>How somebody crawls who knows the level.</summary>
public sealed class Guide : Component
{
    /// <summary>From side to side, and along the road.</summary>
    public List<Vector2> way = [];

    /// <summary>Where to be at a place of the road.</summary>
    public float At(float z)
    {
        var next = way.FindIndex(point => point.Y > z);
        if (next <= 0) return way[next < 0 ? ^1 : 0].X;
        var from = way[next - 1];
        var to = way[next];
        return float.Lerp(from.X, to.X, (z - from.Y) / (to.Y - from.Y));
    }
}

/// <summary>A saw that goes to the other side of the road now and then, and rests in between.</summary>
public sealed class Shuttle : Component
{
    private float from, time;

    public float to, seconds = 0.8f, rest = 2.2f;
    public Transform blade = null!;

    /// <summary>Seconds in which one can pass.</summary>
    public float Free => MathF.Max(rest - time % (rest + seconds), 0);

    protected override void OnStart() => from = Transform.LocalPosition.X;

    protected override void OnUpdate()
    {
        time += Clock.Delta;
        var round = (int)(time / (rest + seconds));
        var part = Math.Clamp((time % (rest + seconds) - rest) / seconds, 0, 1);
        var (start, end) = round % 2 == 0 ? (from, to) : (to, from);
        Transform.LocalPosition = Transform.LocalPosition with { X = float.Lerp(start, end, part * part * (3 - 2 * part)) };
        blade.LocalEuler += new Vector3(0, 0, 420 * Clock.Delta);
    }
}
