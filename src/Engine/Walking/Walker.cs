namespace Engine;

/// <summary>What a walker has run into, or stands on.</summary>
/// <param name="Normal">Of the surface there.</param>
/// <param name="Way">Where the walker wanted to go.</param>
public readonly record struct WalkerTouch(Collider Collider, Vector3 Point, Vector3 Normal, Vector3 Way);

/// <summary>
/// A figure that code moves by ways. It slides along walls, climbs steps, stays on the ground and rides on what moves below it.
/// Its position is that of its feet. It needs no body; one on its object, for triggers and others, is not in its way.
/// </summary>
public sealed class Walker : Component
{
    /// <summary>As far as it lies in a wall before it is pushed out.</summary>
    private const float Skin = 0.002f;

    /// <summary>Of its radius: what it feels the ground with.</summary>
    private const float Foot = 0.9f;

    /// <summary>Below this share of its way it is pressed against something, and rather stands still than trembles.</summary>
    private const float Pressed = 0.12f;

    private const int MostWalls = 10;

    /// <summary>A long way is gone in parts. Without a radius, or with a wrong number, there would be no end of them.</summary>
    private const int MostParts = 1000;

    /// <summary>Further than this nothing carries it: that was put elsewhere.</summary>
    private const float FarthestCarry = 2;

    public float Radius = 0.4f;
    public float Height = 1.8f;

    /// <summary>What is not higher it climbs without a stop.</summary>
    public float StepHeight = 0.35f;

    /// <summary>In degrees; what is steeper is a wall.</summary>
    public float SteepestSlope = 46;

    /// <summary>The layers that it can touch.</summary>
    public int Mask = PhysicsSpace.Visible;

    private readonly (Vector2 Normal, float Least)[] walls = new (Vector2, float)[MostWalls];
    private Vector3 place, groundPoint;
    private Quaternion groundTurn = Quaternion.Identity;

    [field: NotStored] public bool IsGrounded { get; private set; }

    [field: NotStored] public Collider? Ground { get; private set; }

    [field: NotStored] public Vector3 GroundNormal { get; private set; } = Vector3.UnitY;

    /// <summary>Of what carries it.</summary>
    [field: NotStored] public Vector3 GroundVelocity { get; private set; }

    /// <summary>What it met on its last way, each once.</summary>
    public List<WalkerTouch> Touches { get; } = [];

    private Space3D Space => (Space3D)World.Physics3D;

    private PhysicsSpace.Filter Solid => new(Mask, false, Object);

    /// <summary>How far its steps reach up its body.</summary>
    private float Lift => MathF.Min(StepHeight, Height - 2 * Radius);

    /// <summary>
    /// To be called in each fixed step, also without a way: floors carry it, walls push it. Upwards it leaves the ground.
    /// </summary>
    public void Move(Vector3 way)
    {
        Touches.Clear();
        place = Transform.Position;
        Carry();
        var jumps = way.Y > 0;
        if (jumps) IsGrounded = false;
        var parts = Math.Clamp((int)MathF.Ceiling(way.Length() / (Radius * 0.5f)), 1, MostParts);
        for (var i = 0; i < parts; i++) Go(way / parts, jumps);
        Transform.Position = place;
        if (!IsGrounded || Ground == null) return;
        var ground = Ground.Transform;
        groundPoint = Vector3.Transform(place - ground.Position, Quaternion.Inverse(ground.Rotation));
        groundTurn = ground.Rotation;
    }

    protected override void OnDisable() => (IsGrounded, Ground) = (false, null);

    private void Carry()
    {
        GroundVelocity = default;
        if (!IsGrounded || Ground == null || Ground.Body == null) return;
        var ground = Ground.Transform;
        var now = ground.Position + Vector3.Transform(groundPoint, ground.Rotation);
        var way = now - place;
        if (way.Length() > FarthestCarry) return;
        var turn = ground.Rotation * Quaternion.Inverse(groundTurn);
        Transform.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, 2 * MathF.Atan2(turn.Y, turn.W)) * Transform.Rotation;
        place = now;
        GroundVelocity = way / Clock.FixedStep;
    }

    private void Go(Vector3 way, bool jumps)
    {
        var before = place;
        var wasGrounded = IsGrounded;
        // Uphill and downhill it is as fast as on flat ground, seen from above.
        place += way with { Y = wasGrounded ? 0 : way.Y };
        if (!LeaveWalls(way, wasGrounded))
        {
            // Back to where it was, unless something has closed in on it there: then it may leave.
            var wanted = place;
            place = before;
            if (!LeaveWalls(way, wasGrounded)) place = wanted;
        }

        if (jumps)
        {
            IsGrounded = false;
            Ground = null;
        }
        else FindGround(before, way, wasGrounded);
        if (wasGrounded && IsGrounded && Touches.Count > 1 && Level(place - before).Length() < Pressed * Level(way).Length()
            && HasRoom(before)) place = before;
    }

    /// <summary>Takes it to the nearest free place. Walls only push aside, so nothing lifts it or presses it into the ground.</summary>
    private bool LeaveWalls(Vector3 way, bool grounded)
    {
        var wanted = Level(place);
        var count = 0;
        while (count < MostWalls)
        {
            if (Touch(place, Radius) is not { } wall || Radius - wall.Distance < Skin / 2) return true;
            Note(wall, way);
            var aside = Level(wall.Normal);
            var share = aside.Length();
            if (share < 0.02f || !grounded && (share < 0.25f || wall.Normal.Y < -0.3f))
            {
                // Right above or below.
                if (grounded) return false;
                place.Y += MathF.CopySign((Radius - wall.Distance) / MathF.Abs(wall.Normal.Y), wall.Normal.Y);
                walls[count++] = (default, -1);
                continue;
            }

            aside /= share;
            // As far as a ball must go aside to pass that point.
            var (beside, above) = (wall.Distance * share, wall.Distance * wall.Normal.Y);
            walls[count++] = (aside, Vector2.Dot(aside, Level(place)) + MathF.Sqrt(Radius * Radius - above * above) - beside + Skin / 4);
            if (Settle(wanted, count) is not { } free || Vector2.Distance(free, wanted) > Radius * 1.5f) return false;
            place.X = free.X;
            place.Z = free.Y;
        }

        return HasRoom(place);
    }

    /// <summary>The point nearest to the wanted one that is in front of all walls: there, on one wall, or where two meet.</summary>
    private Vector2? Settle(Vector2 wanted, int count)
    {
        if (IsFree(wanted, count)) return wanted;
        Vector2? best = null;
        var least = float.MaxValue;
        for (var i = 0; i < count; i++)
        {
            var (n, c) = walls[i];
            Try(wanted + n * (c - Vector2.Dot(n, wanted)));
            for (var k = 0; k < i; k++)
            {
                var (m, d) = walls[k];
                var cross = n.X * m.Y - n.Y * m.X;
                if (MathF.Abs(cross) > 1e-3f) Try(new Vector2(c * m.Y - d * n.Y, d * n.X - c * m.X) / cross);
            }
        }

        return best;

        void Try(Vector2 point)
        {
            var distance = Vector2.DistanceSquared(point, wanted);
            if (distance < least && IsFree(point, count))
            {
                best = point;
                least = distance;
            }
        }
    }

    private bool IsFree(Vector2 point, int count)
    {
        for (var i = 0; i < count; i++)
            if (Vector2.Dot(walls[i].Normal, point) < walls[i].Least - 2e-5f) return false;
        return true;
    }

    private void FindGround(Vector3 before, Vector3 way, bool wasGrounded)
    {
        var foot = Radius * Foot;
        var lift = Lift;
        var flattest = MathF.Cos(SteepestSlope * MathF.PI / 180);
        IsGrounded = false;
        Ground = null;
        for (var tries = 0; tries < 4; tries++)
        {
            var reach = lift + (wasGrounded ? StepHeight : 0) + 0.001f;
            if (Space.Sweep(Probe.Ball(foot), place + new Vector3(0, lift + foot, 0), -Vector3.UnitY, reach, Solid) is not { } hit) return;
            var height = place.Y + lift - hit.Distance;
            var normal = hit.Normal;
            var isTooHigh = wasGrounded && hit.Point.Y > before.Y + StepHeight + 0.01f;
            if (!isTooHigh && normal.Y < flattest && FindFlat(hit, flattest, lift, wasGrounded) is { } flat)
            {
                normal = flat.Normal;
                height = flat.Height ?? height;
            }

            if (normal.Y >= flattest && !isTooHigh)
            {
                if (wasGrounded || height >= place.Y - 0.001f) Stand(hit, height, normal, before, way);
                return;
            }

            // Too steep: a wall for who walks up, a slide for who comes down.
            Note(hit, way);
            if (height <= place.Y) return;
            var side = MathF.Sqrt(1 - normal.Y * normal.Y);
            if (side < 0.05f)
            {
                place = before;
                IsGrounded = true;
                Ground = hit.Collider;
                return;
            }

            SlideOff(normal, side, height, before.Y);
            if (LeaveWalls(way, true)) continue;
            place = before;
            return;
        }
    }

    /// <summary>Takes it off what is too steep: aside as far as it has climbed up there, and straight away from it as far as it has sunk in.</summary>
    private void SlideOff(Vector3 normal, float side, float height, float heightBefore)
    {
        var foot = Radius * Foot;
        var climbed = MathF.Max(0, height - heightBefore);
        var sunk = height - place.Y - climbed;
        if (climbed > 0)
        {
            var above = MathF.Max(0, foot * normal.Y - climbed);
            place += new Vector3(normal.X, 0, normal.Z) * ((MathF.Sqrt(foot * foot - above * above) - foot * side + 0.0005f) / side);
        }

        if (sunk > 0) place += normal * (sunk * normal.Y);
    }

    private void Stand(in RayHit ground, float height, Vector3 normal, Vector3 before, Vector3 way)
    {
        var risen = place with { Y = height };
        // Where there is no room to rise it stays below.
        place = height > before.Y + Skin && !HasRoom(risen) && HasRoom(before) ? before : risen;
        IsGrounded = true;
        Ground = ground.Collider;
        GroundNormal = normal;
        Note(ground, way);
    }

    /// <summary>The edge of something flat looks steep to a ball: what lies just inside tells, or what is right below.</summary>
    private (Vector3 Normal, float? Height)? FindFlat(in RayHit edge, float flattest, float lift, bool wasGrounded)
    {
        var inwards = -Vector3.Normalize(edge.Normal with { Y = 0 }) * 0.02f;
        if (Space.Sweep(default, edge.Point + inwards + new Vector3(0, 0.1f, 0), -Vector3.UnitY, 0.2f, Solid) is { } inside
            && inside.Normal.Y >= flattest)
            return (inside.Normal, null);
        var reach = lift + (wasGrounded ? StepHeight : 0.02f);
        return Space.Sweep(default, place + new Vector3(0, lift, 0), -Vector3.UnitY, reach, Solid) is { } below
            && below.Normal.Y >= flattest ? (below.Normal, below.Point.Y) : null;
    }

    private bool HasRoom(Vector3 at) => Touch(at, Radius - 0.01f) is null;

    /// <summary>What its body touches, a line with a radius that hangs above its steps.</summary>
    private RayHit? Touch(Vector3 at, float radius)
    {
        var length = Height - Lift - 2 * Radius;
        return Space.Nearest(at + new Vector3(0, Lift + Radius + length / 2, 0), length, radius, Solid);
    }

    private void Note(in RayHit hit, Vector3 way)
    {
        foreach (var known in Touches)
            if (known.Collider == hit.Collider) return;
        Touches.Add(new(hit.Collider, hit.Point, hit.Normal, way));
    }

    private static Vector2 Level(Vector3 way) => new(way.X, way.Z);
}
