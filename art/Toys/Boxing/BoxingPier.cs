namespace Toys;

/// <summary>Places to fight on. Each is 9 units square, its floor lies at height 0, and its front looks along -z.</summary>
public static partial class Boxing
{
    private const float Half = 4.5f;

    /// <summary>A raft of planks on fat piles, with a painted ring.</summary>
    [Toy(Turned = 200, Above = 30)]
    public static void BoxingPier(ToyBuilder pier)
    {
        var wood = pier.Main(0xF2C48C);
        for (var i = 0; i < 10; i++)
            pier.Box(8.8f, .3f, .84f, .03f).At(y: -.15f, z: i * .88f - 3.96f).Wood(i % 3 == 1 ? wood.Darker(.07f) : i % 3 == 2 ? wood.Lighter(.2f) : wood);
        pier.Box(8.7f, .2f, 8.7f, 0).At(y: -.22f).Wood(wood.Darker(.35f));
        AddRing(pier, White, Cherry);

        // A fat white beam with red ends runs round it.
        foreach (var turn in new[] { 0, 90, 180, 270 })
        {
            pier.Add(side =>
            {
                for (var i = 0; i < 9; i++) side.Tube(.25f, (i * .92f - 4.1f, -.14f, Half), (i * .92f - 3.26f, -.14f, Half)).Paint(i % 2 == 0 ? White : Cherry);
            }).Turn(y: turn);
        }

        var posts = pier.Part("posts", detail: new(1.6f));
        posts.Can(.36f, 2.9f, .12f).At(Half, -.75f, Half).Wood(DarkWood.Lighter(.1f)).Around(4);
        posts.Can(.4f, .16f, .06f).At(Half, .74f, Half).Paint(Cherry).Around(4);
        posts.Ring(.38f, .08f).At(Half, .3f, Half).Cloth(Cream).Around(4);
        posts.Ring(.38f, .08f).At(Half, .16f, Half).Cloth(Cream).Around(4);
        foreach (var x in new[] { -2.6f, 2.6f }) AddBuoy(posts, x, -.62f, -Half - .28f);
    }

    /// <summary>The sea round it, with foam where it meets the raft, and a jetty for the audience behind.</summary>
    [Toy(Turned = 200, Above = 30)]
    public static void BoxingSea(ToyBuilder sea)
    {
        var water = sea.Main(0x35BBDD);
        sea.Box(120, .2f, 120, 0).At(y: -.1f).Cloth(water).Even();
        var foam = sea.Part("foam", detail: new(1.5f));
        foreach (var (reach, radius, height,
            color) in new[] { (5.3f, .74f, .024f, water.Lighter(.34f)), (5.05f, .56f, .036f, White), (4.85f, .5f, .048f, (ToyColor)0x2BA4CB) })
        {
            foam.Box(2 * reach, .02f, 2 * reach, .1f).At(y: height).Cloth(color).Even();
            for (var i = 0; i < 11; i++)
            {
                var size = radius * (1 + .25f * MathF.Sin(i * 2.4f));
                foam.Can(size, .02f, 0).At((i - 5) * reach / 5, height, reach).Cloth(color).Even().Around(4);
            }
        }

        foreach (var (x, z, size) in new[]
        {
            (-6.6f, -7.2f, 1.2f), (-1.4f, -8.6f, 1.5f), (3.4f, -7, 1.1f), (6.9f, -8.4f, 1.4f), (-3.6f, -6.7f, .8f), (1.4f, -10.4f, 1.2f), (-4.6f, -10.2f, 1.1f),
            (5, -11, 1.2f),
            (-7.6f, -2, 1.2f), (7.6f, -3.4f, 1.1f), (-8.4f, 3.4f, 1), (8.6f, 4.4f, 1), (-11, 8, 1.6f), (11.4f, 9, 1.5f), (-12, -5, 1.4f), (12.4f, -6, 1.5f),
            (-9, 17, 2), (8, 19, 2),
        }) foam.Tube(.07f, (-.8f, 0, 0), (-.3f, 0, .13f), (.3f, 0, -.13f), (.8f, 0, .05f)).Scale(size, .4f, size).At(x, .05f, z).Cloth(White.Mix(water, .3f));
    }

    /// <summary>Three steps to sit on, 9 units wide, on piles in the water.</summary>
    [Toy(Turned = 30, Above = 24)]
    public static void BoxingJetty(ToyBuilder jetty)
    {
        var wood = jetty.Main(0xE9B27A);
        for (var row = 0; row < 4; row++)
        {
            var height = .5f + row * .55f;
            var z = row * 1.25f;
            jetty.Box(9.4f, height + .9f, 1.3f, .04f).At(y: height / 2 - .45f, z: z).Wood(wood.Darker(.12f * (row % 2) + .05f));
            jetty.Box(9.5f, .14f, 1.36f, .05f).At(y: height, z: z - .02f).Wood(row % 2 == 0 ? wood.Lighter(.3f) : wood.Lighter(.1f));
        }

        jetty.Tube(.16f, (-4.7f, .2f, -.7f), (4.7f, .2f, -.7f)).Paint(White);
        for (var i = 0; i < 7; i++)
            jetty.Plate(Outline.Of((-.5f, 0), (.5f, 0), (0, -.75f)), .05f).Turn(x: 12).At(i * 1.34f - 4.02f, .1f, -.86f)
            .Cloth(i % 3 == 0 ? Cherry : i % 3 == 1 ? Lemon : Royal);
    }

    /// <summary>For whoever fell into the sea; its inner radius is .45.</summary>
    [Toy(Turned = 20, Above = 30)]
    public static void SwimRing(ToyBuilder ring)
    {
        var round = ring.Part("tube", detail: new(2));
        for (var i = 0; i < 8; i++)
        {
            (float, float, float)[] band = [.. Enumerable.Range(0, 5).Select(step =>
            {
                var (sin, cos) = MathF.SinCos((i * 45 + step * 11.25f) * MathF.PI / 180);
                return (.66f * sin, 0f, .66f * cos);
            })];
            round.Tube(.2f, band).Plastic(i % 2 == 0 ? ring.Main(Cherry) : White);
        }
    }

    /// <summary>Painted on the floor.</summary>
    private static void AddRing(ToyBuilder floor, ToyColor line, ToyColor star)
    {
        var paint = floor.Part("paint", detail: new(2));
        paint.Ring(2.7f, .11f).Scale(1, .12f, 1).At(y: .012f).Even().Cloth(line);
        paint.Plate(Outline.Star(.95f).Rounded(.1f), .03f, .01f).Turn(x: -90).At(y: .012f).Even().Cloth(star);
    }

    private static void AddBuoy(ToyBuilder side, float x, float y, float z)
    {
        side.Ring(.42f, .16f).Turn(x: 90).At(x, y, z).Plastic(White);
        for (var i = 0; i < 4; i++)
        {
            var (sin, cos) = MathF.SinCos((i * 90 + 45) * MathF.PI / 180);
            side.Box(.22f, .37f, .37f, .12f).Turn(z: 45 - i * 90).At(x + sin * .42f, y + cos * .42f, z).Plastic(Cherry);
        }
    }
}
