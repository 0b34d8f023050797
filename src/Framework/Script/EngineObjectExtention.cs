using Zuz.Base;
using Zuz.Render;

namespace Zuz.Script;

/// <summary>What scripts do with objects again and again.</summary>
public static class EngineObjectExtention
{
    /// <summary>A last call so long ago that the first click always counts.</summary>
    private const float LongAgo = -4;

    public static Dictionary<Action, Action> map = [];

    /// <summary>When each listener was last called, in real seconds.</summary>
    public static Dictionary<Action, float> lastInvoke = [];

    public static Material? grayMaterial;
    public static Vector3[] cache4Vector3Array = new Vector3[4];

    /// <summary>True for destroyed objects, too.</summary>
    public static bool IsNull(object? o) => o is null or EngineObject { IsDestroyed: true };

    /// <summary>Clicks that follow too soon do not count.</summary>
    /// <param name="interval">In real seconds.</param>
    public static void AddIntervalListener(EventList clickEvent, Action action, float interval)
    {
        map.Add(action, Click);
        lastInvoke[action] = LongAgo;
        clickEvent.Add(Click);

        void Click()
        {
            var now = (float)World.Current.Clock.RealTime;
            if (now - lastInvoke.GetValueOrDefault(action, LongAgo) < interval) return;
            lastInvoke[action] = now;
            action();
        }
    }

    public static void RemoveIntervalListener(EventList clickEvent, Action action)
    {
        lastInvoke.Remove(action);
        if (map.Remove(action, out var click)) clickEvent.Remove(click);
        else GameObjectPool.PrintError("Remove listener that hasn't added");
    }

    /// <summary>Lower left, upper left, upper right, lower right, in the world.</summary>
    /// <param name="newbuff">Otherwise the next call writes into the same array.</param>
    public static Vector3[] GetWorldCornersEx(Rectangle rect, bool newbuff)
    {
        var corners = newbuff ? new Vector3[4] : cache4Vector3Array;
        rect.GetWorldCorners(corners);
        return corners;
    }

    /// <summary>For a scene object, or that of a component.</summary>
    public static void SetActive(EngineObject? obj, bool active) =>
        SetActiveEx(obj is Component part ? part.Object : obj as SceneObject, active);

    /// <summary>Scripts write a number for yes, whichever it is.</summary>
    public static void SetActive(EngineObject? obj, int someVal) => SetActive(obj, true);

    /// <summary>Nothing means no.</summary>
    public static void SetActive(EngineObject? obj) => SetActive(obj, false);

    public static void SetActiveEx(SceneObject? go, bool b)
    {
        if (go != null && go!.IsSelfActive != b) go.SetActive(b);
    }

    public static Transform? FindEx(Transform? transform, string path)
    {
        if (transform == null) return null;
        GameObjectPool.PrintLog($"Find:{transform!.Name}->{path}");
        return transform.Find(path);
    }

    public static void RemoveAllListeners(object? obj) => (obj as IListeners)?.Clear();

    public static void RemoveListenersEx(EventList? @event, Action? action)
    {
        if (@event is not null && action is not null) @event.Remove(action);
        else GameObjectPool.PrintError($"RemoveListenersEx ERROR  go{@event},action:{action}");
    }

    /// <summary>Takes the colour out of a picture, or gives it back.</summary>
    public static void SetGray(Image image, bool val)
    {
        if (grayMaterial == null && ShaderCollectionWarmUp.Find("Unlit/Gray") is { } shader)
            grayMaterial = new(shader) { Queue = Material.Queues.Clear, Blending = Blending.Alpha, WritesDepth = false, TestsDepth = false, IsTwoSided = true };
        if (grayMaterial != null) image.Material = val ? grayMaterial : null;
    }

    /// <summary>An outline is a kind of shadow: where it comes first it gets both colours, and shows the second.</summary>
    public static void SetOutlineShadowColor(Text text, Color outlineColor, Color shadowColor)
    {
        if (text.Get<Outline>() is { } outline) outline.Color = outlineColor;
        if (text.Get<Shadow>() is { } shadow) shadow.Color = shadowColor;
    }
}
