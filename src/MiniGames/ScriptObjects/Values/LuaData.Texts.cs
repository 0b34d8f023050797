/*
 * Turns the values of a level into text and back. Give writes with ValueToJson: numbers and bools
 * plainly, vectors and colours in brackets, other things as JSON of an ObjWrap box. InitLua finds
 * the wanted type with TypeOf, and both it and SyncToLua read with JsonToValue, which tries the
 * plain form in Readers before the box. A new plain type needs an arm in ValueToJson and a reader
 * that agree. Static fields are filled from top to bottom, so wrapTypeDict has to stay below
 * Readers, whose keys it takes.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace DiviveZeri.lib_Ordwin;

// How values are written.
public partial class LuaData
{
    /// <summary>
    /// The comma parts the numbers, so a culture that writes 1.5 as "1,5" would turn one number
    /// into two.
    /// </summary>
    private static readonly CultureInfo Plain = CultureInfo.InvariantCulture;
    /// <summary>
    /// A copy of the shared options, so that the two settings here stay out of JsonStyle.Fields.
    /// InsistOnData looks at a type when the serializer prepares it, for writing as well as for
    /// reading.
    /// </summary>
    private static readonly JsonSerializerOptions Fields = new(JsonStyle.Fields)
    {
        PropertyNameCaseInsensitive = true, TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { InsistOnData } },
    };

    /// <summary>What modules may write for types that have no name in Lua.</summary>
    private static readonly Dictionary<string, Type> Names = new()
    {
        ["text"] = typeof(string), ["string"] = typeof(string), ["bool"] = typeof(bool), ["int"] = typeof(int), ["long"] = typeof(long),
        ["float"] = typeof(float), ["double"] = typeof(double),
    };

    /// <summary>Types with a plain form.</summary>
    private static readonly Dictionary<Type, Func<string, (bool, object?)>> Readers = new()
    {
        [typeof(bool)] = text => (bool.TryParse(text, out var value), value),
        [typeof(int)] = text => (int.TryParse(text, NumberStyles.Integer, Plain, out var value), value),
        [typeof(long)] = text => (long.TryParse(text, NumberStyles.Integer, Plain, out var value), value),
        [typeof(float)] = text => (float.TryParse(text, NumberStyles.Float, Plain, out var value), value),
        [typeof(double)] = text => (double.TryParse(text, NumberStyles.Float, Plain, out var value), value),
        [typeof(Vector3)] = text => (V3ConvertFromString(text, out var value), value),
        [typeof(Vector2)] = text => (V2ConvertFromString(text, out var value), value),
        [typeof(Vector4)] = text => (V4ConvertFromString(text, out var value), value),
        [typeof(Vector3Int)] = text => (V3IntConvertFromString(text, out var value), value),
        [typeof(Vector2Int)] = text => (V2IntConvertFromString(text, out var value), value),
        [typeof(Color)] = text => (ColorConvertFromString(text, out var value), value),
        [typeof(Color32)] = text => (Color32ConvertFromString(text, out var value), value),
    };

    /// <summary>The boxes in which all other types are written.</summary>
    public static readonly Dictionary<Type, Type> wrapTypeDict = new[]
    {
        typeof(string), typeof(Rect), typeof(Bounds), typeof(Gradient), typeof(List<int>), typeof(List<string>), typeof(List<Vector3>), typeof(List<Color>),
    }.Concat(Readers.Keys).ToDictionary(type => type, static type => typeof(ObjWrap<>).MakeGenericType(type));

    /// <summary>
    /// A string passes without quotes or escapes, and JsonToValue gives it back the same way. 1.5f
    /// becomes "1.5" and a Vector2 of 1 and 2.5 becomes "(1, 2.5)". A null matches no arm before
    /// Wrap, which throws on it.
    /// </summary>
    public static string ValueToJson(object value) => value switch
    {
        string text => text,
        bool or int or long or float or double => Convert.ToString(value, Plain)!,
        Vector2 v => Join("(", v.X, v.Y),
        Vector3 v => Join("(", v.X, v.Y, v.Z),
        Vector4 v => Join("(", v.X, v.Y, v.Z, v.W),
        Vector2Int v => $"({v.X}, {v.Y})",
        Vector3Int v => $"({v.X}, {v.Y}, {v.Z})",
        Color c => Join("RGBA(", c.R, c.G, c.B, c.A),
        Color32 c => $"RGBA({c.R}, {c.G}, {c.B}, {c.A})",
        _ => Wrap(value),
    };

    /// <summary>
    /// Gives null for a value type that is not registered and throws when neither form can be read,
    /// so a caller has to expect both.
    /// </summary>
    public static object? JsonToValue(string json, Type type)
    {
        if (!wrapTypeDict.TryGetValue(type, out var wrap))
        {
            if (type.IsValueType)
            {
                Log.Error($"msut register {type.FullName} in wrapTypeDict, because it is value type!");
                return null;
            }

            // A class gets its box when it is first asked for; the entry then serves later calls.
            wrapTypeDict[type] = wrap = typeof(ObjWrap<>).MakeGenericType(type);
        }

        if (type == typeof(string)) return json;
        // A text that the reader refuses is not lost yet: it may be the JSON of a box, which is
        // tried next. "abc" for an int fails there too and ends in the catch.
        if (Readers.TryGetValue(type, out var read) && read(json) is (true, var value)) return value;
        try
        {
            return ((IObjWrap)JsonSerializer.Deserialize(json, wrap, Fields)!).GetObj();
        }
        catch (Exception error)
        {
            // The log names type and text, which the exception may lack. It is thrown on, and as
            // InitLua does not catch it, the values after this one stay unwritten.
            Log.Error($"{error.Message} : {type.Name} : {json}");
            throw;
        }
    }

    /// <summary>
    /// The start of 1 skips the opening bracket, and Parts drops the closing one: "(1, 2.5)" leaves
    /// "1, 2.5". On failure the value is the default and the result false.
    /// </summary>
    public static bool V2ConvertFromString(string? text, out Vector2 value) => Done(Floats(text, 1, 2), v => new(v[0], v[1]), out value);
    public static bool V3ConvertFromString(string? text, out Vector3 value) => Done(Floats(text, 1, 3), v => new(v[0], v[1], v[2]), out value);
    public static bool V4ConvertFromString(string? text, out Vector4 value) => Done(Floats(text, 1, 4), v => new(v[0], v[1], v[2], v[3]), out value);
    /// <summary>
    /// "RGBA(" has five characters, hence the start of 5.
    /// </summary>
    public static bool ColorConvertFromString(string? text, out Color value) => Done(Floats(text, 5, 4), v => new(v[0], v[1], v[2], v[3]), out value);
    public static bool V2IntConvertFromString(string? text, out Vector2Int value) => Done(Wholes(text, 1, 2), v => new(v[0], v[1]), out value);
    public static bool V3IntConvertFromString(string? text, out Vector3Int value) => Done(Wholes(text, 1, 3), v => new(v[0], v[1], v[2]), out value);

    /// <summary>
    /// Each part must fit a byte: "RGBA(255, 300, 0, 0)" is refused as a whole, not cut to 255.
    /// </summary>
    public static bool Color32ConvertFromString(string? text, out Color32 value) =>
        Done(Parts<byte>(text, 5, 4, (part, style, culture) => byte.TryParse(part, style, culture, out var number) ? number : null),
            v => new(v[0], v[1], v[2], v[3]), out value);

    /// <summary>
    /// A module gives either the type itself, as with Vector3, or one of the names in Names.
    /// Anything else, a missing type included, throws and ends InitLua.
    /// </summary>
    private static Type TypeOf(object? handle) => handle switch
    {
        Type type => type,
        string name when Names.TryGetValue(name, out var type) => type,
        _ => throw new ArgumentException($"'{handle}' is no type that a level can give."),
    };

    /// <summary>
    /// Scripts choose the type. Data begins empty; whatever else a text could make, such as a device with all folders of the system, is out of their reach.
    /// </summary>
    private static void InsistOnData(JsonTypeInfo info)
    {
        // CreateObject is null for a class without a public constructor that takes nothing. Lists
        // are of another kind and pass, as do value types and abstract ones.
        if (info is { Kind: JsonTypeInfoKind.Object, CreateObject: null, Type: { IsValueType: false, IsAbstract: false } })
            throw new NotSupportedException($"No text makes a {info.Type.Name}.");
    }

    private static string Join(string start, params ReadOnlySpan<float> numbers)
    {
        var text = start;
        for (var i = 0; i < numbers.Length; i++) text += (i > 0 ? ", " : "") + numbers[i].ToString(Plain);
        return text + ")";
    }

    private static string Wrap(object value)
    {
        // The box is made for the type that the value has at run time, so the reader must be asked
        // for that same type.
        var wrap = (IObjWrap)Activator.CreateInstance(typeof(ObjWrap<>).MakeGenericType(value.GetType()))!;
        wrap.SetObj(value);
        // The type is passed along because IObjWrap itself has no field to write.
        return JsonSerializer.Serialize(wrap, wrap.GetType(), Fields);
    }

    /// <summary>
    /// Leaves aside the style that Parts hands over: Integer would refuse the point in "2.5".
    /// </summary>
    private static float[]? Floats(string? text, int start, int count) =>
        Parts<float>(text, start, count, (part, _, culture) => float.TryParse(part, NumberStyles.Float, culture, out var number) ? number : null);

    /// <summary>
    /// Keeps the style, so "(1.5, 2)" gives nothing instead of rounding.
    /// </summary>
    private static int[]? Wholes(string? text, int start, int count) =>
        Parts<int>(text, start, count, (part, style, culture) => int.TryParse(part, style, culture, out var number) ? number : null);

    /// <summary>The numbers between the brackets; nothing when one is wrong, or there are too few or too many.</summary>
    private static T[]? Parts<T>(string? text, int start, int count, Func<string, NumberStyles, CultureInfo, T?> read) where T : struct
    {
        // The range below needs at least one character beyond the start. "(" stops here; "()"
        // passes, yields one empty part and fails by the count.
        if (text is null || text.Length <= start) return null;
        var parts = text[start..^1].Split(',', StringSplitOptions.TrimEntries);
        var numbers = new T[count];
        if (parts.Length != count) return null;
        for (var i = 0; i < count; i++)
        {
            if (read(parts[i], NumberStyles.Integer, Plain) is not { } number) return null;
            numbers[i] = number;
        }

        return numbers;
    }

    /// <summary>
    /// Calls make only with numbers that are there, so the makers may index them without a check.
    /// </summary>
    private static bool Done<T, TNumber>(TNumber[]? numbers, Func<TNumber[], T> make, out T value) where T : struct
    {
        value = numbers is null ? default : make(numbers);
        return numbers is not null;
    }
}
