namespace Kit;

/// <summary>
/// For a figure on a canvas: it runs and looks where it goes as long as it is being moved, then turns back to us.
/// Its animator needs a parameter "isMoving".
/// </summary>
public sealed class Stride : Component
{
    private const float TurnsPerSecond = 12;
    private const float SlowestMove = 20;

    public Animator Figure = null!;

    /// <summary>Degrees from which it is seen; the ground is that much flatter than the canvas.</summary>
    public float Above = 58;

    private float rest;
    private Vector3 before;

    protected override void OnStart() => (rest, before) = (Figure.Transform.LocalEuler.Y, Transform.LocalPosition);

    protected override void OnUpdate()
    {
        if (Clock.Delta <= 0) return;
        var way = Transform.LocalPosition - before;
        before = Transform.LocalPosition;
        var isMoving = way.Length() > SlowestMove * Clock.Delta;
        Figure.Set("isMoving", isMoving);
        var wanted = isMoving ? MathF.Atan2(way.X, way.Y / MathF.Sin(Above * MathF.PI / 180)) * 180 / MathF.PI : rest;
        var turn = Figure.Transform.LocalEuler.Y;
        Figure.Transform.LocalEuler = new(0, turn + Maths.AngleBetween(turn, wanted) * Clock.Share(TurnsPerSecond), 0);
    }
}
