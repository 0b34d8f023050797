using static Skin.Shape;

namespace Skin;

/// <summary>What weapons aim with: a fine one for far shots, a wide one for bursts.</summary>
internal static class Sights
{
    private static readonly Shape Fine = Dot(150) - Dot(144) + Box(96, 4).At(-98, 0) + Box(96, 4).At(98, 0) + Box(4, 96).At(0, -98) + Box(4, 96).At(0, 98)
        + Box(4, 22).At(-96, 0) + Box(4, 22).At(96, 0) + Box(22, 4).At(0, 96) + Dot(5);

    private static readonly Shape Wide = Dot(74) - Dot(66) - Box(160, 34) - Box(34, 160)
        + Box(34, 7).At(-70, 0) + Box(34, 7).At(70, 0) + Box(7, 34).At(0, -70) + Box(7, 34).At(0, 70) + Dot(6);

    [Pictures]
    public static IEnumerable<Picture> All => [Sight("fine", 320, Fine), Sight("wide", 200, Wide)];

    private static Picture Sight(string name, float size, Shape shape) => new("sight/" + name, size, size, (canvas, frame) =>
    {
        canvas.Save();
        canvas.Translate(frame.MidX, frame.MidY);
        canvas.Draw(shape, Ink.Line(5));
        canvas.Draw(shape, White);
        canvas.Restore();
    });
}
