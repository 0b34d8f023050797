namespace RediziVovi;

/// <summary>Goes up and down with whoever leads, a little ahead of him, and never looks beyond the meadow.</summary>
[Order(300)]
public sealed class DTACameraFollow : Component
{
    /// <summary>The ends of the meadow.</summary>
    public Vector2 minPos, maxPos;

    public Camera cam = null!;
    public Transform? target;

    /// <summary>Seconds.</summary>
    public float damping = 1;

    /// <summary>How far it looks ahead of somebody fast, and how quickly it forgets that.</summary>
    public float chaseSpeed = 50, closeToSlowlySpeed = 30;

    /// <summary>Units in a frame from which somebody is fast.</summary>
    public float shouldChaseDistance = 20;

    private Vector3 m_lastTargetPosition, m_lookAheadPos;
    private float speed;

    public Vector2 ActualMinPos => minPos + new Vector2(0, cam.HalfHeight);

    public Vector2 ActualMaxPos => maxPos - new Vector2(0, cam.HalfHeight);

    public void SetTraget(Transform? followed) => target = followed;

    /// <summary>The upper end wins where the meadow is lower than the picture.</summary>
    public static Vector3 GetCamValidPos(Vector3 position, Vector2 min, Vector2 max) => position with { Y = MathF.Min(MathF.Max(position.Y, min.Y), max.Y) };

    protected override void OnStart()
    {
        if (cam == null) cam = Get<Camera>()!;
    }

    protected override void OnLateUpdate()
    {
        if (target == null || Clock.Delta <= 0) return;
        var moved = (target.Position - m_lastTargetPosition) with { Z = 0 };
        m_lookAheadPos = moved.Length() > shouldChaseDistance ? Vector3.Normalize(moved) * chaseSpeed
            : Maths.Approach(m_lookAheadPos, default, Clock.Delta * closeToSlowlySpeed);
        var y = Maths.Follow(Transform.Position.Y, target.Position.Y + m_lookAheadPos.Y, ref speed, damping, Clock.Delta);
        Transform.Position = GetCamValidPos(new(Transform.Position.X, y, 0), ActualMinPos, ActualMaxPos);
        m_lastTargetPosition = target.Position;
    }
}
