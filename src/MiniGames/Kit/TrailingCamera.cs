namespace Kit;

/// <summary>
/// On a camera: keeps a thing in the picture from where it stands to it at the start. It trails softly, looks ahead where the thing is going,
/// never leaves its limits, and trembles when something hits hard.
/// </summary>
[Order(500)]
public sealed class TrailingCamera : Component
{
    private const float TurnTime = 0.5f;

    public Transform? Target;

    /// <summary>Seconds after which about two thirds of a way are made up.</summary>
    public float Lag = 0.15f;

    /// <summary>So many seconds of its way the thing is ahead of the middle: one sees where it goes.</summary>
    public float Ahead;

    /// <summary>Which axes it follows.</summary>
    public Vector3 Follows = Vector3.One;

    /// <summary>Where it may stand; an empty box is no limit.</summary>
    public Vector3 Lowest, Highest;

    private Vector3? offset;
    private Vector3 place, before, speed, trembling;
    private float strength, left, length;

    /// <summary>Stands there at once, as after a jump to another place.</summary>
    public void Settle()
    {
        if (Target == null) return;
        offset ??= Transform.Position - Target.Position;
        (before, speed, place) = (Target.Position, Vector3.Zero, Transform.Position);
        place = Transform.Position = Goal();
    }

    /// <param name="by">In units of the world.</param>
    public void Tremble(float by, float seconds = 0.35f)
    {
        if (by < strength * left / Math.Max(length, 0.01f)) return;
        (strength, left, length) = (by, seconds, seconds);
    }

    protected override void OnLateUpdate()
    {
        if (Target == null || Clock.Delta <= 0) return;
        if (offset is null) Settle();
        var now = (Target.Position - before) / Clock.Delta;
        before = Target.Position;
        speed = Maths.Blend(speed, now, 1 - MathF.Exp(-Clock.Delta / TurnTime));
        place = Maths.Blend(place, Goal(), 1 - MathF.Exp(-Clock.Delta / Math.Max(Lag, 0.001f)));
        trembling = Vector3.Zero;
        if (left > 0)
        {
            left -= Clock.Delta;
            var (time, size) = (Clock.Time * 60, strength * Math.Max(left, 0) / length);
            trembling = Transform.Right * (MathF.Sin(time * 0.93f) * size) + Transform.Up * (MathF.Sin(time * 1.31f + 1) * size);
        }

        Transform.Position = place + trembling;
    }

    private Vector3 Goal()
    {
        var goal = Vector3.Lerp(place, Target!.Position + offset!.Value + speed * Ahead, Follows);
        return Lowest == Highest ? goal : Vector3.Clamp(goal, Lowest, Highest);
    }
}
