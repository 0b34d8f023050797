/*
 * Checks how a game starts, keeps its managers and ends. Each test builds an entry template with
 * Trial, copies it into the world of a Stage and steps frames, then looks at the state of the
 * flow, the callbacks that ran and the static registry of the game's type. Tests that use the
 * static members of TrialGame enter the world with World.Use() first. Several go on to hide,
 * destroy or reopen the game partway, because the registry must follow the game that is alive.
 */
using Quib;

namespace Tests.QuibCore;

public sealed class StartTests
{
    [Fact]
    public void TheWholeStartAsATrace()
    {
        using var stage = new Stage();
        using var _ = stage.World.Use();
        var lines = new List<string>();
        // SlowMgr is here to hold the start up: it reports itself ready only at its third update,
        // and "ready" can't be noted before that.
        var root = stage.World.Instantiate(Trial.EntryOf<TrialGame>(typeof(ProgressMgr), typeof(QuibPoolMgr), typeof(QuibLevelMgr), typeof(SlowMgr))
            .WithLevels(1, 2)).Get<TrialGame>()!;
        root.levelIndex = 2;
        root.onLuaStatePlaying = () => Note("playing");
        TrialGame.RegisterOnAsyncInited(() => Note("ready"));
        // Asking the registry would register it before the bus.
        var flow = root.GetBelow<ProgressMgr>()!;
        // The state is compared once after each frame, so one that is entered and left within a
        // single frame leaves no line. The callbacks above write theirs at the moment they are
        // called.
        for (var last = flow.state; flow.state != "running"; last = flow.state)
        {
            stage.Frames();
            if (flow.state != last) Note(flow.state!);
        }

        Assert.Equal(["1 enter", "4 ready", "5 gamePre", "7 playing", "10 transition", "11 running"], lines);
        Assert.Equal("1:DelegateMgr", TrialGame.GetMgr<DelegateMgr>()!.Object.Name);
        // The template is called "Template 2"; only InitLevel gives the name "Level 2", from the
        // root's levelIndex. So this shows that the right level was chosen and also initialised.
        Assert.Equal("Level 2", TrialGame.GetMgr<QuibLevelMgr>()!.curLevel!.Object.Name);

        void Note(string what) => lines.Add($"{stage.World.Clock.Frame} {what}");
    }

    [Fact]
    public void TemplatesComeInOrderAndAMissingOneStopsNothing()
    {
        using var stage = new Stage();
        using var _ = stage.World.Use();
        using var log = new LogProbe("not loaded");
        var entry = Trial.EntryOf<TrialGame>();
        // The second entry has a name but no object to copy. It must cost one line in the log and
        // nothing else: "Second" is still made, in its place, and the start is completed.
        entry.Get<QuibGameEntryGenFromPrefab>()!.list.AddRange(
        [
            new(new SceneObject("A"), "First"), new() { name = "Lost" }, new(new SceneObject("B", typeof(QuibPoolMgr)), "Second"),
        ]);
        var made = stage.World.Instantiate(entry);
        stage.Frames(3);
        Assert.Equal(["First", "Second", "1:DelegateMgr"], Names(made.Transform));
        Assert.Equal(["not loaded : Lost"], log.Texts);
        Assert.True(TrialGame.IsInited);
        Assert.NotNull(TrialGame.GetMgrByName("QuibPoolMgr"));
        // This reference has no name of its own, so the copy is called after its template, with
        // "(Clone)" behind it.
        new QuibReferObject(new SceneObject("For nobody")).InitReferAndGen(new(), null);
        Assert.NotNull(stage.World.Find("For nobody(Clone)"));

        static IEnumerable<string> Names(Transform parent)
        {
            foreach (var child in parent) yield return child.Object.Name;
        }
    }

    [Fact]
    public void TheStartAwaitsNobodyWhoIsGone()
    {
        using var stage = new Stage();
        using var _ = stage.World.Use();
        stage.World.Instantiate(Trial.EntryOf<TrialGame>(typeof(SlowMgr)));
        // The manager is taken out before the first frame, when it has not yet reported itself
        // ready. The start must drop it from those it waits for.
        Assert.True(TrialGame.RemoveMgr(TrialGame.GetMgr<SlowMgr>()!.GetType()));
        stage.Frames(5);
        Assert.True(TrialGame.IsInited);
    }

    [Fact]
    public void NeitherAFailingListenerNorAHiddenGameStopsTheStart()
    {
        using var stage = new Stage();
        using var _ = stage.World.Use();
        var made = stage.World.Instantiate(Trial.EntryOf<TrialGame>(typeof(ProgressMgr), typeof(QuibLevelMgr), typeof(SlowMgr)).WithLevels(1));
        TrialGame.Instance!.levelIndex = 1;
        // Fail throws in two places: here among the listeners for the end of the start, and below
        // as a subscriber to "GenLevel". Neither exception may keep the flow from its next state.
        TrialGame.RegisterOnAsyncInited(Fail);
        stage.Frames();
        // The game is hidden for one frame in the middle of its start and has to pick the start up
        // again once it is shown.
        made.SetActive(false);
        stage.Frames();
        made.SetActive(true);
        var flow = made.GetBelow<ProgressMgr>()!;
        TrialGame.SubAcion(flow, Fail, "GenLevel", flow);
        // The start traced above is running in frame 11, so 20 more frames leave room for the one
        // that was lost.
        stage.Frames(20);
        Assert.Equal("running", flow.state);

        static void Fail() => throw new InvalidOperationException("A script has failed.");
    }

    /// <summary>Some games show all canvases through the camera of the interface, one only that over the screen.</summary>
    [Theory]
    [InlineData(typeof(DiviveZeri.JaroPlatformDuel.UIMgr), "Main Main Main Main")]
    [InlineData(typeof(DiviveZeri.JaroHostageRig.UIMgr), "Signs Signs Signs Signs")]
    [InlineData(typeof(DiviveZeri.JaroGridWorm.UIMgr), "Signs Signs Signs Signs")]
    [InlineData(typeof(DiviveZeri.DoreVuDidJARO.UIMgr), "Main Main Signs Main")]
    public void CanvasesAreSeenThroughTheRightCamera(Type signs, string cameras)
    {
        using var stage = new Stage();
        using var _ = stage.World.Use();
        var root = stage.World.Instantiate(Trial.EntryOf<TrialGame>(signs)).Get<TrialGame>()!;
        root.mainCam = stage.World.Create<Camera>("Main");
        root.uiCam = stage.World.Create<Camera>("Signs");
        // Each row brings another interface class, so the object is looked up by the base they
        // share.
        var made = root.Any<QuibInterface>()!;
        Canvas[] all = [.. Enumerable.Range(0, 4).Select(_ => stage.World.Create<Canvas>("Canvas"))];
        (made.worldCanvas, made.worldCanvasOverlay, made.screenCanvas, made.overlayCanvas) = (all[0], all[1], all[2], all[3]);
        // Cameras and canvases are set before the first frame, so that the interface finds them
        // when it starts.
        stage.Frames(3);
        Assert.Equal(cameras, string.Join(' ', all.Select(canvas => canvas.Camera!.Object.Name)));
    }

    /// <summary>Without a host: a script destroys the entry object and makes another in the same frame.</summary>
    [Fact]
    public void ReopeningInOneFrameLeavesTheNewGameItsRoot()
    {
        using var stage = new Stage();
        using var _ = stage.World.Use();
        var template = Trial.EntryOf<TrialGame>(typeof(ProgressMgr));
        var first = stage.World.Instantiate(template);
        stage.Frames(10);
        first.Destroy();
        // The first game had completed its start. The second must begin with IsInited false all
        // the same, and what the end of the first clears must not take away the second's place in
        // the registry.
        var second = stage.World.Instantiate(template);
        Assert.False(TrialGame.IsInited);
        var calls = 0;
        TrialGame.RegisterOnAsyncInited(() => calls++);
        Assert.Equal(0, calls);
        stage.Frames(10);
        // The listener was registered after the reopening, so it belongs to the second game and
        // hears of that start exactly once.
        Assert.Equal(1, calls);
        Assert.Same(second, TrialGame.Instance!.Object);
        Assert.Same(second, TrialGame.GetMgr<ProgressMgr>()!.Root.Object);
        Assert.Equal("running", TrialGame.GetMgr<ProgressMgr>()!.state);
    }

    /// <summary>Some hosts do so between two games, others while one is open.</summary>
    [Fact]
    public void AHostMayTakeTheStartBack()
    {
        using var stage = new Stage();
        using var _ = stage.World.Use();
        // No game is open yet. The value set here must not hinder the start of the next one, which
        // sets it to true by itself.
        TrialGame.IsInited = false;
        var root = stage.World.Instantiate(Trial.EntryOf<TrialGame>()).Get<TrialGame>()!;
        stage.Frames(5);
        Assert.True(TrialGame.IsInited);
        var calls = 0;
        // Now a game is open: a listener that comes after this has to wait again, until SetInited
        // is called.
        TrialGame.IsInited = false;
        TrialGame.RegisterOnAsyncInited(() => calls++);
        Assert.Equal(0, calls);
        TrialGame.SetInited();
        Assert.Equal(1, calls);
        // IsInited answers for the current Instance: false without one, and true again as soon as
        // the root that had completed its start is put back.
        TrialGame.Instance = null;
        Assert.False(TrialGame.IsInited);
        TrialGame.Instance = root;
        Assert.True(TrialGame.IsInited);
    }

    [Fact]
    public void TwoGamesOfTheFamilyNeverMeet()
    {
        using var stage = new Stage();
        using var _ = stage.World.Use();
        var one = stage.World.Instantiate(Trial.EntryOf<TrialGame>(typeof(ProgressMgr)));
        // Both games hold a manager of the same type. The registry is kept per root type, so each
        // one finds its own, and the end of one leaves the other started.
        var other = stage.World.Instantiate(Trial.EntryOf<OtherGame>(typeof(ProgressMgr)));
        stage.Frames(10);
        Assert.Same(one, TrialGame.GetMgr<ProgressMgr>()!.Root.Object);
        Assert.Same(other, OtherGame.GetMgr<ProgressMgr>()!.Root.Object);
        one.DestroyNow();
        Assert.Null(TrialGame.Instance);
        Assert.True(OtherGame.IsInited);
    }

    [Fact]
    public void ManagersAreRegisteredOnce()
    {
        using var stage = new Stage();
        using var _ = stage.World.Use();
        var entry = Trial.EntryOf<TrialGame>(typeof(SlowMgr));
        // Child 0 is the object of SlowMgr, the first manager given to EntryOf. Hidden, it does
        // not register itself at the start.
        entry.Transform[0].Object.SetActive(false);
        stage.World.Instantiate(entry);
        // GetMgrByName only looks into the registry, while GetMgr<T> also finds the hidden manager
        // and registers it. That is why the same name gives null here and the manager two lines
        // further on.
        Assert.Null(TrialGame.GetMgrByName("SlowMgr"));
        var hidden = TrialGame.GetMgr<SlowMgr>()!;
        Assert.Same(hidden, TrialGame.GetMgrByName("SlowMgr"));
        Assert.Same(hidden, TrialGame.AddMgr<SlowMgr>());
        Assert.False(TrialGame.IsAllAysncInited());
        // What is gone keeps nobody waiting.
        Assert.True(TrialGame.RemoveMgr<SlowMgr>());
        Assert.True(TrialGame.IsAllAysncInited());
        Assert.False(TrialGame.RemoveMgr<SlowMgr>());
        stage.Frames(2);
        // GetMgr found the manager earlier although it wasn't registered. Null now means that the
        // manager itself can't be found any more, not just that its entry is gone.
        Assert.Null(TrialGame.GetMgr<SlowMgr>());
    }

    [Fact]
    public void AManagerTellsThoseWhoWaitOnce()
    {
        using var stage = new Stage();
        using var _ = stage.World.Use();
        stage.World.Instantiate(Trial.EntryOf<TrialGame>(typeof(SlowMgr)));
        var slow = SlowMgr._Instance!;
        var calls = 0;
        Assert.Same(slow, TrialGame.GetMgr<SlowMgr>());
        slow.RegisterOnAsyncInited(() => calls++);
        Assert.Equal(0, calls);
        // Four frames cover the three updates that SlowMgr needs.
        stage.Frames(4);
        Assert.Equal(1, calls);
        // It is ready by now, so the callback runs at once, within the call, and makes the count
        // 2.
        slow.RegisterOnAsyncInited(() => calls++);
        Assert.Equal(2, calls);
        // Taking the readiness back makes newcomers wait again and doesn't call the earlier
        // listeners a second time, so the count stays at 2.
        slow.SetAysncInitBool(false);
        slow.RegisterOnAsyncInited(() => calls++);
        Assert.Equal(2, calls);
        // Asked for, one comes even if the game has none.
        Assert.Equal("(singleton) Quib.FpsMgr", FpsMgr._Instance!.Name);
    }

    [Fact]
    public void TheStoredFormKeepsLevelsAndTemplates()
    {
        var entry = Trial.EntryOf<TrialGame>(typeof(QuibLevelMgr)).WithLevels(7);
        // Child 0 is the level manager and child 1 "Template 7", so the list and levelParts[7]
        // refer to the same object.
        entry.Get<QuibGameEntryGenFromPrefab>()!.list.Add(new(entry.Transform[1].Object, "Part"));
        var read = (SceneObject)StoredForm.Read(StoredForm.Write(entry));
        using var stage = new Stage();
        // Three ways to copy are compared: read back from the stored form, instantiated from that,
        // and copied directly. In each, both references must lead to the copy's own "Template 7"
        // and not back into the tree it was made from.
        foreach (var copy in (SceneObject[])[read, stage.World.Instantiate(read), entry.Copy()])
        {
            var twin = copy.Transform.Find("Template 7")!.Object;
            Assert.Same(twin, copy.GetBelow<QuibLevelMgr>(true)!.levelParts[7].Object);
            Assert.Same(twin, copy.Get<QuibGameEntryGenFromPrefab>()!.list[0].Refer);
        }
    }

    [Fact]
    public void WhatOutlivesItsGameEndsQuietly()
    {
        using var stage = new Stage();
        using var _ = stage.World.Use();
        using var log = new LogProbe();
        var game = stage.World.Instantiate(Trial.EntryOf<TrialGame>());
        stage.Frames(3);
        var outside = stage.World.Create<ProgressMgr>("Outside");
        stage.Frames(2);
        // The subscription gives the outside manager something to undo at its end, when the game
        // it subscribed with is already gone.
        TrialGame.SubAcion(outside, () => { }, "x");
        game.DestroyNow();
        outside.Object.DestroyNow();
        Assert.DoesNotContain(log.Entries, entry => entry.Kind == LogKind.Exception);
    }
}
