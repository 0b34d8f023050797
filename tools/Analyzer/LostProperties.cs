/*
 * Warns about public auto-properties of components whose values would be lost when content is
 * stored or copied. Roslyn calls Check for each property symbol; it narrows down by access,
 * containing type and value type, then looks at the backing field and the accessors. WouldBeStored
 * decides which value types count.
 */
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Analyzer;

/// <summary>Content and copies keep the fields of components. What is set in a property would be lost without a word.</summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class LostProperties : DiagnosticAnalyzer
{
    private static readonly DiagnosticDescriptor Rule = new(
        "EN0002",
        "Property of a component is not stored",
        "Content and copies lose what is set in '{0}': make it a field, or mark it with [field: Stored] or [field: NotStored]",
        "Engine",
        DiagnosticSeverity.Warning,
        true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => [Rule];

    public override void Initialize(AnalysisContext context)
    {
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.EnableConcurrentExecution();
        context.RegisterSymbolAction(Check, SymbolKind.Property);
    }

    private static void Check(SymbolAnalysisContext context)
    {
        var property = (IPropertySymbol)context.Symbol;
        // A property without a setter fails the pattern too, so { get; } and { get; private set; }
        // pass without a warning.
        if (property is not { IsStatic: false, DeclaredAccessibility: Accessibility.Public, SetMethod.DeclaredAccessibility: Accessibility.Public }) return;
        if (!EngineTypes.Is(property.ContainingType, "Component") || !WouldBeStored(property.Type)) return;
        // The compiler ties a backing field to its property through AssociatedSymbol. None found
        // means that the property computes its value and has nothing of its own to lose. Marks
        // written as [field: ...] sit on this field, not on the property.
        var own = property.ContainingType.GetMembers().OfType<IFieldSymbol>()
            .FirstOrDefault(field => SymbolEqualityComparer.Default.Equals(field.AssociatedSymbol, property));
        if (own == null || own.GetAttributes().Any(mark => mark.AttributeClass?.Name is "StoredAttribute" or "NotStoredAttribute")) return;
        // One that does something when it is set knows what it does.
        if (property.DeclaringSyntaxReferences[0].GetSyntax(context.CancellationToken) is PropertyDeclarationSyntax { AccessorList.Accessors: var accessors }
            && accessors.All(accessor => accessor.Body == null && accessor.ExpressionBody == null))
            context.ReportDiagnostic(Diagnostic.Create(Rule, property.Locations[0], property.Name));
    }

    /// <summary>
    /// Arrays and lists count by their elements: List&lt;int[]&gt; leads to int[], then to int, a
    /// value type, and so to true. A Dictionary or a delegate ends in the last arm and is false
    /// unless its type carries the mark itself.
    /// </summary>
    private static bool WouldBeStored(ITypeSymbol type) => type switch
    {
        IArrayTypeSymbol array => WouldBeStored(array.ElementType),
        INamedTypeSymbol { Name: "List", TypeArguments.Length: 1 } list => WouldBeStored(list.TypeArguments[0]),
        _ => type.IsValueType || type.SpecialType == SpecialType.System_String || EngineTypes.Is(type, "EngineObject")
            || type.GetAttributes().Any(mark => mark.AttributeClass?.Name == "StoredAttribute"),
    };
}
