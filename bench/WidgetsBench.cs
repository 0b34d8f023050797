/*
 * Weighs a frame of a fast fling through a list whose tiles a Lua callback fills against a page of
 * texts written from C#. Scrolling builds one stage for each side and runs it ten frames before it
 * yields, so the building stays out of the two measured lambdas. Those keep their position in
 * captured locals, and each call goes on where the last one stopped.
 */
using Engine.Lua;
using UI.UiExtend;
using Zuz.Script;

namespace Bench;

[Area("widgets")]
public static class WidgetsBench
{
    private const int Rows = 10_000, Tiles = 12, RowsAFrame = 2;
    private const float RowHeight = 70;

    /// <summary>A frame of a fast fling, rows filled by a script, against a page that moves and writes the same few texts itself.</summary>
    public static IEnumerable<Measure> Scrolling()
    {
        var stage = new Stage();
        var lua = new LuaRuntime(LuaEnvironment.Types);
        var list = MakeList(stage.World, lua);
        stage.Frames(10);
        var place = 0;

        var plain = new Stage();
        var texts = MakeTexts(plain.World);
        plain.Frames(10);
        var line = 0;

        yield return new("10,000 rows, a frame of a fling", () =>
        {
            // Steps by two rows, or 140 units, and wraps at 9,988. The largest value is 9,986, so
            // the twelve rows from there still lie within the list.
            place = (place + RowsAFrame) % (Rows - Tiles);
            ((Rectangle)list.Transform).AnchoredPosition = new(0, place * RowHeight);
            stage.Frames();
        }, "12 texts moved and written by hand", () =>
        {
            for (var i = 0; i < texts.Length; i++) texts[i].Rectangle.AnchoredPosition = new(0, -i * RowHeight);
            // The index takes line before it grows, the text takes it after: the first text gets
            // "Player 1" and, six frames later, "Player 13".
            for (var i = 0; i < RowsAFrame; i++) texts[line++ % Tiles].Content = "Player " + line;
            plain.Frames();
        }, 4);
    }

    private static ScrollRectTable MakeList(World world, LuaRuntime lua)
    {
        using var _ = world.Use();
        var view = world.Create("View", world.Create<Canvas>("Canvas").Transform, typeof(Rectangle), typeof(RectangleMask));
        ((Rectangle)view.Transform).Fill();
        var list = world.Create("Rows", view.Transform, typeof(Rectangle), typeof(ScrollRectTable)).Get<ScrollRectTable>()!;
        ((Rectangle)list.Transform).Pin(0, 1).Put(0, 0, 700, 100);
        var tile = world.Create("Tile", list.Transform, typeof(Text), typeof(ScrollRectItem));
        ((Rectangle)tile.Transform).Size = new(700, RowHeight);
        list.columns = 1;
        list.pageSize = Tiles;
        list.renderPerFrames = Tiles;
        lua.Set("list", list);
        // The callback is set before the data, so it is there when the rows arrive. Only the
        // doubled braces are filled in from C#; the single pair is an empty Lua table.
        lua.Run($$"""
            list.onItemRender = function(item, index, record) item.Object:Get(Engine.Text).Content = record end
            local records = {}
            for i = 1, {{Rows}} do records[i] = 'Player ' .. i end
            list.data = records
            """);
        return list;
    }

    private static Text[] MakeTexts(World world)
    {
        var canvas = world.Create<Canvas>("Canvas").Transform;
        return [.. Enumerable.Range(0, Tiles).Select(i =>
        {
            var text = world.Create<Text>("Text", canvas);
            text.Rectangle.Pin(0, 1).Put(0, -i * RowHeight, 700, RowHeight);
            text.Content = "Player " + i;
            return text;
        })];
    }
}
