namespace RazoRadidEnter;

/// <summary>The common opponent: comes near and strikes, or shoots from afar.</summary>
public class EnemyItemView : PlayerItemView
{
    /// <summary>Who was beaten loses his colours.</summary>
    private static readonly Color COLOR_DEATH = Color.Rgb(0xBCBCBC);

    private const float WaitDistance = 10, HighUp = 4, SeesAhead = 1.5f, GreyTime = 0.2f, LyingTime = 1;
    private const float HandReach = 1.5f, ShotReach = 8;

    /// <summary>He lunges at the player while he strikes.</summary>
    private const float Lunge = 0.55f, LungeDelay = 0.12f, Ready = 0.65f;

    /// <summary>His weapon is gone; he goes on with his fists.</summary>
    protected bool isWeaponBreak;

    protected float MoveSpeed = 1;

    private readonly List<RayHit> ahead = [];

    public EnemyItemView()
    {
        (defaultForce, resetForceTime, Atk_Mask) = (80, 1, Sides.Player);
    }

    /// <summary>Otherwise he waits until the player is near.</summary>
    public bool IsCanMove { get; set; } = true;

    public override void SetData(Transform spawn)
    {
        isWeaponBreak = false;
        base.SetData(spawn);
    }

    public override void SetTarget(Transform? target)
    {
        base.SetTarget(target);
        if (target != null && controller != null) controller.Rotate(Toward(BodyTR.Position, target.Position));
    }

    public override void SetWeapon(EnemyWeaponType type)
    {
        base.SetWeapon(type);
        radius = IsRangeATK() ? ShotReach : HandReach;
    }

    public override void Death()
    {
        if (State is RoleState.Idle or RoleState.Die or RoleState.None) return;
        State = RoleState.Die;
        if (colliderProxy != null) colliderProxy.EnmeyDeath();
        ItemGO.Feel(Mood.Sad);
        SoundMgr.Instance.PlaySound("knock out");
        Send.SendMsg(SendType.EnemyDeath);
        CoDelegator.Coroutine(CoDelayDeath());
    }

    public virtual bool IsContains(SceneObject part) => Array.IndexOf(controller!.BodyParts, part) >= 0;

    protected override void AddListen()
    {
        colliderProxy = ItemGO.GetBelow<ColliderProxy>(true);
        if (colliderProxy != null)
        {
            colliderProxy.BreakWeapon = OnBreakWeapon;
            (colliderProxy.Mask, colliderProxy.ColliderStay) = (World.Layers.Mask(Atk_Mask), OnColliderStayEvent);
        }

        foreach (var hand in new[] { controller!.GrabLeft, controller.GrabRight })
            (hand.Mask, hand.ColliderStay) = (World.Layers.Mask(Atk_Mask), OnColliderStayEvent);
    }

    protected override void Move()
    {
        if (BodyTR.Position.Y >= HighUp || !PlayerMgr.Instance.IsPlayerMove) return;
        var way = Toward(BodyTR.Position, TargetTR!.Position);
        if (!IsCanMove && Vector3.Distance(BodyTR.Position, TargetTR.Position) > WaitDistance) return;
        controller!.Rotate(way);
        controller.Move(IsBlocked(way) ? 0 : 1, way, MoveSpeed * controller.moveSpeed);
    }

    protected override void TryPunch()
    {
        if (!PlayerMgr.Instance.IsPlayerMove) return;
        if (!IsCanMove && IsRangeATK()) State = RoleState.ATK;
        atkTime += World.Clock.Delta;
        if (State != RoleState.ATK)
        {
            // On his way he gets ready.
            atkTime = Math.Min(atkTime, totalAtkTime * Ready);
            return;
        }

        if (atkTime < totalAtkTime) return;
        atkTime = 0;
        controller!.Rotate(Toward(BodyTR.Position, TargetTR!.Position));
        if (IsRangeATK() && !isWeaponBreak) CoDown = CoDelegator.Coroutine(Shoot());
        else Strike();
    }

    private void Strike()
    {
        controller!.Punch(PunchType.Right);
        controller.CallLater(() =>
        {
            if (State == RoleState.ATK && TargetTR != null) controller.Fling(Toward(BodyTR.Position, TargetTR.Position) * Lunge);
        }, LungeDelay);
    }

    protected override void OnHurt() => ItemGO.Feel(BloodShare < 0.5f ? Mood.Scared : Mood.Grim);

    protected override void CreateBullet() => Fire(SendType.TryCreateBullet);

    protected override void OnColliderStayEvent(Blow blow)
    {
        if (!IsRangeATK() || isWeaponBreak) ColliderEvent(blow);
    }

    /// <summary>He has struck something.</summary>
    protected virtual void ColliderEvent(Blow blow)
    {
        if (!isPunch || blow.Other.Body is not { IsDestroyed: false } body || !TakeForce(body)) return;
        Push(body, Toward(BodyTR.Position, body.Transform.Position) with { Y = 0.1f } * defaultForce, blow.Point);
        ParticleMgr.Instance.CreateParticle(ParticleType.Fx_hit, blow.Point, 0.7f);
        SoundMgr.Instance.PlaySound("hit soft");
        Send.SendMsg(SendType.EnemyATK, Damage);
    }

    /// <summary>What he held was torn from his hand.</summary>
    protected virtual void OnBreakWeapon()
    {
        isWeaponBreak = true;
        radius = HandReach;
        controller!.Strike = "punch";
        PutWeaponDown();
    }

    protected virtual void PutWeaponDown() { }

    protected virtual void DeathEffect() { }

    /// <summary>Another one is in his way.</summary>
    private bool IsBlocked(Vector3 way)
    {
        foreach (var hit in World.Physics3D.RayAll(BodyTR.Position, way, SeesAhead, World.Layers.Mask(Sides.Enemy), false, ahead))
            if (!IsContains(hit.Object)) return true;
        return false;
    }

    private System.Collections.IEnumerator CoDelayDeath()
    {
        foreach (var skin in ItemGO.GetAllBelow<MeshRenderer>()) skin.ColorTo(COLOR_DEATH, GreyTime);
        yield return Wait.Seconds(LyingTime);
        if (State != RoleState.Die) yield break;
        ParticleMgr.Instance.CreateParticle(ParticleType.Smoke, BodyTR.Position with { Y = Math.Max(0.3f, BodyTR.Position.Y) }, 1.4f);
        SoundMgr.Instance.PlaySound("pop 2");
        DeathEffect();
        ClearData();
    }
}
