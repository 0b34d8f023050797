namespace ZozovevaReved;

/// <summary>Puts both cars on their lanes, at its second and third child, keeps them upright, and lets their drivers show how they feel.</summary>
public sealed class GameDetermine : RacePart
{
    private Animator playeranim = null!, Aianim = null!;

    /// <summary>The nose of a car is past the end.</summary>
    public bool Playerarrive { get; private set; }

    /// <inheritdoc cref="Playerarrive"/>
    public bool Aiarrvie { get; private set; }

    /// <summary>How somebody has come in.</summary>
    public void Result(bool isPlayer, bool wins) => (isPlayer ? playeranim : Aianim).Set(wins ? "Win" : "Lose", true);

    protected override void OnStart()
    {
        var scene = Race.cjkongzhiqi;
        (Race.wanjia, playeranim) = Place(scene.playmode, Transform[1]);
        (Race.ai, Aianim) = Place(scene.aimode, Transform[2]);
        Race.changjcaozuo.Onset();
        if (Race.aicaozuo != null) Race.aicaozuo.Onset();
        // Who drives alone has nobody beside him.
        else scene.aimode.SetActive(false);
    }

    protected override void OnUpdate()
    {
        if (CountDown.CountOver)
        {
            playeranim.Set("Start", true);
            if (Race.aicaozuo != null) Aianim.Set("Start", true);
        }

        var end = Race.cjkongzhiqi.endmode.Transform.Position.Z;
        Playerarrive |= HasArrived(Race.changjcaozuo);
        Aiarrvie |= Race.aicaozuo != null && HasArrived(Race.aicaozuo);

        bool HasArrived(Rider rider) => rider.IsWhole && rider.Car[0].Position.Z >= end;
    }

    private (Transform, Animator) Place(SceneObject model, Transform start)
    {
        model.Transform.Position = start.Position;
        model.Transform.SetParent(Transform);
        model.SetActive(true);
        return (model.Transform, model.Transform[1][3].Object.Get<Animator>()!);
    }
}

/// <summary>Just before the end: whoever comes here first decides the race.</summary>
public sealed class EndEffect : RacePart, ITriggerHooks
{
    private const float Patience = 1;

    public SceneObject effect = null!;

    private GameDetermine judge = null!;
    private bool isting, isLocked, isLate;

    /// <summary>Nobody can draw any more.</summary>
    public static bool stopdraw
    {
        get => Only<EndEffect>.Instance is { isLocked: true };
        set => Only<EndEffect>.Instance!.isLocked = value;
    }

    /// <summary>Nobody loses it, so the rival's arrival does not count.</summary>
    private static bool IsFirstRace => Race.leveNum == 1;

    /// <summary>Only cars count, not what somebody has pushed here.</summary>
    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (Race.isgame && Race.RiderOf(other) is { IsWhole: true } rider && (rider == Race.changjcaozuo || !IsFirstRace)) Decide();
    }

    private void Decide()
    {
        if (isting) return;
        isting = true;
        var wins = IsFirstRace || Race.aicaozuo == null || Race.changjcaozuo.Z >= Race.aicaozuo.Z;
        effect.SetActive(true);
        stopdraw |= wins;

        // With bad wheels the last bit can be long, and there are no others any more.
        CallLater(() => isLate = true, Patience);
        Race.EndKongzhi.EngOver(wins);
        Race.cjkongzhiqi.Over(wins);
    }

    protected override void OnCreate()
    {
        Only<EndEffect>.Instance = this;
        effect.SetActive(false);
    }

    protected override void OnStart() => judge = World.Find<GameDetermine>()!;

    protected override void OnUpdate()
    {
        if (!Race.isgame) return;
        if (!judge.Playerarrive && !isLate && (IsFirstRace || !judge.Aiarrvie)) return;
        // Somebody may have flown over the place where it is decided.
        Decide();
        Race.changjcaozuo.FinishCamera();
    }
}

/// <summary>The end: whoever reaches it gets his banner, and stops.</summary>
public sealed class ReachEnd : RacePart, ITriggerHooks
{
    private const float Slide = 1, Jump = 0.5f;

    /// <summary>First what comes in, then what appears when it is there.</summary>
    public Rectangle Win = null!, Lose = null!;

    /// <summary>Where a banner stands in the player's half of the picture, and in the rival's. If he is the first, it leaves his face free.</summary>
    public Vector2 PlayerHalf, RivalHalf, RivalFirst;

    private bool hasPlayer, hasRival;

    /// <summary>The rival has stopped.</summary>
    public static bool Aistop => Race.aiover;

    /// <summary>It is decided.</summary>
    public void EngOver(bool iswin)
    {
        Race.cjkongzhiqi.gametype = iswin ? 1 : 2;
        if (hasRival) ShowRival();
    }

    public void PlayWin() => Player(Win, true);

    public void PlayFloss() => Player(Lose, false);

    public void AIWin() => Rival(Win, true);

    public void AIFloss() => Rival(Lose, false);

    public void WinAnim()
    {
        var banner = Win[0];
        banner.LocalPosition += new Vector3(-720, 0, 0);
        banner.MoveBy(new(720, 0, 0), Slide).Ease(Ease.Linear).OnDone(() => ShowRest(Win));
    }

    public void LoseAnim()
    {
        Lose[0].LocalPosition += new Vector3(0, 300, 0);
        Lose[0].MoveBy(new(0, -300, 0), Slide).Ease(Ease.BounceOut);
        Lose[1].LocalScale = default;
        Lose[1].ScaleTo(1, Jump).Ease(Ease.ElasticInOut).OnDone(() => ShowRest(Lose));
    }

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (Race.RiderOf(other) is not { IsWhole: true } rider) return;
        if (rider != Race.changjcaozuo)
        {
            if (hasRival) return;
            hasRival = true;
            // In the first race he waits until the player is there, too.
            if (Race.cjkongzhiqi.gametype == 0) rider.StopMove();
            else ShowRival();
        }
        else if (!hasPlayer && Race.cjkongzhiqi.gametype != 0)
        {
            hasPlayer = true;
            if (Race.cjkongzhiqi.gametype == 1) PlayWin();
            else PlayFloss();
        }
    }

    private void ShowRival()
    {
        if (Race.cjkongzhiqi.gametype == 2) AIWin();
        else AIFloss();
    }

    protected override void OnCreate()
    {
        Race.EndKongzhi = this;
        foreach (var banner in new[] { Win, Lose }) banner.Object.SetActive(false);
    }

    private void Player(Rectangle banner, bool wins)
    {
        EndEffect.stopdraw = true;
        Show(banner, PlayerHalf, true, wins);
        Race.changjcaozuo.StopMove();
    }

    private void Rival(Rectangle banner, bool wins)
    {
        Show(banner, wins ? RivalFirst : RivalHalf, false, wins);
        if (Race.aicaozuo != null) Race.aicaozuo.StopMove();
    }

    private void Show(Rectangle banner, Vector2 half, bool isPlayer, bool wins)
    {
        banner.Object.SetActive(true);
        banner.AnchoredPosition = half;
        if (wins) WinAnim();
        else LoseAnim();
        World.Find<GameDetermine>()!.Result(isPlayer, wins);
    }

    private static void ShowRest(Transform banner)
    {
        foreach (var part in banner) part.Object.SetActive(true);
    }
}

/// <summary>On a level: says how long it is, and of what it is made.</summary>
public sealed class ChanEnd : RacePart
{
    public Ground[] Grounds = [];

    public void Onset()
    {
        Race.cjkongzhiqi.Grounds = Grounds;
        var end = Race.cjkongzhiqi.endmode.Transform;
        end.SetParent(Transform.Parent);
        (end.Position, end.Rotation, end.LocalScale) = (Transform.Position, Transform.Rotation, Transform.LocalScale);
    }

    protected override void OnCreate() => Race.endscr = this;
}

/// <summary>In the first half of it one looks more along the track, to see what comes.</summary>
public sealed class ChangeCamera : RacePart, ITriggerHooks
{
    private bool isWatched;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (isWatched || Race.RiderOf(other) != Race.changjcaozuo) return;
        isWatched = Race.changjcaozuo.isChangeCamera = true;
    }

    protected override void OnUpdate()
    {
        if (!isWatched || Race.changjcaozuo.Z <= Transform.Position.Z) return;
        isWatched = Race.changjcaozuo.isChangeCamera = false;
    }
}

/// <summary>Lets the clouds go round a place, as far away as they ever were.</summary>
public sealed class SkyBoxMove : RacePart
{
    /// <summary>Degrees a frame.</summary>
    public float speed = 0.005f;

    public void RotateSkybox() => Transform.Rotate(new(0, speed * 60 * Clock.Delta, 0));

    protected override void OnUpdate() => RotateSkybox();

    protected override void OnLateUpdate()
    {
        var eye = Race.changjcaozuo.Camera_player.Position;
        Transform.Position = eye with { Y = Transform.Position.Y };
    }
}
