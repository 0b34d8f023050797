/*
 * Plays pointer gestures on a small stage and checks where dragged things end up and which
 * callbacks ran. The constructor lays out three slots, puts items A and B in the first two and
 * runs frames before the first press. A test then replaces a callback or adds a component, drags
 * by offsets from Middle, and compares parents, local positions and the shared list heard. Tests
 * that need a moment in mid-drag send pointer events themselves, with frames between them so that
 * each event is handled before the next.
 */
using Zuz.UI;

namespace Tests.Interface;

[Collection("client")]
public sealed class DragTests : CanvasRoom
{
    /// <summary>
    /// They stand at x -200, 0 and 200; the last starts empty, so tests use it as a free target.
    /// </summary>
    private readonly Rectangle[] slots;
    private readonly Draggable[] items;
    /// <summary>
    /// Holds the callbacks in the order they ran. A test that replaces onBeginDrag or onEndDrag
    /// loses that entry, which is why some expected lists begin with "A ends".
    /// </summary>
    private readonly List<string> heard = [];

    public DragTests()
    {
        slots = [.. new[] { -200, 0, 200 }.Select(x => Place("Slot", Canvas.Transform, x))];
        // Reads slots by index, so the slots must be made first: A goes to the one at -200, B to
        // the one at 0.
        items = [.. new[] { "A", "B" }.Select((name, i) => Item(name, slots[i]))];
        Stage.Frames();
    }

    private Rectangle Place(string name, Transform parent, float x)
    {
        var image = Stage.World.Create<Image>(name, parent);
        image.Rectangle.Put(x, 0, 100, 100);
        return image.Rectangle;
    }

    /// <summary>
    /// The name is what getUserData hands over, and it reaches the target's onAccept as data; so A
    /// dropped on B is heard as "B takes A". Items accept everything unless a test replaces
    /// onAccept.
    /// </summary>
    private Draggable Item(string name, Transform slot)
    {
        var item = Place(name, slot, 0).Object.Add<Draggable>();
        item.getUserData = () => name;
        item.onAccept = data =>
        {
            heard.Add($"{name} takes {data}");
            return true;
        };
        item.onBeginDrag = () => heard.Add(name + " begins");
        item.onEndDrag = () => heard.Add(name + " ends");
        return item;
    }

    /// <summary>
    /// Both x values count from Middle, and up applies to the end point alone. Drag(-200, -200, up:
    /// 300) therefore lifts A out of its slot and drops it where no slot is.
    /// </summary>
    private void Drag(float from, float to, float up = 0) => Stage.Drag(Middle + new Vector2(from, 0), Middle + new Vector2(to, up));

    [Fact]
    public void DroppedOnEachOtherTheyChangePlacesBeforeTheDragEnds()
    {
        Drag(-200, 0);
        Assert.Equal(["A begins", "B takes A", "A ends"], heard);
        Assert.Equal((slots[1], slots[0]), (items[0].Transform.Parent, items[1].Transform.Parent));
        Assert.All(items, item => Assert.Equal(Vector3.Zero, item.Transform.LocalPosition));
        Assert.Null(Draggable.curDraggable);
        // The image has to catch the pointer again once the drag is over, or the item could not be
        // picked up a second time.
        Assert.True(items[0].Get<Image>()!.CatchesPointer);
    }

    [Fact]
    public void RefusedTheyGoBack()
    {
        items[1].onAccept = _ => false;
        Drag(-200, 0);
        // The first drag is refused by B, this one ends over nothing; both must lead back to the
        // same slot.
        Drag(-200, -200, up: 300);
        Assert.Equal((slots[0], Vector3.Zero), (items[0].Transform.Parent, items[0].Transform.LocalPosition));
        items[0].getDragEnable = () => false;
        // The two drags above have filled the list, and the check below is that a disabled item
        // does not even begin.
        heard.Clear();
        Drag(-200, 0);
        Assert.Empty(heard);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AnItemGoesHomeFromOneThatItHasUsedUp(bool atOnce)
    {
        // The target says yes but is gone by the time places would be exchanged, so A has nothing
        // to change with and must return to its own slot.
        items[1].onAccept = _ =>
        {
            items[1].Object.DestroyNow();
            return true;
        };
        Drag(-200, 0);
        Assert.Equal((slots[0], Vector3.Zero), (items[0].Transform.Parent, items[0].Transform.LocalPosition));

        var zone = slots[2].Object.Add<DropZone>();
        zone.onAccept = _ =>
        {
            if (atOnce) zone.Object.DestroyNow();
            else zone.Object.Destroy();
            return true;
        };
        Drag(-200, 200);
        Assert.Equal((slots[0], Vector3.Zero), (items[0].Transform.Parent, items[0].Transform.LocalPosition));
    }

    [Fact]
    public void WhatIsCarriedGoesWithItsPage()
    {
        items[0].onBeginDrag = () => slots[0].Object.Destroy();
        Drag(-200, -200, up: 300);
        // The array still holds the reference, so this relies on the type's own comparison, by
        // which a destroyed item equals null; Assert.Null would look at the bare reference.
        Assert.True(items[0] == null);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AnItemThatIsTakenOutOfTheGameDoesNotHangInTheAir(bool atOnce)
    {
        // With atOnce the item switches itself off inside its own begin callback and never leaves
        // the slot. Otherwise this changes nothing, and the item hangs under the canvas until it
        // is disabled below, with the pointer still down.
        items[0].onBeginDrag = () => items[0].Enabled = !atOnce;
        var input = Stage.World.Input;
        input.PointerDown(Middle - new Vector2(200, 0));
        Stage.Frames();
        input.PointerMove(Middle + new Vector2(0, 200));
        Stage.Frames();
        Assert.Equal(atOnce ? slots[0] : Canvas.Transform, items[0].Transform.Parent);
        items[0].Enabled = false;
        Assert.Equal((slots[0], Vector3.Zero), (items[0].Transform.Parent, items[0].Transform.LocalPosition));
        Assert.True(items[0].Get<Image>()!.CatchesPointer);
        // No begin is heard in either case because that callback was replaced. An end is heard
        // just where the item had really been lifted.
        Assert.Equal(atOnce ? [] : ["A ends"], heard);
    }

    /// <summary>As a shelf does that never becomes empty.</summary>
    [Fact]
    public void ACopyThatIsMadeAtTheEndOfADragCanBeTaken()
    {
        Draggable? copy = null;
        // The copy is made inside the end callback, so any state still belonging to the drag would
        // be copied with it.
        items[0].onEndDrag = () => copy = Stage.World.Instantiate(items[0], slots[2]);
        Drag(-200, -200, up: 300);
        Assert.True(copy!.Get<Image>()!.CatchesPointer);
    }

    [Fact]
    public void AScriptThatFailsDuringADragLeavesNothingInTheAir()
    {
        items[0].onBeginDrag = () => throw new InvalidOperationException("A script fails.");
        Drag(-200, -200, up: 300);
        Assert.Equal((slots[0], Vector3.Zero), (items[0].Transform.Parent, items[0].Transform.LocalPosition));
        items[0].onEndDrag = () => throw new InvalidOperationException("It fails again.");
        Drag(-200, -200, up: 300);
        Assert.Equal(slots[0], items[0].Transform.Parent);
        Drag(0, 200);
        // The first drag fails at its beginning but still ends, giving "A ends". The second fails
        // at both ends and adds nothing. B's drag shows that neither failure blocks the next item.
        Assert.Equal(["A ends", "B begins", "B ends"], heard);
    }

    [Fact]
    public void AZoneTakesWhatItAccepts()
    {
        var zone = slots[2].Object.Add<DropZone>();
        zone.onAccept = data => data is "A";
        // After the first drag A lies on the zone. With its callback left in place it would take B
        // itself and change places, and the zone's refusal would not be tested.
        items[0].onAccept = null;
        Drag(-200, 200);
        Drag(0, 200);
        Assert.Equal((slots[2], slots[1]), (items[0].Transform.Parent, items[1].Transform.Parent));
    }

    [Fact]
    public void ACanceledItemStaysWhereItWasWhateverTheFingerDoes()
    {
        var input = Stage.World.Input;
        input.PointerDown(Middle + new Vector2(-200, 0));
        Stage.Frames();
        input.PointerMove(Middle + new Vector2(-100, 200));
        Stage.Frames();
        Assert.Equal((items[0], Canvas.Transform), (Draggable.curDraggable, items[0].Transform.Parent));
        // Null cancels the drag in progress here, without naming the item. The finger is still
        // down, so the move and release that follow must not pick the item up again.
        Draggable.CancelDragging(null);
        input.PointerMove(Middle);
        Stage.Frames();
        input.PointerUp(Middle);
        Stage.Frames();
        Assert.Equal((slots[0], Vector3.Zero), (items[0].Transform.Parent, items[0].Transform.LocalPosition));
        // Canceling runs no end callback.
        Assert.Equal(["A begins"], heard);
    }

    [Fact]
    public void OfTwoFingersOnAnItemTheFirstThatMovesCarriesIt()
    {
        items[0].Object.Add<UIEventPass>();
        var input = Stage.World.Input;
        // The presses are 20 apart, both within A, which is 100 wide.
        var places = new[] { Middle - new Vector2(200, 0), Middle - new Vector2(180, 0) };
        for (var id = 0; id < 2; id++) input.PointerDown(places[id], id);
        Stage.Frames();
        for (var id = 0; id < 2; id++)
        {
            input.PointerMove(places[id] + new Vector2(0, 100), id);
            Stage.Frames();
        }

        // A was pressed at its middle, so it sits exactly under the first finger; the second
        // finger's equal move must not shift it further.
        Assert.Equal(new Vector3(places[0] + new Vector2(0, 100), 0), items[0].Transform.Position);
        input.PointerMove(Middle, 1);
        input.PointerUp(Middle, 1);
        Stage.Frames(2);
        // Moving and lifting the second finger neither moves the drag to it nor ends it.
        Assert.Equal(items[0], Draggable.curDraggable);
        input.PointerUp(places[0] + new Vector2(0, 100));
        Stage.Frames(2);
        Assert.Equal((slots[0], Vector3.Zero), (items[0].Transform.Parent, items[0].Transform.LocalPosition));
        Drag(0, 200);
        Assert.Equal(["A begins", "A ends", "B begins", "B ends"], heard);
    }

    [Fact]
    public void APanelStaysWithTheFingerThatHoldsIt()
    {
        var panel = Place("Panel", Canvas.Transform, 0);
        var input = Stage.World.Input;
        panel.Object.Add<DragUIController>();
        Stage.Frames();
        for (var id = 0; id < 2; id++)
        {
            input.PointerDown(Middle + new Vector2(40 * id, 0), id);
            Stage.Frames();
        }

        input.PointerUp(Middle + new Vector2(40, 0), 1);
        input.PointerMove(Middle + new Vector2(0, 20));
        Stage.Frames();
        // The panel started at zero, so its position equals the first finger's move of 20,
        // untouched by the second finger's press and release.
        Assert.Equal(new(0, 20), panel.AnchoredPosition);
    }

    [Fact]
    public void AnImageThatIsHiddenWhileItIsCarriedDoesNotKeepOthersFromBeingTaken()
    {
        var image = slots[2].Object.Add<DraggableImage>();
        Stage.World.Input.PointerDown(Middle + new Vector2(200, 0));
        Stage.Frames();
        Stage.World.Input.PointerMove(Middle + new Vector2(200, 100));
        Stage.Frames();
        // Hidden and shown again before the release, so the pointer goes up on an image whose drag
        // was broken off.
        image.Object.SetActive(false);
        Stage.Frames();
        image.Object.SetActive(true);
        Stage.World.Input.PointerUp(Middle + new Vector2(200, 100));
        Stage.Frames(2);
        Drag(-200, 0);
        Assert.Equal(["A begins", "B takes A", "A ends"], heard);

        // Hiding it in its own begin callback is the earlier case: no likeness may remain from a
        // drag that stops while it starts.
        image.onBeginDrag = () => image.Object.SetActive(false);
        Drag(200, 200, up: 100);
        Assert.True(image.m_goReplace == null);
    }

    /// <summary>It has never left its place, so there is none that it would go back to.</summary>
    [Fact]
    public void AnImageChangesPlacesWithTheItemThatTakesIt()
    {
        var image = Place("Image", slots[2], 0).Object.Add<DraggableImage>();
        Drag(200, 0);
        Assert.Equal((slots[1], slots[2]), (image.Transform.Parent, items[1].Transform.Parent));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OfAnImageOnlyTheLikenessIsCarried(bool isCanceled)
    {
        // A covers the slot, and it must be gone at once so that the press reaches the image on
        // the slot itself.
        items[0].DestroyNow();
        var image = slots[0].Object.Add<DraggableImage>();
        var input = Stage.World.Input;
        slots[0].GetBelow<Image>()!.Enabled = false;
        input.PointerDown(Middle + new Vector2(-200, 0));
        Stage.Frames();
        input.PointerMove(Middle + new Vector2(0, 100));
        Stage.Frames();
        Assert.Equal(new Vector3(Middle + new Vector2(0, 100), 0), image.m_goReplace!.Transform.Position);
        if (isCanceled) Draggable.CancelDragging(image);
        input.PointerUp(Middle + new Vector2(0, 100));
        Stage.Frames();
        Assert.Null(Stage.World.Find("Canvas/Slot_drag_replace"));
        // The slot has kept its place throughout; what followed the pointer was m_goReplace, which
        // is gone after a release as well as after a cancel.
        Assert.Equal(-200, slots[0].AnchoredPosition.X);
    }
}
