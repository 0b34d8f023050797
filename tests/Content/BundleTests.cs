/*
 * Exercises bundles and the AssetStore that finds assets in them. Make packs assets into bytes, a
 * Bundle opens these on a store, and the test then asks the store or the bundle by path. Later
 * tests lay bundles and a manifest into a temporary folder and let a store find them there, also
 * when files are held, unreadable or damaged. xUnit makes a new object for each test case, so the
 * store and the file in the fields are not shared between cases.
 */
using System.IO.Hashing;

namespace Tests.Content;

public sealed class BundleTests : IDisposable
{
    /// <summary>
    /// GetTempFileName creates the file at once, so Dispose has something to delete even after
    /// tests that never write to it.
    /// </summary>
    private readonly string file = Path.GetTempFileName();
    private readonly AssetStore store = new();

    /// <summary>
    /// Where no path is found for an asset that another one refers to, it is stored within that
    /// other one, as the toy's mesh is below.
    /// </summary>
    private static byte[] Make(params (string Path, EngineObject Asset)[] items) => Make(_ => null, items);

    private static byte[] Make(Func<EngineObject, string?> pathOf, params (string Path, EngineObject Asset)[] items) =>
        Bundle.Write(items.Select(item => (item.Path, StoredForm.Write(item.Asset, pathOf))));

    private static TextAsset Text(string text) => new(text) { Name = text };

    public void Dispose() => File.Delete(file);

    [Fact]
    public void ABundleOpensFromTheMiddleOfAFileAndFromMemory()
    {
        var data = Make(("b", Text("first")), ("a", Text("second")));
        // Three foreign bytes come first, so opening works only if the offset 3 is heeded. The
        // checksum covers the bundle's own bytes alone.
        File.WriteAllBytes(file, [1, 2, 3, .. data]);
        using var fromFile = Bundle.FromFile(store, file, Crc32.HashToUInt32(data), 3)!;
        // Names keep the order of writing; sorted, "a" would come first.
        Assert.Equal(["b", "a"], fromFile.AssetNames);
        Assert.Equal("first", fromFile.First<TextAsset>()!.Text);
        Assert.Same(fromFile.First<TextAsset>(), store.Get<TextAsset>("b"));

        using var fromBytes = Bundle.FromBytes(new(), data)!;
        Assert.Equal(["first", "second"], fromBytes.All().Select(asset => ((TextAsset)asset).Text));
    }

    [Fact]
    public void LinksLeadIntoOtherBundlesAndInsideTheirAssets()
    {
        var toy = new SceneObject("toy");
        var mesh = toy.Add<MeshRenderer>().Mesh = new() { Name = "shape" };
        using var toys = Bundle.FromBytes(store, Make(("toys/it", toy)), name: "toys")!;

        // A level is built with the loaded toy; its mesh stays where it is.
        var loaded = store.Get<SceneObject>("toys/it");
        var level = new SceneObject("level");
        level.Add<MeshRenderer>().Mesh = loaded.Get<MeshRenderer>()!.Mesh;
        // PathOf finds that the loaded mesh belongs to 'toys/it', so the level gets a link to it
        // and no copy of the mesh.
        var stored = StoredForm.Write(level, store.PathOf);
        Assert.Equal(["toys/it"], StoredForm.LinksOf(stored));
        using var levels = Bundle.FromBytes(store, Bundle.Write([("levels/1", stored)]), name: "levels")!;

        Assert.Same(loaded.Get<MeshRenderer>()!.Mesh, store.Get<SceneObject>("levels/1").Get<MeshRenderer>()!.Mesh);
        // The mesh of the loaded toy was read from bytes, so it is another object than the one the
        // toy was built with.
        Assert.NotSame(mesh, loaded.Get<MeshRenderer>()!.Mesh);

        // An older program may not have the toy.
        using var log = new LogProbe();
        var older = new AssetStore();
        using var alone = Bundle.FromBytes(older, Bundle.Write([("levels/1", stored)]))!;
        // A link that leads nowhere becomes null and is logged with both of its ends; the level
        // itself still loads.
        Assert.Null(older.Get<SceneObject>("levels/1").Get<MeshRenderer>()!.Mesh);
        Assert.Contains(log.Entries, entry => entry.Text.StartsWith("'levels/1' needs 'toys/it"));
    }

    [Fact]
    public void APictureIsReadWhenSomebodyLooksAtIt()
    {
        var sprite = new Sprite(new(2, 1, [1, 2, 3, 255, 4, 5, 6, 255]));
        // The pixels go into the bundle as an asset of their own, under the name that
        // PartFromPixels gave them.
        var pixels = sprite.Texture!.PartFromPixels("sky");
        using var bundle = Bundle.FromBytes(store, Make(("sky", sprite), (pixels.Name, pixels)))!;

        var texture = store.Get<Sprite>("sky").Texture!;
        Assert.Equal((2, 1), (texture.Width, texture.Height));
        // Four bytes a pixel: index 5 is the second byte of the second pixel, which was written as
        // 5.
        Assert.Equal(5, texture.Pixels[5]);

        // Whoever takes it along elsewhere takes its pixels, too.
        var other = new AssetStore();
        using var copy = Bundle.FromBytes(other, Make(("mine", store.Get<Sprite>("sky"))))!;
        texture = other.Get<Sprite>("mine").Texture!;
        // The other store has no entry for the sky's pixels, so after Relieve they can only come
        // from what was stored with 'mine'.
        texture.Relieve();
        Assert.Equal(5, texture.Pixels[5]);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void UnloadingKeepsOrEndsWhatWasLoaded(bool withAssets)
    {
        var bundle = Bundle.FromBytes(store, Make(("note", Text("note"))))!;
        var note = bundle.First<TextAsset>()!;
        bundle.Unload(withAssets);
        Assert.Equal(withAssets, note.IsDestroyed);
        Assert.False(store.Has("note"));
        // The variable still refers to the bundle; the comparison is true because an unloaded one
        // counts as null.
        Assert.True(bundle == null);
    }

    [Fact]
    public void WhereSeveralBundlesHaveAnAssetTheLatestOneCounts()
    {
        var bundles = new[] { "oldest", "older", "new" }.Select(text => Bundle.FromBytes(store, Make(("note", Text(text))))!).ToArray();
        Assert.Equal("new", store.Get<TextAsset>("note").Text);
        // This closes "new". Of the two still open, "older" was opened last and takes its place.
        bundles[2].Dispose();
        Assert.Equal("older", store.Get<TextAsset>("note").Text);
    }

    [Fact]
    public void UnusedAssetsAreDroppedAndUsedOnesStayTheSame()
    {
        using var bundle = Bundle.FromBytes(store, Make(("kept", Text("kept")), ("left", Text("left"))))!;
        var kept = store.Get<TextAsset>("kept");
        var left = LoadAndForget();
        // Comes before the collection, so that the store no longer keeps what nobody else holds.
        store.DropUnused();
        GC.Collect();
        // This use also keeps the asset alive through the collection above; without a later use of
        // the variable the collector could take it.
        Assert.Same(kept, store.Get<TextAsset>("kept"));
        Assert.False(left.TryGetTarget(out _));
        // Dropping an asset does not remove it from the bundle: the next Get reads it again.
        Assert.Equal("left", store.Get<TextAsset>("left").Text);

        // Inlined, the method could leave the asset in a register or stack slot of the test, and
        // the collector would not take it.
        [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
        WeakReference<TextAsset> LoadAndForget() => new(store.Get<TextAsset>("left"));
    }

    /// <summary>Otherwise it would depend on the machine how far a game has come when something arrives.</summary>
    [Fact]
    public void ReadingTakesNoFramesHoweverLongItTakes()
    {
        using var stage = new Stage();
        var loading = Loading<string>.Start(stage.World, () =>
        {
            Thread.Sleep(100);
            return "read";
        });
        // The frames have to wait for the reading, which sleeps for a tenth of a second; the
        // result must be there right after them.
        stage.Frames();
        Assert.Equal("read", loading.Result);
    }

    [Fact]
    public void LoadingOnAnotherThreadAnswersInALaterFrame()
    {
        using var stage = new Stage(new World(new Device(Folders.CreateTemporary())));
        var assets = stage.World.Assets;
        using var bundle = Bundle.FromBytes(assets, Make(("note", Text("note"))))!;
        TextAsset? answer = null;
        var loading = assets.Load<TextAsset>(stage.World, "note", found => answer = found);
        // Not done when Load returns, so the caller holds the loading before the answer comes.
        Assert.False(loading.IsDone);
        stage.Until(() => loading.IsDone);
        Assert.Same(loading.Result, answer);
        Assert.Equal("note", answer!.Text);

        // A path that no bundle has ends the loading too, with null as its result and no
        // exception.
        var missing = assets.Load<TextAsset>(stage.World, "nothing");
        stage.Until(() => missing.IsDone);
        Assert.Null(missing.Result);
    }

    /// <summary>
    /// Halts its own loading: OnAfterLoad reports through Started and then waits for MayEnd, so a
    /// test can act while the store is in the middle of reading.
    /// </summary>
    public sealed class SlowAsset : Asset, IStoredHooks
    {
        /// <summary>
        /// Static, because the store makes the instance itself while it reads and the test could
        /// not reach it. Both start at zero, so each wait needs a release.
        /// </summary>
        public static readonly SemaphoreSlim Started = new(0), MayEnd = new(0);

        public void OnBeforeStore() { }

        public void OnAfterLoad()
        {
            Started.Release();
            // The limit turns a test that is stuck into one that fails.
            Assert.True(MayEnd.Wait(TimeSpan.FromSeconds(60)));
        }
    }

    [Fact]
    public async Task WhatIsThereCanBeHadWhileSomethingElseIsLoading()
    {
        using var bundle = Bundle.FromBytes(store, Make(("known", Text("known")), ("slow", new SlowAsset())))!;
        var known = store.Get<TextAsset>("known");
        // Needs a thread of its own, as Get does not return before MayEnd is released further
        // down.
        var loading = Task.Run(() => store.Get<SlowAsset>("slow"), TestContext.Current.CancellationToken);
        await SlowAsset.Started.WaitAsync(TestContext.Current.CancellationToken);
        // If the store kept one lock during the whole reading, this call would be stuck behind the
        // slow asset.
        Assert.Same(known, store.Get<TextAsset>("known"));
        Assert.True(store.Has("slow"));
        SlowAsset.MayEnd.Release();
        // The second Get must not read again: OnAfterLoad would wait once more, and MayEnd was
        // released only once.
        Assert.Same(await loading, store.Get<SlowAsset>("slow"));
    }

    /// <summary>
    /// One path lacks a word, the other has a wrong letter. Get throws and names the path that is
    /// near, while Find writes to the log and returns null.
    /// </summary>
    [Theory]
    [InlineData("notes/boat")]
    [InlineData("notes/red goat")]
    public void WhatIsMissingIsNamedWithWhatIsNear(string wrong)
    {
        using var bundle = Bundle.FromBytes(store, Make(("notes/red boat", Text("x")), ("notes/a letter", Text("x"))))!;
        Assert.Contains("notes/red boat", Assert.Throws<ArgumentException>(() => store.Get<TextAsset>(wrong)).Message);
        using var log = new LogProbe("notes/boat");
        Assert.Null(store.Find<TextAsset>("notes/boat"));
        Assert.Single(log.Texts);
        // A negative number, a number under which this asset has nothing, and a word all give null
        // without an exception.
        foreach (var number in new[] { "-1", "1", "one" }) Assert.Null(store.Find<TextAsset>($"notes/red boat#{number}"));
    }

    [Fact]
    public void DamageToOneAssetLeavesTheOthers()
    {
        var data = Make(("one", Text("one")), ("two", Text("two")));
        // Flips the lowest bit of the third byte from the end, which lies in "two", as that was
        // written last.
        data[^3] ^= 1;
        using var log = new LogProbe("two");
        using var bundle = Bundle.FromBytes(store, data, name: "notes")!;
        Assert.Equal("one", store.Get<TextAsset>("one").Text);
        // Damage is noticed when the damaged asset is read, so opening the bundle and reading
        // "one" do not report it yet.
        Assert.False(store.HasDamage);
        Assert.Null(bundle.Find<TextAsset>("two"));
        Assert.True(store.HasDamage);
        Assert.StartsWith("notes, two cannot be read", Assert.Single(log.Texts));
        // With a checksum to compare, the bundle is refused as a whole, and the result is null.
        Assert.Null(Bundle.FromBytes(store, data, crc: 1));
    }

    [Fact]
    public void DamagedBundlesNeitherCrashNorHang()
    {
        // A fixed seed gives the same damage in each run, so a failure can be repeated.
        var dice = new Dice(4);
        var whole = Make(("long", Text(new string('x', 2000))), ("one", Text("one")));
        for (var round = 0; round < 3000; round++)
        {
            using var bundle = Bundle.FromBytes(store, StoredFormTests.Damage(whole, dice));
            // The bundle may be refused with null; if it opens, reading all its assets must not
            // throw.
            if (bundle != null) bundle.All();
        }
    }

    /// <summary>As a virus scanner may do with what was just installed. The start never came to its end, or players were told to install it again.</summary>
    /// <param name="looks">Into the file, until it is free again.</param>
    [Theory]
    [InlineData(BundleManifest.FileName, 1)]
    [InlineData("sky", 1)]
    [InlineData("sky", 5)]
    public void ContentThatSomebodyHoldsForAMomentIsWaitedFor(string held, int looks)
    {
        var folder = Directory.CreateTempSubdirectory();
        string PathOf(string name) => Path.Combine(folder.FullName, name);
        var sky = Make(("blue", Text("sky")));
        File.WriteAllBytes(PathOf("sky"), sky);
        // The manifest is itself an asset in a bundle, and describes "sky" by its exact bytes.
        File.WriteAllBytes(PathOf(BundleManifest.FileName), Make(("", new BundleManifest { Bundles = [Bundle.Describe("sky", sky)] })));
        var content = new AssetStore(folder.FullName);
        // FileShare.None keeps others from opening the file until the holder is disposed.
        using (var holder = File.Open(PathOf(held), FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        using (Log.Listen(entry =>
        {
            // Each log entry that names the held file counts as one look, and the last one frees
            // it. With five looks the file stays held through the Find below, and is freed while
            // Get waits.
            if (entry.Text.Contains(PathOf(held)) && --looks == 0) holder.Dispose();
        }))
        {
            // Whoever has waited for too long goes without it; others still wait.
            if (looks > 1) Assert.Null(content.Find<TextAsset>("blue"));
            Assert.Equal("sky", content.Get<TextAsset>("blue").Text);
        }

        folder.Delete(true);
    }

    /// <summary>Players saw a start that stood still, and heard nothing.</summary>
    [Fact]
    public void ContentOnABadPlaceOfTheDiskCountsAsDamaged()
    {
        // The test leans on /proc, which other systems do not have.
        if (!OperatingSystem.IsLinux()) return;
        var folder = Directory.CreateTempSubdirectory();
        // Describes a sound bundle, so the file that lies in its place is the only reason to fail.
        var manifest = new BundleManifest { Bundles = [Bundle.Describe("sky", Make(("blue", Text("sky"))))] };
        File.WriteAllBytes(Path.Combine(folder.FullName, BundleManifest.FileName), Make(("", manifest)));
        // Every look into it fails.
        File.CreateSymbolicLink(Path.Combine(folder.FullName, "sky"), "/proc/self/mem");
        var content = new AssetStore(folder.FullName);
        Assert.Null(content.Find<TextAsset>("blue"));
        Assert.True(content.HasDamage);
        // Games ask for some things again and again: only the first time waits.
        var waits = 0;
        using (Log.Listen(entry => waits += entry.Kind == LogKind.Warning && entry.Text.Contains(folder.FullName) ? 1 : 0))
            Assert.Null(content.Find<TextAsset>("blue"));
        Assert.Equal(0, waits);
        folder.Delete(true);
    }

    /// <summary>Here too the start stood still without a word.</summary>
    [Fact]
    public void ContentThatTheSystemDeniesCountsAsDamaged()
    {
        var folder = Directory.CreateTempSubdirectory();
        var manifest = new BundleManifest { Bundles = [Bundle.Describe("sky", Make(("blue", Text("sky"))))] };
        File.WriteAllBytes(Path.Combine(folder.FullName, BundleManifest.FileName), Make(("", manifest)));
        // Nobody may read a folder as a file, not even an administrator.
        folder.CreateSubdirectory("sky");
        var content = new AssetStore(folder.FullName);
        Assert.Null(content.Find<TextAsset>("blue"));
        Assert.True(content.HasDamage);
        folder.Delete(true);
    }

    [Fact]
    public void TheManifestListsDependenciesInLoadingOrder()
    {
        var manifest = new BundleManifest
        {
            Bundles =
            [
                new() { Name = "level", Needs = ["toys", "sky.hd"] }, new() { Name = "toys", Needs = ["paint"] },
                new() { Name = "sky.hd", Needs = ["paint"] }, new() { Name = "paint" },
            ],
        };
        // Both toys and sky.hd need paint, so it comes before them and is listed once. The level
        // itself is not in the list.
        Assert.Equal(["paint", "toys", "sky.hd"], manifest.Dependencies("level"));
        // Of the four names, only the one with a dot counts as having a variant.
        Assert.Equal(["sky.hd"], manifest.BundlesWithVariant);
    }

    /// <summary>
    /// The second text is too short and the third has letters that are no hexadecimal digits; both
    /// give a hash that is not valid instead of an exception.
    /// </summary>
    [Theory]
    [InlineData("0123456789abcdef0f0e0d0c0b0a0908", true)]
    [InlineData("0123", false)]
    [InlineData("zz23456789abcdef0f0e0d0c0b0a0908", false)]
    public void HashesAreWrittenAsLowerCaseDigits(string text, bool valid)
    {
        var hash = Hash128.Parse(text);
        Assert.Equal(valid, hash.IsValid);
        if (valid) Assert.Equal(text, hash.ToString());
    }
}
