namespace Kit;

/// <summary>Moves a little up and down all the time, to be seen.</summary>
public sealed class Nod : Component
{
    public float Way = 12;
    public float Seconds = 0.45f;

    protected override void OnStart() => Transform.MoveBy(new(0, Way, 0), Seconds).Ease(Ease.SineInOut).PingPong();
}
