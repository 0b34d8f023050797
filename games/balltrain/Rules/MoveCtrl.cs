namespace ZavorUzaz;

/// <summary>A finger that goes to the side turns the tube.</summary>
public sealed class MoveCtrl : Component
{
    private const float DegreesPerDot = 0.1f;

    public float Rate = 1;

    private Vector3 lastPos;

    [field: NotStored] public Transform? moveObj { get; set; }

    /// <summary>Not before the first landing.</summary>
    [field: NotStored] public bool canMove { get; private set; }

    [field: NotStored] public bool isDrag { get; private set; }

    /// <summary>By how much the last frame has turned it.</summary>
    [field: NotStored] public Vector3 roEular { get; private set; }

    public void Init() => (canMove, isDrag) = (false, false);

    /// <summary>A finger that is down already turns it at once.</summary>
    public void setCanMove()
    {
        canMove = true;
        if (World.Input.IsHeld && !IsPointerOverGameObject()) Begin();
    }

    public void UpdateEvent()
    {
        if (!canMove) return;
        if (World.Input.WentDown && !IsPointerOverGameObject()) Begin();
        isDrag &= World.Input.IsHeld;
        if (!isDrag) return;
        var pointer = new Vector3(World.Input.Position, 0);
        roEular = new(0, 0, (pointer.X - lastPos.X) * Rate * DegreesPerDot);
        lastPos = pointer;
        if (roEular.Z == 0) return;
        moveObj!.LocalRotation *= Rotation.FromEuler(roEular.X, roEular.Y, roEular.Z);
        GameSigns.HideHint(World);
    }

    public bool IsPointerOverGameObject() => World.Pointers.IsOverInterface();

    private void Begin()
    {
        isDrag = true;
        lastPos = new(World.Input.Position, 0);
        roEular = default;
    }
}
