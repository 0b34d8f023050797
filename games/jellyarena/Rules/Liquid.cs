namespace JellyArena;

/// <summary>
/// Jellies melt into each other. Whatever is soft draws two round spots that only two cameras see, from above: how high it is, and its
/// colour. One skin lies over both pictures.
/// </summary>
public static class Liquid
{
    /// <summary>Layers of the spots.</summary>
    public const int HeightLayer = 28, ColorLayer = 29;

    /// <summary>A spot reaches farther than what it stands for, so that neighbours feel each other.</summary>
    public const float Reach = 1.5f;

    /// <summary>Dots of the pictures, and squares of the skin, each way; the shader counts on them. Its outermost columns nobody would see.</summary>
    private const int Dots = 512, Squares = 128, Columns = 84;

    /// <summary>Shows what two cameras see.</summary>
    public static void Cover(MeshRenderer shown, Camera height, Camera color)
    {
        height.Target = new(Dots, Dots) { IsFine = true };
        color.Target = new(Dots, Dots) { IsFine = true };
        shown.Mesh = MakeNet();
        shown.Values.Set("_HeightTex", height.Target);
        shown.Values.Set("_ColorTex", color.Target);
    }

    /// <summary>How one draws into the pictures: all that is there adds up.</summary>
    /// <param name="isColor">For the picture of colours, not for that of heights.</param>
    /// <param name="isThread">A line, not a round spot.</param>
    public static Material SpotLook(bool isColor, bool isThread = false)
    {
        var look = new Material("jelly")
        {
            Queue = Material.Queues.Clear, Blending = Blending.Add, WritesDepth = false, TestsDepth = false, IsTwoSided = true,
        };
        look.SetKeyword("SPOT", true);
        look.SetKeyword("SHARP", isColor);
        look.SetKeyword("THREAD", isThread);
        return look;
    }

    /// <summary>What a spot in the picture of heights says.</summary>
    /// <param name="body">Grows with the score.</param>
    /// <param name="shape">A head stands higher than what trails behind it.</param>
    public static Color HeightOf(float body, float shape) => new(body, Math.Clamp(shape * 0.5f, 0, 1), 0);

    /// <summary>Where a skin of that size lies. It moves by whole squares: else it would crawl over what stands still.</summary>
    public static Vector3 Near(Vector3 place, float size)
    {
        var step = size * 2 / Squares;
        return new(MathF.Round(place.X / step) * step, place.Y, MathF.Round(place.Z / step) * step);
    }

    private static Mesh MakeNet()
    {
        var net = new Mesh { Name = "Skin" };
        for (var y = 0; y <= Squares; y++)
            for (var x = -Columns / 2; x <= Columns / 2; x++)
            {
                net.Positions.Add(new(x * 2f / Squares, y * 2f / Squares - 1, 0));
                if (y == 0 || x == -Columns / 2) continue;
                var corner = net.Positions.Count - 1;
                var below = corner - Columns - 1;
                net.AddTriangles(below - 1, corner, below, below - 1, corner - 1, corner);
            }

        return net;
    }
}
