/*
 * Builds the eight levels of a line-drawing game in code. Each Scene method hands Build a party,
 * two texts, a model answer and an action that fills the stage; Build sets the static party, which
 * Land, Drops and Main read, then makes backdrop, guests, guide, signs and the Level component
 * with its Main template. Numbers in the level methods are stage units, which the stage shrinks by
 * Size; what is made outside it is multiplied by Size by hand. Man returns a CollisionToEnd, which
 * collects what must not touch him, while Home and Bucket carry one for the goal.
 */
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

namespace Content.MatchstickGame;

/// <summary>One line for a matchstick man. Levels are written for a picture of 15 units in height, as all flat games are.</summary>
public static class MatchstickLevels
{
    private const string Folder = "divivezeri/briskhuochairen/prefab/level/";

    /// <summary>The camera of this game stands nearer.</summary>
    private const float Size = (2.56f * 16 / 9 + 0.47f) / 7.5f;

    /// <summary>
    /// In stage units: Size is about 0.669, so a line of 0.36 is about 0.24 wide in the world.
    /// </summary>
    private const float LineWidth = 0.36f, ManHeight = 2.2f, PotSize = 1.5f;

    /// <summary>The toy is so much higher than a unit.</summary>
    private const float LadSize = ManHeight / 2.2f;

    private static readonly Color[] Sprinkles = [Color.Rgb(0xF0607A), Color.Rgb(0x5FC8D8), Color.Rgb(0xFFD25E), Color.Rgb(0xB08AF0), Color.Rgb(0xFFFFFF)];

    /// <summary>Where some levels in a row are celebrated.</summary>
    /// <param name="Tint">Of the place, so that icing shows on it.</param>
    private sealed record Party(string Cake, string Place, string Song, int Tint = 0xFFFFFF);

    /// <summary>
    /// Cake and Song are parts of asset paths, such as skin/mint cake/block and songs/wobble, and
    /// cannot be reworded freely. Levels 1 to 3, 4 to 6 and 7 to 8 share one party each.
    /// </summary>
    private static readonly Party Indoors = new("cake", "birthday", "drawing"), InTheGarden = new("strawberry cake", "night garden", "night"),
        OnTheMoon = new("mint cake", "space camp", "wobble", 0xA88FD0);

    /// <summary>
    /// Names of toys below close/. Guest sets those that begin with "fine" 0.65 higher.
    /// </summary>
    private static readonly string[] Guests = ["schoolgirl", "clown", "girl", "fine dog", "gardener", "fine cat"];

    /// <summary>They stand in the dark behind the candles.</summary>
    private static readonly Color Dim = Color.Rgb(0xD2B6D6);

    /// <summary>
    /// Holds only for the Build that is running: helpers read it while fill and Main are at work,
    /// so two builds must not overlap.
    /// </summary>
    private static Party party = Indoors;

    /// <summary>
    /// With Least the lower friction of two touching surfaces counts, so he slides on whatever lies
    /// under him.
    /// </summary>
    private static readonly Surface Smooth = new(0.02f) { FrictionMixing = Mixing.Least };

    /// <summary>Seconds until a level ends, and whether it is won then.</summary>
    private static readonly (int Seconds, bool IsWin)[] Ends = [(5, true), (5, true), (6, false), (6, true), (4, true), (6, false), (6, false), (6, true)];

    private const float Table = -5.2f;

    /// <summary>Just below the fuse.</summary>
    private const float DragonHeight = 3.05f;

    /// <summary>Between the presents and the table of the backdrop.</summary>
    private const int BehindTable = -97;

    /// <summary>Embers fall, and two pieces of cake could carry a roof.</summary>
    [Scene(Folder + "1.prefab")]
    public static void Roof(Place level) => Build(level, Indoors, "Keep him safe", "Draw a roof", [(-2.8f, -1.3f), (0, -0.3f), (2.8f, -1.3f)], stage =>
    {
        Land(stage, 0, Table, 10);
        // These two begin 2.2 from the middle and the answer's ends lie at 2.8, so a roof rests on
        // both; it passes well above his head, which is near -3.
        Land(stage, -3.1f, -2.1f, 1.9f);
        Land(stage, 3.1f, -2.1f, 1.9f);
        Dragon(stage, 0, DragonHeight, 0.8f, Man(stage, 0, Table));
        Brothers(stage, 0, Table);
    }, shows: true);

    /// <summary>What rolls must be stopped on both sides.</summary>
    [Scene(Folder + "2.prefab")]
    public static void Tent(Place level) =>
        Build(level, Indoors, "Keep him safe", "Stop them on both sides", [(-0.6f, -5), (0.1f, -2.4f), (1.5f, -1.8f), (2.9f, -2.4f), (3.6f, -5)], stage =>
    {
        Land(stage, 0, Table, 10);
        Land(stage, -3.2f, -0.9f, 2.4f);
        var man = Man(stage, 1.5f, Table);
        Brothers(stage, 1.5f, Table);
        // The right ember is the faster, 4.6 against 3.6, so the left one does not run into it at
        // the start. At 1.15 apart, with a radius of 0.54, they have 0.07 between them.
        for (var i = 0; i < 2; i++)
            man.Collisions.Add(Ember(stage, -3.7f + i * 1.15f, -0.3f + i * 0.05f, 0.54f).With<StartSimulated>(ball => ball.Velocity = new(3.6f + i, 0)).Object);
    });

    /// <summary>He slides home, if there is a way.</summary>
    [Scene(Folder + "3.prefab")]
    public static void Bridge(Place level) => Build(level, Indoors, "Bring him home", "He slides by himself", [(-1.9f, -2.15f), (1.8f, -2.15f)], stage =>
    {
        Land(stage, -3.7f, -1.7f, 2.6f);
        // He comes from above, so that he does not stumble over the end of the bridge.
        Land(stage, -1.8f, -2.5f, 1.3f);
        Land(stage, 2.9f, -2.8f, 3);
        Land(stage, 0.2f, -5.6f, 3.4f);
        // He is pushed once and not kept going: a speed above 0 gives him the Smooth surface, on
        // which the push has to last to the house at 3.3.
        var man = Man(stage, -3, -1.7f, speed: 3.2f);
        man.Collisions.Add(Fire(stage, 0.1f, -5.6f, 0.9f));
        Home(stage, 3.3f, -2.8f, man.Object);
    });

    /// <summary>Nothing carries a roof here but the roof itself.</summary>
    [Scene(Folder + "4.prefab")]
    public static void Arch(Place level) =>
        Build(level, InTheGarden, "Keep him safe", "A line can stand on its feet", [(-1.5f, -5), (-1.4f, -2.4f), (0, -1.8f), (1.4f, -2.4f), (1.5f, -5)],
            stage =>
    {
        Land(stage, 0, Table, 10);
        var man = Man(stage, 0, Table);
        Dragon(stage, -0.4f, DragonHeight, 1.1f, man);
        man.Collisions.Add(Ember(stage, -3.5f, Table + 0.6f, 0.54f).With<StartSimulated>(ball => ball.Velocity = new(3, 0)).Object);
    });

    /// <summary>He falls, and below him it burns.</summary>
    [Scene(Folder + "5.prefab")]
    public static void Net(Place level) =>
        Build(level, InTheGarden, "Catch him", "He falls as soon as you have drawn", [(-2.5f, -1.3f), (2.5f, -1.3f)], stage =>
    {
        Land(stage, -3.1f, -1.8f, 2.4f);
        Land(stage, 3.1f, -1.8f, 2.4f);
        Land(stage, 0, -5.6f, 5);
        var man = Man(stage, 0, 0.9f);
        // Each zone is 2 * 0.9 + 0.6 = 2.4 wide, so the two meet at 0 and cover the whole gap
        // between the ledges.
        foreach (var x in new[] { -1.2f, 1.2f }) man.Collisions.Add(Fire(stage, x, -5.6f, 0.9f));
        var balloon = stage.Group("Balloon").At(0, 3, 2);
        balloon.Put("toys/red balloon").Sized(1.6f);
    });

    /// <summary>He goes his way whatever happens, so the roof must leave it free.</summary>
    [Scene(Folder + "6.prefab")]
    public static void Walk(Place level) =>
        Build(level, InTheGarden, "Bring him home", "Leave his way free", [(-2.7f, -1.5f), (0, -0.9f), (2.7f, -1.5f)], stage =>
    {
        Land(stage, 0, Table, 10);
        // The underside is at -2.2 - 0.38 = -2.58 and the top of his head near -2.97, so he passes
        // below with about 0.4 to spare.
        foreach (var x in new[] { -3.2f, 2.7f })
        {
            // Too low for a hut that he would carry along.
            var ledge = stage.Group("Ledge").At(x, -2.2f, 0).Box2D(new(2, 0.76f));
            ledge.Flat("skin/cake/plate", -8).At(0, -0.05f, 0);
            Drops(ledge, 0.38f, 2.1f, -7);
            foreach (var side in new[] { -0.8f, 0.8f }) Candy(stage, x + side, -1.9f);
        }

        var man = Man(stage, -3.6f, Table, speed: 1.1f, walks: true);
        foreach (var x in new[] { -1.6f, 1.6f }) Dragon(stage, x, DragonHeight, 0.7f, man);
        Home(stage, 3.4f, Table, man.Object);
    });

    /// <summary>The bridge is for the ball, and must not touch his head either.</summary>
    [Scene(Folder + "7.prefab")]
    public static void Hump(Place level) =>
        Build(level, OnTheMoon, "Roll the ember away", "Nothing may touch him", [(-2.2f, 0.1f), (-0.6f, 0.22f), (0.8f, 0.2f), (2.5f, -0.65f)], stage =>
    {
        Land(stage, -3.9f, 0.5f, 2.2f);
        // The ember comes from above, too.
        Land(stage, -2.2f, -0.2f, 1.3f);
        Land(stage, 3.2f, -0.9f, 2.8f);
        Land(stage, 0, -3.3f, 2);
        Land(stage, 0, -6, 5);
        var man = Man(stage, 0, -3.3f);
        man.includeLine = true;
        var ball = Ember(stage, -3.4f, 1.08f, 0.54f).With<StartSimulated>(start => start.Velocity = new(3.4f, 0)).Object;
        // One ball in two lists: it must not touch him, and it must reach the bucket.
        man.Collisions.Add(ball);
        Bucket(stage, 3.6f, -0.9f, ball);
    });

    /// <summary>There is only room for one foot of the roof beside him, and one sees what will fall.</summary>
    [Scene(Folder + "8.prefab")]
    public static void Pour(Place level) =>
        Build(level, OnTheMoon, "Keep him safe", "Nothing may touch him", [(-3.2f, 0.1f), (-0.6f, 0.05f), (0.95f, -0.6f), (1.1f, -3.2f)], stage =>
    {
        Land(stage, 0, -3.4f, 2.8f);
        Land(stage, -3.3f, -0.2f, 2);
        Land(stage, 0, -6, 10);
        // His body reaches from -0.725 to 0.325 and his block to 1.35 on the right, so the answer
        // sets its only foot beside him at 1.1.
        var man = Man(stage, -0.2f, -3.4f);
        man.includeLine = true;
        var pot = stage.Group("Pot").At(-2.4f, 2.6f, 0);
        var cup = pot.Group("Cup").With<Body2D>(body => body.Kind = BodyKind.Kinematic);
        // Floor and two sides; the top stays open, so the embers drop out when the cup tips. Being
        // kinematic, it is moved by the clip and not by their weight.
        foreach (var (x, y, width, height) in new[] { (0, -0.16f, 1.4f, 0.2f), (-0.62f, 0.4f, 0.2f, 1.1f), (0.62f, 0.4f, 0.2f, 1.1f) })
            cup.Group("Wall").At(x * PotSize, y * PotSize, 0).Box2D(new Vector2(width, height) * PotSize);
        cup.Put("toys/tipping cup").Turned(180).Sized(PotSize);
        // Leans 8 degrees the other way until 0.3, swings over to -115 at 1.4 and settles at -110.
        var tip = new Clip("tip", 1.6f).Add("Cup", "Turn", null, null, Curve.Flat((0, 0), (0.3f, 8), (1.4f, -115), (1.6f, -110)));
        pot.With<Animator>(animator => animator.Controller = new() { Name = "Pot", States = [new("Wait", null), new("Default", tip)] }).With<StartAnimation>();
        // i % 2 picks the side and the whole number i / 2 the row: the four lie at x -2.82 and
        // -1.98, y 3.02 and 3.86.
        for (var i = 0; i < 4; i++)
            man.Collisions.Add(Ember(stage, -2.4f + (i % 2 * 2 - 1) * 0.42f, 3.02f + i / 2 * 0.84f, 0.39f).With<StartSimulated>().Object);
    });

    /// <param name="shows">The answer is dotted from the first try on.</param>
    private static void Build(Place level, Party where, string goal, string hint, (float X, float Y)[] answer, Action<Place> fill, bool shows = false)
    {
        party = where;
        var stage = level.Group("Stage").Sized(Size);
        foreach (var strip in stage.Backdrop(party.Place).Object.GetAllBelow<SpriteRenderer>(true)) strip.Color = Color.Rgb(party.Tint);
        // Text and answer choose the guests: for Roof 13 characters and 3 points give 16, so 16,
        // 17 and 18 modulo 6 are gardener, fine cat and schoolgirl. Rewording a goal can change
        // who comes.
        for (var i = 0; i < 3; i++) Guest(stage, Guests[(i + goal.Length + answer.Length) % Guests.Length], (i - 1) * 2.75f, i == 1 ? 1.55f : 1.75f);
        fill(stage);
        var guide = stage.Group("Guide").Hidden();
        guide.Dots(15, answer);
        level.Light("birthday");
        level.Group("Signs").With<GameSigns>(signs => (signs.Goal, signs.Hint) = (goal, hint));
        level.With<Level>(root =>
        {
            root.Guide = guide.Object;
            root.ShowsGuide = shows;
            root.Main = Main(level.Group("Templates").Hidden().Group("Main"));
            // The dots are scaled by the stage, but these points do not lie below it: (-2.8, -1.3)
            // becomes about (-1.87, -0.87).
            root.Answer = [.. answer.Select(point => new Vector2(point.X, point.Y) * Size)];
        });
    }

    /// <summary>Behind the table: one only sees who looks over its edge.</summary>
    private static void Guest(Place stage, string toy, float x, float size)
    {
        var guest = stage.Group("Guest").At(x, toy.StartsWith("fine", StringComparison.Ordinal) ? -2.4f : -3.05f, 12).With<Guest>();
        var made = guest.Put($"close/{toy}").Turned(180 + x * 5, 6).Sized(size).Plays("idle").Feels(Mood.Smile);
        foreach (var part in made.Object.GetAllBelow<MeshRenderer>(true))
        {
            part.Order = BehindTable;
            part.Values.Set("_Color", Dim);
        }
    }

    /// <summary>A piece of cake down to the edge of the picture. Higher ones stand behind.</summary>
    private static void Land(Place stage, float x, float top, float width)
    {
        // The block reaches down to about -8.5, one unit below the picture's edge at -7.5. For a
        // top of -5.2 the height is 3.3 and the order -14, for -2.1 they are 5.9 and -20; drops
        // lie two above their block and sprinkles one.
        var height = top + 8.5f;
        var order = -10 - 2 * (int)(top + 8);
        var land = stage.Flat($"skin/{party.Cake}/block", order, width, height).At(x, top - height / 2 + 0.06f, 0).Named("Land");
        // Takes back the 0.06 by which the picture is raised, so that the upper side of the box is
        // exactly at top.
        land.Box2D(new(width - 0.1f, height), new(0, -0.06f, 0));
        Drops(land, height / 2, width, order + 2);
        // Fixed arithmetic instead of chance, so a level looks the same each time. For width 1.9
        // three fit, at 0.31, 0.94 and 1.56 from the left and 1.45, 3.18 and 2.71 below the
        // block's top; the remainder by 2.2 keeps that depth under 3.65.
        for (var i = 0; (i + 0.5f) / 1.6f < width - 0.25f; i++)
        {
            var sprinkle = land.Flat("skin/cake/sprinkle", order + 1).At((i + 0.5f) / 1.6f - width / 2, height / 2 - 1.45f - i * 1.73f % 2.2f, 0)
                .Turned(0, 0, 25 + i * 67);
            sprinkle.With<SpriteRenderer>(shown => shown.Color = Sprinkles[i % Sprinkles.Length]);
        }
    }

    /// <summary>As many pieces of the same width as fit.</summary>
    private static void Drops(Place land, float top, float width, int order)
    {
        // A margin of 0.1 stays free on each side. Width 10 gives 9.8 / 1.9, rounded to 5 pieces
        // of 1.96, each scaled by 0.98; a narrow land still gets one.
        var count = (int)MathF.Max(1, MathF.Round((width - 0.2f) / 1.9f));
        var piece = (width - 0.2f) / count;
        for (var i = 0; i < count; i++)
            land.Flat($"skin/{party.Cake}/drops", order).At((i + 0.5f) * piece - width / 2 + 0.1f, top - 0.45f, 0).Object.Transform.LocalScale =
                new(piece / 2, 1, 1);
    }

    private static void Candy(Place stage, float x, float y) =>
        stage.Group("Cord").With<LineRenderer>(cord =>
        {
            cord.IsInWorld = false;
            cord.Order = -9;
            cord.Look.Color = Color.Rgb(0xF7C8B0);
            cord.Look.Width = 0.07f;
            cord.Points = [new(x, y, 0), new(x, 9, 0)];
        });

    private static void Home(Place stage, float x, float top, SceneObject who)
    {
        // The zone does the work, the house is only looked at. Unlike in Man, isOverOrNext is not
        // set here, which is how reaching the goal differs from being hit.
        stage.Group("Home").At(x, top + 1, 0).Zone2D(new(0.9f, 2))
            .With<CollisionToEnd>(goal => goal.Collisions.Add(who));
        var house = stage.Onlooker("toys/matchbox house", x, top, 1.15f, 168);
        // In front of a ledge that hangs over it.
        foreach (var part in house.Object.GetAllBelow<MeshRenderer>(true)) part.Order = -6;
    }

    /// <summary>Where embers go out.</summary>
    private static void Bucket(Place stage, float x, float top, SceneObject what)
    {
        stage.Group("Home").At(x, top + 0.7f, 0).Zone2D(new(0.9f, 1.6f))
            .With<CollisionToEnd>(goal => goal.Collisions.Add(what));
        stage.Onlooker("toys/bucket", x + 0.1f, top, 1.5f);
    }

    /// <param name="speed">To the right.</param>
    /// <param name="walks">He keeps it.</param>
    private static CollisionToEnd Man(Place stage, float x, float top, float speed = 0, bool walks = false)
    {
        var man = stage.Group("Matchstick man").At(x, top + ManHeight / 2 + 0.03f, 0)
            .With<CapsuleCollider2D>(shape => (shape.Size, shape.Surface) = (new(1.05f, ManHeight), speed > 0 ? Smooth : null));
        // Without the frozen turn the tall capsule could tip over. sustain parts a walker, who
        // keeps his speed, from one who is pushed once.
        man.With<Body2D>(body => (body.Frozen, body.Mass) = (Axes.TurnZ, 2))
            .With<StartSimulated>(start => (start.Velocity, start.sustain) = (new(speed, 0), walks));
        man.Put("close/match lad").At(0, -ManHeight / 2, 0).Turned(176, 8).Sized(LadSize).Knows(walks ? "walk" : "idle", "cheer");
        return man.Part<CollisionToEnd>(danger => danger.isOverOrNext = true);
    }

    /// <summary>Two who wait beside the picture until all is well.</summary>
    private static void Brothers(Place stage, float x, float top)
    {
        foreach (var side in new[] { -1, 1 })
        {
            // Way is counted from where he waits: for x = 1.5 the right one goes from 5.5 by -2.7
            // to 2.8, the left one from -5.5 by 5.7 to 0.2, each 1.3 beside the man.
            var brother = stage.Group("Brother").At(side * 5.5f, top, 1.5f).With<Brother>(hidden => hidden.Way = x + side * (1.3f - 5.5f));
            brother.Put("close/match lad").Turned(176 - side * 12, 8).Sized(LadSize * 0.86f).Plays("idle");
        }
    }

    private static Place Ember(Place stage, float x, float y, float radius)
    {
        // Both pictures are sized from the radius, so what one sees and what collides stay
        // together. StartSimulated is left to the caller: the levels add it, the dragon's pattern
        // does without.
        var ember = stage.Group("Ember").At(x, y, 0).With<CircleCollider2D>(disc => disc.Radius = radius)
            .With<Body2D>(body => (body.Mass, body.SpinDrag) = (1.2f, 0.4f));
        ember.Flat("skin/cake/glow", -3).Sized(radius * 1.7f);
        ember.Flat("skin/cake/ember", 4).At(0, 0.14f * radius, 0).Sized(radius / 0.58f);
        return ember;
    }

    private static void Dragon(Place stage, float x, float y, float interval, CollisionToEnd man)
    {
        var bullet = Ember(stage, 0, 0, 0.34f).Hidden();
        bullet.With<Body2D>(body => body.Mass = 0.5f);
        var dragon = stage.Group("Dragon").At(x, y, 1).With<airplane>(drops =>
        {
            drops.Bullet = bullet.Object;
            // In world units, hence Size. The dragon hangs at depth 1, and the -1 brings what it
            // drops back to depth 0, where the man stands.
            drops.Offset = new(0.2f * Size, -0.4f * Size, -1 * Size);
            drops.interval = interval;
            drops.CollisionToEnd = man;
        });
        dragon.Put("close/fire dragon").Turned(x > 0 ? 210 : 150, 4).At(0, -0.35f, 0).Sized(1.6f).Plays("idle");
    }

    private static SceneObject Fire(Place stage, float x, float top, float width)
    {
        // Only the zone follows width; candles and glow keep their size. It begins 0.05 above top,
        // so it does not reach into the ground.
        var fire = stage.Group("Fire").At(x, top + 0.8f, 0).Zone2D(new(2 * width + 0.6f, 1.5f));
        fire.Put("toys/birthday candles").At(0, -0.8f, 1).Turned(180).Sized(1.45f);
        fire.Flat("skin/effect/soft-dot", 5, 4.2f, 4.2f).At(0, 0.6f, 0).With<luminous>(glow => glow.TargetColor = Color.Rgb(0xFF8A20).Fade(0.3f));
        return fire.Object;
    }

    /// <summary>Piped icing, which also shows on a dark evening.</summary>
    private static Place Icing(Place main, float width)
    {
        // Three strokes, one over the other by their order: shade 20, icing 21, gloss 22. Shade
        // and gloss are children of the line, so they go with it when it moves.
        var line = main.Group("Line");
        Stroke(line, Color.Rgb(0xFFF3E6), width, 21);
        Stroke(line.Group("Shade").At(0.02f, -0.06f, 0), Color.Rgb(0xC9567C), width, 20);
        Stroke(line.Group("Gloss").At(-0.01f, 0.045f, 0), Color.White, width * 0.24f, 22);
        return line;

        static void Stroke(Place line, Color color, float width, int order) => line.With<LineRenderer>(stroke =>
        {
            // Local, so that the small shifts of shade and gloss take effect and a drawn line
            // turns with its body.
            stroke.IsInWorld = false;
            stroke.Order = order;
            stroke.Look.Color = color;
            stroke.Look.Width = width;
        });
    }

    private static SceneObject Main(Place main)
    {
        var line = Icing(main, LineWidth * Size).With<Line>(drawn => drawn.width = LineWidth * Size)
            .With<Body2D>(body =>
            {
                body.Drag = 0.5f;
                body.SpinDrag = 1;
                // The pattern's body is off: a copy hangs still until something enables its body.
                body.Enabled = false;
                body.Mass = 3;
            });
        line.With<StrokeCollider2D>(stroke => stroke.Surface = new(0.9f, 0.05f))
            .With<SoundSource>(pencil => (pencil.Sound, pencil.Loops) = (main.SoundOf("pencil loop"), true));
        var burnt = main.Group("Burnt").Hidden();
        burnt.Group("Body").Sized(Size).Put("close/burnt match lad").At(0, -ManHeight / 2, 0).Turned(176, 8).Sized(LadSize).Plays("sad");
        burnt.Put("effects/smoke").Sized(0.5f);
        // Templates that are switched off would stay so as copies.
        var templates = main.Group("Templates").Hidden();
        foreach (var template in new[] { line, burnt }) template.Object.Transform.SetParent(templates.Object.Transform);
        // Only after the move below the hidden group: there he is not seen, though he himself is
        // switched on.
        burnt.Object.SetActive(true);

        var screen = main.Group("Screen").With<Canvas>(canvas => canvas.Order = 30).With<CanvasScaler>().With<CanvasRaycaster>();
        var fuse = main.Picture("skin/cake/fuse", 230, 124, 240, 18).Hidden();
        var spark = fuse.Picture("skin/cake/spark", 0, 0, 70, 70);
        screen.With<MainUI>(texts =>
        {
            texts.Fuse = (Rectangle)fuse.Object.Transform;
            texts.Spark = (Rectangle)spark.Object.Transform;
            texts.CountDown = main.Widgets.PictureLabel(screen.Object.Transform, "", 38);
            texts.CountDown.Rectangle.Pin(0.5f, 1).Put(-156, -108, 60, 50);
            texts.LevelDescription = Note(-290);
            texts.LevelIndex = Note(-120);
        });
        main.With<DrawLine>(pencil => pencil.LinePrefab = line.Object);
        main.With<MainManager>(game =>
        {
            game.DeathTemplate = burnt.Object;
            game.MainUI = screen.Object.Get<MainUI>()!;
            game.LightMaterial = new("glow") { Name = "Glow", Queue = Material.Queues.Clear, Blending = Blending.Add, WritesDepth = false };
            // Each Main carries the ends of all levels, in their order. Time running out is a win
            // except in Bridge, Walk and Hump, the three with a goal that must be reached.
            game.Levels = new() { Name = "Levels",
                LevelList = [.. Ends.Select(end => new LevelStruct { CountDown = end.Seconds, NextLevelOrOver = end.IsWin })] };
            game.Audios = new()
            {
                Name = "Sounds", GameBGM = main.Art<Sound>($"songs/{party.Song}"), FailedEffect = main.SoundOf("sizzle"),
                    SucceedEffect = main.SoundOf("win short"),
                    ClickEffect = main.SoundOf("click 1"),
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
