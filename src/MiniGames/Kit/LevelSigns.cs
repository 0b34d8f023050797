namespace Kit;

/// <summary>What a game shows while it is played: the number of the level, and a tip. Derived classes add what is their own.</summary>
public abstract class LevelSigns : Component
{
    public Text Text_LV = null!;

    protected abstract SceneObject Tip { get; }

    public void ShowLv(int lv) => Text_LV.Content = $"{lv}";

    public void ShowTip() => Tip.SetActive(true);

    public void HideTip() => Tip.SetActive(false);
}
