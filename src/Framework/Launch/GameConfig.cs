/*
 * Reads the game_config table when the object is made and answers lookups from it; a missing table
 * counts as empty, so callers get their defaults.
 */
using Zuz.GameUp;

/// <summary>The settings that this build of the program came with.</summary>
[NotPatchable]
public class GameConfig
{
    private static GameConfig? instance;

    private readonly Dictionary<string, object?> gameConfig = JsonTable.Find("game_config") ?? [];

    public static GameConfig Instance() => instance ??= new();

    public bool TryGetBool(string key, bool defaultValue) => gameConfig.ContainsKey(key) ? gameConfig.IsTrue(key) : defaultValue;

    public string TryGetString(string key, string defaultValue) => gameConfig.Text(key) ?? defaultValue;
}
