namespace DuZhuTa;

/// <summary>The top of a level.</summary>
public sealed class LevelEnter : Component
{
    public GamePanel GamePanel = null!;

    public void Init(int levelId, Dictionary<string, Action> btnNames) => GamePanel.Init(levelId, btnNames);
}
