namespace Engine;

/// <summary>Carries its object along a way at an even pace.</summary>
public sealed class SplineFollower : MotionPlayer
{
    public Spline Path = new();

    /// <summary>Points of the way are meant as seen from here; null means the world.</summary>
    public Transform? Origin;

    /// <summary>Units a second; negative goes back.</summary>
    public float Speed = 1;

    /// <summary>To the right of the way, above it, and ahead.</summary>
    public Vector3 Offset;

    /// <summary>Degrees on top of the direction of the way.</summary>
    public Vector3 Turn;

    public bool Turns = true;

    /// <summary>Turns only to the sides, never up or down.</summary>
    public bool StaysUpright;

    public bool IsLoop;
    public bool IsMoving = true;

    /// <summary>0 at the start of the way, 1 at its end.</summary>
    public float Fraction;

    /// <summary>It has arrived at an end of the way: 0 or 1. A loop tells it in every turn.</summary>
    public event Action<float>? Ended;

    /// <summary>Units to the end of the way.</summary>
    public float Rest => (1 - Fraction) * Path.Length;

    public override void Step(float seconds)
    {
        if (seconds > 0 && !IsMoving) return;
        var length = Path.Length;
        if (length <= 0) return;
        Fraction += seconds * Speed / length;
        var isOver = Fraction is > 1 or < 0 || (Fraction == 1 && Speed > 0 && seconds > 0);
        var end = Fraction >= 1 ? 1 : 0;
        if (isOver) Fraction = IsLoop ? Maths.Repeat(Fraction, 1) : end;
        if (isOver && !IsLoop) IsMoving = false;
        Place();
        if (isOver) Ended.Tell(end);
    }

    /// <summary>Puts the object where it belongs now.</summary>
    public void Place()
    {
        var point = Path.At(Fraction);
        var way = Path.DirectionAt(Fraction);
        if (Origin != null)
        {
            point = Origin.ToWorld(point);
            way = Origin.DirectionToWorld(way);
        }

        if (StaysUpright) way.Y = 0;
        var facing = Rotation.Towards(way);
        Transform.Position = point + Vector3.Transform(Offset, facing);
        if (Turns) Transform.Rotation = facing * Rotation.FromEuler(Turn);
    }
}
