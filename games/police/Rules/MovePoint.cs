namespace DuZhuTa;

public enum E_PointType
{
    Normal,

    /// <summary>The thief gets away here.</summary>
    Exit,
}

/// <summary>A place of the board on which one figure can stand. Its first child is the light that shows where an officer can go.</summary>
public sealed class MovePoint : Component
{
    public PointerListeners _eventTrigger = null!;
    public E_PointType pointType;

    /// <summary>One move away.</summary>
    public List<MovePoint> connectPointList = [];

    /// <summary>Where whoever stands here can go; during the search for a way out, the next points of the ways through here.</summary>
    [NotStored] public List<MovePoint> canMovePointList = [];

    /// <summary>Moves from the thief to here; 0 when there is no way.</summary>
    [NotStored] public int step;

    /// <summary>Nobody stands on it.</summary>
    [NotStored] public bool isEnpty = true;

    /// <summary>The point before this one on a shortest way from the thief.</summary>
    [NotStored] public MovePoint? frontPoint;

    private const float HopSeconds = 0.3f;

    private Transform Light => Transform[0];

    public bool IsCanMove() => connectPointList.Exists(point => point.isEnpty);

    /// <summary>The same for the thief, who may slip in with others.</summary>
    public bool IsTheifCanMove()
    {
        GameManager.Instance!.OpenShelters(onlyWithRoom: true);
        return IsCanMove();
    }

    public void GetCanMovePoint()
    {
        foreach (var point in connectPointList)
            if (point.isEnpty && !canMovePointList.Contains(point)) canMovePointList.Add(point);
    }

    private void Hop(float delay)
    {
        foreach (var part in Light)
        {
            part.KillTweens();
            part.LocalScale = Vector3.One;
            part.PunchScale(new(0.35f), HopSeconds, 1).Delay(delay);
        }
    }

    /// <summary>Lights the points where one can go from here, one after the other.</summary>
    public void ChangeBKPoint(bool isActive)
    {
        foreach (var (i, point) in canMovePointList.Index())
        {
            point.Light.Object.SetActive(isActive);
            if (isActive) point.Hop(i * HopSeconds / 3);
        }
    }

    /// <summary>Goes on with the search from here. Ways do not lead through exits.</summary>
    public void GetAllMovePoint()
    {
        if (pointType == E_PointType.Exit) return;
        GameManager.Instance!.OpenShelters();
        foreach (var point in connectPointList)
        {
            if (!point.isEnpty || (point.step != 0 && point.step <= step + 1))
            {
                canMovePointList.Remove(point);
                continue;
            }

            point.step = step + 1;
            point.frontPoint = this;
            if (!canMovePointList.Contains(point)) canMovePointList.Add(point);
        }

        // The search may come back here by a shorter way and change the list.
        for (var i = 0; i < canMovePointList.Count; i++) canMovePointList[i].GetAllMovePoint();
    }

    protected override void OnCreate() => _eventTrigger.On(PointerEventKind.Click).Add(_ => PoliceManager.Instance!.MovePolice(this));
}
