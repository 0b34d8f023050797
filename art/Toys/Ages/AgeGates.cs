namespace Toys;

/// <summary>What a crowd finds on its way through the ages: gates, kerbs, land and forts.</summary>
public static partial class Ages
{
    // Gates are five wide and face those who come. From far away one knows them by their colour and by what stands on top; the numbers
    // stand on their board, 1.7 high at y 3.75. Their part "curtain" is what one runs through.

    /// <summary>More people.</summary>
    [Toy(Turned = 10, Above = 12)]
    public static void PeopleGate(ToyBuilder gate)
    {
        AddGate(gate, Player);
        foreach (var (x, size, hair) in new[] { (-.86f, .8f, GingerHair), (0, 1, BrownHair), (.86f, .8f, BlackHair) })
        {
            gate.Ball(.4f * size).At(x, 4.9f + .2f * size).Skin(WarmSkin);
            gate.Ball(.43f * size, .34f * size, .42f * size).At(x, 5 + .24f * size, -.06f).Cloth(hair);
        }
    }

    /// <summary>More years.</summary>
    [Toy(Turned = 10, Above = 12)]
    public static void YearsGate(ToyBuilder gate)
    {
        AddGate(gate, 0x13A77C);
        gate.Can(.5f, .14f, .04f).At(y: 4.86f).Metal(Marigold).Row(2, y: 1.16f);
        gate.Lathe((0, 4.9f), (.42f, 4.94f), (.36f, 5.2f), (.1f, 5.44f), (.36f, 5.68f), (.42f, 5.94f), (0, 5.98f)).Paint(0xFFF1C8);
        gate.Lathe((0, 4.95f), (.34f, 4.96f), (.26f, 5.2f), (0, 5.4f)).At(z: .1f).Cloth(Orange);
    }

    /// <summary>Fewer of either.</summary>
    [Toy(Turned = 10, Above = 12)]
    public static void LossGate(ToyBuilder gate)
    {
        AddGate(gate, Enemy);
        gate.Crystal(4, (.32f, 0), (0, .72f)).At(-1.8f, 4.66f).Metal(Steel).Row(5, x: .9f);
    }

    private static void AddGate(ToyBuilder gate, ToyColor usual)
    {
        var color = gate.Main(usual);
        gate.Can(.2f, 3, .02f).At(2.28f, 1.5f).Plastic(White).Mirrored();
        gate.Can(.215f, .5f, .02f).At(2.28f, .6f).Plastic(color).Row(3, y: .95f).Mirrored();
        gate.Box(.66f, .26f, .66f, .08f).At(2.28f, .13f).Plastic(color.Darker(.2f)).Mirrored();
        gate.Box(5, 2, .4f, .2f).At(y: 3.75f).Plastic(color);
        gate.Box(4.66f, 1.66f, .42f, .14f).At(y: 3.75f).Plastic(color.Darker(.3f));
        var curtain = gate.Part("curtain");
        curtain.Box(4.2f, 2.66f, .08f, .03f).At(y: 1.4f).Bubble(color);
        curtain.Box(4.2f, .05f, .7f, .02f).At(y: .03f).Light(color.Lighter());
    }
}
