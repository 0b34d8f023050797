namespace Engine.Lua;

/// <summary>
/// Where a script's table stands for an interface, whoever calls this method hears that the script has failed. Of others without a result
/// only the log tells it.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class TellsFailureAttribute : Attribute;
