/*
 * Builds three mountain meshes once and places them again and again in different sizes. The
 * constructor fills the collision points and the kinds through Make; Put then takes the kinds in
 * turn, stretches one and sets pines on its ledges. Both rest on On, which finds a point on the
 * slope of the unstretched mountain.
 */
namespace Content.RollingBallGame;

/// <summary>Round mountains with snow on their ledges, and trees on some. Whoever flies against one falls off. All are the same few, stretched.</summary>
internal sealed class Peaks
{
    private const int Kinds = 3, Ledges = 9;

    /// <summary>From the foot to the top, of one that is as high as its foot is wide.</summary>
    private static readonly (float Radius, float Up)[] Side = [(0.5f, 0), (0.36f, 0.3f), (0.18f, 0.72f), (0.07f, 0.94f), (0, 1)];

    private readonly Place root;
    private readonly (Mesh Look, (Vector3 Place, float Size)[] Ledges)[] kinds;
    private readonly Mesh core = new() { Name = "Core" };
    private int count;

    public Peaks(Place root)
    {
        this.root = root;
        // Twelve directions at four heights give 48 points. The top is left out because On needs a
        // corner above the height asked for.
        for (var turn = 0; turn < 360; turn += 30)
            foreach (var (_, up) in Side.SkipLast(1)) core.Positions.Add(On(turn, up));
        kinds = [.. Enumerable.Range(0, Kinds).Select(Make)];
    }

    /// <param name="width">Half of its foot.</param>
    public void Put(Vector3 at, float width, float height)
    {
        var (look, ledges) = kinds[count++ % Kinds];
        // The foot has a radius of 0.5 before stretching, so twice the width makes it exactly
        // width.
        var size = new Vector3(2 * width, height, 2 * width);
        var peak = root.Shape(look).At(at.X, at.Y, at.Z).With<ConvexCollider>(solid => solid.Mesh = core);
        peak.Object.Transform.LocalScale = size;
        peak.Object.Get<MeshRenderer>()!.CastsShadow = false;
        // Every other ledge gets a pine: five of nine.
        for (var i = 0; i < ledges.Length; i += 2)
        {
            var place = at + ledges[i].Place * size * new Vector3(1.03f, 1, 1.03f);
            root.Put("toys/pine").At(place.X, place.Y + ledges[i].Size * height * 0.2f, place.Z).Sized(1.1f + 0.2f * (i % 4));
        }
    }

    private (Mesh Look, (Vector3 Place, float Size)[] Ledges) Make(int kind)
    {
        var dice = new Random(kind);
        // Kept as an array because it is read twice: rolling the dice again would part the trees
        // from their ledges.
        var ledges = Enumerable.Range(0, Ledges).Select(i => (Turn: i * 137f + 40 * dice.NextSingle(), Up: 0.08f + 0.055f * i,
            Size: 0.05f + 0.04f * dice.NextSingle())).ToArray();
        var made = root.Sculpt("Mountain", peak =>
        {
            peak.Lathe(Side).Cloth(0x9AAEE8).Even();
            peak.Lathe((0.21f, 0.56f), (0.23f, 0.61f), (0.19f, 0.74f), (0.085f, 0.95f), (0, 1.02f)).Cloth(0xE4ECFA).Even();
            foreach (var (turn, up, size) in ledges)
            {
                var place = On(turn, up);
                peak.Ball(size * 1.5f, size * 0.25f, size).Turn(y: turn).At(place.X, place.Y, place.Z).Cloth(0xF3F7FF).Even();
            }
        }).Hidden();
        return (made.Object.Get<MeshRenderer>()!.Mesh!, [.. ledges.Select(ledge => (On(ledge.Turn, ledge.Up), ledge.Size))]);
    }

    private static Vector3 On(float turn, float up)
    {
        // Takes up from 0 to below 1. For 0.51, halfway between 0.3 and 0.72, the radius is 0.27.
        var next = Array.FindIndex(Side, corner => corner.Up > up);
        var low = Side[next - 1];
        var high = Side[next];
        var (sin, cos) = MathF.SinCos(turn * MathF.PI / 180);
        return new Vector3(sin, 0, cos) * (low.Radius + (high.Radius - low.Radius) * (up - low.Up) / (high.Up - low.Up)) + new Vector3(0, up, 0);
    }
}
