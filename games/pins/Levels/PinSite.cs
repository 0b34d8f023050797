/*
 * Builds a level's things under one Place: each method makes a group, hangs colliders, pictures
 * and a rule component on it, and hands that component the parts it needs. Wall and Bend also note
 * how far the walls reach, and Tall notes how far down the level goes. Machine reads all three
 * values and Edge reads the depth, so walls and Tall must come before Machine, and Tall before
 * Edge. Funnel works through Wall, Pin and Slide through Rod and Handle, and the coin methods
 * through Field.
 */
using DiviveZeri.JaroPinPuzzle;
using DiviveZeri.JaroPinPuzzle.Build;
using DiviveZeri.JaroPinPuzzle.Level;

namespace Content.PinsGame;

/// <summary>Puts the things of a level where they belong.</summary>
internal sealed class PinSite(Place level, YuanbaoLevel_Coin coin, YuanbaoLevel_Coin smallCoin)
{
    /// <summary>
    /// Half the thickness of a wall's collider, so a wall reaches 0.25 beyond the points it is
    /// given.
    /// </summary>
    private const float WallRadius = 0.25f;
    /// <summary>
    /// Half the thickness of a rod's capsule, which is 0.4 across.
    /// </summary>
    private const float RodRadius = 0.2f;

    /// <summary>From the walls to the outside of the machine, and where its feet and its awning are.</summary>
    private const float Rim = 1.05f, Widest = 5.5f, Neck = -4.2f, Foot = -9.35f, Roof = 7.2f;

    /// <summary>
    /// Stays 0 in a level that fits the screen. Tall sets it, and the machine's feet and the zone
    /// of Edge move down by it.
    /// </summary>
    private float bottom;
    /// <summary>
    /// The greatest distance of a wall point from the middle, left or right. It only grows, and
    /// leaves out WallRadius.
    /// </summary>
    private float half;
    /// <summary>
    /// Begins at 0, so walls that end above 0 don't change it. Machine takes Neck when that is
    /// lower, so this start does no harm.
    /// </summary>
    private float lowestWall;

    /// <summary>Seen from the ring's side of the rod.</summary>
    private static readonly Vector3 Ring = new(-0.68f, 0, 0);

    /// <summary>Two walls that come together below.</summary>
    /// <param name="half">Half of the width above.</param>
    /// <param name="neck">Half of the width below.</param>
    public void Funnel(float half, float top, float knee, float neck, float bottom)
    {
        // Here half is the parameter and not the field, which Wall updates by itself. Each side
        // runs straight down from top to knee and then slants in. With neck 1 the ends are 2
        // apart, less WallRadius on both sides: 1.5 for the coins.
        Wall((-half, top), (-half, knee), (-neck, bottom));
        Wall((half, top), (half, knee), (neck, bottom));
    }

    /// <summary>
    /// One collider follows the whole line, while the pictures are laid piece by piece. At least
    /// one point is needed, since Max and Min throw on an empty list; a single point gets no bars.
    /// </summary>
    public void Wall(params (float X, float Y)[] points)
    {
        var wall = level.Group("Wall")
            .With<EdgeCollider2D>(edge => (edge.Points, edge.Radius) = ([.. points.Select(point => new Vector2(point.X, point.Y))], WallRadius));
        wall.Object.Layer = Layer.Wall;
        // Machine takes its width and depth from these two, so a wall built after it would not be
        // framed.
        half = MathF.Max(half, points.Max(point => MathF.Abs(point.X)));
        lowestWall = MathF.Min(lowestWall, points.Min(point => point.Y));
        for (var i = 1; i < points.Length; i++)
        {
            var from = points[i - 1];
            var to = points[i];
            var way = new Vector2(to.X - from.X, to.Y - from.Y);
            var turn = MathF.Atan2(way.Y, way.X) * 180 / MathF.PI;
            // The longest bar that still fits into the piece. A piece shorter than 1 gets the bar
            // of 1 all the same, which then sticks out at the end.
            var bar = way.Length() >= 4 ? ("long track bar", 4f) : way.Length() >= 2 ? ("track bar", 2f) : ("short track bar", 1f);
            // The last one ends where the wall does.
            for (var done = 0f; done < way.Length(); done += bar.Item2)
            {
                // The last bar is pushed back until it ends with the piece, and overlaps the one
                // before. A piece of 10 has bars of 4 at 0, 4 and 6, not 8. Max keeps the start at
                // 0 when the piece is shorter than its bar. Two equal points give no length, so
                // the loop never runs and nothing of length zero is normalized.
                var place = Vector2.Normalize(way) * MathF.Max(0, MathF.Min(done, way.Length() - bar.Item2));
                wall.Put($"toys/{bar.Item1}").At(from.X + place.X, from.Y + place.Y, 0.3f).Turned(0, 0, turn);
            }
        }
    }

    /// <summary>A wall that bends softly through all points.</summary>
    public void Bend(params (float X, float Y)[] points)
    {
        // Only the radius is set here. The points go to the spline component below, which is
        // handed this collider and this renderer, so both must be on the group before it.
        var wall = level.Group("Bend").With<EdgeCollider2D>(edge => edge.Radius = WallRadius)
            .With<MeshRenderer>(shown => shown.Material = level.Art<Material>("materials/lit"));
        wall.Object.Layer = Layer.Wall;
        // Counts the given points, not the curve between them.
        half = MathF.Max(half, points.Max(point => MathF.Abs(point.X)));
        lowestWall = MathF.Min(lowestWall, points.Min(point => point.Y));
        wall.At(0, 0, 0).With<SplineSetEdgeCollider2d>(made =>
        {
            made.spline = new([.. points.Select(point => new Vector3(point.X, point.Y, 0))]);
            made.edgeCollider2D = wall.Object.Get<EdgeCollider2D>();
            made.meshFilter = wall.Object.Get<MeshRenderer>();
            made.bands = [new(0.5f, 0.3f, Color.Rgb(0xD79E69)), new(0.38f, 0.34f, Color.Rgb(0xF3C98E)), new(0.1f, 0.36f, Color.Rgb(0xFBEBD4))];
        });
    }

    /// <param name="x">Where its rod begins, beside the ring.</param>
    /// <param name="angle">Degrees to which it points.</param>
    public void Pin(string name, float x, float y, float angle, float length)
    {
        // Rod turns the whole group by the angle, so the pin's direction is simply its own x axis,
        // as long as the rod. The name matters too: PinsPage.Pull finds the pin by it.
        var pin = Rod("pull pin", name, x, y, angle, length);
        pin.With<YuanbaoLevel_SinglePin>(made => (made.pointTo, made.ui3dArr) = (new(length, 0), [Handle(pin, Ring)]));
    }

    /// <summary>A pin on a level rail, from its left end.</summary>
    /// <param name="way">How far it can be dragged.</param>
    public void Slide(string name, float x, float y, float way, float angle, float length)
    {
        var rail = level.Put("toys/pin rail").At(x, y, 0.7f).Turned(0, 180);
        // Only the bar is stretched, a way of 6 giving a scale of 2. The end piece is moved
        // instead, so it keeps its shape.
        rail.Object.Transform.FindDeep("rail")!.LocalScale = new(way / 3, 1, 1);
        rail.Object.Transform.FindDeep("end")!.LocalPosition = new(way, 0, -0.2f);
        var pin = Rod("slide pin", name, x, y, angle, length);
        // The way is level whatever the angle of the rod: PinsPage.Pull adds it to the position in
        // the world. The handle sits where the rod begins, without the shift to a ring.
        pin.With<YuanbaoLevel_MovablePin>(made => (made.offset, made.ui3dArr) = (new(way, 0), [Handle(pin, default)]));
    }

    /// <summary>A chain of coloured lights that runs round.</summary>
    public void Lights(float y)
    {
        const float Half = 5.7f, Wide = 0.3f;
        var mesh = new Mesh { Name = "Lights" };
        // The corners go round: lower left, upper left, upper right, lower right. The two
        // triangles further down count on this order.
        foreach (var (x, up) in new[] { (-1, -1), (-1, 1), (1, 1), (1, -1) })
        {
            mesh.Positions.Add(new(x * Half, up * Wide, 0));
            mesh.Normals.Add(-Vector3.UnitZ);
            // Across, the picture repeats 2 * 5.7 / 0.3 / 8 = 4.75 times, which is 19 bulbs. The
            // strip is 0.6 high and one picture is four times as wide as high, so 2.4 wide, and
            // 11.4 / 2.4 is 4.75 too: the bulbs stay round. Change Half or Wide and this still
            // holds.
            mesh.Uvs.Add(new((x + 1) * Half / Wide / 8, (up + 1) / 2f));
            mesh.Colors.Add(Color.White.Packed);
        }

        mesh.Triangles.AddRange([0, 1, 2, 0, 2, 3]);
        var look = new Material("sprite", texture: Bulbs) { Queue = Material.Queues.Clear, Blending = Blending.Alpha, WritesDepth = false, IsTwoSided = true };
        // The running lights need a texture that repeats, as Bulbs does; its coordinates go well
        // beyond 1.
        level.Group("Lights").At(0, y, 0.9f).With<MeshRenderer>(shown => (shown.Mesh, shown.Material) = (mesh, look))
            .With<OffsetScrolling>(running => running.scrollSpeed = 0.25f);
    }

    /// <summary>Four bulbs in a row.</summary>
    private static readonly Texture Bulbs = MakeBulbs();

    /// <summary>
    /// A square of 32 pixels for each colour, side by side. It is made once and shared by all
    /// chains of lights.
    /// </summary>
    private static Texture MakeBulbs()
    {
        const int Size = 32;
        Color[] colors = [Color.Rgb(0xFF8F7A), Color.Rgb(0xFFD166), Color.Rgb(0x7ED6A5), Color.Rgb(0x8EC5FF)];
        var made = new Texture(Size * colors.Length, Size) { IsRepeated = true };
        for (var y = 0; y < Size; y++)
            for (var x = 0; x < made.Width; x++)
            {
                // From the pixel's middle to the middle of its own square, measured in squares.
                // The bulb is full up to 0.2575 and gone from 0.32, so its rim softens over about
                // two pixels.
                var away = Vector2.Distance(new(x % Size + 0.5f, y + 0.5f), new(Size / 2f)) / Size;
                made[x, y] = colors[x / Size].Fade(Math.Clamp((0.32f - away) * 16, 0, 1));
            }

        return made;
    }

    /// <summary>
    /// The only kind that can be laid out asleep. These and the mixed ones keep 0.4 apart, the
    /// small ones 0.27.
    /// </summary>
    public void Coins(int seed, int count, bool asleep, params (float X, float Y)[] outline) => Field(coin, seed, count, asleep, 0.4f, outline);

    /// <summary>Small ones among the others.</summary>
    public void MixedCoins(int seed, int count, params (float X, float Y)[] outline) => Field(null, seed, count, false, 0.4f, outline);

    public void SmallCoins(int seed, int count, params (float X, float Y)[] outline) => Field(smallCoin, seed, count, false, 0.27f, outline);

    /// <summary>The machine round all that was built so far: felt behind it, a wooden frame, an awning and two legs.</summary>
    public void Machine(Color felt)
    {
        // Rim is added on both sides, and Widest caps it. Walls out to 3 give 8.1; from 4.45 on it
        // stays 11. Without walls it is 2.1.
        var wide = 2 * MathF.Min(Widest, half + Rim);
        // The frame goes down to -4.3 at least, and otherwise ends 0.1 below the lowest wall
        // point: -6.1 for a wall down to -6.
        var low = MathF.Min(Neck, lowestWall) - 0.1f;
        var high = Roof - low;
        var middle = (Roof + low) / 2;
        var machine = level.Group("Machine");
        // Each leg reaches from bottom + Foot up to low + 0.6, so its upper end overlaps the
        // frame. With bottom 0 and low -4.3 that is from -9.35 to -3.7.
        foreach (var side in new[] { -1, 1 })
            machine.Flat("skin/coin-machine/leg", -46, 0.6f, low - bottom - Foot + 0.6f).At(side * (wide / 2 - 0.5f), (low + bottom + Foot) / 2 + 0.3f, 0);
        var cloth = machine.Flat("skin/coin-machine/felt", -45).At(0, middle, 0).With<SpriteRenderer>(look => look.Color = felt).Object;
        // The cloth is 0.3 smaller than the frame both ways, so its edge doesn't show outside.
        cloth.Transform.LocalScale = new((wide - 0.3f) / 2.56f, (high - 0.3f) / 5.12f, 1);
        // As if a lamp shone on it.
        machine.Flat("skin/effect/glow", -44).At(0, Roof - high * 0.4f, 0)
            .With<SpriteRenderer>(light => light.Color = Color.White.Fade(0.3f)).Object.Transform.LocalScale = new(wide / 1.9f, high / 1.9f, 1);
        // Every second row is shifted by 0.8, half the step between stamps. Those too near the
        // side are left out: at a width of 8.1 an even row keeps five, from -3.2 to 3.2.
        var row = 0;
        for (var y = Roof - 1.6f; y > low + 0.8f; y -= 1.25f, row++)
            for (var x = row % 2 * 0.8f - 4.8f; x < 5; x += 1.6f)
                if (MathF.Abs(x) < wide / 2 - 0.7f) machine.Flat("skin/coin-machine/stamp", -44).At(x, y, 0).Turned(0, 0, 14);
        machine.Flat("skin/coin-machine/frame", -43, wide, high).At(0, middle, 0);
        // One piece for about every 2 of width, stretched so that together they hang over by 0.1
        // on each side. A width of 8.1 gives 4 pieces of 2.075. The width is never below 2.1, so
        // there is at least one piece and no division by zero.
        var count = (int)MathF.Round(wide / 2);
        for (var i = 0; i < count; i++)
            machine.Put("toys/machine awning").At((i + 0.5f) * (wide + 0.2f) / count - wide / 2 - 0.1f, Roof + 0.1f, 0.5f)
                .Turned(180).Object.Transform.LocalScale = new((wide + 0.2f) / count / 2, 1, 1);
    }

    /// <summary>Somebody who hopes for the money.</summary>
    public void Friend(string toy, float x, float size = 1.75f)
    {
        // Turned 20 degrees from straight ahead, to one side or the other depending on where it
        // stands.
        var friend = level.Onlooker($"close/{toy}", x, Foot + 0.5f, size, x > 0 ? 200 : 160).At(x, Foot + 0.5f, -1.5f);
        // YuanbaoLevel_Friend.End plays one of the two when the level is over, so the toy needs
        // both motions.
        friend.With<YuanbaoLevel_Friend>(made => (made.cheer, made.moan) = (friend.MotionOf("cheer"), friend.MotionOf("sad")));
    }

    /// <summary>On a balcony of the machine, where nothing falls.</summary>
    public void Neighbour(string toy, float x, float y)
    {
        var side = MathF.Sign(x);
        // A floor, a rail and five posts, 0.45 apart from -0.9 to 0.9.
        level.Sculpt("Balcony", balcony =>
        {
            balcony.Box(2.2f, 0.2f, 1, 0.08f).Wood(0xE9B878);
            balcony.Box(2.3f, 0.1f, 0.1f, 0.04f).At(0, 0.72f, 0.45f).Wood(0xFFE2B0);
            balcony.Can(0.05f, 0.62f, 0.02f).At(-0.9f, 0.42f, 0.45f).Wood(0xFFE2B0).Row(5, x: 0.45f);
        }).At(x, y, -0.4f).Turned(180);
        var friend = level.Onlooker($"close/{toy}", x, y + 0.1f, 1.3f, 180 + side * 18).At(x, y + 0.1f, -0.1f);
        foreach (var part in friend.Object.GetAllBelow<MeshRenderer>(true)) part.Order = 0;
        friend.With<YuanbaoLevel_Friend>(made => (made.cheer, made.moan) = (friend.MotionOf("cheer"), friend.MotionOf("sad")));
    }

    public void Cup(float x, float y, float size = 1)
    {
        var cup = level.Group("Cup").At(x, y, 0).Sized(size);
        cup.Object.Layer = Layer.Cup;
        var pig = cup.Put("toys/piggy jar").Turned(180).Object;
        var text = pig.Transform.FindDeep("text")!.Object.Add<TextRenderer>();
        text.UnitsPerMeter = 170;
        // Just above the floor of the cup: here the collector destroys coins that still sleep and
        // sets bombs off. The zone below catches coins that got past the cup. Each is an object of
        // its own, so that the collector can tell them apart, and it needs both when it is
        // created.
        var zone = cup.Group("Zone").At(0, 0.7f, 0).Zone2D(new(3, 0.8f))
            .With<JaroPinPuzzle_SubTrigger>();
        var below = cup.Group("Below").At(0, -0.5f, 0).Zone2D(new(3, 0.4f))
            .With<JaroPinPuzzle_SubTrigger>();
        // Kinematic, because the collector itself moves the cup down as it fills. The edge is open
        // above: 3.24 wide at the floor and 3.8 at the mouth.
        cup.With<Body2D>(body => body.Kind = BodyKind.Kinematic)
            .With<EdgeCollider2D>(edge => (edge.Points, edge.Radius) = ([new(-1.9f, 3), new(-1.62f, 0.2f), new(1.62f, 0.2f), new(1.9f, 3)], 0.1f))
            .With<CapsuleCollider2D>(capsule =>
            {
                // Off until a bomb hits. Then YuanbaoLevel_Collector.Blow turns the edge off and
                // this on, and lets the body fly.
                capsule.Size = new(3.6f, 3);
                capsule.Offset = new(0, 1.5f, 0);
                capsule.Enabled = false;
            })
            .With<YuanbaoLevel_Collector>(made =>
            {
                made.rb = cup.Object.Get<Body2D>();
                made.edgeCol = cup.Object.Get<EdgeCollider2D>();
                made.capCol = cup.Object.Get<CapsuleCollider2D>();
                made.subTrigger2 = below.Object.Get<JaroPinPuzzle_SubTrigger>();
                made.subTrigger = zone.Object.Get<JaroPinPuzzle_SubTrigger>();
                made.pig = pig;
                made.percentText = text;
                // Room grows with the area, so with the square of the size: 55 coins at 1, 35 at
                // 0.8. The collector divides by it, so it must not come to 0.
                made.targetCollctCount = (int)(55 * size * size);
            });
    }

    public void Mill(float x, float y)
    {
        var mill = level.Group("Mill").At(x, y, 0).Zone2D(new(3, 0.8f));
        var toy = mill.Put("toys/coin muncher").Sized(1.5f).Turned(180).Object.Transform;
        // The order counts: YuanbaoLevel_End turns the first one way and the second the other.
        mill.With<YuanbaoLevel_End>(end => end.rolls = [toy.FindDeep("left roll")!, toy.FindDeep("right roll")!]);
    }

    /// <summary>A level that goes on below the screen.</summary>
    /// <param name="lowest">What is in the middle of the picture at its end.</param>
    public void Tall(float lowest)
    {
        // The picture reaches 10 below its middle. Edge puts its zone from 15 to 11 below this
        // value, so coins are taken out only once they have left the picture.
        bottom = lowest;
        var view = level.Group("View").With<Camera>(camera =>
        {
            camera.IsFlat = true;
            camera.HalfHeight = 10;
            camera.Enabled = false;
        });
        view.With<YuanbaoLevel_Cam>(made => (made.cam, made.lowest) = (view.Object.Get<Camera>(), lowest));
    }

    /// <summary>Coins that leave the screen are lost.</summary>
    public void Edge() => level.Group("Outside").At(0, bottom - 13, 0).Zone2D(new(60, 4))
        .With<YuanbaoLevel_Outer>();

    public void Bomb(float x, float y)
    {
        const float Size = 0.8f;
        var bomb = level.Group("Bomb").At(x, y, 0);
        bomb.Object.Layer = Layer.Bomb;
        // A child of its own, so the picture can change without the collider on the bomb.
        var picture = bomb.Group("Picture");
        var toy = picture.Put("toys/angry bomb").Turned(180).Sized(Size).Object.Transform;
        // Looked up and kept before it is hidden; the bomb starts with its calm face.
        var angry = toy.FindDeep("angry face")!.Object;
        angry.SetActive(false);
        bomb.With<CircleCollider2D>(disc => disc.Radius = 0.8f * Size).With<Body2D>(body => (body.Mass, body.SpinDrag) = (4, 1)).With<YuanbaoLevel_Bomb>(made =>
        {
            made.rb = bomb.Object.Get<Body2D>();
            made.picture = picture.Object.Transform;
            made.calm = toy.FindDeep("calm face")!.Object;
            made.angry = angry;
        });
    }

    public void Bumper(float x, float y)
    {
        // No body here, only a solid disc on the layer of the walls.
        var bumper = level.Group("Bumper").At(x, y, 0).With<CircleCollider2D>(disc => disc.Radius = 0.8f);
        bumper.Object.Layer = Layer.Wall;
        var cap = bumper.Put("toys/bumper").Turned(180).Object.Transform.FindDeep("cap")!;
        bumper.With<YuanbaoLevel_Spring>(spring => spring.cap = cap);
    }

    public void Whirl(float x, float y)
    {
        // A trigger: coins go through it, and nothing bounces off.
        var whirl = level.Group("Whirl").At(x, y, 0).With<CircleCollider2D>(disc => (disc.Radius, disc.IsTrigger) = (3, true));
        var spiral = whirl.Put("toys/whirl").At(0, 1, 1).Turned(180).Object.Transform.FindDeep("spiral")!;
        whirl.With<YuanbaoLevel_ForceZone>(zone => (zone.spiral, zone.force) = (spiral, 14));
    }

    /// <summary>A fan on the left side blows through the whole level.</summary>
    public void Wind(float y, float height, float force)
    {
        // Wider than the widest machine, which is 11. The given y is the middle of the zone, and
        // the fan hangs 1.15 below that whatever the height.
        const float Width = 12;
        var zone = level.Group("Wind").At(0, y, 0).Zone2D(new(Width, height));
        var fan = zone.Put("toys/fan").At(-4.8f, -1.15f, 0.2f).Turned(122).Sized(1.3f);
        zone.With<YuanbaoLevel_Wind>(wind => (wind.force, wind.blades) = (force, fan.Object.Transform.FindDeep("blades")));
        zone.Blows(Width, height, 9);
    }

    public void Hole(float x, float y)
    {
        // A trigger as well, so that things can get to the middle.
        var hole = level.Group("Hole").At(x, y, 0).With<CircleCollider2D>(disc => (disc.Radius, disc.IsTrigger) = (2.3f, true));
        var picture = hole.Put("toys/black hole").At(0, 0, 0.4f).Turned(180);
        hole.With<YuanbaoLevel_BlackHole>(made =>
        {
            made.picture = picture.Object;
            made.spiral = picture.Object.Transform.FindDeep("spiral");
            made.force = 60;
        });
    }

    public void Wheel(float x, float y)
    {
        var wheel = level.Group("Wheel").At(x, y, 0).With<Body2D>(body => body.Kind = BodyKind.Kinematic).With<YuanbaoLevel_Rotator>();
        wheel.Object.Layer = Layer.Wall;
        wheel.Put("toys/turnstile").Turned(180);
        // Each paddle reaches through the middle, so two of them, at 0 and 90 degrees, make four
        // arms. They are children of the one body and turn with it.
        for (var turn = 0; turn < 180; turn += 90)
            wheel.Group("Paddle").Turned(0, 0, turn).With<CapsuleCollider2D>(capsule => capsule.Size = new(0.34f, 3.3f));
    }

    /// <summary>
    /// All coin methods end here. The outline's points are joined by straight lines, unlike those
    /// of Bend.
    /// </summary>
    private void Field(YuanbaoLevel_Coin? template, int seed, int count, bool asleep, float distance, (float X, float Y)[] outline) =>
        level.Group("Coins").With<SplineSetTemplates>(field =>
        {
            field.spline = new([.. outline.Select(point => new Vector3(point.X, point.Y, 0))], SplineKind.Straight, true);
            field.coinTemplate = template;
            field.rndSeed = seed;
            field.genCount = count;
            field.isInActiveCoin = asleep;
            field.minDistance = distance;
        });

    private Place Rod(string toy, string name, float x, float y, float angle, float length)
    {
        // The group's origin is where the rod begins, and its x axis runs along the rod. All that
        // follows is measured that way.
        var pin = level.Group(name).At(x, y, 0).Turned(0, 0, angle);
        pin.Object.Layer = Layer.Wall;
        var shown = pin.Put($"toys/{toy}").Turned(0, 180).Object.Transform;
        // The rod is stretched, a length of 4 being scale 1, but the tip is only moved and so
        // keeps its shape.
        shown.FindDeep("rod")!.LocalScale = new(length / 4, 1, 1);
        shown.FindDeep("tip")!.LocalPosition = new(length, 0, 0);
        // Kinematic, so neither gravity nor coins push it. For a length of 4 the capsule is 4.2
        // long around 2, from -0.1 to 4.1: a little over at both ends.
        return pin.With<Body2D>(body => body.Kind = BodyKind.Kinematic)
            .With<CapsuleCollider2D>(capsule => (capsule.Size, capsule.Offset) = (new(length + RodRadius, 2 * RodRadius), new(length / 2, 0, 0)));
    }

    /// <summary>Where a finger finds it.</summary>
    private static UI3D Handle(Place pin, Vector3 offset)
    {
        // Made with a Rectangle as its transform, which the cast below relies on. As a child of
        // the pin it goes where the pin goes.
        var handle = new SceneObject("Handle", typeof(Rectangle), typeof(TouchArea));
        handle.Transform.SetParent(pin.Object.Transform, false);
        ((Rectangle)handle.Transform).Size = new(130, 130);
        var made = handle.Add<UI3D>();
        made.p2d = pin.Object.Transform;
        made.offset = offset;
        return made;
    }
}
