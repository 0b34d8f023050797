/*
 * Turns a chain of calls such as Pipe, Gap and Hammer into meshes, colliders and props along a
 * track. A cursor of place, turn and slope runs through the chain: Go moves it and records the
 * middle line in Way, Lay sweeps an outline along the frames that Go returns, and props such as
 * Post stand at the cursor without moving it. The outline kept in end lets the next piece begin on
 * the same corners. Home closes a chain, and Depth comes after it, since it sets its zones under
 * the points already in Way.
 */
using Toys;
using ZirezUdode;
using static Toys.Palette;

namespace Content.RollingBallGame;

/// <summary>Which sides of a pipe are open.</summary>
[Flags]
internal enum Open
{
    None,
    Left,
    Right,
    /// <summary>
    /// The values follow from the order, 0 to 3, so Both is Left | Right and passes HasFlag for
    /// either side. A name put in between would break that.
    /// </summary>
    Both,
}

/// <summary>Lays a course piece by piece, each where the one before has ended.</summary>
internal sealed class Course(Place root, Place track)
{
    private const float Half = 1.35f, Step = 0.5f, Segment = 6, Shell = 0.1f, RimSize = 0.12f, Abyss = 9;

    private static readonly ToyColor Ice = 0x8FD4F2, Deep = 0x74C2EC, Under = 0x5A9FDC, Snow = 0xF4EEDF, Packed = 0xE3DCCB, Thin = 0xEAF8FF, Rim = 0xE8473F;

    /// <summary>
    /// Shares of the half width, closer together towards the walls, where Bowl is steepest.
    /// Outlines made from it have the same 15 corners, which is what lets one piece begin with the
    /// outline of another.
    /// </summary>
    private static readonly float[] Across = [-1, -0.93f, -0.84f, -0.72f, -0.56f, -0.38f, -0.19f, 0, 0.19f, 0.38f, 0.56f, 0.72f, 0.84f, 0.93f, 1];

    /// <summary>
    /// Has to stand below Across: static fields are filled in the order they are written, and
    /// Profile reads Across.
    /// </summary>
    private static readonly Vector3[] Closed = Profile(static x => Bowl(x, Open.None), Half);

    private Vector3 at;
    /// <summary>
    /// In degrees. A slope above 0 climbs, which is why Pose negates it.
    /// </summary>
    private float turn, slope;

    /// <summary>How the last piece ends, seen along the way; null where the next one begins for itself.</summary>
    private Vector3[]? end;

    /// <summary>Its middle.</summary>
    public List<Vector3> Way { get; } = [];

    public Quaternion Pose => Rotation.FromEuler(-slope, turn, 0);

    /// <summary>Half a pipe.</summary>
    /// <param name="turn">Degrees to the right by its end.</param>
    /// <param name="slope">How steep it is by its end: below 0 it goes down.</param>
    public Course Pipe(float length, float turn = 0, float? slope = null, Open open = Open.None)
    {
        // A plain pipe takes the shortcut through Straight, but only if nothing bends, both sides
        // are closed, the length is a multiple of 6 and the last outline is none or the closed
        // one. Pipe(18) becomes 3 segments; Pipe(9) is laid as a mesh of its own, and so is a pipe
        // right after a bridge, as it must start on the bridge's outline.
        if (turn == 0 && (slope ?? this.slope) == this.slope && open == Open.None && length % Segment == 0 && (end == null || end.SequenceEqual(Closed)))
            return Straight((int)(length / Segment));
        // The name is made before Go runs, so it holds the count of points before this piece:
        // after Pipe(18) and Pipe(12) at the start it is "pipe 31".
        Lay($"pipe {Way.Count}", track, Go(length, turn, slope), x => Bowl(x, open), Half, Color(Ice), Color(Deep), open);
        return this;
    }

    /// <summary>Wide where one lands, and then as narrow as any pipe.</summary>
    public Course Funnel(float length)
    {
        // It starts 2.1 times as wide, 2.84 to each side, and narrows to 1.35. This needs a Gap
        // before it: right after another piece the first row would take that piece's outline
        // instead.
        Lay($"pipe {Way.Count}", track, Go(length, 0, null), static x => Bowl(x, Open.None), Half, Color(Ice), Color(Deep), Open.None, 2.1f);
        return this;
    }

    /// <summary>Packed snow without walls, worn a little in its middle.</summary>
    public Course Bridge(float length, float width, float turn = 0, float? slope = null)
    {
        // The edges lie just 0.12 above the middle, and Open.Both leaves out guards and rims, so
        // the ball can roll off.
        Lay($"terrain {Way.Count}", track, Go(length, turn, slope), static x => 0.12f * x * x, width / 2, Color(Snow), Color(Packed), Open.Both);
        return this;
    }

    /// <summary>Ice without walls, on which one hardly gets a hold.</summary>
    public Course Slippery(float length, float width, float turn = 0, float? slope = null)
    {
        var ice = root.Group("Thin ice");
        ice.Object.Layer = LayerDefine.LAYER_TERRAIN;
        ice.Object.Tag = "slippery";
        // Forgotten before and after, so the flat ice neither starts on a pipe's outline nor hands
        // its own on.
        end = null;
        Lay("ice", ice, Go(length, turn, slope), static _ => 0, width / 2, Color(Thin), Color(Ice.Mix(Thin, 0.6f)), Open.Both);
        // Found by the name given to Lay above, so the two must stay the same. The ice hangs under
        // root and not under the track, hence its own collider, made from the surface that is
        // drawn; the shell below gets none.
        var solid = ice.Object.Transform.Find("ice")!;
        solid.Object.Layer = LayerDefine.LAYER_TERRAIN;
        solid.Object.Tag = "slippery";
        solid.Object.Add<MeshCollider>().Mesh = solid.Object.Get<MeshRenderer>()!.Mesh;
        end = null;
        return this;
    }

    /// <summary>Nothing to roll on.</summary>
    /// <param name="down">How much lower it goes on.</param>
    public Course Gap(float length, float down)
    {
        var ahead = Vector3.Transform(Vector3.UnitZ, Rotation.FromEuler(0, turn, 0));
        // The drop grows with the square of the way, like a fall. Gap(7, 1.6f) is 0.4 lower after
        // 3.5 and the full 1.6 lower after 7. These points also guide whatever reads Way across
        // the hole.
        for (var i = 1; i <= 4; i++) Way.Add(at + ahead * (length * i / 4) - new Vector3(0, down * i * i / 16, 0));
        at = Way[^1];
        // The next piece starts level, whatever the slope before the jump was; the turn is kept.
        slope = 0;
        end = null;
        return this;
    }

    /// <param name="start">Where in its swing it begins, 0 to 1.</param>
    public Course Hammer(float start = 0, float beat = 2.4f)
    {
        var frame = Here("Gate").Put("toys/hammer frame").At(0, -0.55f, 0).Sized(0.95f)
            .With<MakesWay>(gate => gate.Near = 3.2f);
        // The arm is set upright first, and its box hangs 2.1 below the pivot, where the head is.
        // As a kinematic body it is moved by code and pushes the ball without being pushed back.
        var arm = frame.Object.Transform.Find("hammer")!;
        arm.LocalRotation = Quaternion.Identity;
        var hammer = root.Of(arm.Object).With<Body3D>(body => body.Kind = BodyKind.Kinematic).With<Hammer>(made => (made.Start, made.Beat) = (start, beat));
        hammer.Box(new(1.3f, 0.96f, 0.96f), new(0, -2.1f, 0));
        hammer.Object.Layer = LayerDefine.LAYER_OBSTACLE;
        return this;
    }

    public Course Post(float aside)
    {
        // The offset is across the track, as the group already has the cursor's pose: below 0 is
        // left. The capsule repeats the measures of the drawn post, 0.2 thick and 1.3 high with
        // its middle at 0.65, so change both together.
        var post = Here("Post").Sculpt("Post", made =>
        {
            made.Can(.2f, 1.3f, .08f).At(y: .65f).Paint(Rim).Even();
            made.Can(.21f, .3f, .04f).At(y: .75f).Paint(White).Even();
        }, 1).At(aside, 0, 0);
        post.With<CapsuleCollider>(room =>
        {
            room.Radius = 0.2f;
            room.Height = 1.3f;
            room.Offset = new(0, 0.65f, 0);
        }).Object.Layer = LayerDefine.LAYER_OBSTACLE;
        return this;
    }

    /// <summary>At a place on a ridge of its own.</summary>
    public Course Trampoline(float elastic = 19)
    {
        var place = Here("Spring").At(at.X, at.Y, at.Z);
        var toy = place.Put("toys/trampoline").Sized(1.55f);
        toy.Sculpt("Pile", pile => pile.Ball(1.5f, 1, 1.5f).At(y: -.75f).Cloth(0xE4ECFA), 1);
        // Two shapes do the work: this solid box is the body one can bump into, and the flat zone
        // above it carries the Trampoline. The cursor stays here, so the Gap that follows in a
        // plan describes the flight.
        toy.Box(new(2.2f, 0.4f, 2.2f), new(0, 0.3f, 0)).Object.Layer = LayerDefine.LAYER_OBSTACLE;
        place.Group("Spring").At(0, 0.9f, 0).Zone(new(3.4f, 0.5f, 3.4f))
            .With<Trampoline>(made =>
            {
                made.mTrampolineElastic = elastic;
                made.sound = "trampoline";
                made.cloth = toy.Object.Transform;
            });
        return this;
    }

    public Course Checkpoint()
    {
        var arch = Here("Checkpoint");
        // Nothing hangs over the pipe: the camera comes after him.
        arch.Sculpt("Arch", made =>
        {
            made.Tube(.13f, (1.75f, -.2f, 0), (1.8f, 1.3f, 0), (1.62f, 2.1f, 0)).Paint(0x5AA8F0).Mirrored();
            made.Ball(.3f).At(1.6f, 2.2f).Plastic(0xB9C3DA).Mirrored();
        }, 1.5f);
        // The green lamps sit where the grey balls are and are a little bigger, 0.33 against 0.3,
        // so they cover them once shown. They start hidden and are handed to Resurgence below.
        var lamp = arch.Group("Lamps").Hidden();
        lamp.Sculpt("Lamp", made => made.Ball(.33f).At(1.6f, 2.2f).Light(0x4CDB6E).Mirrored(), 1.5f);
        arch.Group("Line").At(0, 0.6f, 0).Zone(new(5, 5, 0.6f))
            .With<Resurgence>(made => made.lamp = lamp.Object);
        return this;
    }

    /// <summary>His family before their igloo, like pins.</summary>
    public void Home()
    {
        var home = Here("Home");
        // Drops the slope that Here has set, so the yard lies level even if the track ends on an
        // incline.
        home.Object.Transform.Rotation = Rotation.FromEuler(0, turn, 0);
        home.Sculpt("Yard", yard =>
        {
            yard.Ball(9, 1.2f, 8).At(y: -1.28f, z: 7).Cloth(0xD3DFF6);
            foreach (var (x, z, size) in new[] { (-4.2f, 6.4f, 1f), (4.6f, 5.6f, 1.1f), (-3.4f, 2.2f, .5f), (3.4f, 2f, .55f) })
                yard.Ball(1.5f, .7f, 1).Scale(size).At(x, -.1f, z).Cloth(0xE4ECFA);
        }, 2);
        // The top of the box is at -0.1, just under the penguins' feet at -0.08.
        home.Group("Floor").At(0, -0.6f, 7).Box(new(16, 1, 16)).Object.Layer = LayerDefine.LAYER_TERRAIN;
        home.Group("Wall").At(0, 2, 13).Box(new(16, 6, 1)).Object.Layer = LayerDefine.LAYER_END;
        home.Sculpt("Igloo", Buildings.Igloo, 2).At(2.3f, -0.1f, 10.5f).Turned(196).Sized(1.9f);
        var pins = new List<Transform>();
        // Rows of one, two and three, the tip towards the ball. They are turned by about 180
        // degrees to face it.
        foreach (var (x, z) in new[] { (0f, 4.6f), (-0.75f, 5.7f), (0.75f, 5.7f), (-1.5f, 6.8f), (0, 6.8f), (1.5f, 6.8f) })
            pins.Add(home.Put("toys/penguin").At(x, -0.08f, z).Turned(180 + 8 * x).Sized(0.78f).Object.Transform);
        // The zone reaches from 3.8 to 5 along the way, so it is entered before the first pin at
        // 4.6. The pins must be collected by now, as they are copied here.
        home.Group("Strike").At(0, -0.1f, 4.4f).Zone(new(9, 6, 1.2f), new(0, 2, 0))
            .With<StartEnd>(end => end.pins = [.. pins]);
        // One more point beyond the first pin, so that whoever follows Way rolls on into the
        // family.
        Way.Add(at + Vector3.Transform(new(0, 0, 5), home.Object.Transform.Rotation));
    }

    /// <summary>Below all of it one is lost.</summary>
    public void Depth()
    {
        // The first three zones lie behind the start, at 36, 24 and 12 back along Z, for a ball
        // that rolls out the wrong way. On laid pieces 12 points are about 12 units, so zones 26
        // wide overlap.
        for (var i = -36; i < Way.Count; i += 12)
            Lost((i < 0 ? Way[0] + new Vector3(0, 0, i) : Way[i]) - new Vector3(0, Abyss, 0), 26);
        // One huge zone further down catches what slips past the small ones. It reads the last
        // point, so Way must not be empty.
        Lost(Way[^1] - new Vector3(0, 2 * Abyss, 0), 900);

        void Lost(Vector3 place, float size) =>
            root.Group("Lost").At(place.X, place.Y, place.Z).Zone(new(size, 2, size)).With<DeadArea>();
    }

    private static Color Color(ToyColor color) => new(color.Red / 255f, color.Green / 255f, color.Blue / 255f);

    /// <summary>How high the pipe is at a share of its half width. An open side holds only whoever is slow.</summary>
    private static float Bowl(float x, Open open)
    {
        if (x < 0 && open.HasFlag(Open.Left) || x > 0 && open.HasFlag(Open.Right)) return 0.2f * x * x;
        // The factor 0.95 keeps the root above 0 at the edge, so the wall ends steep but not
        // upright: at x = 1 it is 1.15 * (1 - 0.312), about 0.79 high. An open side reaches 0.2
        // there. Both are 0 in the middle, so the halves meet without a step.
        return 1.15f * (1 - MathF.Sqrt(1 - MathF.Pow(x * 0.95f, 2)));
    }

    private Place Here(string name)
    {
        var place = root.Group(name).At(at.X, at.Y, at.Z);
        place.Object.Transform.Rotation = Pose;
        return place;
    }

    private Course Straight(int segments)
    {
        // Placed before Go moves the cursor on. One segment of 6 is built in the run's own space,
        // hence the identity turns; PipeShort gets the number of segments.
        var run = track.Group("Run").At(at.X, at.Y, at.Z);
        run.Object.Transform.Rotation = Pose;
        var pipe = run.Group("pipe").With<PointComponent>(points => points.mEndPoint = new(0, 0, Segment));
        List<(Vector3, Quaternion)> frames = [.. Enumerable.Range(0, (int)(Segment / Step) + 1)
            .Select(i => (new Vector3(0, 0, i * Step), Quaternion.Identity))];
        Lay("pipe", pipe, frames, static x => Bowl(x, Open.None), Half, Color(Ice), Color(Deep), Open.None);
        run.With<PipeShort>(made => made.NodeNum = segments);
        // The frames are not needed here, only the moved cursor and the new points in Way.
        Go(segments * Segment, 0, null);
        return this;
    }

    /// <summary>Goes on, and tells all places on the way.</summary>
    private List<(Vector3 At, Quaternion Turn)> Go(float length, float turnBy, float? slopeTo)
    {
        var from = turn;
        var steep = slope;
        // Rounded up, so a step is 0.5 at most and the steps together give exactly the length.
        var steps = (int)MathF.Ceiling(length / Step);
        List<(Vector3, Quaternion)> frames = [(at, Pose)];
        // Later pieces begin at a point that the one before has already added.
        if (Way.Count == 0) Way.Add(at);
        for (var i = 1; i <= steps; i++)
        {
            var middle = (i - 0.5f) / steps;
            // The move goes along the pose in the middle of the step, and the frame then gets the
            // pose at its end. In Pipe(24, 24) there are 48 steps of half a degree: the first
            // moves at 0.25 and its frame stands at 0.5. Moving along either end would make the
            // curve drift.
            turn = from + turnBy * middle;
            slope = float.Lerp(steep, slopeTo ?? steep, Ease.SineInOut.At(middle));
            at += Vector3.Transform(new(0, 0, length / steps), Pose);
            turn = from + turnBy * i / steps;
            // Eased, so the slope changes gently at both ends and pieces join without a kink.
            slope = float.Lerp(steep, slopeTo ?? steep, Ease.SineInOut.At(i / (float)steps));
            frames.Add((at, Pose));
            if (i % 2 == 0 || i == steps) Way.Add(at);
        }

        return frames;
    }

    private static Vector3[] Profile(Func<float, float> height, float half) => [.. Across.Select(x => new Vector3(x * half, height(x), 0))];

    /// <summary>The surface, its lower side and its rims. It begins as the last piece ends: where corners are not shared, a fast ball trips.</summary>
    private void Lay(string name, Place place, List<(Vector3 At, Quaternion Turn)> frames, Func<float, float> height, float half, Color light, Color dark,
        Open open, float wider = 1)
    {
        // Taken before end is replaced, as Surface reads it later for the first row.
        var first = end;
        var profile = Profile(height, half);
        // Kept without the widening, which has run out by the last frame.
        end = profile;
        // Two rows to a colour, which makes stripes about 1 long.
        place.Shape(Sweep(name, frames, Surface, row => row / 2 % 2 == 0 ? light : dark, false));
        place.Shape(Sweep("Shell", frames, step => [.. Surface(step).Select(static corner => corner - new Vector3(0, Shell * 2, 0))], _ => Color(Under), true))
            .With<MeshRenderer>(shown => shown.CastsShadow = false);
        foreach (var side in new[] { -1, 1 })
        {
            if (open.HasFlag(side < 0 ? Open.Left : Open.Right)) continue;
            // Where there is a rim, nobody falls.
            place.Shape(Sweep(CombineMesh.Guard, frames, step =>
            {
                var edge = Edge(step);
                Vector3[] guard = [edge, edge + new Vector3(0, 0.7f, 0), edge + new Vector3(-side * 0.2f, 1.5f, 0)];
                // Corners must run upwards on the right and downwards on the left for the guard to
                // face the pipe. Its top leans 0.2 inwards.
                return side > 0 ? guard : [.. guard.Reverse()];
            }, _ => default, false));
            // Nine corners for eight sides: the last falls on the first and closes the round.
            place.Shape(Sweep("Rim", frames, step => [.. Enumerable.Range(0, 9)
                    .Select(i => Edge(step) + RimSize * new Vector3(MathF.Cos(i * MathF.Tau / 8), MathF.Sin(i * MathF.Tau / 8), 0))],
                row => row / 2 % 2 == 0 ? Color(Rim) : Engine.Color.White, true)).With<MeshRenderer>(shown => shown.CastsShadow = false);

            Vector3 Edge(int step) => Surface(step)[side < 0 ? 0 : ^1];
        }

        Vector3[] Surface(int step)
        {
            if (step == 0 && first != null) return first;
            // Only the width is scaled; the height of the walls stays. In a funnel it goes from
            // 2.1 over 1.55 halfway to 1.
            var width = new Vector3(float.Lerp(wider, 1, Ease.SineInOut.At(step / (frames.Count - 1f))), 1, 1);
            return [.. profile.Select(corner => corner * width)];
        }
    }

    /// <param name="outline">At each of the frames.</param>
    private static Mesh Sweep(string name, List<(Vector3 At, Quaternion Turn)> frames, Func<int, Vector3[]> outline, Func<int, Color> color, bool isTurned)
    {
        var mesh = new Mesh { Name = name };
        // Each band has a colour of its own, so its corners are its own too.
        var corners = outline(0).Length;
        for (var row = 0; row < frames.Count - 1; row++)
        {
            // The lower 24 bits carry the colour, the top byte the finish.
            var paint = color(row).Packed & 0xFFFFFF | (uint)Finish.Plastic << 24;
            var first = mesh.Positions.Count;
            foreach (var step in new[] { row, row + 1 })
            {
                var ((place, turn), profile) = (frames[step], outline(step));
                for (var i = 0; i < profile.Length; i++)
                {
                    // From the corner before to the one after, and at the ends from the corner
                    // itself. The normal stands square on it: up, for an outline that runs from
                    // left to right. If these two corners coincided, it would have no direction.
                    var along = profile[Math.Min(i + 1, profile.Length - 1)] - profile[Math.Max(i - 1, 0)];
                    var normal = Vector3.Normalize(new(-along.Y, along.X, 0)) * (isTurned ? -1 : 1);
                    mesh.Positions.Add(place + Vector3.Transform(profile[i], turn));
                    mesh.Normals.Add(Vector3.Transform(normal, turn));
                    mesh.Colors.Add(paint);
                }
            }

            for (var i = 0; i < corners - 1; i++)
            {
                var a = first + i;
                var b = first + i + corners;
                // Corner a is on the near row, b right behind it on the far one: with 15 corners,
                // 0 and 15 in the first band. The other order turns the faces over along with the
                // normals.
                mesh.Triangles.AddRange(isTurned ? [a, a + 1, b, a + 1, b + 1, b] : [a, b, a + 1, a + 1, b, b + 1]);
            }
        }

        return mesh;
    }
}
