namespace VizezIdud;

/// <summary>Drives by itself, and where a finger steers it. What gives way is pushed aside, what stands fast stops it.</summary>
public sealed class SimulaCar : Component, IContactHooks
{
    private const float ToRadians = MathF.PI / 180;

    /// <summary>From where on it brakes before the end.</summary>
    private const float BrakeWay = 3;

    /// <summary>So far from the middle it straightens up when it stops. Any sooner, it would run into those who wait there.</summary>
    private const float StraightenFrom = 0.33f;

    /// <summary>Slower than that the blade throws no snow.</summary>
    private const float SprayFrom = 0.5f;

    private const float LockSeconds = 0.3f;

    private static readonly string[] Solid = [GameDefine.STICK_NAME, GameDefine.SNOW_BALL, GameDefine.CARROT];

    /// <summary>They turn with the blade.</summary>
    public Transform FL = null!, FR = null!;

    /// <summary>The blade.</summary>
    public Transform head = null!;

    /// <summary>It shakes.</summary>
    public Transform body = null!;

    /// <summary>Degrees.</summary>
    public float maxAngle = 30, shakeAngle = 1;

    public float shakeTime = 0.5f;

    /// <summary>How far a finger goes for the largest angle.</summary>
    public float dragRang = 200;

    /// <summary>Degrees a second; the blade is twice as fast.</summary>
    public float bodyRotSpeed = 180;

    /// <summary>Metres a second.</summary>
    public float power = 1000;

    /// <summary>What throws snow while the blade clears some.</summary>
    public SceneObject cleanSnow = null!;

    /// <summary>What is left of a crash.</summary>
    public SceneObject crashEffect = null!;

    /// <summary>He looks back at the player.</summary>
    public SceneObject passenger = null!;

    private Body3D _body = null!;
    private float? _oldPos;
    private float _newPos, _curBodyAngle, _curHeadAngle, turnedTo;
    private float _breakZ, _tweenDistance, lockCarTime;
    private bool _isMouseDown, _tweenPos;
    private int finger;

    public bool isCrash { get; private set; }

    /// <summary>The name of what has stopped it.</summary>
    public string crashedInto { get; private set; } = "";

    /// <summary>It stops at the end.</summary>
    public bool isBrake { get; private set; }

    public bool enableTouch { get; private set; }

    /// <summary>There is snow before the blade.</summary>
    [field: NotStored]
    public bool playEffect { get; set; }

    /// <summary>Where pictures show it.</summary>
    public Vector3 Shown => _body.DrawnPosition;

    /// <summary>Held on the middle of the road for a moment, then straight on.</summary>
    public void runCar()
    {
        _body.Kind = BodyKind.Kinematic;
        isBrake = false;
        enableTouch = false;
        lockCarTime = LockSeconds;
    }

    public void startCar()
    {
        isBrake = false;
        enableTouch = true;
        isCrash = false;
        crashEffect.SetActive(false);
    }

    /// <summary>Back to the middle, and there it stops.</summary>
    public void brakeToCenter(float breakZ)
    {
        if (isBrake) return;
        isBrake = true;
        _tweenPos = true;
        enableTouch = false;
        _breakZ = breakZ;
        _tweenDistance = Transform.LocalPosition.X;
        _body.Kind = BodyKind.Kinematic;
        passenger.Feel(Mood.Grin);
    }

    public void crashCarNow()
    {
        if (isCrash) return;
        isCrash = true;
        playEffect = false;
        enableTouch = false;
        _body.Kind = BodyKind.Kinematic;
        crashEffect.SetActive(true);
        cleanSnow.SetActive(false);
        passenger.Feel(Mood.Scared);
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        var name = contact.OtherObject.Name;
        if (name is "broke10" or "broke16") EasyMuic.playSound(EasyMuic.HIT_WOOD);
        else if (name != "floor") EasyMuic.playSound(EasyMuic.HIT_CAR);
        if (isBrake || isCrash || !Solid.Contains(name) && contact.OtherBody is not { Kind: BodyKind.Kinematic }) return;
        crashedInto = name;
        crashCarNow();
    }

    protected override void OnCreate()
    {
        _body = Get<Body3D>()!;
        crashEffect.SetActive(false);
        cleanSnow.SetActive(false);
    }

    protected override void OnUpdate()
    {
        if (isCrash) return;
        var time = Clock.Time;
        body.LocalEuler = new(shakeAngle / 2 * Swing(time, 1.5f * shakeTime), 0, shakeAngle * Swing(time, shakeTime));
        Listen();
        Steer(FindAngle());
        if (isBrake && _tweenPos) Brake();
        else if (!isBrake) cleanSnow.SetActive(playEffect && _body.Velocity.Z > SprayFrom);
    }

    protected override void OnFixedUpdate()
    {
        if (lockCarTime > 0)
        {
            Transform.LocalPosition = new(0, 0, Transform.LocalPosition.Z);
            lockCarTime -= Clock.FixedStep;
            if (lockCarTime <= 0) _body.Kind = BodyKind.Dynamic;
        }
        else if (!isBrake && !isCrash)
        {
            var (sin, cos) = MathF.SinCos(_curBodyAngle * ToRadians);
            Turn();
            _body.Velocity = new(sin * power, 0, cos * power);
        }
    }

    private static float Swing(float time, float period) => MathF.Sin(2 * MathF.PI * (time % period) / period);

    private void Listen()
    {
        var touches = World.Input.Touches;
        // Where the first finger goes up, the next one does not pull the wheel over.
        if (touches.Length == 0 || touches[0].Id != finger) _isMouseDown = false;
        if (touches.Length == 0 || !enableTouch) return;
        _newPos = touches[0].Position.X;
        if (_isMouseDown) return;
        // It goes on as it goes, wherever the finger comes down.
        (_isMouseDown, finger, _oldPos) = (true, touches[0].Id, _newPos - _curHeadAngle * dragRang / maxAngle);
        GameSigns.HideHint(World);
    }

    private float FindAngle()
    {
        if (isBrake) return _tweenPos ? -Math.Clamp(Transform.LocalPosition.X / StraightenFrom, -1, 1) * maxAngle : 0;
        var way = _newPos - (_oldPos ?? _newPos);
        // The finger takes the middle along: back is back at once.
        if (MathF.Abs(way) > dragRang)
        {
            _oldPos = _newPos - MathF.Sign(way) * dragRang;
            way = MathF.Sign(way) * dragRang;
        }

        return way * maxAngle / dragRang;
    }

    private void Steer(float angle)
    {
        _curBodyAngle = Go(_curBodyAngle, bodyRotSpeed);
        _curHeadAngle = Go(_curHeadAngle, 2 * bodyRotSpeed);
        if (isBrake) Turn();
        head.LocalEuler = FL.LocalEuler = FR.LocalEuler = new(0, _curHeadAngle - turnedTo, 0);

        float Go(float from, float speed) => from + Math.Clamp(angle - from, -speed * Clock.Delta, speed * Clock.Delta);
    }

    /// <summary>While it drives it turns with the steps of physics only; its blade, in each frame.</summary>
    private void Turn()
    {
        turnedTo = _curBodyAngle;
        Transform.LocalEuler = new(0, turnedTo, 0);
    }

    private void Brake()
    {
        var place = Transform.LocalPosition;
        var speed = power * (0.5f + 0.5f * Math.Clamp((_breakZ - place.Z) / BrakeWay, 0, 1)) * Clock.Delta;
        var (sin, cos) = MathF.SinCos(_curBodyAngle * ToRadians);
        var x = place.X + speed * sin;
        var isAside = MathF.Abs(place.X) >= 0.01f && x * _tweenDistance >= 0;
        place = new(isAside ? x : 0, place.Y, place.Z + speed * cos);
        Transform.LocalPosition = place;
        if (isAside || place.Z <= _breakZ) return;
        _tweenPos = false;
        EasyMuic.playDrive("");
        SceneMgr.ins.brakeFinsh();
    }
}

/// <summary>What the camera follows: softly aside, and without the steps of the plough's body.</summary>
[Order(-100)]
public sealed class Lookout : Component
{
    /// <summary>How much of the way aside it goes along.</summary>
    private const float Aside = 0.65f;

    public SimulaCar car = null!;

    protected override void OnLateUpdate()
    {
        var place = car.Shown;
        Transform.LocalPosition = new(place.X * Aside, 0, place.Z);
    }
}
