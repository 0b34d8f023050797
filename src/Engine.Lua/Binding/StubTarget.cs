using System.Collections;
using System.Reflection;

namespace Engine.Lua.Binding;

/// <summary>What a compiled function calls, so that mistakes are told by the names that stand in the program.</summary>
/// <param name="first">Where the arguments begin.</param>
internal sealed class StubTarget(MemberInfo member, Type owner, int first)
{
    private static readonly string[] Accessors = ["get_", "set_"];

    /// <summary>For arguments that a script leaves out.</summary>
    public object?[] Defaults = [];

    public bool IsProperty => member is FieldInfo || Array.Exists(Accessors, member.Name.StartsWith);

    public bool IsNewListener => member is MethodInfo { IsSpecialName: true } && member.Name.StartsWith("add_");

    private string Name =>
        member is ConstructorInfo ? owner.Name : $"{owner.Name}.{(member is MethodInfo && IsProperty ? member.Name[4..] : member.Name)}";

    /// <summary>The parameters for which a script gives something.</summary>
    private ParameterInfo[] Parameters => member is MethodBase method ? [.. method.GetParameters().Where(parameter => !parameter.IsOut)] : [];

    /// <summary>How a message calls a value that a script has given.</summary>
    public string NameOf(int index)
    {
        if (index < first) return $"'self' of {Name}";
        if (IsProperty) return Name;
        var parameters = Parameters;
        // The last one may take many.
        return $"'{parameters[Math.Min(index - first, parameters.Length - 1)].Name}' of {Name}";
    }

    /// <summary>Tells why the program has met nothing where it needs something: most often a script gave nil, or what is destroyed.</summary>
    public string Explain(LuaRuntime lua, nint stack, Exception error)
    {
        if (error is ArgumentOutOfRangeException or IndexOutOfRangeException)
        {
            return member.Name is "get_Item" or "set_Item" && Values.ReadHandle(lua, stack, 1) is ICollection items
                ? $"{Values.ReadAny(lua, stack, 2)} is out of range: the {items.Count} items count from 0"
                : error.Message;
        }

        if (first > 1 && IsGone(1)) return Values.Mismatch(owner, lua, stack, 1);
        var nullability = new NullabilityInfoContext();
        foreach (var (i, parameter) in Parameters.Index())
        {
            if (!parameter.HasDefaultValue && !Overloads.IsRest(parameter) && IsGone(first + i)
                && nullability.Create(parameter).WriteState != NullabilityState.Nullable)
                return Values.Mismatch(parameter.ParameterType, lua, stack, first + i);
        }

        var unset = error is NullReferenceException && first > 1 && Values.ReadHandle(lua, stack, 1) is { } self
            ? self.GetType().GetFields().Where(field => !field.IsStatic && field.GetValue(self) is null or EngineObject { IsDestroyed: true })
                .Select(field => field.Name)
            : [];
        return unset.Any()
            ? $"{Name} needs something that is not set; these are not: {string.Join(", ", unset)}"
            : $"{Name}: {error.Message}";

        bool IsGone(int index) => LuaApi.TypeOf(stack, index) <= LuaType.Nil || Values.ReadHandle(lua, stack, index) is EngineObject { IsDestroyed: true };
    }
}
