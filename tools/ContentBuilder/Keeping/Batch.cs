namespace ContentBuilder.Keeping;

/// <summary>Assets that are made together, and kept for as long as the same would come out again.</summary>
/// <param name="Source">Changes with whatever they are made from. Art that they use is not in it.</param>
internal sealed record Batch(Func<string> Source, Func<AssetStore?, IEnumerable<Item>> Items)
{
    public Batch(Func<string> source, Func<IEnumerable<Item>> items) : this(source, _ => items()) { }

    public string Key => field ??= Workshop.KeyOf([$"{StoredForm.Version}", Source()]);
}
