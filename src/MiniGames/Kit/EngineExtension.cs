using System.Collections;
using System.Globalization;
using System.Text.Json;

namespace Kit;

/// <summary>Short words for what games often do. Scripts find them in the namespace of each game.</summary>
public static class EngineExtension
{
    public static Component AddComponent(this Transform transform, Type type) => transform.Object.Add(type);

    public static T AddComponent<T>(this Transform transform) where T : Component => transform.Object.Add<T>();

    public static Component AddCompIfNull(this SceneObject go, Type type) => go.Get(type) is { } there ? there : go.Add(type);

    public static Component AddCompIfNull(this Transform transform, Type type) => transform.Object.AddCompIfNull(type);

    public static T AddCompIfNull<T>(this SceneObject go) where T : Component => go.GetOrAdd<T>();

    public static T AddCompIfNull<T>(this Transform transform) where T : Component => transform.Object.GetOrAdd<T>();

    /// <summary>Dropped when the component's object is destroyed or switched off before.</summary>
    public static void StartDelayCall(this Component component, float delayTime, Action? callback) =>
        component.StartRoutine(ToDelayCall(delayTime, callback), rests: false);

    public static IEnumerator ToDelayCall(float delayTime, Action? callback)
    {
        yield return Wait.Seconds(delayTime);
        callback?.Invoke();
    }

    public static void SetGroupVisible(this CanvasGroup group, bool isShow)
    {
        group.Opacity = isShow ? 1 : 0;
        group.IsInteractive = isShow;
        group.CatchesPointer = isShow;
    }

    public static Vector3 ToVector3(this Vector2 v) => new(v, 0);

    /// <summary>See-through black for what is no colour.</summary>
    public static Color ToColor(this string text) => Color.TryParse(text, out var color) ? color : default;

    /// <summary>A bool, a number, a text or the value itself; the default of any other type, and where there is no such key.</summary>
    public static T? GetJsonValue<T>(this JsonElement data, string key)
    {
        if (!data.TryGetProperty(key, out var value)) return default;
        if (typeof(T) == typeof(JsonElement)) return (T)(object)value;
        var isKnown = typeof(T) == typeof(bool) || typeof(T) == typeof(int) || typeof(T) == typeof(long) || typeof(T) == typeof(float)
            || typeof(T) == typeof(string);
        return isKnown ? (T)Convert.ChangeType(value.ToString(), typeof(T), CultureInfo.InvariantCulture) : default;
    }

    public static void Shuffle<T>(this IList<T> list) => World.Current.Dice.Shuffle(list);
}
