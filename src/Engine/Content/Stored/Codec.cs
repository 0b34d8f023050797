/*
 * Turns values into bytes and back, with one codec for each declared type. Codec.Of picks the
 * codec and keeps it; arrays, lists and maps work through the codecs of their items, and
 * RecordCodec hands a value to its RecordLayout, which asks Codec.Of again for the fields. Only
 * records have their type written before them, so Read has to take exactly the bytes that Write
 * put down, in the same order. The state of a run lies in the StoreWriter or StoreReader, so
 * codecs can be shared.
 */
using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>How values of one type become bytes and back.</summary>
internal abstract class Codec
{
    private static readonly ConcurrentDictionary<Type, Codec> Known = new();

    private static readonly Dictionary<Type, string> Numbers = new()
    {
        [typeof(bool)] = "bool", [typeof(char)] = "char", [typeof(sbyte)] = "i8", [typeof(byte)] = "u8", [typeof(short)] = "i16",
        [typeof(ushort)] = "u16",
        [typeof(int)] = "i32", [typeof(uint)] = "u32", [typeof(long)] = "i64", [typeof(ulong)] = "u64", [typeof(float)] = "f32",
        [typeof(double)] = "f64",
    };

    /// <summary>Describes the bytes: equal texts mean equal layouts. <see cref="StoredKind"/> reads it.</summary>
    public abstract string Kind { get; }

    public abstract void WriteObject(StoreWriter to, object? value);

    public abstract object? ReadObject(StoreReader from);

    /// <summary>
    /// The order of the tests counts: an EngineObject has to be caught before the fall to
    /// RecordCodec, or its contents would be stored in place of a link. A class derived from List
    /// is not caught as a list and becomes a record. Two threads may both build a codec for a new
    /// type, but both get the one that was kept.
    /// </summary>
    public static Codec Of(Type type) => Known.GetOrAdd(type, static type =>
    {
        if (type == typeof(string)) return new TextCodec();
        if (typeof(EngineObject).IsAssignableFrom(type)) return Make(typeof(LinkCodec<>), type);
        if (type.IsArray) return Make(typeof(ArrayCodec<>), type.GetElementType()!);
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
            return Make(typeof(ListCodec<>), type.GetGenericArguments());
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Dictionary<,>))
            return Make(typeof(MapCodec<,>), type.GetGenericArguments());
        return IsRaw(type) ? Make(typeof(RawCodec<>), type) : Make(typeof(RecordCodec<>), type);
    });

    /// <summary>
    /// Whether its bytes in memory are all there is to it. Marked structs are written field by field, so that they may change.
    /// </summary>
    private static bool IsRaw(Type type) => type.IsValueType && !TypeShape.IsRecord(type)
        && !(bool)typeof(RuntimeHelpers).GetMethod(nameof(RuntimeHelpers.IsReferenceOrContainsReferences))!.MakeGenericMethod(type)
            .Invoke(null, null)!;

    private static Codec Make(Type codec, params Type[] arguments) => (Codec)Activator.CreateInstance(codec.MakeGenericType(arguments))!;

    /// <summary>
    /// "i32" for a number, "i32=Engine.Blending" for an enum, "12=System.Numerics.Vector3(X,Y,Z)" for other plain values.
    /// </summary>
    protected static string RawKind(Type type, int size)
    {
        if (Numbers.TryGetValue(type, out var name)) return name;
        // An enum carries its width and its name: when its base goes from int to byte, "i32="
        // becomes "u8=" and the layouts no longer count as equal.
        if (type.IsEnum) return $"{Numbers[Enum.GetUnderlyingType(type)]}={TypeNames.Of(type)}";
        var fields = type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).Select(RecordLayout.PlainName);
        return $"{size}={TypeNames.Of(type)}({string.Join(',', fields)})";
    }
}

internal abstract class Codec<T> : Codec
{
    public abstract void Write(StoreWriter to, T value);

    public abstract T Read(StoreReader from);

    /// <summary>
    /// The boxed way in, for RecordLayout, which knows its fields only by reflection. A null passes
    /// the cast where T is a class.
    /// </summary>
    public sealed override void WriteObject(StoreWriter to, object? value) => Write(to, (T)value!);

    public sealed override object? ReadObject(StoreReader from) => Read(from);
}

internal sealed class RawCodec<T> : Codec<T>
{
    public override string Kind { get; } = RawKind(typeof(T), Unsafe.SizeOf<T>());

    public override void Write(StoreWriter to, T value)
    {
        to.Raw(value);
        // Cleans the copy at the end of the writer's data, not the value. RecordLayout.Write
        // compares these bytes with those of a new object, so chance bytes would also make equal
        // fields look changed.
        Gaps<T>.Clear(to.Data[^Unsafe.SizeOf<T>()..]);
    }

    public override T Read(StoreReader from) => from.Raw<T>();
}

/// <summary>
/// Bytes of a plain value that belong to none of its fields. By chance there may be anything in them: the same scene would be another file each
/// time that it is made, and players would fetch it anew.
/// </summary>
internal static class Gaps<T>
{
    private static readonly int[] Places = Find();

    /// <param name="values">The bytes of any number of them.</param>
    public static void Clear(Span<byte> values)
    {
        if (Places.Length == 0) return;
        for (; values.Length > 0; values = values[Unsafe.SizeOf<T>()..])
            foreach (var place in Places) values[place] = 0;
    }

    /// <summary>
    /// Marks the bytes that a number or enum somewhere inside covers, and returns the rest. A byte
    /// followed by an int takes 8 bytes: 0 and 4 to 7 are used, which leaves 1, 2 and 3.
    /// </summary>
    private static int[] Find()
    {
        var isUsed = new bool[Unsafe.SizeOf<T>()];
        Use(typeof(T), 0);
        return [.. Enumerable.Range(0, isUsed.Length).Where(place => !isUsed[place])];

        void Use(Type type, int start)
        {
            // Numbers and enums end the descent: int has a field of type int itself and would be
            // followed for ever.
            var fields = type.IsPrimitive || type.IsEnum ? [] : type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic);
            // An array inside of a value has a field for its first item only.
            var isArray = fields.Length == 1 && SizeOf(fields[0].FieldType) < SizeOf(type);
            // A buffer of 4 ints shows one field of 4 bytes in a type of 16. All 16 have to count
            // as used, or the later items would be cleared as gaps.
            if (fields.Length == 0 || isArray) isUsed.AsSpan(start, SizeOf(type)).Fill(true);
            foreach (var field in fields) Use(field.FieldType, start + PlaceOf(field));
        }
    }

    /// <summary>
    /// Marshal.SizeOf would not do: it gives the size for native code, which is 4 for a bool that
    /// takes 1 byte here.
    /// </summary>
    private static int SizeOf(Type type) => (int)typeof(Unsafe).GetMethod(nameof(Unsafe.SizeOf))!.MakeGenericMethod(type).Invoke(null, null)!;

    /// <summary>
    /// Builds a small method that takes the address of the field in a local value and subtracts the
    /// address of that value. This gives the place in managed memory, which is what gets copied;
    /// Marshal.OffsetOf tells that of the native layout.
    /// </summary>
    private static int PlaceOf(FieldInfo field)
    {
        var method = new DynamicMethod(field.Name, typeof(int), [], typeof(Codec).Module, true);
        var il = method.GetILGenerator();
        var whole = il.DeclareLocal(field.DeclaringType!);
        il.Emit(OpCodes.Ldloca, whole);
        il.Emit(OpCodes.Ldflda, field);
        il.Emit(OpCodes.Ldloca, whole);
        il.Emit(OpCodes.Sub);
        il.Emit(OpCodes.Conv_I4);
        il.Emit(OpCodes.Ret);
        return method.CreateDelegate<Func<int>>()();
    }
}

internal sealed class TextCodec : Codec<string?>
{
    public override string Kind => "text";

    public override void Write(StoreWriter to, string? value) => to.Text(value);

    public override string? Read(StoreReader from) => from.Text();
}

/// <summary>
/// Only a number for the object is stored, not its contents, so objects may link to each other in
/// circles.
/// </summary>
internal sealed class LinkCodec<T> : Codec<T?> where T : EngineObject
{
    public override string Kind => "link";

    public override void Write(StoreWriter to, T? value) => to.Link(value);

    /// <summary>
    /// An object that fits T is taken as it is; a SceneObject is searched only where a component is
    /// wanted. Null also comes from a link whose target is not there: the field is then null, and
    /// reading goes on.
    /// </summary>
    public override T? Read(StoreReader from) => from.Link() switch
    {
        null => null,
        T found => found,
        SceneObject template when typeof(Component).IsAssignableFrom(typeof(T)) => (T?)(object?)template.Get(typeof(T)),
        var other => throw new DamagedException($"a {other.GetType().Name} in place of a {typeof(T).Name}"),
    };
}

/// <summary>What arrays and lists share. Plain values go as one block.</summary>
internal static class Items<T>
{
    /// <summary>
    /// Has to stay the first field: static fields are set in the order of the text, and the next
    /// two use it.
    /// </summary>
    public static readonly Codec<T> Codec = (Codec<T>)Engine.Codec.Of(typeof(T));
    public static readonly bool IsRaw = Codec is RawCodec<T>;
    /// <summary>
    /// Ints give "[i32]", records "[@]". Arrays and lists share both text and bytes, so a field may
    /// change from one to the other.
    /// </summary>
    public static readonly string Kind = $"[{(Codec is RecordCodec<T> ? "@" : Codec.Kind)}]";

    public static void Write(StoreWriter to, ReadOnlySpan<T> items)
    {
        // One more than the count, as 0 stands for null: an empty list is 1, three ints are 4 and
        // then 12 bytes.
        to.Number(items.Length + 1);
        if (IsRaw)
        {
            to.Bytes(AsBytes(items));
            Gaps<T>.Clear(to.Data[^AsBytes(items).Length..]);
        }
        else
            foreach (var item in items) Codec.Write(to, item);
    }

    public static void Read(StoreReader from, Span<T> items)
    {
        if (IsRaw) from.Bytes(checked(items.Length * Unsafe.SizeOf<T>())).CopyTo(AsBytes(items));
        else
            for (var i = 0; i < items.Length; i++) items[i] = Codec.Read(from);
    }

    /// <summary>-1 for none.</summary>
    public static int ReadCount(StoreReader from)
    {
        // Refuses a false count before memory is set aside for it. Raw items need their full size,
        // others at least the one byte of their leading number: 10 ints with 39 bytes left are
        // refused. The product is a long so that it cannot overflow, and a stored 0 passes as -1.
        var count = from.Number() - 1;
        return (long)count * (IsRaw ? Unsafe.SizeOf<T>() : 1) <= from.Left ? count
            : throw new DamagedException($"{count} entries where {from.Left} bytes are left");
    }

    /// <summary>
    /// A view of the same memory and not a copy: Read fills the items through it. Only for types
    /// without references.
    /// </summary>
    private static Span<byte> AsBytes(ReadOnlySpan<T> items) =>
        MemoryMarshal.CreateSpan(ref Unsafe.As<T, byte>(ref MemoryMarshal.GetReference(items)), checked(items.Length * Unsafe.SizeOf<T>()));
}

internal sealed class ArrayCodec<T> : Codec<T[]?>
{
    public override string Kind => Items<T>.Kind;

    public override void Write(StoreWriter to, T[]? value)
    {
        if (value is null) to.Number(0);
        else Items<T>.Write(to, value);
    }

    public override T[]? Read(StoreReader from)
    {
        var count = Items<T>.ReadCount(from);
        if (count < 0) return null;
        // Raw items can do without zeroed memory, as the block that is read covers every byte.
        var items = count == 0 ? [] : Items<T>.IsRaw ? GC.AllocateUninitializedArray<T>(count) : new T[count];
        Items<T>.Read(from, items);
        return items;
    }
}

internal sealed class ListCodec<T> : Codec<List<T>?>
{
    public override string Kind => Items<T>.Kind;

    public override void Write(StoreWriter to, List<T>? value)
    {
        // The span shows the array that the list has now, so an item's OnBeforeStore must not add
        // to the list while it is written.
        if (value is null) to.Number(0);
        else Items<T>.Write(to, CollectionsMarshal.AsSpan(value));
    }

    public override List<T>? Read(StoreReader from)
    {
        var count = Items<T>.ReadCount(from);
        if (count < 0) return null;
        var items = new List<T>(count);
        // Capacity alone would give an empty span; with the count set, Read can fill the items in
        // place.
        CollectionsMarshal.SetCount(items, count);
        Items<T>.Read(from, CollectionsMarshal.AsSpan(items));
        return items;
    }
}

/// <summary>Keeps the order in which the map gives its entries.</summary>
internal sealed class MapCodec<TKey, TValue> : Codec<Dictionary<TKey, TValue>?> where TKey : notnull
{
    private static readonly Codec<TKey> Keys = (Codec<TKey>)Of(typeof(TKey));
    private static readonly Codec<TValue> Values = (Codec<TValue>)Of(typeof(TValue));

    public override string Kind =>
        $"{{{(Keys is RecordCodec<TKey> ? "@" : Keys.Kind)}:{(Values is RecordCodec<TValue> ? "@" : Values.Kind)}}}";

    /// <summary>
    /// Keys and values alternate, even plain ones. The comparer is not stored: a map that was read
    /// has the default one.
    /// </summary>
    public override void Write(StoreWriter to, Dictionary<TKey, TValue>? value)
    {
        to.Number(value is null ? 0 : value.Count + 1);
        if (value is null) return;
        foreach (var (key, item) in value)
        {
            Keys.Write(to, key);
            Values.Write(to, item);
        }
    }

    public override Dictionary<TKey, TValue>? Read(StoreReader from)
    {
        var count = Items<TKey>.ReadCount(from);
        if (count < 0) return null;
        var map = new Dictionary<TKey, TValue>(count);
        for (var i = 0; i < count; i++)
        {
            var key = Keys.Read(from);
            if (key is null || !map.TryAdd(key, Values.Read(from))) throw new DamagedException("a key that is missing or there twice");
        }

        return map;
    }
}

/// <summary>A value with fields of its own, of the declared type or one derived from it.</summary>
internal sealed class RecordCodec<T> : Codec<T?>
{
    /// <summary>
    /// Leaves out the fields, which the Schema of each type lists. A record that holds its own type
    /// could not be spelled out to an end.
    /// </summary>
    public override string Kind => "@";

    public override void Write(StoreWriter to, T? value)
    {
        if (value is null)
        {
            to.Number(0);
            return;
        }

        to.Type(value.GetType());
        to.Enter(value);
        var layout = RecordLayout.Of(value.GetType());
        if (layout.Shape.HasHooks) ((IStoredHooks)value).OnBeforeStore();
        layout.Write(to, value);
        to.Leave();
    }

    public override T? Read(StoreReader from)
    {
        if (from.Type() is not { } stored) return default;
        if (!typeof(T).IsAssignableFrom(stored.Type) || !stored.CanBeMade)
            throw new DamagedException($"a {stored.Name} in place of a {typeof(T).Name}");
        from.Enter();
        var layout = stored.Layout!;
        // A new object has the defaults, and Read sets just the fields that differ. A struct is a
        // box here, filled in place and unboxed at the return.
        var value = layout.Shape.Create();
        layout.Read(from, value);
        if (layout.Shape.HasHooks) ((IStoredHooks)value).OnAfterLoad();
        from.Leave();
        return (T)value;
    }
}
