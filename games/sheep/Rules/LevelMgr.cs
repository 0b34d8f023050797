namespace DuvevorIzozozOV;

public static class Const
{
    /// <summary>How far from the middle of a node a tap may be.</summary>
    public const float NodeR = 0.18f;

    /// <summary>The node so many further is the one above.</summary>
    public const int RowGridNum = 16;

    /// <summary>The template of a post.</summary>
    public const string O_Wood = "ToolsWood";
}

/// <summary>The row of the table for the level that is played.</summary>
public sealed class LevelMgr : Kesh.MiniGameBase.Singleton<LevelMgr>
{
    private LevelStaticItem? levelItem;
    private int CharacterCount;

    public int levelId { get; private set; }

    public void Init(int levelInde) => (levelId, levelItem) = (levelInde, StaticPool.Levels.GetByKey(levelInde));

    public string GetLvPrefebPath() => $"prefab/levelcomponents/{levelItem?.PreferbName}.prefab";

    public LevelStaticItem? GetLevelInfo() => levelItem;

    public int GetLevelCharacterCount() => CharacterCount;

    public void SetLevelCharacterCount(int count) => CharacterCount = count;
}
