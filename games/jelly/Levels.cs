/*
 * Builds the scenes of the jelly puzzle from a table with one row for each level. The two scene
 * methods tell List where their rows begin; it makes one hidden set of jelly templates and calls
 * Build for each row. Build derives the walls, camera and tray from the row, lets Piece fill the
 * slots, and hands the objects to DorivUdudManager at the end, when they all exist. The order of
 * Jelly.All ties templates and tray together: the templates are listed in it, and Piece derives a
 * jelly's type from it.
 */
using DorivUdud;
using Skin;

namespace Content.JellyGame;

/// <summary>The levels of the jelly drop: a glass, a line, and what is to be put below it.</summary>
public static class JellyLevels
{
    private const float Floor = -2.3f;
    private const float HighestWall = 2.6f;
    /// <summary>
    /// The rim stands this far above the line, unless HighestWall cuts it off.
    /// </summary>
    private const float WallOverLine = 1.1f;
    private const float Wall = 0.22f;
    /// <summary>
    /// Middle and half height of the tray, which so reaches from -6.15 up to -3.65.
    /// </summary>
    private const float TrayHeight = -4.9f;
    private const float TrayHeightHalf = 1.25f;
    private const int JellyLayer = 13;
    private static readonly Color LineColor = Color.Rgb(0x7A58D1);

    /// <summary>Half of the height that is seen of long trays, and of low glasses.</summary>
    private const float WidestView = 7.5f, NearestView = 6.2f;

    /// <summary>From a hand's breadth below the signs to the lower edge of the tray.</summary>
    private const float ShareInPlay = 0.81f, TrayEdge = 0.83f;

    /// <param name="Place">Where the chef cooks.</param>
    /// <param name="Width">Of the glass, in cubes.</param>
    /// <param name="Line">How many cubes high it may be filled.</param>
    /// <param name="Reach">How far from its middle pieces can be dropped.</param>
    /// <param name="Pieces">Shapes as they lie in the tray; "bar/90" is turned.</param>
    private sealed record Level(string Name, string Place, string Hint, float Width, float Line, float Reach, params string[] Pieces)
    {
        /// <summary>A post on the floor, as high as a cube.</summary>
        public bool HasHump { get; init; }
    }

    /// <summary>
    /// The order is the order of play: level number n is row n - 1, and its number is shown on the
    /// sign. Names of pieces must exist in Jelly.All.
    /// </summary>
    private static readonly Level[] Levels =
    [
        new("Two bars", "kitchen table", "Drag the jelly up", 3.5f, 2.4f, 0.2f, "bar", "bar"),
        new("Upside down", "kitchen table", "Turn it, then drop it", 3.5f, 2.5f, 0.2f, "bowl") { HasHump = true },
        new("Side by side", "kitchen table", "Beside, not on top", 4.6f, 1.6f, 1.8f, "cube", "bar"),
        new("Big blocks", "harbour", "Leave room for both", 4.6f, 2.6f, 1.2f, "block", "block"),
        new("Headstand", "harbour", "One of them on its head", 3.5f, 2.7f, 0.8f, "corner", "corner"),
        new("Holding hands", "harbour", "Two hooks hold hands", 3.5f, 3.6f, 0.6f, "hook", "hook"),
        new("Ground floor", "candy fair", "First the bottom", 4.6f, 2.7f, 1.8f, "cube", "hook", "bar"),
        new("Tall and thin", "candy fair", "A narrow glass", 2.4f, 3.7f, 0.3f, "corner", "corner"),
        new("Sandwich", "candy fair", "One stands, two lie", 3.5f, 3.7f, 1.3f, "corner", "bar", "corner"),
        new("Gap filler", "night garden", "Fill the gaps", 4.6f, 3.9f, 1.8f, "hook/180", "bar", "block", "cube"),
        new("Hooked", "night garden", "Hook into hook", 4.6f, 2.9f, 1.2f, "hook/90", "hook"),
        new("Full house", "night garden", "All of them have room", 4.6f, 3.7f, 1.8f, "corner/90", "bar", "corner", "bar"),
        new("The odd one out", "playroom", "One stands beside the block", 3.5f, 3.2f, 1.2f, "block", "bar", "cube"),
        new("Soup bowl", "playroom", "A bowl can stand as well", 4.6f, 3.2f, 1.7f, "bowl", "cube", "block"),
        new("Small fry", "playroom", "The small one comes first", 3.5f, 4.15f, 1.2f, "bowl", "hook/90", "cube"),
        new("Corner shop", "playroom", "Each corner has its corner", 4.6f, 4.2f, 1.7f, "block", "corner", "corner/90", "bar"),
        new("Back to back", "space camp", "Hook to hook, back to back", 5.7f, 3.6f, 2.2f, "hook", "hook/180", "block"),
        new("Roof on top", "space camp", "One bowl is a roof", 5.7f, 4.2f, 2.2f, "bowl", "bowl/180", "bar", "cube"),
    ];

    [Scene("divivezeri/dorivudud/prefab/levelcomponents/levellist1.prefab")]
    public static void First(Place list) => List(list, 0);

    /// <summary>
    /// Starts at the row after those of the first list, so the numbers run on.
    /// </summary>
    [Scene("divivezeri/dorivudud/prefab/levelcomponents/levellist2.prefab")]
    public static void Second(Place list) => List(list, DorivUdudEnter.LevelsInList);

    /// <summary>
    /// Builds as many levels as a list holds, or fewer when the table ends before that. The
    /// templates are made once and shared by the levels of the list.
    /// </summary>
    private static void List(Place list, int first)
    {
        var jellies = list.Group("Jellies").Hidden();
        SceneObject[] templates = [.. Jelly.All.Select(jelly => Template(jellies, jelly))];
        list.With<LevelList>(levels => levels.levelList.AddRange(
            Enumerable.Range(first + 1, Math.Min(DorivUdudEnter.LevelsInList, Levels.Length - first)).Select(number => Build(list, number, templates))));
    }

    private static SceneObject Build(Place list, int number, SceneObject[] templates)
    {
        var (root, level) = (list.Group($"Level {number}"), Levels[number - 1]);
        var left = -level.Width / 2;
        // A line at 2.4 gives a rim at -2.3 + 2.4 + 1.1 = 1.2. Lines above 3.8 reach the cap of
        // 2.6, so at 4.2 only 0.7 is left between line and rim.
        var top = MathF.Min(HighestWall, Floor + level.Line + WallOverLine);
        // From the piece that hangs over the glass down to the tray.
        var isLong = level.Pieces.Length > 3;
        // Half of the height from the hanging piece to the tray's lower edge, divided by the share
        // of the picture it may fill. A rim at 1.2 gives 10.05 / 2 / 0.81, about 6.2; the highest
        // rim, 2.6, gives about 7.07. Trays of more than three pieces take the widest view,
        // because there the width decides.
        var view = isLong ? WidestView : Math.Clamp((top + 2.7f - TrayHeight + TrayHeightHalf) / 2 / ShareInPlay, NearestView, WidestView);
        var camera = root.FlatCamera(view);
        // Puts the tray's lower edge at the same share of the picture in each view: the shift is
        // -6.15 + 0.83 * view, about -1 for a view of 6.2 and nearly 0 for 7.5.
        camera.Object.Transform.LocalPosition += new Vector3(0, TrayHeight - TrayHeightHalf + TrayEdge * view, 0);
        var glass = root.Group("Glass");
        var drops = root.Group("Drops");
        // The game looks for the tray here.
        var tray = root.Group("Table").Group("Tray");
        root.Backdrop(level.Place).Drifts("clouds");
        // Half of the width that is seen, for a picture of 9 to 16.
        var edge = view * 0.5625f;
        // Beside wide glasses there is no room for his pan, and he is as small as he must be.
        var room = edge + left - Wall;
        var isTight = room < 1.93f;
        // A glass 4.6 wide in a view of 6.2 leaves 3.49 - 2.3 - 0.22 = 0.97. That is tight, and
        // 0.97 * 0.68 is raised to the least size, 0.7. He then stands by the edge of the picture
        // instead of by the glass.
        var size = isTight ? Math.Clamp(room * 0.68f, 0.7f, 0.92f) : 1.12f;
        var cook = root.Onlooker("close/chef", isTight ? 0.78f * size - edge : left - 1.2f, Floor - 0.45f, size, 160, "wave").Named("Chef");
        if (isTight)
            foreach (var tool in new[] { "left tool", "right tool" }) cook.Object.Transform.FindDeep(tool)?.Object.DestroyNow();
        // One unit right of the glass, but at least 0.5 inside the edge of the picture.
        root.Onlooker("toys/strawberry", MathF.Min(1 - left, edge - 0.5f), Floor - 0.5f, 1.05f, 200);
        root.Signs("Stay below the line", level.Hint, $"{number} · {level.Name}");
        root.Song("wiggle");

        // The walls are drawn outside the playing space: the picture is wider by one wall on each
        // side and deeper by one below, so its middle lies half a wall lower.
        glass.Flat("skin/jelly/glass", -5, level.Width + 2 * Wall, top - Floor + Wall).At(0, (top + Floor - Wall) / 2, 0);
        // Left wall, floor and right wall in one open line. The top stays open for the pieces to
        // fall in.
        glass.Edge((left, top), (left, Floor), (-left, Floor), (-left, top));
        if (level.HasHump) glass.Flat("skin/jelly/hump", -4).At(0, Floor + 0.5f, 0).With<BoxCollider2D>(hump => hump.Size = new(0.8f, 1));
        // What misses the glass lies down in the grass.
        root.Edge((-30, Floor - 0.4f), (30, Floor - 0.4f));

        var line = root.Group("Line").At(left, Floor + level.Line, 0);
        line.Group("Start");
        // Whole dashes only, spread evenly: a width of 4.6 gives 9 of them, 0.51 apart, the first
        // half a step from the wall.
        var dashes = (int)(level.Width / 0.5f);
        for (var i = 0; i < dashes; i++) 
            line.Flat("skin/jelly/dash", 8).At((i + 0.5f) * level.Width / dashes, 0, 0).With<SpriteRenderer>(dash => dash.Color = LineColor);

        var shelf = root.Flat("skin/jelly/shelf", 10, 8, 2 * TrayHeightHalf).At(0, TrayHeight, 0);
        // Slots are 2 apart and centred: two begin at -1, three at -2, four at -3. More than four
        // would still begin at -3 and run out to the right.
        var first = MathF.Max(1 - level.Pieces.Length, -3);
        for (var i = 0; i < level.Pieces.Length; i++) Piece(tray.Group($"Slot {i + 1}").At(first + i * 2, 0, isLong ? -0.1f : 0), level.Pieces[i]);
        // In a long tray the slots were set 0.1 one way and the tray goes 0.1 the other, so the
        // pieces keep their depth while the wide drag zone of the tray lies apart from them.
        tray.At(0, TrayHeight, isLong ? 0.1f : 0);
        if (isLong) tray.With<BoxCollider2D>(grip => (grip.Size, grip.IsTrigger) = (new(30, 2.3f), true)).With<InteractionObjDrag>();

        var hand = root.Flat("skin/hint/point", 40).At(first + 0.3f, TrayHeight, 0).Hidden();
        var fireworks = root.Group("Fireworks").Hidden();
        // The outer two stand higher, at 4.56, the middle one at 3.6.
        foreach (var x in new[] { -2.4f, 0, 2.4f }) fireworks.Put("effects/fireworks").At(x, 3.6f + x * x / 6, -1);

        var cherries = root.Put("toys/cherries").Turned(180).Sized(0.9f).Hidden();

        // Comes after everything else, since it hands over objects made above. nearness is 1 in
        // the widest view and about 0.83 in the nearest.
        root.With<DorivUdudManager>(game =>
        {
            game.jellyGameCamera = camera.Object.Get<Camera>()!;
            game.jellyTemplateParent = drops.Object.Transform;
            (game.line, game.guideHand, game.vfxFairWork) = (line.Object.Transform, hand.Object.Transform, fireworks.Object);
            (game.cherries, game.nearness) = (cherries.Object, view / WidestView);
            // Despite the name this is no wall of the glass: the two marks lie at the row's Reach,
            // 0.2 to each side in the first level, at the height of the rim.
            game.leftWall = glass.Group("Left").At(-level.Reach, top, 0).Object.Transform;
            game.rightWall = glass.Group("Right").At(level.Reach, top, 0).Object.Transform;
            game.jellyList.AddRange(templates);
            game.shelf = shelf.Object.Transform;
            // New sounds belong at the end, so that the others keep their index.
            game.sfxList.AddRange(new[] { "pop 1", "swipe", "boing", "confetti", "oh", "error" }.Select(root.SoundOf));
        });
        return root.Object;
    }

    private static void Piece(Place slot, string name)
    {
        // Only a name with exactly one slash is split: "hook/180" gives the hook turned by 180,
        // "hook" the same shape with 0.
        var (jelly, turn) = name.Split('/') is [var shape, var angle] ? (Find(shape), float.Parse(angle)) : (Find(name), 0);
        var piece = slot.Flat($"skin/jelly/{jelly.Name}", 16).At(0, 0.3f, 0).Turned(0, 0, turn).Named(jelly.Name);
        // At least 1.8 each way, so that small or thin shapes can be grasped too. The size is that
        // of the unturned shape, as the zone turns with the piece.
        piece.With<BoxCollider2D>(grip => (grip.Size, grip.IsTrigger) = (new(MathF.Max(jelly.Width, 1.8f), MathF.Max(jelly.Height, 1.8f)), true));
        // One more than the place in Jelly.All: the first jelly has type 1, while its template has
        // index 0.
        piece.With<JellyDrag>(drag => drag.jellyType = (JellyType)(Jelly.All.ToList().IndexOf(jelly) + 1));
        // One beam for each quarter turn, turned back by as much, so that it points straight down
        // once the piece is turned that far. On its side a piece is as wide as it was high, hence
        // the swap. The beam is 7 long and begins at the piece's middle.
        for (var quarter = 0; quarter < 4; quarter++)
        {
            var width = quarter % 2 == 0 ? jelly.Width : jelly.Height;
            var way = piece.Group($"Way {quarter * 90}").Turned(0, 0, -quarter * 90).Hidden();
            way.Flat("skin/jelly/beam", -2, width, 7).At(0, -3.5f, 0);
        }

        // The piece's zone reaches down to -0.6 at least and so overlaps the button; the depth of
        // -0.1 sets the two apart.
        var button = slot.Flat("skin/round-sign/plum", 18).At(0, -0.62f, -0.1f).Sized(0.75f).Named("Turn");
        button.Flat("skin/hint/point", 41).Hidden();
        button.Flat("skin/hint/touch", 40).Hidden();
        button.Flat("skin/icon/retry", 19).At(0, 0.04f, 0).Sized(1.5f);
        button.With<CircleCollider2D>(grip => (grip.Radius, grip.IsTrigger) = (0.55f, true)).With<JellyRotate>();

        slot.Flat("skin/jelly/plate", 11, 1.85f, 2.1f);
    }

    /// <summary>A trigger of its whole shape, solid cubes below it, and the picture that wobbles.</summary>
    private static SceneObject Template(Place parent, Jelly jelly)
    {
        var root = parent.Group(jelly.Name);
        var picture = root.Flat($"skin/jelly/{jelly.Name} without eyes", 5);
        picture.Flat("skin/jelly/eyes", 6).At(jelly.Brow.X, jelly.Brow.Y, 0).With<Curious>();
        // The trigger and the solid part use the same corners; only the scale of 0.97 makes the
        // solid one smaller, so neighbours can overlap a little in the picture.
        Vector2[] edge = [.. jelly.Outline.Select(corner => new Vector2(corner.X, corner.Y))];
        root.With<PolygonCollider2D>(whole => (whole.Points, whole.IsTrigger) = (edge, true));
        root.With<Body2D>(body => body.SpinDrag = 0.6f).With<JellyAudio>().With<Wobble>(wobble => wobble.Picture = picture.Object.Transform);
        root.Group("Solid").Sized(0.97f).With<PolygonCollider2D>(solid => (solid.Points, solid.Surface) = (edge, Soft));
        // Must come last: only colliders that exist by now get the layer.
        foreach (var part in root.Object.GetAllBelow<Collider>(true)) part.Object.Layer = JellyLayer;
        return root.Object;
    }

    private static readonly Surface Soft = new(0.8f, 0);

    /// <summary>
    /// Throws on an unknown name, so a misspelt piece in the table stops the building of its list.
    /// </summary>
    private static Jelly Find(string name) => Jelly.All.First(jelly => jelly.Name == name);
}
