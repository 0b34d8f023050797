namespace RazoRadidEnter;

public enum RoleState
{
    None,

    /// <summary>In his place, before the bell.</summary>
    Idle,
    Move,

    /// <summary>A drawn punch or a skill is under way.</summary>
    DrawMove,

    /// <summary>Somebody is within reach.</summary>
    ATK,
    Die,
}

/// <summary>A fighter: his state, his health, and what he does by himself. The player's own one, and the base of all others.</summary>
public partial class PlayerItemView
{
    /// <summary>Whoever sinks below has fallen out of the arena.</summary>
    public const float HIDE_HEIGH = -1;

    public const string PLAYER_LAYER = Sides.Player, ENEMY_LAYER = Sides.Enemy;

    private const float BarHeight = 1.75f, LookAhead = 0.12f, HeelShare = 0.4f, Margin = 0.6f, SlipForce = 12, ShowBloodTime = 1.5f, RangeFactor = 2.5f,
        ThrownTime = 0.3f;

    protected float radius = 1.15f, totalAtkTime = 0.5f, atkTime;
    protected string Atk_Mask = ENEMY_LAYER;

    /// <summary>How fast he walks.</summary>
    protected float defaultSpeed;

    /// <summary>How hard his blows push.</summary>
    protected float defaultForce = 15;

    /// <summary>Seconds before he can push the same body again.</summary>
    protected float resetForceTime = 0.25f;

    /// <summary>A punch is under way: what he touches, he hits.</summary>
    protected bool isPunch;

    protected RagdollController? controller;

    private readonly List<(Body Body, float Until)> pushed = [];
    private Bar bar = null!;
    private Tween? scaleTW;
    private float curShowBloodTime, hurtTime = -ThrownTime;

    protected Body bodyRB { get; private set; } = null!;

    public RoleState State { get; set; }

    public SceneObject ItemGO { get; protected set; } = null!;

    public Transform Trans => ItemGO.Transform;

    /// <summary>Above all that is seen of him.</summary>
    public Transform RootTR { get; protected set; } = null!;

    /// <summary>His hips: where he is.</summary>
    public Transform BodyTR { get; protected set; } = null!;

    /// <summary>Whom he fights.</summary>
    public Transform? TargetTR { get; internal set; }

    public int Damage { get; protected set; } = 10;

    /// <summary>Keys make him walk.</summary>
    public bool IsLedByKeys => controller is { isKeyDown: true };

    public int m_blood { get; private set; }

    public int originBlood { get; private set; }

    /// <summary>How much of his health is left, 0 to 1.</summary>
    public float BloodShare => originBlood > 0 ? Math.Clamp(m_blood / (float)originBlood, 0, 1) : 0;

    protected static World World => World.Current;

    public virtual void Init(SceneObject item)
    {
        ItemGO = item;
        controller = item.Get<RagdollController>()!;
        BodyTR = controller.Root.Transform;
        RootTR = item.Transform.Find("figure")!;
        bodyRB = controller.Figure.Trunk.Body;
        Damage = controller.Power;
        totalAtkTime = controller.Pace;
        defaultSpeed = controller.moveSpeed;
        controller.punchStartCallBack += OnPunchStartEvent;
        controller.punchCompleteCallBack += OnPunchCompleteEvent;
        AddBar(this is EnemyItemView ? "theirs" : "ours");
        AddListen();
    }

    /// <summary>Puts him where he begins.</summary>
    public virtual void SetData(Transform spawn)
    {
        controller!.Reset(spawn);
        State = RoleState.Idle;
    }

    /// <summary>Lets keys lead him.</summary>
    public void TakeControls() => controller!.useControls = true;

    /// <summary>Takes him out of the arena.</summary>
    public virtual void ClearData()
    {
        if (State == RoleState.None) return;
        State = RoleState.None;
        weaponType = EnemyWeaponType.None;
        TargetTR = null;
        CoDelegator.StopCoroutineEx(CoMove);
        CoDelegator.StopCoroutineEx(CoDown);
        bar.Object.Destroy();
        ItemGO.Destroy();
    }

    public virtual void SetBlood(int blood)
    {
        m_blood = originBlood = blood;
        RefreshBlood(false);
    }

    /// <summary>What is left of his health, on the bar over him.</summary>
    public void RefreshBlood(bool animate)
    {
        if (animate) bar.Value = BloodShare;
        else bar.Show(BloodShare);
    }

    /// <summary>Each frame.</summary>
    public virtual void Update()
    {
        if (State < RoleState.Move) return;
        if (State != RoleState.Die && BodyTR.Position.Y <= HIDE_HEIGH) FallOut();

        UpdateBloodTime();
        ShowBreath();
        if (State != RoleState.Die) TryPunch();
    }

    /// <summary>Each step of physics.</summary>
    public void FixedUpdate()
    {
        if (State is RoleState.None or RoleState.Die) return;
        Brake();
        if (Ray(Atk_Mask))
        {
            State = State == RoleState.Idle ? RoleState.Idle : RoleState.ATK;
            if (controller is { isKeyDown: false }) controller.Move(0, default, 0);
            return;
        }

        if (State == RoleState.ATK) State = RoleState.Move;
        if (State == RoleState.Move && TargetTR != null) Move();
    }

    public virtual void SetTarget(Transform? target)
    {
        TargetTR = target;
        if (State != RoleState.Die) State = RoleState.Move;
        if (target != null && controller != null) controller.Rotate(Toward(BodyTR.Position, target.Position));
    }

    /// <summary>He turns round to the player, and is glad.</summary>
    public void Celebrate()
    {
        if (State == RoleState.Die) return;
        CoDelegator.StopCoroutineEx(CoMove);
        PutDown();
        controller!.Stance = "cheer";
        controller.Move(0, default, 0);
        controller.Rotate(-Vector3.UnitZ);
        controller.Play("cheer");
        ItemGO.Feel(Mood.Grin);
    }

    public void BeAtk(int damage)
    {
        if (State is RoleState.Die or RoleState.None || IsDazed || curBonusType == BonusType.Invulnerability || World.Clock.Time < hurtTime + Mercy) return;
        m_blood -= damage;
        ShowBar();
        ToolMgr.Instance.FlashWhite(ItemGO);
        if (m_blood >= 1)
        {
            OnHurt();
            return;
        }

        if (ComesAgain()) return;
        DisActive();
        Death();
    }

    /// <param name="position">Where the blow pushes him; 0 is up.</param>
    public void BeTrapAtk(Vector3 position, int damage, float force)
    {
        var way = position == default ? Vector3.UnitY : Toward(BodyTR.Position, position);
        if (force > 0 && BodyTR.Get<Body>() is { } body) Push(body, way * defaultForce * force, BodyTR.Position);
        BeAtk(damage);
    }

    /// <summary>Lets himself go, and stays down.</summary>
    public virtual void DisActive()
    {
        controller!.autoGetUpWhenPossible = false;
        controller.ActivateRagdoll();
    }

    public virtual void Death()
    {
        if (State == RoleState.Die) return;
        CoDelegator.StopCoroutineEx(CoDown);
        CoDelegator.StopCoroutineEx(CoMove);
        State = RoleState.Die;
        ItemGO.Feel(Mood.Sad);
        SoundMgr.Instance.PlaySound("knock out");
        Send.SendMsg(SendType.PlayerDeath);
    }

    /// <summary>He is down, but not beaten: until he stands again nothing more can happen to him.</summary>
    public virtual bool IsDazed => false;

    /// <summary>Whether he gets up once more after his last blow.</summary>
    protected virtual bool ComesAgain() => false;

    /// <summary>Whether he may begin anew after he has fallen out.</summary>
    protected virtual bool ClimbsBack() => false;

    /// <summary>Seconds in which nobody else can hurt him after a blow: many at once are no faster than a few.</summary>
    protected virtual float Mercy => 0.5f;

    /// <summary>It was a blow that took him off his feet, and not his own haste.</summary>
    protected virtual bool IsThrown => World.Clock.Time < hurtTime + ThrownTime;

    protected virtual void Move() { }

    /// <summary>Whoever is hit must collect himself before he strikes by himself again.</summary>
    protected virtual void OnHurt()
    {
        hurtTime = World.Clock.Time;
        atkTime = Math.Min(atkTime, -totalAtkTime);
        ItemGO.Feel(BloodShare < 0.35f ? Mood.Scared : Mood.Grim);
    }

    /// <summary>By himself he strikes whoever is within reach; with a gun he shoots wherever they are.</summary>
    protected virtual void TryPunch()
    {
        if (State == RoleState.DrawMove) return;
        if (IsRangeATK()) RangeATK();
        else ATK();
    }

    private void ATK()
    {
        if (State != RoleState.ATK || !IsTime(totalAtkTime)) return;
        controller!.Punch(ToolMgr.Instance.RangeTrueOrFalse() ? PunchType.Left : PunchType.Right);
    }

    private void RangeATK()
    {
        if (!IsTime(totalAtkTime * RangeFactor)) return;
        CoDelegator.StopCoroutineEx(CoDown);
        CoDown = CoDelegator.Coroutine(CoDelayDown());
    }

    private bool IsTime(float pace)
    {
        atkTime += World.Clock.Delta;
        if (atkTime < pace) return false;
        atkTime = 0;
        return true;
    }

    /// <summary>Whether somebody of a layer is within his reach.</summary>
    protected bool Ray(string layer) =>
        World.Physics3D.Overlap(Probe.Ball(radius), BodyTR.Position + new Vector3(0, 0.3f, 0), World.Layers.Mask(layer), triggers: false) is { };

    private void FallOut()
    {
        var below = World.Find<Overboard>();
        var place = BodyTR.Position;
        if (below != null) below.Take(place);
        if (ClimbsBack()) return;
        m_blood = 0;
        DisActive();
        Death();
        if (below != null && this is EnemyItemView) below.Keep(ItemGO.Name, place);
    }

    /// <summary>Before an edge he digs his heels in, or his hands: only who is thrown over it falls.</summary>
    private void Brake()
    {
        if (controller == null) return;
        var speed = bodyRB.Velocity with { Y = 0 };
        var place = BodyTR.Position;
        if (!IsFloorAt(place))
        {
            // Nobody hangs on it for ever: he slips off, or catches himself if nobody has thrown him.
            if (place.Y > HIDE_HEIGH) bodyRB.AddForce(Toward(default, place with { Y = 0 }) * (IsThrown ? SlipForce : -SlipForce), Engine.Push.Acceleration);
            return;
        }

        if (speed.LengthSquared() < 0.25f || (!controller.balanced && IsThrown)) return;
        if (IsFloorAt(place + speed * LookAhead + Vector3.Normalize(speed) * Margin)) return;
        controller.Move(0, default, 0);
        Slow(speed, HeelShare);
    }

    /// <summary>Takes a share of some velocity from his whole body.</summary>
    private void Slow(Vector3 speed, float share) => Hurry(-speed * share);

    /// <summary>Adds some velocity to his whole body.</summary>
    protected void Hurry(Vector3 speed)
    {
        foreach (var part in controller!.Figure.Parts)
            if (part.Body.Enabled) part.Body.Velocity += speed;
    }

    protected static bool IsFloorAt(Vector3 place) => World.Physics3D.Ray(place, -Vector3.UnitY, 3, World.Layers.Mask(Sides.Floor)) is not null;

    protected void AddBar(string fill)
    {
        bar = new Widgets(World.Assets).Bar(Bars.Canvas, fill, new(104, 18));
        bar.Object.SetActive(false);
    }

    protected void OnPunchStartEvent()
    {
        isPunch = true;
        SetContacts(true);
    }

    protected void OnPunchCompleteEvent()
    {
        isPunch = false;
        SetContacts(false);
    }

    /// <summary>False when he has pushed this body a moment ago.</summary>
    protected bool TakeForce(Body body)
    {
        var now = World.Clock.Time;
        pushed.RemoveAll(known => known.Until <= now);
        // All parts of somebody are one.
        var whole = body.Get<FigurePart>() is { } part ? part.Figure.Trunk.Body : body;
        foreach (var known in pushed)
            if (known.Body == whole) return false;
        pushed.Add((whole, now + resetForceTime));
        return true;
    }

    protected static void Push(Body body, Vector3 impulse, Vector3 point)
    {
        if (body.Get<FigurePart>() is { } part) part.Figure.Hit(impulse, point);
        else body.AddForceAt(impulse, point, Engine.Push.Impulse);
    }

    /// <summary>With length 1.</summary>
    protected static Vector3 Toward(Vector3 from, Vector3 to)
    {
        var way = to - from;
        return way.LengthSquared() < 1e-6f ? Vector3.UnitZ : Vector3.Normalize(way);
    }

    private void SetContacts(bool isOn)
    {
        // Whoever holds somebody does not let go of him because he has punched.
        foreach (var hand in new[] { controller!.GrabLeft, controller.GrabRight }) hand.Enabled = isOn || hand.hasJoint;
    }

    protected void ShowBar()
    {
        RefreshBlood(true);
        scaleTW?.Kill();
        if (!bar.Object.IsSelfActive)
        {
            bar.Object.SetActive(true);
            bar.Transform.LocalScale = default;
        }

        scaleTW = bar.Transform.ScaleTo(1, 0.2f).Ease(Ease.BackOut);
        curShowBloodTime = ShowBloodTime;
        SetBloodHeigh();
    }

    private void UpdateBloodTime()
    {
        if (!bar.Object.IsSelfActive) return;
        SetBloodHeigh();
        if (curShowBloodTime <= 0) return;
        curShowBloodTime -= World.Clock.Delta;
        if (curShowBloodTime <= 0) scaleTW = bar.Transform.ScaleTo(0, 0.2f).OnDone(() => bar.Object.SetActive(false));
    }

    /// <summary>Keeps the bar over his head.</summary>
    protected virtual void SetBloodHeigh() => PlaceBar(BarHeight);

    protected void PlaceBar(float height) => ((Rectangle)bar.Transform).PutOver(BodyTR.Position + new Vector3(0, height, 0));
}

/// <summary>Where the bars over the fighters lie.</summary>
public sealed class Bars : SingletonComponent<Bars>
{
    private Canvas? canvas;

    public static Transform Canvas => Instance.Under;

    private Transform Under
    {
        get
        {
            if (canvas == null) canvas = Widgets.Canvas(World, "Bars", 10);
            return canvas.Transform;
        }
    }
}
