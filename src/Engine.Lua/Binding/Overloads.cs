using System.Reflection;
using System.Runtime.CompilerServices;

namespace Engine.Lua.Binding;

/// <summary>Methods of one name. The kinds of the arguments choose; each combination is thought about once.</summary>
internal sealed unsafe class Overloads(MethodBase[] methods, Type owner, int first)
{
    private const int KindBits = 4, ClassBits = 20;
    private const int WholeNumber = 9;
    private const int NoFit = int.MinValue;

    private readonly Dictionary<ulong, LuaNative> chosen = [];
    private readonly LuaNative?[] stubs = new LuaNative?[methods.Length];
    private ulong lastKey;
    private LuaNative? last;

    public int Call(LuaRuntime lua, nint stack)
    {
        var key = KeyOf(stack);
        if (key == lastKey && last is { } same) return same(lua, stack);
        if (key != 0 && chosen.TryGetValue(key, out var known))
        {
            (lastKey, last) = (key, known);
            return known(lua, stack);
        }

        var stub = Choose(stack);
        if (key != 0) chosen[key] = stub;
        return stub(lua, stack);
    }

    /// <summary>The kinds of all arguments in one number, or 0 when they do not fit into it.</summary>
    private ulong KeyOf(nint stack)
    {
        var top = LuaApi.GetTop(stack);
        ulong key = 1;
        for (var i = first; i <= top; i++)
        {
            var kind = LuaApi.TypeOf(stack, i);
            if (kind == LuaType.Userdata)
            {
                if (key >> (64 - KindBits - ClassBits) != 0) return 0;
                key = (key << ClassBits) | (uint)Math.Abs(((Handle*)LuaApi.ToUserdata(stack, i))->Number);
            }

            if (key >> (64 - KindBits) != 0) return 0;
            key = (key << KindBits) | (uint)(kind == LuaType.Number && LuaApi.IsInteger(stack, i) != 0 ? WholeNumber : (int)kind);
        }

        return key;
    }

    private LuaNative Choose(nint stack)
    {
        var (best, bestFit) = (-1, NoFit);
        for (var i = 0; i < methods.Length; i++)
        {
            var fit = Fit(stack, methods[i].GetParameters());
            if (fit > bestFit) (best, bestFit) = (i, fit);
        }

        if (best >= 0) return stubs[best] ??= StubCode.Call(methods[best], owner, first);
        throw new ArgumentException($"No {methods[0].Name} of {owner.Name} takes these arguments; there are:\n{string.Join('\n', methods.Select(method => method.ToString()))}");
    }

    private int Fit(nint stack, ParameterInfo[] parameters)
    {
        var (index, top, sum) = (first, LuaApi.GetTop(stack), 0);
        foreach (var parameter in parameters)
        {
            if (parameter.IsOut) continue;
            var type = parameter.ParameterType;
            if (type.IsByRef) type = type.GetElementType()!;
            if (parameter.IsDefined(typeof(ParamArrayAttribute)) || parameter.IsDefined(typeof(ParamCollectionAttribute)))
            {
                var item = type.IsArray ? type.GetElementType()! : type.GetGenericArguments()[0];
                for (; index <= top; index++)
                {
                    var fit = Fit(stack, index, item);
                    if (fit == NoFit) return NoFit;
                    sum += fit / 2;
                }

                return sum - 1;
            }

            if (index > top)
            {
                if (!parameter.HasDefaultValue) return NoFit;
                sum--;
            }
            else
            {
                var fit = Fit(stack, index++, type);
                if (fit == NoFit && !(parameter.HasDefaultValue && LuaApi.TypeOf(stack, index - 1) == LuaType.Nil)) return NoFit;
                sum += Math.Max(fit, 0);
            }
        }

        return index > top ? sum : NoFit;
    }

    /// <summary>How well one argument suits a type; 20 is exact.</summary>
    private static int Fit(nint stack, int index, Type type)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        var code = type.IsEnum ? TypeCode.Object : Type.GetTypeCode(type);
        var isAny = type == typeof(object);
        switch (LuaApi.TypeOf(stack, index))
        {
            case LuaType.Nil: return type.IsValueType ? NoFit : 10;
            case LuaType.Boolean: return code == TypeCode.Boolean ? 20 : isAny ? 2 : NoFit;
            case LuaType.Number when LuaApi.IsInteger(stack, index) != 0:
                return code switch
                {
                    TypeCode.Int32 => 20,
                    TypeCode.Int64 => 19,
                    >= TypeCode.SByte and <= TypeCode.UInt64 => 17,
                    TypeCode.Double => 15,
                    TypeCode.Single => 14,
                    TypeCode.String => 1,
                    _ => type.IsEnum ? 16 : isAny ? 2 : NoFit,
                };
            case LuaType.Number:
                return code switch
                {
                    TypeCode.Double => 20,
                    TypeCode.Single => 19,
                    >= TypeCode.SByte and <= TypeCode.UInt64 => 5,
                    TypeCode.String => 1,
                    _ => isAny ? 2 : NoFit,
                };
            case LuaType.String: return code == TypeCode.String ? 20 : code == TypeCode.Char ? 8 : type == typeof(byte[]) ? 15 : isAny
                ? 2 : NoFit;
            case LuaType.Function:
                return type == typeof(LuaFunction) ? 20 : type.IsSubclassOf(typeof(MulticastDelegate)) ? 18 : isAny ? 2 : NoFit;
            case LuaType.Table:
                return type == typeof(LuaTable) ? 20
                    : Marshalling.IsCollection(type) ? 15
                    : type.IsInterface ? 8 : isAny ? 2 : NoFit;
            case LuaType.Userdata:
                // Its handle knows the class of an object that is gone, too; the choice holds for all of that class.
                var given = ClassShape.Of(Math.Abs(((Handle*)LuaApi.ToUserdata(stack, index))->Number)).Type;
                if (!type.IsAssignableFrom(given)) return NoFit;
                var distance = 0;
                for (var level = given; level is not null && level != type; level = level.BaseType) distance++;
                return isAny ? 2 : Math.Max(3, 20 - distance);
            default: return NoFit;
        }
    }
}
