/*
 * Translates the game's own ease numbers into formulas of the engine by a plain cast, so both
 * enums must keep the same order.
 */
namespace Curbline.Gourdle;

/// <summary>The eases of the engine under the names and numbers that the game's content writes.</summary>
public static class Ease
{
    /// <summary>
    /// The position is the value: Linear is 0, QuadOutIn 3, BounceInOut 30. An entry put in between
    /// would shift all after it, both for stored content and for the cast in GetFunction.
    /// </summary>
    public enum Type
    {
        Linear,
        QuadIn,
        QuadOut,
        QuadOutIn,
        CubicIn,
        CubicOut,
        CubicInOut,
        QuartIn,
        QuartOut,
        QuartInOut,
        QuintIn,
        QuintOut,
        QuintInOut,
        SineIn,
        SineOut,
        SineInOut,
        CircIn,
        CircOut,
        CircInOut,
        ExpoIn,
        ExpoOut,
        ExpoInOut,
        ElasticIn,
        ElasticOut,
        ElastinInOut,
        BackIn,
        BackOut,
        BackInOut,
        BounceIn,
        BounceOut,
        BounceInOut,
    }

    public static float Interpolate(float p, Type ease) => GetFunction(ease)(p);

    public static float BounceEaseIn(float p) => Interpolate(p, Type.BounceIn);

    public static float BounceEaseOut(float p) => Interpolate(p, Type.BounceOut);

    public static float BounceEaseInOut(float p) => Interpolate(p, Type.BounceInOut);

    /// <summary>
    /// Interpolate looks the formula up at each call; whoever needs many values can fetch it here
    /// once.
    /// </summary>
    public static Func<float, float> GetFunction(Type ease) => ((Engine.Ease)ease).Formula();
}
