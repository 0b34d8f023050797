namespace Toys;

public static partial class Buildings
{
    // Market stalls that one sees from above: a striped roof at the back, and all that they sell in front of it.

    [Toy(Above = 35)]
    public static void FruitStall(ToyBuilder stall) => AddStall(stall, stall.Main(Enemy), [Cherry, Orange, Turf, Lemon]);

    [Toy(Above = 35)]
    public static void FlowerStall(ToyBuilder stall) => AddStall(stall, stall.Main(Good), [Rose, Violet, White, Marigold]);

    [Toy(Above = 35)]
    public static void CheeseStall(ToyBuilder stall) => AddStall(stall, stall.Main(Player), [Lemon, Cream, Marigold, 0xF2A24B]);

    private static void AddStall(ToyBuilder stall, ToyColor paint, ToyColor[] goods)
    {
        var roof = stall.Part("roof", detail: new(1.6f));
        const int stripes = 7;
        for (var i = 0; i < stripes; i++)
        {
            var x = (i - (stripes - 1) / 2f) * .36f;
            var color = i % 2 == 0 ? paint : White;
            roof.Ribbon(.37f, .07f, (0, 1.5f, -.95f), (0, 1.72f, -.5f), (0, 1.62f, -.02f), (0, 1.36f, .3f)).At(x).Cloth(color);
            roof.Ball(.185f, .1f, .07f).At(x, 1.32f, .33f).Cloth(color);
        }

        foreach (var z in new[] { -.85f, .2f }) stall.Can(.06f, 1.5f, .02f).At(1.16f, .75f, z).Wood(White).Mirrored();
        stall.Box(2.5f, .74f, .95f, .06f).At(y: .4f, z: .62f).Wood(Plank);
        stall.Box(2.56f, .1f, 1.05f, .04f).At(y: .8f, z: .62f).Wood(DarkWood);
        for (var i = 0; i < 4; i++)
        {
            var x = (i - 1.5f) * .62f;
            stall.Box(.56f, .16f, .8f, .04f).At(x, .88f, .66f).Wood(Plank.Lighter(.3f));
            for (var j = 0; j < 6; j++) stall.Ball(.14f).At(x - .13f + j % 2 * .26f, 1, .4f + j / 2 * .26f).Paint(goods[i]);
            stall.Ball(.14f).At(x, 1.12f, .66f).Paint(goods[i]);
        }
    }
}
