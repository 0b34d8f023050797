using BriskHuoChaiRen.Script;
using BriskHuoChaiRen.Script.Collision;
using BriskHuoChaiRen.Script.Custom;
using BriskHuoChaiRen.Script.Data;
using BriskHuoChaiRen.Script.GameStart;
using BriskHuoChaiRen.Script.Level;
using BriskHuoChaiRen.Script.Light;
using BriskHuoChaiRen.Script.Line;
using BriskHuoChaiRen.Script.Manager.Main;
using BriskHuoChaiRen.Script.UI;
using Kit;

namespace Content.Games;

/// <summary>One line for a matchstick man. Levels are written for a picture of 15 units in height, as all flat games are.</summary>
public static class MatchstickLevels
{
    private const string Folder = "divivezeri/briskhuochairen/prefab/level/";

    /// <summary>The camera of this game stands nearer.</summary>
    private const float Size = (2.56f * 16 / 9 + 0.47f) / 7.5f;

    private const float LineWidth = 0.3f, ManHeight = 1.5f, PotSize = 1.25f;

    private static readonly Surface Smooth = new(0.02f) { FrictionMixing = Mixing.Least };

    /// <summary>Seconds until a level ends, and whether it is won then.</summary>
    private static readonly (int Seconds, bool IsWin)[] Ends = [(5, true), (5, true), (6, false), (6, true), (4, true), (6, false), (6, false), (6, true)];

    /// <summary>Balls fall, and two rocks could carry a roof.</summary>
    [Scene(Folder + "1.prefab")]
    public static void Roof(Place level) => Build(level, "day", "Keep him safe", "Draw a roof", [(-2.5f, -0.1f), (0, 0.9f), (2.5f, -0.1f)], stage =>
    {
        stage.Land("day", 0, -3.4f, 10);
        stage.Land("day", -2.7f, -0.9f, 1.6f, -8);
        stage.Land("day", 2.7f, -0.9f, 1.6f, -8);
        Plane(stage, 0, 4.4f, 0.8f, Man(stage, 0, -3.4f));
    }, shows: true);

    /// <summary>What rolls must be stopped on both sides.</summary>
    [Scene(Folder + "2.prefab")]
    public static void Tent(Place level) => Build(level, "dawn", "Keep him safe", "", [(-0.6f, -3.2f), (0.2f, -1), (1.4f, -0.6f), (2.6f, -1), (3.4f, -3.2f)], stage =>
    {
        stage.Land("dawn", 0, -3.4f, 10);
        stage.Land("dawn", -3.3f, 0, 2, -8);
        var man = Man(stage, 1.4f, -3.4f);
        for (var i = 0; i < 2; i++) man.Collisions.Add(Ball(stage, "boulder", -3.4f + i * 0.9f, 0.5f + i * 0.05f, 0.42f).With<StartSimulated>(ball => ball.Velocity = new(2.6f + i, 0)).Object);
    });

    /// <summary>He slides home, if there is a way.</summary>
    [Scene(Folder + "3.prefab")]
    public static void Bridge(Place level) => Build(level, "snow", "Bring him home", "", [(-2, -1.25f), (1.9f, -1.25f)], stage =>
    {
        stage.Land("snow", -3.4f, -1.2f, 2.4f, -6);
        // A step for the end of the bridge, so that he does not stumble over it.
        stage.Land("snow", -1.75f, -1.5f, 1.2f, -8);
        stage.Land("snow", 2.9f, -1.5f, 3, -8);
        stage.Land("snow", 0.2f, -4.5f, 3, -12);
        var man = Man(stage, -3.5f, -1.2f, speed: 3.2f);
        man.Collisions.Add(Fire(stage, 0.1f, 0.9f));
        Home(stage, 3.5f, -1.5f, man.Object);
    });

    /// <summary>Nothing carries a roof here but the roof itself.</summary>
    [Scene(Folder + "4.prefab")]
    public static void Arch(Place level) => Build(level, "dusk", "Keep him safe", "", [(-1.3f, -3.2f), (-1.2f, -1.2f), (0, -0.7f), (1.2f, -1.2f), (1.3f, -3.2f)], stage =>
    {
        stage.Land("dusk", 0, -3.4f, 10);
        var man = Man(stage, 0, -3.4f);
        Plane(stage, -0.3f, 4.4f, 1.1f, man);
        man.Collisions.Add(Ball(stage, "bowling ball", -3.6f, -2.9f, 0.4f).With<StartSimulated>(ball => ball.Velocity = new(3, 0)).Object);
    });

    /// <summary>He falls, and below him it burns.</summary>
    [Scene(Folder + "5.prefab")]
    public static void Net(Place level) => Build(level, "night", "Catch him", "", [(-2.5f, -0.4f), (2.5f, -0.4f)], stage =>
    {
        stage.Land("night", -2.9f, -0.9f, 2.2f, -8);
        stage.Land("night", 2.9f, -0.9f, 2.2f, -8);
        stage.Land("night", 0, -4.5f, 5, -12);
        var man = Man(stage, 0, 2.2f);
        foreach (var x in new[] { -1.2f, 0, 1.2f }) man.Collisions.Add(Fire(stage, x, 0.6f, isNight: true));
        stage.Put("toys/red balloon").At(0, 4.2f, 2).Sized(0.8f);
    });

    /// <summary>He goes his way whatever happens, so the roof must leave it free.</summary>
    [Scene(Folder + "6.prefab")]
    public static void Walk(Place level) => Build(level, "day", "Bring him home", "", [(-2.6f, 0.05f), (0, 0.6f), (2.6f, 0.05f)], stage =>
    {
        stage.Land("day", 0, -3.4f, 10);
        foreach (var x in new[] { -2.5f, 2.5f })
            stage.Group("Ledge").At(x, -0.4f, 0).With<BoxCollider2D>(box => box.Size = new(1.8f, 0.5f)).Put("toys/hover platform").At(0, -0.25f, 0).Turned(0, 8).Sized(0.8f);
        var man = Man(stage, -3.7f, -3.4f, speed: 1.1f, walks: true);
        foreach (var x in new[] { -1.1f, 1.1f }) Plane(stage, x, 4.4f, 0.7f, man);
        Home(stage, 3.5f, -3.4f, man.Object);
    });

    /// <summary>The bridge is for the ball, and must not touch his head either.</summary>
    [Scene(Folder + "7.prefab")]
    public static void Hump(Place level) => Build(level, "dawn", "Roll the ball home", "Nothing may touch him", [(-2.3f, 0), (-0.6f, 0.12f), (0.8f, 0.1f), (2.5f, -0.75f)], stage =>
    {
        stage.Land("dawn", -3.6f, 0.1f, 2.2f, -6);
        // A step for the end of the bridge.
        stage.Land("dawn", -2.1f, -0.2f, 1, -8);
        stage.Land("dawn", 3.2f, -1, 2.8f, -8);
        stage.Land("dawn", 0, -2.1f, 1.6f, -12);
        stage.Land("dawn", 0, -5, 5, -14);
        var man = Man(stage, 0, -2.1f);
        man.includeLine = true;
        var ball = Ball(stage, "football", -3.9f, 0.55f, 0.42f).With<StartSimulated>(start => start.Velocity = new(3.4f, 0)).Object;
        man.Collisions.Add(ball);
        Home(stage, 3.7f, -1, ball);
    });

    /// <summary>There is only room for one foot of the roof beside him, and one sees what will fall.</summary>
    [Scene(Folder + "8.prefab")]
    public static void Pour(Place level) => Build(level, "dusk", "Keep him safe", "Nothing may touch him", [(-3.2f, 0.2f), (-0.6f, 0.15f), (0.7f, -0.5f), (0.85f, -2.1f)], stage =>
    {
        stage.Land("dusk", 0, -2.3f, 2.2f, -8);
        stage.Land("dusk", -3.3f, -0.1f, 2, -8);
        stage.Land("dusk", 0, -5, 10, -12);
        var man = Man(stage, -0.1f, -2.3f);
        man.includeLine = true;
        var pot = stage.Group("Pot").At(-2.4f, 3, 0);
        var cup = pot.Group("Cup").With<Body2D>(body => body.Kind = BodyKind.Kinematic);
        foreach (var (x, y, width, height) in new[] { (0, -0.16f, 1.4f, 0.2f), (-0.62f, 0.4f, 0.2f, 1.1f), (0.62f, 0.4f, 0.2f, 1.1f) })
            cup.Group("Wall").At(x * PotSize, y * PotSize, 0).With<BoxCollider2D>(box => box.Size = new Vector2(width, height) * PotSize);
        cup.Put("toys/tipping cup").Turned(180).Sized(PotSize);
        var tip = new Clip("tip", 1.6f).Add("Cup", "Turn", null, null, Curve.Flat((0, 0), (0.3f, 8), (1.4f, -115), (1.6f, -110)));
        pot.With<Animator>(animator => animator.Controller = new() { Name = "Pot", States = [new("Wait", null), new("Default", tip)] }).With<StartAnimation>();
        for (var i = 0; i < 4; i++)
            man.Collisions.Add(Ball(stage, "boulder", -2.4f + (i % 2 * 2 - 1) * 0.36f, 3.35f + i / 2 * 0.72f, 0.33f).With<StartSimulated>().Object);
    });

    /// <param name="shows">The answer is dotted.</param>
    private static void Build(Place level, string mood, string goal, string hint, (float X, float Y)[] answer, Action<Place> fill, bool shows = false)
    {
        var stage = level.Group("Stage").Sized(Size);
        stage.Backdrop(mood);
        fill(stage);
        if (shows) stage.Group("Guide").Dots(15, answer);
        level.Light(mood);
        level.Group("Signs").With<GameSigns>(signs => (signs.Goal, signs.Hint) = (goal, hint));
        level.With<Level>(root =>
        {
            root.Main = Main(level.Group("Templates").Hidden().Group("Main"));
            root.Answer = [.. answer.Select(point => new Vector2(point.X, point.Y) * Size)];
        });
    }

    private static void Home(Place stage, float x, float top, SceneObject who)
    {
        stage.Group("Home").At(x, top + 0.7f, 0).With<BoxCollider2D>(box => (box.Size, box.IsTrigger) = (new(0.9f, 1.6f), true)).With<CollisionToEnd>(goal => goal.Collisions.Add(who));
        stage.Onlooker("toys/cottage", x - 0.1f, top, 0.8f);
    }

    /// <param name="speed">To the right.</param>
    /// <param name="walks">He keeps it.</param>
    private static CollisionToEnd Man(Place stage, float x, float top, float speed = 0, bool walks = false)
    {
        var man = stage.Group("Matchstick man").At(x, top + ManHeight / 2 + 0.03f, 0).With<CapsuleCollider2D>(shape => (shape.Size, shape.Surface) = (new(0.7f, ManHeight), speed > 0 ? Smooth : null));
        man.With<Body2D>(body => (body.Frozen, body.Mass) = (Axes.TurnZ, 2)).With<StartSimulated>(start => (start.Velocity, start.sustain) = (new(speed, 0), walks));
        man.Put("toys/matchstick man").At(0, -ManHeight / 2, 0).Turned(176, 8).Sized(0.72f).Plays(walks ? "walk" : "idle");
        return man.With<CollisionToEnd>(danger => danger.isOverOrNext = true).Object.Get<CollisionToEnd>()!;
    }

    private static Place Ball(Place stage, string toy, float x, float y, float radius) => stage.Roller(toy, radius, 1.2f).At(x, y, 0);

    private static void Plane(Place stage, float x, float y, float interval, CollisionToEnd man)
    {
        var bullet = stage.Roller("cannonball", 0.26f, 0.5f).Hidden();
        var plane = stage.Group("Plane").At(x, y, 1).With<airplane>(drops => (drops.Bullet, drops.Offset, drops.interval, drops.CollisionToEnd) = (bullet.Object, new(0, -0.5f, -1 * Size), interval, man));
        plane.Put("toys/plane").Turned(110, 10).Sized(0.75f);
    }

    private static SceneObject Fire(Place stage, float x, float width, bool isNight = false)
    {
        var fire = stage.Group("Fire").At(x, -3.6f, 0).With<BoxCollider2D>(box => (box.Size, box.IsTrigger) = (new(2 * width + 1.2f, 1.2f), true));
        fire.Put("toys/campfire").At(0, -0.8f, 1).Sized(1.1f + width * 0.3f);
        if (isNight) fire.Flat("skin/effect/soft-dot", 5, 3.6f, 3.6f).With<luminous>(glow => glow.TargetColor = Color.Rgb(0xFF8A20).Fade(0.32f));
        return fire.Object;
    }

    private static SceneObject Main(Place main)
    {
        var line = main.InkLine(LineWidth * Size).With<Line>(drawn => drawn.width = LineWidth * Size).With<Body2D>(body => (body.Drag, body.SpinDrag, body.Enabled, body.Mass) = (0.5f, 1, false, 3));
        line.With<StrokeCollider2D>(stroke => stroke.Surface = new(0.9f, 0.05f)).With<SoundSource>(pencil => (pencil.Sound, pencil.Loops) = (main.SoundOf("pencil loop"), true));
        var burnt = main.Group("Burnt").Hidden();
        burnt.Group("Body").Sized(Size).Put("toys/burnt matchstick man").At(0, -ManHeight / 2, 0).Turned(176, 8).Sized(0.72f);
        burnt.Put("effects/smoke").Sized(0.5f);
        // Templates that are switched off would stay so as copies.
        var templates = main.Group("Templates").Hidden();
        foreach (var template in new[] { line, burnt }) template.Object.Transform.SetParent(templates.Object.Transform);
        burnt.Object.SetActive(true);

        var screen = main.Group("Screen").With<Canvas>(canvas => canvas.Order = 30).With<CanvasScaler>().With<CanvasRaycaster>();
        screen.With<MainUI>(texts =>
        {
            texts.CountDown = main.Widgets.PictureLabel(screen.Object.Transform, "", 110);
            texts.CountDown.Rectangle.Pin(0.5f, 1).Put(0, -150, 200, 140);
            texts.LevelDescription = Note(-290);
            texts.LevelIndex = Note(-120);
        });
        main.With<DrawLine>(pencil => pencil.LinePrefab = line.Object);
        main.With<MainManager>(game =>
        {
            (game.DeathTemplate, game.MainUI) = (burnt.Object, screen.Object.Get<MainUI>()!);
            game.LightMaterial = new("glow") { Name = "Glow", Queue = Material.Queues.Clear, Blending = Blending.Add, WritesDepth = false };
            game.Levels = new() { Name = "Levels", LevelList = [.. Ends.Select(end => new LevelStruct { CountDown = end.Seconds, NextLevelOrOver = end.IsWin })] };
            game.Audios = new()
            {
                Name = "Sounds", GameBGM = main.Art<Sound>("songs/drawing"), FailedEffect = main.SoundOf("sizzle"), SucceedEffect = main.SoundOf("win short"), ClickEffect = main.SoundOf("click 1"),
            };
        });
        return main.Object;

        Text Note(float y)
        {
            var note = main.Widgets.PictureLabel(screen.Object.Transform, "", 25);
            note.Rectangle.Pin(0.5f, 1).Put(0, y, 600, 40);
            return note;
        }
    }
}
