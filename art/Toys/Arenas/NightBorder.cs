namespace Toys;

public static partial class Course
{
    /// <summary>What stands to both sides of a road through a garden at night: 24 units of it along z, from the origin on, and room for a road of 6.</summary>
    [Toy(Turned = 20, Above = 20)]
    public static void NightBorder(ToyBuilder border)
    {
        ToyColor[] lamps = [0xFF9C84, 0xFFD27A, 0xF7A0C4, 0x8FE0D0];
        for (var i = 0; i < 8; i++)
        {
            var side = i % 2 == 0 ? -1 : 1;
            var z = i * 3 + 1.2f;
            var x = side * (3.9f + i * 7 % 5 * .3f);
            border.Can(.06f, 2.6f).At(x, 1.3f, z).Wood(DarkWood);
            border.Ball(.42f, .48f, .42f).At(x, 2.7f, z).Light(lamps[i % 4]);
            var far = side * (6.6f + i * 5 % 4 * .8f);
            var size = .8f + i * 3 % 4 * .14f;
            foreach (var (radius, height) in new[] { (1.1f, .8f), (.8f, 2.3f), (.5f, 3.4f) })
                border.Ball(radius).Scale(size).At(far, height * size, z + 1).Cloth(0x3F8F84);
        }

        for (var i = 0; i < 18; i++)
            border.Add(Nature.Tulip).Turn(y: 180).Scale(.9f + i % 3 * .15f).At((i % 2 == 0 ? -1 : 1) * (3.3f + i * 7 % 9 * .26f), 0, i * 1.33f + .4f);
    }
}
