namespace Zuz.Common;

/// <summary>Assets that come with the program itself, outside all bundles.</summary>
public static class BuiltInAssets
{
    /// <summary>Finds one by its name, or nothing. Set by whoever starts the client.</summary>
    public static Func<string, Asset?> Load { get; set; } = _ => null;
}
