/*
 * Checks how the main loop, the Lua environment and the object manager drive scripts: frame
 * phases, the back key, pause handlers, timers, disposal, and the keys for bundles and
 * configuration. A test puts Lua functions or objects into the runtime, moves time on by frames of
 * the stage or by calling the object manager's Update, and reads Lua globals back to see what was
 * called. The runtime comes from a static holder that the constructor restarts, so it has to be
 * fetched after that. A static setting that a test changes is put back by the same test.
 */
using System.Text;
using Engine.Lua;
using Zuz.Base;
using Zuz.Common;
using Zuz.Script;
using Aes = Zuz.Common.Aes;

namespace Tests.Scripts;

[Collection("client")]
public sealed class MainLoopTests : IDisposable
{
    private readonly Stage stage = new();
    private readonly LuaRuntime lua;
    private readonly MainLoop loop;
    private readonly LuaManager manager;

    public MainLoopTests()
    {
        // Others may have left scripts of theirs in the one before.
        LuaEnvironment.Restart();
        // LuaEnv is static, so reading it before the restart would give the runtime of an earlier
        // test.
        lua = LuaEnvironment.LuaEnv!;
        loop = stage.World.Create<MainLoop>("MainLoop");
        manager = stage.World.Create<LuaManager>("LuaManager");
        stage.World.Create<LuaEnvironment>("LuaEnvironment");
    }

    public void Dispose() => stage.Dispose();

    private void Start(string init)
    {
        // One nil is enough, as Lua fills the remaining names of a multiple assignment with nil.
        // The entry in package.loaded must go too, because require runs a module only while it has
        // none.
        lua.Run("package.loaded.init, Update, FixedUpdate, LateUpdate, ClickBackBtn = nil");
        manager.m_ScriptTextBytes!["init"] = Encoding.UTF8.GetBytes(init);
        using (stage.World.Use()) manager.StartScripts();
    }

    [Fact]
    public void TheScriptsGetEveryPhaseWithScaledTime()
    {
        stage.World.Clock.Scale = 0.5f;
        Start("""
            time, fixed, late = 0, 0, 0
            function Update(delta) time = time + delta end
            function FixedUpdate(delta) fixed = fixed + delta end
            function LateUpdate() late = late + 1 end
            """);
        stage.Frames(60);
        // 60 frames make one second, which the scale halves to 0.5.
        Assert.Equal(0.5, lua.Get<double>("time"), 0.02);
        // This sum grows in fixed steps of 0.02, so the margin of 0.021 allows for one step more
        // or less.
        Assert.Equal(0.5, lua.Get<double>("fixed"), 0.021);
        // LateUpdate gets no time. It counts calls, and the scale must not change their number.
        Assert.Equal(60, lua.Get<int>("late"));
        Assert.Empty(manager.m_ScriptTextBytes!);
    }

    [Fact]
    public void TwoQuickBackKeysAreADoubleOne()
    {
        Start("presses = '' function ClickBackBtn(doubled) presses = presses .. tostring(doubled) .. ' ' end");
        // Two frames follow each press, so the gaps between presses are 12, 42 and 12 frames, or
        // about 0.2, 0.7 and 0.2 seconds. Only the short gaps make a double press.
        foreach (var pause in (int[])[5, 10, 40, 10])
        {
            stage.Frames(pause);
            stage.World.Input.KeyDown(Key.Back);
            stage.World.Input.KeyUp(Key.Back);
            stage.Frames(2);
        }

        Assert.Equal("false true false true ", lua.Get<string>("presses"));
    }

    [Fact]
    public void AHandlerIsRemovedAsOftenAsItWasAdded()
    {
        lua.Run("""
            heard = 0
            function pause(paused) heard = heard + (paused and 1 or 10) end
            Zuz.Script.MainLoop.RegisterApplicationPauseHandler(pause)
            Zuz.Script.MainLoop.RegisterApplicationPauseHandler(pause)
            Zuz.Script.MainLoop.UnRegisterApplicationPauseHandler(pause)
            """);
        // One of the two registrations is left, so this adds 1 once. It would add 2 if removing
        // did nothing, and 0 if it took both.
        stage.World.Device.RaisePaused(true);
        lua.Run("Zuz.Script.MainLoop.UnRegisterApplicationPauseHandler(pause)");
        // With the second registration gone nothing is added. A handler still left would add 10.
        stage.World.Device.RaisePaused(false);
        Assert.Equal(1, lua.Get<int>("heard"));
    }

    [Fact]
    public void AScriptThatFailsWhenTheProgramRestsKeepsNobodyElseFromHearing()
    {
        // ipairs keeps the order, so the failing handler is registered ahead of the one that must
        // still be reached. Both are globals so that the later script can remove the very same
        // functions.
        lua.Run("""
            function fail() error 'on purpose' end
            function rest() isResting = true end
            for _, handler in ipairs { fail, rest } do Zuz.Script.MainLoop.RegisterApplicationPauseHandler(handler) end
            """);
        var isResting = false;
        stage.World.Device.Paused += isAway => isResting = isAway;
        stage.World.Device.RaisePaused(true);
        lua.Run("for _, handler in ipairs { fail, rest } do Zuz.Script.MainLoop.UnRegisterApplicationPauseHandler(handler) end");
        Assert.Equal((true, true), (isResting, lua.Get<bool>("isResting")));
    }

    [Fact]
    public void BundlesAreDecipheredWithAVectorFromTheirName()
    {
        // The hash is 32 hexadecimal characters long, and its middle 16, from 8 up to but not
        // including 24, are the vector. A bundle deciphered under another name would therefore get
        // a different one.
        var secret = Aes.Encryptor([1, 2, 3], MainLoop.AssetBundleEncryptKey, AlgorithmUtils.HashUtf8MD5("toys/car")[8..24]);
        Assert.Equal([1, 2, 3], loop.Decryptor(secret, "toys/car"));
    }

    [Fact]
    public void ScriptsMayGiveTheConfigurationAnotherKey()
    {
        var old = AssetBundleManager.UpdateConfigEncryptKey;
        var key = AlgorithmUtils.HashUtf8MD5("new");
        // The configuration is UTF-16 text, hence Encoding.Unicode. Its vector is cut from the
        // hash of the file name, as for bundles.
        var secret = Aes.Encryptor(Encoding.Unicode.GetBytes("{}"), key, AlgorithmUtils.HashUtf8MD5("update.json")[8..24]);
        try
        {
            lua.Run($"Zuz.Base.AssetBundleManager.UpdateConfigEncryptKey = '{key}'");
            Assert.Equal("{}", AssetsUpdator.Decryptor(secret, "update.json"));
        }
        finally
        {
            // The key is static and would stay changed for later tests, even when the assertion
            // fails.
            AssetBundleManager.UpdateConfigEncryptKey = old;
        }
    }

    [Fact]
    public void TimersGoByTheClockOfTheirObject()
    {
        lua.Run("""
            fired = ''
            object = Zuz.Script.BaseObject()
            first = object:AddTimer(0.5, function(elapsed) fired = fired .. string.format('a%.1f ', elapsed) return 0 end)
            object:AddTimer(0.5, function(elapsed) fired = fired .. 'b ' return -1 end)
            object:AddTimer(0.5, function(elapsed) fired = fired .. 'c ' end)
            """);
        // At 0.3 nothing is due, and at 0.6 all three timers fire in the order they were added.
        // The first returns 0 and so fires again in the next update with 0.3 elapsed; -1 or no
        // result at all ends a timer.
        for (var i = 0; i < 3; i++) loop.m_ObjectManager!.Update(0.3f);
        Assert.Equal("a0.6 b c a0.3 ", lua.Get<string>("fired"));
        lua.Run("object:RemoveTimer(first)");
        loop.m_ObjectManager!.Update(0.3f);
        loop.m_ObjectManager.Update(0.3f);
        Assert.Equal("a0.6 b c a0.3 ", lua.Get<string>("fired"));
        // Once its last timer is removed, the object no longer counts as running.
        Assert.Equal(0, ObjectManager.RunCount());
    }

    [Fact]
    public void TimersKeepTheirPaceForDays()
    {
        const int days = 6, frames = 601;
        lua.Run("object = Zuz.Script.BaseObject() object:StartFrameUpdate()");
        // Six days are 518400 seconds, where neighbouring floats lie 1/32 second apart. A frame of
        // about 1/60 added to such a float would be rounded up to 1/32, and timers would run
        // nearly twice as fast.
        loop.m_ObjectManager!.Update(days * 24 * 3600);
        lua.Run("fired = 0 object:AddTimer(1, function() fired = fired + 1 return 1 end)");
        for (var i = 0; i < frames; i++) loop.m_ObjectManager.Update(Stage.UsualFrame);
        // 601 frames are just over ten seconds. The tenth call may fall after the last frame, as a
        // timer can only fire on a frame and may lose a little each time.
        Assert.InRange(lua.Get<int>("fired"), 9, 10);
    }

    [Fact]
    public void ChangesDuringAPassCountFromTheNext()
    {
        lua.Run("""
            calls = ''
            local function say(text) return function() calls = calls .. text end end
            last, middle, new = Zuz.Script.BaseObject(), Zuz.Script.BaseObject(), Zuz.Script.BaseObject()
            last:SetUpdateTimer(say 'last ')
            middle:SetUpdateTimer(function()
              calls = calls .. 'middle '
              last:SetUpdateTimer(nil)
              middle:Dispose()
              new:SetUpdateTimer(say 'new ')
            end)
            """);
        for (var i = 0; i < 3; i++) loop.m_ObjectManager!.Update(0.1f);
        // The object registered later has its turn first, so middle runs before last and can still
        // silence it in the same pass. What middle registers waits for the second pass, which is
        // why new is heard twice in three passes.
        Assert.Equal("middle new new ", lua.Get<string>("calls"));
    }

    /// <summary>What is called first fails in each frame: the scripts' own function, then an object and one of its timers.</summary>
    [Fact]
    public void WhoFailsKeepsNobodyFromHisTurn()
    {
        using var errors = new LogProbe("fails");
        Start("""
            calls = { Update = 0, FixedUpdate = 0, LateUpdate = 0, timer = 0, own = 0 }
            local function fail() error 'It fails.' end
            local function count(what) return function() calls[what] = calls[what] + 1 return 0 end end
            local behind, first = Zuz.Script.BaseObject(), Zuz.Script.BaseObject()
            for phase, set in pairs { Update = 'SetUpdateTimer', FixedUpdate = 'SetFixedUpdateTimer', LateUpdate = 'SetLateUpdateTimer' } do
              _G[phase] = fail
              behind[set](behind, count(phase))
              first[set](first, fail)
            end
            behind:AddTimer(0, fail)
            behind:AddTimer(0, count 'timer')
            first:AddTimer(0, count 'own')
            """);
        // In each phase first is registered after behind and so called before it, which puts the
        // failing function ahead of the counting one. The counting timers return 0 to be due again
        // in every frame.
        stage.Frames(60);
        lua.Run("counted = table.concat({ calls.Update, calls.LateUpdate, calls.timer, calls.own }, ' ')");
        Assert.Equal("60 60 60 60", lua.Get<string>("counted"));
        Assert.InRange(lua.Get<LuaTable>("calls")!.Get<int>("FixedUpdate"), 49, 51);
        // Update and LateUpdate fail twice a frame, once in the global function and once in first,
        // which makes 240. Some 50 fixed steps add about 100 more, so 300 is reached even before
        // counting the failing timer.
        Assert.True(errors.Entries.Count >= 60 * 5, $"{errors.Entries.Count} errors were told.");
    }

    [Fact]
    public void TheEndOfTheManagerDisposesEachObjectOnce()
    {
        var counted = new Counted();
        counted.StartFrameUpdate();
        // The object now takes part in two phases, so a manager that disposed phase by phase would
        // count it twice.
        counted.SetLateUpdateTimer((LuaFunction)lua.Run("return function() end")[0]!);
        loop.Object.DestroyNow();
        Assert.Equal(1, counted.Disposals);
        // Once disposed, an object takes no more timers and answers 0 instead of an id.
        Assert.Equal(0, counted.AddTimer(1, _ => 0));
        Assert.Null(ObjectManager.Instance);
    }

    private sealed class Counted : BaseObject
    {
        public int Disposals;

        public override void Dispose()
        {
            Disposals++;
            base.Dispose();
        }
    }

    [Fact]
    public void ASecondHolderOfTheEnvironmentLeaves()
    {
        var log = new LogProbe();
        using (log) stage.World.Create<LuaEnvironment>("Second");
        // The second component is still there right after its creation, so the removal gets a
        // frame to take effect.
        stage.Frames();
        // The message says that a LuaEnvironment component already exists, and names the node of
        // the first one, not "Second".
        Assert.Equal(["已经存在LuaEnvironment组件，节点名:LuaEnvironment"], log.Texts);
        Assert.Single(stage.World.FindAll<LuaEnvironment>());
        Assert.Same(lua, LuaEnvironment.LuaEnv);
    }
}
