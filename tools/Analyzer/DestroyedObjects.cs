/*
 * Warns where code asks for null in a way that looks at the reference alone, on a value of an
 * engine type. Initialize registers callbacks for the syntax of ?., ??, ??= and is patterns; each
 * hands the tested expression to Check, which decides by its type whether to report.
 * EngineTypes.Is answers that for base classes and for the constraints of type parameters.
 */
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Analyzer;

/// <summary>
/// A destroyed engine object equals null, but the operators that look at the reference alone still see it.
/// On engine objects they are nearly always a mistake.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class DestroyedObjects : DiagnosticAnalyzer
{
    private static readonly DiagnosticDescriptor Operators = Make("EN0001"), Patterns = Make("EN0003");

    /// <summary>
    /// Roslyn rejects a diagnostic whose descriptor is not listed here, so a new rule must be
    /// added.
    /// </summary>
    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => [Operators, Patterns];

    public override void Initialize(AnalysisContext context)
    {
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        // Callbacks may run in parallel, which holds as long as the class keeps no changing state.
        context.EnableConcurrentExecution();
        context.RegisterSyntaxNodeAction(
            node => Check(node, ((ConditionalAccessExpressionSyntax)node.Node).Expression, "?."), SyntaxKind.ConditionalAccessExpression);
        // The left side is the one tested for null; the fallback on the right does not matter.
        context.RegisterSyntaxNodeAction(
            node => Check(node, ((BinaryExpressionSyntax)node.Node).Left, "??"), SyntaxKind.CoalesceExpression);
        context.RegisterSyntaxNodeAction(
            node => Check(node, ((AssignmentExpressionSyntax)node.Node).Left, "??="), SyntaxKind.CoalesceAssignmentExpression);
        context.RegisterSyntaxNodeAction(CheckPattern, SyntaxKind.IsPatternExpression);
    }

    private static void CheckPattern(SyntaxNodeAnalysisContext context)
    {
        var expression = (IsPatternExpressionSyntax)context.Node;
        // Strips one "not", so that "is null" and "is not null" share the test below.
        var pattern = expression.Pattern is UnaryPatternSyntax not ? not.Pattern : expression.Pattern;
        // Matches the empty braces, which ask merely for non-null, also with a variable as in "is
        // { } x". A type or a property inside makes it a different question, which is not
        // reported. It has its own id, so it can be configured apart from the operators.
        if (pattern is RecursivePatternSyntax { Type: null, PositionalPatternClause: null, PropertyPatternClause.Subpatterns.Count: 0 })
            Check(context, expression.Expression, "is { }", Patterns);
        if (pattern is ConstantPatternSyntax { Expression: LiteralExpressionSyntax { RawKind: (int)SyntaxKind.NullLiteralExpression } })
            Check(context, expression.Expression, expression.Pattern is UnaryPatternSyntax ? "is not null" : "is null");
    }

    private static void Check(SyntaxNodeAnalysisContext context, ExpressionSyntax value, string symbol, DiagnosticDescriptor? rule = null)
    {
        // What a search or factory has just returned lives or is not there at all.
        if (value is InvocationExpressionSyntax or ConditionalAccessExpressionSyntax { WhenNotNull: InvocationExpressionSyntax }) return;
        if (EngineTypes.Is(context.SemanticModel.GetTypeInfo(value, context.CancellationToken).Type, "EngineObject"))
            context.ReportDiagnostic(Diagnostic.Create(rule ?? Operators, context.Node.GetLocation(), symbol));
    }

    private static DiagnosticDescriptor Make(string id) => new(
        id,
        "Does not see destruction",
        "'{0}' does not see that an engine object was destroyed; compare it with == null or != null",
        "Engine",
        DiagnosticSeverity.Warning,
        true);
}
