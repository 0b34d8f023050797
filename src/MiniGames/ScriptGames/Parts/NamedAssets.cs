namespace Kesh.MiniGameBase;

/// <summary>Finds assets of a list by place or by name; of two with one name the first counts.</summary>
internal static class NamedAssets
{
    public static T? At<T>(this List<T> list, int index) where T : Asset
    {
        if (index >= 0 && index < list.Count) return list[index];
        Log.Error($"索引值不正确: {index}");
        return null;
    }

    /// <param name="kind">What they are called in the log.</param>
    public static T? Named<T>(this List<T> list, string name, string kind) where T : Asset
    {
        foreach (var asset in list)
            if (asset != null && asset.Name == name) return asset;
        Log.Error($"找不到对应名字的{kind}: {name}");
        return null;
    }
}
