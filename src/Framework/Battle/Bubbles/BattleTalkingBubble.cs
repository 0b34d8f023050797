using System.Collections;

namespace Zuz.Battle;

/// <summary>A line that somebody says. It goes by itself.</summary>
public class BattleTalkingBubble : Component
{
    [NotStored] public BattleTalkingBubbleManager? manager;

    /// <summary>Of a line.</summary>
    public float maxWidth = 200;

    public BubbleStyle style;
    [NotStored] public Image? image;
    [NotStored] public Text? text;

    /// <summary>The balloon and its tail.</summary>
    private Image[] pictures = [];

    public void Show(string content) => StartRoutine(Play(content));

    public IEnumerator Play(string content)
    {
        var owner = manager!;
        var balloon = image!;
        var line = text!;
        owner.dynamicBubbles.Add(this);
        line.Content = content;
        SetAlpha(0);
        yield return null;

        var size = DeterminSize(content);
        var inner = line.Rectangle;
        var sprite = balloon.Sprite == null ? default : balloon.Sprite.Area.Size / balloon.PixelsPerUnit;
        var low = inner.OffsetMin;
        var high = inner.OffsetMax;
        balloon.Rectangle.SizeDelta = Vector2.Max(sprite, size + low - high);
        line.Content = content;
        // Lines end between words, so there may be more of them than letters alone would need.
        balloon.Rectangle.SizeDelta += new Vector2(0, MathF.Max(0, line.PreferredHeight - line.Rectangle.Height));
        var start = Transform.LocalScale;
        var scale = Curve.Constant(1);
        var alpha = Curve.Constant(1);
        if (owner.style != null)
        {
            scale = owner.style.scale;
            alpha = owner.style.alpha;
        }

        for (var time = 0f; time < MathF.Max(scale.Length, alpha.Length); time += Clock.Delta)
        {
            SetScale(scale.At(time), start);
            SetAlpha(alpha.At(time));
            yield return null;
        }

        owner.dynamicBubbles.Remove(this);
        Object.Destroy();
    }

    /// <summary>The room that a text takes when its lines may not be wider than allowed.</summary>
    public Vector2 DeterminSize(string content)
    {
        text!.Content = "";
        var line = text.AskedSize(1).Preferred;
        text.Content = content;
        var width = 0f;
        var wraps = 0;
        foreach (var letter in content)
        {
            var advance = Font.Advance(text.Font, letter, text.Size);
            if (width + advance > maxWidth)
            {
                width = 0;
                wraps++;
            }

            width += advance;
        }

        return wraps == 0 ? new(width, line) : new(maxWidth, line * (1 + wraps * text.LineSpacing));
    }

    public void SetAlpha(float alpha)
    {
        foreach (var picture in pictures) picture.Color = SetAlpha(picture.Color, alpha);
        text!.Color = SetAlpha(text.Color, alpha);
    }

    public static Color SetAlpha(Color color, float alpha) => color.Fade(alpha);

    public void SetScale(float factor, Vector3 scale) => Transform.LocalScale = scale * factor;

    protected override void OnCreate()
    {
        image = Get<Image>();
        text = Object.GetBelow<Text>(true);
        pictures = Object.GetAllBelow<Image>(true);
    }

    /// <summary>Nobody would take it away any more when the stage comes back.</summary>
    protected override void OnDisable()
    {
        if (Object.IsActive) return;
        if (manager != null) manager.dynamicBubbles.Remove(this);
        Object.Destroy();
    }
}

/// <summary>A bubble that belongs to the stage. Scripts know what it says.</summary>
public class BattleStaticBubble : Component
{
    [NotStored] public BattleTalkingBubbleManager? manager;
    public int bubbleId;
    [NotStored] public Image? image;
    [NotStored] public Text? text;

    /// <summary>The scripts had something to say here.</summary>
    public bool HasText { get; private set; }

    public void Show(string? content)
    {
        HasText = content is not null;
        // One that has been hidden so far finds its text only now.
        Object.SetActive(HasText);
        if (content is not null && text != null) text.Content = content;
    }

    protected override void OnCreate()
    {
        manager = Object.GetAbove<BattleTalkingBubbleManager>(true);
        image = Get<Image>();
        text = Object.GetBelow<Text>(true);
    }
}
