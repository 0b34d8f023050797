/*
 * Runs the updater from start to end on a temporary folder with a "shipped" and a "data" half,
 * against a service in this process. The constructor ships three files; a test then alters files
 * or answers and calls Start, which plays one run of the program. A second Start keeps the folder
 * and so plays the next launch with what the first one stored. Results are read from the static
 * lists of AssetBundleManager, from the errors that Hear collects and from the visits to the
 * service. As those lists are static, Start and Dispose reset them.
 */
using Client.Service;
using Karsk;
using Zuz.Base;
using Zuz.Common;

namespace Tests.Launch;

/// <summary>Each test starts the client's updater on files of its own, against a service of its own.</summary>
[Collection("client")]
public sealed class UpdaterTests : IDisposable
{
    /// <summary>
    /// Shipped and published alike at first, so a difference between the two exists only where a
    /// test makes one.
    /// </summary>
    private const string List = """{"list":{"a":["1","x","1","1","1"]}}""";

    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory();
    private readonly Published published = new() { List = List };
    private readonly LocalService service;
    private readonly List<string> errors = [];

    public UpdaterTests()
    {
        service = new(0, published);
        // The address "shadowed" leads nowhere: a start can reach the service only if the value
        // from update.json wins over this one.
        Ship("package.json", """{"version":1,"update_url":"shadowed","update_urls":[]}""");
        Ship("update.json", $$"""{"version":2,"update_url":"{{service.At("/update.json")}}"}""");
        Ship("files.txt", List);
        AssetsUpdator.OnError += Hear;
    }

    public void Dispose()
    {
        // The event is static. Left in place, it would keep this instance alive and fill its list
        // with the errors of later tests.
        AssetsUpdator.OnError -= Hear;
        KarskSDK.Instance = null;
        AssetBundleManager.ForgetLists();
        AssetBundleManager.serverUpdateJson = null;
        service.Dispose();
        folder.Delete(true);
    }

    [Fact]
    public void ANewListIsFetchedWhenThereIsOne()
    {
        Start();
        Assert.Equal(["a"], AssetBundleManager.hashRemote!.list!.Keys);
        // Equal content is not enough: the same object in both places would mean that the shipped
        // list was merely reused.
        Assert.NotSame(AssetBundleManager.hashRemote, AssetBundleManager.hashShippedAssets);
        Assert.Empty(AssetBundleManager.hashPersistent!.list!);
        Assert.True(HasAskedFor("files2.bytes"));

        // Renames the one entry from "a" to "b". The next start finds the old list in the data
        // folder and must still take the new one.
        published.List = List.Replace("\"a\"", "\"b\"");
        Start();
        Assert.Equal(["b"], AssetBundleManager.hashRemote.list!.Keys);
    }

    /// <summary>Publishers may hide the names of files. Scripts make further updaters for lists of their own.</summary>
    [Fact]
    public void WhatIsStoredUnderAHiddenNameIsDecipheredForEveryUpdater()
    {
        var name = AssetBundleManager.UPDATE_CONFIG;
        try
        {
            using var stage = new Stage(new World(new Device(new Folders(folder.FullName + "/shipped", folder.FullName + "/data"))));
            using var _ = stage.World.Use();
            ABPathKey.Instance = new() { keys = [new() { key = name, value = "hidden" }] };
            // On the second round UPDATE_CONFIG is already "hidden" and no longer matches the key
            // "name" in the table. The flag must be true all the same, or the second updater would
            // read the stored text undeciphered.
            for (var i = 0; i < 2; i++)
            {
                stage.World.Create<AssetsUpdator>("Updater");
                Assert.Equal(("hidden", true), (AssetBundleManager.UPDATE_CONFIG, AssetsUpdator.isGarbleUpdateJson));
            }
        }
        finally
        {
            ABPathKey.Instance = null;
            AssetBundleManager.UPDATE_CONFIG = name;
            AssetsUpdator.isGarbleUpdateJson = false;
        }
    }

    /// <param name="mark">Many programs begin every text with one.</param>
    [Theory]
    [InlineData("")]
    [InlineData("\uFEFF")]
    public void TheSecondStartNeedsNoListThatItHas(string mark)
    {
        published.List = mark + List;
        Ship("files.txt", mark + List);
        Start();
        // From here on no list can be fetched, so the second start succeeds only with what the
        // first has stored or the program has shipped. A byte order mark must not make the equal
        // lists look different.
        service.On("/resource/*", visit => visit.Fail(500));
        Start();
        Assert.Equal(["a"], AssetBundleManager.hashRemote!.list!.Keys);
    }

    /// <summary>
    /// Three bad answers for the archive: none at all (404), three bytes that are no zip, and a zip
    /// whose entry name climbs out of its folder.
    /// </summary>
    [Theory]
    [InlineData("nothing")]
    [InlineData("no archive")]
    [InlineData("../../evil.txt")]
    public void WithoutAGoodArchiveThePlainListIsTaken(string kind)
    {
        var bad = kind == "no archive" ? [1, 2, 3] : Published.Zip((kind, "evil"u8.ToArray()));
        // Only addresses ending in ".bytes" get the bad answer; others below /resource/ get the
        // plain list, which the updater is to fall back on.
        service.On("/resource/*", visit => !visit.Path.EndsWith(".bytes") ? visit.Send(List) : kind == "nothing" ? visit.Fail(404) : visit.Send(bad));
        Start();
        Assert.Equal(["a"], AssetBundleManager.hashRemote!.list!.Keys);
        Assert.True(HasAskedFor("files2.txt"));
        Assert.Empty(folder.GetFiles("evil.txt", SearchOption.AllDirectories));
    }

    /// <summary>Each is answered once; then the service is mended.</summary>
    [Theory]
    [InlineData("\"reviewing_version\":\"abc\"")]
    [InlineData("\"update_urls\":[\"nonsense\"]")]
    [InlineData("\"update_urls\":7, \"files_url\":\"no address\"")]
    [InlineData("\"files_url\":{}")]
    [InlineData("\"title \\ud83d\":\"half a letter: \\ud83d\"")]
    public void OneWrongValueStopsNoStart(string value)
    {
        var isAsked = false;
        service.On("/update.json", visit =>
        {
            // Cuts off the closing brace and adds the wrong value before a new one: {"x":1} with
            // "files_url":{} becomes {"x":1,"files_url":{}}. This needs a configuration that ends
            // in its brace. The second request gets the text unspoilt.
            var text = isAsked ? published.Configuration : published.Configuration[..^1] + $",{value}}}";
            isAsked = true;
            return visit.Send(text);
        });
        Start();
        Assert.Equal(["a"], AssetBundleManager.hashRemote!.list!.Keys);
        // The bundle manager reads the same text next.
        Assert.StartsWith(service.At("/"), UpdateInfo.FromJson(AssetBundleManager.serverUpdateJson!)!.ResourceUrl);
    }

    [Fact]
    public void TheCountryIsKnownAlsoWhenTheUpdateWasQuicker()
    {
        AssetsUpdator.ISOReqStr = "";
        // Holds the answer back until the update is over, so that the country surely arrives last.
        service.On("/ip/api/ips/selfcountry", async visit =>
        {
            while (!AssetsUpdator.IsReady) await System.Threading.Tasks.Task.Delay(10);
            await visit.Send("late");
        });
        File.WriteAllText(folder.FullName + "/shipped/diff_channel_config.json", $$"""{"ISOUrlKey":"{{service.Address.Authority}}"}""");
        // The second after the update leaves time for the late answer; without it the stage would
        // be gone before the text is stored.
        Start(more: 1);
        Assert.Equal("late", AssetsUpdator.ISOReqStr);
    }

    /// <summary>.NET knows this name, and refuses it in a way of its own.</summary>
    [Fact]
    public void AnAnswerInForbiddenLettersIsReadAllTheSame()
    {
        // For an unknown charset .NET throws an ArgumentException, for utf-7 a
        // NotSupportedException, so handling the first alone would not be enough.
        service.On("/update.json", visit => visit.Send(published.Configuration, "application/json; charset=utf-7"));
        Start();
        Assert.Equal(["a"], AssetBundleManager.hashRemote!.list!.Keys);
    }

    /// <summary>The game goes on with what came with the program; the next start may need the list.</summary>
    [Fact]
    public void AListThatNobodyCanUseIsFetchedLessAndLess()
    {
        Ship("package.json", """{"wholepackage":"true"}""");
        // "none" is neither an archive nor a list, so each attempt fails however well the transfer
        // goes.
        service.On("/resource/*", visit => visit.Send("none"));
        Start(120);
        // At least 2 shows that it is tried again. At most 20 in the 120 seconds after the start
        // rules out a steady try each second.
        Assert.InRange(service.Visits.Count(visit => visit.Path.EndsWith("files2.txt")), 2, 20);
    }

    [Fact]
    public void AListThatUnpacksToGigabytesIsNone()
    {
        var bomb = Published.Zip(("files2.txt", new byte[80_000_000]));
        // Makes sure that the trial means something: 80 million zero bytes travel as less than one
        // million, so the size of the download gives no warning.
        Assert.True(bomb.Length < 1_000_000);
        service.On("/resource/*", visit => visit.Send(visit.Path.EndsWith(".bytes") ? bomb : System.Text.Encoding.UTF8.GetBytes(List)));
        Start();
        Assert.Equal(["a"], AssetBundleManager.hashRemote!.list!.Keys);
        // Counts what is left on disk in the whole folder, so a list unpacked there and then
        // rejected would be found too.
        Assert.True(folder.GetFiles("*", SearchOption.AllDirectories).Sum(file => file.Length) < 10_000_000);
    }

    [Fact]
    public void AConfigurationWithoutEndIsLeftEarly()
    {
        var visits = 0;
        var most = 0;
        service.On("/update.json", async visit =>
        {
            // The first four requests get an answer without end, the later ones the real
            // configuration, so that the start can finish. Requests may overlap, hence the
            // interlocked count.
            if (Interlocked.Increment(ref visits) > 4)
            {
                await visit.Send(published.Configuration);
                return;
            }

            var piece = new byte[1 << 16];
            var sent = 0;
            try
            {
                // No Content-Length is sent, so the client cannot refuse by the header and has to
                // count while it reads.
                await visit.SendRaw("HTTP/1.1 200 OK\r\n\r\n"u8.ToArray());
                // Pieces of 65536 bytes up to 60 << 20, that is 62914560. If the client hangs up,
                // writing fails with an IOException and "sent" keeps what was written until then.
                for (; sent < 60 << 20; sent += piece.Length) await visit.SendRaw(piece);
            }
            catch (IOException)
            {
                // The client has had enough.
            }

            lock (published) most = Math.Max(most, sent);
        });
        Start();
        // Counts bytes written by the service, including those waiting in buffers that the client
        // never read. The bound of 32 MiB is therefore wider than the client's own limit needs to
        // be, yet well below the 60 on offer.
        Assert.InRange(most, 1, 32 << 20);
    }

    [Fact]
    public void AnUpdateServiceElsewhereIsAskedByAnEncryptedConnectionOnly()
    {
        Assert.True(SafeAddress.Is("https://example.com/update.json") && SafeAddress.Is(service.At("/update.json")));
        Assert.False(SafeAddress.Is("http://example.com/update.json") || SafeAddress.Is("") || SafeAddress.Is(null));
        Zuz.GameUp.LaunchSettings.Service = "example.com:7000";
        // An address set without a scheme gets https and keeps its port.
        Assert.Equal("https://example.com:7000", Zuz.GameUp.LaunchSettings.ServiceAddress);
        Zuz.GameUp.LaunchSettings.Service = "";
        using var log = new LogProbe("anybody could answer");
        using var stage = new Stage();
        using var _ = stage.World.Use();
        MainThread.Initialise();
        AssetsUpdator.FetchJson(null, null);
        AssetsUpdator.FetchJson("http://example.com/update.json", null);
        // SafeAddress refuses both null and the plain http address, yet the two calls leave a
        // single message between them.
        Assert.Single(log.Entries);
    }

    /// <summary>Its description comes safely, but names another place.</summary>
    [Fact]
    public void AnArchiveIsNotTakenFromWhereAnybodyCouldChangeIt()
    {
        service.On("/patch.json", visit => visit.Send("""{"list":{"a":["2","","1","1","0"]},"patch_list":["http://example.com/2/files.zip"]}"""));
        using var log = new LogProbe("Downloading patch");
        using var stage = new Stage();
        using var _ = stage.World.Use();
        MainThread.Initialise();
        var asleep = stage.World.Create("Updater");
        // Put to sleep before the component is added, so that the updater does not begin a run of
        // its own. Its routine is therefore started on MainThread, which must be initialised
        // first.
        asleep.SetActive(false);
        var patching = asleep.Add<AssetsUpdator>().HandlePatchsFromServer(service.At("/patch.json"), 1, 2);
        var steps = MainThread.Instance.StartRoutine(patching);
        stage.Until(() => steps.IsDone, 60, "the end of the patches");
        Assert.Equal(["EDownloadPatch"], errors);
        // An error alone could also come from a failed transfer; the missing message shows that no
        // download was begun.
        Assert.Empty(log.Entries);
    }

    [Fact]
    public void TheStartWaitsForAServiceThatIsOffAndSaysSo()
    {
        // Twelve refusals are lined up and one error is expected, so it must not be raised for
        // each refused request. Start returns only when the updater is ready, which shows that it
        // kept trying.
        service.Spoil("/update.json", [.. Enumerable.Repeat(new Trouble { Status = 503 }, 12)]);
        Start();
        Assert.Equal(["ERequestRemoteAssetVersion"], errors);
    }

    /// <summary>The next try would meet the same script again.</summary>
    [Fact]
    public void AScriptThatFailsToListenStopsNoStart()
    {
        Action review = () => throw new InvalidOperationException("A script fails.");
        AssetsUpdator.StatusChangedCallback status = _ => review();
        AssetsUpdator.UpdateCompleteCallback end = () => review();
        // The delegates are held in variables because the events are static: the very same ones
        // must be taken off again, even when the start fails.
        AssetsUpdator.onSetReviewFinish += review;
        AssetsUpdator.OnStatusChanged += status;
        AssetsUpdator.OnCompleted += end;
        try
        {
            Start();
        }
        finally
        {
            AssetsUpdator.onSetReviewFinish -= review;
            AssetsUpdator.OnStatusChanged -= status;
            AssetsUpdator.OnCompleted -= end;
        }

        Assert.Empty(errors);
    }

    [Fact]
    public void AShippedFileThatIsMissingIsLookedForAgain()
    {
        var path = PathOf("update.json");
        var content = File.ReadAllText(path);
        File.Delete(path);
        // Puts the file back when the first error is raised. The updater has to look again to find
        // it, and a single error shows that the second look succeeded.
        AssetsUpdator.ErrorCallback repair = (_, _) => File.WriteAllText(path, content);
        AssetsUpdator.OnError += repair;
        Start();
        AssetsUpdator.OnError -= repair;
        Assert.Equal(["ELoadStreamAssetsVersion"], errors);
    }

    [Fact]
    public void ThePublisherChangesAllButWhatIsProtected()
    {
        // The names stand between commas and empty ones count for nothing, so ",a,," protects just
        // "a".
        Ship("package.json", """{"a":"old","b":"old","use_specific_updatejson":true,"specific_updatejson":",a,,"}""");
        // Two entries have the key "update". The first is empty and must not hide the second,
        // whose value is JSON inside a JSON string. "a" stays "old" and "b" becomes "new".
        KarskSDK.Instance = Publisher.With("""{"extConfig":[{"Key":"update","Value":""},{"Key":"update","Value":"{\"a\":\"new\",\"b\":\"new\"}"}]}""");
        Start();
        Assert.Equal(("old", "new"), (AssetsUpdator.ApkUpdateConfig!["a"], AssetsUpdator.ApkUpdateConfig["b"]));
    }

    [Fact]
    public void AnAnswerWithoutParametersDoesNotHoldUpTheStartForEver()
    {
        var publisher = Publisher.With("{}");
        KarskSDK.Instance = publisher;
        Start();
        // Asked 50 times within one frame, then given up: the start loses no frames to a publisher
        // that has nothing to say.
        Assert.Equal((50, 1), (((Publisher)publisher).Asked, ((Publisher)publisher).Frames));
    }

    [Fact]
    public void AProgramThatNeedsParametersWaitsForThem()
    {
        Ship("package.json", """{"p_getExtParamsLoop":true}""");
        var publisher = (Publisher)(KarskSDK.Instance = Publisher.With("not support"));
        // Sixty empty answers are more than the 50 after which the test above sees the updater
        // give up. The 61st brings a text, and even "not support" ends the waiting.
        publisher.SilentFor = 60;
        Start();
        // Config.userData outlives the run, so the key is removed lest later starts wait as well.
        Config.userData.Remove("p_getExtParamsLoop");
        Assert.Equal(61, publisher.Asked);
    }

    [Fact]
    public void DownloadedFilesGoOnceTheProgramBringsThem()
    {
        using var stage = new Stage(new World(new Device(new Folders(folder.FullName + "/shipped", folder.FullName + "/data"))));
        using var _ = stage.World.Use();
        var place = BaseLoader.GetBasePersistentUrl().Replace("file://", "");
        Directory.CreateDirectory(place);
        // "lost" stands in the lists but gets no file, as if somebody had deleted it.
        foreach (var name in (string[])["same", "newer"]) File.WriteAllText(place + name, name);
        string[] old = ["1", "x", "1", "1", "1"], latest = ["2", "y", "1", "2", "2"];
        hashCheck ListOf(params (string Name, string[] Entry)[] files) => new() { list = files.ToDictionary(file => file.Name, file => file.Entry) };
        var downloaded = ListOf(("same", latest), ("newer", latest), ("lost", latest));
        var asleep = stage.World.Create("Updater");
        asleep.SetActive(false);
        asleep.Add<AssetsUpdator>().CombineHashCheck(ListOf(("same", latest), ("newer", latest), ("lost", latest)), downloaded,
            ListOf(("same", latest), ("newer", old)));
        Assert.Equal(["newer", "same"], downloaded.list!.Keys.Order());
        // "same" is shipped in its latest form, so the downloaded copy goes while its entry stays.
        // "newer" is shipped in an old form and keeps its file. "lost" has no file and loses its
        // entry.
        Assert.Equal((false, true), (File.Exists(place + "same"), File.Exists(place + "newer")));
        Assert.Contains("newer", File.ReadAllText(place + "files.txt"));
    }

    /// <summary>
    /// The number must follow "/resource/" directly. An address without that part or with a word in
    /// its place gives -1, an empty one 0.
    /// </summary>
    [Theory]
    [InlineData("http://x/resource/1234/files2.txt", 1234)]
    [InlineData("http://x/1234/files2.txt", -1)]
    [InlineData("http://x/resource/new/files2.txt", -1)]
    [InlineData("", 0)]
    public void TheVersionStandsInTheAddressOfTheList(string address, int expected) => Assert.Equal(expected, AssetsUpdator.GetFileVer(address));

    private string PathOf(string name) => $"{folder.FullName}/shipped/AssetBundles/{BaseLoader.GetPlatformFolderForAssetBundles()}/{name}";

    /// <summary>
    /// Overwrites what is there, so a test can replace a file of the constructor as long as it does
    /// so before Start.
    /// </summary>
    private void Ship(string name, string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(PathOf(name))!);
        File.WriteAllText(PathOf(name), text);
    }

    private bool HasAskedFor(string file)
    {
        var isFound = service.Visits.Any(visit => visit.Path.EndsWith(file));
        // Asking also forgets: the next question covers the visits made since this one, and a
        // second question about the same run finds nothing.
        service.Visits.Clear();
        return isFound;
    }

    private void Hear(AssetsUpdator.ErrCode code, string message) => errors.Add(code.ToString());

    /// <summary>A run of the program from its start to the end of the update, and so many seconds more.</summary>
    private void Start(float more = 0)
    {
        // The static state is set back as in a new process, while the folders keep what earlier
        // runs stored.
        AssetsUpdator.first = true;
        AssetsUpdator.UpdateConfig = null;
        AssetBundleManager.hashRemote = null;
        var device = new Device(new Folders(folder.FullName + "/shipped", folder.FullName + "/data") { Content = null });
        Bundle.FromBytes(device.Assets, Bundle.Write([("game_config", StoredForm.Write(new TextAsset("""{"CHANNEL_ID":7}""")))]));
        using var stage = new Stage(new World(device));
        using (stage.World.Use()) stage.World.Create<AssetsUpdator>("Updater");
        stage.Until(() => AssetsUpdator.IsReady, 60, "the end of the update");
        stage.Seconds(more);
        // Raised while the stage still stands, since the stage is disposed only when this method
        // ends.
        device.RaiseQuitting();
    }

    /// <summary>Has nothing to tell but its parameters.</summary>
    public class Publisher : System.Reflection.DispatchProxy
    {
        private string parameters = "";
        private long lastFrame = -1;

        public int Asked { get; private set; }

        /// <summary>In how many frames it was asked.</summary>
        public int Frames { get; private set; }

        /// <summary>So many times it has no answer yet.</summary>
        public int SilentFor { get; set; }

        public static IKarskSDK With(string parameters)
        {
            // The created proxy derives from Publisher and implements IKarskSDK, so casts in both
            // directions hold. For this the class must stay unsealed and keep a constructor
            // without parameters.
            var made = Create<IKarskSDK, Publisher>();
            ((Publisher)made).parameters = parameters;
            return made;
        }

        protected override object? Invoke(System.Reflection.MethodInfo? method, object?[]? values)
        {
            if (method!.Name == nameof(IKarskSDK.GetExtParams))
            {
                Asked++;
                var frame = World.Current.Clock.Frame;
                // Counts changes of frame: asked in frames 5, 5 and 6, it ends with Asked 3 and
                // Frames 2. The start value -1 makes the first question count.
                if (lastFrame != frame) Frames++;
                lastFrame = frame;
                ((Action<string>)values![0]!)(Asked > SilentFor ? parameters : "");
            }

            // The other methods of the interface land here too and need a result that fits their
            // type: true for bool, an empty text for string, otherwise null.
            return method.ReturnType == typeof(bool) ? true : method.ReturnType == typeof(string) ? "" : null;
        }
    }
}
