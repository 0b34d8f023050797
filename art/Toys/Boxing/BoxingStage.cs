namespace Toys;

public static partial class Boxing
{
    /// <summary>The floor of the great hall, with a skirt of stars.</summary>
    [Toy(Turned = 200, Above = 30)]
    public static void BoxingStage(ToyBuilder stage)
    {
        var canvas = stage.Main(0x9DBDF2);
        stage.Box(9.2f, .3f, 9.2f, .1f).At(y: -.151f).Cloth(canvas);
        stage.Box(7.6f, .03f, 7.6f, .3f).At(y: .001f).Cloth(canvas.Lighter(.22f));
        AddRing(stage, White, Marigold);
        stage.Box(9, 1.5f, 9, .06f).At(y: -.95f).Cloth(Royal);
        foreach (var turn in new[] { 0, 90, 180, 270 })
        {
            stage.Add(side =>
            {
                side.Tube(.17f, (-4.5f, -.14f, 4.55f), (4.5f, -.14f, 4.55f)).Plastic(Cherry);
                side.Box(9.04f, .14f, .1f, .03f).At(y: -1.5f, z: 4.52f).Metal(Marigold);
                for (var i = 0; i < 7; i++) side.Plate(Outline.Star(.36f).Rounded(.05f), .06f).At(i * 1.24f - 3.72f, -.85f, 4.54f).Metal(Marigold);
            }).Turn(y: turn);
        }
    }

    /// <summary>The dark hall round it: steps for the audience, lamps on the floor, and pools of light.</summary>
    [Toy(Turned = 200, Above = 30)]
    public static void BoxingHall(ToyBuilder hall)
    {
        const float floor = -1.7f;
        var dark = hall.Main(0x47327F);
        hall.Box(150, .2f, 150, 0).At(y: floor - .1f).Cloth(dark).Even();
        var light = hall.Part("light", detail: new(1.6f));
        light.Box(15.4f, .02f, 15.4f, 2.6f).At(y: floor + .012f).Cloth(dark.Lighter(.1f)).Even();
        light.Box(12.4f, .02f, 12.4f, 1.6f).At(y: floor + .026f).Cloth(dark.Lighter(.22f)).Even();
        light.Box(1.9f, .03f, 40, 0).At(y: floor + .03f, z: 26).Cloth(Cherry).Even();
        foreach (var turn in new[] { 0, 90, -90 })
        {
            hall.Add(side =>
            {
                for (var row = 0; row < 6; row++)
                {
                    var width = turn == 0 ? 30 : 16;
                    side.Box(width, .7f + row * .7f, 1.5f, .05f).At(y: floor + .35f + row * .35f, z: 8.2f + row * 1.5f)
                        .Cloth(dark.Lighter(row % 2 * .08f + .03f));
                    side.Box(width, .12f, .16f, .05f).At(y: floor + .7f + row * .7f, z: 7.5f + row * 1.5f).Plastic(row % 2 == 0 ? Plum : Royal);
                }
            }).Turn(y: turn).At(0, 0, turn == 0 ? .6f : 0);
        }
    }

    /// <summary>Four padded posts and three ropes on each side, for a floor of 9 units.</summary>
    [Toy(Turned = 200, Above = 22)]
    public static void BoxingRopes(ToyBuilder ropes)
    {
        var fine = ropes.Part("ropes", detail: new(1.6f));
        for (var turn = 0; turn < 360; turn += 90)
        {
            fine.Add(side =>
            {
                foreach (var (y, color) in new[] { (.5f, Royal), (.92f, White), (1.34f, Cherry) })
                    side.Tube(.065f, (-4.2f, y, 4.2f), (0, y - .05f, 4.26f), (4.2f, y, 4.2f)).Plastic(color);
                side.Can(.13f, 1.9f, .06f).At(4.32f, .9f, 4.32f).Metal(Steel);
                side.Ball(.2f).At(4.32f, 1.9f, 4.32f).Metal(Marigold);
                side.Box(.46f, 1.24f, .46f, .18f).Turn(y: 45).At(4.2f, .95f, 4.2f).Plastic(turn % 180 == 0 ? Cherry : Royal);
            }).Turn(y: turn);
        }
    }
}
