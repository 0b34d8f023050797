/*
 * Builds, for a class, a compiled function that folds its public fields into one int, so that a
 * caller can tell by comparing two sums whether a field has changed. Equal sums do not prove equal
 * values, since different values may meet in one number.
 */
using System.Collections;
using System.Linq.Expressions;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Makes one number of the values of all public fields, without allocating anything.</summary>
internal static class FieldSum
{
    private const int Factor = 16777619;

    private static readonly MethodInfo Identity = typeof(RuntimeHelpers).GetMethod(nameof(RuntimeHelpers.GetHashCode), [typeof(object)])!;
    private static readonly MethodInfo Length = ((Func<ICollection?, int>)LengthOf).Method;

    public static Func<object, int> Compile(TypeShape shape)
    {
        var target = Expression.Parameter(typeof(object));
        var typed = Expression.Variable(shape.Type);
        return Expression.Lambda<Func<object, int>>(
            Expression.Block([typed], Expression.Assign(typed, Expression.Convert(target, shape.Type)), Sum(typed, shape)), target).Compile();
    }

    private static int LengthOf(ICollection? list) => list?.Count ?? 0;

    /// <summary>
    /// Each step is (sum ^ field) * Factor, so the order of fields counts and overflow simply
    /// wraps. One int field holding 2 gives (0 ^ 2) * 16777619 = 33555238; no public fields give 0.
    /// </summary>
    private static Expression Sum(Expression owner, TypeShape shape) => shape.Fields.Where(static field => field.IsPublic)
        .Aggregate((Expression)Expression.Constant(0), (sum, field) =>
            Expression.Multiply(Expression.ExclusiveOr(sum, Of(Expression.Field(owner, field))), Expression.Constant(Factor)));

    private static Expression Of(Expression value)
    {
        if (value.Type.IsEnum) return Expression.Convert(value, typeof(int));
        if (value.Type.IsValueType)
            return TypeShape.IsRecord(value.Type) ? Sum(value, TypeShape.Of(value.Type)) : Expression.Call(value, nameof(GetHashCode), []);
        var identity = Expression.Call(Identity, value);
        // References count by identity, not content. A collection adds its length, so an item
        // added to the same list shows, but one replaced in place does not.
        return typeof(ICollection).IsAssignableFrom(value.Type) ? Expression.Add(identity, Expression.Call(Length, value)) : identity;
    }
}
