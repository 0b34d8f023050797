/*
 * Builds a cannon under a given root: an animator, a sculpted carriage with a tilted gun on it,
 * and two helpers that cheer from a flip book. The firing clip finds its parts by the paths "Body"
 * and "Body/Gun", so the groups must keep these names. Pivot and Ahead place the gun and also
 * start and end its recoil, which keeps it from jumping when the clip begins or stops.
 */
using Toys;

namespace Content.MobGame;

/// <summary>What the crowd gets into at the end of its way: as blue as they are, and a little newer with each age.</summary>
internal static class MobCannon
{
    private const float Rise = 58, Pivot = 1.75f, Ahead = 0.2f;

    private static readonly ToyColor Blue = 0x2F86F0, Gold = 0xFFB01F, Plank = 0xA8683C;

    /// <summary>Barrel, rings, wheels.</summary>
    private static readonly (ToyColor Barrel, ToyColor Rings, ToyColor Wheels)[] Ages =
    [
        (0xB87443, Blue, 0x8A5438), (0x7C8AC4, Gold, 0x8A5438), (0x2F6FE0, Gold, 0xB4532F), (0xEDF0FF, Blue, 0x5A6CC0),
    ];

    /// <param name="crew">Two of them serve it.</param>
    public static SceneObject Make(Place root, int age, FlipPictures crew, float size)
    {
        var firing = new AnimatorController { Name = "Fort" };
        firing.States.AddRange([new("Rest", null), new("Fire", Fire())]);
        root.With<Animator>(animator => animator.Controller = firing);
        // Ages has four entries, so an age outside 0 to 3 throws.
        var (barrel, rings, wheels) = Ages[age];
        var body = root.Group("Body");
        body.Sculpt("Carriage", carriage =>
        {
            carriage.Box(.34f, .8f, 3, .14f).Turn(x: -8).At(.95f, .95f, -.3f).Wood(Plank).Mirrored();
            carriage.Can(.16f, 3.6f, .04f).Turn(z: 90).At(y: 1.15f, z: .3f).Metal(0x6B5A86);
            foreach (var side in new[] { -1, 1 })
                carriage.Add(wheel =>
                {
                    wheel.Ring(1, .2f).Wood(wheels).Even();
                    wheel.Can(.09f, 1.8f, .02f).Turn(z: 90).Wood(wheels.Lighter(.2f)).Row(1).Even();
                    wheel.Can(.09f, 1.8f, .02f).Turn(x: 90).Wood(wheels.Lighter(.2f)).Even();
                    wheel.Ball(.34f, .2f, .34f).Metal(Gold).Even();
                }).Turn(z: 90).At(side * 1.62f, 1.18f, .3f);
        }, 1.6f);
        var gun = body.Group("Gun").At(0, Pivot, Ahead);
        gun.Sculpt("Barrel", tube =>
        {
            // Pairs of radius and height. The outline turns inwards at the muzzle, 1.7, and runs
            // down to 0.6, which leaves a bore 1.1 deep.
            tube.Lathe((0, -1.7f), (.5f, -1.6f), (.95f, -1.15f), (1.05f, -.5f), (.86f, 1.7f), (.86f, 1.7f), (.68f, 1.7f), (.64f, .6f), (0, .6f)).Turn(x: Rise)
                .Paint(barrel).Even();
            // Each ring is placed along the upright barrel and then turned by the same Rise, so it
            // stays around the tube.
            foreach (var (at, radius, thick) in new[] { (-.9f, 1.04f, .13f), (.3f, .98f, .11f), (1.66f, .88f, .19f) })
                tube.Add(ring => ring.Ring(radius, thick).At(y: at).Metal(rings).Even()).Turn(x: Rise);
            tube.Add(end =>
            {
                end.Ball(.3f).At(y: -1.85f).Metal(rings).Even();
                end.Plate(Toys.Outline.Star(.5f).Rounded(.07f), .16f, .05f).Turn(x: -52).At(y: -1.36f, z: -.78f).Metal(Gold).Even();
            }).Turn(x: Rise);
        }, 1.8f);
        // The sides mirror each other: the helpers face 204 and 156 degrees, both turned a little
        // inwards or outwards alike.
        foreach (var side in new[] { -1, 1 })
            root.Group("Helper").At(side * 2.95f, 0, .9f).Turned(180 - side * 24).Sized(size).FlipBook(crew, "cheer")
                .With<BlobShadow>(spot => spot.Radius = 0.62f);
        return root.Object;
    }

    private static Clip Fire()
    {
        var clip = new Clip("fire", 0.42f);
        // Within 0.05 seconds the gun drops from 1.75 to 1.4 and kicks back from 0.2 to -0.55,
        // then swings past its place to 0.28 before it settles.
        clip.Add("Body/Gun", "Position", Curve.Constant(0), Curve.Flat((0, Pivot), (0.05f, Pivot - 0.35f), (0.3f, Pivot)),
            Curve.Flat((0, Ahead), (0.05f, Ahead - 0.75f), (0.3f, Ahead + 0.08f), (0.42f, Ahead)));
        clip.Add("Body", "Turn", Curve.Flat((0, 0), (0.08f, -7), (0.3f, 2), (0.42f, 0)), Curve.Constant(0), Curve.Constant(0));
        var wide = Curve.Flat((0, 1), (0.04f, 1.14f), (0.2f, 0.97f), (0.42f, 1));
        clip.Tracks.Add(new("Body/Gun", "Scale", wide, wide, Curve.Flat((0, 1), (0.04f, 0.86f), (0.2f, 1.06f), (0.42f, 1))) { IsFactor = true });
        return clip;
    }
}
