using System.Reflection;

/// <summary>Lets an editor offer values for a text.</summary>
[NotPatchable, AttributeUsage(AttributeTargets.Field)]
public sealed class StringPopupAttribute : Attribute
{
    public readonly string[]? _displayedOptions;
    public readonly MethodInfo? displayedGetFnc;

    /// <summary>Where the object is that the method belongs to.</summary>
    public readonly string? methodOwnPath;

    public StringPopupAttribute(params string[] list) => _displayedOptions = list;

    /// <param name="methodName">Gives the values.</param>
    public StringPopupAttribute(Type type, string methodOwnPath, string methodName)
    {
        displayedGetFnc = type.GetMethod(methodName);
        if (displayedGetFnc is not null) this.methodOwnPath = methodOwnPath;
        else Log.Error($"No Such Method :{methodName} for {type.Name}");
    }
}
