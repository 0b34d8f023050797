using System.Collections;

namespace Curbline;

using Curbline.Gourdle;

public sealed partial class MovableController
{
    private const float TurnRadius = 2.5f;

    /// <summary>Of a car that backs out and stops to go on ahead.</summary>
    private const float Braking = 400;

    /// <summary>The road it has come to.</summary>
    public Transform? Road { get; private set; }

    /// <summary>It is on its way out and cannot be stopped any more.</summary>
    public bool IsFinishing { get; private set; }

    public bool IsWaitingForOtherCarToPass { get; private set; }

    private FinishSnap finishSnap;

    private IEnumerator MoveToFinish(Vector3 finishPosition)
    {
        finishSnap.finishPosition = finishPosition;
        Save(FinishStage.WAITING);
        return MoveToFinish(finishSnap);
    }

    /// <summary>From the stage that it had come to.</summary>
    private IEnumerator MoveToFinish(FinishSnap snap)
    {
        if (snap.stage <= FinishStage.WAITING) yield return WaitForRoad();
        if (exhaustParticle != null) exhaustParticle.Play();
        if (snap.stage <= FinishStage.MOVING_IN_PARKING)
        {
            Save(FinishStage.MOVING_IN_PARKING);
            yield return MoveToTarget(EdgeLine(), final: false);
        }

        if (snap.stage <= FinishStage.ROTATING)
        {
            Save(FinishStage.ROTATING);
            if (isMovingBackwards) yield return BackwardsCircle();
            else yield return MoveInCircle();
        }

        Save(FinishStage.FINISHING);
        yield return MoveToTarget(snap.finishPosition, final: true);
        if (exhaustParticle != null) exhaustParticle.Stop();
        IsFinishing = false;
        LevelController.MovableFinished(this);
    }

    /// <summary>Honks and nudges until the road is free.</summary>
    private IEnumerator WaitForRoad()
    {
        while (LevelController.IsOtherFinishingMovableClose(this))
        {
            IsWaitingForOtherCarToPass = true;
            var rest = collidablePart.LocalPosition;
            collidablePart.DOLocalMove(rest + new Vector3(0, 0, isMovingBackwards ? -BounceWay : BounceWay), 0.15f).SetEasing(Ease.Type.QuadOut)
                .OnComplete(() => collidablePart.DOLocalMove(rest, 0.15f).SetEasing(Ease.Type.SineInOut));
            GameAudioController.PlayHornShortAudio();
            yield return Wait.Seconds(0.5f);
        }

        IsWaitingForOtherCarToPass = false;
    }

    private void Save(FinishStage stage) => finishSnap.Save(stage, Transform.Position, Transform.Euler);

    /// <summary>Where it leaves the lot. Backwards it needs more room to turn.</summary>
    private Vector3 EdgeLine()
    {
        var size = LevelController.CurrentLevel.Size;
        var place = Transform.Position;
        var more = isMovingBackwards ? 1.5f : 0;
        return movementDirection switch
        {
            { Z: > 0 } => place with { Z = size.y + more },
            { Z: < 0 } => place with { Z = -more },
            { X: > 0 } => place with { X = size.x + more },
            _ => place with { X = -more },
        };
    }

    /// <param name="final">Out of sight is far enough.</param>
    private IEnumerator MoveToTarget(Vector3 target, bool final)
    {
        while (Vector3.Distance(Transform.Position, target) > 0.001f)
        {
            Transform.Position = Maths.Approach(Transform.Position, target, speed * Clock.Delta);
            if (final && !CameraController.Sees(movableRenderer.Bounds))
            {
                GameAudioController.PlayFinishAudio();
                yield break;
            }

            yield return null;
        }
    }

    /// <summary>To the right, into the traffic.</summary>
    private IEnumerator MoveInCircle() => Turn(TurnRadius, 90, TurnRadius * MathF.PI / 2 / speed, Ease.Type.Linear);

    /// <summary>Backs into the road until it stands, then pulls ahead; each takes half of the turn.</summary>
    private IEnumerator BackwardsCircle()
    {
        var duration = speed / Braking;
        var radius = 4 * (Braking * duration * duration / 2) / MathF.PI;
        yield return Turn(radius, -45, duration, Ease.Type.QuadOut);
        yield return Turn(-radius, -45, duration, Ease.Type.QuadIn);
    }

    /// <param name="radius">Of a circle whose middle lies to its right; below 0 to its left.</param>
    private IEnumerator Turn(float radius, float degrees, float duration, Ease.Type ease)
    {
        var start = Transform.Euler.Y;
        var center = Transform.Position - Aside(start) * radius;
        for (var time = Clock.Delta; time < duration; time += Clock.Delta)
        {
            Place(start + degrees * Ease.Interpolate(time / duration, ease));
            yield return null;
        }

        Place(start + degrees);

        void Place(float yaw)
        {
            Transform.Position = center + Aside(yaw) * radius;
            Transform.Rotation = Rotation.FromEuler(0, yaw, 0);
        }

        static Vector3 Aside(float yaw)
        {
            var (sin, cos) = MathF.SinCos(yaw * MathF.PI / 180);
            return new(-cos, 0, sin);
        }
    }
}
