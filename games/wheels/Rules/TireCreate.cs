namespace ZozovevaReved;

/// <summary>The player's car. The camera goes along with it, and looks both drivers in the face at the end.</summary>
public sealed partial class TireCreate : Rider
{
    private const float Lag = 4;

    /// <summary>Seconds at one place, after which he asks himself why.</summary>
    private const float Patience = 1.2f;

    private const float Still = 0.35f;

    /// <summary>Degrees: along the track, in a zone that shows what comes, and at the end.</summary>
    private const float UsualYaw = -80, SideYaw = -62, FinalYaw = -104;

    private const float Pitch = 8;

    /// <summary>Degrees a second.</summary>
    private const float Turn = 45;

    private const float FinalSeconds = 1;

    /// <summary>By so much the camera rises at the end: both cars come between their banners, or the rival alone below his.</summary>
    private const float RiseForBoth = 2.6f, RiseForRival = 0.6f;

    /// <summary>The slate goes then.</summary>
    private static readonly Vector3 SlateAway = new(0, -4, 0);

    /// <summary>From the car.</summary>
    public Vector3 CameraOffset;

    public Transform Camera_player = null!;

    /// <summary>A zone wants to be seen from the side.</summary>
    [NotStored] public bool isChangeCamera;

    /// <summary>Where the car was a moment ago, and to what the camera belongs.</summary>
    private Vector3 seen, center;
    private float yaw = UsualYaw, rise, stands, fastest;

    /// <summary>The finish camera has begun.</summary>
    public bool reachend { get; private set; }

    /// <summary>He does not get on.</summary>
    public bool IsStuck => stands > Patience;

    protected override Color Chalk => Color.Rgb(0xFCE24F);

    public void Onset() => Onset(Race.wanjia, true);

    /// <summary>While one counts.</summary>
    public void FaDong() => SoundManager.Ins.PlaySoundByType(SoundType.MotorStart, true, Transform, 0.6f);

    public override void Staryouxi()
    {
        SoundManager.Ins.StopSound(Transform);
        fastest = Z;
        base.Staryouxi();
    }

    public override void Feixing()
    {
        SoundManager.Ins.PlaySoundByType(SoundType.Fly, true, Transform, 0.6f);
        base.Feixing();
    }

    public override void TingFeixing()
    {
        SoundManager.Ins.StopSound(Transform);
        base.TingFeixing();
    }

    /// <summary>To whoever is first, and then the result.</summary>
    public void FinishCamera()
    {
        if (!Race.isgame) return;
        Race.isgame = false;
        reachend = true;
        mankongzhi.Ask(false);
        Race.uidis.ReachEnd();
        // Going round the cars one would come among the rocks.
        if (World.Find<Horizon>() is { } far) far.Enabled = false;
        var rival = Race.aicaozuo;
        var wins = rival == null || Race.leveNum == 1 || Race.cjkongzhiqi.gametype == 1;
        Log.Info($"当前水胜利啊但是：{Race.cjkongzhiqi.gametype}");
        SoundManager.Ins.PlaySoundByType(wins ? SoundType.Success : SoundType.Fail, false, Transform);
        Race.cjkongzhiqi.Slate.Transform.LocalMoveTo(Race.cjkongzhiqi.Slate.Transform.LocalPosition + SlateAway, FinalSeconds / 2).Ease(Ease.QuadIn);
        if (wins)
        {
            GameEntry.Of(World)?.IsWon = true;
            LookBack(RiseForBoth);
            CallLater(nameof(GameWin), FinalSeconds);
            return;
        }

        var start = center;
        this.Count(0, 1, FinalSeconds, share => center = Vector3.Lerp(start, PlaceOf(rival!), share)).Ease(Ease.SineInOut).OnDone(() =>
        {
            LookBack(RiseForRival);
            CallLater(nameof(GameLose), FinalSeconds);
        });

        void LookBack(float height)
        {
            this.Count(yaw, FinalYaw, FinalSeconds, now => yaw = now).Ease(Ease.SineInOut);
            this.Count(0, 1, FinalSeconds, share => rise = height * share).Ease(Ease.SineInOut);
        }
    }

    public void GameWin() => ZozovevaRevedLevelEnter.Ins.GameSuccess();

    public void GameLose() => ZozovevaRevedLevelEnter.Ins.GameFail();

    protected override int Rest(int pieces) => pieces / 2;

    protected override void OnCreate()
    {
        Race.changjcaozuo = this;
        Race.isgame = false;
        Race.aiover = false;
    }

    protected override void OnUpdate()
    {
        if (Car == null) return;
        base.OnUpdate();
        if (!Race.isgame) return;
        stands = Z > fastest + Still ? 0 : stands + Clock.Delta;
        if (stands == 0) fastest = Z;
        mankongzhi.Ask(IsStuck);
    }

    protected override void OnLateUpdate()
    {
        if (Car != null) CameraFollow();
    }

    /// <summary>The car stays where it is in the picture, from whatever side one looks.</summary>
    private void CameraFollow()
    {
        if (!reachend)
        {
            var place = PlaceOf(this);
            seen = seen == default ? place : Vector3.Lerp(seen, place, Clock.Share(Lag));
            center = seen with { Z = place.Z * 0.6f + seen.Z * 0.4f };
            var wanted = isChangeCamera ? SideYaw : UsualYaw;
            yaw += Math.Clamp((wanted - yaw) * Clock.Share(Lag), -Turn * Clock.Delta, Turn * Clock.Delta);
        }
        else if (Race.cjkongzhiqi.gametype != 2)
        {
            center = Vector3.Lerp(center, PlaceOf(this), Clock.Share(Lag));
        }

        Camera_player.Position = center + Vector3.Transform(CameraOffset, Rotation.About(Vector3.UnitY, yaw - UsualYaw)) + new Vector3(0, rise, 0);
        Camera_player.Euler = new(Pitch, yaw, 0);
    }

    private static Vector3 PlaceOf(Rider rider)
    {
        var place = rider.carrig.IsDestroyed ? rider.Car.Position : rider.carrig.DrawnPosition;
        return place with { X = 0 };
    }
}
