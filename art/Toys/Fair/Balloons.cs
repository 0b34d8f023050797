namespace Toys;

public static partial class Fair
{
    [Toy(Turned = 10, Above = 4)]
    public static void RedBalloon(ToyBuilder balloon) => OnStick(balloon, Cherry);

    [Toy(Turned = 10, Above = 4)]
    public static void BlueBalloon(ToyBuilder balloon) => OnStick(balloon, Player);

    [Toy(Turned = 10, Above = 4)]
    public static void YellowBalloon(ToyBuilder balloon) => OnStick(balloon, Lemon);

    [Toy(Turned = 10, Above = 4)]
    public static void GreenBalloon(ToyBuilder balloon) => OnStick(balloon, Good);

    /// <summary>For heads and balloons; its rim is at the origin.</summary>
    [Toy(Turned = 10, Above = 10)]
    public static void TinHat(ToyBuilder hat)
    {
        hat.Lathe((.5f, 0), (.62f, -.06f), (.64f, -.01f), (.5f, .06f), (.46f, .26f), (.28f, .44f), (0, .5f)).Metal(hat.Main(0x7C86B0));
        hat.Ring(.5f, .04f).At(y: .06f).Metal(Marigold);
        hat.Plate(Outline.Star(.15f), .06f).Turn(x: -24).At(y: .24f, z: .44f).Metal(Marigold);
    }

    /// <summary>Stands on a stick, with a knot below.</summary>
    private static void OnStick(ToyBuilder balloon, ToyColor color)
    {
        balloon.Button(.24f, .07f, .24f).At(y: .03f).Metal(Marigold);
        balloon.Can(.035f, .5f, .01f).At(y: .25f).Plastic(White);
        balloon.Cone(.12f, .05f, .1f, .02f).At(y: .5f).Paint(balloon.Main(color));
        // People look at nothing else.
        var skin = balloon.Part("skin", detail: new(1.8f));
        skin.Lathe((0, .52f), (.1f, .55f), (.3f, .72f), (.48f, 1.02f), (.46f, 1.32f), (.26f, 1.54f), (0, 1.6f)).Paint(balloon.Main(color));
        skin.Ball(.09f, .16f, .05f).Turn(x: -20, z: 24).At(-.22f, 1.3f, .37f).Light(White);
    }
}
