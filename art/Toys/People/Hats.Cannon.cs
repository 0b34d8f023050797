namespace Toys;

public static partial class Hats
{
    /// <summary>Steel down to the neck, a guard for the nose, and a brush that is seen from afar.</summary>
    public static void PlumedHelmet(ToyBuilder hat, Person person)
    {
        hat.Lathe((0, .7f), (.34f, .66f), (.58f, .48f), (.67f, .2f), (.66f, .08f)).At(y: .03f, z: -.02f).Metal(person.HatColor);
        hat.Slice(2, (.66f, .12f), (.69f, -.12f), (.66f, -.4f), (.74f, -.52f)).Turn(y: 180).At(y: .03f, z: -.02f).Metal(person.HatColor);
        hat.Ring(.665f, .06f).At(y: .14f, z: -.02f).Metal(person.Trim);
        hat.Ball(.07f, .2f, .06f).At(y: .04f, z: .64f).Metal(person.Trim);
        hat.Plate(Outline.Arc(.9f, .4f, 168), .24f, .07f).Turn(x: 6, y: 90).At(y: .1f, z: -.06f).Cloth(person.Trim);
    }

    /// <summary>A white ball round the whole head, open in front, with a stripe from the brow to the neck.</summary>
    public static void RocketHelmet(ToyBuilder hat, Person person)
    {
        hat.Lathe((0, -.8f), (.4f, -.72f), (.7f, -.42f), (.8f, -.02f), (.75f, .26f), (.62f, .46f), (.62f, .46f), (.56f, .4f)).Turn(x: 86).At(y: .05f, z: -.02f)
            .Paint(person.HatColor);
        hat.Ring(.63f, .075f).Turn(x: 86).At(y: .02f, z: .42f).Paint(Marigold);
        hat.Tube(.1f, (0, .7f, .42f), (0, .88f, .08f), (0, .78f, -.42f), (0, .38f, -.76f)).Paint(person.Coat);
        hat.Can(.2f, .16f, .05f).Turn(z: 90).At(.78f, .02f, -.02f).Paint(person.Coat).Mirrored();
    }
}
