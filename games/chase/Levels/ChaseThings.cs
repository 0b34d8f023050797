using CarChase;

namespace Content.ChaseGame;

/// <summary>Words for what stands on the ground of the chase.</summary>
internal static class ChaseThings
{
    /// <summary>Blocks between the streets, by their middle.</summary>
    private const float Middle = 10.24f;

    /// <summary>A part of a tile to fill: 0 and 1 are at the top, 2 and 3 below them.</summary>
    public static Place Block(this Place clutter, int number) =>
        clutter.Group($"Block {number}").At(number % 2 == 0 ? -Middle : Middle, number < 2 ? Middle : -Middle, 0);

    /// <summary>Flies when a car runs into it.</summary>
    /// <param name="turn">0 looks up the picture, 180 at the player.</param>
    public static Place Thing(this Place where, string toy, float x, float y, float size, float turn = 180)
    {
        var thing = where.Group(toy);
        var model = thing.Group("Upright").Turned(0, -90).Put(toy.Contains('/') ? toy : $"toys/{toy}").Turned(turn).Sized(size);
        var (low, high) = model.Extent();
        var middle = (low.Y + high.Y) / 2 * size;
        model.At(0, -middle, 0);
        var breadth = Math.Max(high.X - low.X, high.Z - low.Z) * size / 2;
        return thing.At(x, y, -middle).With<Loose>(loose => (loose.Radius, loose.Thickness) = (breadth * 0.8f, Math.Min(breadth, middle)));
    }

    /// <summary>Cars press it flat, and it springs up behind them.</summary>
    public static Place House(this Place where, string toy, float x, float y, float size, float turn = 180) =>
        where.Thing(toy, x, y, size, turn).With<Loose>(loose => loose.IsSoft = true);

    /// <summary>Cars splash through it.</summary>
    public static void Puddle(this Place block, float x, float y, float radius) => block.Object.Transform.Parent!.Get<Clutter>()!.puddles.Add(
        block.Object.Transform.LocalPosition + new Vector3(x, y, radius));

    /// <summary>Warm light on the ground, for the dark.</summary>
    public static void Glow(this Place where, float x, float y, float size, int color = 0xFFA638) => where.Flat("skin/effect/glow", -90).At(x, y, -0.02f)
        .Sized(size)
        .With<SpriteRenderer>(light => (light.Color, light.Material) = (Color.Rgb(color, 0.42f), ChaseCars.Shine));

    /// <summary>Somebody who watches.</summary>
    public static Place Folk(this Place where, string toy, float x, float y, string motion = "cheer", float size = 1.2f, float turn = 180)
    {
        var one = where.Thing(toy, x, y, size, turn);
        one.Object.Transform[0][0].Object.GetOrAdd<ClipPlayer>().Clip = one.MotionOf(motion);
        return one;
    }
}
