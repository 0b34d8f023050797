/*
 * Turns each Drawing into a playable level: a page with the picture on it, a pen for tracing,
 * crayons for colouring and the signs around them. All names one parcel per drawing, and Build
 * puts the scene together and wires its components to each other, with UIManager holding most of
 * the references. Several lists are matched only by position: paintings with ColorIndex, wayPaths
 * with Virtuallines, and ColorList with the toys in the stands and the brush. Whoever adds to one
 * of them must add to its partner in the same order.
 */
using SkiaSharp;
using TracePaint;
using Pen = TracePaint.Pen;

namespace Content.ColouringGame;

/// <summary>A page on a wall, a painter who has never seen anything better, and three crayons on the floor.</summary>
public static class ColouringLevels
{
    /// <summary>
    /// The picture's group is scaled by Size, but widths of strokes are multiplied by it
    /// separately: an Edge of 0.46 becomes 0.46 * 1.36, about 0.63.
    /// </summary>
    private const float Middle = 1.25f, Size = 1.36f, Floor = -5.9f, InkWidth = 0.11f, Edge = 0.46f;

    /// <summary>
    /// Indexed by the palette constants of Drawings, in the same order as Drawings.Crayons. A new
    /// colour needs an entry in both.
    /// </summary>
    private static readonly int[] Wax = [0xF0563F, 0xFFC93A, 0x3FB4EE, 0x2CC295, 0x8C5AD8, 0xFF9A2E, 0xFF7FA8, 0xA5673F, 0x7BC043];

    private static readonly Color Ink = Color.Rgb(0x2E2145), PaleInk = Color.Rgb(0xA99BC4), Hole = Color.Rgb(0xE0CBB2), Night = Color.Rgb(0x4B4580),
        Glow = Color.Rgb(0xFFF1C9);

    /// <summary>
    /// The place in Drawings.All gives the number of the level: the snail at index 0 is level1, the
    /// camp at index 9 level10. Reordering that array renumbers the levels.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> All() => Drawings.All.Index().Select(static drawing =>
        Parcel.Of($"divivezeri/tracepaint/prefabs/level{drawing.Index + 1}.prefab", level => Build(level, drawing.Item)));

    /// <summary>
    /// The orders given here stack the page from the back: paper -30, hole -28, shade -27, white
    /// edge -26, pieces -24, mask -23, dots -22, pale face -21, dark face -19, marks -17. Anything
    /// new has to find its place among them.
    /// </summary>
    private static void Build(Place level, Drawing drawing)
    {
        level.FlatCamera();
        // At night crayons still have the colour that they lay.
        level.Light(drawing.Place == "night garden" ? "day" : drawing.Place);
        level.Backdrop(drawing.Place);
        var painter = level.Put("close/painter").At(2.95f, -6.5f, -2).Turned(205, 4).Sized(1.5f).Knows("idle", "cheer").Plays("idle").Feels(Mood.Smile);
        var page = level.Group("Page").At(0, Middle, 0);
        var paper = page.Flat("skin/paper/page", -30).Sized(1.38f);
        if (drawing.IsDark) paper.With<SpriteRenderer>(sheet => sheet.Color = Night);

        var picture = page.Group("Picture").Sized(Size);
        // The hole is a sibling of the cut-out, not a child, so it stays on the page when the
        // cut-out moves. Edge, pieces, face and pen are inside the cut-out and go with it.
        var hole = picture.Group("Hole").Hidden();
        var cutOut = picture.Group("Cut-out");
        var edge = cutOut.Group("Edge").Hidden();
        var shown = level.Part<UIManager>();
        var painting = cutOut.Part<Painting>();
        foreach (var way in drawing.Outline)
        {
            AddStroke(hole, way, drawing.IsDark ? Ink : Hole, Edge, -28);
            AddStroke(edge.Group("Shade").At(0.03f, -0.08f, 0), way, Color.Rgb(0xC9B49C), Edge, -27);
            AddStroke(edge, way, Color.White, Edge, -26);
        }

        // Colours are listed in order of first use, and ColorIndex holds positions in this list,
        // not palette numbers. The snail gives lemon, sky, cherry, violet, leaf, so its last
        // piece, cherry, lemon, leaf, becomes 2, 0, 4.
        var colors = drawing.Pieces.SelectMany(static piece => new[] { piece.Colors.Item1, piece.Colors.Item2, piece.Colors.Item3 }).Distinct().ToList();
        foreach (var (area, (best, second, third)) in drawing.Pieces)
        {
            var (sprite, x, y) = Paint(area);
            var piece = Show(cutOut, sprite, x, y, -24);
            painting.paintings.Add(piece.Part<SpriteRenderer>());
            // The strokes of the hole cover only a band along the outline; a copy of each piece
            // fills what lies within.
            Show(hole, sprite, x, y, -28).With<SpriteRenderer>(rest => rest.Color = drawing.IsDark ? Ink : Hole);
            shown.ColorIndex.Add(new(colors.IndexOf(best), colors.IndexOf(second), colors.IndexOf(third)));
        }

        shown.ColorList = [.. colors.Select(static color => Color.Rgb(Wax[color]))];
        var (face, faceX, faceY) = Paint(drawing.Face);
        // The face is there twice: pale from the start, and dark but hidden, handed to the
        // painting through EndShowObj.
        var pale = Show(cutOut, face, faceX, faceY, -21).With<SpriteRenderer>(lines => lines.Color = PaleInk);
        var dark = Show(cutOut, face, faceX, faceY, -19).Hidden().With<SpriteRenderer>(lines => lines.Color = Ink);
        painting.EndShowObj.Add(dark.Object);
        painting.Mask = cutOut.Group("Mask").Part<SpriteRenderer>(mask => (mask.Order, mask.Color) = (-23, Color.Rgb(0x8C7BD6)));

        var pen = AddPen(cutOut, drawing);
        painting.pen = pen;
        pen.painting = painting;
        shown.painting = painting;
        shown.pen = pen;
        shown.painter = painter.Part<ClipPlayer>();
        shown.cutOut = cutOut.Part<CutOut>(loose => (loose.edge, loose.hole) = (edge.Object, hole.Object));
        shown.Cross = AddMark(cutOut, 0x2CC295, 2).Object.Transform;
        shown.Dot = AddMark(cutOut, 0xFFB01F, 2.6f).Object.Transform;
        AddCrayons(level, shown, colors);
        AddSigns(level, shown, drawing);
    }

    private static Pen AddPen(Place picture, Drawing drawing)
    {
        var pen = picture.Group("Pen");
        // Dividing by Size cancels the scale of the picture around it, so the pencil comes out at
        // 1.5 whatever Size is.
        var pencil = pen.Put("toys/pencil").Turned(0, 0, -32).Sized(1.5f / Size).At(0, 0, -4);
        // The ways are in the picture's own coordinates, hence the Origin. Without turning, the
        // pencil keeps its slant along every curve.
        var follower = pen.Part<SplineFollower>(way =>
        {
            way.Origin = picture.Object.Transform;
            way.Turns = false;
            way.IsMoving = false;
        });
        var line = picture.InkLine(InkWidth * Size).Hidden();
        foreach (var stroke in line.Object.GetAllBelow<LineRenderer>(true))
        {
            // Lowered by a common amount instead of set, so that the strokes of a line keep their
            // order among themselves. On a dark page only the stroke on the line's own object gets
            // the glow.
            stroke.Order -= 42;
            if (drawing.IsDark && stroke.Object == line.Object) stroke.Look.Color = Glow;
        }

        var tracing = pen.Part<Pen>(trace =>
        {
            trace.LinePrefab = line.Object;
            trace.follower = follower;
            trace.pencil = pencil.Object.Transform;
        });
        // Each way adds one path and one group of dots, so the same index finds both.
        foreach (var way in drawing.Ways)
        {
            tracing.wayPaths.Add(new(way, SplineKind.Straight));
            var dots = picture.Group("Dots");
            foreach (var dot in Strokes.Spread(way, 0.21f))
                dots.Flat("skin/hint/dot", -22).At(dot.X, dot.Y, 0).Sized(0.62f)
                    .With<SpriteRenderer>(spot => spot.Color = drawing.IsDark ? Glow : Color.Rgb(0x8E7DB4));
            tracing.Virtuallines.Add(dots.Object);
        }

        return tracing;
    }

    private static void AddCrayons(Place level, UIManager shown, List<int> colors)
    {
        var panel = level.Group("Crayons");
        shown.ChooseColorPanel = panel.Object;
        shown.Color1btn = Stand(-3.2f, 0);
        shown.Color2btn = Stand(-1.75f, 1);
        shown.Color3btn = Stand(-0.3f, 2);
        var brush = level.Group("Brush").At(0, 0, -4).Hidden();
        foreach (var color in colors)
        {
            // It works upside down, its tip where the finger is.
            var turn = Rotation.FromEuler(0, 180, -148);
            // Moves the crayon back by the turned and scaled height of its tip, 2.05 * 1.45 =
            // 2.97, so that the tip lies exactly on the brush's origin. A change of the scale has
            // to be made in both places.
            brush.Put($"toys/{Drawings.Crayons[color]} crayon")
                .Hidden().Object.Transform.SetLocalPose(Vector3.Transform(new(0, -2.05f * 1.45f, 0), turn), turn, new(1.45f));
        }

        shown.Brush = brush.With<SphereCollider>(tip => tip.Enabled = false).Part<Crayon>();

        // Every stand holds a toy for each colour of the drawing and shows only the one at first.
        // The three stands start with the first three colours, so a drawing needs at least three
        // different ones.
        Crayon Stand(float x, int first)
        {
            var crayon = panel.Group($"Crayon {first + 1}").At(x, Floor, -1)
                .Box(new(1.3f, 3.1f, 1), new(0, 1.25f, 0));
            foreach (var (i, color) in colors.Index())
            {
                var toy = crayon.Put($"toys/{Drawings.Crayons[color]} crayon").Turned(170, 4).Sized(1.25f);
                if (i != first) toy.Hidden();
            }

            return crayon.Part<Crayon>();
        }
    }

    private static void AddSigns(Place level, UIManager shown, Drawing drawing)
    {
        var sign = level.LevelSign($"Draw the {drawing.Name}", out var name, "");
        // The sign has a text besides the level's name, and that is the goal. First throws if
        // there is none.
        shown.goal = sign.Object.GetAllBelow<Text>(true).First(text => text != name);
        shown.goalOfColouring = $"Colour the {drawing.Name}";
        level.Group("Signs").With<GameSigns>();
        shown.UndoBtn = level.SignButton("undo", 612).Named("Undo").Part<Button>();
        ((Rectangle)shown.UndoBtn.Transform).At(612, 796, 80, 80);
        // The ring lies round the button, both centred on 652, 836. It lets presses through to the
        // button and starts at scale zero, so it isn't seen until something enlarges it.
        shown.UndoMask = level.Picture("skin/hint/touch", 592, 776, 120, 120)
            .With<Image>(ring => (ring.Color, ring.CatchesPointer) = (Color.Rgb(0xFFB01F), false)).Object.Transform;
        var around = (Rectangle)shown.UndoMask;
        around.Pivot = new(0.5f);
        around.LocalScale = Vector3.Zero;
        shown.finger = level.Flat("skin/hint/grab", 60).At(0, 0, -6).Hidden().Object.Transform;
        var start = level.HintPill(225, 1176, 270).Named("Tap to start");
        start.Label("Hold to draw", 64, 10, 190).With<Text>(text => text.Color = Color.White);
        start.With<TapToStart>(hint => hint.Tapto = start.Part<CanvasGroup>());
        shown.PenDraw = level.Sound("pencil loop").Part<SoundSource>(loop => loop.Loops = true);
        shown.BrushDraw = level.Sound("paint loop").Part<SoundSource>(loop => loop.Loops = true);
        var song = level.Song(drawing.Place == "playroom" ? "lullaby" : "lazy afternoon").Part<SoundSource>();
        var panel = level.Part<GamePanel>();
        level.With<LevelEnter>(enter =>
        {
            enter.GamePanel = panel;
            enter.levelName = name;
            enter.music = song;
        });
    }

    private static Place AddMark(Place at, int color, float size)
    {
        var mark = at.Flat("skin/hint/dot", -17).Sized(size).Hidden().With<SpriteRenderer>(dot => dot.Color = Color.Rgb(color));
        return mark;
    }

    private static void AddStroke(Place at, Vector3[] way, Color color, float width, int order) => at.Group("Stroke").With<LineRenderer>(stroke =>
    {
        // Points are local, so the stroke follows its group, which is what shifts the shade. Each
        // stroke takes its own copy of the way, as three of them are made from one.
        stroke.IsInWorld = false;
        stroke.Order = order;
        stroke.Points = [.. way];
        stroke.Look.Color = color;
        stroke.Look.Width = width * Size;
        stroke.IsClosed = true;
    });

    private static Place Show(Place at, Sprite sprite, float x, float y, int order) =>
        at.Group("Piece").At(x, y, 0).With<SpriteRenderer>(shown => (shown.Sprite, shown.Order) = (sprite, order));

    /// <summary>White, and no larger than it must be.</summary>
    private static (Sprite Sprite, float X, float Y) Paint(Skin.Shape area)
    {
        // A dot of margin on each side leaves room for the smooth edge: a width of 100.4 gives 101
        // + 2 = 103 pixels.
        var bounds = SKRect.Create(area.Bounds.Left - 1, area.Bounds.Top - 1, MathF.Ceiling(area.Bounds.Width) + 2, MathF.Ceiling(area.Bounds.Height) + 2);
        using var bitmap = new SKBitmap((int)bounds.Width, (int)bounds.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear();
            canvas.Translate(-bounds.Left, -bounds.Top);
            // White takes on whatever colour the renderer is given, so one sprite serves the
            // piece, the hole and both faces.
            using var white = new SKPaint { Color = SKColors.White, IsAntialias = true };
            canvas.DrawPath(area.Path, white);
        }

        var row = bitmap.Width * 4;
        var pixels = new byte[bitmap.Width * bitmap.Height * 4];
        // Rows are copied from the last to the first, as the texture counts from below: of three
        // rows, 0 lands on 2. Copying row by row also drops any padding that RowBytes has beyond
        // the pixels.
        for (var y = 0; y < bitmap.Height; y++) bitmap.GetPixelSpan().Slice(y * bitmap.RowBytes, row).CopyTo(pixels.AsSpan((bitmap.Height - 1 - y) * row));
        // A hundred dots are one unit and y turns round, just as Drawing does for its ways;
        // otherwise areas and edges would drift apart. A middle of 50, -80 becomes 0.5, 0.8.
        return (new(new(bitmap.Width, bitmap.Height, pixels)), bounds.MidX / 100, -bounds.MidY / 100);
    }
}
