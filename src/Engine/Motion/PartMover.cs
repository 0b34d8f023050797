namespace Engine;

/// <summary>
/// Moves the parts below its object by <see cref="PartMotion"/>s, one blending into the next. Runs before other updates, so whoever
/// wants to hold an arm elsewhere just sets it.
/// </summary>
[Order(-100)]
public sealed class PartMover : Component
{
    /// <summary>Starts with this one.</summary>
    public PartMotion? Motion;

    public float Speed = 1;

    private readonly List<Part> parts = [];
    private PartMotion? bound;
    private float time;
    private float blendTime;
    private float blended;

    private sealed class Part(Transform transform)
    {
        public readonly Transform Transform = transform;
        public readonly Vector3 RestPosition = transform.LocalPosition;
        public readonly Vector3 RestTurn = Centered(transform.LocalEuler);
        public readonly Vector3 RestScale = transform.LocalScale;
        public (Vector3 Position, Quaternion Turn, Vector3 Scale) Before;
        public readonly List<PartTrack> Tracks = [];
    }

    /// <summary>A motion that is no loop has come to its end.</summary>
    public bool IsDone => Motion == null || (!Motion.IsLoop && time >= Motion.Seconds);

    /// <summary>Seconds since the motion began.</summary>
    public float Time
    {
        get => time;
        set => time = value;
    }

    /// <param name="blend">Seconds from the present pose into the new motion.</param>
    public void Play(PartMotion motion, float blend = 0.15f)
    {
        if (Motion == motion && motion.IsLoop) return;
        (Motion, time, blendTime) = (motion, 0, blend);
        Bind();
    }

    protected override void OnCreate()
    {
        Collect(Transform);
        Bind();
        blended = blendTime;
    }

    protected override void OnUpdate()
    {
        if (Motion == null) return;
        if (!ReferenceEquals(bound, Motion)) Bind();
        time += Clock.Delta * Speed;
        blended += Clock.Delta;
        var share = blended >= blendTime ? 1 : blended / blendTime;
        foreach (var part in parts) Move(part, Motion, share);
    }

    private void Move(Part part, PartMotion motion, float share)
    {
        var (position, turn, scale) = (part.RestPosition, part.RestTurn, part.RestScale);
        foreach (var track in part.Tracks)
        {
            if (track.Channel == PartChannel.Move) position += motion.ValueOf(track, Vector3.Zero, time);
            else if (track.Channel == PartChannel.Turn) turn = motion.ValueOf(track, part.RestTurn, time);
            else scale *= motion.ValueOf(track, Vector3.One, time);
        }

        var rotation = Rotation.FromEuler(turn);
        if (share < 1)
        {
            position = Vector3.Lerp(part.Before.Position, position, share);
            rotation = Quaternion.Slerp(part.Before.Turn, rotation, share);
            scale = Vector3.Lerp(part.Before.Scale, scale, share);
        }

        part.Transform.SetLocalPose(position, rotation, scale);
    }

    private void Bind()
    {
        (bound, blended) = (Motion, 0);
        foreach (var part in parts)
        {
            part.Before = (part.Transform.LocalPosition, part.Transform.LocalRotation, part.Transform.LocalScale);
            part.Tracks.Clear();
            if (Motion == null) continue;
            foreach (var track in Motion.Tracks)
                if (track.Part == part.Transform.Name) part.Tracks.Add(track);
        }
    }

    private void Collect(Transform above)
    {
        foreach (var child in above)
        {
            parts.Add(new(child));
            Collect(child);
        }
    }

    /// <summary>-30 instead of 330, so that blending takes the way that was meant.</summary>
    private static Vector3 Centered(Vector3 turn) =>
        new(Maths.AngleBetween(0, turn.X), Maths.AngleBetween(0, turn.Y), Maths.AngleBetween(0, turn.Z));
}
