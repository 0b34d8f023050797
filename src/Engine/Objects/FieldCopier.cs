using System.Collections;
using System.Linq.Expressions;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Copies the stored fields from one object to another of the same class. The first copies go through reflection, which costs
/// nothing to begin with; a class that is copied often gets compiled code, made on another thread.
/// </summary>
internal sealed class FieldCopier(TypeShape shape)
{
    private const int CopiesBeforeCompiling = 100;
    private const int Few = 32;

    private static readonly MethodInfo TwinMethod = typeof(FieldCopier)
        .GetMethod(nameof(Twin), BindingFlags.Static | BindingFlags.NonPublic)!;
    private static readonly MethodInfo DeepMethod = typeof(FieldCopier)
        .GetMethod(nameof(Deep), BindingFlags.Static | BindingFlags.NonPublic)!;

    private Action<object, object>? compiled;
    private int copies;

    /// <summary>The work on the fast way, once it has begun.</summary>
    public Task? Compiling { get; private set; }

    public void Copy(object source, object target)
    {
        if (compiled is { } fast)
        {
            fast(source, target);
            return;
        }

        foreach (var field in shape.Fields) field.SetValue(target, Deep(field.GetValue(source)));
        if (++copies == CopiesBeforeCompiling) Compiling = Task.Run(() => compiled = Compile());
    }

    /// <summary>Re-aims a reference that points into the tree being copied; others are shared.</summary>
    private static EngineObject? Twin(EngineObject? value) => value is null ? null : value.Twin ?? value;

    private static object? Deep(object? value)
    {
        switch (value)
        {
            case null or string: return value;
            case EngineObject link: return Twin(link);
            case Array array:
                var copy = (Array)array.Clone();
                if (!IsFlat(array.GetType().GetElementType()!))
                    for (var i = 0; i < copy.Length; i++) copy.SetValue(Deep(copy.GetValue(i)), i);
                return copy;
            case IDictionary map:
                var entries = (IDictionary)EmptyLike(map);
                foreach (DictionaryEntry entry in map) entries.Add(Deep(entry.Key)!, Deep(entry.Value));
                return entries;
            case IList list:
                var items = (IList)EmptyLike(list);
                foreach (var item in list) items.Add(Deep(item));
                return items;
        }

        if (IsFlat(value.GetType())) return value;
        var fields = TypeShape.Of(value.GetType());
        var record = value.GetType().IsValueType ? RuntimeHelpers.GetObjectValue(value) : fields.Create();
        if (fields.HasHooks) ((IStoredHooks)value).OnBeforeStore();
        fields.Copier.Copy(value, record);
        if (fields.HasHooks) ((IStoredHooks)record).OnAfterLoad();
        return record;
    }

    /// <summary>A constructor that is told the size is looked up anew each time, which is worth it only for much.</summary>
    private static object EmptyLike(ICollection value) =>
        (value.Count <= Few ? Activator.CreateInstance(value.GetType()) : Activator.CreateInstance(value.GetType(), value.Count))!;

    /// <summary>Whether a plain assignment copies it whole.</summary>
    private static bool IsFlat(Type type) => type == typeof(string) || (type.IsValueType && !TypeShape.IsRecord(type));

    private Action<object, object> Compile()
    {
        var source = Expression.Parameter(typeof(object));
        var target = Expression.Parameter(typeof(object));
        var from = Expression.Variable(shape.Type);
        var to = Expression.Variable(shape.Type);
        if (shape.Type.IsValueType)
            return (a, b) =>
            {
                foreach (var field in shape.Fields) field.SetValue(b, Deep(field.GetValue(a)));
            };

        var steps = new List<Expression>
        {
            Expression.Assign(from, As(source, shape.Type)),
            Expression.Assign(to, As(target, shape.Type)),
        };
        foreach (var field in shape.Fields)
        {
            Expression value = Expression.Field(from, field);
            if (typeof(EngineObject).IsAssignableFrom(field.FieldType))
                value = As(Expression.Call(TwinMethod, value), field.FieldType);
            else if (!IsFlat(field.FieldType))
                value = As(Expression.Call(DeepMethod, Expression.Convert(value, typeof(object))), field.FieldType);
            steps.Add(Expression.Assign(Expression.Field(to, field), value));
        }

        return Expression.Lambda<Action<object, object>>(Expression.Block([from, to], steps), source, target).Compile();
    }

    /// <summary>A cast without a check: a copy is always of its original's class.</summary>
    private static Expression As(Expression value, Type type) =>
        type.IsValueType ? Expression.Convert(value, type) : Expression.Call(typeof(Unsafe), nameof(Unsafe.As), [type], value);
}
