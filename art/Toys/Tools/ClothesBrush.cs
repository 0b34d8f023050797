namespace Toys;

public static partial class Tools
{
    /// <summary>Takes mud and hay off a coat. Its bristles point down.</summary>
    [Toy(Turned = 30, Above = 16)]
    public static void ClothesBrush(ToyBuilder brush)
    {
        var wood = brush.Part("wood", detail: new(1.5f));
        wood.Box(.56f, .2f, 1.2f, .1f).At(y: .5f, z: .1f).Wood(brush.Main(0x62B8F0));
        wood.Lathe((0, -.62f), (.12f, -.56f), (.14f, -.4f), (.09f, 0), (.14f, .2f)).Turn(x: 90).At(y: .5f, z: -.62f).Wood(brush.Main(0x62B8F0).Darker(.1f));
        wood.Ring(.06f, .03f).Turn(x: 90).At(y: .5f, z: -1.26f).Metal(Marigold);
        for (var row = 0; row < 5; row++) wood.Can(.055f, .36f, .02f).At(-.2f, .24f, -.36f + row * .23f).Cloth(0xFFF4D8).Row(5, x: .1f);
    }
}
