/*
 * Drives scene objects whose behaviour comes from Lua and compares the words the scripts leave
 * behind. The constructor puts hear and take into the client's shared Lua runtime; scripts call
 * hear while the stage runs, and the Heard property fetches the words. Make builds an inactive
 * object, lets the test set its fields and only then activates it, so the flags are in place from
 * the start. As the runtime outlives a test, globals that would steer objects of other tests have
 * to be removed again. The last tests cover task trees and singletons.
 */
using Engine.Lua;
using Tests.Physics;
using Zuz.Script;

namespace Tests.Scripts;

/// <summary>Scene objects whose behaviour is a script.</summary>
[Collection("client")]
public sealed class BehaviourTests : IDisposable
{
    private readonly Stage stage = new();
    private readonly LuaRuntime lua = LuaEnvironment.LuaEnv!;

    public BehaviourTests() => lua.Run("""
        heard = {}
        function hear(what) heard[#heard + 1] = what end
        function take() local all = table.concat(heard, ' ') heard = {} return all end
        """);

    public void Dispose()
    {
        // Static behaviours find their functions by this global prefix, so leftovers would be
        // called for objects of later tests. Lua allows clearing existing fields while pairs walks
        // the table.
        lua.Run("for name in pairs(_G) do if type(name) == 'string' and name:find '^Kesh_Perfect_Base_' then _G[name] = nil end end");
        stage.Dispose();
    }

    /// <summary>
    /// Reading has an effect: take hands the words over and starts a new list, so a second read in
    /// a row gives an empty text.
    /// </summary>
    private string Heard => (string)lua.Run("return take()")[0]!;

    private GameLuaBehaviour Make(Action<GameLuaBehaviour>? prepare = null)
    {
        var made = stage.World.Create("Toy");
        made.SetActive(false);
        var behaviour = made.Add<GameLuaBehaviour>();
        behaviour.isStaticType = false;
        behaviour.isLuaHaveLifeCycle = true;
        prepare?.Invoke(behaviour);
        made.SetActive(true);
        return behaviour;
    }

    private LuaTable Table(string fields) => (LuaTable)lua.Run($"return {{ {fields} }}")[0]!;

    [Fact]
    public void ABoundTableHearsWhatHappensToItsObject()
    {
        var behaviour = Make(made =>
        {
            made.isUpdate = true;
            made.isFixedUpdate = true;
            made.isLateUpdate = true;
        });
        behaviour.BindLuaTable(Table("""
            name = 'table',
            OnEnable = function(self, part) hear('on ' .. self.name .. ' ' .. part.Name) end, OnDisable = function() hear 'off' end,
            Start = function() hear 'start' end, OnDestroy = function() hear 'end' end,
            Update = function(self) hear('update ' .. self.name) end, FixedUpdate = function() hear 'step' end, LateUpdate = function() hear 'late' end,
            """));
        stage.Frames();
        // The first frame has no whole step yet.
        Assert.Equal("on table Toy start update table late", Heard.Replace("step ", ""));
        // The functions taken from the first table stay in use and just self changes: the old
        // Update reads the new name and gives 'update other', while 'again' is not heard.
        behaviour.BindLuaTable(Table("name = 'other', OnEnable = function() hear 'again' end, Update = function() hear 'other' end"));
        stage.Frames();
        Assert.Equal("update other late", Heard.Replace("step ", ""));
        // A value that is not a table unbinds: neither the frames nor the destruction reach a
        // script afterwards.
        behaviour.BindLuaTable("no table");
        stage.Frames();
        behaviour.Object.DestroyNow();
        Assert.Equal("", Heard);
    }

    [Fact]
    public void GlobalFunctionsServeAllObjects()
    {
        lua.Run("""
            function Kesh_Perfect_Base_OnEnable(part) hear('on ' .. part.Name) end
            function Kesh_Perfect_Base_Update(part) hear('update ' .. part.Name) end
            function Kesh_Perfect_Base_OnTriggerEnter(part, other) hear(other.Name .. ' in ' .. part.Name) end
            Toys = { tools = { greet = function(part) hear('hello ' .. part.Name) end } }
            """);
        using var log = new LogProbe("luaTable");
        var behaviour = Make(made =>
        {
            made.isStaticType = true;
            made.isUpdate = true;
            made.AwakeStartLuaSrcName = "Toys";
        });
        stage.Frames();
        // The path is followed from the table named in AwakeStartLuaSrcName. A missing function,
        // or a step through something that is no table as in tools.greet.twice, is logged and does
        // not throw.
        behaviour.CallLuaFunction("tools.greet");
        behaviour.CallLuaFunction("tools.leave");
        behaviour.CallLuaFunction("tools.greet.twice");
        Assert.Equal("on Toy update Toy hello Toy", Heard);
        Assert.Equal(["luaTable未实现Start函数", "luaTable未实现函数:tools.leave", "luaTable未实现函数:tools.greet.twice"], log.Texts);
        behaviour.isUpdate = false;
        behaviour.Object.Add<SphereCollider>().IsTrigger = true;
        Toy.Ball(stage.World, false, Vector3.Zero);
        stage.Frames(3);
        Assert.Equal("Ball in Toy", Heard);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void TouchesReachTheTable(bool flat)
    {
        var end = flat ? "2D" : "";
        var ball = Toy.Ball(stage.World, flat, new(0, 1, 0));
        Toy.Floor(stage.World, flat);
        var table = Table($"""
            OnCollisionEnter{end} = function(self, contact) hear('on ' .. contact.OtherObject.Name) end, OnCollisionExit{end} = function() hear 'off' end,
            OnTriggerEnter{end} = function(self, other) hear('in ' .. other.Name) end, OnTriggerExit{end} = function() hear 'out' end,
            OnCollisionStay{end} = function() hear 'rests' end, OnTriggerStay{end} = function() hear 'stays' end,
            """);
        var behaviour = ball.Object.Add<GameLuaBehaviour>();
        behaviour.isStaticType = false;
        behaviour.isLuaHaveLifeCycle = false;
        behaviour.BindLuaTable(table);
        stage.Seconds(1);
        var trigger = Toy.Block(stage.World, flat, new(0, 0.5f, 0), Vector3.One, true);
        stage.Frames(2);
        Assert.Equal("on Block in Trigger", Heard);

        // GameLuaBehaviour passes on entering and leaving; staying needs this component, which
        // says nothing until one of its flags is set.
        var stays = ball.Object.Add<PhysicsTriggerStay>();
        stays.BindLuaTable(table);
        stage.Frames(2);
        Assert.Equal("", Heard);
        stays.isOnTriggerStay = !flat;
        stays.isOnTriggerStay2D = flat;
        stage.Frames(3);
        Assert.Contains("stays", Heard);
        stays.isOnTriggerStay = false;
        stays.isOnTriggerStay2D = false;
        stays.isOnCollisionStay = !flat;
        stays.isOnCollisionStay2D = flat;
        stage.Frames(3);
        Assert.Contains("rests", Heard);
        // With a number bound, this component is silent, so what follows comes from the behaviour
        // alone. The two touches may end in either order, hence the sorting.
        stays.BindLuaTable(3);
        trigger.Transform.Position = new(9, 9, 9);
        ball.Velocity = new(0, 5, 0);
        stage.Frames(6);
        Assert.Equal("off out", string.Join(' ', Heard.Split(' ').Order()));
    }

    [Fact]
    public void ScriptsFindWhatTheContentGaveThem()
    {
        var friend = stage.World.Create("Friend");
        var template = stage.World.Create("Template");
        template.SetActive(false);
        var authored = template.Add<GameLuaBehaviour>();
        authored.GameObjectObj = [new() { name = "friend", value = friend }];
        authored.TransformObjAry = [new() { name = "way", value = [friend.Transform, template.Transform] }];
        authored.longObj = [new() { name = "lives", value = 3 }];
        authored.stringObj = [new() { name = "title", value = "Hello" }];
        authored.AnimationCurveObj = [new() { name = "rise", value = Curve.Constant(7) }];
        // Instantiating turns references to the template itself into references to the copy, so
        // way[1] is Template(Clone), while Friend lies outside and stays as it is.
        var made = stage.World.Instantiate(template);
        made.SetActive(true);
        lua.Set("part", made.Get<GameLuaBehaviour>());
        // Object entries are reached directly, numbers and texts through value; arrays count from
        // 0, and an unknown name gives nil.
        Assert.Equal("Friend Friend Template(Clone) 3 Hello 7.0 nil", lua.Run("""
            local way = part.TransformObjDicAry.way
            return table.concat({ part.GameObjectObjDic.friend.Name, way[0].Name, way[1].Name, part.longObjDic.lives.value, part.stringObjDic.title.value,
              part.AnimationCurveObjDic.rise:At(1), tostring(part.GameObjectObjDic.nobody) }, ' ')
            """)[0]);
    }

    [Fact]
    public void AnObjectMayOutliveItsScripts()
    {
        using var log = new LogProbe("");
        // The runtime ends with this statement while the bound object lives on; destroying the
        // object later must not log anything for want of its scripts.
        using (var own = new LuaRuntime(LuaEnvironment.Types))
            Make().BindLuaTable((LuaTable)own.Run("return { OnEnable = function() end, Start = function() end }")[0]!);
        stage.World.Find<GameLuaBehaviour>()!.Object.DestroyNow();
        Assert.Empty(log.Entries);
    }

    [Fact]
    public void ANameGivenTwiceEndsTheTables()
    {
        using var log = new LogProbe("same key");
        // Filling stops at the second a: the first value stays, b is not entered, the table of
        // long arrays stays empty and the one of texts null. Binding a Lua table works all the
        // same.
        var behaviour = Make(made => made.longObj = [new() { name = "a", value = 1 }, new() { name = "a", value = 2 }, new() { name = "b" }]);
        Assert.Single(log.Entries);
        Assert.Equal(1, behaviour.longObjDic!["a"].value);
        Assert.Single(behaviour.longObjDic);
        Assert.Empty(behaviour.longObjDicAry!);
        Assert.Null(behaviour.stringObjDic);
        Assert.NotNull(behaviour.objDic);
        behaviour.BindLuaTable(Table("Start = function() hear 'start' end, OnEnable = function() end"));
        stage.Frames();
        Assert.Equal("start", Heard);
    }

    [Fact]
    public void TasksAreDoneOneAfterAnother()
    {
        var manager = stage.World.Create<LuaManager>("Scripts");
        manager.luaEnv = lua;
        // The first call leaves the task running and the second succeeds, so move is heard twice.
        // LReset is not heard, and rest brings left to -1, so that task stays current at step 2.
        lua.Run("""
            local left = 2
            function __LuaCall(text)
              hear(text)
              left = left - 1
              if left == 0 then Zuz.Script.TaskTree.Current:Succeed() end
            end
            """);
        var bridge = stage.World.Create<LuaMgr>("Toy");
        var tree = bridge.Object.Add<TaskTree>();
        tree.Tasks = ["L move 3 left", "LReset", "L rest"];
        bridge.Init();
        stage.Frames(4);
        Assert.Equal(("move#3#left move#3#left rest", 2, 0), (Heard, tree.Step, bridge.tree_ind));
        // Dispose clears only names with the Kesh prefix, so this one has to go here.
        lua.Run("__LuaCall = nil");
    }

    [Fact]
    public void ATaskEndsAsItsNumberSays()
    {
        var tree = stage.World.Create<Kesh.MiniGameBase.Tasks.Test>("Toy").Object.Add<TaskTree>();
        // The number decides: 2 moves on to the next task, 1 stays on the same step, and after the
        // last task with its 3 the step is 0 again.
        tree.Tasks = ["L on 2", "L stay 1", "LVoid back 3"];
        stage.Frames(3);
        Assert.Equal(1, tree.Step);
        tree.Step = 2;
        stage.Frames();
        Assert.Equal(0, tree.Step);
    }

    public sealed class Once : Zuz.Script.Singleton<Once>;

    [Fact]
    public void ThereIsOneOfAKindUntilItEnds()
    {
        using (stage.World.Use())
        {
            var there = stage.World.Create<Once>("There");
            Assert.Same(there, Once.Instance);
            there.Object.DestroyNow();
            Assert.Null(Once.Instance);
        }

        using var next = new Stage();
        using var _ = next.World.Use();
        // With none in the new world, asking makes one that is named after its full type name,
        // where + marks a nested class.
        Assert.Equal("Tests.Scripts.BehaviourTests+Once", Once.InstanceThreadSafe!.Name);
        Assert.Same(Once.Instance, next.World.Find<Once>());
    }
}
