namespace DiviveZeri.Dezi.Extension;

/// <summary>Short words for components and angles.</summary>
public static class DeziExtension
{
    public static T GetOrAddComponent<T>(this SceneObject thing) where T : Component => thing.GetOrAdd<T>();

    public static T GetOrAddComponent<T>(this Component part) where T : Component => part.Object.GetOrAdd<T>();

    /// <summary>It goes at the end of the frame.</summary>
    public static void GetAndDestroComponent<T>(this SceneObject thing) where T : Component
    {
        if (thing.Get<T>() is { } found) found.Destroy();
    }

    /// <inheritdoc cref="GetAndDestroComponent{T}(SceneObject)"/>
    public static void GetAndDestroComponent<T>(this Component part) where T : Component => part.Object.GetAndDestroComponent<T>();

    /// <summary>The same angle within one turn, in radians.</summary>
    public static float DegreeNormalize(this float angle) => Maths.Repeat(angle, MathF.Tau);

    /// <summary>The same angle within one turn, in degrees.</summary>
    public static float AngleNormalize(this float angle) => Maths.Repeat(angle, 360);
}
