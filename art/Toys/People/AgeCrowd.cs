namespace Toys;

/// <summary>
/// Boys and girls of each age, for crowds that are seen from behind: each age has its colour, so that one sees at once when it changes,
/// and in it no two neighbours have the same hair.
/// </summary>
public static partial class People
{
    private static readonly ToyColor Blond = 0xF2BE58;

    private static Person StoneAge(ToyBuilder toy) => new()
    {
        Coat = toy.Main(0xF4862F), Trim = Cream, Skin = WarmSkin, Hair = 0x6B3420, Hat = Hats.Bone, Hairstyle = LongHair.Shaggy,
        HasScarf = false, HasBelt = false, HasShortSleeves = true, RightHand = Weapons.Club,
    };

    private static Person BronzeAge(ToyBuilder toy) => new()
    {
        Coat = toy.Main(0x17B2A6), Trim = Cream, Skin = WarmSkin, Hair = BlackHair, Hat = Hats.BronzeCap, HatColor = 0xF09A40,
        Hairstyle = LongHair.Neck, HasScarf = false, HasShortSleeves = true, RightHand = Weapons.Spear,
    };

    private static Person IronAge(ToyBuilder toy) => new()
    {
        Coat = toy.Main(Player), Trim = White, Hat = Hats.CrestHelmet, HatColor = 0xFFCB52, Hairstyle = LongHair.Neck, HasScarf = false,
        HasShortSleeves = true, RightHand = Weapons.Sword,
    };

    private static Person PowderAge(ToyBuilder toy) => new()
    {
        Coat = toy.Main(0x9A62E8), Trim = Marigold, Hat = Hats.FeltHat, HatColor = 0x6C48B8, Gloves = Cream, Hairstyle = LongHair.Neck,
        RightHand = Shouldered(Weapons.Musket),
    };

    private static Person SteelAge(ToyBuilder toy) => new()
    {
        Coat = toy.Main(0x74B04A), Trim = 0xFFE08A, Skin = DarkSkin, Hat = Hats.BandHelmet, HatColor = 0x4F8F3F, Hair = BlackHair,
        Hairstyle = LongHair.Neck, HasScarf = false, RightHand = Shouldered(Weapons.Rifle),
    };

    private static Person StarAge(ToyBuilder toy) => new()
    {
        Coat = toy.Main(0xFF7FB2), Trim = White, Trousers = White, Gloves = White, Hat = Hats.ShellHelmet, HatColor = White,
        Hairstyle = LongHair.Neck, HasScarf = false, RightHand = Shouldered(Weapons.RayGun),
    };

    [Toy(Turned = 14, Above = 5)] public static void StoneBoy(ToyBuilder toy) => StoneAge(toy).Build(toy, Spots);

    [Toy(Turned = 14, Above = 5)]
    public static void StoneGirl(ToyBuilder toy) => (StoneAge(toy) with { Hair = 0xFFD973, Hairstyle = LongHair.Fountain, Hat = Hats.None }).Build(toy, Spots);

    [Toy(Turned = 14, Above = 5)] public static void BronzeBoy(ToyBuilder toy) => BronzeAge(toy).Build(toy, Backs.RoundShield);

    [Toy(Turned = 14, Above = 5)]
    public static void BronzeGirl(ToyBuilder toy) => (BronzeAge(toy) with { Hair = 0x8A4A2A, Hairstyle = LongHair.Plait }).Build(toy);

    [Toy(Turned = 14, Above = 5)] public static void LegionBoy(ToyBuilder toy) => IronAge(toy).Build(toy, Backs.Cape);

    [Toy(Turned = 14, Above = 5)]
    public static void LegionGirl(ToyBuilder toy) => (IronAge(toy) with { Hair = Blond, Hairstyle = LongHair.Plait }).Build(toy, Backs.Cape);

    [Toy(Turned = 14, Above = 5)] public static void MusketBoy(ToyBuilder toy) => PowderAge(toy).Build(toy, Backs.Cape);

    [Toy(Turned = 14, Above = 5)]
    public static void MusketGirl(ToyBuilder toy) => (PowderAge(toy) with { Hair = GingerHair, Hairstyle = LongHair.Plait }).Build(toy, Backs.Cape);

    [Toy(Turned = 14, Above = 5)] public static void RifleBoy(ToyBuilder toy) => SteelAge(toy).Build(toy, Backs.Knapsack);

    [Toy(Turned = 14, Above = 5)]
    public static void RifleGirl(ToyBuilder toy) => (SteelAge(toy) with { Skin = FairSkin, Hair = Blond, Hairstyle = LongHair.Plait })
        .Build(toy, Backs.Knapsack);

    [Toy(Turned = 14, Above = 5)] public static void StarBoy(ToyBuilder toy) => StarAge(toy).Build(toy, Backs.JetPack);

    [Toy(Turned = 14, Above = 5)]
    public static void StarGirl(ToyBuilder toy) => (StarAge(toy) with { Skin = TanSkin, Hair = BlackHair, Hairstyle = LongHair.Plait })
        .Build(toy, Backs.JetPack);

    // Who guards the forts: all in red, and each kind known by its hat.

    [Toy(Turned = 14, Above = 5)]
    public static void RedRascal(ToyBuilder toy) => new Person
    {
        Coat = toy.Main(Enemy), Trim = 0xFFCB52, Hair = BlackHair, Hat = Hats.RascalHelmet, HatColor = toy.Main(0xC6332F), Hairstyle = Hairstyles.Bald,
        Mood = Mood.Grim, HasScarf = false, RightHand = Weapons.Club,
    }.Build(toy);

    [Toy(Turned = 14, Above = 5)]
    public static void GoldRascal(ToyBuilder toy) => new Person
    {
        Coat = toy.Main(0xFFC23F), Trim = Enemy, Gloves = 0xF09A30, Hair = BlackHair, Hat = Hats.GoldHelmet, HatColor = toy.Main(0xFFC23F),
        Hairstyle = Hairstyles.Bald, Mood = Mood.Grim, RightHand = Weapons.Spear, LeftHand = Weapons.TowerShield,
    }.Build(toy);

    [Toy(Turned = 14, Above = 5)]
    public static void RedFusilier(ToyBuilder toy) => new Person
    {
        Coat = toy.Main(Enemy), Trim = White, Trousers = White, Hair = BlackHair, Hat = Hats.BusbyHat, HatColor = 0x40365F, Hairstyle = Hairstyles.Bald,
        Mood = Mood.Grim, RightHand = Shouldered(Weapons.Musket),
    }.Build(toy);

    /// <summary>Twice as large as the others.</summary>
    [Toy(Turned = 14, Above = 5)]
    public static void RedChief(ToyBuilder toy) => new Person
    {
        Size = 1.7f, HeadSize = .8f, Coat = toy.Main(Enemy), Trim = 0xFFCB52, Skin = TanSkin, Hair = BlackHair, Hat = Hats.RascalHelmet,
        HatColor = 0x40365F, Hairstyle = Hairstyles.Bald, Beard = Beards.Full, Mood = Mood.Grim, HasScarf = false, RightHand = Tools.Hammer,
    }.Build(toy, Backs.BrightCape);
}
