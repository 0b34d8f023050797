namespace Toys;

public static partial class Ages
{
    // As wide as the way, for the last fight. These burst open: "left tower", "right tower", "left gate", "right gate", "roof".
    // Behind the gates lies "treasure".

    [Toy(Turned = 25, Above = 16)] public static void WoodenFort(ToyBuilder fort) => AddFort(fort, 0xC98149, 0xF3E3C0, 0xE0553C);
    [Toy(Turned = 25, Above = 16)] public static void SandFort(ToyBuilder fort) => AddFort(fort, 0xF2BD6E, 0xFFE3A8, 0x2FB4B8);
    [Toy(Turned = 25, Above = 16)] public static void MarbleFort(ToyBuilder fort) => AddFort(fort, 0xF1E6EC, 0xFFFFFF, 0xF07A4A);
    [Toy(Turned = 25, Above = 16)] public static void StoneFort(ToyBuilder fort) => AddFort(fort, 0xBDB4D2, 0xDDD6EA, 0x7A58D1);
    [Toy(Turned = 25, Above = 16)] public static void SteelFort(ToyBuilder fort) => AddFort(fort, 0x7F8FC4, 0xC9D4F2, 0xE8473F);
    [Toy(Turned = 25, Above = 16)] public static void MoonFort(ToyBuilder fort) => AddFort(fort, 0xF4F1FF, 0x8FE9FF, 0xA967E0);

    private static void AddFort(ToyBuilder fort, ToyColor wall, ToyColor edge, ToyColor roof)
    {
        foreach (var (side, x) in new[] { ("left", -1), ("right", 1) })
        {
            fort.Box(1.7f, 3, 1, .08f).At(x * 2.75f, 1.5f).Cloth(wall);
            fort.Box(.44f, .5f, 1.1f, .08f).At(x * 2.2f, 3.2f).Cloth(edge).Row(2, x: x * .8f);
            fort.Box(.7f, .3f, .1f, .05f).At(x * 2.5f, 1, .5f).Cloth(wall.Darker(.14f)).Row(2, x: x * .5f, y: .8f);

            var tower = fort.Part($"{side} tower", x * 4.5f);
            tower.Lathe((1.25f, 0), (1.1f, .5f), (1.06f, 3.8f), (1.34f, 4.2f), (1.34f, 4.8f), (1, 4.8f), (0, 4.5f)).Cloth(wall.Lighter(.08f));
            tower.Box(.46f, .5f, .3f, .06f).At(y: 5, z: 1.16f).Cloth(edge).Around(8);
            tower.Lathe((0, 7.6f), (.2f, 7.2f), (.86f, 5.8f), (1.16f, 5), (1, 4.94f)).Plastic(roof);
            tower.Can(.05f, 1.1f, .01f).At(y: 8).Wood(DarkWood);
            tower.Flag(1, .6f, .08f).At(.02f, 7.9f).Cloth(Enemy);
            tower.Box(.4f, .7f, .1f, .1f).At(y: 2.6f, z: 1.06f).Cloth(Ink);

            var gate = fort.Part($"{side} gate", x * 1.95f, 0, .2f);
            gate.Plate(Outline.Of((0, 0), (-x * 1.9f, 0), (-x * 1.9f, 3), (-x * .9f, 2.8f), (0, 2.2f)), .3f, .05f).Wood(0xA86A3C);
            gate.Box(1.8f, .2f, .36f, .04f).At(-x * .95f, .6f).Metal(Gunmetal).Row(2, y: 1.3f);
            gate.Ball(.14f).At(-x * 1.6f, 1.2f, .2f).Metal(Marigold);
        }

        var top = fort.Part("roof", 0, 3);
        top.Box(4.4f, .8f, 1.2f, .1f).At(y: .4f).Cloth(wall.Darker(.08f));
        top.Box(.5f, .5f, 1.2f, .08f).At(-1.8f, 1).Cloth(edge).Row(5, x: .9f);
        // A face that means no good.
        top.Ball(.5f, .5f, .2f).At(y: .46f, z: .64f).Plastic(Enemy);
        top.Ball(.1f, .15f, .06f).At(.17f, .5f, .82f).Mark(White).Mirrored();
        top.Box(.28f, .08f, .06f, .02f).Turn(z: 24).At(.19f, .7f, .82f).Mark(Ink).Mirrored();

        var gold = fort.Part("treasure", 0, 0, -1.6f);
        gold.Ball(1.9f, 1.2f, 1.2f).At(y: .1f).Metal(0xFFC93C);
        for (var i = 0; i < 14; i++)
            gold.Can(.26f, .1f, .03f).Turn(x: 60 + i * 20, y: i * 50)
                .At(MathF.Sin(i * 2.4f) * (.5f + i * .08f), 1.3f - i * .06f, .4f + MathF.Cos(i * 2.4f) * .6f).Metal(i % 3 == 0 ? 0xFFE27A : 0xFFB52E);
        gold.Crystal(6, (0, -.3f), (.34f, .06f), (.2f, .24f), (0, .24f)).At(.5f, 1.45f, .5f).Glass(0x6FD8FF);
        gold.Crystal(6, (0, -.26f), (.3f, .06f), (.18f, .2f), (0, .2f)).At(-.7f, 1.2f, .6f).Glass(0xFF7FB2);
    }
}
