namespace Toys;

/// <summary>
/// Those who let themselves be fired out of a cannon, from the oldest age to the newest, and the red ones who keep the towers.
/// Ours are all blue; the hat and the back tell the age, for one mostly sees them from behind.
/// </summary>
public static partial class People
{
    private static readonly ToyColor CannonBlue = 0x2F86F0, CannonRed = 0xE8473F, NightSteel = 0x6B5A86;

    [Toy(Turned = 14, Above = 5)] public static void BlueViking(ToyBuilder toy) => AddViking(toy, CannonBlue, 0xD5DCEE, Mood.Grin);
    [Toy(Turned = 14, Above = 5)] public static void RedViking(ToyBuilder toy) => AddViking(toy, CannonRed, NightSteel, Mood.Grim);
    [Toy(Turned = 14, Above = 5)] public static void BlueKnight(ToyBuilder toy) => AddKnight(toy, CannonBlue, 0xA3B2DC, Mood.Grin);
    [Toy(Turned = 14, Above = 5)] public static void RedKnight(ToyBuilder toy) => AddKnight(toy, CannonRed, NightSteel, Mood.Grim);
    [Toy(Turned = 14, Above = 5)] public static void BlueCorsair(ToyBuilder toy) => AddCorsair(toy, CannonBlue, 0x3A5CC4, Mood.Grin);
    [Toy(Turned = 14, Above = 5)] public static void RedCorsair(ToyBuilder toy) => AddCorsair(toy, CannonRed, 0x5B2A4E, Mood.Grim);
    [Toy(Turned = 14, Above = 5)] public static void BlueRocketeer(ToyBuilder toy) => AddRocketeer(toy, CannonBlue, 0xF1F3FF, Mood.Grin);
    [Toy(Turned = 14, Above = 5)] public static void RedRocketeer(ToyBuilder toy) => AddRocketeer(toy, CannonRed, NightSteel, Mood.Grim);

    private static void AddViking(ToyBuilder toy, ToyColor coat, ToyColor steel, Mood mood) => new Person
    {
        Coat = coat, Hat = Hats.HornedHelmet, HatColor = steel, Hair = GingerHair, Beard = Beards.Full, Mood = mood, HasScarf = false,
    }.Build(toy, Backs.RimmedShield);

    private static void AddKnight(ToyBuilder toy, ToyColor coat, ToyColor steel, Mood mood) => new Person
    {
        Coat = coat, Hat = Hats.PlumedHelmet, HatColor = steel, Gloves = steel, Hairstyle = Hairstyles.Bald, Mood = mood,
    }.Build(toy, Backs.BrightCape);

    private static void AddCorsair(ToyBuilder toy, ToyColor coat, ToyColor felt, Mood mood) => new Person
    {
        Coat = coat, Hat = Hats.Tricorn, HatColor = felt, Skin = TanSkin, Hair = BlackHair, Hairstyle = LongHair.Neck, Eyewear = Eyewear.Patch, Mood = mood,
        HasShortSleeves = true,
    }.Build(toy, (body, _) =>
    {
        body.Can(.2f, .6f, .06f).Turn(z: 90).At(y: .26f, z: -.5f).Wood(Plank);
        body.Ring(.2f, .03f).Turn(z: 90).At(-.18f, .26f, -.5f).Metal(Marigold).Row(2, x: .36f);
    });

    private static void AddRocketeer(ToyBuilder toy, ToyColor coat, ToyColor shell, Mood mood) => new Person
    {
        Coat = coat, Trim = shell, Trousers = shell, Gloves = Marigold, Hat = Hats.RocketHelmet, HatColor = shell, Hairstyle = Hairstyles.Bald,
            HasScarf = false, Mood = mood,
    }.Build(toy, Backs.Rockets);
}
