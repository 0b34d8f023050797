/*
 * Builds the ground, obstacles, helpers and dangers of one level as children of the place it is
 * given. The public methods are called by the plans and mostly come down to four helpers: Slab for
 * solid ground, Trigger for areas, Bubble for things to be touched, and Rope for what hangs.
 * Positions are those of the level, and for most things they mean the middle. Joint and Beam are
 * static because TowerLevels also makes the tower, the goal and the shared pieces with them.
 * Components that look up others on the same place are added after those, so the order within a
 * chain matters.
 */
using DiviveZeri.JaroNodeRope;

namespace Content.TowerGame;

/// <summary>Puts the things of a level where they belong.</summary>
internal sealed class TowerSite(Place level)
{
    /// <summary>
    /// Of the collider. A bubble can thus be reached from 0.8 around its middle, and the plans
    /// place their ways by that.
    /// </summary>
    private const float BubbleRadius = 0.8f;

    /// <summary>Ground that can be blown away.</summary>
    public Place Ground(float x, float y, float width, float height) => Slab(x, y, width, height, Layer.Ground, "day");

    /// <summary>Ground that stays.</summary>
    public Place Rock(float x, float y, float width, float height) => Slab(x, y, width, height, Layer.Obstacle, "dusk");

    /// <summary>On which the tower stands.</summary>
    public void Floor(float top, string mood) => Slab(0, top - 5, 14, 10, Layer.Obstacle, mood);

    public void MoreJoints(float x, float y, int count) => Bubble<JaroNodeRopePropAddPoint>("joint bubble", x, y, prop => prop.num = count);

    public void Bomb(float x, float y) => Bubble<JaroNodeRopePropBomb>("bomb bubble", x, y);

    public void Lightning(float x, float y) => Bubble<JaroNodeRopePropLightning>("lightning bubble", x, y);

    public void Popper(float x, float y)
    {
        // A hidden joint of its own for each popper, made first because the bubble takes its
        // JaroNodeRopeColorPoint. A tenth of the usual gravity lets it fall slowly.
        var thrown = Joint(level.Group("Thrown").Hidden(), "goal joint").With<Body2D>(body => body.GravityShare = 0.1f).With<JaroNodeRopeColorPoint>();
        Bubble<JaroNodeRopePropLaunchPoint>("popper bubble", x, y, prop => (prop.colorPoint, prop.speed) = (thrown.Object.Get<JaroNodeRopeColorPoint>(), 8));
    }

    public void Ribbon(float x, float y)
    {
        var ribbon = Trigger("Ribbon", x, y, 4, 0.4f).With<JaroNodeRopeFinishLine>();
        ribbon.Put("toys/finish ribbon").Turned(180);
    }

    /// <param name="force">To the right; below 0 to the left.</param>
    public void Wind(float x, float y, float width, float height, float force)
    {
        var area = Trigger("Wind", x, y, width, height).With<JaroNodeRopeWindArea>(wind => wind.force = force).Blows(width, height, force / 2);
        // How far fan and sock stand from the middle, 0.7 inside the ends: 4.9 for a width of
        // 11.2.
        var edge = width / 2 - 0.7f;
        // The side the wind comes from. A force of 8 gives -1: the fan stands on the left, turned
        // 180 - 58 = 122, and the sock on the right. A force of 0 would put both in the middle.
        var from = -MathF.Sign(force);
        area.Put("toys/wind sock").At(-from * edge, -height / 2, 2).Turned(force > 0 ? 0 : 180).With<JaroNodeRopeScreenAdjust>();
        var fan = area.Put("toys/fan").At(from * edge, -height / 2, 2).Turned(180 + from * 58).Sized(1.2f).With<JaroNodeRopeScreenAdjust>();
        // The turning goes on the blades alone, so the fan itself stands still. The fan has to
        // have a child of that name.
        fan.Of(fan.Object.Transform.FindDeep("blades")!.Object).With<CObjectRotate>(blades => blades.m_fZRotateSpeed = 720);
    }

    public void Fire(float x, float y)
    {
        // The area reaches 1.2 below y, and the rock under it ends at y - 1.05, so the fire burns
        // right down to the stone with no gap.
        var fire = Trigger("Fire", x, y, 2.6f, 2.4f).With<JaroNodeRopeFireArea>();
        fire.Put("toys/campfire").At(0, -1, 0).Turned(180);
        Rock(x, y - 1.5f, 3, 0.9f);
    }

    /// <summary>Rock that goes to and fro.</summary>
    public void Shuttle(float x, float y, float width, float way, float seconds)
    {
        // Both ends belong to the level and not to the rock. As children of the rock they would
        // move along with it, and it would never arrive.
        var start = level.Group("Start").At(x, y, 0).Object.Transform;
        var end = level.Group("End").At(x + way, y, 0).Object.Transform;
        Rock(x, y, width, 0.9f).With<CObjectPingPong>(motion =>
        {
            motion.PositionOnOff = true;
            motion.startPos = start;
            motion.endPos = end;
            motion.time = seconds;
        });
    }

    /// <summary>Rock of any outline.</summary>
    public void Boulder(params (float X, float Y)[] outline)
    {
        // The group stays at the level's origin, so the outline is given in the level's own
        // coordinates. Collider, picture and edge take their shape from the same points.
        var boulder = level.Group("Boulder");
        boulder.Object.Layer = Layer.Obstacle;
        var painted = boulder.Group("Picture").With<SpriteRenderer>(picture => picture.Order = -20);
        // The collider comes before the painter, which looks it up to know what to fill.
        boulder.With<PolygonCollider2D>(collider => collider.Points = [.. outline.Select(point => new Vector2(point.X, point.Y))]).With<JaroNodeRopeGround>()
            .With<JaroNodeRopeTestSprite>(painter =>
            {
                painter.sr = painted.Object.Get<SpriteRenderer>();
                painter.tex = Strata;
                painter.col = boulder.Object.Get<PolygonCollider2D>();
            })
            .With<LineRenderer>(edge =>
            {
                edge.Points = [.. outline.Select(point => new Vector3(point.X, point.Y, 0))];
                edge.IsClosed = true;
                // The points count from the boulder, like those of the collider, so the edge stays
                // on it wherever the level is.
                edge.IsInWorld = false;
                // One above the picture, so the edge is drawn over the stone.
                edge.Order = -19;
                edge.Look = new() { Width = 0.2f, Color = Color.Rgb(0x7C5C9C) };
            });
    }

    /// <summary>Rock that hangs on a balloon, which flies off with it as soon as a beam touches it.</summary>
    /// <param name="width">Of the rock.</param>
    /// <param name="aside">Where the balloon is, seen from the middle of the rock.</param>
    public void Balloon(float x, float y, float width, float aside)
    {
        // With x -2, y 1.7 and aside -0.4 the balloon is at (-2.4, 0.4), and the rock, set back by
        // the same amounts, is at (-2, 1.7) as asked.
        var balloon = level.Group("Balloon").At(x + aside, y - 1.3f, 0).With<CircleCollider2D>(disc => (disc.Radius, disc.IsTrigger) = (0.9f, true))
            .With<Body2D>(body =>
            {
                body.Kind = BodyKind.Static;
                // Leaves only the way up and down, so that the rock neither tips nor drifts aside
                // once the body may move.
                body.Frozen = Axes.TurnZ | Axes.MoveX;
                body.Drag = 0.6f;
            })
            .With<JaroNodeRopeBalloon>(made => made.force = -0.5f);
        balloon.Put("toys/party balloon").Turned(180).Sized(1.4f);
        // A child of the balloon, so it goes wherever the balloon goes.
        var rock = balloon.Group("Rock").At(-aside, 1.3f, 0).Box2D(new(width, 0.9f));
        rock.Object.Layer = Layer.Obstacle;
        rock.Flat("skin/land/dusk", -20, width, 0.9f);
    }

    /// <summary>Joints stay on it, and beams go past it.</summary>
    public void Glue(float x, float y)
    {
        // The upper side is 0.15 above y. A joint with a radius of 0.26 therefore rests with its
        // middle at y + 0.41.
        var pad = level.Group("Glue").At(x, y, 0).Box2D(new(2, 0.3f)).With<JaroNodeRopeSticky>();
        pad.Put("toys/sticky pad").Turned(180).At(0, -0.2f, 0);
    }

    /// <summary>A joint that hangs on a rope, to be tied to.</summary>
    public void Hook(float x, float y, float length) =>
        Rope(x, y, rope => Joint(rope.Group("Joint").At(0, -length, 0), "goal joint").With<JaroNodeRopePoint>(point => point.type = EPointType.Prop));

    /// <summary>Rock that hangs on a rope, and scissors for it.</summary>
    /// <param name="y">Where its upper side is.</param>
    public void HangingRock(float x, float y, float width, float length, (float X, float Y) scissors)
    {
        const float Height = 0.9f;
        // The nail is a rope's length above the rock's upper side: with y 3 and length 5 it is at
        // 8, and the rock fills 2.1 to 3.
        var rope = Rope(x, y + length, rope =>
        {
            // The group's own middle is at the upper side, with collider and picture moved down by
            // half the height. The rope ends at that point, so the rock hangs from its top.
            var rock = rope.Group("Rock").At(0, -length, 0).Box2D(new(width, Height), new(0, -Height / 2, 0))
                .With<Body2D>(body =>
                {
                    body.Mass = 8;
                    body.Drag = 0.2f;
                    body.SpinDrag = 2;
                });
            rock.Object.Layer = Layer.Obstacle;
            rock.Flat("skin/land/dusk", -20, width, Height).At(0, -Height / 2, 0);
            return rock;
        });
        // Last, because the scissors have to be told which rope is theirs.
        Bubble<JaroNodeRopePropScissors>("scissors bubble", scissors.X, scissors.Y, prop => prop.rope = rope);
    }

    /// <param name="end">What hangs on it, put below it.</param>
    private JaroNodeRopeRope Rope(float x, float y, Func<Place, Place> end)
    {
        var rope = level.Group("Rope").At(x, y, 0)
            .With<LineRenderer>(line => (line.Look, line.Order) = (new() { Width = 0.12f, Color = Color.Rgb(0x8A5A44) }, -4));
        // Static, so it carries whatever hangs below.
        var nail = rope.Group("Nail").With<Body2D>(body => body.Kind = BodyKind.Static);
        nail.Disc("joint", 0.2f, -3);
        // Has to run before the rope component is added, which needs both ends. What comes back is
        // the thing tied on.
        var last = end(rope);
        return rope.With<JaroNodeRopeRope>(made =>
        {
            made.A = nail.Object.Transform;
            made.B = last.Object.Transform;
            made.precision = 0.4f;
            made._lineRenderer = rope.Object.Get<LineRenderer>();
        }).Object.Get<JaroNodeRopeRope>()!;
    }

    /// <summary>A joint of the tower.</summary>
    public static Place Joint(Place place, string toy)
    {
        // Both pictures are there from the start, and only the normal one is shown. The point
        // knows them both and can change over.
        place.Object.Layer = Layer.Structure;
        var normal = Picture(place, toy);
        var dark = Picture(place, "fixed joint").Hidden();
        // Without turning, the picture stays upright while the joint moves. Callers change the
        // body afterwards where they need to: the feet and the goal joints are made static.
        return place.With<CircleCollider2D>(disc => disc.Radius = 0.26f).With<Body2D>(body => (body.Drag, body.Frozen) = (1, Axes.TurnZ))
            .With<JaroNodeRopePoint>(joint =>
            {
                joint.rig2D = place.Object.Get<Body2D>();
                joint.normalSprite = normal.Object;
                joint.blackSprite = dark.Object;
            });
    }

    /// <summary>
    /// Does not say which joints it links: whoever places a beam sets its start and end, and the
    /// shared piece is left without them.
    /// </summary>
    public static Place Beam(Place place)
    {
        place.Object.Layer = Layer.Beam;
        var normal = place.Put("toys/beam").At(0, 0, 0.2f);
        var dark = place.Put("toys/fixed beam").At(0, 0, 0.2f).Hidden();
        // As a trigger the beam notices what it touches but does not push it away.
        return place.With<CapsuleCollider2D>(capsule => capsule.IsTrigger = true).With<JaroNodeRopeLine>(line =>
        {
            line.capCol2d = place.Object.Get<CapsuleCollider2D>();
            line.lineShape = normal.Object.Transform;
            line.blackShape = dark.Object.Transform;
        });
    }

    /// <summary>Layers of stone that repeat.</summary>
    private static readonly Texture Strata = MakeStrata();

    /// <summary>
    /// Made once, when the class is first used, and shared by all boulders.
    /// </summary>
    private static Texture MakeStrata()
    {
        const int Size = 128;
        var light = Color.Rgb(0xB28BB4);
        var dark = Color.Rgb(0xA27BA8);
        var made = new Texture(Size, Size);
        for (var y = 0; y < Size; y++)
            for (var x = 0; x < Size; x++)
            {
                // Two bands over the height, bent by up to 0.12 of a band, about 8 pixels. Both
                // waves fit the size a whole number of times, so the tiles join without a seam.
                var wave = MathF.Sin(MathF.Tau * (2 * y / (float)Size + 0.12f * MathF.Sin(MathF.Tau * x / Size)));
                // Times 4 and cut off, the soft wave becomes flat stripes: only values between
                // -0.125 and 0.125 are blended. At x 0, y 16 the wave is 1, which gives the plain
                // light colour.
                made[x, y] = Color.Lerp(dark, light, Math.Clamp(0.5f + wave * 4, 0, 1));
            }

        return made;
    }

    private static Place Picture(Place place, string toy) => place.Put($"toys/{toy}").Turned(180).Sized(0.85f);

    /// <summary>
    /// The layer is what tells ground that can be blown away from ground that stays; the mood only
    /// picks the picture. The upper side is half the height above y, which is why Floor goes 5 down
    /// for a slab of 10.
    /// </summary>
    private Place Slab(float x, float y, float width, float height, int layer, string mood)
    {
        var slab = level.Group("Ground").At(x, y, 0).Box2D(new(width, height)).With<JaroNodeRopeGround>();
        slab.Object.Layer = layer;
        slab.Flat($"skin/land/{mood}", -20, width, height);
        return slab;
    }

    private Place Trigger(string name, float x, float y, float width, float height) =>
        level.Group(name).At(x, y, 0).Zone2D(new(width, height));

    /// <summary>
    /// What the bubble does is up to T. The change sets its values and may be null, as for the
    /// bomb, which needs none.
    /// </summary>
    private void Bubble<T>(string toy, float x, float y, Action<T>? change = null) where T : JaroNodeRopePropBase
    {
        var bubble = level.Group(toy).At(x, y, 0).With<CircleCollider2D>(disc => (disc.Radius, disc.IsTrigger) = (BubbleRadius, true)).With(change);
        // The nodding goes on the picture, not on the group with the collider, so the place where
        // one touches it stays put.
        bubble.Put($"toys/{toy}").Turned(180).With<Nod>(nod => (nod.Way, nod.Seconds) = (0.12f, 1.1f));
    }
}
