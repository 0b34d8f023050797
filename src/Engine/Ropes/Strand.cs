using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The particles of a rope, and what holds them during a step.</summary>
internal sealed partial class Strand(int count)
{
    /// <summary>Shares of the radius that it may go in a moment: then nothing passes through it.</summary>
    private const float Fastest = 0.8f;

    public readonly int Count = count;
    public readonly Vector3[] Places = new Vector3[count];
    public readonly Vector3[] Velocities = new Vector3[count];

    /// <summary>Before the last step.</summary>
    public readonly Vector3[] Last = new Vector3[count];

    /// <summary>Where they were when it last clearly moved.</summary>
    public readonly Vector3[] Calm = new Vector3[count];

    /// <summary>At the start of the moment that is being solved.</summary>
    public readonly Vector3[] Before = new Vector3[count];

    /// <summary>Unstretched lengths of the links; endless where it was cut.</summary>
    public readonly float[] Rests = new float[count - 1];

    public readonly RopeTie?[] Ties = new RopeTie?[count];
    public readonly List<Press> Presses = [];

    public float Radius = 0.05f;
    public float Friction = 0.4f;
    public float Drag = 0.2f;
    public float Bend = 0.1f;
    public float Calming;
    public Vector3 Gravity;

    /// <summary>How much longer a newton makes a link.</summary>
    public float Give;

    /// <summary>1 divided by the mass of a particle.</summary>
    public float Lightness = 1;

    /// <summary>The strongest pull in it during the step, in newtons.</summary>
    public float Pull;

    public bool IsAsleep;
    public int CalmSteps;

    /// <summary>What a particle lies on, and how much of the touch is its own.</summary>
    private readonly (Vector3 Normal, float Share)[] grounds = new (Vector3, float)[count];

    public bool IsCut(int link) => float.IsPositiveInfinity(Rests[link]);

    /// <summary>What is tied or asleep gives way to no other rope.</summary>
    public float Yield(int particle) => Ties[particle] is not null || IsAsleep ? 0 : Lightness;

    /// <summary>The room that it may need during the coming time.</summary>
    public Bounds Bounds(float seconds)
    {
        var least = new Vector3(float.MaxValue);
        var most = new Vector3(float.MinValue);
        for (var i = 0; i < Count; i++)
        {
            var reach = new Vector3(Radius * 1.5f) + Vector3.Abs(Velocities[i]) * seconds;
            least = Vector3.Min(least, Places[i] - reach);
            most = Vector3.Max(most, Places[i] + reach);
        }

        return new(least, most);
    }

    /// <summary>Lets all particles go on as if nothing held them.</summary>
    public void Predict(float seconds)
    {
        var keep = 1 / (1 + Drag * seconds);
        var gain = Gravity * seconds;
        var fastest = Fastest * Radius / seconds;
        for (var i = 0; i < Count; i++)
        {
            Before[i] = Places[i];
            grounds[i] = default;
            if (Ties[i] is { } tie)
            {
                Places[i] = tie.Place;
                continue;
            }

            var velocity = (Velocities[i] + gain) * keep;
            var speed = velocity.Length();
            if (speed > fastest) velocity *= fastest / speed;
            Places[i] += velocity * seconds;
        }

        FindGrounds();
        if (Bend > 0) Straighten();
    }

    public void Finish(float seconds)
    {
        for (var i = 0; i < Count; i++) Velocities[i] = (Places[i] - Before[i]) / seconds;
    }

    /// <summary>Particles that lie on something cannot be pulled into it.</summary>
    private void FindGrounds()
    {
        foreach (ref var press in CollectionsMarshal.AsSpan(Presses))
        {
            if (GapOf(press) > 0.1f * Radius) continue;
            Ground(press.Link, press.Normal, 1 - press.Share);
            Ground(press.Link + 1, press.Normal, press.Share);
        }
    }

    private void Ground(int particle, Vector3 normal, float share)
    {
        if (share > grounds[particle].Share && Ties[particle] is null) grounds[particle] = (normal, share);
    }

    private void Straighten()
    {
        for (var i = 1; i < Count - 1; i++)
        {
            if (IsCut(i - 1) || IsCut(i)) continue;
            var off = ((Places[i - 1] + Places[i + 1]) / 2 - Places[i]) * (Bend / 2);
            if (Ties[i] is null) Places[i] += off;
            if (Ties[i - 1] is null) Places[i - 1] -= off / 2;
            if (Ties[i + 1] is null) Places[i + 1] -= off / 2;
        }
    }

    private float GapOf(in Press press) =>
        Vector3.Dot(Vector3.Lerp(Places[press.Link], Places[press.Link + 1], press.Share) - press.Place, press.Normal) - Radius;

    /// <summary>A place where a link lies on a body or may soon do so.</summary>
    public struct Press
    {
        public int Link;

        /// <summary>Where on the link, 0 to 1.</summary>
        public float Share;

        public RopeBody Body;
        public Vector3 Local;
        public Vector3 Normal;
        public Collider3D Collider;
        public float Distance;

        /// <summary>Summed up over the step.</summary>
        public float Impulse;

        // Of the moment that is being solved.
        public bool IsOn;
        public float Force, Brake, Hardness;
        public Vector3 Slid, Slide, Given;

        public readonly Vector3 Place => Body.PointAt(Local);
    }
}
