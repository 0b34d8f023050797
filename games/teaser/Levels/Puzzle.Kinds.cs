/*
 * Supplies the building blocks from which single puzzles are put together. Some methods draw a
 * Thing, such as Disc, Line, Clock or Pair; others, such as Choose, Pieces, Weigh or Join, add to
 * root the level behaviour that decides the puzzle and return the puzzle for chaining. Things come
 * first, as the level methods take them as arguments and read their transforms, positions or
 * components at once. Lists handed to a behaviour run in parallel, so the order of the arguments
 * matters.
 */
using KeshPuzzlewick.Scripts;
using KeshPuzzlewick.Scripts.Level;

namespace Content.TeaserGame;

// What the kinds of questions are made of.
internal sealed partial class Puzzle
{
    /// <summary>
    /// Layers by which IsGoal and IsHazard mark a thing.
    /// </summary>
    private const int Goal = 12, Hazard = 11;
    /// <summary>
    /// One speed for all that is dragged or flies to its place, so that the kinds of puzzles feel
    /// alike.
    /// </summary>
    private const float DragSpeed = 7;

    /// <summary>
    /// From this width on, an opaque disc gets a lip below its edge.
    /// </summary>
    private const float LeastThick = 1.15f;

    /// <summary>
    /// Shared by all puzzles. The square is 4 by 4 pixels of four bytes each, hence 64 bytes of
    /// 255, which is plain white and takes on any colour.
    /// </summary>
    private static readonly Sprite Round = MakeRound(), Square = new(new(4, 4, [.. Enumerable.Repeat((byte)255, 64)]));

    public Thing Disc(string name, float x, float y, float width, int color, int order = 5, float opacity = 1)
    {
        // The scale makes the round picture exactly as wide as asked. What is hung below this
        // place is scaled along with it, which is why Clock sets the scale back.
        var place = root.Group(name).At(x, y, order > 0 ? -BehindAll : BehindAll).Sized(width / Round.Size.X);
        place.With<SpriteRenderer>(disc =>
        {
            disc.Sprite = Round;
            disc.Color = Color.Rgb(color, opacity);
            disc.Order = order;
        });
        // What is large enough to be a thing of its own is as thick as one, unless one looks through it.
        if (width >= LeastThick && opacity == 1)
            place.Group("Lip").At(0, -0.09f * Round.Size.X / width, 0.01f)
                .With<SpriteRenderer>(lip =>
                {
                    // The lip is the same disc, 28 percent darker towards the ink and one order
                    // further back. Its offset is divided by the scale of the place, so it shows
                    // 0.09 below the edge whatever the width.
                    lip.Sprite = Round;
                    lip.Color = Color.Lerp(Color.Rgb(color), Look.Ink, 0.28f);
                    lip.Order = order - 1;
                });
        // The box is given in the picture's own size, since the scale of the place brings it to
        // the width.
        return new(place.Box2D(Round.Size), new(width));
    }

    /// <summary>A stroke through points that count from the thing it hangs below.</summary>
    public Thing Line(Place below, string name, int color, float width, int order, params (float X, float Y)[] points)
    {
        var line = below.Group(name);
        line.With<LineRenderer>(stroke =>
        {
            // The points count from the thing below which the stroke hangs, so it moves and turns
            // along with it. Join switches this on again.
            stroke.IsInWorld = false;
            stroke.IsFlat = true;
            stroke.Order = order;
            stroke.Points = [.. points.Select(point => new Vector3(point.X, point.Y, 0))];
            stroke.Look.Width = width;
            stroke.Look.Color = Color.Rgb(color);
        });
        // A stroke has no size, so Border, which goes by the size, is of no use round it.
        return new(line, default);
    }

    /// <summary>
    /// 33 points for 32 steps of a sixteenth of pi: the last falls on the first and closes the
    /// ring. It starts at the top and runs clockwise, as the sine gives x.
    /// </summary>
    public static (float X, float Y)[] Ring(float radius) =>
        [.. Enumerable.Range(0, 33).Select(i => MathF.SinCos(i * MathF.PI / 16)).Select(point => (point.Sin * radius, point.Cos * radius))];

    /// <summary>A border round something flat.</summary>
    public Thing Border(Thing around, int color, float width, int order)
    {
        // Goes by the size the Thing carries, with the origin in the middle.
        var half = around.Size / 2;
        var line = Line(around.Place, "Border", color, width, order, (-half.X, -half.Y), (-half.X, half.Y), (half.X, half.Y), (half.X, -half.Y));
        // Only the four corners are given, so the stroke must be closed to get its last side.
        line.Object.Get<LineRenderer>()!.IsClosed = true;
        line.Transform.LocalPosition = new(0, 0, -0.2f);
        // Gives back the thing and not the stroke, so that calls can go on with it.
        return around;
    }

    /// <summary>A face with hands. Without numbers only strokes stand round it.</summary>
    public Thing Clock(float x, float y, float width, float hour, bool hasNumbers = true)
    {
        var clock = Disc("clock", x, y, width, 0x7A58D1, 8);
        // Sets the scale of Disc back to 1, so that face, strokes and hands can be measured in
        // plain units. Collider and picture would shrink or grow with it, so both get the width as
        // their own size below.
        clock.Place.Sized(1);
        clock.Object.Get<BoxCollider2D>()!.Size = new(width);
        clock.Frame.Style = SpriteStyle.Sliced;
        clock.Frame.Size = new(width);
        var face = Disc("face", 0, 0, width * 0.88f, 0xFFF6E5, 9);
        face.Untouchable();
        // Disc puts the face below root; here it moves below the clock, where its position counts
        // from the middle of the dial.
        face.Transform.SetParent(clock.Transform, false);
        face.Transform.LocalPosition = new(0, 0, -0.1f);
        for (var number = 1; number <= 12; number++)
        {
            // A twelfth of the circle for each number, with the sine for x, so 3 lies to the right
            // and 12 on top. Every third hour is written, the others are strokes, and without
            // numbers all twelve are strokes.
            var (sin, cos) = MathF.SinCos(number * MathF.PI / 6);
            var radius = width * 0.36f;
            if (hasNumbers && number % 3 == 0) Write(clock.Place, $"{number}", sin * radius, cos * radius, width * 0.13f, 0x2E2145, 10);
            else Line(clock.Place, "stroke", 0x75678C, 0.05f, 10, (sin * radius * 1.02f, cos * radius * 1.02f),
                (sin * radius * 1.12f, cos * radius * 1.12f)).Transform.LocalPosition = new(0, 0, -0.2f);
        }

        // 30 degrees an hour, and the fraction of the hour makes the minutes. For 3.5 the hour
        // hand stands at 105 degrees, halfway between 3 and 4, and the minute hand at 180, on the
        // 6.
        Hand("hour", hour * 30, width * 0.2f, 0.14f);
        Hand("minute", hour % 1 * 360, width * 0.3f, 0.09f);
        return clock;

        void Hand(string name, float angle, float length, float thick)
        {
            var hand = Line(clock.Place, name, 0x2E2145, thick, 11, (0, 0), (0, length));
            hand.Transform.LocalPosition = new(0, 0, -0.3f);
            // Turning is positive against the clock, so the angle is negated.
            hand.Transform.LocalEuler = new(0, 0, -angle);
        }
    }

    public Thing Write(Place below, string text, float x, float y, float size, int color = 0x2E2145, int order = 20)
    {
        var place = below.Group("Words").At(x, y, -0.2f);
        place.With<TextRenderer>(words =>
        {
            words.Text = text;
            // Sizes come in units of the scene and are set a hundredfold. The other settings stay
            // as they are.
            words.Settings = words.Settings with { Size = size * 100, Color = Color.Rgb(color) };
            words.Order = order;
        });
        return new(place, default);
    }

    /// <summary>One of several things belongs to a place; a moment later one sees whether it was the right one.</summary>
    public Puzzle Choose(Thing place, int right, params Thing[] things)
    {
        // Choose and Shake both name the place "Target" and stop it from taking touches.
        place.Named("Target").Untouchable();
        root.With<DragLevelBehavior2>(level =>
        {
            level.Flags = [.. things.Select(thing => thing.Object)];
            level.TargetPos = place.Transform;
            // Homes reads where the things stand now, so they must be in their final positions
            // before this is called.
            level.ResetPos = Homes(things);
            // Counts in the order of the things, as does Flags; whoever reorders them must change
            // this number too.
            level.PassIndex = right;
            level.FragSpeed = DragSpeed;
            level.LoadTime = 1.5f;
        });
        return this;
    }

    /// <summary>Something to put into its place, and then to shake.</summary>
    public Puzzle Shake(Thing place, int right, params Thing[] things)
    {
        place.Named("Target").Untouchable();
        root.With<ShakeLevelBehavior1>(level =>
        {
            level.Items = [.. things.Select(thing => thing.Object)];
            level.TargetPos = place.Transform;
            level.ResetPos = Homes(things);
            // Shake takes one right thing, but the behaviour wants a list.
            level.RightItems = [right];
            level.FragSpeed = DragSpeed;
            level.LoadTime = 2.5f;
        });
        return this;
    }

    /// <summary>Can be dragged to places.</summary>
    public static Thing Drags(Thing thing, params Thing[] places)
    {
        foreach (var place in places) place.Untouchable();
        // The places are tied to the thing itself and not to a level behaviour, so each thing can
        // have different ones.
        return thing.With<TargetController>(drag => (drag.targetPoses, drag.moveSpeed) = ([.. places.Select(place => place.Transform)], DragSpeed));
    }

    public Puzzle Murmur(params Thing[] things)
    {
        root.With<Murmurs>(level => level.Things.AddRange(Clicks(things)));
        return this;
    }

    /// <summary>Pieces in their order, each with its place.</summary>
    public Puzzle Pieces(float precision, params (Thing Piece, Thing Place)[] pieces)
    {
        foreach (var (_, place) in pieces) place.Untouchable();
        root.With<DragLevelBehavior4>(level =>
        {
            // Behaviours, places and return flags are three lists with one entry for each piece,
            // in the same order. The first two come from the same pairs, which keeps them
            // together.
            level.DragBehaviors = [.. pieces.Select(pair => pair.Piece.Add<DragBehavior>())];
            level.TargetPoses = [.. pieces.Select(pair => pair.Place.Transform)];
            level.Precision = precision;
            level.MergeSpeed = DragSpeed;
            level.IsReturn = [.. pieces.Select(_ => true)];
        });
        // Only the first piece is visible at the start; the others wait for their turn.
        foreach (var (piece, _) in pieces.Skip(1)) piece.Hidden();
        return this;
    }

    /// <summary>Each thing has a place of its own among several.</summary>
    public Puzzle Seats(Thing complaint, params (Thing Thing, Thing Place)[] pairs)
    {
        foreach (var (_, place) in pairs) place.Untouchable();
        // The thing and its place share an index in the two lists.
        root.With<EquationLevelBehavior0>(level => (level.items, level.poses) =
            ([.. pairs.Select(pair => pair.Thing.Object)], [.. pairs.Select(pair => pair.Place.Transform)]));
        // The complaint must already have a Joke, else this throws. Its acts are copied into a
        // list of their own, so adding to one does not change the other.
        root.With<Joke>(joke => joke.Acts = [.. complaint.Object.Get<Joke>()!.Acts]);
        return this;
    }

    /// <summary>Scales that lean to the heavier side.</summary>
    public Puzzle Weigh(params (Thing Thing, int Weight)[] things)
    {
        const float height = -0.4f, reach = 1.9f;
        Line(root, "Post", 0x7A58D1, 0.34f, 3, (0, height), (0, -2.9f)).Transform.LocalPosition = new(0, 0, -0.5f);
        Line(root, "Foot", 0x523799, 0.42f, 4, (-0.9f, -2.95f), (0.9f, -2.95f)).Transform.LocalPosition = new(0, 0, -0.5f);
        // The scales are drawn three times, once for each pose, and only the balanced one is shown
        // at first. The names of the groups belong to the behaviour.
        foreach (var (pose, lean) in new[] { ("LeftWin", -1), ("Balance", 0), ("LeftLose", 1) })
        {
            var group = root.Group(pose).At(0, 0, -1);
            // The heavier side is the lower one.
            var (left, right) = (height - lean * 0.55f, height + lean * 0.55f);
            Line(group, "Beam", 0xFFB01F, 0.22f, 6, (-reach, left), (reach, right));
            Pan(group, -reach, left);
            Pan(group, reach, right);
            // Where things rest in this pose, 0.75 below the ends of the beam, so they rise and
            // sink with the pans.
            group.Group("Pos1").At(-reach, left - 0.75f, 0);
            group.Group("Pos2").At(reach, right - 0.75f, 0);
            if (lean != 0) group.Hidden();
        }

        // Two places that stay where they are whatever pose is shown. Each is 2.4 high round -1.1,
        // so it covers the pan up or down.
        var pans = new[] { Spot("Left pan", -reach, height - 0.7f, 2, 2.4f), Spot("Right pan", reach, height - 0.7f, 2, 2.4f) };
        foreach (var pan in pans) pan.Untouchable();
        root.With<EquationLevelBehavior1>(level =>
        {
            level.Targets = [.. pans.Select(pan => pan.Frame)];
            level.Items = [.. things.Select(thing => thing.Thing.Frame)];
            // The weight has the same index as its picture in Items.
            level.ItemWeight = [.. things.Select(thing => thing.Weight)];
            level.ItemSpeed = DragSpeed;
        });
        return this;

        void Pan(Place group, float x, float y)
        {
            Line(group, "String", 0x75678C, 0.05f, 5, (x, y), (x - 0.85f, y - 1.2f));
            Line(group, "String", 0x75678C, 0.05f, 5, (x, y), (x + 0.85f, y - 1.2f));
            Line(group, "Pan", 0xFFB01F, 0.2f, 6, (x - 0.95f, y - 1.25f), (x + 0.95f, y - 1.25f));
        }
    }

    /// <summary>Both pictures hold the same number of places, which differ.</summary>
    public Puzzle Differ<T>(params ((float X, float Y) One, (float X, float Y) Other, float Size)[] places) where T : FindLevelBehavior1
    {
        // Both groups are filled in the same loop, so the child with a given index in one belongs
        // to that index in the other.
        var item = root.Group("Item");
        var target = root.Group("Target");
        foreach (var (number, (one, other, size)) in places.Index())
        {
            // In the first picture the spots only show their ring; touches count in the second.
            Mark(Spot($"One {number + 1}", one.X, one.Y, size, size, item).Untouchable());
            var touched = Mark(Spot($"Difference {number + 1}", other.X, other.Y, size, size, target));
            // Hides the spot's own picture, so that it does not betray the difference.
            touched.Frame.Enabled = false;
        }

        root.With<T>(level => (level.Item, level.Target) = (item.Object.Transform, target.Object.Transform));
        return this;

        Thing Mark(Thing spot)
        {
            // The ring lies 0.1 outside the spot and far in front, hidden until the difference is
            // found.
            var ring = Line(spot.Place, "Done", 0x2CC295, 0.12f, 40, Ring(spot.Size.X / 2 + 0.1f));
            ring.Transform.LocalPosition = new(0, 0, -4);
            ring.Hidden();
            return spot;
        }
    }

    /// <summary>Three toys on the right to be joined with what stands on the left, not in the same order. Each has something to say.</summary>
    public void Friends(params (string Toy, string Words)[] friends)
    {
        // There are three heights in the table below, so a fourth friend would throw.
        foreach (var (number, (toy, words)) in friends.Index())
        {
            var friend = root.Group("Friend");
            var shown = Toy(toy, 0, 0, 1.8f).Untouchable();
            shown.Transform.SetParent(friend.Object.Transform, false);
            // The heights put the first at the bottom, the second on top and the third in the
            // middle, so that no row gives the answer away. Friends are on side B and numbered
            // from 1, which Join must use.
            Pair(friend, toy, 2.2f, new[] { -3.1f, 2.5f, -0.3f }[number], false, number + 1, 2.1f).Answers(Shiver(shown), Say(shown, words));
        }
    }

    /// <summary>Something that can be joined with something of the other side.</summary>
    public Thing Pair(Place shown, string name, float x, float y, bool isA, int number, float size = 1.5f)
    {
        var place = root.Group(name).At(x, y, 0);
        Border("Right", 0x2CC295);
        Border("Wrong", 0xE8473F);
        // The line ends at the edge that faces the other side: the right edge for A, the left one
        // for B.
        place.Group("connetPos").At((isA ? 0.5f : -0.5f) * size, 0, -3);
        shown.Object.Transform.SetParent(place.Object.Transform, false);
        // The number counts within its side, and Join names the partners by it.
        return Touchable(place, new(size)).With<ConnectBehavior>(end => (end.aOrb, end.index) = (isA, number));

        void Border(string mark, int color)
        {
            var half = size / 2 + 0.08f;
            // Five points, the last equal to the first, close the frame. Both frames stay hidden
            // until a connection is judged.
            var line = Line(place, mark, color, 0.12f, 30, (-half, -half), (-half, half), (half, half), (half, -half), (-half, -half));
            line.Transform.LocalPosition = new(0, 0, -3);
            line.Hidden();
        }
    }

    /// <summary>The numbers of those on side B and A that belong together.</summary>
    public Puzzle Join(params (int B, int A)[] pairs)
    {
        // Has no points yet, as nothing is joined at the start.
        var line = Line(root, "Line", 0x7A58D1, 0.16f, 35).Hidden();
        // The ends lie on different things, so the points are positions in the world.
        line.Object.Get<LineRenderer>()!.IsInWorld = true;
        // B comes first in each pair: (1, 3) joins number 1 of side B with number 3 of side A.
        root.With<ConnectLevelBehavior0>(level => (level.Line, level.winTable) = (line.Object, [.. pairs.Select(pair => new Vector2(pair.B, pair.A))]));
        return this;
    }

    /// <summary>Something drawn that one eraser takes away, all of it.</summary>
    public Thing Erase(string drawing, float x, float y, float width, Thing eraser, float radius)
    {
        var place = Cover(drawing, x, y, width);
        var mask = place.Object.Get<SpriteMask>()!;
        var picture = place.Object.Transform.Find("Picture")!.Object.Get<SpriteRenderer>()!;
        eraser.With<DragBehavior>()
            .With<DrawMask>(rub =>
            {
                rub.mask = mask;
                rub.target = picture;
                // Turns the radius from units into pixels of the picture. With 100 pixels a unit
                // and a scale of 2, a radius of 0.5 makes 0.5 * 100 / 2 = 25.
                rub.width = radius * picture.Sprite!.PixelsPerUnit / place.Object.Transform.LocalScale.X;
            });
        root.With<DrawLevelBehavior0>(level => level.drawMask = eraser.Object.Get<DrawMask>());
        return new(place, new(width));
    }

    private Place Cover(string cover, float x, float y, float width)
    {
        var sprite = root.SpriteOf(cover);
        var place = root.Group("Cover").At(x, y, -1).Sized(width / sprite.Size.X);
        // The mask gets its own copy of the pixels, so that rubbing it out leaves the picture's
        // texture whole. Pivot and pixels per unit are the same, so both cover each other exactly.
        place.With<SpriteMask>(mask => mask.Sprite = new(new(sprite.Texture!.Width, sprite.Texture.Height, [.. sprite.Texture.Pixels]), null, sprite.Pivot,
            sprite.PixelsPerUnit));
        place.Group("Picture").With<SpriteRenderer>(picture =>
        {
            picture.Sprite = sprite;
            // The picture shows only where the mask still has something, so erasing the mask
            // erases it.
            picture.Masking = Masking.VisibleInside;
            picture.Order = 12;
        });
        return place;
    }

    /// <summary>A cover that an eraser takes away.</summary>
    public Thing Rub(string cover, float x, float y, float width, Thing eraser, float radius, float limit = 0.88f)
    {
        var place = Cover(cover, x, y, width);
        // Here the reach is a circle collider on the eraser, not a width in pixels as in Erase.
        // The eraser starts hidden.
        eraser.With<DragBehavior>().With<CircleCollider2D>(touch => touch.Radius = radius).With<DrawMask2>(rub => rub.mask = place.Object.Get<SpriteMask>()!)
            .Hidden();
        root.With<DrawLevelBehavior0>(level => (level.drawMask2, level.Limit) = ([eraser.Object.Get<DrawMask2>()!], limit));
        return new(place, new(width));
    }

    /// <summary>Falls and rolls.</summary>
    public Thing Ball(string toy, float x, float y, float width)
    {
        var ball = Toy(toy, x, y, width);
        // The box that came with the toy must go, or it would rest on its corners and not roll.
        ball.Object.Get<BoxCollider2D>()!.Destroy();
        return ball.With<CircleCollider2D>(disc => disc.Radius = width / 2).With<Body2D>(body => (body.SpinDrag, body.Mass) = (0.5f, 1))
            .With<KeshPuzzlewick.Scripts.Common.PhysicsCB>();
    }

    /// <summary>What falls, and what can be taken away below it.</summary>
    public Puzzle Fall(Thing ball, params Thing[] obstacles)
    {
        var group = root.Group("Obstacles");
        // Their local positions are kept, now counted from the group.
        foreach (var obstacle in obstacles) obstacle.Transform.SetParent(group.Object.Transform, false);
        root.With<DropLevelBehavior0>(level => (level.MainItem, level.OtherItem) =
            (ball.Object.Get<KeshPuzzlewick.Scripts.Common.PhysicsCB>()!, group.Object.Transform));
        return this;
    }

    /// <summary>What fell onto something bad floats back to its place in a bubble, before all begins anew.</summary>
    public Puzzle GoesBack(string toy, float x, float y)
    {
        const float seconds = 1.6f;
        var back = root.Group("Back").Hidden();
        var way = back.Group("Way").At(x, y - 4, -5);
        // The toy hangs below "Way", the part that the clip moves.
        Toy(toy, 0, 0, 1, 195, 0, way).Untouchable();
        Bubble(way, 1.5f);
        // Rises by 4 in 1.6 seconds while swaying 0.4 to the left and then to the right, and ends
        // at x, y. The clip finds "Way" by name below the animator, and its last moment calls
        // DeadEnd.
        var rise = new Clip("Rise", seconds)
            .Add("Way", "Position", Curve.Flat((0, x), (seconds * 0.3f, x - 0.4f), (seconds * 0.7f, x + 0.4f), (seconds, x)),
                Curve.Flat((0, y - 4), (seconds, y)))
            .AddEvent(seconds, nameof(AniCallBack.DeadEnd));
        var life = new AnimatorController { Name = "Back" };
        life.Parameters.Add(new("Play", ParameterKind.Trigger));
        // Waits in a state without a clip until the trigger "Play" comes.
        life.States.AddRange([new("Wait", null, new AnimatorTransition("Rise", new Condition("Play"))), new("Rise", rise)]);
        back.With<Animator>(animator => animator.Controller = life).With<AniCallBack>();
        // RestartLevel must be on root before this is called.
        root.Object.Get<RestartLevel>()!.Ani = back.Object.Get<AniCallBack>();
        return this;
    }

    /// <summary>Air round something.</summary>
    public void Bubble(Place inside, float width)
    {
        var bubble = root.Group("bubble");
        bubble.Object.Transform.SetParent(inside.Object.Transform, false);
        // Placed only after the change of parent, so that the position counts from what is inside.
        bubble.At(0, 0, -BehindAll).Sized(width / Round.Size.X)
            .With<SpriteRenderer>(air =>
            {
                air.Sprite = Round;
                air.Color = Color.Rgb(0xE8F8FF, 0.4f);
                air.Order = 12;
            });
        Line(inside, "skin", 0xFFFFFF, 0.06f, 13, Ring(width / 2)).Transform.LocalPosition = new(0, 0, -BehindAll - 0.1f);
    }

    /// <summary>A hand that shows how, but not where. Whoever begins sees no more of it.</summary>
    public SceneObject Guide(float x, float y, float toX, float toY)
    {
        // The hand starts at x, y and needs a transform to move to, hence this empty group.
        var end = root.Group("Hand way").At(toX, toY, -4);
        return Picture("skin/hint/grab", x, y, 1.2f, 40).Untouchable()
            .With<HandBehavior>(hand =>
            {
                hand.targetPos = end.Object.Transform;
                hand.isLoop = true;
                hand.isMoving = true;
            }).Object;
    }

    public static Thing IsGoal(Thing thing)
    {
        thing.Object.Layer = Goal;
        return thing;
    }

    public static Thing IsHazard(Thing thing)
    {
        thing.Object.Layer = Hazard;
        return thing;
    }

    /// <summary>
    /// Makes one untouchable spot for each thing, in the same order, where it stands at the moment
    /// of the call. The spots do not follow a thing that is moved later.
    /// </summary>
    private List<Transform> Homes(params IEnumerable<Thing> things) =>
        [.. things.Select(thing => Spot("Home", thing.Transform.LocalPosition.X, thing.Transform.LocalPosition.Y).Untouchable().Transform)];

    /// <summary>The round picture in a size of its own, for masks.</summary>
    public static Sprite RoundOf(float width) => new(Round.Texture!, null, null, Round.Texture!.Width / width);

    private static Sprite MakeRound()
    {
        const int size = 256;
        var picture = new Texture(size, size);
        // Opaque up to 126 pixels from the middle and clear from 127 on, with a soft edge between:
        // 126.4 gives 0.6. The outermost pixels stay clear, so the edge is not cut off.
        for (var y = 0; y < size; y++)
            for (var x = 0; x < size; x++)
                picture[x, y] = Color.White.Fade(Math.Clamp(size / 2f - 1 - Vector2.Distance(new(x + 0.5f, y + 0.5f), new(size / 2f)), 0, 1));
        return new(picture);
    }
}
