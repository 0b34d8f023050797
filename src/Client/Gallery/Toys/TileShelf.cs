/*
 * Shows any number of assets with only thirty tiles. Make builds the scrolling window and the
 * tiles, Fill chooses the assets and goes back to the top, and OnUpdate gives tiles that have left
 * the window a new place further on. A tap passes the path that the tile shows at that moment to
 * ShownToy. Fill has to be called before there is anything to see.
 */
using Kit;

namespace Client.Gallery;

/// <summary>A long list of tiles that scrolls. Only as many exist as can be seen; they wander along and take other faces.</summary>
internal sealed class TileShelf : Component
{
    private const int Columns = 5;
    /// <summary>
    /// The window is 556 high and may begin almost a whole step inside its first row, so it reaches
    /// up to 690 down. Five rows would end at 672; six reach 806.
    /// </summary>
    private const int Rows = 6;
    private const float Step = 134.4f;
    private const float Side = 122;
    private static readonly Tone[] Tones = [Tone.Sand, Tone.Cream];

    private readonly List<Tile> tiles = [];
    private ScrollView view = null!;
    private ShownToy shown = null!;
    private IReadOnlyList<string> paths = [];
    /// <summary>
    /// The row at the top at the last layout. -1 is no real row and so forces a new layout.
    /// </summary>
    private int firstRow = -1;

    /// <param name="Night">Behind pale pictures.</param>
    private sealed record Tile(SlabButton Button, Image Night, Image Picture)
    {
        /// <summary>
        /// What the tile's face shows now. Show compares with it to avoid needless work, and Choose
        /// reads it.
        /// </summary>
        public string Path = "";
    }

    /// <summary>
    /// In the order of creation, which is the order on the shelf only while it is at the top or a
    /// multiple of six rows further down.
    /// </summary>
    public IReadOnlyList<SlabButton> Tiles => [.. tiles.Select(tile => tile.Button)];

    public static TileShelf Make(Widgets widgets, Transform panel, ShownToy shown)
    {
        var window = panel.Object.World!.Create<RectangleMask>("Shelf", panel);
        window.Rectangle.At(0, 84, 720, 556);
        window.Object.Add<TouchArea>();
        var view = window.Object.Add<ScrollView>();
        var content = panel.Object.World!.Create<Rectangle>("Tiles", window.Transform);
        view.Content = content;
        view.IsHorizontal = false;
        content.Pin(0.5f, 1).Put(0, 0, 720, 100);

        var shelf = window.Object.Add<TileShelf>();
        shelf.view = view;
        shelf.shown = shown;
        for (var i = 0; i < Columns * Rows; i++)
        {
            // With five columns i + i / 5 is even in every even column, so tones run in stripes:
            // tiles 0 and 5 are both sand. Tiles move by thirty places at a time and keep their
            // column, so the stripes hold while scrolling.
            var button = widgets.Button(content, "", Tones[(i + i / Columns) % 2], new(Side), 17);
            button.Label!.Wraps = true;
            button.Label.LeastSize = 11;
            var night = widgets.Show(button.Face!.Transform, "button/night", "Night");
            night.Rectangle.Fill(2, 2, 2, 2);
            var tile = new Tile(button, night, widgets.Show(button.Face.Transform, "effect/star", "Picture"));
            // Keeps hold of the tile and not of a path, since the path changes as the tile
            // wanders.
            button.Clicked.Add(() => shelf.Choose(tile));
            shelf.tiles.Add(tile);
        }

        return shelf;
    }

    /// <summary>Shows all that lies at paths that begin so.</summary>
    public void Fill(string start)
    {
        // What is fun to look at comes first.
        paths = [.. World.Assets.List(start).Where(path => !path.StartsWith("skin/page ", StringComparison.Ordinal))
            .OrderByDescending(path => path.StartsWith("skin/icon/", StringComparison.Ordinal))
            .ThenByDescending(path => path.StartsWith("skin/effect/", StringComparison.Ordinal))];
        // A row that is only begun counts in full: 23 paths need 5 rows, so 5 * 134.4 + 20 = 692.
        view.Content!.Put(0, 0, 720, MathF.Ceiling(paths.Count / (float)Columns) * Step + 20);
        view.VerticalPosition = 1;
        // The top row may be 0 before and after, and OnUpdate would then keep the old faces.
        firstRow = -1;
        // Lays the tiles out at once, so that a tap right after Fill already meets the new ones.
        OnUpdate();
    }

    protected override void OnUpdate()
    {
        // Pulled beyond its top the content has a negative position, which counts as row 0.
        var row = Math.Max(0, (int)(view.Content!.AnchoredPosition.Y / Step));
        if (row == firstRow) return;
        firstRow = row;
        // A tile keeps its face as long as it can be seen.
        for (var i = 0; i < tiles.Count; i++)
        {
            // Gives tile i the one place among the thirty from this row on that leaves i when
            // divided by thirty. In row 1 tile 5 stays at 5 + 0 = 5, while tile 0 goes to 5 + 25 =
            // 30. Adding the count and taking the rest again is needed because % keeps the minus
            // sign.
            var place = row * Columns + ((i - row * Columns) % tiles.Count + tiles.Count) % tiles.Count;
            Show(tiles[i], place);
        }
    }

    private void Show(Tile tile, int place)
    {
        var isUsed = place < paths.Count;
        tile.Button.Object.SetActive(isUsed);
        if (!isUsed) return;
        // Place 7 is column 2 of row 1, at x = 30 + 268.8 and y = 8 + 134.4.
        tile.Button.Rectangle.At(30 + place % Columns * Step, 8 + place / Columns * Step, Side, Side);
        var path = paths[place];
        // The face is right already and only the position had to change.
        if (tile.Path == path) return;
        tile.Path = path;
        var hasPicture = path.StartsWith("portraits/", StringComparison.Ordinal) || path.StartsWith("skin/", StringComparison.Ordinal);
        tile.Picture.Object.SetActive(hasPicture);
        tile.Night.Object.SetActive(path.StartsWith("skin/effect/", StringComparison.Ordinal)
            || path.StartsWith("skin/icon-outline/", StringComparison.Ordinal));
        tile.Button.Label!.Content = hasPicture ? "" : path[(path.IndexOf('/') + 1)..];
        if (!hasPicture) return;
        var sprite = World.Assets.Get<Sprite>(path);
        tile.Picture.Sprite = sprite;
        tile.Picture.Kind = ImageKind.Simple;
        tile.Picture.KeepsAspect = true;
        tile.Picture.Color = ShownToy.ColorOf(path);
        tile.Picture.Rectangle.Fill(-4, -2, -4, -2);
    }

    private void Choose(Tile tile)
    {
        World.Sounds.Play("tap 2");
        // Toys are on the shelf as portraits, but the toy itself is to be shown; other paths stay
        // as they are.
        shown.Show(tile.Path.Replace("portraits/", "toys/"));
    }
}
