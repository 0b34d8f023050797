namespace Kit;

/// <summary>What a game shows while it is played: the number of the level, and a tip. Derived classes add what is their own.</summary>
public abstract class LevelSigns : Component
{
    public Text Text_LV = null!;

    /// <summary>Of the levels, if they have names.</summary>
    public string[] Names = [];

    protected abstract SceneObject Tip { get; }

    public void ShowLv(int lv) => Text_LV.Content = Title(lv, Names);

    /// <summary>The number, and the name if there is one.</summary>
    public static string Title(int level, string[] names) => level > 0 && level <= names.Length ? $"{level} · {names[level - 1]}" : $"{level}";

    public void ShowTip() => Tip.SetActive(true);

    public void HideTip() => Tip.SetActive(false);
}
