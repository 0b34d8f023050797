namespace Toys;

/// <summary>The clown of the fair goes wherever it goes, and buys a hat there.</summary>
public static partial class People
{
    [Toy(Turned = 14, Above = 5)]
    public static void Clown(ToyBuilder toy) => Dressed(toy, Hats.PartyHat, Player).Build(toy);

    [Toy(Turned = 14, Above = 5)]
    public static void HarbourClown(ToyBuilder toy) => Dressed(toy, Hats.SailorHat, Royal).Build(toy);

    [Toy(Turned = 14, Above = 5)]
    public static void CastleClown(ToyBuilder toy) => Dressed(toy, Hats.PlumedHat, Plum).Build(toy);

    [Toy(Turned = 14, Above = 5)]
    public static void SnowClown(ToyBuilder toy) => Dressed(toy, Hats.Beanie, Cherry).Build(toy);

    [Toy(Turned = 14, Above = 5)]
    public static void KitchenClown(ToyBuilder toy) => Dressed(toy, Hats.ChefHat, White).Build(toy);

    [Toy(Turned = 14, Above = 5)]
    public static void CanyonClown(ToyBuilder toy) => Dressed(toy, Hats.StrawHat, Cherry).Build(toy);

    [Toy(Turned = 14, Above = 5)]
    public static void StadiumClown(ToyBuilder toy) => Dressed(toy, Hats.Cap, Leaf).Build(toy);

    private static Person Dressed(ToyBuilder toy, Headwear hat, ToyColor color) => new()
    {
        Coat = toy.Main(Lemon), Trim = Cherry, Trousers = Player, Gloves = White, Skin = 0xFFEADB, Hat = hat, HatColor = color,
        Hair = Orange, Hairstyle = LongHair.Curls, Eyewear = RedNose, Mood = Mood.Grin, HasBelt = false,
        Outfit = (body, person) =>
        {
            body.Ball(.15f, .08f, .14f).At(y: .5f, z: .34f).Cloth(White).Around(10);
            body.Ball(.075f, .075f, .05f).At(y: .26f, z: .47f).Cloth(person.Trim).Row(3, y: -.17f, z: .02f);
        },
    };

    private static void RedNose(ToyBuilder head, Person person)
    {
        head.Ball(.14f).OnFace(0, -12, .1f).Paint(Cherry);
        head.Ball(.088f, .1f, .014f).OnFace(20, 23, 0).Skin(Sky).Mirrored();
    }
}
