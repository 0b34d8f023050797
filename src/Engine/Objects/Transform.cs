namespace Engine;

/// <summary>
/// Place, turn and scale of a scene object. x points right, y up, z forward. Angles are degrees about z, then x, then y.
/// </summary>
public partial class Transform : Component
{
    private const float MostDrift = 0.001f;

    private Vector3 localPosition;
    private Quaternion localRotation = Quaternion.Identity;
    private Vector3 localScale = Vector3.One;

    // The angles as they were last set: a half turn about y must not come back as half turns about x and z.
    private Vector3 localEuler;
    private bool isEulerKnown = true;

    // A stale transform has only stale ones below it.
    private bool isStale = true;

    // Made when first asked for: most of what is cloned is never looked at so closely.
    private WorldPose? worldPose;

    private sealed class WorldPose
    {
        public Matrix4x4 Matrix;
        public Quaternion Rotation;
        public Vector3 Euler;
        public Quaternion EulerIsOf;
    }

    /// <summary>Rises when its pose in the world may have changed, at least once between two reads of that pose.</summary>
    public int Version { get; private set; }

    public Vector3 LocalPosition
    {
        get => localPosition;
        set
        {
            if (localPosition == value) return;
            localPosition = value;
            Invalidate();
            OnMoved();
        }
    }

    public Quaternion LocalRotation
    {
        get => localRotation;
        set
        {
            if (localRotation == value) return;
            // Whoever turns something on and on multiplies tiny errors too, until it would be seen to swell.
            if (MathF.Abs(value.LengthSquared() - 1) > MostDrift && value != default) value = Quaternion.Normalize(value);
            localRotation = value;
            isEulerKnown = false;
            Invalidate();
        }
    }

    public Vector3 LocalScale
    {
        get => localScale;
        set
        {
            if (localScale == value) return;
            localScale = value;
            Invalidate();
        }
    }

    /// <summary>Each angle reads 0 to below 360, as it was last set.</summary>
    public Vector3 LocalEuler
    {
        get
        {
            if (!isEulerKnown)
            {
                localEuler = Engine.Rotation.ToEuler(localRotation);
                isEulerKnown = true;
            }

            return localEuler;
        }
        set
        {
            LocalRotation = Engine.Rotation.FromEuler(value);
            localEuler = Engine.Rotation.Wrap(value);
            isEulerKnown = true;
        }
    }

    public Vector3 Position
    {
        get
        {
            if (parent is null) return localPosition;
            return Fresh().Matrix.Translation;
        }
        set => LocalPosition = parent is null ? value : parent.ToLocal(value);
    }

    public Quaternion Rotation
    {
        get
        {
            if (parent is null) return localRotation;
            return Fresh().Rotation;
        }
        set => LocalRotation = parent is null ? value : Quaternion.Normalize(Quaternion.Inverse(parent.Rotation) * value);
    }

    /// <inheritdoc cref="LocalEuler"/>
    public Vector3 Euler
    {
        get
        {
            if (parent is null || parent.Rotation.IsIdentity) return LocalEuler;
            var pose = Fresh();
            if (pose.EulerIsOf != pose.Rotation)
            {
                pose.Euler = Engine.Rotation.ToEuler(pose.Rotation);
                pose.EulerIsOf = pose.Rotation;
            }

            return pose.Euler;
        }
        set
        {
            if (parent is null || parent.Rotation.IsIdentity)
            {
                LocalEuler = value;
                return;
            }

            Rotation = Engine.Rotation.FromEuler(value);
            var pose = Fresh();
            pose.Euler = Engine.Rotation.Wrap(value);
            pose.EulerIsOf = pose.Rotation;
        }
    }

    /// <summary>The scale as seen from outside; exact unless turned objects hang below unevenly scaled ones.</summary>
    public Vector3 WorldScale
    {
        get
        {
            if (parent is null) return localScale;
            var m = Matrix;
            return new(
                Vector3.Dot(new(m.M11, m.M12, m.M13), Right),
                Vector3.Dot(new(m.M21, m.M22, m.M23), Up),
                Vector3.Dot(new(m.M31, m.M32, m.M33), Forward));
        }
    }

    public Vector3 Right
    {
        get => Vector3.Transform(Vector3.UnitX, Rotation);
        set => Rotation = Engine.Rotation.Between(Vector3.UnitX, value);
    }

    public Vector3 Up
    {
        get => Vector3.Transform(Vector3.UnitY, Rotation);
        set => Rotation = Engine.Rotation.Between(Vector3.UnitY, value);
    }

    public Vector3 Forward
    {
        get => Vector3.Transform(Vector3.UnitZ, Rotation);
        set => Rotation = Engine.Rotation.Towards(value);
    }

    /// <summary>From local to world. Multiply a row vector with it.</summary>
    public Matrix4x4 Matrix => Fresh().Matrix;

    /// <summary>From world to local; directions without extent come out as zero.</summary>
    public Matrix4x4 InverseMatrix
    {
        get
        {
            if (Matrix4x4.Invert(Matrix, out var inverse)) return inverse;
            var o = ToLocal(Vector3.Zero);
            var x = ToLocal(Vector3.UnitX);
            var y = ToLocal(Vector3.UnitY);
            var z = ToLocal(Vector3.UnitZ);
            x -= o;
            y -= o;
            z -= o;
            return new(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, o.X, o.Y, o.Z, 1);
        }
    }

    public Vector3 ToWorld(Vector3 point) => Vector3.Transform(point, Matrix);

    public Vector3 ToLocal(Vector3 point)
    {
        if (parent is not null) point = parent.ToLocal(point);
        return Divide(Vector3.Transform(point - localPosition, Quaternion.Inverse(localRotation)), localScale);
    }

    /// <summary>Turned and scaled, but not moved.</summary>
    public Vector3 VectorToWorld(Vector3 vector) => Vector3.TransformNormal(vector, Matrix);

    /// <inheritdoc cref="VectorToWorld"/>
    public Vector3 VectorToLocal(Vector3 vector) => ToLocal(vector + Position);

    /// <summary>Only turned.</summary>
    public Vector3 DirectionToWorld(Vector3 direction) => Vector3.Transform(direction, Rotation);

    /// <inheritdoc cref="DirectionToWorld"/>
    public Vector3 DirectionToLocal(Vector3 direction) => Vector3.Transform(direction, Quaternion.Inverse(Rotation));

    public void SetPose(Vector3 position, Quaternion rotation)
    {
        Rotation = rotation;
        Position = position;
    }

    public void SetLocalPose(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        localPosition = position;
        localRotation = rotation;
        localScale = scale;
        isEulerKnown = false;
        Invalidate();
        OnMoved();
    }

    /// <summary>Moves along its own axes, or along those of the world.</summary>
    public void Translate(Vector3 way, bool inWorld = false) => Position += inWorld ? way : DirectionToWorld(way);

    /// <summary>Turns by angles about its own axes, or about those of the world.</summary>
    public void Rotate(Vector3 euler, bool inWorld = false)
    {
        var turn = Engine.Rotation.FromEuler(euler);
        if (inWorld) Rotation = Quaternion.Normalize(turn * Rotation);
        else LocalRotation = Quaternion.Normalize(LocalRotation * turn);
    }

    public void Rotate(Vector3 axis, float degrees, bool inWorld = false)
    {
        var turn = Engine.Rotation.About(axis, degrees);
        if (inWorld) Rotation = Quaternion.Normalize(turn * Rotation);
        else LocalRotation = Quaternion.Normalize(LocalRotation * turn);
    }

    /// <summary>Carries it round a point of the world.</summary>
    public void RotateAround(Vector3 point, Vector3 axis, float degrees)
    {
        var turn = Engine.Rotation.About(axis, degrees);
        SetPose(point + Vector3.Transform(Position - point, turn), Quaternion.Normalize(turn * Rotation));
    }

    public void LookAt(Vector3 target, Vector3? up = null)
    {
        var way = target - Position;
        if (way != Vector3.Zero) Rotation = Engine.Rotation.Towards(way, up);
    }

    /// <summary>Its local position was set, as opposed to derived by <see cref="Derive"/>.</summary>
    protected virtual void OnMoved() { }

    /// <summary>It hangs below another parent now.</summary>
    /// <param name="keptPose">Whether it stayed where it was in the world, or kept its values relative to the parent.</param>
    protected virtual void OnAttached(bool keptPose) { }

    /// <summary>Children were added, removed or put into another order.</summary>
    protected virtual void OnChildrenChanged() { }

    /// <summary>Its local position is already the one below a parent that it will get.</summary>
    internal virtual void KeepPositionBelow(Transform? newParent) { }

    /// <summary>Sets the local position of a transform that calculates it from other values.</summary>
    protected void Derive(Vector3 position)
    {
        if (localPosition == position) return;
        localPosition = position;
        Invalidate();
    }

    /// <summary>What hangs below moves along.</summary>
    protected void Invalidate()
    {
        Version++;
        if (isStale) return;
        isStale = true;
        for (var i = 0; i < childCount; i++) children[firstChild + i].Invalidate();
    }

    private static Vector3 Divide(Vector3 a, Vector3 b) =>
        new(b.X == 0 ? 0 : a.X / b.X, b.Y == 0 ? 0 : a.Y / b.Y, b.Z == 0 ? 0 : a.Z / b.Z);

    private WorldPose Fresh() => isStale || worldPose is null ? Refresh() : worldPose;

    private WorldPose Refresh()
    {
        var pose = worldPose ??= new();
        ref var matrix = ref pose.Matrix;
        matrix = Matrix4x4.CreateFromQuaternion(localRotation);
        matrix.M11 *= localScale.X;
        matrix.M12 *= localScale.X;
        matrix.M13 *= localScale.X;
        matrix.M21 *= localScale.Y;
        matrix.M22 *= localScale.Y;
        matrix.M23 *= localScale.Y;
        matrix.M31 *= localScale.Z;
        matrix.M32 *= localScale.Z;
        matrix.M33 *= localScale.Z;
        matrix.Translation = localPosition;
        pose.Rotation = localRotation;
        if (parent is not null)
        {
            var above = parent.Fresh();
            matrix *= above.Matrix;
            pose.Rotation = above.Rotation * localRotation;
        }

        isStale = false;
        return pose;
    }

    /// <summary>The local angles as they were last set, if they were.</summary>
    internal Vector3? KnownEuler => isEulerKnown ? localEuler : null;

    /// <summary>For the loader.</summary>
    internal void SetStored(Vector3 position, Quaternion turn, Vector3 scale, Vector3? euler)
    {
        localPosition = position;
        localRotation = turn;
        localScale = scale;
        localEuler = euler ?? default;
        isEulerKnown = euler is not null;
    }

    private protected void CopyPose(Transform source)
    {
        localPosition = source.localPosition;
        localRotation = source.localRotation;
        localScale = source.localScale;
        localEuler = source.localEuler;
        isEulerKnown = source.isEulerKnown;
    }
}
