using System.Text.Json;
using System.Text.Json.Nodes;

namespace Brisk;

/// <summary>Settings of the running game by name, as they stand in files. Each game derives its own.</summary>
public abstract class GameConfigs
{
    private static readonly PerGame<Dictionary<string, JsonNode>> Known = new(() => []);

    public static Dictionary<string, JsonNode> JsonDatas => Known.Value;

    /// <summary>Says nothing when there is no such setting.</summary>
    public static void GetConfigById(string configName, int id, Action<JsonNode?> callback)
    {
        if (JsonDatas.TryGetValue(configName, out var config)) callback(config[id.ToString()]);
    }

    /// <summary>Loads a file once.</summary>
    /// <param name="done">Gets null when there is no such file, or when it is none.</param>
    protected static void Load(GameSession session, string configName, string path, Action<JsonNode?> done)
    {
        if (JsonDatas.TryGetValue(configName, out var known))
        {
            done(known);
            return;
        }

        session.Load(path, asset =>
        {
            if (Parse(asset) is { } config) JsonDatas[configName] = config;
            done(JsonDatas.GetValueOrDefault(configName));
        });
    }

    private static JsonNode? Parse(EngineObject? asset)
    {
        if (asset is not TextAsset text) return null;
        try
        {
            return JsonNode.Parse(text.Text, documentOptions: JsonStyle.Document);
        }
        catch (JsonException error)
        {
            Log.Error($"{text.Name}: {error.Message}");
            return null;
        }
    }
}
