using Kesh.MiniGameBase;
using static ShapeRun.AudioManager;
using static ShapeRun.PlayerAnimator;
using static ShapeRun.PlayerManager;

namespace ShapeRun;

// How a run ends: two ways to win, six to lose.
public sealed partial class PlayerController
{
    private const float TurnTime = 1, DanceTime = 1.5f;

    /// <summary>Where milk and water stand, and how far a head looks out of them.</summary>
    private const float WaterLevel = -0.25f, Afloat = 0.15f;

    /// <summary>Whoever lies in it paddles: that often, and so far aside.</summary>
    private const float Stroke = 0.4f, Sway = 1.6f;

    /// <summary>He lies in milk or water, and only his head looks out.</summary>
    [field: NotStored] public bool isAfloat { get; private set; }

    /// <summary>He has come to the end of the way.</summary>
    public void GameWin()
    {
        TurnAndDance(10);
        Celebrate();
        _playerAnimator.OnAnimationEnd -= GameFail2;
    }

    /// <summary>Something in the finish has stopped him.</summary>
    public void GameFail2() => TurnAndDance(-10);

    /// <summary>He tips over a hurdle.</summary>
    public void GameFail()
    {
        Collapse();
        failTween = this.Animate(() => _pathFollower.Speed, value => _pathFollower.Speed = value, 0, 3).OnDone(() => Report(AudioType.Fail));
        LTimer.CreateTimer(this, 0.1f, () => activeRagdoll.Trunk.Body.AddForce((Transform.Forward + Transform.Up) * 10000));
    }

    /// <summary>He falls into milk, or through ice.</summary>
    public void GameFail3()
    {
        Splash();
        Collapse(isFollowed: false);
        Float();
        MiniVibration.PlayPreset(MiniVibration.PresetType.Warning);
        Play(AudioType.Fail);
        failTween = Wait(2, null);
    }

    /// <summary>He slides down a wall, or down glass that he cannot break.</summary>
    public void GameFail4()
    {
        Collapse();
        failTween = Wait(3, AudioType.Fail);
    }

    /// <summary>He lets go of a bar.</summary>
    public void GameFail5()
    {
        _pathFollower.IsMoving = false;
        Collapse(isFollowed: false);
        Splash();
        Float();
        Tilt(60, 0.5f, 5);
        failTween = Wait(2, AudioType.Fail);
    }

    protected override void OnFixedUpdate()
    {
        if (!isAfloat) return;
        var head = activeRagdoll.Head.Body;
        head.AddForce(new(0, (WaterLevel + Afloat - head.Transform.Position.Y) * 160 - head.Velocity.Y * 16, 0), Push.Acceleration);
    }

    private void FallFromBar()
    {
        isHorizontalBar = false;
        _pathFollower.Speed = 1;
        Manager.gameState = GameState.End;
        FailedAt = ObstacleController.ObstacleType.HorizontalBarStart;
        _playerAnimator.PlayerAnimationOnce(AnimationType.SwingFail, Blend, 1);
        AtEnd(GameFail5);
    }

    private void FallFromBridge()
    {
        isBrige = false;
        Manager.gameState = GameState.End;
        FailedAt = ObstacleController.ObstacleType.LogBridgeStart;
        _pathFollower.IsMoving = false;
        Collapse(isFollowed: false);
        Tilt(60, 0.5f, 5);
        failTween = Wait(2, AudioType.Fail);
    }

    private void BreakIn(IceBehaviour sheet)
    {
        if (Manager.gameState != GameState.Gaming) return;
        _pathFollower.Speed = 0;
        isIce = false;
        Once(AnimationType.CarefulFall);
        AtEnd(GameFail3);
        sheet.Break();
        Tilt(50, 1);
    }

    private void TurnAndDance(float degrees)
    {
        GameEntry.Of(World)?.IsWon = true;
        Tilt(degrees, TurnTime, 0.5f);
        _playerAnimator.PlayerAnimation(AnimationType.RightTurn, Blend, 1);
        // The camera does not turn with him any more.
        cameraTarget.Transform.SetParent(Transform.Parent);
        failTween = Transform.SpinBy(new(0, 180, 0), TurnTime).OnDone(() =>
        {
            _playerAnimator.PlayerAnimation(skinnedMeshRenderer.GetBlendShapeWeight() < Heavy ? AnimationType.Dance : AnimationType.DanceFat, Blend, 1);
            failTween = this.Count(0, 1, DanceTime, static _ => { }).OnDone(() =>
            {
                CallGameEnd(true);
                Play(AudioType.Win);
            });
        });
    }

    private Tween Wait(float seconds, AudioType? sound) => this.Count(0, 1, seconds, static _ => { }).OnDone(() => Report(sound));

    private void Report(AudioType? sound)
    {
        if (sound is { } known) Play(known);
        CallGameEnd(false);
    }

    private void Collapse(bool isFollowed = true)
    {
        (_playerAnimator.animator.Enabled, activeRagdoll.Enabled) = (false, true);
        activeRagdoll.GoLimp();
        if (isFollowed) cameraController.target = activeRagdoll.Trunk.Object;
    }

    private void Float()
    {
        isAfloat = true;
        CallLater(() => Paddle(1), Stroke);
    }

    /// <summary>To and fro, until one hears that it is lost.</summary>
    private void Paddle(int side)
    {
        var head = activeRagdoll.Head.Body;
        head.AddForce(new(side * Sway, 0, 0), Push.Velocity);
        World.Effects.Play("splash", head.Transform.Position with { Y = WaterLevel }, 1.2f);
        CallLater(() => Paddle(-side), Stroke);
    }

    private void Splash()
    {
        var place = _playerAnimator.Transform.Position with { Y = WaterLevel };
        World.Effects.Play("splash", place, 2);
        World.Sounds.Play("splash");
    }
}
