/*
 * Reads arguments from the Lua stack as C# values and pushes C# values as Lua ones. Stubs call the
 * typed readers and pushers directly, while ReadAny and PushAny go by the value they meet. A
 * userdata begins with a Handle: a negative Number means an object kept in lua.Objects, otherwise
 * the bytes of a struct follow. Collections are read item by item through Reader and ReadPart,
 * with each item pushed, read and popped again. Readers throw on a value that does not suit, and
 * Place supplies the name of the argument for the message.
 */
using System.Collections;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Engine.Lua.Binding;

/// <summary>
/// Carries values between the two worlds. Compiled stubs call these by their static types; they stay out of line so that a stub is
/// small and quickly compiled.
/// </summary>
internal static unsafe class Values
{
    /// <summary>
    /// Stands in messages for a value counted from the top of the stack, which has no name of its
    /// own. ReadPart looks for this very text and replaces it, so messages must be built with it.
    /// </summary>
    private const string Result = "a result";

    /// <summary>
    /// The runtime compiles this separately for each struct type and drops the type tests that do
    /// not apply, so the long chain costs nothing when called.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static T ReadValue<T>(LuaRuntime lua, nint stack, int index) where T : struct
    {
        // Follows Lua's idea of truth: nil and false are false, and all else is true, even 0. It
        // does not throw.
        if (typeof(T) == typeof(bool)) return As<bool, T>(LuaApi.ToBoolean(stack, index) != 0);
        if (typeof(T) == typeof(float)) return As<float, T>((float)ReadNumber(lua, stack, index));
        if (typeof(T) == typeof(double)) return As<double, T>(ReadNumber(lua, stack, index));
        // Both ways of writing 32 bits are taken: 4294967295 becomes -1 here, and -1 becomes
        // 4294967295 for uint below. The smaller types do the same in their own ranges.
        if (typeof(T) == typeof(int)) return As<int, T>((int)ReadInteger(lua, stack, index, int.MinValue, uint.MaxValue));
        if (typeof(T) == typeof(uint)) return As<uint, T>((uint)ReadInteger(lua, stack, index, int.MinValue, uint.MaxValue));
        if (typeof(T) == typeof(long)) return As<long, T>(ReadInteger(lua, stack, index));
        // Values above long.MaxValue arrive as negative integers with the same bits, so the cast
        // restores them and no bounds are needed.
        if (typeof(T) == typeof(ulong)) return As<ulong, T>((ulong)ReadInteger(lua, stack, index));
        if (typeof(T) == typeof(short)) return As<short, T>((short)ReadInteger(lua, stack, index, short.MinValue, ushort.MaxValue));
        if (typeof(T) == typeof(ushort)) return As<ushort, T>((ushort)ReadInteger(lua, stack, index, short.MinValue, ushort.MaxValue));
        if (typeof(T) == typeof(byte)) return As<byte, T>((byte)ReadInteger(lua, stack, index, sbyte.MinValue, byte.MaxValue));
        if (typeof(T) == typeof(sbyte)) return As<sbyte, T>((sbyte)ReadInteger(lua, stack, index, sbyte.MinValue, byte.MaxValue));
        // Takes text of exactly one UTF-16 unit. ReadString turns numbers into text, so 7 is read
        // as '7'.
        if (typeof(T) == typeof(char))
            return As<char, T>(ReadString(lua, stack, index) is [var letter] ? letter : throw Mismatch<T>(lua, stack, index));
        if (typeof(T).IsEnum)
        {
            int isInteger;
            var number = LuaApi.ToInteger(stack, index, &isInteger);
            // Takes as many of the low bytes as the enum has, so it works for any underlying type.
            // Whether the enum names that number is not asked.
            return isInteger != 0 ? Unsafe.As<long, T>(ref number) : throw Mismatch<T>(lua, stack, index);
        }

        return StructAt<T>(lua, stack, index);
    }

    /// <summary>
    /// Structs that hold references go to lua.Objects, since the garbage collector does not look
    /// into memory owned by Lua. Other structs are copied into a userdata.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static void PushValue<T>(LuaRuntime lua, nint stack, T value) where T : struct
    {
        if (typeof(T) == typeof(bool)) LuaApi.PushBoolean(stack, As<T, bool>(value) ? 1 : 0);
        else if (typeof(T) == typeof(float)) LuaApi.PushNumber(stack, As<T, float>(value));
        else if (typeof(T) == typeof(double)) LuaApi.PushNumber(stack, As<T, double>(value));
        else if (typeof(T) == typeof(char)) PushString(lua, stack, As<T, char>(value).ToString());
        else if (typeof(T).IsPrimitive || typeof(T).IsEnum) LuaApi.PushInteger(stack, Widen(value));
        // Part of a buffer that is used again: scripts get a string of their own.
        else if (typeof(T) == typeof(ArraySegment<byte>)) LuaApi.PushBytes(stack, As<T, ArraySegment<byte>>(value));
        else if (RuntimeHelpers.IsReferenceOrContainsReferences<T>()) lua.Objects.Push(stack, value);
        else
        {
            var metatable = lua.Objects.Metatable(StructNumber<T>.Value);
            // The memory holds the Handle and, directly behind it, the struct; StructAt and
            // ReadBox rely on this layout.
            var handle = (Handle*)LuaApi.NewUserdata(stack, (nuint)(sizeof(Handle) + Unsafe.SizeOf<T>()), 0);
            handle->Number = StructNumber<T>.Value;
            // The place behind the Handle need not be aligned as T would like, hence the unaligned
            // write.
            Unsafe.WriteUnaligned(handle + 1, value);
            // Puts the metatable on top of the userdata; SetMetatable takes it off again, and the
            // userdata remains as the result.
            LuaApi.RawGet(stack, LuaApi.Registry, metatable);
            _ = LuaApi.SetMetatable(stack, -2);
        }
    }

    /// <summary>
    /// For callers that know the type only at run time. The value must be a boxed T, or the cast
    /// throws.
    /// </summary>
    public static void PushBox<T>(LuaRuntime lua, nint stack, object value) where T : struct => PushValue(lua, stack, (T)value);

    /// <summary>
    /// Makes a box with a copy, so changes to it do not reach the value that Lua holds.
    /// </summary>
    public static object ReadBox<T>(nint address) where T : struct => Unsafe.ReadUnaligned<T>((void*)address);

    /// <summary>
    /// A missing argument counts as nil here.
    /// </summary>
    public static T? ReadNullable<T>(LuaRuntime lua, nint stack, int index) where T : struct =>
        LuaApi.TypeOf(stack, index) <= LuaType.Nil ? null : ReadValue<T>(lua, stack, index);

    public static void PushNullable<T>(LuaRuntime lua, nint stack, T? value) where T : struct
    {
        if (value is { } present) PushValue(lua, stack, present);
        else LuaApi.PushNil(stack);
    }

    /// <summary>The struct in place, so that a script can change its fields.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static ref T StructAt<T>(LuaRuntime lua, nint stack, int index) where T : struct
    {
        var handle = (Handle*)LuaApi.ToUserdata(stack, index);
        if (handle != null)
        {
            // A reference into Lua's own memory, good only for as long as the userdata is in use
            // by Lua.
            if (handle->Number == StructNumber<T>.Value) return ref Unsafe.AsRef<T>(handle + 1);
            // A struct with references lies boxed in lua.Objects; unboxing by reference changes
            // that box and not a copy.
            if (handle->Number < 0 && lua.Objects.Raw(handle->Slot) is T) return ref Unsafe.Unbox<T>(lua.Objects.Raw(handle->Slot)!);
        }

        throw Mismatch<T>(lua, stack, index);
    }

    /// <summary>The object behind a handle, whatever it is; stubs test its class themselves.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static object? ReadHandle(LuaRuntime lua, nint stack, int index)
    {
        // Gives null for what is no userdata and for structs stored in place, so a stub falls back
        // to its slower reader.
        var handle = (Handle*)LuaApi.ToUserdata(stack, index);
        return handle != null && handle->Number < 0 ? lua.Objects.Raw(handle->Slot) : null;
    }

    /// <summary>For whatever a stub did not recognise at first sight.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static T? ReadObject<T>(LuaRuntime lua, nint stack, int index) where T : class => ReadAny(lua, stack, index) switch
    {
        // The order counts: a table goes in as it is where T can hold a LuaTable, and is wrapped
        // in a class from TableClasses or the like only for other interfaces.
        null => null,
        T fitting => fitting,
        LuaTable table when typeof(T).IsInterface => table.As<T>(),
        _ => throw Mismatch<T>(lua, stack, index),
    };

    /// <summary>A script that wants nobody to hear of something any more sets its list to nil. There is always one, for those who come later.</summary>
    public static T ReadListeners<T>(LuaRuntime lua, nint stack, int index) where T : class, new() => ReadObject<T>(lua, stack, index) ?? new();

    /// <summary>The object that a method is called on.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static T ReadSelf<T>(LuaRuntime lua, nint stack, int index) where T : class =>
        ReadObject<T>(lua, stack, index) ?? throw Mismatch<T>(lua, stack, index);

    /// <summary>A callback that a script was given is a function to it, too: it may hand it on to whoever takes one of another type.</summary>
    public static T? ReadDelegate<T>(LuaRuntime lua, nint stack, int index) where T : Delegate =>
        LuaApi.TypeOf(stack, index) == LuaType.Function ? ((LuaFunction)lua.Refer(stack, index)).ToListener<T>()
        : ReadHandle(lua, stack, index) is Delegate and not T ? (T)ReadAnyDelegate(lua, stack, index, typeof(T))
        : ReadObject<T>(lua, stack, index);

    /// <summary>Of several in one each stays by itself, so that it can be taken off again.</summary>
    public static Delegate ReadAnyDelegate(LuaRuntime lua, nint stack, int index, Type type)
    {
        if (LuaApi.TypeOf(stack, index) == LuaType.Function) return ((LuaFunction)lua.Refer(stack, index)).ToListener(type);
        var all = ReadHandle(lua, stack, index) as Delegate ?? throw new ArgumentException(Mismatch(type, lua, stack, index));
        // A delegate of the right type is passed on unchanged. Otherwise each part is converted:
        // one that already calls a Lua function uses that function again, another is wrapped into
        // one first.
        return all.GetType() == type ? all
            : Delegate.Combine([.. all.GetInvocationList().Select(one => (one.Target as LuaFunction ?? lua.Helpers.Wrap(one)).ToListener(type))])!;
    }

    /// <summary>Whoever adds nothing to an event hears of it here: when it happens, nobody would know where that was.</summary>
    public static T ReadHandler<T>(LuaRuntime lua, nint stack, int index) where T : Delegate =>
        ReadDelegate<T>(lua, stack, index) ?? throw Mismatch<T>(lua, stack, index);

    /// <summary>
    /// Nil gives null, and a C# array comes back as the same object. A table is copied, with its
    /// item 1 going to position 0.
    /// </summary>
    public static T[]? ReadArray<T>(LuaRuntime lua, nint stack, int index)
    {
        if (LuaApi.TypeOf(stack, index) != LuaType.Table) return ReadObject<T[]>(lua, stack, index);
        var items = new T[LuaApi.Length(stack, index)];
        // A table such as { x = 1 } has length 0 and would pass for an empty list, so its first
        // key is checked to report the mistake.
        if (items.Length == 0 && FirstName(lua, stack, index) is { } name)
            throw new ArgumentException($"A list is expected as {Place(stack, index)}, got a table with '{name}'");
        for (var i = 0; i < items.Length; i++)
        {
            LuaApi.RawGet(stack, index, i + 1);
            items[i] = ReadPart<T>(lua, stack, -1, index, i + 1)!;
            // Takes the item off again, so that a negative index still points to the table in the
            // next round.
            LuaApi.SetTop(stack, -2);
        }

        return items;
    }

    /// <summary>A table may tell by 'n' how many items it has.</summary>
    private static object? FirstName(LuaRuntime lua, nint stack, int table)
    {
        LuaApi.PushNil(stack);
        // The nil just pushed moves a table counted from the top down by one. For an empty table
        // Next takes that nil off and pushes nothing.
        if (LuaApi.Next(stack, table < 0 ? table - 1 : table) == 0) return null;
        var name = ReadAny(lua, stack, -2);
        // Removes both the key and its value.
        LuaApi.SetTop(stack, -3);
        // So { n = 0 } is read as an empty list, while { x = 1 } is reported with 'x'.
        return name is "n" ? null : name;
    }

    /// <summary>What lies in a table. If it is wrong, whoever gave the table learns which part of it that was.</summary>
    /// <param name="item">Its number in a list; 0 for a key or a value of a map.</param>
    private static T? ReadPart<T>(LuaRuntime lua, nint stack, int index, int table, int item = 0)
    {
        // A failed read may leave values behind; going back to this height puts the key at -2
        // again for the message.
        var top = LuaApi.GetTop(stack);
        try
        {
            return Reader<T>.Read(lua, stack, index);
        }
        catch (Exception error) when (error is ArgumentException or OverflowException)
        {
            LuaApi.SetTop(stack, top);
            var part = item > 0 ? $"item {item}" : index == -2 ? "a key" : $"'{ReadAny(lua, stack, -2)}'";
            // Names grow from the inside out: a bad number in a nested list is first "item 2 of a
            // result", and the outer call makes it "item 2 of item 3 of 'points' of ...". An
            // overflow becomes an ArgumentException here as well.
            throw new ArgumentException(error.Message.Replace(Result, $"{part} of {Place(stack, table)}"));
        }
    }

    /// <summary>Two values that belong together: { 0.5, Engine.Color.White }.</summary>
    public static (TFirst?, TSecond?) ReadPair<TFirst, TSecond>(LuaRuntime lua, nint stack, int index)
    {
        // Without a table it must be a tuple that C# handed out earlier.
        if (LuaApi.TypeOf(stack, index) != LuaType.Table) return ReadValue<(TFirst?, TSecond?)>(lua, stack, index);
        LuaApi.RawGet(stack, index, 1);
        // The pushed item moves a table counted from the top down by one. A missing item arrives
        // as nil, which reference types take as null and a float refuses.
        var first = ReadPart<TFirst>(lua, stack, -1, index < 0 ? index - 1 : index, 1);
        LuaApi.SetTop(stack, -2);
        LuaApi.RawGet(stack, index, 2);
        var second = ReadPart<TSecond>(lua, stack, -1, index < 0 ? index - 1 : index, 2);
        LuaApi.SetTop(stack, -2);
        return (first, second);
    }

    /// <summary>A list that a method may change.</summary>
    /// <param name="before">What lies in the table that a script gave for it.</param>
    public static TItems? ReadOpenItems<TItems, T>(LuaRuntime lua, nint stack, int index, out T[]? before) where TItems : class
    {
        before = LuaApi.TypeOf(stack, index) == LuaType.Table ? ReadArray<T>(lua, stack, index) : null;
        // The list is a copy, so that 'before' keeps the old items for ReturnItems to compare.
        // TItems must be something that a List<T> can be cast to.
        return before is null ? ReadObject<TItems>(lua, stack, index) : (TItems)(object)new List<T>(before);
    }

    /// <summary>Puts what has changed in it back into the table.</summary>
    public static void ReturnItems<T>(LuaRuntime lua, nint stack, int index, object? items, T[]? before)
    {
        // Without a table the method worked on a C# object directly, and there is nothing to carry
        // back.
        if (before is null) return;
        var now = CollectionsMarshal.AsSpan((List<T>)items!);
        if (now.SequenceEqual(before)) return;
        // Runs to the longer length, so that a shorter list clears the rest: { 1, 2, 3 } without
        // its 2 keeps item 1, writes 3 as item 2 and nil as item 3.
        for (var i = 0; i < Math.Max(now.Length, before.Length); i++)
        {
            if (i < Math.Min(now.Length, before.Length) && EqualityComparer<T>.Default.Equals(now[i], before[i])) continue;
            PushAny(lua, stack, i < now.Length ? now[i] : null);
            // RawSet takes the pushed value off the stack. The index must count from the bottom,
            // as the push would shift a negative one.
            LuaApi.RawSet(stack, index, i + 1);
        }
    }

    /// <summary>
    /// A table becomes a new list, while a C# list is passed on as itself, so changes to it are
    /// seen by its other holders.
    /// </summary>
    public static List<T>? ReadList<T>(LuaRuntime lua, nint stack, int index) =>
        LuaApi.TypeOf(stack, index) == LuaType.Table ? [.. ReadArray<T>(lua, stack, index)!] : ReadObject<List<T>>(lua, stack, index);

    /// <summary>For whoever takes any kind of collection.</summary>
    public static TItems? ReadItems<TItems, T>(LuaRuntime lua, nint stack, int index) where TItems : class =>
        LuaApi.TypeOf(stack, index) == LuaType.Table ? (TItems)(object)ReadList<T>(lua, stack, index)!
            : ReadObject<TItems>(lua, stack, index);

    public static Dictionary<TKey, TValue?>? ReadMap<TKey, TValue>(LuaRuntime lua, nint stack, int index) where TKey : notnull
    {
        if (LuaApi.TypeOf(stack, index) != LuaType.Table) return ReadObject<Dictionary<TKey, TValue?>>(lua, stack, index);
        var map = new Dictionary<TKey, TValue?>();
        LuaApi.PushNil(stack);
        // Seen from above the key and its value.
        var table = index < 0 ? index - 2 : index;
        // Next replaces the key on top by the next key and its value. The nil pushed above starts
        // the walk and shifts a negative index by one.
        while (LuaApi.Next(stack, index < 0 ? index - 1 : index) != 0)
        {
            // Two Lua keys may become the same C# key, such as 1 and "1" when TKey is string; the
            // one visited later wins.
            map[ReadPart<TKey>(lua, stack, -2, table)!] = ReadPart<TValue>(lua, stack, -1, table);
            // Takes off the value and leaves the key, which Next needs to go on.
            LuaApi.SetTop(stack, -2);
        }

        return map;
    }

    /// <summary>For whoever takes names with their values from any collection.</summary>
    public static IEnumerable<KeyValuePair<TKey, TValue?>>? ReadPairs<TKey, TValue>(LuaRuntime lua, nint stack, int index) where TKey : notnull =>
        LuaApi.TypeOf(stack, index) == LuaType.Table ? ReadMap<TKey, TValue>(lua, stack, index)
            : ReadObject<IEnumerable<KeyValuePair<TKey, TValue?>>>(lua, stack, index);

    /// <summary>The last arguments as an array, or the array that was given in their place.</summary>
    public static T[] ReadRest<T>(LuaRuntime lua, nint stack, int index)
    {
        var count = LuaApi.GetTop(stack) - index + 1;
        // A single argument may be the whole array; if it is not, it is read as the only item.
        if (count == 1 && ReadAllAtOnce<T>(lua, stack, index) is { } given) return given;
        // The count is negative when optional arguments before the rest were left out too: with
        // one argument and the rest starting at 3 it is -1.
        var items = new T[Math.Max(0, count)];
        for (var i = 0; i < count; i++) items[i] = Reader<T>.Read(lua, stack, index + i)!;
        return items;
    }

    /// <summary>
    /// Where T itself can be read from a table, a single table is taken as one item and not as the
    /// list.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static T[]? ReadAllAtOnce<T>(LuaRuntime lua, nint stack, int index) =>
        LuaApi.TypeOf(stack, index) == LuaType.Table && !Marshalling.TakesTable(typeof(T)) ? ReadArray<T>(lua, stack, index)
            : ReadHandle(lua, stack, index) as T[];

    /// <summary>
    /// Text is taken byte by byte without decoding, so binary data survives. A table of numbers
    /// works as well.
    /// </summary>
    public static byte[]? ReadBytes(LuaRuntime lua, nint stack, int index) =>
        LuaApi.TypeOf(stack, index) == LuaType.String ? LuaApi.ToBytes(stack, index).ToArray() : ReadArray<byte>(lua, stack, index);

    /// <summary>
    /// Numbers are formatted by C#. Lua's own conversion would change the value in its slot, and a
    /// key changed in that way would upset Next in ReadMap.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static string? ReadString(LuaRuntime lua, nint stack, int index) => LuaApi.TypeOf(stack, index) switch
    {
        LuaType.String => Encoding.UTF8.GetString(LuaApi.ToBytes(stack, index)),
        LuaType.Number => ReadAny(lua, stack, index)!.ToString(),
        LuaType.None or LuaType.Nil => null,
        _ => throw Mismatch<string>(lua, stack, index),
    };

    [MethodImpl(MethodImplOptions.NoInlining)]
    public static void PushString(LuaRuntime lua, nint stack, string? value)
    {
        if (value is null) LuaApi.PushNil(stack);
        else LuaApi.PushText(stack, value);
    }

    /// <summary>A value as it comes when C# takes any kind.</summary>
    public static object? ReadAny(LuaRuntime lua, nint stack, int index)
    {
        switch (LuaApi.TypeOf(stack, index))
        {
            case LuaType.Boolean: return LuaApi.ToBoolean(stack, index) != 0;
            case LuaType.String: return ReadString(lua, stack, index);
            // Floats stay double even when they are whole: 2.0 does not become an int.
            case LuaType.Number when LuaApi.IsInteger(stack, index) == 0: return LuaApi.ToNumber(stack, index, null);
            case LuaType.Number:
                var number = LuaApi.ToInteger(stack, index, null);
                // An int where it fits, otherwise a long. The cast to object is needed: without it
                // both branches would become long, and code that tests for int would miss small
                // numbers.
                return number is >= int.MinValue and <= int.MaxValue ? (object)(int)number : number;
            case LuaType.Table or LuaType.Function or LuaType.Thread: return lua.Refer(stack, index);
            case LuaType.Userdata:
                var handle = (Handle*)LuaApi.ToUserdata(stack, index);
                // An object comes back as itself, a struct as a boxed copy of the bytes behind the
                // handle.
                return handle->Number < 0 ? lua.Objects.Get(handle->Slot) : ClassShape.Of(handle->Number).ReadBox!((nint)(handle + 1));
            default: return null;
        }
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    public static void PushAny(LuaRuntime lua, nint stack, object? value)
    {
        // The first match counts, so destroyed objects are caught ahead of other engine objects,
        // and the special kinds ahead of the general ones at the end.
        switch (value)
        {
            case null or EngineObject { IsDestroyed: true }: LuaApi.PushNil(stack); break;
            case EngineObject: lua.Objects.Push(stack, value); break;
            case string text: PushString(lua, stack, text); break;
            case bool flag: LuaApi.PushBoolean(stack, flag ? 1 : 0); break;
            case int number: LuaApi.PushInteger(stack, number); break;
            case double number: LuaApi.PushNumber(stack, number); break;
            case float number: LuaApi.PushNumber(stack, number); break;
            // Becomes a Lua string and not a list of numbers.
            case byte[] bytes: LuaApi.PushBytes(stack, bytes); break;
            case LuaReference reference: PushReference(lua, stack, reference); break;
            // A delegate made from one Lua function goes back as that function, so a script sees
            // the same value that it gave.
            case Delegate { HasSingleTarget: true, Target: LuaFunction function }: PushReference(lua, stack, function); break;
            // Convert.ToInt64 would throw above long.MaxValue. The cast keeps the bits, and
            // ReadValue turns them back.
            case ulong number: LuaApi.PushInteger(stack, (long)number); break;
            case char letter: PushString(lua, stack, letter.ToString()); break;
            case Enum or long or uint or short or ushort or byte or sbyte: LuaApi.PushInteger(stack, Convert.ToInt64(value)); break;
            // Structs without a pusher of their own fall through and are kept as boxed objects.
            case ValueType when ClassShape.Of(value.GetType()).PushBox is { } push: push(lua, stack, value); break;
            default: lua.Objects.Push(stack, value); break;
        }
    }

    /// <summary>
    /// A span cannot be stored as an object, so it is copied. Bytes thereby reach the script as a
    /// string.
    /// </summary>
    public static void PushSpan<T>(LuaRuntime lua, nint stack, ReadOnlySpan<T> items) => PushAny(lua, stack, items.ToArray());

    /// <summary>Scripts can read what lies there now. What they would write would not get there, so they cannot.</summary>
    public static void PushOpenSpan<T>(LuaRuntime lua, nint stack, Span<T> items) => PushAny(lua, stack, Array.AsReadOnly(items.ToArray()));

    /// <summary>
    /// Stubs call this for an omitted argument whose default is null or an empty struct.
    /// </summary>
    public static T Nothing<T>() => default!;

    public static T Same<T>(T value) => value;

    /// <summary>A struct that has no constructor.</summary>
    public static T Empty<T>(params object?[] given) where T : struct =>
        given.Length == 0 ? default : throw new ArgumentException($"{typeof(T).Name} is made empty; its fields are set afterwards");

    /// <summary>
    /// Returns the exception rather than throwing it, so that callers can write 'throw' inside an
    /// expression.
    /// </summary>
    public static Exception Mismatch<T>(LuaRuntime lua, nint stack, int index) => new ArgumentException(Mismatch(typeof(T), lua, stack, index));

    public static string Mismatch(Type expected, LuaRuntime lua, nint stack, int index)
    {
        // Lua's name of the type, or for a userdata the name of its C# class. Nothing behind the
        // handle counts as destroyed.
        var given = LuaApi.TypeOf(stack, index) != LuaType.Userdata ? LuaApi.TypeOf(stack, index).ToString().ToLowerInvariant()
            : ReadAny(lua, stack, index) is { } value and not EngineObject { IsDestroyed: true } ? value.GetType().Name : "a destroyed object";
        // Says what a script would write instead of the C# type: a List<int> is called "table", a
        // byte[] "string".
        var wanted = expected == typeof(LuaFunction) || expected.IsSubclassOf(typeof(Delegate)) ? "function"
            : expected == typeof(byte[]) ? "string"
            : expected == typeof(IEnumerator) ? "coroutine"
            : expected == typeof(LuaTable) || Marshalling.IsCollection(expected) ? "table" : expected.Name;
        return $"{wanted} expected as {Place(stack, index)}, got {given}";
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static double ReadNumber(LuaRuntime lua, nint stack, int index)
    {
        int isNumber;
        // Lua also converts text that looks like a number, so "12" is read as 12.
        var number = LuaApi.ToNumber(stack, index, &isNumber);
        return isNumber != 0 ? number : throw Mismatch<double>(lua, stack, index);
    }

    /// <summary>Bounds take in the signed and the unsigned form: scripts write both for the same bits.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static long ReadInteger(LuaRuntime lua, nint stack, int index, long least = long.MinValue, long most = long.MaxValue)
    {
        int isInteger;
        var number = LuaApi.ToInteger(stack, index, &isInteger);
        // A float with a whole value passes, so 3.0 is read as 3. The flag tells NoInteger whether
        // the range or the kind was wrong.
        return isInteger != 0 && number >= least && number <= most ? number : throw NoInteger(lua, stack, index, isInteger != 0);
    }

    /// <summary>
    /// Finds the fitting message: "abc" is a mismatch, 2.5 is no whole number, and 300 for a byte
    /// is too large.
    /// </summary>
    private static Exception NoInteger(LuaRuntime lua, nint stack, int index, bool isInteger)
    {
        if (LuaApi.TypeOf(stack, index) != LuaType.Number) return Mismatch<int>(lua, stack, index);
        var number = LuaApi.ToNumber(stack, index);
        return isInteger
            ? new OverflowException($"{number} is too large for {Place(stack, index)}")
            : new ArgumentException($"A whole number is expected as {Place(stack, index)}, got {number}");
    }

    /// <summary>Only results and items are counted from the top.</summary>
    private static string Place(nint stack, int index) =>
        index < 0 ? Result : LuaRuntime.CalledBy(stack)?.NameOf(index) ?? $"value {index}";

    private static void PushReference(LuaRuntime lua, nint stack, LuaReference reference)
    {
        // The number is a place in the registry of its own environment; in another one it would
        // name some other value.
        if (reference.Lua != lua) throw new ArgumentException("A value of one script environment cannot go into another.");
        // A reference whose number is 0 no longer holds a place in the registry.
        if (reference.Number == 0) throw new ObjectDisposedException(reference.GetType().Name);
        LuaApi.RawGet(stack, LuaApi.Registry, reference.Number);
    }

    /// <summary>
    /// Goes by size so that enums are covered too. A byte of 200 stays 200, an sbyte of -56 stays
    /// -56. Enums of one byte count as unsigned, those of two or four as signed; ReadValue takes
    /// the low bytes back, so the enum value is kept either way.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static long Widen<T>(T value) where T : struct => Unsafe.SizeOf<T>() switch
    {
        1 => typeof(T) == typeof(sbyte) ? As<T, sbyte>(value) : As<T, byte>(value),
        2 => typeof(T) == typeof(ushort) ? As<T, ushort>(value) : As<T, short>(value),
        4 => typeof(T) == typeof(uint) ? As<T, uint>(value) : As<T, int>(value),
        _ => As<T, long>(value),
    };

    /// <summary>
    /// Looks at the same bytes as another type and converts nothing. Callers must have checked the
    /// type or the size before.
    /// </summary>
    private static TTo As<TFrom, TTo>(TFrom value) where TFrom : struct => Unsafe.As<TFrom, TTo>(ref value);
}

/// <summary>Reads a value of a type that is only known as a type argument.</summary>
internal static class Reader<T>
{
    /// <summary>
    /// Found once for each T and then kept, so reading many items does not search for the reader
    /// again.
    /// </summary>
    public static readonly Func<LuaRuntime, nint, int, T?> Read = Marshalling.ReaderOf(typeof(T))
        .CreateDelegate<Func<LuaRuntime, nint, int, T?>>();
}
