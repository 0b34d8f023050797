/*
 * Tests the Lua function patch, which puts a script function in the place of a C# member, and the
 * slots in the compiled classes that make this possible. Calling patch with a class, a member name
 * and a function replaces the member; leaving the function out brings the C# code back. A
 * replacement also holds for calls from C# and on other threads, so each test has to remove its
 * own, by a second patch or with the end of its runtime. Further tests cover the build step that
 * prepares an assembly, its debug information, and which classes have slots.
 */
using System.Diagnostics;
using Engine.Lua;
using Zuz.Common;
using Zuz.Script;

namespace Tests.Scripts;

[Collection("client")]
public sealed class PatchTests : IDisposable
{
    /// <summary>
    /// Only the two assemblies opened here are visible to scripts, and a patch can name only
    /// classes from them.
    /// </summary>
    private readonly LuaRuntime lua = new(new ScriptTypes().Open(typeof(RandomCore).Assembly).Open(typeof(World).Assembly));

    public void Dispose() => lua.Dispose();

    /// <summary>
    /// Each case gives the patch, an expression to evaluate with and without it, both results, and
    /// the arguments that clear the slot. For a constructor the function runs after the C# code: x
    /// is already 7, so y becomes 7 + 7 = 14. The overload index counts from 0, and nil stands
    /// before it when clearing. There only the whole-number call is replaced, which gives 99 + 0.5.
    /// An out argument is handed back as a further result.
    /// </summary>
    [Theory]
    [InlineData("static", "patch(Zuz.Common.AlgorithmUtils, 'HashUtf8MD5', function(text) return text .. '!' end)",
        "Zuz.Common.AlgorithmUtils.HashUtf8MD5('a')", "a!", "0cc175b9c0f1b6a831c399e269772661", "Zuz.Common.AlgorithmUtils, 'HashUtf8MD5'")]
    [InlineData("instance", "patch(Zuz.Common.RandomCore, 'GetSeed', function(self) return self.x + 1 end)",
        "Zuz.Common.RandomCore(7):GetSeed()", 8, 7, "Zuz.Common.RandomCore, 'GetSeed'")]
    [InlineData("constructor", "patch(Zuz.Common.RandomCore, 'ctor', function(self, seed) self.y = self.x + seed end)",
        "Zuz.Common.RandomCore(7).y", 14, 4097098180L, "Zuz.Common.RandomCore, 'ctor'")]
    [InlineData("second overload", "patch(Zuz.Common.Random, 'RangedRandom', function() return 99 end, 1)",
        "Zuz.Common.Random.RangedRandom(Zuz.Common.RandomCore(0), 3, 3) + Zuz.Common.Random.RangedRandom(Zuz.Common.RandomCore(0), 0.5, 0.5)", 99.5, 3.5,
        "Zuz.Common.Random, 'RangedRandom', nil, 1")]
    [InlineData("out argument", "patch(Zuz.Common.FileEd, 'ReadAllBytes', function(path) return path, 5 end)",
        "select(2, Zuz.Common.FileEd.ReadAllBytes(''))", 5, 0, "Zuz.Common.FileEd, 'ReadAllBytes'")]
    [InlineData("property", "patch(Zuz.Base.LogHelpBase or LogHelpBase, 'get_Instance', function() return nil end)",
        "LogHelpBase.Instance == nil", true, false, "LogHelpBase, 'get_Instance'")]
    [InlineData("struct", "patch(Zuz.Base.LoadConfig, 'get_loadType', function(self) return 4 end)",
        "Zuz.Base.LoadConfig(nil, 3).loadType", 4, 3, "Zuz.Base.LoadConfig, 'get_loadType'")]
    public void AScriptReplacesAMember(string what, string patch, string expression, object patched, object unpatched, string slot)
    {
        using var stage = new Stage();
        using var _ = stage.World.Use();
        lua.Run(patch);
        // Evaluated while the patch is in place and compared only after its removal, so a wrong
        // result does not leave the member replaced.
        var during = lua.Run("return " + expression)[0];
        lua.Run($"patch({slot})");
        // The name of the case stands on both sides, so that a failure tells which one it was.
        Assert.Equal((what, patched, unpatched), (what, during, lua.Run("return " + expression)[0]));
    }

    /// <summary>That script waits for the end of the frame, in which the game wants assets, too.</summary>
    [Fact]
    public void AScriptMayMakeComponentsThatAreLoadedInTheBackground()
    {
        using var stage = new Stage();
        var store = stage.World.Assets;
        var map = StoredForm.Write(new SceneObject("Map", typeof(Zuz.UI.Zoomer)));
        using var bundle = Bundle.FromBytes(store, Bundle.Write([("map", map), ("sign", StoredForm.Write(new SceneObject("Sign")))]))!;
        var own = new LuaRuntime(LuaEnvironment.Types);
        // Even an empty function is enough here: making a Zoomer while the map is read must now
        // enter Lua, for which the reader needs the lock.
        own.Run("patch(Zuz.UI.Zoomer, 'ctor', function() end)");
        // Background threads do not keep the process alive if the two should block each other for
        // good.
        var reader = new Thread(() => store.Get<SceneObject>("map")) { IsBackground = true };
        var game = new Thread(() =>
        {
            // While this thread holds the Lua lock, the reader gets as far as the patched
            // constructor and waits. The 50 milliseconds give it time to get there.
            using var _ = LuaLock.KeepOthersOut();
            reader.Start();
            reader.Join(50);
            // This load must not wait for the reader's unfinished one. The reader waits for the
            // lock held here, so neither thread would ever go on.
            store.Get<SceneObject>("sign");
        }) { IsBackground = true };
        game.Start();
        // A deadlock shows as a Join that runs into its ten seconds and returns false.
        Assert.True(game.Join(10_000) && reader.Join(10_000));
        own.Dispose();
    }

    [Fact]
    public void APatchOfAnOverrideCallsTheBase()
    {
        using var stage = new Stage();
        // The name with __Base_ in front reaches the implementation of the parent class. Calling
        // self:OnUpdate() instead would lead back into the patch and never end.
        lua.Run("""
            patch(Zuz.Script.MainLoop, 'OnUpdate', function(self)
              frames = (frames or 0) + 1
              self:__Base_OnUpdate()
            end)
            """);
        stage.World.Create<MainLoop>("Loop");
        stage.Frames(3);
        lua.Run("patch(Zuz.Script.MainLoop, 'OnUpdate')");
        stage.Frames(3);
        // The three frames after the removal must not be counted, otherwise this would be 6.
        Assert.Equal(3, lua.Get<int>("frames"));
    }

    /// <summary>
    /// Both cutscenes inherit Signal from TappedCutscene. A patch on one of them must silence that
    /// one only, and a patch on the parent silences both. The two flags say whose signal is
    /// expected to stay away.
    /// </summary>
    [Theory]
    [InlineData("its own", "BattleCutsceneDialog", true, false)]
    [InlineData("its parent's", "TappedCutscene", true, true)]
    [InlineData("its sister's", "BattleCutsceneNarration", false, true)]
    public void APatchOfWhatAClassInheritsLeavesItsSistersAlone(string what, string patched, bool dialog, bool narration)
    {
        using var stage = new Stage();
        var cutscenes = stage.World.Create("Film");
        lua.Set("dialog", cutscenes.Add<Zuz.Battle.BattleCutsceneDialog>());
        lua.Set("narration", cutscenes.Add<Zuz.Battle.BattleCutsceneNarration>());
        lua.Run($"patch(Zuz.Battle.{patched}, 'Signal', function() end)");
        // A tap reaches it from inside of the parent.
        var untouched = lua.Run("""
            dialog:OnClick(Vector2(1, 1))
            narration:OnClick(Vector2(1, 1))
            return not dialog.signaled, not narration.signaled
            """);
        lua.Run($"patch(Zuz.Battle.{patched}, 'Signal')");
        Assert.Equal((what, dialog, narration), (what, untouched[0], untouched[1]));
    }

    [Fact]
    public void WhoEndsTakesOnlyHisOwnPatchesAlong()
    {
        const string patch = "patch(Zuz.Common.RandomCore, 'GetSeed', function() return 7 end)";
        var other = new LuaRuntime(lua.Types);
        other.Run(patch);
        // The later patch takes over the slot, which now belongs to this runtime although the
        // other one has patched it too.
        lua.Run(patch);
        other.Dispose();
        // If the end of the other runtime emptied the slot regardless of its owner, the seed 1
        // would come back here.
        Assert.Equal(7u, new RandomCore(1).GetSeed());
        Patches.Clear(lua);
        Assert.Equal(1u, new RandomCore(1).GetSeed());
    }

    [Fact]
    public void PatchesRunOnWorkerThreads()
    {
        // The function answers with the length of the array as text, so each result can be checked
        // against its input. Calls must enter Lua one at a time, or increments of the counter
        // would be lost.
        lua.Run("calls = 0 patch(Zuz.Common.AlgorithmUtils, 'HashMD5', function(bytes) calls = calls + 1 return #bytes .. '' end)");
        var pool = new WorkerPool(4);
        var results = new global::Common.SafeDictionary<int, string>();
        using var all = new CountdownEvent(100);
        for (var i = 0; i < 100; i++)
        {
            // The number is handed over as the state of the work item. A captured i would be
            // shared by all items and could have moved on before they run.
            pool.QueueUserWorkItem(number =>
            {
                results[(int)number!] = AlgorithmUtils.HashMD5(new byte[(int)number]);
                all.Signal();
            }, i);
        }

        // Each item stores its result before it signals, so all results are there once the wait
        // ends. The token ends the wait if an item never signals.
        all.Wait(TestContext.Current.CancellationToken);
        // Called by a script, the wait for the workers must let them finish their own calls.
        lua.Set("pool", pool);
        lua.Run("pool:Abort() patch(Zuz.Common.AlgorithmUtils, 'HashMD5')");
        Assert.Equal(100, lua.Get<int>("calls"));
        Assert.Equal("42", results[42]);
    }

    [Fact]
    public void TracesStillPointToTheSource()
    {
        // Preparing a class for patches changes its compiled code, and the debug information has
        // to follow. An empty array makes the method throw from a known source file.
        var error = Assert.Throws<IndexOutOfRangeException>(() => ResKey.CalContent([], 1, 1));
        var frame = new System.Diagnostics.StackTrace(error, true).GetFrame(0)!;
        Assert.EndsWith("ResKey.cs", frame.GetFileName());
        // Line numbers count from 1 and the array from 0, hence the subtraction. The line found
        // must be the one with the throw, so an offset of a single line is noticed.
        Assert.Contains("throw", File.ReadAllLines(frame.GetFileName()!)[frame.GetFileLineNumber() - 1]);
    }

    /// <summary>They are empty, so that nobody misses them but scripts.</summary>
    [Theory]
    [InlineData(typeof(Zuz.UI.CompassImage), "OnUpdate")]
    [InlineData(typeof(Zuz.Game.GameManager), "OnStart")]
    [InlineData(typeof(Zuz.Battle.ParticleBuff), "OnStart")]
    [InlineData(typeof(Zuz.Battle.UIActorNode), "OnStart")]
    [InlineData(typeof(Zuz.Render.OutlineTextMeshWrapper), "OnDestroy")]
    public void StepsThatAreThereForScriptsHaveSlotsOfTheirOwn(Type type, string member) =>
        Assert.StartsWith(type.FullName + "::", Patches.FindSlot(type, member)?.Name);

    /// <summary>A full disk leaves it so. All further builds took it for compiled, and failed.</summary>
    [Fact]
    public void HalfAnAssemblyDoesNotStayForTheNextBuild()
    {
        var folder = Directory.CreateTempSubdirectory();
        var half = Path.Combine(folder.FullName, "Half.dll");
        var references = Path.Combine(folder.FullName, "references");
        // The first 1000 bytes of a real assembly begin like a valid file but break off early.
        File.WriteAllBytes(half, File.ReadAllBytes(typeof(PatchTests).Assembly.Location)[..1000]);
        File.WriteAllText(references, "");
        var weaver = Path.Combine(AppContext.BaseDirectory, "../../PatchWeaver/release/PatchWeaver.dll");
        using var weaving = Process.Start(new ProcessStartInfo("dotnet", [weaver, half, references]) { RedirectStandardOutput = true })!;
        // The output is read to its end before waiting for the exit, as a process that fills the
        // pipe would otherwise never finish.
        Assert.Contains("error", weaving.StandardOutput.ReadToEnd());
        weaving.WaitForExit();
        // With the file gone, the next build has to compile it again.
        Assert.False(File.Exists(half));
        folder.Delete(true);
    }

    /// <summary>
    /// FindSlot answers null for a generic class and for World.Step. World is in an assembly opened
    /// to scripts above, so being visible to them does not mean that a member can be patched.
    /// </summary>
    [Theory]
    [InlineData(typeof(Zuz.Base.Singleton<object>), "get_Instance")]
    [InlineData(typeof(World), "Step")]
    public void SomeClassesHaveNoSlots(Type type, string member) => Assert.Null(Patches.FindSlot(type, member));
}
