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

    /// <summary>Where it lies at first, on its object. The particles are spread evenly on it.</summary>
    public List<Vector3> Way = [new(0, 0, 0), new(0, -2, 0)];

    public int Particles = 40;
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
        var place = particle < 0 ? Particles + particle : particle;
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
        own.CalmSteps = 0;
        own.IsAsleep = !velocities[..own.Count].ContainsAnyExcept(Vector3.Zero);
    }

    /// <summary>Lays it on its way again, whole and unstretched.</summary>
    public void Lay()
    {
        strand = null;
        _ = Strand;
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
        try
        {
            Touched(touches);
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
        }
    }

    protected override void OnEnable()
    {
        _ = Strand;
        World.System<RopeSystem>().Add(this);
    }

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
        var made = new Strand(Math.Max(Particles, 3)) { Radius = Radius };
        var whole = 0f;
        for (var i = 1; i < Way.Count; i++) whole += Vector3.Distance(Way[i - 1], Way[i]);
        var stretch = 1;
        var done = 0f;
        for (var i = 0; i < made.Count; i++)
        {
            var wanted = whole * i / (made.Count - 1);
            while (stretch < Way.Count - 1 && done + Vector3.Distance(Way[stretch - 1], Way[stretch]) < wanted)
                done += Vector3.Distance(Way[stretch - 1], Way[stretch++]);
            var from = Way[stretch - 1];
            var to = Way[stretch];
            var share = Math.Clamp((wanted - done) / MathF.Max(Vector3.Distance(from, to), 1e-6f), 0, 1);
            made.Last[i] = made.Places[i] = Transform.ToWorld(Vector3.Lerp(from, to, share));
            if (i > 0) made.Rests[i - 1] = MathF.Max(Vector3.Distance(made.Places[i - 1], made.Places[i]), LeastLink * Radius);
        }

        if (Length > 0) Stretch(made, Length);
        foreach (var tie in Ties) Bind(made, tie);
        return made;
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
