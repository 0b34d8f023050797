/*
 * Builds the scene of the guard game in code and hands its managers the objects they work with.
 * Entry sets up camera, bar, signs, effects and the drawing line, then turns each plan in
 * GuardPlans.All into a hidden template and adds it to ShieldGameMgr.levels. The helpers find
 * earlier objects through the game root or the object they are building, so a part has to be added
 * before the code that looks it up.
 */
using DiviveZeri.DoreVuDidJARO;
using DiviveZeri.DoreVuDidJARO.QuibG;

namespace Content.GuardGame;

public static class GuardLevels
{
    /// <summary>
    /// Serves for the line as drawn, for the pen's width and, halved, for its least step, so the
    /// three change together.
    /// </summary>
    private const float LineWidth = 0.3f;

    /// <summary>How much more ink than for a good line there is until the bar is empty.</summary>
    private const float Plenty = 2.1f;

    [Scene("divivezeri/dorevudidjaro/entry.prefab")]
    public static void Entry(Place game)
    {
        game.Root<QuibGame>();
        game.Group("Flow").With<ProgressMgr>().With<ConfigMgr>();
        game.Song("umbrella");
        game.Light("theatre");
        var camera = game.FlatCamera().Object.Get<Camera>();
        game.Group("Cameras").With<CameraMgr>(cameras => cameras.mainCam = camera);
        // Has to come before AddLine, which looks up the GoalBar below the root and gives it to
        // the pen.
        game.Group("Bar").With<GoalBar>();
        AddSigns(game);
        AddShow(game);
        AddLine(game);
        var levels = game.Group("Levels");
        levels.With<ShieldGameMgr>(manager =>
        {
            // The front pair starts shut and the back pair starts drawn aside; both hang below the
            // root, not below a level, so the templates share them.
            manager.front = Curtain(game, "Front curtain", 20, -5, isClosed: true);
            manager.back = Curtain(game, "Back curtain", -50, 0, isClosed: false);
            // The place in GuardPlans.All decides the number, counted from 1. Moving a plan can
            // therefore change which one gets a hint, as Level picks hints by number.
            for (var i = 0; i < GuardPlans.All.Length; i++) manager.levels.Add(Level(levels.Group($"Template {i + 1}").Hidden(), i + 1, GuardPlans.All[i]));
        });
    }

    private static SaveQuibLevel Level(Place place, int number, GuardPlan plan)
    {
        place.Backdrop(plan.Mood);
        var site = new GuardSite(place);
        site.Curtains();
        plan.Build(site);
        var guide = place.Group("Guide").Hidden();
        guide.Dots(15, plan.Way);
        place.With<GameSigns>(signs =>
            signs.Hint = number switch { 1 => "Draw above the blocks", 2 => "Draw one line to help", _ => "" });
        return place.Part<SaveQuibLevel>(level =>
        {
            level.levelIndex = number;
            level.levelPrefix = plan.Name;
            level.guide = guide.Object;
            level.solution = Points(plan.Way);
            level.mistake = Points(plan.Mistake);
            // The ink is the length of the good line times Plenty: points (0, 0), (3, 0) and (3,
            // 4) give 3 + 4 = 7, and so 14.7. A way of fewer than two points adds nothing.
            for (var i = 1; i < level.solution.Count; i++) level.ink += Vector2.Distance(level.solution[i - 1], level.solution[i]) * Plenty;
        });

        static List<Vector2> Points((float X, float Y)[] way) => [.. way.Select(point => new Vector2(point.X, point.Y))];
    }

    private static Curtain Curtain(Place game, string name, int order, float z, bool isClosed)
    {
        const float height = 15.4f;
        var all = game.Group(name).At(0, 0, z);
        var curtain = all.Part<Curtain>();
        curtain.left = Half(-1);
        curtain.right = Half(1);
        return curtain;

        Transform Half(int side)
        {
            // Shut, a half stands at closed from the middle; open, one width further out. With
            // closed 2 and width 5 the left half is at -2 or -7, the right at 2 or 7.
            var half = all.Flat("skin/stage/drape", order, curtain.width, height).At(side * (isClosed ? curtain.closed : curtain.closed + curtain.width), 0, 0);
            // The scale is 1 on the left and -1 on the right, so one picture serves both sides as
            // mirror images.
            half.Object.Transform.LocalScale = new(-side, 1, 1);
            return half.Object.Transform;
        }
    }

    private static void AddLine(Place game)
    {
        game.Touch<ShieldInputMgr>();
        var pencil = game.Put("toys/pencil").Turned(0, 0, -32).Sized(1.1f).At(0, -20, -4);
        var drawing = game.Group("Drawing")
            .With<SoundSource>(source =>
            {
                source.Sound = game.SoundOf("pencil loop");
                source.Loops = true;
                source.PlaysWhenEnabled = false;
            });
        var line = drawing.InkLine(LineWidth).With<Line>().With<Body2D>(body =>
        {
            body.Drag = 1;
            body.SpinDrag = 1;
            body.Enabled = false;
        });
        line.With<StrokeCollider2D>(stroke => stroke.Surface = new(0.9f, 0.05f));
        line.Object.Layer = LayerUtily.LineLayer;
        var last = game.Group("Last line").Hidden()
            .With<LineRenderer>(line =>
            {
                line.Order = 12;
                line.Look.Color = Color.White.Fade(0.4f);
                line.Look.Width = 0.16f;
            });
        drawing.With<Pen>(pen =>
        {
            pen.Enabled = false;
            pen.Width = LineWidth;
            pen.LeastStep = LineWidth / 2;
            pen.Blocks = PhysicsSpace.Visible;
            // This is a mask with one bit per layer, so the layer number has to be shifted: layer
            // 3 would give 8, while a bare 3 would mean layers 0 and 1.
            pen.Slides = 1 << LayerUtily.PlayerLayer;
            pen.InkEnd = InkEnd.GoesOn;
            pen.Line = line.Object;
            pen.Pencil = pencil.Object.Transform;
            pen.Sound = drawing.Object.Get<SoundSource>();
            pen.Bar = game.Object.GetBelow<GoalBar>();
        });
        drawing.With<DrawLine>().With<LineMgr>(manager =>
        {
            manager.line = line.Object.Get<LineRenderer>();
            manager.way = drawing.Object.Get<DrawLine>();
            manager.last = last.Object.Get<LineRenderer>();
        });
    }

    private static void AddShow(Place game)
    {
        game.Group("Sound").With<SoundSource>(source => source.PlaysWhenEnabled = false).With<AudioMgr>(sounds =>
        {
            sounds.boom = game.SoundOf("explosion 2");
            sounds.pound = game.SoundOf("hit hard");
            sounds.win = game.SoundOf("win short");
        });
        game.Group("Effects of things").With<EffectMgr>(effects =>
        {
            effects.hitEffect = Effect("hit");
            effects.bloodEffect = Effect("stars");
            effects.boomEffect = Effect("explosion");
            effects.victoryEffect = Effect("confetti");
            effects.victoryEffect.Transform.LocalPosition = new(0, 2, -3);
        });

        // The burst is already hidden when its emitter is looked up, so true is passed to find
        // inactive ones as well.
        Emitter Effect(string name) => game.Burst(name).At(0, 0, -3).Hidden().Object.GetBelow<Emitter>(true)!;
    }

    private static void AddSigns(Place game)
    {
        var bubble = game.Picture("skin/bubble/speech", 0, 0, 120, 66).Hidden();
        bubble.Label("Help!", 0, 6, 120, 48, 25).With<Text>(text => text.Alignment = TextAlignment.MiddleCenter);
        bubble.Picture("skin/bubble/speech-tail-down", 43, 63, 34, 36);
        var sign = game.Picture("skin/sign/cream", 210, 22, 300, 80);
        var level = sign.Label("", 10, 8, 280, 28, 19);
        var title = sign.Label("", 10, 32, 280, 38, 26);
        level.Object.Get<Text>()!.Color = Look.InkSoft;
        var signs = game.Group("Interface");
        signs.With<TopUI>(bar =>
        {
            bar.help = (Rectangle)bubble.Object.Transform;
            bar.level = level.Object.Get<Text>();
            bar.title = title.Object.Get<Text>();
        });
        // Relies on the TopUI having been added to the same object just before.
        signs.With<UIMgr>(all => all.TopUI = signs.Object.Get<TopUI>());
    }
}
