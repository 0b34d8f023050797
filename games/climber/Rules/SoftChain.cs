namespace VoduduvIdevar;

/// <summary>A piece of a soft chain. It moves in the plane of y and z; x is only for the eye.</summary>
public sealed class ChainNode
{
    public Vector3 Place, Last, Velocity;
    public float Radius = 0.5f, Mass = 1, Drag;

    /// <summary>How much of the gravity it feels.</summary>
    public float Weight = 1;

    /// <summary>What blows against it during the coming step.</summary>
    public Vector3 Force;

    /// <summary>It goes there whatever hangs on it.</summary>
    public Vector3? Drive;

    /// <summary>What it lies on or bumps into.</summary>
    public Collider? Touched;

    internal Vector3 Before;

    /// <summary>Away from what it has bumped into in a small step.</summary>
    internal Vector3 Normal;

    internal float Yield => Drive is null ? 1 / MathF.Max(Mass, 0.6f) : 0.06f;
}

/// <summary>
/// Nodes at even distances that lie on boxes and slide over them. It bends softly, is never torn and never jams: whatever is pulled too far
/// slips.
/// </summary>
public sealed class SoftChain
{
    private const int SmallSteps = 8;
    private const float Gravity = -9.81f, Fastest = 25, Friction = 0.3f, StickyFriction = 0.45f, OwnDrag = 1.2f;

    /// <summary>How much it wants to be straight.</summary>
    private const float Straightness = 0.006f;

    private readonly List<Collider> near = [];
    private readonly Dictionary<Collider, Vector3> seen = [];
    private readonly List<Rock> rocks = [];
    private int raised;

    /// <summary>From a part to the next but one, at least, in links.</summary>
    private float sharpest = 1.1f;

    public List<ChainNode> Nodes = [];

    /// <summary>From node to node.</summary>
    public float Distance = 1;

    /// <summary>How hard its first part, up to where it lies on something, holds itself up, 0 to 1.</summary>
    public float Strength;

    /// <summary>How far what is raised bends from one part to the next, in degrees.</summary>
    public float SharpestBend { set => sharpest = 2 * MathF.Cos(value * MathF.PI / 360); }

    public void Step(World world, float seconds)
    {
        FindRocks(world, seconds);
        raised = 1;
        while (raised < Nodes.Count && Nodes[raised].Touched == null) raised++;
        var small = seconds / SmallSteps;
        foreach (var node in Nodes)
        {
            node.Last = node.Place;
            node.Touched = null;
        }

        for (var i = 0; i < SmallSteps; i++)
        {
            foreach (var node in Nodes) Move(node, small);
            for (var j = 1; j < Nodes.Count; j++) Hold(Nodes[j - 1], Nodes[j]);
            for (var j = 2; j < Nodes.Count; j++) Straighten(Nodes[j - 2], Nodes[j], j);
            for (var j = Nodes.Count - 1; j > 0; j--) Hold(Nodes[j - 1], Nodes[j]);
            foreach (var node in Nodes) Collide(node, small);
            foreach (var node in Nodes)
            {
                node.Velocity = (node.Place - node.Before) / small;
                // It doesn't bounce.
                if (Vector3.Dot(node.Velocity, node.Normal) is > 0 and var off) node.Velocity -= node.Normal * off;
                if (node.Velocity.LengthSquared() > Fastest * Fastest) node.Velocity = Vector3.Normalize(node.Velocity) * Fastest;
            }
        }

        // A head that pulls harder than its neck can follow waits for it.
        if (Nodes.Count > 1)
        {
            var way = (Nodes[0].Place - Nodes[1].Place) with { X = 0 };
            if (way.Length() > 1.2f * Distance) Nodes[0].Place = Nodes[1].Place with { X = Nodes[0].Place.X } + Vector3.Normalize(way) * (1.2f * Distance);
        }

        foreach (var node in Nodes) node.Force = default;
    }

    private static void Move(ChainNode node, float seconds)
    {
        node.Before = node.Place;
        node.Normal = default;
        if (node.Drive is { } drive) node.Velocity = drive;
        else
        {
            node.Velocity += (new Vector3(0, Gravity * node.Weight, 0) + node.Force / node.Mass) * seconds;
            node.Velocity /= 1 + (node.Drag + OwnDrag) * seconds;
        }

        node.Velocity.X = 0;
        node.Place += node.Velocity * seconds;
    }

    private void Hold(ChainNode a, ChainNode b) => Part(a, b, Distance, 1);

    private void Straighten(ChainNode a, ChainNode b, int place)
    {
        // What lies folds as it likes: it turns round in depth.
        if (place > raised) return;
        var far = Flat(b.Place - a.Place).Length();
        if (far < sharpest * Distance) Part(a, b, sharpest * Distance, float.Lerp(0.01f, 0.1f, Strength));
        else if (far < 2 * Distance) Part(a, b, 2 * Distance, Straightness * Strength);
    }

    private static void Part(ChainNode a, ChainNode b, float wanted, float share)
    {
        var way = Flat(b.Place - a.Place);
        var length = way.Length();
        var yieldA = a.Yield;
        var yieldB = b.Yield;
        way = length < 1e-4f ? new(0, 0, wanted * share) : way * ((wanted - length) / length * share);
        a.Place -= way * (yieldA / (yieldA + yieldB));
        b.Place += way * (yieldB / (yieldA + yieldB));
    }

    private void Collide(ChainNode node, float seconds)
    {
        foreach (var rock in rocks)
        {
            var place = Vector3.Transform(node.Place with { X = rock.Middle.X } - rock.Middle, rock.Back);
            var inside = Vector3.Clamp(place, -rock.Half, rock.Half);
            var way = place - inside;
            var depth = node.Radius - way.Length();
            if (depth <= 0) continue;
            if (way.LengthSquared() > 1e-8f) way = Vector3.Normalize(way);
            else
            {
                // Its middle is inside: out by the nearest side.
                var (up, aside) = (rock.Half.Y - MathF.Abs(place.Y), rock.Half.X - MathF.Abs(place.X));
                (way, depth) = up < aside ? (new(0, MathF.CopySign(1, place.Y), 0), up + node.Radius)
                    : (new Vector3(MathF.CopySign(1, place.X), 0, 0), aside + node.Radius);
            }

            var normal = Flat(Vector3.Transform(way, rock.Turn));
            node.Touched = rock.Collider;
            node.Normal = normal;
            node.Place += normal * depth;
            if (node.Drive is not null) continue;
            var slide = Flat(node.Place - node.Before - rock.Speed * seconds);
            slide -= normal * Vector3.Dot(slide, normal);
            var far = slide.Length();
            if (far > 1e-6f) node.Place -= slide * MathF.Min(1, rock.Friction * depth / far);
        }
    }

    /// <summary>What could be touched in this step, and how it moves.</summary>
    private void FindRocks(World world, float seconds)
    {
        rocks.Clear();
        if (Nodes.Count == 0) return;
        var low = new Vector3(float.MaxValue);
        var high = new Vector3(float.MinValue);
        foreach (var node in Nodes)
        {
            low = Vector3.Min(low, node.Place);
            high = Vector3.Max(high, node.Place);
        }

        world.Physics3D.OverlapAll(Probe.Box(high - low + new Vector3(3)), (low + high) / 2, 1, triggers: false, near);
        foreach (var collider in near)
        {
            if (collider is not BoxCollider box) continue;
            var at = collider.Transform;
            var turn = collider.Transform.Rotation;
            var middle = at.ToWorld(box.Offset);
            var speed = seen.TryGetValue(collider, out var before) && Vector3.Distance(before, middle) < 1 ? (middle - before) / seconds : default;
            seen[collider] = middle;
            var half = Vector3.Abs(box.Size * at.WorldScale) / 2;
            // As deep as anything: the chain lies in one plane.
            rocks.Add(new(collider, middle, turn, Quaternion.Conjugate(turn), half with { Z = 50 }, speed, collider.Object.Tag == Tags.doubleGround
                ? StickyFriction : Friction));
        }
    }

    private static Vector3 Flat(Vector3 way) => way with { X = 0 };

    private readonly record struct Rock(Collider Collider, Vector3 Middle, Quaternion Turn, Quaternion Back, Vector3 Half, Vector3 Speed, float Friction);
}
