/*
 * Checks the groundwork of the questions one piece at a time, without playing a question. Nearly
 * each test enters the world that TeaserRoom provides with Use, because the managers are reached
 * through static members, then sets something going and lets the Stage run frames or seconds
 * before it looks at the result. Where files or bundles are needed, the test writes them into the
 * update folder first, and ResourceLoad then reads them from there. The small private classes at
 * the side of the tests take the place of a game, a panel or a record and write down how they were
 * called.
 */
using System.Globalization;
using Kesh;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Behaviour;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.ExSQLite;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Manager;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Pool;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Utils;
using KeshPuzzlewick.SampleFrame02.Scripts.Activity;
using KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager;
using KeshPuzzlewick.SampleFrame02.Scripts.Componet;
using KeshPuzzlewick.SampleFrame02.Scripts.UI.UI;
using KeshPuzzlewick.Scripts.Level;
using Bus = KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager.EventManager;

namespace Tests.Games;

/// <summary>What the questions stand on: timers, records, sounds, bundles, panels and scenes.</summary>
[Collection("client")]
public sealed class TeaserCoreTests : TeaserRoom
{
    /// <summary>
    /// The four middle and outer values hold both ends of the range: 45 and 56 are the last fair
    /// ones, 44 and 57 the first unfair ones.
    /// </summary>
    [Theory, InlineData(44, false), InlineData(45, true), InlineData(50, true), InlineData(56, true), InlineData(57, false)]
    public void ACutIsFairWhenBothPartsAreAboutEqual(int area, bool isFair) =>
        Assert.Equal(isFair, DivideLevelBehavior0.IsFair(DivideLevelBehavior0.Count(area, 20)));

    [Fact]
    public void EachDotIsRubbedAwayOnce()
    {
        using var use = World.Use();
        var level = World.Create<DrawLevelBehavior0>("Level");
        var cover = new Texture(10, 10, [.. Enumerable.Repeat((byte)255, 400)]);
        // Rubs the same stroke twice. The 13 dots must count once, which gives a share of 0.13:
        // enough for the first limit below, too little for the second.
        for (var time = 0; time < 2; time++) level.Rub(cover, new(0, 2, 6, 2, 6, 2));
        Assert.Equal(13, Enumerable.Range(0, 100).Count(dot => cover[dot % 10, dot / 10].A == 0));
        level.Limit = 0.13f;
        Assert.True(level.Check(cover));
        level.Limit = 0.14f;
        Assert.False(level.Check(cover));
    }

    /// <summary>Up, to the left and round a corner as well.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void WhatGoesToAndFroKeepsToItsWay(bool isBody)
    {
        using var use = World.Use();
        var thing = World.Create<ComponentMgr>("Thing");
        thing.AddData(new MoveableData(1) { Speed = 2 });
        // The way goes up to the right and then two units to the left. Its smallest coordinates
        // are (-1, 0) and its largest (1, 1), and no single point has the smallest of both, so
        // both legs must be travelled.
        List<Vector3> way = [new(0, 0, 0), new(1, 1, 0), new(-1, 1, 0)];
        if (isBody)
        {
            var body = thing.Object.Add<Body2D>();
            // A kinematic body is moved by what sets its velocity and not by forces or gravity, so
            // its way depends on the component alone.
            body.Kind = BodyKind.Kinematic;
            thing.AddComponent(new MoveOnPanthPhyComp(thing, body) { Path = way });
        }
        else thing.AddComponent(new MoveOnPathComp(thing) { Path = way });

        var low = Vector3.Zero;
        var high = Vector3.Zero;
        for (var frame = 0; frame < 600; frame++)
        {
            Stage.Frames();
            low = Vector3.Min(low, thing.Transform.Position);
            high = Vector3.Max(high, thing.Transform.Position);
        }

        // Low and high are the corners of the box that the thing has kept to. Both distances
        // together must stay below 0.05, so it may neither turn back too early nor overshoot a
        // corner.
        Assert.True(Vector3.Distance(low, new(-1, 0, 0)) + Vector3.Distance(high, new(1, 1, 0)) < 0.05f, $"from {low} to {high}");
    }

    [Fact]
    public void WhatFliesArrivesAlthoughOthersFail()
    {
        using var use = World.Use();
        // Fails in each frame beside the flight. If one failing update stopped the others, the
        // coins would never arrive.
        MonoMgr.Instance.AddUpdate(() => throw new InvalidOperationException("in each frame"));
        // The call at arrival fails as well, for three coins in turn. The flight has to count an
        // arrival nevertheless, or IsOver would stay false.
        var flight = new FlyAni(new(4, 0, 0), isLocal: false) { Speed = 5, ReachBack = _ => throw new InvalidOperationException("at each arrival") };
        for (var i = 0; i < 3; i++) flight.anis.Add(World.Create("Coin").Transform);
        flight.Init();
        flight.Burst();
        Stage.Seconds(3);
        Assert.True(flight.IsOver);
    }

    /// <summary>Also when each of its calls fails: the next one may go better.</summary>
    [Fact]
    public void ATimerThatIsSetAgainBeginsAnew()
    {
        using var use = World.Use();
        var timers = GameTimers.inst;
        var calls = 0;
        // The count goes up while the text of the exception is being made, so a call is counted
        // although it fails.
        KeshPuzzlewick.Plugins.Corvid.XodaCore.Utils.TimerCallback call = _ => throw new InvalidOperationException($"call {++calls}");
        timers.Add(0.1f, 2, call);
        Stage.Seconds(1);
        // Two calls were asked for and both came: the failure of the first did not cancel the
        // second.
        Assert.Equal(2, calls);
        timers.Add(0.1f, 0, call);
        // The same delegate replaces the timer of the line before. That one would have been due
        // within the 0.4 seconds that follow, in which nothing may be called.
        timers.Add(0.5f, 1, call);
        Stage.Seconds(0.4f);
        Assert.Equal(2, calls);
        Stage.Seconds(0.8f);
        Assert.Equal(3, calls);
        // After its last call a timer has to be forgotten, even though that call failed.
        Assert.False(timers.Exists(call));
    }

    /// <summary>Somebody gave it back before its time was over.</summary>
    [Fact]
    public void ADelayEndsWithWhoeverHadTheThing()
    {
        using var use = World.Use();
        var coin = World.Create("Coin");
        // The pool files a thing under this name, which is why Get("coin") finds it again below.
        coin.Add<PrefabInfo>().prefabName = "coin";
        RecycleManager.Instance.RecycleDelay(1, coin.Transform);
        Stage.Seconds(0.5f);
        RecycleManager.Instance.Recycle(coin);
        Assert.Same(coin, PrefabPoolManager.Instance.Get("coin"));
        // The first delay would have run out half a second into this one. It must not take the
        // coin from its new owner, so the coin is still active afterwards.
        Stage.Seconds(1);
        Assert.True(coin.IsActive);
        // A new delay for the same coin has to work as usual; the one that was dropped must not
        // block it.
        RecycleManager.Instance.RecycleDelay(1, coin.Transform);
        Stage.Seconds(1.1f);
        Assert.False(coin.IsActive);
    }

    /// <summary>Scripts write them, too.</summary>
    [Theory, InlineData("attach '{0}' as other"), InlineData("vacuum into '{0}.new'"), InlineData("select fts3_tokenizer('simple')")]
    public void NoQueryReachesBeyondItsDatabase(string query)
    {
        using var use = World.Use();
        Write("other.db", "");
        // SQLite takes an empty file for an empty database, so no tables have to be prepared.
        Write("data/persistent/own.db", "");
        // The database is opened by its bare name, so its folder has to be among the search paths
        // first.
        FileUtils.Instance.AddSearchPath(At("data/persistent"));
        var database = SQLite.Create("own.db")!;
        // Shows that the database answers at all. Otherwise the refusal in the next line would
        // prove nothing.
        Assert.Equal(SQLite.SQLITE_OK, database.Excute("select 1"));
        // The place for the path is filled with a file that does exist, so attaching it cannot
        // fail for want of a file. The third query has no such place and stays as it is.
        Assert.NotEqual(SQLite.SQLITE_OK, database.Excute(string.Format(CultureInfo.InvariantCulture, query, At("other.db"))));
        SQLite.CloseAll();
    }

    /// <summary>A player, or whoever cleans up for him, may delete what was found before.</summary>
    [Fact]
    public void FilesThatAreGoneAreNoLongerFound()
    {
        using var use = World.Use();
        ResourceLoad.InitResourceLoad();
        ResourceLoad.UpdateResourceLevel(3);
        // Drops what is held in memory, so that the level in the next line comes from the file and
        // not from the object just changed.
        ResourceLoad.ClearLocalAppInfo();
        Assert.Equal(3, ResourceLoad.GetResourceLevel());
        File.Delete(Path.Combine(ResourceLoad.GetUpdateResPath(), PathConst.APP_INFO_FILE_NAME));
        ResourceLoad.ClearLocalAppInfo();
        // With the file gone, the level is the shipped one, 10, and no longer the 3 that was
        // saved.
        Assert.Equal(10, ResourceLoad.GetResourceLevel());
    }

    /// <summary>As a backup or a virus scanner does. The game could not be opened then.</summary>
    [Fact]
    public void WhatWasShippedStandsInForFilesThatSomebodyHolds()
    {
        using var use = World.Use();
        ResourceLoad.InitResourceLoad();
        ResourceLoad.UpdateResourceLevel(3);
        ResourceLoad.ClearLocalAppInfo();
        // FileShare.None makes each further attempt to open the file fail for as long as this
        // block lasts.
        using (File.Open(Path.Combine(ResourceLoad.GetUpdateResPath(), PathConst.APP_INFO_FILE_NAME), FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            ResourceLoad.InitResourceLoad();
            Assert.Equal(10, ResourceLoad.GetResourceLevel());
        }

        ResourceLoad.ClearLocalAppInfo();
        // The 3 is back as soon as the file is free, so the shipped values were only used in its
        // stead and not written over it.
        Assert.Equal(3, ResourceLoad.GetResourceLevel());
    }

    [Fact]
    public void WhatWasShippedIsCopiedUnderItsOwnName()
    {
        using var use = World.Use();
        const string table = "divivezeri/puzzlewick/pkg/release/db/level.db";
        Assert.True(ApkReader.Instance.CopyFile(table, table));
        // The whole path is kept below the persistent folder, and the copy must match byte for
        // byte.
        Assert.Equal(ApkReader.Instance.ReadAll(table), File.ReadAllBytes(Path.Combine(World.Device.Folders.Persistent, table)));
    }

    [Fact]
    public void ARecordComesBackWithAllThatItKept()
    {
        using var use = World.Use();
        // The value is put into what ToDictionary returns. It reaches the record only because that
        // is the dictionary itself and not a copy.
        DataPool.Get<Scores>().Levels.ToDictionary()["first"] = 3;
        DataPool.Get<Scores>().Serialize();
        // Empties the pool, so that the next Get has to read the saved record instead of handing
        // out the same object.
        DataPool.Clear();
        Assert.Equal(3, DataPool.Get<Scores>().Levels.ToDictionary()["first"]);
    }

    /// <summary>It gets itself, half read; and after a failure it is read again.</summary>
    [Fact]
    public void ATableMayAskForItselfWhileItIsRead()
    {
        using var use = World.Use();
        // Both pools are asked while reading still fails. Neither may keep the half-read object,
        // or the calls below would return one whose Seen is null.
        Assert.Throws<InvalidOperationException>(StaticPool.Get<Narcissus>);
        Assert.Throws<InvalidOperationException>(DataPool.Get<Narcissus>);
        Narcissus.Fails = false;
        // Reading asks the pool for the same type again. The pool must then hand out the object it
        // is just reading; starting another would never come to an end.
        Assert.Same(StaticPool.Get<Narcissus>(), StaticPool.Get<Narcissus>().Seen);
        Assert.Same(DataPool.Get<Narcissus>(), DataPool.Get<Narcissus>().Seen);
    }

    [Fact]
    public void SoundsHaveNumbersAndGiveTheirBundleBack()
    {
        using var use = World.Use();
        ResourceLoad.InitResourceLoad();
        Directory.CreateDirectory(ResourceLoad.GetUpdateResPath());
        File.WriteAllBytes(Path.Combine(ResourceLoad.GetUpdateResPath(), "songs"),
            Bundle.Write([("songs", StoredForm.Write(new Sound { Channels = 1, Samples = new short[8820] }))]));
        // Links the name a sound is asked for by with the bundle that holds it; without this entry
        // the file written above would not be found.
        var songs = new AssetInfo { bundleName = "songs", resources = [new() { ResourceName = "assets/beep", ResourcePath = "songs" }] };
        ResourceLoad.SaveJson(new AssetTotalInfo { allAssetBundles = [songs] }, Path.Combine(ResourceLoad.GetUpdateResPath(), PathConst.ASSET_INFO_FILE_NAME));
        ResourceLoad.EnableAssetBundle = true;
        var sounds = SoundManager.Instance;
        // Numbers are given out from 0, one for each call, even when the sound is the same. The
        // second one is to begin half a second later.
        Assert.Equal((0, 1), (sounds.Play2DEffect("assets/beep"), sounds.Play2DEffect("assets/beep", 0.5f)));
        Stage.Frames(2);
        // The second sound has its number already but is still waiting, so it does not count as
        // playing.
        Assert.True(sounds.Is2DEffectPlaying(0) && !sounds.Is2DEffectPlaying(1));
        Stage.Until(() => sounds.GetAudioSource(0) == null, 2, "the end of the first one");
        Stage.Until(() => sounds.Is2DEffectPlaying(1), 2, "the second one");
        sounds.StopAll2DEffect();
        Stage.Seconds(3);
        // Once nothing plays, the bundle is given back after a while; the three seconds before
        // leave time for that.
        Assert.False(AssetBundleManager.IsLoaded("songs"));
    }

    [Fact]
    public void TheHarnessOpensAGameAndClosesItAfterItsEnd()
    {
        using var use = World.Use();
        var item = new SceneObject("Item", typeof(Rectangle), typeof(Button));
        new SceneObject("Picture", typeof(Rectangle)).Transform.SetParent(item.Transform);
        new SceneObject("Number", typeof(Rectangle), typeof(Text)).Transform.SetParent(item.Transform);
        var list = World.Create("List");
        var played = new PlayedGame();
        var harness = World.Create<LevelManager>("Harness");
        harness.levelNum = 3;
        // The pattern itself lies in the list, yet only three texts are found below it: it must
        // not remain as a fourth entry.
        harness.levelItem = World.Instantiate(item, list.Transform);
        harness.levelRoot = list.Transform;
        harness.miniGameCtr = played;
        harness.Init();
        Assert.Equal(["1", "2", "3"], list.GetAllBelow<Text>(true).Select(text => text.Content));
        // Places count from 0 and levels from 1, so the entry at 1 opens level 2. The harness
        // hides while the game is open.
        list.Transform[1].Object.Get<Button>()!.Click();
        Assert.Equal((2, false), (played.Level, harness.Object.IsActive));
        // Plays the part of the game that reports its end. The harness lets two seconds pass
        // without closing it and has closed it after four.
        played.Tell!("Finish", [2, true]);
        Stage.Seconds(2);
        Assert.Equal(2, played.Level);
        Stage.Seconds(2);
        Assert.Equal((0, true), (played.Level, harness.Object.IsActive));
    }

    private sealed class PlayedGame : IFGame
    {
        public int Level { get; private set; }

        public GameMessager? Tell { get; private set; }

        public void Open(int levelId, GameLoader loader, GameMessager messager) => (Level, Tell) = (levelId, messager);

        public GAME_STATE State() => GAME_STATE.PLAYING;

        public void Reset() { }

        public void Pause() { }

        public void Resume() { }

        public void Fail() { }

        public void Close()
        {
            // Level 0 stands for closed, which lets the test see that the harness called Close.
            // The message tells the harness in turn, as a real game would.
            Level = 0;
            Tell!("Close", null);
        }
    }

    [Fact]
    public void BundlesStayAsLongAsSomethingNeedsThem()
    {
        using var use = World.Use();
        ResourceLoad.InitResourceLoad();
        var red = new Material("lit");
        var toy = new SceneObject("Toy", typeof(MeshRenderer));
        toy.Get<MeshRenderer>()!.Material = red;
        Ship("toys", toy);
        Ship("paint", red);
        var paint = new AssetInfo { bundleName = "paint" };
        // The dependency is named here as well as in the stored toy, so that loading the toys
        // brings the paint along and keeps it.
        var toys = new AssetInfo { bundleName = "toys", depends = ["paint"], resources = [new() { ResourceName = "assets/toy", ResourcePath = "toys" }] };
        ResourceLoad.SaveJson(new AssetTotalInfo { allAssetBundles = [toys, paint] }, Home(PathConst.ASSET_INFO_FILE_NAME));

        var one = AssetBundleManager.LoadGameObject("assets/toy")!;
        var other = AssetBundleManager.LoadGameObject("assets/toy")!;
        Assert.True(AssetBundleManager.IsLoaded("toys") && AssetBundleManager.IsLoaded("paint"));
        // The material lies in the other bundle. Its shader can be read only if the reference was
        // followed there.
        Assert.Equal("lit", one.Get<MeshRenderer>()!.Material!.Shader);
        one.DestroyNow();
        Stage.Seconds(3);
        // One of two toys is gone, but the bundle is still needed by the other. After the second
        // one both bundles go, the paint included.
        Assert.True(AssetBundleManager.IsLoaded("toys"));
        other.DestroyNow();
        Stage.Seconds(3);
        Assert.False(AssetBundleManager.IsLoaded("toys") || AssetBundleManager.IsLoaded("paint"));

        void Ship(string name, EngineObject asset)
        {
            Directory.CreateDirectory(Home(""));
            // The function names the bundle of whatever is stored elsewhere. For the toy it sends
            // the red material to paint; when the material itself is written it returns null, so
            // that it is stored in place and does not refer to itself.
            File.WriteAllBytes(Home(name), Bundle.Write([(name, StoredForm.Write(asset, other => other == red && other != asset ? "paint" : null))]));
        }

        static string Home(string name) => Path.Combine(ResourceLoad.GetUpdateResPath(), name);
    }

    [Fact]
    public void TwoFingersPinchAndTurn()
    {
        using var use = World.Use();
        var fingers = World.Input;
        var pinched = 0f;
        var turned = 0f;
        InputManager.Instance.onWheelEvent = by => pinched += by;
        InputManager.Instance.onRotateEvent = by => turned += by;
        fingers.PointerDown(new(300, 600));
        fingers.PointerDown(new(400, 600), 1);
        // Both fingers have to be seen at rest first, 100 dots apart, so that the next move has
        // something to be compared with.
        Stage.Frames(2);
        fingers.PointerMove(new(450, 600), 1);
        Stage.Frames(2);
        // The distance went from 100 to 150 dots on a level line, which makes a pinch of 50 and no
        // turn.
        Assert.Equal((50, 0), (pinched, turned));
        fingers.PointerMove(new(450, 626), 1);
        Stage.Frames(2);
        // The line between the fingers now rises by 26 over 150, about 9.8 degrees, which is told
        // as 10. The distance grows only to about 152.2, and so small a change is not told as a
        // pinch.
        Assert.Equal((50, 10), (pinched, turned));
    }

    [Fact]
    public void AListInTheWorldUsesItsPlacesAgain()
    {
        using var use = World.Use();
        var list = World.Create<ScrollBehaviour>("List");
        var hidden = 0;
        list.lines = [default];
        // Set before numItems, whose change calls it for the items. It is called with false for
        // those that are no longer needed, which is what hidden counts.
        list.itemRenderer = (index, item, isShown) =>
        {
            item.Object.SetActive(isShown);
            if (!isShown) hidden++;
        };
        list.numItems = 20;
        var last = list.GetItemTrans(19)!;
        list.SetScrollPer(2);
        Assert.Equal(-1.5f, list.Transform.LocalPosition.X, 3);
        list.numItems = 6;
        // From 20 items to 6 leaves 14 to hide. The last one is kept but inactive, and the list
        // goes back to its beginning.
        Assert.Equal((14, false, 0), (hidden, last.Object.IsActive, list.Transform.LocalPosition.X));
        list.numItems = 20;
        Assert.True(list.GetItemTrans(19) == last && last.Object.IsActive);
    }

    [Fact]
    public void APanelIsMadeOnceAndShownAgain()
    {
        using var use = World.Use();
        // Answers at once, so a panel is there as soon as OpenSafe returns. The names are in small
        // letters because the paths that come in are, although the panel is opened as Probe.
        ResMgr.Instance.SetLoadFun((path, done) => done(Path.GetFileNameWithoutExtension(path) switch
        {
            "mainui" => new SceneObject("MainUI"),
            "probe" => new SceneObject("Probe", typeof(ProbePanel)),
            _ => null,
        }));
        UIManager.Instance.OpenSafe<ProbePanel>("Probe", UILayer.mid);
        var panel = UIManager.Instance.GetPanel<ProbePanel>("Probe")!;
        UIManager.Instance.Hide("Probe");
        Assert.False(panel.IsActive);
        UIManager.Instance.OpenSafe<ProbePanel>("Probe", UILayer.mid);
        Assert.Same(panel, UIManager.Instance.GetPanel<ProbePanel>("Probe"));
        UIManager.Instance.Close("Probe");
        Assert.Null(UIManager.Instance.GetPanel<ProbePanel>("Probe"));
        // The second opening only shows the panel; it is neither made nor refreshed again. Close
        // hides it before the manager lets go of it, and the list can still be read through the
        // variable.
        Assert.Equal(["made", "refreshed", "shown", "hidden", "shown", "hidden"], panel.Calls);
    }

    /// <summary>It is made once; whoever has preloaded it hears of it nevertheless. One that fails keeps none of the others from being refreshed.</summary>
    [Fact]
    public void APanelThatIsOpenedWhileItIsStillPreloadedIsSeen()
    {
        using var use = World.Use();
        var late = new List<Action>();
        ResMgr.Instance.SetLoadFun((path, done) =>
        {
            // The main window comes at once, while panels wait in the list until the test lets
            // them come. So each panel is opened while its loading is still under way.
            if (path.EndsWith("mainui.prefab")) done(new SceneObject("MainUI"));
            else late.Add(() => done(new SceneObject("Probe", typeof(ProbePanel))));
        });
        var heard = 0;
        foreach (var name in new[] { "First", "Second" })
        {
            UIManager.Instance.LoadAsync<ProbePanel>(name, UILayer.mid, _ => heard++);
            UIManager.Instance.OpenSafe<ProbePanel>(name, UILayer.mid);
        }

        late.ForEach(static come => come());
        var panels = new[] { "First", "Second" }.Select(UIManager.Instance.GetPanel<ProbePanel>).ToArray();
        Assert.Equal(2, heard);
        // Each panel was made and shown once: the opening joined the loading that was already
        // running instead of beginning a second one.
        Assert.All(panels, panel => Assert.Equal((true, "made refreshed shown"), (panel!.IsActive, string.Join(' ', panel.Calls))));
        panels[0]!.Fails = true;
        UIManager.Instance.ReFreshAll();
        // The last entry was "shown" before, so "refreshed" can only come from ReFreshAll, which
        // went on after the first panel had failed.
        Assert.Equal("refreshed", panels[1]!.Calls[^1]);
    }

    private sealed class ProbePanel : BasePanel
    {
        [NotStored] public List<string> Calls = [];

        public bool Fails;

        public override void InitComponents() => Calls.Add("made");

        /// <summary>
        /// The exception is thrown before Add is called, so a refresh that fails leaves no entry.
        /// </summary>
        public override void ReFresh() => Calls.Add(Fails ? throw new InvalidOperationException("A panel fails.") : "refreshed");

        public override void Show(object? info) => Calls.Add("shown");

        public override void Hide(object? info) => Calls.Add("hidden");
    }

    [Fact]
    public void ASceneOpensWhenItMayAndWhatAllNeedStays()
    {
        using var use = World.Use();
        var world = World;
        var ticks = 0;
        var heard = new List<string>();
        // The six letters of "halls/" are cut off, so each scene holds one object with its bare
        // name, by which the test recognises it.
        foreach (var name in new[] { "halls/red", "halls/blue" }) world.Scenes.Add(name, hall => hall.Create(name[6..]));
        Bus.Instance.AddListener<string>("ChangeScene", heard.Add);
        SceneMgr.Instance.LoadScene("halls/", "red");
        Stage.Frames(5);
        // The scene has had frames enough to load, but it must wait until OpenNewScene allows it.
        Assert.Null(world.Find("red"));
        SceneMgr.Instance.OpenNewScene = true;
        Stage.Frames(5);
        Assert.NotNull(world.Find("red"));
        // Added while the red scene is open, in order to outlive it.
        GameTimers.inst.AddUpdate(_ => ticks++);
        SceneMgr.Instance.LoadScene("halls/", "blue");
        Stage.Frames(5);
        Assert.Equal((true, false), (world.Find("blue") != null, world.Find("red") != null));
        // Counts anew after the change, so that only ticks that come in the blue scene can pass
        // the check.
        ticks = 0;
        Stage.Frames(5);
        Assert.True(ticks > 0);
        Assert.Equal(["red", "blue"], heard);
    }

    [Fact]
    public void StatesTellWhenTheyAreOver()
    {
        using var use = World.Use();
        // A round lasts one second and repeats, so the times below can be read as rounds.
        var clip = new Clip("round", 1, true);
        var controller = new AnimatorController
        {
            Parameters = [new("speed", ParameterKind.Number, 1)],
            States = [.. new[] { "rest", "walk", "jump" }.Select(name => new AnimatorState(name, clip) { SpeedBy = "speed" })],
        };
        var figure = World.Create<Engine.Animator>("Figure");
        figure.Controller = controller;
        var heard = new List<string>();
        var helper = figure.Object.Add<AnimatorHelper>();
        helper.stateNameList = ["rest", "walk"];
        helper._doneCall = heard.Add;

        helper.Play("walk");
        Stage.Seconds(3.5f);
        // Three and a half rounds have passed, but the end of a state is told once and not for
        // each round.
        Assert.Equal(["walk"], heard);
        helper.Play("jump");
        // The helper names only states from its list. As jump is not among them, the last known
        // one stays.
        Assert.Equal("walk", helper.GetCurrentAniName());

        // A change that is under way ends at once for the next one.
        helper.ForceCrossFade("rest", 0.5f);
        helper.ForceCrossFade("walk", 0.5f);
        Assert.Equal(("rest", "walk"), (figure.StateName, figure.NextStateName));
        // Longer than the half second of the change, so walk is now the current state and not
        // merely the next one.
        Stage.Seconds(0.7f);
        Assert.Equal("walk", helper.GetCurrentAniName());

        // Put to rest, so that only the second component deals with the same animator from here
        // on.
        helper.Enabled = false;
        var there = figure.Object.Add<SingleInAnimator>();
        var rounds = 0;
        Action count = () => rounds++;
        there.AddDoneCall(count);
        there.AddDoneCall(count);
        there.Play("jump", false);
        Stage.Seconds(0.6f);
        there.Play("jump", true);
        Stage.Seconds(0.3f);
        // 0.9 seconds have passed since the first Play, but the progress is 0.3: with true the
        // state began again, and no round was over until then.
        Assert.Equal((0, 0.3f), (rounds, MathF.Round(figure.Progress, 1)));
        Stage.Seconds(0.4f);
        Assert.True(rounds > 0);
        there.PlayToEnd("jump");
        // Set back after PlayToEnd, so only calls from the following frames are counted. Standing
        // at the end must not be told as a round that has just ended.
        rounds = 0;
        Stage.Frames(5);
        Assert.Equal(0, rounds);
    }

    /// <summary>
    /// Serves both pools: Parse is called by the static one and Init by the one for data, and each
    /// asks its own pool for the object that is just being read.
    /// </summary>
    private sealed class Narcissus : IStatic, IData
    {
        public static bool Fails = true;

        public Narcissus? Seen;

        public void Parse() => Look(StaticPool.Get<Narcissus>());

        public void Init() => Look(DataPool.Get<Narcissus>());

        /// <summary>
        /// The pool was already asked when the argument was worked out, so even the failing case
        /// goes through the nested Get before it throws.
        /// </summary>
        private void Look(Narcissus self) => Seen = Fails ? throw new InvalidOperationException("It cannot be read.") : self;
    }

    private sealed class Scores : ISerializableData
    {
        public Serialization<string, int> Levels = new([]);

        public override void Init() { }
    }
}
