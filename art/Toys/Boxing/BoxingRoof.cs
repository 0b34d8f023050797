namespace Toys;

public static partial class Boxing
{
    /// <summary>The top of a high house: tiles, a bright edge, and below it many windows.</summary>
    [Toy(Turned = 200, Above = 30)]
    public static void BoxingRoof(ToyBuilder roof)
    {
        var tile = roof.Main(0xF2B3A6);
        roof.Box(9, .4f, 9, .05f).At(y: -.21f).Cloth(tile.Darker(.1f));
        for (var x = 0; x < 6; x++)
            for (var z = 0; z < 6; z++)
                roof.Box(1.38f, .06f, 1.38f, .03f).At(x * 1.42f - 3.55f, -.03f, z * 1.42f - 3.55f).Cloth((x + z) % 2 == 0 ? tile.Lighter(.26f) : tile);
        AddRing(roof, White, 0x8E63CE);
        foreach (var turn in new[] { 0, 90, 180, 270 })
        {
            roof.Add(side =>
            {
                side.Box(9.3f, .42f, .34f, .1f).At(y: -.16f, z: Half).Plastic(Marigold);
                for (var i = 0; i < 7; i++) side.Box(.62f, .44f, .36f, .1f).At(i * 1.32f - 3.96f, -.16f, Half).Plastic(0x4E3A80);
            }).Turn(y: turn);
        }

        // The house below.
        roof.Box(8.7f, 15, 8.7f, .06f).At(y: -7.9f).Cloth(0x8C6BC4);
        roof.Box(9.1f, .3f, 9.1f, .08f).At(y: -.75f).Cloth(0xC9A4E4);
        for (var row = 0; row < 5; row++)
        {
            roof.Box(8.9f, .16f, 8.9f, .04f).At(y: -3.5f - row * 2.5f).Cloth(0xB48FDA);
            for (var i = 0; i < 5; i++)
            {
                var isLit = (i * 3 + row * 2) % 5 != 1;
                var window = roof.Box(1, 1.35f, .1f, .05f).At(i * 1.66f - 3.32f, -2.2f - row * 2.5f, -4.36f);
                if (isLit) window.Light(0xFFE08A);
                else window.Cloth(0x5B4394);
            }
        }
    }

    /// <summary>The town round it in the evening, seen from far above. Some of its roofs are as high.</summary>
    [Toy(Turned = 200, Above = 30)]
    public static void BoxingTown(ToyBuilder town)
    {
        const float street = -15;
        town.Box(150, .2f, 150, 0).At(y: street).Cloth(town.Main(0x4B3884)).Even();
        foreach (var z in new[] { -9.4f, 16 })
        {
            town.Box(150, .1f, 3.6f, 0).At(y: street + .12f, z: z).Cloth(0x62509E).Even();
            for (var i = 0; i < 15; i++) town.Box(1, .04f, .18f, 0).At(i * 2.6f - 18, street + .2f, z).Cloth(0xFFE9B8).Even();
        }

        foreach (var x in new[] { -8.6f, 8.6f }) town.Box(3.4f, .1f, 150, 0).At(x, street + .1f).Cloth(0x62509E).Even();
        (Action<ToyBuilder> Car, float X, float Z, float Turn)[] cars =
        [
            (Vehicles.Taxi, -4, -9.9f, 90), (Vehicles.Bus, 2.6f, -8.7f, -90), (Vehicles.Hatchback, 6, -10, 90), (Vehicles.Taxi, -9, -4, 0),
            (Vehicles.Hatchback, 8, -2, 180), (Vehicles.Van, -8.2f, 3, 180),
        ];
        foreach (var (car, x, z, turn) in cars) town.Add(car).Turn(y: turn).Scale(.8f).At(x, street + .2f, z);

        // Neighbours.
        (float X, float Z, float Width, float Length, float Top, ToyColor Wall)[] houses =
        [
            (0, 10.6f, 10, 7, -.9f, 0xE78AA8), (-10.4f, 11.4f, 8, 8, -3.4f, 0x7E8FE0), (10.6f, 11, 8, 8, -2.6f, 0xF0A07E),
            (-13.6f, 0, 6.4f, 10, -4.6f, 0xF0A07E), (13.8f, .6f, 6.4f, 10, -5.4f, 0x7E8FE0), (-14, -15, 9, 7, -8, 0xE78AA8), (14, -15, 9, 7, -7, 0x9C7ADB),
            (0, -16, 13, 8, -9.5f, 0xF0A07E), (-8, 22, 9, 8, -1.8f, 0x9C7ADB), (3, 23, 9, 8, -3.4f, 0xF0A07E), (14, 22, 9, 8, -.6f, 0xE78AA8),
        ];
        foreach (var (x, z, width, length, top, wall) in houses)
        {
            town.Box(width, top - street, length, .08f).At(x, (top + street) / 2, z).Cloth(wall.Mix(0x4B3884, .12f));
            town.Box(width - .5f, .1f, length - .5f, .04f).At(x, top + .02f, z).Cloth(wall.Lighter(.4f));
            foreach (var side in new[] { -1, 1 })
            {
                town.Box(width + .2f, .4f, .3f, .08f).At(x, top + .1f, z + side * length / 2).Cloth(wall.Lighter(.6f));
                town.Box(.3f, .4f, length + .2f, .08f).At(x + side * width / 2, top + .1f, z).Cloth(wall.Lighter(.6f));
            }

            for (var row = 0; row < 3; row++)
                for (var i = 0; i < (int)(width / 1.7f); i++)
                    if ((i * 2 + row) % 3 != 0)
                        town.Box(.8f, 1.1f, .1f, .04f).At(x + (i + .5f) * 1.7f - (int)(width / 1.7f) * .85f, top - 1.5f - row * 2, z - length / 2 - .02f)
                        .Light(0xFFE08A);
        }

        // Somebody lives up there.
        town.Can(1.1f, 1.6f).At(-12.4f, -2.2f, 13).Wood(0xD98A6E);
        town.Cone(1.3f, .1f, .8f).At(-12.4f, -1, 13).Wood(0x9C5C84);
        town.Box(1.6f, 1, 1.4f, .1f).At(13, -2.1f, 13).Metal(0xC9B8DC);
        town.Box(1.4f, 1, 1.4f, .1f).At(-14.6f, -4.1f, 2).Metal(0xC9B8DC);
    }
}
