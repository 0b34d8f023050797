namespace Toys;

public static partial class Ages
{
    /// <summary>With a golden tip.</summary>
    [Toy(Turned = 25, Above = 10)]
    public static void Pyramid(ToyBuilder pyramid)
    {
        for (var i = 0; i < 7; i++)
            pyramid.Box(6 - i * .8f, .62f, 6 - i * .8f, .05f).At(y: .3f + i * .6f).Cloth(i % 2 == 0 ? 0xF3C273 : 0xECB05C).Even();
        pyramid.Crystal(4, (.62f, 4.2f), (0, 5.1f)).Turn(y: 45).Metal(0xFFD34D);
    }

    [Toy(Turned = 25, Above = 10)]
    public static void Obelisk(ToyBuilder obelisk)
    {
        obelisk.Box(1.3f, .4f, 1.3f, .06f).At(y: .2f).Cloth(0xE3A457);
        obelisk.Crystal(4, (.58f, .4f), (.42f, 3.6f), (0, 4.2f)).Turn(y: 45).Cloth(0xF5C67C);
        obelisk.Box(.36f, .2f, .05f, .02f).At(y: 1.2f, z: .4f).Paint(0x2FB4B8).Row(4, y: .52f, z: -.03f);
    }

    [Toy(Turned = 25, Above = 10)]
    public static void Column(ToyBuilder column)
    {
        column.Box(1, .24f, 1, .05f).At(y: .12f).Cloth(0xF3E9EE);
        column.Lathe((.4f, .24f), (.34f, .36f), (.3f, 3), (.4f, 3.2f)).Cloth(White);
        column.Box(.06f, 2.6f, .06f, .02f).At(y: 1.7f, z: .32f).Cloth(0xE3D6E2).Around(8);
        column.Ball(.16f).At(.36f, 3.24f, .2f).Cloth(0xF3E9EE).Mirrored();
        column.Box(1, .22f, 1, .05f).At(y: 3.42f).Cloth(0xF3E9EE);
    }

    [Toy(Turned = 25, Above = 10)]
    public static void BrokenColumn(ToyBuilder column)
    {
        column.Box(1, .24f, 1, .05f).At(y: .12f).Cloth(0xF3E9EE);
        column.Lathe((0, 1.3f), (.3f, 1.5f), (.31f, 1.2f), (.34f, .36f), (.4f, .24f)).Cloth(White);
        column.Can(.3f, 1.1f, .04f).Turn(z: 90, y: 30).At(1, .3f, .5f).Cloth(White);
    }

    /// <summary>A temple of which one sees the whole front.</summary>
    [Toy(Turned = 20, Above = 10)]
    public static void Temple(ToyBuilder temple)
    {
        temple.Box(6, .3f, 4, .05f).At(y: .15f).Cloth(0xF3E9EE);
        temple.Box(5.4f, .3f, 3.4f, .05f).At(y: .42f).Cloth(White);
        temple.Lathe((.3f, .55f), (.24f, .7f), (.22f, 2.5f), (.32f, 2.65f)).At(-2.1f, 0, 1.3f).Cloth(White).Row(5, x: 1.05f).Row(2, z: -2.6f);
        temple.Box(5.4f, .36f, 3.4f, .05f).At(y: 2.8f).Cloth(0xF3E9EE);
        temple.Plate(Outline.Of((-2.9f, 0), (2.9f, 0), (0, 1.2f)), 3.5f, .05f).At(y: 2.98f).Cloth(0xF08A5A);
        temple.Plate(Outline.Of((-2.1f, 0), (2.1f, 0), (0, .8f)), .1f, .02f).At(y: 3.08f, z: 1.78f).Cloth(White);
    }

    [Toy(Turned = 20, Above = 8)] public static void GreenHill(ToyBuilder hill) => AddHill(hill, 0x96D067, 0x6FB85A);
    [Toy(Turned = 20, Above = 8)] public static void GoldenHill(ToyBuilder hill) => AddHill(hill, 0xE8BB52, 0xC98A3E);

    [Toy(Turned = 25, Above = 30)]
    public static void Crater(ToyBuilder crater)
    {
        crater.Lathe((1.5f, 0), (1.2f, .34f), (.95f, .36f), (.7f, .06f), (0, .03f)).Cloth(0xB8A4E8);
        crater.Ball(.2f, .14f, .2f).At(1.5f, .05f, .6f).Cloth(0xC9B8F2);
    }

    /// <summary>With a few round trees.</summary>
    private static void AddHill(ToyBuilder hill, ToyColor grass, ToyColor leaves)
    {
        hill.Lathe((0, 2), (.9f, 1.9f), (2, 1.5f), (3.2f, .8f), (4.4f, 0)).Cloth(hill.Main(grass)).Even();
        foreach (var (x, z, size) in new[] { (-1.6f, 1.2f, .5f), (-1, .8f, .42f), (1.3f, 1.4f, .54f), (2.1f, .4f, .4f), (.1f, -.2f, .46f) })
            hill.Ball(size, size * 1.1f, size).At(x, 2.2f - MathF.Sqrt(x * x + z * z) * .34f, z).Cloth(leaves);
    }

    /// <summary>It can be looked up to from far away.</summary>
    [Toy(Turned = 25, Above = 10)]
    public static void SmokingPeak(ToyBuilder peak)
    {
        peak.Lathe((.9f, 3.7f), (1.1f, 3.8f), (1.7f, 2.4f), (2.8f, 1), (4.2f, 0)).Cloth(0x9B6A5E);
        peak.Lathe((0, 3.5f), (.9f, 3.7f)).Light(0xFF8A2F);
        peak.Tube(.3f, .2f, (.7f, 3.74f, .6f), (1.2f, 2.6f, 1.1f), (1.7f, 1.5f, 1.5f)).Light(0xFF8A2F);
        peak.Tube(.24f, .16f, (-.8f, 3.74f, .5f), (-1.4f, 2.7f, 1)).Light(0xFFB01F);
        peak.Ball(.8f, .6f, .7f).At(.1f, 4.6f).Cloth(0xF5E6E0);
        peak.Ball(1.1f, .8f, .9f).At(.7f, 5.5f, -.3f).Cloth(0xFFF3EE);
    }
}
