using System.Text;
using System.Text.RegularExpressions;

namespace Zuz.UI;

/// <summary>
/// A text with links, written as in HTML, and with pictures of the <see cref="SpritePools"/> beside it:
/// <c>&lt;quad name=coin size=32 width=1/&gt;</c>. Links are blue and underlined, and tell their name when they are tapped.
/// </summary>
public partial class LinkImageTextEx : Text, IPointerClick
{
    private const float ThickestLine = 3;
    private const float LineThickness = 0.2f;

    /// <summary>Of the letter whose middle colours the lines.</summary>
    private const float InkSize = 64;

    /// <summary>Of a line's height: what lies below its letters' feet, and how high a link is.</summary>
    private const float BoxBelow = 0.16f, BoxHeight = 0.86f;

    private static readonly Color LinkColor = new(0, 0, 1);

    // Others write texts, too: many tags without an end must not each search all that follows.
    private static readonly Regex Href = new(@"<a href=([^>\n\s]+)>(.*?)(</a>)", RegexOptions.Singleline | RegexOptions.NonBacktracking);

    private static readonly Regex Quad =
        new(@"<quad name=(.+?) size=(\d*\.?\d+%?) width=(\d*\.?\d+%?)/>", RegexOptions.Singleline | RegexOptions.NonBacktracking);

    /// <summary>Tells the name of the link.</summary>
    [Stored]
    public class HrefClickEvent : EventList<string>;

    public HrefClickEvent m_OnHrefClick = new();

    /// <summary>What is laid out: links have become colours.</summary>
    [NotStored]
    public string m_OutputText = "";

    [NotStored]
    public List<HrefInfo> m_HrefInfos = [];

    /// <summary>The pictures it shows, in order. A copy of the text takes over those of its own.</summary>
    public List<Image> m_ImagesPool = [];

    /// <summary>Where in the text the tag of each picture stands.</summary>
    private readonly List<int> imagePlaces = [];
    private string? source;
    private TextGenerator? underlineTextGener;

    public LinkImageTextEx() => CatchesPointer = true;

    public HrefClickEvent onHrefClick { get => m_OnHrefClick; set => m_OnHrefClick = value; }

    protected override string ShownContent
    {
        get
        {
            if (source != Content) (source, m_OutputText) = (Content, GetOutputText(Content));
            return m_OutputText;
        }
    }

    public override void SetVerticesDirty()
    {
        base.SetVerticesDirty();
        if (IsActive) UpdateQuadImage();
    }

    /// <summary>Turns links into coloured text, and remembers where they are.</summary>
    public virtual string GetOutputText(string outputText)
    {
        var result = new StringBuilder();
        var end = 0;
        m_HrefInfos.Clear();
        foreach (Match link in Href.Matches(outputText))
        {
            result.Append(outputText, end, link.Index - end).Append("<color=blue>");
            m_HrefInfos.Add(new() { name = link.Groups[1].Value, From = result.Length, To = result.Length + link.Groups[2].Length });
            result.Append(link.Groups[2].Value).Append("</color>");
            end = link.Index + link.Length;
        }

        return result.Append(outputText, end, outputText.Length - end).ToString();
    }

    /// <summary>Leaves what one sees: no colours, no styles, and nothing between the words.</summary>
    public string ReplaceRichText(string str) => Unseen().Replace(str, "");

    /// <summary>Gives each picture that the text names an image; those that are left over go.</summary>
    public void UpdateQuadImage()
    {
        imagePlaces.Clear();
        if (Object.Get<SpritePools>() is { } pool)
            foreach (Match tag in Quad.Matches(ShownContent))
            {
                var sprite = pool.GetByName(tag.Groups[1].Value);
                if (sprite == null) continue;
                if (imagePlaces.Count == m_ImagesPool.Count) m_ImagesPool.Add(MakeImage());
                m_ImagesPool[imagePlaces.Count].Sprite = sprite;
                imagePlaces.Add(tag.Index);
            }

        for (var i = imagePlaces.Count; i < m_ImagesPool.Count; i++)
        {
            // It lives until the end of the frame, which would still show it, and so would a copy that is made before.
            m_ImagesPool[i].Enabled = false;
            m_ImagesPool[i].Object.Destroy();
        }

        m_ImagesPool.RemoveRange(imagePlaces.Count, m_ImagesPool.Count - imagePlaces.Count);
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (Rectangle.ScreenToLocal(pointer.PressPosition, pointer.PressCamera) is not { } point) return;
        if (m_HrefInfos.Find(link => link.boxes.Exists(box => box.Contains(point))) is { } found) m_OnHrefClick.Raise(found.name);
    }

    protected override void BuildMesh(MeshBuffer mesh)
    {
        base.BuildMesh(mesh);
        PlaceImages();
        foreach (var link in m_HrefInfos) FindBoxes(link);
        if (!m_HrefInfos.Exists(link => link.boxes.Count > 0)) return;

        underlineTextGener ??= new(World.Device.Glyphs);
        underlineTextGener.Generate("_", Fitted(default) with { Size = InkSize, OutlineWidth = 0, PixelScale = 1 });
        foreach (var link in m_HrefInfos)
            foreach (var box in link.boxes) UpdateUnderlineQuad(box, mesh);
    }

    public void UpdateUnderlineQuad(Rect box, MeshBuffer toFill)
    {
        var thickness = MathF.Min(ThickestLine, Size * LineThickness);
        var ink = underlineTextGener!.Quads[0].Picture.Center;
        var low = box.Y - thickness / 2;
        var high = box.Y + thickness / 2;
        toFill.AddQuad(At(box.X, high), At(box.Max.X, high), At(box.Max.X, low), At(box.X, low));

        Corner At(float x, float y) => new(new(x, y, 0), ink, LinkColor.Packed) { Uv2 = ink };
    }

    private Image MakeImage()
    {
        var image = World.Create<Image>("Image", Transform);
        image.CatchesPointer = false;
        image.KeepsAspect = true;
        image.Object.Layer = Object.Layer;
        return image;
    }

    /// <summary>Into the places that the layout has left free for them.</summary>
    private void PlaceImages()
    {
        for (var i = 0; i < m_ImagesPool.Count; i++)
        {
            var isSeen = false;
            foreach (ref readonly var quad in Layout.Quads)
            {
                if (!quad.IsImage || quad.Source != imagePlaces[i]) continue;
                m_ImagesPool[i].Rectangle.Size = quad.Box.Size;
                m_ImagesPool[i].Transform.LocalPosition = new(quad.Box.Center, 0);
                isSeen = true;
                break;
            }

            m_ImagesPool[i].Enabled = isSeen;
        }
    }

    private void FindBoxes(HrefInfo link)
    {
        link.boxes.Clear();
        var quads = Layout.Quads;
        for (var i = 0; i < quads.Length; i++)
        {
            ref readonly var quad = ref quads[i];
            if (quad.Source < link.From || quad.Source >= link.To) continue;
            var line = Layout.Lines[quad.Line];
            var box = new Rect(quad.Box.X, line.Baseline - line.Height * BoxBelow, quad.Box.Width, line.Height * BoxHeight);
            if (link.boxes.Count > 0 && link.boxes[^1].Y == box.Y)
                link.boxes[^1] = Rect.Between(Vector2.Min(link.boxes[^1].Min, box.Min), Vector2.Max(link.boxes[^1].Max, box.Max));
            else
                link.boxes.Add(box);
            if (link.boxes.Count == 1 && link.boxes[0] == box) link.startIndex = 4 * i;
            link.endIndex = 4 * i + 3;
        }
    }

    [GeneratedRegex(@"<color=(.+?)>|</color>|</?[bi]>|[ \t\r\n]")]
    private static partial Regex Unseen();

    /// <summary>A link, and the boxes that it covers: one a line.</summary>
    public class HrefInfo
    {
        /// <summary>The first and the last corner of its letters in the mesh.</summary>
        public int startIndex;
        public int endIndex;
        public string name = "";
        public List<Rect> boxes = [];

        internal int From { get; init; }
        internal int To { get; init; }
    }
}
