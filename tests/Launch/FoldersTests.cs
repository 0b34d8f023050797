/*
 * Checks which paths the program may read, write or delete, and how its own files and numbers
 * survive trouble on the disk. The path rules are tested on Folders with invented places, of which
 * nothing needs to exist, and once with a real link. OwnFile and HighMarks work in real folders,
 * and a new HighMarks on the same folder stands for a new start of the program.
 */
namespace Tests.Launch;

public sealed class FoldersTests
{
    private static readonly Folders Own = new("/game", "/home/me/data") { Content = "/game/content" };

    /// <summary>
    /// A path counts by whole folder names after .. is resolved, so data-evil and gamer are
    /// outside. Content can be read but not written. The folder own is closed in any spelling, also
    /// with the suffix under which NTFS knows the same folder. An empty path or one with a zero
    /// char gives false, not an exception.
    /// </summary>
    [Theory]
    [InlineData("/home/me/data/persistent/a.txt", true, true)]
    [InlineData("/home/me/data/cache", true, true)]
    [InlineData("/game/content/toys", true, false)]
    [InlineData("/home/me/data-evil/a.txt", false, false)]
    [InlineData("/home/me/data/../a.txt", false, false)]
    [InlineData("/home/me/data/own/bundles", false, false)]
    [InlineData("/home/me/data/OWN/bundles", false, false)]
    [InlineData("/home/me/data/own::$INDEX_ALLOCATION/bundles", false, false)]
    [InlineData("/gamer/a.txt", false, false)]
    [InlineData("/etc/hostname", false, false)]
    [InlineData("", false, false)]
    [InlineData("/home/me/data/a\0.txt", false, false)]
    public void OnlyOwnFoldersCount(string path, bool reading, bool writing) => Assert.Equal((reading, writing), (Own.Holds(path), Own.HoldsForWriting(path)));

    /// <summary>Some keep all of it in one folder, which many systems also find in other letters.</summary>
    [Theory]
    [InlineData("/camp/game", "/camp/game/Client.dll", true, false)]
    [InlineData("/camp/game", "/camp/game/persistent/a.txt", true, true)]
    [InlineData("/camp/game/data", "/camp/game/data/a.txt", true, true)]
    [InlineData("/camp/game/data", "/camp/game/DATA/a.txt", false, false)]
    [InlineData("/camp", "/camp/game/Client.dll", true, false)]
    [InlineData("/camp", "/camp/GAME/Client.dll", true, false)]
    [InlineData("/camp", "/camp/a.txt", true, true)]
    public void DataAndProgramStayApart(string data, string path, bool reading, bool writing)
    {
        // Data may be the program's folder, lie in it or lie round it. What is allowed must match
        // letter by letter, so DATA is not data; what is kept from writing matches in any letters,
        // so GAME is still the program.
        var folders = new Folders("/camp/game", data);
        Assert.Equal((reading, writing), (folders.Holds(path), folders.HoldsForWriting(path)));
    }

    /// <summary>Windows says so while another window puts a newer file in the place of this one.</summary>
    [Fact]
    public void WhatIsDeniedForAMomentIsReadAllTheSame()
    {
        var file = Path.Combine(new Device().Folders.Data, "score");
        // A folder in the place of the file makes the first try fail. The log entry about it comes
        // while the reading goes on, so the listener can swap the folder for a file that a later
        // try finds.
        Directory.CreateDirectory(file);
        using (Log.Listen(entry =>
        {
            if (!entry.Text.Contains(file)) return;
            Directory.Delete(file);
            File.WriteAllText(file, "700");
        })) Assert.Equal("700", OwnFile.ReadAllText(file));
    }

    [Fact]
    public void NoLinkHidesTheProgramAmongTheData()
    {
        // On Windows not everybody may make links.
        if (OperatingSystem.IsWindows()) return;
        var place = Directory.CreateTempSubdirectory();
        var program = new DirectoryInfo(Path.TrimEndingDirectorySeparator(AppContext.BaseDirectory));
        var link = Path.Combine(place.FullName, "link");
        // Through the link the program has a second path that does not look like its own. Writing
        // must still be refused there, which takes following the link to its target.
        File.CreateSymbolicLink(link, program.Parent!.FullName);
        var folders = Folders.At(Path.Combine(link, program.Name));
        Assert.False(folders.HoldsForWriting(Path.Combine(folders.Data, "Tests.dll")));
        Assert.True(folders.HoldsForWriting(Path.Combine(folders.Persistent, "a.txt")));
        // This removes the link itself and does not go through it into the program's folder.
        place.Delete(true);
    }

    /// <summary>
    /// The data folder and those above it contain own, which would be deleted with them, so only
    /// folders beside own may go.
    /// </summary>
    [Theory]
    [InlineData("/home/me/data/persistent", true)]
    [InlineData("/home/me/data", false)]
    [InlineData("/home/me", false)]
    public void WhatTheEngineRemembersDoesNotGoWithTheFolderRoundIt(string path, bool expected) => Assert.Equal(expected, Own.HoldsForDeletion(path));

    [Fact]
    public void ANumberNeverGoesBack()
    {
        var folder = Directory.CreateTempSubdirectory();
        Assert.True(new HighMarks(folder.FullName).Accept("list", 5));
        Assert.False(new HighMarks(folder.FullName).Accept("list", 4));
        // An equal number is accepted again; only a lower one is refused.
        Assert.True(new HighMarks(folder.FullName).Accept("list", 5));

        // Two programs may run side by side.
        var (one, other) = (new HighMarks(folder.FullName), new HighMarks(folder.FullName));
        Assert.True(one.Accept("list", 6) && other.Accept("list", 8));
        // This object knew only of 6, so it has to read the 8 of the other one from the disk
        // before it answers.
        Assert.False(one.Accept("list", 7));

        // What the disk did not take the first time is kept the second time.
        var closed = Path.Combine(folder.FullName, "closed");
        // A file stands where the folder should be, so nothing can be stored and 5 is accepted
        // from memory alone. Once it is gone, the same 5 must be written although it is not
        // higher, or the new object would take 4.
        File.WriteAllText(closed, "");
        var marks = new HighMarks(closed);
        Assert.True(marks.Accept("list", 5));
        File.Delete(closed);
        Assert.True(marks.Accept("list", 5));
        Assert.False(new HighMarks(closed).Accept("list", 4));

        // One wrong digit must not shut out everything to come.
        var file = Path.Combine(folder.FullName, "list");
        // The first character is changed and the rest stays, so the content no longer fits
        // together. It counts as no number at all, and even 1 is accepted.
        File.WriteAllText(file, "9" + File.ReadAllText(file)[1..]);
        Assert.True(new HighMarks(folder.FullName).Accept("list", 1));
        folder.Delete(true);
    }
}
