namespace Toys;

/// <summary>Pets that are as long as they like, made of the same pieces as <see cref="LongWormHead">the long worm</see>.</summary>
public static partial class Garden
{
    private const float PetRadius = .37f;

    private static readonly ToyColor DogFur = 0xC98750;
    private static readonly ToyColor DogPatch = 0x7F4A2E;
    private static readonly ToyColor CatFur = 0xF5A04E;
    private static readonly ToyColor CatStripe = 0xD97A34;

    [Toy(Turned = 14, Above = 6)]
    public static void LongDogHead(ToyBuilder dog)
    {
        var head = AddPetHead(dog, dog.Main(DogFur), Cherry);
        head.Ball(.17f, .4f, .2f).Turn(z: 16).At(.55f, -.1f, -.02f).Plastic(DogPatch).Mirrored();
        Animals.AddMuzzle(head, .27f, White, Ink);
    }

    /// <summary>From the left to the right.</summary>
    [Toy(Turned = 14, Above = 6)]
    public static void LongDogBody(ToyBuilder dog)
    {
        dog.Tube(PetRadius, (-.5f, 0, 0), (.5f, 0, 0)).Plastic(dog.Main(DogFur)).Even();
        dog.Ball(.2f, .15f, .06f).At(0, 0, PetRadius - .03f).Plastic(DogPatch).Even();
    }

    /// <summary>From the left down.</summary>
    [Toy(Turned = 14, Above = 6)]
    public static void LongDogBend(ToyBuilder dog)
    {
        dog.Tube(PetRadius, LongBend).Plastic(dog.Main(DogFur)).Even();
        dog.Ball(.2f, .15f, .06f).Turn(z: 45).At(LongBend[2].Item1, LongBend[2].Item2, PetRadius - .03f).Plastic(DogPatch).Even();
    }

    /// <summary>Ends what comes from the left.</summary>
    [Toy(Turned = 14, Above = 6)]
    public static void LongDogTail(ToyBuilder dog)
    {
        AddPetRump(dog, dog.Main(DogFur));
        dog.Tube(.13f, .06f, (-.06f, .02f, 0), (-.3f, .08f, 0), (-.42f, .34f, 0)).Plastic(DogPatch).Even();
    }

    [Toy(Turned = 14, Above = 6)]
    public static void LongCatHead(ToyBuilder cat)
    {
        var fur = cat.Main(CatFur);
        var head = AddPetHead(cat, fur, Sky);
        Animals.AddPointedEars(head, .46f, fur, Rose);
        Animals.AddMuzzle(head, .21f, White, Rose);
        head.Tube(.035f, Face.Points(0, (-9, 42), (-9, 26))).Plastic(CatStripe).Row(3, x: .09f);
    }

    /// <summary>From the left to the right.</summary>
    [Toy(Turned = 14, Above = 6)]
    public static void LongCatBody(ToyBuilder cat)
    {
        cat.Tube(PetRadius, (-.5f, 0, 0), (.5f, 0, 0)).Plastic(cat.Main(CatFur)).Even();
        cat.Ring(PetRadius, .035f).Turn(z: 90).At(-.25f).Plastic(CatStripe).Even().Row(2, x: .5f);
    }

    /// <summary>From the left down.</summary>
    [Toy(Turned = 14, Above = 6)]
    public static void LongCatBend(ToyBuilder cat)
    {
        cat.Tube(PetRadius, LongBend).Plastic(cat.Main(CatFur)).Even();
        foreach (var i in new[] { 1, 3 }) cat.Ring(PetRadius, .035f).Turn(z: 90 + i * 22.5f).At(LongBend[i].Item1, LongBend[i].Item2).Plastic(CatStripe).Even();
    }

    /// <summary>Ends what comes from the left.</summary>
    [Toy(Turned = 14, Above = 6)]
    public static void LongCatTail(ToyBuilder cat)
    {
        var fur = cat.Main(CatFur);
        AddPetRump(cat, fur);
        cat.Tube(.11f, .09f, (-.06f, -.04f, 0), (-.34f, -.06f, 0), (-.46f, .16f, 0), (-.36f, .4f, 0)).Plastic(fur).Even();
        cat.Ball(.105f).At(-.36f, .41f).Plastic(White).Even();
    }

    /// <summary>Makes a dog longer.</summary>
    [Toy(Turned = 14, Above = 6)]
    public static void JuicyHam(ToyBuilder ham) => ham.Add(meat =>
    {
        meat.Tube(.08f, (-.42f, 0, 0), (.42f, 0, 0)).Plastic(Cream);
        meat.Ball(.11f).At(.45f, .07f).Plastic(Cream).Mirrored();
        meat.Ball(.11f).At(.45f, -.07f).Plastic(Cream).Mirrored();
        meat.Lathe((.13f, -.29f), (.27f, -.2f), (.3f, 0), (.27f, .2f), (.13f, .29f)).Turn(z: 90).Plastic(ham.Main(0xD9604A));
        meat.Ball(.17f, .08f, .05f).Turn(z: 8).At(-.04f, .1f, .26f).Plastic(ham.Main(0xD9604A).Lighter(.4f));
    }).Turn(z: -28);

    /// <summary>Makes a cat longer.</summary>
    [Toy(Turned = 14, Above = 6)]
    public static void DriedFish(ToyBuilder fish) => fish.Add(body =>
    {
        var scales = fish.Main(0x5FA9D6);
        body.Ball(.36f, .21f, .12f).At(.08f).Plastic(scales);
        body.Plate(Outline.Of((-.2f, 0), (-.52f, .24f), (-.44f, 0), (-.52f, -.24f)).Rounded(.05f), .09f, .03f).Plastic(scales.Darker(.2f));
        body.Plate(Outline.Of((-.08f, .16f), (.02f, .34f), (.2f, .17f)).Rounded(.04f), .07f, .02f).Plastic(scales.Darker(.2f));
        body.Tube(.022f, (-.1f, .1f, .1f), (-.05f, 0, .12f), (-.1f, -.1f, .1f)).Plastic(White).Row(2, x: .13f);
        body.Button(.05f, .05f, .03f).At(.28f, .05f, .1f).Mark(Ink);
    }).Turn(z: 18);

    /// <summary>The way home of every long pet.</summary>
    [Toy(Turned = 14, Above = 8)]
    public static void PetHome(ToyBuilder home)
    {
        var wall = home.Main(0x6FB7E9);
        home.Plate(Outline.Of((-.44f, -.5f), (-.44f, .12f), (0, .5f), (.44f, .12f), (.44f, -.5f)).Rounded(.03f), .8f, .03f).Wood(wall);
        home.Add(roof => roof.Box(.72f, .12f, .96f, .04f).At(.27f, .4f).Turn(z: -41).Paint(Cherry)).Mirrored();
        home.Ring(.27f, .065f).Turn(x: 90).At(y: -.12f, z: .4f).Paint(Cream);
        home.Button(.27f, .27f, .04f).At(y: -.12f, z: .4f).Mark(0x3A2348);
        home.Part("glow", 0, -.14f, .44f).Ball(.15f, .15f, .03f).Light(0xFFD27A);
        home.Ball(.075f, .06f, .03f).At(0, .24f, .42f).Plastic(White);
        home.Ball(.04f, .04f, .03f).At(.09f, .3f, .42f).Plastic(White).Mirrored();
        home.Ball(.036f, .036f, .03f).At(.035f, .35f, .42f).Plastic(White).Mirrored();
    }

    /// <summary>With a collar, on a neck that comes from the left. Its mood can change.</summary>
    private static ToyBuilder AddPetHead(ToyBuilder pet, ToyColor fur, ToyColor collar)
    {
        var neck = pet.Part("neck");
        neck.Tube(PetRadius, (0, 0, 0), (.5f, 0, 0)).Plastic(fur).Even();
        neck.Ring(PetRadius - .01f, .06f).Turn(z: 90).At(.42f).Plastic(collar).Even();
        return Animals.AddHead(pet, .04f, .08f, .86f, fur, Mood.Smile, 22);
    }

    private static void AddPetRump(ToyBuilder pet, ToyColor fur)
    {
        pet.Tube(PetRadius, (.5f, 0, 0), (.12f, 0, 0)).Plastic(fur).Even();
        pet.Ball(PetRadius).At(.1f).Plastic(fur).Even();
    }
}
