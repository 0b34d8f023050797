/*
 * Turns the state of the physics into a picture, with sounds and snow. BallPhysics calls
 * UpdateByPhysics late in the frame for place, mood and wings, while BallBehaviour calls
 * FixedUpdateByPhysics in each step for the turning. That turning is split: the outer transform
 * faces the course, and mBallTrans rolls inside it. Hit and Appear stretch the parent of
 * mBallTrans, so the roll is left alone.
 */
namespace ZirezUdode;

/// <summary>The penguin that one sees. He faces us until he is pushed, then tucks in his head and rolls.</summary>
public sealed class BallModel : Component
{
    private const float TurnShare = 0.25f, RollShare = 0.5f, FaceUs = 160, Long = 4, QuietSeconds = 0.6f;

    private Vector3 lookVelocity;
    private float lag, still, nextCry;
    private Mood mood;
    private Transform left = null!, right = null!;

    /// <summary>Rolls.</summary>
    public Transform mBallTrans = null!;

    /// <summary>His faces stretch what rolls: all else goes on above that.</summary>
    private Transform Toy => mBallTrans.Parent!;

    public void UpdateByPhysics(BallPhysics physics)
    {
        Transform.Position = physics.Seen;
        lag -= Clock.Delta;
        still = physics.velocityMagnitude < 0.3f ? still + Clock.Delta : 0;
        // The first match wins: fear hides surprise from a hit, which hides sleep after four quiet
        // seconds before the first touch.
        var wanted = physics.IsFalling || physics.IsLost || physics.velocity.Y < -7 ? Mood.Scared : lag > 0 ? Mood.Surprised
            : still > Long && physics.initState ? Mood.Sleepy : physics.velocityMagnitude > 7 ? Mood.Grin : Mood.Usual;
        if (GameManager.Instance!.State != GameState.End && wanted != mood) mBallTrans.Object.Feel(mood = wanted);
        // Frightened wings beat between 30 and 110; otherwise they lie at 0.
        var flap = wanted == Mood.Scared ? 70 + 40 * MathF.Sin(Clock.Time * 30) : 0;
        left.LocalEuler = new(0, 0, -flap);
        right.LocalEuler = new(0, 0, flap);
    }

    public void FixedUpdateByPhysics(BallPhysics physics)
    {
        if (GameManager.Instance!.State == GameState.End || physics.initState)
        {
            // A share of 1 sets him facing us at once while he waits; at the end 0.15 a step turns
            // him gently.
            Transform.Rotation = Rotation.Blend(Transform.Rotation, Rotation.FromEuler(0, FollowTarget.Instance!.Transform.Euler.Y + FaceUs, 0),
                physics.initState ? 1 : 0.15f);
            mBallTrans.LocalRotation = Rotation.Blend(mBallTrans.LocalRotation, Quaternion.Identity, physics.initState ? 1 : 0.15f);
            return;
        }

        var spin = physics.angularVelocity;
        if (spin != default) lookVelocity = spin;
        // Near standstill the spin is a poor guide, so the axis comes from the heading: (0, 0, 1)
        // gives (1, 0, 0), which the cross product below turns back into (0, 0, 1).
        if (physics.velocity.LengthSquared() < 0.001f) lookVelocity = Vector3.Cross(physics.heading, -Vector3.UnitY);
        lookVelocity.Y = 0;
        // It rolls about what it faces from the side.
        var ahead = Vector3.Cross(lookVelocity, Vector3.UnitY);
        if (ahead.LengthSquared() > 1e-6f) Transform.Rotation = Rotation.Blend(Transform.Rotation, Rotation.Towards(ahead), TurnShare);
        mBallTrans.LocalRotation *= Rotation.About(Vector3.UnitX, RollShare * (spin with { Y = 0 }).Length() * Clock.FixedStep);
    }

    /// <param name="strength">0 to 1.</param>
    public void Hit(float strength)
    {
        lag = 0.4f;
        World.Sounds.Play("snow hit", 0.3f + 0.5f * strength);
        // He only cries out once for a row of bumps.
        if (Clock.Time > nextCry) World.Sounds.Play("penguin", 0.3f + 0.5f * strength);
        // Silent bumps move this on too: of hits at 5, 5.5 and 6 seconds, the first alone makes
        // him cry.
        nextCry = Clock.Time + QuietSeconds;
        World.Effects.Play("snow", Transform.Position);
        Toy.PunchScale(new Vector3(0.15f), 0.3f);
    }

    /// <summary>Out of a heap of snow.</summary>
    public void Appear()
    {
        World.Sounds.Play("pop 2");
        World.Effects.Play("snow", Transform.Position, 1.6f);
        Toy.LocalScale = new(0.2f);
        Toy.ScaleTo(1, 0.3f).Ease(Ease.BackOut);
    }

    protected override void OnStart() => (left, right) = (Transform.FindDeep("left wing")!, Transform.FindDeep("right wing")!);
}
