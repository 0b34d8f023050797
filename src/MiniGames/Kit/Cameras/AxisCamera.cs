namespace Kit;

/// <summary>Follows a thing softly, each axis by itself or not at all. A game's own camera derives from it.</summary>
[Order(400)]
public abstract class AxisCamera<T> : ComponentSingleton<T> where T : AxisCamera<T>
{
    public Transform? target;

    /// <summary>Axes that stay as they are.</summary>
    public bool freazeX, freazeY, freazeZ;

    /// <summary>About how many seconds it is behind; 0 sticks to the target.</summary>
    public float smoothTime = 0.3f;

    private Vector3 velocity, place, startPosition;

    public static T Ins => Instance!;

    /// <summary>From the target to the camera.</summary>
    protected Vector3 offset { get; set; }

    /// <summary>Back to where it began.</summary>
    public void ResetPosition() => place = Transform.Position = startPosition;

    /// <summary>Where it would like to be.</summary>
    protected virtual Vector3 Goal(Transform target)
    {
        // Between two steps of physics a body is seen on its way.
        var body = target.Object.Get<Body>();
        return (body != null ? body.DrawnPosition : target.Position) + offset;
    }

    /// <summary>What is added to its place in this frame, such as a tremble.</summary>
    protected virtual Vector3 Aside => default;

    protected override void OnStart() => startPosition = place = Transform.Position;

    protected override void OnLateUpdate()
    {
        if (target != null && Clock.Delta > 0)
        {
            var goal = Goal(target);
            if (!freazeX) place.X = Maths.Follow(place.X, goal.X, ref velocity.X, smoothTime, Clock.Delta);
            if (!freazeY) place.Y = Maths.Follow(place.Y, goal.Y, ref velocity.Y, smoothTime, Clock.Delta);
            if (!freazeZ) place.Z = Maths.Follow(place.Z, goal.Z, ref velocity.Z, smoothTime, Clock.Delta);
        }

        Transform.Position = place + Aside;
    }
}
