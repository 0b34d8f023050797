/*
 * Checks the components that tie scene objects to Lua tables: asking for a table, finding it by
 * module name, filling it with typed values and passing engine events to its functions. Later
 * tests reach drawing, glow, managers, pools, text tables and animation mirrors. Each test gets
 * its own stage, Lua runtime and game object. Most build a thing with Make, give it a table as
 * luaComp and then bind relays, because binding needs the table to be there.
 */
using DiviveZeri.lib_Ordwin;
using DiviveZeri.lib_Ordwin.Helper;
using DiviveZeri.lib_Ordwin.ImageEffects;
using DiviveZeri.lib_Ordwin.MonoFunc;
using DiviveZeri.lib_Ordwin.QuibG;
using Engine.Lua;
using Zuz.Script;

namespace Tests.ScriptGames;

[Collection("client")]
public sealed class LuaObjectTests : IDisposable
{
    private readonly Stage stage = new();
    private readonly LuaRuntime lua = new(LuaEnvironment.Types);
    private readonly SceneObject game;
    private readonly List<string> asked = [];

    public LuaObjectTests()
    {
        game = stage.World.Create("Game");
        // This delegate only notes the name and makes no table, so a test that needs one must set
        // luaComp itself.
        game.Add<QuibGame>().createLuaComponentDel = thing => asked.Add(thing.Name);
    }

    public void Dispose()
    {
        // The stage goes first, so components that hold Lua tables are torn down while the runtime
        // still exists.
        stage.Dispose();
        lua.Dispose();
    }

    /// <summary>
    /// Builds a template, prepares its parts with Author and returns the module of a clone, placed
    /// under the game unless a parent is given. The clone's object is called name(Clone), but
    /// luaName stays the plain name, and lookups go by that.
    /// </summary>
    private LuaMono Make<T>(string name, Transform? parent = null) where T : LuaMono
    {
        var made = new SceneObject(name);
        made.Add<T>().luaName = name;
        // The loop runs over a copy of the list, so Author may add components without breaking it.
        foreach (var part in made.Components.ToArray()) part.Author();
        return stage.World.Instantiate(made, parent != null ? parent : game.Transform).Get<T>()!;
    }

    private LuaTable Table(string fields) => (LuaTable)lua.Run($"return {{ {fields} }}")[0]!;

    [Fact]
    public void TablesAreAskedForWhenTheGameHasStarted()
    {
        var template = new SceneObject("All");
        // The plain module becomes the first child and the singleton the second, the reverse of
        // the order expected below. That shows that singletons are asked for first, wherever they
        // stand.
        foreach (var single in (bool[])[false, true])
        {
            var child = new SceneObject(single ? "manager" : "thing");
            child.Transform.SetParent(template.Transform);
            if (single) child.Add<LuaMonoSingleton>();
            else child.Add<LuaMono>();
        }

        stage.World.Instantiate(template, game.Transform);
        stage.Frames(5);
        Assert.Empty(asked);
        game.Add<QuibGameEntry>();
        stage.Frames(5);
        Assert.Equal(["manager", "thing"], asked);
        // Once the game has started, a new module is asked for as soon as it is made, with no
        // frame in between.
        Make<LuaMono>("late");
        Assert.Equal("late(Clone)", asked[^1]);
    }

    [Fact]
    public void OthersFindATableByTheNameOfItsModule()
    {
        var parent = Make<LuaMono>("parent");
        var child = Make<LuaMono>("child", parent.Transform);
        // A second module of the same name, so the single lookup must return the first child and
        // the plural one must count both.
        Make<LuaMono>("child", parent.Transform).luaComp = Table("number = 2");
        parent.luaComp = Table("number = 0");
        child.luaComp = Table("number = 1");
        Assert.Same(parent.luaComp, child.GetLuaCompInParent("parent"));
        Assert.Same(child.luaComp, parent.GetLuaCompInChildren("child"));
        Assert.Equal(2, parent.GetLuaCompsInChildren("child").Count);
        Assert.Null(parent.GetLuaComp("parent"));
        // Called through its class because an instance method hides an extension that fits the
        // same call. The two differ: the instance method above gives null for the module's own
        // name, and this one gives its table.
        Assert.Same(parent.luaComp, LuaMonoExt.GetLuaComp(parent, "parent"));
        child.Object.SetActive(false);
        // An inactive child is passed over, which leaves one of the two.
        Assert.Single(LuaMonoExt.GetLuaCompsInChildren(parent.Object, "child"));
        Assert.False(parent.luaBehaviour!.Enabled);
        parent.luaBehaviour.Enabled = true;
        // Being enabled is not carried into a clone: the source's behaviour was switched on just
        // above, yet the copy's starts switched off.
        Assert.False(stage.World.Instantiate(parent).luaBehaviour!.Enabled);
    }

    [Fact]
    public void EachOfTwoModulesHearsOfTheLifeOfTheirThing()
    {
        var thing = new SceneObject("Thing", typeof(LuaMono), typeof(LuaMono));
        foreach (var part in thing.Components.ToArray()) part.Author();
        lua.Run("heard = ''");
        // Each module writes its own index into one global text, so "01" proves that both have a
        // behaviour of their own and that their Start functions ran in component order.
        foreach (var (i, module) in stage.World.Instantiate(thing, game.Transform).GetAll<LuaMono>().Index())
        {
            module.luaBehaviour!.isStaticType = false;
            module.luaBehaviour.Enabled = true;
            module.luaBehaviour.BindLuaTable(Table($"Start = function() heard = heard .. '{i}' end"));
        }

        stage.Frames();
        Assert.Equal("01", lua.Get<string>("heard"));
    }

    [Fact]
    public void ALevelGivesTypedValuesToThoseWhoAskForThem()
    {
        var data = Make<LuaMono>("thing").Object.Add<LuaData>();
        // The key lives is given twice. Both entries are kept until the duplicates are removed,
        // and the later value, 4, wins in the table as well as in the cleaned list.
        data.Give("speed", 1.25f).Give("way", new Vector3(0.125f, 2, -3)).Give("color", new Color(1, 0.5f, 0, 1)).Give("lives", 3)
            .Give("names", new List<string> { "a", "b" }).Give("room", new Bounds(default, new(4, 5, 6)))
            .Give("friend", game).Give("unknown", 1).Give("lives", 4);
        // A type may be named by a text or by the type itself. Only keys in this list reach the
        // table, so unknown stays nil although a value was given for it.
        var table = Table("""
            _DefineList = { { name = 'speed', type = 'float' }, { name = 'way', type = Vector3 }, { name = 'color', type = Engine.Color }, { name = 'lives', type = 'int' },
              { name = 'friend', type = Engine.SceneObject }, { name = 'room', type = Engine.Bounds } }
            """);
        data.InitLua(table);
        lua.Set("thing", table);
        // Lua prints whole floats with a decimal part, so -3.0 and 6.0 arrived as floats and 4 as
        // an integer. Max.Z is 6, so the second argument of Bounds is not a full size, which would
        // give 3.
        Assert.Equal("1.25 0.125 -3.0 0.5 4 Game 6.0 nil", lua.Run("""
            return table.concat({ thing.speed, thing.way.X, thing.way.Z, thing.color.G, thing.lives, thing.friend.Name, thing.room.Max.Z,
              tostring(thing.unknown) }, ' ')
            """)[0]);
        var links = new SceneObject("Links").Add<QuibReferCollection>();
        // The link points outside the template being cloned, so the clone still refers to the game
        // itself.
        links.data = [new() { key = "gate", gameObject = game }];
        stage.World.Instantiate(links.Object).Get<QuibReferCollection>()!.Bind(table);
        Assert.Equal("Game", lua.Run("return thing.gate.Name")[0]);
        data.SerializedValuesRemoveSameKey();
        Assert.Equal("(0.125, 2, -3)", data.SerializedValues![1].jsonStr);
        Assert.Equal("4", Assert.Single(data.SerializedValues, value => value.key == "lives").jsonStr);
    }

    /// <summary>
    /// A number is unwrapped from its obj field, but a request for a string returns the text
    /// untouched. A part over 255 or a missing coordinate throws, and the failure is also logged
    /// once.
    /// </summary>
    [Theory]
    [InlineData("(1.5, 2, -3)", typeof(Vector3), "<1.5, 2, -3>")]
    [InlineData("RGBA(255, 128, 0, 255)", typeof(Color32), "Color32 { R = 255, G = 128, B = 0, A = 255 }")]
    [InlineData("{\"obj\":7}", typeof(int), "7")]
    [InlineData("{\"obj\":7}", typeof(string), "{\"obj\":7}")]
    [InlineData("RGBA(256, 0, 0, 255)", typeof(Color32), null)]
    [InlineData("(1, 2)", typeof(Vector3), null)]
    public void ValuesAreReadFromTheirTexts(string text, Type type, string? value)
    {
        using var log = new LogProbe(text);
        if (value is null) Assert.ThrowsAny<Exception>(() => LuaData.JsonToValue(text, type));
        else Assert.Equal(value, LuaData.JsonToValue(text, type)!.ToString());
        Assert.Equal(value is null ? 1 : 0, log.Entries.Count);
    }

    [Fact]
    public void ARelayCallsOnlyWhatTheTableHas()
    {
        var mono = Make<LuaMono>("thing");
        var relay = mono.Object.Add<LuaMonoEvent_Mouse>();
        var touch = (IColliderTouch)relay;
        // Before binding, a touch is silently ignored, while binding without a table throws.
        touch.OnTouchDown();
        Assert.Throws<InvalidOperationException>(() => relay.Bind(mono));
        lua.Run("heard = ''");
        mono.luaComp = Table("name = 'a', OnMouseDown = function(self) heard = heard .. self.name end, OnMouseUpAsButton = function() heard = heard .. '!' end");
        relay.Bind(mono);
        touch.OnTouchEnter();
        touch.OnTouchDown();
        touch.OnTouchOver();
        touch.OnTouchUp();
        // The a comes from self.name, so the table is passed as self; the ! comes from the
        // release. Entering and hovering have no function in the table and add nothing.
        Assert.Equal("a!", lua.Get<string>("heard"));
        Assert.Null(relay.onMouseOver);
        // Hovering can be reported every frame, so a relay with nothing to call must not allocate.
        Allocation.None(() =>
        {
            for (var i = 0; i < 100; i++) touch.OnTouchOver();
        });

        var clicks = mono.Object.Add<LuaMonoEvent_PointerClick>();
        mono.luaComp = Table("OnPointerClick = function() heard = 'click' end");
        clicks.Bind(mono);
        // The function alone is not enough. Without its flag a pointer event stays unbound, and a
        // flag set later takes effect only at the next Bind.
        Assert.Null(clicks.onPointerClick);
        clicks.hasOnPointerClick = true;
        clicks.Bind(mono);
        clicks.OnPointerClick(null!);
        Assert.Equal("click", lua.Get<string>("heard"));
    }

    /// <summary>Adds relays of these kinds and binds them to the table.</summary>
    private static void Bind(LuaMono mono, params Type[] kinds)
    {
        foreach (var kind in kinds)
        {
            var relay = (LuaMonoEvent)mono.Object.Add(kind);
            // A level says which of its pointer events the table wants.
            foreach (var flag in kind.GetFields().Where(field => field.Name.StartsWith("hasOn", StringComparison.Ordinal))) flag.SetValue(relay, true);
            // Must come after the flags are set, because Bind reads them.
            relay.Bind(mono);
        }
    }

    [Theory, InlineData(false), InlineData(true)]
    public void ATableHearsWhatItsThingTouchesAndBreaks(bool flat)
    {
        Physics.Toy.Floor(stage.World, flat);
        Physics.Toy.Block(stage.World, flat, new(0, 0.5f, 0), Vector3.One, true);
        var mono = Make<LuaMono>("thing");
        mono.Transform.Position = new(0, 3, 0);
        Physics.Toy.AddBox(mono.Object, flat, Vector3.One);
        Physics.Toy.AddBody(mono.Object, flat).Mass = 10;
        // Under ordinary gravity a mass of 10 pulls with about 98, well over 50, so the joint
        // gives way and the thing falls.
        mono.Object.Add<FixedJoint>().BreakForce = 50;
        var rain = new SceneObject("Rain").Add<Emitter>();
        rain.Hits = flat ? ParticleHits.Flat : ParticleHits.Deep;
        rain.Lifetime = 2;
        rain.Rate = 10;
        // Drops start at rest and are drawn down at 10, so from a height of 5 they reach the
        // ground in one second, within both their lifetime and the two seconds played.
        rain.Speed = 0;
        rain.Pull = new(0, -10, 0);
        stage.World.Instantiate(rain.Object).Transform.Position = new(0, 5, 0);
        lua.Run("heard = {}");
        var end = flat ? "2D" : "";
        // Only functions with the ending of the tested physics are defined. Relays of both kinds
        // are bound below, and those of the other kind find nothing to call. A flat break brings a
        // force vector, a deep one a plain number in obj.
        mono.luaComp = Table($"""
            OnCollisionStay{end} = function(self, contact) heard[1] = contact.Other.Name end,
            OnTriggerStay{end} = function(self, other) heard[2] = other.Name end,
            OnJointBreak{end} = function(self, broken) heard[3] = ({(flat ? "broken.Force:Length()" : "broken.obj")}) > 50 end,
            OnParticleCollision = function(self, other) heard[4] = other.Name end
            """);
        Bind(mono, typeof(LuaMonoEvent_OnCollideStay), typeof(LuaMonoEvent_OnCollideStay2D), typeof(LuaMonoEvent_OnTriggerStay),
            typeof(LuaMonoEvent_OnTriggerStay2D), typeof(LuaMonoEvent_Joint), typeof(LuaMonoEvent_Particle));
        stage.Seconds(2);
        Assert.Equal(["Block", "Trigger", true, "Rain(Clone)"], lua.Run("return heard[1], heard[2], heard[3], heard[4]"));
    }

    [Fact]
    public void ATableHearsOfFingersCamerasMotionsAndTheProgram()
    {
        var camera = stage.World.Create<Camera>("Eye");
        camera.Transform.Position = new(0, 0, -10);
        var picture = stage.World.Create<Image>("Picture", stage.World.Create<CanvasRaycaster>("Canvas").Canvas.Transform);
        var names = "OnPointerEnter OnBeginDrag OnDrag OnEndDrag OnBecameVisible OnBecameInvisible OnWillRenderObject OnAnimatorMove OnAnimatorIK "
            + "OnApplicationFocus OnApplicationPause OnApplicationQuit";
        // One function is made for each name, and it skips a name equal to the last one heard, so
        // many OnDrag calls in a row show up as one.
        lua.Run($$"""
            heard, all = {}, {}
            for name in ('{{names}}'):gmatch '%S+' do
              all[name] = function(self, about) if heard[#heard] ~= name then heard[#heard + 1] = name end end
            end
            """);
        // Returns the names heard so far and clears them, so each check sees only what happened
        // since the one before.
        string Heard() => (string)lua.Run("local said = table.concat(heard, ' ') heard = {} return said")[0]!;

        var touched = picture.Object.Add<LuaMono>();
        var seen = Make<LuaMono>("thing");
        touched.luaComp = seen.luaComp = lua.Get<LuaTable>("all");
        Bind(touched, typeof(LuaMonoEvent_PointerMove), typeof(LuaMonoEvent_PointerDrag));
        stage.Drag(new(360, 640), new(380, 700));
        Assert.Equal("OnPointerEnter OnBeginDrag OnDrag OnEndDrag", Heard());

        seen.Object.Add<SpriteRenderer>().Sprite = new(new Texture(1, 1, [255, 255, 255, 255]), new(0, 0, 1, 1), Vector2.Zero);
        Bind(seen, typeof(LuaMonoEvent_Visibility), typeof(LuaMonoEvent_Render));
        stage.Frames();
        // OnWillRenderObject comes from listing what the camera draws, not from the frame. Further
        // down, a frame without this call makes the thing visible but brings no such event.
        stage.World.Drawing.List(camera, new());
        // The camera stands at -10 and sees the thing at 0, so -20 is behind it.
        seen.Transform.Position = new(0, 0, -20);
        stage.Frames();
        stage.World.Drawing.List(camera, new());
        Assert.Equal("OnBecameVisible OnWillRenderObject OnBecameInvisible", Heard());
        seen.Transform.Position = default;
        stage.Frames();
        // Switching off a thing in view counts as becoming invisible.
        seen.Object.SetActive(false);
        Assert.Equal("OnBecameVisible OnBecameInvisible", Heard());
        // Put behind the camera before it is switched on again, so that no visibility events mix
        // with the next check.
        seen.Transform.Position = new(0, 0, -20);
        seen.Object.SetActive(true);

        seen.Object.Add<Animator>();
        Bind(seen, typeof(LuaMonoEvent_Animator), typeof(LuaMonoEvent_Application));
        stage.Frames();
        stage.World.Device.RaiseFocusChanged(false);
        stage.World.Device.RaisePaused(true);
        stage.World.Device.RaiseQuitting();
        Assert.Equal("OnAnimatorMove OnAnimatorIK OnApplicationFocus OnApplicationPause OnApplicationQuit", Heard());
    }

    [Fact]
    public void AScriptDrawsShapesForTheCamerasThatItMeans()
    {
        var camera = stage.World.Create<Camera>("Eye");
        game.Get<QuibGame>()!.mainCam = camera;
        camera.IsFlat = true;
        var mono = Make<LuaMono>("thing");
        mono.luaComp = Table("OnDrawShapesMainCam = function() DiviveZeri.lib_Ordwin.ShapeBatch.Rectangle(Vector3(0, 0, 5), Vector2(2, 2), Engine.Color.White) end");
        var relay = mono.Object.Add<LuaMonoEvent_ShapeDrawer>();
        relay.hasMainCam = true;
        relay.Bind(mono);
        var painter = new Painter();
        // The first case is repeated to show that shapes do not pile up: four corners again, not
        // eight. Mask 2 leaves out the thing's layer, which matters only while useCullingMasks is
        // on, and without hasMainCam nothing is drawn.
        foreach (var (mask, isOnLayers, isOn, corners) in
            ((int, bool, bool, int)[])[(-1, true, true, 4), (-1, true, true, 4), (2, true, true, 0), (2, false, true, 4), (-1, false, false, 0)])
        {
            camera.LayerMask = mask;
            relay.useCullingMasks = isOnLayers;
            relay.hasMainCam = isOn;
            stage.World.Drawing.List(camera, painter);
            Assert.Equal(corners, painter.Vertices.Length);
        }
    }

    [Fact]
    public void TheGlowOfACameraFollowsItsValues()
    {
        var bloom = stage.World.Create<Bloom>("Eye");
        bloom.material = new("Pictures/Bloom");
        // Even a picture of 4 by 6 gets one level and not none.
        Assert.Equal((8, 1), (bloom.CountLevels(1080, 1920), bloom.CountLevels(4, 6)));
        bloom.SetValues();
        Assert.Equal(new System.Numerics.Vector4(1, 1, 0, 10000), bloom.bloomData);
        bloom.BloomColor = Color.Black;
        bloom.SetValues();
        // Black is replaced by white here: the material gets all ones.
        Assert.Equal(System.Numerics.Vector4.One, bloom.material.Values.Get("_BloomColor"));
        bloom.BloomDiffusion = 0;
        bloom.BloomAmount = 0;
        // With no diffusion and no amount the component asks for no picture stage at all.
        Assert.Equal(PictureStage.None, bloom.PictureStage);
    }

    [Fact]
    public void ManagersInLuaAreFoundByTheirNames()
    {
        lua.Set("score", Make<LuaMonoSingleton>("score"));
        // The script calls QuibGame through its type and not through an object, so the stage's
        // world must be the one in use.
        using var _ = stage.World.Use();
        Assert.Equal([true, true], lua.Run("""
            local game = DiviveZeri.lib_Ordwin.QuibG.QuibGame
            game.AddMgrByName(score, 'Score')
            return game.GetMgrByName('Score') == score, game.IsAllAysncInited()
            """));
    }

    /// <summary>Of objects, or of a component that they all have.</summary>
    [Fact]
    public void ScriptsLendAndTakeBackWhatTheyPool()
    {
        var horn = new SceneObject("Horn", typeof(SoundSource)).Get<SoundSource>()!;
        var pools = new SceneObject("Pools");
        // This pool is known by the name bugles without any call to WarmPool.
        pools.Add<Quib.QuibPoolMgr>().poolRefer = new() { list = [new(horn, "bugles")] };
        stage.World.Instantiate(pools, game.Transform);
        lua.Set("templates", new Quib.QuibReferSo { list = [new(new SceneObject("Coin"))] });
        lua.Set("horn", horn);
        using var _ = stage.World.Use();
        // The horn keeps its volume of 0.5 through return and reuse, so a pool does not reset what
        // a borrower changed. The bugles pool made its own copy from the template, still at 1.0. A
        // pool of components lends the component, a pool of objects the object.
        Assert.Equal([true, "Coin(Clone)", 0.5, 1.0], lua.Run("""
            local game = DiviveZeri.lib_Ordwin.QuibG.QuibGame
            game.WarmPool('coins', templates:Get('Coin'), 1)
            game.WarmPool('horns', horn, 1)
            local first = game.PoolObject('horns', nil)
            first.Volume = 0.5
            game.ReturnObject(first)
            local again = game.PoolObject('horns', nil)
            return again == first, game.PoolObject('coins', Vector3(0, 1, 0), Quaternion.Identity).Name, again.Volume, game.PoolObject('bugles').Volume
            """));
    }

    [Fact]
    public void TablesOfTextAreReadByTheirTypes()
    {
        var config = stage.World.Create<ConfigMgr>("Config");
        // After a note line come the names, then the types, then the data. Rows count from 1 and
        // the short one is left out, so row 2 is the one that starts with 4.
        var table = config.ConvertCSVtoDataTable("note\r\nlives,speed,open,way,odd\r\nint,float,bool,int[],date\r\n3,0.5,True,1+2,x\r\ntoo,short\r\n4,1,false,3,y");
        var row = Table("");
        using var log = new LogProbe();
        config.SetLuaValue(table, 0, row);
        config.SetLuaValue(table, 2, row);
        // An int[] cell arrives as its plain text, and a type that is not supported is logged and
        // leaves the field nil.
        Assert.Equal((4, 1.0, false, "3", null), (row["lives"], row["speed"], row["open"], row["way"], row["odd"]));
        Assert.Equal(["index cannot be 0", "not supported type : date"], log.Texts);
    }

    [Fact]
    public void AMirrorFollowsAMixtureOfMotions()
    {
        var figure = stage.World.Create("Figure").Add<Animator>();
        figure.Controller = new()
        {
            Parameters = [new("x", ParameterKind.Number), new("y", ParameterKind.Number)],
            States = [new("move", null) { Blend = [new(new("walk", 2, true), 0), new(new("run", 2, true), 1, 1)], BlendX = "x", BlendY = "y" }],
        };
        // The component below pushes these values into the animator, while SyncFrom reads the
        // animator's state back into the mirror.
        var mirror = new AnimationStateSync(figure) { Speed = 0.5f, paraFloat1 = 1, paraFloat2 = 0.25f };
        figure.Object.Add<SyncParameterMono>().sync = mirror;
        stage.Frames();
        Assert.Equal((0.5f, 1f, 0.25f), (figure.Speed, figure.Get("x"), figure.Get("y")));
        stage.Seconds(1);
        mirror.SyncFrom();
        Assert.Equal(2, mirror.Duration);
        // One second at half speed is 0.5 of a motion 2 seconds long, thus 0.25. The tolerance
        // covers the extra frame.
        Assert.Equal(0.25f, mirror.NormalizedTime, 0.02f);
        Assert.True(mirror.IsPlaying);
    }
}
