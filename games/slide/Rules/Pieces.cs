/*
 * Lets the things standing on a board act on the ball. The hole and the ramp look up the current
 * level through DeziLevelMgr in each physics step and compare positions with its ball, while a
 * wall waits for a contact and takes the ball from that. They steer the ball through its flags,
 * forces and methods, and the hole hands over to the level once the ball is deep enough. The
 * moving piece knows no ball and follows the clock alone.
 */
using Quib;

namespace DiviveZeri.Dezi;

/// <summary>Draws the ball in when it comes near, and tells when it has dropped.</summary>
public sealed class DeziLevel_Hole : QuibMono
{
    private const float Depth = 0.45f;
    private const float Pull = 45;
    private const float Brake = 9;

    /// <summary>How near that is.</summary>
    public float area = 0.75f;

    private bool isInside;

    protected override void OnFixedUpdate()
    {
        if (Root.Any<DeziLevelMgr>()?.curLevel is not { IsDestroyed: false } level) return;
        var (part, ball) = (GetAbove<DeziQuibLevelPart>()!, level.ball!);
        if (part != level.curPart || part.isEnd) return;
        var way = Transform.Position - ball.Transform.Position;
        var isNear = new Vector2(way.X, way.Z).Length() < area;
        // Written while the ball is near and once more, as false, in the step when it leaves;
        // after that the flag is left alone.
        if (isNear || isInside) ball.passed = isNear;
        isInside = isNear;
        if (!isNear) return;
        var slow = ball.rb!.Velocity * Brake;
        // The pull grows with the distance and the brake with the speed, so the ball settles over
        // the middle instead of circling it.
        ball.rb.AddForce(new(way.X * Pull - slow.X, -Root.Any<ConfigMgr>()!.holeAreaGravity, way.Z * Pull - slow.Z));
        if (way.Y < Depth) return;
        // Set before the call, because the level stays on this board for another half second and
        // the next steps would report the drop again.
        part.isEnd = true;
        level.NextPartTransition();
    }
}

public enum WallType2
{
    Normal,

    /// <summary>Kicks the ball on.</summary>
    Bounce,

    /// <summary>Costs a heart.</summary>
    Death,
}

/// <summary>Whatever the ball can run into. It lights up for a moment.</summary>
public sealed class DeziLevel_Wall : QuibMono, IContactHooks
{
    private const float GlowSeconds = 0.7f;
    /// <summary>
    /// Indexed by the value of WallType2, so the order must match and a new kind needs a colour
    /// here.
    /// </summary>
    private static readonly Color[] Glows = [new(0.1f, 0.3f, 0.5f), new(0.5f, 0.45f, 0.1f), new(0.5f, 0.1f, 0.4f)];

    public WallType2 wallType;

    /// <summary>The ball runs along it.</summary>
    public bool follow;

    private MeshRenderer[] parts = [];
    private float glow;

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (contact.OtherObject.Get<DeziLevel_Ball>() is not { fired: true } ball) return;
        glow = 1;
        // A ball that follows the wall skips all below, even the loss of a heart on a Death wall.
        if (follow && ball.Follow(contact.Normal)) return;
        ball.Reflect(contact.Normal);
        Root.Any<QuibSfxMgr>()!.PlaySfxForAWhile("ball_strike", 2);
        if (wallType == WallType2.Death)
        {
            Root.Any<VibrationMgr>()!.PlayPreset(HapticType.RigidImpact);
            Root.Any<QuibVfxMgr>()!.PlayVfxForAWhile("hit", 1, contact.Point);
            ball.FailOnce();
            return;
        }

        Root.Any<VibrationMgr>()!.PlayPreset(wallType == WallType2.Bounce ? HapticType.SoftImpact : HapticType.LightImpact);
        if (wallType == WallType2.Bounce && ball.rb!.Velocity.Length() > 0.1f) ball.Bounce(Vector3.Normalize(ball.rb.Velocity with { Y = 0 }));
    }

    protected override void OnStart() => parts = [.. Object.GetAllBelow<MeshRenderer>()];

    protected override void OnUpdate()
    {
        if (glow <= 0) return;
        // Stops at exactly 0, so black is painted once before the early return takes over.
        glow = MathF.Max(0, glow - Clock.Delta / GlowSeconds);
        var color = Color.Lerp(new(0, 0, 0), Glows[(int)wallType], glow);
        foreach (var part in parts) part.Values.Set("_EmissionColor", color);
    }
}

/// <summary>Where the ball may leave the floor: a ramp.</summary>
public sealed class DeziLevel_Up : QuibMono
{
    /// <summary>Half of its width and length.</summary>
    public Vector2 reach;

    protected override void OnFixedUpdate()
    {
        if (Root.Any<DeziLevelMgr>()?.curLevel is not { IsDestroyed: false, ball: { } ball }) return;
        var way = ball.Transform.Position - Transform.Position;
        // Measured along the world's axes, whatever way the ramp is turned; reach.Y counts along
        // Z.
        if (MathF.Abs(way.X) < reach.X && MathF.Abs(way.Z) < reach.Y && MathF.Abs(way.Y) < 2) ball.canUp = true;
    }
}

/// <summary>Goes to and fro.</summary>
public sealed class CObjectPingPong : Component
{
    /// <summary>Seconds for one way.</summary>
    public float time = 1;

    public Vector3 startPos, endPos;

    protected override void OnFixedUpdate()
    {
        // With time 2, second 3 gives phase 1.5, thus 0.5: halfway back.
        var phase = Clock.Time / time % 2;
        Get<Body3D>()!.MoveTo(Transform.Parent!.ToWorld(Vector3.Lerp(startPos, endPos, (float)(phase < 1 ? phase : 2 - phase))));
    }
}
