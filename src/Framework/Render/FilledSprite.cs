/*
 * Builds the mesh of a partly revealed sprite from up to four quarters. Init finds the renderer,
 * gives it the sprite's texture and builds the mesh; later each property setter goes through
 * Change, which rebuilds only when the value differs. A rebuild empties the buffer, fills it with
 * corners and indices, then copies these to the renderer's mesh. Code that writes the public
 * fields directly must call OnPopulateMesh itself, or Init when the sprite changes, because only
 * Init sets the texture.
 */
namespace Zuz.Render;

/// <summary>A picture in the world of which a turning hand reveals a part: timers and rings of progress on things.</summary>
[Requires(typeof(MeshRenderer))]
public class FilledSprite : Component
{
    private const float Least = 0.001f;
    private const int Quarters = 4;

    /// <summary>Where the hand starts.</summary>
    public enum FillDirection
    {
        /// <summary>
        /// The numbers matter: they run counterclockwise and GenerateFilledSprite adds them to the
        /// quarter's index, so another order would start the hand elsewhere.
        /// </summary>
        Bottom,
        Right,
        Top,
        Left,
    }

    public Sprite? sprite;

    public FillDirection fillDirection = FillDirection.Top;
    public float m_FillAmount = 1;
    public bool m_FillClockwise = true;
    public Color m_Color = Color.White;

    private readonly MeshBuffer buffer = new();
    private MeshRenderer? renderer;

    public int currentVertCount => buffer.Count;

    public int currentIndexCount => buffer.Indices.Length;

    /// <summary>0 to 1.</summary>
    public float fillAmount
    {
        get => m_FillAmount;
        set => Change(ref m_FillAmount, Math.Clamp(value, 0, 1));
    }

    public bool fillClockwise
    {
        get => m_FillClockwise;
        set => Change(ref m_FillClockwise, value);
    }

    public Color color
    {
        get => m_Color;
        set => Change(ref m_Color, value);
    }

    public void Init()
    {
        // The renderer is taken as present, which the Requires attribute is there to ensure.
        renderer = Object.Get<MeshRenderer>();
        if (renderer!.Material == null) renderer.Material = SpriteRenderer.Plain;
        if (sprite != null) renderer.OwnMaterial()!.Texture = sprite.Texture;
        OnPopulateMesh();
    }

    /// <summary>Builds it anew.</summary>
    public void OnPopulateMesh()
    {
        Clear();
        GenerateFilledSprite();
        FillMesh();
    }

    public void Clear() => buffer.Clear();

    /// <summary>Each quarter by itself, in the order in which the hand passes them.</summary>
    public void GenerateFilledSprite()
    {
        // The buffer then stays empty, and FillMesh still copies it, so the old picture
        // disappears.
        if (sprite == null || m_FillAmount < Least) return;
        var size = sprite.Size;
        var uv = sprite.Uv;
        var whole = new Rect(-size.X / 2, -size.Y / 2, size.X, size.Y);
        if (m_FillAmount >= 1)
        {
            buffer.AddQuad(whole, uv, m_Color.Packed);
            return;
        }

        for (var i = 0; i < Quarters; i++)
        {
            // Lower left, upper left, upper right, lower right.
            var corner = new Vector2(i >= 2 ? 0.5f : 0, i is 1 or 2 ? 0.5f : 0);
            // The quarter's place in a clockwise turn: from Top, upper right is (2 + 2) % 4 = 0
            // and comes first, upper left is 3 and comes last.
            var passed = (i + (int)fillDirection) % Quarters;
            // At 0.6 clockwise from Top, 2.4 quarters are due: upper right and lower right are
            // full, lower left gets 0.4, and upper left gets -0.6 and is skipped.
            var share = m_FillAmount * Quarters - (m_FillClockwise ? passed : Quarters - 1 - passed);
            if (share < Least) continue;
            // It turns about the corner that lies in the middle of the picture.
            var fill = new Filling(FillMethod.Radial90, (FillOrigin)((i + 2) % Quarters), m_FillClockwise, MathF.Min(share, 1));
            var place = Part(whole, corner);
            fill.Add(buffer, place, place, Part(uv, corner), m_Color.Packed);
        }
    }

    public void FillMesh()
    {
        // Before Init there is no renderer, so setters fill only the buffer; Init builds again.
        if (renderer == null) return;
        if (renderer.Mesh == null) renderer.Mesh = new();
        var mesh = renderer.OwnMesh()!;
        mesh.Clear();
        foreach (ref readonly var corner in buffer.Corners)
        {
            mesh.Positions.Add(corner.Position);
            mesh.Normals.Add(-Vector3.UnitZ);
            mesh.Colors.Add(corner.Color);
            mesh.Uvs.Add(corner.Uv);
        }

        mesh.Triangles.AddRange(buffer.Indices);
        mesh.Apply();
    }

    protected override void OnChanged() => Init();

    /// <summary>
    /// Applied to both the place and the texture area, so each quarter shows its own piece of the
    /// picture.
    /// </summary>
    private static Rect Part(Rect whole, Vector2 corner) =>
        new(whole.X + whole.Width * corner.X, whole.Y + whole.Height * corner.Y, whole.Width / 2, whole.Height / 2);

    private void Change<T>(ref T place, T value)
    {
        if (EqualityComparer<T>.Default.Equals(place, value)) return;
        place = value;
        OnPopulateMesh();
    }
}
