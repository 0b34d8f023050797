/*
 * Binds the Lua 5.4 C library and wraps the few calls that need care from managed code. Values
 * travel over the stack of a Lua state: a caller pushes a function, then its arguments, runs
 * ProtectedCall, and reads the results or the error by index. Positive indexes count from the
 * bottom of the current frame, negative ones from the top, and Registry and below reach values
 * outside the stack. ProtectedCall also sets a flag in LuaMemory for as long as the call runs.
 * Strings cross as UTF-8 bytes.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

[assembly: DisableRuntimeMarshalling]

namespace Engine.Lua;

/// <summary>
/// The numbers are the type codes of Lua itself, from Nil = 0 to Thread = 8. The imports return
/// them unconverted, so the order must stay.
/// </summary>
public enum LuaType
{
    /// <summary>
    /// For an index that holds no value, as opposed to one that holds nil.
    /// </summary>
    None = -1,
    Nil,
    Boolean,
    LightUserdata,
    Number,
    String,
    Table,
    Function,
    Userdata,
    Thread,
}

/// <summary>
/// The raw stack. A Lua error that jumps over managed code kills the process, so only functions are here that raise none;
/// whatever may raise one goes through <see cref="ProtectedCall"/>.
/// </summary>
public static unsafe class LuaApi
{
    private const string Library = "lua54";

    /// <summary>
    /// Equals LUA_REGISTRYINDEX for the default stack limit: -1,000,000 - 1,000. Upvalues lie just
    /// below it, so Upvalue(1) is -1,001,001.
    /// </summary>
    public const int Registry = -1_001_000;
    public const int AllResults = -1;

    /// <summary>The index of a value that a function was made with; the first is 1.</summary>
    public static int Upvalue(int number) => Registry - number;

    // These neither allocate nor run code, so they need not tell the garbage collector about leaving managed code.
    [DllImport(Library, EntryPoint = "lua_gettop"), SuppressGCTransition] public static extern int GetTop(nint stack);
    /// <summary>
    /// An index of 0 or more becomes the new height, filled up with nil if it was lower; a negative
    /// one counts from the top, so -2 drops one value.
    /// </summary>
    [DllImport(Library, EntryPoint = "lua_settop"), SuppressGCTransition] public static extern void SetTop(nint stack, int index);
    /// <summary>
    /// Turns the values from the index up to the top by count places towards the top: a, b, c with
    /// index 1 and count 1 become c, a, b.
    /// </summary>
    [DllImport(Library, EntryPoint = "lua_rotate"), SuppressGCTransition] public static extern void Rotate(nint stack, int index,
        int count);
    [DllImport(Library, EntryPoint = "lua_pushvalue"), SuppressGCTransition] public static extern void PushCopy(nint stack, int index);
    [DllImport(Library, EntryPoint = "lua_pushnil"), SuppressGCTransition] public static extern void PushNil(nint stack);
    /// <summary>
    /// The flag is an int because C expects one, and without runtime marshalling a bool would pass
    /// as a single byte. Anything but 0 pushes true.
    /// </summary>
    [DllImport(Library, EntryPoint = "lua_pushboolean"), SuppressGCTransition] public static extern void PushBoolean(nint stack, int value);
    [DllImport(Library, EntryPoint = "lua_pushinteger"), SuppressGCTransition] public static extern void PushInteger(nint stack,
        long value);
    [DllImport(Library, EntryPoint = "lua_pushnumber"), SuppressGCTransition] public static extern void PushNumber(nint stack,
        double value);
    [DllImport(Library, EntryPoint = "lua_type"), SuppressGCTransition] public static extern LuaType TypeOf(nint stack, int index);
    [DllImport(Library, EntryPoint = "lua_isinteger"), SuppressGCTransition] public static extern int IsInteger(nint stack, int index);
    [DllImport(Library, EntryPoint = "lua_toboolean"), SuppressGCTransition] public static extern int ToBoolean(nint stack, int index);
    [DllImport(Library, EntryPoint = "lua_tointegerx"), SuppressGCTransition] public static extern long ToInteger(nint stack, int index,
        int* isNumber);
    [DllImport(Library, EntryPoint = "lua_tonumberx"), SuppressGCTransition] public static extern double ToNumber(nint stack, int index,
        int* isNumber);
    [DllImport(Library, EntryPoint = "lua_touserdata"), SuppressGCTransition] public static extern void* ToUserdata(nint stack, int index);
    [DllImport(Library, EntryPoint = "lua_topointer"), SuppressGCTransition] public static extern nint ToPointer(nint stack, int index);
    [DllImport(Library, EntryPoint = "lua_rawlen"), SuppressGCTransition] public static extern ulong Length(nint stack, int index);
    /// <summary>
    /// Pushes a value even when the key is missing, then nil, so the stack grows by one either way.
    /// LuaFunction.Begin fetches its function from the registry like this.
    /// </summary>
    [DllImport(Library, EntryPoint = "lua_rawgeti"), SuppressGCTransition] public static extern LuaType RawGet(nint stack, int index,
        long key);
    /// <summary>Takes a key and leaves the next one with its value; 0, and nothing left, after the last. nil comes before the first.</summary>
    [DllImport(Library, EntryPoint = "lua_next"), SuppressGCTransition] public static extern int Next(nint stack, int table);
    /// <summary>Pushes it; 0, and nothing pushed, when there is none.</summary>
    [DllImport(Library, EntryPoint = "lua_getmetatable"), SuppressGCTransition] public static extern int GetMetatable(nint stack,
        int index);
    [DllImport(Library, EntryPoint = "lua_setmetatable")] public static extern int SetMetatable(nint stack, int index);

    /// <summary>
    /// Pushing from outside does not grow the stack, so room must be asked for before many pushes;
    /// 0 means that it could not grow.
    /// </summary>
    [DllImport(Library, EntryPoint = "lua_checkstack")] public static extern int CheckStack(nint stack, int count);
    /// <summary>
    /// Takes the key from the top and puts the value in its place.
    /// </summary>
    [DllImport(Library, EntryPoint = "lua_rawget")] public static extern LuaType RawGet(nint stack, int index);
    /// <summary>
    /// Takes the value from the top and the key below it. A negative index counts with both still
    /// there, so a table right beneath them is at -3.
    /// </summary>
    [DllImport(Library, EntryPoint = "lua_rawset")] public static extern void RawSet(nint stack, int index);
    [DllImport(Library, EntryPoint = "lua_rawseti")] public static extern void RawSet(nint stack, int index, long key);
    [DllImport(Library, EntryPoint = "lua_createtable")] public static extern void NewTable(nint stack, int items, int fields);

    /// <summary>
    /// What cannot be converted gives 0, just like a real 0; check the type first, or pass isNumber
    /// to the other overload.
    /// </summary>
    public static long ToInteger(nint stack, int index) => ToInteger(stack, index, null);

    public static double ToNumber(nint stack, int index) => ToNumber(stack, index, null);

    /// <summary>Calls what lies below its arguments. Anything but 0 means that an error lies on the stack instead of the results.</summary>
    public static int ProtectedCall(nint stack, int arguments, int results, int handler = 0)
    {
        // Calls can nest: an inner one must put back true, not false, or the rest of the outer one
        // would run without the flag.
        var before = LuaMemory.IsRefusing;
        LuaMemory.IsRefusing = true;
        // A script error comes back as a status, so the flag is restored after it too. With no
        // continuation given, the called function cannot yield across this call.
        var problem = PCall(stack, arguments, results, handler, 0, 0);
        LuaMemory.IsRefusing = before;
        return problem;
    }

    /// <summary>The bytes of a string that lies on the stack; valid while it lies there.</summary>
    public static ReadOnlySpan<byte> ToBytes(nint stack, int index)
    {
        // lua_tolstring turns a number into a string in its slot, which would also confuse a
        // running Next if that slot held the key.
        if (TypeOf(stack, index) != LuaType.String) throw new ArgumentException("There is no string at this index.");
        nuint length;
        var start = ToString(stack, index, &length);
        // The span looks straight into the memory of Lua. The length comes from Lua, so zero bytes
        // inside the string are kept.
        return new(start, (int)length);
    }

    public static void PushBytes(nint stack, ReadOnlySpan<byte> bytes)
    {
        // Lua makes its own copy, so the bytes need to stay pinned only during the call. An empty
        // span gives a null pointer with length 0, which pushes an empty string.
        fixed (byte* start = bytes) PushString(stack, start, (nuint)bytes.Length);
    }

    [SkipLocalsInit]
    public static void PushText(nint stack, string text)
    {
        // A UTF-16 unit takes at most 3 bytes in UTF-8, and a surrogate pair 4 for its two units,
        // so 256 units always fit into 768 bytes.
        const int shortText = 256, mostBytes = 3;
        if (text.Length > shortText)
        {
            PushBytes(stack, Encoding.UTF8.GetBytes(text));
            return;
        }

        Span<byte> bytes = stackalloc byte[shortText * mostBytes];
        // Only the part just written is passed on, which is why the buffer need not be cleared
        // first.
        PushBytes(stack, bytes[..Encoding.UTF8.GetBytes(text, bytes)]);
    }

    // Only for a value that is a string already: converting a number would allocate.
    [DllImport(Library, EntryPoint = "lua_tolstring"), SuppressGCTransition] private static extern byte* ToString(nint stack, int index,
        nuint* length);
    [DllImport(Library, EntryPoint = "lua_pushlstring")] private static extern byte* PushString(nint stack, byte* bytes, nuint length);
    [DllImport(Library, EntryPoint = "lua_pcallk")] private static extern int PCall(nint stack, int arguments, int results, int handler,
        nint context, nint next);

    [DllImport(Library, EntryPoint = "lua_sethook")] internal static extern void SetHook(nint stack, nint function, int mask, int count);
    [DllImport(Library, EntryPoint = "lua_getallocf")] internal static extern void* GetAllocator(nint stack, void** data);
    /// <summary>
    /// Returns 0 if the state cannot be made. The allocator gets data, the block, its old size and
    /// the new one; a new size of 0 means free.
    /// </summary>
    [DllImport(Library, EntryPoint = "lua_newstate")] internal static extern nint NewState(delegate* unmanaged[Cdecl]<void*, void*, nuint,
        nuint, void*> allocator, void* data);
    [DllImport(Library, EntryPoint = "luaL_newstate")] internal static extern nint NewState();
    [DllImport(Library, EntryPoint = "lua_close")] internal static extern void Close(nint stack);
    /// <summary>
    /// Leaves the thread on the stack. It is collected like any other value, so something must keep
    /// referring to it.
    /// </summary>
    [DllImport(Library, EntryPoint = "lua_newthread")] internal static extern nint NewThread(nint stack);
    [DllImport(Library, EntryPoint = "lua_newuserdatauv")] internal static extern void* NewUserdata(nint stack, nuint size, int values);
    /// <summary>
    /// Takes that many upvalues from the stack; the function then finds them through Upvalue.
    /// </summary>
    [DllImport(Library, EntryPoint = "lua_pushcclosure")] internal static extern void PushFunction(nint stack,
        delegate* unmanaged[Cdecl]<nint, int> function, int upvalues);
    [DllImport(Library, EntryPoint = "lua_toclose")] internal static extern void ToClose(nint stack, int index);
    /// <summary>
    /// Takes the value from the top, unless there is no such upvalue: then it returns null and
    /// takes nothing.
    /// </summary>
    [DllImport(Library, EntryPoint = "lua_setupvalue")] internal static extern byte* SetUpvalue(nint stack, int function, int number);
    [DllImport(Library, EntryPoint = "lua_gc")] internal static extern int Collect(nint stack, int what);
    /// <summary>
    /// Takes the value from the top and returns the key under which the table now holds it, for
    /// RawGet and later Unreference.
    /// </summary>
    [DllImport(Library, EntryPoint = "luaL_ref")] internal static extern int Reference(nint stack, int table);
    /// <summary>
    /// The number may be given out again afterwards, so a holder that kept it could reach another
    /// value.
    /// </summary>
    [DllImport(Library, EntryPoint = "luaL_unref")] internal static extern void Unreference(nint stack, int table, int reference);
    [DllImport(Library, EntryPoint = "luaL_where")] internal static extern void PushPlace(nint stack, int level);
    /// <summary>
    /// Only compiles: 0 leaves the chunk on the stack as a function still to be called, anything
    /// else an error message.
    /// </summary>
    [DllImport(Library, EntryPoint = "luaL_loadbufferx")] internal static extern int Load(nint stack, byte* text, nuint length, byte* name,
        byte* mode);
    [DllImport(Library, EntryPoint = "luaL_openlibs")] internal static extern void OpenLibraries(nint stack);
}
