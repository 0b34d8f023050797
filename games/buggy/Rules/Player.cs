/*
 * Joins the parts of one runner, the player's or the rival's: input from triggers and events
 * arrives here and is passed on to movement, parts, models, effects and sound. Pick-ups and knocks
 * first change PlayerCollectable and then call UpdateSpeed, which reads the parts, so that order
 * has to stay. The frame hooks drive PlayerMove while the race is on, and the fixed one goes on
 * after HasArrived; they also time the boost and the invincibility. IsReal decides who moves the
 * camera, reports speed and progress and can lose, while a rival's MoveSpeed may be derived from
 * the player's.
 */
namespace PartsRace;

/// <summary>
/// IsReal tests for RealRunner. The other kind has its speed on foot scaled by the level's AiSpeed.
/// </summary>
public enum PlayerType
{
    RealRunner,
    AIRunner,
}

/// <summary>A runner: the player's, or the rival's.</summary>
public sealed class Player : Component
{
    /// <summary>
    /// Seconds for one full turn after a knock, during which CanMove is false and the runner stands
    /// still.
    /// </summary>
    private const float SpinTime = 0.35f;

    /// <summary>So far round it walls count.</summary>
    private static readonly Vector3 WallRoom = new(3, 4, 6);

    [Stored] private PlayerType runnerType;

    /// <summary>Units a second on foot.</summary>
    public int moveSpeed = 15;

    /// <summary>What is shown for that.</summary>
    public int UISpeed = 20;

    /// <summary>Degrees that it turns aside at most.</summary>
    public float maxRotate = 30;

    /// <summary>Dots of the screen that a finger goes for that.</summary>
    public float maxMouseDistance = 200;

    /// <summary>From there back.</summary>
    public float rotateBackTime = 0.3f;

    /// <summary>
    /// Seconds after a knock, counted in OnLateUpdate and therefore only while the race is being
    /// played.
    /// </summary>
    public int invincibleTime = 3;
    public float pushBoxForce = 6;
    public float nosCoefficient = 1;
    public float nosTime = 1;
    public float cameraZoomOutTime = 0.15f;
    public float cameraZoomInTime = 0.3f;

    private readonly List<Collider> near = [];
    private PlayerMove _playerMove = null!;
    private PlayerCollectable _playerCollectable = null!;
    private PlayerEffectController? _playerEffectController;
    private VehicleController _vehicleController = null!;
    private PlayerAnimator _playerAnimator = null!;
    private PlayerFadeOut _playerFadeOut = null!;
    private PlayerAudioManager _audioManager = null!;
    private AIPlayer? _aiPlayer;
    /// <summary>
    /// curInvincibleTime starts far above invincibleTime, so nobody is invincible until a knock
    /// sets it to 0. AISpeed stays 1 for the player and is set in OnCreate for the rival.
    /// </summary>
    private float _curNosTime, curInvincibleTime = int.MaxValue, AISpeed = 1;
    /// <summary>
    /// The speed shown last, cut to a whole number. The next change counts from here and is judged
    /// up or down against it.
    /// </summary>
    private int curSpeed;

    public PlayerType RunnerType
    {
        get => runnerType;
        set => runnerType = value;
    }

    public float MAXRotate => maxRotate;
    public float RotateBackTime => rotateBackTime;
    /// <summary>
    /// The factor is a whole number: a screen 1440 wide gives 2 and so 400 dots, one of 1080 gives
    /// 1 and 200. Below 720 it is 0, for which PlayerMove.OnMouseMove takes its own usual distance.
    /// </summary>
    public float MAXMouseDistance => maxMouseDistance * (int)(World.Device.ScreenSize.X / 720);

    [field: NotStored] public bool IsInNos { get; private set; }
    [field: NotStored] public bool CanMove { get; private set; } = true;

    /// <summary>It rolls on behind the finish.</summary>
    [field: NotStored] public bool HasArrived { get; set; }

    /// <summary>The side wall that it touched last.</summary>
    [field: NotStored] public Transform? WallTran { get; private set; }

    [NotStored] public bool isUpWater;

    /// <summary>It rides on snow.</summary>
    [field: NotStored] public bool IsUpSnow { get; set; }

    /// <summary>
    /// Needs both: parts that carry over water, and the isUpWater flag. The flag alone does not
    /// make the runner float, so one without skis stays under land gravity.
    /// </summary>
    public bool IsUpWater => _playerCollectable.CheckIsUpWater() && isUpWater;

    public PlayerCollectable Parts => _playerCollectable;

    internal bool IsReal => RunnerType == PlayerType.RealRunner;

    private static GameManager Manager => GameManager.Instance!;

    private static bool IsPlaying => Manager.State == GameState.Playing;

    /// <summary>
    /// Multiplies the real and the shown speed alike, so both change as soon as IsInNos does.
    /// UpdateSpeed has to follow such a change, or the display keeps the old number.
    /// </summary>
    private float Boost => IsInNos ? nosCoefficient : 1;

    /// <summary>Without what the rival does to keep the race close.</summary>
    public float RealSpeed => (AISpeed * moveSpeed + _playerCollectable.GetActualSpeed()) * Boost;

    /// <summary>Units a second.</summary>
    public float MoveSpeed
    {
        get
        {
            var own = RealSpeed;
            // Only a runner with an AIPlayer gets past the next check. The runner in
            // Manager.Runner must have none, or asking for its speed below could lead back into
            // this getter without end.
            var player = Manager.Runner == null ? null : Manager.Runner.Get<Player>();
            if (_aiPlayer == null || player == null) return own;
            var behind = _aiPlayer.Behind;
            // With behind at 25 a chasing rival gets 1 + 0.25 * 0.5 = 1.125 times the player's
            // speed, and 1.25 times from 50 on. Waiting ahead at behind = -47.5 it gets 0.9 - 0.15
            // = 0.75 of its own, and 0.6 from -95 on.
            switch (_aiPlayer.CurState)
            {
                case AiState.RunAfter:
                    return (1 + 0.25f * MathF.Min(behind / 50, 1)) * player.MoveSpeed;
                // Once the rival is as fast by itself as the player, the chase ends. So merely
                // reading MoveSpeed can change the rival's state, and the log line in UpdateSpeed
                // and the rolling wheels read it too.
                case AiState.RunAfterStay when player.MoveSpeed <= own:
                    _aiPlayer.OnRunAfterEnd();
                    return own;
                case AiState.RunAfterStay:
                    return player.MoveSpeed;
                case AiState.SlowWait:
                    return (0.9f - 0.3f * MathF.Min(-behind, 95) / 95) * own;
                default:
                    return own;
            }
        }
    }

    /// <summary>
    /// Called by the Start event. The drag is dropped first, so a finger held since before the
    /// start steers from where it lies now, not from where it once went down.
    /// </summary>
    public void OnStartGame()
    {
        if (IsReal) FollowCamera.Instance!.Target = Transform;
        _playerMove.OnMouseIn(false);
        UpdateSpeed(false);
        _playerAnimator.OnRuning();
    }

    public void OnReset()
    {
        _playerCollectable.OnReset();
        // Set without telling the display, so that the UpdateSpeed of the next start counts up
        // from 0.
        curSpeed = 0;
    }

    /// <summary>
    /// Called after each change of parts or boost. The effect is played only on request, so the
    /// start of a race passes false.
    /// </summary>
    public void UpdateSpeed(bool playEffect)
    {
        var value = (UISpeed + _playerCollectable.GetUISpeed()) * Boost;
        if (IsReal) Manager.OnUpdateSpeed(curSpeed, value, value > curSpeed);
        Log.Info($"actual speed:{MoveSpeed}");
        Log.Info($"ui speed:{value}");
        if (playEffect && _playerEffectController != null) _playerEffectController.OnUpdateSpeed(value > curSpeed);
        // Has to come last: the count and the choice between faster and slower above compare with
        // the old value.
        curSpeed = (int)value;
    }

    /// <summary>
    /// The parts are updated first, because the speed, the wheel models and the broadcast all read
    /// them. isFront says which wheel slot has just changed, so that only that one slides in.
    /// </summary>
    public void OnTriggerCollectable(Collectable pickUp)
    {
        var isFront = _playerCollectable.OnTriggerCollectable(pickUp.StaticItem);
        UpdateSpeed(true);
        _vehicleController.OnRenderVehicle(pickUp, _playerCollectable.CollectableData.wheels, isFront);
        if (pickUp.StaticItem.Kind == CollectableType.Body) _playerAnimator.OnDriving();
        _audioManager.PlayCollectableAudio();
        _playerFadeOut.GetMaterials();
        if (_aiPlayer != null) _aiPlayer.OnTriggerCollectable();
        if (!IsReal) return;
        EventManager.Instance.Broadcast(EventDefine.TriggerCollectable, _playerCollectable);
        FlyingText.Show(World, $"+{pickUp.StaticItem.UiSpeed}", Transform.Position + Vector3.UnitY * 5 + Transform.Forward * 9, 1,
            with: FollowCamera.Instance!.Transform);
    }

    /// <summary>
    /// A second boost during the first restarts the time at 0 rather than adding to it.
    /// </summary>
    public void OnTriggerNox()
    {
        IsInNos = true;
        _curNosTime = 0;
        UpdateSpeed(true);
        if (_playerEffectController != null) _playerEffectController.OnPlayNosEffect();
        if (IsReal) FollowCamera.Instance!.OnZoomOut(cameraZoomOutTime);
        _audioManager.PlayNosAudio();
    }

    /// <summary>It loses parts, and the race when there are none.</summary>
    public void OnTriggerObstacle()
    {
        // A rival that is chasing the player, or holding on behind, passes through knocks: it
        // loses no parts and does not spin.
        if (_aiPlayer != null && _aiPlayer.CurState is AiState.RunAfter or AiState.RunAfterStay) return;
        var dropped = _playerCollectable.OnDropParts();
        // Null means that there was nothing to lose. That ends the race for the player, while the
        // rival just runs on.
        if (dropped is null)
        {
            if (!IsReal) return;
            _playerAnimator.OnFall();
            PartsRaceEnter.Instance.Fail();
            return;
        }

        // Whoever stood still in a bend would leave the road.
        if (!_playerMove.IsTurnAround) Spin();
        // Each lost part also appears on the road as a new pick-up. Losing the body puts the
        // figure back on its feet.
        foreach (var part in dropped)
        {
            if (part.Kind == CollectableType.Body) _playerAnimator.OnRuning();
            OnCreatePart(part.Model);
        }

        // Starts the invincible time. OnLateUpdate counts it up to invincibleTime and then ends
        // the fading that begins here.
        curInvincibleTime = 0;
        _playerFadeOut.FadeOut();
        _audioManager.PlayObstacleAudio();
        Log.Info("无敌开始");
        _vehicleController.OnDropParts(dropped);
        UpdateSpeed(true);
        if (!IsReal) return;
        FollowCamera.Instance!.Shake(0.5f);
        EventManager.Instance.Broadcast(EventDefine.TriggerCollectable, _playerCollectable);
    }

    public void OnTriggerGate(Material material) => _vehicleController.ChangeBodyColor(material);

    public void OnTurnAround(TurnAroundType type)
    {
        // PlayerMove runs the callback when the corner is done, so the effect started below lasts
        // as long as the turn.
        _playerMove.OnTurnAround(this, type, () =>
        {
            if (_playerEffectController != null) _playerEffectController.OnStopTurnEffect();
        });
        if (_playerEffectController != null) _playerEffectController.OnPlayTurnEffect();
    }

    public void OnTriggerSlope() => _playerMove.OnTriggerSlope();

    public bool IsInInvincible() => curInvincibleTime < invincibleTime;

    public bool CheckCanWater() => _vehicleController.IsCanUpWater();

    public bool CheckCanSnow() => _vehicleController.IsCanUpSnow();

    /// <summary>
    /// The models and the held parts are kept separately, so both have to be cleared, and the speed
    /// is worked out only after that.
    /// </summary>
    public void DelWater()
    {
        _vehicleController.OnDelWater();
        _playerCollectable.OnDelWater();
        UpdateSpeed(true);
        if (_playerEffectController != null) _playerEffectController.OnStopWaterParticle();
    }

    public void DelSnow()
    {
        _vehicleController.OnDelSnow();
        _playerCollectable.OnDelSnow();
        UpdateSpeed(true);
        if (_playerEffectController != null) _playerEffectController.OnStopSnowEffect();
    }

    public void OnWaterEffect()
    {
        if (_playerEffectController != null) _playerEffectController.OnPlayWaterParticle(_playerCollectable.CheckIsUpWater());
    }

    public void OnSnowEffect()
    {
        if (_playerEffectController != null) _playerEffectController.OnPlaySnowParticle(IsUpSnow);
    }

    internal void Touch(in WalkerTouch touch)
    {
        // Only a box with a body is pushed. The force lies flat along the touch and grows with the
        // speed: at 20 units a second and a pushBoxForce of 6 it is 120.
        if (touch.Collider.Object.Layer == LayerDefine.LAYER_OBSTACLE && touch.Collider.Object.Tag == TagsDefine.TagPushBox && touch.Collider.Body is var box
            && box != null && touch.Way != default)
            box.AddForce(Vector3.Normalize(touch.Way with { Y = 0 }) * (MoveSpeed * pushBoxForce));
    }

    /// <summary>A free body for a rival who has none.</summary>
    internal void Seat() => _playerAnimator.OnDriving();

    internal VehicleController Vehicle => _vehicleController;

    protected override void OnCreate()
    {
        _playerMove = Get<PlayerMove>()!;
        _playerCollectable = Get<PlayerCollectable>()!;
        _playerEffectController = Get<PlayerEffectController>();
        _vehicleController = GetBelow<VehicleController>(true)!;
        _playerAnimator = GetBelow<PlayerAnimator>(true)!;
        _playerFadeOut = GetBelow<PlayerFadeOut>(true)!;
        _audioManager = Get<PlayerAudioManager>()!;
        _aiPlayer = Get<AIPlayer>();
        // The wheels ask MovePlayer for their speed in each late update, so it has to be known
        // before the first of these.
        _vehicleController.MovePlayer = this;
        // An AiSpeed of 80 gives 0.8, which makes 12 out of a moveSpeed of 15. What the parts add
        // is not scaled.
        AISpeed = IsReal ? 1 : Manager.LevelStaticItem.AiSpeed / 100f;
        EventManager.Instance.AddListener(EventDefine.Start, OnStartGame);
        EventManager.Instance.AddListener(EventDefine.Reset, OnReset);
    }

    protected override void OnUpdate()
    {
        if (IsPlaying) _playerMove.OnUpdate(this);
    }

    protected override void OnFixedUpdate()
    {
        // After the finish the state is no longer Playing, so HasArrived keeps the runner rolling.
        // CanMove is false during a spin.
        if ((IsPlaying || HasArrived) && CanMove) _playerMove.OnFixedUpdate(this);
    }

    protected override void OnLateUpdate()
    {
        if (!IsPlaying) return;
        // The time is added only while the boost lasts, and the flag falls at the end, so this
        // block runs once for each boost.
        if (IsInNos && (_curNosTime += Clock.Delta) >= nosTime)
        {
            IsInNos = false;
            UpdateSpeed(true);
            if (_playerEffectController != null) _playerEffectController.OnStopNosEffect();
            if (IsReal) FollowCamera.Instance!.OnZoomIn(cameraZoomInTime);
        }

        // The sum passes the limit in the same test that ends it, so the next frame is no longer
        // invincible and FadeOutEnd runs once.
        if (IsInInvincible() && (curInvincibleTime += Clock.Delta) >= invincibleTime)
        {
            Log.Info("无敌结束");
            _playerFadeOut.FadeOutEnd();
        }

        if (IsReal)
        {
            _playerMove.OnLateUpdate();
            Manager.CheckProgress(Transform);
        }

        // Walls turn only a runner who holds parts. When the last part is gone the mark is
        // cleared, so that it does not hold back one on foot.
        if (_playerCollectable.CheckIsEmpty()) _playerMove.IsColliderWall = false;
        else CheckWalls();
    }

    /// <summary>
    /// The order matters. OnTurnForward does nothing while CanMove is false, so it has to run
    /// before that is cleared. The spin then goes 360 degrees on from the road's heading and ends
    /// facing the same way.
    /// </summary>
    private void Spin()
    {
        _playerMove.OnEndSlopeTween();
        _playerMove.OnTurnForward(this, true);
        CanMove = false;
        Transform.SpinTo(_playerMove.ForwardAngle + new Vector3(0, 360, 0), SpinTime).OnDone(() => CanMove = true);
    }

    /// <summary>A vehicle does not scrape along a wall: it turns away.</summary>
    private void CheckWalls()
    {
        // In a bend the road turns it, and nothing else.
        if (_playerMove.IsColliderWall || _playerMove.IsTurnAround) return;
        // IsColliderWall stops this search until a pull away from the wall, a corner or the loss
        // of all parts clears it.
        World.Physics3D.OverlapAll(Probe.Box(WallRoom, Transform.Rotation), Transform.Position + Vector3.UnitY * 2, LayerDefine.LAYERMASK_TERRAIN,
            triggers: false, near);
        foreach (var wall in near)
        {
            if (wall.Object.Tag != TagsDefine.TagWall || IsLeaving(wall)) continue;
            _playerMove.OnTurnForward(this, false);
            // The pull that led to the wall is forgotten: from here on the finger counts from its
            // present place.
            _playerMove.InitStartMousePos();
            WallTran = wall.Transform;
            _playerMove.IsColliderWall = true;
        }
    }

    /// <summary>
    /// True when the nearest point of the wall lies behind. With the wall 2 units to the right,
    /// driving along it gives 0 and still counts; turned 10 degrees away gives about -0.35, and the
    /// wall is left alone.
    /// </summary>
    private bool IsLeaving(Collider wall) => Vector3.Dot(wall.ClosestPoint(Transform.Position) - Transform.Position, Transform.Forward) < -0.01f;

    /// <summary>What was knocked off lies on the road ahead, and can be taken again.</summary>
    private void OnCreatePart(string model)
    {
        // Chosen at once: however long it takes to load, the race goes the same way.
        var place = Transform.Position;
        var end = place + Transform.Forward * World.Dice.Range(10, 50);
        ResMgr.Instance.LoadAsync<SceneObject>($"{PartsRaceEnter.Folder}elements/obstacles/collectable/{model.ToLowerInvariant()}.prefab", template =>
        {
            var level = Manager.CurLevel;
            // By the time the model is loaded the level may be gone, and then no part appears.
            if (template == null || level == null) return;
            var part = World.Instantiate(template, level.Transform).Transform;
            part.Position = place + Vector3.UnitY * 5;
            part.Euler = _playerMove.ForwardAngle;
            // It starts 5 above the road, rises to 8 within 1/6 of a second, falls from 0.25 to
            // about 0.58, and travels along for the first 0.5. The last step puts it exactly on
            // end, whose height differs when the runner was tilted.
            part.Sequence().Append(part.MoveXTo(end.X, 0.5f).Ease(Ease.Linear)).Join(part.MoveZTo(end.Z, 0.5f).Ease(Ease.Linear))
                .Insert(0, part.MoveYTo(place.Y + 8, 1 / 6f).Ease(Ease.CircOut)).Insert(0.25f, part.MoveYTo(place.Y, 1 / 3f).Ease(Ease.CircIn))
                .OnDone(() => part.Position = end);
        });
    }
}
