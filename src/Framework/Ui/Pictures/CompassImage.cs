namespace Zuz.UI;

/// <summary>Shows a window of a strip that has no end, as a compass does.</summary>
public class CompassImage : Image
{
    public float m_Offset;
    public float m_Range;

    /// <summary>The middle of the window, as a share of the strip.</summary>
    public float offset
    {
        get => m_Offset;
        set
        {
            m_Offset = value;
            SetVerticesDirty();
        }
    }

    /// <summary>Its width, as a share of the strip.</summary>
    public float range
    {
        get => m_Range;
        set
        {
            m_Range = value;
            SetVerticesDirty();
        }
    }

    /// <param name="preserveAspect">Not used: the strip always fills the rectangle.</param>
    public void GenerateFilledSprite(MeshBuffer toFill, bool preserveAspect)
    {
        toFill.Clear();
        var sprite = ShownSprite;
        if (sprite == null || m_Range <= 0) return;
        var place = GetDrawingDimensions(false);
        var uv = sprite.Uv;
        var start = Maths.Repeat(m_Offset - m_Range / 2, 1);
        var rest = start + m_Range - 1;
        var split = rest <= 0 ? place.Z : Maths.Blend(place.X, place.Z, (1 - start) / m_Range);
        Add(place.X, split, start, MathF.Min(start + m_Range, 1));
        if (rest > 0) Add(split, place.Z, 0, MathF.Min(rest, 1));

        void Add(float left, float right, float from, float to) => toFill.AddQuad(
            new(left, place.Y, right - left, place.W - place.Y), new(uv.X + uv.Width * from, uv.Y, uv.Width * (to - from), uv.Height),
                Color.White.Packed);
    }

    /// <summary>Left, bottom, right and top of what is drawn.</summary>
    public Vector4 GetDrawingDimensions(bool shouldPreserveAspect)
    {
        var area = Rectangle.Area;
        if (shouldPreserveAspect && ShownSprite is var sprite && sprite != null) area = Fit(area, sprite.Area.Size);
        return new(area.X, area.Y, area.Max.X, area.Max.Y);
    }

    protected override void BuildMesh(MeshBuffer mesh) => GenerateFilledSprite(mesh, true);

    /// <summary>For patches.</summary>
    protected override void OnUpdate() { }
}
