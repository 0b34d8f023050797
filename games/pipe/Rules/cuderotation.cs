namespace BriskShuiGuanNew;

/// <summary>A piece that a tap turns by a quarter to the right.</summary>
public sealed class cuderotation : Component, IColliderTouch
{
    /// <summary>Of pieces that are not rusty.</summary>
    public const string Tag = "tag10";

    private const float TurnTime = 0.15f, SmoothTurn = 10;

    public float rot;

    /// <summary>Turns smoothly on to <see cref="rot"/> until <see cref="tostop"/>.</summary>
    public bool istorot;

    public float tostop;

    [field: NotStored] public int nooftrees { get; private set; }
    [field: NotStored] public int connectingtrees { get; private set; }
    [field: NotStored] public bool MouseDown { get; private set; }
    [field: NotStored] public Vector3 targetRotate { get; private set; }

    /// <summary>How often it was turned.</summary>
    [field: NotStored] public int num { get; private set; }

    public void rotate()
    {
        // From the last goal, so that quick taps add up and no angle drifts.
        targetRotate = new(0, (num == 0 ? Transform.Euler.Y : targetRotate.Y) + 90, 0);
        num++;
        Transform.KillTweens();
        Transform.TurnTo(targetRotate, TurnTime);
    }

    void IColliderTouch.OnTouchDown() => MouseDown = true;

    protected override void OnStart() => rot = Transform.Rotation.Y;

    protected override void OnUpdate()
    {
        var checker = Script.GameCore.Level.BriskShuiGuanNewLevel.Instance!.Checker!;
        nooftrees = checker.nooftrees;
        connectingtrees = checker.connectingtrees;
        if (MouseDown && nooftrees != connectingtrees && Object.Tag == Tag && TurnBudget.Take())
        {
            rotate();
            AudioManager.Instance.Play("turn");
            GameSigns.HideHint(World);
        }

        MouseDown = false;
        if (!istorot) return;
        Transform.Rotation = Quaternion.Slerp(Transform.Rotation, Rotation.FromEuler(0, Transform.Rotation.Y + rot, 0), Math.Min(1, SmoothTurn * Clock.Delta));
        istorot = Transform.Rotation.Y != tostop;
    }
}
