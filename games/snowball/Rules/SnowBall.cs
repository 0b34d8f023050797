namespace ZizuVere;

/// <summary>On the ball of a racer: when it meets somebody, whoever has the smaller ball is knocked over.</summary>
public sealed class SnowBall : Component, ITriggerHooks
{
    private Racer? racer;

    public bool isPlayerSnowBall => racer is PlayerControl;

    private float Size => Transform.LocalScale.X;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        // What was dropped at the flag, or has melted, harms nobody.
        if (racer == null || Size <= 0 || GameManagerZizuVere.Instance is not { HasBegun: true, Winner: null }) return;
        if (other.Object.Tag is not (AllTarget.player or AllTarget.enemy) || other.GetAbove<Racer>() is not { } met || met == racer) return;
        var loser = Size > met.snowball.LocalScale.X ? met : racer;
        if (loser is PlayerControl player) player.BeHit();
        else if (loser is EnemyControl { IsSafe: false } rival) rival.BeHit(isPlayerSnowBall || met is PlayerControl);
    }

    protected override void OnStart() => racer = GetAbove<Racer>();
}
