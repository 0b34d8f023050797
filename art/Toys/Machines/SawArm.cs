namespace Toys;

public static partial class Machines
{
    // A jointed arm of any length, for machines that are seen from the front. All of it turns about z.

    /// <summary>Turns about its foot; the next one sits 3.6 above.</summary>
    [Toy(Turned = 20)]
    public static void ArmLink(ToyBuilder link)
    {
        var paint = link.Main(Orange);
        link.Box(.46f, 3.5f, .3f, .1f).At(y: 1.8f).Paint(paint).Even();
        link.Box(.22f, 2.3f, .34f, .06f).At(y: 1.8f).Paint(paint.Darker(.3f)).Even();
        link.Can(.36f, .42f, .06f).Turn(x: 90).Metal(Gunmetal).Even();
        link.Can(.17f, .52f, .04f).Turn(x: 90).Metal(Marigold).Even();
    }

    /// <summary>What the arm stands on; its first link turns 1.1 above the ground.</summary>
    [Toy(Turned = 20)]
    public static void ArmFoot(ToyBuilder foot)
    {
        foot.Lathe((0, .9f), (.42f, .9f), (.42f, .9f), (.56f, .5f), (1, .22f), (1.05f, 0)).Metal(Gunmetal);
        foot.Lathe((1.06f, .02f), (1.1f, .1f), (1.06f, .18f)).Paint(foot.Main(Marigold));
        foot.Box(.2f, 1.1f, .3f, .06f).At(.34f, .8f).Metal(Steel).Mirrored();
    }

    /// <summary>A saw with a long axle behind it.</summary>
    [Toy(Turned = 20)]
    public static void SawHead(ToyBuilder saw)
    {
        saw.Plate(Outline.Star(.87f, 12, .82f), .04f, .01f).At(z: -.04f).Metal(Gunmetal).Even();
        AddSawBlade(saw, .8f);
        saw.Can(.13f, 1.3f, .03f).Turn(x: 90).At(z: -.65f).Metal(Gunmetal);
    }
}
