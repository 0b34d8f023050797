using Quib;

namespace DiviveZeri.ZoraZav.Bubble;

/// <summary>A stick that appears wherever the finger comes down. Its knob follows the finger.</summary>
public sealed class BubbleJoyStick : QuibMono
{
    public enum JoystickUsedType
    {
        None,
        Touch,
        Mouse,
    }

    /// <summary>The lowest part of the screen is not for steering: a finger that comes from there begins above it.</summary>
    private const float LowestShare = 1 / 8f;

    /// <summary>What the knob moves on the screen while the fish moves a unit.</summary>
    private const float PixelsPerUnit = 64;

    public SceneObject? circle;
    public SceneObject? dot;

    /// <summary>How far the knob goes from the middle of its ring.</summary>
    public float maxRadius = 100;

    public float speedKoef = 1.5f;

    [NotStored] public bool canInput;

    /// <summary>The first touch ends the lesson.</summary>
    [NotStored] public bool isTut;

    private Vector2 middle;

    [field: NotStored] public bool IsTouched { get; private set; }
    [field: NotStored] public Vector2 moveDirection { get; private set; }

    public float Horizontal => moveDirection.X;

    public float Vertical => moveDirection.Y;

    /// <summary>In degrees.</summary>
    public float angle => MathF.Atan2(Horizontal, Vertical) * 57.29578f;

    public void Init()
    {
        canInput = true;
        Object.SetActive(true);
        Release();
    }

    /// <summary>Up first.</summary>
    public Vector2 GetJoy() => new(Vertical, Horizontal);

    public (Vector2 Position, JoystickUsedType Kind) GetTouch() =>
        World.Input.IsHeld ? (World.Input.Position, JoystickUsedType.Touch) : (default, JoystickUsedType.None);

    protected override void OnUpdate()
    {
        if (!canInput) return;
        var (finger, kind) = GetTouch();
        if (kind == JoystickUsedType.None)
        {
            if (IsTouched) Release();
            return;
        }

        if (!IsTouched)
        {
            if (finger.Y < World.Device.ScreenSize.Y * LowestShare) return;
            if (isTut) Root.Any<BubbleGameMgr>()!.CloseTut();
            Kit.GameSigns.HideHint(World);
            isTut = false;
            IsTouched = true;
            middle = finger;
            Show(true);
        }

        MovePlayer(finger);
    }

    private void MovePlayer(Vector2 finger)
    {
        var way = finger - middle;
        if (way.Length() > maxRadius) way = Vector2.Normalize(way) * maxRadius;
        moveDirection = way / PixelsPerUnit * speedKoef;
        Put(circle!, middle);
        Put(dot!, middle + way);

        void Put(SceneObject part, Vector2 point)
        {
            if (((Rectangle)part.Transform.Parent!).ScreenToLocal(point, null) is { } place) part.Transform.LocalPosition = new(place, 0);
        }
    }

    private void Release()
    {
        IsTouched = false;
        moveDirection = Vector2.Zero;
        Show(false);
    }

    private void Show(bool on)
    {
        circle!.SetActive(on);
        dot!.SetActive(on);
    }
}

/// <summary>Steers the player's fish up and down by the stick, and tilts it that way.</summary>
public sealed class ReceiveJoyStick : QuibMono
{
    private const float DegreesPerSpeed = 28;
    private const float Most = 2;
    private const float TurnRate = 15;

    /// <summary>It listens to the stick.</summary>
    [NotStored] public bool isPause;

    private BubbleJoyStick? JoyStick;
    private BaseFish? fish;

    public float currentVertical { get; private set; }

    public float currentHorizontal { get; private set; }

    public float currentAngle => GetAngle();

    public void Init()
    {
        fish = Get<BaseFish>();
        JoyStick = Root.Any<BubbleGameMgr>()!.JoyStick;
        isPause = true;
    }

    public void GetJoyStickVerticalSpeed() => (currentVertical, currentHorizontal) = (JoyStick!.Vertical, JoyStick.Horizontal);

    public float GetAngle() => Math.Clamp(currentVertical, -Most, Most) * DegreesPerSpeed;

    public void UpdateAngle()
    {
        if (MathF.Abs(Maths.AngleBetween(Transform.Euler.Z, GetAngle())) > 1)
            Transform.Rotation = Rotation.Blend(Transform.Rotation, Rotation.FromEuler(0, 0, GetAngle()), TurnRate * Clock.Delta);
    }

    protected override void OnUpdate()
    {
        if (!isPause || JoyStick == null) return;
        GetJoyStickVerticalSpeed();
        fish!.SetVertical(currentVertical, currentHorizontal);
        UpdateAngle();
    }
}

/// <summary>The eye rises and sinks with the player's fish, who is so always seen between the signs.</summary>
public sealed class BubbleView : QuibMono
{
    private const float Lowest = -14, Highest = -6;
    private const float Rate = 5;

    protected override void OnLateUpdate()
    {
        if (Root.Any<BubbleGameMgr>() is not { player: { IsDestroyed: false } fish } game) return;
        // The boss is seen below his name.
        var star = game.isEnterBoss && game.boss is { IsDestroyed: false } boss && Aside(boss) < Aside(fish) ? boss : fish;
        var place = Transform.LocalPosition;
        var goal = Math.Clamp(star.Transform.Position.Y, Lowest, Highest);
        Transform.LocalPosition = place with { Y = place.Y + (goal - place.Y) * Clock.Share(Rate) };

        float Aside(BaseFish other) => MathF.Abs(other.Transform.Position.X - Transform.Position.X);
    }
}
