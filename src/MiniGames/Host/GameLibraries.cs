using System.Reflection;

namespace Kesh;

/// <summary>What games share, and their own rules: these stand in libraries that are built upon this one.</summary>
public static class GameLibraries
{
    internal static readonly Assembly[] All =
        [typeof(GameLibraries).Assembly, .. new[] { "GamesAToC", "GamesDToP", "GamesQToZ" }.Select(Assembly.Load)];

    /// <summary>The start asks for more than a thousand names, most of which are not there.</summary>
    private static readonly Dictionary<string, Type> Known = All.SelectMany(library => library.GetExportedTypes()).ToDictionary(type => type.FullName!);

    public static IReadOnlyCollection<Type> Types => Known.Values;

    public static Type? Find(string fullName) => Known.GetValueOrDefault(fullName);
}
