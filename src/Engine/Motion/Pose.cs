namespace Engine;

/// <summary>
/// Mixes clips on one tree. It remembers how everything was before a clip first moved it: a clip that says nothing about a value
/// leaves it at rest there.
/// </summary>
internal sealed class Pose(SceneObject root)
{
    private sealed class Slot
    {
        public required Component Target;
        public required Animated Value;
        public Vector4 Rest;
        public object? RestThing;

        public Vector4 Sum;
        public float Weight;
        public object? Thing;
        public float Strongest;

        // Where it was when a blend from a standing pose began.
        public Vector4 Held;
        public object? HeldThing;
    }

    private readonly List<Slot> slots = [];
    private readonly Dictionary<(Component, Animated), Slot> places = [];
    private readonly Dictionary<Clip, Slot?[]> bindings = [];

    /// <summary>
    /// For the copy of a tree, while that is made: its parts are at rest where these are, not as they stand in that moment. Where it stands itself
    /// is up to whoever makes it.
    /// </summary>
    public Pose HandOn(SceneObject tree)
    {
        var copy = new Pose((SceneObject)root.Twin!);
        foreach (var slot in slots)
        {
            if (slot.Target == tree.Transform || slot.Target.Twin is not Component target) continue;
            var twin = new Slot { Target = target, Value = slot.Value, Rest = slot.Rest, RestThing = (slot.RestThing as EngineObject)?.Twin ?? slot.RestThing };
            copy.slots.Add(twin);
            copy.places[(target, slot.Value)] = twin;
        }

        return copy;
    }

    /// <summary>Finds what a clip moves, so that its rest is known before anything has moved.</summary>
    public void Prepare(Clip clip) => SlotsOf(clip);

    public void Add(Clip clip, float time, float weight)
    {
        if (weight <= 0) return;
        var bound = SlotsOf(clip);
        time = clip.Inside(time);
        for (var i = 0; i < bound.Length; i++)
        {
            if (bound[i] is not { } slot) continue;
            var track = clip.Tracks[i];
            var value = track.At(time, slot.Rest);
            if (slot.Value.Kind == Animated.Kinds.Thing) Choose(slot, default, ThingAt(track, value.X), weight);
            else if (slot.Value.Kind == Animated.Kinds.Choice) Choose(slot, value, null, weight);
            else Mix(slot, slot.Value.Kind == Animated.Kinds.Turn ? Rotation.FromEuler(value.AsVector3()).AsVector4() : value, weight);
        }
    }

    /// <summary>Remembers the present values, to blend away from them.</summary>
    public void Hold()
    {
        foreach (var slot in slots)
        {
            slot.Held = slot.Value.Kind == Animated.Kinds.Turn ? ((Transform)slot.Target).LocalRotation.AsVector4()
                : slot.Value.Read(slot.Target);
            slot.HeldThing = slot.Value.ReadThing?.Invoke(slot.Target);
        }
    }

    public void AddHeld(float weight)
    {
        if (weight <= 0) return;
        foreach (var slot in slots)
            if (slot.Value.Kind is Animated.Kinds.Thing or Animated.Kinds.Choice) Choose(slot, slot.Held, slot.HeldThing, weight);
            else Mix(slot, slot.Held, weight);
    }

    /// <summary>Writes the mixture.</summary>
    /// <param name="fillsWithRest">Whether values that no clip speaks of go back to rest; else they are left alone.</param>
    public void Apply(bool fillsWithRest = true)
    {
        // What is switched on here may play another clip at once, and add to them.
        for (var i = 0; i < slots.Count; i++)
        {
            var slot = slots[i];
            if (slot.Weight > 0 || fillsWithRest) Write(slot);
            slot.Sum = default;
            slot.Weight = 0;
            slot.Thing = null;
            slot.Strongest = 0;
        }
    }

    private static object? ThingAt(ClipTrack track, float number) =>
        (int)number is var index && index >= 0 && index < track.Things.Count ? track.Things[index] : null;

    private static void Choose(Slot slot, Vector4 value, object? thing, float weight)
    {
        slot.Weight += weight;
        if (weight <= slot.Strongest) return;
        slot.Sum = value;
        slot.Thing = thing;
        slot.Strongest = weight;
    }

    private static void Mix(Slot slot, Vector4 value, float weight)
    {
        // A turn and its negative are the same; added up they would cancel out.
        if (slot.Value.Kind == Animated.Kinds.Turn && Vector4.Dot(slot.Sum, value) < 0) value = -value;
        slot.Sum += value * weight;
        slot.Weight += weight;
    }

    private static void Write(Slot slot)
    {
        if (slot.Target.IsDestroyed) return;
        var missing = 1 - slot.Weight;
        switch (slot.Value.Kind)
        {
            case Animated.Kinds.Thing:
                slot.Value.WriteThing!(slot.Target, slot.Strongest >= missing ? slot.Thing : slot.RestThing);
                return;
            case Animated.Kinds.Choice:
                slot.Value.Write(slot.Target, slot.Strongest >= missing ? slot.Sum : slot.Rest);
                return;
        }

        if (missing > 0.0001f)
            Mix(slot, slot.Value.Kind == Animated.Kinds.Turn ? Rotation.FromEuler(slot.Rest.AsVector3()).AsVector4() : slot.Rest, missing);
        slot.Value.Write(slot.Target, slot.Value.Kind == Animated.Kinds.Turn ? Vector4.Normalize(slot.Sum) : slot.Sum);
    }

    private Slot?[] SlotsOf(Clip clip)
    {
        if (bindings.TryGetValue(clip, out var bound) && bound.Length == clip.Tracks.Count) return bound;
        return bindings[clip] = [.. clip.Tracks.Select(Find)];
    }

    private Slot? Find(ClipTrack track)
    {
        var place = track.Path == "" ? root.Transform : root.Transform.Find(track.Path);
        if (place == null && !track.Path.Contains('/')) place = root.Transform.FindDeep(track.Path);
        if (place == null || Animated.Find(place, track.Field) is not var (target, value)) return null;
        if (places.TryGetValue((target, value), out var known)) return known;
        var slot = new Slot { Target = target, Value = value, Rest = value.Read(target), RestThing = value.ReadThing?.Invoke(target) };
        // -30 instead of 330: tracks add to it.
        if (value.Kind == Animated.Kinds.Turn)
            slot.Rest = new(Maths.AngleBetween(0, slot.Rest.X), Maths.AngleBetween(0, slot.Rest.Y), Maths.AngleBetween(0, slot.Rest.Z), 0);
        slots.Add(slot);
        return places[(target, value)] = slot;
    }
}
