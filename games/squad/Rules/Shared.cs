namespace DurOredOza;

/// <summary>What the lane tells the swarm. The names of these are the names of the events.</summary>
public enum EventEnum
{
    Drag,
    DragOver,
    ResetGame,
    MoveOver,
    ColliderOver,
}

public sealed class EventMgr : AnsweredEvents<EventMgr>, IAnsweredEvents
{
    /// <summary>After the end a finger may go on.</summary>
    static bool IAnsweredEvents.TellsUnknown => false;
}

public enum SoundType
{
    Btn,
    Gun,

    /// <summary>Something has made the swarm better, or worse.</summary>
    Add,
    Break,
    Fail,
    Reduce,
    Success,
}

public sealed class SoundManager : NumberedSounds<SoundManager, SoundType>;

/// <summary>Runs with the swarm, and goes only a part of the way to the side.</summary>
public sealed class FixedFollowCamera : AxisCamera<FixedFollowCamera>
{
    private const float Sideways = 0.6f, Before = 33, HalfPicture = 2, Growing = 4, Gliding = 0.45f;

    /// <summary>From the castle, when all are there.</summary>
    private static readonly Vector3 Arrival = new(0, 9.6f, -27);

    /// <summary>How far the swarm reaches to both sides of its first one.</summary>
    private float left, right;

    protected override void OnStart()
    {
        base.OnStart();
        offset = Transform.Position - target!.Position;
    }

    protected override Vector3 Goal(Transform target)
    {
        var goal = base.Goal(target);
        // The castle stays in the picture.
        var castle = Castle.Ins;
        var end = castle != null ? castle.Transform.Position.Z - Before : float.MaxValue;
        var x = target.Position.X;
        var low = 0f;
        var high = 0f;
        var level = DurOredOzaLevelEnter.Ins;
        if (!level.IsOn)
        {
            if (castle is not { IsOpen: true }) return Transform.Position;
            smoothTime = Gliding;
            return castle.Transform.Position + Arrival;
        }

        foreach (var member in level.player.Members)
        {
            low = MathF.Min(low, member.Transform.LocalPosition.X);
            high = MathF.Max(high, member.Transform.LocalPosition.X);
        }

        left = Maths.Blend(left, low, Clock.Share(Growing));
        right = Maths.Blend(right, high, Clock.Share(Growing));
        // All of them stay in it, too.
        return new(Math.Clamp(x * Sideways, x + right - HalfPicture, x + left + HalfPicture), goal.Y, Math.Min(goal.Z, end));
    }
}
