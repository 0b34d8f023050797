using Quib;

namespace DiviveZeri.JaroNodeRope;

/// <summary>Goes to and fro between two places, or swells and shrinks, all the time.</summary>
public sealed class CObjectPingPong : QuibMono
{
    private Vector3 startScale;
    private float timer;

    /// <summary>Seconds for one way.</summary>
    public float time = 1;

    /// <summary>Seconds until it begins.</summary>
    public float PositionStartTime;

    public bool ScaleOnOff;
    public bool PositionOnOff;
    public Vector3 startPos;
    public Vector3 endPos;

    /// <summary>How far it is on its way, from 0 to 1.</summary>
    public float TimeValue { get; private set; }

    protected override void OnCreate()
    {
        startScale = Transform.LocalScale;
        if (time <= 0) Log.Error("请输入正确的渐变时间");
    }

    /// <summary>In steps, so that others are pushed by it.</summary>
    protected override void OnFixedUpdate()
    {
        if (time <= 0 || (timer += Clock.FixedStep) < PositionStartTime) return;
        TimeValue = 1 - MathF.Abs((timer - PositionStartTime) / time % 2 - 1);
        if (ScaleOnOff) Transform.LocalScale = startScale * TimeValue;
        if (PositionOnOff) Transform.Position = Vector3.Lerp(startPos, endPos, TimeValue);
    }
}
