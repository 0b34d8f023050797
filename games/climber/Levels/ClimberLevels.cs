/*
 * Holds the ten levels of the climbing game as data and turns them into parcels that can be loaded
 * by path: one table with the meals needed for wings, and one prefab for each level. When a prefab
 * is built, `Build` lays the kitchen through `KitchenWall`, then the snake, the camera and the
 * panel, and at last gives them all to a `LevelGameController`. A level's number is its place in
 * `Plans` plus one, and the table, the prefab path, the hour of day and the controller all use
 * that number.
 */
using VoduduvIdevar;

namespace Content.ClimberGame;

/// <summary>A kitchen, a cake on its top shelf, and always another way up.</summary>
public static class ClimberLevels
{
    private const string Home = "divivezeri/voduduvidevar/";
    /// <summary>
    /// All in world units. `Height` is 7.6 kitchen units times the wall's scale of 1.6, and `Back`
    /// is 26 times it.
    /// </summary>
    private const float Back = 41.6f, Height = 12.16f, HalfHead = 0.8f;

    /// <param name="Way">Where the snake lies at first, from its head on, in the kitchen.</param>
    /// <param name="Meals">So many make wings.</param>
    /// <param name="Reach">So far aside the snake may go, in the world.</param>
    private sealed record Plan(string Name, string Hint, int Meals, (float X, float Y)[] Way, Action<KitchenWall> Lay, float Reach = 7);

    /// <summary>
    /// Moving a plan renumbers it and those around it, and may change their hour. In Wings and
    /// Midnight cake the number of meals equals the cherries laid, 6 and 3; in the others it is
    /// higher than the cherries there are. Each `Lay` has to call `CakeAt`, because `Build` takes
    /// the end point from it.
    /// </summary>
    private static readonly Plan[] Plans =
    [
        new("Breakfast", "Drag to crawl", 8, [(-0.7f, 4), (-2, 3.9f), (-3.1f, 3.2f), (-2.7f, 2.4f), (-1.6f, 2.15f), (-0.2f, 1.5f), (1.1f, 0.6f), (11, 0.56f)],
            wall => wall
            .Loaf(-1.7f).Shelf(2.9f, 4.4f).CakeAt(-2.8f, 7.6f).Cleaver(3.1f, 4.4f).Cherries((0.4f, 5.6f))),
        new("Too short", "Eat to reach higher", 20, [(-1.4f, 1.2f), (-0.6f, 0.6f), (3.9f, 0.56f)], wall => wall
            .CakeAt(2.6f, 6).Cherries((-3.6f, 1), (-3.8f, 2.2f), (-2.6f, 1.9f), (-2, 3.3f), (-3, 2.9f)).Shelf(-3, 4.6f)),
        new("Cookie stairs", "Don't stop", 20, [(1.8f, 1.4f), (2.8f, 0.6f), (10.2f, 0.56f)], wall => wall
            .Wafers(4.4f, (-1.7f, 2.9f), (1.7f, 5.3f), (-1.7f, 7.7f)).CakeAt(2.9f, 9.2f, 3.2f)),
        new("Chop chop", "Make it fall, then go", 20, [(-3.6f, 1.2f), (-4.4f, 0.6f), (-10.1f, 0.56f)], wall => wall
            .Cleaver(-1.5f, 0, 3).CakeAt(2.9f, 3.4f, 2).Cherries((2.9f, 0.9f), (3.5f, 1.7f))),
        new("Wings", "Six cherries make wings", 6, [(-2, 1.2f), (-3, 0.6f), (-8, 0.56f)], wall => wall
            .Cherries((-2, 2.4f), (-3.6f, 3), (-3.8f, 4.1f), (-2.3f, 4.8f), (-1.3f, 4.4f), (-1, 3.3f))
            .Steam(0.9f, 13).Wheel((3.1f, 4.6f), (3.1f, 0.6f)).CakeAt(2.7f, 9.2f)),
        new("Paternoster", "Lie on it with all of you", 20, [(-3.4f, 1.4f), (-2.6f, 0.9f), (3, 0.56f)], wall => wall
            .Trays(0.9f, (-2.4f, 0.3f), (-2.4f, 6), (2.4f, 6), (2.4f, 0.3f)).CakeAt(2.8f, 8.8f, 3.2f)),
        new("Kitchen hood", "The wind carries you", 20, [(-2.6f, 1.2f), (-3.4f, 0.6f), (-8, 0.56f)], wall => wall
            .Fan(2, 4.2f, 9.6f).Wheel((0.6f, 5.6f), (0.6f, 3.6f), 2).Cherries((3.2f, 3), (3.3f, 7)).CakeAt(-2.6f, 8.6f)),
        new("Hot plate", "Belly yes, nose no", 20, [(-3.2f, 1.3f), (-4, 0.7f), (-12, 0.56f)], wall => wall
            .Hot(-0.2f, 0, 4.4f).Hot(-1.6f, 3.4f, 1.6f, 0.5f, hangs: true).Hot(1.2f, 0.5f, 1, 1.2f).CakeAt(3.2f, 5.2f, 2.6f)),
        new("Sticky shelf", "Honey holds twice as well", 20, [(-3, 1.6f), (-3.8f, 0.7f), (-9, 0.56f)], wall => wall
            .Shelf(2.9f, 4.2f, 3.4f, Tags.doubleGround).Tins((0.2f, 5), (0.2f, 6.3f), (0.2f, 7.6f)).CakeAt(-2.4f, 8.4f)),
        new("Midnight cake", "Too long for the lift", 3, [(2, 1.2f), (2.8f, 0.6f), (12.4f, 0.56f)], wall => wall
            .Shelf(-3.6f, 2.2f, 7.4f).Cleaver(-1.1f, 2.2f, 6)
            .Tray(2.8f, 1.2f, (4.2f, 1.5f), (4.2f, 7.2f), (4.2f, 7.8f), (4.2f, 7.3f), (4.2f, 7.8f), (4.2f, 7.2f))
            .Cherries((3, 9.9f), (4.2f, 9.9f), (5.4f, 9.9f)).CakeAt(-0.3f, 9.4f, 3.4f), 10),
    ];

    /// <summary>
    /// The table has a header and one row for each plan, such as `1,8` or `5,6`; the empty last
    /// entry makes it end with a line break. The prefabs are given as functions, so `Build` runs
    /// only when a parcel is called for.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> All() =>
    [
        new(Home + "data/voduduvidevardata.csv",
            _ => [new TextAsset(string.Join('\n', ["LevelID,FlyNeedScore", .. Plans.Select((plan, i) => $"{i + 1},{plan.Meals}"), ""]))]),
        .. Plans.Select((plan, i) => Parcel.Of($"{Home}prefab/levelprefabs/levelenter_{i + 1}.prefab", root => Build(root, plan, i + 1))),
    ];

    private static void Build(Place root, Plan plan, int number)
    {
        // Levels 1 to 4 play in the morning, 5 to 7 at noon, 8 and 9 in the evening and 10 at
        // midnight.
        var wall = new KitchenWall(root, number < 5 ? Hour.Morning : number < 8 ? Hour.Noon : number < 10 ? Hour.Evening : Hour.Midnight);
        plan.Lay(wall);
        // The snake hangs below `root`, which is neither turned nor scaled like the kitchen, so
        // its points are converted first. The head of level 1 at (-0.7, 4) comes to (0, 6.4,
        // -1.12).
        var snake = Noodle.Lay(root, root.SoundOf("gulp"), [.. plan.Way.Select(place => KitchenWall.ToWorld(place.X, place.Y))]);
        var camera = root.Camera().At(Back, Height, 0).Turned(-90, 2).Part<CameraManager>(eye =>
        {
            eye.designFieldOfView = 34;
            eye.Target = snake.cameraPoint;
            eye.Lag = 0.25f;
            eye.Follows = new(1, 0.5f, 0.3f);
            eye.startCamera = new(Back - 1.5f, 2.4f, 0);
            eye.gameCamera = new(Back, 2.4f, 0);
            eye.flyCamera = new(Back * 0.86f, 0.6f, 0);
            // A reach of 7 leaves the camera half a unit to each side, the reach of 10 leaves 3.5.
            // The lower x of 30 leaves room for the closer `flyCamera`, at about 35.8.
            eye.Lowest = new(30, Height - 0.8f, 6.5f - plan.Reach);
            eye.Highest = new(Back, Height + 0.8f, plan.Reach - 6.5f);
        });
        // Half a head is taken off, so that the head's edge and not its middle ends at the reach.
        // The usual 6.2 takes in the farthest cherries, at 3.8 × 1.6 = 6.08. Midnight cake has one
        // at 5.4 × 1.6 = 8.64 and so needs its 9.2.
        snake.reachAside = plan.Reach - HalfHead;

        var panel = Panel(root);
        root.Song("toy march");
        root.Signs("Climb to the cake", plan.Hint).With<GameSigns>(signs =>
        {
            signs.Level = $"{number} · {plan.Name}";
            // Only the first level shows the hand that demonstrates the drag.
            if (number == 1) signs.Hand = root.Picture("skin/hint/point", 440, 900, 116, 96).With<GuideHand>(hand => hand.Way = new(80, 80)).Object;
        });
        // Comes last because it needs the finished snake, panel and camera, and the cake that
        // `Lay` has set. `levelID` has to match the `LevelID` column of the table.
        root.With<LevelGameController>(level =>
        {
            level.levelID = number;
            level.snake = snake;
            level.uiGame = panel;
            level.cameraManager = camera;
            level.endPoint = wall.Cake;
        });
    }

    private static UIGame Panel(Place root)
    {
        var panel = root.Group("UI Game");
        var stick = root.Steering<Stick>(made => made.IsPulledAlong = true).Object.Get<Stick>()!;
        // `true` takes in inactive images too, so parts of the stick that appear later are just as
        // faint.
        foreach (var part in stick.Object.GetAllBelow<Image>(true)) part.Color = part.Color.Fade(0.6f);
        root.Picture("skin/pill/dark", 210, 118, 300, 38);
        var way = root.Bar("energy", 0, 226, 125, 238, 24).Object.Get<Bar>()!;
        root.Picture("portraits/cake", 462, 108, 54, 54);
        // Made at 0, 0 and then pinned to the middle, since its place is not one on the panel's
        // fixed layout.
        var flight = root.Bar("good", 1, 0, 0, 140, 22).Object.Get<Bar>()!;
        ((Rectangle)flight.Transform).Pin(0.5f, 0.5f).Put(0, 0, 140, 22);
        var cook = root.Sign("", 110, 172, 500, 44).Hidden();
        var fail = root.Room("Fail", 0, 0, 720, 1280);
        // The ring is larger than the screen is wide, so it must not catch the pointer, or it
        // would swallow touches meant for what lies below.
        var circle = fail.Picture("skin/effect/ring", 0, 0, 1200, 1200).With<Image>(ring => (ring.Color, ring.CatchesPointer) = (Color.Rgb(0xE8473F), false));
        ((Rectangle)circle.Object.Transform).Pin(0.5f, 0.5f).Put(0, 0, 1200, 1200);
        return panel.Part<UIGame>(made =>
        {
            made.joystick = stick;
            made.flyProgressSlider = way;
            made.flightBar = flight;
            made.CookSign = cook.Object.Get<Text>()!;
            made.failPanel = fail.Object;
            made.failCircle = (Rectangle)circle.Object.Transform;
        });
    }
}
