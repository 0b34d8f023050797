namespace Engine;

// Who touches whom. Pairs are compared with those of the step before, so that enter, stay and exit also hold where the
// libraries say nothing: between sleepers, after a change of shape, among kinematic bodies and colliders without one.
public abstract partial class PhysicsSpace
{
    private readonly Meetings contacts;
    private readonly Meetings overlaps;
    private readonly List<Collider> triggers = [];
    private readonly List<Collider> found = [];

    private protected PhysicsSpace() => (contacts, overlaps) = (new(this, false), new(this, true));

    /// <summary>The step from which on there were triggers all the time: who moved before may be anywhere.</summary>
    internal int ComparedSince { get; private set; }

    /// <summary>
    /// Lets both sides hear of a touch that a query has found, first the one that has asked: for bullets and the like, which sweep along
    /// their way instead of being bodies. Whoever switches off one side keeps the other from hearing of it.
    /// </summary>
    /// <param name="velocity">Of the one that has asked.</param>
    public void TellTouch(Collider own, in RayHit met, Vector3 velocity) => contacts.Tell(own, met, velocity);

    /// <summary>Whether two colliders that touched before may still do so.</summary>
    internal bool MayTouch(Collider a, Collider b) =>
        a.Rigid is not null && b.Rigid is not null && !a.IsTrigger && !b.IsTrigger && MayMeet(a, b) && BoundsOf(a).Overlaps(BoundsOf(b));

    /// <summary>Takes down that two solid colliders touch in this step.</summary>
    private protected Meeting MarkContact(Collider a, Collider b) => contacts.Mark(a, b, StepNumber);

    /// <summary>Whether two colliders have anything to do with each other. Nobody touches himself, with a body or without.</summary>
    private protected bool MayMeet(Collider a, Collider b) =>
        !ReferenceEquals(a.Object, b.Object) && World.Layers.Touch(a.Object.Layer, b.Object.Layer) && !Ignores(a, b);

    private void FindTriggerPairs()
    {
        if (triggers.Count == 0 && overlaps.Count == 0)
        {
            ComparedSince = StepNumber + 1;
            return;
        }

        var movers = 0;
        foreach (var rigid in rigids)
            if (rigid.HasShifted()) movers += rigid.Colliders.Count;

        // Whichever are fewer ask for the others.
        var asksMovers = movers < triggers.Count;
        foreach (var trigger in triggers)
            if (!asksMovers || HasMoved(trigger)) FindTriggerPairs(trigger, true);
        foreach (var rigid in rigids)
        {
            if (rigid.ShiftedStep != StepNumber && !HasNew(rigid)) continue;
            foreach (var collider in rigid.Colliders)
                if (!collider.IsTrigger && (asksMovers || IsFast(collider))) FindTriggerPairs(collider, false);
        }
    }

    private void FindTriggerPairs(Collider collider, bool isTrigger)
    {
        foreach (var other in FindTouched(collider))
            if (isTrigger || other.IsTrigger) overlaps.Mark(collider, other, StepNumber);
    }

    /// <summary>It may have passed something between two steps.</summary>
    private bool IsFast(Collider collider)
    {
        var way = collider.Rigid!.Way;
        if (way == default) return false;
        var size = BoundsOf(collider).Size;
        return way.Length() > MathF.Min(size.X, size.Y) / 4;
    }

    private void TellContacts()
    {
        contacts.Compare(StepNumber);
        overlaps.Compare(StepNumber);
        contacts.Tell();
        overlaps.Tell();
    }

    private bool HasNew(Rigid rigid)
    {
        foreach (var collider in rigid.Colliders)
            if (collider.BuiltStep == StepNumber) return true;
        return false;
    }

    private bool HasMoved(Collider collider) => collider.Rigid!.ShiftedStep == StepNumber || collider.BuiltStep == StepNumber;

    /// <summary>All that a collider touches now or has touched on its way in the last step, in the order in which it met them.</summary>
    private List<Collider> FindTouched(Collider collider)
    {
        found.Clear();
        CollectTouched(collider, found);
        var way = collider.Rigid!.Way;
        if (way != default && found.Count > 1) SortAlong(found, way);
        return found;
    }

    /// <summary>The same in any order.</summary>
    private protected abstract void CollectTouched(Collider collider, List<Collider> into);
}
