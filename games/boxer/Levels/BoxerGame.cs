/*
 * Builds the game's one scene in code: the cameras, the surface for drawing, the canvases and a
 * hidden pool of templates. Game lays out the visible part first, then makes the pool and hands
 * its groups to the classes that fill them with fighters, shots, levels and screens; the drawing
 * tools and effects are added here. Groups and templates go by string names, so a name changed
 * here must also change wherever it is looked up. The layer numbers decide which camera shows
 * what.
 */
using RazoRadidEnter;

namespace Content.BoxerGame;

/// <summary>The brawl: one scene with the eyes, the screens, and all that a fight is made from.</summary>
public static class BoxerGame
{
    /// <summary>
    /// Numbers of layers, not masks: they are shifted into bits for the cameras, so 5 becomes 1
    /// &lt;&lt; 5 = 32.
    /// </summary>
    private const int DrawingLayer = 5, Untouchable = 2;

    /// <summary>Far from the arena: the surface on which one draws, seen by an eye of its own.</summary>
    private const float SurfaceDepth = -50, EyeDepth = -60;

    [Scene("divivezeri/razoradid/prefab/levelcomponents/minigame.prefab")]
    public static void Game(Place game)
    {
        game.With<Launch>();
        game.Signs("Knock them all out");
        game.Group("Health").With<GoalBar>(bar =>
        {
            bar.Icon = "heart";
            bar.TwoStars = 0.3f;
            bar.ThreeStars = 0.65f;
        });
        game.Group("Audience").With<Audience>();
        // The mask is the inverse of 32 | 4 = 36, so this eye sees all layers but 5 and 2. Without
        // that, strokes could show up in the arena as well.
        game.Group("Main Camera").Turned(0, CameraMgr.Slant).With<SoundListener>()
            .With<Camera>(camera => (camera.FieldOfView, camera.LayerMask) = (30, ~(1 << DrawingLayer | 1 << Untouchable)));
        var eye = game.Group("Drawing Camera").At(0, 0, EyeDepth).With<Camera>(camera =>
        {
            camera.IsFlat = true;
            camera.HalfHeight = 5;
            camera.IsMain = false;
            camera.Depth = 1;
            // Only depth is cleared, so the arena already painted stays as the background and the
            // strokes come out over it.
            camera.Clearing = Clearing.Depth;
            camera.LayerMask = 1 << DrawingLayer;
        });
        eye.Object.Tag = "UICamera";
        game.Group("Drawing Surface").At(0, -0.4f, SurfaceDepth).Box(new(6, 8.7f, 0.1f));
        BoxerScreens.Add(game);

        var pool = game.Group("Pool").Hidden();
        var templates = pool.Group("Prefab");
        BoxerFighters.Add(templates.Group("Role"));
        BoxerShots.Add(templates.Group("Bullet"));
        BoxerLevels.Add(templates.Group("Level"));
        AddDrawing(templates.Group("Env"));
        AddEffects(templates.Group("Particles"));
        BoxerScreens.AddParts(templates);
        BoxerScreens.AddWindows(pool.Group("UI"));
        BoxerScreens.AddPictures(pool.Group("Art"));
    }

    /// <summary>What stands behind big numbers.</summary>
    [Scene("divivezeri/razoradid/refdata/units")]
    public static TextAsset Units() => new("A letter for each three zeros.\nUnitsID\tPart\n0\tk\n1\tm\n2\tb\n3\tt\n4\tq") { Name = "units" };

    private static void AddEffects(Place particles)
    {
        // Each template takes its name from the enum member, so effects are told apart by type
        // even where two share one burst, as Fx_hit and Fx_skill_2 do.
        foreach (var (type, effect) in new[]
        {
            (ParticleType.Fx_hit, "burst"), (ParticleType.Fx_skill_1, "shock"), (ParticleType.Fx_skill_2, "burst"), (ParticleType.Fx_skill_3, "wave"),
            (ParticleType.Effect_Win, "confetti"), (ParticleType.Smoke, "dust"), (ParticleType.Fx_cannon, "explosion"),
        }) particles.Burst(effect).Named(type.ToString());
    }

    private static void AddDrawing(Place things)
    {
        var drawn = things.Group("Line")
            .With<LineRenderer>(line =>
            {
                line.IsFlat = true;
                line.Order = 1;
                line.Look.Width = 0.17f;
                line.Look.Color = Color.White;
            });
        var edge = drawn.Group("Edge")
            .With<LineRenderer>(line =>
            {
                line.IsFlat = true;
                line.Look.Width = 0.3f;
                line.Look.Color = Color.Rgb(0x2E2145).Fade(0.45f);
            });
        // The edge is an object of its own and needs the layer too: the drawing camera's mask
        // holds this one alone.
        drawn.Object.Layer = edge.Object.Layer = DrawingLayer;
        things.Group("Recognizer").With<Recognizer>(shapes =>
        {
            // One may begin anywhere.
            for (var start = 0; start < 8; start++) shapes.Templates.Add(Shape("Circle", 48, start / 8f, 0));
            for (var corner = 0; corner < 3; corner++)
            {
                // The start moves the first point to another corner, and a turn of 0.5 stands the
                // triangle on its tip. With the circles that makes 8 + 6 = 14 templates.
                shapes.Templates.Add(Shape("Triangle", 3, corner / 3f, 0));
                shapes.Templates.Add(Shape("TriangleDown", 3, corner / 3f, 0.5f));
            }
        });
    }

    /// <summary>A closed outline with corners on a circle.</summary>
    /// <param name="start">Where the finger begins, as a share of the way round.</param>
    /// <param name="turn">Where the first corner is, counted the same way from the top.</param>
    private static GestureTemplate Shape(string name, int corners, float start, float turn) => new()
    {
        Id = name,
        Points =
        [
            .. Enumerable.Range(0, corners + 1).Select(i =>
            {
                // Sine comes first, so a share of 0 is the top and the points run clockwise:
                // Triangle with start 1/3 begins at 120 degrees, about (0.87, -0.5). The last i
                // equals corners, a full turn on, which closes the outline.
                var (sin, cos) = MathF.SinCos((i / (float)corners + start + turn) * MathF.Tau);
                return new Vector2(sin, cos);
            }),
        ],
    };
}
