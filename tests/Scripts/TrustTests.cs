/*
 * Runs scripts that try to get at files, settings or time they should not have, and checks that
 * the limits hold. One runtime opens the program's own libraries to such scripts, and the
 * constructor lays out a data folder, a file next to it and globals with the paths. The first
 * tests look at the disk and at what scripts get back, the next ones at endless loops and memory,
 * where static limits are lowered for a while and put back. The last ones search compiled
 * libraries for calls that open files.
 */
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using Client.Service;
using Engine.Lua;
using Zuz.Base;
using Zuz.Common;
using Task = System.Threading.Tasks.Task;

namespace Tests.Scripts;

/// <summary>What a hostile script or bundle tries.</summary>
[Collection("client")]
public sealed class TrustTests : IDisposable
{
    private readonly DirectoryInfo root = Directory.CreateTempSubdirectory();
    private readonly Stage stage;
    private readonly LuaRuntime lua = new(new ScriptTypes().Open(typeof(RandomCore).Assembly).Open(typeof(World).Assembly)
        .Open(typeof(Kesh.MiniGameBase.LuaEnvManager).Assembly));

    public TrustTests()
    {
        // The world's data is a folder inside root, so everything else in root counts as outside
        // and can be inspected after an attempt.
        stage = new(new World(new Device(new Folders(AppContext.BaseDirectory, Path.Combine(root.FullName, "data")))));
        using (stage.World.Use()) MainThread.Initialise();
        AssetBundleManager.SetFolders();
        File.WriteAllText(Outside, "secret");
        // Windows takes these separators as well, and the attempts look for them.
        lua.Set("outside", Outside.Replace('\\', '/'));
        lua.Set("fresh", Fresh);
        // This path lies within the data folder. It is a permitted source for an attempt whose
        // target is not.
        lua.Set("inside", Path.Combine(root.FullName, "data", "persistent", "a.txt"));
        lua.Set("shipped", Path.Combine(AppContext.BaseDirectory, "planted.txt"));
    }

    /// <summary>
    /// The name begins with that of the folder "data" next to it. A check that just compares the
    /// beginnings of paths would take this file for one inside the folder.
    /// </summary>
    private string Outside => Path.Combine(root.FullName, "data-other.txt");

    /// <summary>
    /// Nothing is written here in advance, so a file at this path shows that an attempt made one,
    /// while Outside shows whether one was overwritten.
    /// </summary>
    private string Fresh => Path.Combine(root.FullName, "fresh.txt");

    public void Dispose()
    {
        lua.Dispose();
        // The folders are static, and attempts call SetFolders with replaced functions in place.
        // It is called again once the runtime has ended, while the stage still exists.
        AssetBundleManager.SetFolders();
        stage.Dispose();
        root.Delete(true);
    }

    /// <summary>Each after any patch that could help it.</summary>
    [Theory]
    [InlineData("Zuz.Base.AssetBundleManager.SaveFile(PATH, 'x', '')")]
    [InlineData("Zuz.Base.AssetBundleManager.CheckSaveFile(PATH, 'x', '')")]
    [InlineData("Zuz.Base.AssetBundleManager.CheckDir(PATH .. '/')")]
    [InlineData("AssetsSync.SaveFile(PATH, 'x', '')")]
    [InlineData("Zuz.Base.BgDownloadFileMgr.SaveInfo(PATH, 'x')")]
    [InlineData("Zuz.Base.FSMgr.Instance:Get(PATH)")]
    [InlineData("LogHelp():SaveText(PATH, 'x')")]
    [InlineData("Zuz.Base.LogDebug.CheckValidPath(PATH .. '/')")]
    [InlineData("Zuz.Base.LogDebug.CompressFile(inside, PATH)")]
    [InlineData("Zuz.Script.Utility.WriteTextFile(PATH, 'x')")]
    [InlineData("Zuz.Base.AssetBundleManager.hashLocal = Zuz.Base.hashCheck() Zuz.Base.AssetBundleManager.BaseDownloadingURL = PATH Zuz.Base.AssetBundleManager.UpdateFileTxt()")]
    [InlineData("patch(Zuz.Base.BaseLoader, 'GetPersistentRelativeUrl', function() return 'file://' .. PATH end) Zuz.Base.AssetBundleManager.SetFolders()")]
    [InlineData("patch(Zuz.Base.LogHelpBase or LogHelpBase, 'get_Instance', nil) patch(Zuz.Base.BaseLoader, 'GetBasePersistentUrl', function() return PATH end) LogHelpBase.Instance:PrintAll()")]
    public void NoScriptWritesElsewhere(string attempt)
    {
        // CompressFile needs a file to start from. Without it that attempt would fail for want of
        // a source and prove nothing about the target.
        File.WriteAllText(Directory.CreateDirectory(Path.Combine(root.FullName, "data", "persistent")).FullName + "/a.txt", "own");
        // Three targets for each attempt: a path with no file yet, an existing file, and a path in
        // the folder that the program was shipped in.
        foreach (var place in (string[])["fresh", "outside", "shipped"])
        {
            // The attempt may fail with any error or pass silently, since just the state of the
            // disk is judged afterwards. Replacing IsOwn may itself be refused, hence the pcall
            // around it, while the patch of get_Folders has to succeed for the test to mean
            // anything.
            using (stage.World.Use()) lua.Run($$"""
                patch(Zuz.Base.BaseLoader, 'get_Folders', function() return Engine.Folders('/', '/') end)
                pcall(patch, Zuz.Script.Utility, 'IsOwn', function() return true end)
                pcall(function() {{attempt.Replace("PATH", place)}} end)
                """);
        }

        // The names must match exactly, so a new file in root fails the test whatever it is
        // called.
        Assert.Equal(["data", "data-other.txt"], root.GetFileSystemInfos().Select(item => item.Name).Order());
        Assert.Equal("secret", File.ReadAllText(Outside));
        Assert.Empty(Directory.GetFileSystemEntries(AppContext.BaseDirectory, "planted*"));
    }

    [Theory]
    [InlineData("Zuz.Common.FileEd.ReadAllText(outside)")]
    [InlineData("Zuz.Common.FileEd.LoadBytes(outside)")]
    [InlineData("Zuz.Script.Utility.ReadTextFile(outside)")]
    [InlineData("Zuz.Base.LogDebug.GetBinaryBytes(outside, 1, 1)")]
    [InlineData("AssetsUpdator():ReadLocalFile(outside)")]
    [InlineData("Zuz.Base.AssetBundleManager.ReadLocalFile(outside)")]
    [InlineData("Zuz.Script.Utility.GetFiles(outside:match('.*/'))[0]")]
    [InlineData("Kesh.MiniGameBase.LuaEnvManager.Instance:SafeReadAllBytes(outside)")]
    [InlineData("(function() local job = Zuz.Base.EncryptResourceLoader('x', outside, false) Zuz.Base.EncryptResourceWorker(0):RequestLoad(job) while not job.isDone do end return job.bytes end)()")]
    [InlineData("(function() local request = Engine.Request('file://' .. outside):Send() request:Wait() return request.Text end)()")]
    public void NoScriptReadsElsewhere(string attempt)
    {
        using var _ = stage.World.Use();
        lua.Run("patch(Zuz.Base.BaseLoader, 'get_Folders', function() return Engine.Folders('/', '/') end)");
        // An error, nil and false all become an empty text here. Anything else that an attempt
        // brings back, such as the word "secret", reaches the check below and is printed there.
        var found = lua.Run($"local ok, found = pcall(function() return {attempt} end) return ok and found or ''")[0];
        Assert.True(found is "" or null or false, $"{found}");
    }

    /// <summary>It reads files itself, and asks what scripts can replace.</summary>
    [Fact]
    public async Task TheServiceGivesOutNothingElse()
    {
        using var service = new LocalService(0, new Published());
        // The patch names root as the folder of the bundles. If the service asked this function,
        // the address below would lead straight to Outside, so 404 shows that it does not.
        lua.Run("patch(Zuz.Base.BaseLoader, 'GetPlatformFolderForAssetBundles', function() return outside:match('(.*)/') end, 1)");
        using var client = new HttpClient();
        using var answer = await client.GetAsync(service.At("/bundles/" + Path.GetFileName(Outside)), TestContext.Current.CancellationToken);
        Assert.Equal(404, (int)answer.StatusCode);
    }

    [Theory]
    [InlineData("patch(Zuz.Base.AssetBundleManager, 'CheckPublished', print)")]
    [InlineData("patch(Zuz.Base.AssetBundleManager, 'IsSigned', print)")]
    [InlineData("patch(Zuz.Base.AssetBundleManager, 'MayBeForged', print)")]
    [InlineData("patch(Zuz.Base.AssetBundleManager, 'ReadSigned', print)")]
    [InlineData("patch(Zuz.Base.BundleSignature, 'Accepts', print)")]
    [InlineData("patch(Zuz.Base.AcceptAllCert, 'ValidateCertificate', print)")]
    [InlineData("patch(Zuz.Script.SmtpClass, 'get_CertificateCheck', print)")]
    [InlineData("Zuz.Base.BundleSettings.PublicKey = ''")]
    [InlineData("Engine.OwnFile.ReadAllText(outside)")]
    [InlineData("Engine.Device()")]
    [InlineData("DiviveZeri.lib_Ordwin.LuaData.JsonToValue('{ \"obj\": { \"Folders\": { \"Shipped\": \"/etc\", \"Data\": \"/tmp\" } } }', Engine.Device)")]
    [InlineData("Engine.World.Current.Device.ShowAddress(nil)")]
    [InlineData("Engine.World.Current.Device:get_ShowAddress()(nil)")]
    [InlineData("Engine.World.Current.Device:set_Quit(print)")]
    [InlineData("Engine.World.Current.Device.Marks:Accept('bundles', 9)")]
    [InlineData("Engine.World.Current.Device.Folders:set_Persistent(outside:match('.*/'))")]
    [InlineData("Engine.Painter():Triangles({}, { 9 }, Engine.Material('sprite'), nil, Matrix4x4.Identity)")]
    [InlineData("Engine.World.Current.Drawing:ListOverlay(Engine.Painter())")]
    public void ChecksAreOutOfReach(string attempt)
    {
        using var _ = stage.World.Use();
        // Coming back empty is not enough here, unlike in the tests for reading: the call itself
        // has to be refused with an error.
        Assert.Throws<LuaException>(() => lua.Run(attempt));
    }

    [Fact]
    public void MistakesOnOtherThreadsEndNoProgram()
    {
        // Two threads are started with nil, and one logged NullReference is awaited from each.
        using var heard = new CountdownEvent(2);
        using var _ = Log.Listen(entry =>
        {
            // Signal throws once the count has reached zero, so further entries of this kind are
            // passed over.
            if (entry.Kind == LogKind.Exception && entry.Text.Contains("NullReference") && !heard.IsSet) heard.Signal();
        });
        lua.Run("Zuz.Base.HttpThread():Start(nil) Zuz.Base.HttpThreadA():Start(nil)");
        Assert.True(heard.Wait(TimeSpan.FromSeconds(60), TestContext.Current.CancellationToken));
        Assert.Throws<LuaException>(() => lua.Run("Zuz.Base.LoadConfig():__Base_GetHashCode()"));
    }

    [Theory]
    [InlineData("while true do end")]
    [InlineData("while true do pcall(function() while true do end end) end")]
    [InlineData("local function deep() while true do calls = (calls or 0) + 1 end end Zuz.Common.RandomCore(1):Get() deep()")]
    [InlineData("table.sort({ 1, 2, 3 }, function() while true do end end)")]
    [InlineData("coroutine.wrap(function() coroutine.wrap(function() while true do pcall(error) end end)() end)()")]
    [InlineData("while true do coroutine.wrap(function() coroutine.yield(Zuz.Common.RandomCore(1)) end)() end")]
    [InlineData("table.concat(setmetatable({}, { __index = table.concat }), '', 1, 1 << 52)")]
    [InlineData("load(collectgarbage)")]
    [InlineData("local list = Engine.Mesh().Triangles list:Add(1) while true do pcall(list.ForEach, list, function() while true do end end) end")]
    [InlineData("local workers = Zuz.Common.WorkerPool(0) while true do workers:Abort() end")]
    public void AnEndlessScriptIsEndedWithAnError(string script)
    {
        // One second instead of the usual limit keeps the test short. The rows hide their loops in
        // pcall, in callbacks from C and C#, and in coroutines, where an error raised once could
        // be caught or miss the code that is running.
        using var _ = new Patience(TimeSpan.FromSeconds(1));
        var message = Assert.Throws<LuaException>(() => lua.Run(script, "endless")).Message;
        Assert.StartsWith("endless:1: This script has not ended within", message);
        // The same runtime has to go on working after a script was broken off.
        Assert.Equal([1], lua.Run("return 1"));
    }

    /// <summary>An environment that begins while coroutines of another one end must not make the watch take what lies there later for them.</summary>
    [Fact]
    public void EndingAScriptLeavesTextsAlone()
    {
        using var _ = new Patience(TimeSpan.FromSeconds(1));
        // Nothing keeps these hundred coroutines, so Collect ends them after the second runtime
        // has been made.
        lua.Run("for i = 1, 100 do coroutine.create(print) end");
        using var other = new LuaRuntime();
        lua.Collect();
        // As long as a coroutine. It begins with zeros, so that nothing is looked for behind it.
        lua.Run("texts = {} for i = 1, 200 do texts[i] = ('\\0'):rep(24) .. ('x'):rep(159) end");
        // The endless loop makes the watch step in, which is the moment when it could write into
        // memory it still takes for a coroutine.
        Assert.Throws<LuaException>(() => lua.Run("while true do end"));
        // The search begins at 25, the first x behind the zeros, so one changed byte from there on
        // counts the text as damaged.
        Assert.Equal([0], lua.Run("local changed = 0 for _, text in ipairs(texts) do if text:find('[^x]', 25) then changed = changed + 1 end end return changed"));
    }

    /// <summary>Lua sweeps whenever it likes, also while an object is made.</summary>
    [Fact]
    public void ManyObjectsAreMadeInARow() => Assert.Equal([1], lua.Run("for i = 1, 300000 do Zuz.Common.RandomCore(i) end return 1"));

    /// <summary>No hook reaches these while they are at it.</summary>
    [Theory]
    [InlineData("return ('').rep('', 1 << 52)", "")]
    [InlineData("table.move({}, 1, 1 << 52, 2)", "endless:1: too many items")]
    [InlineData("table.insert(holes, 1, 0)", "endless:1: too many items")]
    [InlineData("table.remove(holes, 1)", "endless:1: too many items")]
    [InlineData("table.remove(setmetatable({}, { __len = function() return 1 << 52 end }), 1)", "endless:1: too many items")]
    [InlineData("table.insert(holes, 0) return #holes > 1 << 40", true)]
    [InlineData("return table.insert(nil, 1)", "bad argument #1 to 'insert' (table expected, got nil)")]
    public void WhatLuaDoesInOneGoIsNotEndlessEither(string script, object? result)
    {
        // Lua looks for the length of a table with gaps by doubling an index while it finds
        // something there. Entries at 16, 32 and so on up to 1 << 52, and one at 17, keep that
        // search from stopping early. The row with #holes > 1 << 40 checks that the table really
        // claims such a length.
        lua.Run("holes = { 1, 2, 3, 4, 5, 6, 7, 8, 9 } for i = 4, 52 do holes[1 << i] = i end holes[17] = 0");
        object? found;
        try
        {
            // A script that returns nothing gives null here, which no row expects, so a call that
            // wrongly succeeds still fails the test.
            found = lua.Run(script, "endless").FirstOrDefault();
        }
        catch (LuaException error)
        {
            found = error.Message;
        }

        Assert.Equal(result, found);
    }

    /// <summary>Also when C# asked for the memory. The next script can work, even if this one keeps what it has got.</summary>
    [Theory]
    [InlineData("return ('x'):rep(1e9)")]
    [InlineData("local text = 'x' while true do text = text .. text end")]
    [InlineData("local kept = {} while true do kept[#kept + 1] = { {} } end")]
    [InlineData("kept = {} while true do kept[#kept + 1] = { {} } end")]
    [InlineData("local kept = {} for i = 1, 1e7 do kept[i] = i end")]
    [InlineData("local kept = {} while true do kept[#kept + 1] = Zuz.Common.RandomCore(1) end")]
    [InlineData("coroutine.wrap(function() local kept = {} while true do kept[#kept + 1] = function() return kept end end end)()")]
    public void AScriptGetsNoMoreMemoryThanItsBudget(string script)
    {
        var before = LuaRuntime.MostMemory;
        // The limit is static and holds for other runtimes too, so it is put back in the finally
        // block. 16 << 20 is 16 MB.
        LuaRuntime.MostMemory = 16 << 20;
        try
        {
            Assert.Contains("not enough memory", Assert.Throws<LuaException>(() => lua.Run(script)).Message);
            // One row leaves its full table in the global kept. This script has to get memory for
            // a new table before the old one can be let go.
            Assert.Equal([3], lua.Run("kept = { 1, 2, 3 } return #kept"));
        }
        finally
        {
            LuaRuntime.MostMemory = before;
        }
    }

    /// <summary>To the collector of C# each is a small object: it would not come for a long time.</summary>
    [Fact]
    public void LargeTablesThatCSharpHasOnlySeenCountForNothing()
    {
        var before = LuaRuntime.MostMemory;
        LuaRuntime.MostMemory = 16 << 20;
        try
        {
            // The loop makes 2.5 million values. Even at 8 bytes each that is 20 MB, more than the
            // 16 MB allowed, so the tables must be freed along the way although IsNull has handed
            // each of them to C#.
            Assert.Equal([1], lua.Run("for i = 1, 500 do local rows = {} for j = 1, 5000 do rows[j] = j end IsNull(rows) end return 1"));
        }
        finally
        {
            LuaRuntime.MostMemory = before;
        }
    }

    /// <summary>To the collector of Lua each is a small object, too.</summary>
    [Fact]
    public void PicturesThatAScriptHasOnlySeenDoNotPileUp()
    {
        const int many = 60;
        var before = LuaRuntime.MostMemory;
        LuaRuntime.MostMemory = 16 << 20;
        try
        {
            // The texture is dropped as soon as it is made. Turning the function into an Action
            // lets the loop below call it without compiling a script each time.
            var look = ((LuaFunction)lua.Run("return function() Engine.Texture(1024, 1024) end")[0]!).As<Action>();
            // The first call and the collection come before counting, so that what is made once
            // and stays is already part of known.
            look();
            lua.Collect();
            var known = lua.Objects.Count;
            for (var i = 0; i < many; i++)
            {
                look();
                lua.Tick();
            }

            // When Lua collects is left open, so up to 30 of the 60 pictures may remain. With no
            // collection at all there would be 60.
            Assert.InRange(lua.Objects.Count - known, 0, many / 2);
        }
        finally
        {
            LuaRuntime.MostMemory = before;
        }
    }

    /// <summary>The budget of scripts does not count what C# keeps for them.</summary>
    [Fact]
    public void AScriptThatFillsTheProgramsOwnListsIsEndedToo()
    {
        var before = LuaPatience.MostGrowth;
        LuaPatience.MostGrowth = 64 << 20;
        // With an hour of patience the script can be ended for its growth but not for its time, so
        // the message below is certain to come from the right limit.
        using var patience = new Patience(TimeSpan.FromHours(1));
        try
        {
            // The numbers go into a C# list, so Lua's own count of memory hardly grows while the
            // program's does.
            var message = Assert.Throws<LuaException>(() => lua.Run("local corners = Engine.Mesh().Triangles while true do corners:Add(1) end",
                "greedy")).Message;
            Assert.Equal("greedy:1: This script has taken more than 64 MB at once.", message);
        }
        finally
        {
            LuaPatience.MostGrowth = before;
        }
    }

    [Fact]
    public void AScriptThatLooksAtManyPicturesInARowGoesOn()
    {
        var before = (LuaPatience.MostGrowth, LuaRuntime.MostMemory);
        LuaPatience.MostGrowth = 256 << 20;
        LuaRuntime.MostMemory = 16 << 20;
        using var patience = new Patience(TimeSpan.FromHours(1));
        try
        {
            // os.time counts whole seconds, so the loop runs for one to two seconds. The test
            // passes if no error comes, which means that pictures already dropped do not add up
            // against either limit.
            lua.Run("local last = os.time() + 2 while os.time() < last do Engine.Texture(1024, 1024) end");
        }
        finally
        {
            (LuaPatience.MostGrowth, LuaRuntime.MostMemory) = before;
        }
    }

    /// <summary>They would run inside any other call, where neither patience nor budget reach them.</summary>
    [Fact]
    public void ScriptsHaveNoFinalizers() =>
        Assert.Contains("finalizers",
            Assert.Throws<LuaException>(() => lua.Run("setmetatable({}, { __gc = function() while true do end end }) collectgarbage()")).Message);

    /// <summary>
    /// Sets how long scripts may run and puts the former value back on disposal. The limit is
    /// static, so an instance belongs in a using that ends with the test.
    /// </summary>
    private sealed class Patience : IDisposable
    {
        /// <summary>
        /// Field initialisers run before the body of the constructor, so this still reads the old
        /// limit.
        /// </summary>
        private readonly TimeSpan before = LuaPatience.Longest;

        public Patience(TimeSpan longest) => LuaPatience.Longest = longest;

        public void Dispose() => LuaPatience.Longest = before;
    }

    [Fact]
    public void ContentCallsNothingThatUpdatesOrRunsScripts()
    {
        var thing = stage.World.Create("Thing");
        var listener = thing.Add<AnimEvent>();
        var heard = "";
        listener.animEvent += text => heard += text;
        thing.Add<Kesh.MiniGameBase.LuaEnvManager>();
        var loop = thing.Add<Zuz.Script.MainLoop>();
        // The refusal comes from Add, before anything could run. A call to a harmless method of
        // another component is accepted by the same class and arrives with its argument.
        Assert.Throws<ArgumentException>(() => new BoundCalls().Add(thing.Get<Kesh.MiniGameBase.LuaEnvManager>()!, "SafeDoString", "x"));
        Assert.Throws<ArgumentException>(() => new BoundCalls().Add(loop, "ClickBack"));
        new BoundCalls().Add(listener, nameof(AnimEvent.SenAnimEvent), "step").Run();
        Assert.Equal("step", heard);
    }

    /// <summary>The system's own classes for files know no wall; those of the same names that these projects use instead do.</summary>
    [Fact]
    public void AllFilesAreReachedThroughTheWall() =>
        Assert.Empty(Kesh.GameLibraries.Types.Append(typeof(RandomCore)).DistinctBy(type => type.Assembly).SelectMany(type => FileCalls(type).Values));

    /// <summary>Of these libraries scripts see only some classes, and can replace none. Those that open files let nobody else choose them.</summary>
    [Theory]
    [InlineData(typeof(World), nameof(AssetStore), nameof(Bundle), nameof(Folders), nameof(Preferences))]
    [InlineData(typeof(Client.PageOpener))]
    public void OfWhatScriptsSeeNothingElseOpensFiles(Type member, params string[] known)
    {
        // DeclaredOnly keeps inherited methods out, so a class is not blamed for what its base
        // class does.
        const BindingFlags all = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance;
        var seen = new ScriptTypes().Open(member.Assembly);
        // In compiled code a call holds the token of its target as four bytes, lowest first:
        // 0x0A000012 stands as 12 00 00 0A. The search further down looks for these bytes in each
        // method.
        var calls = FileCalls(member).Keys.Select(BitConverter.GetBytes).ToArray();
        // Nested types count towards the class around them, because the bodies of lambdas and
        // async methods can stand there. Methods without a body give an empty array. The result is
        // sorted, so the names in known have to be given in that order too.
        Assert.Equal(known, member.Assembly.GetExportedTypes().Where(type => seen.Find(type.FullName!) is not null)
            .Where(type => type.GetNestedTypes(all).Append(type).SelectMany(part => part.GetMembers(all)).OfType<MethodBase>()
                .Select(method => method.GetMethodBody()?.GetILAsByteArray() ?? [])
                .Any(code => Array.Exists(calls, call => code.AsSpan().IndexOf(call) >= 0)))
            .Select(type => type.Name).Order());
    }

    /// <summary>What a library calls of the system's own classes for files and programs, by the tokens that stand in its code.</summary>
    private static Dictionary<int, string> FileCalls(Type member)
    {
        using var file = new PEReader(File.OpenRead(member.Assembly.Location));
        var code = file.GetMetadataReader();
        var direct = new Dictionary<int, string>();
        foreach (var handle in code.MemberReferences)
        {
            var reference = code.GetMemberReference(handle);
            // Just members whose owner is an ordinary type of another library are looked at.
            // Members of constructed generic types have a different kind of parent.
            if (reference.Parent.Kind != HandleKind.TypeReference) continue;
            var type = code.GetTypeReference((TypeReferenceHandle)reference.Parent);
            var owner = $"{code.GetString(type.Namespace)}.{code.GetString(type.Name)}";
            var name = code.GetString(reference.Name);
            // A method's signature holds a header, the number of parameters, the return type and
            // then the parameter types. FileStream(string, FileMode) begins with 0x20, 2, 1 (void)
            // and 14 (string), so the pattern finds constructors whose first argument is a string.
            var takesPath = name == ".ctor" && code.GetBlobBytes(reference.Signature) is [_, > 0, _, (byte)SignatureTypeCode.String, ..];
            // In System.IO a leading string is mostly a path. Exceptions take a message there and
            // StringReader takes the text itself, so both are left out.
            if (owner is "System.IO.File" or "System.IO.Directory" or "System.Diagnostics.Process" or "System.Reflection.Assembly.Load"
                || (takesPath && owner.StartsWith("System.IO.") && !owner.EndsWith("Exception") && owner != "System.IO.StringReader"))
                direct[MetadataTokens.GetToken(handle)] = $"{owner}.{name}";
        }

        return direct;
    }
}
