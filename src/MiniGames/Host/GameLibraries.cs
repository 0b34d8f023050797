using System.Reflection;

namespace Kesh;

/// <summary>What games share, and their own rules: these stand in libraries that are built upon this one.</summary>
public static class GameLibraries
{
    internal static readonly Assembly[] All =
        [typeof(GameLibraries).Assembly, .. new[] { "GamesAToC", "GamesDToP", "GamesQToZ" }.Select(Assembly.Load)];

    public static IEnumerable<Type> Types => All.SelectMany(library => library.GetExportedTypes());

    public static Type? Find(string fullName) =>
        All.Select(library => library.GetType(fullName)).FirstOrDefault(type => type is not null);
}
