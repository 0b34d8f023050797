using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Tests.Games;

/// <summary>What keeps sixty games apart: each can be changed or thrown away without a look at the others.</summary>
public partial class HouseTests
{
    private static readonly string Root = Path.GetFullPath("../..", Path.GetDirectoryName(Here())!);

    private static readonly Dictionary<string, (string Name, string Text)[]> Games = Directory.GetDirectories(Path.Combine(Root, "games"))
        .ToDictionary(folder => Path.GetFileName(folder), Read);

    [Fact]
    public void NoGameSpeaksOfAnotherAndNothingSharedOfAny()
    {
        var kit = Read(Path.Combine(Root, "src/MiniGames"));
        // Several games may belong to a family, which has its place there.
        var shared = kit.SelectMany(file => Namespace().Matches(file.Text)).Select(found => found.Groups[1].Value).ToHashSet();
        var owners = (from game in Games
                      from file in game.Value
                      from space in Namespace().Matches(file.Text).Select(found => found.Groups[1].Value)
                      where !shared.Contains(space) && !Common().IsMatch(space)
                      select (Space: space, Game: game.Key)).Distinct().ToArray();
        var users = Games.Append(new("", kit));
        var faults = from user in users
                     from file in user.Value
                     from owner in owners
                     where owner.Game != user.Key && !owners.Contains((owner.Space, user.Key))
                     where Regex.IsMatch(file.Text, $@"(?m)^\s*(global )?using (static )?{Regex.Escape(owner.Space)}\b")
                     select $"{file.Name} uses {owner.Space} of {owner.Game}";
        Assert.Empty(faults);
    }

    /// <summary>Chance comes from the dice of the world: only so does the same seed give the same game, and no test of one flickers.</summary>
    [Fact]
    public void NoGameHasDiceOfItsOwn() =>
        Assert.Empty(from file in Games.Values.SelectMany(files => files) where Regex.IsMatch(file.Text, @"Random\.Shared|new Random\(\)") select file.Name);

    private static (string Name, string Text)[] Read(string folder) =>
        [.. Directory.GetFiles(folder, "*.cs", SearchOption.AllDirectories).Select(file => (Path.GetRelativePath(Root, file), File.ReadAllText(file)))];

    private static string Here([CallerFilePath] string file = "") => file;

    [GeneratedRegex(@"(?m)^namespace ([\w.]+)")]
    private static partial Regex Namespace();

    /// <summary>Pages, levels and tests.</summary>
    [GeneratedRegex(@"^(Client|Content|Tests)\b")]
    private static partial Regex Common();
}
