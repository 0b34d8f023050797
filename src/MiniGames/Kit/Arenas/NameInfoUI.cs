namespace Kit;

/// <summary>
/// The number over somebody in an arena, and what he has just won or lost. Out of the picture his face waits at the edge where he is.
/// An <see cref="ArenaBoard"/> makes it.
/// </summary>
public sealed class NameInfoUI
{
    private const float ArrowSize = 44, ArrowRoom = 16, EdgeHeight = 58, FaceSize = 72, GainTime = 0.8f, GainRise = 25, PopTime = 0.25f;

    private static readonly Color Good = Color.Rgb(0x7DFF9A), Bad = Color.Rgb(0xFF6B5A);

    private readonly Image pill, face, crown, mDirImg;
    private readonly Text label, gain, title;
    private int shownGain;
    private float gainTime = GainTime, pop;
    private (int, string, float, bool) written = (-1, "", 0, false);

    internal NameInfoUI(Widgets widgets, Transform canvas, string name, Color color, Sprite portrait, bool isDyed = false)
    {
        PlayerName = name;
        InfoColor = color;
        mDirImg = widgets.Show(canvas, "icon/arrow-up", "Way");
        mDirImg.Rectangle.Pin(0.5f, 0.5f).Put(0, 0, ArrowSize, ArrowSize);
        mDirImg.Color = color;
        pill = widgets.Show(canvas, "pill/cream", "Tag");
        pill.Rectangle.Pin(0.5f, 0.5f);
        label = widgets.PictureLabel(pill.Transform, "", 34);
        face = widgets.Show(pill.Transform, portrait, "Face");
        face.Rectangle.Pin(0, 0.5f).Put(-FaceSize * 0.3f, 6, FaceSize, FaceSize);
        if (isDyed) face.Color = Color.Lerp(color, Color.White, 0.25f);
        crown = widgets.Show(pill.Transform, widgets.Portrait("crown"), "Crown");
        crown.Rectangle.Pin(0.5f, 1);
        gain = widgets.PictureLabel(pill.Transform, "", 40);
        gain.Rectangle.Pin(0.5f, 1);
        gain.Rectangle.Put(0, 0, 200, 60);
        gain.Object.SetActive(false);
        title = widgets.PictureLabel(pill.Transform, name, 22);
        title.Rectangle.Pin(0.5f, 0);
        title.Rectangle.Put(0, -16, 200, 30);
        title.Object.SetActive(false);
        crown.Object.SetActive(false);
    }

    public string PlayerName { get; }

    /// <summary>His own, by which one knows him in the ranking and at the edge.</summary>
    public Color InfoColor { get; }

    /// <summary>Over his head another colour may tell whether he is dangerous.</summary>
    public Color? NumColor { get; set; }

    public int CellNum { get; set; }

    /// <summary>What stands behind the number: "!" for those whom one should fear.</summary>
    public string Mark { get; set; } = "";

    /// <summary>In the world: the tag stands above it.</summary>
    public Vector3 Place { get; set; }

    /// <summary>Letters over his head; those at the edge are smaller.</summary>
    public float Size { get; set; } = 34;

    public bool IsPlayer { get; init; }

    /// <summary>Something that lies about; it is only shown at the edge.</summary>
    public bool IsThing { get; init; }

    public bool IsCrownVisible { get; set; }

    /// <summary>His name stands over the number.</summary>
    public bool IsNameVisible { get; set; }

    public bool IsAtEdge { get; private set; }

    internal Vector2 Point { get; private set; }

    internal Vector2 CrownPoint => Point + new Vector2(0, Size * 1.7f);

    internal bool IsCrownOnItsWay { get; set; }

    /// <summary>Rises from the tag. What comes in quick succession is shown as one sum.</summary>
    public void Gain(int by)
    {
        shownGain = gainTime < GainTime ? shownGain + by : by;
        gainTime = 0;
        pop = PopTime;
        gain.Content = shownGain < 0 ? $"{shownGain}" : $"+{shownGain}";
        gain.Color = shownGain < 0 ? Bad : Good;
    }

    internal void Remove()
    {
        pill.Object.Destroy();
        mDirImg.Object.Destroy();
    }

    /// <summary>It stands over him.</summary>
    public void UpdatePosWhenVisible(Vector2 uiPos) => Point = uiPos;

    /// <summary>It stands at the edge of the picture, and an arrow says where he is.</summary>
    /// <param name="angle">Of the way to him, in degrees from the right.</param>
    public void UpdatePosWhenInvisible(float angle, Vector2 uiPos)
    {
        Point = uiPos;
        var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
        // Round the pill, over whose left end the face hangs.
        var room = new Vector2(pill.Rectangle.Size.X / 2 + (cos < 0 ? FaceSize * 0.3f : 0), EdgeHeight / 2) + new Vector2(ArrowRoom);
        mDirImg.Transform.Position = new(uiPos + new Vector2(cos, sin) * room, 0);
        mDirImg.Transform.LocalRotation = Rotation.FromEuler(0, 0, angle - 90);
    }

    internal void Show(bool isSeen, bool isAtEdge, float seconds)
    {
        if (mDirImg.Object.IsSelfActive != (isSeen && isAtEdge)) mDirImg.Object.SetActive(isSeen && isAtEdge);
        if (pill.Object.IsSelfActive != isSeen) pill.Object.SetActive(isSeen);
        if (!isSeen) return;
        if (face.Object.IsSelfActive != isAtEdge) face.Object.SetActive(isAtEdge);
        var hasCrown = IsCrownVisible && !IsCrownOnItsWay && !isAtEdge;
        if (crown.Object.IsSelfActive != hasCrown) crown.Object.SetActive(hasCrown);
        if (title.Object.IsSelfActive != (IsNameVisible && !isAtEdge)) title.Object.SetActive(IsNameVisible && !isAtEdge);
        Write(isAtEdge);
        pill.Color = isAtEdge ? InfoColor : NumColor ?? InfoColor;
        pill.Transform.Position = new(Point, 0);
        pop = Math.Max(0, pop - seconds);
        pill.Transform.LocalScale = new(1 + 0.25f * MathF.Sin(pop / PopTime * MathF.PI));
        gainTime += seconds;
        var isRising = gainTime < GainTime && !isAtEdge;
        if (gain.Object.IsSelfActive != isRising) gain.Object.SetActive(isRising);
        if (!isRising) return;
        var share = Ease.QuadOut.At(gainTime / GainTime);
        gain.Rectangle.AnchoredPosition = new(0, 62 + GainRise * share + (IsCrownVisible ? 70 : 0));
        gain.Opacity = Math.Min(1, 4 * (1 - gainTime / GainTime));
    }

    private void Write(bool isAtEdge)
    {
        if (written == (CellNum, Mark, Size, isAtEdge)) return;
        written = (CellNum, Mark, Size, isAtEdge);
        IsAtEdge = isAtEdge;
        var text = $"{CellNum}{Mark}";
        label.Content = text;
        label.Size = isAtEdge ? 28 : Size;
        pill.Rectangle.Size = isAtEdge ? new(62 + 18 * text.Length, EdgeHeight) : new(Size * (1.1f + 0.62f * text.Length), Size * 1.4f);
        label.Rectangle.Fill(isAtEdge ? FaceSize * 0.6f : 0, 0, 0, 0);
        crown.Rectangle.Put(0, Size * 1.7f, Size * 2.2f, Size * 2.2f);
    }
}
