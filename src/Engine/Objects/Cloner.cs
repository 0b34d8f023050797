using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Copies trees of scene objects, from templates and living ones alike. The copy lives in no world yet.</summary>
internal static class Cloner
{
    // The way from an original to its copy is a field of the original, which is several times faster than a dictionary.
    private static readonly Lock Gate = new();
    private static readonly List<EngineObject> Originals = [];
    private static readonly List<Component> Hooked = [];

    /// <summary>Copies the object's tree; returns the copy of <paramref name="wanted"/>, which is the object or one of its components.</summary>
    public static EngineObject Copy(SceneObject source, EngineObject wanted)
    {
        lock (Gate)
        {
            try
            {
                var copy = CopyTree(source, null);
                copy.Name = source.Name + "(Clone)";
                foreach (var original in Originals)
                {
                    var shape = original.CachedShape;
                    if (shape is null) continue;
                    if (shape.HasHooks)
                    {
                        ((IStoredHooks)original).OnBeforeStore();
                        Hooked.Add((Component)original.Twin!);
                    }

                    if (shape.HasFields) shape.Copier.Copy(original, original.Twin!);
                }

                var result = wanted.Twin!;
                foreach (var component in Hooked) ((IStoredHooks)component).OnAfterLoad();
                return result;
            }
            finally
            {
                foreach (var original in Originals) original.Twin = null;
                Originals.Clear();
                Hooked.Clear();
            }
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
