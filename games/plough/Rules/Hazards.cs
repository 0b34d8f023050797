namespace VizezIdud;

/// <summary>On a block with a crossroads: sends a car over it when the plough comes.</summary>
public sealed class CrossRoad : Component
{
    private const float Start = 17, Lane = 4.25f;

    public enum Traffic
    {
        EASY = 1,
        NORMAL,

        /// <summary>Nobody comes.</summary>
        HARD,
    }

    /// <summary>Which cars may come.</summary>
    public int[] arCar = [];

    public Traffic level = Traffic.EASY;

    /// <summary>Lights that are on while there is a car to wait for, and those that are on when the way is free.</summary>
    public SceneObject red = null!, green = null!;

    private SceneObject? car;
    private float speed;

    /// <summary>One car for each copy of the block.</summary>
    public bool hasEmit { get; private set; }

    protected override void OnEnable() => Show(!hasEmit && level != Traffic.HARD);

    protected override void OnDisable()
    {
        if (car is { IsDestroyed: false }) SceneMgr.ins.recyleTemplate(car);
        car = null;
    }

    protected override void OnUpdate()
    {
        if (car != null) car.Transform.LocalPosition -= new Vector3(speed * Clock.Delta, 0, 0);
        if (hasEmit || Transform.LocalPosition.Z - SceneMgr.ins.carZ >= GameDefine.EMIT_CAR_DISTANCE) return;
        hasEmit = true;
        if (level == Traffic.HARD) return;
        speed = level == Traffic.EASY ? GameDefine.EMIT_CAR_E_SPEED : GameDefine.EMIT_CAR_N_SPEED;
        car = SceneMgr.ins.getTemplate($"car{arCar[World.Dice.Range(0, arCar.Length)]}", SceneMgr.ins.sceneRoot);
        car.Transform.LocalEuler = new(0, -90, 0);
        car.Transform.LocalPosition = new(Start, 0, Transform.LocalPosition.Z + Lane);
        car.Get<Body3D>()!.Kind = BodyKind.Kinematic;
    }

    private void Show(bool isRed)
    {
        red.SetActive(isRed);
        green.SetActive(!isRed);
    }
}

/// <summary>On a block with a snowball: it grows at the side, rolls over the road, and the next one grows.</summary>
public sealed class EmitSnowBall : Component
{
    private const float Far = 19.8f, Smallest = 0.01f;
    private static readonly Vector3 startPos = new(0, 1.44f, 0);

    /// <summary>Seconds until it is large enough.</summary>
    public float waitTime = 1;

    /// <summary>Where it grows, on either side.</summary>
    public Transform carSite = null!;

    private SceneObject? snowBall;
    private float _waitTimeLeft;

    /// <summary>1 for a ball that rolls to the right.</summary>
    private int side;

    /// <summary>Where the ball will be, from side to side.</summary>
    public float PlaceAfter(float seconds)
    {
        var rolling = seconds - MathF.Max(0, _waitTimeLeft);
        var way = side * snowBall!.Transform.LocalPosition.X + MathF.Max(0, rolling) * GameDefine.SNOWBALL_SPEED;
        return carSite.LocalPosition.X + side * (way > Far ? 0 : way);
    }

    public void addSnow(bool left)
    {
        side = left ? 1 : -1;
        carSite.LocalPosition = carSite.LocalPosition with { X = -side * MathF.Abs(carSite.LocalPosition.X) };
        if (snowBall == null)
        {
            snowBall = SceneMgr.ins.getTemplate(GameDefine.SNOW_BALL, SceneMgr.ins.sceneRoot);
            snowBall.Transform.SetParent(carSite);
            SceneMgr.ins.setSnowBall(snowBall);
            snowBall.Get<Body3D>()!.Kind = BodyKind.Kinematic;
        }

        Begin();
    }

    protected override void OnDisable()
    {
        if (snowBall is { IsDestroyed: false } ball)
        {
            ball.Transform.SetParent(SceneMgr.ins.sceneRoot);
            SceneMgr.ins.recyleTemplate(ball);
        }

        snowBall = null;
    }

    protected override void OnUpdate()
    {
        if (snowBall == null) return;
        var ball = snowBall.Transform;
        if (_waitTimeLeft > 0)
        {
            _waitTimeLeft -= Clock.Delta;
            ball.LocalScale = new(Math.Clamp(1 - _waitTimeLeft / waitTime, Smallest, 1));
            return;
        }

        ball.LocalPosition += new Vector3(side * GameDefine.SNOWBALL_SPEED * Clock.Delta, 0, 0);
        ball.LocalEuler -= new Vector3(0, 0, side * GameDefine.SNOWBALL_ROT * Clock.Delta);
        if (MathF.Abs(ball.LocalPosition.X) > Far) Begin();
    }

    private void Begin()
    {
        snowBall!.Transform.LocalPosition = startPos;
        snowBall.Transform.LocalScale = new(waitTime > 0 ? Smallest : 1);
        _waitTimeLeft = waitTime;
    }
}

/// <summary>A snowman who throws a carrot or an icicle when the plough comes. It stays on the road.</summary>
public sealed class SnowManAttack : Component
{
    private const int CarrotShare = 51;

    /// <summary>Seconds in which he raises his arm, and in which it flies.</summary>
    private const float AimSeconds = 0.35f, FlightSeconds = 0.45f;

    /// <summary>In his hands.</summary>
    public SceneObject carrot = null!, bingzhui = null!;

    private WeaponData carrotHand = null!, bingHand = null!;
    private bool _hasEmit;

    /// <summary>It has landed.</summary>
    public void takeWeaponDwon(WeaponData thrown)
    {
        thrown.takeOff();
        EasyMuic.playSound(EasyMuic.ICE_DOWN);
    }

    protected override void OnCreate() => (carrotHand, bingHand) = (new(carrot), new(bingzhui));

    protected override void OnEnable() => _hasEmit = false;

    protected override void OnDisable()
    {
        if (Object.IsDestroyed || World.IsClosed) return;
        carrotHand.reload();
        bingHand.reload();
    }

    protected override void OnUpdate()
    {
        if (_hasEmit || Transform.LocalPosition.Z - SceneMgr.ins.carZ >= GameDefine.EMIT_SNOWMAN_DISTANCE) return;
        _hasEmit = true;
        var isCarrot = World.Dice.Range(0, 100) < CarrotShare;
        Throw(isCarrot ? carrotHand : bingHand, isCarrot ? 1 : -1);
    }

    private void Throw(WeaponData hand, int side)
    {
        var weapon = hand.weapon.Transform;
        hand.arm.LocalTurnTo(new Vector3(-150, 0, 0), AimSeconds).OnDone(() =>
        {
            hand.arm.LocalTurnTo(hand.rest, FlightSeconds);
            weapon.JumpTo(Transform.ToWorld(new(side * 0.5f, 0.1f, 3.2f)), 1.5f, FlightSeconds).OnDone(() => takeWeaponDwon(hand));
            weapon.TurnTo(new Vector3(0, 180, 0), FlightSeconds);
        });
    }
}

/// <summary>Something that leaves a hand and returns to it.</summary>
public sealed class WeaponData
{
    private readonly Vector3 pos;
    private readonly Quaternion rot;

    public WeaponData(SceneObject weapon)
    {
        this.weapon = weapon;
        arm = weapon.Transform.Parent!;
        rest = arm.LocalRotation;
        pos = weapon.Transform.LocalPosition;
        rot = weapon.Transform.LocalRotation;
        weapon.Get<Body3D>()!.Kind = BodyKind.Kinematic;
    }

    public SceneObject weapon { get; }
    public Transform arm { get; }

    /// <summary>How the arm hangs when it throws nothing.</summary>
    public Quaternion rest { get; }

    public bool inHand { get; private set; } = true;

    public void takeOff()
    {
        if (!inHand) return;
        inHand = false;
        SceneMgr.ins.addChild(weapon);
    }

    public void reload()
    {
        arm.KillTweens();
        arm.LocalRotation = rest;
        weapon.Transform.KillTweens();
        inHand = true;
        weapon.Transform.SetParent(arm);
        weapon.Transform.LocalPosition = pos;
        weapon.Transform.LocalRotation = rot;
    }
}

/// <summary>On the last block: who waits there for the plough, behind a wall of snow that flies apart before it.</summary>
public sealed class Welcome : Component
{
    /// <summary>From the plough to its blade.</summary>
    private const float Reach = 4;

    /// <summary>One for each level.</summary>
    public SceneObject[] hosts = [];

    public Transform wall = null!;

    private bool isOpen;

    protected override void OnEnable()
    {
        for (var i = 0; i < hosts.Length; i++) hosts[i].SetActive(i == (SceneMgr.ins.Level - 1) % hosts.Length);
    }

    protected override void OnUpdate()
    {
        if (isOpen || wall[0].Position.Z - SceneMgr.ins.carZ > Reach) return;
        isOpen = true;
        EasyMuic.playSound(EasyMuic.HIT_CAR);
        foreach (var lump in wall)
        {
            var side = MathF.Sign(lump.LocalPosition.X);
            var far = World.Dice.Range(2f, 6);
            lump.JumpTo(lump.Position + new Vector3(side * far, -lump.LocalPosition.Y - 0.6f, World.Dice.Range(-2f, 2)), World.Dice.Range(1.5f, 3.5f),
                World.Dice.Range(0.6f, 1.1f));
        }
    }
}

/// <summary>Goes to pieces once it has been pushed far enough.</summary>
public sealed class WillBroken : Component
{
    public float movDistance = 1;

    /// <summary>A template, or nothing.</summary>
    public string brokeEffect = "";

    private Vector3? _oldPos;

    protected override void OnEnable() => _oldPos = null;

    protected override void OnUpdate()
    {
        _oldPos ??= Transform.Position;
        if (Vector3.Distance(Transform.Position, _oldPos.Value) < movDistance) return;
        if (brokeEffect != "") SceneMgr.ins.getTemplate(brokeEffect, SceneMgr.ins.sceneRoot).Transform.LocalPosition = Transform.Position;
        Object.SetActive(false);
    }
}
