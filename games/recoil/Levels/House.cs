/*
 * Builds a level's house under a given root: the shell, then floors, obstacles, burglars, hearts
 * and the boards at the bottom. The constructor puts up rooms, outer walls, roof and ground; later
 * calls take a room number and an x, and FloorAt turns the room into a height to which "up" is
 * added. Calls that return the house can be chained, while Shelf and Door return the object they
 * made, so that Burglar can be given it as his door. What stops the gun's light gets its tag and
 * layer from Harden or by hand.
 */
using BulletTime;

namespace Content.RecoilGame;

/// <summary>A doll's house that is open at the front. Rooms lie on one another, the first one under the roof, and are counted from 0.</summary>
public sealed class House
{
    /// <summary>
    /// The inner faces of the outer walls stand at -4.5 and 4.5, a little inside the 9.6 of a room,
    /// so the backdrop leaves no gap. A full board of 7.5 fits between them.
    /// </summary>
    private const float RoomHeight = 6, FirstFloor = 1.5f, RoomWidth = 9.6f, Side = 4.5f, Roof = 7, Thick = 2, FullBoard = 7.5f;

    /// <summary>Seen by the gun's light.</summary>
    private const int Solid = 12;

    /// <summary>
    /// Lengths of the colliders. The same word also picks the toy, as in "toys/short floor", so a
    /// new size needs both; an unknown one fails the lookup in Shelf.
    /// </summary>
    private static readonly Dictionary<string, float> Widths = new() { ["short"] = 2.4f, ["middle"] = 4, ["long"] = 6 };

    private readonly Place root;
    private readonly int rooms;

    /// <param name="isWide">With a second wing on the right, and with what one sees behind its outer walls.</param>
    public House(Place root, string[] names, bool isWide = false)
    {
        this.root = root;
        rooms = names.Length;
        // Inner face of the right outer wall: 4.5 for one wing, 14.1 for two.
        var right = isWide ? Side + RoomWidth : Side;
        // The first name is the top room. A wide house gets four copies of each backdrop, at -9.6,
        // 0, 9.6 and 19.2, the outer two behind its walls; a narrow one gets just the middle.
        foreach (var (i, name) in names.Index())
            for (var wing = isWide ? -1 : 0; wing <= (isWide ? 2 : 0); wing++) root.Put($"toys/{name}").At(wing * RoomWidth, FloorAt(i), 0).Turned(180);
        // With three rooms the lowest floor is at -10.5, so the walls are centred on -1.75 and
        // 21.5 high. They run from -12.5 to 9, which is exactly the outer faces of ground and
        // roof, and the corners close.
        var middle = (FloorAt(rooms - 1) + Roof) / 2;
        var height = Roof - FloorAt(rooms - 1) + 4;
        Block("Left wall", -Side - Thick / 2, middle, Thick, height);
        Block("Right wall", right + Thick / 2, middle, Thick, height);
        // Centre and width follow the walls: 0 and 13 for one wing, 4.8 and 22.6 for two, so that
        // the ends meet the walls' outer faces.
        Block("Roof", (right - Side) / 2, Roof + Thick / 2, right + Side + 4, Thick);
        Block("Ground", (right - Side) / 2, FloorAt(rooms - 1) - Thick / 2, right + Side + 4, Thick);
        root.Sculpt("Ridge", ridge => ridge.Box(30, 0.4f, 2.2f, 0.08f).At(0, 0.2f).Wood(0x8A4F2D)).At(0, Roof, 0);
        // Looks for the ground, whose collider is the block above: pieces 6 long at -3 and 3, or
        // from -9 to 15 in a wide house.
        for (var x = isWide ? -9 : -3; x < right + (isWide ? 4 : 0); x += 6) root.Put("toys/long floor").At(x, FloorAt(rooms - 1), 0).Turned(180);
        root.Sculpt("Cellar", cellar =>
        {
            cellar.Box(30, 4, 2.2f, .1f).At(y: -2.5f).Cloth(0x7A5A86);
            cellar.Box(.9f, .38f, .2f, .1f).At(-9, -.9f, 1.1f).Cloth(0x8D6C99).Row(18, x: 1.1f);
            cellar.Box(.9f, .38f, .2f, .1f).At(-9.5f, -1.4f, 1.1f).Cloth(0x8D6C99).Row(18, x: 1.1f);
        }).At((right - Side) / 2, FloorAt(rooms - 1), 0).Turned(180);
    }

    /// <summary>
    /// Room 0 has its floor at 1.5, room 1 at -4.5, room 2 at -10.5.
    /// </summary>
    public float FloorAt(int room) => FirstFloor - RoomHeight * room;

    /// <summary>Where the gun hangs, and which way it looks.</summary>
    public House Gun(float x, float y, float turn)
    {
        var nail = root.Sculpt("Nail", nail =>
        {
            nail.Can(.07f, .5f, .02f).Turn(x: 90).Metal(0xC9CDE0);
            nail.Ball(.13f, .13f, .06f).At(z: .28f).Metal(0xF4E9D6);
        }).At(x - 0.2f, y + 1.15f, 0.2f).Turned(180);
        var place = root.Group("Gun place").At(x, y, 0).Turned(0, 0, turn);
        root.With<LevelPut>(put =>
        {
            put.gunPutTrans = nail.Object;
            put.gunInitPos = place.Object.Transform;
            // Three rooms give -5.3. Two would give 0.7, so the cap at 0 keeps lowest from rising
            // above highest.
            put.lowest = MathF.Min(FloorAt(rooms - 1) + 5.2f, 0);
            put.highest = 0;
        });
        return this;
    }

    /// <param name="size">"short", "middle" or "long".</param>
    /// <param name="up">So far above the floor of the room.</param>
    public House Floor(int room, string size, float x, float up = 0)
    {
        // Drops the object to keep the chain going; a floor that a burglar takes along must come
        // from Shelf.
        Shelf(room, size, x, up);
        return this;
    }

    /// <summary>A floor that may go.</summary>
    public SceneObject Shelf(int room, string size, float x, float up)
    {
        var floor = root.Put($"toys/{size} floor").At(x, FloorAt(room) + up, 0).Turned(180);
        // Centred half its thickness down, so the top lies exactly at the given height and
        // whatever gets the same "up" stands on it.
        floor.Box(new(Widths[size], 0.44f, 2.5f), new(0, -0.22f, 0));
        Harden(floor);
        return floor.Object;
    }

    /// <summary>Nothing passes it, and it is only scenery otherwise.</summary>
    public House Chest(int room, float x, float up = 0)
    {
        Harden(root.Put("toys/chest").At(x, FloorAt(room) + up, -0.1f).Turned(180).Sized(1.15f).Solid());
        return this;
    }

    /// <summary>
    /// The camera looks from negative z, so the usual z of 0.8 sets the toy behind the plane in
    /// which the gun flies. It gets no collider here.
    /// </summary>
    public House Decor(string toy, int room, float x, float up = 0, float size = 1, float z = 0.8f)
    {
        root.Put("toys/" + toy).At(x, FloorAt(room) + up, z).Turned(180).Sized(size);
        return this;
    }

    /// <param name="kind">As the game numbers them.</param>
    /// <param name="lv">1 stands, 2 throws, 3 walks, 4 does both.</param>
    /// <param name="reach">How far he walks to both sides.</param>
    public House Burglar(int kind, int room, float x, int hp, int lv = 1, float reach = 0, float up = 0, SceneObject? door = null)
    {
        root.Group("Burglar").At(x, FloorAt(room) + up, 0).With<EnemyPut>(put =>
        {
            put.enemyType = kind;
            put.hpValue = hp;
            put.lv = lv;
            // Bounds in the level's x, not offsets: x 7.2 with reach 1.4 gives 5.8 to 8.6, and
            // reach 0 a single spot.
            put.MoveArea = new(x - reach, x + reach);
            put.destroyBlock = door;
        });
        return this;
    }

    /// <summary>The way out: over the whole width unless told otherwise.</summary>
    public House Trampoline(int room, float x = 0, float width = FullBoard, bool isLast = true, float up = 0) =>
        Board(BoardType.KillEnemiesAbove, room, x, width, isLast, up);

    public House Pane(int room, float x, float width, float up = 0) => Board(BoardType.Fail, room, x, width, false, up);

    public House Heart(int room, float x, float up)
    {
        root.Put("toys/heart").At(x, FloorAt(room) + up, -0.2f).Turned(180).With<Nod>(nod => nod.Way = 0.25f)
            .With<SphereCollider>(ball =>
            {
                ball.Radius = 0.6f;
                ball.Offset = new(0, 0.45f, 0);
                // A trigger reports the touch without stopping the gun.
                ball.IsTrigger = true;
            }).With<Heart>();
        return this;
    }

    public House Pins(int room, float x, float up = 0)
    {
        var pins = root.Put("toys/thorns").At(x, FloorAt(room) + up + 0.45f, -0.1f).Turned(180).Sized(1.3f);
        pins.Zone(new(0.9f, 0.9f, 1), new(0, 0.2f, 0)).With<Thorn>();
        // Hung on the root, not on the pins, so their size of 1.3 does not move or swell the sign.
        root.Flat("skin/stage/alert", 12).At(x, FloorAt(room) + up + 2.1f, -1).Sized(0.55f);
        return this;
    }

    /// <param name="side">1 blows to the right.</param>
    public House Fan(int room, float x, float up, int side)
    {
        // Turning the group half round sends the zone to the left, where its 0.4 to 3.4 in front
        // of the fan become negative. The toy hangs on the root and is mirrored by multiplying
        // with side, so side must be 1 or -1.
        var duct = root.Group("Fan").At(x, FloorAt(room) + up, 0).Turned(0, 0, side > 0 ? 0 : 180);
        duct.Zone(new(3, 1.6f, 1.5f), new(1.9f, 0, 0))
            .With<AirDuct>(duct => duct.Strength = 9);
        root.Put("toys/fan").At(x + side * 0.6f, FloorAt(room) + up - 1.15f, -0.2f).Turned(side * 50).Sized(1.3f);
        duct.Blows(5, 1.4f, 6);
        return this;
    }

    public House Barrel(int room, float x, float up = 0)
    {
        var barrel = root.Put("toys/tnt barrel").At(x, FloorAt(room) + up, -0.1f).Turned(180).Sized(1.35f).Solid().With<Explosion>();
        // Same layer as a wall, but tagged as a target.
        barrel.Object.Tag = WeaponFire.Target;
        barrel.Object.Layer = Solid;
        return this;
    }

    /// <param name="rope">Its length; it hangs from the ceiling.</param>
    public House Anvil(int room, float x, float rope, float size = 1.7f)
    {
        // Inside whatever is overhead, so that the rope shows no loose end: 7.2 in room 0, where
        // the roof begins at 7, and 1.2 in room 1, whose ceiling floor fills 1.06 to 1.5.
        var top = FloorAt(room) + RoomHeight - 0.3f;
        var holder = root.Group("Rope holder").At(x, top, 0);
        var line = holder.Group("Rope");
        // Cord and collider are made one unit long, hanging from 0 to -1, so this one scale
        // stretches both to the rope's length.
        line.Object.Transform.LocalScale = new(1, rope, 1);
        line.Sculpt("Cord", cord => cord.Can(.07f, 1, 0).At(y: -.5f).Cloth(0xF0BE7C));
        line.Box(new(0.5f, 1, 0.5f), new(0, -0.5f, 0));
        line.Object.Tag = WeaponFire.Target;
        line.Object.Layer = Solid;
        // A child of the root rather than of the rope, so the rope's stretching leaves its shape
        // alone. In room 1 with rope 1.2 and size 1.7 it hangs at -1.445.
        var weight = root.Put("toys/anvil").At(x, top - rope - 0.85f * size, 0).Turned(180).Sized(size).Solid();
        // The gun flies past it.
        (weight.Object.Tag, weight.Object.Layer) = (WallClock.Weight, 14);
        holder.With<WallClock>(clock => (clock.gan, clock.fallTrans) = (line.Object.Transform, weight.Object.Transform));
        return this;
    }

    /// <summary>Something that goes when its guard falls.</summary>
    public SceneObject Door(int room, float x)
    {
        var door = root.Group("Door").At(x, FloorAt(room), 0);
        door.Sculpt("Boards", boards =>
        {
            boards.Box(.5f, 5.4f, 2.3f, .1f).At(y: 2.7f).Wood(0xC98D62);
            boards.Box(.62f, .3f, 2.4f, .08f).At(y: .9f).Metal(0x5D6B8C).Row(2, y: 3.4f);
        });
        // Stands on the floor and is 5.5 high, which fills the top room from 1.5 to 7. It goes
        // only if it is handed to a Burglar as his door.
        door.Box(new(0.5f, 5.5f, 2.4f), new(0, 2.75f, 0));
        Harden(door);
        return door.Object;
    }

    /// <summary>A wall between two wings.</summary>
    public House Wall(int room, float x)
    {
        var wall = root.Sculpt("Wall", wall => wall.Box(.5f, 6, 2.4f, .08f).At(y: 3).Wood(0xFFF3E2)).At(x, FloorAt(room), 0);
        wall.Box(new(0.5f, 6, 2.4f), new(0, 3, 0));
        Harden(wall);
        return this;
    }

    /// <summary>The door between the wings: whoever goes through takes the camera along.</summary>
    public House Passage(int room)
    {
        var zone = root.Group("Passage").At(RoomWidth / 2, FloorAt(room) + 3, 0).Zone(new(3, 6, 1))
            .With<Direction>();
        // The zone stands on the border at 4.8, so these two come to lie at 0 and 9.6, the middles
        // of the wings.
        zone.Group("leftCenter").At(-RoomWidth / 2, 0, 0);
        zone.Group("rightCenter").At(RoomWidth / 2, 0, 0);
        return this;
    }

    /// <summary>The way down to a hall as wide as the house: there the camera goes along from side to side, and up here it stays.</summary>
    public House Stairwell(int room, float x)
    {
        var zone = root.Group("Stairwell").At(x, FloorAt(room), 0).Zone(new(3.4f, 2.4f, 1))
            .With<Direction>(way => way.BossFlag = true);
        // Taking x off again puts the marks at 0 and 9.6 wherever the stairwell is: from -3 the
        // offsets are 3 and 12.6.
        zone.Group("leftCenter").At(-x, 0, 0);
        zone.Group("rightCenter").At(RoomWidth - x, 0, 0);
        return this;
    }

    private House Board(BoardType type, int room, float x, float width, bool isLast, float up)
    {
        var board = root.Group(type == BoardType.Fail ? "Pane" : "Board").At(x, FloorAt(room) + up, 0);
        // The words of a small one reach beyond it, but not beyond the screen.
        var (isSmall, aside) = (width < 5, 0f);
        // Keeps the words within 2.6 of their wing's middle. A board at -3.2 gets them 0.6 to the
        // right; one at 13.1 in the right wing gets them 0.9 to the left.
        if (isSmall) aside = (x > Side ? RoomWidth : 0) + Math.Clamp(x > Side ? x - RoomWidth : x, -2.6f, 2.6f) - x;
        board.Group("Label").At(aside, -0.32f, -1.75f).Sized(isSmall ? 0.27f : 0.34f).With<TextRenderer>(text =>
            (text.Order, text.Settings) = (3, text.Settings with { Color = Color.White, OutlineWidth = 8, OutlineColor = Look.Ink }));
        board.Flat("skin/pill/cream", 2, type == BoardType.Fail ? 2.2f : isSmall ? 3.5f : 4.4f, 0.62f).At(aside, -0.32f, -1.7f).Named("Plate");
        var body = board.Group("Body").At(0, 0.4f, 0);
        // Only the body is stretched to the width; label and plate are its neighbours, not its
        // children, and keep their shape.
        body.Object.Transform.LocalScale = new(width, 1, 1);
        // Both groups are made for either kind, and just the fitting one is filled below.
        var mat = board.Group("Mat");
        var pane = board.Group("Glass");
        if (type == BoardType.Fail)
        {
            var glass = pane.Put("toys/cracked pane").At(0, 0.12f, 1.1f).Turned(180, 90);
            glass.Object.Transform.LocalScale = new(width * 0.58f, 1.2f, 1);
            pane.Flat("skin/stage/alert", 12).At(0, 1.5f, -1).Sized(0.7f);
        }
        else
        {
            mat.Put("toys/trampoline").At(0, 0, -0.1f).Object.Transform.LocalScale = new(width * 0.52f, 0.9f, 1.1f);
        }

        board.With<Board>(made =>
        {
            made.type = type;
            made.lastBoard = isLast;
            made.looks = [null, null, null, null];
        });
        return this;
    }

    /// <summary>
    /// A collider without looks; ridge, floor pieces and cellar are drawn apart from it.
    /// </summary>
    private void Block(string name, float x, float y, float width, float height) =>
        Harden(root.Group(name).At(x, y, 0).Box(new(width, height, 4)));

    /// <summary>
    /// The tag tells what was hit, the layer whether the light meets it at all; rope and barrel
    /// share the layer but are targets.
    /// </summary>
    private static void Harden(Place thing) => (thing.Object.Tag, thing.Object.Layer) = (WeaponFire.Wall, Solid);
}
