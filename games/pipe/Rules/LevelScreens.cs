namespace BriskShuiGuanNew;

/// <summary>Buttons for gardens that are scenes of their own, numbered from 1.</summary>
public sealed class ui : Component
{
    internal const string LevelKey = "level";
    internal const int LastLevel = 30;

    public SceneObject? privacyPolicy;

    /// <summary>Where one reads what is kept of a player.</summary>
    public string privacyAddress = "";

    public static ui? instance => Only<ui>.Instance;

    /// <summary>Beyond the last one it is any.</summary>
    public void nextlevel()
    {
        var memory = World.Device.Preferences;
        var level = memory.GetInt(LevelKey);
        if (level > LastLevel)
        {
            World.Scenes.Load(World.Dice.Range(1, LastLevel + 1));
            Log.Info($"{level}");
            memory.Set(LevelKey, level + 1);
            return;
        }

        var next = World.Scenes.Current!.Index + 1;
        memory.Set(LevelKey, next);
        World.Scenes.Load(next);
    }

    public void restart() => World.Scenes.Load(World.Scenes.Current!);

    public void PP() => World.Device.OpenAddress(privacyAddress);

    public void Ads() { }

    public void Vibrations() { }

    protected override void OnCreate() => Only<ui>.Instance = this;

    protected override void OnStart()
    {
        if (privacyPolicy != null) privacyPolicy.SetActive(false);
    }
}

/// <summary>Goes to the garden that the player has come to.</summary>
public sealed class levelloder : Component
{
    protected override void OnStart()
    {
        var memory = World.Device.Preferences;
        if (memory.GetInt(ui.LevelKey) < ui.LastLevel)
        {
            World.Scenes.Load(memory.GetInt(ui.LevelKey, 1));
            return;
        }

        World.Scenes.Load(World.Dice.Range(1, ui.LastLevel + 1));
        Log.Info($"{memory.GetInt(ui.LevelKey)}");
    }
}

/// <summary>On a text that tells the level.</summary>
public sealed class levelnumber : Component
{
    protected override void OnStart() => Get<Text>()!.Content = $"level {World.Device.Preferences.GetInt(ui.LevelKey, 1)}";
}

public sealed class rotater : Component
{
    [field: NotStored] public bool over { get; private set; }

    protected override void OnStart() => over = true;
}
