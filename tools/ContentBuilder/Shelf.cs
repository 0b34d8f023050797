using System.Collections.Concurrent;

namespace ContentBuilder;

/// <summary>What goes into one bundle.</summary>
/// <param name="Sources">The files and folders of code that make it: while they stay the same, so does the bundle.</param>
/// <param name="Holds">The engine's types that it is stored in.</param>
internal sealed record Shelf(string Name, string[] Sources, Type[] Holds, Func<IEnumerable<Item>> Items)
{
    /// <summary>Assets that others link to instead of taking them along.</summary>
    public static readonly ConcurrentDictionary<EngineObject, string> Shared = new();

    /// <summary>For what is put together from assets of other shelves. Those must come before.</summary>
    public Func<AssetStore>? Art { get; init; }

    /// <summary>The path of something that lies on this shelf itself.</summary>
    public Func<EngineObject, string?>? Inside { get; init; }
}

/// <summary>An asset to be made; many are made at the same time.</summary>
internal sealed record Item(string Path, Func<EngineObject> Make);
