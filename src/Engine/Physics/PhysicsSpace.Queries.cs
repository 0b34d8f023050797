namespace Engine;

// Each question comes in two forms: the nearest answer, or all of them, sorted by distance, in a list that the caller may keep
// and hand in again. The mask has a bit for each layer that counts.
public abstract partial class PhysicsSpace
{
    /// <summary>All layers but "Ignore Raycast".</summary>
    public const int Visible = ~(1 << 2);

    private readonly List<RayHit> hits = [];
    private readonly List<Collider> overlapping = [];

    /// <summary>
    /// What a ray meets first. In 3D it passes out of what it starts in; in 2D it hits that at once, and a ray of length 0 tests a point.
    /// </summary>
    public RayHit? Ray(Vector3 from, Vector3 direction, float length = float.PositiveInfinity, int mask = Visible, bool triggers = true) =>
        Sweep(default, from, direction, length, mask, triggers);

    public List<RayHit> RayAll(Vector3 from, Vector3 direction, float length = float.PositiveInfinity, int mask = Visible,
        bool triggers = true, List<RayHit>? into = null) =>
        SweepAll(default, from, direction, length, mask, triggers, into);

    public RayHit? Line(Vector3 from, Vector3 to, int mask = Visible, bool triggers = true) =>
        Ray(from, to - from, Vector3.Distance(from, to), mask, triggers);

    /// <summary>What a shape meets first when it is pushed along. Starting inside something counts as for a ray.</summary>
    public RayHit? Sweep(Probe shape, Vector3 from, Vector3 direction, float length = float.PositiveInfinity, int mask = Visible,
        bool triggers = true) =>
        Sweep(shape, from, direction, length, new Filter(mask, triggers));

    internal RayHit? Sweep(Probe shape, Vector3 from, Vector3 direction, float length, Filter filter)
    {
        hits.Clear();
        Cast(shape, from, direction, length, filter, false, hits);
        if (hits.Count == 0) return null;
        var nearest = hits[0];
        foreach (var hit in hits)
            if (Compare(hit, nearest) < 0) nearest = hit;
        return nearest;
    }

    public List<RayHit> SweepAll(
        Probe shape, Vector3 from, Vector3 direction, float length = float.PositiveInfinity, int mask = Visible, bool triggers = true,
            List<RayHit>? into = null)
    {
        into ??= [];
        into.Clear();
        Cast(shape, from, direction, length, new(mask, triggers), true, into);
        into.Sort(static (a, b) => Compare(a, b));
        return into;
    }

    /// <summary>Something that shares room with a shape.</summary>
    public Collider? Overlap(Probe shape, Vector3 at, int mask = Visible, bool triggers = true)
    {
        var all = OverlapAll(shape, at, mask, triggers, overlapping);
        return all.Count > 0 ? all[0] : null;
    }

    public List<Collider> OverlapAll(Probe shape, Vector3 at, int mask = Visible, bool triggers = true, List<Collider>? into = null)
    {
        into ??= [];
        into.Clear();
        Synchronize();
        Collect(shape, at, new(mask, triggers), into);
        into.Sort(static (a, b) => a.Id.CompareTo(b.Id));
        return into;
    }

    public Collider? Point(Vector3 at, int mask = Visible, bool triggers = true) => Overlap(default, at, mask, triggers);

    /// <summary>The collider nearest to a point, and the point on it.</summary>
    public RayHit? Closest(Vector3 to, float within, int mask = Visible, bool triggers = true)
    {
        RayHit? nearest = null;
        foreach (var collider in OverlapAll(Probe.Ball(within), to, mask, triggers, overlapping))
        {
            var point = ClosestPoint(collider, to);
            var distance = Vector3.Distance(point, to);
            if (nearest is { } known && known.Distance <= distance) continue;
            nearest = new(collider, point, distance > 0 ? (to - point) / distance : default, distance);
        }

        return nearest;
    }

    /// <summary>What a person sees first along a ray from a camera, for pointers.</summary>
    public abstract RayHit? Look(Ray ray, int mask = Visible, bool triggers = true);

    bool IColliderSpace.Find(Ray ray, float farthest, int layers, out ColliderHit hit)
    {
        var found = Look(ray, layers);
        hit = found is { } seen ? new(seen.Collider, seen.Distance, seen.Point, seen.Normal) : default;
        return found is not null && hit.Distance <= farthest;
    }

    internal abstract Bounds BoundsOf(Collider collider);

    internal abstract Vector3 ClosestPoint(Collider collider, Vector3 to);

    internal void CollectOverlaps(Collider collider, List<Collider> into, int mask, bool withTriggers)
    {
        var filter = new Filter(mask, withTriggers);
        foreach (var other in FindTouched(collider))
            if (filter.Takes(other)) into.Add(other);
    }

    private protected abstract void Collect(in Probe shape, Vector3 at, Filter filter, List<Collider> into);

    private protected abstract void Cast(in Probe shape, Vector3 from, Vector3 direction, float length, Filter filter, bool all,
        List<RayHit> into);

    /// <summary>A collider of many pieces is one answer: its nearest piece.</summary>
    private protected static void Note(List<RayHit> into, in RayHit hit)
    {
        for (var i = 0; i < into.Count; i++)
        {
            if (into[i].Collider != hit.Collider) continue;
            if (hit.Distance < into[i].Distance) into[i] = hit;
            return;
        }

        into.Add(hit);
    }

    /// <summary>Sorts colliders by how far they lie along a way.</summary>
    private void SortAlong(List<Collider> list, Vector3 along)
    {
        for (var i = 1; i < list.Count; i++)
        {
            var item = list[i];
            var place = Vector3.Dot(BoundsOf(item).Center, along);
            var k = i;
            for (; k > 0 && Vector3.Dot(BoundsOf(list[k - 1]).Center, along) > place; k--) list[k] = list[k - 1];
            list[k] = item;
        }
    }

    private static int Compare(in RayHit a, in RayHit b) =>
        a.Distance != b.Distance ? a.Distance.CompareTo(b.Distance) : a.Collider.Id.CompareTo(b.Collider.Id);

    /// <param name="Except">Who asks does not meet himself.</param>
    internal readonly record struct Filter(int Mask, bool Triggers, SceneObject? Except = null)
    {
        public bool Takes(Collider collider) =>
            (Mask & 1 << collider.Object.Layer) != 0 && (Triggers || !collider.IsTrigger)
                && (Except is null || OwnerOf(collider) != Except);

        private static SceneObject OwnerOf(Collider collider) => collider.Body is var body && body != null ? body.Object : collider.Object;
    }
}
