namespace Toys;

public static partial class Machines
{
    /// <summary>Lies on the ground and swallows what comes from its right. Longer than any screen needs.</summary>
    [Toy(Turned = 40)]
    public static void SuctionPipe(ToyBuilder pipe)
    {
        var paint = pipe.Main(Violet);
        pipe.Can(.78f, 2.6f, .02f).Turn(z: 90).At(-1.3f, .86f).Paint(paint).Even();
        pipe.Can(.98f, .44f, .1f).Turn(z: 90).At(-.2f, .98f).Paint(paint.Lighter()).Even();
        pipe.Can(.8f, .1f, .02f).Turn(z: 90).At(-.02f, .98f).Cloth(Ink).Even();
        pipe.Can(.81f, .16f, .03f).Turn(z: 90).At(-.9f, .86f).Metal(Marigold).Even();
        pipe.Box(.3f, .4f, 1.3f, .06f).At(-1.5f, .2f).Metal(Gunmetal);
    }
}
