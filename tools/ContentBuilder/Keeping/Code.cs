using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;

namespace ContentBuilder.Keeping;

/// <summary>
/// All compiled code that could run while something is made. Its key tells whether the same would come out again: it changes with every method
/// that can be reached from where it begins, and with nothing else, be it a comment, a neighbour or another game.
/// </summary>
/// <param name="starts">Methods, or types with all that is in them.</param>
internal sealed class Code(params MemberInfo[] starts)
{
    /// <summary>Those in which everything is made. Libraries are taken as they are.</summary>
    public static readonly string[] Assemblies =
    [
        .. new[]
        {
            "Engine", "Engine.Lua", "Framework", "MiniGames", "GamesAToC", "GamesDToP", "GamesQToZ", "Art", "Content", typeof(Code).Assembly.GetName().Name!,
        }.Select(name => Path.Combine(AppContext.BaseDirectory, $"{name}.dll")),
    ];

    /// <summary>Keys that were found before, here or in another copy of the project: to look through all code takes longer than all else.</summary>
    private static readonly string KnownFile = Workshop.FileOf("keys");

    /// <summary>Of several states of the code, the latest first.</summary>
    private const int MostKnown = 12_000;

    /// <summary>What is in each assembly, wherever it lies.</summary>
    private static readonly string[] Marks = [.. Assemblies.Select(file => Workshop.KeyOfFiles([file], withNames: false))];

    private static readonly ConcurrentDictionary<int, string> MarksOfSome = new();
    private static readonly ConcurrentDictionary<string, Finding> Known = new();
    private static readonly List<string> Outdated = [];

    private static bool hasNew;

    private readonly string name = string.Join(' ', starts.Select(NameOf));
    private readonly Lazy<CodeReach> reach = new(() => new(null, starts));

    static Code()
    {
        if (!File.Exists(KnownFile)) return;
        foreach (var line in File.ReadLines(KnownFile))
        {
            if (line.Split('\t') is not [var name, var key, var origins, var marks]) continue;
            var finding = new Finding(key, int.Parse(origins, CultureInfo.InvariantCulture));
            if (marks != MarksOf(finding.Origins) || !Known.TryAdd(name, finding)) Outdated.Add(line);
        }
    }

    public string Key => Find(name, () => new(reach.Value.Key, reach.Value.Origins));

    /// <summary>What can be reached, as "Toys.Camp::Crate".</summary>
    public IEnumerable<string> Names => reach.Value.Names;

    /// <summary>The key of something that this code makes with the help of one more method.</summary>
    public string With(MemberInfo start) => Find($"{name} + {NameOf(start)}", () =>
    {
        var more = new CodeReach(reach.Value, [start]);
        return new(Workshop.KeyOf([Key, more.Key]), reach.Value.Origins | more.Origins);
    });

    /// <summary>For the next time.</summary>
    public static void Save()
    {
        if (hasNew) Workshop.Replace(KnownFile, string.Join('\n', Known.Select(Write).Concat(Outdated).Take(MostKnown)));

        static string Write(KeyValuePair<string, Finding> known) => $"{known.Key}\t{known.Value.Key}\t{known.Value.Origins}\t{MarksOf(known.Value.Origins)}";
    }

    private static string Find(string name, Func<Finding> make) => Known.GetOrAdd(name, _ =>
    {
        hasNew = true;
        return make();
    }).Key;

    private static string NameOf(MemberInfo start) => start is Type type ? type.FullName! : $"{start.DeclaringType!.FullName}::{start.Name}";

    /// <summary>As long as they stay the same, what was found there does.</summary>
    private static string MarksOf(int origins) =>
        MarksOfSome.GetOrAdd(origins, some => Workshop.KeyOf(Marks.Where((_, assembly) => (some & 1 << assembly) != 0)));

    /// <param name="Origins">A bit for each assembly in which something was looked up.</param>
    private readonly record struct Finding(string Key, int Origins);
}
