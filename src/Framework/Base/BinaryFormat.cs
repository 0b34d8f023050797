/*
 * Wraps a record in a JSON object with a single property: its name is the record's type, its value
 * the record itself. Both directions look the type up by name in one shared table, which starts
 * with basic types and grows through Register, so a type must be registered before it is first
 * written or read. Writing throws for an unknown type; reading logs any failure and returns null.
 */
using System.Text.Json;

/// <summary>
/// Turns records into bytes and back. Only types that were made known come back: bytes from outside never choose what is created.
/// </summary>
public class BinaryFormat
{
    private static readonly JsonSerializerOptions Options = new() { IncludeFields = true };
    private static readonly Dictionary<string, Type> Known = new[]
    {
        typeof(bool), typeof(int), typeof(long), typeof(double), typeof(string), typeof(byte[]),
        typeof(string[]), typeof(List<string>), typeof(Dictionary<string, string>),
    }.ToDictionary(type => type.ToString());

    /// <summary>Lets records of this type be written and read.</summary>
    [NotForScripts]
    public static void Register(Type type)
    {
        lock (Known) Known[type.ToString()] = type;
    }

    public static byte[] Serialize(object Urobject)
    {
        // The runtime type counts, not the declared one: the int 5 becomes {"System.Int32":5}.
        var name = Urobject.GetType().ToString();
        if (Find(name) is null) throw new ArgumentException($"{name} is no known record type.");
        return JsonSerializer.SerializeToUtf8Bytes(new Dictionary<string, object> { [name] = Urobject }, Options);
    }

    public static object? Deserialize(byte[] bytes, int index, int size)
    {
        try
        {
            // The buffer may be longer than its record. The size is cut to what follows index, and
            // zeros at the end are dropped because the JSON parser would refuse them.
            var content = bytes.AsMemory(index, Math.Min(size, bytes.Length - index)).TrimEnd((byte)0);
            using var document = JsonDocument.Parse(content);
            var record = document.RootElement.EnumerateObject().Single();
            var type = Find(record.Name) ?? throw new InvalidDataException($"{record.Name} is no known record type.");
            return record.Value.Deserialize(type, Options);
        }
        catch (Exception error)
        {
            Log.Error($"Deserialize error:{error.StackTrace}{error}");
            return null;
        }
    }

    private static Type? Find(string name)
    {
        lock (Known) return Known.GetValueOrDefault(name);
    }
}
