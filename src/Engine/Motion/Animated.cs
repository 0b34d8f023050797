/*
 * Turns the field name of a track into a pair of delegates that read and write that value. Find
 * takes a bare name as one of four Transform values, and "Class.Member" as a member of a component
 * on the same object. For the latter, Of looks in Known and lets Make compile the access once. An
 * Animated holds no target, so one serves all components of a class, and the caller passes the
 * target that Find returned along with it. Kind tells which pair to use: ReadThing and WriteThing
 * for Thing, Read and Write for the rest.
 */
using System.Collections.Concurrent;
using System.Linq.Expressions;
using System.Reflection;

namespace Engine;

/// <summary>
/// A value that clips can move, as up to four numbers. Found once for each class and name; reading and writing then allocate nothing.
/// </summary>
internal sealed class Animated
{
    public enum Kinds
    {
        Numbers,

        /// <summary>Blended as a turn, the short way.</summary>
        Turn,

        /// <summary>Cannot be half one and half the other.</summary>
        Choice,
        /// <summary>
        /// A reference to an EngineObject, which does not fit into numbers.
        /// </summary>
        Thing,
    }

    /// <summary>
    /// Keeps null as well, so a name that leads nowhere is searched only once for each class.
    /// </summary>
    private static readonly ConcurrentDictionary<(Type, string), Animated?> Known = new();

    private static readonly Animated Position = new(Kinds.Numbers, target => new(((Transform)target).LocalPosition, 0),
        (target, value) => ((Transform)target).LocalPosition = value.AsVector3());

    /// <summary>
    /// The two sides differ in form: Read gives the angles of LocalEuler with 0 as the fourth
    /// number, while Write takes the four parts of a quaternion.
    /// </summary>
    private static readonly Animated Turn = new(Kinds.Turn, target => new(((Transform)target).LocalEuler, 0),
        (target, value) => ((Transform)target).LocalRotation = value.AsQuaternion());

    private static readonly Animated Scale = new(Kinds.Numbers, target => new(((Transform)target).LocalScale, 0),
        (target, value) => ((Transform)target).LocalScale = value.AsVector3());

    private static readonly Animated Active = new(Kinds.Choice, target => new(((Transform)target).Object.IsSelfActive ? 1 : 0),
        (target, value) => ((Transform)target).Object.SetActive(value.X >= 0.5f));

    private Animated(Kinds kind, Func<object, Vector4> read, Action<object, Vector4> write) => (Kind, Read, Write) = (kind, read, write);

    private Animated(Func<object, object?> readThing, Action<object, object?> writeThing)
    {
        Kind = Kinds.Thing;
        Read = static _ => default;
        Write = static (_, _) => { };
        ReadThing = readThing;
        WriteThing = writeThing;
    }

    public Kinds Kind { get; }
    /// <summary>
    /// The delegates cast their target, so an object of another class throws.
    /// </summary>
    public Func<object, Vector4> Read { get; }
    public Action<object, Vector4> Write { get; }
    /// <summary>
    /// Null unless Kind is Thing.
    /// </summary>
    public Func<object, object?>? ReadThing { get; }
    public Action<object, object?>? WriteThing { get; }

    /// <summary>What a track means on an object; nothing when the object has no such value.</summary>
    public static (Component Target, Animated Value)? Find(Transform place, string field)
    {
        // Splits at the first dot: "Lamp.Color" asks a component called Lamp for its Color. Case
        // counts in the class name but not in the member name.
        var dot = field.IndexOf('.');
        if (dot < 0)
            return field switch
            {
                "Position" => (place, Position),
                "Turn" => (place, Turn),
                "Scale" => (place, Scale),
                "Active" => (place, Active),
                _ => null,
            };

        // The first component with both the right name and a usable member wins; one that lacks
        // the member does not end the search.
        foreach (var part in place.Object.Components)
            if (IsCalled(part.GetType(), field.AsSpan(0, dot)) && Of(part.GetType(), field[(dot + 1)..]) is { } value) return (part, value);
        return null;
    }

    private static bool IsCalled(Type type, ReadOnlySpan<char> name)
    {
        // Base classes count too, so a track that names a base class also finds the classes
        // derived from it. Component itself is left out, or its name would fit them all.
        for (var level = type; level is not null && level != typeof(Component); level = level.BaseType)
            if (name.SequenceEqual(level.Name)) return true;
        return false;
    }

    private static Animated? Of(Type type, string name) => Known.GetOrAdd((type, name), static key => Make(key.Item1, key.Item2));

    private static Animated? Make(Type type, string name)
    {
        // A setter knows what else must follow, so it goes before the bare field.
        MemberInfo? member = type.GetProperties().FirstOrDefault(property =>
            property.Name.Equals(name, StringComparison.OrdinalIgnoreCase) && property.GetSetMethod() is not null
                && property.GetGetMethod() is not null);
        member ??= TypeShape.Of(type).Fields.FirstOrDefault(field => field.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
        if (member is null) return null;

        var target = Expression.Parameter(typeof(object));
        // The member may be inherited, so the cast goes to the class that declares it.
        var place = Expression.MakeMemberAccess(Expression.Convert(target, member.DeclaringType!), member);
        if (typeof(EngineObject).IsAssignableFrom(place.Type))
        {
            var thing = Expression.Parameter(typeof(object));
            // TypeAs turns a thing of the wrong class into null, so writing it clears the member
            // instead of throwing.
            return new(Expression.Lambda<Func<object, object?>>(place, target).Compile(),
                Expression.Lambda<Action<object, object?>>(Expression.Assign(place, Expression.TypeAs(thing, place.Type)), target, thing)
                    .Compile());
        }

        var value = Expression.Parameter(typeof(Vector4));
        var (kind, read, write) = Numbers(place, value);
        // A type that Numbers cannot handle ends as null, the same as a missing member.
        return read is null ? null : new(kind, Expression.Lambda<Func<object, Vector4>>(read, target).Compile(),
            Expression.Lambda<Action<object, Vector4>>(Expression.Assign(place, write!), target, value).Compile());
    }

    /// <summary>
    /// Builds the two conversions between a member's type and Vector4 as expressions; Make
    /// completes them into delegates. A new type needs a branch here.
    /// </summary>
    private static (Kinds Kind, Expression? Read, Expression? Write) Numbers(Expression place, Expression value)
    {
        // Call is given no instance, so the methods passed in must be static ones; a lambda would
        // not do.
        Expression Pack<T>(Func<T, Vector4> pack) => Expression.Call(pack.Method, place);
        Expression Unpack<T>(Func<Vector4, T> unpack) => Expression.Call(unpack.Method, value);

        if (place.Type == typeof(float)) return (Kinds.Numbers, Pack<float>(FromNumber), Unpack(ToNumber));
        if (place.Type == typeof(Vector2)) return (Kinds.Numbers, Pack<Vector2>(FromVector2), Unpack(ToVector2));
        if (place.Type == typeof(Vector3)) return (Kinds.Numbers, Pack<Vector3>(FromVector3), Unpack(ToVector3));
        if (place.Type == typeof(Vector4)) return (Kinds.Numbers, place, value);
        if (place.Type == typeof(Color))
            return (Kinds.Numbers, Expression.Convert(place, typeof(Vector4)), Expression.Convert(value, typeof(Color)));
        if (place.Type == typeof(bool)) return (Kinds.Choice, Pack<bool>(FromBool), Unpack(ToBool));
        // Enums pass through int both ways, as they have no direct conversion to Vector4.
        if (place.Type == typeof(int) || place.Type.IsEnum)
            return (Kinds.Choice, Expression.Call(((Func<int, Vector4>)FromWhole).Method, Expression.Convert(place, typeof(int))),
                Expression.Convert(Unpack(ToWhole), place.Type));
        // The null Read tells Make that the type is not supported; the kind is then ignored.
        return (Kinds.Numbers, null, null);
    }

    private static Vector4 FromNumber(float value) => new(value, 0, 0, 0);
    private static Vector4 FromVector2(Vector2 value) => new(value, 0, 0);
    private static Vector4 FromVector3(Vector3 value) => new(value, 0);
    private static Vector4 FromBool(bool value) => new(value ? 1 : 0, 0, 0, 0);
    private static Vector4 FromWhole(int value) => new(value, 0, 0, 0);
    private static float ToNumber(Vector4 value) => value.X;
    private static Vector2 ToVector2(Vector4 value) => new(value.X, value.Y);
    private static Vector3 ToVector3(Vector4 value) => value.AsVector3();
    private static bool ToBool(Vector4 value) => value.X >= 0.5f;
    /// <summary>
    /// Rounds because a plain cast would cut 2.9999 down to 2.
    /// </summary>
    private static int ToWhole(Vector4 value) => (int)MathF.Round(value.X);
}
