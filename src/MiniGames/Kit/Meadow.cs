namespace Kit;

/// <summary>Wide flat ground in two tones of one colour, for toys to stand on.</summary>
public static class Meadow
{
    /// <summary>In the highest byte of a vertex colour: what feels like cloth hardly shines.</summary>
    public const uint Cloth = 2u << 24;

    /// <param name="size">Its side; the middle lies at the origin.</param>
    /// <param name="patch">About how wide a patch of one tone is.</param>
    public static MeshRenderer Make(World world, Color color, Color near, float size = 120, float patch = 5)
    {
        const int cells = 64;
        var mesh = new Mesh { Name = "Meadow" };
        for (var row = 0; row <= cells; row++)
        {
            for (var column = 0; column <= cells; column++)
            {
                var x = Spread(column) * size;
                var z = Spread(row) * size;
                var wave = MathF.Sin(x / patch * 2.1f + MathF.Sin(z / patch) * 1.4f) + MathF.Sin(z / patch * 1.7f - MathF.Sin(x / patch * 0.8f));
                Add(mesh, new(x, 0, z), Color.Lerp(color, near, Math.Clamp(wave * 1.6f + 0.5f, 0, 1) * 0.45f));
                if (row == 0 || column == 0) continue;
                var corner = row * (cells + 1) + column;
                var below = corner - cells - 1;
                mesh.AddTriangles(below - 1, corner - 1, corner, below - 1, corner, below);
            }
        }

        return Show(world, mesh);

        // Finer in the middle, where one looks.
        static float Spread(int step)
        {
            var share = step * 2f / cells - 1;
            return share * (0.25f + 0.75f * share * share) / 2;
        }
    }

    /// <summary>A round place on it, such as a yard of sand.</summary>
    public static MeshRenderer MakeYard(World world, Color color, float radius, Vector3 middle = default)
    {
        const int corners = 72;
        var mesh = new Mesh { Name = "Yard" };
        Add(mesh, Vector3.Zero, color);
        for (var i = 0; i < corners; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2 * MathF.PI / corners);
            Add(mesh, new Vector3(sin, 0, cos) * radius, color);
            mesh.AddTriangles(0, i + 1, (i + 1) % corners + 1);
        }

        var yard = Show(world, mesh);
        yard.Transform.Position = middle + new Vector3(0, 0.005f, 0);
        return yard;
    }

    private static void Add(Mesh mesh, Vector3 position, Color color)
    {
        mesh.Positions.Add(position);
        mesh.Normals.Add(Vector3.UnitY);
        mesh.Colors.Add(color.Packed & 0xFFFFFF | Cloth);
    }

    private static MeshRenderer Show(World world, Mesh mesh)
    {
        var shown = world.Create<MeshRenderer>(mesh.Name);
        shown.Mesh = mesh;
        shown.Material = world.Assets.Get<Material>("materials/lit");
        shown.CastsShadow = false;
        return shown;
    }
}
