/*
 * Makes one item for each mood: a flat, coloured mesh with a light whose sky, shade and fog take
 * the mood's colours. Make sets up the scene object and calls Plane for the mesh; Plane places its
 * points by Spread and tints them by a pattern of sine waves. Nothing random goes in, so the same
 * mood gives the same ground.
 */
using Skin;

namespace ContentBuilder;

/// <summary>Wide ground to stand on, with the light, sky and fog of each mood.</summary>
internal static class GroundShelf
{
    private const float Size = 120;
    private const float Patch = 5;
    private const int Cells = 64;

    public static readonly Shelf Grounds = new(
        "grounds",
        ["art/Skin/Backgrounds/Mood.cs", "art/Toys/Look", "tools/ContentBuilder/GroundShelf.cs"],
        [typeof(MeshRenderer), typeof(Mesh), typeof(SceneLight), typeof(Surroundings)],
        () => Mood.All.Select(mood => new Item($"grounds/{mood.Name}", () => Make(mood))));

    private static SceneObject Make(Mood mood)
    {
        var ground = new SceneObject(mood.Name);
        var renderer = ground.Add<MeshRenderer>();
        (renderer.Mesh, renderer.Material, renderer.CastsShadow) = (Plane(mood), ToyShelves.Solid, false);
        var low = Color(mood.SkyLow);
        var light = ground.Add<SceneLight>().Surroundings;
        (light.SkyTop, light.SkyLow, light.Shade, light.Bounce) = (Color(mood.SkyTop), low, Color(mood.Shade), Color(mood.Bounce));
        (light.Fog, light.FogColor, light.FogStart, light.FogEnd) = (FogKind.Linear, low, 24, 75);
        // For a dark mood the sun moves 55% of the way from the colour it has to that of the
        // shade.
        if (mood.IsDark) light.Sun = Engine.Color.Lerp(light.Sun, Color(mood.Shade), 0.55f);
        return ground;
    }

    /// <summary>Two tones of one colour in large patches.</summary>
    private static Mesh Plane(Mood mood)
    {
        var mesh = new Mesh { Name = mood.Name };
        for (var row = 0; row <= Cells; row++)
        {
            for (var column = 0; column <= Cells; column++)
            {
                var (x, z) = (Spread(column), Spread(row));
                var wave = MathF.Sin(x / Patch * 2.1f + MathF.Sin(z / Patch) * 1.4f) + MathF.Sin(z / Patch * 1.7f - MathF.Sin(x / Patch * 0.8f));
                // The two sines add up to between -2 and 2. Below about -0.31 the share is 0 and
                // above 0.31 it is 0.45, with a soft edge between.
                var tone = mood.Ground.Mix(mood.GroundNear, Math.Clamp(wave * 1.6f + 0.5f, 0, 1) * 0.45f);
                mesh.Positions.Add(new(x, 0, z));
                mesh.Normals.Add(Vector3.UnitY);
                // The lower 24 bits keep the colour; the top byte is cleared and carries the
                // finish.
                mesh.Colors.Add(Color(tone).Packed & 0xFFFFFF | (uint)Toys.Finish.Cloth << 24);
                if (row == 0 || column == 0) continue;
                // At row 1, column 1 this is 66 and the point below is 1: the triangles are 0, 65,
                // 66 and 0, 66, 1.
                var corner = row * (Cells + 1) + column;
                var below = corner - Cells - 1;
                mesh.Triangles.AddRange([below - 1, corner - 1, corner, below - 1, corner, below]);
            }
        }

        return mesh;
    }

    /// <summary>Finer in the middle, where one looks.</summary>
    private static float Spread(int step)
    {
        // Runs from -1 to 1, so the ground ends at -60 and 60. Next to the middle a cell is about
        // 0.47 wide, at the rim about 4.6.
        var share = step * 2f / Cells - 1;
        return share * (0.25f + 0.75f * share * share) / 2 * Size;
    }

    private static Color Color(Toys.ToyColor color) => new(color.Red / 255f, color.Green / 255f, color.Blue / 255f);
}
