using Curbline;

namespace Content.CarparkGame;

/// <summary>What the land looks like, and what grows there.</summary>
internal sealed record CarParkMood(string Light, int Ground, int DeepGround, string Tall, string Low)
{
    public int Road { get; init; } = 0x8F85B0;

    public int Lot { get; init; } = 0xC9C3DC;

    public int Lip { get; init; } = 0xE2C69A;

    /// <summary>How high what stands there is; 0 for plants, which have their size.</summary>
    public float Height { get; init; }

    /// <summary>What one sees of this place beyond the lot.</summary>
    public (string Toy, float X, float Z, float Height, float Turn)[] Sights { get; init; } = [];
}

/// <summary>The land round the car park. Every piece begins at a corner of the lot, so that all sizes fit.</summary>
internal static class CarParkLand
{
    private const float Far = 70;

    /// <summary>Side of a patch of grass in one tone, and how many of them are ever seen in a row.</summary>
    private const float Patch = 3.2f;

    private const int Patches = 9;

    /// <summary>How far the lawns reach into the room that is kept free for roads.</summary>
    private const float Verge = 1.3f;

    private const float LawnCorner = 1.8f, LotCorner = 1;

    /// <summary>In the middle of the traffic, counted from a lawn.</summary>
    private const float Lane = -2.5f;

    public static SceneObject Make(Place land, CarParkMood mood)
    {
        land.With<SceneLight>(light => SetDay(light.Surroundings, land.Art<SceneObject>($"grounds/{mood.Light}").Get<SceneLight>()!.Surroundings));
        new Paving().Area(-Far, -Far, Far, Far, -0.03f, Color.Rgb(mood.Road)).On(land.Group("Asphalt"));

        // All four sides are the same, a quarter turn further each: left, top, right, bottom.
        var lawns = Enumerable.Range(0, 4).Select(side => Lawn(land, side, mood)).ToArray();
        var roads = Enumerable.Range(0, 4).Select(side => Road(land, side, mood)).ToArray();
        var borders = Enumerable.Range(0, 4).Select(side => Border(side == 0 ? land : roads[side], side)).ToArray();
        var ends = Array.ConvertAll(roads, road => road.Object.Transform.Find("Way/End")!);
        var marks = new Material("parking") { Name = "Parking marks", Queue = Material.Queues.Solid + 350, Blending = Blending.Alpha, WritesDepth = false };
        land.With<EnvironmentController>(all =>
        {
            all.leftEnvironment = lawns[0];
            all.topEnvironment = lawns[1];
            all.rightEnvironment = lawns[2];
            all.bottomEnvironment = lawns[3];
            all.topRoad = roads[1].Object.Transform;
            all.rightRoad = roads[2].Object.Transform;
            all.bottomRoad = roads[3].Object.Transform;
            all.leftBorder = borders[0];
            all.topBorder = borders[1];
            all.rightBorder = borders[2];
            all.bottomBorder = borders[3];
            all.leftOutRoadEndPoint = ends[0];
            all.topRoadEndPoint = ends[1];
            all.rightRoadEndPoint = ends[2];
            all.bottomRoadEndPoint = ends[3];
            all.bottomParking = Strip(land.Group("Bottom parking"), -1, mood, marks);
            all.middleParking = Strip(land.Group("Middle parking"), 0, mood, null);
            all.topParking = Strip(land.Group("Top parking"), 0, mood, marks);
            all.parkingPatternMaterial = marks;
            all.coinsGatherTrigger = CarParkProps.AddFloor(land, Far);
        });
        AddStartPanel(land);
        AddWinPanel(land);
        return land.Object;
    }

    private static void SetDay(Surroundings own, Surroundings day)
    {
        own.SkyTop = day.SkyTop;
        own.SkyLow = day.SkyLow;
        own.Shade = day.Shade;
        own.Bounce = day.Bounce;
        own.Sun = day.Sun;
        // Boards are lit from the side, so that each thing has its shadow beside it.
        own.ToSun = new(-0.75f, 1, -0.15f);
    }

    private static Transform Lawn(Place land, int side, CarParkMood mood)
    {
        var grass = Color.Rgb(mood.Ground);
        var deepGrass = Color.Rgb(mood.DeepGround);
        var lawn = land.Group($"Lawn {side}").At(side == 0 ? -5 : 0, 0, 0);
        var ground = lawn.Group("Ground").Turned(side * 90 - 90);
        var paving = new Paving();
        for (var row = 0; row < Patches; row++)
            for (var column = row == 0 ? 1 : 0; column < Patches; column++)
            {
                var x = column * Patch - Verge;
                var z = row * Patch - Verge;
                paving.Area(x, z, x + Patch, z + Patch, 0.02f, (row + column) % 2 == 0 ? grass : deepGrass);
            }

        (float X, float Z)[] corner = [.. Paving.Corner(LawnCorner).Select(point => (point.X - Verge, point.Z - Verge))];
        (float X, float Z)[] kerb = [(-Verge, Far), .. corner, (Far, -Verge)];
        paving.Fan(0.02f, grass, [(Patch - Verge, -Verge), .. corner.Reverse(), (-Verge, Patch - Verge), (Patch - Verge, Patch - Verge)]);
        paving.Band(0.44f, 0.035f, Color.Rgb(mood.Lip), kerb).Band(0.3f, 0.05f, Paving.Cream, kerb).On(ground);

        // Traffic leaves beside it.
        new Paving().Area(Lane - 0.3f, 1, Lane + 0.3f, 2.9f, 0.01f, Paving.White)
            .Fan(0.01f, Paving.White, (Lane - 0.95f, 2.8f), (Lane, 4.1f), (Lane + 0.95f, 2.8f)).On(ground.Group("Arrow"));
        foreach (var (isTall, x, z, size) in Plants(side))
        {
            // Those with a front show it.
            var thing = ground.Toy(isTall ? mood.Tall : mood.Low).At(x, 0.03f, z).Turned(mood.Height > 0 ? 270 - side * 90 : x * 40);
            thing.Sized(mood.Height > 0 ? size / 1.5f * (isTall ? 1 : 0.6f) * mood.Height / thing.Extent().High.Y : size);
        }

        if (side == 1) Furnish(lawn, mood);
        return lawn.Object.Transform;
    }

    /// <summary>What stands on the upper lawn besides its plants.</summary>
    private static void Furnish(Place lawn, CarParkMood mood)
    {
        CarParkProps.AddTrafficLight(lawn, 0.2f, 0.2f);
        lawn.Put("close/police officer").At(3.6f, 0.03f, -0.55f).Turned(180, -26).Sized(1.2f).Named("Officer").Knows("wave", "cheer");
        CarParkProps.AddBuildingSign(lawn, 6.9f, 0);
        CarParkProps.AddArrowSign(lawn, 9.4f, 0.1f);
        foreach (var (toy, x, z, height, turn) in mood.Sights)
        {
            var sight = lawn.Toy(toy).At(x, 0.03f, z).Turned(turn);
            sight.Sized(height / sight.Extent().High.Y);
        }
    }

    private static (bool IsTall, float X, float Z, float Size)[] Plants(int side) => side switch
    {
        1 => [(true, 1.6f, 2.2f, 1.5f), (true, 6.6f, 2.8f, 1.6f), (false, 4, 5.4f, 1.6f), (true, 10.5f, 5, 1.5f), (true, 2.6f, 8.6f, 1.7f)],
        3 => [(true, 0.6f, 1.2f, 1.6f), (false, 4.4f, 1.4f, 1.5f), (true, 8, 1, 1.7f), (false, 2.4f, 4.6f, 1.7f), (true, 6, 5, 1.6f)],
        _ => [(true, 1.2f, 3, 1.5f), (false, 1.1f, 7.4f, 1.4f), (true, 1.4f, 11.6f, 1.5f), (true, 4.6f, 1.4f, 1.6f)],
    };

    /// <summary>Begins at a corner of the lot and leads past one side out of the picture. What touches its trigger leaves on it.</summary>
    private static Place Road(Place land, int side, CarParkMood mood)
    {
        var road = land.Group($"Road {side}").At(side == 0 ? -0.25f : 0, 0, side == 0 ? -0.25f : 0);
        var way = road.Group("Way").Turned(side * 90);
        way.Group("End").At(-2.25f, 0, 60);
        var middle = Vector3.Transform(new(-1.5f, 1, Far / 2), Rotation.FromEuler(0, side * 90, 0));
        road.Zone(side % 2 == 0 ? new(3, 2, Far) : new(Far, 2, 3), middle);

        var dashes = new Paving();
        for (var z = 1.4f; z < Far; z += 3.2f) dashes.Area(-2.34f, z, -2.16f, z + 1.7f, -0.01f, Paving.White);
        dashes.On(way.Group("Dashes"));

        // The corner of the lot is round: what sticks out is paved over.
        var corner = Paving.Corner(LotCorner);
        new Paving().Fan(0.015f, Color.Rgb(mood.Road), [(-0.02f, -0.02f), .. corner]).Band(0.3f, 0.03f, Paving.Cream, corner).On(way.Group("Corner"));
        if (side == 1) way.Toy("cone").At(-0.6f, 0, -0.6f).Sized(1.7f);
        return road;
    }

    /// <summary>A unit of the line round the lot, to be stretched.</summary>
    private static Transform Border(Place parent, int side)
    {
        var frame = side switch
        {
            1 => parent.Group("Frame").At(0.25f, 0, 0),
            2 => parent.Group("Frame").At(0, 0, -0.25f).Turned(180),
            3 => parent.Group("Frame").At(-0.25f, 0, 0).Turned(-90),
            _ => parent,
        };
        var border = frame.Group($"Border {side}").At(side == 0 ? -0.25f : 0, 0, 0).Turned(side == 1 ? 0 : 90);
        return new Paving().Area(-0.5f, -0.15f, 0.5f, 0.15f, 0.03f, Paving.Cream).On(border).Object.Transform;
    }

    /// <summary>A unit of the lot, to be stretched.</summary>
    /// <param name="corner">-1 when it stretches to the left and down, else 0.</param>
    private static Transform Strip(Place strip, int corner, CarParkMood mood, Material? marks)
    {
        new Paving().Area(0, 0, 1, 1, 0, Color.Rgb(mood.Lot)).On(strip.Group("Pad").At(corner, 0, corner));
        if (marks != null)
            new Paving().Area(0, 0, 1, 1, 0.02f, Paving.White).On(strip.Group("Marks").At(corner, 0, corner))
                .With<MeshRenderer>(shown => shown.Material = marks);
        return strip.Object.Transform;
    }

    private static void AddStartPanel(Place land)
    {
        var (canvas, group) = Lying(land, "Title");
        var title = land.Widgets.Cloth(canvas.Transform, "Car park", 120, Tone.Player);
        title.Rectangle.Pin(0.5f, 0.5f).Put(0, 100, 800, 400);
        var tap = land.Widgets.PictureLabel(canvas.Transform, "Tap to play", 80);
        tap.Rectangle.Pin(0.5f, 0.5f).Put(0, -260, 800, 160);
        land.With<EnvironmentStartPanel>(panel =>
        {
            panel.startCanvas = canvas;
            panel.startCanvasGroup = group;
            panel.titleImage = title;
            panel.tapToPlayText = tap;
        });
    }

    private static void AddWinPanel(Place land)
    {
        var (canvas, group) = Lying(land, "Coins");
        var coin = land.Widgets.Show(canvas.Transform, land.Art<Sprite>("portraits/coin"), "Coin");
        coin.Rectangle.Pin(0.5f, 0.5f).Put(-140, 100, 240, 240);
        var count = land.Widgets.PictureLabel(canvas.Transform, "+0", 160);
        count.Rectangle.Pin(0.5f, 0.5f).Put(140, 100, 400, 240);
        var next = land.Widgets.Button(canvas.Transform, "Next", Tone.Marigold, new(500, 180), 90);
        next.Rectangle.Pin(0.5f, 0.5f).Put(0, -260, 500, 180);
        var buttons = next.Object.Add<CanvasGroup>();
        land.With<EnvironmentWinPanel>(panel =>
        {
            panel.winCanvas = canvas;
            panel.winCanvasGroup = group;
            panel.coinImage = coin;
            panel.coinsText = count;
            panel.buttons = buttons;
        });
        next.Clicked.Bound.Add(land.Object.Get<EnvironmentController>()!, nameof(EnvironmentController.GetX3Click));
    }

    /// <summary>A canvas on the lot, a hundred units a cell.</summary>
    private static (Canvas Canvas, CanvasGroup Group) Lying(Place land, string name)
    {
        var place = land.Group(name).Hidden().With<Canvas>(canvas => canvas.Space = CanvasSpace.World).With<CanvasRaycaster>().With<CanvasGroup>();
        var canvas = place.Object.Get<Canvas>()!;
        canvas.Rectangle.Pivot = Vector2.Zero;
        place.At(0, 0.1f, 0).Turned(0, 90).Sized(0.01f);
        return (canvas, place.Object.Get<CanvasGroup>()!);
    }
}
