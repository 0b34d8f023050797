/*
 * Supplies MonoSingleton with its component: one already in the world wins, then an object at the
 * type's path attribute, and last a new root object named after the type. The path is walked name
 * by name and missing steps are built. Roots made here are kept by the world's scenes, except in
 * unit test mode.
 */
using System.Reflection;

namespace Kesh.MiniGameBase;

/// <summary>Where a <see cref="MonoSingleton{T}"/> is to live: "Managers/Timer".</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class MonoSingletonPathAttribute(string pathInHierarchy) : Attribute
{
    public string PathInHierarchy { get; } = pathInHierarchy;
}

public static class MonoSingletonCreator
{
    /// <summary>
    /// Also changes MonoSingleton.Dispose, which then destroys the whole root above the component
    /// at once instead of its own object.
    /// </summary>
    public static bool IsUnitTestMode { get; set; }

    /// <summary>The one that is there, or a new one; none where no world is at work.</summary>
    public static T? CreateMonoSingleton<T>() where T : Component
    {
        if (World.CurrentOrNone is not { } world) return null;
        if (world.Find<T>() is { } found) return found;
        if (typeof(T).GetCustomAttribute<MonoSingletonPathAttribute>() is { } place)
            return CreateComponentOnSceneObject<T>(place.PathInHierarchy, true);
        return Make(typeof(T).Name, true).Add<T>();
    }

    /// <summary>
    /// A path without names, such as "/", finds nothing, hence the object made here instead.
    /// </summary>
    public static T CreateComponentOnSceneObject<T>(string path, bool dontDestroy) where T : Component =>
        (FindSceneObject(path, true, dontDestroy) ?? Make("Singleton of " + typeof(T).Name, dontDestroy)).Add<T>();

    /// <param name="build">Makes what is missing on the way.</param>
    public static SceneObject? FindSceneObject(string path, bool build, bool dontDestroy)
    {
        SceneObject? found = null;
        foreach (var name in (path ?? "").Split('/', StringSplitOptions.RemoveEmptyEntries))
        {
            var next = found is var parent && parent != null ? parent.Transform.Find(name)?.Object : World.Current.Find(name);
            if (next == null)
            {
                if (!build) return null;
                // For "Managers/Timer" only Managers can become a kept root; Timer is created as
                // its child.
                next = found is var above && above != null ? World.Current.Create(name, above.Transform) : Make(name, dontDestroy);
            }

            found = next;
        }

        return found;
    }

    private static SceneObject Make(string name, bool dontDestroy)
    {
        var made = World.Current.Create(name);
        if (dontDestroy && !IsUnitTestMode) made.World!.Scenes.Keep(made);
        return made;
    }
}
