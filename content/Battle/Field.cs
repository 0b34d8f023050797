namespace Content.Battle;

/// <summary>
/// The measures of the battlefield. Places count in units of the world round the middle of the screen; each is 100 units of the screen.
/// </summary>
internal static class Field
{
    /// <summary>Sorting layers from below.</summary>
    public const int Cards = 0, Bars = 1, Dim = 2, LitCards = 3, LitBars = 4, Front = 5;

    /// <summary>Layers of the world.</summary>
    public const int Ground = 6, Backdrop = 20, Figure = 21, Effect = 22, Snapshot = 23, Floor = 24;

    /// <summary>Orders within a card.</summary>
    public const int Back = 1, Frame = 2, Window = 3, Hero = 4;

    public const float Width = 1.78f, Height = 1.67f;

    /// <summary>The window lies a little above the middle of its card.</summary>
    public const float Lift = 0.035f;

    /// <summary>How far hats may look out above it.</summary>
    public const float Peek = 0.9f;

    public const float HalfHeight = 6.4f, Eye = -20;

    /// <summary>So that toys never cover what flies above all cards.</summary>
    public const float Above = -9;

    /// <summary>For flat pictures: they lie over each other by their order alone.</summary>
    public static readonly Material Flat = new("sprite")
    {
        Name = "Flat", Queue = Material.Queues.Clear, Blending = Blending.Alpha, WritesDepth = false, TestsDepth = false, IsTwoSided = true,
    };

    public static readonly float[] Columns = [-2.29f, 0, 2.29f];

    /// <summary>Our front row and back row, then theirs.</summary>
    public static readonly float[] Rows = [-1.94f, -4.2f, 2.08f, 4.34f];

    public static T Make<T>(this Transform parent, string name) where T : Component
    {
        var made = typeof(T) == typeof(Transform) ? new SceneObject(name) : new SceneObject(name, typeof(T));
        made.Transform.SetParent(parent, keepPose: false);
        return made.Get<T>()!;
    }

    /// <summary>A picture of the skin whose frame, without its shadow, has its middle here.</summary>
    public static SpriteRenderer Show(this Transform parent, AssetStore art, string picture, Vector2 place, int order, Vector2? size = null,
        Color? color = null)
    {
        var shown = parent.Make<SpriteRenderer>(picture[(picture.LastIndexOf('/') + 1)..]);
        var sprite = shown.Sprite = art.Get<Sprite>("skin/" + picture);
        shown.Material = Flat;
        shown.Order = order;
        shown.Color = color ?? Color.White;
        var over = sprite.Overhang / sprite.PixelsPerUnit;
        shown.Transform.LocalPosition = new(place + new Vector2(over.Z - over.X, over.W - over.Y) / 2, 0);
        if (size is { } wanted)
        {
            shown.Style = SpriteStyle.Sliced;
            shown.Size = wanted + new Vector2(over.X + over.Z, over.Y + over.W);
        }

        return shown;
    }

    /// <summary>What a card is seen through: it leaves its bit where figures may be.</summary>
    /// <param name="size">Of the card.</param>
    public static SceneObject WindowOf(Transform parent, string name, Vector2 place, float size, int bit, int order)
    {
        var window = parent.Make<MeshRenderer>(name);
        var mark = 1 << bit;
        window.Transform.LocalPosition = new(place, 0);
        window.Mesh = Box("Window", new Vector2(0, Lift + Peek / 2) * size, new Vector2(Width, Height + Peek) * size, 0.2f * size);
        window.Order = order;
        window.CastsShadow = false;
        window.Material = new("sprite")
        {
            Name = "Window", Queue = Material.Queues.Clear, WritesDepth = false, TestsDepth = false, IsTwoSided = true, IsInvisible = true,
            Stencil = new(mark, Comparison.Always, StencilChange.Replace, 255, mark),
        };
        return window.Object;
    }

    public static Curve Times(this Curve curve, float factor) =>
        new([.. curve.Keys.Select(key => key with { Value = key.Value * factor, In = key.In * factor, Out = key.Out * factor })]);

    /// <summary>A box with round corners round a point.</summary>
    public static Mesh Box(string name, Vector2 middle, Vector2 size, float corner)
    {
        const int steps = 6;
        var mesh = new Mesh { Name = name };
        Add(middle);
        for (var i = 0; i < 4 * (steps + 1); i++)
        {
            var side = i / (steps + 1);
            var turn = (i / (steps + 1) + i % (steps + 1) / (float)steps) * MathF.PI / 2;
            var center = size / 2 - new Vector2(corner);
            center *= side switch { 0 => new(1, 1), 1 => new(-1, 1), 2 => new(-1, -1), _ => new Vector2(1, -1) };
            Add(middle + center + corner * new Vector2(MathF.Cos(turn), MathF.Sin(turn)));
            if (i > 0) mesh.Triangles.AddRange([0, i + 1, i]);
        }

        mesh.Triangles.AddRange([0, 1, 4 * (steps + 1)]);
        return mesh;

        void Add(Vector2 corner)
        {
            mesh.Positions.Add(new(corner, 0));
            mesh.Normals.Add(-Vector3.UnitZ);
            mesh.Colors.Add(uint.MaxValue);
            mesh.Uvs.Add((corner - middle) / size + new Vector2(0.5f));
        }
    }

    /// <summary>The rim of the same box.</summary>
    public static Mesh Rim(string name, Vector2 middle, Vector2 size, float corner, float width)
    {
        var outer = Box(name, middle, size, corner);
        var inner = Box(name, middle, size - new Vector2(2 * width), MathF.Max(corner - width, 0.01f));
        var count = outer.Positions.Count;
        var mesh = new Mesh
        {
            Name = name, Positions = [.. outer.Positions, .. inner.Positions], Normals = [.. outer.Normals, .. inner.Normals],
            Colors = [.. outer.Colors, .. inner.Colors], Uvs = [.. outer.Uvs, .. inner.Uvs],
        };
        for (var i = 1; i < count; i++)
        {
            var next = i + 1 < count ? i + 1 : 1;
            mesh.Triangles.AddRange([i, i + count, next, next, i + count, next + count]);
        }

        return mesh;
    }

    /// <summary>Flat cells that can be bent.</summary>
    public static Mesh Grid(string name, float side, int cells)
    {
        var mesh = new Mesh { Name = name };
        for (var row = 0; row <= cells; row++)
        {
            for (var column = 0; column <= cells; column++)
            {
                var place = new Vector2(column, row) / cells;
                mesh.Positions.Add(new((place - new Vector2(0.5f)) * side, 0));
                mesh.Normals.Add(-Vector3.UnitZ);
                mesh.Colors.Add(uint.MaxValue);
                mesh.Uvs.Add(place);
                if (row == 0 || column == 0) continue;
                var corner = row * (cells + 1) + column;
                var below = corner - cells - 1;
                mesh.Triangles.AddRange([below - 1, corner - 1, corner, below - 1, corner, below]);
            }
        }

        return mesh;
    }
}
