using System.Collections.Concurrent;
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

    /// <summary>All keys that were asked for since any of them was compiled: to look through them takes longer than all else.</summary>
    private static readonly string KnownFile = Workshop.FileOf($"keys-{Workshop.KeyOfFiles(Assemblies, withNames: false)}");

    private static readonly ConcurrentDictionary<string, string> Known = new(
        File.Exists(KnownFile) ? File.ReadLines(KnownFile).Select(line => line.Split('\t')).Select(line => KeyValuePair.Create(line[0], line[1])) : []);

    private static bool hasNew;

    private readonly string name = string.Join(' ', starts.Select(NameOf));
    private readonly Lazy<CodeReach> reach = new(() => new(null, starts));

    public string Key => Find(name, () => reach.Value.Key);

    /// <summary>What can be reached, as "Toys.Camp::Crate".</summary>
    public IEnumerable<string> Names => reach.Value.Names;

    /// <summary>The key of something that this code makes with the help of one more method.</summary>
    public string With(MemberInfo start) => Find($"{name} + {NameOf(start)}", () => Workshop.KeyOf([Key, new CodeReach(reach.Value, [start]).Key]));

    /// <summary>For the next time.</summary>
    public static void Save()
    {
        if (hasNew) Workshop.Replace(KnownFile, string.Join('\n', Known.Select(known => $"{known.Key}\t{known.Value}")));
    }

    private static string Find(string name, Func<string> make) => Known.GetOrAdd(name, _ =>
    {
        hasNew = true;
        return make();
    });

    private static string NameOf(MemberInfo start) => start is Type type ? type.FullName! : $"{start.DeclaringType!.FullName}::{start.Name}";
}
