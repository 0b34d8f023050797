using System.Collections.Concurrent;

namespace ContentBuilder.Keeping;

/// <summary>What goes into one bundle.</summary>
internal sealed record Shelf(string Name, params IReadOnlyList<Batch> Batches)
{
    /// <summary>Assets that others link to instead of taking them along.</summary>
    public static readonly ConcurrentDictionary<EngineObject, string> Shared = new();

    /// <summary>It is put together from assets of shelves that don't.</summary>
    public bool UsesArt { get; init; }

    /// <summary>The only game that needs it.</summary>
    public string? Game { get; init; }

    /// <summary>The path of something that lies on this shelf itself.</summary>
    public Func<EngineObject, string?>? Inside { get; init; }

    public string Key { get => field ??= Batches is [var only] ? only.Key : Workshop.KeyOf(Batches.Select(batch => batch.Key)); private set; }
}
