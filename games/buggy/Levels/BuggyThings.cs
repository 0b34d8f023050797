/*
 * Builds what lies on the road: parts to take, bottles, obstacles and paint gates. Add turns one
 * name from a course into a place with its zone, its components and its model, and parts go on to
 * Pick, which the prefabs for single parts call too. Pick gives a part its number from BuggyTables
 * and shows it through ShowPart, the same method that fits out the racers, so a part looks alike
 * on the road and on a vehicle. ShowPart models parts around the middle of a vehicle, and Pick
 * shifts some of them back to their own.
 */
using PartsRace;
using Toys;
using static Toys.Palette;

namespace Content.BuggyGame;

// What lies on the road.
public static partial class BuggyLevels
{
    /// <summary>
    /// It has to be a constant, because the attributes below take nothing else.
    /// </summary>
    private const string Pieces = Folder + "elements/obstacles/collectable/";

    /// <summary>
    /// The keys are the names in the courses without their last digit, hence "wheel" although the
    /// kind and the prefabs say wheels.
    /// </summary>
    private static readonly Dictionary<string, CollectableType> Kinds = new()
    {
        ["frame"] = CollectableType.Frame, ["wheel"] = CollectableType.Wheels, ["engine"] = CollectableType.Engine, ["body"] = CollectableType.Body,
    };

    /// <summary>
    /// A key is both the name in a course and the end of the material's name, so "red" paints with
    /// "car_red".
    /// </summary>
    private static readonly Dictionary<string, int> Paints = new() { ["red"] = 0xF05A4A, ["green"] = 0x4CC88A, ["yellow"] = 0xFFC93C };

    /// <summary>
    /// The prefabs cover frame, wheels, engine and body at levels 1 to 3. They are built by the
    /// same Pick as the parts that Add lays on a way, so a change there reaches both.
    /// </summary>
    [Scene(Pieces + "frame1.prefab")] public static void Frame1(Place part) => Pick(part, CollectableType.Frame, 1);
    [Scene(Pieces + "frame2.prefab")] public static void Frame2(Place part) => Pick(part, CollectableType.Frame, 2);
    [Scene(Pieces + "frame3.prefab")] public static void Frame3(Place part) => Pick(part, CollectableType.Frame, 3);
    [Scene(Pieces + "wheels1.prefab")] public static void Wheels1(Place part) => Pick(part, CollectableType.Wheels, 1);
    [Scene(Pieces + "wheels2.prefab")] public static void Wheels2(Place part) => Pick(part, CollectableType.Wheels, 2);
    [Scene(Pieces + "wheels3.prefab")] public static void Wheels3(Place part) => Pick(part, CollectableType.Wheels, 3);
    [Scene(Pieces + "engine1.prefab")] public static void Engine1(Place part) => Pick(part, CollectableType.Engine, 1);
    [Scene(Pieces + "engine2.prefab")] public static void Engine2(Place part) => Pick(part, CollectableType.Engine, 2);
    [Scene(Pieces + "engine3.prefab")] public static void Engine3(Place part) => Pick(part, CollectableType.Engine, 3);
    [Scene(Pieces + "body1.prefab")] public static void Body1(Place part) => Pick(part, CollectableType.Body, 1);
    [Scene(Pieces + "body2.prefab")] public static void Body2(Place part) => Pick(part, CollectableType.Body, 2);
    [Scene(Pieces + "body3.prefab")] public static void Body3(Place part) => Pick(part, CollectableType.Body, 3);

    /// <summary>
    /// Cuts off the last letter before it looks among the kinds: "frame1" is found as "frame",
    /// while "crates" becomes "crate" and "red" becomes "re", and neither is there. An empty name
    /// throws, since there is nothing to cut off.
    /// </summary>
    private static bool IsPart(string name) => name is "skis" or "propeller" or "tracks" or "plough" || Kinds.ContainsKey(name[..^1]);

    /// <param name="turned">The road leads along x here.</param>
    private static void Add(Place way, string name, float x, float y, float z, bool turned)
    {
        var at = way.Group(name).At(x, y, z);
        switch (name)
        {
            case "skis":
                Pick(at, CollectableType.WaterSkis, 4);
                break;
            case "propeller":
                Pick(at, CollectableType.WaterPropeller, 4);
                break;
            case "tracks":
                Pick(at, CollectableType.SnowTracks, 5);
                break;
            case "plough":
                Pick(at, CollectableType.SnowPlough, 5);
                break;
            case "turbo":
                // The good mark alone, renamed from "Upgrade", since a bottle has no worse and
                // better.
                Shine(at, true).Named("Ring");
                Touch(at, LayerDefine.LAYER_COLLECTABLE, new(3, 4, 2)).With<NosBottle>().Object.Tag = TagsDefine.TagNos;
                at.Put("toys/turbo bottle").At(0, 0.7f, 0).Turned(200, 0, 12).Sized(2.6f);
                break;
            case "rock":
                Touch(at, LayerDefine.LAYER_OBSTACLE, new(4.6f, 1.5f, 1.6f)).With<CommonObstacle>();
                // The turn comes from the place, so rocks differ and yet stay the same in every
                // race: one at 4 is turned by 200 degrees, one at -1.5 by -75. The zone belongs to
                // the place above the model and does not turn with it.
                at.Put("toys/big rock").Turned(x * 50).Sized(2.7f);
                // A rock gets its sign at height 0 exactly; one set higher or lower goes without.
                if (y == 0) Warn(at, 5);
                break;
            case "totem":
                Touch(at, LayerDefine.LAYER_OBSTACLE, new(3.4f, 5, 1.6f)).With<CommonObstacle>();
                AddTotem(at, 2.4f);
                Warn(at, 9);
                break;
            case "slider":
                // This place replaces the one set above. It lies 3 to the side, half of
                // moveDistance, so a slider listed at 4 starts at 1 and has 6 to go; the two
                // numbers belong together.
                at.At(x - 3, y, z).With<RotatingTottem>(totem =>
                {
                    totem.isLeftRight = turned;
                    totem.moveDistance = 6;
                    totem.time = 1.3f;
                });
                Touch(at, LayerDefine.LAYER_OBSTACLE, new(3, 5, 3)).With<CommonObstacle>();
                AddTotem(at, 2);
                Warn(at, 7.6f);
                break;
            case "crates":
                // Five crates stand in a row round x, 3.4 apart: for x 0 they are at -6.8, -3.4,
                // 0, 3.4 and 6.8. Their zones are 3.3 wide, so gaps of 0.1 are left in a wall
                // about 17 wide.
                for (var i = 0; i < 5; i++)
                {
                    var crate = Touch(way.Group("Crate").At(x + (i - 2) * 3.4f, y, z), LayerDefine.LAYER_OBSTACLE, new(3.3f, 3, 1.4f)).With<Box>();
                    // Vanish sits on the model and not on the crate, whose other child is the
                    // burst of pieces, so the two can go separate ways. The turns run from -14 to
                    // 14 degrees.
                    crate.Put("toys/crate").Turned(i * 7 - 14).Sized(3).With<Vanish>();
                    crate.Burst("pieces").At(0, 1.5f, 0).Sized(2);
                }

                // The crates hang on the way itself, so the named place holds nothing but this one
                // sign for the whole row.
                Warn(at, 5);
                break;
            case "push":
                // A solid box with a mass, not a zone, since it has to be shoved along. Touch
                // would make a zone, which is why layer and tag are set by hand here.
                at.Box(new(3, 3, 3), new(0, 1.5f, 0)).With<Body3D>(body => body.Mass = 4).With<PushBox>()
                    .Put("toys/carton").Sized(2.4f);
                at.Object.Layer = LayerDefine.LAYER_OBSTACLE;
                at.Object.Tag = TagsDefine.TagPushBox;
                break;
            case var color when Paints.TryGetValue(color, out var paint):
                // The zone is thin, 0.6 along the way, so the gate acts where its frame stands.
                // The source is given its splash but does not play when enabled, so it is silent
                // until it is started.
                at.Zone(new(6.4f, 5, 0.6f), new(0, 2.5f, 0))
                    .With<GateColor>(gate => gate.colorMaterial = new("lit", Color.Rgb(paint)) { Name = "car_" + color })
                    .With<SoundSource>(sound => (sound.Sound, sound.PlaysWhenEnabled) = (way.SoundOf("splash"), false));
                at.Sculpt("Gate", Course.PaintGate, 1.4f, main: paint).Turned(180).Sized(1.85f);
                break;
            default:
                // Splits the name into kind and level: "wheel2" gives "wheel" and 2, as '2' - '0'
                // is 2. The level is a single digit, and a name whose first part is no kind throws
                // here, so a slip in a course shows when the way is built.
                Pick(at, Kinds[name[..^1]], name[^1] - '0');
                break;
        }
    }

    /// <summary>Between her and the camera it would fill the picture.</summary>
    private static void AddTotem(Place at, float size) => at.Put("toys/totem").Turned(180).Sized(size).With<DangerSign>(totem => totem.Near = -2);

    /// <summary>
    /// Raises the zone by half its height, so that it stands on the place instead of being sunk in
    /// it: one 4 high has its middle at 2. It returns the place, so components can be added
    /// straight on.
    /// </summary>
    private static Place Touch(Place at, int layer, Vector3 size)
    {
        at.Object.Layer = layer;
        return at.Zone(size, new(0, size.Y / 2, 0));
    }

    /// <summary>The red sign that all dangers have.</summary>
    private static void Warn(Place at, float height) => at.Put("crowd/exclamation mark").At(0, height, 0).Turned(180)
        .Sized(2.2f).With<DangerSign>().Object.Get<MeshRenderer>()!.CastsShadow = false;

    /// <summary>A ring on the road, and an arrow over it.</summary>
    private static Place Shine(Place at, bool isGood)
    {
        // Pick builds both marks on the same spot, because whether a part is better or worse than
        // the one worn is not known before the race. The names tell them apart.
        var mark = at.Group(isGood ? "Upgrade" : "Downgrade");
        mark.Sculpt("Stand", VehicleParts.PieceStand, 1.4f, main: isGood ? Good : Enemy).At(0, 0.1f, 0).Sized(1.7f);
        // The same arrow serves for both; a half turn makes it point down for the worse one.
        mark.Flat("skin/hint/arrow").At(0, 6, 0).Turned(0, 0, isGood ? 0 : 180).Sized(2.6f)
            .With<SpriteRenderer>(arrow => arrow.Color = isGood ? Color.Rgb(0x5BF0A8) : Color.Rgb(0xFF6A5A));
        return mark;
    }

    /// <summary>A part that one can take.</summary>
    private static void Pick(Place part, CollectableType type, int level)
    {
        // The number leads to the row in the parts table. PartName is filled for bodies alone and
        // has to match the groups below "Bodies" on the racer, such as "BodyPart3".
        Touch(part, LayerDefine.LAYER_COLLECTABLE, new(3.4f, 4, 2))
            .With<Collectable>(made => (made.configId, made.PartName) =
            (BuggyTables.NumberOf(type, level), type == CollectableType.Body ? $"BodyPart{level}" : ""));
        var model = part.Group("Model").At(0, 1.9f, 0).Turned(215, -10).Sized(type == CollectableType.Frame ? 1.5f : 2.2f);
        // Engines sit at the back of a vehicle and bodies towards the front, so they are shifted
        // by 1.04 and -0.7 to bring them over the stand. Otherwise they would swing round a point
        // beside them when the model is turned.
        var ahead = type switch { CollectableType.Engine => 1.04f, CollectableType.Body => -0.7f, _ => 0 };
        model.With<Kit.Nod>(nod => (nod.Way, nod.Seconds) = (0.5f, 0.6f));
        var shown = model.Group("Middle").At(0, type is CollectableType.Wheels ? 0.1f : -0.6f, ahead);
        // The paint name matters for bodies alone, where it becomes the name of the material.
        ShowPart(shown, type, level, "car_blue");
        Shine(part, true);
        Shine(part, false);
    }

    /// <summary>As it sits on a vehicle whose middle is here.</summary>
    /// <param name="paint">The name of the colour of a body.</param>
    private static void ShowPart(Place at, CollectableType type, int level, string paint)
    {
        switch (type)
        {
            case CollectableType.Frame:
                // Levels other than 1 and 2 fall to carbon, so a new level needs a line of its own
                // here and in WheelOf.
                at.Put(level switch { 1 => "toys/wooden buggy frame", 2 => "toys/steel buggy frame", _ => "toys/carbon buggy frame" });
                break;
            case CollectableType.Wheels:
                at.Put(WheelOf(level));
                break;
            case CollectableType.Engine:
                at.Put("toys/buggy motor");
                // Engines share one motor and differ by their pipes: level 1 has none, level 2 has
                // steel ones that end at 1.3 + 2 * 0.15 = 1.6, and level 3 golden ones that end at
                // 1.75.
                if (level > 1) at.Sculpt("Pipes", pipes => pipes.Tube(.07f, (.3f, .8f, -1.2f), (.5f, 1.1f, -1.4f), (.5f, 1.3f + level * .15f, -1.5f))
                    .Metal(level == 2 ? Steel : Marigold).Mirrored(), 1.4f);
                break;
            case CollectableType.Body:
                AddBody(at, level, paint);
                break;
            case CollectableType.WaterPropeller:
                at.Put("toys/propeller").At(0, 0.3f, -1.5f).Turned(180);
                break;
            case CollectableType.WaterSkis:
                at.Put("toys/buggy floats");
                break;
            case CollectableType.SnowTracks:
                at.Put("toys/track pair").At(0, 0, 0).Sized(1.25f);
                break;
            case CollectableType.SnowPlough:
                at.Put("toys/wedge plough").At(0, 0.35f, 0.9f);
                break;
        }
    }

    private static string WheelOf(int level) => level switch { 1 => "toys/wooden racer wheel", 2 => "toys/steel wheel", _ => "toys/carbon wheel" };

    /// <summary>First what is painted, then the rest.</summary>
    private static void AddBody(Place at, int level, string paint)
    {
        // These shapes are one mesh of their own, so that a single material colours them all. They
        // are white because the blue comes from that material, and its name is the paint name that
        // was passed in.
        at.Sculpt("Paint", body =>
        {
            body.Box(.96f, .36f, 1, .15f).Turn(x: 8).At(y: .84f, z: .86f).Paint(White);
            body.Plate(Toys.Outline.Of((-.6f, 0), (.5f, 0), (.5f, .34f), (.1f, .24f), (-.6f, .42f)).Rounded(.08f), .12f, .04f).Turn(y: -90).At(.55f, .66f)
                .Paint(White).Mirrored();
            // Two mudguards on either side: the first at z 0.95 and the second 1.9 behind it, at
            // -0.95. Those are the places of the axles on the racer, so they have to move
            // together.
            body.Ribbon(.42f, .07f, (0, .98f, -.5f), (0, 1.12f, -.22f), (0, 1.12f, .22f), (0, .98f, .5f)).At(.84f, 0, .95f).Paint(White).Row(2, z: -1.9f)
                .Mirrored();
            // The wing comes with level 3 and above, level 5 included. Its struts are in the trim
            // below under the same condition, so both have to change together.
            if (level >= 3) body.Box(1.5f, .08f, .46f, .03f).Turn(x: -10).At(y: 1.44f, z: -1.36f).Paint(White);
        }, 1.8f).With<MeshRenderer>(shown => shown.Material = new("lit", Color.Rgb(level == 1 ? 0x3E8CF0 : 0x2F6CE6)) { Name = paint });
        // The trim is a mesh apart, so a new paint on the body leaves the lamps and metal as they
        // are.
        at.Sculpt("Trim", trim =>
        {
            trim.Box(.26f, .06f, .94f, .03f).Turn(x: 8).At(y: 1.02f, z: .86f).Paint(Cream);
            trim.Button(.15f, .15f, .08f).At(.3f, .92f, 1.3f).Light(0xFFF3B0).Mirrored();
            trim.Tube(.06f, (0, .56f, 1.46f), (.5f, .56f, 1.44f), (.64f, .6f, 1.24f)).Metal(Steel).Mirrored();
            if (level >= 3) trim.Tube(.05f, (.4f, .66f, -1), (.5f, 1.4f, -1.36f)).Metal(Gunmetal).Mirrored();
        }, 1.6f);
    }
}
