using Quib;

namespace DiviveZeri.ZoraZav;

/// <summary>
/// The eye on the camera's rig: it looks ahead of the player's fish, rises and sinks with it, so that the fish is always seen between the signs,
/// shows both when it meets the boss, and feels heavy bites.
/// </summary>
[Order(600)]
public sealed class SeaView : QuibMono
{
    private const float Ahead = 0.9f;
    private const float Share = 0.25f, Lowest = -1.2f, Highest = 1.5f;
    private const float Near = 10, Rise = 0.45f;
    private const float Rate = 3.5f;
    private const float JoltRate = 55, JoltFade = 7;

    /// <summary>Somebody to look at, instead of the way ahead.</summary>
    [NotStored] public Transform? Star;

    /// <summary>From the rig, and in the world.</summary>
    private Vector2 place, seen;

    private float jolt, joltTime;

    /// <param name="strength">In units.</param>
    public void Jolt(float strength) => (jolt, joltTime) = (strength, 0);

    protected override void OnLateUpdate()
    {
        var rig = Transform.Parent!.Position.AsVector2();
        var share = Clock.Share(Rate);
        if (Subject() is { } subject) place = seen + (subject - seen) * share - rig;
        else if (Root.Any<EatFishGameMgr>() is { player: { IsDestroyed: false } fish })
        {
            // The farther away it is, the less sand it needs to see.
            var rise = MathF.Max(0, Get<Camera>()!.HalfHeight - Near) * Rise;
            place += (new Vector2(Ahead, Math.Clamp(fish.Transform.Position.Y * Share, Lowest, Highest) + rise) - place) * share;
        }

        seen = rig + place;
        joltTime += Clock.Delta;
        var shaken = jolt * MathF.Exp(-JoltFade * joltTime) * MathF.Sin(JoltRate * joltTime);
        Transform.LocalPosition = new(place.X + shaken * 0.4f, place.Y + shaken, Transform.LocalPosition.Z);
    }

    /// <summary>Whom one should see, wherever the rig is.</summary>
    private Vector2? Subject()
    {
        if (Star is { IsDestroyed: false }) return new(Star.Position.X, Math.Clamp(Star.Position.Y, Lowest, Highest));
        if (Root.Any<EatFishGameMgr>() is not { isEnterBoss: true, player: { IsDestroyed: false } fish, boss: { IsDestroyed: false } boss }) return null;
        var isShown = Root.Any<CameraMgr>() is { follower: { isHasPos: true } };
        var middle = isShown ? boss.Transform.Position : (fish.Transform.Position + boss.Transform.Position) / 2;
        return new(middle.X, Math.Clamp(middle.Y, Lowest, Highest));
    }
}
