namespace Toys;

public static partial class Fair
{
    private const int Stripes = 8;

    /// <summary>One floor of a carousel; the next one stands 2.3 higher. Its drum hides what is behind it.</summary>
    [Toy(Turned = 10, Above = 14)]
    public static void CarouselFloor(ToyBuilder floor)
    {
        floor.Lathe((0, 0), (2.1f, 0), (2.3f, .06f), (2.3f, .26f), (2.2f, .34f), (0, .34f)).Wood(floor.Main(0xFFE6B0));
        floor.Ring(2.28f, .07f).At(y: .17f).Metal(Marigold);
        floor.Ball(.1f).At(z: 2.34f, y: .17f).Light(0xFFF3C4).Around(Stripes * 2);
        floor.Lathe((0, .34f), (.92f, .34f), (.92f, .5f), (.84f, .56f), (.84f, 2.06f), (.92f, 2.12f), (.92f, 2.3f), (0, 2.3f)).Paint(White);
        floor.Slice(Stripes * 2, (.86f, .58f), (.86f, 2.04f)).Paint(floor.Trim(Cherry)).Around(Stripes);
    }

    [Toy(Turned = 10, Above = 10)]
    public static void CarouselRoof(ToyBuilder roof)
    {
        (float, float)[] cloth = [(2.5f, 0), (2.3f, .34f), (1.1f, 1.05f), (.16f, 1.6f), (0, 1.62f)];
        roof.Slice(Stripes * 2, cloth).Cloth(roof.Main(Cherry)).Around(Stripes);
        roof.Slice(Stripes * 2, cloth).Turn(y: 180f / Stripes).Cloth(White).Around(Stripes);
        roof.Lathe((0, .02f), (2.46f, .02f)).Cloth(0xFFE6B0);
        roof.Part("scallops", detail: new(1.6f)).Ball(.3f, .24f, .07f).At(z: 2.46f, y: -.02f).Cloth(Marigold).Around(Stripes * 2);
        roof.Can(.84f, .5f, 0).At(y: -.2f).Paint(White);
        roof.Ball(.2f).At(y: 1.72f).Metal(Marigold);
    }
}
