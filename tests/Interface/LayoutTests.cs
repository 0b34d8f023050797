/*
 * Checks how interface parts place themselves and how drags, timed moves and child changes affect
 * them. Each test builds its parts with Add or Stage.World.Create, then lets time pass through
 * Stage and compares positions, angles or active flags. Drags come either from whole gestures on
 * Stage, from single pointers on Stage.World.Input, or from direct calls of the drag handlers.
 * Most steps depend on frames having run in between, so moving a Stage.Frames call changes what a
 * test proves.
 */
using Zuz.Game;
using Zuz.Script;
using Zuz.UI;

namespace Tests.Interface;

/// <summary>Where things stand, and what moves them.</summary>
[Collection("client")]
public sealed class LayoutTests : CanvasRoom
{
    [Fact]
    public void APanelFollowsTheSafeAreaAndKeepsWhatIsAskedFor()
    {
        // The device is set up before the panel is added, because the anchors are read with no
        // frame in between. They are shares of the screen height: 80 / 2340 = 0.0342 and (80 +
        // 2180) / 2340 = 0.9658.
        var device = Stage.World.Device;
        device.ScreenSize = new(1080, 2340);
        device.SafeArea = new(0, 80, 1080, 2180);
        var panel = Add<UISafeArea>("Panel").Panel!;
        Assert.Equal((0.0342f, 0.9658f), (MathF.Round(panel.AnchorMin.Y, 4), MathF.Round(panel.AnchorMax.Y, 4)));
        var area = panel.Get<UISafeArea>()!;
        // Without ConformY the panel takes the full height again, and the area is as wide as the
        // screen, so the anchors become 0 and 1. The second area has NaN in it and must leave
        // these anchors as they are.
        area.ConformY = false;
        area.ApplySafeArea(device.SafeArea);
        area.ApplySafeArea(new(float.NaN, 0, 10, 10));
        Assert.Equal((Vector2.Zero, Vector2.One), (panel.AnchorMin, panel.AnchorMax));
    }

    [Fact]
    public void ElementsStayOverThingsUntilThoseAreGone()
    {
        var camera = Stage.World.Create<Camera>("Camera");
        camera.Transform.Position = new(0, 0, -10);
        var follower = Stage.World.Create<PosASyn>("Follower");
        var things = new[] { -1f, 1f }.Select(x => Stage.World.Create("Thing").Transform).ToArray();
        var marks = things.Select((_, i) => Add<Image>("Mark" + i).Rectangle).ToArray();
        var ids = things.Select((thing, i) => follower.SyncPosUI(thing, camera, Canvas, marks[i], new(0, 30))).ToArray();
        // Both things stand straight ahead of the camera, so their projected place is the middle
        // and only the offset of (0, 30) remains in the marks.
        Stage.Frames();
        Assert.All(marks, mark => Assert.Equal(new Vector2(0, 30), mark.AnchoredPosition));

        // A destroyed thing and an inactive one are treated differently: the first loses its entry
        // in updates, the second keeps it but its mark is no longer moved. The mark is put at (7,
        // 7) by hand so that any further update would show.
        things[0].Object.DestroyNow();
        things[1].Object.SetActive(false);
        marks[1].AnchoredPosition = new(7, 7);
        Stage.Frames();
        Assert.Equal(new Vector2(7, 7), marks[1].AnchoredPosition);
        // The remaining entry still answers to the id it was given, although the one before it is
        // gone.
        Assert.Equal(ids[1], Assert.Single(follower.updates).Id);
        follower.RemoveId(ids[1]);
        Assert.Empty(follower.updates);
    }

    [Fact]
    public void MarksOnACanvasThatGoesWithACameraStayOverTheirThingsWhileItMoves()
    {
        ShowIn(CanvasSpace.Camera);
        var camera = Canvas.Camera!;
        var thing = Stage.World.Create("Thing").Transform;
        thing.Position = new(1, 2, 8);
        var mark = Add<Image>("Mark").Rectangle;
        Stage.World.Create<PosASyn>("Follower").SyncPosUI(thing, camera, Canvas, mark);
        // The canvas travels with the camera, so the mark needs a new place although its thing
        // stands still. Comparing both on the screen, after the camera has moved, holds whatever
        // the anchored position turns out to be.
        camera.Transform.Position = new(2, 1, -1);
        Stage.Frames();
        var (seen, wanted) = (camera.WorldToScreen(mark.Position), camera.WorldToScreen(thing.Position));
        Assert.Equal((wanted.X, wanted.Y), (seen.X, seen.Y), (a, b) => Math.Abs(a.X - b.X) + Math.Abs(a.Y - b.Y) < 0.1f);
    }

    /// <summary>
    /// The items lie 103 apart, and the direction of the drag picks the item, not the distance.
    /// From -300 to -250 the move is +50 and the rest is -206; from -200 to the same -250 it is -50
    /// and the rest is -309, though -206 is nearer. With no move the proposed rest is 0.
    /// </summary>
    [Theory]
    [InlineData(-300, -250, 50, -206)]
    [InlineData(-200, -250, -50, -309)]
    [InlineData(-206, -206, 0, 0)]
    public void RowsProposeToRestAtAnItem(float from, float to, int moved, float end)
    {
        var row = Add<CScrollRect>("Row");
        row.Content = Add<Image>("Content", row, size: 2000).Rectangle;
        (int, float, float)? told = null;
        row.onEndDrag = (way, now, rest) => told = (way, now, rest);
        var pointer = new PointerEvent(Stage.World, 0) { Position = Middle };
        // The pointer itself stays in the middle; the content is moved by hand between the two
        // handlers, so the reported move is the difference of the content's positions, such as
        // -250 - -300 = 50.
        row.SetContentAnchoredPosition(from);
        row.OnBeginDrag(pointer);
        row.SetContentAnchoredPosition(to);
        row.OnEndDrag(pointer);
        Assert.Equal((moved, to, end), told);
    }

    [Fact]
    public void ARowRestsWhereItsListenerPutsIt()
    {
        var row = Add<CScrollRect>("Row");
        row.Content = Add<Image>("Content", row, size: 2000).Rectangle;
        // The listener moves the content itself. Dragging 50 to the left from 0 proposes the next
        // item at -103, and a second later no leftover motion may have carried the row away from
        // it.
        row.onEndDrag = (_, _, rest) => row.SetContentAnchoredPosition(rest);
        Stage.Drag(Middle, Middle - new Vector2(50, 0));
        Stage.Seconds(1);
        Assert.Equal(-103, row.Content.AnchoredPosition.X);
    }

    [Fact]
    public void AListInsideAnotherKeepsOnlyDragsThatGoItsWay()
    {
        var outer = Add<ScrollView>("Outer", size: 300);
        outer.Content = Add<Image>("Wide", outer, size: 900).Rectangle;
        var inner = Add<VHScrollRect>("Inner", outer.Content, size: 200);
        inner.Content = Add<Image>("High", inner, size: 800).Rectangle;
        outer.IsVertical = false;
        inner.IsHorizontal = false;
        inner.isVertical = true;
        // The inner list hands a drag that goes across its own way to parentScroll. Of (60, 8)
        // only the outer list moves, of (8, 60) only the inner one.
        inner.parentScroll = outer;
        Stage.Drag(Middle, Middle + new Vector2(60, 8));
        Assert.True(outer.Content.AnchoredPosition.X > 40 && inner.Content.AnchoredPosition.Y == 0);
        // Speed left from the first drag would move the outer list during the second, where its X
        // has to be exactly 0.
        outer.Stop();
        outer.Content.AnchoredPosition = default;
        Stage.Drag(Middle, Middle + new Vector2(8, 60));
        Assert.True(outer.Content.AnchoredPosition.X == 0 && inner.Content.AnchoredPosition.Y > 40);

        // Two fingers may move one each.
        var ways = new[] { new Vector2(0, 60), new Vector2(60, 0) };
        // Pointer 0 goes up and belongs to the inner list, pointer 1 goes sideways and belongs to
        // the outer one. Both are down for a frame before either moves, and the drags run at the
        // same time.
        for (var id = 0; id < 2; id++) Stage.World.Input.PointerDown(Middle, id);
        Stage.Frames();
        for (var id = 0; id < 2; id++) Stage.World.Input.PointerMove(Middle + ways[id], id);
        Stage.Frames();
        Assert.True(outer.IsDragging && inner.IsDragging);
        for (var id = 0; id < 2; id++) Stage.World.Input.PointerUp(Middle + ways[id], id);
        Stage.Frames(2);
        Assert.False(outer.IsDragging || inner.IsDragging);
    }

    [Fact]
    public void AWheelTurnsTheShorterWay()
    {
        var wheel = Stage.World.Create<Zuz.Script.CircleGroup>("Wheel");
        for (var i = 0; i < 4; i++)
        {
            wheel.posGroup.Add(Stage.World.Create("Slot", wheel.Transform).Transform);
            wheel.objectList.Add(Stage.World.Create("Thing"));
        }

        // The copy is turned before its first frame, so it stands at its angle after one frame
        // instead of travelling there. With four slots a step is 90, and from 0 to 3 one step back
        // (+90) is shorter than three ahead (-270).
        var early = Stage.World.Instantiate(wheel);
        early.SetIndex(3);
        Stage.Frames();
        Assert.Equal((90, 90), (early.tempAngle, early.Transform.LocalEuler.Z));
        var angles = new List<float>();
        // Angles add up instead of wrapping: going from 3 on to 0 gives -360, not 0, since a
        // target of 0 would turn the wheel back three steps. The last change, from 0 to 3, is one
        // step back to -270.
        foreach (var index in new[] { 1, 2, 3, 0, 3 })
        {
            wheel.SetIndex(index);
            angles.Add(wheel.nextAngle);
        }

        Assert.Equal([-90, -180, -270, -360, -270], angles);
        wheel.GodAhead();
        Assert.Equal(0, wheel.GetCurIndex());
        Stage.Seconds(3);
        Assert.Equal((wheel.nextAngle, wheel.nextAngle), (wheel.globleAngle, wheel.tempAngle));

        // In the very frame in which it arrives.
        wheel.SetIndex(1);
        // Stops while tempAngle is within 0.05 of its target. The next step has to count from
        // nextAngle, so that it is exactly 90 further and no remainder creeps in.
        Stage.Until(() => MathF.Abs(wheel.nextAngle - wheel.tempAngle) < 0.05f);
        var before = wheel.nextAngle;
        wheel.SetIndex(2);
        Assert.Equal(before - 90, wheel.nextAngle);
    }

    [Fact]
    public void OnlyTheLastMoveArrives()
    {
        var mover = Stage.World.Create<SimpleMove>("Mover");
        mover.heightCurve = Curve.Linear((0, 0), (0.5f, 2), (1, 0));
        var heard = new List<string>();
        // The second move replaces the first before a frame has run, so "first" must never be
        // heard.
        mover.MoveTo(new(9, 9, 9), 1, () => heard.Add("first"));
        mover.MoveTo(new(4, 0, 0), 1, () => heard.Add("second"));
        Stage.Seconds(0.5f);
        // Halfway, X is half of 4, and Y comes from the peak of the height curve, as the straight
        // way itself stays at 0.
        Assert.Equal(2, mover.Transform.Position.X, 0.2f);
        Assert.Equal(2, mover.Transform.Position.Y, 0.2f);
        // Being inactive for a frame must not lose the move or its callback; 0.5 and 0.6 seconds
        // together exceed its length of 1.
        mover.Object.SetActive(false);
        Stage.Frames();
        mover.Object.SetActive(true);
        Stage.Seconds(0.6f);
        Assert.Equal(["second"], heard);
        Assert.Equal(new Vector3(4, 0, 0), mover.Transform.Position);
    }

    /// <summary>Its whole way takes no longer than a frame there.</summary>
    [Fact]
    public void ATabThatIsChosenOnASlowMachineMovesAllTheSame()
    {
        var tab = Add<ImageSelectAnimation>("Tab");
        tab.m_PosOffset = new(0, 20, 0);
        Stage.Frames();
        tab.Select();
        // Steps of 0.1 seconds are long enough to cover the whole movement at once, and the end
        // has to be reached exactly even then.
        for (var i = 0; i < 3; i++) Stage.World.Step(0.1f);
        Assert.Equal(20, tab.Transform.LocalPosition.Y);
    }

    [Fact]
    public void EffectsMoveForwardTogether()
    {
        var orders = Stage.World.Create<ParticalOrder>("Effects");
        foreach (var order in new[] { 0, 2, 5 }) Stage.World.Create<SpriteRenderer>("Part", orders.Transform).Order = order;
        orders.SetUseIncrement(true);
        // Each part keeps its distance from the order that is set. The second round shows that the
        // distances are not added to the first result: 200 gives 200, 202 and 205, not 300 and
        // more.
        foreach (var (order, expected) in new[] { (100, new[] { 100, 102, 105 }), (200, [200, 202, 205]) })
        {
            orders.SetOrder(order);
            Assert.Equal(expected, orders.Object.GetAllBelow<SpriteRenderer>().Select(part => part.Order));
        }
    }

    [Fact]
    public void ChildrenAreCountedAndPaged()
    {
        var checker = Stage.World.Create<ChildCountChecker>("Layers");
        var told = new List<bool>();
        checker.m_OnHasExtraChild.Add(told.Add);
        var eye = Stage.World.Create("Eye");
        var switcher = Stage.World.Create<CanvasWithMeshChecker>("Switch");
        switcher.m_UICameraGameObject = eye;
        checker.m_OnHasExtraChild.Bound.Add(switcher, nameof(switcher.OnHasExtraChild));
        var layers = Enumerable.Range(0, 2).Select(_ => Stage.World.Create("Layer", checker.Transform)).ToArray();
        layers[1].SetActive(false);
        Stage.Frames();
        // Drops what the first frames reported, so that only the two changes below are counted. An
        // inactive layer does not count as an extra child, and each change is told once although
        // two frames run.
        told.Clear();
        foreach (var isActive in new[] { true, false })
        {
            layers[1].SetActive(isActive);
            Stage.Frames(2);
            Assert.Equal(isActive, eye.IsActive);
        }

        Assert.Equal([true, false], told);

        var pages = Stage.World.Create<ChildrenManager>("Pages");
        for (var i = 0; i < 20; i++) pages.Add(Stage.World.Create("Item"));
        // Pages are numbered from 1 and hold nine items here, so page 2 shows the indices 9 to 17
        // and leaves 18 and 19 for page 3.
        pages.ShowPage(2);
        Assert.Equal(Enumerable.Range(9, 9), pages.m_ChildrenList.Select((child, i) => child.Object.IsActive ? i : -1).Where(i => i >= 0));
    }

    [Fact]
    public void APlainCameraDrawsWhileASceneHasNone()
    {
        var scenes = Stage.World.Scenes;
        scenes.Add("forest", world => world.Create<Camera>("Forest"));
        scenes.Add("loading", world => world.Create("Sign"));
        var plain = Stage.World.Create<Camera>("Plain");
        Stage.World.Create<BackGroundCameraChecker>("Checker").m_SolidCamera = plain;
        Stage.Frames();
        // Only "loading" brings no camera of its own. Returning to "forest" shows that the plain
        // camera is also switched off again.
        foreach (var (name, isNeeded) in new[] { ("forest", false), ("loading", true), ("forest", false) })
        {
            scenes.Load(name);
            Stage.Frames(4);
            Assert.Equal(isNeeded, plain.Object.IsActive);
        }

        var wide = Stage.World.MainCamera!;
        Stage.World.Create<Camera>("Close");
        // Another camera takes over in the same frame, so the plain one is not needed although the
        // former main camera is off.
        wide.Object.SetActive(false);
        Stage.Frames();
        Assert.False(plain.Object.IsActive);
    }
}
