/*
 * Picks, among methods of one name, the one that suits the arguments on the Lua stack, and runs
 * its compiled stub. Call packs the kinds of the arguments into a key; when the key is the same as
 * last time the same stub runs again, otherwise Find looks it up and Choose scores the candidates
 * through the Fit methods. Scores are points: the highest sum wins, and NoFit rules a method out.
 * The choices are kept in the fields between calls, and Target tells from them what was chosen
 * last.
 */
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Engine.Lua.Binding;

/// <summary>Methods of one name. The kinds of the arguments choose; each combination is thought about once.</summary>
/// <param name="open">Those that are called with a type, when none of the others takes it.</param>
internal sealed unsafe class Overloads(MethodBase[] methods, Type owner, int first, OpenMethods? open = null)
{
    /// <summary>
    /// Widths in the key: a plain argument takes 4 bits, an object or struct 4 + 20, because its
    /// class matters too.
    /// </summary>
    private const int KindBits = 4, ClassBits = 20;
    /// <summary>
    /// Lua's own type numbers end at 8, so 9 is free to set integers apart from fractions, which
    /// FitWhole and FitFraction score differently.
    /// </summary>
    private const int WholeNumber = 9;
    private const int NoFit = int.MinValue;

    private readonly Dictionary<ulong, LuaNative> chosen = [];
    /// <summary>
    /// Compiled on first use and shared by all keys that lead to the same method.
    /// </summary>
    private readonly LuaNative?[] stubs = new LuaNative?[methods.Length];

    /// <summary>The same argument may be one collection or another: what lies in a table tells which.</summary>
    private readonly bool looksInside = methods.SelectMany(method => method.GetParameters())
        .Where(parameter => Marshalling.IsCollection(parameter.ParameterType)).DistinctBy(parameter => (parameter.Position, parameter.ParameterType))
        .GroupBy(parameter => parameter.Position).Any(place => place.Skip(1).Any());

    private ulong lastKey;
    private LuaNative? last;

    /// <summary>What was called last.</summary>
    public StubTarget? Target => last?.Target is OpenMethods called ? called.Target : last?.Target as StubTarget;

    public int Call(LuaRuntime lua, nint stack)
    {
        var key = KeyOf(stack);
        // Key 0 stands for "cannot be remembered", so it has to be chosen anew even when the last
        // key was 0 as well.
        if (key == 0 || key != lastKey)
        {
            last = Find(key, stack);
            lastKey = key;
        }

        return last!(lua, stack);
    }

    public static bool IsRest(ParameterInfo parameter) =>
        parameter.IsDefined(typeof(ParamArrayAttribute)) || parameter.IsDefined(typeof(ParamCollectionAttribute));

    private LuaNative Find(ulong key, nint stack)
    {
        if (key == 0) return Choose(stack);
        if (!chosen.TryGetValue(key, out var stub)) stub = chosen[key] = Choose(stack);
        return stub;
    }

    /// <summary>The kinds of all arguments in one number, or 0 when they do not fit into it.</summary>
    private ulong KeyOf(nint stack)
    {
        var top = LuaApi.GetTop(stack);
        // The leading 1 marks where the arguments begin. Nil adds four zero bits, so without it
        // f() and f(nil) would have the same key; with it they give 1 and 16. It also keeps a real
        // key from being 0.
        ulong key = 1;
        for (var i = first; i <= top; i++)
        {
            var kind = LuaApi.TypeOf(stack, i);
            if (kind == LuaType.Userdata)
            {
                // Checked before shifting, so that the leading 1 is not pushed out. Two objects
                // and three plain arguments still fit (48 + 12 bits); a third object does not.
                if (key >> (64 - KindBits - ClassBits) != 0) return 0;
                // The sign of Number tells an object from a struct stored in place; the class
                // number is its absolute value.
                key = (key << ClassBits) | (uint)Math.Abs(((Handle*)LuaApi.ToUserdata(stack, i))->Number);
            }

            // Up to 15 plain arguments fit. A table also gives 0 when its items decide between the
            // methods, since the key holds nothing about them.
            if (key >> (64 - KindBits) != 0 || (kind == LuaType.Table && looksInside)) return 0;
            key = (key << KindBits) | (uint)(kind == LuaType.Number && LuaApi.IsInteger(stack, i) != 0 ? WholeNumber : (int)kind);
        }

        return key;
    }

    private LuaNative Choose(nint stack)
    {
        var best = -1;
        var bestFit = NoFit;
        for (var i = 0; i < methods.Length; i++)
        {
            var fit = Fit(stack, methods[i].GetParameters());
            // Strictly greater, so that of two equal fits the method that comes first in the array
            // wins.
            if (fit > bestFit)
            {
                best = i;
                bestFit = fit;
            }
        }

        // The methods that need a type are tried after all others have failed, and only if the
        // first argument can be read as a Type.
        if (best < 0 && open is not null && LuaApi.TypeOf(stack, first) == LuaType.Userdata && Fit(stack, first, typeof(Type)) != NoFit) return open.Call;
        // Its mistakes are told argument by argument.
        if (methods.Length == 1) best = 0;
        // With a single method this is reached even when nothing fits: its stub then fails on the
        // very argument that is wrong and names it.
        if (best >= 0) return stubs[best] ??= StubCode.Call(methods[best], owner, first);
        var known = string.Join('\n', methods.Select(method => method.ToString()));
        throw new ArgumentException($"No {methods[0].Name} of {owner.Name} takes these arguments; there are:\n{known}");
    }

    /// <summary>How well all arguments together suit a method.</summary>
    private int Fit(nint stack, ParameterInfo[] parameters)
    {
        var index = first;
        var top = LuaApi.GetTop(stack);
        var sum = 0;
        foreach (var parameter in parameters)
        {
            // Scripts give nothing for an out parameter, so it uses up no argument.
            if (parameter.IsOut) continue;
            var type = parameter.ParameterType;
            if (type.IsByRef) type = type.GetElementType()!;
            if (IsRest(parameter))
            {
                var item = type.IsArray ? type.GetElementType()! : type.GetGenericArguments()[0];
                // The point taken off lets a method without a rest win: for one integer, f(int)
                // has 20 and f(int, params int[]) 19. Each item counts half.
                for (sum--; index <= top; index++)
                {
                    var fit = Fit(stack, index, item);
                    // All of them may come as one list.
                    if (fit == NoFit && index == top) fit = Fit(stack, index, item.MakeArrayType());
                    if (fit == NoFit) return NoFit;
                    sum += fit / 2;
                }
            }
            else if (index > top)
            {
                if (!parameter.HasDefaultValue) return NoFit;
                // An omitted default costs a point, so a method that needs no filling in is
                // preferred.
                sum--;
            }
            else
            {
                var fit = Fit(stack, index, type);
                // Nil may stand for a default even where the type itself refuses nil; it then adds
                // nothing to the sum.
                if (fit == NoFit && !(parameter.HasDefaultValue && LuaApi.TypeOf(stack, index) == LuaType.Nil)) return NoFit;
                sum += Math.Max(fit, 0);
                index++;
            }
        }

        // Arguments left over rule the method out.
        return index > top ? sum : NoFit;
    }

    /// <summary>How well one argument suits a type; 20 is exact.</summary>
    private static int Fit(nint stack, int index, Type type)
    {
        var given = LuaApi.TypeOf(stack, index);
        // Nil suits references and nullable structs alike, but at 10 it is no strong hint for
        // either.
        if (given == LuaType.Nil) return type.IsValueType && Nullable.GetUnderlyingType(type) is null ? NoFit : 10;
        type = Nullable.GetUnderlyingType(type) ?? type;
        var fit = given switch
        {
            LuaType.Boolean => type == typeof(bool) ? 20 : NoFit,
            LuaType.Number => LuaApi.IsInteger(stack, index) != 0 ? FitWhole(type) : FitFraction(type),
            LuaType.String => type == typeof(string) ? 20 : type == typeof(byte[]) ? 15 : type == typeof(char) ? 8 : NoFit,
            LuaType.Function => type == typeof(LuaFunction) ? 20 : type.IsSubclassOf(typeof(MulticastDelegate)) ? 18 : NoFit,
            LuaType.Thread => FitObject(typeof(LuaCoroutine), type),
            LuaType.Table => type == typeof(LuaTable) ? 20 : Marshalling.IsCollection(type) ? FitItems(stack, index, type) : type.IsInterface ? 8 : NoFit,
            // Its handle knows the class of an object that is gone, too; the choice holds for all of that class.
            LuaType.Userdata => FitObject(ClassShape.Of(Math.Abs(((Handle*)LuaApi.ToUserdata(stack, index))->Number)).Type, type),
            _ => NoFit,
        };
        // Anything can go in as object, at 2 points, which is below any class or interface match
        // of FitObject.
        return fit == NoFit && type == typeof(object) ? 2 : fit;
    }

    /// <summary>The first item speaks for all.</summary>
    private static int FitItems(nint stack, int index, Type type)
    {
        // An empty table, or one without numbered items, gives no item to look at and is accepted
        // for any collection.
        if (LuaApi.Length(stack, index) == 0 || type.IsValueType) return 15;
        LuaApi.RawGet(stack, index, 1);
        // For a map the last type argument is its value type. The item lies on top of the stack
        // and is taken off again below, so the indices of the caller stay right.
        var fit = Fit(stack, -1, type.IsArray ? type.GetElementType()! : type.IsGenericType ? type.GetGenericArguments()[^1] : typeof(object));
        LuaApi.SetTop(stack, -2);
        // Items that fit exactly give 15, and weak ones still 9, so a fitting collection ranks
        // above a bare interface with 8.
        return fit == NoFit ? NoFit : Math.Max(9, fit * 3 / 4);
    }

    /// <summary>
    /// Enums are asked first because their type code is that of the underlying integer, which would
    /// score them as a plain number.
    /// </summary>
    private static int FitWhole(Type type) => type.IsEnum ? 16 : Type.GetTypeCode(type) switch
    {
        TypeCode.Int32 => 20,
        TypeCode.Int64 => 19,
        >= TypeCode.SByte and <= TypeCode.UInt64 => 17,
        TypeCode.Double => 15,
        TypeCode.Single => 14,
        TypeCode.String => 1,
        _ => NoFit,
    };

    /// <summary>
    /// Integer types keep 5 points because a float such as 2.0 can still be read as a whole number;
    /// 2.5 is refused later by ReadInteger.
    /// </summary>
    private static int FitFraction(Type type) => type.IsEnum ? NoFit : Type.GetTypeCode(type) switch
    {
        TypeCode.Double => 20,
        TypeCode.Single => 19,
        >= TypeCode.SByte and <= TypeCode.UInt64 => 5,
        TypeCode.String => 1,
        _ => NoFit,
    };

    /// <summary>The nearer of two base classes is the better one.</summary>
    private static int FitObject(Type given, Type type)
    {
        // A delegate of another type gets 3 points, as ReadDelegate can wrap it. For object this
        // gives NoFit, which the caller turns into 2.
        if (!type.IsAssignableFrom(given) || type == typeof(object))
            return given.IsSubclassOf(typeof(MulticastDelegate)) && type.IsSubclassOf(typeof(MulticastDelegate)) ? 3 : NoFit;
        var distance = 0;
        // For C : B : A, a parameter of type B scores 19 and one of type A 18. An interface is not
        // met on the way up, so the walk runs past object to the end: 4 steps, 16 points.
        for (var level = given; level is not null && level != type; level = level.BaseType) distance++;
        return Math.Max(3, 20 - distance);
    }
}
