namespace ZiredozEdarazEnter;

/// <summary>A bubble that has lost its hold: it spins, bounces once on the lawn, and bursts there.</summary>
public sealed class FallingBall : Component
{
    private const float Gravity = 15, Lawn = -5.35f, Bounce = 0.42f;

    private Vector3 speed;
    private float spin;
    private bool hasBounced;

    /// <summary>Sends it up instead: a firework.</summary>
    public void Throw(Vector3 way) => speed = way;

    protected override void OnCreate()
    {
        speed = new(World.Dice.Range(-1.6f, 1.6f), World.Dice.Range(0, 1.6f), 0);
        spin = World.Dice.Range(-240f, 240);
        Transform.Position = Transform.Position with { Z = -1.5f };
    }

    protected override void OnUpdate()
    {
        speed.Y -= Gravity * Clock.Delta;
        Transform.Position += speed * Clock.Delta;
        Transform.Rotate(new(0, 0, spin * Clock.Delta));
        if (Transform.Position.Y > Lawn || speed.Y > 0) return;
        if (hasBounced)
        {
            mainscript.Instance!.PopOnLawn(this);
            return;
        }

        hasBounced = true;
        speed.Y = -speed.Y * Bounce;
    }
}
