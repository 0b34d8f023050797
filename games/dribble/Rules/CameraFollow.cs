namespace PitchDribble;

public enum CameraMode
{
    None,
    Follow,
    LookAt,
}

/// <summary>Behind the ball, looking at the goal. What stands between them turns to glass.</summary>
[Order(300)]
public sealed class CameraFollow : Component
{
    private const float Following = 10, Turning = 5, LostDistance = 7, LostHeight = 14;

    /// <summary>Farther out than any pitch is wide, and water that is so near below the pitch.</summary>
    private const float Beside = 6, Shallow = -4;

    /// <summary>How steeply it looks down, as a slope. From the start of a pitch that is at a point some 8 below the goal.</summary>
    private const float Slope = 0.295f;

    /// <summary>A goal that is farther away than in a short pitch would lie too near to the upper edge: it looks up to it, by so much a unit.</summary>
    private const float Short = 56, Lifting = 0.001f, MostLifted = 0.032f;

    /// <summary>After a goal it looks at the ball in the net.</summary>
    private const float NetHeight = 1.4f;

    /// <summary>Nearer to the goal it stays on the line that it has: otherwise it would swing about.</summary>
    private const float Near = 10;

    private readonly List<RayHit> mHitArr = [];
    private readonly List<TransparenclyBehaviour> mLastTransparenclyList = [], mTmpTransparenclyList = [];
    private CameraMode mMode;
    private Vector3 mFollowOffset, mLookAtCameraPos, mFinalCameraPos, mFinalLookAtPos, line = -Vector3.UnitZ;
    private Transform mFollowTarget = null!, mLookAtTarget = null!;
    private float mDuration, mElpase;

    public void SwitchFollowMode(Transform followTarget, Transform lookAtTarget)
    {
        mFollowTarget = followTarget;
        mLookAtTarget = lookAtTarget;
        mMode = CameraMode.Follow;
        mFollowOffset = new(0, 8, 18.25f);
        line = -Vector3.UnitZ;
    }

    public void SwitchLookAtMode(Vector3 position, float duration, Transform lookAtTarget)
    {
        mLookAtCameraPos = position;
        mDuration = duration;
        mLookAtTarget = lookAtTarget;
        mMode = CameraMode.LookAt;
        mElpase = 0;
    }

    /// <summary>It looks at where the ball has gone: along the pitch at one that swims beside it, and over the edge at any other.</summary>
    public void SwitchNone()
    {
        mFinalLookAtPos = mFollowTarget.Position;
        mMode = CameraMode.None;
        if (MathF.Abs(mFinalLookAtPos.X) > Beside && World.Find<OutOfFieldTrigger>()!.WaterLevel > Shallow)
        {
            var place = mFinalLookAtPos;
            mFinalCameraPos = place + new Vector3(0, 6.5f, -14);
            mFinalLookAtPos = place + new Vector3(-1.8f * MathF.Sign(place.X), 2.5f, 8);
            return;
        }

        var inwards = new Vector3(-mFinalLookAtPos.X, 0, -LostDistance / 2).Unit();
        mFinalCameraPos = mFinalLookAtPos + inwards * LostDistance + Vector3.UnitY * LostHeight;
    }

    public Vector3 CalcuTargetPos()
    {
        var way = mFollowTarget.Position - mLookAtTarget.Position;
        if (way.Length() > Near) line = Vector3.Normalize(way);
        return mFollowTarget.Position + new Vector3(line.X * mFollowOffset.Z, mFollowOffset.Y, line.Z * mFollowOffset.Z);
    }

    /// <summary>The goal; but a ball that passes beside it stays in the picture.</summary>
    private Vector3 CalcuLookPos()
    {
        var ball = mFollowTarget.Position;
        var goal = mLookAtTarget.Position;
        return Vector3.Lerp(ball, goal, MathF.Min(1, Vector3.DistanceSquared(ball, goal) / (Near * Near)));
    }

    protected override void OnLateUpdate()
    {
        if (mLookAtTarget == null) return;
        switch (mMode)
        {
            case CameraMode.Follow when mFollowTarget != null:
                Go(CalcuTargetPos(), Clock.Share(Following), CalcuLookPos());
                break;
            case CameraMode.LookAt when mElpase < mDuration:
                mElpase += Clock.Delta;
                Go(mLookAtCameraPos, mElpase / mDuration, mLookAtTarget.Position);
                break;
            case CameraMode.None when mFinalLookAtPos != default:
                Transform.Position = Vector3.Lerp(Transform.Position, mFinalCameraPos, Clock.Share(Turning));
                Transform.Rotation = Rotation.Blend(Transform.Rotation, Rotation.Towards(mFinalLookAtPos - Transform.Position), Clock.Share(Turning));
                break;
        }

        CheckObstaclesForWatch();
    }

    private void Go(Vector3 place, float share, Vector3 look)
    {
        Transform.Position = Vector3.Lerp(Transform.Position, place, Math.Clamp(share, 0, 1));
        var distance = (look - Transform.Position).Flat().Length();
        look.Y = mMode == CameraMode.LookAt ? look.Y + NetHeight
            : Transform.Position.Y - (Slope - Math.Clamp((distance - Short) * Lifting, 0, MostLifted)) * distance;
        Transform.LookAt(look);
    }

    private void CheckObstaclesForWatch()
    {
        mTmpTransparenclyList.AddRange(mLastTransparenclyList);
        mLastTransparenclyList.Clear();
        var ball = WorldManager.Instance!.Level.Ball;
        var way = ball.Transform.Position - Transform.Position;
        mHitArr.Clear();
        World.Physics3D.SweepAll(Probe.Ball(ball.Radius), Transform.Position, way.Unit(), MathF.Max(0, way.Length() - ball.Radius), into: mHitArr);
        foreach (var hit in mHitArr)
        {
            if (hit.Collider.Get<TransparenclyBehaviour>() is not { } thing || thing == null) continue;
            if (!mTmpTransparenclyList.Remove(thing)) thing.IsTransparencly = true;
            mLastTransparenclyList.Add(thing);
        }

        foreach (var thing in mTmpTransparenclyList)
            if (thing != null) thing.IsTransparencly = false;
        mTmpTransparenclyList.Clear();
    }
}

/// <summary>An obstacle that one can see through while it hides the ball.</summary>
public sealed class TransparenclyBehaviour : Component
{
    public Material[] mNormalMats = [];
    public Material[] mTransparenclyMats = [];

    private MeshRenderer mRenderer = null!;

    public bool IsTransparencly
    {
        set
        {
            mRenderer.Materials.Clear();
            mRenderer.Materials.AddRange(value ? mTransparenclyMats : mNormalMats);
        }
    }

    protected override void OnCreate() => mRenderer = Get<MeshRenderer>()!;
}

/// <inheritdoc/>
public sealed class CameraAdapter : JumpCameraAdapter
{
    public Camera mMainCamera = null!;

    protected override Camera Eye => mMainCamera;
}

/// <summary>Turns with the camera.</summary>
[Order(400)]
public sealed class FaceCamera : Component
{
    protected override void OnLateUpdate() => Transform.Rotation = WorldManager.Instance!.Camera.Transform.Rotation;
}
