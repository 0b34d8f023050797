namespace RazoRadidEnter;

/// <summary>The common opponent: comes near and strikes, or shoots from afar.</summary>
public class EnemyItemView : PlayerItemView
{
    /// <summary>Of the ring under his feet. Who was beaten loses all his colours.</summary>
    public const string COLOR_ALIVE = "FF5900FF", COLOR_DEATH = "BCBCBCFF";

    private const float WaitDistance = 10, HighUp = 4, SeesAhead = 1.5f, GreyTime = 0.2f, LyingTime = 1;
    private const float StarsHeight = 0.9f, Recovery = 0.8f;
    private const float HandReach = 1.5f, ShotReach = 8;

    /// <summary>He lunges at the player while he strikes.</summary>
    private const float Lunge = 0.55f, LungeDelay = 0.12f, Ready = 0.65f;

    /// <summary>His weapon is gone; he goes on with his fists.</summary>
    protected bool isWeaponBreak;

    protected float MoveSpeed = 1;

    private const float SlowestWalk = 0.4f, Patience = 0.7f, DetourTime = 0.6f, DetourAngle = 75;

    /// <summary>He hops aside when somebody comes at him from so far, but not again at once.</summary>
    private const float HopFrom = 1.5f, HopTo = 3.5f, HopAim = 0.85f, HopSpeed = 5, HopLift = 2, HopPause = 1.6f, DropHeight = 3.5f;

    /// <summary>He comes back nearer to the middle than he began, and not where the player is.</summary>
    private const float DropShare = 0.6f, DropRoom = 1.5f;

    /// <summary>Whoever gets up is so much quicker, and walks round the player first.</summary>
    private const float Quicker = 1.3f, CircleTime = 0.9f;

    /// <summary>How his hat flies, and how long it is seen.</summary>
    private const float HatWay = 1.6f, HatHeight = -0.1f, HatJump = 2.4f, HatTime = 0.9f, HatTurn = 170, HatStay = 3.5f;

    private readonly List<RayHit> ahead = [];
    private float stuckTime, detour, detourTurn, hoppedAt;
    private int lives;
    private bool isAgile;
    private LookCamera? stars;
    private Transform? start;
    private Routine? CoDelayRecycle;

    /// <summary>The ring under his feet.</summary>
    private SpriteRenderer? skinMR;

    public EnemyItemView()
    {
        defaultForce = 60;
        Atk_Mask = PLAYER_LAYER;
    }

    /// <summary>Otherwise he waits until the player is near.</summary>
    public bool IsCanMove { get; private set; } = true;

    /// <summary>Of the ring, while he lives.</summary>
    protected virtual string ColorAlive => COLOR_ALIVE;

    public void SetMove(bool isCanMove) => IsCanMove = isCanMove;

    public override bool IsDazed => stars is { Object.IsSelfActive: true } && State != RoleState.Die;

    /// <summary>How often he gets up again after he was beaten.</summary>
    public void SetLives(int count) => (lives, isAgile) = (count, count > 0);

    /// <summary>He need not wait for his next blow.</summary>
    public void GetReady() => atkTime = Math.Max(atkTime, totalAtkTime);

    public override void Init(SceneObject item)
    {
        base.Init(item);
        resetForceTime = totalAtkTime * Recovery;
        if (item.GetBelow<LookCamera>(true) is { IsDestroyed: false } found)
        {
            stars = found;
            stars.Object.SetActive(false);
            controller!.FallDown = ShowStars;
            controller.Figure.Rose += ComeBack;
        }

        skinMR = item.GetBelow<FloorRing>(true) is { IsDestroyed: false } ring ? ring.Get<SpriteRenderer>() : null;
    }

    public override void SetData(Transform spawn)
    {
        isWeaponBreak = false;
        base.SetData(spawn);
        start = spawn;
        if (skinMR != null) skinMR.Color = ToolMgr.Instance.HexToColor(ColorAlive);
    }

    public override void ClearData()
    {
        CoDelegator.StopCoroutineEx(CoDelayRecycle);
        CoDelayRecycle = null;
        base.ClearData();
    }

    public override void SetWeapon(EnemyWeaponType type)
    {
        base.SetWeapon(type);
        radius = IsRangeATK() ? ShotReach : HandReach;
        if (IsRangeATK()) PutWeaponNotDown();
    }

    public override void Update()
    {
        base.Update();
        if (IsDazed) PutStars();
    }

    public override void Death()
    {
        if (State is RoleState.Idle or RoleState.Die or RoleState.None) return;
        State = RoleState.Die;
        if (weaponProxy != null) weaponProxy.ReleaseWeapon();
        ItemGO.Feel(Mood.Sad);
        SoundMgr.Instance.PlaySound("knock out");
        LoseHat();
        CameraMgr.Instance.Watch(BodyTR.Position);
        Send.SendMsg(SendType.EnemyDeath);
        CoDelayRecycle = CoDelegator.Coroutine(CoDelayDeath());
    }

    public virtual bool IsContains(SceneObject part) => Array.IndexOf(controller!.BodyParts, part) >= 0;

    protected override bool IsThrown => true;

    protected override float Mercy => 0;

    protected override void AddListen()
    {
        weaponProxy = ItemGO.Get<WeaponProxy>();
        if (colliderProxy == null) Log.Error("ColliderProxy is null!");
        else colliderProxy.BreakWeapon = OnBreakWeapon;
        ListenToHands();
    }

    protected override void Move()
    {
        if (BodyTR.Position.Y >= HighUp || !PlayerMgr.Instance.IsPlayerMove) return;
        var way = Toward(BodyTR.Position, TargetTR!.Position);
        if (!IsCanMove && Vector3.Distance(BodyTR.Position, TargetTR.Position) > WaitDistance) return;
        Hop(way);
        way = GoRound(way);
        controller!.Rotate(way);
        controller.Move(RayForward(ENEMY_LAYER, SeesAhead) ? 0 : 1, way, MoveSpeed * defaultSpeed);
    }

    /// <summary>Whoever gets no further goes round what is in his way.</summary>
    private Vector3 GoRound(Vector3 way)
    {
        var step = World.Clock.FixedStep;
        var isStuck = (bodyRB.Velocity with { Y = 0 }).Length() < SlowestWalk;
        if (detour > 0)
        {
            detour -= step;
            return Vector3.Transform(way, Rotation.FromEuler(0, detourTurn, 0));
        }

        stuckTime = isStuck ? stuckTime + step : 0;
        if (stuckTime < Patience) return way;
        stuckTime = 0;
        detour = DetourTime;
        detourTurn = World.Dice.Chance(0.5f) ? DetourAngle : -DetourAngle;
        return way;
    }

    protected override void TryPunch()
    {
        if (!PlayerMgr.Instance.IsPlayerMove) return;
        if (!IsCanMove && IsRangeATK() && !isWeaponBreak) State = RoleState.ATK;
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
        if (IsRangeATK() && !isWeaponBreak) CoDown = CoDelegator.Coroutine(CoDelayDown());
        else Strike();
    }

    protected virtual void Strike()
    {
        controller!.Punch(PunchType.Right);
        controller.CallLater(() =>
        {
            if (State == RoleState.ATK && TargetTR != null) controller.Fling(Toward(BodyTR.Position, TargetTR.Position) * Lunge);
        }, LungeDelay);
    }

    protected override bool ComesAgain()
    {
        if (lives == 0 || stars == null) return false;
        lives--;
        Daze();
        return true;
    }

    /// <summary>He drops in again from above.</summary>
    protected override bool ClimbsBack()
    {
        if ((lives == 0 && !IsDazed) || start == null) return false;
        if (!IsDazed) lives--;
        // Not on the player's head, or he would slide off again.
        var place = start.Position * DropShare;
        if (PlayerMgr.Instance.ItemView is { } player && Vector3.Distance(player.BodyTR.Position with { Y = 0 }, place) < DropRoom) place = -place;
        Trans.Position += place + Vector3.UnitY * DropHeight - BodyTR.Position;
        Hurry(-bodyRB.Velocity);
        // Once is enough: who could be shoved out again and again, and always came back dazed, would never be beaten.
        if (IsDazed) ComeBack();
        else Daze();
        return true;
    }

    private void Daze()
    {
        controller!.ActivateRagdoll();
        LoseHat();
        ShowStars();
        SoundMgr.Instance.PlaySound("knock out");
    }

    /// <summary>It flies off high, away from the player, and lies there for a while.</summary>
    private void LoseHat()
    {
        if (ItemGO.Transform.FindDeep("hat") is not { } hat || hat.Object.Get<MeshRenderer>() == null || PlayerMgr.Instance.ItemView is not { } player) return;
        var way = Toward(player.BodyTR.Position, BodyTR.Position) with { Y = 0 };
        hat.SetParent(EnemyMgr.Instance.WeaponRoot);
        var land = hat.Position + way * HatWay;
        hat.JumpTo(land with { Y = IsFloorAt(land) ? HatHeight : HIDE_HEIGH }, HatJump, HatTime);
        hat.TurnTo(hat.Rotation * Rotation.FromEuler(HatTurn, 0, 0), HatTime);
        hat.ScaleTo(0, 0.3f).Delay(HatStay).OnDone(() => hat.Object.Destroy());
    }

    /// <summary>He stands again, as fresh as before.</summary>
    private void ComeBack()
    {
        if (!IsDazed) return;
        stars!.Object.SetActive(false);
        SetBlood(originBlood);
        ShowBar();
        ItemGO.Feel(Mood.Grim);
        SoundMgr.Instance.PlaySound("power up");
        MoveSpeed *= Quicker;
        detour = CircleTime;
        detourTurn = World.Dice.Chance(0.5f) ? DetourAngle : -DetourAngle;
    }

    /// <summary>Whoever only runs at him strikes at nothing.</summary>
    private void Hop(Vector3 way)
    {
        var now = World.Clock.Time;
        if (!isAgile || now < hoppedAt + HopPause || !controller!.balanced || PlayerMgr.Instance.ItemView is not { } player) return;
        if (Vector3.Distance(BodyTR.Position, TargetTR!.Position) is < HopFrom or > HopTo || Vector3.Dot(player.PunchWay, -way) < HopAim) return;
        hoppedAt = now;
        var side = Vector3.Cross(way, World.Dice.Chance(0.5f) ? Vector3.UnitY : -Vector3.UnitY);
        Hurry(side * HopSpeed + Vector3.UnitY * HopLift);
        SoundMgr.Instance.PlaySound("boing");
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
        if (PlayerMgr.Instance.ItemView!.ShieldTowards(BodyTR.Position) is { } shield)
        {
            shield.Bear(defaultForce);
            return;
        }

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

    protected virtual void DeathEffect() { }

    /// <summary>Whether another one stands before him.</summary>
    protected bool RayForward(string layerName, float distance)
    {
        var way = Rotation.FromEuler(0, controller!.Figure.Facing, 0);
        foreach (var hit in World.Physics3D.RayAll(BodyTR.Position, Vector3.Transform(Vector3.UnitZ, way), distance, World.Layers.Mask(layerName),
            false, ahead))
            if (!IsContains(hit.Object)) return true;
        return false;
    }

    /// <summary>They go round the head of whoever lies there for good.</summary>
    private void ShowStars()
    {
        stars!.Object.SetActive(true);
        PutStars();
    }

    private void PutStars() => stars!.Transform.Position = controller!.Head.Transform.Position + new Vector3(0, StarsHeight, 0);

    private System.Collections.IEnumerator CoDelayDeath()
    {
        var grey = ToolMgr.Instance.HexToColor(COLOR_DEATH);
        foreach (var skin in ItemGO.GetAllBelow<MeshRenderer>()) skin.ColorTo(grey, GreyTime);
        if (skinMR != null) skinMR.ColorTo(grey.Fade(0), LyingTime);
        yield return Wait.Seconds(LyingTime);
        if (State != RoleState.Die) yield break;
        if (BodyTR.Position.Y > HIDE_HEIGH)
        {
            ParticleMgr.Instance.CreateParticle(ParticleType.Smoke, BodyTR.Position with { Y = Math.Max(0.3f, BodyTR.Position.Y) }, 1.4f);
            SoundMgr.Instance.PlaySound("pop 2");
        }

        DeathEffect();
        CoDelayRecycle = null;
        ClearData();
    }
}
