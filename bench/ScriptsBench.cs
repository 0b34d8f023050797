/*
 * Measures traffic between C# and Lua both ways, allocation inside scripts, components and events
 * written in Lua, and the cost of patch slots in compiled C#. The other side is, by turns, NLua,
 * raw stack functions, direct calls of the same script functions, or the same C# without slots.
 * CallBare, PushBare and Add work on the Lua stack itself and so depend on its positions.
 * Components and Relays run in the shared LuaEnv, while the other script measures make runtimes of
 * their own. The alias woven lets two assemblies with the same type names be used side by side.
 */
extern alias woven;

using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine.Lua;
using Zuz.Common;

namespace Bench;

[Area("scripts")]
public static unsafe class ScriptsBench
{
    private const int Calls = 10_000;

    public class Target
    {
        public int Number = 1;
        public Vector3 Place;

        public int Add(int a, int b) => a + b;
    }

    /// <summary>
    /// call, read and move keep t, the value of target when the text is run, so setting target
    /// later does not change functions already made.
    /// </summary>
    private const string Loops = """
        local t = target
        function call() for i = 1, 10000 do t:Add(i, 2) end end
        function read() local x for i = 1, 10000 do x = t.Number end end
        function move() for i = 1, 10000 do t.Place = t.Place end end
        function sum(a, b) return a + b end
        """;

    public static IEnumerable<Measure> FromScripts()
    {
        var lua = new LuaRuntime(new ScriptTypes().Open(typeof(Target).Assembly));
        lua.Set("target", new Target());
        lua.Run(Loops);
        // Taken before the text runs again below: these three stay bound to the Target object,
        // though the globals are replaced.
        var call = lua.Get<Action>("call")!;
        var read = lua.Get<Action>("read")!;
        var move = lua.Get<Action>("move")!;

        lua.Register("bare", PushBare);
        lua.Run("target = { Add = bare() }");
        lua.Run(Loops);
        yield return new("object:Method(1, 2), 10,000 times", call, "bare stack function", lua.Get<Action>("call")!, 3.5);

        var other = new NLua.Lua { ["target"] = new Target() };
        other.DoString(Loops);
        yield return new("object:Method(1, 2)", call, "NLua", Other(other, "call"), 1);
        yield return new("reading a field", read, "NLua", Other(other, "read"), 1);
        yield return new("reading and writing a Vector3", move, "NLua", Other(other, "move"), 1);
    }

    public static IEnumerable<Measure> IntoScripts()
    {
        var lua = new LuaRuntime();
        lua.Run("function sum(a, b) return a + b end");
        var sum = lua.Get<Func<int, int, int>>("sum")!;
        lua.Register("repeat_bare", CallBare);
        // sum is passed as the argument so that CallBare finds it at position 1 of the stack.
        lua.Run("function bare() repeat_bare(sum) end");
        yield return new("C# calls a script function, 10,000 times", () =>
        {
            for (var i = 0; i < Calls; i++) sum(i, 2);
        }, "bare protected call", lua.Get<Action>("bare")!, 3.5);

        var other = new NLua.Lua();
        other.DoString("function sum(a, b) return a + b end");
        var function = other.GetFunction("sum");
        yield return new("C# calls a script function", () =>
        {
            for (var i = 0; i < Calls; i++) sum(i, 2);
        }, "NLua", () =>
        {
            for (var i = 0; i < Calls; i++) function.Call(i, 2);
        }, 1);
    }

    public static IEnumerable<Measure> Memory()
    {
        // What these functions make is dropped at once: lists, for one, makes 100 * 101 = 10,100
        // tables in a call. A thread is resumed twice, once to its yield and once to its end, so
        // none is left suspended.
        const string script = """
            local class = {}
            class.__index = class
            function objects() for i = 1, 10000 do local object = setmetatable({ x = i }, class) object.y = i end end
            function texts() for i = 1, 10000 do local text = 'number ' .. i end end
            function lists() for i = 1, 100 do local list = {} for k = 1, 100 do list[k] = { k } end end end
            function closures() for i = 1, 10000 do local f = function() return i end end end
            function threads() for i = 1, 1000 do local next = coroutine.wrap(function() coroutine.yield(1) end) next() next() end end
            """;
        var lua = new LuaRuntime();
        lua.Run(script);
        var other = new NLua.Lua();
        other.DoString(script);
        foreach (var (name, limit) in ((string, double)[])[("objects", 1.5), ("texts", 1), ("lists", 1), ("closures", 1), ("threads", 1.2)])
            yield return new($"a script makes many {name}", lua.Get<Action>(name)!, "plain Lua", Other(other, name), limit);
    }

    public static IEnumerable<Measure> NewHandlers()
    {
        // The inner function captures its own i, so each turn needs a new closure.
        const string script = "function handler(i) return function() heard = i end end";
        var lua = new LuaRuntime();
        lua.Run(script);
        var make = lua.Get<Func<int, Action>>("handler")!;
        var other = new NLua.Lua();
        other.DoString(script);
        var function = other.GetFunction("handler");
        yield return new("1,000 new handlers, each called once", () =>
        {
            for (var i = 0; i < 1000; i++) make(i)();
            // Timed with ours, as disposing of each function is timed with NLua below.
            lua.Tick();
        }, "NLua", () =>
        {
            for (var i = 0; i < 1000; i++)
                using (var made = (NLua.LuaFunction)function.Call(i)[0]) made.Call();
        }, 3);
    }

    public static IEnumerable<Measure> Components()
    {
        const int count = 1000;
        var lua = Zuz.Script.LuaEnvironment.LuaEnv!;
        // toys holds the tables made, so they are not collected while measured. Update gets the
        // table as self and the part after it, which is also how the bare side calls it.
        lua.Run("""
            toys = {}
            function make(part) toys[#toys + 1] = { part = part, age = 0, Update = function(self, part) self.age = self.age + 1 end } return toys[#toys] end
            """);
        var make = lua.Get<Func<GameLuaBehaviour, LuaTable>>("make")!;
        var stage = new Stage();
        var calls = new List<(Action<LuaTable, GameLuaBehaviour> Update, LuaTable Table, GameLuaBehaviour Part)>();
        for (var i = 0; i < count; i++)
        {
            var part = stage.World.Create<GameLuaBehaviour>("Toy");
            part.isStaticType = false;
            part.isUpdate = true;
            var table = make(part);
            part.BindLuaTable(table);
            calls.Add((table.Get<Action<LuaTable, GameLuaBehaviour>>("Update")!, table, part));
        }

        yield return new("a frame of 1,000 objects written in Lua", () => stage.Frames(), "the bare calls", () =>
        {
            foreach (var (update, table, part) in calls) update(table, part);
        }, 1.5);
    }

    public static IEnumerable<Measure> Relays()
    {
        const int count = 1000;
        var lua = Zuz.Script.LuaEnvironment.LuaEnv!;
        lua.Run("function listener() return { count = 0, OnMouseOver = function(self) self.count = self.count + 1 end } end");
        var make = lua.Get<Func<LuaTable>>("listener")!;
        var world = new World();
        world.Create<DiviveZeri.lib_Ordwin.QuibG.QuibGame>("Game");
        var relays = new IColliderTouch[count];
        var calls = new (Action<LuaTable> Call, LuaTable Table)[count];
        for (var i = 0; i < count; i++)
        {
            var mono = world.Create<DiviveZeri.lib_Ordwin.LuaMono>("Toy");
            mono.luaComp = make();
            var relay = mono.Object.Add<DiviveZeri.lib_Ordwin.MonoFunc.LuaMonoEvent_Mouse>();
            relay.Bind(mono);
            relays[i] = relay;
            // Taken from the table of the same mono that the relay was bound to, so both sides
            // raise the same count.
            calls[i] = (mono.luaComp.Get<Action<LuaTable>>("OnMouseOver")!, mono.luaComp);
        }

        yield return new("1,000 events passed on to tables", () =>
        {
            foreach (var relay in relays) relay.OnTouchOver();
        }, "the bare calls", () =>
        {
            foreach (var (call, table) in calls) call(table);
        }, 1.5);
    }

    /// <summary>The same source, compiled here without slots.</summary>
    public static IEnumerable<Measure> PatchSlots()
    {
        var text = new byte[64];
        yield return new("a method of ordinary size with an empty patch slot", () =>
        {
            for (var i = 0; i < Calls; i++) woven::Zuz.Common.AlgorithmUtils.XorEncrypt(text, 1);
        }, "the same without", () =>
        {
            for (var i = 0; i < Calls; i++) AlgorithmUtils.XorEncrypt(text, 1);
        }, 1.1);

        // Both generators get the same argument; each goes only with the methods of its own
        // assembly, since to the compiler the two types are unrelated.
        var ours = new woven::Zuz.Common.RandomCore(1);
        var plain = new RandomCore(1);
        yield return new("tiny methods that call each other", () =>
        {
            for (var i = 0; i < Calls; i++) woven::Zuz.Common.Random.RandomPointInsideUnitSphere(ours);
        }, "the same without", () =>
        {
            for (var i = 0; i < Calls; i++) Zuz.Common.Random.RandomPointInsideUnitSphere(plain);
        }, 1.6);
    }

    /// <summary>
    /// Looks the function up once, so the search by name is not timed with the calls.
    /// </summary>
    private static Action Other(NLua.Lua lua, string name)
    {
        var function = lua.GetFunction(name);
        return () => function.Call();
    }

    private static int CallBare(LuaRuntime lua, nint stack)
    {
        for (var i = 0; i < Calls; i++)
        {
            // A call takes the function and its arguments off the stack, so a fresh copy of
            // position 1 goes on in each turn: copy, i and 2 become one result.
            LuaApi.PushCopy(stack, 1);
            LuaApi.PushInteger(stack, i);
            LuaApi.PushInteger(stack, 2);
            _ = LuaApi.ProtectedCall(stack, 2, 1);
            _ = LuaApi.ToInteger(stack, -1);
            // -2 keeps all but the topmost value, so the result goes and the stack is as high as
            // before; otherwise 10,000 results would pile up.
            LuaApi.SetTop(stack, -2);
        }

        return 0;
    }

    private static int PushBare(LuaRuntime lua, nint stack)
    {
        // bare() in the script gives back this native function; the 1 returned below tells Lua
        // that one value was left for it.
        PushFunction(stack, &Add, 0);
        return 1;
    }

    /// <summary>
    /// Position 1 is the table itself, passed by the colon in t:Add(i, 2), so the numbers are at 2
    /// and 3: for i = 5 it pushes 7. Lua calls this by its address, C# code cannot call it
    /// directly, and no exception may leave it, since the native caller cannot handle one.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Add(nint stack)
    {
        LuaApi.PushInteger(stack, LuaApi.ToInteger(stack, 2, null) + LuaApi.ToInteger(stack, 3, null));
        return 1;
    }

    /// <summary>
    /// The calling convention in the pointer type must be that of Add; zero upvalues mean that
    /// nothing is taken from the stack.
    /// </summary>
    [DllImport("lua54", EntryPoint = "lua_pushcclosure")]
    private static extern void PushFunction(nint stack, delegate* unmanaged[Cdecl]<nint, int> function, int upvalues);
}
