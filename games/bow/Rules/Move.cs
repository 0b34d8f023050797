namespace RurireziVodevezod;

/// <summary>Flies to and fro behind a duel, and looks where it flies.</summary>
public sealed class Move : Component
{
    private const float TurnTime = 0.3f, Sideways = 65;

    /// <summary>For each sixtieth of a second.</summary>
    public float speed = 1;

    /// <summary>The left and the right end of its way.</summary>
    public Vector2 moveArea;

    public bool rightFlag = true;

    /// <summary>It was made to look the other way.</summary>
    public bool isReverce;

    /// <summary>What it trails behind it.</summary>
    public Transform? weiyan;

    private Vector3 Looks => new(0, rightFlag != isReverce ? 180 - Sideways : 180 + Sideways, 0);

    protected override void OnStart()
    {
        Transform.LocalEuler = Looks;
        Blow();
    }

    protected override void OnUpdate()
    {
        var place = Transform.LocalPosition;
        place.X += (rightFlag ? speed : -speed) * 60 * Clock.Delta;
        Transform.LocalPosition = place;
        if (rightFlag ? place.X < moveArea.Y : place.X > moveArea.X) return;
        rightFlag = !rightFlag;
        Transform.LocalTurnTo(Looks, TurnTime);
        Blow();
    }

    /// <summary>Against its way.</summary>
    private void Blow()
    {
        if (weiyan != null) weiyan.Rotation = Rotation.FromEuler(0, rightFlag ? -90 : 90, 0);
    }
}
