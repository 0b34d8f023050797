namespace Toys;

public static partial class Vehicles
{
    // Cars for a chase that is seen from above: fat, open, with room for a driver's head and shoulders at z = -.12, and a rack behind him.

    [Toy(Turned = 150, Above = 38)]
    public static void GetawayCar(ToyBuilder car) => AddGetaway(car, car.Main(Cherry), White);

    [Toy(Turned = 150, Above = 38)]
    public static void MintGetawayCar(ToyBuilder car) => AddGetaway(car, car.Main(0x2FC7A6), Cream);

    [Toy(Turned = 150, Above = 38)]
    public static void LemonGetawayCar(ToyBuilder car) => AddGetaway(car, car.Main(0xFFC62E), Cherry);

    [Toy(Turned = 150, Above = 38)]
    public static void VioletGetawayCar(ToyBuilder car) => AddGetaway(car, car.Main(Violet), Lemon);

    [Toy(Turned = 150, Above = 38)]
    public static void OrangeGetawayCar(ToyBuilder car) => AddGetaway(car, car.Main(0xFF8A1F), Ink);

    [Toy(Turned = 150, Above = 38)]
    public static void RoseGetawayCar(ToyBuilder car) => AddGetaway(car, car.Main(0xFF7FA6), Cream);

    private static void AddGetaway(ToyBuilder car, ToyColor paint, ToyColor stripe)
    {
        var body = car.Part("body", detail: new(1.7f));
        body.Box(.98f, .34f, 1.86f, .17f).At(y: .4f).Paint(paint);
        body.Ball(.46f, .2f, .56f).At(y: .52f, z: .44f).Paint(paint);
        body.Ball(.47f, .17f, .4f).At(y: .53f, z: -.62f).Paint(paint);
        // Fenders over fat wheels.
        body.Ball(.2f, .2f, .33f).At(.42f, .42f, .56f).Paint(paint).Mirrored();
        body.Ball(.21f, .22f, .34f).At(.42f, .42f, -.54f).Paint(paint).Mirrored();
        body.Box(1.02f, .13f, 1.9f, .065f).At(y: .26f).Plastic(Cream);
        // Two stripes over the nose.
        body.Tube(.045f, (.11f, .44f, .98f), (.11f, .66f, .74f), (.11f, .705f, .44f), (.11f, .67f, .2f)).Paint(stripe).Mirrored();
        body.Tube(.022f, (-.3f, .6f, -.9f), (-.34f, .68f, -.62f), (0, .715f, -.5f), (.34f, .68f, -.62f), (.3f, .6f, -.9f)).Paint(paint.Darker());
        // Where one sits.
        body.Box(.74f, .1f, .56f, .05f).At(y: .64f, z: -.1f).Cloth(Ink);
        body.Box(.72f, .24f, .13f, .06f).Turn(x: -10).At(y: .74f, z: -.37f).Cloth(Cream);
        body.Tube(.035f, (-.38f, .66f, .2f), (-.34f, .86f, .12f), (.34f, .86f, .12f), (.38f, .66f, .2f)).Metal(Steel);
        body.Box(.66f, .2f, .03f, .015f).Turn(x: -22).At(y: .76f, z: .16f).Glass(0xBFEFFF);
        body.Button(.12f, .11f, .06f).At(.33f, .46f, .91f).Light(LampLight).Mirrored();
        body.Button(.1f, .07f, .04f).Turn(y: 180).At(.34f, .46f, -.92f).Light(0xFF5B4A).Mirrored();
        body.Tube(.03f, (.1f, .34f, -.92f), (.1f, .3f, -1.04f)).Metal(Steel).Mirrored();
        car.Part("steering wheel", 0, .8f, .06f).Turn(x: -60).Ring(.12f, .03f).Plastic(Ink);
        car.Wheels(.25f, .24f, .82f, .56f, -.54f);
    }
}
