namespace Toys;

public static partial class Backs
{
    /// <summary>In the colour of the coat, with a rim and a boss.</summary>
    public static void RimmedShield(ToyBuilder body, Person person)
    {
        body.Ball(.42f, .42f, .1f).Turn(x: -6).At(y: .18f, z: -.52f).Metal(person.Trim);
        body.Ball(.34f, .34f, .09f).Turn(x: -6).At(y: .18f, z: -.56f).Paint(person.Coat);
        body.Ball(.13f, .13f, .08f).Turn(x: -6).At(y: .18f, z: -.63f).Metal(person.Trim);
    }

    /// <summary>Two fat ones with a flame each.</summary>
    public static void Rockets(ToyBuilder body, Person person)
    {
        body.Lathe((0, .36f), (.1f, .3f), (.17f, .12f), (.17f, -.24f), (.17f, -.24f), (.22f, -.36f), (0, -.36f)).At(.2f, .28f, -.56f).Paint(Marigold)
            .Mirrored();
        body.Ball(.1f, .2f, .1f).At(.2f, -.16f, -.56f).Light(Sky).Mirrored();
    }
}
