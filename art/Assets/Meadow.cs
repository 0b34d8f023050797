using Engine;

namespace Toys;

/// <summary>Wide flat ground in two tones of one colour, for toys to stand on.</summary>
public static class Meadow
{
    /// <param name="size">Its side; the middle lies at the origin.</param>
    /// <param name="patch">About how wide a patch of one tone is.</param>
    public static SceneObject Make(ToyColor color, ToyColor near, float size = 120, float patch = 5)
    {
        const int cells = 64;
        var (ground, mesh) = (new SceneObject("Ground"), new Mesh { Name = "Ground" });
        for (var row = 0; row <= cells; row++)
        {
            for (var column = 0; column <= cells; column++)
            {
                // Finer in the middle, where one looks.
                var (x, z) = (Spread(column) * size, Spread(row) * size);
                var wave = MathF.Sin(x / patch * 2.1f + MathF.Sin(z / patch) * 1.4f) + MathF.Sin(z / patch * 1.7f - MathF.Sin(x / patch * 0.8f));
                var tone = color.Mix(near, Math.Clamp(wave * 1.6f + 0.5f, 0, 1) * 0.45f);
                mesh.Positions.Add(new(x, 0, z));
                mesh.Normals.Add(Vector3.UnitY);
                mesh.Colors.Add(tone.Red | (uint)tone.Green << 8 | (uint)tone.Blue << 16 | (uint)Finish.Cloth << 24);
                if (row == 0 || column == 0) continue;
                var corner = row * (cells + 1) + column;
                var below = corner - cells - 1;
                mesh.Triangles.AddRange([below - 1, corner - 1, corner, below - 1, corner, below]);
            }
        }

        var renderer = ground.Add<MeshRenderer>();
        (renderer.Mesh, renderer.Material, renderer.CastsShadow) = (mesh, ToyModel.Solid, false);
        return ground;

        static float Spread(int step)
        {
            var share = step * 2f / cells - 1;
            return share * (0.25f + 0.75f * share * share) / 2;
        }
    }
}
