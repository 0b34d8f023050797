namespace RurireziVodevezod;

/// <summary>Writes one of the game's own words on a sign.</summary>
public sealed class TextType : Component
{
    public TipType type = TipType.HeadTip;

    public string GetText() => type switch
    {
        TipType.LevelTitle => RurireziVodevezodEnter.LevelTitle,
        TipType.HeadTip => RurireziVodevezodEnter.HeadTip,
        TipType.RoleTip => RurireziVodevezodEnter.RoleTip,
        TipType.MeterTip => RurireziVodevezodEnter.MeterTip,
        TipType.LastTip => RurireziVodevezodEnter.LastTip,
        TipType.OkTip => RurireziVodevezodEnter.OkTip,
        TipType.BattleTip => RurireziVodevezodEnter.BattleTip,
        TipType.ForceTip => RurireziVodevezodEnter.ForceTip,
        TipType.AngleTip => RurireziVodevezodEnter.AngleTip,
        _ => "",
    };

    protected override void OnCreate() => Get<Text>()!.Content = GetText();
}

/// <summary>The hour of a level: it colours the town, and what flies up where a shot lands.</summary>
public sealed class SceneType : Component
{
    public RoadType type = RoadType.Cyan;
}

/// <summary>How far somebody is who is out of sight, at his edge of the screen.</summary>
public sealed class Distance : Component
{
    public Text Label = null!;
    public Image icon = null!;

    private int shown = -1;

    public void Show(float meters)
    {
        Object.SetActive(true);
        if (shown == (int)meters) return;
        shown = (int)meters;
        Label.Content = $"{shown}{RurireziVodevezodEnter.MeterTip}";
    }
}
