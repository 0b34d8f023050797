namespace DiviveZeri.Dezi;

/// <summary>Goes to and fro between two places, or grows and shrinks.</summary>
public sealed class CObjectPingPong : Component
{
    /// <summary>What has no size at all cannot be seen to come.</summary>
    private const float Least = 0.02f;

    /// <summary>Seconds for one way.</summary>
    public float time = 1;

    public bool ScaleOnOff, XScaleOnOff, YScaleOnOff, ZScaleOnOff;

    /// <summary>It begins that much later, and is that much ahead.</summary>
    public float ScaleStartTime;

    public bool PositionOnOff;

    /// <inheritdoc cref="ScaleStartTime"/>
    public float PositionStartTime;

    public SceneObject? startPos, endPos;

    private Vector3 startScale;

    /// <summary>How far it is, from 0 to 1.</summary>
    public float TimeValue { get; private set; }

    public bool isScaleStart => Clock.Time >= ScaleStartTime;

    public bool isPositionStart => Clock.Time >= PositionStartTime;

    protected override void OnStart()
    {
        startScale = Transform.LocalScale;
        if (time <= 0) Log.Error("请输入正确的渐变时间");
        // What begins later is not there yet.
        else if (ScaleOnOff) Swell();
    }

    protected override void OnFixedUpdate()
    {
        if (time <= 0)
        {
            ScaleOnOff = false;
            PositionOnOff = false;
        }

        if (ScaleOnOff && isScaleStart)
        {
            TimeValue = Phase(ScaleStartTime);
            Swell();
        }

        if (!PositionOnOff || !isPositionStart) return;
        TimeValue = Phase(PositionStartTime);
        var place = Vector3.Lerp(startPos!.Transform.Position, endPos!.Transform.Position, TimeValue);
        if (Get<Body3D>() is { } body) body.MoveTo(place);
        else Transform.Position = place;
    }

    private void Swell()
    {
        var size = MathF.Max(Least, TimeValue);
        Transform.LocalScale = startScale * new Vector3(XScaleOnOff ? size : 1, YScaleOnOff ? size : 1, ZScaleOnOff ? size : 1);
    }

    private float Phase(float ahead)
    {
        var phase = Maths.Repeat(Clock.Time + ahead, 2 * time) / time;
        return phase < 1 ? phase : 2 - phase;
    }
}

/// <summary>Turns about its own axes.</summary>
public sealed class CObjectRotate : Component
{
    /// <summary>Degrees a second.</summary>
    public float m_fXRotateSpeed, m_fYRotateSpeed, m_fZRotateSpeed;

    private Quaternion turn;
    private float time;

    protected override void OnStart() => turn = Transform.Rotation;

    protected override void OnFixedUpdate()
    {
        // It makes up for the time when it was not there: so it is where all that moves with it expects it.
        var gone = Clock.Time - time;
        time = Clock.Time;
        turn = Quaternion.Normalize(turn * Rotation.FromEuler(m_fXRotateSpeed * gone, m_fYRotateSpeed * gone, m_fZRotateSpeed * gone));
        if (Get<Body3D>() is { } body) body.TurnTo(turn);
        else Transform.Rotation = turn;
    }
}
