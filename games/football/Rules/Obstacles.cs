namespace ZodeRivizaze;

/// <summary>Slides to and fro between two places.</summary>
public sealed class AutoMoveDoor : Component
{
    public Transform startPoint = null!;
    public Transform endPoint = null!;

    /// <summary>Seconds of one way.</summary>
    public float duration = 2;

    public Transform modelTran = null!;

    /// <summary>Where it is between the two, 0 to 1.</summary>
    public float curValue;

    protected override void OnAuthored() => Show(curValue);

    protected override void OnStart() => this.Count(0, 1, duration, Show).Ease(Ease.Linear).PingPong().RealTime();

    private void Show(float value) => modelTran.Position = Maths.Blend(startPoint.Position, endPoint.Position, curValue = value);
}

/// <summary>Turns to and fro, or round and round.</summary>
public sealed class RotateObstacle : Component
{
    public Vector3 eular;
    public float duration = 2;
    public LoopKind loopType = LoopKind.PingPong;
    public Ease ease = Ease.Linear;

    /// <summary>The share of a step that is left before a limit.</summary>
    public static float GetRotateAngle(float cur, float speed, float maxAngle, float minAngle)
    {
        var rest = (speed > 0 ? maxAngle : minAngle) - cur;
        return speed > 0 ? rest >= speed ? 1 : rest / speed : rest <= speed ? 1 : rest / speed;
    }

    protected override void OnStart() => Transform.LocalTurnTo(eular, duration).Ease(ease).Loop(-1, loopType).RealTime();
}

/// <summary>Something round that stands on the pitch.</summary>
public sealed class SphereObstacle : Component
{
    public float raduis = 1;

    public Vector3 Position => Transform.Position with { Y = 0 };
}
