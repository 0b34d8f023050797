/*
 * Checks how Updater.UpdateApk fetches a new program package from a LocalService, in parts or as a
 * whole, and what it leaves on the disk. A test usually calls Offer, which publishes a package and
 * loads its description into AssetsUpdator.UpdateConfig. It then plants leftovers or spoils coming
 * answers, runs the update and looks at the files, the requests, the errors and the prompt. Spoil
 * lists one trouble per visit, in order; visits after those are answered normally.
 */
using System.Security.Cryptography;
using System.Text.Json;
using Client.Service;

namespace Tests.Network;

[Collection("client")]
public sealed class PackageTests : UpdaterTrial
{
    /// <summary>
    /// 6 MiB, or 6291456 bytes. It has to equal the part size of the updater, since tests expect
    /// exact ranges and put finished parts on the disk.
    /// </summary>
    private const int PartLength = 6 << 20;
    private readonly List<string> shown = [];

    public PackageTests()
    {
        // Records the path instead of opening the package.
        Stage.World.Device.ShowFile = shown.Add;
        var place = Stage.World.Create("ConfirmRoot").Transform;
        // The prompt is the second child, so both have to exist, and both start hidden.
        for (var i = 0; i < 2; i++) Stage.World.Create("Box", place).SetActive(false);
    }

    private bool IsPromptShown => Stage.Find("ConfirmRoot").Transform[1].Object.IsActive;

    [Fact]
    public void AnInterruptedDownloadGoesOnWhereItWas()
    {
        // Two full parts and a rest of 1000 bytes, which makes the parts 00, 01 and 02.
        var package = Samples.Bytes(2 * PartLength + 1000);
        Offer("1.0.1", package, true);
        // The first part is of an older package, the second one is right, and the last one fails once and is cut short once.
        File.WriteAllBytes(Persistent + "toy-camp-1.0.1.apk00", [1, 2, 3]);
        File.WriteAllBytes(Persistent + "toy-camp-1.0.1.apk01", package[PartLength..(2 * PartLength)]);
        File.WriteAllBytes(Persistent + "toy-camp-1.0.0.apk02", [1, 2, 3]);
        Service.Spoil("/package/toy-camp-1.0.1.apk", Trouble.None, new Trouble { Status = 503 }, new Trouble { Cut = 10 });

        Run(Updater.UpdateApk(AssetsUpdator.UpdateConfig!, Persistent));
        // One request for part 00, none for part 01, and three for part 02: the 503, the answer
        // cut after 10 bytes and the good one. The last part starts at 12582912 and has an open
        // end.
        Assert.Equal(
            [$"bytes=0-{PartLength - 1}", $"bytes={2 * PartLength}-", $"bytes={2 * PartLength}-", $"bytes={2 * PartLength}-"],
            Service.Visits.Select(visit => visit.Headers["range"]));
        // The parts are joined and deleted, and so is the leftover of version 1.0.0.
        Assert.Equal([Persistent + "toy-camp-1.0.1.apk"], Directory.GetFiles(Persistent, "*.apk*"));
        Assert.True(package.AsSpan().SequenceEqual(File.ReadAllBytes(Updater.cachefullfileName)));
        Assert.Equal((true, true), (Updater.shouldInstallApk, IsPromptShown));

        // It is shown, never started.
        using (Stage.World.Use()) Updater.CallInstall();
        Assert.Equal([Updater.cachefullfileName], shown);
    }

    /// <summary>As on a damaged disk. Without the new program nobody gets into the game.</summary>
    [Fact]
    public void APartThatCannotBeReadIsFetchedAnew()
    {
        if (!OperatingSystem.IsLinux()) return;
        Offer("2.0", [.. new byte[PartLength], 1], true);
        // Reading this file from its start fails, because nothing is mapped at address zero. The
        // part thus exists but cannot be read, and must be replaced rather than end the update.
        File.CreateSymbolicLink(Persistent + "toy-camp-2.0.apk01", "/proc/self/mem");
        Run(Updater.UpdateApk(AssetsUpdator.UpdateConfig!, Persistent));
        Assert.Empty(Errors);
        Assert.Equal(PartLength + 1, new FileInfo(Updater.cachefullfileName).Length);
    }

    [Fact]
    public void AServerThatKnowsNoPartsSendsThePackageAsAWhole()
    {
        var package = Samples.Bytes(2 * PartLength + 1000);
        Offer("2.0", package, true);
        File.WriteAllBytes(Persistent + "toy-camp-2.0.apk00", package[..PartLength]);
        // At first it comes cut short, and nobody tells.
        Service.Spoil("/package/toy-camp-2.0.apk", new Trouble { Whole = true }, new Trouble { Length = PartLength + 1 });
        Run(Updater.UpdateApk(AssetsUpdator.UpdateConfig!, Persistent));
        // Part 00 is on the disk, so the first request asks for part 01. It is answered with the
        // whole package, after which the updater asks without a range; the first such answer is
        // too short, the second complete.
        Assert.Equal([$"bytes={PartLength}-{2 * PartLength - 1}", null, null], Service.Visits.Select(visit => visit.Headers.GetValueOrDefault("range")));
        Assert.Equal([Persistent + "toy-camp-2.0.apk"], Directory.GetFiles(Persistent, "*.apk*"));
        Assert.True(package.AsSpan().SequenceEqual(File.ReadAllBytes(Updater.cachefullfileName)));
        Assert.True(IsPromptShown);
    }

    [Fact]
    public void APartWhoseSumIsPublishedWronglyIsFetchedLessAndLess()
    {
        Offer("2.0", [1, 2, 3], true);
        ((Dictionary<string, object?>)AssetsUpdator.UpdateConfig!["md5"]!)["00"] = "wrong";
        // Started without waiting for its end, because with a wrong sum no download can ever
        // match.
        using (Stage.World.Use()) Updater.StartRoutine(Updater.UpdateApk(AssetsUpdator.UpdateConfig, Persistent));
        Stage.Seconds(120);
        // At least one retry, but at most ten requests in 120 seconds, so the pauses must be long
        // enough to spare the server.
        Assert.InRange(Service.Visits.Count, 2, 10);
    }

    /// <summary>Whoever publishes one does not have to cut it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ALongPackageMayHaveOneSumOrNone(bool hasSum)
    {
        var package = Samples.Bytes(PartLength + 1000);
        Offer("2.0", package, false);
        AssetsUpdator.UpdateConfig!["md5"] = new Dictionary<string, object?>();
        // The single sum covers the whole package although that is longer than one part, so "00"
        // alone must not be taken for the sum of the first 6 MiB.
        if (hasSum) ((Dictionary<string, object?>)AssetsUpdator.UpdateConfig["md5"]!)["00"] = Convert.ToHexString(MD5.HashData(package));
        Run(Updater.UpdateApk(AssetsUpdator.UpdateConfig, Persistent));
        Assert.True(package.AsSpan().SequenceEqual(File.ReadAllBytes(Updater.cachefullfileName)));
    }

    /// <summary>Logins and settings lie beside the downloads.</summary>
    [Fact]
    public void NoPartTakesThePlaceOfAnotherFile()
    {
        Offer("2.0", [1, 2, 3], true);
        var sums = (Dictionary<string, object?>)AssetsUpdator.UpdateConfig!["md5"]!;
        sums.Remove("00", out var sum);
        // The key is appended to the package name. toy-camp-2.0.apk/../../own.txt would end up one
        // folder above Persistent, where the last line looks for it. The sum itself is right, so
        // the name is the only reason to refuse.
        sums["/../../own.txt"] = sum;
        Run(Updater.UpdateApk(AssetsUpdator.UpdateConfig, Persistent));
        Assert.Equal(["EDownloadPatch"], Errors);
        Assert.False(File.Exists(Persistent + "../own.txt"));
    }

    /// <summary>
    /// An equal version is not newer. The last row has a number too large for an int, yet it is
    /// older because 0 is less than 1 in the first place.
    /// </summary>
    [Theory]
    [InlineData("1.0.0")]
    [InlineData("0.9.9")]
    [InlineData("0.9.202701011230")]
    public void OnlyANewerPackageIsFetched(string version)
    {
        Offer(version, [1], false);
        Run(Updater.UpdateApk(AssetsUpdator.UpdateConfig!, Persistent));
        Assert.Equal((false, false, 0), (Updater.shouldInstallApk, IsPromptShown, Service.Visits.Count));
    }

    [Fact]
    public void WhenAllTriesFailThePlayerCanTryAgain()
    {
        Offer("2.0", [1, 2, 3], false);
        Service.Spoil("/package/toy-camp-2.0.apk", new Trouble { Status = 404 }, new Trouble { Cut = 1 });
        // One short of the limit, so the test need not sit through all the tries.
        Updater.downloadTryTimes = AssetsUpdator.MaxTry - 1;
        File.WriteAllBytes(Persistent + "toy-camp-1.9.apk.new", [1]);
        Run(Updater.UpdateApk(AssetsUpdator.UpdateConfig!, Persistent));
        Assert.Equal(["EDownloadPatch"], Errors);
        // The prompt appears even though nothing was fetched. The empty file name is what makes
        // CallInstall download again instead of showing a package.
        Assert.Equal((true, true, ""), (Updater.shouldInstallApk, IsPromptShown, Updater.cachefullfileName));

        using (Stage.World.Use()) Updater.CallInstall();
        Assert.False(IsPromptShown);
        Stage.Until(() => IsPromptShown, 60);
        Assert.Equal([1, 2, 3], File.ReadAllBytes(Persistent + "toy-camp-2.0.apk"));
        Assert.Single(Directory.GetFiles(Persistent, "*.apk*"));
        // The second download only brings the prompt back; the package is shown after another
        // press.
        Assert.Empty(shown);
    }

    [Theory]
    [InlineData(true, "00", false)]
    [InlineData(false, ".new", false)]
    [InlineData(false, ".new", true)]
    public void WhereItCannotBeStoredItIsFetchedOnceAndThePlayerIsAsked(bool inParts, string end, bool isFull)
    {
        if (isFull && !OperatingSystem.IsLinux()) return;
        Offer("2.0", Samples.Bytes(inParts ? PartLength + 1 : 300_000), inParts);
        var place = Persistent + "toy-camp-2.0.apk" + end;
        // Linux lets this device be opened but fails each write as if the disk were full. The
        // other rows put a folder where the file should go, so it cannot even be opened.
        if (isFull) File.CreateSymbolicLink(place, "/dev/full");
        else Directory.CreateDirectory(place);
        Run(Updater.UpdateApk(AssetsUpdator.UpdateConfig!, Persistent));
        Assert.Equal(["EDownloadPatch"], Errors);
        Assert.Equal((true, true, ""), (Updater.shouldInstallApk, IsPromptShown, Updater.cachefullfileName));
        // Another download would not help against a disk that takes nothing, so at most one
        // request may be made.
        Assert.InRange(Service.Visits.Count, 0, 1);
    }

    [Fact]
    public void WhoeverAskedForAFileHearsThatItCannotBeStored()
    {
        // The folder stands where the unfinished download would be written. The older film beside
        // it must not pass for the new one.
        Directory.CreateDirectory(Persistent + "film.new");
        File.WriteAllText(Persistent + "film", "that of yesterday");
        var result = -1;
        Run(AssetsUpdator.DownloadApk_ByCoroutine(Service.At("/sample/5"), null, (code, _) => result = code, Persistent + "film"));
        Assert.Equal(1, result);
    }

    [Fact]
    public void AFileThatIsLeftInTheMiddleIsDeleted()
    {
        Offer("2.0", [1, 2, 3], false);
        Service.Spoil("/package/toy-camp-2.0.apk", new Trouble { Wait = true });
        var path = Persistent + "toy-camp-2.0.apk.new";
        using (Stage.World.Use()) Updater.StartRoutine(Updater.UpdateApk(AssetsUpdator.UpdateConfig!, Persistent));
        // The download still holds the file open. Assert.Throws wants exactly IOException, so a
        // missing file, which gives FileNotFoundException, would fail here.
        Assert.Throws<IOException>(() => File.Open(path, FileMode.Open, FileAccess.ReadWrite, FileShare.None));
        Updater.DestroyNow();
        Assert.False(File.Exists(path));
    }

    private void Offer(string version, byte[] package, bool inParts)
    {
        Service.Features.OfType<Packages>().Single().Offer(version, package, inParts);
        using var _ = Stage.World.Use();
        using var request = Request.Get(Service.At("/update.json"));
        request.Wait();
        // Nested objects become dictionaries with object values, so that tests can cast "md5" and
        // change its sums; other values become strings.
        AssetsUpdator.UpdateConfig = JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(request.Text)!.ToDictionary(
            pair => pair.Key,
            pair => pair.Value.ValueKind == JsonValueKind.Object
                ? pair.Value.Deserialize<Dictionary<string, string>>()!.ToDictionary(part => part.Key, part => (object?)part.Value)
                : (object?)pair.Value.ToString());
        // Forgets the request for update.json, so that tests count only the downloads.
        Service.Visits.Clear();
    }
}
