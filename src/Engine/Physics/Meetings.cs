/*
 * Remembers which colliders touch from one step to the next and turns that into enter, stay and
 * exit calls on the components of both sides. During a step the space marks each pair it finds;
 * Compare then decides which pairs go on and which are over, and Tell calls the handlers, so the
 * three must run in this order. One instance serves solid contacts and another triggers, and the
 * flag given at construction picks the hooks and the rule for pairs that nobody reported. Ended
 * meetings go back to a pool once their handlers have run.
 */
namespace Engine;

/// <summary>
/// A pair starts as New, turns to Lasting when it is first told, and is set to Over by Compare,
/// after which it is recycled.
/// </summary>
internal enum MeetingState : byte
{
    New,
    Lasting,
    Over,
}

/// <summary>Two colliders that touch. The normal points from the second to the first.</summary>
internal sealed class Meeting
{
    public Collider A = null!;
    public Collider B = null!;
    /// <summary>
    /// The last step in which the pair was reported. It stays behind while the pair merely rests.
    /// </summary>
    public int Step;
    /// <summary>
    /// Set once enter has been told, so that no exit comes without one.
    /// </summary>
    public bool IsTold;
    public MeetingState State;
    public Vector3 Normal;
    /// <summary>
    /// That of B as seen from A; Describe turns it round for B.
    /// </summary>
    public Vector3 Velocity;
    public float Impulse;
    public ContactPoints Points;
    public int PointCount;

    /// <summary>
    /// Clears what adds up within a step. Normal and velocity stay until they are written again.
    /// </summary>
    public void Start(int step)
    {
        Step = step;
        PointCount = 0;
        Impulse = 0;
    }

    public void AddPoint(Vector3 point)
    {
        // There is room for four points; a fifth and later ones are dropped.
        if (PointCount < 4) Points[PointCount++] = point;
    }
}

/// <summary>The pairs of one kind, compared from step to step, and told to whoever listens.</summary>
internal sealed class Meetings(PhysicsSpace space, bool areTriggers)
{
    private readonly Dictionary<(int, int), Meeting> known = [];
    private readonly Stack<Meeting> spare = [];
    private readonly List<Meeting> told = [];
    private List<Meeting> meetings = [];
    private List<Meeting> remaining = [];

    public int Count => meetings.Count;

    public Meeting Mark(Collider a, Collider b, int step)
    {
        // The lower id comes first, so (9, 4) and (4, 9) find the same meeting. A caller that sets
        // a normal or velocity must therefore go by the meeting's A and B, not by the order of its
        // arguments.
        if (a.Id > b.Id) (a, b) = (b, a);
        if (!known.TryGetValue((a.Id, b.Id), out var meeting))
        {
            meeting = spare.TryPop(out var old) ? old : new();
            meeting.A = a;
            meeting.B = b;
            meeting.State = MeetingState.New;
            meeting.IsTold = false;
            meeting.Step = 0;
            known.Add((a.Id, b.Id), meeting);
            meetings.Add(meeting);
        }

        // Only the first mark in a step clears the meeting; further ones for the same pair add to
        // its points.
        if (meeting.Step != step) meeting.Start(step);
        return meeting;
    }

    /// <summary>Finds out which pairs are new, still there and over.</summary>
    public void Compare(int step)
    {
        remaining.Clear();
        told.Clear();
        foreach (var meeting in meetings)
        {
            if (meeting.Step != step && !Lasts(meeting, step)) meeting.State = MeetingState.Over;
            // Forgotten at once, so that the pair gets a new meeting, and a new enter, if it
            // touches again.
            if (meeting.State == MeetingState.Over) known.Remove((meeting.A.Id, meeting.B.Id));
            else remaining.Add(meeting);
            told.Add(meeting);
        }

        (meetings, remaining) = (remaining, meetings);
    }

    /// <summary>Handlers may change everything: each is asked for only while both sides are still what they were.</summary>
    public void Tell()
    {
        foreach (var meeting in told)
        {
            var state = meeting.State;
            // A pair skipped here stays New, so enter is still told later if it lasts until both
            // sides are live.
            if (state != MeetingState.Over && !(meeting.A.IsLive && meeting.B.IsLive)) continue;
            if (state == MeetingState.Over && !meeting.IsTold) continue;
            // The state is advanced before the handlers run; they are told the one read above.
            if (state == MeetingState.New) meeting.State = MeetingState.Lasting;
            meeting.IsTold = true;
            Tell(meeting, state, meeting.A, meeting.B);
            Tell(meeting, state, meeting.B, meeting.A);
        }

        // Recycled only after all handlers have run, and without its colliders, so that the pool
        // does not keep them in memory.
        foreach (var meeting in told)
        {
            if (meeting.State != MeetingState.Over) continue;
            meeting.A = null!;
            meeting.B = null!;
            spare.Push(meeting);
        }

        told.Clear();
    }

    /// <summary>A touch that the space does not know of.</summary>
    public void Tell(Collider own, in RayHit met, Vector3 velocity)
    {
        // A side without a body counts as standing still.
        var others = met.Body is var body && body != null ? body.VelocityAt(met.Point) : default;
        var meeting = new Meeting { A = own, B = met.Collider, Normal = met.Normal, Velocity = others - velocity };
        meeting.AddPoint(met.Point);
        // This meeting is not stored, so neither stay nor exit follows from it.
        Tell(meeting, MeetingState.New, own, meeting.B);
        Tell(meeting, MeetingState.New, meeting.B, own);
    }

    /// <summary>Nobody reported this pair in this step: it lasts unless one side has moved, changed or gone.</summary>
    private bool Lasts(Meeting meeting, int step)
    {
        var a = meeting.A;
        var b = meeting.B;
        if (Rests(a, step) && Rests(b, step)) return true;
        // What was built anew is reported one step late.
        return !areTriggers && (a.BuiltStep == step || b.BuiltStep == step) && space.MayTouch(a, b);
    }

    /// <summary>
    /// Triggers only ask that the body has not shifted, while solid colliders must also be asleep,
    /// because an awake pair that still touches is expected to be reported. A collider without a
    /// rigid does not rest.
    /// </summary>
    private bool Rests(Collider collider, int step) =>
        collider.Rigid is { } rigid && collider.BuiltStep != step
        && (areTriggers ? rigid.ShiftedStep != step : rigid.MovedStep != step && !rigid.IsAwake);

    private void Tell(Meeting meeting, MeetingState state, Collider own, Collider other)
    {
        Tell(meeting, state, own, other, own.Object);
        // The body's object hears of it too, but not twice when the collider sits on that same
        // object.
        if (own.Rigid is { Body: { } body } && body.Object != own.Object) Tell(meeting, state, own, other, body.Object);
    }

    private void Tell(Meeting meeting, MeetingState state, Collider own, Collider other, SceneObject place)
    {
        foreach (var component in place.Components)
        {
            if (areTriggers ? component is not ITriggerHooks : component is not IContactHooks) continue;
            // Checked anew for each component, since the handler before may have destroyed or
            // switched off either side. On exit the other side may be switched off, but not
            // destroyed.
            if (component.IsDestroyed || own.IsDestroyed || other.IsDestroyed || !own.IsLive) continue;
            if (state != MeetingState.Over && !other.IsLive) continue;
            try
            {
                if (areTriggers) Call((ITriggerHooks)component, state, other);
                else Call((IContactHooks)component, state, Describe(meeting, own, other));
            }
            catch (Exception error)
            {
                // One failing handler does not keep the rest from hearing.
                Log.Exception(error, component);
            }
        }
    }

    private static void Call(ITriggerHooks hooks, MeetingState state, Collider other)
    {
        if (state == MeetingState.New) hooks.OnTriggerEnter(other);
        else if (state == MeetingState.Lasting) hooks.OnTriggerStay(other);
        else hooks.OnTriggerExit(other);
    }

    private static void Call(IContactHooks hooks, MeetingState state, Contact contact)
    {
        if (state == MeetingState.New) hooks.OnContactEnter(contact);
        else if (state == MeetingState.Lasting) hooks.OnContactStay(contact);
        else hooks.OnContactExit(contact);
    }

    private static Contact Describe(Meeting meeting, Collider own, Collider other)
    {
        // A stored normal of (0, 1, 0) reaches A as it is and B as (0, -1, 0); points and impulse
        // are the same for both.
        var side = own == meeting.A ? 1 : -1;
        return new()
        {
            Own = own,
            Other = other,
            Normal = meeting.Normal * side,
            Velocity = meeting.Velocity * side,
            Impulse = meeting.Impulse,
            Places = meeting.Points,
            PointCount = meeting.PointCount,
        };
    }
}
