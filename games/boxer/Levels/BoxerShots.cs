/*
 * Makes the templates of all shots, each a small ball with a body, a trail and a toy for its
 * looks. Add calls AddShot for every kind twice, once per side, so that the layer and the ending
 * of the name tell whose shot it is; the trap's ball comes last and exists once.
 */
using RazoRadidEnter;

namespace Content.BoxerGame;

/// <summary>What flies through the arena.</summary>
internal static class BoxerShots
{
    private const int EnemyShots = 14, PlayerShots = 15;

    public static void Add(Place shots)
    {
        foreach (var (layer, end) in new[] { (EnemyShots, ""), (PlayerShots, "_Player") })
        {
            // Gives bullet_Gun and bullet_Gun_Player: renaming a member of BulletType renames
            // both.
            AddShot(shots, $"bullet_{BulletType.Gun}{end}", "bullet", layer, 0.8f, 0.13f);
            AddShot(shots, $"bullet_{BulletType.Arrow}{end}", "bolt", layer, 2.2f, 0.1f);
            AddShot(shots, $"bullet_{BulletType.Cannon}{end}", "cannonball", layer, 1, 0.3f);
        }

        AddShot(shots, "bulletTrap", "cannonball", PlayerShots, 1, 0.3f);
    }

    private static void AddShot(Place shots, string name, string toy, int layer, float mass, float radius)
    {
        var shot = shots.Group(name).With<SphereCollider>(ball => ball.Radius = radius)
            .With<Body3D>(body =>
            {
                body.Mass = mass;
                body.GravityShare = 0.05f;
                // Checks the whole way between two steps, so that a small, fast ball does not skip
                // through something thin.
                body.Detection = Detection.Continuous;
            })
            .With<TrailRenderer>(way =>
            {
                way.Seconds = 0.2f;
                way.Look.StartWidth = radius * 1.6f;
                way.Look.StartColor = Color.White.Fade(0.7f);
                way.Look.EndColor = Color.White.Fade(0);
            })
            .With<ClearTrail>();
        shot.Object.Layer = layer;
        // The cannonball is lowered by its radius of 0.3 to sit within the collider; the others
        // stay at its middle.
        shot.Put($"toys/{toy}").At(0, toy == "cannonball" ? -radius : 0, 0);
    }
}
