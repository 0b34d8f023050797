/*
 * Builds the scene trees that battles are played in: cameras, card places, window masks, bars and
 * the managers that the hub refers to. All describes a stage as a list of seats and a map that
 * gives each of twelve places a seat number, or -1 for none. Stage wraps the two in a parcel that
 * makes a new Maker and calls Make once. Order matters there: the camera must be on the hub before
 * MakeHud, and the actor manager too before MakeManagers, since they read them from it.
 */
using Zuz.Battle;

namespace Content.Battle;

/// <summary>The stages that battles are played on: places for cards with their windows and bars, and all that flies above them.</summary>
public static class Stages
{
    /// <summary>Each row's windows need bits that their neighbours do not have.</summary>
    private static readonly int[][] Bits = [[0, 1, 0], [2, 3, 2], [4, 5, 4], [6, 0, 6]];

    /// <summary>Rows further down lie in front.</summary>
    private static readonly int[] Ranks = [2, 3, 1, 0];

    private const float BossSize = 1.94f, DuelSize = 1.55f;

    /// <param name="Spot">Its middle.</param>
    private sealed record Seat(Vector2 Spot, int Row, int Bit, float Size = 1, bool IsBoss = false)
    {
        public bool IsOurs => Row < 2;

        /// <summary>
        /// A higher number lies in front: row 1 gets 3, row 0 gets 2, row 2 gets 1 and row 3 gets
        /// 0. A new row would need an entry in Ranks as well as in Bits.
        /// </summary>
        public int Order => Ranks[Row];
    }

    [Parcels]
    public static IEnumerable<Parcel> All()
    {
        // Runs row by row, so a seat's number is row * 3 + column: number 7 is row 2, column 1,
        // with bit 5. The query is lazy and runs anew for each use, so Take(6) below makes fresh
        // seats for rows 0 and 1.
        var cards = from row in Enumerable.Range(0, 4) from column in Enumerable.Range(0, 3)
            select new Seat(new(Field.Columns[column], Field.Rows[row]), row, Bits[row][column]);
        yield return Stage("a_F3B3_F3B3_x", [.. cards], [.. Enumerable.Range(0, 12)]);
        // The boss is seat 6, right after our six, but stands at place 7, so the map holds 6
        // there. Row 2 and bit 5 are those of the middle seat it replaces. The other five places
        // on that side stay empty.
        yield return Stage("b_F3B3_1_x", [.. cards.Take(6), new(new(0, 3.04f), 2, 5, BossSize, IsBoss: true)], [0, 1, 2, 3, 4, 5, -1, 6, -1, -1, -1, -1]);
        // Two alone have room for more.
        yield return Stage("a_F1B0_F1B0_x", [null, new(new(0, -3.3f), 0, 1, DuelSize), .. new Seat?[5], new(new(0, 3.1f), 2, 5, DuelSize)],
            [-1, 1, -1, -1, -1, -1, -1, 7, -1, -1, -1, -1]);
    }

    /// <param name="map">For each place the number of its seat.</param>
    private static Parcel Stage(string name, Seat?[] seats, int[] map) => new($"battle/stages/{name}.prefab", art => new Maker(art).Make(name, seats, map));

    /// <summary>
    /// Serves for one stage: the object and the list below are created with it, so a second Make
    /// would pile more parts onto the first stage.
    /// </summary>
    private sealed class Maker(AssetStore art)
    {
        private readonly Widgets widgets = new(art);
        private readonly SceneObject stage = new("Stage");
        private readonly List<EngineObject> things = [];

        public IReadOnlyList<EngineObject> Make(string name, Seat?[] seats, int[] map)
        {
            stage.Name = name;
            things.Add(stage);
            var hub = stage.Add<BattleComponentHub>();
            var camera = hub.battleCamera = stage.Transform.Make<Camera>("Camera");
            camera.Transform.LocalPosition = new(0, 0, Field.Eye);
            camera.IsFlat = true;
            camera.HalfHeight = Field.HalfHeight;
            camera.Clearing = Clearing.Depth;
            camera.Far = 60;
            // Leaves out the snapshot layer, and the ground and floor layers, which have eyes of
            // their own in MakeGround. Otherwise this camera would draw what lies on them a second
            // time, among the cards.
            camera.LayerMask = ~(1 << Field.Ground | 1 << Field.Floor | 1 << Field.Snapshot);
            camera.Object.Add<SoundListener>();
            MakeGround();
            hub.input = stage.Add<BattleInput>();
            hub.input.hub = hub;
            stage.Transform.Make<Transform>("Background");

            var hud = MakeHud(hub);
            var nodes = stage.Transform.Make<BattleActorManager>("Node");
            hub.actorManager = nodes;
            var descriptor = nodes.Object.Add<BattleLayoutDescriptor>();
            descriptor.nodeMap = map;
            // Takes the second piece of the name, so "b_F3B3_1_x" gives "F3B3". A name without an
            // underscore has no such piece and would throw here.
            descriptor.descriptor = name.Split('_')[1];
            nodes.center = stage.Transform.Make<Transform>("Center");
            // Its own mirrored space lets a motion of a place move the window the same way.
            var masks = stage.Transform.Make<Transform>("Mask");
            masks.LocalScale = new(-1, 1, 1);
            var snapshots = MakeSnapshots();
            var areas = new[] { -3.07f, 3.2f }.Select((height, side) => Mark(side == 0 ? "Our side" : "Their side", height)).ToArray();
            var rows = Field.Rows.Select((height, row) => Mark($"Row {row}", height)).ToArray();
            for (var i = 0; i < seats.Length; i++)
            {
                if (seats[i] is not { } seat)
                {
                    // An empty seat still takes a slot, so that an index in nodeList equals the
                    // seat number that the map speaks of.
                    nodes.nodeList.Add(null);
                    continue;
                }

                var node = nodes.Transform.Make<BattleActorNode>($"Node {i}");
                nodes.nodeList.Add(node);
                node.Transform.LocalPosition = new(seat.Spot, 0);
                node.manager = nodes;
                node.snapshotManager = snapshots;
                node.row = rows[seat.Row];
                node.area = areas[seat.IsOurs ? 0 : 1];
                Equip(node, seat);
                // The x of the spot is negated because the parent mirrors it back: a spot at x 2
                // becomes -2 here and shows at 2 again. Each rank has a band of orders to itself,
                // OrderWindow apart, and Field.Window is the step within it.
                node.Mask = Field.WindowOf(masks, $"Mask {i}", seat.Spot * new Vector2(-1, 1), seat.Size, seat.Bit, seat.Order * BattleActorNode.OrderWindow
                    + Field.Window);
                node.Hud = seat.IsBoss ? Bars.MakeBoss(widgets, hud) : Bars.Make(widgets, hud, $"Hud {i}", seat.Spot, seat.IsOurs, seat.Size);
                if (!seat.IsBoss) node.Hud.Object.Add<FlyingBars>().node = node;
                var free = stage.Transform.Make<Transform>($"Place {i}");
                // The picture of the free place goes to the floor layer, which the battle camera
                // skips and the floor eye draws.
                free.Show(art, "card/place", default, -1, color: Color.White.Fade(0.7f)).Object.Layer = Field.Floor;
                free.LocalPosition = new(seat.Spot, 0);
                free.LocalScale = new(seat.Size);
            }

            // Waits until the loop above has ended, since aiming is given the whole list and a
            // node may need others that come after it. OfType drops the null slots.
            foreach (var node in nodes.nodeList.OfType<BattleActorNode>()) Lunges.Aim(node, nodes.nodeList, map);
            for (var i = 0; i < seats.Length; i++)
            {
                if (seats[i] is not { IsBoss: true } seat) continue;
                var canvas = MakeCanvas("CanvasBuff", CanvasSpace.Camera, Field.LitBars, camera);
                // Looks up the place from the seat, the reverse of what the map gives: boss seat 6
                // yields place 7. A seat missing from the map would yield -1.
                Bars.MakeSigns(canvas.Transform, seat.Spot, seat.Size, Array.IndexOf(map, i));
            }

            MakeManagers(hub, seats);
            Shakes.Add(stage);
            return things;
        }

        /// <summary>The land is seen from high above, and what lies flat on it from the front.</summary>
        private void MakeGround()
        {
            const float angle = 34, margin = 1.08f;
            var ground = stage.Transform.Make<BattleGroundPicture>("Ground");
            var land = Eye("Land", Field.Ground);
            var floor = Eye("Floor", Field.Floor);
            land.Transform.SetLocalPose(new(0, 18.4f, -9.6f), Rotation.FromEuler(62, 0, 0), Vector3.One);
            // The margin widens the tangent and not the angle, because the visible height grows
            // with the tangent of half the angle. So 34 degrees become about 36.5, and the view is
            // exactly 1.08 times as high. The ground gets the same factor below, and the two must
            // stay equal.
            land.FieldOfView = 2 * float.RadiansToDegrees(MathF.Atan(MathF.Tan(float.DegreesToRadians(angle / 2)) * margin));
            floor.Transform.LocalPosition = new(0, 0, Field.Eye);
            floor.IsFlat = true;
            floor.Clearing = Clearing.Depth;
            ground.eyes = [land, floor];
            ground.margin = margin;
            ground.shown = ground.Transform.Make<SpriteRenderer>("Picture");
            ground.shown.SortingLayer = Field.Cards;
            ground.shown.Order = -100;
            ground.shown.Material =
                new("sprite") { Name = "Ground", Queue = Material.Queues.Clear, WritesDepth = false, TestsDepth = false, IsTwoSided = true };

            Camera Eye(string name, int layer)
            {
                var eye = ground.Transform.Make<Camera>(name);
                eye.LayerMask = 1 << layer;
                eye.IsMain = false;
                eye.Enabled = false;
                return eye;
            }
        }

        private Transform Mark(string name, float height)
        {
            var mark = stage.Transform.Make<Transform>(name);
            mark.LocalPosition = new(0, height, 0);
            return mark;
        }

        private static void Equip(BattleActorNode node, Seat seat)
        {
            node.Object.Add<TimelinePlayer>().PlaysOnCreate = false;
            node.Object.Add<SoundSource>().PlaysWhenEnabled = false;
            var size = new Vector2(Field.Width, Field.Height) * seat.Size;
            var middle = new Vector2(0, Field.Lift) * seat.Size;
            node.bounds = new(new(middle - size / 2, 0), new(middle + size / 2, 0));
            node.flags = BattleActorNode.Flag.ManualBound;
            node.MaskID = seat.Bit;
            node.order = seat.Order;
            node.torward = seat.IsOurs ? Vector3.UnitY : -Vector3.UnitY;
            // Only the figure is cut by the window.
            node.maskedLayer = 1 << Field.Figure;
            node.gridMesh = Field.Box("Card", middle, size, 0.2f * seat.Size);
            // The 0.12 is added after scaling, so the rim reaches 0.06 past the card on each side,
            // for a boss as for a normal seat.
            node.edgeMesh = Field.Rim("Card rim", middle, size + new Vector2(0.12f), 0.22f * seat.Size, 0.14f);
            // Seats to the right of x 1 get a bubble on the left and others one on the right; ours
            // are at the top, theirs at the bottom. The boss at x 0 thus gets BottomRight.
            node.bubbleStyle = (seat.IsOurs, seat.Spot.X > 1) switch
            {
                (true, true) => BubbleStyle.TopLeft,
                (true, false) => BubbleStyle.TopRight,
                (false, true) => BubbleStyle.BottomLeft,
                (false, false) => BubbleStyle.BottomRight,
            };
            var frame = node.Transform.Make<MeshRenderer>("Frame");
            frame.Mesh = Field.Grid("Picture", 3.2f * seat.Size, 8);
            frame.Enabled = false;
            frame.CastsShadow = false;
            frame.Material = Field.Flat;
            node.Frame = frame.Object;
        }

        private NodeSnapshotManager MakeSnapshots()
        {
            var snapshots = stage.Transform.Make<NodeSnapshotManager>("Pictures");
            snapshots.MaxTextureSize = 1024;
            snapshots.unit2pixelScale = 200;
            snapshots.cameraPosOffset = new(0, 0, Field.Eye);
            snapshots.displayPosOffset = new(0, 0, Field.Above);
            snapshots.displayMaterail = new("snapshot")
            {
                Name = "Flying card", Queue = Material.Queues.Clear, Blending = Blending.Alpha, WritesDepth = false, TestsDepth = false, IsTwoSided = true,
            };
            var camera = snapshots.snapshotCamera = snapshots.Transform.Make<Camera>("Picture camera");
            camera.IsFlat = true;
            camera.Clearing = Clearing.Color;
            // A clear background keeps the picture transparent around the card, which the alpha
            // blending of the material above needs; any other colour would fly along as a box.
            camera.Background = Color.Clear;
            camera.IsMain = false;
            camera.Far = 60;
            camera.Enabled = false;
            return snapshots;
        }

        private Canvas MakeCanvas(string name, CanvasSpace space, int layer, Camera? camera)
        {
            var canvas = stage.Transform.Make<Canvas>(name);
            canvas.Object.Add<CanvasScaler>();
            canvas.Space = space;
            canvas.SortingLayer = layer;
            canvas.Camera = camera;
            canvas.PlaneDistance = 6;
            return canvas;
        }

        private Transform MakeHud(BattleComponentHub hub)
        {
            var canvas = MakeCanvas("CanvasHud", CanvasSpace.Camera, Field.Bars, hub.battleCamera);
            var manager = hub.hudManager = canvas.Object.Add<BattleHudManager>();
            manager.style = Bars.Style(widgets, art, things);
            var bars = canvas.Transform.Make<Rectangle>("Bars");
            return bars.Fill();
        }

        private void MakeManagers(BattleComponentHub hub, Seat?[] seats)
        {
            var bubbles = MakeCanvas("CanvasTalkingBubble", CanvasSpace.Camera, Field.Front, hub.battleCamera);
            bubbles.Order = 100;
            hub.bubbleManager = bubbles.Object.Add<BattleTalkingBubbleManager>();
            hub.bubbleManager.style = Bubbles.Style;
            hub.bubbleManager.collection = Bubbles.Collection(widgets, art, things);
            // Unlike the buff signs, these are given the number of the seat and not of the place:
            // 6 for the boss, not 7.
            for (var i = 0; i < seats.Length; i++)
                if (seats[i] is { IsBoss: true } seat) hub.bubbleManager.staticBubbles.Add(Bubbles.Sign(widgets, bubbles.Transform, i, seat.Spot));

            var texts = MakeCanvas("CanvasText", CanvasSpace.Screen, 0, null);
            hub.textManager = texts.Object.Add<BattleFloatTextManager>();
            Numbers.Fill(hub.textManager, widgets, art);

            var jumps = hub.jumpoutManager = stage.Transform.Make<BattleJumpoutManager>("Jumpouts");
            var size = new Vector3(Field.Width, Field.Height, 0) * 2.2f;
            jumps.lower = Around(new(0, -3.3f, Field.Above));
            jumps.upper = Around(new(0, 3.1f, Field.Above));
            hub.fxManager = stage.Transform.Make<BattleFxManager>("States");

            var weapons = hub.weaponManager = stage.Transform.Make<BattleWeaponManager>("Weapons");
            weapons.leftWeapon = Weapon("Left", -1);
            weapons.rightWeapon = Weapon("Right", 1);

            Bounds Around(Vector3 middle) => new(middle - size / 2, middle + size / 2);

            // Weapons are nodes outside nodeList, so no map entry leads to them, and they get no
            // window or bars. They take the actor manager from the hub, which must be set by now.
            BattleActorNode Weapon(string name, int side)
            {
                var node = weapons.Transform.Make<BattleActorNode>(name);
                node.Transform.LocalPosition = new(side * 3.2f, -0.1f, 0);
                node.Object.Add<TimelinePlayer>().PlaysOnCreate = false;
                node.Object.Add<SoundSource>().PlaysWhenEnabled = false;
                node.manager = hub.actorManager;
                node.torward = Vector3.UnitY;
                return node;
            }
        }
    }
}
