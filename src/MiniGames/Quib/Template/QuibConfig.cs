using System.Text.Json;

namespace Quib;

/// <summary>What a game remembers of its player.</summary>
public sealed class PlayerData
{
    public bool isCompletedTutorialOne { get; set; }
}

/// <summary>The tables of a game, and what it remembers of its player. Derive it for a game, as <c>ConfigMgr</c>.</summary>
public abstract class QuibConfig : QuibMonoSingleton
{
    public string gameVersion = "1.0";

    public PlayerData playerData { get; private set; } = new();

    private string Key => $"{gameVersion}:{Root.SavePath}:playerData";

    public void SavePlayerConfig()
    {
        World.Device.Preferences.Set(Key, JsonSerializer.Serialize(playerData));
        World.Device.Preferences.SaveSoon();
    }

    protected override void OnStart()
    {
        try
        {
            playerData = JsonSerializer.Deserialize<PlayerData>(World.Device.Preferences.GetText(Key, "{}")) ?? new();
        }
        catch (JsonException error)
        {
            Log.Warn($"What was saved of the player cannot be read: {error.Message}");
        }
    }
}

/// <summary>The same for a game with a table of its levels.</summary>
public abstract class QuibConfig<TLevel> : QuibConfig
{
    public TextAsset? levelCfgText;

    public List<TLevel> levelConfigs { get; } = [];

    protected abstract TLevel Read(string[] cells);

    protected override void OnStart()
    {
        base.OnStart();
        Root.WhenReady(() =>
        {
            if (levelCfgText != null) levelConfigs.AddRange(QuibTable.Parse(levelCfgText.Text).Rows.Select(Read));
        });
    }
}
