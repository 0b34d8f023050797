using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// A recorded motion: values of objects and components over time, and methods to call on the way. It fits every tree that has objects
/// of the same names; what somebody does not have is not moved.
/// </summary>
public sealed class Clip : Asset
{
    private const float MostTurns = 1000;

    private static readonly ConditionalWeakTable<SceneObject, Pose> Poses = [];

    public float Length = 1;
    public bool IsLoop;
    public List<ClipTrack> Tracks = [];

    /// <summary>In order of time.</summary>
    public List<ClipEvent> Events = [];

    /// <summary>For the loader.</summary>
    public Clip() { }

    public Clip(string name, float length, bool isLoop = false) => (Name, Length, IsLoop) = (name, length, isLoop);

    /// <inheritdoc cref="ClipTrack(string, string, Curve[])"/>
    public Clip Add(string path, string field, params Curve?[] curves)
    {
        Tracks.Add(new(path, field, curves));
        return this;
    }

    public Clip AddEvent(float time, string method, float number = 0, string text = "")
    {
        Add(Events, new() { Time = time, Method = method, Number = number, Text = text });
        return this;
    }

    /// <summary>Puts an object into the pose of a moment, without any player. Calls no methods.</summary>
    public void Sample(SceneObject target, float time)
    {
        var pose = Poses.GetValue(target, static target => new(target));
        pose.Add(this, time, 1);
        pose.Apply(fillsWithRest: false);
    }

    /// <summary>Puts an event at its place in time, behind others of the same moment.</summary>
    internal static void Add(List<ClipEvent> events, ClipEvent item)
    {
        var place = events.FindIndex(other => other.Time > item.Time);
        events.Insert(place < 0 ? events.Count : place, item);
    }

    /// <summary>Calls the methods between two moments, which count on through loops. Backwards too.</summary>
    internal void CallEvents(SceneObject target, float from, float to) => CallEvents(Events, target, from, to);

    /// <summary>The same for others that one figure has in the clip.</summary>
    internal void CallEvents(List<ClipEvent> events, SceneObject target, float from, float to)
    {
        if (events.Count == 0 || from == to) return;
        var length = MathF.Max(Length, 0.001f);
        if (!IsLoop)
        {
            Call(events, target, Math.Clamp(from, 0, length), Math.Clamp(to, 0, length), length);
            return;
        }

        // Nobody is that fast: a speed of 1 / 0 would be turns without end.
        if (!(MathF.Abs(to - from) < MostTurns * length)) return;
        var way = MathF.Sign(to - from);
        for (var turn = MathF.Floor(from / length); way * (turn - MathF.Floor(to / length)) <= 0; turn += way)
            Call(events, target, Math.Clamp(from - turn * length, 0, length), Math.Clamp(to - turn * length, 0, length), length);
    }

    /// <summary>
    /// The turns that whoever counts them may leave out, once there are many: beside a large number the time of a frame would be lost, and
    /// figures would stand still after some days.
    /// </summary>
    internal static float TurnsToLeaveOut(float turns) => MathF.Abs(turns) > MostTurns ? MathF.Floor(turns) : 0;

    /// <summary>The moment to look at: loops go round, others stay at their ends.</summary>
    internal float Inside(float time) => IsLoop && Length > 0 ? Maths.Repeat(time, Length) : Math.Clamp(time, 0, Length);

    /// <summary>Each moment belongs to the stretch that begins with it; the last one to the stretch that arrives there.</summary>
    private static void Call(List<ClipEvent> events, SceneObject target, float from, float to, float length)
    {
        if (from == to) return;
        var (low, high) = from < to ? (from, to) : (to, from);
        for (var i = 0; i < events.Count && !target.IsDestroyed; i++)
        {
            var item = events[from < to ? i : events.Count - 1 - i];
            if (item.Time >= low && (item.Time < high || (high == length && item.Time >= length))) item.Call(target);
        }
    }
}

/// <summary>One value of one object over time.</summary>
[Stored]
public sealed class ClipTrack
{
    /// <summary>"" is the animated object itself, "A/B" leads down from it, and a single name is found at any depth.</summary>
    public string Path = "";

    /// <summary>"Position", "Turn", "Scale", "Active", or "Component.Field" for any stored value of a component.</summary>
    public string Field = "";

    /// <summary>One for each number of the value. Numbers without a curve stay as they were at rest.</summary>
    public Curve?[] Curves = [];

    /// <summary>For pictures and other things that cannot be counted: the first curve says which of these.</summary>
    public List<EngineObject?> Things = [];

    /// <summary>How much of the value at rest is added: 1 moves it from there, 0 or no curve replaces it.</summary>
    public Curve? Rest;

    /// <summary>The curves multiply the value at rest.</summary>
    public bool IsFactor;

    /// <summary>For the loader.</summary>
    public ClipTrack() { }

    /// <param name="path">Where, see <see cref="Path"/>.</param>
    /// <param name="field">What, see <see cref="Field"/>. Turns are in degrees.</param>
    public ClipTrack(string path, string field, params Curve?[] curves) => (Path, Field, Curves) = (path, field, curves);

    internal Vector4 At(float time, Vector4 rest)
    {
        var value = rest;
        var kept = Rest?.At(time) ?? 0;
        for (var i = 0; i < Curves.Length; i++)
            if (Curves[i] is { } curve) value[i] = IsFactor ? rest[i] * curve.At(time) : rest[i] * kept + curve.At(time);
        return value;
    }
}

/// <summary>
/// A method that is called on the components of the animated object. It takes nothing, a number, a text, an engine object, or this record.
/// </summary>
[Stored]
public sealed class ClipEvent
{
    public float Time;
    public string Method = "";
    public float Number;
    public string Text = "";
    public EngineObject? Thing;

    internal void Call(SceneObject target)
    {
        foreach (var part in target.Components)
        {
            var shape = TypeShape.Of(part.GetType());
            if (shape.MethodForContent(Method) is not { } method) continue;
            var type = method.GetParameters() is [var parameter] ? parameter.ParameterType : null;
            try
            {
                shape.Call(part, Method, type == typeof(ClipEvent) ? this : type == typeof(string) ? Text
                    : type is not null && type.IsAssignableTo(typeof(EngineObject)) ? Thing : Number);
            }
            catch (Exception error)
            {
                Log.Exception(error, part);
            }
        }
    }
}
