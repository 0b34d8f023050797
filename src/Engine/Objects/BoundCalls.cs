namespace Engine;

/// <summary>
/// What content wants to happen at an event: methods of components, called by name with a constant argument.
/// Give a component a public field of this type and call <see cref="Run"/>.
/// </summary>
[Stored]
public sealed class BoundCalls
{
    public List<BoundCall> Calls = [];

    public int Count => Calls.Count;

    /// <param name="argument">Nothing, a bool, a whole or broken number, a text, an enum, or an engine object.</param>
    public BoundCalls Add(Component target, string method, object? argument = null)
    {
        if (TypeShape.Of(target.GetType()).MethodForContent(method) is null)
            throw new ArgumentException($"{target.GetType().Name} has no method '{method}' that content may call.");
        Calls.Add(new(target, method, argument));
        return this;
    }

    public void Clear() => Calls.Clear();

    /// <summary>Calls them in order. One that fails is reported and does not keep the others from their turn.</summary>
    /// <param name="told">What the event tells: for those without an argument of their own that take such a thing.</param>
    public void Run(object? told = null)
    {
        for (var i = 0; i < Calls.Count; i++)
        {
            var call = Calls[i];
            if (call.Target == null) continue;
            try
            {
                call.Run(told);
            }
            catch (Exception error)
            {
                Log.Exception(error, call.Target);
            }
        }
    }
}

[Stored]
public sealed class BoundCall
{
    private enum Kinds : byte
    {
        Nothing,
        Bool,
        Whole,
        Broken,
        Text,
        Link,
    }

    public Component? Target;
    public string Method = "";

    [Stored] private Kinds kind;
    [Stored] private double number;
    [Stored] private string text = "";
    [Stored] private EngineObject? link;
    private object? argument;

    /// <summary>For the loader.</summary>
    public BoundCall() { }

    public BoundCall(Component target, string method, object? argument)
    {
        Target = target;
        Method = method;
        switch (argument)
        {
            case null: break;
            case bool value: (kind, number) = (Kinds.Bool, value ? 1 : 0); break;
            case string value: (kind, text) = (Kinds.Text, value); break;
            case EngineObject value: (kind, link) = (Kinds.Link, value); break;
            case float or double: (kind, number) = (Kinds.Broken, Convert.ToDouble(argument)); break;
            case IConvertible: (kind, number) = (Kinds.Whole, Convert.ToDouble(argument)); break;
            default: throw new ArgumentException($"A {argument.GetType().Name} cannot be bound to an event.");
        }
    }

    public object? Argument => argument ??= kind switch
    {
        Kinds.Bool => number != 0,
        Kinds.Whole => (int)number,
        Kinds.Broken => (float)number,
        Kinds.Text => text,
        Kinds.Link => link,
        _ => null,
    };

    /// <inheritdoc cref="BoundCalls.Run"/>
    public void Run(object? told = null)
    {
        var shape = TypeShape.Of(Target!.GetType());
        if (shape.MethodForContent(Method) is not { } method) throw new MissingMethodException(shape.Type.Name, Method);
        var takesIt = kind == Kinds.Nothing && method.GetParameters() is [var taken] && taken.ParameterType.IsInstanceOfType(told);
        shape.Call(Target, Method, takesIt ? told : Argument);
    }
}
