namespace Toys;

/// <summary>For those who are mostly seen from above and behind: they sit high, so that the hair below them shows.</summary>
public static partial class Hats
{
    /// <summary>Bronze, with a tuft in the colour of the coat.</summary>
    public static void BronzeCap(ToyBuilder hat, Person person)
    {
        hat.Lathe((0, .74f), (.2f, .66f), (.46f, .46f), (.6f, .2f), (.64f, .14f), (.56f, .12f)).At(z: -.03f).Metal(person.HatColor);
        hat.Lathe((.59f, .18f), (.66f, .24f), (.56f, .32f)).At(z: -.03f).Paint(person.Trim);
        hat.Ball(.13f, .22f, .13f).At(y: .84f, z: -.06f).Cloth(person.Coat);
    }

    /// <summary>Gold, with a thick brush from the brow to the neck.</summary>
    public static void CrestHelmet(ToyBuilder hat, Person person)
    {
        hat.Lathe((0, .63f), (.3f, .59f), (.52f, .42f), (.62f, .2f), (.66f, .08f), (.58f, .08f)).At(z: -.03f).Metal(person.HatColor);
        hat.Plate(Outline.Arc(.74f, .3f, 150), .26f, .07f).Turn(x: 8, y: 90).At(y: .06f, z: -.03f).Cloth(person.Trim);
    }

    /// <summary>A soft felt hat, one side up, with a great feather.</summary>
    public static void FeltHat(ToyBuilder hat, Person person)
    {
        hat.Lathe((0, .62f), (.36f, .58f), (.5f, .4f), (.54f, .24f), (.8f, .2f), (.83f, .25f), (.8f, .14f), (.52f, .16f)).Turn(x: -6, z: 8)
            .At(y: .06f, z: -.03f).Cloth(person.HatColor);
        hat.Lathe((.53f, .22f), (.58f, .28f), (.5f, .35f)).Turn(x: -6, z: 8).At(y: .06f, z: -.03f).Paint(person.Trim);
        hat.Tube(.1f, .17f, (.4f, .42f, .36f), (.52f, .72f, .1f), (.5f, .74f, -.3f), (.42f, .5f, -.72f)).Cloth(White);
    }

    /// <summary>Round, with a bright band and a star on top.</summary>
    public static void BandHelmet(ToyBuilder hat, Person person)
    {
        hat.Lathe((0, .65f), (.32f, .6f), (.54f, .42f), (.64f, .2f), (.7f, .1f), (.6f, .1f)).Turn(x: -4).At(z: -.03f).Plastic(person.HatColor);
        hat.Lathe((.62f, .2f), (.67f, .25f), (.58f, .34f)).Turn(x: -4).At(z: -.03f).Cloth(person.Trim);
        hat.Plate(Outline.Star(.24f, inner: .5f), .06f, 0).Turn(x: 62).At(y: .6f, z: -.26f).Paint(person.Trim);
    }

    /// <summary>White, with a line of light and a fin.</summary>
    public static void ShellHelmet(ToyBuilder hat, Person person)
    {
        hat.Lathe((0, .66f), (.34f, .61f), (.56f, .43f), (.65f, .18f), (.64f, .04f)).Turn(x: -6).At(y: .02f, z: -.03f).Paint(person.HatColor);
        hat.Lathe((.64f, .04f), (.7f, .11f), (.64f, .18f)).Turn(x: -6).At(y: .04f, z: -.03f).Light(Sky);
        hat.Tube(.11f, .09f, (0, .56f, .34f), (0, .68f, -.02f), (0, .46f, -.48f)).Paint(person.Coat);
        hat.Ball(.15f, .19f, .19f).At(.63f, .02f, -.04f).Paint(person.Coat).Mirrored();
    }

    /// <summary>Round and red, with two horns: whoever wears it is up to no good.</summary>
    public static void RascalHelmet(ToyBuilder hat, Person person)
    {
        hat.Lathe((0, .65f), (.34f, .6f), (.56f, .42f), (.66f, .16f), (.66f, .06f)).At(z: -.03f).Plastic(person.HatColor);
        hat.Lathe((.64f, .04f), (.71f, .11f), (.64f, .18f)).At(z: -.03f).Metal(person.Trim);
        hat.Tube(.14f, .03f, (.5f, .3f, 0), (.8f, .42f, .02f), (.84f, .78f, .06f)).Plastic(Cream).Mirrored();
    }

    /// <summary>Tall and black, as guards wear them.</summary>
    public static void BusbyHat(ToyBuilder hat, Person person)
    {
        hat.Lathe((0, 1.08f), (.36f, 1.03f), (.55f, .8f), (.6f, .4f), (.62f, .1f)).At(z: -.03f).Cloth(person.HatColor);
        hat.Ball(.1f, .24f, .1f).At(.52f, .62f, .1f).Cloth(person.Trim);
    }

    /// <summary>All of gold, with a red plume.</summary>
    public static void GoldHelmet(ToyBuilder hat, Person person)
    {
        hat.Lathe((0, .68f), (.34f, .63f), (.58f, .44f), (.68f, .16f), (.66f, 0), (.6f, -.2f)).Scale(1, 1, 1).At(z: -.07f).Metal(person.HatColor);
        hat.Ball(.15f, .28f, .15f).At(y: .84f, z: -.05f).Cloth(Enemy);
        hat.Ball(.14f, .14f, .14f).At(.66f, .1f, -.04f).Metal(person.HatColor.Lighter()).Mirrored();
    }
}
