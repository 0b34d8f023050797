namespace RurireziVodevezod;

/// <summary>Writes one of the game's own words on a sign.</summary>
public sealed class TextType : Component
{
    public TipType type = TipType.HeadTip;

    public string GetText => type switch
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

    protected override void OnCreate() => Get<Text>()!.Content = GetText;
}

/// <summary>The hour of a level: it colours the town, and what flies up where a shot lands.</summary>
public sealed class SceneType : Component
{
    private static readonly (Color Town, Color First, Color Second)[] Hours =
    [
        (Color.Rgb(0xFFE4CC), Color.Rgb(0x832912), Color.Rgb(0xDC5530)),
        (Color.White, Color.Rgb(0x064818), Color.Rgb(0x0FB2A1)),
        (Color.Rgb(0xD6C8F4), Color.Rgb(0x8C2137), Color.Rgb(0xA989B7)),
    ];

    public RoadType type = RoadType.Cyan;

    public void Paint(SceneObject town)
    {
        foreach (var picture in town.GetAllBelow<SpriteRenderer>(true)) picture.Color *= Hours[(int)type].Town;
    }

    public Color Dust => Color.Lerp(Hours[(int)type].First, Hours[(int)type].Second, World.Dice.Range(0, 1f));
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
        Label.Content = $"{shown} {RurireziVodevezodEnter.MeterTip}";
    }
}
