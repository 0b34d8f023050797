/*
 * Moves the camera through a race, from the opening flight to the finish. CameraAnimatorController
 * plays the flight, and its end sets the state to Playing, which is what lets FollowCamera keep
 * its distance to the target. Bends and turbo change the field of view, each guarded by a flag so
 * that the two do not mix. FinishView slows time near the end and has FollowCamera swing round to
 * the runner's front, which stops the following until SetParent allows it again.
 */
using System.Collections;

namespace PartsRace;

/// <summary>Keeps its distance to the player's runner.</summary>
public sealed class FollowCamera : Component
{
    private const float NosZoom = 12;

    public static FollowCamera? Instance => Only<FollowCamera>.Instance;

    private Vector3 distance;
    private Transform? _target;
    private Camera _camera = null!;
    private bool isInNosZoom, isInTurningZoom, canFollow = true;
    private Tween? turnZoomTweener, nosZoomTweener;
    private float shaking;

    public Transform Target
    {
        set
        {
            _target = value;
            // The distance is whatever lies between the two at this moment, so the camera must
            // stand in its place before the target is set.
            distance = value.Position - Transform.Position;
        }
    }

    public void SetParent(Transform parent, bool follow)
    {
        Transform.SetParent(parent);
        canFollow = follow;
        // Measured anew, so that the camera goes on from where it is and does not jump back to the
        // old distance.
        if (follow && _target != null) distance = _target.Position - Transform.Position;
    }

    public void OnReset() => SetParent(GameManager.Instance!.Transform, true);

    public new void OnLateUpdate()
    {
        if (GameManager.Instance!.State != GameState.Playing || !canFollow || _target == null) return;
        // The decay depends on time and not on the number of frames: after 0.1 seconds about half
        // the strength is left. The sine swings roughly 11 times a second.
        shaking *= MathF.Exp(-7 * Clock.Delta);
        Transform.Position = _target.Position - distance + Transform.Up * (shaking * MathF.Sin(Clock.Time * 71));
    }

    public void OnStartTurn(float zoom, float zoomTime)
    {
        // During a turbo zoom the bend is skipped, and as the flag stays off, OnEndTurn then does
        // nothing either.
        if (isInNosZoom) return;
        isInTurningZoom = true;
        turnZoomTweener = Zoom(-zoom, zoomTime);
    }

    public void OnEndTurn(float zoom, float zoomTime)
    {
        if (!isInTurningZoom) return;
        // Zoom adds to the field of view it finds, so the narrowing must be complete before it is
        // undone: 60 goes to 50 and back to 60 for a zoom of 10.
        turnZoomTweener?.Finish();
        turnZoomTweener = Zoom(zoom, zoomTime).OnDone(() => isInTurningZoom = false);
    }

    public void OnZoomOut(float time)
    {
        if (isInNosZoom || isInTurningZoom) return;
        nosZoomTweener?.Finish();
        isInNosZoom = true;
        nosZoomTweener = Zoom(NosZoom, time);
    }

    public void OnZoomIn(float time)
    {
        if (!isInNosZoom) return;
        nosZoomTweener?.Finish();
        // The flag falls when the view is back, not when the return begins, so no bend zoom can
        // start in between.
        nosZoomTweener = Zoom(-NosZoom, time).OnDone(() => isInNosZoom = false);
    }

    /// <summary>Something hit hard.</summary>
    public void Shake(float strength) => shaking = strength;

    /// <summary>Swings round to the front, low, and stays there for the last moments.</summary>
    public void LookBack(float seconds)
    {
        if (_target == null) return;
        canFollow = false;
        StartRoutine(Swing(_target, seconds));
    }

    private IEnumerator Swing(Transform runner, float seconds)
    {
        var from = Transform.Position - runner.Position;
        var turn = Transform.Rotation;
        // Taken once from her heading at the start; later just her position is followed.
        var seat = runner.Forward * 20 - runner.Right * 0.8f + Vector3.UnitY * 4.8f;
        // Unscaled time keeps the swing at its full pace while FinishView slows the clock. The
        // loop has no end of its own, which holds the camera in front of her afterwards.
        for (var time = 0f;; time += Clock.UnscaledDelta)
        {
            // A soft start and stop: a third of the time gives a share of 0.25, half of it 0.5.
            var share = (1 - MathF.Cos(MathF.Min(time / seconds, 1) * MathF.PI)) / 2;
            // Round her, not through her.
            Transform.Position = runner.Position + Vector3.Lerp(from, seat, share) + runner.Right * (MathF.Sin(share * MathF.PI) * 14);
            // The view is fully on her at a share of 0.25, long before the camera has come round.
            Transform.Rotation = Quaternion.Slerp(turn, Rotation.Towards(runner.Position + Vector3.UnitY * 3 - Transform.Position), MathF.Min(1, share * 4));
            yield return null;
        }
    }

    protected override void OnCreate()
    {
        Only<FollowCamera>.Instance = this;
        _camera = Get<Camera>()!;
    }

    private Tween Zoom(float degrees, float seconds) =>
        this.Animate(() => _camera.FieldOfView, value => _camera.FieldOfView = value, _camera.FieldOfView + degrees, seconds);
}

/// <summary>The flight with which each race begins.</summary>
public sealed class CameraAnimatorController : Component
{
    private const string Idle = "Idle";

    private Animator _animator = null!;
    private string curAnimatorName = Idle;

    public void OnStartGame()
    {
        var flight = GameManager.Instance!.CheckIsAiLevel() ? "Start" : "Single";
        // A flight starts from Idle alone, so further calls do nothing until OnReset.
        if (curAnimatorName != Idle) return;
        curAnimatorName = flight;
        _animator.Trigger(flight);
    }

    /// <summary>Called by the flight at its end.</summary>
    public void OnAnimatorComplete()
    {
        var manager = GameManager.Instance!;
        // A flight that ends after the race is over must not set it to Playing again.
        if (manager.State == GameState.End || curAnimatorName == "") return;
        EventManager.Instance.Broadcast(EventDefine.Start);
        manager.State = GameState.Playing;
        _animator.Enabled = false;
        foreach (var particles in Object.GetAllBelow<Emitter>(true)) particles.Play();
        curAnimatorName = "";
    }

    public void OnReset()
    {
        if (curAnimatorName == Idle) return;
        _animator.Enabled = true;
        // At once: the end of the flight would start the race, also of one that has not begun yet.
        _animator.ResetTrigger(curAnimatorName);
        _animator.Play(Idle);
        foreach (var particles in Object.GetAllBelow<Emitter>(true)) particles.Stop();
        curAnimatorName = Idle;
    }

    protected override void OnCreate()
    {
        _animator = Get<Animator>()!;
        _animator.Enabled = true;
    }
}

/// <summary>A little before the finish: time runs slowly, and one sees her come.</summary>
public sealed class FinishView : Landmark<Player>
{
    private const float Slow = 0.4f, Seconds = 0.9f;

    protected override void OnReach(Player runner)
    {
        // The rival passes here too, but must not slow the player's race.
        if (!runner.IsReal || GameManager.Instance!.State != GameState.Playing) return;
        World.Clock.Scale = Slow;
        FollowCamera.Instance!.LookBack(Seconds);
        // Through the middle, so that the whole arch is seen behind her.
        var aside = Vector3.Dot(runner.Transform.Position - Transform.Position, Transform.Right) * Transform.Right;
        var done = 0f;
        // The count is meant to last as long as the swing: 0.9 * 0.4 = 0.36 seconds of slowed time
        // are 0.9 real ones.
        this.Count(0, 1, Seconds * Slow, share =>
        {
            // Just the growth since the last call is taken off, so her own movement is kept: from
            // a share of 0.1 to 0.25 she shifts by 0.15 of the way.
            runner.Transform.Position -= aside * (share - done);
            done = share;
        });
        // Who comes second has no reason to cheer.
        var rival = GameManager.Instance!.AiRunner;
        // Below 0 the rival leads, so she is sad; without a rival she cheers.
        if (rival != null && rival.Get<AIPlayer>()!.Behind < 0) runner.Object.Feel(Mood.Sad);
        else runner.GetBelow<PlayerAnimator>(true)!.OnCheer();
        // Nobody sees a winner who blinks.
        runner.GetBelow<PlayerFadeOut>(true)!.FadeOutEnd();
    }
}
