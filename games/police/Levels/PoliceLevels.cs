/*
 * Turns a StreetMap into a playable scene. Build first lays the town on the ground as meshes and
 * toys, then sets a flat camera over it and a canvas before that camera, on which the touchable
 * points and the figures stand. Both layers start from StreetMap.At: the canvas uses its screen
 * units as they are, while OnGround converts them so that they fall on the same spot when seen
 * from Above. At the end the managers are given the points, figures, bar and panel made before.
 * The static figureSize is shared, so Build must set it before it adds a figure.
 */
using DuZhuTa;

namespace Content.PoliceGame;

/// <summary>The levels of the police trap: towns in which a thief looks for the way out.</summary>
public static partial class PoliceLevels
{
    /// <summary>
    /// The scene attributes append the bare file name to this, so it has to end with a slash.
    /// </summary>
    private const string Folder = "divivezeri/duzhuta/prefab/levelcomponents/";

    /// <summary>Degrees from which the town is seen.</summary>
    private const float Above = 58;

    /// <summary>The same for those who play: lower, so that one sees their faces.</summary>
    private const float FigureAbove = 32;

    /// <summary>Screen units a unit of the world.</summary>
    private const float Scale = 64;

    /// <summary>
    /// How far the camera stands back from the middle of the town. As the camera is flat, this does
    /// not change how large things look, but the plane of the board at BoardDistance must stay
    /// between the two.
    /// </summary>
    private const float Distance = 40;

    /// <summary>
    /// Written by Build for the town being built and read by AddThing and AddEnd. Three columns,
    /// 242 units apart, give 1.21, which is cut to 1.14; four columns give 0.83, which is raised to
    /// 0.86.
    /// </summary>
    private static float figureSize;

    // Nearer than the highest roof.
    private const float BoardDistance = 20;

    /// <summary>It is evening: gardens are dark, streets and windows are lit. Nothing is lighter than its lamps.</summary>
    /// <param name="Plots">The gardens of the houses.</param>
    private sealed record Quarter(Color Lawn, Color Near, Color Plots, Color Kerb, string[] Houses, string[] Plants, string[] Corners);

    /// <summary>
    /// The keys are the moods that levels name, and an unknown one throws in BuildTown. Houses may
    /// have any length above zero, since they are counted round by their own length, but Plants are
    /// counted round by six and Corners are read at 0, 1 and 2. The first house goes to the first
    /// block of a town.
    /// </summary>
    private static readonly Dictionary<string, Quarter> Quarters = new()
    {
        ["day"] = new(Color.Rgb(0x2F8C7C), Color.Rgb(0x1F6B70), Color.Rgb(0x4DB08A), Color.Rgb(0xFFE9B4),
            ["police station", "house", "bungalow", "townhouse", "villa", "shop", "farmhouse", "school"],
            ["apple tree", "bush", "birch", "blossom tree", "pine", "berry bush"], ["street lamp", "bench", "mailbox"]),
        ["desert"] = new(Color.Rgb(0xDB9C74), Color.Rgb(0xC68478), Color.Rgb(0xE8B07C), Color.Rgb(0xFFE3A8),
            ["police station", "shop", "circus tent", "villa", "townhouse", "fountain", "bungalow", "house"],
            ["palm", "cactus", "boulder", "cactus", "palm", "cactus"], ["street lamp", "crate", "barrel"]),
        ["snow"] = new(Color.Rgb(0x7D9CE2), Color.Rgb(0x5F7FCC), Color.Rgb(0xB4C9F2), Color.Rgb(0xE8F0FF),
            ["police station", "igloo", "farmhouse", "villa", "house", "shop", "townhouse", "bungalow"],
            ["pine", "snow heap", "pine", "pine", "pine", "pine"], ["street lamp", "bench", "sledge"]),
    };

    /// <param name="moves">Enough to catch him; some more still earn three stars.</param>
    private static void Build(Place scene, string mood, string hint, int moves, StreetMap map, (int X, int Y, int ToX, int ToY)? hand = null)
    {
        // People are as large as their street allows.
        figureSize = Math.Clamp(map.Step.X / 200, 0.86f, 1.14f);
        BuildTown(scene, mood, map);
        // Turning the offset by the same rotation as the camera keeps the origin in the middle of
        // the picture. Half the height is 640 / 64 = 10 units of the world, so the screen is 1280
        // units high.
        var view = Rotation.FromEuler(Above, 0, 0);
        var camera = scene.Group("Camera").With<SoundListener>().With<Camera>(camera => (camera.IsFlat, camera.HalfHeight) = (true, 640 / Scale));
        camera.Object.Transform.SetPose(Vector3.Transform(new(0, 0, -Distance), view), view);
        var eye = camera.Object.Get<Camera>()!;

        var board = scene.Group("Board").With<CanvasScaler>().With<CanvasRaycaster>()
            .With<Canvas>(canvas =>
            {
                canvas.Space = CanvasSpace.Camera;
                canvas.Camera = eye;
                canvas.PlaneDistance = BoardDistance;
            });
        // Points come before figures, because each figure below is given the point of its place.
        var points = AddPoints(board, map);

        var officers = new List<PlayerController>();
        AIController? thief = null, grandmother = null, box = null;
        SceneObject? hidden = null;
        // Places come row by row from the upper left. Plain places and exits need nothing more
        // here, as AddPoints has dealt with them. There is one variable each for thief,
        // grandmother and box, so a town should have no more than one of each.
        foreach (var (x, y, sign) in map.Places)
        {
            var place = map.At(x, y);
            var point = points[(x, y)];
            switch (sign)
            {
                case 'P':
                    officers.Add(AddOfficer(board, place, point, $"Officer {officers.Count + 1}"));
                    break;
                case 'T':
                    thief = AddFigure(board, "thief", place, point).Object.Get<AIController>();
                    break;
                case 'G':
                    // Moved 30 units to the left, which leaves room for another figure at the same
                    // place.
                    grandmother = AddFigure(board, "grandmother", place, point, aside: -30).Object.Get<AIController>();
                    break;
                case 'B':
                    // The crate is given a point and an AIController like a figure, but no
                    // Animator. The bag lies hidden at the same place and goes to GameManager as
                    // hideTheif.
                    box = AddThing(board, "crate", place, turn: 205).With<AIController>(thing => thing.NowPoint = point).Object.Get<AIController>();
                    hidden = AddThing(board, "mystery bag", place).Hidden().Object;
                    break;
            }
        }

        var cage = AddCage(board);
        var coin = Spot(board, "Coin", default, 56, 56, "portraits/coin").Hidden().Object;
        var pursuit = camera.Part<Pursuit>(pursuit => pursuit.Coin = coin);
        var signs = scene.Signs("", hint).Object.Get<GameSigns>()!;
        // The pattern does not match null, so towns without a hand skip this.
        if (hand is var (fromX, fromY, toX, toY)) signs.Hand = AddHand(board, map.At(fromX, fromY), map.At(toX, toY));
        scene.Song("sneaking");
        // He may be caught a move or three later than need be; two rounds more, and the bar is empty: then he is gone.
        var (good, fair, most) = (moves + 1.5f, moves + 3.5f, 2 * moves + 4f);
        var bar = scene.Group("Bar").With<GoalBar>(bar =>
        {
            bar.Icon = "boot";
            // Marks are shares of the bar, counted from its empty end. With 3 moves, good is 4.5,
            // fair 6.5 and most 10, so three stars end at 0.55 and two at 0.35. The halves put
            // each mark between two whole numbers of moves.
            bar.ThreeStars = 1 - good / most;
            bar.TwoStars = 1 - fair / most;
        });
        // The first use of the thief, so a town without a T fails here.
        var fail = AddEnd(scene.Of(thief!.Object), "portraits/money bag");

        // Built after the cage and the money bag, whose pictures it takes for success and failure.
        var panel = board.Group("Panel").With<GamePanel>(panel =>
        {
            panel.signs = signs;
            panel.imgSuccess = cage.Siren;
            panel.imgFail = fail;
        });
        scene.With<LevelEnter>(level => level.GamePanel = panel.Object.Get<GamePanel>()!);
        scene.With<PoliceManager>(police => police.polices = officers);
        // The exits are the same objects as in the full list, picked by the type that AddPoints
        // gave them.
        scene.With<PointManager>(all => (all.allPoint, all.endPoint) =
            ([.. points.Values], [.. points.Values.Where(point => point.pointType == E_PointType.Exit)]));
        scene.With<MusicManager>(music => music.clips = [.. new[] { "land", "pop 3", "whistle", "laugh" }.Select(scene.SoundOf)]);
        // Grandmother, box and hidden bag stay null in towns without their sign.
        scene.With<GameManager>(game =>
        {
            game.theif = thief!;
            game.grandma = grandmother;
            game.box = box;
            game.hideTheif = hidden;
            game.UICamera = eye;
            // The padlock exists only with a box, and hangs lower than the default height, as a
            // crate is not as tall as a person.
            if (box != null) game.boxLock = AddEnd(scene.Of(box.Object), "portraits/padlock", 60).Object;
            game.cage = cage;
            game.bar = bar.Object.Get<GoalBar>();
            game.mostMoves = most;
            game.pursuit = pursuit;
        });
    }

    /// <summary>
    /// Works in two passes: the first makes a point for each place, the second joins them. The
    /// neighbours of a point may come later in the map, so the lists can only be filled once the
    /// dictionary is complete.
    /// </summary>
    private static Dictionary<(int X, int Y), MovePoint> AddPoints(Place board, StreetMap map)
    {
        var points = new Dictionary<(int X, int Y), MovePoint>();
        foreach (var (x, y, sign) in map.Places)
        {
            // Columns become letters and rows count from one, so (0, 0) is "Point A1" and (2, 3)
            // is "Point C4".
            var spot = Spot(board, $"Point {(char)('A' + x)}{y + 1}", map.At(x, y), 130, 120).With<TouchArea>();
            var light = Spot(spot, "Light", default, 112, 112);
            // Squeezed to sin 58°, about 0.85 of its height, so that the round light seems to lie
            // on the ground. Glow and ring are its children and take the squeeze with them.
            light.Object.Transform.LocalScale = new(1, Flat, 1);
            Spot(light, "Glow", default, 150, 150, "skin/effect/glow", Color.Rgb(0xFFE97A));
            Spot(light, "Ring", default, 118, 118, "skin/effect/ring", Color.Rgb(0xFFB01F));
            light.Hidden();
            if (sign == 'E') AddArrow(board, map, x, y);
            // The listeners are added first, because the point takes them from the same object.
            spot.With<PointerListeners>().With<MovePoint>(point =>
            {
                point._eventTrigger = spot.Object.Get<PointerListeners>()!;
                point.pointType = sign == 'E' ? E_PointType.Exit : E_PointType.Normal;
            });
            points[(x, y)] = spot.Object.Get<MovePoint>()!;
        }

        // Streets can be read from both ends, so joined points list each other. A street towards a
        // blank has no entry in the dictionary and throws here.
        foreach (var ((x, y), point) in points) point.connectPointList = [.. map.From(x, y).Select(next => points[next])];
        return points;
    }

    /// <summary>Shows the way out of town.</summary>
    private static void AddArrow(Place board, StreetMap map, int x, int y)
    {
        // The arrow stands 76 units beyond the middle of the exit. Its angle is counted from
        // upwards: an exit at the top gives 0, one on the right -90, one on the left 90.
        var way = map.WayOut(x, y);
        var arrow = Spot(board, "Arrow", map.At(x, y) + way * 76, 62, 62, "skin/hint/arrow");
        arrow.Turned(0, 0, MathF.Atan2(-way.X, way.Y) * 180 / MathF.PI);
    }

    private static PlayerController AddOfficer(Place board, Vector2 place, MovePoint point, string name)
    {
        // The new name goes on the outer object only. The Animator sits deeper, on the toy itself,
        // and is therefore looked up below.
        var figure = AddWalker(board, "police officer", place).Named(name).With<PointerListeners>();
        return figure.Part<PlayerController>(officer =>
        {
            officer.NowPoint = point;
            officer.eventTrigger = figure.Object.Get<PointerListeners>()!;
            officer._animator = figure.Object.GetBelow<Animator>(true);
        });
    }

    private static Place AddFigure(Place board, string toy, Vector2 place, MovePoint point, float aside = 0) =>
        AddWalker(board, toy, place, aside).With<AIController>(figure => (figure.NowPoint, figure._animator) = (point, figure.GetBelow<Animator>(true)));

    /// <summary>
    /// Adds the moving parts that officers, thief and grandmother share. The caller adds the
    /// controller that steers them.
    /// </summary>
    private static Place AddWalker(Place board, string toy, Vector2 place, float aside = 0)
    {
        var thing = AddThing(board, toy, place, aside, isClose: true);
        // The model must contain an object named exactly like the toy. The outer object does not
        // match, as its name starts with a capital.
        var figure = thing.Object.Transform.FindDeep(toy)!.Object.Add<Animator>();
        // Idle, run and wave follow isMoving and isChoose, and moving wins over waving because
        // wave leads straight to run. Cheer and sad have no transitions of their own and are
        // entered from anywhere, so a figure does not go back to idle when the round is over.
        figure.Controller = new()
        {
            Name = toy,
            Parameters = [.. new[] { "isChoose", "isMoving", "hasWon", "isCaught" }.Select(name => new AnimatorParameter(name, ParameterKind.Bool))],
            States =
            [
                new("idle", board.MotionOf("idle"), new("run", new Condition("isMoving")), new("wave", new Condition("isChoose"))),
                new("run", board.MotionOf("run"), new AnimatorTransition("idle", new Condition("isMoving", Test.IsFalse))),
                new("wave", board.MotionOf("wave"), new("run", new Condition("isMoving")), new("idle", new Condition("isChoose", Test.IsFalse))),
                new("cheer", board.MotionOf("cheer")),
                new("sad", board.MotionOf("scared")),
            ],
            FromAnywhere = [new("cheer", new Condition("hasWon")), new("sad", new Condition("isCaught"))],
        };
        // The stride gets the angle of the town, not the lower one at which the figure itself is
        // shown.
        return thing.With<Stride>(stride => (stride.Figure, stride.Above) = (figure, Above));
    }

    /// <summary>A toy that stands on the canvas as others stand on the ground behind it.</summary>
    /// <param name="aside">How far from the middle of its place it stands, so that there is room for another one.</param>
    private static Place AddThing(Place board, string toy, Vector2 place, float aside = 0, float turn = 180, bool isClose = false)
    {
        var thing = Spot(board, char.ToUpperInvariant(toy[0]) + toy[1..], place, 104, 130);
        Spot(thing, "Shadow", new(aside, -4), 112, 70, "skin/effect/shadow");
        Spot(thing, "Touch", new(0, 40), 110, 150).With<TouchArea>();
        // Toys are modelled in units of the world, so they are enlarged by Scale to fit the
        // canvas: 64 * 1.14 is about 73. The stand is tipped by FigureAbove, and brought 2 units
        // of the world nearer to the camera than the board.
        var stand = thing.Group("Stand").At(aside, -14, -2 * Scale).Turned(0, -FigureAbove).Sized(Scale * figureSize);
        var made = stand.Put(isClose ? $"close/{toy}" : $"toys/{toy}").Turned(turn);
        // The shadow picture added above takes the place of a cast one.
        foreach (var part in made.Object.GetAllBelow<MeshRenderer>(true)) part.CastsShadow = false;
        return thing;
    }

    /// <summary>Waits above the town.</summary>
    private static Cage AddCage(Place board)
    {
        // The siren is hidden on its own as well as with the cage, so showing the cage does not
        // yet show the siren. It is moved under the cage to go where the cage goes, and put before
        // the shadow and the stand among its children.
        var siren = Spot(board, "Siren", default, 460, 400, "skin/effect/glow").Hidden().Object;
        var cage = AddThing(board, "bird cage", default, turn: 180);
        siren.Transform.SetParent(cage.Object.Transform, false);
        siren.Transform.SetAsFirst();
        return cage.With<Cage>(bars => (bars.Bars, bars.Siren) = (cage.Object.Transform.Find("Stand")!, siren.Get<Image>()!)).Hidden().Object.Get<Cage>()!;
    }

    /// <summary>Over the head of somebody.</summary>
    private static Image AddEnd(Place figure, string picture, float height = 128)
    {
        // The name is what follows the slash, here "money bag" or "padlock". The height grows with
        // the figure: 128 becomes about 146 at 1.14 and 110 at 0.86.
        var end = Spot(figure, picture[(picture.IndexOf('/') + 1)..], new(0, height * figureSize), 110, 110, picture);
        // Five units of the world nearer than the board, and so in front of the toys, whose stands
        // are only two nearer.
        end.Object.Transform.LocalPosition += new Vector3(0, 0, -5 * Scale);
        return end.Hidden().Object.Get<Image>()!;
    }

    private static SceneObject AddHand(Place board, Vector2 from, Vector2 to)
    {
        // The picture starts a little to the right of and below the place. Way is a difference, so
        // this shift stays the same along the whole path.
        var hand = Spot(board, "Hand", from + new Vector2(50, -30), 116, 96, "skin/hint/point").With<GuideHand>(guide => guide.Way = to - from);
        hand.Object.Transform.LocalPosition += new Vector3(0, 0, -5 * Scale);
        return hand.Object;
    }

    /// <summary>How much lower a circle on the ground looks than it is wide.</summary>
    private static float Flat => MathF.Sin(Above * MathF.PI / 180);

    /// <summary>Something on a canvas, counted from the middle of what it lies on.</summary>
    private static Place Spot(Place parent, string name, Vector2 at, float width, float height, string? picture = null, Color? color = null)
    {
        // Without a picture this is an empty group. A tint is set on the Image, so callers give
        // one only together with a picture.
        var spot = picture == null ? parent.Group(name) : parent.Picture(picture, 0, 0, width, height).Named(name);
        return spot.With<Rectangle>(area => area.Pin(0.5f, 0.5f).Put(at.X, at.Y, width, height))
            .With<Rectangle>(_ =>
            {
                if (color is { } tint) spot.Object.Get<Image>()!.Color = tint;
            });
    }

    private static void BuildTown(Place scene, string mood, StreetMap map)
    {
        var quarter = Quarters[mood];
        scene.Ground(mood).With<SceneLight>(light => (light.Surroundings.Fog, light.Surroundings.ToSun) = (FogKind.None, new(-0.75f, 1, -0.3f)));
        var streets = new Streets(quarter.Kerb);
        streets.AddLawn(quarter.Lawn, quarter.Near);
        // What remains of a block beside its streets. With a step of 242 it is 3.78 - 1.75 = 2.03
        // wide; the 1.75 covers the kerb width of 1.42, the rims of the plot and a thin line of
        // lawn. The depth is divided by Flat, as OnGround does.
        var plot = new Vector3(map.Step.X / Scale - 1.75f, 0, map.Step.Y / Scale / Flat - 1.75f);
        foreach (var (x, y) in Blocks(map)) streets.AddPlot(OnGround(map.At(x, y)), plot, quarter.Plots);
        foreach (var (x, y, sign) in map.Places)
        {
            var here = OnGround(map.At(x, y));
            // From gives each street at both its ends. Comparing row first and column second keeps
            // the one that leads onward in reading order: (0, 0) to (1, 0) is drawn, the way back
            // is not.
            foreach (var (toX, toY) in map.From(x, y))
                if ((toY, toX).CompareTo((y, x)) > 0) streets.AddStreet(here, OnGround(map.At(toX, toY)));
            // An exit gets one more road without dashes, which runs 14 units out of town.
            if (sign != 'E') continue;
            var away = map.WayOut(x, y);
            streets.AddStreet(here, here + new Vector3(away.X, 0, away.Y) * 14, isMarked: false);
        }

        // The order of these calls does not decide what covers what, as each part has its own
        // height in the mesh. The mesh is handed over only when all parts are in it.
        foreach (var (x, y, sign) in map.Places) streets.AddPlace(OnGround(map.At(x, y)), sign == 'E');
        scene.Shape(streets.Mesh).With<MeshRenderer>(shown => shown.CastsShadow = false);

        var houses = 0;
        // Starts at a number that depends on the town, so that towns do not all begin with the
        // same plant. The first level has 4 rows and 12 places and starts at 16.
        var plants = map.Rows + map.Places.Count();
        foreach (var (x, y) in Blocks(map))
        {
            var middle = OnGround(map.At(x, y));
            // The index uses the count before it is raised, the turn the count after. The first
            // houses therefore stand at 180, 190, 175, 185 and 170 degrees, the same each time the
            // level is built.
            Stand($"toys/{quarter.Houses[houses++ % quarter.Houses.Length]}", middle + new Vector3(0, 0, -0.12f), 180 + (houses * 7 % 5 - 2) * 5,
                MathF.Min(0.86f, map.Step.X / 270));
            var corner = middle + new Vector3(plot.X / 2 - 0.2f, 0, -plot.Z / 2 + 0.25f);
            Stand($"toys/{quarter.Corners[0]}", corner, 150, 0.62f);
            Glow(corner + new Vector3(-0.2f, 0, -0.3f), 3.4f);
            // The count is already raised, so the first block gets the last of the three corner
            // things, the next one the second, and so on by turns.
            Stand($"toys/{quarter.Corners[1 + houses % 2]}", middle + new Vector3(0.3f - plot.X / 2, 0, -plot.Z / 2 + 0.25f), 200, 0.62f);
        }

        // Something small beside the streets that run across.
        foreach (var (x, y, _) in map.Places)
            foreach (var (toX, toY) in map.From(x, y))
            {
                // Leaves only slanting streets, each taken from its upper end.
                if (toX == x || toY != y + 1) continue;
                // Points to the two corners that the street leaves free: upper right and lower
                // left when it runs down to the right, the other two when it runs down to the
                // left.
                var aside = new Vector3(plot.X * 0.27f, 0, plot.Z * 0.27f * (toX > x ? 1 : -1));
                var middle = OnGround(map.At((x + toX) / 2f, y + 0.5f));
                Stand($"toys/{quarter.Plants[plants++ % 6]}", middle + aside, plants * 50, 0.6f);
                Stand($"toys/{quarter.Plants[plants++ % 6]}", middle - aside, plants * 50, 0.6f);
            }

        // A wood all round, up to the edge of the screen.
        for (var y = -4f; y < map.Rows + 1.5f; y += 0.5f)
            for (var x = -1f; x < map.Columns + 0.5f; x += 0.5f)
            {
                // Half steps fall on single signs of the map, so streets, places and roads out of
                // town stay clear. Blocks already have their house.
                if (!map.IsFree(x, y) || IsBlock(map, x, y)) continue;
                var isInside = x > -0.5f && y > -0.5f && x < map.Columns - 0.5f && y < map.Rows - 0.5f;
                // Each part is a whole number from -3 to 3 times 0.09, so plants stray by 0.27 at
                // most. It comes from the counter and not from chance, so a level always looks the
                // same.
                var aside = new Vector3(plants * 13 % 7 - 3, 0, plants * 5 % 7 - 3) * 0.09f;
                var plant = quarter.Plants[plants++ % 6];
                // Nothing much grows in the desert, and its streets are pale.
                if (mood == "desert" && plants % 5 is 1 or 3) continue;
                // Palms are not to outshine the streets.
                var size = (isInside ? 0.62f : 0.86f + plants % 3 * 0.1f) * (plant == "palm" ? 0.7f : 1);
                Stand($"toys/{plant}", OnGround(map.At(x, y)) + aside, plants * 50, size);
            }

        void Stand(string toy, Vector3 place, float turn, float size) => scene.Put(toy).Turned(turn).Sized(size).Object.Transform.LocalPosition = place;

        // Laid flat at 0.12, just above the highest layer of the streets at 0.084.
        void Glow(Vector3 place, float size) => scene.Flat("skin/effect/glow").With<SpriteRenderer>(light => light.Color = Color.Rgb(0xFFD98A).Fade(0.75f))
            .Turned(0, 90).Sized(size / 1.5f).Object.Transform.LocalPosition = place with { Y = 0.12f };
    }

    /// <summary>In the middle between four places, with nothing else there.</summary>
    private static bool IsBlock(StreetMap map, float x, float y) =>
        map.IsFree(x, y) && x % 1 != 0 && y % 1 != 0 && x > 0 && y > 0 && x < map.Columns - 1 && y < map.Rows - 1;

    /// <summary>
    /// Goes row by row, which sets the order of the houses. The last row and column are refused by
    /// IsBlock, and so is a middle crossed by a slanting street.
    /// </summary>
    private static IEnumerable<(float X, float Y)> Blocks(StreetMap map) =>
        from y in Enumerable.Range(0, map.Rows)
        from x in Enumerable.Range(0, map.Columns)
        where IsBlock(map, x + 0.5f, y + 0.5f)
        select (x + 0.5f, y + 0.5f);

    /// <summary>What is seen at a place of the canvas.</summary>
    private static Vector3 OnGround(Vector2 place) => new(place.X / Scale, 0, place.Y / Scale / Flat);
}
