/*
 * Offers one small example of many shapes that code called from scripts can have: overloads,
 * default values, ref and out parameters, params spans, generics, delegates, events and nullable
 * members. Most bodies in Probe return a fixed word or echo their arguments, so a caller can tell
 * from the result which overload ran and what reached it. IPet and Changer are shapes for a script
 * to fill in, and NotForScripts marks a type and a field that are to stay out of its sight.
 */
using System.Collections;

namespace Tests.Scripts;

public delegate int Changer(ref int number, string text);

public interface IPet
{
    string Name { get; }
    void Feed(int amount);
    int Ask(string question);
}

public enum Mood
{
    Calm,
    /// <summary>
    /// The gap means that a member's number differs from its position: Calm is 0, Wild is 7.
    /// </summary>
    Wild = 7,
}

[NotForScripts]
public sealed class Hidden;

/// <summary>One of everything that scripts can meet in a class.</summary>
public class Probe
{
    public const int Answer = 42;

    public sealed class Inner
    {
        public int Depth = 3;
    }

    public static int Shared = 5;

    public int Number;
    public string? Text;
    public Vector3 Place;
    public Mood Mood;
    public byte Small;
    public Probe? Next;
    public List<int> List = [10, 20, 30];
    public Dictionary<string, int> Map = new() { ["a"] = 1 };
    public Dictionary<string, Func<int, int>> Sums = [];
    public string[] Words = ["x", "y"];
    public Func<int, int>? Callback;
    public Action<int>? Told;
    public object? Anything;
    /// <summary>
    /// The field itself carries no mark, but its value is a type that does, so here a script meets
    /// a hidden type by way of an open member.
    /// </summary>
    public Type Unnamed = typeof(Hidden);
    public EventList Heard = new();

    [NotForScripts]
    public string Secret = "secret";

    public Probe() { }

    public Probe(int number) => Number = number;

    public event Action<int>? Changed;

    public float Half { get; set; }
    public int Fixed { get; init; } = 1;
    public int? Maybe { get; set; }

    public static string Static(string text) => text + "!";

    public int Add(int a, int b) => a + b + Number;

    /// <summary>
    /// These overloads ignore their value and name their own parameter list. A number fits int as
    /// well as float, and null fits several of the reference types, so the answer shows how such a
    /// tie was settled.
    /// </summary>
    public string Pick(int value) => "int";
    public string Pick(float value) => "float";
    public string Pick(bool value) => "bool";
    public string Pick(string value) => "string";
    public string Pick(Vector3 value) => "vector";
    public string Pick(Probe? value) => "probe";
    public string Pick(Probe value, int number) => "probe and int";
    public string Pick(float? value, string text) => "maybe and string";
    public string Pick(Action value) => "function";
    public string Pick(IPet value) => "pet";
    public string Pick(Transform? value) => "transform";

    /// <summary>
    /// A null c prints as nothing, so Optional(1) gives "1bWild".
    /// </summary>
    public string Optional(int a, string b = "b", Mood mood = Mood.Wild, float? c = null) => $"{a}{b}{mood}{c}";

    public int Sum(params int[] numbers) => numbers.Sum();

    public string Types(params ReadOnlySpan<Type> types) => string.Join(',', types.ToArray().Select(type => type.Name));

    /// <summary>
    /// Split("abc", out first, ref count) with count 1 gives "a", 2 and true. An empty text throws
    /// at the slice, before count has grown.
    /// </summary>
    public bool Split(string text, out string first, ref int count)
    {
        first = text[..1];
        count++;
        return text.Length > 1;
    }

    public string Join(IEnumerable<Vector2> items) => string.Join(' ', items.Select(item => item.X));
    public string Blend(params ReadOnlySpan<(float Place, string Name)> parts) => string.Join(' ', parts.ToArray().Select(part => $"{part.Place}{part.Name}"));
    public string Form(IEnumerable<KeyValuePair<string, string>> fields) => string.Join('&', fields.Select(field => $"{field.Key}={field.Value}"));
    public int Press(Dictionary<string, Func<int>> buttons, string name) => buttons[name]();
    public int Last(IReadOnlyList<int> items) => items[^1];
    /// <summary>
    /// The 7 goes into the caller's own list, so the change is visible there and not just in the
    /// returned count.
    /// </summary>
    public int Grow(IList<int> items)
    {
        items.Add(7);
        return items.Count;
    }

    public string Which(IEnumerable<string> items) => "all";
    public string Which(Probe item) => "one";

    public byte[] Reverse(byte[] bytes) => [.. bytes.AsEnumerable().Reverse()];

    /// <summary>
    /// Feeding comes before asking, so a pet that keeps count can let the amount show in its
    /// answer.
    /// </summary>
    public int Use(IPet pet)
    {
        pet.Feed(2);
        return pet.Ask("age") + pet.Name.Length;
    }

    public void Walk(IEnumerator steps) => steps.MoveNext();

    /// <summary>
    /// Throws a NullReferenceException while Callback is unset, whereas Raise does nothing without
    /// listeners.
    /// </summary>
    public int Ask(int value) => Callback!(value);

    public void Raise(int value) => Changed?.Invoke(value);

    public int Fail() => throw new InvalidOperationException("failed on purpose");

    public virtual int Call(Func<int> function) => function();

    public string KindOf<T>(string name) => $"{name} {typeof(T).Name}";

    public string AssetOf<T>() where T : EngineObject => typeof(T).Name;

    /// <summary>
    /// A call without arguments fits this overload and the next one, which differ in the constraint
    /// on T and in a default value.
    /// </summary>
    public string Keep<T>() => $"new {typeof(T).Name}";
    public string Keep<T>(int times = 1) where T : IPet => "pet";
    public string Keep(Type type, Probe? kept) => $"{type.Name} {kept?.Number}";
}

public static class ProbeExtensions
{
    public static int Double(this Probe probe, int times = 2) => probe.Number * times;
}
