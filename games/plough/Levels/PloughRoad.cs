/*
 * Builds the blocks a plough road is put together from, and lists the jobs of the levels. Blocks
 * is the entry: it makes bridges, streets with houses, two snowball blocks, a crossing and the
 * end, each as a named group that starts at z = 0. Street lays the ground that all but the bridges
 * share, and the other helpers place things upon it. Variety comes from sums over loop counters
 * and block numbers instead of chance, so a block looks the same each time it is built.
 */
using VizezIdud;
using Mood = Engine.Mood;

namespace Content.PloughGame;

/// <summary>The blocks of the road, with the village on both sides.</summary>
public static class PloughRoad
{
    private const float Length = GameDefine.BLOCK_SIZE, Half = GameDefine.BLOCK_HALFWID;

    /// <summary>How far one sees to the sides.</summary>
    private const float Side = 26;

    /// <summary>For whom each level clears the road.</summary>
    public static readonly Job[] Jobs =
    [
        new() { Name = "Fresh snow", Host = "the baker", Toy = "baker" },
        new() { Name = "Parked cars", Host = "the postman", Toy = "postman" },
        new() { Name = "Icicles", Host = "the school", Toy = "schoolgirl" },
        new() { Name = "Throwing snowmen", Host = "grandmother", Toy = "grandmother" },
        new() { Name = "Crossroads", Host = "the doctor", Toy = "doctor" },
        new() { Name = "Snowball alley", Host = "the farmer", Toy = "farmer", Hour = 1 },
        new() { Name = "Slalom", Host = "the mountain guide", Toy = "scout", Hour = 1 },
        new() { Name = "Market day", Host = "the chef", Toy = "chef", Hour = 1 },
        new() { Name = "Rush hour", Host = "the fire station", Toy = "firefighter", Hour = 1 },
        new() { Name = "The long night", Host = "the king", Toy = "king", Hour = 2 },
    ];

    private static readonly Color Snow = Color.Rgb(0xD3DFF6), Drift = Color.Rgb(0xC3D1EF), Road = Color.Rgb(0x837CAE), Paint = Color.Rgb(0xE8C46A),
        Ice = Color.Rgb(0x9CCBEA);

    /// <summary>What stands on the left and on the right of the blocks "House1" and so on.</summary>
    private static readonly (string Left, string Right, float Size)[] Streets =
    [
        ("cottage", "cottage", 2.5f), ("shop", "cottage", 2.5f), ("school", "shop", 2.3f), ("fruit stall", "flower stall", 2.2f),
        ("townhouse", "townhouse", 2.4f), ("pine", "pine", 2.6f),
    ];

    [Scene("divivezeri/vizezidud/prefab/levelcomponents/vizezidudres.prefab")]
    public static void Blocks(Place blocks)
    {
        for (var i = 1; i <= GameDefine.NUM_BRIDGE; i++) AddBridge(blocks, i);
        for (var i = 0; i < Streets.Length; i++)
        {
            // Names count from 1 and the table from 0: House1 takes the first row. The number
            // given to Street merely varies drifts and banks.
            var (left, right, size) = Streets[i];
            Beside(Street(blocks, $"House{i + 1}", i), left, right, size);
        }

        foreach (var number in new[] { GameDefine.SnowBallRight, GameDefine.SnowBallLeft })
        {
            var block = Street(blocks, $"House{number}", number);
            var site = block.Group("carSite").At(9.9f, 0, Length / 2);
            block.With<EmitSnowBall>(ball => ball.carSite = site.Object.Transform);
            foreach (var (x, z) in new[] { (-14f, 3f), (-12.5f, 14f), (13f, 2.5f), (14.5f, 14.5f) }) block.Put("crowd/pine").At(x, 0, z).Sized(2.4f);
        }

        AddCrossing(Street(blocks, $"House{GameDefine.Crossing}", 0, isCrossing: true));
        AddEnd(Street(blocks, "HouseEnd", 1));
    }

    /// <summary>Road, kerbs and the snow beside them.</summary>
    private static Place Street(Place blocks, string name, int number, bool isCrossing = false)
    {
        var block = blocks.Group(name);
        // The layers are stacked in small steps, snow at -0.06, drifts at -0.04, road at 0 and
        // paint at 0.015. At equal heights they would flicker through each other.
        var paving = new Paving().Area(-Side, 0, Side, Length, -0.06f, Snow).Area(-Half, 0, Half, Length, 0, Road);
        for (var i = 0; i < 8; i++)
        {
            // Even drifts lie on the left and odd ones on the right, 9 to 17 from the middle. In
            // block 1 the first has x = -14, z = 2 and size 1.5, the second x = 10, z = 7 and size
            // 1.9.
            var x = (i % 2 * 2 - 1) * (9 + (i + number) * 5 % 9);
            var z = 2f + i * 5 % 14;
            var size = 1.1f + (i + number) % 3 * 0.4f;
            paving.Fan(-0.04f, Drift,
                [.. Enumerable.Range(0, 14).Select(k => (x + MathF.Sin(k * MathF.Tau / 14) * size * 1.6f, z + MathF.Cos(k * MathF.Tau / 14) * size * 0.8f))]);
        }

        if (isCrossing)
        {
            paving.Area(-Side, 1.4f, Side, 7.1f, 0.01f, Road);
            for (var x = -Side + 1; x < Side; x += 3.4f) paving.Area(x, 4.12f, x + 1.7f, 4.38f, 0.015f, Paint);
            for (var x = -Half + 0.5f; x < Half; x += 1.5f) paving.Area(x, 8, x + 0.8f, 9.6f, 0.015f, Paving.White);
        }

        // Dashes and gaps are both 1.7 long. Starting at half a gap lets the line run on evenly
        // into the next block if the length is a multiple of 3.4. On a crossing it starts at 10.7,
        // beyond the white stripes that end at 9.6.
        for (var z = isCrossing ? 10.7f : 0.85f; z < Length; z += 3.4f) paving.Area(-0.14f, z, 0.14f, z + 1.7f, 0.015f, Paint);
        paving.On(block.Group("Paving"));
        var banks = block.Sculpt("Banks", bank =>
        {
            for (var z = 0.5f; z < Length; z++)
            {
                // Leaves out the lumps from 1.5 to 7.5, where the side road between 1.4 and 7.1
                // needs a way through the banks.
                if (isCrossing && z is > 1 and < 8) continue;
                foreach (var side in new[] { -1, 1 })
                {
                    var size = .62f + (int)(z * 7 + side + number) % 4 * .09f;
                    bank.Ball(size * 1.1f, size * .75f, size).At(side * (Half + .5f), .05f, z).Cloth((int)z % 2 == 0 ? 0xDCE6F8 : 0xCBD9F3);
                }
            }
        }, 0.7f);
        banks.Object.Get<MeshRenderer>()!.CastsShadow = false;
        return block;
    }

    private static void Beside(Place block, string left, string right, float size)
    {
        block.Put($"crowd/{left}").At(-10.6f, 0, 5).Turned(125).Sized(size);
        block.Put($"crowd/{right}").At(10.6f, 0, 12.5f).Turned(-125).Sized(size);
        block.Put("crowd/street lamp").At(-8, 0, 13.5f).Sized(1.6f);
        block.Put("crowd/pine").At(9.6f, 0, 3).Sized(1.9f);
        block.Put("crowd/pine").At(-13, 0, 14).Sized(2.2f);
    }

    /// <summary>Over a frozen river. Somebody has cleared it already.</summary>
    private static void AddBridge(Place blocks, int number)
    {
        var bridge = blocks.Group($"Bridge{number}");
        var paving = new Paving().Area(-Side, 0, Side, Length, -0.9f, Ice).Area(-Half, 0, Half, Length, 0, Road);
        for (var i = 0; i < 7; i++)
        {
            // The last term comes to 0, 3 or 6, so the scratches lie 9, 12 or 15 from the middle,
            // on alternating sides. On the first bridge the second one is at x = 12, z = 6.
            var x = (i % 2 * 2 - 1) * (9 + i * number * 3 % 9);
            var z = 1f + i * 5 % 15;
            paving.Band(0.16f, -0.86f, Paving.White, (x - 1.4f, z), (x - 0.3f, z + 0.4f), (x + 1.2f, z - 0.1f));
        }

        for (var z = 0.85f; z < Length; z += 3.4f) paving.Area(-0.14f, z, 0.14f, z + 1.7f, 0.015f, Paint);
        paving.On(bridge.Group("Paving"));
        bridge.Sculpt("Walls", static wall =>
        {
            foreach (var side in new[] { -1, 1 })
            {
                wall.Box(.7f, 1.9f, Length, .1f).At(side * (Half + .35f), 0, Length / 2).Plastic(0xB9A7C9);
                for (var z = .6f; z < Length; z += 1.2f) wall.Ball(.46f, .26f, .7f).At(side * (Half + .35f), 1, z).Cloth(0xE4ECFA);
            }
        }, 0.8f);
        // The lamps move on by 3 with each bridge, to 7 on the first and 10 on the second, so more
        // bridges need blocks long enough for them.
        foreach (var side in new[] { -1, 1 }) bridge.Put("crowd/street lamp").At(side * 7, 0.9f, 4 + number * 3).Sized(1.5f);
    }

    private static void AddCrossing(Place block)
    {
        var light = block.Put("toys/traffic light").At(-7.6f, 0, 0.4f).Turned(180).Sized(1.7f);
        block.With<CrossRoad>(road =>
        {
            // These numbers stand for the templates car4 to car6 in PloughParts, the ones that
            // drive across.
            road.arCar = [4, 5, 6];
            road.red = light.Object.Transform.Find("red")!.Object;
            road.green = light.Object.Transform.Find("green")!.Object;
        });
        // CrossRoad is given red and green but not yellow, so yellow is put out here.
        light.Object.Transform.Find("yellow")!.Object.SetActive(false);
        block.Put("crowd/townhouse").At(-11, 0, 13).Turned(120).Sized(2.3f);
        block.Put("crowd/townhouse").At(11, 0, 13).Turned(-120).Sized(2.3f);
    }

    /// <summary>Behind a last wall of snow they wait.</summary>
    private static void AddEnd(Place end)
    {
        end.Put("toys/shop").At(0, 0, 27).Turned(180).Sized(3.6f);
        Beside(end, "cottage", "cottage", 2.5f);
        var wall = end.Group("Wall");
        for (var i = 0; i < 30; i++)
        {
            // Three rows of ten, each higher one with smaller lumps and the middle one shifted by
            // half a lump, like bricks. Lump 13 is in row 1 at x = -1.35, height 0.8 and depth
            // 10.1.
            var row = i / 10;
            var x = i % 10 - 4.5f;
            wall.Put($"crowd/ploughed snow{i % 3 + 1}").At((x + row % 2 * 0.5f) * 1.35f, row * 0.8f, 9.6f + i % 2 * 0.5f).Turned(i * 67)
                .Sized(2.3f - row * 0.3f);
        }

        // The plough comes to rest in the middle.
        var people = new[] { "boy", "painter", "gardener", "dog", "girl" };
        // Five guests stand in a shallow arc: x runs from -4.2 to 3.8 in steps of 2, and z is 20.4
        // in the middle but 19 at both ends.
        for (var i = 0; i < people.Length; i++) Guest(people[i], i * 2 - 4.2f, 20.4f - MathF.Abs(i - 2) * 0.7f, i % 2 == 0 ? "cheer" : "applaud");
        // One hidden host for each job, all on the same spot and in the order of Jobs, so that an
        // index fits both. ToArray is needed because Select alone would not create them yet.
        var hosts = Jobs.Select(job => Guest(job.Toy, 2.4f, 17.4f, "cheer").Sized(1.9f).Hidden().Object).ToArray();
        end.With<Welcome>(welcome => (welcome.hosts, welcome.wall) = (hosts, wall.Object.Transform));

        Place Guest(string toy, float x, float z, string motion) => end.Put($"toys/{toy}").At(x, 0, z).Turned(180 - x * 4).Sized(1.6f).Plays(motion)
            .Feels(Mood.Grin);
    }
}
