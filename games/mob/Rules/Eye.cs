/*
 * Moves the camera late in each frame, in one of two ways. At first it follows a share of the
 * crowd's sideways place; once Watch is called, a glide to a seat near the given place takes over
 * and stays. Shake raises a level that OnLateUpdate wears down and adds to both.
 */
using zezoraridadadude.Script.GameCore.Level;

namespace zezoraridadadude.look;

/// <summary>On the camera: it goes aside with the crowd, trembles when something heavy falls, and looks at the best moment.</summary>
public sealed class Eye : Component
{
    private const float Share = 0.7f, Softness = 7, Calm = 2.2f, GlideSeconds = 0.75f;

    /// <summary>Of what it watches in the end.</summary>
    private static readonly Vector3 Seat = new(-1.5f, 8, -22);

    private float aside, shaking;
    private (Vector3 From, Quaternion Turn, Vector3 Goal, float Time)? glide;

    public static Eye? Of(World world) => world.Find<Eye>();

    /// <param name="strength">In units.</param>
    public void Shake(float strength) => shaking = MathF.Max(shaking, strength);

    public void Watch(Vector3 place) => glide = (Transform.Position, Transform.Rotation, place, 0);

    protected override void OnLateUpdate()
    {
        var time = Clock.UnscaledDelta;
        // The fall slows with the level but has a floor, so it does reach zero: 1.76 a second at
        // 0.8, 0.44 from 0.2 down.
        shaking = MathF.Max(0, shaking - Calm * time * MathF.Max(0.2f, shaking));
        var tremble = shaking * MathF.Sin((float)Clock.Time * 71) * 0.5f;
        if (glide is { } way)
        {
            way.Time = MathF.Min(GlideSeconds, way.Time + time);
            // The pattern gave a copy, so the new time has to be written back.
            glide = way;
            var share = (1 - MathF.Cos(MathF.PI * way.Time / GlideSeconds)) / 2;
            var goal = way.Goal + Seat;
            Transform.Position = Vector3.Lerp(way.From, goal, share) + new Vector3(tremble, tremble * 0.6f, 0);
            Transform.Rotation = Quaternion.Slerp(way.Turn, Rotation.Towards(way.Goal + new Vector3(0, 5.2f, 0) - goal), share);
            return;
        }

        var crowd = RunLevel.Instance!.MainPlayer;
        if (crowd == null) return;
        // The limit of 1 keeps a frame longer than 1/7 second from overshooting.
        aside += (crowd.Transform.LocalPosition.X * Share - aside) * MathF.Min(1, Softness * time);
        Transform.LocalPosition = Transform.LocalPosition with { X = aside + tremble };
    }
}
