namespace DuZhuTa;

/// <summary>Knows all officers, one of whom can be picked.</summary>
public sealed class PoliceManager : ComponentSingleton<PoliceManager>
{
    public List<PlayerController> polices = [];

    public void ChangeChoose(PlayerController player)
    {
        DropChoice();
        player.Choose(true);
    }

    public void ClearAllChoose()
    {
        DropChoice();
        foreach (var officer in polices) officer.NowPoint.canMovePointList.Clear();
    }

    /// <summary>Sends the picked officer there, if he can go.</summary>
    public void MovePolice(MovePoint point)
    {
        foreach (var officer in polices)
        {
            if (!officer.isChoose || !officer.NowPoint.canMovePointList.Contains(point)) continue;
            ClearAllChoose();
            officer.move(point);
            GameManager.Instance!.isPlayerMove = true;
            GameSigns.HideHint(World);
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // One officer moves at a time.
        World.Input.IsMultiTouch = false;
    }

    private void DropChoice()
    {
        foreach (var officer in polices)
        {
            if (!officer.isChoose) continue;
            officer.NowPoint.ChangeBKPoint(false);
            officer.Choose(false);
        }
    }
}
