namespace ZizuVere;

/// <summary>The flag at the end of the course: the first one there has won.</summary>
public sealed class EndTriggerGameOver : ComponentSingleton<EndTriggerGameOver>, ITriggerHooks
{
    public bool isOver { get; private set; }

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        Log.Info($"{other.Object.Tag}:tag");
        if (isOver || other.Object.Tag is not (AllTarget.player or AllTarget.enemy) || other.GetAbove<Racer>() is not { } first) return;
        isOver = true;
        if (first is PlayerControl player) player.GameOverSuccess();
        else ((EnemyControl)first).GameOver_thisWin();
    }
}
