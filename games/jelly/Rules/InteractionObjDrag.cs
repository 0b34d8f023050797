namespace DorivUdud;

/// <summary>A tray that is longer than the screen: it can be pulled sideways.</summary>
public sealed class InteractionObjDrag : Grip
{
    private System.Numerics.Vector3 start;

    /// <summary>The one of the running level, if it has one.</summary>
    public static InteractionObjDrag? Instance => Only<InteractionObjDrag>.Instance;

    /// <summary>How far to the left it goes.</summary>
    [field: NotStored] public float endPosX { get; set; }

    [field: NotStored] public bool isCanDrag { get; set; } = true;

    protected override void OnCreate() => Only<InteractionObjDrag>.Instance = this;

    protected override void OnStart()
    {
        start = Transform.Position;
        DorivUdudManager.Instance!.ChangeJellyStartPosEvent += OnEndPos;
    }

    protected override void OnDestroy()
    {
        if (DorivUdudManager.Instance is var level && level != null) level.ChangeJellyStartPosEvent -= OnEndPos;
    }

    protected override void OnPull()
    {
        if (isCanDrag) Transform.Position = start with { X = MathF.Max(MathF.Min(Held.X, start.X), endPosX) };
    }

    protected override void OnLetGo() => DorivUdudManager.Instance!.TellTrayMoved();

    /// <summary>The tray may have become shorter.</summary>
    private void OnEndPos()
    {
        if (Transform.Position.X < endPosX - 0.001f)
            Transform.MoveTo(start with { X = endPosX }, 0.2f).OnDone(DorivUdudManager.Instance!.TellTrayMoved);
    }
}
