namespace Toys;

public static partial class Nature
{
    /// <summary>Sticks to whoever comes too near.</summary>
    [Toy(Turned = 20, Above = 20)]
    public static void Burr(ToyBuilder burr)
    {
        var green = (ToyColor)0x6E8A3C;
        var brown = (ToyColor)0x8A5A3A;
        burr.Ball(.16f, .05f, .44f).Turn(y: 40).At(-.34f, .06f, .2f).Cloth(green);
        burr.Ball(.16f, .05f, .44f).Turn(y: -50).At(.36f, .06f, .12f).Cloth(green.Lighter(.1f));
        foreach (var (x, y, z, size) in new[] { (0f, .4f, 0f, .34f), (.4f, .24f, -.16f, .22f), (-.34f, .2f, -.24f, .19f) })
        {
            burr.Ball(size).At(x, y, z).Cloth(brown);
            for (var i = 0; i < 14; i++)
            {
                // Evenly over the ball.
                var (up, around) = (1 - (i + .5f) / 7, i * 2.4f);
                var flat = MathF.Sqrt(1 - up * up);
                var way = (X: flat * MathF.Cos(around), Y: up, Z: flat * MathF.Sin(around));
                burr.Tube(.045f, .01f, (x + way.X * size * .8f, y + way.Y * size * .8f, z + way.Z * size * .8f),
                    (x + way.X * size * 1.5f, y + way.Y * size * 1.5f, z + way.Z * size * 1.5f))
                    .Plastic(0xD9A05A);
            }
        }
    }
}
