using CarChase;
using Kit;

namespace Content.Games;

/// <summary>The car chase: one scene for all levels, and a table that tells who drives where.</summary>
public static class ChaseLevels
{
    private const string Folder = "divivezeri/carchase/prefab/levelcomponents/";
    private const int GroundOrder = -100, BlockOrder = -15;
    private const int MostPolice = 6;

    /// <summary>Makes its picture as wide as the game lays its tiles apart.</summary>
    private const float TileScale = 40.96f / 14.4f;

    /// <summary>Numbers in the table count from 1.</summary>
    private static readonly string[] Cars =
        ["sports car", "taxi", "jeep", "pickup", "police car", "armoured van", "tank", "ice cream van", "fire engine", "roadster"];

    private static readonly string[] Maps = ["meadow", "town", "snow", "desert"];

    /// <summary>What police cars drive into beside the streets of each map.</summary>
    private static readonly string[] Blocks = ["haystack", "crate", "pine", "boulder"];

    private static readonly Vector2[] BlockPlaces = [new(9, 8), new(-8, 11), new(13, -13), new(-11, -8), new(8.5f, 16), new(-15, 15), new(16, -7), new(-7.5f, -16)];

    /// <summary>More police and more wrecks with difficulty 3, still more with 4. Only every eighth level says what a tank does.</summary>
    private const string Levels = """
        level,player,enemy,difficulty,map,faster,blocks
        1,1,5,1,1,4,0
        2,3,5,1,4,3,4
        3,2,5,3,2,4,4
        4,10,6,3,1,4,8
        5,8,5,3,3,5,4
        6,9,6,4,4,4,8
        7,4,5,4,2,6,4
        8,7,5,4,3,5,8

        """;

    [Scene(Folder + "cartypelist.prefab")]
    public static void CarTypes(Place list) => list.With<CarList>(cars => cars.carList.AddRange(Cars.Select(toy => ChaseCars.Add(list, toy))));

    [Scene(Folder + "levelbase.prefab")]
    public static void Level(Place level)
    {
        level.Signs("Make the police crash");
        level.Song("chase");
        var game = level.Group("Game");
        var camera = game.Group("Rig").FlatCamera(18).With<CarCamFollow>();
        var fireworks = camera.Burst("confetti").At(0, -4, 5).Sized(3);
        foreach (var emitter in fireworks.Object.GetAllBelow<Emitter>(true)) emitter.Order += 50;

        camera.With<ComingCars>(coming =>
        {
            for (var i = 0; i < MostPolice; i++)
            {
                var arrow = camera.Flat("skin/hint/arrow", 60).At(0, 0, 8).Hidden().Object.Get<SpriteRenderer>()!;
                arrow.Color = Color.Rgb(0xE8473F);
                coming.arrows.Add(arrow);
            }
        });

        var map = game.Group("Map");
        AddLamps(map.Flat($"skin/chase/{Maps[0]}", GroundOrder).Sized(TileScale));
        var templates = game.Group("Templates").Hidden();
        map.With<MapMoveManager>(ground =>
        {
            (ground.camTran, ground.nightColor) = (camera.Object.Transform, Color.Rgb(0x8F86D6));
            ground.mapList.AddRange(Maps.Select(name => map.SpriteOf($"skin/chase/{name}")));
            (ground.block, ground.blockPlaces) = (Block(templates), [.. BlockPlaces]);
            ground.blockList.AddRange(Blocks.Select(name => map.SpriteOf($"above/{name}")));
        });

        game.Group("Police").With<EnemyManager>();
        game.Group("Input").With<PlayerInput>();
        game.Group("Sounds").With<AudioManager>(sounds => sounds.aduioClipList.AddRange(
            new[] { ("08shoot", "cannon"), ("09win", "win short"), ("10lose", "loss short") }.Select(sound => Named(level.SoundOf(sound.Item2), sound.Item1))));
        AddPanel(game);
        level.With<LevelEnter>();
        game.With<GameManager>(manager => (manager.dataText_, manager.successEffect) = (new(Levels), fireworks.Object.Get<Emitter>()));
    }

    /// <summary>Lamps beside the streets of a tile.</summary>
    private static void AddLamps(Place tile)
    {
        foreach (var (x, y) in new[] { (4.9f, 12f), (-4.9f, -12), (12, -4.9f), (-12, 4.9f) })
        {
            var lamp = tile.Group("Lamp").At(x / TileScale, y / TileScale, 0).Sized(1 / TileScale).With<Headlight>().Hidden();
            lamp.Flat("skin/effect/glow", GroundOrder + 1).Sized(9).With<SpriteRenderer>(light => (light.Color, light.Material) = (Color.Rgb(0xFFA638, 0.62f), ChaseCars.Shine));
            lamp.Flat("skin/effect/soft-dot", BlockOrder).Sized(1.1f).With<SpriteRenderer>(bulb => bulb.Color = Color.Rgb(0xFFF3C4));
        }
    }

    private static Roadblock Block(Place templates)
    {
        var block = templates.Group("Block");
        block.Flat("skin/effect/soft-dot", BlockOrder - 1).At(0.25f, -0.25f, 0).Sized(3.4f).With<SpriteRenderer>(shade => shade.Color = Color.Rgb(0x3B2A63, 0.45f));
        var picture = block.Flat($"above/{Blocks[0]}", BlockOrder);
        block.With<CircleCollider2D>(round => (round.Radius, round.IsTrigger) = (0.95f, true));
        return block.With<Roadblock>(stands => stands.picture = picture.Object.Get<SpriteRenderer>()!).Object.Get<Roadblock>()!;
    }

    private static void AddPanel(Place game)
    {
        var panel = game.Room("Panel", 0, 0, 720, 1280);

        var wrecks = panel.Picture("skin/pill/night", 500, 122, 200, 60).Named("Wrecks");
        wrecks.Picture("portraits/police car", 10, -12, 78, 78);
        var count = wrecks.Label("0/3", 86, 8, 100, 44, 32).With<Text>(text => text.Color = Color.White);

        var top = panel.Room("Top", 0, 0, 720, 1280);
        var start = top.Sign("Tap to start", 60, 680, 600, 60);
        var life = top.Picture("skin/pill/night", 20, 122, 230, 60).Named("Life");
        var whole = life.Picture("skin/icon/heart", 14, 10, 40, 40).With<Image>(heart => heart.Color = Color.Rgb(0xFF5B45));
        var broken = life.Picture("skin/icon/broken-heart", 14, 10, 40, 40).With<Image>(heart => heart.Color = Color.Rgb(0xD9CCF7)).Hidden();
        var bar = life.Bar("theirs", 1, 64, 16, 148);

        var guide = panel.Room("Guide", 0, 0, 720, 1280);
        var (leftRings, left) = AddFinger(guide, "Left", 150);
        var (rightRings, right) = AddFinger(guide, "Right", 550);
        var bubble = guide.Room("Bubble", 60, 205, 600, 120);
        var hint = bubble.Sign("", 0, 30, 600, 44);
        var tank = bubble.Sign("The tank shoots by itself", 0, 50, 600, 32);

        panel.With<GamePanel>(shown =>
        {
            (shown.CountText, shown.startText, shown.wBGText, shown.tankText) = (TextOf(count), TextOf(start), TextOf(hint), TextOf(tank));
            (shown.healthImage, shown.heartImage) = (bar.Object.Get<Bar>()!.Fill!, [ImageOf(whole), ImageOf(broken)]);
            (shown.leftFinger, shown.rightFinger) = ((Rectangle)left.Object.Transform, (Rectangle)right.Object.Transform);
            (shown.leftRings, shown.rightRings) = (leftRings, rightRings);
        });
    }

    private static (Image[] Rings, Place Finger) AddFinger(Place guide, string side, float x)
    {
        var rings = guide.Room($"{side} rings", x, 1000, 0, 0);
        var (radius, images) = (50f, new Image[3]);
        for (var i = 0; i < 3; i++, radius += 26) images[i] = ImageOf(rings.Picture("skin/effect/ring", -radius, -radius, radius * 2, radius * 2));
        return (images, guide.Picture("skin/hint/point", x, 900, 150, 124).Named(side));
    }

    private static Text TextOf(Place label) => label.Object.Get<Text>()!;

    private static Image ImageOf(Place picture) => picture.Object.Get<Image>()!;

    private static Sound Named(Sound sound, string name)
    {
        var copy = (Sound)sound.Copy();
        copy.Name = name;
        return copy;
    }
}
