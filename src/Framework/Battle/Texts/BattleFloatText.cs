/*
 * Carries one floating text through its life: hidden during a delay, then animated over its actor,
 * then perhaps held for a fixed time. Bind fills the object and its scene object, Update moves it
 * on each frame and returns true once it is over, and Unbind empties it and hands back the scene
 * object for reuse. Bind has to come before Update, which relies on root, animated and rect.
 */
namespace Zuz.Battle;

/// <summary>A text over an actor, as long as it can be seen.</summary>
public class BattleFloatText
{
    private const int Idle = -1;

    /// <summary>With this duration a text never goes.</summary>
    private const float ForGood = -1;

    /// <summary>
    /// The first of styles. It gives motion, duration and scale to the whole text, while each part
    /// takes font and colour from its own entry.
    /// </summary>
    public BattleFloatTextStyle? style;

    /// <summary>Takes the first one's place for what counts on from blow to blow.</summary>
    public BattleFloatTextStyle? multiStyle;

    public List<BattleFloatTextStyle?> styles = [];
    public SceneObject? root;
    public Transform? animated;
    public Rectangle? rect;

    /// <summary>Whom it follows.</summary>
    public Transform? binded;

    public Vector2 offset;

    /// <summary>Below 0 it is still to come.</summary>
    public float timeElapsed;

    public Vector3 prePosition;
    /// <summary>
    /// False until the text has been placed once. Without it, an actor standing at the origin would
    /// equal the default prePosition and the text would not be placed.
    /// </summary>
    public bool hasSyncPosition;
    public int uuid = Idle;
    public Vector3 localScale = Vector3.One;
    public bool needScale;

    /// <summary>Letters without colours of their own have the outline of this one.</summary>
    public Text? pattern;

    /// <summary>
    /// Refilled by each Write from what lies below animated, with the copies made for earlier,
    /// longer texts.
    /// </summary>
    private readonly List<Text> texts = [];

    /// <summary>
    /// Also used to rewrite a text that is already up; its time then starts again. The root must be
    /// a Rectangle whose first child is the animated part, and styles[0] must not be null unless
    /// there is a multiStyle.
    /// </summary>
    public void Bind(
        List<BattleFloatTextStyle?> styles, SceneObject go, Transform binded, string[] textStrs, bool revert,
        BattleFloatTextStyle? multiStyle,
        string[]? colorInfos, float delay, Vector2 offset, BattleAssetIdentifyCollection.IdentifyingInfo? identifying)
    {
        this.styles = styles;
        this.multiStyle = multiStyle;
        this.binded = binded;
        this.offset = offset;
        root = go;
        style = styles[0];
        rect = (Rectangle)go.Transform;
        animated = rect[0];
        // A reused object may have been faded out by its last animation.
        animated.Object.GetOrAdd<CanvasGroup>().Opacity = 1;
        Write(textStrs, colorInfos);
        if (rect.Find("Tween") is { } row && row.Get<RowLayout>() is { } layout) layout.IsReversed = identifying is not null;
        SetIdentifying(identifying);
        // Copied, because the style is shared and a later text may change its Scale while this one
        // is still up.
        localScale = multiStyle == null ? style!.Scale : multiStyle.Scale;
        needScale = localScale != Vector3.One;
        animated.LocalScale = localScale;
        // A delay of 0.3 starts the time at -0.3 and leaves the object hidden until Update has
        // counted up to 0.
        timeElapsed = -delay;
        hasSyncPosition = false;
        go.SetActive(delay <= 0);
    }

    /// <summary>The picture beside the text.</summary>
    public void SetIdentifying(BattleAssetIdentifyCollection.IdentifyingInfo? info)
    {
        if (animated!.Object.GetBelow<Image>(true) is not { } icon) return;
        icon.Color = Color.White;
        icon.Enabled = info is not null;
        if (info is not null) icon.Sprite = info.sprite;
    }

    /// <param name="colorInfo">Top, bottom and outline, as in "FFFFFF-FFE9C4-2E2145".</param>
    public void SetTextColor(bool needColor, Text text, string? colorInfo)
    {
        var blend = text.Get<Zuz.UI.Gradient>();
        var edge = text.Get<Outline>();
        // Anything with fewer than three parts counts as no colour. The pattern's outline is then
        // scaled to the letters: width 2 at size 20 becomes 4 at size 40.
        if (!needColor || colorInfo?.Split('-') is not [var top, var bottom, var outline, ..])
        {
            if (blend != null) blend.Enabled = false;
            if (edge != null) edge.Enabled = false;
            (text.OutlineWidth, text.OutlineColor) = pattern == null ? (0, text.OutlineColor)
                : (text.Size * pattern.OutlineWidth / pattern.Size, pattern.OutlineColor);
            return;
        }

        if (blend == null) blend = text.Object.Add<Zuz.UI.Gradient>();
        (blend.Enabled, blend.TopColor, blend.BottomColor) = (true, HexToColor(top), HexToColor(bottom));
        // Letters have an outline of their own, which is rounder than copies of them would be.
        (text.OutlineWidth, text.OutlineColor) = (text.Size * OutlineShare, HexToColor(outline));
    }

    /// <summary>
    /// Expects the digits without a leading #. If they can't be read, the error is logged and the
    /// caller goes on with what TryParse left.
    /// </summary>
    public Color HexToColor(string hex)
    {
        if (!Color.TryParse("#" + hex, out var color)) Log.Error($"'{hex}' is no colour such as FFE9C4.");
        return color;
    }

    /// <summary>
    /// Lets go of actor, styles and scene object, so that a pooled text holds on to none of them. A
    /// second call gives null.
    /// </summary>
    public SceneObject? Unbind()
    {
        var freed = root;
        multiStyle = null;
        rect = null;
        binded = null;
        style = null;
        root = null;
        animated = null;
        styles = [];
        localScale = Vector3.One;
        needScale = false;
        uuid = Idle;
        return freed;
    }

    /// <returns>Whether it is over.</returns>
    public bool Update(float deltaTime, Camera? camera)
    {
        var look = multiStyle != null ? multiStyle : style;
        // Without an animation the length is 0: a text without a fixed time is shown for one
        // update and is over at the next.
        var length = look == null || look.animation == null ? 0 : look.animation.Length;
        if (timeElapsed < 0)
        {
            timeElapsed += deltaTime;
            // Time beyond the delay isn't lost: from -0.01 a frame of 0.03 starts the motion at
            // 0.02.
            if (timeElapsed < 0) return false;
            prePosition = default;
            root!.SetActive(true);
        }

        if (timeElapsed <= length)
        {
            // Not every motion has a size, and the last one already holds that of the style.
            if (needScale) animated!.LocalScale = Vector3.One;
            if (look != null && look.animation != null) look.animation.Sample(animated!.Object, timeElapsed);
            // The motion's size and the style's multiply: 1.2 in the animation at a style scale of
            // 1.5 gives 1.8.
            if (needScale) animated!.LocalScale *= localScale;
            Follow(camera);
            timeElapsed += deltaTime;
            return false;
        }

        // The duration counts from the end of the delay and includes the motion. With a motion of
        // 0.5 and a duration of 2, the text stands still for about 1.5 seconds more.
        if (look is { animationInfo: { durationType: BattleFloatTextStyle.AnimationDuration.FixedTime, duration: var duration } })
        {
            if (duration == ForGood) return false;
            timeElapsed += deltaTime;
            if (timeElapsed <= duration) return false;
        }

        root!.SetActive(false);
        return true;
    }

    /// <summary>Share of the letters' size.</summary>
    private const float OutlineShare = 0.12f;

    private void Write(string[] parts, string[]? colors)
    {
        texts.Clear();
        animated!.Object.CollectBelow(texts, true);
        // Runs to the larger count. Three parts on two texts copy the first text for the third
        // part; one part on two texts hides the second, which may still show an earlier text.
        for (var i = 0; i < Math.Max(parts.Length, texts.Count); i++)
        {
            if (i >= parts.Length)
            {
                texts[i].Object.SetActive(false);
                continue;
            }

            if (i >= texts.Count)
            {
                var copy = animated.World.Instantiate(texts[0], texts[0].Transform.Parent);
                copy.Name = $"Text{i}";
                texts.Add(copy);
            }

            var text = texts[i];
            // Parts beyond the last style share that style. A null entry leaves font, size and
            // colour as they are.
            var look = styles[Math.Min(i, styles.Count - 1)];
            text.Object.SetActive(true);
            text.Content = parts[i];
            if (look != null)
            {
                text.Style = look.fontStyle;
                // Parts of a longer text are made opaque; a single one keeps the alpha of its
                // style.
                text.Color = parts.Length > 1 ? look.color.Fade(1) : look.color;
                if (look.font != null) text.Font = look.font;
                if (look.fontSize > 0) text.Size = look.fontSize;
            }

            var color = colors is not null && i < colors.Length ? colors[i] : "";
            SetTextColor(color != "", text, color);
        }
    }

    private void Follow(Camera? camera)
    {
        // Placed again only when the actor has moved since the last time.
        if (binded == null || camera == null || (hasSyncPosition && prePosition == binded.Position)) return;
        prePosition = binded.Position;
        hasSyncPosition = true;
        rect!.PutOver(prePosition, camera, offset);
    }
}
