using KeshPuzzlewick.Scripts.Common;

namespace KeshPuzzlewick.Scripts.UI;

/// <summary>Only the hint, with a button to close it.</summary>
public sealed class HintPanel : TeaserPanel
{
    public override void InitComponents() => Collect();

    public override void Show(object? info) => Write("MainText", Saved.LevelInfo?.Hint ?? "");

    public override void OnButtonClick(string name)
    {
        if (name == "Btn_Sure") Panels.Hide(UIDefine.HintPanel);
    }
}
