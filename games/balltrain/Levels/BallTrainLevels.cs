/*
 * Builds the prefabs of the ball train in code: one part for each course, and the scene with its
 * sky, camera, sounds, ball, cannon and signs. Parts hands each course to Build, which cuts its
 * Rings text into rings and words and hangs a step, a dotted step, a cup or a finish for each
 * word. Steps, finish and golden hoop share Board, which pairs a toy with a flat landing box.
 * Everything is measured from the middle of the tube, so what lies at -Radius is on its wall.
 * Components get their references by plain assignment, so whatever they point to has to be built
 * first.
 */
using ZavorUzaz;
using static Toys.Palette;
using BattleView = ZavorUzaz.BattleView;
using JumpCameraAdapter = ZavorUzaz.JumpCameraAdapter;
using LoadManager = ZavorUzaz.LoadManager;
using SoundManager = ZavorUzaz.SoundManager;

namespace Content.BallTrainGame;

/// <summary>A tube of rings that runs away from the camera, high over a fair of sugar. At its end it is cool.</summary>
public static class BallTrainLevels
{
    private const string Home = "divivezeri/zavoruzaz/prefab/levelcomponents/";

    /// <summary>From the middle of the tube to its steps.</summary>
    private const float Radius = 3.1f;

    /// <summary>Whoever lands so many degrees beside a step is still on it.</summary>
    private const float Mercy = 1.5f;

    /// <summary>How much smaller the steps are for which the place of a white mark was written.</summary>
    private const float MarkSize = 2.32f;

    /// <summary>
    /// Sugar is the height of the ground, 1.9 below the lowest steps, which hang at -3.1.
    /// </summary>
    private const float Sugar = -5, BallSize = 0.95f;

    private static readonly Color Outline = Color.Rgb(0x2E2145);

    /// <summary>
    /// Numbers follow the order of Course.All and start at 1: the first course becomes
    /// part_1.prefab with a root named Part_1. Moving a course in that list therefore moves its
    /// level.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> Parts() =>
        Course.All.Select((course, i) => Parcel.Of($"{Home}part_{i + 1}.prefab", root => Build(root.Named($"Part_{i + 1}"), course)));

    [Scene(Home + "minigame.prefab")]
    public static void Game(Place game)
    {
        var day = game.Ground("candy fair").At(0, Sugar, 0).Object.Get<SceneLight>()!.Surroundings;
        // On the way through the levels it gets late.
        var times = game.Group("Times").With<ByLevel>(times => times.Since = [1, 5, 8]);
        // Day stays empty because the ground already brings the light for it. It still has to be
        // there and come first, so that three groups stand against the three numbers in Since.
        times.Group("Day");
        Sky("Evening", 0x6A5AC8, 0xFFB48C, new(1.12f, 0.95f, 0.82f), 0xAE9CE0, 0xC8A0B4);
        Sky("Night", 0x2A2A6E, 0x8A78CC, new(0.9f, 0.93f, 1.14f), 0x8F8ADC, 0x8C74B4);
        var camera = game.Group("GameCamera").At(1.6f, 5.5f, -8.6f).Turned(-8, 22).With<Camera>(eye => eye.FieldOfView = 46).With<SoundListener>()
            .With<JumpCameraAdapter>().With<CameraFollow>(eye => eye.offset = new(1.6f, 5.3f, -8.6f));
        game.Group("Sounds").With<SoundManager>(sounds =>
        {
            sounds.mOneShotSource = sounds.Object.GetOrAdd<SoundSource>();
            sounds.game_win = game.SoundOf("win short");
            sounds.game_lose = game.SoundOf("oh");
            sounds.finish_white_dot = game.SoundOf("star 1");
            sounds.finish_box = game.SoundOf("snow crunch");
            sounds.normal_jump = game.SoundOf("boing");
            sounds.buff_jump = game.SoundOf("combo 2");
            sounds.debuff_jump = game.SoundOf("error");
            sounds.ball_add = game.SoundOf("pop 1");
        });
        // Ball and golden hoop are hidden groups of this scene, handed on by reference to the
        // cannon, BallCtrl and LevelEnter. They must exist before those are set up.
        var ball = Penguin(game.Group("Ball").Hidden());
        var golden = Golden(game.Group("Golden").Hidden());
        Cannon(game, ball);
        game.Song("circus");
        game.With<LoadManager>().With<MoveCtrl>(turning => turning.Rate = 2.4f)
            .With<BallCtrl>(train =>
            {
                train.ballPrefab = ball;
                train.SingleBallDef = 0.7f;
                train.jumpPower = 1.1f;
                train.jumpCostTime = 0.9f;
            })
            .With<LevelEnter>(level => (level.oriSpcPlatform, level.mBattleView) = (golden, Interface(game)));
        game.Object.Transform.Find("Screen")!.Object.Name = "Canvas";

        // Only colours differ between the times. The sun's direction, fog distances and shadows
        // are copied from day, so a change there reaches evening and night too. The low colour
        // also serves as fog, which lets far things fade into the horizon.
        void Sky(string time, int high, int low, Color sun, int shade, int bounce) =>
            times.Group(time).Hidden().With<SceneLight>(light => light.Surroundings = new()
            {
                SkyTop = Color.Rgb(high), SkyLow = Color.Rgb(low), FogColor = Color.Rgb(low), Sun = sun, Shade = Color.Rgb(shade), Bounce = Color.Rgb(bounce),
                ToSun = day.ToSun, Fog = day.Fog, FogStart = day.FogStart, FogEnd = day.FogEnd, ShadowDistance = day.ShadowDistance,
            });
    }

    private static BattleView Interface(Place game)
    {
        game.LevelSign("To the ice cream van", out var level, "");
        var track = game.Picture("skin/pill/dark", 210, 116, 300, 24).Named("Track");
        var bar = track.Bar("energy", 0, 6, 5, 288, 14);
        var tip = game.Sign("Tap to start", 290, 1060, 400, 44).With<Nod>();
        // Not white like the sums, or one would add it to them.
        var count = game.Sign("1", 0, 0, 200, 76).Part<Text>(number => (number.Color, number.Wraps) = (Color.Rgb(0xFFE24F), false));
        count.Rectangle.Pin(0.5f, 0.5f);
        var hand = game.Picture("skin/hint/point", 500, 940, 116, 96).With<GuideHand>(swipe => swipe.Way = new(-210, 0));
        // Hints here and Names below are both taken from Course.All in its order, so one index
        // means the same course in both.
        var signs = game.Group("Signs").With<GameSigns>(signs => (signs.Hints, signs.Hand) = ([.. Course.All.Select(course => course.Hint)], hand.Object));
        return signs.Part<BattleView>(view =>
        {
            view.Text_LV = level;
            view.Names = [.. Course.All.Select(course => course.Name)];
            view.Text_Tip = tip.Object;
            view.textBallNum = count;
            view.def_textBallNum = new(0, 170);
            view.Img_Bar = bar.Part<Bar>().Fill!;
        });
    }

    private static SceneObject Penguin(Place ball)
    {
        ball.Object.Layer = LayerDefine.LAYER_Ball;
        var looks = ball.Group("Looks");
        Transform[] skins =
        [
            .. new[] { "cherry", "lemon", "violet" }.Select(wool => looks.Put($"toys/{wool} penguin").Turned(172, -24).Sized(BallSize)
            .Feels(Mood.Grin).Object.Transform),
        ];
        // The sphere's lowest point is 0.45 - 0.4 = 0.05 above the group's origin, so the origin
        // is practically where the penguin's feet are.
        ball.With<SphereCollider>(round =>
        {
            round.Radius = 0.4f;
            round.Offset = new(0, 0.45f, 0);
            round.Surface = new(0.2f, 0.3f);
        });
        // Kinematic, so the ball goes where code moves it and not where forces would push it.
        var body = ball.Part<Body3D>(body => body.Kind = BodyKind.Kinematic);
        return ball.With<Ball>(made =>
        {
            made.BallSkin = skins;
            made.mRig = body;
            made.Looks = looks.Object.Transform;
        }).Object;
    }

    /// <summary>The first of them looks out of it.</summary>
    private static void Cannon(Place game, SceneObject ball)
    {
        var hand = game.Group("Hand").At(-0.7f, -2.15f, -3);
        hand.Put("toys/circus cannon").Turned(14).Sized(1.05f);
        var mouth = hand.Group("Root").At(0.3f, 2.2f, 1);
        Clip idle = new("Idle", 1.2f, true), shot = new("newthrow", 0.7f);
        idle.Add("Root", "Scale", null, Curve.Flat((0, 1), (0.6f, 0.94f), (1.2f, 1)));
        // The gun is pressed to 0.8 at 0.15 s and springs to 1.2 at 0.22 s. ThrowBall comes at
        // 0.16 s, just as the spring begins, so curve and event have to be shifted together.
        shot.Add("gun", "Scale", Curve.Flat((0, 1), (0.15f, 1.12f), (0.22f, 0.9f), (0.7f, 1)), Curve.Flat((0, 1), (0.15f, 0.8f), (0.22f, 1.2f), (0.7f, 1)))
            .AddEvent(0.16f, nameof(Hand.ThrowBall));
        var motions = hand.Part<ClipPlayer>(player => (player.Clips, player.PlaysOnStart) = ([idle, shot], false));
        hand.With<Hand>(made =>
        {
            made.ballRoot = mouth.Object.Transform;
            made.ani_hand = motions;
            made.ballPrefab = ball;
        });
    }

    private static void Build(Place part, Course course)
    {
        foreach (var (number, hung) in course.Rings.Split('/').Index())
        {
            var ring = part.Group($"Ring {number + 1}");
            foreach (var look in ring.Put("toys/tube hoop").Object.GetAllBelow<MeshRenderer>(true)) look.CastsShadow = false;
            foreach (var word in hung.Split(' '))
            {
                // The first of these letters splits the word: "-30M+5" gives -30 degrees, kind M
                // and the sum "+5". Case matters, as T and t are different steps. A word with none
                // of them gives -1, and the slice on the next line throws.
                var kind = word.IndexOfAny(['L', 'M', 'S', 'B', 'T', 't', 'F', 'D', 'C']);
                // The step's origin is the middle of the tube, so turning it carries everything at
                // -Radius along the wall: 0 is the bottom, 90 the right side, 180 the top.
                var step = ring.Group("Step").Turned(0, 0, int.Parse(word[..kind]));
                var told = word[(kind + 1)..];
                switch (word[kind])
                {
                    case 'F':
                        ring.Named("Finish");
                        // With 66 degrees to each side this is the widest board of them all; a
                        // long step has 42.
                        Board(step, "finish", "Finish", 66);
                        step.With<Finish>(finish => (finish.HitColor, finish.Best) = (Color.Rgb(0xB8FFD9), course.Best));
                        break;
                    case 'D': Dotted(step, float.Parse(told)); break;
                    // The cup is built on the ring and not on the turned step, so the degrees
                    // before a C do not move it. "0C20" asks for 20 balls.
                    case 'C': Cup(ring.With<StaysUpright>(), int.Parse(told)); break;
                    default: Step(step, word[kind], told); break;
                }
            }
        }

        // The End is hung after the last ring and before onFormat, which thus meets a complete
        // part.
        End(part.Group("End").With<StaysUpright>());
        part.Part<LvPart>().onFormat();
    }

    private static void Step(Place step, char kind, string sum)
    {
        // The first character decides and the rest is the number: "x2" is a multiplication by 2.
        // Anything but +, - and x counts as a division, which is how the ÷ of the courses gets
        // here.
        var sign = sum[0] switch { '+' => CalType.Add, '-' => CalType.Minus, 'x' => CalType.Multiplication, _ => CalType.Division };
        var isGood = sum[0] is '+' or 'x';
        var (type, toy, half) = kind switch
        {
            'L' => (PlatformType.LongW, "long", 42),
            'S' => (PlatformType.ShortW, "short", 14),
            'B' => (PlatformType.BounceMid, "bouncy", 24),
            'T' => (PlatformType.BounceLong, "long bouncy", 42),
            't' => (PlatformType.BounceShort, "short bouncy", 14),
            _ => (PlatformType.MidW, "", 24),
        };
        // This rests on the order of PlatformType: the three bouncing kinds must stand at
        // BounceMid or after it, and the walking kinds before it.
        var isBouncy = type >= PlatformType.BounceMid;
        // Trampolines look the same whatever their sum. Of the others, "M-9" becomes "bad", "S-9"
        // becomes "bad short" and "M+3" keeps the empty name, which Board can deal with.
        var shape = Board(step, isBouncy || isGood ? toy : toy == "" ? "bad" : $"bad {toy}", "Platform", half);
        if (isBouncy)
        {
            // Heights are absolute, not offsets: the mat dips from -3.1 to -3.45, swings up to
            // -2.95 and ends at -3.1 again. Without Radius in each key it would jump to the middle
            // of the tube.
            var bounce = new Clip("Bounce", 0.5f)
                .Add("mat", "Position", null, Curve.Flat((0, -Radius), (0.08f, -Radius - 0.35f), (0.2f, -Radius + 0.15f), (0.5f, -Radius)));
            var player = shape.Transform[0].Object.Add<ClipPlayer>();
            player.Clips = [bounce];
            player.PlaysOnStart = false;
        }

        step.With<Platform>(made =>
        {
            made.mCalType = sign;
            made.num = int.Parse(sum[1..]);
            made.textNum = Write(step.Group("Sum").At(0, 0.5f - Radius, 0).Turned(-6, 32).With<SumSign>(), 74);
            made.Text_BuffColor = Color.White;
            made.Text_DeBuffColor = Color.Rgb(0xFFE9E4);
            made.HitColor = isGood ? Color.Rgb(0xFFF2A8) : Color.Rgb(0x9C8DA8);
            made.mType = type;
            // Of gives the shape to the one field that fits the type and null to the other five,
            // so a new type needs a line here as well as a case above.
            made.Obj_LongW = Of(PlatformType.LongW);
            made.Obj_ShortW = Of(PlatformType.ShortW);
            made.Obj_MidW = Of(PlatformType.MidW);
            made.Obj_BounceMid = Of(PlatformType.BounceMid);
            made.Obj_BounceShort = Of(PlatformType.BounceShort);
            made.Obj_BounceLong = Of(PlatformType.BounceLong);
        });

        SceneObject? Of(PlatformType other) => type == other ? shape : null;
    }

    /// <param name="half">Degrees to each side.</param>
    private static SceneObject Board(Place step, string toy, string landing, float half)
    {
        var shape = step.Group("Shape");
        // A middle step has an empty toy name, which leaves "toys/ tube step"; the Replace takes
        // out that blank.
        var look = shape.Put($"toys/{toy} tube step".Replace("/ ", "/"));
        look.Object.Transform.Find("board")!.Object.Name = "Ban";
        // Whoever falls straight down beside the middle of the tube meets its tangent exactly where he would meet the arc.
        var width = 2 * Radius * MathF.Tan((half + Mercy) * MathF.PI / 180);
        // For a middle step the box is 2 * 3.1 * tan(25.5°), about 2.96 wide, and for the finish
        // about 15. Half and Mercy together must stay under 90 degrees, where the tangent has no
        // value.
        step.Group(landing).Box(new(width, 0.2f, 1.1f), new(0, -Radius, 0)).Object.Layer =
            LayerDefine.LAYER_Collider;
        // Callers get the look without the landing box, which is a sibling of it.
        return shape.Object;
    }

    private static void Dotted(Place step, float place)
    {
        var shape = Board(step, "dotted", "FeverCollider", 30);
        // The toy's own dot is fixed in the middle, so it makes way for the mark below, which
        // FeverPlatform gets as a transform of its own.
        shape.Transform[0].Find("dot")!.Object.DestroyNow();
        // Face enlarges by 2.32 and the dot is shrunk by the same factor and turned back, so it
        // keeps its true size. Only distances inside Face grow: a shift of 0.1 there is 0.232
        // outside. The Hit box is divided by MarkSize for the same reason.
        var mark = step.Group("Face").Turned(0, -90).Sized(MarkSize).Group("Mark");
        mark.Sculpt("Dot", dot =>
        {
            dot.Can(.34f, .06f, .02f).Light(White);
            dot.Ring(.42f, .05f).Metal(Marigold);
        }, 1.8f).Turned(0, 90).Sized(1 / MarkSize);
        mark.Group("Hit").Box(new Vector3(1, 1, 0.1f) / MarkSize).Object.Layer = LayerDefine.LAYER_Fever;
        step.With<FeverPlatform>(made =>
        {
            made.ObjFeverPoint = mark.Object.Transform;
            made.PonitX = place;
            made.PonitColor = Color.Rgb(0xFFD24A);
            made.HitColor = Color.Rgb(0xE3D4FF);
        });
    }

    /// <summary>It is for all who got so far.</summary>
    private static SceneObject Golden(Place golden)
    {
        golden.Named("Golden");
        var hoop = golden.Put("toys/tube hoop");
        foreach (var part in hoop.Object.GetAllBelow<MeshRenderer>(true)) part.CastsShadow = false;
        var shape = Board(golden, "golden", "SpcCollider", 24);
        var burst = golden.Burst("confetti").At(0, 0.6f - Radius, 0);
        return golden.With<SpcPlatform>(made =>
        {
            made.textNum = Write(golden.Group("Sum").At(0.92f, 0.7f - Radius, 0).Turned(-8, 20), 74, Color.Rgb(0xFFF3B8));
            made.Obj_MidW = shape;
            made.parts = [.. burst.Object.GetAllBelow<Emitter>(true)];
        }).Object;
    }

    /// <summary>A sundae glass that is empty, and wants to be filled.</summary>
    private static void Cup(Place ring, int balls)
    {
        var glass = ring.Group("Glass").At(0, -Radius, 0);
        glass.Sculpt("Cup", cup =>
        {
            // The outline starts on the axis under the foot, goes up the outside to the rim at
            // 1.1, and comes back down the inside to the axis at -0.66. That makes a hollow glass
            // with a wall, and the white ring sits on its rim.
            cup.Lathe((0, -1.5f), (.7f, -1.5f), (.74f, -1.4f), (.2f, -1.2f), (.2f, -1), (.7f, -.7f), (1.1f, .1f), (1.02f, .1f), (.6f, -.62f), (0, -.66f))
                .Plastic(0x8FD3F4);
            cup.Ring(1.06f, .09f).At(y: .1f).Plastic(White);
        }, 2);
        var mat = ring.Put("toys/trampoline").At(0, -0.55f - Radius, 0).Hidden();
        ring.Group("CupCollider").Box(new(2, 0.2f, 2), new(0, -Radius, 0)).Object.Layer =
            LayerDefine.LAYER_Collider;
        ring.With<SingleCup>(made =>
        {
            made.num = balls;
            made.Cup = glass.Object;
            made.Bounse = mat.Object;
            made.textNum = Write(ring.Group("Sum").At(0, -0.5f - Radius, -1.2f).Turned(-8, 20), 80);
        });
    }

    private static void End(Place end)
    {
        var van = end.Put("toys/cool van").At(0.75f, 0.12f - Radius, 2.4f).Turned(186);
        end.Group("LevelEndBoxCollider").Box(new(5, 0.2f, 1.4f), new(0, -Radius, 0)).Object.Layer =
            LayerDefine.LAYER_Collider;
        var hatch = end.Group("Hatch").At(0, 1.9f - Radius, 1.6f);
        // Room has the same 0.75 and 2.4 as the van, so that the drops lie inside it; move both
        // together.
        var room = end.Group("Room").At(0.75f, 1 - Radius, 2.4f).Box(new(4, 0.2f, 2), new(0, -0.6f, 0));
        room.Object.Layer = LayerDefine.LAYER_EndBox;
        Transform[] drops = [.. new[] { -0.9f, -0.3f, 0.3f, 0.9f }.Select(x => room.Group("Drop").At(x, 0.4f, 0).Object.Transform)];
        // A burst can hold several emitters, so those of both effects are flattened into one list.
        Emitter[] bursts = [.. new[] { "confetti", "steam" }.SelectMany(effect => end.Burst(effect).At(0, 3 - Radius, 1).Object.GetAllBelow<Emitter>(true))];
        end.With<LevelEndBox>(box =>
        {
            box.ballPos = hatch.Object.Transform;
            box.pos = drops;
            box.parts = bursts;
            // This is the child named "van" inside the toy, not the toy itself, so the toy must
            // keep a child of that name.
            box.Van = van.Object.Transform.Find("van")!;
        });
    }

    /// <summary>
    /// The settings are copied with a new size and outline, the outline being a tenth of the size:
    /// 74 gives 7.4. Without a colour the text is white.
    /// </summary>
    private static TextRenderer Write(Place place, float size, Color? color = null) => place.Part<TextRenderer>(text =>
        (text.Settings, text.Color) = (text.Settings with { Size = size, OutlineWidth = size / 10, OutlineColor = Outline }, color ?? Color.White));
}
