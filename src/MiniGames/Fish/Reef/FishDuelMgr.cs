using System.Collections;

namespace DiviveZeri.ZoraZav;

/// <summary>How the player and the boss meet.</summary>
public sealed record DuelRules
{
    /// <summary>Where between the two, seen from the player.</summary>
    public float MeetAt { get; init; } = 0.8f;

    /// <summary>So near to that place they have arrived.</summary>
    public float Arrived { get; init; }

    /// <summary>What share of its way each goes in a second.</summary>
    public float BossRate { get; init; }

    public float PlayerRate { get; init; }

    /// <summary>First the camera shows who is coming.</summary>
    public bool ShowsBoss { get; init; }

    /// <summary>Eye to eye, before one is eaten.</summary>
    public float Pause { get; init; }
}

/// <summary>A game at whose end the player meets a boss: they swim towards each other, the stronger grows, and eats the weaker.</summary>
public abstract class FishDuelMgr : ZoraZavGameMgr
{
    private const float ShowSeconds = 1.5f;
    private const float ShowRate = 8;
    private const float GrowRate = 2;

    public Vector3 ScaleOutSize = new(2);

    [NotStored] public bool isBossArv;
    [NotStored] public bool isPlayerAvr;
    [NotStored] public bool isEnterBoss;
    [NotStored] public bool isPlayerWin;
    [NotStored] public Vector2 meetPos;

    /// <summary>What is left of the way, as a share of <see cref="DuelUnit"/>.</summary>
    [NotStored] public float progress_Player, progress_Boss;

    protected abstract DuelRules Duel { get; }

    protected abstract ReefFish? Boss { get; }

    /// <summary>In which distances are measured for <see cref="progress_Player"/>.</summary>
    protected abstract (float Player, float Boss) DuelUnit { get; }

    /// <summary>For a win, 1 to 3.</summary>
    public int Stars => uiMgr is { ProgressBar: { } bar } ? bar.Earned : 1;

    /// <summary>A tie is the boss's.</summary>
    public bool CheckWin() => Hero!.Strength > Boss!.Strength;

    public Vector2 GetMovePos(Vector2 pos, Vector2 otherPos) => pos + (otherPos - pos) * Duel.MeetAt;

    public override void ClearCache() => isEnterBoss = isBossArv = isPlayerAvr = isPlayerWin = false;

    /// <summary>Whatever their numbers say by then.</summary>
    protected abstract void Devour(ReefFish winner, ReefFish loser);

    protected void StartDuel()
    {
        PlaySfx("Bubble_Boss");
        if (Root.Any<UIMgr>() is { } uIMgr)
        {
            uIMgr.DoBossUI();
            if (uIMgr.ProgressBar != null) uIMgr.ProgressBar.Decide();
        }

        StartRoutine(Meet(), rests: true);
    }

    protected override void OnUpdate()
    {
        if (!isEnterBoss || Hero is not { IsDestroyed: false } player || Boss is not { IsDestroyed: false } boss) return;
        if (!isBossArv) isBossArv = Approach(boss, Duel.BossRate, DuelUnit.Boss, !isPlayerWin, out progress_Boss);
        if (!isPlayerAvr) isPlayerAvr = Approach(player, Duel.PlayerRate, DuelUnit.Player, isPlayerWin, out progress_Player);
    }

    private bool Approach(ReefFish fish, float rate, float unit, bool grows, out float progress)
    {
        var place = fish.Transform;
        var way = Vector2.Distance(place.Position.AsVector2(), meetPos);
        progress = unit > 0 ? way / unit : 0;
        place.Position = Maths.Blend(place.Position, new(meetPos, place.Position.Z), rate * Clock.Delta);
        if (progress < 0.5f && grows && place.LocalScale.X < ScaleOutSize.X)
            place.LocalScale = Maths.Blend(place.LocalScale, ScaleOutSize, GrowRate * Clock.Delta);
        return way < Duel.Arrived;
    }

    private IEnumerator Meet()
    {
        var player = Hero!;
        var boss = Boss!;
        meetPos = GetMovePos(player.Transform.Position.AsVector2(), boss.Transform.Position.AsVector2());
        isEnterBoss = true;
        GameSigns.HideHint(World, forGood: true);
        if (Duel.ShowsBoss)
        {
            var follower = Root.Any<CameraMgr>()!.follower;
            if (follower != null) follower.SetPos(boss.Transform.Position, ShowRate);
            yield return ShowSeconds;
            if (follower != null) follower.ResumeFollow();
            yield return ShowSeconds;
        }

        isPlayerWin = CheckWin();
        GameEntry.Of(World)?.IsWon = isPlayerWin;
        var (winner, loser) = isPlayerWin ? (player, boss) : (boss, player);
        loser.SetDisplayLayer(true);
        winner.SetDisplayLayer(false);
        while (!isBossArv || !isPlayerAvr) yield return Wait.EndOfFrame;
        if (Duel.Pause > 0) yield return Duel.Pause;
        Devour(winner, loser);
    }
}
