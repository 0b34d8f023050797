namespace Toys;

public static partial class Vehicles
{
    /// <summary>A dragon in front, shields along its sides. Its waterline is at .2.</summary>
    [Toy(Turned = 60, Above = 12)]
    public static void Longship(ToyBuilder ship)
    {
        var hull = Outline.Of((0, -1.7f), (.4f, -1), (.52f, 0), (.4f, 1), (0, 1.7f), (-.4f, 1), (-.52f, 0), (-.4f, -1)).Rounded(.3f);
        ship.Plate(hull, .5f, .2f).Turn(x: 90).At(y: .26f).Wood(Wood);
        ship.Plate(hull, .1f, .05f).Scale(1.06f).Turn(x: 90).At(y: .5f).Wood(Plank);
        ship.Plate(hull, .04f, 0).Scale(.88f).Turn(x: 90).At(y: .56f).Wood(0xE9BC7E);
        ship.Tube(.15f, .1f, (0, .3f, 1.5f), (0, .7f, 1.95f), (0, 1.3f, 1.95f)).Wood(Wood);
        ship.Tube(.15f, .06f, (0, .3f, -1.5f), (0, .8f, -1.95f), (0, 1.4f, -1.8f), (0, 1.36f, -1.56f)).Wood(Wood);
        ship.Ball(.17f, .16f, .28f).At(y: 1.42f, z: 2.06f).Wood(Plank);
        ship.Ball(.05f).At(.13f, 1.5f, 2.1f).Mark(Ink).Mirrored();
        ship.Crystal(4, (.06f, 0), (0, .22f)).Turn(x: -40).At(.09f, 1.54f, 1.9f).Metal(Marigold).Mirrored();
        for (var i = 0; i < 5; i++)
        {
            var z = (i - 2) * .42f;
            ship.Button(.19f, .19f, .07f).Turn(y: 90).At(.55f - z * z * .1f, .5f, z).Plastic(i % 2 == 0 ? ship.Main(Player) : Marigold).Mirrored();
        }

        ship.Can(.06f, 2.3f).At(y: 1.6f).Wood(DarkWood);
        ship.Can(.045f, 1.9f).Turn(z: 90).At(y: 2.5f, z: .08f).Wood(DarkWood);
        var sail = ship.Part("sail", 0, 2.5f, .1f);
        for (var i = 0; i < 5; i++)
            sail.Ribbon(.35f, .04f, (0, 0, 0), (0, -.34f, .24f), (0, -.9f, .28f), (0, -1.3f, .08f)).At((i - 2) * .35f)
                .Cloth(i % 2 == 0 ? Cream : ship.Main(Player));
        ship.Ball(.09f).At(y: 2.8f).Metal(Marigold);
    }
}
