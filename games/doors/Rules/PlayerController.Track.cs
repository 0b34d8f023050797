using Engine;
using Kesh.MiniGameBase;
using static ShapeRun.AudioManager;
using static ShapeRun.ObstacleController;
using static ShapeRun.PlayerAnimator;
using static ShapeRun.PlayerManager;

namespace ShapeRun;

// What he meets on his way.
public sealed partial class PlayerController
{
    /// <summary>Rounder ones pass no hurdle; thinner ones break no glass; in between there is ice.</summary>
    private const float Round = 80, Thin = 20, Heavy = 50;

    private const float IceCracksFor = 1.5f, PaneFallsFor = 0.6f, FadeDelay = 1;

    /// <summary>How fast he goes into a gap.</summary>
    private float fallSpeed;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (Manager.gameState != GameState.Gaming) return;
        if (other.Get<ItemController>() is var item && item != null) Take(item);
        if (other.Get<ObstacleController>() is not { } obstacle || obstacle == null) return;
        rotateForward();
        if (obstacle.tipNode != null) obstacle.tipNode.SetActive(false);
        Meet(obstacle);
    }

    private void Take(ItemController item)
    {
        AddWeith(item.weith);
        MiniVibration.PlayPreset(MiniVibration.PresetType.Selection);
        var isFood = item.itemType is ItemController.ItemType.Hamburger or ItemController.ItemType.Cucumber;
        Play(Enum.Parse<AudioType>(item.itemType.ToString().Replace("Door", "") + (isFood ? "" : "Door")));
        if (!isFood)
        {
            item.EnteringTheDoor();
            return;
        }

        item.DestroyItem();
        particleSystems[item.itemType == ItemController.ItemType.Cucumber ? 0 : 1].Play();
    }

    private void Meet(ObstacleController obstacle)
    {
        switch (obstacle.obstacleType)
        {
            case ObstacleType.Wall1 when playerWeith < Round:
                Play(AudioType.jump1);
                isRotate = false;
                Once(AnimationType.Kualan);
                AtEnd(SetIsRotate);
                ChangeColor(obstacle.Object.GetAllBelow<MeshRenderer>());
                break;
            case ObstacleType.Wall1:
                Lose(obstacle);
                Play(AudioType.Fail1);
                MiniVibration.PlayPreset(MiniVibration.PresetType.Warning);
                Once(AnimationType.KualanFall);
                AtEnd(GameFail);
                break;
            case ObstacleType.Wall2:
                OnObsPass?.Invoke();
                if (playerWeith >= Round)
                {
                    StopBefore(obstacle);
                    break;
                }

                Passed++;
                Once(AnimationType.Kualan, 1.4f);
                Play(AudioType.jump1);
                AtEnd(EndJump);
                ChangeColor(obstacle.Object.GetAllBelow<MeshRenderer>());
                break;
            case ObstacleType.GlassDoor:
                OnObsPass?.Invoke();
                if (playerWeith <= Thin)
                {
                    StopBefore(obstacle);
                    break;
                }

                Passed++;
                isRotate = false;
                _playerAnimator.SetAnimatorSpeed(1);
                Play(AudioType.Glass);
                obstacle.Transform[0].Object.SetActive(false);
                obstacle.Transform[1].Object.SetActive(true);
                obstacle.Object.Destroy(PaneFallsFor);
                MiniVibration.PlayPreset(MiniVibration.PresetType.Warning);
                // When he is through.
                CallLater(cameraController.LookBack, 0.28f);
                break;
            case ObstacleType.End1:
                _playerAnimator.PlayerAnimation(playerWeith <= Heavy ? AnimationType.Run : AnimationType.RunFat, Blend, 1);
                (_pathFollower.Speed, isRunning, isRotate) = (4, true, false);
                break;
            case ObstacleType.Jump when playerWeith < Round:
                Once(AnimationType.Jump);
                AtEnd(EndJump2);
                AtJump(StartJump);
                (_pathFollower.Speed, isRotate) = (0, false);
                Play(AudioType.jump2);
                break;
            case ObstacleType.Jump:
                FallIntoWater(obstacle);
                break;
            case ObstacleType.Wall3 when playerWeith < Round:
                Once(AnimationType.Clamber);
                (canMove, isRotate) = (false, false);
                this.Animate(() => _pathFollower.Speed, value => _pathFollower.Speed = value, 0, 0.2f).OnDone(() => Play(AudioType.wall3));
                AtEnd(EndJump3);
                RiseWithHim();
                // As soon as he stands on it.
                CallLater(() => ChangeColor(obstacle.Object.GetAllBelow<MeshRenderer>()), 1.6f);
                break;
            case ObstacleType.Wall3:
                Lose(obstacle);
                Once(AnimationType.ClamberFall);
                _pathFollower.IsMoving = false;
                AtEnd(GameFail4);
                break;
            case ObstacleType.HorizontalBarStart:
                Once(AnimationType.SwingStart);
                _pathFollower.Speed = 1;
                Tilt(-30, 1, -0.5f);
                if (playerWeith < Round)
                {
                    (isRotate, isHorizontalBar) = (false, true);
                    break;
                }

                LTimer.CreateTimer(this, 1, () =>
                {
                    Lose(obstacle);
                    Once(AnimationType.SwingFail);
                    AtEnd(GameFail5);
                });
                break;
            case ObstacleType.HorizontalBarEnd:
                (isRotate, isHorizontalBar) = (true, false);
                // The eye goes through them after him.
                Glassy.Fade(obstacle.Object.GetAllBelow<MeshRenderer>());
                Once(AnimationType.SwingEnd);
                AtEnd(OnSwingEnd);
                break;
            case ObstacleType.BeforeNode:
                Celebrate();
                break;
            case ObstacleType.IceFloorStart:
                (_pathFollower.Speed, isIce) = (2, true);
                _playerAnimator.PlayerAnimation(AnimationType.CarefulWalk, Blend, 1);
                break;
            case ObstacleType.IceFloorEnd:
                isIce = false;
                WalkOn();
                break;
            case ObstacleType.Ice when playerWeith >= Heavy:
                var sheet = obstacle.Transform.Parent!.Get<IceBehaviour>()!;
                obstacle.Get<MeshRenderer>()!.Material = sheet.crackMaterial;
                World.Sounds.Play("ice crack", 0.6f);
                if (playerWeith < Round || isEnd) break;
                isEnd = true;
                FailedAt = ObstacleType.Ice;
                CallLater(() => BreakIn(sheet), IceCracksFor);
                break;
            case ObstacleType.LogBridgeStart:
                StartBridge(obstacle);
                break;
            case ObstacleType.LogBridgEnd:
                canMove = true;
                isBrige = false;
                WalkOn();
                Transform.LocalEuler = Vector3.Zero;
                (_pathFollower.Turns, cameraController.rotationSpace) = (true, cameraTarget);
                rotateForward();
                break;
            case ObstacleType.LogBridgeFail when !isBrige:
                playerWeith = Widest;
                FallIntoWater(obstacle);
                break;
        }
    }

    private void StartBridge(ObstacleController bridge)
    {
        (canMove, isBrige, isBrigecan) = (false, true, false);
        _pathFollower.Speed = 1.5f;
        _playerAnimator.PlayerAnimation(AnimationType.LogBridge, Blend, 1);
        (_pathFollower.Turns, cameraController.rotationSpace) = (false, bridge.Object);
        targetRot = GetLimitRot(0);
        _playerAnimator.Transform.LocalEuler = targetRot;
        LTimer.CreateTimer(this, 0.5f, () => isBrigecan = true);
        this.Animate(() => targetVec.X, value => targetVec.X = value, 0, 2).Ease(Ease.Linear);
    }

    private void FallIntoWater(ObstacleController gap)
    {
        Lose(gap);
        _playerAnimator.SetAnimatorSpeed(1);
        Once(AnimationType.JumpFall);
        // Not over a small hole.
        var rest = gap.Transform.Position.Z + 0.4f - Transform.Position.Z;
        fallSpeed = Math.Clamp(rest / 0.4f, 0, 4);
        AtJump(StartJump2);
        (_pathFollower.Speed, isRotate) = (0, false);
        AtEnd(GameFail3);
        Tilt(40, 1);
    }

    /// <summary>He cannot get past it. In the finish that is no shame.</summary>
    private void StopBefore(ObstacleController obstacle)
    {
        Lose(obstacle);
        _playerAnimator.PlayerAnimation(AnimationType.Stop, Blend, 1);
        _pathFollower.IsMoving = false;
        AtEnd(GameFail2);
    }

    private void Lose(ObstacleController obstacle) => (Manager.gameState, FailedAt) = (GameState.End, obstacle.obstacleType);

    private void Once(AnimationType type, float speed = 1) => _playerAnimator.PlayerAnimationOnce(type, 0, speed);

    private void WalkOn()
    {
        _pathFollower.Speed = WalkSpeed;
        _playerAnimator.PlayerAnimation(AnimationType.Walk, Blend, 1);
    }

    public void SetIsRotate()
    {
        isRotate = true;
        MiniVibration.PlayPreset(MiniVibration.PresetType.Warning);
    }

    /// <summary>He leaves the ground, and is carried over it.</summary>
    public void StartJump() => _pathFollower.Speed = 9;

    /// <summary>He will not get to the other side.</summary>
    public void StartJump2() => _pathFollower.Speed = fallSpeed;

    public void JumpOnFloor() => _pathFollower.Speed = 0;

    public void EndJump()
    {
        _playerAnimator.SetAnimatorSpeed(1);
        MiniVibration.PlayPreset(MiniVibration.PresetType.Warning);
    }

    public void EndJump2()
    {
        isRotate = true;
        WalkOn();
        MiniVibration.PlayPreset(MiniVibration.PresetType.Warning);
    }

    public void EndJump3()
    {
        (canMove, isRotate) = (true, true);
        WalkOn();
    }

    public void OnSwingEnd()
    {
        _pathFollower.Speed = WalkSpeed;
        MiniVibration.PlayPreset(MiniVibration.PresetType.Warning);
        Tilt(30, 1, 0.5f);
    }

    /// <summary>What lies behind him is soon only a shadow: it would stand between him and the camera.</summary>
    public void ChangeColor(IReadOnlyList<MeshRenderer> renderers) => CallLater(() => Glassy.Fade(renderers), FadeDelay);

    private static void Play(AudioType sound) => AudioManager.instance!.PlayAudio(sound);

    private void Celebrate()
    {
        foreach (var emitter in cameraController.Object.GetAllBelow<Emitter>(true)) emitter.Play();
    }

    /// <param name="degrees">By which the camera looks further down.</param>
    /// <param name="drift">How fast it sinks meanwhile.</param>
    private void Tilt(float degrees, float seconds, float drift = 0)
    {
        var (angles, offset) = (cameraController.GetAngles(), cameraController.offset);
        this.Count(0, 1, seconds, share =>
        {
            cameraController.SetAngles(angles.X + degrees * share, angles.Y, angles.Z);
            if (drift != 0) cameraController.offset = offset with { Y = offset.Y - drift * seconds * share };
        }).Ease(Ease.Linear);
    }

    /// <summary>Up the wall and down again, which is quicker.</summary>
    private void RiseWithHim()
    {
        const float Up = 2.4f;
        var (angles, offset) = (cameraController.GetAngles(), cameraController.offset);
        Tween? rising = null;
        rising = this.Count(0, 1, Up, share =>
        {
            cameraController.SetAngles(angles.X + 40 * share, angles.Y, angles.Z);
            cameraController.offset = offset + new Vector3(0, Up, -Up) * share;
        }).Ease(Ease.Linear).PingPong(2).OnLoop(() =>
        {
            rising!.Speed = 1.5f;
            MiniVibration.PlayPreset(MiniVibration.PresetType.Warning);
        });
    }
}
