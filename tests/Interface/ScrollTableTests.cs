/*
 * Checks a scrolling list that shows many records of a script with a few tiles, which it moves
 * from records that leave the view to those that come. The constructor builds canvas, view, list
 * and one tile as the pattern, hands the list to Lua and sets a script that writes index and
 * record into each tile. Fill gives it records and refreshes, ScrollBy moves the content, and both
 * run the frames in which tiles are filled. Seen then reads the tiles from the top, leaving out
 * those parked far to the left.
 */
using Engine.Lua;
using UI.UiExtend;
using Zuz.Script;

namespace Tests.Interface;

/// <summary>
/// Tests of one collection do not run side by side, which matters here because onScrollToComplete
/// is static.
/// </summary>
[Collection("client")]
public sealed class ScrollTableTests : IDisposable
{
    /// <summary>
    /// A tile of 50 and the padding of 10 below it.
    /// </summary>
    private const float Row = 60;

    private readonly Stage stage = new();
    private readonly LuaRuntime lua = new(LuaEnvironment.Types);
    private readonly ScrollRectTable list;

    public ScrollTableTests()
    {
        var view = stage.World.Create("View", stage.World.Create<CanvasRaycaster>("Canvas").Transform, typeof(Image), typeof(ScrollView));
        ((Rectangle)view.Transform).Size = new(300, 4 * Row);
        list = stage.World.Create("Content", view.Transform, typeof(Rectangle), typeof(ScrollRectTable)).Get<ScrollRectTable>()!;
        view.Get<ScrollView>()!.Content = (Rectangle)list.Transform;
        ((Rectangle)list.Transform).Pin(0, 1).Put(0, 0, 300, 100);
        var tile = stage.World.Create("Tile", list.Transform, typeof(Text), typeof(ScrollRectItem));
        ((Rectangle)tile.Transform).Size = new(300, Row - 10);
        list.columns = 1;
        list.padding = new(0, 10);
        // The view is four rows high; the fifth tile covers the row that is partly seen while
        // scrolling.
        list.pageSize = 5;
        list.renderPerFrames = 5;
        lua.Set("list", list);
        // The global "filled" counts how often a tile was filled, so tests can tell needless work
        // from needed work. Indices given to the script start at 1, those of the list's own
        // methods at 0.
        lua.Run("""
            filled = 0
            list.onItemRender = function(item, index, record)
              item.Object:Get(Engine.Text).Content = index .. ':' .. record
              filled = filled + 1
            end
            """);
    }

    public void Dispose()
    {
        stage.Dispose();
        lua.Dispose();
    }

    private Rectangle Content => (Rectangle)list.Transform;

    /// <summary>What is seen, from the top.</summary>
    private string[] Seen =>
    [
        .. list.repositionTileList.Where(tile => tile.Transform.LocalPosition.X > -1000)
            .OrderByDescending(tile => tile.Transform.LocalPosition.Y).Select(tile => tile.Get<Text>()!.Content),
    ];

    /// <summary>
    /// Refresh(0, -1) takes over the new records but keeps the place, unlike Refresh(-1, -1), which
    /// goes back to the top.
    /// </summary>
    private void Fill(int count)
    {
        lua.Run($"local records = {{}} for i = 1, {count} do records[i] = 'r' .. i end list.data = records");
        list.Refresh(0, -1);
        stage.Frames(2);
    }

    /// <summary>
    /// Positive rows move the content up, towards later records. It sets the position directly, so
    /// no drag or glide takes part.
    /// </summary>
    private void ScrollBy(float rows)
    {
        Content.AnchoredPosition += new Vector2(0, rows * Row);
        stage.Frames();
    }

    /// <summary>The list makes itself as wide as its tiles.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void TilesKeepTheirShareOfTheListHoweverOftenItIsFilled(int columns)
    {
        list.columns = columns;
        list.tileSize = new(0.5f, 0, 1);
        // Filled more than once because the list takes the width of its tiles: with one column it
        // shrinks to 150, and half of that would make tiles of 75 the next time.
        for (var i = 0; i < 3; i++) Fill(7);
        Assert.Equal(150, list.itemRect.Width);
        Content.Width = 400;
        Fill(7);
        Assert.Equal(200, list.itemRect.Width);
    }

    [Fact]
    public void AScriptThatFailsKeepsNoTileFromItsTurnNorFromItsEnd()
    {
        using var errors = new LogProbe("on purpose");
        lua.Run("""
            local function fail() error 'on purpose' end
            list.onItemRender, list.onItemRenderComplete, list.onItemDispose = fail, fail, fail
            """);
        Fill(3);
        // Copied out so that the tiles can still be checked after the list has let go of them.
        var tiles = list.repositionTileList.ToArray();
        Assert.Equal(3, Seen.Length);
        list.ItemsDispose();
        Assert.True(Array.TrueForAll(tiles, static tile => tile.IsDestroyed));
        // One error for each of the three records, one for the end of the round, and one for each
        // tile that is disposed of.
        Assert.True(errors.Entries.Count >= 3 + 1 + tiles.Length);
    }

    [Fact]
    public void TilesMoveFromTheRecordsThatLeaveToThoseThatCome()
    {
        Fill(20);
        Assert.Equal(["1:r1", "2:r2", "3:r3", "4:r4", "5:r5"], Seen);
        Assert.Equal(10 + 20 * Row, Content.Height);
        var first = list.repositionTileList[0];
        ScrollBy(1.1f);
        // The tile of record 0 has left at the top and now shows record 5, the next one at the
        // bottom.
        Assert.Equal((1, 5), (list.currFirstIndex, list.GetIndex(first)));
        ScrollBy(-1);
        Assert.Equal(0, list.GetIndex(first));
        ScrollBy(2);
        // The place is now 2.1 rows down, so records 2 to 6 are shown. The tiles of 0 and 1 take
        // over 6 and 5, in that order.
        Assert.Equal((6, 5), (list.GetIndex(first), list.GetIndex(list.repositionTileList[1])));
        ScrollBy(13);
        Assert.Equal(["16:r16", "17:r17", "18:r18", "19:r19", "20:r20"], Seen);
        Assert.Equal(5, list.repositionTileList.Count);
    }

    [Fact]
    public void AListThatIsFilledBeforeItIsSeenOpensWhereItWasSentAndDoesNotSayThatItIsEmpty()
    {
        list.emptyItem = stage.World.Create("Nothing here");
        lua.Run("UI.UiExtend.ScrollRectTable.onScrollToComplete = function() told = true end");
        list.ScrollTo(2);
        // The field is static and holds a function of this test's Lua runtime, so it must be
        // cleared before that is disposed of.
        ScrollRectTable.onScrollToComplete = null;
        Assert.True(lua.Get<bool>("told"));
        Fill(20);
        Assert.False(list.emptyItem.IsActive);
        stage.Frames(2);
        // The place asked for while there were no records is kept until they come; row 2 counted
        // from 0 is the third record.
        Assert.Equal(["3:r3", "4:r4", "5:r5", "6:r6", "7:r7"], Seen);
        list.ScrollTo(0);
        stage.Frames(2);
        Assert.Equal((list.padding.Y, "1:r1"), (Content.AnchoredPosition.Y, Seen[0]));
    }

    [Fact]
    public void RecordsComeAndGoWhereTheyAreAskedFor()
    {
        Fill(4);
        ScrollBy(0);
        Assert.Equal(2, list.InsertData("new", 2));
        list.Refresh(0, -1);
        stage.Frames();
        Assert.Equal(["1:r1", "2:r2", "3:new", "4:r3", "5:r4"], Seen);
        // Removes the record of that tile and returns its index; r2 goes and four are left.
        Assert.Equal(1, list.RemoveChild(list.repositionTileList[1]));
        // With four records, index 4 is one too far: -1 is returned and nothing removed.
        Assert.Equal((4, -1), (list.recordCount, list.RemoveDataAt(4)));
        // An index of -1 adds the record at the end and returns the place it got.
        Assert.Equal(4, list.InsertData("last", -1));
        list.Refresh(0, -1);
        stage.Frames();
        Assert.Equal(["1:r1", "2:new", "3:r3", "4:r4", "5:last"], Seen);

        lua.Run("list.data[3] = 'changed'");
        list.Refresh(list.repositionTileList[2]);
        stage.Frames();
        Assert.Equal("3:changed", Seen[2]);
    }

    /// <summary>Whether a script takes some out, or brings others that are fewer.</summary>
    [Fact]
    public void WhatIsNoLongerInTheListIsSeenNoMore()
    {
        Fill(5);
        Fill(2);
        Assert.Equal(["1:r1", "2:r2"], Seen);
        Fill(5);
        // Each removal moves the rest up, so index 1 takes out r2, r3 and r4 in turn.
        for (var i = 0; i < 3; i++) list.RemoveDataAt(1);
        list.Refresh(0, -1);
        stage.Frames(2);
        Assert.Equal(["1:r1", "2:r5"], Seen);
    }

    [Fact]
    public void ATileThatAScriptDestroysIsReplaced()
    {
        Fill(4);
        // Sends the tiles out of sight before they are filled; they are seen all the same, so the
        // list has to place them after this call.
        lua.Run("list.onPreRender = function(item) item.Transform.LocalPosition = Vector3(-10000, 0, 0) end");
        list.repositionTileList[1].Object.DestroyNow();
        Fill(4);
        Assert.Equal(["1:r1", "2:r2", "3:r3", "4:r4"], Seen);
        list.Refresh(0, -1);
        // Destroyed between the refresh and the frame that fills the tiles, so only three of the
        // four are filled in this round.
        list.repositionTileList[2].Object.DestroyNow();
        stage.Frames();
        Assert.Equal(4 + 4 + 3, lua.Get<int>("filled"));
    }

    [Fact]
    public void AListThatWasScrolledGoesBackToItsTop()
    {
        Fill(50);
        ScrollBy(30);
        // After a flick it still glides.
        list.Object.GetAbove<ScrollView>()!.Velocity = new(0, 1000);
        list.Refresh(-1, -1);
        stage.Frames();
        // The glide must be stopped as well, or it would carry the content off again. The place is
        // 0 here, not padding.Y as after ScrollTo(0).
        Assert.Equal((0, "1:r1"), (Content.AnchoredPosition.Y, Seen[0]));
        list.ScrollTo(10);
        stage.Frames(2);
        Assert.Contains("11:r11", Seen);

        // Filled anew, and back to the same row.
        list.Refresh(-1, -1);
        list.ScrollTo(10);
        stage.Frames(2);
        Assert.Contains("11:r11", Seen);

        // Beyond it in one step.
        ScrollBy(-12);
        Assert.Equal("1:r1", Seen[0]);
    }

    [Fact]
    public void AFlingFillsNothingThatIsGoneAgain()
    {
        Fill(200);
        list.renderPerFrames = 1;
        lua.Run("filled = 0");
        // Each step of six rows is more than the five tiles cover, so nothing on view stays from
        // one step to the next.
        for (var i = 0; i < 20; i++) ScrollBy(6);
        stage.Frames(5);
        Assert.Equal("121:r121", Seen[0]);
        // At least the five tiles seen at the end, and at most one for each of the 20 + 5 frames.
        Assert.InRange(lua.Get<int>("filled"), 5, 25);
    }

    [Theory]
    [InlineData(ANIM_TYPE.scale)]
    [InlineData(ANIM_TYPE.rightToLeft)]
    [InlineData(ANIM_TYPE.downToUp)]
    public void TilesComeInAlsoWhileTheGameIsHalted(ANIM_TYPE way)
    {
        Fill(1);
        var tile = list.repositionTileList[0].Transform;
        var rest = (tile.LocalPosition, tile.LocalScale);
        list.anim = way;
        stage.World.Clock.Scale = 0;
        Fill(1);
        // After the two frames of Fill the tile is still on its way. With the clock halted, only
        // time that Scale leaves alone can bring it to rest.
        Assert.NotEqual(rest, (tile.LocalPosition, tile.LocalScale));
        stage.Seconds(0.5f);
        Assert.Equal(rest, (tile.LocalPosition, tile.LocalScale));
    }

    [Fact]
    public void ACopyOfAListInUseBeginsEmptyAndAtTheTop()
    {
        Fill(20);
        var top = Content.AnchoredPosition;
        ScrollBy(7);
        var copy = stage.World.Instantiate(list, list.Transform.Parent);
        stage.Frames(2);
        Assert.Equal(top, ((Rectangle)copy.Transform).AnchoredPosition);
        // The copied tiles show records that the copy does not have, so they must be parked out of
        // sight.
        Assert.All(copy.Object.GetAllBelow<ScrollRectItem>(true), static tile => Assert.True(tile.Transform.LocalPosition.X < -1000));
        Assert.NotEmpty(Seen);
    }

    [Fact]
    public void ScrollingMakesNothingNew()
    {
        Fill(10000);
        // Replaces the script that joins strings, since those would be garbage of the test and not
        // of the list.
        lua.Run("list.onItemRender = function(item, index, record) filled = filled + 1 end");
        // Brings the list into its steady state before the measuring starts.
        for (var i = 0; i < 50; i++) ScrollBy(1);
        Allocation.None(() =>
        {
            for (var i = 0; i < 10; i++) ScrollBy(2);
        });
        Assert.Equal(5, list.repositionTileList.Count);
    }
}
