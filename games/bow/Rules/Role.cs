namespace RurireziVodevezod;

/// <summary>His portrait, and whose name he has.</summary>
public sealed class RoleIcon : Component
{
    public Sprite icon = null!;

    /// <summary>From 1 on.</summary>
    public int Number = 1;

    public string RoleName => RurireziVodevezodEnter.RoleNameList[(Number - 1) % RurireziVodevezodEnter.RoleNameList.Length];
}

/// <summary>Where a level wants somebody to stand.</summary>
public sealed class InitRole : Component
{
    /// <summary>Of those whom the game knows.</summary>
    public int RoleIndex;

    public RoleType RoleType;
    public WeaponType weaponType;

    public object? Init(object[] arg)
    {
        var role = World.Instantiate(RurireziVodevezodLevelEnter.Ins.rolePrefabList[RoleIndex], Transform.Parent);
        role.Transform.LocalPosition = Transform.LocalPosition;
        // Everybody can be both.
        Role other = RoleType == RoleType.Player ? role.Get<Enemy>()! : role.Get<Player>()!;
        other.DestroyNow();
        role.Get<Role>()!.weaponType = weaponType;
        role.SetActive(true);
        return null;
    }

    protected override void OnCreate() => EventMgr.RegisterEvent(nameof(EventEnum.InitRole), Init);
}

/// <summary>Somebody on a tower: he aims, shoots, is hit, and gets up again.</summary>
public abstract class Role : Component
{
    private const float DownTime = 0.4f, FallPace = 0.9f, FlyTime = 1.6f;

    private static readonly float[] Volley = [0, 0.5f, -0.5f];

    /// <summary>Of whoever stands on a tower, and of what he stands on.</summary>
    public const int Layer = 14, FloorLayer = 15;

    [NotStored] public WeaponType weaponType;

    /// <summary>What he holds hangs here, and shots begin here.</summary>
    public Transform initParent = null!;

    /// <summary>In his hand where it takes one.</summary>
    public SceneObject Bow = null!;

    /// <summary>How hard a hit pushes him back; one on the head twice as hard.</summary>
    public float addForce = 10;

    private Vector3 hand;
    private bool isBald;

    /// <summary>What he holds while he aims.</summary>
    [field: NotStored] public Transform weapons { get; private set; } = null!;

    [field: NotStored] public Armature armature { get; private set; } = null!;

    public Transform Figure => armature.Figure;

    public Vector2 Feet => Transform.Position.AsVector2();

    /// <summary>Where shots begin.</summary>
    public Vector2 Hand => initParent.Position.AsVector2();

    /// <summary>1 looks to the right.</summary>
    public abstract int Side { get; }

    /// <summary>When it is up to him.</summary>
    public abstract STATE Turn { get; }

    protected static RurireziVodevezodLevelEnter Duel => RurireziVodevezodLevelEnter.Ins;

    protected static AnimationType Moves => GameData.animtionType;

    /// <summary>How he is aiming, from 0 to 10 upwards and from 20 to 30 downwards.</summary>
    protected int frame { get; private set; }

    private Body Body => Get<Body2D>()!;

    /// <param name="angle">Degrees between up and the way of the shot.</param>
    public static int FrameOf(float angle) => angle <= 90 ? 10 - 5 * (int)angle / 45 : 20 + (int)((angle - 90) * 10 / 90);

    /// <summary>Something has hit him.</summary>
    /// <param name="arg">The tag of what was hit, and the kind of weapon.</param>
    public object? Collider(object[] arg)
    {
        var tag = (string)arg[0];
        var weapon = (WeaponType)arg[1];
        weapons.Object.SetActive(false);
        Face(Side);
        Duel.Eye.SetTarget(Transform, 0, true);
        Figure.Object.Feel(Mood.Surprised);
        // Somebody else comes for the player.
        if (Duel.lastAttack && this is Enemy)
        {
            FlyOff();
            return null;
        }

        Body.Kind = BodyKind.Dynamic;
        Body.AddForce(new(-Side * (tag == Part.Head ? 2 * addForce : addForce), 0, 0), Push.Impulse);
        armature.timeScale = FallPace;
        armature.FadeIn(tag switch
        {
            Part.Head => Moves.FallHead,
            Part.Legs => weapon == WeaponType.Bomb ? Moves.FallLegBomb : World.Dice.Pick(Moves.FallLeg),
            _ => World.Dice.Pick(Moves.FallBody),
        }, 1, () => CallLater(DelayCompleteFall, DownTime));
        return null;
    }

    /// <param name="missFlag">That was close.</param>
    public void Miss(bool missFlag)
    {
        if (!missFlag) return;
        Figure.Object.Feel(Mood.Scared);
        armature.FadeIn(World.Dice.Pick(Moves.Miss), 1, () =>
        {
            Figure.Object.Feel(Mood.Smile);
            Idle();
        });
    }

    /// <summary>It flies on with the arrow.</summary>
    public void LoseHat()
    {
        if (isBald || Figure.FindDeep("hat") is not { } hat) return;
        isBald = true;
        hat.SetParent(null);
        hat.JumpTo(hat.Position + new Vector3(-Side * 6, -4, 0), 3.4f, 1.5f);
        hat.SpinBy(new(0, 0, -500), 1.5f);
        hat.Object.Destroy(2.5f);
    }

    /// <summary>Stars round the head: he can't do anything any more.</summary>
    public void LastAnimation()
    {
        weapons.Object.SetActive(false);
        armature.FadeIn(Moves.LastAttack, 0);
        Figure.Object.Feel(Mood.Sleepy);
        World.Effects.Play("stars", new(Feet + new Vector2(0, 4), -1));
    }

    protected override void OnStart()
    {
        armature = Object.GetBelow<Armature>()!;
        hand = initParent.LocalPosition;
        weapons = Duel.InitWeapon(weaponType, initParent);
        weapons.Object.Add<WeaponTrigger>();
        weapons.Object.SetActive(false);
        Bow.SetActive(weaponType == WeaponType.Bow);
        Face(Side);
    }

    /// <summary>He is up again, and takes his weapon: now it is his turn.</summary>
    protected virtual void Ready() => Duel.AttackOver(Turn == STATE.PLAYER ? STATE.ENEMY : STATE.PLAYER);

    protected void Idle() => armature.FadeIn(World.Dice.Pick(Moves.Idle));

    protected void Prepare(Action ready)
    {
        weapons.Object.SetActive(true);
        armature.FadeIn(weaponType == WeaponType.Bow ? Moves.BowPrepare : Moves.BombPrepare, 1, ready);
    }

    /// <summary>Draws, and bends with the aim.</summary>
    /// <param name="way">Where the shot will go.</param>
    protected void Aim(Vector2 way, int side)
    {
        weapons.Object.SetActive(true);
        Face(side);
        frame = FrameOf(MathF.Acos(Math.Clamp(way.Y / way.Length(), -1, 1)) * 180 / MathF.PI);
        armature.GotoAndStop(weaponType == WeaponType.Bow ? Moves.ArrowAim : Moves.BombAim, frame);
        initParent.LocalEuler = new(0, 0, MathF.Atan2(way.Y, way.X) * 180 / MathF.PI);
    }

    /// <summary>Lets go: one weapon, or three arrows.</summary>
    protected void Shoot(Vector2 lo, float? gravity = null)
    {
        var held = weapons.Get<WeaponTrigger>()!;
        held.SetUncollider();
        // The upper one of three leads.
        if (weaponType != WeaponType.Bow) Launch(0, true);
        else
            foreach (var up in Volley) Launch(up, up > 0);
        weapons.Object.SetActive(false);

        void Launch(float offsetY, bool cameraFallow)
        {
            var made = Duel.InitWeapon(weaponType, initParent);
            made.SetParent(Transform.Parent);
            made.Position = weapons.Position + new Vector3(0, offsetY, 0);
            if (gravity is { } share) made.Get<Body2D>()!.GravityShare = share;
            made.Object.Add<Weapon>().Launch(lo, Turn, weaponType, cameraFallow, held.IsCollider(), frame);
        }
    }

    private void Face(int side)
    {
        armature.Face(side);
        initParent.LocalPosition = hand with { X = hand.X * side };
    }

    private void DelayCompleteFall()
    {
        armature.timeScale = 1;
        if (Duel.IsLastAttack()) return;
        // Called out while he tries to get up: nobody waits for the last strike.
        var isOut = Duel.GetLastTransform() != null;
        armature.FadeIn(Moves.Bounce, 1, () =>
        {
            Body.Kind = BodyKind.Static;
            Figure.Object.Feel(Mood.Grim);
            if (isOut) LastAnimation();
            else Prepare(Ready);
        });
    }

    /// <summary>The last strike: he sails off his tower.</summary>
    private void FlyOff()
    {
        if (Duel.successFlag) GameEntry.Of(World)?.IsWon = true;
        World.Effects.Play("burst", new(Feet + new Vector2(0, 2), -2), 2);
        Transform.JumpTo(Transform.Position + new Vector3(-Side * 9, -9, 0), 5, FlyTime);
        Figure.SpinBy(new(0, 0, -Side * 540), FlyTime);
        CallLater(() => Duel.IsLastAttack(), FlyTime / 2);
    }
}

public sealed class Player : Role
{
    private const float Patience = 2;

    /// <summary>He stands there ready, and nobody has begun to aim.</summary>
    private bool delayRandomFlag;

    public override int Side => 1;

    public override STATE Turn => STATE.PLAYER;

    /// <param name="way">Where the shot will go; he looks there.</param>
    public void SetRotate(Vector2 way)
    {
        delayRandomFlag = false;
        Aim(way, way.X < 0 ? -1 : 1);
    }

    public void StopRotate()
    {
        weapons.Object.SetActive(false);
        Idle();
    }

    public void AddForce(Vector2 lo)
    {
        Shoot(lo);
        armature.FadeIn(weaponType == WeaponType.Bow ? Moves.ArrowAttack : Moves.BombAttack, 1, Idle);
    }

    /// <summary>The duel is over.</summary>
    public void LastAnimation(bool success)
    {
        armature.FadeIn(success ? Moves.Laugh[World.Dice.Range(2, 4)] : Moves.FailCry, 0);
        Figure.Object.Feel(success ? Mood.Grin : Mood.Sad);
    }

    protected override void OnStart()
    {
        base.OnStart();
        EventMgr.RegisterEvent(nameof(EventEnum.ColliderPlayer), Collider);
        Prepare(Idle);
    }

    protected override void Ready()
    {
        base.Ready();
        delayRandomFlag = true;
        CallLater(DelayRandomIdle, Patience);
    }

    private void DelayRandomIdle()
    {
        if (!delayRandomFlag) return;
        weapons.Object.SetActive(false);
        Idle();
    }
}

/// <summary>Aims by himself: well as often as his level says, else somewhere there.</summary>
public sealed class Enemy : Role
{
    private const float ThinkTime = 1, PullTime = 67 / 60f, SpeedOfPull = 15, Spread = 10, Highest = 14;

    /// <summary>How far he pulls when he only hopes to hit.</summary>
    public float minDistance = 1.5f, maxDistance = 3;

    /// <summary>How heavy a shot is that he has thought about.</summary>
    public float exactGravity = 3;

    private Vector2 targetPosition;
    private float distance, tempDistance;
    private bool attackFlag;

    public override int Side => -1;

    public override STATE Turn => STATE.ENEMY;

    public void EnemyAttack() => CallLater(DelayAttack, ThinkTime);

    /// <summary>A script has taken him away, or the whole game goes: then there is no next frame.</summary>
    protected override void OnDestroy()
    {
        if (RurireziVodevezodLevelEnter.Instance is { IsDestroyed: false } duel && ReferenceEquals(duel.enemy, this)) duel.CallLater(duel.GameSuccess, 0);
    }

    protected override void OnStart()
    {
        base.OnStart();
        EventMgr.RegisterEvent(nameof(EventEnum.ColliderEnemy), Collider);
        Idle();
    }

    protected override void OnUpdate()
    {
        if (!attackFlag) return;
        distance += tempDistance * Clock.Delta / PullTime;
        Duel.Eye.SetView((distance - 1) * 25);
        if (distance < tempDistance) return;
        attackFlag = false;
        if (World.Dice.Range(0, 100) < Duel.GetExactPro()) ExactShoot();
        else AddForce(targetPosition * tempDistance * SpeedOfPull, null);
    }

    private void DelayAttack()
    {
        var (sin, cos) = MathF.SinCos((Duel.GetAngles() + World.Dice.Range(0, Spread)) * MathF.PI / 180);
        targetPosition = new(-sin, -cos);
        tempDistance = World.Dice.Range(minDistance, maxDistance);
        distance = 0;
        attackFlag = true;
        World.Sounds.Play("bow draw", 0.6f);
        Aim(targetPosition, Side);
    }

    /// <summary>Over whatever stands there, and down on the player.</summary>
    private void ExactShoot()
    {
        var goal = Duel.player.Feet + new Vector2(0, World.Dice.Chance(0.3f) ? 2.5f : 1.2f);
        var flight = new Flight(exactGravity * -World.Physics2D.Gravity.Y);
        float YThanTarget = World.Dice.Range(2, 6);
        while (YThanTarget < Highest && !Duel.IsFree(flight, Hand, flight.Exact(Hand, goal, YThanTarget), goal.X)) YThanTarget += 0.5f;
        AddForce(flight.Exact(Hand, goal, YThanTarget), exactGravity);
    }

    private void AddForce(Vector2 lo, float? gravity)
    {
        Shoot(lo, gravity);
        Idle();
    }
}
