using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Morvane;

public static partial class Utility
{
    private static readonly char[] Slashes = ['/', '\\'];

    public static class File
    {
        public static string ReadFileAllText(string path) => ReadTextRegular(ReadFileAllBytes(path));

        public static byte[] ReadFileAllBytes(string path) =>
            OwnFile.Exists(path) ? OwnFile.ReadAllBytes(path) : throw new MorvaneFrameworkException("File Not Found");

        /// <summary>With or without a mark at its beginning.</summary>
        public static string ReadTextRegular(byte[] bytes) => new TextAsset(bytes).Text;

        /// <summary>Whatever happens meanwhile, the file is whole.</summary>
        public static void WriteFileAllText(string path, string content) =>
            OwnFile.Replace(path, [.. Encoding.UTF8.Preamble, .. Encoding.UTF8.GetBytes(content)]);
    }

    /// <summary>Ways through folders, however they are written: "/" comes out.</summary>
    public static class Path
    {
        public static string[]? GetUnits(string? str) => str?.Split(Slashes, StringSplitOptions.RemoveEmptyEntries);

        public static string? BuildString(params IEnumerable<string>[]? unitsArr) =>
            unitsArr is null ? null : string.Join('/', unitsArr.SelectMany(units => units));

        public static string? RegularPath(string? path) => string.IsNullOrEmpty(path) ? path : Combine(path);

        public static string Combine(params string[] parts) => string.Join('/', parts.SelectMany(part => GetUnits(part) ?? []));

        public static string? Last(string? str) => GetUnits(str) is { } units ? units.LastOrDefault("") : null;

        /// <summary>Some steps up.</summary>
        public static string? Back(string? str, int num = 1) => GetUnits(str) is { } units ? string.Join('/', units.SkipLast(num)) : null;
    }

    /// <summary>
    /// Writes objects down. What was written with its class is only read again if that class is known here: a file makes nothing else.
    /// </summary>
    public static class Serialization
    {
        private const string TypeKey = "$type", TableStart = "System.Collections.Generic.Dictionary`2[[System.String,";

        /// <summary>As older files name it; what follows differs from system to system.</summary>
        private const string TableName = TableStart + " mscorlib],[System.String, mscorlib]], mscorlib";

        private static readonly HashSet<Type> Records = [];

        /// <summary>From now on texts with that class can be read.</summary>
        public static void Know<T>() where T : new() => Records.Add(typeof(T));

        public static string Serialize_Json_ContentOnly(object obj) => JsonSerializer.Serialize(obj, JsonStyle.Fields);

        public static T? Deserialize_Json_ContentOnly<T>(string jsonStr) => JsonSerializer.Deserialize<T>(jsonStr, JsonStyle.Fields);

        /// <summary>With its class. It must be a table of texts, or a known record.</summary>
        public static string Serialize_Json(object obj)
        {
            var type = obj.GetType();
            var name = obj is Dictionary<string, string> ? TableName
                : Records.Contains(type) ? $"{type.FullName}, {type.Assembly.GetName().Name}" : throw Unknown(type.FullName);
            var content = JsonSerializer.SerializeToNode(obj, JsonStyle.Fields)!.AsObject();
            content.Insert(0, TypeKey, name);
            return content.ToJsonString();
        }

        /// <exception cref="JsonException">The text is damaged.</exception>
        public static object? Deserialize_Json(string jsonStr)
        {
            try
            {
                var content = JsonNode.Parse(jsonStr, documentOptions: JsonStyle.Document) as JsonObject;
                if (content?[TypeKey]?.GetValue<string>() is not { } name) throw Unknown(null);
                var type = name.StartsWith(TableStart) && name.IndexOf("[System.String,", TableStart.Length, StringComparison.Ordinal) > 0
                    ? typeof(Dictionary<string, string>)
                    : Records.FirstOrDefault(record => record.FullName == name.Split(',')[0]) ?? throw Unknown(name);
                content.Remove(TypeKey);
                return content.Deserialize(type, JsonStyle.Fields);
            }
            catch (System.Exception error) when (error is ArgumentException or InvalidOperationException)
            {
                // One digit is enough to have a name twice, and then nothing can be found by it.
                throw new JsonException(error.Message, error);
            }
        }

        /// <inheritdoc cref="Serialize_Json"/>
        public static byte[] Serialize_Binary(object obj) => Encoding.UTF8.GetBytes(Serialize_Json(obj));

        public static object? Deserialize_Binary(byte[] arr) => Deserialize_Json(Encoding.UTF8.GetString(arr));

        private static MorvaneFrameworkException Unknown(string? type) => new($"'{type}' can't be kept in a file.");
    }
}
