namespace ZiredozEdarazEnter;

/// <summary>Lets a honeycomb turn on its axle: each shot pushes it a little.</summary>
public sealed class LockLevelRounded : Component
{
    private static readonly Vector3 Middle = new(0, 2.1f, 0);

    private Quaternion newRot = Quaternion.Identity;

    private Transform Wheel => Get<creatorBall>()!.Meshes;

    /// <summary>Puts the axle into the middle, and everything round it.</summary>
    public void Centre(Square axle)
    {
        var way = axle.Transform.LocalPosition;
        foreach (var cell in Wheel) cell.LocalPosition -= way;
        Wheel.Position = Middle;
    }

    /// <summary>The farther from the line between cannon and axle a bubble settles, the more it turns.</summary>
    public void Rotate(Vector3 ball)
    {
        var toCannon = Flat(mainscript.Instance!.boxCatapult.Position - ball);
        var fromAxle = Flat(ball - Wheel.Position);
        var lengths = toCannon.Length() * fromAxle.Length();
        if (lengths < 1e-5f) return;
        var angle = MathF.Acos(Math.Clamp(Vector2.Dot(toCannon, fromAxle) / lengths, -1, 1)) / 4;
        newRot = Wheel.LocalRotation * Quaternion.CreateFromAxisAngle(-Vector3.UnitZ, Wheel.Position.X < ball.X ? -angle : angle);
        SoundBase.Instance!.PlaySound(SoundBase.Instance.kreakWheel);
    }

    protected override void OnUpdate() => Wheel.LocalRotation = Quaternion.Slerp(Wheel.LocalRotation, newRot, Clock.Delta);

    private static Vector2 Flat(Vector3 way) => new(way.X, way.Y);
}
