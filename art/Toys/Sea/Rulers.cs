namespace Toys;

public static partial class Sea
{
    // Each sea has somebody who thinks that it is his. They wear hats, and lose them.

    [Toy(Turned = 60, Above = 6)]
    public static void MossyGrouper(ToyBuilder grouper)
    {
        const float Wide = .98f, High = 1.1f, Long = 1.34f;
        var paint = grouper.Main(0x5DB368);
        var fin = grouper.Trim(0x2E7D62);
        var figure = AddFish(grouper, Wide, High, Long, paint, 0xF0F3B8, fin, .2f, 15, .2f, 1.3f);
        foreach (var (up, along, size) in new[] { (52f, -.1f, .17f), (34, -.42f, .14f), (16, -.16f, .12f), (56, -.5f, .11f), (6, -.56f, .13f) })
        {
            var (sin, cos) = MathF.SinCos(up * MathF.PI / 180);
            var girth = MathF.Sqrt(1 - along * along);
            figure.Ball(size).At(Wide * girth * cos * .96f, High * girth * sin * .96f, Long * along).Paint(fin).Mirrored();
        }

        AddCrest(figure, 6, High, Long, .34f, fin);
        // Weeds have grown on his lip.
        figure.Tube(.07f, .03f, (.42f, -.32f, 1.3f), (.7f, -.52f, 1.36f), (.78f, -.86f, 1.2f)).Paint(0x9AD45E).Mirrored();
        AddTail(figure, -1.22f, .86f, fin, 42);
    }

    [Toy(Turned = 62, Above = 6)]
    public static void FrostNarwhal(ToyBuilder narwhal)
    {
        var paint = narwhal.Main(0x86A9E8);
        var spots = narwhal.Trim(0x5B7BC4);
        var figure = narwhal.Part("figure", 0, 1);
        (float, float)[] body = [(0, 1.34f), (.5f, 1.2f), (.84f, .6f), (.82f, -.1f), (.46f, -1), (.17f, -1.6f), (0, -1.62f)];
        figure.Lathe(body).Turn(x: 90).Paint(paint);
        figure.Lathe(body).Turn(x: 90).Scale(1.03f, .86f, .78f).At(y: -.27f, z: .02f).Paint(0xF4F9FF);
        AddJaw(figure, 1.1f, 1, 1.32f, -.34f, 0xF4F9FF, .16f);
        AddLook(figure, .2f, .66f, .16f, .8f, paint, 22);
        foreach (var (x, y, z, size) in new[] { (.5f, .62f, .1f, .13f), (.66f, .36f, -.3f, .11f), (.4f, .6f, -.46f, .1f), (.56f, .2f, -.74f, .09f),
            (.3f, .72f, .42f, .09f) })
            figure.Ball(size, size, size * 1.2f).At(x, y, z).Paint(spots).Mirrored();
        // Some say that it was an icicle first.
        var tusk = figure.Part("tusk", 0, .3f, 1.12f).Turn(x: 74);
        tusk.Lathe((0, 1.7f), (.05f, 1.5f), (.15f, 0)).Paint(0xFFF3D6);
        for (var i = 0; i < 8; i++) tusk.Ring(.142f - i * .013f, .03f).Turn(z: 16).At(y: .14f + i * .18f).Paint(0xE3C690);
        Animals.AddPair(figure, "fin", .7f, -.4f, .14f, side =>
            side.Ball(.1f, .26f, .46f).Turn(x: 20, y: -46, z: -20).At(.24f, -.14f, -.2f).Paint(spots));
        var tail = figure.Part("tail", 0, 0, -1.5f);
        tail.Tube(.2f, .14f, (0, 0, .06f), (0, .12f, -.26f)).Paint(paint);
        tail.Ball(.5f, .09f, .26f).Turn(y: 30).At(.34f, .15f, -.4f).Paint(spots).Mirrored();
    }

    [Toy(Turned = 60, Above = 6)]
    public static void SeaEmperor(ToyBuilder emperor)
    {
        const float Wide = 1.02f, High = 1.14f, Long = 1.5f;
        var paint = emperor.Main(0xE9413C);
        var fin = emperor.Trim(0xFFC23D);
        var figure = AddFish(emperor, Wide, High, Long, paint, 0xFFE8C0, fin, .19f, 22, .26f, 1.25f);
        AddBand(figure, Wide, High, Long, -.3f, -.2f, fin);
        AddBand(figure, Wide, High, Long, -.44f, -.38f, fin);
        AddBand(figure, Wide, High, Long, -.74f, -.58f, Cream);
        // The moustache of a carp, as long as he is old.
        figure.Tube(.08f, .04f, (.34f, -.2f, 1.46f), (.78f, -.1f, 1.6f), (1.02f, -.5f, 1.4f), (1.06f, -1.02f, 1.04f), (1.2f, -1.24f, .8f)).Plastic(fin)
            .Mirrored();
        AddCrest(figure, 8, High, Long, .5f, fin);
        var tail = AddTail(figure, -1.36f, 1.24f, fin, 46);
        tail.Ball(.12f, .2f, .8f).At(z: -.7f).Plastic(paint);
    }

    // Hats lie on y = 0, as on a head.

    [Toy(Turned = 30, Above = 12)]
    public static void SunHat(ToyBuilder hat) => Wear(hat, Hats.StrawHat, .2f, 0xFFD97A, Cherry);

    [Toy(Turned = 30, Above = 12)]
    public static void HarbourCap(ToyBuilder hat) => Wear(hat, Hats.OfficerCap, .2f, White, Marigold);

    [Toy(Turned = 30, Above = 12)]
    public static void PirateHat(ToyBuilder hat) => Wear(hat, Hats.Tricorn, .2f, 0x3A2A63, Marigold);

    [Toy(Turned = 30, Above = 12)]
    public static void NightTiara(ToyBuilder hat) => Wear(hat, Hats.Tiara, .38f, 0, 0x7DF5E8);

    [Toy(Turned = 30, Above = 12)]
    public static void BobbleHat(ToyBuilder hat)
    {
        hat.Lathe((0, .78f), (.26f, .72f), (.46f, .5f), (.56f, .2f), (.57f, 0)).Cloth(Cherry);
        hat.Lathe((.56f, -.04f), (.68f, .02f), (.68f, .2f), (.56f, .26f)).Cloth(White);
        foreach (var y in new[] { .38f, .58f }) hat.Ring(y < .5f ? .52f : .39f, .045f).At(y: y).Cloth(White);
        hat.Ball(.22f).At(y: .92f).Cloth(White);
    }

    [Toy(Turned = 30, Above = 12)]
    public static void EmperorsCrown(ToyBuilder hat)
    {
        AddKingsCrown(hat);
        hat.Tube(.05f, (-.42f, .3f, 0), (-.3f, .74f, 0), (0, .9f, 0), (.3f, .74f, 0), (.42f, .3f, 0)).Metal(Marigold).Around(4);
        hat.Ball(.11f).At(y: .98f).Paint(Sky);
    }

    private static void Wear(ToyBuilder toy, Headwear hat, float height, ToyColor color, ToyColor trim) =>
        toy.Add(made => hat(made, new() { HatColor = color, Trim = trim })).At(y: -height);
}
