namespace Toys;

public static partial class Garden
{
    /// <summary>Open, so that things can fall into it.</summary>
    [Toy(Turned = 15, Above = 25)]
    public static void Basket(ToyBuilder basket)
    {
        const int rows = 5;
        var wicker = basket.Main(0xE0A04E);
        basket.Lathe((0, 0), (.56f, 0), (.56f, 0), (.78f, .78f), (.78f, .78f), (.7f, .78f), (.7f, .78f), (.48f, .08f), (.48f, .08f), (0, .08f))
            .Wood(wicker.Darker(.3f));
        for (var row = 0; row < rows; row++)
            basket.Ring(.59f + row * .042f, .075f).At(y: .08f + row * .15f).Wood(row % 2 == 0 ? wicker : wicker.Lighter(.25f));
        basket.Tube(.045f, (0, .02f, .6f), (0, .76f, .82f)).Wood(wicker.Darker(.18f)).Around(14, Vector3.UnitY);
        basket.Ring(.77f, .09f).At(y: .78f).Wood(wicker.Lighter(.3f));
        // A cloth with a bow at the front.
        basket.Lathe((.72f, .56f), (.82f, .58f), (.86f, .8f), (.8f, .86f), (.7f, .84f)).Cloth(basket.Trim(Cherry));
        basket.Ball(.16f, .1f, .06f).Turn(z: 20).At(-.14f, .62f, .84f).Cloth(White).Mirrored();
        basket.Ball(.07f).At(y: .62f, z: .9f).Cloth(White);
    }
}
