namespace RazoRadidEnter;

/// <summary>
/// Over the player's fighter, and a line round him, both seen through all others: there he is in the crowd. One against one it is not needed.
/// </summary>
public sealed class HeroMark : Component
{
    private const float Height = 1.45f, Nod = 0.09f, NodPace = 6, FadeTime = 0.25f, Near = 3.4f;

    /// <summary>His own, and that of the one who plays his skills.</summary>
    public List<Contour> Lines = [];

    private SpriteRenderer? mark;

    protected override void OnCreate()
    {
        mark = Get<SpriteRenderer>();
        Fade(0);
    }

    protected override void OnLateUpdate()
    {
        if (mark == null || PlayerMgr.Instance.ItemView is not { State: not RoleState.None } hero) return;
        var isLost = BattleMgr.Instance.state == BattleState.Game && hero.State != RoleState.Die && EnemyMgr.Instance.CountNear(hero.BodyTR.Position, Near) > 1;
        Fade(Maths.Approach(mark.Color.A, isLost ? 1 : 0, Clock.UnscaledDelta / FadeTime));
        Transform.Parent!.Position = hero.BodyTR.Position + new Vector3(0, Height + Nod * MathF.Sin(Clock.Time * NodPace), 0);
    }

    private void Fade(float share)
    {
        if (mark != null) mark.Color = mark.Color.Fade(share);
        foreach (var line in Lines) line.Color = line.Color.Fade(share);
    }
}
