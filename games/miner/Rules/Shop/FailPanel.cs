namespace ZaviZaror;

/// <summary>The last throw is gone, but one more might do: it costs a spare claw, or the money for one.</summary>
public sealed class FailPanel : UIPanelBehaviour
{
    private const int SpareClaw = 2;

    public Button TryAnginBtn = null!, goOnBtn = null!;
    public Text missingText = null!, priceText = null!;

    /// <summary>Stands beside the price, unless there is a claw already.</summary>
    public SceneObject coin = null!;

    public static bool CanHelp => GI.Data.Level >= Prop.FirstLevel && (HasSpare || GI.Data.Money >= Prop.Of(SpareClaw).Price);

    private static bool HasSpare => GI.Data.GetProp(SpareClaw) > 0;

    /// <param name="param">Money that is missing.</param>
    public override void Init(object? param)
    {
        base.Init(param);
        GI.Data.CurState = CurState.End;
        missingText.Content = $"Only {param} more!";
        priceText.Content = HasSpare ? $"Spare claws: {GI.Data.GetProp(SpareClaw)}" : $"{Prop.Of(SpareClaw).Price}";
        coin.SetActive(!HasSpare);
        TryAnginBtn.Clicked.Add(OnClickTryAnginBtn);
        goOnBtn.Clicked.Add(GoOn);
    }

    private void OnClickTryAnginBtn()
    {
        GI.AudioMgr!.PlayEffect(AudioConfig.Button);
        Close();
    }

    private void GoOn()
    {
        if (Result is not null) return;
        Result = UIResult.Yes;
        var data = GI.Data;
        if (HasSpare) data.SetProp(SpareClaw, data.GetProp(SpareClaw) - 1);
        else data.Money -= Prop.Of(SpareClaw).Price;
        GameManager.Instance!.levelManager.IsSaved = true;
        Prop.Of(SpareClaw).Use();
        data.CurState = CurState.Play;
        World.Sounds.Play("purchase");
        Close();
    }
}
