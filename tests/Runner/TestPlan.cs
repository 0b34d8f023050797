using System.Reflection;
using Client.Games;
using Tests.Games;
using Xunit.v3;

namespace Tests.Runner;

/// <summary>Tests that run together.</summary>
/// <param name="Arguments">Tell the test framework which ones.</param>
/// <param name="Game">The only one that is taken through the contract of all games; null where that does not matter.</param>
internal sealed record Job(IReadOnlyList<string> Arguments, string? Game = null);

internal static class TestPlan
{
    private const string Areas = "Tests.";

    private static readonly Type[] Classes =
    [
        .. Assembly.GetExecutingAssembly().GetTypes().Where(type => !type.IsAbstract && type.GetMethods().Any(IsTest)).OrderBy(type => type.FullName, StringComparer.Ordinal),
    ];

    /// <summary>The tests that fit every one of some words: an area, a game, a class, or a method as in "ClockTests.LongFramesAreCut".</summary>
    /// <exception cref="ArgumentException">There is none.</exception>
    public static Job[] Find(IReadOnlyList<string> words)
    {
        var (classes, methods, games) = (Classes.AsEnumerable(), new List<string>(), GamePage.Games.Select(page => page.Name).ToArray());
        foreach (var word in words.Select(word => word.Trim('*')))
        {
            if (games.Contains(word)) games = [word];
            var area = Classes.Where(type => Starts(type.Namespace!, Areas + word) || (games is [var game] && game == word && (type == typeof(ContractTests) || Starts(type.Name, word)))).ToArray();
            if (area.Length == 0) area = [.. Classes.Where(type => Starts(type.Name, word) || Starts(type.FullName!, word))];
            if (area.Length == 0)
            {
                area = [.. Classes.Where(type => type.GetMethods().Any(method => Is(method, word)))];
                methods.AddRange(area.SelectMany(type => type.GetMethods().Where(method => Is(method, word)).SelectMany(method => new[] { "-method", $"{type.FullName}.{method.Name}" })));
            }

            classes = classes.Intersect(area);
        }

        // What takes long comes first: the classes that cannot run side by side.
        var chosen = classes.ToLookup(IsAlone);
        Job[] jobs =
        [
            .. chosen[true].Where(type => type == typeof(ContractTests)).SelectMany(type => games.Select((game, i) => new Job([.. Only([type]), .. i == 0 ? [] : WithoutFacts(type)], game))),
            .. chosen[true].Where(type => type != typeof(ContractTests)).Select(type => new Job([.. Only([type])])),
            .. chosen[false].GroupBy(type => type.Namespace).Select(area => new Job([.. Only(area)])),
        ];
        if (jobs.Length > 0) return [.. jobs.Select(job => job with { Arguments = [.. job.Arguments, .. methods] })];
        var areas = Classes.Select(type => type.Namespace![Math.Min(Areas.Length, type.Namespace!.Length)..].ToLowerInvariant()).Distinct();
        throw new ArgumentException($"No test fits '{string.Join(' ', words)}'. There are {string.Join(", ", areas)}, every game by its name, classes, and methods as Class.Method.");
    }

    private static bool IsTest(MethodInfo method) => method.GetCustomAttributes().Any(mark => mark is IFactAttribute);

    private static bool Is(MethodInfo method, string word) =>
        IsTest(method) && $"{method.ReflectedType!.FullName}.{method.Name}".EndsWith("." + word, StringComparison.OrdinalIgnoreCase);

    private static bool IsAlone(Type type) => type.GetCustomAttribute<CollectionAttribute>() != null;

    private static bool Starts(string name, string word) => name.StartsWith(word, StringComparison.OrdinalIgnoreCase);

    private static IEnumerable<string> Only(IEnumerable<Type> types) => types.SelectMany(type => new[] { "-class", type.FullName! });

    /// <summary>What does not depend on the game is tested once.</summary>
    private static IEnumerable<string> WithoutFacts(Type type) =>
        type.GetMethods().Where(method => IsTest(method) && !method.GetCustomAttributes().Any(mark => mark is ITheoryAttribute)).SelectMany(method => new[] { "-method-", $"{type.FullName}.{method.Name}" });
}
