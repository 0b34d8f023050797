/*
 * Wraps frequent changes to scene objects, labels and pointer events in single calls. The helpers
 * keep no state of their own: each works directly on what it is given. Those that set one part of
 * a position, rotation or colour read the present value and write it back with the rest unchanged.
 */
using System.Globalization;

namespace RazoRadidEnter;

/// <summary>Short words for what one does to scene objects again and again.</summary>
public static class Util
{
    public static T AddMissingComponent<T>(SceneObject go) where T : Component => go.GetOrAdd<T>();

    /// <summary>
    /// Takes a component in place of its object; null gives null, so check the result.
    /// </summary>
    public static T? AddMissingComponent<T>(Component? _comp) where T : Component => _comp == null ? null : _comp.Object.GetOrAdd<T>();

    /// <param name="_target">The way down to it, such as "Root/btnStart".</param>
    public static T? GetChildControl<T>(SceneObject _obj, string _target) where T : class =>
        _obj.Transform.Find(_target) is { } found ? found.Object.Get<T>() : null;

    public static void SetText(Text? label, float value)
    {
        // The invariant culture keeps 1.5 as "1.5", even where the system's language writes a
        // comma.
        if (label != null) label.Content = value.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>"2026-1-9"</summary>
    public static void SetText(Text? label, DateTime date)
    {
        if (label != null) label.Content = string.Create(CultureInfo.InvariantCulture, $"{date.Year}-{date.Month}-{date.Day}");
    }

    /// <summary>
    /// Relative to the parent, not the world. The changed copy has to be assigned back to take
    /// effect.
    /// </summary>
    public static void SetPosX(Transform place, float x) => place.LocalPosition = place.LocalPosition with { X = x };

    public static void SetPosY(Transform place, float y) => place.LocalPosition = place.LocalPosition with { Y = y };

    public static void SetRotZ(SceneObject go, float angle) => go.Transform.LocalEuler = go.Transform.LocalEuler with { Z = angle };

    /// <summary>
    /// The same factor on each axis, replacing the old scale rather than multiplying it.
    /// </summary>
    public static void SetScale(Transform place, float scale) => place.LocalScale = new(scale);

    /// <summary>Of pictures and texts.</summary>
    public static void SetAlpha(Graphic shown, float a) => shown.Opacity = a;

    /// <summary>It stays as clear as it is.</summary>
    public static void SetRGB(Graphic shown, Color color) => shown.Color = color.Fade(shown.Color.A);

    /// <inheritdoc cref="SetRGB(Graphic, Color)"/>
    public static void SetRGB(Outline line, Color color) => line.Color = color.Fade(line.Color.A);

    public static void AddListener(PointerListeners trigger, PointerEventKind kind, Action<PointerEvent> action) => trigger.On(kind).Add(action);

    /// <summary>
    /// Pass the delegate that was added: a lambda written out again is a different one.
    /// </summary>
    public static void RemoveListener(PointerListeners trigger, PointerEventKind kind, Action<PointerEvent> action) => trigger.On(kind).Remove(action);
}
