/*
 * Checks how LuaEnvManager creates, replaces and gives up Lua environments, and how scripts drive
 * games and objects. The constructor takes the script table of a LuaManager and the manager that
 * belongs to the stage's world. Tests put scripts into that table by name, and Start then creates
 * an environment that runs the main one. What happened is mostly read back from Lua globals with
 * SafeDoString.
 */
using System.Text;
using Engine.Lua;
using Kesh.MiniGameBase;
using Zuz.Script;

namespace Tests.ScriptGames;

/// <summary>
/// The collection keeps these tests from running beside others of the same one, and it makes
/// TestPlan give the class a job of its own.
/// </summary>
[Collection("client")]
public sealed class EnvironmentTests : IDisposable
{
    private readonly Stage stage = new();
    private readonly Dictionary<string, byte[]> scripts;
    private readonly LuaEnvManager manager;

    public EnvironmentTests()
    {
        scripts = stage.World.Create<LuaManager>("LuaManager").m_ScriptTextBytes!;
        // Instance is looked up while the stage's world is the current one.
        using var _ = stage.World.Use();
        manager = LuaEnvManager.Instance!;
    }

    public void Dispose() => stage.Dispose();

    private void Start(string main)
    {
        // The script has to be in place first, because Create runs it. Null asks for an
        // environment that the manager owns.
        scripts[manager.commonMainScriptName] = Encoding.UTF8.GetBytes(main);
        manager.Create(null);
    }

    [Fact]
    public void AnEnvironmentOfItsOwnRunsTheMainScript()
    {
        Start("local step = require('step') count = (count or 0) + step");
        // "step" does not exist yet, so the main script failed before it could set the count.
        Assert.Null(manager.SafeDoString("return count")![0]);
        scripts["step"] = "return 2"u8.ToArray();
        manager.LoadCommonLua();
        manager.ReloadScript(manager.commonMainScriptName);
        // Pasted into Lua code, this name would end the string around it and run what follows. It
        // must count as a mere unknown name.
        manager.LoadScript("'] os.exit() --");
        // Two runs with a step of 2: 0 + 2, then 2 + 2.
        Assert.Equal([4], manager.SafeDoString("return count")!);
    }

    [Fact]
    public void AFailingScriptLeavesTheEnvironmentUsable()
    {
        Start("Game = {} function Game.Add(a, b) return (a or 1) + (b or 2) end");
        var log = new LogProbe();
        using (log) Assert.Null(manager.SafeDoString("error('broken')"));
        Assert.Contains(log.Texts, text => text.Contains("broken"));
        using var _ = stage.World.Use();
        // Missing arguments arrive as nil, so the defaults give 1 + 2.
        Assert.Equal([3], LuaCallHelp.Call("Game.Add")!);
        Assert.Equal([9], LuaCallHelp.Call("Game.Add", [4, 5])!);
        // Unlike SafeDoString, which logs and returns null, Call throws and names the function.
        Assert.Contains("'Game.Nothing'", Assert.Throws<LuaException>(() => LuaCallHelp.Call("Game.Nothing")).Message);
    }

    private sealed class Quick : Kesh.ScriptGame<Quick>
    {
        protected override string Script => "quick";
    }

    /// <summary>Some levels are over before they have begun, and players give up while they pause.</summary>
    [Theory]
    [InlineData("game:Success()", "Finish True 51")]
    [InlineData("game:Pause() game:Fail()", "Finish False 51")]
    public void AScriptMayEndItsGameAtAnyTime(string start, string heard)
    {
        scripts["quick"] = Encoding.UTF8.GetBytes($"return {{ Start = function(_, _, _, game) {start} end }}");
        using var host = new Games.TestHost(Quick.Instance);
        host.Open();
        host.Deliver(_ => new SceneObject("Level"));
        host.Stage.Frames();
        // The one entry also shows that the end is told only once.
        Assert.Equal([heard], host.Heard);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ARestartSwapsOnlyTheEnvironment(bool byScript)
    {
        Start("");
        var before = manager.GetLuaEnv()!;
        // Here the environment asks for its own replacement while its code is still running. The
        // frames below give the swap time to happen.
        if (byScript) manager.SafeDoString("Kesh.MiniGameBase.LuaEnvManager.Instance:Restart()");
        else manager.Restart();
        stage.Frames(2);
        Assert.False(manager.IsDestroyed);
        Assert.NotSame(before, manager.GetLuaEnv());
        Assert.Throws<ObjectDisposedException>(() => before.Run("return 1"));
        Assert.Equal([1], manager.SafeDoString("return 1")!);
    }

    [Fact]
    public void AnEnvironmentThatAGameIsGivenBackLivesOn()
    {
        Start("");
        // Create disposes an environment of its own when another takes its place, so it must
        // notice that this is the same one.
        manager.Create(manager.GetLuaEnv());
        Assert.Equal([1], manager.SafeDoString("return 1")!);
    }

    [Fact]
    public void ABorrowedEnvironmentOutlivesTheGame()
    {
        using var client = new LuaRuntime(LuaEnvironment.Types);
        Start("");
        var own = manager.GetLuaEnv()!;
        manager.Create(client);
        Assert.Throws<ObjectDisposedException>(() => own.Run("return 1"));
        manager.InitLuaEnv();
        manager.Restart();
        Assert.Same(client, manager.GetLuaEnv());
        // The test owns the client, so neither a restart nor the end of the stage may close it.
        // The stage is disposed again after the test and has to bear that.
        stage.Dispose();
        Assert.Equal([1], client.Run("return 1"));
    }

    [Fact]
    public void ATableLivesOnAnObject()
    {
        var place = stage.World.Create("Place", null);
        var child = stage.World.Create("Child", place.Transform);
        // Each handler notes its name first; OnDisable and OnDestroy then fail, which must not
        // keep later ones from being called.
        Start("""
            heard = ''
            local thing = {}
            for _, name in ipairs { 'OnEnable', 'OnDisable', 'Update', 'FixedUpdate', 'LateUpdate', 'OnDestroy' } do
              thing[name] = function(self)
                heard = heard .. name .. ' '
                if name:sub(1, 3) == 'OnD' then error('never mind') end
              end
            end
            function bind(place) Kesh.MiniGameBase.GameObjectComs.AddOrGetLuaContainer(place):BindLuaGameObject(thing) end
            """);
        using (stage.World.Use()) LuaCallHelp.Call("bind", [place]);
        stage.Frames(2);
        place.SetActive(false);
        place.SetActive(true);
        Assert.Same(GameObjectComs.GetLuaContainer(place), GameObjectComs.AddOrGetLuaContainer(place));
        Assert.Same(GameObjectComs.GetLuaContainer(place), GameObjectComs.RegisterCom(place, typeof(LuaContainer)));
        Assert.Null(GameObjectComs.AddCom(place, typeof(LuaContainer), "Nobody"));
        Assert.Same(child, GameObjectComs.AddCom(place, typeof(LuaContainer), "Child")!.Object);
        var container = GameObjectComs.GetLuaContainer(place)!;
        place.DestroyNow();
        Assert.Null(container.luaGameObject);
        // The first frame brings no FixedUpdate, the second does. Switching off and on adds
        // OnDisable and OnEnable, and destroying adds OnDisable and OnDestroy. Binding to an
        // object that is already active calls no OnEnable.
        Assert.Equal(["Update LateUpdate FixedUpdate Update LateUpdate OnDisable OnEnable OnDisable OnDestroy "], manager.SafeDoString("return heard")!);
    }
}
