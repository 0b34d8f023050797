using Quib;

namespace DiviveZeri.JaroNodeRope;

/// <summary>Goes to and fro between two places, or swells and shrinks, all the time.</summary>
public sealed class CObjectPingPong : QuibMono
{
    private Vector3 startScale;
    private float timer;

    /// <summary>Seconds for one way.</summary>
    public float time = 1;

    public bool ScaleOnOff;

    /// <summary>Seconds until it begins to swell. Its clock only runs from <see cref="PositionStartTime"/> on.</summary>
    public float ScaleStartTime;

    public bool XScaleOnOff;
    public bool YScaleOnOff;
    public bool ZScaleOnOff;
    public bool PositionOnOff;
    public float PositionStartTime;
    public Transform? startPos;
    public Transform? endPos;

    /// <summary>Lets its rider go when that loses touch.</summary>
    public bool IsAttachGO;

    /// <summary>What the rider stands on.</summary>
    public Collider? AttachCol;

    public Transform? AttachGO;

    /// <summary>Where the rider goes.</summary>
    public Transform? ParentGo;

    public QuibFunc_OnCollideExit2D? OnCupExit;

    /// <summary>How far it is on its way, from 0 to 1.</summary>
    public float TimeValue;

    protected override void OnCreate()
    {
        startScale = Transform.LocalScale;
        if (time <= 0) Log.Error("请输入正确的渐变时间");
        else if (ScaleOnOff) Swell();
        if (IsAttachGO && OnCupExit != null) OnCupExit.onCollideExit += ONCollideExit;
    }

    public void ONCollideExit(Contact contact)
    {
        if (contact.Other == AttachCol && AttachGO != null) AttachGO.SetParent(ParentGo);
    }

    /// <summary>In steps, so that others are pushed by it.</summary>
    protected override void OnFixedUpdate()
    {
        timer += Clock.FixedStep;
        if (time <= 0)
        {
            ScaleOnOff = false;
            PositionOnOff = false;
        }

        if (time <= 0 || timer < PositionStartTime) return;
        TimeValue = 1 - MathF.Abs((timer - PositionStartTime) / time % 2 - 1);
        if (ScaleOnOff && timer >= ScaleStartTime) Swell();
        if (PositionOnOff) Transform.Position = Vector3.Lerp(startPos!.Position, endPos!.Position, TimeValue);
    }

    private void Swell() => Transform.LocalScale =
        startScale * new Vector3(XScaleOnOff ? TimeValue : 1, YScaleOnOff ? TimeValue : 1, ZScaleOnOff ? TimeValue : 1);
}

/// <summary>Turns about its own axes, in degrees a second.</summary>
public sealed class CObjectRotate : QuibMono
{
    public float m_fXRotateSpeed;
    public float m_fYRotateSpeed;
    public float m_fZRotateSpeed;

    protected override void OnUpdate() =>
        Transform.LocalRotation *= Rotation.FromEuler(new Vector3(m_fXRotateSpeed, m_fYRotateSpeed, m_fZRotateSpeed) * Clock.Delta);
}

/// <summary>Keeps its distance from the side of the screen, however wide that is.</summary>
public sealed class JaroNodeRopeScreenAdjust : QuibMono
{
    private const float UsualAspect = 0.5625f;

    protected override void OnCreate()
    {
        var screen = World.Device.ScreenSize;
        Transform.Position = Transform.Position with { X = Transform.Position.X * screen.X / screen.Y / UsualAspect };
    }
}

/// <summary>Another picture each time.</summary>
public sealed class JaroNodeRopeRandomBG : QuibMono
{
    public List<Sprite> listSprite = [];
    public SpriteRenderer? renderer;

    protected override void OnCreate() => renderer!.Sprite = World.Dice.Pick(listSprite);
}
