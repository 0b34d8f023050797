namespace Toys;

public static partial class Sea
{
    // One fish on its way from the smallest to the greatest, always in the same colours, so that one sees how it grows.

    private static readonly ToyColor SnapperGold = 0xFFCF3A, SnapperBlue = 0x2C63D6;

    [Toy(Turned = 65, Above = 6)]
    public static void TinySnapper(ToyBuilder fish)
    {
        var figure = AddSnapper(fish, .9f, .98f, 1.08f, .44f, 45);
        AddLips(figure, .17f, -.16f, 1.04f, 0xFF8A5C);
        // His first tuft.
        foreach (var (lean, height) in new[] { (-10f, .42f), (16f, .52f), (42f, .4f) })
            figure.Tube(.09f, .05f, (0, .88f, -.1f), (0, .98f + height * .7f, -.1f - lean * .006f), (0, .98f + height, -.14f - lean * .013f))
                .Plastic(SnapperBlue);
        AddTail(figure, -.98f, .56f, SnapperBlue, 48);
    }

    [Toy(Turned = 65, Above = 6)]
    public static void YoungSnapper(ToyBuilder fish)
    {
        const float Wide = .84f, High = .98f, Long = 1.22f;
        var figure = AddSnapper(fish, Wide, High, Long, .37f, 48);
        AddLips(figure, .2f, -.16f, Long * .97f, 0xFF8A5C);
        AddBand(figure, Wide, High, Long, -.5f, -.3f, SnapperBlue);
        AddCrest(figure, 4, High, Long, .4f, SnapperBlue);
        AddTail(figure, -1.1f, .8f, SnapperBlue, 44);
    }

    [Toy(Turned = 62, Above = 6)]
    public static void StrongSnapper(ToyBuilder fish)
    {
        const float Wide = .86f, High = 1.02f, Long = 1.36f;
        var figure = AddSnapper(fish, Wide, High, Long, .31f, 50);
        AddJaw(figure, Wide * 1.15f, High * 1.15f, Long, High * -.3f, 0xFFF1C9, .19f);
        AddBand(figure, Wide, High, Long, -.34f, -.18f, SnapperBlue);
        AddBand(figure, Wide, High, Long, -.68f, -.5f, SnapperBlue);
        AddCrest(figure, 5, High, Long, .48f, SnapperBlue);
        AddTail(figure, -1.22f, 1.02f, SnapperBlue, 42);
    }

    [Toy(Turned = 60, Above = 6)]
    public static void MightySnapper(ToyBuilder fish)
    {
        const float Wide = .94f, High = 1.1f, Long = 1.46f;
        var figure = AddSnapper(fish, Wide, High, Long, .27f, 52);
        AddJaw(figure, Wide * 1.28f, High * 1.2f, Long, High * -.3f, 0xFFE2A0, .26f);
        AddBand(figure, Wide, High, Long, -.26f, -.12f, SnapperBlue);
        AddBand(figure, Wide, High, Long, -.52f, -.38f, SnapperBlue);
        AddBand(figure, Wide, High, Long, -.78f, -.64f, SnapperBlue);
        AddCrest(figure, 7, High, Long, .6f, SnapperBlue);
        // Belly fins like oars.
        figure.Ball(.12f, .42f, .26f).Turn(x: 34, z: -24).At(.46f, -1, -.2f).Plastic(SnapperBlue).Mirrored();
        AddTail(figure, -1.32f, 1.2f, SnapperBlue, 42);
    }

    [Toy(Turned = 58, Above = 6)]
    public static void GreatSnapper(ToyBuilder fish)
    {
        const float Wide = 1.04f, High = 1.2f, Long = 1.54f;
        var figure = AddSnapper(fish, Wide, High, Long, .24f, 54);
        AddJaw(figure, Wide * 1.34f, High * 1.22f, Long, High * -.3f, 0xFFD27A, .32f);
        foreach (var along in new[] { -.2f, -.4f, -.6f, -.8f })
            AddBand(figure, Wide, High, Long, along - .06f, along + .05f, along < -.5f ? 0xE9413C : SnapperBlue);
        AddCrest(figure, 8, High, Long, .74f, 0xE9413C);
        for (var i = 0; i < 4; i++) figure.Lathe((0, .26f), (.1f, 0)).Turn(z: -70).At(Wide * .93f, .3f - i * .05f, -.1f - i * .26f).Plastic(White).Mirrored();
        figure.Ball(.14f, .5f, .3f).Turn(x: 34, z: -24).At(.5f, -1.1f, -.2f).Plastic(SnapperBlue).Mirrored();
        var tail = AddTail(figure, -1.4f, 1.4f, SnapperBlue, 44);
        tail.Ball(.14f, .22f, .9f).At(z: -.76f).Plastic(0xE9413C);
    }

    [Toy(Turned = 56, Above = 10)]
    public static void RoseBoxfish(ToyBuilder fish) => fish.Like(Boxfish, 0xFF9CC2, 0xD8588F);

    /// <summary>Whoever has such a son has seen larger ones than the emperor.</summary>
    [Toy(Turned = 62, Above = 6)]
    public static void MotherSnapper(ToyBuilder fish)
    {
        const float Wide = 1, High = 1.08f, Long = 1.2f;
        var figure = AddSnapper(fish, Wide, High, Long, .32f, 46);
        AddLips(figure, .22f, -.2f, Long * .97f, 0xE8395C);
        for (var i = 0; i < 9; i++)
        {
            var (sin, cos) = MathF.SinCos((i * 22.5f - 180) * MathF.PI / 180);
            figure.Ball(.12f).At(Wide * 1.02f * cos, High * 1.02f * sin, .12f).Glass(0xFFF6FA);
        }

        // In curlers.
        foreach (var (z, y) in new[] { (.34f, 1.08f), (.02f, 1.2f), (-.32f, 1.16f), (-.64f, 1) })
        {
            figure.Can(.17f, .62f, .05f).Turn(z: 90).At(.31f, y, z).Plastic(0xFF8FC0);
            figure.Ring(.17f, .035f).Turn(z: 90).At(-.2f, y, z).Plastic(White).Row(3, x: .2f);
        }

        AddTail(figure, -1.08f, .8f, SnapperBlue, 46);
    }

    /// <summary>Its eyes look ahead enough for both to be seen, and its brows are close to them.</summary>
    private static ToyBuilder AddSnapper(ToyBuilder toy, float x, float y, float z, float eye, float aside)
    {
        var paint = toy.Main(SnapperGold);
        var fin = toy.Trim(SnapperBlue);
        var figure = toy.Part("figure", 0, y * 1.25f);
        figure.Ball(x, y, z).Paint(paint);
        figure.Ball(x * 1.02f, y * .68f, z * .89f).At(y: y * -.42f, z: z * .03f).Paint(0xFFF6DC);
        var size = y * eye;
        Animals.AddEyes(figure, size, x * .62f, y * .3f, z * .66f, aside);
        foreach (var (name, side) in new[] { ("left lid", -1), ("right lid", 1) })
        {
            figure.Part(name, side * x * .62f, y * .3f, z * .66f).Turn(y: side * aside)
                .Tube(size * .15f, (size * -.56f, size * 1.1f, size * .1f), (0, size * 1.28f, size * .04f), (size * .56f, size * 1.1f, size * .1f)).Paint(fin);
        }

        figure.Ball(x * .1f, y * .09f, z * .11f).Turn(y: 30).At(x * .9f, y * -.06f, z * .42f).Plastic(0xFF9A6E).Mirrored();
        Animals.AddPair(figure, "fin", x * .9f, y * -.24f, z * .04f, side =>
            side.Ball(x * .13f, y * .24f, z * .3f).Turn(x: 24, y: -26).At(x * .1f, y * -.08f, z * -.2f).Plastic(fin));
        return figure;
    }
}
