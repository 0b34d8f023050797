namespace ZizuVere;

/// <summary>On the ball of a racer: when it meets somebody, whoever has the smaller ball is knocked over.</summary>
public sealed class SnowBall : Component, ITriggerHooks
{
    private PlayerControl? player;
    private EnemyControl? enemy;

    public bool isPlayerSnowBall => player != null;

    private float Size => Transform.LocalScale.X;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        // What was dropped at the flag, or has melted, harms nobody.
        if (Size <= 0 || GameManagerZizuVere.Instance is not { HasBegun: true, Winner: null }) return;
        if (player != null && other.Object.Tag == AllTarget.enemy)
        {
            var met = other.GetAbove<EnemyControl>()!;
            if (Size > met.snowball.LocalScale.X) met.BeHit(true);
            else player.BeHit();
        }
        else if (enemy != null && other.Object.Tag == AllTarget.player)
        {
            var met = other.GetAbove<PlayerControl>()!;
            if (Size > met.snowball.LocalScale.X) met.BeHit();
            else enemy.BeHit(true);
        }
        else if (enemy != null && other.Object.Tag == AllTarget.enemy && other.GetAbove<EnemyControl>()! is var rival && rival != enemy)
        {
            if (Size > rival.snowball.LocalScale.X) rival.BeHit(false);
            else enemy.BeHit(false);
        }
    }

    protected override void OnStart()
    {
        player = GetAbove<PlayerControl>();
        if (player == null) enemy = GetAbove<EnemyControl>();
    }
}
