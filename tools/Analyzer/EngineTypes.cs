using Microsoft.CodeAnalysis;

namespace Analyzer;

internal static class EngineTypes
{
    /// <summary>Whether a type is a class of the engine or derives from it.</summary>
    public static bool Is(ITypeSymbol? type, string name)
    {
        if (type is ITypeParameterSymbol parameter)
        {
            foreach (var limit in parameter.ConstraintTypes)
                if (Is(limit, name)) return true;
            return false;
        }

        for (; type != null; type = type.BaseType)
            if (type.Name == name && type.ContainingNamespace is { Name: "Engine", ContainingNamespace.IsGlobalNamespace: true }) return true;
        return false;
    }
}
