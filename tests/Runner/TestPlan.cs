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
        .. Assembly.GetExecutingAssembly().GetTypes().Where(type => !type.IsAbstract && type.GetMethods().Any(IsTest))
        .OrderBy(type => type.FullName, StringComparer.Ordinal),
    ];

    /// <summary>The tests that fit one of some words: an area, a game, a class, or a method as in "ClockTests.ALongFrameCountsOnlyItsBeginning".</summary>
    /// <param name="options">For the test framework. A class among them narrows the choice.</param>
    /// <exception cref="ArgumentException">There is none.</exception>
    public static Job[] Find(string[] words, List<string> options)
    {
        var classes = words.Length == 0 ? Classes.ToHashSet() : [];
        var single = new List<MethodInfo>();
        var games = GamePage.Games.Select(page => page.Name).ToArray();
        var named = words.Intersect(games).ToArray();
        var areAllMeant = named.Length == 0;
        foreach (var word in words)
        {
            var found = Classes.Where(type => Starts(type.Namespace!, Areas + word)
                || (games.Contains(word) && (type == typeof(ContractTests) || Starts(type.Name, word)))).ToArray();
            if (found.Length == 0) found = [.. Classes.Where(type => Starts(type.Name, word) || Starts(type.FullName!, word))];
            if (found.Length == 0)
            {
                var tests = Classes.SelectMany(type => type.GetMethods()).Where(method => Is(method, word)).ToArray();
                if (tests.Length == 0) throw Unknown(word);
                single.AddRange(tests);
            }

            areAllMeant |= !games.Contains(word) && found.Contains(typeof(ContractTests));
            classes.UnionWith(found);
        }

        if (!areAllMeant) games = named;

        for (int at; (at = options.IndexOf("-class")) >= 0 && at + 1 < options.Count; options.RemoveRange(at, 2))
        {
            var name = options[at + 1].Trim('*');
            if (classes.RemoveWhere(type => !type.FullName!.Contains(name, StringComparison.OrdinalIgnoreCase)) >= 0 && classes.Count == 0) throw Unknown(name);
        }

        // What takes long comes first: the classes that cannot run side by side.
        var chosen = classes.OrderBy(type => type.FullName, StringComparer.Ordinal).ToLookup(IsAlone);
        return
        [
            .. single.SelectMany(test => (test.ReflectedType == typeof(ContractTests) ? games : new string?[] { null })
            .Select(game => new Job(["-method", $"{test.ReflectedType!.FullName}.{test.Name}"], game))),
            .. chosen[true].Where(type => type == typeof(ContractTests))
            .SelectMany(type => games.Select((game, i) => new Job([.. Only([type]), .. i == 0 ? [] : WithoutFacts(type)], game))),
            .. chosen[true].Where(type => type != typeof(ContractTests)).Select(type => new Job([.. Only([type])])),
            .. chosen[false].GroupBy(type => type.Namespace).Select(area => new Job([.. Only(area)])),
        ];
    }

    private static ArgumentException Unknown(string word)
    {
        var areas = Classes.Select(type => type.Namespace![Math.Min(Areas.Length, type.Namespace!.Length)..].ToLowerInvariant()).Distinct();
        return new($"No test fits '{word}'. There are {string.Join(", ", areas)}, every game by its name, classes, and methods as Class.Method.");
    }

    private static bool IsTest(MethodInfo method) => method.GetCustomAttributes().Any(mark => mark is IFactAttribute);

    private static bool Is(MethodInfo method, string word) =>
        IsTest(method) && $"{method.ReflectedType!.FullName}.{method.Name}".EndsWith("." + word, StringComparison.OrdinalIgnoreCase);

    private static bool IsAlone(Type type) => type.GetCustomAttribute<CollectionAttribute>() != null;

    private static bool Starts(string name, string word) => name.StartsWith(word, StringComparison.OrdinalIgnoreCase);

    private static IEnumerable<string> Only(IEnumerable<Type> types) => types.SelectMany(type => new[] { "-class", type.FullName! });

    /// <summary>What does not depend on the game is tested once.</summary>
    private static IEnumerable<string> WithoutFacts(Type type) =>
        type.GetMethods().Where(method => IsTest(method) && !method.GetCustomAttributes().Any(mark => mark is ITheoryAttribute))
            .SelectMany(method => new[] { "-method-", $"{type.FullName}.{method.Name}" });
}
