/*
 * Writes the stored fields of an object as differences from a new one, and reads them back onto a
 * new one. Of builds a layout for a type and keeps it; RecordCodec calls its Write and Read, and
 * these call the codecs of the fields, which may lead back here for records within. Read begins
 * with reflection and changes to compiled code once a type was read often; both have to take the
 * same bytes in the same order.
 */
using System.Collections.Concurrent;
using System.Linq.Expressions;
using System.Reflection;

namespace Engine;

/// <summary>
/// The stored fields of a class as bytes. Before each eight fields stands a byte that says which of them differ from a new object;
/// only those follow.
/// Classes that are read often get compiled code, made on another thread, as copying has it.
/// </summary>
internal sealed class RecordLayout
{
    private const int ReadsBeforeCompiling = 100;

    private static readonly ConcurrentDictionary<Type, RecordLayout> Known = new();

    /// <summary>
    /// Null until the other thread is done. Reads go on by reflection meanwhile, so it may appear
    /// at any moment.
    /// </summary>
    private Action<object, StoreReader>? compiled;
    private int reads;

    private RecordLayout(Type type)
    {
        Shape = TypeShape.Of(type);
        Fields = [.. Shape.Fields.Select(field => new Entry(PlainName(field), field, Codec.Of(field.FieldType)))];
        // For BundleEntry this has lines such as "Name text" and "Needs [text]".
        Schema = string.Join('\n', Fields.Select(field => $"{field.Name} {field.Codec.Kind}"));
    }

    public TypeShape Shape { get; }
    public Entry[] Fields { get; }

    /// <summary>A line for each field. Equal texts mean that the bytes can be read as they are.</summary>
    public string Schema { get; }

    public sealed record Entry(string Name, FieldInfo Info, Codec Codec);

    public static RecordLayout Of(Type type) =>
        Known.TryGetValue(type, out var layout) ? layout : Known.GetOrAdd(type, static type => new RecordLayout(type));

    /// <summary>That of the property where the compiler made the field.</summary>
    public static string PlainName(FieldInfo field) => field.Name.StartsWith('<') ? field.Name[1..field.Name.IndexOf('>')] : field.Name;

    public void Write(StoreWriter to, object source)
    {
        var defaults = to.Defaults(this);
        var marks = 0;
        for (var i = 0; i < Fields.Length; i++)
        {
            if (i % 8 == 0)
            {
                marks = to.Length;
                to.Raw((byte)0);
            }

            var start = to.Length;
            try
            {
                Fields[i].Codec.WriteObject(to, Fields[i].Info.GetValue(source));
            }
            catch (ArgumentException error)
            {
                // Each level puts its own field in front, so the message shows the way down to the
                // value.
                throw new ArgumentException($"{Shape.Type.Name}.{Fields[i].Name}: {error.Message}", error);
            }

            // A field is written first and taken back if its bytes equal the default. Where only
            // fields 0 and 9 of 10 differ, what stays is a mark byte 1, field 0, a mark byte 2 and
            // field 9.
            if (to.Data[start..].SequenceEqual(defaults[i])) to.Cut(start);
            else to.Data[marks] |= (byte)(1 << i % 8);
        }
    }

    public void Read(StoreReader from, object target)
    {
        // Compiled code does not set Field, so a traced read has to go the slow way.
        if (compiled is { } fast && !from.IsTracing)
        {
            fast(target, from);
            return;
        }

        var marks = 0;
        for (var i = 0; i < Fields.Length; i++)
        {
            if (i % 8 == 0) marks = from.Raw<byte>();
            // An unmarked field has no bytes and keeps what the target holds, so the target has to
            // be a new object.
            if ((marks & 1 << i % 8) == 0) continue;
            from.Field = $"{Shape.Type.Name}.{Fields[i].Name}";
            Fields[i].Info.SetValue(target, Fields[i].Codec.ReadObject(from));
        }

        // Testing for equality lets one read alone start the work. Reflection can set a readonly
        // field but an expression cannot assign it, so types with such fields stay with
        // reflection.
        if (Interlocked.Increment(ref reads) == ReadsBeforeCompiling && !Array.Exists(Fields, field => field.Info.IsInitOnly))
            _ = Task.Run(() => compiled = Compile());
    }

    private Action<object, StoreReader> Compile()
    {
        var target = Expression.Parameter(typeof(object));
        var from = Expression.Parameter(typeof(StoreReader));
        var marks = Expression.Variable(typeof(int));
        var steps = new List<Expression>();
        // Unbox refers to the inside of the box, so a struct is changed in place; a conversion
        // would fill a copy.
        var typed = Shape.Type.IsValueType ? (Expression)Expression.Unbox(target, Shape.Type) : Expression.Variable(Shape.Type);
        if (typed is ParameterExpression variable) steps.Add(Expression.Assign(variable, Expression.Convert(target, Shape.Type)));
        for (var i = 0; i < Fields.Length; i++)
        {
            if (i % 8 == 0)
                steps.Add(Expression.Assign(marks,
                    Expression.Convert(Expression.Call(from, nameof(StoreReader.Raw), [typeof(byte)]), typeof(int))));
            var info = Fields[i].Info;
            var codec = Fields[i].Codec;
            // This is the typed Read, which spares boxing each value.
            var read = Expression.Call(Expression.Constant(codec), codec.GetType().GetMethod("Read")!, from);
            steps.Add(Expression.IfThen(
                Expression.NotEqual(Expression.And(marks, Expression.Constant(1 << i % 8)), Expression.Constant(0)),
                Expression.Assign(Expression.Field(typed, info), Expression.Convert(read, info.FieldType))));
        }

        steps.Add(Expression.Empty());
        return Expression.Lambda<Action<object, StoreReader>>(
            Expression.Block(typed is ParameterExpression local ? [marks, local] : [marks], steps), target, from).Compile();
    }
}
