/*
 * Builds the saw, the rotor and the hammer that MobLevels puts on the track. Each joins sculpted
 * shapes with a zone from Deadly, which carries DamageActor. What turns is kept in a group apart
 * from what stands still, and the zone hangs on whichever of them it has to follow. Glow, spikes
 * and face come from helpers that several hazards share.
 */
using Toys;
using zezoraridadadude.collision;

namespace Content.MobGame;

/// <summary>What takes people away: iron with an angry red face, and a red glow where it reaches.</summary>
internal static class MobHazards
{
    private static readonly ToyColor Iron = 0x8C7DB4, DarkIron = 0x4A3A70, Red = 0xE8473F, Cream = 0xFFF3D8, Ink = 0x2E2145, Wood = 0xA8683C, Glow = 0xFF7A66;

    /// <summary>A wheel with teeth that stands in the way.</summary>
    public static Place AddSaw(Place root)
    {
        // The zone belongs to the root and not to the wheel, so it does not turn with the spin.
        Deadly(root, new(3.4f, 2, 0.7f));
        root.Sculpt("Wheel", wheel =>
        {
            wheel.Can(1.75f, .34f, .08f).Turn(x: 90).Metal(Iron).Even();
            wheel.Add(tooth => tooth.Crystal(4, (.42f, 0), (0, .62f)).Scale(1, 1, .5f).At(y: 1.62f).Metal(Iron.Lighter(.2f)).Even().Around(14, Vector3.UnitZ));
        }, 1.5f).At(0, 1.1f, 0).With<Kit.Spin>(spin => spin.Speed = new(0, 0, -330));
        root.Sculpt("Face", face => AddFace(face, .95f), 1.6f).At(0, 1.2f, -.12f);
        root.Sculpt("Slot", slot =>
        {
            slot.Box(4.6f, .34f, 1.5f, .14f).At(y: .17f).Plastic(Red);
            slot.Box(.5f, .36f, 1.52f, .08f).At(-1.6f, .17f).Plastic(Cream).Row(4, x: 1.07f);
        }, 1.2f);
        return root;
    }

    /// <summary>Turns about its middle, with a spiked ball at each end.</summary>
    public static void AddRotor(Place root, float degrees)
    {
        AddGlow(root, 4.1f);
        root.Sculpt("Post", post =>
        {
            post.Lathe((1.25f, 0), (1.1f, .3f), (.5f, .5f), (.42f, 1.1f), (0, 1.1f)).Plastic(DarkIron);
            post.Ring(1.16f, .12f).At(y: .14f).Plastic(Red);
        }, 1.4f);
        // Zone, bar and spiked balls hang on this group, so they turn together, while post, glow
        // and face stay still on the root.
        var arm = root.Group("Rotor").With<CustomRotate>(turn => turn.Speed = degrees);
        Deadly(arm, new(7, 1, 1.1f));
        arm.Sculpt("Arm", bar =>
        {
            bar.Can(.26f, 5.6f, .04f).Turn(z: 90).At(y: 1.05f).Plastic(Cream).Even();
            bar.Can(.275f, .6f, .04f).Turn(z: 90).At(-2.1f, 1.05f).Plastic(Red).Row(4, x: 1.4f).Even();
            foreach (var side in new[] { -1, 1 }) bar.Add(AddSpikes).Scale(.9f).At(side * 3.1f, 1.05f);
        }, 1.4f);
        root.Sculpt("Face", face => AddFace(face, .72f), 1.6f).At(0, 1.35f, 0);
    }

    /// <summary>Stands beside the way, and its ball sweeps over one lane in each turn.</summary>
    public static void AddHammer(Place root)
    {
        const float reach = 14;
        root.With<CustomRotate>(turn => turn.Speed = 75);
        root.Sculpt("Mast", mast =>
        {
            mast.Can(1.5f, 5.6f, .3f).At(y: -4.6f).Cloth(DarkIron);
            mast.Can(.6f, 5, .1f).At(y: .4f).Wood(Wood);
            // 16.4 long about -5.8, the beam runs from -14, over the head, to 2.4, past the mast
            // and the iron block at 2.
            mast.Box(reach + 2.4f, .6f, .7f, .14f).At(1.2f - reach / 2, 3).Wood(Wood).Even();
            mast.Box(1.6f, 1.6f, 1.6f, .2f).At(2, 2.6f).Metal(Iron);
            for (var i = 0; i < 4; i++) mast.Ring(.2f, .08f).Turn(x: 90, y: i % 2 * 90).At(-reach, 2.5f - i * .3f).Metal(Iron).Even();
        }, 1.2f);
        // The head's own 0 lies 2 below the root's, so zone and glow start there, and the ball, 2
        // up, comes back to the root's height.
        var head = root.Group("Head").At(-reach, -2, 0);
        Deadly(head, new(3.6f, 4, 3.6f));
        AddGlow(head, 1.9f);
        head.Sculpt("Ball", AddSpikes, 1.5f).At(0, 2, 0).Sized(1.75f);
    }

    /// <summary>
    /// Half the height as centre makes the zone stand on its place: a height of 2 covers 0 to 2.
    /// </summary>
    public static void Deadly(Place at, Vector3 size) =>
        at.Zone(size, new(0, size.Y / 2, 0)).With<DamageActor>();

    private static void AddGlow(Place root, float radius) =>
        root.Sculpt("Reach", glow => glow.Lathe((radius - .22f, .04f), (radius - .22f, .05f), (radius, .05f), (radius, .04f))
            .Light(Glow), 2).Object.Get<MeshRenderer>()!.CastsShadow = false;

    private static void AddSpikes(ToyBuilder ball)
    {
        ball.Ball(.8f).Metal(DarkIron).Even();
        // At tilt 0 the 90 degrees lay the ring of eight spikes level; the two tilted rings get
        // five each.
        foreach (var tilt in new[] { 0, 52, -52 })
            ball.Add(ring => ring.Crystal(5, (.2f, 0), (0, .46f)).At(y: .74f).Metal(Iron.Lighter(.2f)).Even().Around(tilt == 0 ? 8 : 5, Vector3.UnitZ))
                .Turn(x: 90 + tilt);
    }

    /// <summary>Looks at those who come.</summary>
    private static void AddFace(ToyBuilder face, float size) => face.Add(head =>
    {
        // The face is laid out for radius 1 and scaled once at the end. Its features step towards
        // -z, pupils at -.51 before eyes at -.44, or the eyes would cover them.
        head.Ball(1, 1, .5f).Plastic(Red).Even();
        head.Button(.24f, .3f, .08f).Turn(y: 180).At(.36f, .12f, -.44f).Light(Cream).Mirrored();
        head.Button(.11f, .15f, .06f).Turn(y: 180).At(.32f, .08f, -.51f).Mark(Ink).Mirrored();
        head.Box(.6f, .15f, .14f, .05f).Turn(z: 26).At(.36f, .46f, -.42f).Mark(Ink).Mirrored();
        head.Box(.8f, .2f, .1f, .06f).At(y: -.42f, z: -.42f).Mark(Ink);
        head.Crystal(3, (.1f, 0), (0, .17f)).At(-.26f, -.52f, -.47f).Light(Cream).Row(3, x: .26f);
    }).Scale(size);
}
