namespace DiviveZeri.JaroHostageRig;

/// <summary>Hangs by a coil from something, and pulls up what its hook holds.</summary>
public sealed class Ele_SpringDrag : EleMono
{
    public Ele2_Magnet? endMag;

    /// <summary>What it holds.</summary>
    public Ele2_Magnet? trace1 { get; private set; }

    protected override void OnStart()
    {
        endMag!.onAbsorbTo += (_, held) => trace1 = held;
        endMag.onSplit += (_, _) => trace1 = null;
    }
}

/// <summary>Pull its handle back and let go: it throws the ball on its plate. What has missed comes back.</summary>
public sealed class Ele_SpringFire : EleMono
{
    private const float Away = 1.2f, Back = 2.2f, DotTime = 0.08f;

    /// <summary>How far the handle can be pulled.</summary>
    public float distance = 0.6f;

    public float strength = 1700;

    /// <summary>Units a second that the ball gets for each unit that the handle was pulled.</summary>
    public float force = 22;

    /// <summary>It slides along the up axis of this object; at rest it is at its origin.</summary>
    public Body? plate;

    public Ele2_Draggable? drag;
    public Body? ball;

    /// <summary>Between the plate and the foot.</summary>
    public Transform? coil;

    public float initLength = 0.94f;

    /// <summary>Show where it would throw.</summary>
    public List<Transform> dots = [];

    private SliderJoint slider = null!;
    private Vector3 place;
    private float away;

    /// <summary>How far the handle is pulled back now.</summary>
    public float Pulled => Math.Clamp(Vector3.Dot(Transform.Position - plate!.Transform.Position, Transform.Up), 0, distance);

    protected override void OnStart()
    {
        slider = plate!.Get<SliderJoint>()!;
        place = ball!.Transform.Position;
        drag!.onSetAsNotDragging += () =>
        {
            if (Pulled > 0.1f) Sound("boing", 1);
        };
    }

    protected override void OnFixedUpdate()
    {
        // The finger is stronger.
        slider.Spring = drag!.isDragging ? null : new(strength, 4);
        // Nor does the ball lose touch when it pulls fast.
        if (drag.isDragging && away == 0)
        {
            ball!.Transform.Position = place - Transform.Up * Pulled;
            ball.Velocity = default;
            ball.Spin = default;
        }

        away = Vector3.Distance(ball!.Transform.Position, place) > Away ? away + Clock.FixedStep : 0;
        if (away < Back) return;
        ball.Velocity = default;
        ball.Spin = default;
        ball.Transform.Position = place;
        Effect("dust", place, 0.6f);
    }

    protected override void OnLateUpdate()
    {
        coil!.LocalScale = new(1, (initLength - Pulled) / initLength, 1);
        var isAiming = drag!.isDragging && away == 0;
        var speed = Transform.Up * (Pulled * force);
        for (var i = 0; i < dots.Count; i++)
        {
            var time = (i + 1) * DotTime;
            dots[i].Object.SetActive(isAiming && Pulled > 0.1f);
            dots[i].Position = (place + speed * time + World.Physics2D.Gravity * (time * time / 2)) with { Z = dots[i].Position.Z };
        }
    }
}
