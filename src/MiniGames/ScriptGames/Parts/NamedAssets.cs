namespace Kesh.MiniGameBase;

/// <summary>Finds assets of a list by place or by name; of two with one name the first counts.</summary>
/// <param name="kind">What they are called in the log.</param>
internal sealed class NamedAssets<T>(List<T> list, string kind) where T : Asset
{
    private Dictionary<string, T>? names;

    public T? At(int index)
    {
        if (index >= 0 && index < list.Count) return list[index];
        Log.Error($"索引值不正确: {index}");
        return null;
    }

    public T? Named(string name)
    {
        if (names is null)
        {
            names = [];
            foreach (var asset in list) names.TryAdd(asset.Name, asset);
        }

        if (names.TryGetValue(name, out var found)) return found;
        Log.Error($"找不到对应名字的{kind}: {name}");
        return null;
    }
}
