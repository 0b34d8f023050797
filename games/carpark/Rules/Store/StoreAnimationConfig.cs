/*
 * Holds the timed stages by which the store's circle, panel and preview move, fade and change
 * colour, with a Back set for going. Stages of one list follow each other, while the lists run
 * side by side. BackDuration therefore adds up within a list and takes the longest sum: 0.6 s and
 * 0.4 s give 0.6 s, and an empty list counts as zero.
 */
namespace Curbline.Gourdle;

/// <summary>A stretch of a movement: it waits, then goes from one value to the other.</summary>
[Stored]
public record struct AnimationStageScale(float delay, float duration, Ease.Type ease, Vector3 minValue, Vector3 maxValue);

/// <summary>
/// StoreUIController only tests whether minValue is white, which means that the circle takes the
/// product's colour; it does not read maxValue.
/// </summary>
[Stored]
public record struct AnimationStageColor(float delay, float duration, Ease.Type ease, Color minValue, Color maxValue);

[Stored]
public record struct AnimationStageAnchoredPosition(float delay, float duration, Ease.Type ease, Vector2 minValue, Vector2 maxValue);

[Stored]
public record struct AnimationStageFade(float delay, float duration, Ease.Type ease, float minValue, float maxValue);

/// <summary>How the store comes, and how it goes.</summary>
public sealed class StoreAnimationConfig : Asset
{
    public List<AnimationStageScale> circleScale = [], circleScaleBack = [];
    public List<AnimationStageColor> circleColor = [], circleColorBack = [];
    public List<AnimationStageAnchoredPosition> panelPosition = [], panelPositionBack = [], previewPosition = [], previewPositionBack = [];
    public List<AnimationStageFade> panelFade = [], panelFadeBack = [], previewFade = [], previewFadeBack = [];

    /// <summary>Until the store is gone.</summary>
    public float BackDuration => new[]
    {
        circleScaleBack.Sum(stage => stage.delay + stage.duration), circleColorBack.Sum(stage => stage.delay + stage.duration),
        panelPositionBack.Sum(stage => stage.delay + stage.duration), panelFadeBack.Sum(stage => stage.delay + stage.duration),
        previewPositionBack.Sum(stage => stage.delay + stage.duration), previewFadeBack.Sum(stage => stage.delay + stage.duration),
    }.Max();
}
