namespace Kit;

/// <summary>
/// Builds interface parts that look like the rest of the client, for living worlds and for templates. Each comes in its natural size
/// in the middle of its parent; place it with <see cref="Rectangle.At"/>, <see cref="Rectangle.Pin"/> or <see cref="Rectangle.Fill"/>.
/// </summary>
public sealed partial class Widgets(AssetStore art)
{
    private const float SmallestTouch = 72;
    private const float MainButtonFrom = 80;

    public Sprite Picture(string name) => art.Get<Sprite>("skin/" + name);

    /// <summary>The photograph of a toy.</summary>
    public Sprite Portrait(string toy) => art.Get<Sprite>("portraits/" + toy);

    /// <summary>A canvas over the screen that can be touched.</summary>
    public static Canvas Canvas(World world, string name = "Canvas", int order = 0)
    {
        var canvas = world.Create(name, null, typeof(Canvas), typeof(CanvasScaler), typeof(CanvasRaycaster)).Get<Canvas>()!;
        canvas.Order = order;
        return canvas;
    }

    /// <summary>A picture of the skin, stretched without hurting its edges.</summary>
    public Image Show(Transform parent, string picture, string? name = null) => Show(parent, Picture(picture), name ?? picture[(picture.IndexOf('/') + 1)..]);

    public Image Show(Transform parent, Sprite sprite, string name)
    {
        var image = Make<Image>(parent, name);
        image.Sprite = sprite;
        image.Kind = sprite.Border == Vector4.Zero ? ImageKind.Simple : ImageKind.Sliced;
        var frame = sprite.Area.Size - new Vector2(sprite.Overhang.X + sprite.Overhang.Z, sprite.Overhang.Y + sprite.Overhang.W);
        image.Rectangle.Size = frame * 100 / sprite.PixelsPerUnit;
        image.CatchesPointer = false;
        return image;
    }

    public Text Label(Transform parent, string text, float size, Color? color = null, TextAlignment alignment = TextAlignment.MiddleLeft)
    {
        var label = Make<Text>(parent, "Label");
        label.Content = text;
        label.Size = size;
        label.Alignment = alignment;
        label.Color = color ?? Look.Ink;
        return label;
    }

    /// <summary>Text as it stands on a surface of that tone, in the middle of its parent, shrunk where it does not fit.</summary>
    public Text Label(Transform parent, string text, float size, Tone tone)
    {
        var label = Label(parent, text, size, tone.Text, TextAlignment.MiddleCenter);
        label.OutlineWidth = tone.Outline.A > 0 ? MathF.Max(0.075f * size, 2) : 0;
        label.OutlineColor = tone.Outline;
        label.Wraps = false;
        label.LeastSize = 12;
        label.Rectangle.Fill();
        return label;
    }

    /// <summary>White with an outline, readable on any picture.</summary>
    public Text PictureLabel(Transform parent, string text, float size)
    {
        var label = Label(parent, text, size, Color.White, TextAlignment.MiddleCenter);
        label.OutlineWidth = MathF.Min(0.15f * size, 3);
        label.OutlineColor = Look.Ink;
        label.Rectangle.Fill();
        return label;
    }

    public Image Panel(Transform parent, Tone? tone = null)
    {
        var panel = Show(parent, "panel/" + (tone ?? Tone.Cream).Name, "Panel");
        panel.CatchesPointer = true;
        return panel;
    }

    /// <summary>A strip of cloth for a title.</summary>
    public Image Cloth(Transform parent, string text, float size, Tone tone)
    {
        var cloth = Show(parent, "cloth/" + tone.Name, "Title");
        Label(cloth.Transform, text, size, tone).Rectangle.Fill(18, 0, 18, 0);
        return cloth;
    }

    /// <summary>A sign in one colour.</summary>
    public Image Icon(Transform parent, string name, float size, Color? color = null)
    {
        var icon = Show(parent, name.Contains('/') ? name : "icon/" + name, name);
        icon.Rectangle.Size = new(size);
        icon.Color = color ?? Look.Ink;
        return icon;
    }

    /// <summary>A sign as it stands on a surface of that tone.</summary>
    public Rectangle Icon(Transform parent, string name, float size, Tone tone)
    {
        if (tone.Outline.A == 0) return Icon(parent, name, size, tone.Text).Rectangle;
        var under = Icon(parent, "icon-outline/" + name, size, tone.Outline);
        Icon(under.Transform, name, size, tone.Text);
        return under.Rectangle;
    }

    /// <summary>All that waits for a finger but has no picture to be hit.</summary>
    private static void MakeTouchable(Image image)
    {
        image.CatchesPointer = true;
        image.TouchReach = MathF.Max(0, (SmallestTouch - MathF.Min(image.Rectangle.Width, image.Rectangle.Height)) / 2);
    }

    /// <summary>In a template or in a living tree.</summary>
    private static T Make<T>(Transform parent, string name) where T : Component
    {
        var made = new SceneObject(name, typeof(T));
        made.Transform.SetParent(parent, keepPose: false);
        return made.Get<T>()!;
    }
}
