using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Copies trees of scene objects, from templates and living ones alike. The copy lives in no world yet.</summary>
internal static class Cloner
{
    // The way from an original to its copy is a field of the original, which is several times faster than a dictionary.
    private static readonly Lock Gate = new();
    private static readonly List<EngineObject> Originals = [];
    private static bool hasHooks;

    /// <summary>
    /// Copies the object's tree; returns the copy of <paramref name="wanted"/>, which is the object or one of its components.
    /// </summary>
    public static EngineObject Copy(SceneObject source, EngineObject wanted)
    {
        lock (Gate)
        {
            if (Copy(source, wanted, isPrepared: false) is { } result) return result;
            // Hooks may copy trees themselves, this one too: they run while no copy is under way.
            foreach (var part in source.GetAllBelow<IStoredHooks>(true)) part.OnBeforeStore();
            result = Copy(source, wanted, isPrepared: true)!;
            var copy = result as SceneObject ?? ((Component)result).Object;
            foreach (var part in copy.GetAllBelow<IStoredHooks>(true)) part.OnAfterLoad();
            return result;
        }
    }

    /// <returns>Null when there are hooks, which must run before.</returns>
    private static EngineObject? Copy(SceneObject source, EngineObject wanted, bool isPrepared)
    {
        try
        {
            hasHooks = false;
            var copy = CopyTree(source, null);
            if (hasHooks && !isPrepared) return null;
            copy.Name = source.Name + "(Clone)";
            foreach (var original in Originals)
                if (original.CachedShape is { HasFields: true } shape) shape.Copier.Copy(original, original.Twin!);
            // Templates have never moved.
            if (source.World is not null)
                foreach (var original in Originals)
                    if (original is MotionPlayer player) player.HandOnPose(source);
            return wanted.Twin;
        }
        finally
        {
            foreach (var original in Originals) original.Twin = null;
            Originals.Clear();
        }
    }

    private static SceneObject CopyTree(SceneObject source, Transform? parent)
    {
        var copy = new SceneObject(source.Name, source.PartCount);
        copy.CopyFlags(source);
        source.Twin = copy;
        Originals.Add(source);
        foreach (var component in source.Components)
        {
            var shape = component.Shape;
            var twin = component.GetType() == typeof(Transform) ? new Transform() : Unsafe.As<Component>(shape.Create());
            twin.CachedShape = shape;
            twin.Object = copy;
            hasHooks |= shape.HasHooks;
            if (!component.Enabled) twin.Enabled = false;
            copy.Append(twin);
            component.Twin = twin;
            Originals.Add(component);
        }

        copy.Transform = (Transform)copy.Parts[0];
        copy.Transform.BecomeCopy(source.Transform, parent);
        foreach (var child in source.Transform) CopyTree(child.Object, copy.Transform);
        return copy;
    }
}
