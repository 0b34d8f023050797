namespace Engine;

/// <summary>Components with a lower number get their callbacks first. Inherited by derived classes.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OrderAttribute(int number) : Attribute
{
    public int Number { get; } = number;
}

/// <summary>
/// On a field: copied and saved although it is not public. On a class or struct: its values are copied and saved
/// with the component that holds them; unmarked classes start fresh in a copy.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class StoredAttribute : Attribute;

/// <summary>A public field that starts fresh in each copy.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NotStoredAttribute : Attribute;

/// <summary>Adding the component also adds these, unless the object has them.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class RequiresAttribute(params Type[] types) : Attribute
{
    public Type[] Types { get; } = types;
}

/// <summary>Rebuilds what a component, asset or record derives from its stored fields.</summary>
public interface IStoredHooks
{
    /// <summary>Runs before the stored fields are read to copy or save them.</summary>
    void OnBeforeStore();

    /// <summary>Runs when all stored fields are there, before any <c>OnCreate</c>.</summary>
    void OnAfterLoad();
}

/// <summary>
/// Content cannot call it by name, as clips and buttons do, nor what derives from it: it keeps the client up to date or runs scripts, and
/// who can change content shall not decide about that.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Method)]
public sealed class NotForContentAttribute : Attribute;

/// <summary>Scripts do not see it: it reaches beyond what they may touch, such as files anywhere.</summary>
[AttributeUsage(AttributeTargets.All, Inherited = false)]
public sealed class NotForScriptsAttribute : Attribute;
