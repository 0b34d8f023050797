using static ShapeRun.PlayerAnimator;
using static ShapeRun.PlayerManager;

namespace ShapeRun;

/// <summary>The runner: he keeps to the track by himself, a finger steers him from side to side.</summary>
public sealed partial class PlayerController : Component, ITriggerHooks
{
    private const float Widest = 100, ShapeTime = 0.2f, Blend = 0.2f;
    private const float WalkSpeed = 3;

    /// <summary>The share of his way aside on which the camera does not go along: one shall see both doors of a pair.</summary>
    private const float EyeStays = 0.5f;

    /// <summary>Degrees that he may lean on a narrow bridge, and by how many he tips over in each frame, thin or round.</summary>
    private const float MostLean = 60, Drift = 0.005f, DriftByShape = 0.3f;

    public PlayerAnimator _playerAnimator = null!;

    /// <summary>His body when nothing holds it any more.</summary>
    public Figure activeRagdoll = null!;

    public SplineFollower _pathFollower = null!;
    public CameraController cameraController = null!;

    /// <summary>From the left to the right edge, in steps of <see cref="Breadth"/>.</summary>
    public Vector2 LimitPosX = new(-0.52f, 0.52f);

    /// <summary>In degrees.</summary>
    public Vector2 LimitRotY = new(-28, 28);

    /// <summary>Units of the track for one step aside.</summary>
    public float Breadth = 5;

    /// <summary>He shows his shape.</summary>
    public RubberBody skinnedMeshRenderer = null!;

    /// <summary>For cucumbers, and for hamburgers.</summary>
    public Emitter[] particleSystems = [];

    /// <summary>What the camera turns with.</summary>
    public SceneObject cameraTarget = null!;

    [NotStored] public Vector2 LastMousePostion;
    [NotStored] public float ratioPos = 0.002f, speedPos = 15, speedRot = 30;
    [NotStored] public bool isMove, isRotate = true, canMove = true, isRunning, isBrige, isBrigecan, isIce, isHorizontalBar, isEnd, isEndGame;
    [NotStored] public Vector2 targetVec;
    [NotStored] public Vector3 targetRot;

    /// <summary>His shape, from 0, thin as a straw, to 100, round as a ball.</summary>
    [NotStored] public float playerWeith = 50;

    /// <summary>The tween that leads to the result.</summary>
    [NotStored] public Tween? failTween;

    private Tween? tweener1;

    /// <summary>Also beyond its limits: so far it would have come.</summary>
    public event Action<float>? OnWeithChange;

    /// <summary>He has come to a thing in the finish.</summary>
    public event Action? OnObsPass;

    /// <summary>What throws him over.</summary>
    public SceneObject HitNode => activeRagdoll.Trunk.Object;

    /// <summary>How many things of the finish he has passed.</summary>
    [field: NotStored] public int Passed { get; private set; }

    /// <summary>Why he did not get further, for the words after the game.</summary>
    [field: NotStored] public ObstacleController.ObstacleType? FailedAt { get; private set; }

    private static PlayerManager Manager => PlayerManager.instance!;

    private float Aside
    {
        get => _pathFollower.Offset.X / Breadth;
        set => _pathFollower.Offset.X = value * Breadth;
    }

    public void Init()
    {
        SetSpline();
        _pathFollower.Ended += OnEndReached;
        _playerAnimator.Strode += Stride;
        ShapeRunEnter.Instance.action += ExitGame;
    }

    public void SetSpline()
    {
        _pathFollower.Path = Manager.GetSpline().Way;
        _pathFollower.Origin = Manager.GetSpline().Transform;
        _pathFollower.IsMoving = false;
        _pathFollower.Place();
    }

    /// <summary>The first touch sets him off.</summary>
    public new void OnStart()
    {
        Manager.gameState = GameState.Gaming;
        _playerAnimator.PlayerAnimation(AnimationType.Walk, Blend, 1);
        _playerAnimator.Transform.LocalTurnTo(Vector3.Zero, 0.25f);
        _pathFollower.IsMoving = true;
        _pathFollower.Speed = WalkSpeed;
        UIManager.instance!.HideGuildImage();
        AudioManager.instance!.PlayAudio(AudioManager.AudioType.Click);
        cameraController.Animate(() => cameraController.offset, value => cameraController.offset = value, new Vector3(0, 1, 6), 0.5f).Ease(Ease.Linear);
    }

    public void OnPlayerMoveStart(Vector2 point)
    {
        LastMousePostion = point;
        isMove = true;
        if (Manager.gameState == GameState.Start) OnStart();
    }

    public void OnPlayerMove(Vector2 point)
    {
        if (Manager.gameState != GameState.Gaming) return;
        var way = point.X - LastMousePostion.X;
        if (canMove) targetVec = GetLimitPos(Aside + way * ratioPos);
        if (!isBrige)
        {
            targetRot = GetLimitRot(_pathFollower.Turn.Y + way);
            if (MathF.Abs(way) < 0.05f)
            {
                targetRot = GetLimitRot(0);
                _playerAnimator.SetAnimatorSpeed(1);
            }
            else if (isRotate && !isIce) _playerAnimator.SetAnimatorSpeed(1.5f);

            if (!isRotate) targetRot = GetLimitRot(0);
        }
        else if (isBrigecan) targetRot = new(0, 0, targetRot.Z - 0.02f * way);

        LastMousePostion += (point - LastMousePostion) * Clock.Share(speedPos);
    }

    public void OnPlayerMoveEnd(Vector2 point)
    {
        isMove = false;
        if (Manager.gameState != GameState.Gaming) return;
        if (!isBrige) targetRot = GetLimitRot(0);
        _playerAnimator.SetAnimatorSpeed(1);
    }

    public Vector2 GetLimitPos(float x) => new(Math.Clamp(x, LimitPosX.X, LimitPosX.Y), 0);

    public Vector3 GetLimitRot(float y) => new(0, Math.Clamp(y, LimitRotY.X, LimitRotY.Y), 0);

    public bool IsPointerOverUIObject(Vector2 point) => World.Pointers.IsOverInterface(point);

    public float GetPlayerWeith() => playerWeith;

    /// <summary>Makes him rounder, or thinner.</summary>
    public void AddWeith(float amount)
    {
        playerWeith += amount;
        OnWeithChange.Tell(playerWeith);
        playerWeith = Math.Clamp(playerWeith, 0, Widest);
        tweener1?.Kill();
        tweener1 = this.Animate(() => skinnedMeshRenderer.GetBlendShapeWeight(), value => skinnedMeshRenderer.SetBlendShapeWeight(0, value), playerWeith,
            ShapeTime).Ease(Ease.BackOut);
        if (isRunning) _playerAnimator.PlayerAnimation(playerWeith <= 50 ? AnimationType.Run : AnimationType.RunFat, Blend, 1);
        if (isHorizontalBar && playerWeith >= Round) FallFromBar();
    }

    /// <summary>He looks straight ahead at once.</summary>
    public void rotateForward()
    {
        if (isBrige) return;
        targetRot = GetLimitRot(0);
        _playerAnimator.Transform.LocalEuler = targetRot;
    }

    /// <summary>Stops him where he is, and whatever would have come.</summary>
    public void ExitGame()
    {
        Manager.gameState = GameState.End;
        (_playerAnimator.animator.Enabled, _pathFollower.IsMoving, isEndGame) = (false, false, true);
        failTween?.Kill();
    }

    /// <summary>Only the first result counts.</summary>
    public void CallGameEnd(bool isWin)
    {
        if (isEndGame) return;
        isEndGame = true;
        if (isWin) ShapeRunEnter.Instance.Win();
        else ShapeRunEnter.Instance.Fail();
    }

    protected override void OnCreate()
    {
        var manager = Manager;
        manager.OnInit += Init;
        manager.OnPlayerMoveStart += OnPlayerMoveStart;
        manager.OnPlayerMove += OnPlayerMove;
        manager.OnPlayerMoveEnd += OnPlayerMoveEnd;
        World.Input.IsMultiTouch = false;
    }

    protected override void OnDestroy()
    {
        failTween?.Kill();
        ShapeRunEnter.Instance.action -= ExitGame;
        _playerAnimator.Forget();
    }

    protected override void OnUpdate()
    {
        if (Manager.gameState != GameState.Gaming) return;
        var way = _pathFollower.Path;
        UIManager.instance!.SetProgressPos(_pathFollower.Fraction / way.FractionOf(way.Points.Count - 2));
        if (isMove || isBrige) Aside += (targetVec.X - Aside) * Clock.Share(speedPos);
        cameraTarget.Transform.LocalPosition = cameraTarget.Transform.LocalPosition with { X = -EyeStays * _pathFollower.Offset.X };
        if (isBrige) KeepBalance();
        if (Manager.gameState != GameState.Gaming) return;
        var turning = isBrige ? Transform : _playerAnimator.Transform;
        turning.LocalRotation = Quaternion.Lerp(turning.LocalRotation, Rotation.FromEuler(targetRot), Clock.Share(speedRot));
    }

    /// <summary>He tips over further and further to the side to which he leans, the rounder the faster.</summary>
    private void KeepBalance()
    {
        var lean = Transform.LocalEuler.Z;
        if (isBrigecan) targetRot.Z += (lean is < 0 or >= 180 ? -Drift : Drift) * (playerWeith * DriftByShape + 1);
        targetRot.Z %= 360;
        if (targetRot.Z < 0) targetRot.Z += 360;
        if (targetRot.Z is > MostLean and < 360 - MostLean) FallFromBridge();
    }

    private void OnEndReached(float fraction)
    {
        if (Manager.gameState != GameState.Gaming) return;
        Manager.gameState = GameState.End;
        rotateForward();
        _pathFollower.IsMoving = false;
        GameWin();
    }

    /// <summary>Some motions carry him on.</summary>
    private void Stride(float units)
    {
        var from = _pathFollower.Fraction;
        this.Count(0, units / _pathFollower.Path.Length, 0.35f, way => _pathFollower.Fraction = from + way);
    }

    /// <summary>Once, when the present motion is over.</summary>
    private void AtEnd(Action then)
    {
        _playerAnimator.OnAnimationEnd += Once;

        void Once()
        {
            _playerAnimator.OnAnimationEnd -= Once;
            then();
        }
    }

    /// <summary>Once, when he leaves the ground, and once when he is down again.</summary>
    private void AtJump(Action leave)
    {
        _playerAnimator.OnJumpStart += Leave;
        _playerAnimator.OnJumpPasue += Land;

        void Leave()
        {
            _playerAnimator.OnJumpStart -= Leave;
            leave();
        }

        void Land()
        {
            _playerAnimator.OnJumpPasue -= Land;
            JumpOnFloor();
        }
    }
}
