/*
 * Checks that signatures decide which lists, bundles and scripts a client accepts, even when
 * files, sums or running scripts have been tampered with. The constructor makes the public key
 * known before any client starts, and each test signs its lists with the matching private key
 * through Sign. Client.Publishing adjusts a list before it is served, so digests are filled in
 * there and the signature comes last. Some tests replace methods through Lua patches, which they
 * clear again before they end.
 */
using System.Security.Cryptography;
using Engine.Lua;
using Zuz.Base;
using static Tests.Bundles.BundleClient;

namespace Tests.Bundles;

/// <summary>Once the client knows its owner's key, it uses nothing else than what he has signed.</summary>
[Collection("client")]
public sealed class SignatureTests : IDisposable
{
    private readonly BundleClient client = new();
    private readonly ECDsa key = ECDsa.Create(ECCurve.NamedCurves.nistP256);

    /// <summary>
    /// The key is expected in Base64, in the standard public key form that
    /// ExportSubjectPublicKeyInfo gives.
    /// </summary>
    public SignatureTests() => BundleSettings.PublicKey = Convert.ToBase64String(key.ExportSubjectPublicKeyInfo());

    public void Dispose()
    {
        // The key is static, so it is taken back for the tests that follow.
        BundleSettings.PublicKey = "";
        client.Dispose();
        key.Dispose();
    }

    [Fact]
    public void OnlyBundlesThatTheirOwnerSignedAreUsed()
    {
        var notice = Texts("new", "more");
        client.Ship("notice", Texts("old")).Publish("notice", notice);
        client.Publishing = list =>
        {
            // The digest has to be in place before signing, because changing the digests
            // afterwards makes the signature invalid.
            list.digests = new() { ["notice"] = BundleSignature.Digest(notice) };
            Sign(list);
        };
        client.Start();
        Assert.Equal("new", client.Load("notice"));

        // What lies there is changed so that all sums are right.
        var copy = Directory.GetFiles(client.Data, "__data", SearchOption.AllDirectories).Single(file => file.Contains("notice"));
        var forged = Texts("bad");
        File.WriteAllBytes(copy, forged);
        // The bundle that is already loaded must still give its own content after its file was
        // overwritten.
        Assert.Equal("more", AssetBundleManager.GetLoadState("notice")!.m_AssetBundle!.Find<TextAsset>("more")?.Text);
        client.Publishing = list =>
        {
            list.digests = new() { ["notice"] = BundleSignature.Digest(notice) };
            // Length and checksums are those of the forged file, while the hash is still that of
            // the real one. The signed digest is what is left to tell them apart.
            list.list!["notice"] = ["2", $"{Hash128.Of(notice)}", $"{forged.Length}", $"{System.IO.Hashing.Crc32.HashToUInt32(forged)}",
                $"{System.IO.Hashing.Crc32.HashToUInt32(forged)}"];
            Sign(list);
        };
        client.Start();
        // Nobody needs the answer here; the refusal is read from the errors.
        using (client.Stage.World.Use()) AssetLoader.LoadAssetAsync("notice", "", null!);
        client.Stage.Until(() => client.Errors.Any(error => error.Contains("notice")), 60);
        Assert.False(IsInMemory("notice"));

        // Whoever changes copies changes the list of them as well.
        AssetBundleManager.hashCaching!.Remove("notice");
        // Now the forged file lies where the current version is looked for, and the entry in the
        // list of copies is gone. It has to be passed over in favour of the shipped text.
        var other = BgDownloadFileMgr.GetCurNewCachingDataPath("notice");
        Directory.CreateDirectory(Path.GetDirectoryName(other)!);
        File.WriteAllBytes(other, forged);
        using (client.Stage.World.Use())
            Assert.Equal("old", Assert.IsType<TextAsset>(Zuz.Script.Utility.LoadAssetFile("notice", "", typeof(TextAsset), out _, out var _)).Text);

        // Scripts can put another list in place of the published one, but it vouches for nothing.
        var trusted = AssetBundleManager.hashRemote!;
        // The digest is changed in the list object that was already accepted. The forged file must
        // still be refused and the real one accepted, so the judgement cannot rest on this
        // dictionary.
        trusted.digests!["notice"] = BundleSignature.Digest(forged);
        foreach (var list in (hashCheck[])[trusted, hashCheck.Parse(trusted.ToJson())!])
        {
            AssetBundleManager.hashRemote = list;
            Assert.False(AssetBundleManager.IsSigned(new MemoryStream(forged), "notice"));
            // The second list has the same content but was parsed anew after the change, so it
            // vouches for neither file.
            Assert.Equal(list == trusted, AssetBundleManager.IsSigned(new MemoryStream(notice), "notice"));
        }
    }

    [Fact]
    public void WhatHasJustComeWhenTheGameIsClosedStays()
    {
        var notice = Texts("new");
        client.Publish("notice", notice).Publishing = list =>
        {
            list.digests = new() { ["notice"] = BundleSignature.Digest(notice) };
            Sign(list);
        };
        var world = client.Start().Stage.World;
        using var isCompared = new AutoResetEvent(false);
        using var isClosing = new AutoResetEvent(false);
        var lua = Zuz.Script.LuaEnvironment.LuaEnv!;
        // Reports that the check has begun, then holds it until the world is being closed.
        lua.Set("wait", () => LuaLock.Free(() =>
        {
            isCompared.Set();
            isClosing.WaitOne();
        }));
        var compare = lua.Run($"return function() wait() return {System.IO.Hashing.Crc32.HashToUInt32(notice)} end")[0];
        // The checksum function is replaced by one that waits and then returns the right sum. The
        // patch has to be in place before the request, so that the download stops in the middle of
        // its check.
        Patches.Set(typeof(FileSum), nameof(FileSum.Of), (LuaFunction)compare!);
        using (world.Use()) BgDownloadMgr.Instance.Request("notice");
        var place = BgDownloadFileMgr.GetNewCachingDataPath("notice");
        isCompared.WaitOne();

        // Whoever closes it waits for that.
        var wait = Blocking.Wait;
        // The signal is given when closing starts to wait. If Close did not wait at all, the check
        // would stay blocked and the file would not be finished.
        Blocking.Wait = waiting =>
        {
            isClosing.Set();
            wait(waiting);
        };
        world.Close();
        // Blocking.Wait is static, so the former function is put back before the assertions.
        Blocking.Wait = wait;
        Patches.Clear(lua);
        Assert.True(SpinWait.SpinUntil(() => world.HasNews, 60_000));
        Assert.True(File.Exists(place));
    }

    [Fact]
    public void NoOlderListAndNoChangedOneIsTaken()
    {
        StartWithSignedList();
        // The client started with number 7. After 8 is taken, 7 is refused, although its signature
        // is right.
        Assert.NotNull(hashCheck.Parse(Signed(8), ["", ""]));
        Assert.Null(hashCheck.Parse(Signed(7), ["", ""]));
        // The number 9 would be new enough, so the refusal comes from the spoilt signature.
        Assert.Null(hashCheck.Parse(Signed(9).Replace("signature\":\"", "signature\":\"!"), ["", ""]));

        // Half a key vouches for nobody.
        BundleSettings.PublicKey = BundleSettings.PublicKey[4..];
        Assert.Null(hashCheck.Parse(Signed(9), ["", ""]));

        string Signed(long number)
        {
            var list = new hashCheck { list = [] };
            Sign(list, number);
            return list.ToJson();
        }
    }

    /// <summary>Its number would keep all later lists out, on this machine for good.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("AssetsUpdator.isGarbleFiles = true patch(Zuz.Common.Aes, 'Decryptor', function() return (forged:gsub('.', '%0\\0')) end)")]
    public void NoScriptPassesAListOffAsTheShippedOne(string help)
    {
        StartWithSignedList();
        using var _ = client.Stage.World.Use();
        var lua = Zuz.Script.LuaEnvironment.LuaEnv!;
        // The number in this list is 9. If it were taken as shipped, the signed list with 8 below
        // would count as too old.
        lua.Set("forged", """{"list":{},"digests":{"/":"9"}}""");
        // From here on each download seems to succeed and to bring the forged list, whatever
        // address is asked.
        lua.Run("""
            patch(Zuz.Base.WWW, 'get_error', function() end)
            patch(Zuz.Base.WWW, 'get_bytes', function() return forged end)
            updator = Engine.World.Current:Create('Updator', nil, AssetsUpdator):Get(AssetsUpdator)
            """);
        lua.Run(help);
        // Drives the coroutine by hand: one step gives the inner one that reads the list, which is
        // then run to its end. An error in it is caught, so that the check below is reached.
        lua.Run("""
            local steps = updator:PrepareHashCheck('')
            steps:MoveNext()
            local reading = steps.Current
            pcall(function() while reading:MoveNext() do end end)
            """);
        // Patches and the switch are taken back first, so that the last check runs on the real
        // methods.
        Engine.Lua.Patches.Clear(lua);
        AssetsUpdator.isGarbleFiles = false;
        var next = new hashCheck { list = [] };
        Sign(next, 8);
        Assert.True(BundleSignature.Accepts(next));
    }

    /// <summary>Each world knows the device that remembers the newest list.</summary>
    [Theory]
    [InlineData("Engine.World()")]
    [InlineData("Engine.Stage().World")]
    public void NoScriptBringsAnOlderListBack(string world)
    {
        StartWithSignedList();
        using var _ = client.Stage.World.Use();
        var lua = Zuz.Script.LuaEnvironment.LuaEnv!;
        // Makes the main thread appear to belong to another world, one that has not seen number 7.
        // Scripts may be kept from creating such a world, hence the pcall.
        lua.Run($"pcall(function() local other = {world} patch(Zuz.Base.MainThread, 'get_World', function() return other end) end)");
        var older = new hashCheck { list = [] };
        Sign(older, 6);
        // Judged while the patch is in force but asserted after it is cleared, so that a failure
        // does not leave the patch behind.
        var isAccepted = BundleSignature.Accepts(older);
        Engine.Lua.Patches.Clear(lua);
        Assert.False(isAccepted);
    }

    [Fact]
    public void OnlyScriptsThatTheirOwnerSignedAreRun()
    {
        client.Ship("luascript", Texts("old")).Publish("luascript", Texts("new"));
        // This list is signed but has no digest for the scripts, so the downloaded ones are
        // refused, and the shipped ones are not put in memory either.
        client.Publishing = list => Sign(list);
        client.Start();
        using (client.Stage.World.Use()) AssetLoader.LoadAssetAsync("luascript", "", null!);
        client.Stage.Until(() => client.Errors.Any(error => error.EndsWith("luascript.zip has not the signed digest")), 60);
        Assert.False(IsInMemory("luascript"));

        client.Publishing = list =>
        {
            // The digest stands under the stored name, with its ending, and is taken from the
            // enciphered file, not from the bundle inside.
            list.digests = new() { ["luascript.zip"] = BundleSignature.Digest(BundleCipher.Encipher(Texts("new"), "luascript")) };
            Sign(list);
            var text = list.ToJson();
            Assert.NotNull(hashCheck.Parse(text, ["", ""]));
            // Changing one letter of a name in the digests is enough to make the whole list
            // invalid.
            Assert.Null(hashCheck.Parse(text.Replace("luascript.zip", "luascript.zap"), ["", ""]));
        };
        client.Start();
        Assert.Equal("new", client.Load("luascript"));
    }

    private void StartWithSignedList()
    {
        client.Publishing = list => Sign(list);
        client.Start();
    }

    /// <summary>
    /// The default of 7 leaves room for older and newer numbers: the tests use 6 as too old, and 8
    /// and 9 as newer.
    /// </summary>
    private void Sign(hashCheck list, long number = 7) => BundleSignature.Sign(list, key.ExportPkcs8PrivateKeyPem(), number);
}
