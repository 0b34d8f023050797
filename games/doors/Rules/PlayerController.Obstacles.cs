/*
 * Decides what each obstacle does to the runner, mainly by comparing playerWeith with a limit.
 * Meet calls in here when he first touches an obstacle while the state is Gaming. A typical method
 * starts a clip with Once, sets the follower's speed and leaves the rest to AtEnd or AtJump, so
 * the clip's own events decide when he walks on or a GameFail method takes over. Lose ends the
 * Gaming state at once, and no further obstacle is met after it. Flags such as isRotate and
 * canMove hold back the steering until a later step restores them.
 */
using Kesh.MiniGameBase;
using static ShapeRun.AudioManager;
using static ShapeRun.ObstacleController;
using static ShapeRun.PlayerAnimator;

namespace ShapeRun;

// How he gets over each thing on his way, or does not.
public sealed partial class PlayerController
{
    /// <summary>
    /// Once leaves normalType alone, so ActionEnd brings back his former gait by itself;
    /// SetIsRotate then lets him turn again.
    /// </summary>
    private void Hurdle(ObstacleController hurdle)
    {
        Play(AudioType.jump1);
        isRotate = false;
        Once(AnimationType.Kualan);
        AtEnd(SetIsRotate);
        ChangeColor(hurdle.Object.GetAllBelow<MeshRenderer>());
    }

    private void TripOver(ObstacleController hurdle)
    {
        Lose(hurdle);
        Play(AudioType.Fail1);
        MiniVibration.PlayPreset(MiniVibration.PresetType.Warning);
        Once(AnimationType.KualanFall);
        AtEnd(GameFail);
    }

    /// <summary>
    /// OnObsPass is raised whether he gets over or not, but Passed grows only if he does.
    /// </summary>
    private void MeetBox(ObstacleController box)
    {
        OnObsPass.Tell();
        if (playerWeith >= Round)
        {
            StopBefore(box);
            return;
        }

        Passed++;
        Once(AnimationType.Kualan, 1.4f);
        Play(AudioType.jump1);
        AtEnd(EndJump);
        ChangeColor(box.Object.GetAllBelow<MeshRenderer>());
    }

    private void MeetPane(ObstacleController pane)
    {
        OnObsPass.Tell();
        if (playerWeith <= Thin)
        {
            StopBefore(pane);
            return;
        }

        Passed++;
        isRotate = false;
        _playerAnimator.SetAnimatorSpeed(1);
        Play(AudioType.Glass);
        pane.Transform[0].Object.SetActive(false);
        pane.Transform[1].Object.SetActive(true);
        pane.Object.Destroy(PaneFallsFor);
        MiniVibration.PlayPreset(MiniVibration.PresetType.Warning);
        // When he is through.
        CallLater(cameraController.LookBack, 0.28f);
    }

    /// <summary>
    /// From here normalType is a run, to which later clips return. isRunning also makes AddWeith
    /// choose the gait anew, and turns a stop into a win.
    /// </summary>
    private void RunHome()
    {
        _playerAnimator.PlayerAnimation(playerWeith <= Heavy ? AnimationType.Run : AnimationType.RunFat, Blend, 1);
        _pathFollower.Speed = 4;
        isRunning = true;
        isRotate = false;
    }

    private void JumpOver()
    {
        Once(AnimationType.Jump);
        AtEnd(EndJump2);
        AtJump(StartJump);
        // He stands still until the clip reports the take-off; StartJump then sets 9, landing sets
        // 0, and EndJump2 walks on.
        _pathFollower.Speed = 0;
        isRotate = false;
        Play(AudioType.jump2);
    }

    private void FallIntoWater(ObstacleController gap)
    {
        Lose(gap);
        _playerAnimator.SetAnimatorSpeed(1);
        Once(AnimationType.JumpFall);
        // Not over a small hole.
        var rest = gap.Transform.Position.Z + 0.4f - Transform.Position.Z;
        // With the gap 1 unit ahead, rest is 1.4 and the speed 3.5; from 1.2 units on it stays at
        // 4, and once he is 0.4 past it, at 0.
        fallSpeed = Math.Clamp(rest / 0.4f, 0, 4);
        AtJump(StartJump2);
        _pathFollower.Speed = 0;
        isRotate = false;
        AtEnd(GameFail3);
        Tilt(40, 1);
    }

    private void Climb(ObstacleController wall)
    {
        Once(AnimationType.Clamber);
        canMove = false;
        isRotate = false;
        this.Animate(() => _pathFollower.Speed, value => _pathFollower.Speed = value, 0, 0.2f).OnDone(() => Play(AudioType.wall3));
        AtEnd(EndJump3);
        RiseWithHim();
        // As soon as he stands on it.
        CallLater(() => ChangeColor(wall.Object.GetAllBelow<MeshRenderer>()), 1.6f);
    }

    private void SlideDown(ObstacleController wall)
    {
        Lose(wall);
        Once(AnimationType.ClamberFall);
        _pathFollower.IsMoving = false;
        AtEnd(GameFail4);
    }

    private void HangOn()
    {
        Once(AnimationType.SwingStart);
        _pathFollower.Speed = 1;
        // Raises the camera by 0.5 within the second; OnSwingEnd takes back both angle and height.
        Tilt(-30, 1, -0.5f);
        if (playerWeith < Round)
        {
            isRotate = false;
            isHorizontalBar = true;
            return;
        }

        // isHorizontalBar stays unset here, so AddWeith cannot start a second fall before this
        // one.
        LTimer.CreateTimer(this, 1, FallFromBar);
    }

    private void LetGo(ObstacleController bars)
    {
        isRotate = true;
        isHorizontalBar = false;
        // The eye goes through them after him.
        Glassy.Fade(bars.Object.GetAllBelow<MeshRenderer>());
        Once(AnimationType.SwingEnd);
        AtEnd(OnSwingEnd);
    }

    private void Tiptoe()
    {
        _pathFollower.Speed = 2;
        // Keeps OnPlayerMove from quickening the careful steps while he steers.
        isIce = true;
        _playerAnimator.PlayerAnimation(AnimationType.CarefulWalk, Blend, 1);
    }

    private void Crack(ObstacleController ice)
    {
        var sheet = ice.Transform.Parent!.Get<IceBehaviour>()!;
        ice.Get<MeshRenderer>()!.Material = sheet.crackMaterial;
        World.Sounds.Play("ice crack", 0.6f);
        // From 50 to below 80 the ice only cracks. isEnd lets just one sheet start the fall,
        // though the state is still Gaming.
        if (playerWeith < Round || isEnd) return;
        isEnd = true;
        FailedAt = ObstacleType.Ice;
        // He hardly dares to go on: it breaks below him, not behind him.
        _pathFollower.Speed = OnCracks;
        CallLater(() => BreakIn(sheet), IceCracksFor);
    }

    private void StartBridge(ObstacleController bridge)
    {
        canMove = false;
        isBrige = true;
        // For half a second neither his own drift nor the finger makes him lean.
        isBrigecan = false;
        _pathFollower.Speed = 1.5f;
        _playerAnimator.PlayerAnimation(AnimationType.LogBridge, Blend, 1);
        _pathFollower.Turns = false;
        cameraController.rotationSpace = bridge.Object;
        targetRot = GetLimitRot(0);
        _playerAnimator.Transform.LocalEuler = targetRot;
        LTimer.CreateTimer(this, 0.5f, () => isBrigecan = true);
        // Leads him to the middle; OnUpdate follows targetVec on the bridge even without a touch.
        this.Animate(() => targetVec.X, value => targetVec.X = value, 0, 2).Ease(Ease.Linear);
    }

    private void EndBridge()
    {
        canMove = true;
        // Must come before rotateForward, which does nothing while isBrige is set.
        isBrige = false;
        WalkOn();
        // Clears what is left of his lean, since OnUpdate now turns only the animator's transform.
        Transform.LocalEuler = Vector3.Zero;
        _pathFollower.Turns = true;
        cameraController.rotationSpace = cameraTarget;
        rotateForward();
    }

    /// <summary>He cannot get past it. In the finish that is no shame.</summary>
    private void StopBefore(ObstacleController obstacle)
    {
        Lose(obstacle);
        // Stop becomes normalType too, so he does not walk or run on the spot when the clip is
        // over.
        _playerAnimator.PlayerAnimation(AnimationType.Stop, Blend, 1);
        _pathFollower.IsMoving = false;
        // In the finish it is only the end of the way.
        AtEnd(isRunning ? GameFail2 : GameFail4);
    }
}
