using System.Reflection;

namespace Engine.Lua.Binding;

/// <summary>
/// Methods of one name that C# calls with a type, such as <c>GetAll&lt;Text&gt;()</c>. Scripts put it before the arguments,
/// <c>GetAll(Engine.Text)</c>, or leave it out where any will do.
/// </summary>
internal sealed class OpenMethods(List<MethodInfo> methods, Type owner, int first)
{
    private readonly Dictionary<Type, Overloads> closed = [];
    private Overloads? last;

    public StubTarget? Target => last?.Target;

    public int Call(LuaRuntime lua, nint stack)
    {
        var given = Values.ReadHandle(lua, stack, first) as Type;
        var key = given ?? typeof(void);
        if (!closed.TryGetValue(key, out last)) closed[key] = last = Close(given ?? typeof(object), given is null ? first : first + 1);
        return last.Call(lua, stack);
    }

    private Overloads Close(Type type, int arguments)
    {
        var fitting = new List<MethodBase>();
        foreach (var method in methods)
        {
            try
            {
                var one = method.MakeGenericMethod(type);
                if (Marshalling.IsCallable(one)) fitting.Add(one);
            }
            catch (ArgumentException)
            {
                // Another one of this name may take it.
            }
        }

        return fitting.Count > 0 ? new([.. fitting], owner, arguments)
            : throw new ArgumentException($"{owner.Name}.{methods[0].Name} cannot be called with {type.Name} as its type");
    }
}
