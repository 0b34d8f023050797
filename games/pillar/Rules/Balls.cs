namespace PillarRace;

/// <summary>Lands on knives, rests for a moment and jumps again; the higher, the later the last knife was thrown. Its origin is at its feet.</summary>
public sealed class BallScr : PillarPart, ITriggerHooks
{
    private const float Gravity = 22;

    /// <summary>Rests of a fifth of a second.</summary>
    private const float RestRate = 5;

    /// <summary>Half a second after the last throw a landing is nothing special any more.</summary>
    private const float ComboRate = 2;

    /// <summary>From the middle of a knife to the feet that stand on it.</summary>
    private const float Step = 0.14f;

    private const float PlayerJump = 28, PlayerHighJump = 43, RivalJump = 25, RivalHighJump = 35, Growth = 2;

    /// <summary>Small hops before the race.</summary>
    private const float Hop = 15;

    private const float BurstSeconds = 1;

    private static readonly Color[] ComboColors = [new(0.6156f, 0.945f, 0.1294f), new(0, 0.9019f, 1), new(1, 0.8098f, 0.1568f), new(1, 0.2274f, 0.0705f)];

    public Body3D rig = null!;

    /// <summary>Whether it looks like <see cref="ball1"/>, that of the player.</summary>
    public bool qiutype = true;

    public SceneObject ball1 = null!, ball2 = null!;

    /// <summary>Shown instead when a knife has caught it.</summary>
    public SceneObject zhappp = null!;

    /// <summary>Goes with high jumps.</summary>
    public SceneObject doubleeff = null!;

    /// <summary>Shown for a moment at the beginning of each.</summary>
    public SceneObject douBaoff = null!;

    private float zhux, istinetime, chadaotime;
    private int iancha = -1;
    private bool isflag;

    public SceneObject Look => qiutype ? ball1 : ball2;

    /// <summary>Rests on a knife.</summary>
    public bool istan { get; private set; }

    /// <summary>Caught by a knife.</summary>
    public bool iszha { get; private set; }

    /// <summary>0 to 4, for the last landing.</summary>
    public int chadengji { get; private set; }

    /// <summary>High jumps in a row.</summary>
    public int chahca { get; private set; }

    /// <summary>Knives since the last jump. The time until the landing counts from the last one.</summary>
    public int Liancha
    {
        get => iancha;
        set => (iancha, chadaotime) = (value, 0);
    }

    public void Onset(float chuzhi)
    {
        zhux = chuzhi;
        Transform.Position = new(chuzhi, 2, 0);
        if (chuzhi < 0) Transform.Euler = new(0, 180, 0);
    }

    /// <summary>The race begins: up, wherever it is.</summary>
    public void Go()
    {
        Hold(false);
        istan = false;
        rig.Velocity = new(0, PlayerJump, 0);
    }

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (iszha || istan || other.Object.Get<DaoziScr>() is not { } knife) return;
        knife.TanDong();
        Hold(true);
        Transform.Position = new(zhux, knife.Transform.Position.Y + Step, 0);
        istan = true;
        Look.Transform.PunchScale(new(0.25f, -0.4f, 0.25f), 0.3f, 4);
        if (chadaotime > 1 || !isflag)
        {
            chadengji = 0;
            isflag = true;
        }
        else
        {
            chadengji = 4 - Math.Min((int)(chadaotime * 4), 3);
            Liancha = 0;
        }
    }

    /// <summary>A knife pins it to the tower.</summary>
    public void BeiZha(Vector3 end)
    {
        if (zhux > 0) Game.sounds.PlaySoundByType(SoundType.zhaqiu, false, Object);
        doubleeff.SetActive(false);
        Hold(true);
        Transform.Position = end;
        istan = false;
        iszha = true;
        Look.SetActive(false);
        zhappp.SetActive(true);
    }

    /// <summary>It falls onto the highest knife that is left.</summary>
    public void HuiFu()
    {
        Hold(false);
        Transform.Position = new(zhux, Transform.Position.Y + 2, 0);
        istan = false;
        iszha = false;
        zhappp.SetActive(false);
        Look.SetActive(true);
    }

    public void Hidebaozha() => douBaoff.SetActive(false);

    /// <summary>It leaves the ladder, for what is up there.</summary>
    public Tween Leap(Vector3 to, float seconds)
    {
        if (iszha) HuiFu();
        rig.Enabled = false;
        istan = false;
        return Transform.JumpTo(to, 1, seconds);
    }

    protected override void OnCreate()
    {
        World.Physics3D.Gravity = new(0, -Gravity, 0);
        (qiutype ? ball2 : ball1).SetActive(false);
        var caught = World.Instantiate(Look, zhappp.Transform);
        caught.Feel(Mood.Scared);
        // In front of the ladder, beside the tower.
        zhappp.Transform.LocalPosition = new(0.95f, -0.3f, qiutype ? -0.9f : 0.9f);
        zhappp.SetActive(false);
        doubleeff.SetActive(false);
        Hidebaozha();
    }

    protected override void OnUpdate()
    {
        if (istan)
        {
            istinetime += RestRate * Clock.Delta;
            if (istinetime > 1)
            {
                istan = false;
                istinetime = 0;
                Hold(false);
                TanShe();
            }
        }

        chadaotime += ComboRate * Clock.Delta;
    }

    private void Hold(bool still) => (rig.Velocity, rig.GravityShare) = (default, still ? 0 : 1);

    private void TanShe()
    {
        if (zhux > 0) JumpAsPlayer();
        else JumpAsRival();
        iancha = 0;
    }

    private void JumpAsPlayer()
    {
        var isHigh = chadengji > 0;
        Game.sounds.PlaySoundByType(isHigh ? SoundType.qiangtan : SoundType.tanqi, false, Object);
        if (isHigh)
        {
            Game._comboscr.ShowCombo(chadengji);
            Game.camer.Fangda();
            Game.onemanager.SetTiankongQiang();
            foreach (var emitter in douBaoff.GetAllBelow<Emitter>(true)) emitter.Color = ComboColors[chadengji - 1];
            douBaoff.SetActive(true);
            CallLater(Hidebaozha, BurstSeconds);
            Game.tishi.HideTip();
        }
        else Game.onemanager.SetTiankong();

        Jump(isHigh, PlayerJump, PlayerHighJump);
    }

    private void JumpAsRival()
    {
        var control = Game.aikongzhi!;
        Jump(control.isAIcombo, RivalJump, RivalHighJump);
        if (control.isAIcombo) control.PeiZhiSheji();
        control.isAIcombo = World.Dice.Range(0, 100) < LevelData.Getdata().shuanbeilv && !control.isgameover;
    }

    private void Jump(bool isHigh, float usual, float high)
    {
        doubleeff.SetActive(isHigh);
        rig.Velocity = new(0, isHigh ? high + Growth * chahca : Game.camer.isflag ? usual : Hop, 0);
        chahca = isHigh ? chahca + 1 : 0;
    }
}

/// <summary>Tells the two apart.</summary>
public abstract class SideBall : PillarPart
{
    public BallScr ball => Get<BallScr>()!;

    protected abstract float zhux { get; }

    protected override void OnStart() => ball.Onset(zhux);
}

public sealed class PlayerBallScr : SideBall
{
    protected override float zhux => 1.5f;
}

public sealed class AIBallScr : SideBall
{
    protected override float zhux => -1.5f;
}

/// <summary>Makes the ball of one side.</summary>
public sealed class ChanBall : PillarPart
{
    public bool isplay = true;

    protected override void OnStart()
    {
        var made = World.Instantiate(Game._templates.ballobj, Transform.Parent);
        made.Get<BallScr>()!.qiutype = isplay;
        made.SetActive(true);
        if (isplay)
        {
            Game.qiuqiu = made.Add<PlayerBallScr>();
            Game.chayidao.OnsetChadao();
        }
        else
        {
            Game.qiuqiuai = made.Add<AIBallScr>();
            Game.aichayidao!.OnsetChadao();
        }
    }
}
