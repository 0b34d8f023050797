namespace ZizuVere;

/// <summary>What somebody does. Ways and rides say so to whoever comes to them.</summary>
public enum PlayerState
{
    idle,
    run,
    fall,

    /// <summary>Held by a way of somebody else.</summary>
    stop,

    /// <summary>On stairs.</summary>
    louti,

    /// <summary>Over water.</summary>
    huadao,

    /// <summary>Over lava.</summary>
    yanJiang,

    beHitDown,

    /// <summary>On a pole.</summary>
    gangGan,

    /// <summary>Up a slope.</summary>
    shangPo,

    /// <summary>At the flag, or too late for it.</summary>
    zhongDian,
}

/// <summary>Goes where the finger pulls.</summary>
public sealed class PlayerControl : Racer
{
    /// <summary>Seconds of peace after a hit.</summary>
    private const float Peace = 4;

    /// <summary>One sound for so much of a full ball.</summary>
    private const float SoundShare = 0.125f;

    /// <summary>At the flag it runs on so far.</summary>
    private const float RunOut = 3;

    /// <summary>So near the edge, and so little beside her own way, she is led to it.</summary>
    private const float NearEdge = 1.2f, Beside = 1.2f;

    private const float BonkTime = 0.5f, BonkSpeed = 0.45f, BonkPause = 4, AskPause = 2.5f;

    public Transform playerPre = null!;

    /// <summary>How one looks at her in the race.</summary>
    public SceneObject cameraSet_start = null!;

    private InputMouse inputMouse = null!;

    /// <summary>When she was hit last. In the first moments nobody can.</summary>
    private float lastTime = -1.5f;

    private float lastAudioUseNum, bonk, nextBonk, nextAsk;
    private bool isShangPoDown;
    private bool isExit = true, isInJiGuan;

    [field: NotStored] public PlayerState state { get; set; }

    [field: NotStored] public bool isOnGround { get; set; }

    /// <summary>A way of somebody else holds her.</summary>
    [field: NotStored] public bool isStop { get; set; }

    /// <summary>Somebody else has won.</summary>
    public bool isNoThis { get; private set; }

    /// <summary>A ride has her. What she was building is done then.</summary>
    public bool IsInJiGuan
    {
        get => isInJiGuan;
        set
        {
            isInJiGuan = value;
            if (value) Complete();
        }
    }

    /// <summary>She stands on no way.</summary>
    public bool IsExit
    {
        get => isExit;
        set
        {
            isExit = value;
            if (value && isOnGround) state = dir != Vector3.Zero ? PlayerState.run : PlayerState.idle;
        }
    }

    public override float CollectNum
    {
        get => base.CollectNum;
        set
        {
            if (value > CollectNum) lastAudioUseNum = value;
            base.CollectNum = value;
            if (lastAudioUseNum - value <= maxCollectNum * SoundShare) return;
            lastAudioUseNum = value;
            AudioManager.Instance!.audio_useSnow.Play();
        }
    }

    public override bool IsRiding
    {
        get => IsInJiGuan;
        set => IsInJiGuan = value;
    }

    internal override PlayerState Doing
    {
        get => state;
        set => state = value;
    }

    protected override Transform Model => playerPre;

    protected override float PaleColor => 70;

    protected override bool IsBlinking => Race.GameTime - lastTime < Peace;

    public void SetPlayerState(PlayerState next) => state = next;

    /// <summary>Somebody with a bigger ball has met her.</summary>
    public void BeHit()
    {
        if (IsBlinking) return;
        AudioManager.Instance!.audio_hit.Play();
        lastTime = Race.GameTime;
        World.MainCamera!.Get<TrailingCamera>()!.Tremble(0.25f);
        if (state is not (PlayerState.idle or PlayerState.run)) return;
        Fly();
        state = PlayerState.beHitDown;
        CollectNum = 0;
    }

    /// <summary>She is up again.</summary>
    public override void Attack_End()
    {
        if (state == PlayerState.beHitDown) state = PlayerState.idle;
    }

    /// <summary>She is at the flag before all others.</summary>
    public void GameOverSuccess()
    {
        Race.GameOverSuccess();
        state = PlayerState.zhongDian;
        Face(0);
        UIManager.Instance!.CloseUI();
        this.Sequence().Append(Transform.MoveBy(new(0, 0, RunOut), 1)).Call(() =>
        {
            DropBall();
            cameraSet_gameOver.SetActive(true);
            ani.Set("isRun", false);
        }).Append(playerRotate.TurnTo(new Vector3(0, 180, 0), 1)).OnDone(() => ani.Trigger("success"));
    }

    /// <summary>Somebody else is.</summary>
    public void GameOver() => (isNoThis, state) = (true, PlayerState.zhongDian);

    /// <summary>She has knocked somebody over: everybody shall see it.</summary>
    public void Bonk(Vector3 place)
    {
        // One at a time.
        if (Race.GameTime < nextBonk) return;
        nextBonk = Race.GameTime + BonkPause;
        Say("Bonk!", place, 1, 0.6f);
        bonk = BonkTime;
        World.Clock.Scale = BonkSpeed;
    }

    protected override void OnCreate() => inputMouse = Object.GetOrAdd<InputMouse>();

    protected override void OnGround(bool isNew)
    {
        isOnGround = true;
        if (isNew) Complete();
        if (isExit && !isInJiGuan && Race.HasBegun && state is not (PlayerState.beHitDown or PlayerState.zhongDian))
            state = dir != Vector3.Zero ? PlayerState.run : PlayerState.idle;
    }

    protected override void OnGroundLeft() => isOnGround = false;

    protected override void OnUpdate()
    {
        if (World.Input.WentDown) GameSigns.HideHint(World);
        if (bonk > 0 && (bonk -= Clock.UnscaledDelta) <= 0) World.Clock.Scale = 1;
        if (!Race.HasBegun) return;
        FollowState();
        if (state == PlayerState.run && !World.Input.IsHeld) state = PlayerState.idle;
        else if (state == PlayerState.idle && !isInJiGuan && inputMouse.GetDir() != Vector3.Zero) state = PlayerState.run;
    }

    protected override void OnFixedUpdate()
    {
        dir = inputMouse.GetDir();
        if (!Race.HasBegun || CurrentGround == null || state == PlayerState.zhongDian || isInJiGuan) return;
        var x = Place.X - CurrentGround.Position.X;
        var z = Place.Y - CurrentGround.Position.Z;
        // Nobody runs back beyond a field.
        if (z <= -0.5f * sizeGround.Z && dir.Z < 0 && state is not PlayerState.beHitDown)
        {
            Run(dir with { Z = 0 });
            Turn();
            state = PlayerState.run;
            return;
        }

        switch (state)
        {
            case PlayerState.run:
                moveItemLenth = 0;
                Run(Led(dir));
                Turn();
                if (dir == Vector3.Zero) break;
                var ahead = particle.Transform.LocalPosition.Z;
                Roll(MathF.Abs(z) + 0.5f + ahead * MathF.Abs(dir.Z) <= sizeGround.Z / 2
                    && MathF.Abs(x) + 0.5f + ahead * MathF.Abs(dir.X) <= sizeGround.X / 2);
                break;
            case PlayerState.stop:
                // Beside it, or away from it.
                var isBefore = item == null || Place.Y <= item.Transform.Position.Z + item.thisItemLenth / 3;
                Run(isBefore == dir.Z > 0 ? Led(dir) with { Z = 0 } : dir);
                Turn();
                break;
            case PlayerState.yanJiang:
                StandOnBall(dir.Z != 0);
                ClimbWay();
                break;
            case PlayerState.louti or PlayerState.huadao or PlayerState.gangGan:
                ClimbWay();
                break;
            case PlayerState.shangPo:
                ClimbSlope();
                break;
        }
    }

    protected override void Leave(PlayerState last)
    {
        base.Leave(last);
        if (last == PlayerState.run) AudioManager.Instance!.audio_walk.Stop();
        if (last == PlayerState.stop && isStop && state is PlayerState.idle or PlayerState.run) state = PlayerState.stop;
        if (last == PlayerState.shangPo) isShangPoDown = false;
    }

    protected override void Enter(PlayerState now)
    {
        base.Enter(now);
        switch (now)
        {
            case PlayerState.run:
                AudioManager.Instance!.audio_walk.Play();
                break;
            case PlayerState.louti or PlayerState.shangPo when item != null:
                Stand(new(item.enemyToPoint.Position.X, item.enemyToPoint.Position.Z));
                moveItemLenth = 0;
                break;
            case PlayerState.huadao or PlayerState.yanJiang or PlayerState.gangGan when item != null:
                Stand(new(item.enemyToPoint.Position.X, Place.Y));
                moveItemLenth = Place.Y - item.Transform.Position.Z;
                break;
            case PlayerState.zhongDian:
                if (!isNoThis) Complete();
                else Mourn();
                break;
        }
    }

    private Vector3 Led(Vector3 way)
    {
        var here = Stretch;
        if (way.Z < 0.5f || !here.IsField || here.To - Place.Y > NearEdge) return way;
        var own = Race.Next(here, 1).WayOf(this);
        var aside = own == null ? 0 : own.Transform.Position.X - Place.X;
        return MathF.Abs(aside) is < 0.1f or > Beside ? way : way with { X = MathF.Sign(aside) * way.Z };
    }

    private void Complete()
    {
        if (item != null && item.itemColor == color) item.CurrentRemainNum = 0;
    }

    /// <summary>Straight along a way, and no farther than it is built or there is snow for it.</summary>
    private void ClimbWay()
    {
        if (dir.Z != 0) dir = new(0, 0, MathF.Sign(dir.Z));
        if (dir.Z > 0 && IsAtEnd) Want();
        Build();
        Climb();
        if (state != PlayerState.yanJiang) ani.Set("isRun", dir.Z != 0);
    }

    /// <summary>The same up a slope; whoever turns back there slides down.</summary>
    private void ClimbSlope()
    {
        if (dir.Z > 0 && IsAtEnd) Want();
        else if (dir.Z > 0) dir = Vector3.UnitZ;
        else if (dir.Z < 0 && moveItemLenth <= item!.BuiltLength) isShangPoDown = true;
        Build();
        if (isShangPoDown) SlideDown();
        Climb();
        ani.Set("isRun", dir.Z != 0);
    }

    /// <summary>She stands there with nothing in her hands, and says what she needs.</summary>
    private void Want()
    {
        dir = Vector3.Zero;
        if (Race.GameTime < nextAsk) return;
        nextAsk = Race.GameTime + AskPause;
        Say("Get more snow!", Transform.Position, 0.5f, 1.2f);
    }

    /// <summary>Over all heads, and always as large.</summary>
    private void Say(string words, Vector3 place, float size, float seconds)
    {
        var eye = World.MainCamera!;
        var word = new Vector3(Math.Clamp(eye.WorldToView(place).X, 0.32f, 0.68f), 0.72f, eye.WorldToView(Transform.Position).Z);
        FlyingText.Show(World, words, eye.ViewToWorld(word), size, seconds: seconds, with: eye.Transform);
    }

    /// <summary>Nothing to build on with.</summary>
    private bool IsAtEnd => CollectNum <= 0 && item is { IsDone: false } way && moveItemLenth > way.BuiltLength;
}
