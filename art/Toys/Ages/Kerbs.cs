namespace Toys;

public static partial class Ages
{
    // Four units along the way of each land; their inner side lies at x = 0.

    [Toy(Above = 35)]
    public static void StoneKerb(ToyBuilder kerb)
    {
        ToyColor[] stones = [0xC9B8A6, 0xB5A596, 0xD8C8B2];
        for (var i = 0; i < 5; i++)
            kerb.Ball(.34f + i % 2 * .08f, .3f + i % 3 * .08f, .42f).Turn(y: i * 50).At(.3f + i % 2 * .08f, .08f, i * .8f - 1.6f).Cloth(stones[i % 3]);
    }

    [Toy(Above = 35)]
    public static void SandstoneKerb(ToyBuilder kerb)
    {
        kerb.Box(.5f, .5f, 1.9f, .08f).At(.26f, .15f, -1).Cloth(0xF0B56A).Row(2, z: 2);
        kerb.Box(.56f, .12f, .5f, .03f).At(.26f, .42f, -1).Paint(0x2FB4B8).Row(2, z: 2);
    }

    [Toy(Above = 35)]
    public static void MarbleKerb(ToyBuilder kerb)
    {
        kerb.Box(.5f, .2f, 4, .04f).At(.26f, .1f).Cloth(0xF3E9EE);
        kerb.Lathe((.1f, .2f), (.19f, .4f), (.09f, .62f), (.13f, .74f)).At(.26f, 0, -1.6f).Cloth(White).Row(5, z: .8f);
        kerb.Box(.4f, .16f, 4, .05f).At(.26f, .82f).Cloth(White);
    }

    [Toy(Above = 35)]
    public static void CastleKerb(ToyBuilder kerb)
    {
        kerb.Box(.5f, .5f, 4, .05f).At(.26f, .2f).Cloth(0xC9C2DA);
        kerb.Box(.5f, .34f, .7f, .06f).At(.26f, .6f, -1.34f).Cloth(0xDCD6E8).Row(3, z: 1.34f);
    }

    /// <summary>Posts of a pier, with a rope between them.</summary>
    [Toy(Above = 35)]
    public static void RopeKerb(ToyBuilder kerb)
    {
        kerb.Can(.2f, 2.3f, .06f).At(.22f, -.25f, -1).Wood(Wood).Row(2, z: 2);
        kerb.Can(.215f, .16f, .03f).At(.22f, .72f, -1).Cloth(White).Row(2, z: 2);
        kerb.Tube(.06f, (.22f, .66f, -1), (.22f, .42f, 0), (.22f, .66f, 1)).Cloth(Cream);
        kerb.Tube(.06f, (.22f, .46f, 2), (.22f, .66f, 1)).Cloth(Cream);
        kerb.Tube(.06f, (.22f, .46f, -2), (.22f, .66f, -1)).Cloth(Cream);
    }

    [Toy(Above = 35)]
    public static void SnowKerb(ToyBuilder kerb)
    {
        for (var i = 0; i < 4; i++) kerb.Ball(.5f + i % 2 * .14f, .42f + i % 3 * .1f, .66f).At(.44f, 0, i - 1.5f).Cloth(0xFFFFFF);
    }

    [Toy(Above = 35)]
    public static void FenceKerb(ToyBuilder kerb)
    {
        kerb.Box(.2f, 1.05f, .2f, .05f).At(.2f, .5f, -1).Wood(0xD9803F).Row(2, z: 2);
        kerb.Box(.1f, .17f, 4, .03f).At(.2f, .44f).Wood(0xE9A45E).Row(2, y: .34f);
    }

    [Toy(Above = 35)]
    public static void HedgeKerb(ToyBuilder kerb)
    {
        for (var i = 0; i < 4; i++) kerb.Ball(.42f, .46f + i % 2 * .08f, .62f).At(.34f, .14f, i - 1.5f).Cloth(i % 2 == 0 ? 0xE8883A : 0xD9602F);
    }

    [Toy(Above = 35)]
    public static void StreetKerb(ToyBuilder kerb)
    {
        kerb.Box(.5f, .3f, 1.98f, .05f).At(.26f, .13f, -1).Cloth(0xF1ECF8).Row(2, z: 2);
        kerb.Box(.52f, .31f, .9f, .05f).At(.26f, .13f, -1).Cloth(Enemy).Row(2, z: 2);
    }

    /// <summary>With a lamp in it.</summary>
    [Toy(Above = 35)]
    public static void GlowKerb(ToyBuilder kerb)
    {
        kerb.Box(.5f, .4f, 4, .12f).At(.26f, .16f).Paint(White);
        kerb.Box(.2f, .12f, 3.9f, .05f).At(.24f, .38f).Light(0x6FF3FF);
    }
}
