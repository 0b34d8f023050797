using System.Runtime.CompilerServices;

namespace Content;

/// <summary>Something that the client loads by itself, in a bundle with all that only it needs.</summary>
/// <param name="Make">The thing itself comes first.</param>
public sealed record Parcel(string Path, Func<AssetStore, IReadOnlyList<EngineObject>> Make)
{
    /// <summary>A tree of objects.</summary>
    public static Parcel Of(string path, Action<Place> write) => new(path, art =>
    {
        var made = new SceneObject(path[(path.LastIndexOf('/') + 1)..]);
        write(new(made, art));
        return [made];
    });
}

/// <summary>Puts many things into the content: a static method that lists them.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ParcelsAttribute([CallerFilePath] string file = "") : Attribute
{
    /// <inheritdoc cref="SceneAttribute.File"/>
    public string File { get; } = file;
}
