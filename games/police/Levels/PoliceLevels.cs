using DuZhuTa;
using Kit;

namespace Content.Games;

/// <summary>The levels of the police trap: towns in which a thief looks for the way out.</summary>
public static partial class PoliceLevels
{
    private const string Folder = "divivezeri/duzhuta/prefab/levelcomponents/";

    /// <summary>Degrees from which the town is seen.</summary>
    private const float Above = 58;

    /// <summary>The same for those who play: lower, so that one sees their faces.</summary>
    private const float FigureAbove = 32;

    /// <summary>Screen units a unit of the world.</summary>
    private const float Scale = 64;

    private const float Distance = 40;

    // Nearer than the highest roof.
    private const float BoardDistance = 20;

    private static readonly string[] Houses = ["police station", "house", "bungalow", "townhouse", "villa", "shop", "farmhouse", "school"];

    private static readonly Dictionary<string, string[]> Plants = new()
    {
        ["day"] = ["apple tree", "bush", "birch", "blossom tree", "pine", "berry bush"],
        ["desert"] = ["palm", "cactus", "boulder", "palm", "dead tree", "cactus"],
        ["snow"] = ["pine", "snowman", "pine", "snow heap", "birch", "pine"],
    };

    /// <param name="moves">Enough to catch him; some more still earn three stars.</param>
    private static void Build(Place scene, string mood, string hint, int moves, StreetMap map, (int X, int Y, int ToX, int ToY)? hand = null)
    {
        BuildTown(scene, mood, map);
        var view = Rotation.FromEuler(Above, 0, 0);
        var camera = scene.Group("Camera").With<SoundListener>().With<Camera>(camera => (camera.IsFlat, camera.HalfHeight) = (true, 640 / Scale));
        camera.Object.Transform.SetPose(Vector3.Transform(new(0, 0, -Distance), view), view);
        var eye = camera.Object.Get<Camera>()!;

        var board = scene.Group("Board").With<CanvasScaler>().With<CanvasRaycaster>()
            .With<Canvas>(canvas => (canvas.Space, canvas.Camera, canvas.PlaneDistance) = (CanvasSpace.Camera, eye, BoardDistance));
        var points = AddPoints(board, map);

        var officers = new List<PlayerController>();
        AIController? thief = null, grandmother = null, box = null;
        SceneObject? hidden = null;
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
                    grandmother = AddFigure(board, "grandmother", place, point, aside: -30).Object.Get<AIController>();
                    break;
                case 'B':
                    box = AddThing(board, "crate", place, turn: 205).With<AIController>(thing => thing.NowPoint = point).Object.Get<AIController>();
                    hidden = AddThing(board, "mystery bag", place).Hidden().Object;
                    break;
            }
        }

        var end = (Success: AddEnd(board, "portraits/gold cup"), Fail: AddEnd(board, "portraits/money bag"));
        var signs = scene.Signs("", hint).Object.Get<GameSigns>()!;
        if (hand is var (fromX, fromY, toX, toY)) signs.Hand = AddHand(board, map.At(fromX, fromY), map.At(toX, toY));
        scene.Song("sneaking");
        // He may be caught a move or three later than need be; two rounds more, and the bar is empty.
        var (good, fair, most) = (moves + 1.5f, moves + 3.5f, 2 * moves + 4f);
        var bar = scene.Group("Bar").With<GoalBar>(bar => (bar.Icon, bar.ThreeStars, bar.TwoStars) = ("boot", 1 - good / most, 1 - fair / most));
        var cage = AddCage(board);

        var panel = board.Group("Panel").With<GamePanel>(panel => (panel.signs, panel.imgSuccess, panel.imgFail) = (signs, end.Success, end.Fail));
        scene.With<LevelEnter>(level => level.GamePanel = panel.Object.Get<GamePanel>()!);
        scene.With<PoliceManager>(police => police.polices = officers);
        scene.With<PointManager>(all => (all.allPoint, all.endPoint) = ([.. points.Values], [.. points.Values.Where(point => point.pointType == E_PointType.Exit)]));
        scene.With<MusicManager>(music => music.clips = [.. new[] { "step stone", "pop 1", "cheer small", "laugh" }.Select(scene.SoundOf)]);
        scene.With<GameManager>(game =>
        {
            (game.theif, game.grandma, game.box, game.hideTheif, game.UICamera) = (thief!, grandmother, box, hidden, eye);
            (game.cage, game.bar, game.mostMoves) = (cage, bar.Object.Get<GoalBar>(), most);
        });
    }

    private static Dictionary<(int X, int Y), MovePoint> AddPoints(Place board, StreetMap map)
    {
        var points = new Dictionary<(int X, int Y), MovePoint>();
        foreach (var (x, y, sign) in map.Places)
        {
            var spot = Spot(board, $"Point {(char)('A' + x)}{y + 1}", map.At(x, y), 130, 120).With<TouchArea>();
            var light = Spot(spot, "Light", default, 112, 112);
            light.Object.Transform.LocalScale = new(1, Flat, 1);
            Spot(light, "Glow", default, 150, 150, "skin/effect/glow", Color.Rgb(0xFFE97A));
            Spot(light, "Ring", default, 118, 118, "skin/effect/ring", Color.Rgb(0xFFB01F));
            light.Hidden();
            if (sign == 'E') AddArrow(board, map, x, y);
            spot.With<PointerListeners>().With<MovePoint>(point =>
            {
                point._eventTrigger = spot.Object.Get<PointerListeners>()!;
                point.pointType = sign == 'E' ? E_PointType.Exit : E_PointType.Normal;
            });
            points[(x, y)] = spot.Object.Get<MovePoint>()!;
        }

        foreach (var ((x, y), point) in points) point.connectPointList = [.. map.From(x, y).Select(next => points[next])];
        return points;
    }

    /// <summary>Shows the way out of town.</summary>
    private static void AddArrow(Place board, StreetMap map, int x, int y)
    {
        var way = map.WayOut(x, y);
        var arrow = Spot(board, "Arrow", map.At(x, y) + way * 76, 62, 62, "skin/hint/arrow");
        arrow.Turned(0, 0, MathF.Atan2(-way.X, way.Y) * 180 / MathF.PI);
    }

    private static PlayerController AddOfficer(Place board, Vector2 place, MovePoint point, string name)
    {
        var figure = AddWalker(board, "police officer", place).Named(name).With<PointerListeners>();
        return figure.With<PlayerController>(officer =>
        {
            officer.NowPoint = point;
            officer.eventTrigger = figure.Object.Get<PointerListeners>()!;
            officer._animator = figure.Object.GetBelow<Animator>(true);
        }).Object.Get<PlayerController>()!;
    }

    private static Place AddFigure(Place board, string toy, Vector2 place, MovePoint point, float aside = 0) =>
        AddWalker(board, toy, place, aside).With<AIController>(figure => (figure.NowPoint, figure._animator) = (point, figure.GetBelow<Animator>(true)));

    private static Place AddWalker(Place board, string toy, Vector2 place, float aside = 0)
    {
        var thing = AddThing(board, toy, place, aside);
        var figure = thing.Object.Transform.FindDeep(toy)!.Object.Add<Animator>();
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
                new("sad", board.MotionOf("sad")),
            ],
            FromAnywhere = [new("cheer", new Condition("hasWon")), new("sad", new Condition("isCaught"))],
        };
        return thing.With<Stride>(stride => (stride.Figure, stride.Above) = (figure, Above));
    }

    /// <summary>A toy that stands on the canvas as others stand on the ground behind it.</summary>
    /// <param name="aside">How far from the middle of its place it stands, so that there is room for another one.</param>
    private static Place AddThing(Place board, string toy, Vector2 place, float aside = 0, float turn = 180)
    {
        var thing = Spot(board, char.ToUpperInvariant(toy[0]) + toy[1..], place, 104, 130);
        Spot(thing, "Shadow", new(aside, -4), 112, 70, "skin/effect/shadow");
        Spot(thing, "Touch", new(0, 40), 110, 150).With<TouchArea>();
        var stand = thing.Group("Stand").At(aside, -14, -2 * Scale).Turned(0, -FigureAbove).Sized(Scale * 0.86f);
        var made = stand.Put($"toys/{toy}").Turned(turn);
        foreach (var part in made.Object.GetAllBelow<MeshRenderer>(true)) part.CastsShadow = false;
        return thing;
    }

    /// <summary>Waits above the town.</summary>
    private static Cage AddCage(Place board)
    {
        var cage = AddThing(board, "drop cage", default, turn: 200);
        return cage.With<Cage>(bars => bars.Bars = cage.Object.Transform.Find("Stand")!).Hidden().Object.Get<Cage>()!;
    }

    private static Image AddEnd(Place board, string picture)
    {
        var end = Spot(board, picture[(picture.IndexOf('/') + 1)..], new(0, 440), 170, 170, picture);
        end.Object.Transform.LocalPosition += new Vector3(0, 0, -5 * Scale);
        return end.Hidden().Object.Get<Image>()!;
    }

    private static SceneObject AddHand(Place board, Vector2 from, Vector2 to)
    {
        var hand = Spot(board, "Hand", from + new Vector2(50, -30), 116, 96, "skin/hint/point").With<GuideHand>(guide => guide.Way = to - from);
        hand.Object.Transform.LocalPosition += new Vector3(0, 0, -5 * Scale);
        return hand.Object;
    }

    /// <summary>How much lower a circle on the ground looks than it is wide.</summary>
    private static float Flat => MathF.Sin(Above * MathF.PI / 180);

    /// <summary>Something on a canvas, counted from the middle of what it lies on.</summary>
    private static Place Spot(Place parent, string name, Vector2 at, float width, float height, string? picture = null, Color? color = null)
    {
        var spot = picture == null ? parent.Group(name) : parent.Picture(picture, 0, 0, width, height).Named(name);
        return spot.With<Rectangle>(area => area.Pin(0.5f, 0.5f).Put(at.X, at.Y, width, height))
            .With<Rectangle>(_ =>
            {
                if (color is { } tint) spot.Object.Get<Image>()!.Color = tint;
            });
    }

    private static void BuildTown(Place scene, string mood, StreetMap map)
    {
        scene.Ground(mood).With<SceneLight>(light => (light.Surroundings.Fog, light.Surroundings.ToSun) = (FogKind.None, new(-0.75f, 1, -0.3f)));
        var streets = new Streets(Color.Rgb(mood == "snow" ? 0xA6B6EA : 0xFFF6D8));
        foreach (var (x, y, sign) in map.Places)
        {
            var here = OnGround(map.At(x, y));
            foreach (var (toX, toY) in map.From(x, y))
                if ((toY, toX).CompareTo((y, x)) > 0) streets.AddStreet(here, OnGround(map.At(toX, toY)));
            if (sign != 'E') continue;
            var away = map.WayOut(x, y);
            streets.AddStreet(here, here + new Vector3(away.X, 0, away.Y) * 8, isMarked: false);
        }

        foreach (var (x, y, sign) in map.Places) streets.AddPlace(OnGround(map.At(x, y)), sign == 'E');
        scene.Shape(streets.Mesh).With<MeshRenderer>(shown => shown.CastsShadow = false);

        var (houses, plants) = (map.Rows + map.Places.Count(), 0);
        for (var y = -0.5f; y < map.Rows; y += 0.5f)
            for (var x = -0.5f; x < map.Columns; x += 0.5f)
            {
                if (!map.IsFree(x, y)) continue;
                var isBlock = x % 1 != 0 && y % 1 != 0 && x > 0 && y > 0 && x < map.Columns - 1 && y < map.Rows - 1;
                var toy = isBlock ? Houses[houses++ % Houses.Length] : Plants[mood][plants++ % 6];
                scene.Put($"crowd/{toy}").Turned(180 + (houses * 7 % 5 - 2) * 6).Sized(isBlock ? 0.82f : 0.7f)
                    .Object.Transform.LocalPosition = OnGround(map.At(x, y));
            }
    }

    /// <summary>What is seen at a place of the canvas.</summary>
    private static Vector3 OnGround(Vector2 place) => new(place.X / Scale, 0, place.Y / Scale / Flat);
}
