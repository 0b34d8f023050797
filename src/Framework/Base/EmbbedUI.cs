using System.Reflection;

/// <summary>
/// Fills a field with what lies below an object: at the path that is given, or at the one that the field's name tells. "panel_title_txt" is
/// "panel/title"; the last word only says what it is.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public class EmbbedUI(string? key) : Attribute
{
    public string? key = key;

    public EmbbedUI() : this(null) { }

    public static void MakeEmbbedUI(object target, SceneObject? parent)
    {
        if (parent == null) return;
        var places = parent.GetAllBelow<Transform>(true);
        foreach (var field in target.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic))
        {
            if (field.GetCustomAttribute<EmbbedUI>() is not { } mark) continue;
            var path = string.IsNullOrEmpty(mark.key) ? EscapePath(field.Name) : mark.key;
            if (TrackTransform(places, path, (path, place) => place.Find(path)) is not { } found)
                Log.Warn($"object not found,from:{parent.Name} typeName:{field.FieldType.Name}, goName:{path},fielinfo:{field.Name}");
            else
                field.SetValue(target, field.FieldType == typeof(SceneObject) ? found.Object : found.Object.Get(field.FieldType));
        }
    }

    public static string EscapePath(string name) => name.LastIndexOf('_') is >= 0 and var end ? name[..end].Replace('_', '/') : name;

    /// <summary>The first thing found in any of them.</summary>
    public static TResult? TrackTransform<TParam, TResult>(Transform[] box, TParam param,
        Func<TParam, Transform, TResult?> predict) where TResult : class
    {
        foreach (var place in box)
            if (predict(param, place) is { } found) return found;
        return null;
    }
}
