/*
 * Builds the one scene in which all levels of the penguin game are played, and the table by which
 * they differ. Sea puts together backdrops, water, ice, penguin, goal, sounds and signs, and at
 * last hands the pieces to LevelEnter, which therefore has to come after them. The track and the
 * cactuses are hidden patterns, passed on as a prefab and as an array of obstacles. Rows feeds
 * both the table for StaticPool and the names and hints in PenguinSigns, so its order is the order
 * of the levels.
 */
using PenguinTrail;

namespace Content.PenguinGame;

/// <summary>One sea for all levels: a table says how long it is, and where cactuses hang.</summary>
public static class PenguinLevels
{
    /// <summary>
    /// The scene attributes below are built from this folder, so it has to stay a constant.
    /// </summary>
    private const string Folder = "divivezeri/penguintrail/prefab/levelcomponents/";

    /// <summary>The camera sees so much up and down; backdrops are made for less.</summary>
    private const float HalfHeight = 13, Scale = HalfHeight / 7.5f, Eye = 8.1f;

    /// <summary>
    /// Radius also sets the height of the starting ice: the penguin's middle is at 10, so the ice
    /// ends at 10 - 1.8 = 8.2 and he begins just resting on it.
    /// </summary>
    private const float Radius = 1.8f, TrackWidth = 0.45f;

    /// <summary>Length, and for each band of heights how many cactuses there are.</summary>
    internal static readonly (string Name, int Length, string Bands, string Counts, string Hint)[] Rows =
    [
        ("First roll", 80, "14,15", "1", "Draw, and don't let go"), ("Cactus ceiling", 100, "12,18", "3", "Roll below the cactuses"),
        ("Lower ceiling", 120, "9,17", "4", "They hang lower here"),
        ("Cactus garden", 130, "6,12", "4", "Roll above them"), ("Ups and downs", 140, "6,18", "5", "Up or down? Look ahead"),
        ("The corridor", 150, "1,6#11,18", "3#4", "Stay between the rows"),
        ("Under the balloons", 160, "7,18", "7", "Low tracks are safe"), ("Over the balloons", 170, "6,14", "6", "High tracks are safe"),
        ("Night shift", 190, "3,15", "8", "Draw short, draw often"),
        ("The long way home", 240, "2,16", "12", "Home is far tonight"),
    ];

    /// <summary>
    /// Four heading lines come before the data, and each line begins with two empty cells. The
    /// bands are quoted because they contain commas, and # parts one zone from the next. Level 6
    /// becomes: ,,6,150,30#125,"1,6#11,18",3#4. The cactuses' zone thus runs from 30 to 25 before
    /// the end, and each band needs its own count.
    /// </summary>
    private static TextAsset Table => new(string.Join('\n',
    [
        ",,id,distance,x_axis_zone_array,y_axis_zone_array,obstacle_num_array", ",,number,metres,from and to,bands of heights,in each band",
        ",,int,int,string,string,string", ",,,,,,",
        .. Rows.Select((row, i) => $",,{i + 1},{row.Length},30#{row.Length - 25},\"{row.Bands}\",{row.Counts}"), "",
    ]));

    [Scene(Folder + "balldie.prefab")]
    public static void BallDies(Place effect) => effect.Put("effects/stars").Sized(2);

    [Scene(Folder + "lv1.prefab")]
    public static void Sea(Place game)
    {
        game.With<StaticPool>(pool => pool.mLevelObj = Table);
        var camera = game.FlatCamera(HalfHeight);
        // ToArray builds the four backdrops once, here. A lazy sequence would build them again
        // each time someone went through it.
        var places = new[] { "peaks", "snow road", "harbour", "night garden" }.Select(mood => Backdrop(game, mood)).ToArray();
        AddWater(game);
        Ice(game, -5, 10 - Radius, 14.4f);
        var penguin = Penguin(game);
        var goal = Goal(game);
        game.Group("Death").With<ParticleManager>();
        var orca = game.Group("Orca").At(9, -2.6f, -3);
        orca.Put("toys/fine orca").Turned(212, -24).Sized(2).Feels(Mood.Grin);
        orca.With<Orca>();
        game.Group("Sounds").With<SoundManager>(sounds =>
        {
            sounds.mDeathClip = game.SoundOf("penguin");
            sounds.mBattleWinClip = game.SoundOf("crowd cheer");
            sounds.mBattleOverClip = game.SoundOf("sad");
            sounds.mOneShotSource = game.Group("Effects").Part<SoundSource>();
            sounds.mBGM = game.Art<Sound>("songs/winter");
            // Loops, but does not begin by itself when enabled; the song has to be started.
            sounds.mBGMSource = game.Group("Music").Part<SoundSource>(music => (music.Loops, music.PlaysWhenEnabled) = (true, false));
        });
        // The edge is rounded by half the width of the ink, so the penguin rolls on the rim of the
        // line that one sees and not on its middle.
        var track = game.InkLine(TrackWidth).Hidden().With<EdgeCollider2D>(edge => (edge.Radius, edge.Surface) = (TrackWidth / 2, new(0.9f)));
        track.Object.Tag = LinePainter.Road;
        track.With<LinePainter>();
        PenguinSigns.Add(game);
        // Waits far below the sea, where its trail and shine do not show.
        var finger = game.Group("Finger").At(0, -30, -4)
            .With<TrailRenderer>(trail =>
            {
                trail.Seconds = 0.25f;
                trail.Order = 30;
                trail.Look.StartColor = Color.White.Fade(0.7f);
                trail.Look.StartWidth = 0.5f;
            });
        finger.Put("effects/shine").Sized(0.3f);
        finger.With<FingerTrail>();
        game.With<LevelEnter>(level =>
        {
            level.mFinishTrans = goal.Object.Transform;
            level.mBall = penguin;
            level.places = places;
            level.mCameraFollow = camera.Part<CameraFollow>(follow => follow.mTargetTrans = penguin.Transform);
            level.mLineMgr = game.Group("Lines").Part<LineManager>(lines => lines.LinePrefab = track.Object);
            // Three sizes of the same cactus. Their colliders and the Size given to Obstacle are
            // worked out from the size, so a new one needs only a number here.
            level.mObstacleArr = [Cactus(game, 1.9f), Cactus(game, 2.2f), Cactus(game, 1)];
            level.mSpotArr = [game.SpriteOf("skin/effect/splash"), game.SpriteOf("skin/effect/hit"), game.SpriteOf("skin/effect/ring")];
        });
    }

    private static SceneObject Backdrop(Place game, string mood)
    {
        var place = game.Group(mood).Hidden();
        // Two moods borrow the light of the peaks; the other two are lit under their own name.
        place.Light(mood is "night garden" or "snow road" ? "peaks" : mood);
        var layers = place.Backdrop(mood).Sized(Scale).At(0, Eye - 1.7f * Scale, 0);
        // Speeds near -1 go almost with the camera and look far away. When it moves 10 to the
        // right, the clouds move 9.5 and fall back by 0.5, while the ground moves 4.5 and falls
        // back by 5.5.
        foreach (var (name, speed) in new[] { ("clouds", -0.95f), ("far-hills", -0.85f), ("hills", -0.7f), ("ground", -0.45f) })
        {
            var strip = layers.Object.Transform.Find(name)!;
            strip.Object.Add<ParallaxLayer>().mScrollSpeed = speed;
            // Each strip gets a parent of its own, because ParallaxParentLayer measures the
            // sprites below it and that width is the step by which the strip repeats. Under one
            // common parent the widest would set the step for all. False keeps the local place and
            // size.
            strip.SetParent(layers.Group("Layer").With<ParallaxParentLayer>().Object.Transform, false);
        }

        // The sky goes along.
        layers.Object.Transform.Find("sky")!.Object.Add<WithCamera>();
        return place.Object;
    }

    private static void AddWater(Place game)
    {
        var waves = game.Group("Waves").At(0, -3.3f, 0).With<ParallaxParentLayer>();
        // Speed 0 keeps the waves still in the world; they are only repeated as the camera passes.
        waves.Flat("skin/snow/water", -8).Sized(Scale).With<ParallaxLayer>(layer => layer.mScrollSpeed = 0);
        game.With<BgManager>(back =>
        {
            back.mBGTrans1 = Strip(-101, Eye, 60, Color.Rgb(0x9CCBF5));
            back.mBGTrans2 = Strip(-60, 1.2f, 3, Color.White.Fade(0.35f));
            back.mFloorTrans = Strip(-7, -10.6f, 10, Color.Rgb(0x5B8FD0));
        });

        // Returns the inner transform, whose X scale and X position BgManager sets on each late
        // update. Height, Y and order stay as given here.
        Transform Strip(int order, float y, float height, Color color)
        {
            // As wide as a dot of the screen, so that it can be stretched as far as one likes.
            var strip = game.Group("Strip").At(0, y, 0);
            // The inner scale then counts in steps of 1/2048, the same 2048 by which BgManager
            // multiplies. For a width of 50 it sets 102400, and 102400 / 2048 is 50 again. Change
            // both numbers together.
            strip.Object.Transform.LocalScale = new(1 / 2048f / 0.08f, 1, 1);
            var plain = strip.Flat("skin/land/plain", order).With<SpriteRenderer>(band => band.Color = color);
            plain.Object.Transform.LocalScale = new(1, height / 0.08f, 1);
            return plain.Object.Transform;
        }
    }

    /// <summary>
    /// Top is the height on which things stand; the block reaches from there down to -8.
    /// </summary>
    private static void Ice(Place game, float x, float top, float width)
    {
        // The picture is raised by 0.06 and the box lowered by as much, so the box ends exactly at
        // top. For top 8.2 the middle is 0.16, the box's middle 0.1, and 0.1 + 16.2 / 2 gives 8.2.
        var ice = game.Flat("skin/ice/land", -12, width, top + 8).At(x, top - (top + 8) / 2 + 0.06f, 0);
        ice.Box2D(new(width - 0.1f, top + 8), new(0, -0.06f, 0));
    }

    private static Ball Penguin(Place game)
    {
        var penguin = game.Group("Penguin").At(0, 10, 0).With<CircleCollider2D>(disc => (disc.Radius, disc.Surface) = (Radius, new(0.9f, 0.1f)));
        penguin.With<Body2D>(body =>
        {
            body.Mass = 20;
            body.CanSleep = false;
            body.SpinDrag = 0;
        });
        var trail = penguin.Part<TrailRenderer>(trail =>
        {
            trail.Seconds = 0.7f;
            trail.Order = -5;
            trail.Look.StartColor = Color.White;
            trail.Look.StartWidth = 1.3f;
            trail.Look.EndColor = Color.White.Fade(0);
        });
        // Both figures hang on the same body and only the rolling one is shown at first. Ball gets
        // both.
        var rolling = Figure("rolling penguin", 2 * Radius, 145);
        var flying = Figure("flying penguin", 2.6f * Radius, 148, lean: 40).Hidden();
        // The wings are turned outwards in opposite directions, and found by the end and the
        // beginning of their names; parts named otherwise stay as they are.
        foreach (var wing in flying.Object.GetAllBelow<Transform>(true).Where(part => part.Object.Name.EndsWith("wing")))
            wing.LocalEuler += new Vector3(0, 0, wing.Object.Name.StartsWith("left") ? -85 : 85);
        flying.Feels(Mood.Grin);
        var hum = penguin.Part<SoundSource>(hum =>
        {
            hum.Sound = game.SoundOf("snow roll loop");
            hum.Loops = true;
            hum.PlaysWhenEnabled = false;
        });
        return penguin.Part<Ball>(ball =>
        {
            ball.trail = trail;
            ball.rolling = rolling.Object;
            ball.flying = flying.Object;
            ball.hum = hum;
            ball.mMaxSpeed = 380;
        });

        // Its middle is that of the ball.
        Place Figure(string toy, float height, float turn, float lean = 0)
        {
            var hold = penguin.Group(toy);
            var figure = hold.Group("Pose").At(0, 0, -2).Turned(turn, lean).Put($"toys/{toy}");
            // Measured before scaling, so size is the wanted height divided by the toy's own. A
            // toy from 0 to 2 that shall be 3.6 high gets size 1.8 and is moved down by 1.8, so it
            // reaches from -1.8 to 1.8 around the ball's middle.
            var (low, high) = figure.Extent();
            var size = height / (high.Y - low.Y);
            figure.Sized(size).At(0, -(low.Y + high.Y) / 2 * size, 0);
            return hold;
        }
    }

    /// <summary>
    /// Makes a hidden pattern whose origin lies a little above the toy's middle. The collider of
    /// the spines sits on the cactus itself and the wide trigger on a child, because PenguinPage
    /// asks the Obstacle for its collider and must get the spines.
    /// </summary>
    private static SceneObject Cactus(Place game, float size)
    {
        var cactus = game.Group("Cactus").Hidden();
        var toy = cactus.Put("toys/balloon cactus").Turned(200).Sized(size);
        // The extent is taken in the toy's own measure, so it is multiplied by size here although
        // the toy is already sized.
        var (low, high) = toy.Extent();
        var height = (high.Y - low.Y) * size;
        var width = (high.X - low.X) * size;
        toy.At(0, -(low.Y + high.Y) / 2 * size - 0.25f, 0);
        // Only the cactus hurts, not his balloons.
        var spines = -height * 0.26f;
        // For a height of 4 the middle is at -1.04 and the shape 1.84 high, so it covers -1.96 to
        // -0.12: the lower half of the toy.
        cactus.With<CapsuleCollider2D>(shape => (shape.Size, shape.Offset) = (new(width * 0.62f, height * 0.46f), new(0, spines, 0)));
        // Cactuses keep away from each other, so that there is always a way.
        cactus.Group("Room").With<CircleCollider2D>(room => (room.Radius, room.IsTrigger) = (4.5f, true));
        var spot = cactus.Flat("skin/effect/splash", 8).Hidden();
        var sign = cactus.Group("Warning").Hidden();
        sign.Flat("skin/stage/alert", 40).At(-0.9f, 0, -8).Sized(2.4f);
        cactus.With<Obstacle>(made =>
        {
            made.mSpriteRenderer = spot.Part<SpriteRenderer>();
            made.mWarnGO = sign.Object;
            made.toy = toy.Object.Transform;
            made.Size = new(width, height);
            made.Spines = spines;
        });
        return cactus.Object;
    }

    /// <summary>His family waits at the flag, with a heap of snow to land in.</summary>
    private static Place Goal(Place game)
    {
        var goal = game.Group("Goal").At(80, 0, 0);
        // Local to the goal, this ice reaches from -2 to 16 at height 1.2. Flag, snow and family
        // stand on that same 1.2, so they have to be moved together with it.
        Ice(goal, 7, 1.2f, 18);
        goal.Put("toys/flag").At(0, 1.2f, 1).Turned(170).Sized(3);
        goal.Put("toys/snow heap").At(4.5f, 1.2f, 0).Turned(180).Sized(2);
        foreach (var (x, size, turn) in new[] { (1.7f, 2.2f, 205f), (7.3f, 1.6f, 190f), (9.2f, 2.4f, 212f) })
            goal.Put("toys/snow penguin").At(x, 1.2f, -1).Turned(turn).Sized(size).Plays("cheer").Feels(Mood.Grin);
        return goal;
    }
}
