/*
 * Builds a burner, a shower and a cup of water inside the level, each from groups with colliders,
 * toys and the Ele_ component that gets the parts it works with. Shower and Cup are handed a Wheel
 * as their driver, so that has to be built before them; Belt draws the link to it.
 */
using DiviveZeri.JaroHostageRig;

namespace Content.RigGame;

// Fire, and what puts it out.
internal sealed partial class RigSite
{
    public void Fire(float x, float y = Ground)
    {
        var burner = level.Group("Fire").At(x, y, 0).Box2D(new(1, 0.16f), new(0, 0.08f, 0));
        burner.Object.Layer = Layer.Wall;
        var toy = burner.Put("toys/burner").Turned(180);
        // The zone reaches from 0.2 to 0.9 above the burner, just clear of its solid box, which
        // ends at 0.16.
        burner.Group("Heat").At(0, 0.55f, 0).Zone2D(new(0.8f, 0.7f)).Object.Layer = Layer.Zone;
        burner.With<Body2D>(body => body.Kind = BodyKind.Static).With<Ele_Fire>(fire => fire.particle = toy.Object.Transform.Find("flames"));
    }

    /// <summary>Sprays downwards.</summary>
    public void Shower(float x, float y, Wheel driver)
    {
        var shower = level.Group("Shower").At(x, y, 0);
        shower.Put("toys/shower").At(0, 0.5f, Hanging).Turned(0, 110).Sized(1.2f);
        var spray = shower.Put("effects/jet").Turned(0, 0, 180).Sized(0.8f);
        var drops = spray.Object.Get<Emitter>()!;
        drops.Rate = 60;
        drops.Angle = 9;
        drops.Speed = (2, 3);
        drops.Lifetime = 1.3f;
        drops.Hits = ParticleHits.Flat;
        drops.Bounce = 0.2f;
        drops.PlaysWhenEnabled = false;
        spray.With<Ele_Water2>();
        Belt(driver, x, y + 0.4f);
        shower.With<Ele_Showerhead>(made => (made.otherFollowed, made.parList) = (driver, [drops]));
    }

    /// <summary>Full of water.</summary>
    public void Cup(float x, float y, Wheel driver, float speed)
    {
        const float Half = 0.62f;
        var cup = level.Group("Cup").At(x, y, 0).With<Body2D>(body => body.Kind = BodyKind.Kinematic);
        cup.Object.Layer = Layer.Wall;
        cup.Put("toys/tipping cup").Turned(180);
        // Two sides and a bottom. The top stays open.
        foreach (var (side, top, width, height) in new[] { (-Half, 0.37f, 0.14f, 1.1f), (Half, 0.37f, 0.14f, 1.1f), (0, -0.16f, 1.3f, 0.14f) })
            cup.Group("Side").At(side, top, 0).Box2D(new(width, height)).Object.Layer = Layer.Wall;
        Belt(driver, x, y);
        cup.With<Ele_UCup>(made => (made.otherFollowed, made.followMult) = (driver, speed));
        for (var i = 0; i < 9; i++)
        {
            // Remainder and whole division make three columns and three rows: drop 7 sits at x, y
            // + 0.72. The outer drops reach 0.49 from the middle, inside walls that begin at 0.55.
            // They belong to the level and not to the cup, so they can leave it.
            var drop = level.Group("Drop").At(x + (i % 3 - 1) * 0.34f, y + 0.12f + i / 3 * 0.3f, 0).With<CircleCollider2D>(disc => disc.Radius = 0.15f);
            drop.Object.Layer = Layer.Stone;
            drop.With<Body2D>(body => (body.Mass, body.Drag) = (0.1f, 0.5f)).With<Ele_Water>();
            drop.Put("toys/water bead").Turned(180);
        }
    }
}
