namespace Engine.Lua;

/// <summary>Scripts also know this class by its bare name, without its namespace: there it is given none.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Enum, Inherited = false)]
public sealed class BareNameAttribute : Attribute;
