using Engine.Lua;

namespace DorivUdud;

/// <summary>Says in the text of its first child which level is played.</summary>
[BareName]
public sealed class GamingPanel : Component
{
    public Text levelText = null!;

    protected override void OnStart()
    {
        levelText = Transform[0].Object.Get<Text>()!;
        levelText.Content = $"Level {DorivUdudEnter.Instance.levelId}";
    }
}
