namespace RurireziVodevezod;

/// <summary>How things fly under a gravity.</summary>
public readonly record struct Flight(float Gravity)
{
    public Vector2 At(Vector2 from, Vector2 speed, float time) => from + speed * time - new Vector2(0, Gravity * time * time / 2);

    /// <summary>The speed that leads from one place to another, over a top so high above both.</summary>
    public Vector2 Exact(Vector2 from, Vector2 to, float above)
    {
        var top = Math.Max(from.Y, to.Y) + above;
        var up = MathF.Sqrt(2 * (top - from.Y) / Gravity);
        var down = MathF.Sqrt(2 * (top - to.Y) / Gravity);
        return new((to.X - from.X) / (up + down), Gravity * up);
    }
}

/// <summary>A javelin, an arrow or a bomb on its way.</summary>
public sealed class Weapon : Component
{
    /// <summary>Those that touch walls and whoever can be hit, but not each other.</summary>
    public const int Layer = 13;

    /// <summary>At once, or when it is past a wall that its thrower stands behind.</summary>
    private const float Soon = 0.01f, BehindWall = 0.4f;

    private const float Spin = -420, Deepest = -14, OverTime = 1.3f;

    /// <summary>From left to right; nobody sees what is beyond.</summary>
    private static readonly Vector2 posXArea = new(-70, 70);

    private STATE attckState;
    private WeaponType weaponType;
    private bool flag, checkFlag, isTarget;

    private static RurireziVodevezodLevelEnter Duel => RurireziVodevezodLevelEnter.Ins;

    /// <summary>Whose it is.</summary>
    public STATE GetState() => attckState;

    public TriggerType GetTriggerType() => attckState == STATE.PLAYER ? TriggerType.Player : TriggerType.Enemy;

    public WeaponType GetWeaponType() => weaponType;

    /// <summary>The turn ends with it.</summary>
    public bool TargetWeapon() => isTarget;

    /// <param name="lo">How hard, and where to.</param>
    /// <param name="cameraFallow">The camera follows it, and the turn ends with it.</param>
    /// <param name="isCollider">A wall is in the way of whoever throws it.</param>
    /// <param name="frame">His aim; see <see cref="Role.FrameOf"/>.</param>
    public void Launch(Vector2 lo, STATE attckState, WeaponType weaponType, bool cameraFallow, bool isCollider, int frame)
    {
        this.attckState = attckState;
        this.weaponType = weaponType;
        isTarget = cameraFallow;
        flag = true;
        Duel.state = STATE.WEAPON;
        var body = Get<Body2D>()!;
        body.Kind = BodyKind.Dynamic;
        body.AddForce(new(lo, 0), Push.Impulse);
        if (weaponType == WeaponType.Bomb) body.Spin = new(0, 0, Spin);
        SoundManager.Ins.PlaySoundByType(weaponType switch
        {
            WeaponType.Bomb => SoundType.BombLaunch,
            WeaponType.Javelin => SoundType.JavelinLaunch,
            _ => SoundType.BowLaunch,
        });
        // Who aims steeply down means what is below him.
        if (frame is >= 22 and <= 38) DelayTest();
        else CallLater(DelayTest, isCollider ? BehindWall : Soon);
        if (cameraFallow) Duel.Eye.SetTarget(Transform, 0, false);
        Turn();
    }

    /// <summary>It has met something, and stays there.</summary>
    /// <param name="otherFlag">It wasn't anybody.</param>
    public void ColliderOther(bool otherFlag, Vector2 closePoint)
    {
        flag = false;
        checkFlag = false;
        if (Transform.Find("trail") is { } trail) trail.Object.SetActive(false);
        if (weaponType == WeaponType.Bomb)
        {
            World.Effects.Play("explosion", Transform.Position with { Z = -1 }, 1.3f);
            foreach (var skin in Object.GetAllBelow<MeshRenderer>()) skin.Enabled = false;
        }

        if (!otherFlag)
        {
            Object.Destroy(weaponType == WeaponType.Bomb ? 2 : 10);
            return;
        }

        if (weaponType != WeaponType.Bow) Duel.JudgeMiss(attckState, Transform);
        Duel.GoundEffect(new(closePoint, -1));
        CallLater(DelayOver, OverTime);
        Object.Destroy(5);
    }

    protected override void OnUpdate()
    {
        if (!flag) return;
        Turn();
        CheckArea();
    }

    private void DelayTest() => Get<Collider>()!.Enabled = true;

    private void Turn()
    {
        var way = Get<Body2D>()!.Velocity;
        if (weaponType != WeaponType.Bomb) Transform.Rotation = Rotation.FromEuler(0, 0, MathF.Atan2(way.Y, way.X) * 180 / MathF.PI);
    }

    /// <summary>Also what falls between the towers is gone.</summary>
    private void CheckArea()
    {
        var place = Transform.LocalPosition;
        if (checkFlag || place.X >= posXArea.X && place.X <= posXArea.Y && place.Y > Deepest) return;
        DelayOver();
        checkFlag = true;
        Object.Destroy(1);
    }

    private void DelayOver()
    {
        if (checkFlag || Duel.IsLastAttack() || !isTarget || Duel.HasNewTarget() || Duel.BombOver) return;
        if (attckState == STATE.PLAYER) GameSigns.ShowHint(World);
        Duel.AttackOver(attckState);
    }
}

/// <summary>On what somebody holds: knows whether it sticks in a wall, so that his shot does not end there.</summary>
public sealed class WeaponTrigger : Component, ITriggerHooks
{
    private bool ColliderWall, test;

    /// <summary>The shot is off: what was in its way then counts.</summary>
    public void SetUncollider() => test = false;

    public bool IsCollider() => ColliderWall;

    void ITriggerHooks.OnTriggerEnter(Collider other) => Touch(other, true);

    void ITriggerHooks.OnTriggerExit(Collider other) => Touch(other, false);

    protected override void OnEnable()
    {
        ColliderWall = false;
        test = true;
        var own = Get<Collider>()!;
        own.IsTrigger = true;
        own.Enabled = true;
    }

    private void Touch(Collider other, bool isIn)
    {
        if (test && other.Object.Tag == Part.Ground) ColliderWall = isIn;
    }
}

/// <summary>On whatever a shot can hit: somebody's head, body or legs, by its tag, or the ground and walls.</summary>
public sealed class TriggerEnter : Component, ITriggerHooks
{
    private const float Softly = 0.5f;

    /// <summary>Goes with what sticks in it.</summary>
    public Transform? Bone;

    /// <summary>Whose it is.</summary>
    [field: NotStored] public TriggerType state { get; private set; }

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        var weapon = other.Object.Get<Weapon>();
        if (weapon == null || !other.Enabled || other.IsTrigger) return;
        var tag = Object.Tag;
        var kind = weapon.GetWeaponType();
        if (tag != Part.Ground && weapon.GetTriggerType() == state) return;
        var closePoint = other.ClosestPoint(weapon.Transform.Position).AsVector2();
        other.Enabled = false;
        other.Destroy();
        weapon.Get<Body2D>()!.Destroy();
        SetSound(tag, weapon.Transform, kind);
        if (tag == Part.Ground)
        {
            weapon.ColliderOther(true, closePoint);
            // A balloon takes it along.
            weapon.Transform.SetParent(Transform);
            if (kind == WeaponType.Bomb) RurireziVodevezodLevelEnter.Ins.BombForce(weapon.Transform.Position);
            return;
        }

        if (kind == WeaponType.Bow) RurireziVodevezodLevelEnter.Ins.SetBowTarget(state == TriggerType.Player, tag);
        else EventMgr.Send(state == TriggerType.Enemy ? EventEnum.ColliderEnemy : EventEnum.ColliderPlayer, tag, kind);
        weapon.ColliderOther(false, closePoint);
        weapon.Transform.SetParent(Bone != null ? Bone : Transform);
        RurireziVodevezodLevelEnter.Ins.SetBlood(tag, kind, state, false);
    }

    protected override void OnStart() => state = Object.GetAbove<Player>() != null ? TriggerType.Player : TriggerType.Enemy;

    /// <param name="tags">What it has met. On a man several are heard at once, so each is softer.</param>
    private void SetSound(string tags, Transform trans, WeaponType weaponType)
    {
        var sounds = SoundManager.Ins;
        if (tags == Part.Head) sounds.PlaySoundByType(SoundType.HeadShoot, trans: Transform);
        else if (tags != Part.Ground) sounds.PlaySoundByType(SoundType.Body, volume: Softly);
        sounds.PlaySoundByType(weaponType switch
        {
            WeaponType.Bomb => SoundType.Bomb,
            WeaponType.Bow => tags == Part.Ground ? SoundType.BowGround : SoundType.BowRole,
            _ => tags == Part.Ground ? SoundType.JavelinGound : SoundType.JavelinRole,
        }, trans: trans, volume: tags == Part.Ground ? 1 : Softly);
    }
}

/// <summary>A thing in the way that rises and sinks.</summary>
public sealed class Lift : Component
{
    public float Height, Seconds = 3;

    private const float Room = 0.4f;

    private float lowest;

    /// <summary>Whether a shot passes above it, wherever it is by then.</summary>
    public bool IsBelow(Flight flight, Vector2 from, Vector2 speed)
    {
        var middle = Transform.Position.X;
        var half = Get<BoxCollider2D>()!.Size / 2;
        return Math.Min(HeightAt(middle - half.X), HeightAt(middle + half.X)) > lowest + Height + half.Y + Room;

        float HeightAt(float x) => flight.At(from, speed, (x - from.X) / speed.X).Y;
    }

    protected override void OnStart()
    {
        lowest = Transform.Position.Y;
        Transform.MoveBy(new(0, Height, 0), Seconds).Ease(Ease.SineInOut).PingPong();
    }
}
