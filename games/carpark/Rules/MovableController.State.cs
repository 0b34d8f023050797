namespace Curbline;

/// <summary>How far a car is on its way out.</summary>
public enum FinishStage
{
    WAITING,
    MOVING_IN_PARKING,
    ROTATING,
    FINISHING,
}

/// <summary>Where a leaving car began its present stage, and where it will end.</summary>
public record struct FinishSnap(FinishStage stage, Vector3 position, Vector3 euler, Vector3 finishPosition)
{
    public void Save(FinishStage stage, Vector3 position, Vector3 euler)
    {
        this.stage = stage;
        this.position = position;
        this.euler = euler;
    }
}

/// <summary>All that makes another car go on as this one would.</summary>
public sealed record MovableState(
    Vector3 Position, Quaternion Rotation, Color Color, float Speed, Vector3 MovementDirection, bool IsMoving, bool IsMovingBackwards, Transform? Road,
        FinishSnap? Leaving);

public sealed partial class MovableController
{
    public MovableState CreateState() => new(
        isCollisionMovement ? rest : Transform.Position, Transform.Rotation, movableRenderer.Values.Get("_Color"), speed, movementDirection,
        isMoving && !isCollisionMovement, isMovingBackwards, Road, IsFinishing ? finishSnap : null);

    /// <summary>Goes on where another car was.</summary>
    public void Init(MovableState state, MovableObjectData data)
    {
        Init(data, state.Color);
        Transform.SetPose(state.Position, state.Rotation);
        speed = state.Speed;
        movementDirection = state.MovementDirection;
        isMoving = state.IsMoving;
        isMovingBackwards = state.IsMovingBackwards;
        Road = state.Road;
        IsFinishing = state.Leaving is not null;
        if (state.Leaving is not { } snap) return;
        finishSnap = snap;
        Transform.SetPose(snap.position, Engine.Rotation.FromEuler(snap.euler));
        StartRoutine(MoveToFinish(snap));
    }
}
