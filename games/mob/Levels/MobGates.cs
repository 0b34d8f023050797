/*
 * Builds the shapes of the gates and of the bomb; the zones, numbers and behaviour that make them
 * work are added by MobLevels. Plain gates and copiers share AddFrame and differ in colour, width
 * and ornament, while the fort gate and the bomb gate share AddArch. After its own shapes each
 * gate calls MobLand.AddGateTrim with the lower and upper edge of its board, so that every land
 * can dress it.
 */
using Toys;
using zezoraridadadude.look;

namespace Content.MobGame;

/// <summary>What the crowd runs through. All of it faces those who come.</summary>
internal static class MobGates
{
    /// <summary>As wide as a lane.</summary>
    public const float Wide = 5.6f;

    private static readonly ToyColor Blue = 0x2F86F0, Red = 0xE8473F, Violet = 0x8E5BE0, Steel = 0x6B5A86, Gold = 0xFFB01F;

    /// <summary>Two posts, a board for the number at 4.1, and light between them.</summary>
    public static void AddGate(Place root, bool isGood) => AddFrame(root, isGood ? Blue : Red, Wide, isGood);

    public static void AddCopier(Place root, float wide) => AddFrame(root, Violet, wide, isGood: true);

    /// <summary>
    /// The posts' middle lies .3 inside each edge, 2.5 for a width of 5.6. MobLand.AddGateTrim uses
    /// the same sum, so the two have to change together.
    /// </summary>
    private static void AddFrame(Place root, ToyColor color, float wide, bool isGood)
    {
        root.Sculpt("Gate", gate =>
        {
            var side = wide / 2 - .3f;
            gate.Can(.26f, 3.6f, .05f).At(side, 1.8f).Plastic(0xE4E0EE).Mirrored();
            gate.Can(.28f, .5f, .04f).At(side, .95f).Plastic(color).Row(3, y: .95f).Mirrored();
            gate.Can(.46f, .34f, .12f).At(side, .17f).Plastic(color.Darker()).Mirrored();
            gate.Box(wide, 1.9f, .5f, .24f).At(y: 4.1f).Plastic(color.Darker(.1f));
            gate.Box(wide - .36f, 1.5f, .5f, .2f).At(y: 4.1f, z: -.05f).Plastic(color);
            if (isGood) gate.Ball(.3f).At(side + .1f, 5.15f).Metal(Gold).Mirrored();
            else gate.Crystal(5, (.34f, 0), (0, .8f)).At(side + .1f, 4.95f).Metal(Steel).Mirrored();
            gate.Box(wide - .9f, 3.1f, .08f, .02f).At(y: 1.6f).Bubble(color.Lighter(.2f));
        }, 1.6f);
        root.Sculpt("Light", light => light.Box(wide - .7f, .05f, 1.5f, .02f).At(y: .03f).Light(color.Lighter(.35f)),
            1).Object.Get<MeshRenderer>()!.CastsShadow = false;
        // The board is 1.9 high about 4.1, so its edges lie at 3.15 and 5.05; the lands hang and
        // lay their trim by these.
        MobLand.AddGateTrim(root, wide, 3.15f, 5.05f);
    }

    /// <summary>A castle's gate with a golden cannon over it: here the crowd gets into its own.</summary>
    public static void AddFortGate(Place root)
    {
        root.Sculpt("Gate", gate =>
        {
            AddArch(gate, 0xDDB795, Blue);
            gate.Add(cannon => AddCannon(cannon)).Turn(y: 180).Scale(1.15f).At(y: 5.5f);
        }, 1.6f);
        // These are the edges of the lintel in AddArch: 4.2 less and plus .7.
        MobLand.AddGateTrim(root, Wide, 3.5f, 4.9f);
    }

    /// <summary>Behind it all is over, and it looks like that.</summary>
    public static void AddBombGate(Place root)
    {
        root.Sculpt("Gate", gate =>
        {
            AddArch(gate, 0x6A4A84, Red);
            gate.Crystal(5, (.3f, 0), (0, .9f)).At(-2.1f, 5.1f).Metal(0xA99BC4).Row(5, x: 1.05f);
        }, 1.6f);
        // Sway goes on the ball and the position on the group round it, so the arch stays still.
        root.Group("Bomb").At(0, 2.05f, -.2f).Sculpt("Ball", AddBomb).Sized(1.55f).With<Sway>(sway => sway.Turn = new(0, 0, 9));
    }

    /// <summary>
    /// Drawn about its own middle with radius 1 and its face towards -z; callers place it and scale
    /// it if need be.
    /// </summary>
    public static void AddBomb(ToyBuilder bomb)
    {
        bomb.Ball(1).Paint(0x3A2A63);
        bomb.Can(.32f, .3f, .06f).At(y: 1).Metal(0x6B5A86);
        bomb.Tube(.08f, (0, 1.1f, 0), (.05f, 1.4f, 0), (.3f, 1.5f, 0), (.42f, 1.35f, 0)).Cloth(0xF2DDB0);
        bomb.Ball(.17f).At(.44f, 1.32f).Light(Gold);
        bomb.Button(.2f, .26f, .06f).Turn(y: 180).At(.34f, .16f, -.94f).Light(0xFFF3D8).Mirrored();
        bomb.Button(.09f, .13f, .05f).Turn(y: 180).At(.3f, .12f, -1).Mark(0x2E2145).Mirrored();
        bomb.Box(.56f, .13f, .12f, .05f).Turn(z: 24).At(.34f, .46f, -.92f).Mark(Red).Mirrored();
        bomb.Tube(.06f, (-.3f, -.42f, -.92f), (0, -.3f, -.97f), (.3f, -.42f, -.92f)).Light(0xFFF3D8);
    }

    /// <summary>
    /// Pillars reach from 1.8 to 2.8 on each side, which leaves 3.6 to pass through and makes 5.6
    /// in all. These numbers match Wide but do not follow it.
    /// </summary>
    private static void AddArch(ToyBuilder gate, ToyColor stone, ToyColor cloth)
    {
        gate.Box(1, 3.6f, 1.2f, .16f).At(2.3f, 1.8f).Cloth(stone).Mirrored();
        gate.Box(1.16f, .4f, 1.36f, .12f).At(2.3f, .2f).Cloth(stone.Darker(.2f)).Mirrored();
        gate.Box(5.6f, 1.4f, 1.2f, .16f).At(y: 4.2f).Cloth(stone);
        gate.Box(.7f, .7f, 1.3f, .12f).At(-2.44f, 5.1f).Cloth(stone.Lighter(.12f)).Row(2, x: 4.88f);
        gate.Box(.8f, 1.6f, .08f, .03f).At(2.3f, 2.5f, -.64f).Cloth(cloth).Mirrored();
    }

    private static void AddCannon(ToyBuilder cannon)
    {
        // The profile climbs the outside to the muzzle at 1.6, turns in and goes back down to 1,
        // which leaves a bore .6 deep.
        cannon.Lathe((0, -.9f), (.4f, -.8f), (.62f, -.4f), (.6f, .2f), (.48f, 1.3f), (.62f, 1.34f), (.62f, 1.6f), (.4f, 1.6f), (.38f, 1), (0, 1)).Turn(x: 62)
            .At(y: .7f).Metal(Gold).Even();
        cannon.Can(.62f, .26f, .08f).Turn(z: 90).At(.66f, .5f, -.1f).Wood(0x8A5A3C).Mirrored();
    }
}
