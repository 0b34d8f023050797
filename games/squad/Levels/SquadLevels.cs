/*
 * Describes the eight lanes as data and turns them into prefabs: All yields one parcel for the
 * game they share and one for each plan, numbered from 1 in the order of Plans. Game sets up the
 * swarm, camera, sounds, drops and effects and hands them to the level's component. Build walks a
 * plan's rows from near to far, keeps a running z and lets each Row place itself there; finish and
 * castle follow from the last z, and Surround fills the sides up to it. Positions come from fixed
 * arithmetic, so a lane comes out the same each time.
 */
using DurOredOza;

namespace Content.SquadGame;

/// <summary>A lane through the land of sweets, and what lies on it.</summary>
public static class SquadLevels
{
    private const string Home = "divivezeri/duroredoza/prefab/levelcomponents/";
    /// <summary>
    /// Distances along z. First is where the opening row lies, the To values are added before a row
    /// of that kind, and Finish is how far the line lies before the castle. Without stars, rows of
    /// sugar, gates and sugar stand at 17, 29 and 52.
    /// </summary>
    private const float Floor = 0.1f, First = 17, ToCubes = 23, ToGates = 12, ToFarCubes = 33, ToCastle = 24, Finish = 7;

    /// <summary>How much longer the lane is where a star floats beside it, and where that is: the first one is on the way, the second is not.</summary>
    private const float Detour = 6, Aside = 3, Soon = 4, Later = 6;

    private static readonly string[] Sweets = ["lolly", "cupcake", "ice cream", "doughnut", "lolly", "cake", "candy", "cupcake"];

    /// <summary>By what they are for: a click, a gun, better, a cube, lost, worse, won.</summary>
    private static readonly string[] Sounds = ["click 1", "snap", "power up", "crunch", "loss short", "debuff", "win short"];

    private static readonly string[] Strewn = ["sprinkles", "sugar hearts", "sugar stars"];

    /// <summary>
    /// The empty side of a row of gates: nothing is put there, so the swarm can pass beside the
    /// other gate and take nothing.
    /// </summary>
    private static readonly Gate? None = null;

    /// <summary>
    /// Build picks mood and light by a plan's place in this list, and the page states the count as
    /// Levels, so moving or adding a plan touches both. Each plan needs a row of cubes after its
    /// first row, since Build reads sugar[0]. A bare number is a cube without a gun; new(12, 3) is
    /// a cube of 12 with the third gun in it.
    /// </summary>
    private static readonly Plan[] Plans =
    [
        new("Small numbers", "Hold and steer", Sugar(12, 25, 3, 60), Sugar(30, 3, 5, 30), Sugar(4, 40, 20, 4)),
        new("One more", "Two are twice as strong", Sugar(12, 4, 20, 30), Choice(More, None), Sugar(40, 10, 30, 9), Sugar(10, 60, 8, 40)),
        new("Blue and red", "Signs before numbers", Sugar(4, 20, 5, 30), Choice(Rhythm(500), Rhythm(-500)), Sugar(9, 20, 60, 10),
            Choice(Range(-1000), Range(2000)), Sugar(16, 30, 14, 60), Sugar(60, 14, 40, 15)),
        new("What is inside", "One cube carries a better gun", Sugar(4, 9, 6, 30), Choice(None, More), Sugar(60, new(12, 3), 40, 9), Sugar(40, 55, 50, 90),
            Sugar(58, 99, 99, 60)),
        new("Broad shoulders", "Wide or fast?", Sugar(4, 20, 20, 5), Choice(More, Rhythm(500)), Sugar(10, 30, 10, 30), Choice(More, Rhythm(500)),
            Sugar(12, 11, 30, 60),
            Choice(More, Range(2000)), Sugar(24, 23, 60, 40), Sugar(60, 40, 24, 22)),
        new("Rollers", "Let go to let them pass", Sugar(12, 5, 20, 30), new Rolls(2.4f), Choice(More, None), Sugar(40, 12, 30, 11), new Slides(30, 2),
            new Rolls(3.2f),
            Sugar(12, 60, 10, 40)),
        new("All at once", "Think two rows ahead", Sugar(6, 9, 9, 5), Choice(None, More), Sugar(60, new(12, 2), 30, 11), Choice(Rhythm(500), More),
            Sugar(48, 60, 40, 24),
            Choice(More, Rhythm(750)), Sugar(99, new(48, 4), 90, 60), Choice(None, More), Sugar(200, 240, 180, 150), Sugar(240, 300, 240, 200)),
        new("Three ways", "Side drops open the neighbours", Sugar(5, 20, 20, 6), Choice(Fan, new(ColliderType.GUN, 2)), Sugar(12, 30, 12, 30),
            Choice(More, Rhythm(500)),
            Sugar(12, 11, 30, 60), Choice(More, Range(2000)), Sugar(24, 23, 60, 40), Sugar(60, 40, 24, 22)),
    ];

    /// <summary>
    /// The 1 is shown on the sign as +1 and has to stay 1 to be true, since SwarmPlan.With adds one
    /// member whatever Num says.
    /// </summary>
    private static Gate More => new(ColliderType.PEOPLE, 1);

    /// <summary>
    /// Num has to be above zero, as Gates.Add picks the look of a good gate by it.
    /// </summary>
    private static Gate Fan => new(ColliderType.TRIPLE, 1);

    [Parcels]
    public static IEnumerable<Parcel> All() =>
        [Parcel.Of(Home + "games.prefab", Game), .. Plans.Select((plan, i) => Parcel.Of($"{Home}{i + 1}.prefab", level => Build(level, plan, i + 1)))];

    private static Row Sugar(Cube a, Cube b, Cube c, Cube d) => new Cubes([a, b, c, d]);

    private static Row Choice(Gate? left, Gate? right) => new Gates(left, right);

    /// <summary>
    /// This is taken off the pause between shots: SwarmPlan counts 500 as 500 * 0.0004 = 0.2 less
    /// and -500 as 0.2 more, kept within 0.1 to 0.4.
    /// </summary>
    private static Gate Rhythm(int by) => new(ColliderType.FIRERATE, by);

    /// <summary>
    /// SwarmPlan counts 2000 as 2000 * 0.005 = 10 more range and -1000 as 5 less, kept within 18 to
    /// 40.
    /// </summary>
    private static Gate Range(int by) => new(ColliderType.DISTANCE, by);

    /// <summary>
    /// The level's component comes last, because it takes references to the objects made above it.
    /// </summary>
    private static void Game(Place root)
    {
        // The swarm lies 0.4 below the lane's surface and the bee 0.4 above the swarm, which puts
        // the bee back at Floor.
        var swarm = root.Group("Swarm").At(0, Floor - 0.4f, 0);
        var bee = swarm.Group("Bee").At(0, 0.4f, 0);
        var figure = bee.Put("close/honey scout").Sized(0.74f).Plays("idle").Knows("idle", "run", "wave", "sad");
        var guns = figure.Group("Guns").At(0.3f, 0.85f, 0.55f).Sized(1.3f);
        // The bee carries all the guns at once, hidden, in the order of Guns.Names, so the order
        // of children follows the gun numbers.
        foreach (var gun in Guns.Names) guns.Put($"toys/{gun} honey gun").Hidden().Group("Mouth").At(0, 0, 0.5f);
        bee.With<Gun>(member => (member.GunParent, member.Human) = (guns.Object.Transform, figure.Object.Transform));
        var hum = swarm.Sound("bee loop").With<SoundSource>(sound => (sound.Loops, sound.PlaysWhenEnabled) = (true, true));
        swarm.With<Player>(made => made.Hum = hum.Object.Get<SoundSource>()!);

        var eye = root.Camera(7.4f, -15, 14).With<Camera>(eye => eye.FieldOfView = 34)
            .With<FixedFollowCamera>(eye => (eye.target, eye.smoothTime) = (swarm.Object.Transform, 0));
        root.Touch<MoveControl>();
        root.Song("toy march");
        var voice = root.Group("Voice").Part<SoundSource>(source => source.PlaysWhenEnabled = false);
        // The clips go in by the order of Sounds, so a new one in the middle shifts the places of
        // those after it.
        root.With<SoundManager>(made => (made.clipCommonList, made.audioSource) = ([.. Sounds.Select(root.SoundOf)], voice));

        // Gun numbers start at 1, so the drop for gun n is at n - 1 in this list. Its size grows
        // from 1.2 for the first to 1.6 for the fifth.
        var drops = Enumerable.Range(1, Guns.Names.Length).Select(gun =>
        {
            var drop = root.Group("Drop").With<Bullet>(bullet => bullet.Gun = gun).Hidden();
            drop.Put("toys/honey drop").Sized(1.1f + gun * 0.1f);
            return drop.Object.Get<Bullet>()!;
        }).ToList();
        var rays = root.Flat("skin/effect/rays", 1).Named("Rays").Sized(6).Hidden();

        var tips = root.Room("startTips", 0, 0, 720, 1280);
        tips.Picture("skin/hint/arrow", 160, 930, 64, 64).Turned(0, 0, 90);
        tips.Picture("skin/hint/arrow", 496, 930, 64, 64).Turned(0, 0, -90);
        tips.Picture("skin/hint/point", 390, 1000, 116, 96);
        var lane = root.Group("Lane");
        root.Picture("skin/pill/dark", 290, 106, 140, 44);
        var marks = Enumerable.Range(0, 3).Select(i => root.Picture("portraits/star", 300 + 42 * i, 110, 36, 36).Object.Get<Image>()!).ToArray();
        root.With<DurOredOzaLevelEnter>(level =>
        {
            level.parentObj = lane.Object;
            level.cameras = eye.Object.Transform;
            level.startTips = tips.Object;
            level.Rays = rays.Object.Transform;
            level.bulletPrefabList = drops;
            level.bg = Strew(root);
            level.Marks = marks;
            level.bgTextureList = [.. Strewn.Select(name => root.SpriteOf($"skin/pattern/{name}"))];
            level.passEffect = Effect("magic");
            level.cubeBreakEffect = Effect("chips");
            level.cubeAttackEffect = Effect("hit");
            level.successEffect = Effect("confetti");
        });

        SceneObject Effect(string name) => root.Art<SceneObject>($"effects/{name}");
    }

    /// <summary>Lies on the icing.</summary>
    private static MeshRenderer Strew(Place root)
    {
        // One quad, 80 wide, from z -40 to 400, which is past the longest lane with its castle at
        // 216. Dividing positions by Size gives one picture for each 5 units instead of one
        // stretched over all. Above keeps it over the icing patches at 0.02 and under the lane
        // pieces put at 0.1.
        const float Half = 40, Long = 400, Size = 5, Above = 0.04f;
        var mesh = new Mesh { Name = "Strewn" };
        foreach (var (x, z) in new[] { (-Half, -Half), (-Half, Long), (Half, Long), (Half, -Half) })
        {
            mesh.Positions.Add(new(x, Above, z));
            mesh.Normals.Add(Vector3.UnitY);
            mesh.Uvs.Add(new(x / Size, z / Size));
            mesh.Colors.Add(Color.White.Packed);
        }

        mesh.Triangles.AddRange([0, 1, 2, 0, 2, 3]);
        // It is see-through, so it writes no depth: otherwise its empty parts could hide things
        // drawn after it.
        var look = new Material("lit") { Blending = Blending.Alpha, Queue = Material.Queues.Clear, WritesDepth = false };
        look.SetKeyword("PICTURE", true);
        return root.Group("bg").Part<MeshRenderer>(shown =>
        {
            shown.Mesh = mesh;
            shown.Material = look;
            shown.CastsShadow = false;
        });
    }

    /// <summary>
    /// In the first plan the rows stand at 17, 46 and 75, the stars at 21 and 52, the finish at 92
    /// and the castle at 99. Each star widens the gap it lies in by Detour.
    /// </summary>
    private static void Build(Place level, Plan plan, int number)
    {
        var isEvening = number is 4 or 8;
        var isWinter = number is 6 or 7;
        var mood = isEvening ? "dusk" : isWinter ? "snow road" : number == 5 ? "dawn" : "candy fair";
        level.Signs("Get to the castle", plan.Hint, $"{number} · {plan.Name}");
        // Its sky and light; below the icing it isn't seen.
        var ground = level.Ground(mood).At(0, -0.2f, 0).With<SceneLight>(light =>
        {
            light.Surroundings.FogEnd = 130;
            light.Surroundings.ShadowDistance = 40;
            light.Surroundings.ShadowSoftness = 0.06f;
        });
        // The last light falls on those who run away from us.
        if (isEvening)
            ground.With<SceneLight>(light => (light.Surroundings.ToSun, light.Surroundings.Sun) = (new(-0.5f, 0.8f, -1), new(1.16f, 1, 0.92f)));
        // The mood's own scenery would stand among what Surround puts beside the lane. A mood
        // without any is fine too.
        var scenery = ground.Object.Transform.Find("scenery");
        if (scenery != null) scenery.Object.SetActive(false);

        var z = First;
        // Once a row had a range gate, later cubes keep the longer gap, whichever gate was taken.
        // By SwarmPlan's count a gap of 23 leaves only 23 - 0.6 - 1.3 = 21.1 for shooting, so a
        // range of 40 would be wasted there.
        var reachesFar = false;
        // Starts at 1, since a star is placed from the row before it and the first row has none.
        var sugar = Enumerable.Range(1, plan.Rows.Length - 1).Where(i => plan.Rows[i] is Cubes).ToArray();
        foreach (var (i, row) in plan.Rows.Index())
        {
            var isFirst = i == sugar[0];
            if (row is Cubes { Numbers: var cubes } && (isFirst || i == sugar[^1]))
            {
                // Indexes 2 and 3 are the right half of the lane. The first star goes to the side
                // of the smallest number and the last to the other side: with the smallest at
                // index 0 they float at -3 and 3. A single row of cubes counts as the first.
                var easiest = Array.IndexOf(cubes, cubes.MinBy(static cube => cube.Number));
                level.Flat("portraits/star", 3, 1.5f, 1.5f).At(easiest > 1 == isFirst ? Aside : -Aside, 1.2f, z + (isFirst ? Soon : Later)).With<LaneStar>();
                z += Detour;
            }

            if (i > 0) z += row is not Cubes ? ToGates : reachesFar ? ToFarCubes : ToCubes;
            // Set after z has moved, so it counts only from the next row on.
            reachesFar |= row is Gates { ChangesRange: true };
            row.Build(level, z);
        }

        var end = z + ToCastle;
        level.Group("End").At(0, Floor, end - Finish).With<ColliderObject>(line => line.colliderType = ColliderType.END);
        level.Put("toys/candy castle").At(0, 0, end).Turned(180).With<Castle>();
        Surround(level, end, isWinter);
    }

    private static void Surround(Place level, float end, bool isWinter)
    {
        var (earth, icing) = isWinter ? (Color.Rgb(0xDDE9F8), Color.Rgb(0xF6FAFF)) : (Color.Rgb(0xF9B0CB), Color.Rgb(0xFDC9DB));
        var paving = new Paving().Area(-90, -30, 90, end + 120, 0, earth);
        for (var i = 0; i < end / 3; i++)
        {
            // Patches take turns left and right, 7 to 17 from the middle: i of 0, 1 and 2 gives
            // -7, 14 and -10.
            var x = (i % 2 * 2 - 1) * (7 + i * 7 % 11);
            var z = i * 3.4f - 10;
            var size = 1.6f + i * 5 % 4 * 0.5f;
            // Twelve corners of an ellipse, 1.4 times as wide as it is long, just above the earth
            // at 0.
            paving.Fan(0.02f, icing, [.. Enumerable.Range(0, 12)
                .Select(corner => (x + size * 1.4f * MathF.Sin(corner * MathF.Tau / 12), z + size * MathF.Cos(corner * MathF.Tau / 12)))]);
        }

        paving.On(level.Group("Icing"));
        for (var z = -10f; z < end; z += 10) level.Put("toys/candy lane").At(0, Floor, z);
        // Whole division of i sets the sweets in pairs, one on each side, 4.4 apart. The four
        // extra carry them past the castle: with end at 99 the last pair begins at 103.6.
        for (var i = 0; i < end / 2.2f + 4; i++)
        {
            var side = i % 2 * 2 - 1;
            // Steps of 3 through eight names reach each one before any comes again: 0, 3, 6, 1, 4,
            // 7, 2, 5. With a count that 3 divides, some would never be used.
            level.Put($"toys/{Sweets[i * 3 % Sweets.Length]}").At(side * (6.2f + i * 5 % 7 * 0.5f), 0, -2 + i / 2 * 4.4f).Turned(180 + side * 20)
                .Sized(2.3f + i % 3 * 0.5f);
        }
    }

    private sealed record Plan(string Name, string Hint, params Row[] Rows);
}
