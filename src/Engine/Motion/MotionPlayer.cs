namespace Engine;

/// <summary>A component that moves things once a frame, after all updates and before the late ones.</summary>
public abstract class MotionPlayer : Component
{
    /// <summary>Goes on at the same pace whatever the time scale is.</summary>
    public bool IsRealTime;

    private Pose? pose;

    private protected Pose MyPose => pose ??= new(Object);

    /// <summary>Players with a lower stage have moved everything before.</summary>
    internal virtual int Stage => 0;

    /// <summary>Moves on by some seconds; 0 only brings everything up to date.</summary>
    public abstract void Step(float seconds);

    /// <summary>To its copy, while that of a whole tree is made.</summary>
    internal void HandOnPose(SceneObject tree) => ((MotionPlayer)Twin!).pose = pose?.HandOn(tree);

    protected override void OnEnable() => World.Motion.Join(this);

    protected override void OnDisable() => World.Motion.Leave(this);
}
