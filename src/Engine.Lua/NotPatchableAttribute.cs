namespace Engine.Lua;

/// <summary>Scripts cannot replace the methods of this class: it is too small or too busy for it.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class NotPatchableAttribute : Attribute;
