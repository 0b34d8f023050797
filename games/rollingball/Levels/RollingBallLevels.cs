/*
 * Describes ten levels as chains of Course calls and turns them, with a shared frame, into
 * parcels. All offers the frame, which holds ball, penguin, camera and display, and one parcel for
 * each plan. For a level, Build lets the plan lay its course, then puts the zones for falling
 * below it, the landscape around it and the signs on top. These steps read the finished way of the
 * course, so the plan has to run first. Dice are seeded with the level's number, so a level looks
 * the same each time.
 */
using ZirezUdode;

namespace Content.RollingBallGame;

/// <summary>High between round mountains a penguin rolls home, into his family.</summary>
public static class RollingBallLevels
{
    private const string Home = "divivezeri/zirezudode/prefab/";

    /// <summary>
    /// The place in this list gives the number of the level, from 1, and with it the prefab's name,
    /// light and landscape. The page states its count of levels by itself, so a plan more or less
    /// must be changed there too. A plan starts with a level pipe of at least 6, since the ball is
    /// put down 3 along it, and ends with Home.
    /// </summary>
    private static readonly (string Name, string Hint, Action<Course> Lay)[] Plans =
    [
        ("First slide", "", course => course.Pipe(18).Hammer(0, 3.4f).Pipe(12).Pipe(24, 24).Pipe(18).Pipe(24, -24).Pipe(12).Hammer(0.3f, 3.4f).Pipe(18)
            .Pipe(24, 20).Pipe(12).Home()),
        ("Left, right", "", course => course.Pipe(12).Pipe(18, 50).Pipe(6).Pipe(22, -80).Hammer(0.2f, 3).Pipe(12).Pipe(20, 70).Pipe(12).Pipe(16, -50).Pipe(6)
            .Hammer(0.6f, 3).Pipe(12).Pipe(20, 60).Pipe(18, -50).Pipe(12).Home()),
        ("Mind the gap", "No rim, no hold: go slowly", course => course.Pipe(12).Pipe(16, 45, open: Open.Left).Pipe(12).Checkpoint().Pipe(6)
            .Pipe(18, -60, open: Open.Right).Pipe(12).Checkpoint().Pipe(6)
            .Pipe(14, 50, open: Open.Left).Pipe(14, -50, open: Open.Right).Pipe(12).Home()),
        ("Jump", "Fast enough, or not at all", course => course.Pipe(12).Pipe(8, slope: -22).Pipe(9).Pipe(8, slope: 6).Gap(7, 1.6f).Funnel(12).Pipe(6)
            .Checkpoint().Pipe(6).Pipe(6, slope: -20).Pipe(7).Pipe(8, slope: 8).Gap(9, 2)
            .Pipe(24).Checkpoint().Pipe(16, 40).Pipe(6).Pipe(6, slope: -24).Pipe(9).Pipe(8, slope: 9).Gap(11, 2.4f).Pipe(30).Home()),
        ("Brake", "Swipe down to brake", course => course.Pipe(6).Pipe(8, slope: -20).Pipe(18).Pipe(8, slope: 0).Bridge(12, 2.6f).Bridge(14, 2.6f, 60)
            .Bridge(6, 2.6f).Checkpoint().Pipe(12).Pipe(8, slope: -16).Pipe(12).Pipe(8, slope: 0)
            .Bridge(14, 2.2f, -60).Pipe(12).Checkpoint().Pipe(8, slope: -22).Pipe(12).Pipe(8, slope: 0).Bridge(10, 2.2f, 45).Bridge(10, 2.2f, -45).Pipe(12)
            .Home()),
        ("Boing", "Straight onto the cloth", course => course.Pipe(12).Gap(3, 1.2f).Trampoline().Gap(9, 0).Trampoline().Gap(9, 0).Trampoline(24).Gap(11, 1)
            .Funnel(14).Checkpoint().Pipe(6).Pipe(16, 50, open: Open.Left).Pipe(12).Gap(3, 1.2f).Trampoline().Gap(8, 0.6f).Funnel(12).Pipe(6).Home()),
        ("Thin ice", "Small pushes, early", course => course.Pipe(12).Slippery(10, 6).Post(-1.4f).Slippery(8, 6).Post(1.4f).Slippery(10, 6, 20).Post(0)
            .Slippery(10, 6).Checkpoint().Pipe(12).Slippery(16, 4.6f, -50).Slippery(10, 4.6f).Pipe(12)
            .Checkpoint().Slippery(14, 4, 40).Post(-0.8f).Slippery(14, 4, -40).Pipe(12).Home()),
        ("Hammer time", "Wait, then go", course => course.Pipe(18).Hammer(0, 2).Pipe(6).Hammer(0.25f, 2).Pipe(6).Hammer(0.5f, 2).Pipe(6).Hammer(0.75f, 2)
            .Pipe(6).Checkpoint().Pipe(20, 40, open: Open.Left).Bridge(8, 2.7f).Hammer(0, 1.8f).Bridge(6, 2.7f)
            .Hammer(0.5f, 1.8f).Bridge(8, 2.7f).Pipe(12).Home()),
        ("Up again", "The valley takes you up", course => course.Pipe(6).Pipe(8, slope: -24).Pipe(12).Pipe(12, slope: 26).Pipe(6).Pipe(8, slope: 0).Checkpoint()
            .Pipe(6).Pipe(10, slope: -26).Pipe(12).Pipe(14, slope: 34).Pipe(6).Pipe(8, slope: 0)
            .Checkpoint().Pipe(6).Pipe(16, -50, open: Open.Right).Pipe(6).Pipe(8, slope: -24).Pipe(12, 40).Pipe(12, slope: 30, open: Open.Right)
            .Pipe(8, slope: 0).Pipe(12).Home()),
        ("The whole mountain", "Everything once", course => course.Pipe(12).Hammer(0, 2.2f).Pipe(16, -50, open: Open.Right).Pipe(6).Checkpoint()
            .Pipe(8, slope: -22).Pipe(9).Pipe(8, slope: 6).Gap(7, 1.6f).Funnel(12).Pipe(6).Checkpoint()
            .Bridge(14, 2.6f, 60).Slippery(12, 4.6f).Slippery(12, 4.6f, -40).Checkpoint().Pipe(12).Gap(3, 1.2f).Trampoline().Gap(8, 0.6f).Funnel(14)
            .Hammer(0.5f, 2).Pipe(12).Home()),
    ];

    [Parcels]
    public static IEnumerable<Parcel> All() =>
    [
        Parcel.Of(Home + "elements/game.prefab", Frame),
        .. Plans.Select((plan, i) => Parcel.Of($"{Home}levelcomponents/level{i + 1}.prefab", root => Build(root, i + 1))),
    ];

    /// <summary>What all levels share: ball, camera, and what lies over them.</summary>
    private static void Frame(Place root)
    {
        root.With<GameManager>();
        var rig = root.Group("Camera rig").At(0, 3.6f, -4.4f).Turned(0, 20);
        var eye = rig.Group("Camera").With<Camera>(camera => camera.FieldOfView = 55).With<SoundListener>();
        rig.With<FollowTarget>(follow => (follow.mCamera, follow.mCamDistance) = (eye.Object.Get<Camera>()!, 4.7f));

        // With a radius of 0.5 it starts 0.02 above the bottom of the first pipe, which begins at
        // the origin.
        var ball = root.Group("Ball").At(0, 0.52f, 3).With<SphereCollider>(round => (round.Radius, round.Surface) = (0.5f, new(0.5f, 0.25f)));
        ball.With<Body3D>(body =>
        {
            body.Mass = 2.4f;
            body.Drag = 0.3f;
            body.SpinDrag = 0.6f;
            body.FastestSpin = 3037;
            // Checked along its whole path and not just at its stops, as a fast ball could
            // otherwise pass through the thin track between two steps.
            body.Detection = Detection.Continuous;
            body.CanSleep = false;
        }).With<BallPhysics>();
        ball.Object.Layer = LayerDefine.LAYER_BALL;
        // What one sees is apart from what collides: the ball has the body, the penguin the looks
        // and the sound, and both start at the same place. The player below ties them together, so
        // it is made after them.
        var model = root.Group("Penguin").At(0, 0.52f, 3);
        // His toy stands on its feet, and he rolls round his middle.
        var figure = model.Put("toys/roly penguin").At(0, -0.5f, 0);
        model.Sound("roll ball loop").With<Hum>(hum => (hum.FullSpeed, hum.Loudest) = (9, 0.7f));
        model.With<BallModel>(made => made.mBallTrans = figure.Object.Transform.Find("figure")!);
        root.Group("Player").With<BallBehaviour>(player => (player.mPhysics, player.mModel) =
            (ball.Object.Get<BallPhysics>()!, model.Object.Get<BallModel>()!));

        // Five fish, 50 apart, for the five lives with which the page gives three stars.
        var fish = Enumerable.Range(0, 5).Select(i => root.Picture("portraits/goldfish", 236 + i * 50, 112, 48, 48).Object.Get<Image>()!).ToList();
        var toast = root.Room("Toast", 150, 250, 420, 70).With<CanvasGroup>();
        toast.Picture("skin/pill/dark", 0, 0, 420, 70);
        toast.Label("Hammers only push. Roll on!", 10, 14, 400, 42, 25).With<Text>(text => text.Color = Engine.Color.White);
        root.Group("UI").With<LevelView>(view => (view.lifes, view.toast) = (fish, toast.Object.Get<CanvasGroup>()!));
        root.Song("winter");
    }

    private static void Build(Place root, int number)
    {
        // Numbers count from 1, the list from 0.
        var plan = Plans[number - 1];
        // The pieces are laid under this group, so they come under the CombineMesh; thin ice and
        // props go to root instead.
        var track = root.Group("Track").With<CombineMesh>();
        var course = new Course(root, track);
        plan.Lay(course);
        // After the plan, since it goes through the points that the plan has left.
        course.Depth();
        Land(root, course.Way, number);
        root.Signs("Roll home", plan.Hint).With<GameSigns>(signs =>
        {
            signs.Level = $"{number} · {plan.Name}";
            // The hand that shows how to swipe appears in the first two levels only.
            if (number > 2) return;
            signs.Hand = root.Picture("skin/hint/point", 540, 900, 116, 96).With<GuideHand>(hand => hand.Way = new(0, 190)).Object;
        });
        // A copy of the middle line, by which the page's own player finds its way.
        root.With<Level>(level => level.Way = [.. course.Way]);
    }

    /// <summary>Round mountains on both sides, trees at their feet, and clouds below the track.</summary>
    private static void Land(Place root, List<Vector3> way, int number)
    {
        // Taken for each axis by itself, so these are corners of a box around the way and not
        // points on it. The way must have six points or more, as the direction at its end is
        // measured from the sixth last.
        var low = way.Aggregate(Vector3.Min);
        var high = way.Aggregate(Vector3.Max);
        // The ground lies 13 below the lowest point, so the small zones at 9 below the way are
        // reached before it.
        var valley = low.Y - 13;
        // Levels 1 to 4 take their light from the first scene, 5 to 8 from the second, 9 and 10
        // from the third.
        var air = root.Art<SceneObject>(number < 5 ? "grounds/peaks" : number < 9 ? "grounds/snow road" : "grounds/dusk").Get<SceneLight>()!.Surroundings;
        // The sky and sun are copied, the fog is set anew. It has the colour of the lower sky, so
        // far things fade into it.
        root.Group("Light").With<SceneLight>(light => light.Surroundings = new()
        {
            SkyTop = air.SkyTop, SkyLow = air.SkyLow, Shade = air.Shade, Bounce = air.Bounce, Sun = air.Sun, ToSun = air.ToSun, Fog = FogKind.Linear,
                FogColor = air.SkyLow, FogStart = 30, FogEnd = 130, ShadowDistance = 26,
        });
        // Reaches 200 past the way to the sides and ahead, beyond the 130 where the fog is full,
        // so no edge shows there.
        new Paving().Area(low.X - 200, low.Z - 100, high.X + 200, high.Z + 200, valley, Engine.Color.Rgb(0xDCE7FB)).On(root.Group("Valley"));
        Valley(root, way, valley, number);
        // The order of the throws matters: one more or less, even where a mountain finds no room,
        // changes what comes after it.
        var dice = new Random(number);
        var peaks = new Peaks(root);
        // Goes on for 60 points past the end, so mountains also stand beyond the home.
        for (var i = 0; i < way.Count + 60; i += 11)
        {
            var near = Math.Min(i, way.Count - 1);
            // Measured from three points back, without height. At the very start both points are
            // the same, and the tiny Z keeps the vector from being zero: it then points straight
            // ahead.
            var ahead = Vector3.Normalize((way[near] - way[Math.Max(near - 3, 0)]) with { Y = 0 } + new Vector3(0, 0, 1e-3f));
            // Past the end this continues in a straight line, a unit for each missing point.
            var middle = way[near] + ahead * (i - near);
            var right = new Vector3(ahead.Z, 0, -ahead.X);
            foreach (var side in new[] { -1, 1 })
            {
                var size = 7 + 7 * dice.NextSingle();
                var place = middle + right * (side * (size + 10 + 14 * dice.NextSingle()));
                // Compared with the whole way and not just the nearest point, because a bend may
                // lead back here. A foot of 10 must stay more than 15 away. The peak then rises
                // above the track by 0.3 to 1 times its size.
                if (way.TrueForAll(one => ((one - place) with { Y = 0 }).Length() > size + 5))
                    peaks.Put(place with { Y = valley }, size, way[near].Y - valley + size * (0.3f + 0.7f * dice.NextSingle()));
                // Between 6 and 10 aside and a little ahead. It is tested at the height of the
                // track but hung 4 to 5 lower.
                var cloud = middle + right * (side * (6 + 4 * dice.NextSingle())) + ahead * 5;
                if (way.TrueForAll(one => Vector3.Distance(one, cloud) > 5))
                    root.Put("toys/cloud").At(cloud.X, way[near].Y - 4 - dice.NextSingle(), cloud.Z).Turned(180).Sized(1.5f);
            }
        }

        // Behind both ends: many a penguin rolls the wrong way first.
        foreach (var (end, beyond) in new[] { (way[^1], Vector3.Normalize((way[^1] - way[^6]) with { Y = 0 })), (way[0], -Vector3.UnitZ) })
            foreach (var (aside, far, size) in new[] { (0f, 46f, 15f), (-20, 40, 10), (21, 42, 11) })
                peaks.Put((end + beyond * far + new Vector3(beyond.Z, 0, -beyond.X) * aside) with { Y = valley }, size, end.Y - valley + 1 + size);
    }

    /// <summary>What one sees of the world below as he falls: frozen lakes, snowy hills, woods.</summary>
    private static void Valley(Place root, List<Vector3> way, float height, int number)
    {
        // Dice of its own, so changes here leave the mountains as they are.
        var dice = new Random(100 + number);
        var ice = new Paving();
        // Made once for its mesh and hidden; the hills share it, scaled to between 3 and 7.
        var hill = root.Sculpt("Hill", made => made.Ball(1, 0.34f, 1).Cloth(0xF3F7FF).Even(), 0.8f).Hidden().Object.Get<MeshRenderer>()!.Mesh!;
        // Begins 35 behind the start, as one can look and roll that way too.
        for (var i = -35; i < way.Count; i += 7)
        {
            var below = i < 0 ? way[0] + new Vector3(0, 0, i) : way[i];
            var x = below.X + Aside(24);
            var z = below.Z + Aside(8);
            // Every third place is a lake: -21, 0, 21 and so on. The others get a hill with three
            // pines around it.
            if (i % 21 == 0)
            {
                Lake(x, z, 5 + 3 * dice.NextSingle());
                continue;
            }

            var size = 3 + 4 * dice.NextSingle();
            root.Shape(hill).At(x, height, z).Sized(size).With<MeshRenderer>(shown => shown.CastsShadow = false);
            for (var tree = 0; tree < 3; tree++)
                root.Put("toys/pine").At(x + Aside(size + 3), height, z + Aside(size + 3)).Sized(1.5f + dice.NextSingle());
        }

        // After the loop, when the lakes have all been added, so that they end up in one paving.
        ice.On(root.Group("Ice"));

        // Evenly spread from -most to most.
        float Aside(float most) => (2 * dice.NextSingle() - 1) * most;

        void Lake(float x, float z, float size)
        {
            // Three sheets, the smaller ones higher by 0.03 each, so that none flickers through
            // another: a shore, the ice and a lighter middle.
            foreach (var (grow, up, color) in new[] { (1.16f, 0.02f, 0xA9C4F2), (1, 0.05f, 0x7FD0F0), (0.6f, 0.08f, 0x97DDF6) })
                ice.Fan(height + up, Engine.Color.Rgb(color), [.. Enumerable.Range(0, 20).Select(corner =>
                {
                    // Twenty corners round the middle, stretched by 1.3 along X into an oval.
                    var (sin, cos) = MathF.SinCos(corner * MathF.Tau / 20);
                    return (x + sin * size * grow * 1.3f, z + cos * size * grow);
                })]);
        }
    }
}
