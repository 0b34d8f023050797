namespace ContentBuilder;

/// <summary>An asset to be made; many are made at the same time.</summary>
internal sealed record Item(string Path, Func<EngineObject> Make);

internal static class Storing
{
    /// <summary>A bundle of new things.</summary>
    /// <param name="pathOf">Of what is linked instead of being taken along.</param>
    public static byte[] Write(IEnumerable<Item> made, Func<EngineObject, string?> pathOf)
    {
        var items = made.ToArray();
        if (items.CountBy(item => item.Path).FirstOrDefault(path => path.Value > 1) is { Key: { } twice })
            throw new ArgumentException($"Two things are called '{twice}'.");
        var stored = new (string Path, byte[] Bytes)[items.Length];
        Parallel.For(0, items.Length, i => stored[i] = (items[i].Path, StoredForm.Write(items[i].Make(), pathOf)));
        return Bundle.Write(stored);
    }
}
