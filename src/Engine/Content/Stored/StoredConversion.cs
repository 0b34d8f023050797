/*
 * Turns loosely read values, which know their stored kind but no C# type, into the types that
 * fields have now. Fill walks the stored fields and asks TryFit for each; TryFit goes by the form
 * of the value, and comes back to Fill for nested records and to itself for the entries of lists
 * and maps. A field whose value does not fit is reported through dropped and keeps what it had.
 */
using System.Collections;
using System.Globalization;

namespace Engine;

/// <summary>Fills today's types with what older ones have left: by field name, as far as the values fit.</summary>
internal static class StoredConversion
{
    public static void Fill(object target, LooseRecord record, Action<string> dropped)
    {
        var layout = RecordLayout.Of(target.GetType());
        foreach (var (name, value) in record.Fields)
        {
            var field = Array.Find(layout.Fields, field => field.Name == name);
            if (field is not null && TryFit(value, field.Info.FieldType, dropped, out var fitting)) field.Info.SetValue(target, fitting);
            else dropped($"{record.Type.Name}.{name}, {value.Kind.Text}");
        }
    }

    private static bool TryFit(LooseValue value, Type type, Action<string> dropped, out object? result)
    {
        result = null;
        if (value is { Value: LooseRecord record }) return TryFit(record, type, dropped, out result);
        // A list or map that is null has a Count of -1 and goes on to the null case below.
        if (value.Count >= 0 && (value.Items is not null || value.Bytes is not null) && value.Kind.Item is not null)
            return TryFitItems(value, type, dropped, out result);
        if (value.Bytes is { } bytes)
        {
            var codec = Codec.Of(type);
            // Plain bytes do not tell what they mean, so they fit only where the text of the kind
            // is the same; an equal size is not enough.
            if (codec.Kind != value.Kind.Text) return false;
            result = codec.ReadObject(new(bytes, 0, bytes.Length));
            return true;
        }

        if (value.Value is null) return !type.IsValueType;
        if (value.Value is EngineObject link)
        {
            // Where an object was linked and a component is wanted now, the object's component of
            // that type is taken, if there is one.
            result = type.IsInstanceOfType(link) ? link : typeof(Component).IsAssignableFrom(type)
                ? (link as SceneObject)?.Get(type) : null;
            return result is not null;
        }

        if (type.IsInstanceOfType(value.Value)) result = value.Value;
        else if (value.Value is string || !type.IsValueType) return false;
        else if (type.IsEnum) result = Enum.ToObject(type, Convert.ToInt64(value.Value, CultureInfo.InvariantCulture));
        else
        {
            try
            {
                // ChangeType rounds and checks the range: 2.6 becomes 3 in an int, while 300 is
                // too much for a byte and is refused.
                result = Convert.ChangeType(value.Value, type, CultureInfo.InvariantCulture);
            }
            catch (Exception error) when (error is InvalidCastException or OverflowException)
            {
                return false;
            }
        }

        return true;
    }

    private static bool TryFit(LooseRecord record, Type type, Action<string> dropped, out object? result)
    {
        result = null;
        // The stored type wins if it still exists and fits the field; otherwise the field's own
        // type takes the values by name.
        var actual = record.Type.Type is { } known && type.IsAssignableFrom(known) ? known : type;
        if (actual.IsAbstract || !actual.IsDefined(typeof(StoredAttribute), true)) return false;
        var shape = TypeShape.Of(actual);
        result = shape.Create();
        Fill(result, record, dropped);
        if (shape.HasHooks) ((IStoredHooks)result).OnAfterLoad();
        return true;
    }

    private static bool TryFitItems(LooseValue value, Type type, Action<string> dropped, out object? result)
    {
        result = null;
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Dictionary<,>))
        {
            var map = (IDictionary)Activator.CreateInstance(type)!;
            var kinds = type.GetGenericArguments();
            // Items holds keys and values in turn, hence the steps of two. One entry that does not
            // fit refuses the whole map.
            for (var i = 0; value.Items is { } pairs && i + 1 < pairs.Count; i += 2)
            {
                if (!TryFit(pairs[i], kinds[0], dropped, out var key) || key is null
                    || !TryFit(pairs[i + 1], kinds[1], dropped, out var item)) return false;
                // Of equal keys the last one stays, where Add would throw.
                map[key] = item;
            }

            result = map;
            return true;
        }

        var element = type.IsArray ? type.GetElementType() : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>)
            ? type.GetGenericArguments()[0] : null;
        if (element is null) return false;
        var items = Array.CreateInstance(element, value.Count);
        // A block holds its entries without gaps, so they are read one after the other: [i32] with
        // a Count of 3 is three reads of 4 bytes.
        var block = value.Bytes is { } bytes ? new StoreReader(bytes, 0, bytes.Length) : null;
        for (var i = 0; i < value.Count; i++)
        {
            if (!TryFit(block is null ? value.Items![i] : value.Kind.Item!.Read(block), element, dropped, out var item)) return false;
            items.SetValue(item, i);
        }

        // As items is declared as Array, it goes as one single argument to the list's constructor
        // that takes a sequence.
        result = type.IsArray ? items : Activator.CreateInstance(type, items);
        return true;
    }
}
