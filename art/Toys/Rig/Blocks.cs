namespace Toys;

public static partial class Rig
{
    // White, so that a game can paint them as it likes.

    /// <summary>A cube of one unit for floors and ledges; its face, "front", can be painted by itself.</summary>
    [Toy(Turned = 25, Above = 12)]
    public static void WorkBlock(ToyBuilder block)
    {
        block.Box(1, 1, 1, .05f).At(y: .5f).Cloth(0xFFFFFF).Even();
        block.Part("front", 0, .5f, .5f).Box(.8f, .8f, .06f, .03f).Cloth(0xFFFFFF).Even();
    }

    /// <summary>Two by two units of a wall with holes, to hang machines on. Its face is at z = 0.</summary>
    [Toy(Turned = 15, Above = 6)]
    public static void WorkWall(ToyBuilder wall)
    {
        wall.Box(2, 2, .12f, 0).At(y: 1, z: -.06f).Cloth(0xFFFFFF).Even();
        wall.Disc(.045f, .02f).At(-.75f, .25f).Cloth(0xDDD6E6).Even().Row(4, x: .5f).Row(4, y: .5f);
    }

    /// <summary>The shape of a wheel on the wall, two units wide.</summary>
    [Toy(Turned = 15, Above = 6)]
    public static void WorkCog(ToyBuilder cog)
    {
        cog.Plate(Outline.Star(1, 14, .84f).Rounded(.05f), .04f, .01f).Cloth(0xF1ECF5).Even();
        cog.Disc(.56f, .05f).Cloth(0xFFFFFF).Even();
        cog.Disc(.2f, .06f).Cloth(0xF1ECF5).Even();
    }

    /// <summary>A drop that rolls. Many of them fill a cup.</summary>
    [Toy(Turned = 20, Above = 8)]
    public static void WaterBead(ToyBuilder bead)
    {
        bead.Ball(.17f).Paint(Sky).Even();
        bead.Ball(.05f).At(-.06f, .08f, .14f).Light(White).Even();
    }
}
