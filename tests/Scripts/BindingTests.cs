/*
 * Checks how Lua scripts and C# objects meet: reading, writing and calling, conversions, errors,
 * lifetimes and threads. A test gets its own runtime from the constructor, with a Probe as p and
 * the class itself as Probe; often it runs a short script and compares the results or the
 * exception's message. Tests on lifetimes make their objects in helper methods and watch them
 * through weak references, so the caller's stack holds nothing. Tests on threads rely on the Lua
 * lock, which a running script holds and LuaLock.Free lends to others. Static members of Probe
 * outlive the runtime and must be put back.
 */
using System.Runtime.ExceptionServices;
using Engine.Lua;

namespace Tests.Scripts;

[Collection("client")]
public sealed class BindingTests : IDisposable
{
    /// <summary>
    /// Scripts reach types of the opened assemblies by full name. What lies outside may be missing:
    /// System.Int32 is found below, but System.IO gives nil.
    /// </summary>
    private readonly LuaRuntime lua = new(new ScriptTypes().Open(typeof(Probe).Assembly).Open(typeof(World).Assembly));

    public BindingTests()
    {
        lua.Set("p", new Probe());
        lua.Set("Probe", typeof(Probe));
    }

    public void Dispose() => lua.Dispose();

    /// <summary>
    /// Only the first result is compared. The argument decides between overloads: 1 picks int and
    /// 1.5 picks float, while 4 / 2, a float in Lua, still fits an int since it is whole. C# lists
    /// count from 0, so p.List[1] is the second item, 20. A table given for a list gets the changes
    /// afterwards: Grow adds 7 to {1}, and list[2] finds it. Unknown names read as nil, and load
    /// refuses text that begins like precompiled Lua.
    /// </summary>
    [Theory]
    [InlineData("p:Add(1, 2)", 3)]
    [InlineData("p.Add(p, 4 / 2, 2)", 4)]
    [InlineData("Tests.Scripts.Probe.Answer", 42)]
    [InlineData("Probe.Shared", 5)]
    [InlineData("Probe.Static('a')", "a!")]
    [InlineData("Probe(8).Number", 8)]
    [InlineData("Probe().Number", 0)]
    [InlineData("Probe.Inner().Depth", 3)]
    [InlineData("Tests.Scripts.Mood.Wild", 7)]
    [InlineData("p.Fixed", 1)]
    [InlineData("p.Maybe", null)]
    [InlineData("p.Nonsense", null)]
    [InlineData("p.Secret", null)]
    [InlineData("p:Pick(1)", "int")]
    [InlineData("p:Pick(1.5)", "float")]
    [InlineData("p:Pick(false)", "bool")]
    [InlineData("p:Pick('1')", "string")]
    [InlineData("p:Pick(Vector3(1, 2, 3))", "vector")]
    [InlineData("p:Pick(p)", "probe")]
    [InlineData("p:Pick(p, 1)", "probe and int")]
    [InlineData("p:Pick(function() end)", "function")]
    [InlineData("p:Pick({})", "pet")]
    [InlineData("p:Pick(nil, 'a')", "maybe and string")]
    [InlineData("p:Optional(1)", "1bWild")]
    [InlineData("p:Optional(1, nil, 0, 2.5)", "1bCalm2.5")]
    [InlineData("p:Sum(1, 2, 3)", 6)]
    [InlineData("p:Sum()", 0)]
    [InlineData("p:Types(Engine.Transform, Probe)", "Transform,Probe")]
    [InlineData("p:Types{Engine.Transform, Probe}", "Transform,Probe")]
    [InlineData("p:Blend({0.5, 'a'}, {1, 'b'})", "0.5a 1b")]
    [InlineData("p:KindOf(Engine.Text, 'a')", "a Text")]
    [InlineData("p:KindOf('a')", "a Object")]
    [InlineData("p:AssetOf() .. p:AssetOf(Engine.Text)", "EngineObjectText")]
    [InlineData("p:Keep(Probe) .. p:Keep(Probe, Probe(4))", "new ProbeProbe 4")]
    [InlineData("Probe(4):Double()", 8)]
    [InlineData("p:Equals(p) and p:ToString()", "Tests.Scripts.Probe")]
    [InlineData("p:Reverse('a\\0b\\xff'):byte()", 255)]
    [InlineData("p.List[1]", 20)]
    [InlineData("#p.List", 3)]
    [InlineData("p.Words[1]", "y")]
    [InlineData("#p.Words", 2)]
    [InlineData("p.Words.Length", 2)]
    [InlineData("p:Join{Vector2(1, 2), Vector2(3, 4)}", "1 3")]
    [InlineData("p:Form{name = 'Ada'}", "name=Ada")]
    [InlineData("p:Press({go = function() return 3 end}, 'go')", 3)]
    [InlineData("p:Last{4, 5}", 5)]
    [InlineData("p:Last(p.List)", 30)]
    [InlineData("p:Grow{1}", 2)]
    [InlineData("(function(list) p:Grow(list) return list[2] end){1}", 7)]
    [InlineData("p:Which{'a'}", "all")]
    [InlineData("p:Which(p.Words)", "all")]
    [InlineData("p.Map.a", 1)]
    [InlineData("p.Map.b", null)]
    [InlineData("(function() p.Sums = { twice = function(n) return 2 * n end } return p.Sums.twice(4) end)()", 8)]
    [InlineData("(Vector3(1, 2, 3) + Vector3(1, 1, 1)).Z", 4.0)]
    [InlineData("(Vector3(1, 2, 3) * 2).Y", 4.0)]
    [InlineData("Vector3(1, 2, 3) == Vector3(1, 2, 3)", true)]
    [InlineData("p.Next == nil", true)]
    [InlineData("type(io) .. type(os.execute) .. type(debug.getinfo) .. type(package.loadlib) .. type(dofile)", "nilnilnilnilnil")]
    [InlineData("System.Int32.MaxValue", int.MaxValue)]
    [InlineData("System.DateTime(2030, 1, 31):AddDays(1).Month", 2)]
    [InlineData("System.IO", null)]
    [InlineData("load('\\27Lua')", null)]
    public void AnExpressionGives(string expression, object? expected) => Assert.Equal(expected, lua.Run("return " + expression)[0]);

    [Fact]
    public void FieldsAndPropertiesAreWritten()
    {
        // A Vector3 is a value: p.Place gives a copy, so place.X = 9 changes nothing in the probe
        // until the copy is written back.
        lua.Run("""
            p.Number, p.Text, p.Half, p.Mood, p.Maybe, p.Next = 7, 'ü', 0.5, 7, 3, Probe(1)
            p.Place = Vector3(1, 2, 3)
            local place = p.Place
            place.X = 9
            p.Place = place
            p.List[0], p.Map.b, p.Words[1] = 11, 2, 'z'
            Probe.Shared = 6
            """);
        var probe = lua.Get<Probe>("p")!;
        Assert.Equal((7, "ü", 0.5f, Mood.Wild, 3, 1), (probe.Number, probe.Text, probe.Half, probe.Mood, probe.Maybe, probe.Next!.Number));
        Assert.Equal(new(9, 2, 3), probe.Place);
        Assert.Equal((11, 2, "z", 6), (probe.List[0], probe.Map["b"], probe.Words[1], Probe.Shared));
        // Shared is static, and another test expects 5.
        Probe.Shared = 5;
    }

    /// <summary>
    /// Reading an unknown name of an object gives nil, but writing one fails, and the message tells
    /// what was at fault. Two ways of counting meet here: items of a Lua table count from 1, so the
    /// 'x' in {4, 'x'} is item 2, while C# lists count from 0. That is why table.concat, which
    /// reads 1 to 3, ends with 3 out of range. A bare p.List[99] is no statement in Lua, hence the
    /// syntax error.
    /// </summary>
    [Theory]
    [InlineData("p.Nonsense = 1", "nothing to write named 'Nonsense'")]
    [InlineData("p.Fixed = 2", "nothing to write named 'Fixed'")]
    [InlineData("p.Place.x = 1", "script:1: System.Numerics.Vector3 has nothing to write named 'x'")]
    [InlineData("p.List:Get(1)", "nothing named 'Get'")]
    [InlineData("p.Changed:Add(print)", "nothing named 'Changed', but an event: add_Changed(handler)")]
    [InlineData("p.Changed = print", "nothing to write named 'Changed', but an event: add_Changed(handler)")]
    [InlineData("p:Add('x', 1)", "Int32 expected as 'a' of Probe.Add, got string")]
    [InlineData("p:Add(1.5, 1)", "whole number")]
    [InlineData("p.Small = 256", "too large")]
    [InlineData("p.Add(nil, 1, 2)", "Probe expected as 'self' of Probe.Add, got nil")]
    [InlineData("p:Use(nil)", "script:1: IPet expected as 'pet' of Probe.Use, got nil")]
    [InlineData("p:Reverse(nil)", "string expected as 'bytes' of Probe.Reverse, got nil")]
    [InlineData("Engine.FilmPlayer()", "script:1: Engine.FilmPlayer is not made by a call; components come with object:Add(Engine.FilmPlayer)")]
    [InlineData("p:Ask(1)", "script:1: Probe.Ask needs something that is not set; these are not: ")]
    [InlineData("p:Last{4, 'x'}", "Int32 expected as item 2 of 'items' of Probe.Last, got string")]
    [InlineData("p:Pick({}, {})", "No Pick of Probe takes these arguments")]
    [InlineData("p:Call(function() end)", "script:1: Int32 expected as a result, got nil")]
    [InlineData("p.Place = p", "Vector3 expected as Probe.Place, got Probe")]
    [InlineData("p:Call{}", "function expected as 'function' of Probe.Call, got table")]
    [InlineData("p.List = 5", "table expected as Probe.List, got number")]
    [InlineData("p.List = {a = 1}", "A list is expected as Probe.List, got a table with 'a'")]
    [InlineData("p:Press({go = 5}, 'go')", "function expected as 'go' of 'buttons' of Probe.Press, got number")]
    [InlineData("p:add_Changed(p.Misspelt)", "function expected as 'value' of Probe.add_Changed, got nil")]
    [InlineData("p.Mood = Engine.Ease.Misspelt", "Engine.Ease has nothing named 'Misspelt'")]
    [InlineData("Engine.EventList():Add(nil)", "script:1: function expected as 'listener' of EventList.Add, got nil")]
    [InlineData("p:Walk(function() end)", "script:1: coroutine expected as 'steps' of Probe.Walk, got function")]
    [InlineData("p:Walk(coroutine.create(function() error 'oops' end))", "script:1: oops")]
    [InlineData("p:Walk(coroutine.running())", "cannot resume non-suspended coroutine")]
    [InlineData("p.Unnamed()", "Tests.Scripts.Hidden is not made by a call")]
    [InlineData("p.List[99]", "syntax error")]
    [InlineData("local x = p.List[99]", "99 is out of range: the 3 items count from 0")]
    [InlineData("table.concat(p.List, ' ')", "script:1: 3 is out of range")]
    public void AMistakeIsExplained(string script, string expected) => Assert.Contains(expected, Assert.Throws<LuaException>(() => lua.Run(script)).Message);

    /// <summary>
    /// The method's own result comes first, then the new values of the arguments it changed: here
    /// 'a', and 6 in place of 5.
    /// </summary>
    [Fact]
    public void ChangedArgumentsComeBackAsResults() =>
        Assert.Equal([true, "a", 6], lua.Run("return p:Split('ab', 5)"));

    [Fact]
    public void CollectionsAreWalked() => Assert.Equal(["0:10 1:20 2:30 a:1 "], lua.Run("""
        local text = ''
        for i, value in pairs(p.List) do text = text .. i .. ':' .. value .. ' ' end
        for key, value in pairs(p.Map) do text = text .. key .. ':' .. value .. ' ' end
        return text
        """));

    [Fact]
    public void TheSameFunctionIsTheSameHandler()
    {
        // Taking the handler away works only if hear turns into an equal delegate both times, even
        // after both collectors have run in between. Otherwise the second raise would bring heard
        // to 105.
        lua.Run("""
            heard = 0
            function hear(value) heard = heard + value end
            p:add_Changed(hear)
            p:Raise(5)
            """);
        lua.Collect();
        GC.Collect();
        lua.Run("p:remove_Changed(hear) p:Raise(100)");
        Assert.Equal(5, lua.Get<int>("heard"));
        lua.Run("p.Callback = function(x) return x * 2 end");
        Assert.Equal(14, lua.Get<Probe>("p")!.Callback!(7));
        Assert.Equal([8, "function"], lua.Run("return p.Callback(4), type(p.Callback)"));
    }

    [Fact]
    public void ListenersAreAddedUpAndAFailingOneHoldsUpNobody()
    {
        using var log = new LogProbe();
        // Adding and subtracting work as with C# delegates: + hear - hear leaves one, so heard is
        // 5 and not 55. fail is called first; its error goes to the log, and hear is still called.
        lua.Run("""
            heard = ''
            function fail() error 'oops' end
            function hear(value) heard = heard .. value end
            p.Told = p.Told + fail
            p.Told = p.Told + hear
            p.Told = p.Told + hear - hear
            """);
        lua.Get<Probe>("p")!.Told!(5);
        Assert.Equal("5", lua.Get<string>("heard"));
        Assert.Contains(log.Texts, text => text.Contains("script:2: oops"));
        Assert.Equal([true], lua.Run("p.Told = p.Told - fail return p.Told == hear"));
    }

    /// <summary>As a loader does that leaves the work to another one.</summary>
    [Fact]
    public void ACallbackGoesOnToWhoeverTakesOneOfAnotherType()
    {
        object? heard = null;
        // The C# delegate passes through Lua into a handler of another type, so the call is
        // converted: the raised 5 arrives as text. Below, a long 3 is likewise taken where an int
        // is expected.
        lua.Set("done", (string text) => heard = text);
        lua.Run("p:add_Changed(done) p:Raise(5) p:Pick(done)");
        Assert.Equal("5", heard);
        lua.Set("answer", () => 3L);
        Assert.Equal([3], lua.Run("return p:Call(answer)"));
    }

    [Fact]
    public void DelegatesChangeTheirReferences()
    {
        // A ref parameter comes back as an extra Lua result: the first result, 5 + 3, is returned,
        // and the second, 5 * 2, is written into number.
        var change = lua.Run("return function(number, text) return number + #text, number * 2 end")[0] is LuaFunction function ? function.As<Changer>() : null!;
        var number = 5;
        Assert.Equal(8, change(ref number, "abc"));
        Assert.Equal(10, number);
    }

    [Fact]
    public void ATableStandsForAnInterface()
    {
        // Methods are looked up in the table by name and get it as self, so Feed can change food;
        // the property Name is served by get_Name.
        Assert.Equal([15, 2], lua.Run("""
            local pet = { food = 0 }
            function pet:Feed(amount) self.food = self.food + amount end
            function pet:Ask(question) return question == 'age' and 12 or 0 end
            function pet:get_Name() return 'Rex' end
            return p:Use(pet), pet.food
            """));
        var table = lua.NewTable();
        Assert.Same(table.As<IPet>(), table.As<IPet>());
        // A missing function gives the default of its return type, here 0; an error in one that
        // exists reaches the caller, as the sink below shows.
        Assert.Equal(0, table.As<IPet>().Ask("a missing function does nothing"));
        // A download must not count as finished when its script could not keep it.
        var sink = ((LuaTable)lua.Run("return { OnDataStream = function() error 'disk full' end }")[0]!).As<Zuz.Base.DownloadHandler>();
        Assert.Throws<LuaException>(() => sink.OnDataStream(null!, [], 0));
    }

    [Fact]
    public void ACoroutineIsARoutine()
    {
        using var stage = new Stage();
        lua.Set("walker", stage.World.Create<TriggerEvents>("walker"));
        // The outer coroutine runs to its first pause at once. Yielding rest waits until rest has
        // ended, and yielding a number waits that many seconds.
        lua.Run("""
            said = ''
            local yield = coroutine.yield
            local function say(word) said = said .. word end
            local rest = coroutine.create(function() say 'b' yield() say 'c' end)
            walker:StartRoutine(coroutine.create(function() say 'a' yield(rest) say 'd' yield(0.5) say 'e' end))
            failed = walker:StartRoutine(coroutine.create(function() yield() error 'oops' end))
            p.Anything = rest
            assert(p.Anything == rest)
            """);
        using var log = new LogProbe();
        // Frames add up: after 0 both coroutines have begun, after 2 rest has ended and d is said,
        // and the half second is not yet over after 22 but is after 42.
        foreach (var (frames, said) in new[] { (0, "ab"), (2, "abcd"), (20, "abcd"), (20, "abcde") })
        {
            stage.Frames(frames);
            Assert.Equal(said, lua.Get<string>("said"));
        }

        // This one yields before it fails, so its error has no caller to reach; it ends the
        // routine and goes to the log.
        Assert.True(lua.Get<Routine>("failed")!.IsDone);
        Assert.Contains(log.Texts, text => text.Contains("script:6: oops"));
    }

    [Fact]
    public void AnEventThatIsSetToNilIsHeardByNobody()
    {
        lua.Run("count = 0 p.Heard:Add(function() count = count + 1 end) p.Heard = nil p.Heard:Raise()");
        Assert.Equal(0, lua.Get<int>("count"));
        lua.Run("p.Heard:Add(function() count = count + 1 end) p.Heard:Raise()");
        Assert.Equal(1, lua.Get<int>("count"));
    }

    [Fact]
    public void AnExceptionCrossesScriptsWithBothTraces()
    {
        // The error passes from C# into a Lua function, through C# again and out of Lua. The
        // message still has its position just once, the script trace names outer, and the
        // innermost exception is the one Fail threw, with its own stack trace.
        var error = Assert.Throws<LuaException>(() => lua.Run("function outer() p:Call(function() return p:Fail() end) end outer()", "story"));
        Assert.Equal("story:1: failed on purpose", error.Message);
        Assert.Contains("'outer'", error.ScriptTrace);
        var first = error as Exception;
        while (first.InnerException is { } inner) first = inner;
        Assert.IsType<InvalidOperationException>(first);
        Assert.Contains(nameof(Probe.Fail), first.StackTrace);
    }

    [Fact]
    public void AScriptCatchesExceptionsAndItsOwnTables()
    {
        // pcall calls Fail directly, with no script line in between, so the message has no
        // position before it.
        Assert.Equal([false, "oops: failed on purpose"], lua.Run("local ok, e = pcall(p.Fail, p) return ok, 'oops: ' .. e"));
        Assert.Equal([3], lua.Run("local ok, e = pcall(p.Call, p, function() error({ code = 3 }) end) return e.code"));
        // However it is caught, the error must behave as a string: it takes string methods, in the
        // handler too, and can be written to the text property p.Text.
        string[] ways =
            ["pcall(p.Fail, p)", "xpcall(p.Fail, function(e) return e:upper():lower() end, p)", "coroutine.resume(coroutine.create(p.Fail), p)"];
        foreach (var way in ways)
            Assert.Equal(["failed on purpose"], lua.Run($"local ok, e = {way} p.Text = e return e:match 'failed.*'"));
        const string failed = "local c = coroutine.create(p.Fail) coroutine.resume(c, p) ";
        Assert.Equal(["string"], lua.Run(failed + "return type(select(2, coroutine.close(c)))"));
        Assert.Equal(["1"], lua.Run("return tostring(select('#', pcall(function() end)))"));
        Assert.Equal([true], lua.Run("return select(2, pcall(error, p)) == p"));
        Assert.IsType<LuaTable>(Assert.Throws<LuaException>(() => lua.Run("error({})")).Value);
    }

    /// <summary>Uncaught, caught, and with a trace as most scripts ask for it.</summary>
    [Theory]
    [InlineData("p:Fail()", "failed on purpose")]
    [InlineData("p.Place = nil", "Vector3 expected as Probe.Place, got nil")]
    [InlineData("table.insert(nil, 5)", "bad argument #1 to 'insert' (table expected, got nil)")]
    public void AMistakeIsToldWithItsLine(string mistake, string told)
    {
        told = "story:1: " + told;
        Assert.Equal(told, Assert.Throws<LuaException>(() => lua.Run(mistake, "story")).Message);
        Assert.Equal([told], lua.Run($"return tostring(select(2, pcall(function() {mistake} end)))", "story"));
        // debug.traceback adds a trace only to strings and returns other values as they are, so
        // this also shows that the handler is given a string.
        Assert.StartsWith(told + "\nstack traceback:",
            lua.Run($"return select(2, xpcall(function() {mistake} end, debug.traceback))", "story")[0]!.ToString());
    }

    [Fact]
    public void ErrorsSurviveCollections()
    {
        lua.Set("collect", () => GC.Collect(0));
        lua.Run("""
            for i = 1, 3000 do
              local thread = coroutine.wrap(function() return pcall(p.Fail, p) end)
              assert(not thread())
              if i % 100 == 0 then collect() end
            end
            """);
    }

    /// <summary>
    /// The three ways nest differently: plain calls through C#, a callback inside Lua's own gsub,
    /// and a new coroutine at each level. Each must end as a LuaException before the thread's stack
    /// runs out, as .NET cannot catch a stack overflow.
    /// </summary>
    [Theory]
    [InlineData("return p:Call(again)")]
    [InlineData("return ('a'):gsub('a', function() return p:Call(again) end)")]
    [InlineData("return coroutine.wrap(function() return p:Call(again) end)()")]
    public void EndlessRecursionIsAnOrdinaryError(string step)
    {
        var error = Assert.Throws<LuaException>(() => lua.Run($"function again() {step} end again()", "story"));
        Assert.StartsWith("story:1: ", error.Message);
        // It may happen in each frame, and all of it goes into the log.
        Assert.InRange(error.ToString().Length, 100, 10_000);
        Assert.Equal([3], lua.Run("return p:Add(1, 2)"));
    }

    [Fact]
    public void DestroyedObjectsAreNilOrNull()
    {
        using var world = new Stage();
        var made = world.World.Create("Toy");
        lua.Set("toy", made);
        // A destroyed object that is read from a C# member is nil to the script; one the script
        // already has is recognised by IsNull.
        lua.Set("held", new Probe { Anything = made });
        Assert.Equal(["Toy", false], lua.Run("return toy.Name, IsNull(toy)"));
        lua.Set("places", new Dictionary<SceneObject, int> { [made] = 1, [world.World.Create("Other")] = 2 });
        made.DestroyNow();
        Assert.Equal([true, true, true], lua.Run("return IsNull(toy), held.Anything == nil, IsNull(nil)"));
        // A nil key would end Lua's for loop at once, so the entry of the destroyed object has to
        // be passed over for Other to be reached.
        Assert.Equal(["Other", 2], lua.Run("for object, place in pairs(places) do return object.Name, place end"));
    }

    [Fact]
    public void WhatTakesAnyEngineObjectNeedsNoType()
    {
        using var stage = new Stage();
        lua.Set("world", stage.World);
        lua.Set("toy", stage.World.Create("Toy"));
        Assert.Equal(["Toy(Clone)", 2.0], lua.Run("local copy = world:Instantiate(toy, Vector3(1, 2, 3)) return copy.Name, copy.Transform.Position.Y"));
    }

    [Fact]
    public void ScriptsFindComponentsByTheirClass()
    {
        using var stage = new Stage();
        lua.Set("world", stage.World);
        Assert.Equal(["bell", 2, "toy", "bell", 2], lua.Run("""
            local toy = world:Create('toy', nil, Engine.Image)
            for i = 1, 2 do world:Create('bell', toy.Transform, Engine.Camera) end
            local bell = toy:GetBelow(Engine.Camera)
            return bell.Name, #toy:GetAllBelow(Engine.Camera), bell:GetAbove(Engine.Image).Name, bell.Transform:Get(Engine.Camera).Name,
              #world:FindAll(Engine.Camera)
            """));
    }

    [Fact]
    public void NothingStaysBehindThatNobodyHolds()
    {
        // MakeGarbage is a method of its own because locals of this one could keep the objects
        // alive through the collections.
        var gone = MakeGarbage();
        // Several rounds may be needed, since the circle runs through both heaps: one collector
        // has to let go before the other can see that an object is free. Twenty rounds bound the
        // wait.
        for (var i = 0; i < 20 && gone.Any(item => item.IsAlive); i++)
        {
            lua.Tick();
            GC.Collect();
            GC.WaitForPendingFinalizers();
            lua.Tick();
            lua.Collect();
        }

        Assert.DoesNotContain(gone, item => item.IsAlive);
    }

    /// <summary>
    /// Objects in a circle: a script's handler holds the object that holds the handler. And their world, which a script has kept.
    /// </summary>
    private WeakReference[] MakeGarbage()
    {
        using var stage = new Stage();
        var gone = new List<WeakReference>();
        var bind = (LuaFunction)lua.Run("return function(bell) bell.Rung = function() return bell end end")[0]!;
        for (var i = 0; i < 20; i++)
        {
            var bell = stage.World.Create<Bell>("bell");
            bind.Call(bell);
            gone.Add(new(bell));
            bell.Object.DestroyNow();
        }

        // The script keeps the world in a global although the stage is disposed on return; that
        // global must not keep the world alive.
        lua.Set("world", stage.World);
        gone.Add(new(stage.World));
        return [.. gone];
    }

    public sealed class Bell : Component
    {
        [NotStored]
        public Func<object>? Rung;
    }

    [Fact]
    public void WhatIsGoneIsTakenForNothingElse()
    {
        var gone = KeepGoneToy();
        for (var i = 0; i < 20 && gone.IsAlive; i++)
        {
            lua.Tick();
            GC.Collect();
        }

        using var stage = new Stage();
        // A new Transform is made after the wait for the old one to be collected. gone must
        // neither turn into it nor forget its class: IsNull is true, and Pick still chooses the
        // transform overload.
        lua.Set("toy", stage.World.Create("Toy").Transform);
        Assert.Equal([true, "transform", "transform"], lua.Run("return IsNull(gone), p:Pick(gone), p:Pick(toy)"));

        // Lua leaves the keys of weak tables there until its next collection.
        lua.Run("""
            local numbers, others = setmetatable({}, { __mode = 'k' }), {}
            for i = 1, 50 do numbers[Probe(i)] = i end
            collectgarbage()
            for i = 51, 100 do others[i] = Probe(i) end
            for probe, number in pairs(numbers) do assert(IsNull(probe) or probe.Number == number) end
            """);
    }

    /// <summary>Nobody knows when the collector comes.</summary>
    [Fact]
    public void WhatIsGoneAnswersAsBeforeWhenTheCollectorHasTakenIt()
    {
        // The script writes to destroyed objects and then reads them back, so it also covers state
        // that has to survive without the C# object, such as Position.Y being 2 after the
        // assignment.
        const string speak = """
            for _, root in pairs(roots) do root:SetActive(root ~= goneObject) end
            gone.Position = Vector3(1, 2, 3)
            goneObject:SetActive(false)
            goneObject:Destroy()
            return IsNull(gone), gone.IsDestroyed, gone.Position.Y, tostring(gone), goneObject.IsActive, gone == goneObject, gone.Id == id,
              goneWorld.IsClosed, IsNull(goneWorld), gonePart.Object.Name
            """;
        using var stage = new Stage();
        using var _ = stage.World.Use();
        lua.Set("roots", stage.World.Roots);
        KeepGonePart(stage.World.Create("Other"));
        KeepGoneToy();
        // The first answers come before collections are forced; the same helpers then make a
        // second set, which is asked after its toy has been collected.
        var before = lua.Run(speak);
        KeepGonePart(stage.World.Create("Other"));
        var gone = KeepGoneToy();
        for (var i = 0; i < 20 && gone.IsAlive; i++)
        {
            lua.Tick();
            GC.Collect();
        }

        Assert.False(gone.IsAlive);
        Assert.Equal(before, lua.Run(speak));
        Assert.Equal([true, true, 2.0, "Toy (Transform, destroyed)", false, false, true, true, false, "Other"], before);
    }

    private void KeepGonePart(SceneObject place)
    {
        var part = place.Add<Bell>();
        lua.Set("gonePart", part);
        part.DestroyNow();
    }

    private WeakReference KeepGoneToy()
    {
        using var stage = new Stage();
        var toy = stage.World.Create("Toy").Transform;
        lua.Set("gone", toy);
        lua.Set("goneObject", toy.Object);
        lua.Set("goneWorld", stage.World);
        lua.Set("id", toy.Id);
        toy.Object.DestroyNow();
        return new(toy);
    }

    [Fact]
    public void AMapMayBeAskedForAnyNumberOfKeys() =>
        Assert.Equal([1], lua.Run("local sum = p.Map.a for i = 1, 300000 do sum = sum + (p.Map['key ' .. i] or 0) end return sum"));

    [Fact]
    public void ModulesComeFromLoaders()
    {
        // A loader returns null for a name it does not know and may replace the name by a path,
        // which then stands in error messages. The byte order mark before the script must be
        // skipped, as Lua's grammar has no place for it.
        lua.AddLoader((ref string name) =>
        {
            if (name != "toys.car") return null;
            name = "toys/car.lua";
            return "\uFEFFloads = (loads or 0) + 1 return { wheels = 4, fail = function() error('flat') end }"u8.ToArray();
        });
        // The second require gives the kept module, so the script has run once and loads is 1.
        Assert.Equal([4, 1], lua.Run("return require('toys.car').wheels + 0 * require('toys.car').wheels, loads"));
        Assert.Contains("toys/car.lua:1: flat", Assert.Throws<LuaException>(() => lua.Run("require('toys.car').fail()")).Message);
        Assert.Contains("no script 'nothing'", Assert.Throws<LuaException>(() => lua.Run("require 'nothing'")).Message);

        // Given out once, as the client's scripts are.
        var scripts = new Dictionary<string, byte[]> { ["egg"] = "return require 'hen'"u8.ToArray(), ["hen"] = "return require 'egg'"u8.ToArray() };
        // Remove hands a script out a single time. egg needs hen, hen needs egg again, and as egg
        // is not finished yet, the loader is asked once more and has nothing left.
        lua.AddLoader((ref string name) => scripts.Remove(name, out var script) ? script : null);
        Assert.Contains("'egg' is given once", Assert.Throws<LuaException>(() => lua.Run("require 'egg'")).Message);
    }

    [Fact]
    public void ReadingAndCallingAllocatesNothing()
    {
        lua.Run("function work() local x for i = 1, 1000 do x = p.Number + p.Half x = p:Add(i, 2) x = p.List end end");
        var work = lua.Get<Action>("work")!;
        Allocation.None(work);
    }

    [Fact]
    public void GlobalsAndTablesAreReachedFromOutside()
    {
        lua.Run("game = { level = { number = 3, start = function(a, b) return a .. b end } }");
        // Paths are followed step by step. A missing step gives null, while a value of the wrong
        // kind throws and names the path.
        Assert.Equal(3, lua.Get<int>("game.level.number"));
        Assert.Equal("xy", lua.Get<Func<string, string, string>>("game.level.start")!("x", "y"));
        Assert.Null(lua.Get<Action>("game.nothing.there"));
        Assert.StartsWith("game.level: ", Assert.Throws<LuaException>(() => lua.Get<Action>("game.level")).Message);
        lua.Set("game.level.number", 4);
        // The table is a live reference and no copy: changes are seen on both sides.
        var level = lua.Get<LuaTable>("game.level")!;
        Assert.Equal(4, level["number"]);
        level["number"] = 5;
        Assert.Equal([5], lua.Run("return game.level.number"));
        Assert.Equal(2, level.Pairs().Count);

        var own = lua.NewTable();
        own["x"] = 1;
        // The third argument replaces the globals of this script: it finds x, does not see game,
        // and its y does not reach the runtime's own globals.
        Assert.Equal([1, null], lua.Run("y = 2 return x, game", "own", own));
        Assert.Null(lua.Get<object>("y"));
    }

    [Fact]
    public void AReleasedFunctionStaysForItsOtherHolders()
    {
        lua.Run("function f() return 1 end");
        var first = lua.Get<LuaFunction>("f")!;
        var second = lua.Get<LuaFunction>("f")!;
        // Both requests give one object that counts its holders. It takes as many calls of Dispose
        // as there were requests before Call throws; a later request starts afresh.
        Assert.Same(first, second);
        first.Dispose();
        Assert.Equal([1], second.Call());
        second.Dispose();
        Assert.Throws<ObjectDisposedException>(() => second.Call());
        Assert.Equal([1], lua.Get<LuaFunction>("f")!.Call());
    }

    [Fact]
    public void ThreadsTakeTurnsAndAWaitLetsThemIn()
    {
        var sum = 0;
        // The addition is not atomic. 4 threads with 200 calls make exactly 800 because scripts
        // run one at a time.
        lua.Set("add", (int value) => sum += value);
        lua.Set("wait", () =>
        {
            var threads = Enumerable.Range(0, 4).Select(_ => new Thread(() =>
            {
                for (var i = 0; i < 200; i++) lua.Run("add(1)");
            })).ToArray();
            foreach (var thread in threads) thread.Start();
            // The calling thread holds the Lua lock here. Joining without lending it would wait
            // forever for threads that wait for the lock.
            LuaLock.Free(() =>
            {
                foreach (var thread in threads) thread.Join();
            });
        });
        // The wait happens inside a coroutine, and the local has to be intact after other threads
        // have used the runtime.
        lua.Run("local before = 5 coroutine.wrap(function() wait() end)() assert(before == 5)");
        Assert.Equal(800, sum);
    }

    /// <summary>Nothing may change while the card, the fonts or physics are at it.</summary>
    [Fact]
    public void DuringAFrameNoScriptIsAtWorkElsewhere()
    {
        var other = new Thread(() => lua.Run("x = 1"));
        using (LuaLock.KeepOthersOut())
        {
            other.Start();
            // The thread cannot finish as long as the lock is kept, and 50 milliseconds are given
            // to show it. x is therefore nil until Free lets the thread in.
            Assert.False(other.Join(50));
            Assert.Equal([null], lua.Run("return x"));
            LuaLock.Free(other.Join);
            Assert.Equal([1], lua.Run("return x"));
        }
    }

    [Fact]
    public void WhoeverWaitsGoesOnWhereHeWas()
    {
        AutoResetEvent[] begun = [new(false), new(false), new(false)], over = [new(false), new(false), new(false)];
        var results = new object?[2];
        // wait announces itself through begun, sleeps without the lock until over is set, and
        // calls next with the lock held again.
        lua.Set("wait", (int number, Action next) =>
        {
            LuaLock.Free(() =>
            {
                begun[number].Set();
                over[number].WaitOne();
            });
            next();
        });
        // The first script pauses at 0 and the second at 2; the first goes on and pauses at 1
        // inside its callback; the second fills 100 entries and ends; then the first adds y = 2 to
        // x = 1. The results are 3 and 100, so neither has lost its locals to the other.
        var first = Start(0, "local x = 1 wait(0, function() local y = 2 wait(1, function() x = x + y end) end) return x");
        begun[0].WaitOne();
        var second = Start(1, "local t = {} wait(2, function() for i = 1, 100 do t[i] = tostring(i) end end) return #t");
        begun[2].WaitOne();
        // While the second one still waits, the first goes on to its next wait.
        over[0].Set();
        begun[1].WaitOne();
        over[2].Set();
        second.Join();
        over[1].Set();
        first.Join();
        Assert.Equal([3, 100], results);

        Thread Start(int place, string script)
        {
            var thread = new Thread(() => results[place] = lua.Run(script)[0]);
            thread.Start();
            return thread;
        }
    }

    [Fact]
    public void EnvironmentsAreApart()
    {
        using var other = new LuaRuntime(lua.Types);
        // Here one runtime calls into another. The x set there gives 4 and stays there, as x is
        // nil in the calling script.
        lua.Set("ask", (string text) => other.Run("x = 2 return " + text)[0]);
        Assert.Equal([4, null], lua.Run("return ask('x + 2'), x"));
        Assert.Throws<ArgumentException>(() => other.Set("t", lua.NewTable()));
        lua.Set("finish", (Action)other.Dispose);
        lua.Set("end_myself", (Action)lua.Dispose);
        // A runtime cannot be ended by a script it is running, but such a script may end another
        // runtime.
        Assert.Throws<LuaException>(() => lua.Run("end_myself()"));
        lua.Run("finish()");
        Assert.Throws<ObjectDisposedException>(() => other.Run("return 1"));
    }

    [Fact]
    public void AListenerSaysNothingAfterTheEndOfItsScripts()
    {
        var other = new LuaRuntime();
        var listener = ((LuaFunction)other.Run("return function(x) return x + 1 end")[0]!).As<Func<int, int>>();
        var pet = ((LuaTable)other.Run("return { Ask = function() return 5 end }")[0]!).As<IPet>();
        Assert.Equal((8, 5), (listener(7), pet.Ask("")));
        // After the end of the runtime, delegates and interfaces made from it answer with the
        // default, 0, and do not throw.
        other.Dispose();
        Assert.Equal((0, 0), (listener(7), pet.Ask("")));
    }

    [Fact]
    public void AFunctionThatWasLetGoSaysNothingWhenItsScriptsEndAsItIsCalled()
    {
        var other = new LuaRuntime();
        var function = (LuaFunction)other.Run("return function(x) return x + 1 end")[0]!;
        var listener = function.As<Func<int, int>>();
        function.Dispose();
        var thread = Environment.CurrentManagedThreadId;
        // The event comes as soon as an exception is thrown, before a catch block runs, so the
        // runtime ends in the middle of the call. It covers the whole process, hence the
        // comparison of threads in End.
        AppDomain.CurrentDomain.FirstChanceException += End;
        var answer = listener(7);
        AppDomain.CurrentDomain.FirstChanceException -= End;
        Assert.Equal(0, answer);

        void End(object? sender, FirstChanceExceptionEventArgs thrown)
        {
            if (Environment.CurrentManagedThreadId == thread) other.Dispose();
        }
    }

    /// <summary>Those of downloads wait for the end of a frame, and scripts may end in it.</summary>
    [Fact]
    public void ThreadsThatWaitForScriptsWhichEndHearNothing()
    {
        var other = new LuaRuntime();
        var listener = ((LuaFunction)other.Run("return function(x) return x + 1 end")[0]!).As<Func<int, int>>();
        var pet = ((LuaTable)other.Run("return { Ask = function() return 5 end }")[0]!).As<IPet>();
        var answers = new object?[2];
        var threads = new[] { () => listener(7), () => pet.Ask("") }.Select((ask, i) => new Thread(() =>
        {
            try
            {
                answers[i] = ask();
            }
            catch (Exception error)
            {
                // An exception left uncaught on a thread would end the process, so its message is
                // kept and shows up in the comparison below.
                answers[i] = error.Message;
            }
        })).ToArray();
        using (LuaLock.KeepOthersOut())
        {
            foreach (var thread in threads) thread.Start();
            // Both threads must be blocked in their calls before the runtime ends, or they would
            // test a call made afterwards. The 60 seconds are only an upper bound.
            Assert.True(SpinWait.SpinUntil(() => Array.TrueForAll(threads, thread => thread.ThreadState.HasFlag(System.Threading.ThreadState.WaitSleepJoin)), 60_000));
            other.Dispose();
        }

        foreach (var thread in threads) thread.Join();
        Assert.Equal([0, 0], answers);
    }
}
