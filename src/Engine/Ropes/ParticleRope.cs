using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A rope of particles in the 3D space. It slides over colliders and other ropes, as its layer allows, and pulls the bodies that it is tied
/// to. It lies in the world: moving its object moves only what is tied there. Show it with a <see cref="RopeTube"/>.
/// </summary>
public sealed class ParticleRope : Component
{
    /// <summary>A link can't be shorter than this share of the radius.</summary>
    private const float LeastLink = 0.004f;

    /// <summary>Each may lie on each other one: with more, a step takes longer than its time.</summary>
    private const int MostParticles = 1000;

    /// <summary>Where it lies at first, on its object. The particles are spread evenly on it.</summary>
    public List<Vector3> Way = [new(0, 0, 0), new(0, -2, 0)];

    [field: Stored]
    public int Particles
    {
        get;
        set => field = Math.Clamp(value, 3, MostParticles);
    } = 40;

    public List<RopeTie> Ties = [];
    public float Radius = 0.05f;

    /// <summary>Of the whole rope.</summary>
    public float Mass = 1;

    public float Friction = 0.4f;
    public float Drag = 0.2f;

    /// <summary>How much it wants to be straight, 0 to 1.</summary>
    public float Bend = 0.1f;

    /// <summary>How much longer a newton makes the whole rope. Taut ropes need some, or they pass through each other.</summary>
    public float Give;

    /// <summary>Seconds in which it stops to bounce.</summary>
    public float Calming;

    /// <summary>Where it falls; null as everything else does.</summary>
    public Vector3? Gravity;

    private Strand? strand;
    private List<RopeTouch>? touches;

    /// <summary>It still lies straight on a way that is shorter.</summary>
    private bool isTooLong;

    /// <summary>Unstretched, from the first to the last particle; 0 is as long as its way. It may change at any time.</summary>
    [field: Stored]
    public float Length
    {
        get => field > 0 || strand is null ? field : Sum(strand);
        set
        {
            if (strand is not null) Stretch(strand, value);
            field = value;
        }
    }

    /// <summary>As it is now. Divided by <see cref="Length"/> it tells how much it is stretched.</summary>
    public float CurrentLength
    {
        get
        {
            var places = Strand.Places;
            var sum = 0f;
            for (var i = 1; i < places.Length; i++)
                if (!Strand.IsCut(i - 1)) sum += Vector3.Distance(places[i - 1], places[i]);
            return sum;
        }
    }

    /// <summary>The strongest pull in it during the last step, in newtons.</summary>
    public float Pull => Strand.Pull;

    public bool IsAsleep => Strand.IsAsleep;

    /// <summary>
    /// In the world, from the first to the last. After changes call <see cref="Wake"/>, or <see cref="Restore"/> them all.
    /// </summary>
    public Span<Vector3> Positions => Strand.Places;

    /// <inheritdoc cref="Positions"/>
    public Span<Vector3> Velocities => Strand.Velocities;

    /// <summary>What it lay on, after each step in which it lay on something. The list is used again.</summary>
    public event Action<IReadOnlyList<RopeTouch>>? Touched;

    internal Strand Strand => strand ??= Make();

    /// <summary>Holds a particle to a place of an object. Those below 0 count from the end.</summary>
    /// <param name="pulls">The rope pulls the body there; else it only follows it.</param>
    public RopeTie Tie(int particle, Transform to, Vector3 at = default, bool pulls = true)
    {
        Untie(particle);
        var tie = new RopeTie { Particle = particle, To = to, At = at, Pulls = pulls };
        Ties.Add(tie);
        if (strand is not null) Bind(strand, tie);
        return tie;
    }

    public void Untie(int particle)
    {
        var place = RopeTie.Index(particle, Particles);
        for (var i = Ties.Count - 1; i >= 0; i--)
        {
            if (Ties[i].Index(Particles) != place) continue;
            Ties.RemoveAt(i);
            if (strand is null) continue;
            strand.Ties[place] = null;
            Wake();
        }
    }

    /// <summary>Parts it between this particle and the next.</summary>
    public void Cut(int link)
    {
        Strand.Rests[link] = float.PositiveInfinity;
        Wake();
    }

    public void Wake() => RopeSystem.Wake(Strand);

    /// <summary>Puts every particle back where it was, with the speed that it had. A rope that was at rest is so at once.</summary>
    public void Restore(ReadOnlySpan<Vector3> positions, ReadOnlySpan<Vector3> velocities)
    {
        var own = Strand;
        if (positions.Length < own.Count || velocities.Length < own.Count)
            throw new ArgumentException($"{Name} has {own.Count} particles.");
        positions[..own.Count].CopyTo(own.Places);
        positions[..own.Count].CopyTo(own.Last);
        velocities[..own.Count].CopyTo(own.Velocities);
        isTooLong = false;
        own.CalmSteps = 0;
        own.IsAsleep = !velocities[..own.Count].ContainsAnyExcept(Vector3.Zero);
    }

    /// <summary>Lays it on its way again, whole and unstretched.</summary>
    public void Lay()
    {
        strand = null;
        Hang();
    }

    /// <summary>
    /// Where the particles are in the picture that comes: between the last two steps, and tied ones where their objects are seen.
    /// </summary>
    public void CopyShown(List<Vector3> into)
    {
        var own = Strand;
        var share = World.Clock.StepShare;
        CollectionsMarshal.SetCount(into, own.Count);
        var shown = CollectionsMarshal.AsSpan(into);
        for (var i = 0; i < shown.Length; i++) shown[i] = Vector3.Lerp(own.Last[i], own.Places[i], share);
        foreach (var tie in Ties)
        {
            if (tie.To is not { IsDestroyed: false } to) continue;
            // Its neighbours go some of the way with it.
            const int reach = 6;
            var middle = tie.Index(own.Count);
            var off = to.ToWorld(tie.At) - shown[middle];
            for (var i = Math.Max(middle - reach, 0); i <= Math.Min(middle + reach, own.Count - 1); i++)
                if (i == middle || own.Ties[i] is null) shown[i] += off * (1 - Math.Abs(i - middle) / (reach + 1f));
        }
    }

    /// <summary>What holds an end. Other parts of the same body are in its way like everything else.</summary>
    internal bool IsTiedTo(Collider collider)
    {
        foreach (var tie in Ties)
        {
            if (tie.To is not { } to || (tie.Rigid is { } rigid && collider.Rigid != rigid)) continue;
            var place = collider.Transform;
            if (place == to || place.IsBelow(to) || (tie.Rigid is not null && to.IsBelow(place))) return true;
        }

        return false;
    }

    /// <summary>Takes over the settings before a step.</summary>
    internal void Prepare(Vector3 gravity)
    {
        var own = Strand;
        own.Places.CopyTo(own.Last, 0);
        var links = own.Count - 1;
        own.Radius = Radius;
        own.Friction = Friction;
        own.Drag = Drag;
        own.Bend = Bend;
        own.Calming = Calming;
        own.Gravity = Gravity ?? gravity;
        own.Lightness = own.Count / Mass;
        own.Give = MathF.Max(Give / links, 1e-7f);
        own.Pull = 0;
        for (var i = Ties.Count - 1; i >= 0; i--)
            if (Ties[i].To is null or { IsDestroyed: true }) Untie(Ties[i].Particle);
    }

    internal void Tell()
    {
        if (Touched is null || Strand.Presses.Count == 0) return;
        touches ??= [];
        touches.Clear();
        foreach (var press in Strand.Presses)
            if (!press.Collider.IsDestroyed)
                touches.Add(new(press.Collider, press.Link, press.Place, press.Normal, press.Distance, press.Impulse));
        Touched.Tell(touches);
    }

    protected override void OnEnable() => World.System<RopeSystem>().Add(this);

    /// <summary>Now there is all that it could lie on, and whoever has made it has said how it shall lie.</summary>
    protected override void OnStart() => Hang();

    protected override void OnDisable() => World.System<RopeSystem>().Remove(this);

    private static float Sum(Strand strand)
    {
        var sum = 0f;
        for (var i = 0; i < strand.Rests.Length; i++)
            if (!strand.IsCut(i)) sum += strand.Rests[i];
        return sum;
    }

    private void Stretch(Strand own, float length)
    {
        var times = length / Sum(own);
        var least = LeastLink * Radius;
        for (var i = 0; i < own.Rests.Length; i++) own.Rests[i] = MathF.Max(own.Rests[i] * times, least);
        RopeSystem.Wake(own);
    }

    private Strand Make()
    {
        var made = new Strand(Particles) { Radius = Radius };
        Spread(Way, made.Places);
        for (var i = 0; i < made.Count; i++)
        {
            made.Places[i] = Transform.ToWorld(made.Places[i]);
            if (i > 0) made.Rests[i - 1] = MathF.Max(Vector3.Distance(made.Places[i - 1], made.Places[i]), LeastLink * Radius);
        }

        var laid = Sum(made);
        if (Length > 0) Stretch(made, Length);
        isTooLong = Length > laid * 1.001f;
        made.Places.CopyTo(made.Last, 0);
        foreach (var tie in Ties) Bind(made, tie);
        return made;
    }

    /// <summary>
    /// What is longer than its way hangs down from it: straight, its particles would shove each other and the ends away. On the ground it stays,
    /// and where something holds it in between.
    /// </summary>
    private void Hang()
    {
        var places = Strand.Places;
        if (!isTooLong) return;
        const int tries = 24;
        isTooLong = false;
        if (Array.Exists(Strand.Ties[1..^1], static tie => tie is not null)) return;
        var pull = Gravity ?? World.Physics3D.Gravity;
        var down = pull == default ? -Vector3.UnitY : Vector3.Normalize(pull);
        var curve = new Vector3[places.Length];
        var least = 0f;
        var most = Length;
        for (var i = 0; i < tries; i++)
        {
            var depth = (least + most) / 2;
            if (BendDown(depth) < Length) least = depth;
            else most = depth;
        }

        for (var i = 1; i < places.Length - 1; i++)
            if (World.Physics3D.Line(places[i], curve[i], triggers: false) is { } hit && !IsTiedTo(hit.Collider)) return;
        Spread(curve, places);
        places.CopyTo(Strand.Last, 0);

        float BendDown(float depth)
        {
            for (var i = 0; i < curve.Length; i++)
            {
                var share = i / (curve.Length - 1f);
                curve[i] = places[i] + down * (4 * depth * share * (1 - share));
            }

            return Measure(curve);
        }
    }

    /// <summary>Puts all places on a way, each as far from the next.</summary>
    private static void Spread(IReadOnlyList<Vector3> way, Vector3[] places)
    {
        if (way.Count < 2)
        {
            Array.Fill(places, way.FirstOrDefault());
            return;
        }

        var whole = Measure(way);
        var stretch = 1;
        var done = 0f;
        for (var i = 0; i < places.Length; i++)
        {
            var wanted = whole * i / (places.Length - 1);
            while (stretch < way.Count - 1 && done + Vector3.Distance(way[stretch - 1], way[stretch]) < wanted)
                done += Vector3.Distance(way[stretch - 1], way[stretch++]);
            var from = way[stretch - 1];
            var to = way[stretch];
            var share = Math.Clamp((wanted - done) / MathF.Max(Vector3.Distance(from, to), 1e-6f), 0, 1);
            places[i] = Vector3.Lerp(from, to, share);
        }
    }

    private static float Measure(IReadOnlyList<Vector3> way)
    {
        var sum = 0f;
        for (var i = 1; i < way.Count; i++) sum += Vector3.Distance(way[i - 1], way[i]);
        return sum;
    }

    private static void Bind(Strand strand, RopeTie tie)
    {
        if (tie.To is not { } to) return;
        strand.Ties[tie.Index(strand.Count)] = tie;
        tie.Body = new();
        tie.Seen = to.ToWorld(tie.At);
        RopeSystem.Wake(strand);
    }
}
