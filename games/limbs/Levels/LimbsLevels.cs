/*
 * Builds the content of the limb game as parcels: a root scene, a table of levels and one scene
 * for each plan. Content turns the plans into both the table's rows and the scenes, so a plan's
 * position in the array settles its number, its row and its path. For a level, the plan makes a
 * Film on the given place and adds its foes in the order written, and then the film is finished.
 * Root stands apart from the levels: it makes the camera, signs, sounds and touch rings and hands
 * them to the components that use them.
 */
using LimbFight;
using static LimbFight.Effector;

namespace Content.LimbsGame;

/// <summary>Scenes of action films. Each asks which limb, and round what.</summary>
public static class LimbsLevels
{
    private const string Home = "divivezeri/limbfight/";

    /// <summary>
    /// Handed to the films that name both hands and both feet; the other plans list a shorter
    /// choice, as the one on the trapeze does with its two feet.
    /// </summary>
    private static readonly Effector[] All = [LeftHand, RightHand, LeftFoot, RightFoot];

    /// <summary>
    /// Order counts: the first plan becomes level 1 and the tenth level 10, so a plan put in
    /// between renumbers those behind it. LimbsPage states its 10 levels separately and has to
    /// change along with this list. Only the last film calls Ends, with the event for the main
    /// menu.
    /// </summary>
    private static readonly Plan[] Plans =
    [
        new("Hit him first", "Drag a fist to him", root => new Film(root, "roofs", Stances.Guard, All)
            .Teaches().Foe(Stances.Kick, [RightFoot], 25)
            .Foe(Stances.Kick, [RightFoot], 15, isLeft: true, now: Stances.Guard)
            .Foe(Stances.Kick, [RightFoot], 12, now: Stances.Guard)
            .Foe(Stances.Kick, [RightFoot], 20, isLeft: true, now: Stances.Guard, toy: "rubber brute")),
        new("Feet are longer", "Under his fist", root => new Film(root, "castle yard", Stances.Leap, RightHand, LeftFoot, RightFoot)
            .Foe(Stances.Uppercut, [RightHand], 10)
            .Foe(Stances.Uppercut, [RightHand], isLeft: true, now: Stances.Leap)
            .Foe(Stances.Uppercut, [RightHand], 5, now: Stances.Leap)
            .Foe(Stances.Uppercut, [RightHand], 4.5f, isLeft: true, now: Stances.Leap)),
        new("Not into his fist", "Go round what is red", root => new Film(root, "harbour", Stances.Guard, All)
            .Foe(Stances.Dive, [RightHand], 10)
            .Foe(Stances.Dive, [RightHand], isLeft: true, now: Stances.Guard)
            .Foe(Stances.Kick, [RightFoot], 5, now: Stances.Guard)
            .Foe(Stances.Dive, [RightHand], 4.5f, isLeft: true, now: Stances.Guard)),
        new("Two from two sides", "One after the other", root => new Film(root, "jungle", Stances.Guard, All)
            .Foe(Stances.Kick, [RightFoot])
            .Foe(Stances.Dive, [RightHand], isLeft: true, now: Stances.Guard)
            .Foe(Stances.Uppercut, [RightHand], 5, now: Stances.Leap)
            .Foe(Stances.Dive, [RightHand], 4.5f, isLeft: true, now: Stances.Guard)),
        new("Hands full", "Only feet are free", root => new Film(Trapeze(root), "kitchen table", Stances.Hang, LeftFoot, RightFoot)
            .Foe(Stances.Uppercut, [RightHand])
            .Foe(Stances.Uppercut, [RightHand], 5, isLeft: true, now: Stances.Hang)
            .Foe(Stances.Uppercut, [RightHand], 4.5f, now: Stances.Hang)
            .Foe(Stances.Uppercut, [RightHand], 4, isLeft: true, now: Stances.Hang)),
        new("Duck first", "Below both fists", root => new Film(root, "snow road", Stances.Guard, LeftHand, RightHand)
            .Foe(Stances.Claws, [RightHand, LeftHand])
            .Foe(Stances.Claws, [RightHand, LeftHand], 5, isLeft: true, now: Stances.Guard)
            .Foe(Stances.Kick, [RightFoot], 4.5f, now: Stances.Guard)
            .Foe(Stances.Claws, [RightHand, LeftHand], 4.5f, isLeft: true, now: Stances.Guard)),
        new("Five in a row", "Each is quicker", root => new Film(root, "peaks", Stances.Guard, All)
            .Foe(Stances.Kick, [RightFoot], 5)
            .Foe(Stances.Kick, [RightFoot], 4.5f, isLeft: true, now: Stances.Guard)
            .Foe(Stances.Dive, [RightHand], 4, now: Stances.Guard)
            .Foe(Stances.Dive, [RightHand], 3.5f, isLeft: true, now: Stances.Guard)
            .Foe(Stances.Dive, [RightHand], 3, now: Stances.Guard)),
        new("From behind", "Over your shoulder", root => new Film(root, "playroom", Stances.Back, LeftHand, RightHand)
            .Foe(Stances.Dive, [RightHand])
            .Foe(Stances.Dive, [RightHand], 5, isLeft: true, now: Stances.Back)
            .Foe(Stances.Dive, [RightHand], 4.5f, now: Stances.Back)
            .Foe(Stances.Dive, [RightHand], 4.5f, isLeft: true, now: Stances.Back)),
        new("The big one", "Round his fists", root => new Film(root, "night garden", Stances.Guard, All)
            .Foe(Stances.Kick, [RightFoot], 4, isLeft: true, now: Stances.Guard)
            .Foe(Stances.Cover, [RightHand, LeftHand], now: Stances.Guard, toy: "rubber brute")
            .Foe(Stances.Dive, [RightHand], 4, isLeft: true, now: Stances.Guard)
            .Foe(Stances.Cover, [RightHand, LeftHand], 4.5f, now: Stances.Guard, toy: "rubber brute")),
        new("The whole film", "All you have learned", root => new Film(root, "arena", Stances.Guard, All)
            .Foe(Stances.Dive, [RightHand], 5)
            .Foe(Stances.Kick, [RightFoot], 5, isLeft: true, now: Stances.Guard)
            .Foe(Stances.Dive, [RightHand], 4, now: Stances.Back)
            .Foe(Stances.Claws, [RightHand, LeftHand], 5, isLeft: true, now: Stances.Guard)
            .Foe(Stances.Uppercut, [RightHand], 4, now: Stances.Leap)
            .Foe(Stances.Cover, [RightHand, LeftHand], 5, isLeft: true, now: Stances.Guard, toy: "rubber brute")
            .Ends(EventName.MainMenu)),
    ];

    /// <summary>
    /// Below its heading the table has rows such as 1,"Hit him first" and then the path that ends
    /// in level1.prefab. Goals stand in quotes so that a comma would stay within the cell; a quote
    /// mark inside a goal would have to be doubled to be read back by CSVReader.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> Content() =>
    [
        Parcel.Of(Home + "prefab/limbfightroot.prefab", Root),
        new(Home + "data/levels.txt",
            _ => [new TextAsset("id,title,path\r\n" + string.Concat(Plans.Select((plan, i) => $"{i + 1},\"{plan.Goal}\",{PathOf(i)}\r\n")))]),
        .. Plans.Select((plan, i) => Parcel.Of(PathOf(i), root =>
        {
            // The hint is put into the level's own scene, while the goal travels in the table.
            root.Signs("", plan.Hint);
            // Shoot gives back the film with its foes already added, so Finish comes last for each
            // plan and no plan has to call it.
            plan.Shoot(root).Finish();
        })),
    ];

    /// <summary>
    /// Takes an index from 0 and names from 1: index 0 gives level1.prefab. The table and the
    /// parcels both ask here, which keeps each row pointing at the scene made for it.
    /// </summary>
    private static string PathOf(int level) => $"{Home}prefab/level{level + 1}.prefab";

    /// <summary>
    /// The camera, rays, signs and rings are made ahead of the With or Touch that puts them into a
    /// component's fields, so a new field needs its object made above that call.
    /// </summary>
    private static void Root(Place root)
    {
        var camera = root.Camera(2.75f, -11.4f, 2).Object.Get<Camera>()!;
        root.Song("circus");
        var rays = root.Flat("skin/effect/rays", -1).Named("Rays").Sized(2).Hidden();
        root.With<LimbFightRoot>(game =>
        {
            game.sceneCamera = camera;
            game.hitSound = Sound("punch 3", 0.7f);
            game.deathSound = Sound("knock out", 0.5f);
        });
        root.With<FightShow>(show => show.rays = rays.Object);

        // One call serves two fields: the title's text is looked up below the sign, and the number
        // comes back through the out parameter.
        var title = root.LevelSign("", out var number).Object.GetBelow<Text>(true)!;
        var lesson = root.Sign("Time waits for you", 60, 130, 600, 40).Hidden().Object.Get<Text>()!;
        root.With<UIHUDView>(view =>
        {
            view.title = title;
            view.number = number;
            view.tutorial = lesson;
        });

        var guide = root.Picture("skin/hint/grab", 0, 0, 116, 96).Named("Guide").With<GuideHand>().Hidden();
        ((Rectangle)guide.Object.Transform).Pin(0.5f, 0.5f);
        // The four rings are hidden patterns for UIInputView. They differ in picture and size, and
        // the last one also in colour.
        var ring = Ring("skin/hint/touch", 104);
        var hand = Ring("skin/hint/touch", 120);
        var sight = Ring("skin/sight/wide", 128);
        var danger = Ring("skin/effect/ring", 104);
        // This is the red that the page's advice after a loss speaks of.
        danger.GetBelow<Image>(true)!.Color = Color.Rgb(0xFF4A3D);
        root.Touch<UIInputView>(view =>
        {
            view.selectablePrefab = ring;
            view.draggablePrefab = hand;
            view.targetPrefab = sight;
            view.dangerPrefab = danger;
            view.guide = guide.Object.Get<GuideHand>();
        });

        // Both sound at once, when time goes on.
        SceneObject Sound(string name, float volume) =>
            root.Sound(name).With<SoundSource>(source => source.Volume = volume).With<AudioController>().Hidden().Object;

        // Gives each ring a room of 130 by 130 whatever its picture measures, so the four patterns
        // have the same extent and the same middle.
        SceneObject Ring(string picture, float size)
        {
            var room = root.Room(picture, 0, 0, 130, 130).Hidden();
            ((Rectangle)room.Object.Transform).Pin(0.5f, 0.5f).Size = new(130, 130);
            // Half the room less half the picture centres it: size 104 starts at 65 - 52 = 13,
            // size 128 at 1, and anything above 130 would stick out. The picture lets the pointer
            // through, so it doesn't take a touch away from the room.
            room.Picture(picture, 65 - size / 2, 65 - size / 2, size, size).With<Image>(shown => shown.CatchesPointer = false);
            return room.Object;
        }
    }

    /// <summary>
    /// Hands back the same place it was given, so that it can be wrapped round the root in the
    /// Film's constructor. The bar's height of 4.55 and depth of -0.3 fit the hands in
    /// Stances.Hang, at 4.5 and -0.3; move one and the other must follow.
    /// </summary>
    private static Place Trapeze(Place root)
    {
        root.Sculpt("Trapeze", bar =>
        {
            bar.Can(0.06f, 3.2f, 0.03f).Turn(z: 90).Wood(0xC98D62);
            bar.Can(0.03f, 4, 0).At(-1.5f, 2).Cloth(0xF0BE7C);
            bar.Can(0.03f, 4, 0).At(1.5f, 2).Cloth(0xF0BE7C);
        }).At(0, 4.55f, -0.3f);
        return root;
    }

    /// <summary>
    /// Goal goes into the level table and Hint into the scene. Shoot makes a new film for the place
    /// it gets, and leaves finishing it to the caller.
    /// </summary>
    private sealed record Plan(string Goal, string Hint, Func<Place, Film> Shoot);
}
