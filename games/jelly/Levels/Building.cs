using DorivUdud;
using Skin;

namespace Content.JellyGame;

// How a row of the table becomes a level.
public static partial class JellyLevels
{
    private const float Floor = -2.3f;
    private const float HighestWall = 2.6f;
    private const float WallOverLine = 1.1f;
    private const float Wall = 0.22f;
    private const float TrayHeight = -4.9f;
    private const float TrayHeightHalf = 1.25f;
    private const int JellyLayer = 13;
    private const int LevelsInPlace = 4;

    /// <summary>So much a jelly gives way where others touch it, and so much its corners are cut.</summary>
    private const float Softness = 0.04f, Bluntness = 0.27f;

    private const float CubeMass = 0.3f;
    private static readonly Surface Slick = new(0.3f, 0);

    /// <summary>It is seen in daylight, and in the dark of the last list.</summary>
    private static readonly Color DayLine = Color.Rgb(0x7A58D1), NightLine = Color.Rgb(0xFFD23F);

    /// <summary>Half of the height that is seen of long trays, and of low glasses.</summary>
    private const float WidestView = 7.5f, NearestView = 6.2f;

    /// <summary>For each unit of half the height.</summary>
    private const float HalfWidth = 0.5625f;

    /// <summary>Beside the glass, its wall included.</summary>
    private const float RoomForCook = 1.35f;

    /// <summary>From a hand's breadth below the signs to the lower edge of the tray.</summary>
    private const float ShareInPlay = 0.795f, TrayEdge = 0.8f;

    private static void List(Place list, int first)
    {
        var jellies = list.Group("Jellies").Hidden();
        SceneObject[] templates = [.. Jelly.All.Select(jelly => Template(jellies, jelly))];
        list.With<LevelList>(levels => levels.levelList.AddRange(
            Enumerable.Range(first + 1, DorivUdudEnter.LevelsInList).Select(number => Build(list, number, templates))));
    }

    private static SceneObject Build(Place list, int number, SceneObject[] templates)
    {
        var (place, levels) = Journey[(number - 1) / LevelsInPlace];
        var root = list.Group($"Level {number}");
        var level = levels[(number - 1) % LevelsInPlace];
        var left = -level.Width / 2;
        var top = MathF.Min(HighestWall, Floor + level.Line + WallOverLine);
        // From the piece that hangs over the glass down to the tray.
        var isLong = level.Pieces.Length > 3;
        var view = isLong ? WidestView
            : Math.Clamp(MathF.Max((top + 2.7f - TrayHeight + TrayHeightHalf) / 2 / ShareInPlay, (RoomForCook - left) / HalfWidth), NearestView, WidestView);
        var camera = root.FlatCamera(view);
        camera.Object.Transform.LocalPosition += new Vector3(0, TrayHeight - TrayHeightHalf + TrayEdge * view, 0);
        var glass = root.Group("Glass");
        var drops = root.Group("Drops");
        // The game looks for the tray here.
        var tray = root.Group("Table").Group("Tray");
        root.Backdrop(place).Drifts("clouds");
        var edge = view * HalfWidth;
        // Beside wide glasses there is no room for his pan, and he is as small as he must be.
        var room = edge + left - Wall;
        var isTight = room < 1.93f;
        var size = isTight ? Math.Clamp(room * 0.68f, 0.7f, 0.92f) : 1.12f;
        var cook = root.Onlooker($"close/{DorivUdudEnter.CookOf(number)}", isTight ? 0.78f * size - edge : left - 1.2f, Floor - 0.45f, size, 160, "wave")
            .Named("Cook");
        if (isTight)
            foreach (var tool in new[] { "left tool", "right tool" }) cook.Object.Transform.FindDeep(tool)?.Object.DestroyNow();
        root.Onlooker("toys/strawberry", MathF.Min(1 - left, edge - 0.5f), Floor - 0.5f, 1.05f, 200);
        root.Signs("Stay below the line", level.Hint, $"{number} · {level.Name}");
        root.Song("wiggle");

        glass.Flat("skin/jelly/glass", -5, level.Width + 2 * Wall, top - Floor + Wall).At(0, (top + Floor - Wall) / 2, 0);
        glass.Edge((left, top), (left, Floor), (-left, Floor), (-left, top));
        var inside = glass.Group("Inside").At(0, Floor, 0);
        foreach (var put in level.Inside) put(inside);
        // What misses the glass lies down in the grass.
        root.Edge((-30, Floor - 0.4f), (30, Floor - 0.4f));

        var line = root.Group("Line").At(left, Floor + level.Line, 0);
        line.Group("Start");
        var color = number > 2 * DorivUdudEnter.LevelsInList ? NightLine : DayLine;
        var dashes = (int)(level.Width / 0.5f);
        for (var i = 0; i < dashes; i++)
            line.Flat("skin/jelly/dash", 8).At((i + 0.5f) * level.Width / dashes, 0, 0).With<SpriteRenderer>(dash => dash.Color = color);

        var shelf = root.Flat("skin/jelly/shelf", 10, 8, 2 * TrayHeightHalf).At(0, TrayHeight, 0);
        var first = MathF.Max(1 - level.Pieces.Length, -3);
        for (var i = 0; i < level.Pieces.Length; i++) Piece(tray.Group($"Slot {i + 1}").At(first + i * 2, 0, isLong ? -0.1f : 0), level.Pieces[i]);
        tray.At(0, TrayHeight, isLong ? 0.1f : 0);
        if (isLong) tray.Zone2D(new(30, 2.3f)).With<InteractionObjDrag>();

        var hand = root.Flat("skin/hint/point", 40).At(first + 0.3f, TrayHeight, 0).Hidden();
        var fireworks = root.Group("Fireworks").Hidden();
        foreach (var x in new[] { -2.4f, 0, 2.4f }) fireworks.Put("effects/fireworks").At(x, 3.6f + x * x / 6, -1);

        var cherries = root.Put("toys/cherries").Turned(180).Sized(0.9f).Hidden();

        root.With<DorivUdudManager>(game =>
        {
            game.jellyGameCamera = camera.Object.Get<Camera>()!;
            game.jellyTemplateParent = drops.Object.Transform;
            game.line = line.Object.Transform;
            game.guideHand = hand.Object.Transform;
            game.vfxFairWork = fireworks.Object;
            game.cherries = cherries.Object;
            game.nearness = view / WidestView;
            game.leftWall = Brim("Left", left);
            game.rightWall = Brim("Right", -left);
            game.jellyList.AddRange(templates);
            game.shelf = shelf.Object.Transform;
            game.sfxList.AddRange(new[] { "pop 1", "swipe", "boing", "confetti", "oh", "error" }.Select(root.SoundOf));
        });
        return root.Object;

        Transform Brim(string name, float wall)
        {
            var end = glass.Group(name).At(level.Reach is { } reach ? MathF.CopySign(reach, wall) : wall, top, 0);
            if (level.Reach is null) end.With<Brim>(brim => brim.Wall = wall);
            return end.Object.Transform;
        }
    }

    private static void Piece(Place slot, string name)
    {
        var (jelly, turn) = Read(name);
        var piece = slot.Flat($"skin/jelly/{jelly.Name}", 16).At(0, 0.36f, 0).Turned(0, 0, turn).Named(jelly.Name);
        piece.Zone2D(new(MathF.Max(jelly.Width, 1.8f), MathF.Max(jelly.Height, 1.8f)));
        piece.With<JellyDrag>(drag => drag.jellyType = (JellyType)(Jelly.All.ToList().IndexOf(jelly) + 1));
        for (var quarter = 0; quarter < 4; quarter++)
        {
            var width = quarter % 2 == 0 ? jelly.Width : jelly.Height;
            var way = piece.Group($"Way {quarter * 90}").Turned(0, 0, -quarter * 90).Hidden();
            way.Flat("skin/jelly/beam", -2, width, 7).At(0, -3.5f, 0);
        }

        var button = slot.Flat("skin/round-sign/plum", 18).At(0, -0.78f, -0.1f).Sized(0.66f).Named("Turn");
        button.Flat("skin/hint/point", 41).Hidden();
        button.Flat("skin/hint/touch", 40).Hidden();
        button.Flat("skin/icon/retry", 19).At(0, 0.04f, 0).Sized(1.5f);
        button.With<CircleCollider2D>(grip => (grip.Radius, grip.IsTrigger) = (0.55f, true)).With<JellyRotate>();

        slot.Flat("skin/jelly/plate", 11, 1.85f, 2.34f);
    }

    /// <summary>A trigger of its whole shape, solid cubes below it, and the picture that wobbles.</summary>
    private static SceneObject Template(Place parent, Jelly jelly)
    {
        var root = parent.Group(jelly.Name);
        var picture = root.Flat($"skin/jelly/{jelly.Name} without eyes", 5);
        picture.Flat("skin/jelly/eyes", 6).At(jelly.Brow.X, jelly.Brow.Y, 0).With<Curious>();
        Shape(root, 0).IsTrigger = true;
        root.With<Body2D>(body => (body.Mass, body.SpinDrag) = (jelly.Size * CubeMass, 0.6f)).With<JellyAudio>()
            .With<Wobble>(wobble => wobble.Picture = picture.Object.Transform);
        Shape(root.Group("Solid"), Softness).Surface = Slick;
        foreach (var part in root.Object.GetAllBelow<Collider>(true)) part.Object.Layer = JellyLayer;
        return root.Object;

        Collider Shape(Place place, float inset) => jelly.IsRound
            ? place.Part<CircleCollider2D>(ball => ball.Radius = jelly.Width / 2f - inset)
            : place.Part<PolygonCollider2D>(part => part.Points = [.. Edge(jelly, inset)]);
    }

    /// <summary>The outline with corners as round as they look: so a jelly slips into a gap that is hardly wider than itself.</summary>
    /// <param name="inset">So much smaller it is all round.</param>
    private static IEnumerable<Vector2> Edge(Jelly jelly, float inset)
    {
        Vector2[] corners = [.. jelly.Outline.Select(corner => new Vector2(corner.X, corner.Y))];
        for (var i = 0; i < corners.Length; i++)
        {
            var from = Vector2.Normalize(corners[i] - corners[(i + corners.Length - 1) % corners.Length]);
            var to = Vector2.Normalize(corners[(i + 1) % corners.Length] - corners[i]);
            // It goes round to the right: there is its inside, and a turn to the left is a dent.
            var corner = corners[i] + inset * new Vector2(from.Y + to.Y, -from.X - to.X);
            var cut = from.X * to.Y - from.Y * to.X > 0 ? 0 : Bluntness;
            if (cut > 0) yield return corner - from * cut;
            yield return corner + to * cut;
        }
    }

    /// <summary>"bar", or "bar/90" for one that is turned.</summary>
    private static (Jelly Jelly, float Turn) Read(string piece)
    {
        var parts = piece.Split('/');
        return (Jelly.All.First(jelly => jelly.Name == parts[0]), parts.Length > 1 ? float.Parse(parts[1]) : 0);
    }
}
