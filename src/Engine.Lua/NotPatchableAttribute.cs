namespace Engine.Lua;

/// <summary>
/// Scripts cannot replace this method, or the methods of this class: it is too small or too busy for it. The same holds for all that
/// is marked <see cref="NotForScriptsAttribute"/>, which is for what decides about trust.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Method)]
public sealed class NotPatchableAttribute : Attribute;
