/*
 * Builds the eight levels of the crusher, each from one picture, a fuel time and some texts. Every
 * scene method only calls Build, which sets up ground, belts, screen panel, arm and saw, and then
 * hands the painted blocks to a BreakerManager. The panel has to exist before the saw and the
 * manager, since both are given images from it. AddArm poses three links by geometry and lets a
 * short-lived OrvoTool join them. The constants at the top tie the parts together, so a change to
 * one moves blocks, belts, arm and limits at once.
 */
using ZevireVirevav;

namespace Content.CrusherGame;

/// <summary>The levels of the arm crusher: a building on two belts, pipes at their ends, and behind it all the machine.</summary>
public static class CrusherLevels
{
    /// <summary>
    /// Edge of a block and step between neighbours, so blocks touch without gaps.
    /// </summary>
    private const float Block = 0.4f;
    /// <summary>
    /// The building's foot, the top of the solid bed, the pull zone and the saw's lower limit are
    /// all measured from this height.
    /// </summary>
    private const float BeltTop = 0.56f;
    /// <summary>
    /// Distance from the middle to the outer end of each belt. The belts span 7.1 together, and the
    /// widest pictures, 15 columns, take 6.
    /// </summary>
    private const float BeltEnd = 3.55f;
    /// <summary>
    /// Three links reach 10.8 at most. The farthest saw corner, (3.6, 10.3), is about 9.9 from the
    /// foot, so the arm can still follow there; shorter links or wider limits need this checked
    /// again.
    /// </summary>
    private const float LinkLength = 3.6f;
    private const float SawRadius = 0.55f;

    /// <summary>Where no hand shows it.</summary>
    private const string Steer = "Pull anywhere to steer";

    /// <summary>The arm moves behind the building.</summary>
    private const float ArmDepth = 0.8f;

    /// <summary>
    /// Both lie in the plane of the screen; depth is added where they are used. The distance
    /// between them, about 8.22, decides how far the arm is bent at the start.
    /// </summary>
    private static readonly Vector2 Foot = new(0, 1.1f), Start = new(1.4f, 9.2f);

    /// <summary>
    /// The only level that names trees, so the only one for which AddScenery runs.
    /// </summary>
    [Scene("divivezeri/zevirevirevav/prefab/levelcomponents/level1.prefab")]
    public static void Cottage(Place level) => Build(level, CrusherBuildings.Cottage, 16, "day", "Saw down the house", tall: "oak", low: "pine");

    [Scene("divivezeri/zevirevirevav/prefab/levelcomponents/level2.prefab")]
    public static void Rocket(Place level) => Build(level, CrusherBuildings.Rocket, 14, "space camp", "Ground the rocket");

    [Scene("divivezeri/zevirevirevav/prefab/levelcomponents/level3.prefab")]
    public static void Castle(Place level) => Build(level, CrusherBuildings.Castle, 12.5f, "castle yard", "Storm the castle", "What hangs in the air falls");

    [Scene("divivezeri/zevirevirevav/prefab/levelcomponents/level4.prefab")]
    public static void Robot(Place level) => Build(level, CrusherBuildings.Robot, 11, "factory", "Take the robot apart", Steer);

    [Scene("divivezeri/zevirevirevav/prefab/levelcomponents/level5.prefab")]
    public static void Cake(Place level) => Build(level, CrusherBuildings.Cake, 10, "kitchen table", "Cut the whole cake", Steer);

    [Scene("divivezeri/zevirevirevav/prefab/levelcomponents/level6.prefab")]
    public static void Shelf(Place level) => Build(level, CrusherBuildings.Shelf, 10.8f, "playroom", "Clear the shelves", "Steel stays, toys don't");

    [Scene("divivezeri/zevirevirevav/prefab/levelcomponents/level7.prefab")]
    public static void Lanterns(Place level) => Build(level, CrusherBuildings.Lanterns, 11.2f, "night garden", "Drop the lanterns", "Cut what they hang from");

    [Scene("divivezeri/zevirevirevav/prefab/levelcomponents/level8.prefab")]
    public static void Ship(Place level) => Build(level, CrusherBuildings.Ship, 10.5f, "harbour", "Scrap the ship", "First the masts, or first the hull?");

    /// <param name="fuel">Seconds of steering.</param>
    /// <param name="place">Fits what is sawn down there.</param>
    private static void Build(Place level, string building, float fuel, string place, string goal, string hint = "", string tall = "", string low = "")
    {
        level.Camera(6.5f, -26.2f, 3);
        // At night it is floodlit, as building sites are.
        level.Ground(place).With<SceneLight>(light => light.Surroundings.Sun = new Surroundings().Sun);
        // Only the tall tree is tested, so a level that names one has to name a low one too.
        if (tall != "") AddScenery(level, tall, low);
        level.Toy("worker").At(-1.5f, 0, 3).Turned(170).Knows("cheer", "sad").Named("Worker");
        AddBelts(level);
        // Blocks, steel frame and coin are put together in this hidden group and then handed on as
        // templates.
        var templates = level.Group("Templates").Hidden();
        var panel = new CrusherPanel(level, goal, hint);

        var saw = AddArm(level);
        saw.With<MoveCtrl>(head =>
        {
            head.scope = panel.Ring;
            head.thumb = panel.Knob;
            head.FuelBar = panel.Fuel;
            head.stars = panel.Stars;
            // 0.56 + 0.33 gives 0.89. The cutting rim, 0.55 wide, then reaches down to 0.34, below
            // the belt top, so the bottom row can be cut.
            head.lowest = new(-3.6f, BeltTop + SawRadius * 0.6f);
            head.highest = new(3.6f, 10.3f);
        });

        // Paint counts heights from 0, so this group supplies the height of the belt. The sound is
        // only made ready here and does not start when the group is enabled.
        level.Group("Building").At(0, BeltTop, 0).With<SoundSource>(sound => (sound.Sound, sound.PlaysWhenEnabled) = (level.SoundOf("wood break"), false))
            .With<BreakerManager>(manager =>
            {
                manager.TotalFuelCount = fuel;
                manager.gameProcessBar = panel.Progress;
                (manager.breakerScene, manager.frame) = Paint(templates, building);
                manager.breakerMtl = new Surface(0.35f, 0.1f);
            });

        var coin = templates.Group("GoldCoin").With<GoldCoin>();
        coin.Put("toys/coin");
        // A coin sounds by being switched on, so no other code has to start it.
        coin.Sound("coin").With<SoundSource>(sound => (sound.PlaysWhenEnabled, sound.Volume) = (true, 0.35f));
        level.Group("Coins").With<LPoolManager>(pools => pools.pools = [new() { template = coin.Object, size = 12, repeat = true }]);

        level.Sings("workshop").With<LevelEnter>(enter => enter.GamePanel = panel.Panel);
    }

    /// <summary>The blocks, and the steel between them, if any.</summary>
    private static (SceneObject Blocks, SceneObject? Frame) Paint(Place templates, string picture)
    {
        var building = templates.Group("Blocks");
        // Stays null for a picture without steel. The loop below uses it only on a steel sign, and
        // then it has been made.
        var frame = picture.Contains(CrusherBuildings.Steel) ? templates.Group("Frame") : null;
        // The pictures carry the line endings of their source file. A leftover carriage return
        // would count as a column and shift every row but the last by 0.2 to the left.
        var rows = picture.ReplaceLineEndings("\n").Split('\n');
        for (var row = 0; row < rows.Length; row++)
            for (var column = 0; column < rows[row].Length; column++)
            {
                var sign = rows[row][column];
                if (sign == CrusherBuildings.Steel)
                    Add(frame!, "crowd/steel block").With<Girder>()
                        .Box(Vector3.One, new(0, 0.5f, 0)).Object.Layer = NameCode.LayerL12;
                else if (CrusherBuildings.Colors.TryGetValue(char.ToLowerInvariant(sign), out var color))
                    Add(building, "crowd/paint block").With<MeshRenderer>(look =>
                    {
                        look.Values.Set("_Color", Color.Rgb(color));
                        // Capitals glow.
                        if (char.IsUpper(sign)) look.Values.Set("_EmissionColor", Color.Rgb(color) * 0.6f);
                    });

                // Centres the row on x 0 and puts the last row at height 0. In the cottage, row 8,
                // column 0 gives x = (0 - 6) * 0.4 = -2.4 and y = (14 - 1 - 8) * 0.4 = 2.
                Place Add(Place parent, string toy) =>
                    parent.Put(toy).Sized(Block).At((column - (rows[row].Length - 1) / 2f) * Block, (rows.Length - 1 - row) * Block, 0);
            }

        return (building.Object, frame?.Object);
    }

    /// <summary>An arch of three links between the foot and the saw.</summary>
    private static Place AddArm(Place level)
    {
        var way = Start - Foot;
        var along = Turn(way);
        // The outer links lean by the same angle to either side of the middle one, so the reach is
        // LinkLength * (1 + 2 * cos bend), solved here for bend. A way of 8.22 gives a cosine of
        // 0.642 and about 50 degrees. The clamp keeps Acos from returning NaN when the way is
        // longer than three links.
        var bend = MathF.Acos(Math.Clamp((way.Length() / LinkLength - 1) / 2, -1, 1)) * (180 / MathF.PI);
        level.Put("toys/arm foot").At(Foot.X, 0, ArmDepth);

        var saw = level.Group("Saw");
        OrvoTool.CreateSaw(saw.Object);
        saw.Object.Tag = NameCode.tag1;
        saw.At(Start.X, Start.Y, 0).With<BaseRotation>(turning => turning.direction = DirectionEnum.Z);
        // Kinematic, so forces from blocks and arm do not move the saw. The anchor lies at the
        // depth of the arm, because the saw itself turns among the blocks at depth 0.
        saw.With<Body3D>(body => body.Kind = BodyKind.Kinematic).With<HingeJoint>(joint => joint.Anchor = new(0, 0, ArmDepth));
        saw.Sound("saw loop").With<SoundSource>(motor =>
        {
            // The loop runs from the start at volume 0, so it is heard only once the volume is
            // raised.
            motor.Loops = true;
            motor.PlaysWhenEnabled = true;
            motor.Volume = 0;
        });
        saw.Put("toys/saw head").At(0, 0, -0.5f).Turned(180).Sized(SawRadius / 0.8f);
        // The wider one cuts, the other one pushes what is loose out of the way.
        var rims = saw.Object.GetAll<CapsuleCollider>();
        // Needs two capsule colliders on the saw by now, and their order matters. Each height is
        // twice its radius, which leaves a capsule no straight part, so both are balls: 0.55 and
        // 0.385 in radius.
        rims[0].IsTrigger = true;
        rims[0].Radius = SawRadius;
        rims[0].Height = 2 * SawRadius;
        rims[1].Radius = SawRadius * 0.7f;
        rims[1].Height = SawRadius * 1.4f;

        var tool = level.Object.Add<OrvoTool>();
        // With along at about -9.8 and bend at 50.1, the links stand at 40.3, -9.8 and -59.9
        // degrees, and their tips add up to the way from foot to saw.
        tool.armEnd = AddLink(level, "Link", along + bend).Object;
        tool.armMid = AddLink(level, "Link ", along).Object;
        tool.armStart = AddLink(level, "Last link", along - bend).Object;
        tool.saw = saw.Object;
        tool.armEnd.Transform.LocalPosition = new(Foot, ArmDepth);
        // Links, saw and the first link's place have to be set before this call. The tool and the
        // middle link made here are destroyed right after it, so nothing later may hold on to
        // them.
        tool.AddArm();
        tool.armMid.DestroyNow();
        tool.DestroyNow();
        // It hung at the tip for a moment; its own middle lies among the blocks.
        saw.At(Start.X, Start.Y, 0);
        return saw;
    }

    /// <summary>
    /// The link's origin is its lower end, with the collider's centre half a length up and "Next"
    /// at the tip, so a turn swings the link about its joint.
    /// </summary>
    private static Place AddLink(Place level, string name, float turn)
    {
        var link = level.Group(name).Turned(0, 0, turn).With<Body3D>(body => body.Mass = 1);
        link.Zone(new(0.4f, LinkLength, 0.3f), new(0, LinkLength / 2, 0));
        link.Object.Layer = NameCode.LayerL16;
        link.Group("Next").At(0, LinkLength, 0);
        link.Put("toys/arm link");
        return link;
    }

    /// <summary>
    /// Degrees from straight up, positive to the left, as a turn about Z counts them: (1.4, 8.1)
    /// gives about -9.8.
    /// </summary>
    private static float Turn(Vector2 way) => MathF.Atan2(-way.X, way.Y) * (180 / MathF.PI);

    private static void AddBelts(Place level)
    {
        var belts = level.Group("Belts");
        const float size = BeltEnd / 2 / 1.7f;
        // Four conveyors, 1.775 apart, fill the length from -3.55 to 3.55. Their own belt is
        // removed, because the two moving belts are built below.
        foreach (var x in new[] { -1.5f, -0.5f, 0.5f, 1.5f })
            belts.Put("toys/conveyor").At(x * BeltEnd / 2, 0, 0).Sized(size).Object.Transform.Find("belt")!.Object.DestroyNow();
        foreach (var side in new[] { -1, 1 })
        {
            belts.Group("Belt").With<MeshRenderer>(belt => (belt.Mesh, belt.Material) = (BeltMesh(side), BeltLook)).With<Converyor>();
            var pipe = level.Group("Pipe").At(side * (BeltEnd + 0.4f), 0, 0).With<Pipeline>();
            // On the right the zone runs from 3.6 to 5.3, so it begins just past the belt's end at
            // 3.55; the left one mirrors it.
            pipe.Zone(new(1.7f, 2, 1.6f), new(side * 0.5f, 1, 0));
            pipe.Put("toys/suction pipe").At(-side * 0.4f, 0, 0).Turned(side < 0 ? 0 : 180);
            level.Group("Edge").At(side * 7, 7, 0).With<ClearBreaker>().Zone(new(3, 20, 6));
        }

        // One unit high and centred half a unit down, so its top is level with the belt.
        level.Group("Belt bed").At(0, BeltTop - 0.5f, 0).Box(new(2 * BeltEnd, 1, 2));
        var pull = level.Group("Belt pull").At(0, BeltTop + 0.3f, 0);
        // Covers the space from the belt top to 0.6 above it, one and a half blocks, on a layer of
        // its own.
        pull.Zone(new(2 * BeltEnd, 0.6f, 1.6f)).Object.Layer = NameCode.LayerL15;
    }

    /// <summary>Front and top of a belt that runs outwards.</summary>
    private static Mesh BeltMesh(int side)
    {
        const float front = -0.48f, back = 0.48f, edge = 0.2f, pictureLength = 5;
        var mesh = new Mesh { Name = "Belt" };
        Add(new(0, BeltTop - edge, front), new(0, edge, 0), -Vector3.UnitZ);
        Add(new(0, BeltTop, front), new(0, 0, back - front), Vector3.UnitY);
        return mesh;

        void Add(Vector3 start, Vector3 over, Vector3 normal)
        {
            var first = mesh.Positions.Count;
            foreach (var (along, up) in new[] { (0, 0), (0, 1), (1, 1), (1, 0) })
            {
                mesh.Positions.Add(start + new Vector3(side * along * BeltEnd, 0, 0) + up * over);
                mesh.Normals.Add(normal);
                // The picture repeats every 5 units, so a belt of 3.55 shows 0.71 of it and the
                // bars keep their width if BeltEnd changes.
                mesh.Uvs.Add(new(up, -along * BeltEnd / pictureLength));
                mesh.Colors.Add(0xFFFFFF);
            }

            // The left belt is a mirror image, which reverses the order of its corners. Swapping
            // two of them keeps its faces turned to the same side as on the right.
            mesh.Triangles.AddRange(side > 0 ? [first, first + 1, first + 2, first, first + 2, first + 3]
                : [first, first + 2, first + 1, first, first + 3, first + 2]);
        }
    }

    /// <summary>Rubber with bright bars across.</summary>
    private static readonly Material BeltLook = new("lit", texture: PaintBelt());

    private static Texture PaintBelt()
    {
        // 80 is a multiple of the 8 rows from bar to bar, so the pattern joins without a seam
        // where it repeats.
        var picture = new Texture(4, 80) { Name = "Belt", IsRepeated = true };
        for (var y = 0; y < picture.Height; y++)
            for (var x = 0; x < picture.Width; x++) picture[x, y] = Color.Rgb(y % 8 < 2 ? 0xFCE24F : 0x3A3152);
        return picture;
    }

    private static void AddScenery(Place level, string tall, string low)
    {
        // The turn is taken from x, so copies of one tree show different sides and look the same
        // on every start.
        foreach (var (x, z, size) in new[] { (-6.5f, 13f, 1.7f), (5.6f, 11, 1.5f), (-3.8f, 24, 2), (8.4f, 22, 2.1f), (2.6f, 30, 1.9f) })
            level.Toy(tall).At(x, 0, z).Turned(x * 40).Sized(size);
        foreach (var (x, z) in new[] { (-3.6f, 6f), (3.9f, 5), (1.6f, 14) }) level.Toy(low).At(x, 0, z).Turned(180 + x * 12);
        foreach (var (x, y, z) in new[] { (-6f, 15f, 34f), (7, 17, 38), (0, 19, 44) }) level.Put("toys/cloud").At(x, y, z).Sized(2);
    }
}
