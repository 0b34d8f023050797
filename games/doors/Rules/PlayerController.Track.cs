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

    private const float IceCracksFor = 1.5f, OnCracks = 0.6f, PaneFallsFor = 0.6f, FadeDelay = 1;

    /// <summary>How fast he goes into a gap.</summary>
    private float fallSpeed;

    /// <summary>Shown again after a while, he touches anew what he stands in.</summary>
    private readonly HashSet<ObstacleController> met = [];

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (Manager.gameState != GameState.Gaming) return;
        if (other.Get<ItemController>() is var item && item != null && !IsBesideIt(item)) Take(item);
        if (other.Get<ObstacleController>() is not { } obstacle || obstacle == null || !met.Add(obstacle)) return;
        rotateForward();
        if (obstacle.tipNode != null) obstacle.tipNode.SetActive(false);
        Meet(obstacle);
    }

    /// <summary>
    /// In the middle he touches both doors of a pair: the one counts through which more of him goes, and the round one for whoever does not choose.
    /// </summary>
    private bool IsBesideIt(ItemController item)
    {
        if (item.IsFood) return false;
        var door = item.Transform;
        var pair = item.Transform.Parent!;
        var aside = Transform.Position.X - pair.Position.X;
        return aside == 0 ? door == pair[0] : (door.Position.X - pair.Position.X) * aside < 0;
    }

    private void Take(ItemController item)
    {
        AddWeith(item.weith);
        MiniVibration.PlayPreset(MiniVibration.PresetType.Selection);
        Play(Enum.Parse<AudioType>(item.itemType.ToString().Replace("Door", "") + (item.IsFood ? "" : "Door")));
        if (!item.IsFood)
        {
            item.EnteringTheDoor();
            return;
        }

        item.DestroyItem();
        particleSystems[item.itemType == ItemController.ItemType.Cucumber ? 0 : 1].Play();
    }

    private void Meet(ObstacleController obstacle)
    {
        var isRound = playerWeith >= Round;
        switch (obstacle.obstacleType)
        {
            case ObstacleType.Wall1 when isRound: TripOver(obstacle); break;
            case ObstacleType.Wall1: Hurdle(obstacle); break;
            case ObstacleType.Wall2: MeetBox(obstacle); break;
            case ObstacleType.GlassDoor: MeetPane(obstacle); break;
            case ObstacleType.End1: RunHome(); break;
            case ObstacleType.Jump when isRound: FallIntoWater(obstacle); break;
            case ObstacleType.Jump: JumpOver(); break;
            case ObstacleType.Wall3 when isRound: SlideDown(obstacle); break;
            case ObstacleType.Wall3: Climb(obstacle); break;
            case ObstacleType.HorizontalBarStart: HangOn(); break;
            case ObstacleType.HorizontalBarEnd: LetGo(obstacle); break;
            case ObstacleType.BeforeNode: Celebrate(); break;
            case ObstacleType.IceFloorStart: Tiptoe(); break;
            case ObstacleType.IceFloorEnd:
                isIce = false;
                WalkOn();
                break;
            case ObstacleType.Ice when playerWeith >= Heavy: Crack(obstacle); break;
            case ObstacleType.LogBridgeStart: StartBridge(obstacle); break;
            case ObstacleType.LogBridgEnd: EndBridge(); break;
            case ObstacleType.LogBridgeFail when !isBrige:
                playerWeith = Widest;
                FallIntoWater(obstacle);
                break;
        }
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
        canMove = true;
        isRotate = true;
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
        var angles = cameraController.GetAngles();
        var offset = cameraController.offset;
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
        var angles = cameraController.GetAngles();
        var offset = cameraController.offset;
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
