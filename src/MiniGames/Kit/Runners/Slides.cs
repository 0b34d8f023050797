namespace Kit;

/// <summary>Goes to and fro between two points, from any place between them on.</summary>
public abstract class Slides : Component
{
    public Transform LeftPos = null!;
    public Transform RightPos = null!;

    /// <summary>Ways a second.</summary>
    public float Speed = 1;

    private float share, way;

    protected override void OnStart() => (share, way) = (World.Dice.Value, 1);

    protected override void OnUpdate()
    {
        share += way * Speed * Clock.Delta;
        if (share < 0) way = 1;
        else if (share > 1) way = -1;
        Transform.Position = Vector3.Lerp(LeftPos.Position, RightPos.Position, Math.Clamp(share, 0, 1));
    }
}
