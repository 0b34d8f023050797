namespace RazoRadidEnter;

/// <summary>Over the player's fighter, and seen through all others: there he is in the crowd. One against one it is not needed.</summary>
public sealed class HeroMark : Component
{
    private const float Height = 1.45f, Nod = 0.09f, NodPace = 6, FadeTime = 0.25f, Near = 3.4f;

    private SpriteRenderer? mark;

    protected override void OnCreate()
    {
        mark = Get<SpriteRenderer>();
        if (mark != null) mark.Color = mark.Color.Fade(0);
    }

    protected override void OnLateUpdate()
    {
        if (mark == null || PlayerMgr.Instance.ItemView is not { State: not RoleState.None } hero) return;
        var isLost = BattleMgr.Instance.state == BattleState.Game && hero.State != RoleState.Die && EnemyMgr.Instance.CountNear(hero.BodyTR.Position, Near) > 1;
        mark.Color = mark.Color.Fade(Maths.Approach(mark.Color.A, isLost ? 1 : 0, Clock.UnscaledDelta / FadeTime));
        Transform.Parent!.Position = hero.BodyTR.Position + new Vector3(0, Height + Nod * MathF.Sin(Clock.Time * NodPace), 0);
    }
}
