namespace PillarRace;

/// <summary>Decides how it ends, once, and changes what stands round the tower.</summary>
public sealed class FirstManager : PillarPart
{
    /// <summary>Behind the tower while the player jumps high.</summary>
    public SceneObject rays = null!;

    public SceneObject wineff = null!;

    /// <summary>It is decided.</summary>
    public bool isgame { get; private set; }

    /// <param name="flag">Whether the player has won.</param>
    public void GameOver(bool flag)
    {
        if (isgame) return;
        isgame = true;
        if (Game.aikongzhi is var rival && rival != null) rival.GameOver();
        Game.sounds.PlaySoundByType(flag ? SoundType.shengli : SoundType.shibai, false, Object);
        if (flag) Game.uicontolr.Winover();
        else Game.uicontolr.Failover();
    }

    public void ShowWinEff()
    {
        wineff.Transform.Position = Game.qiuqiu.Transform.Position;
        wineff.SetActive(true);
    }

    public void SetTiankong() => rays.SetActive(false);

    public void SetTiankongQiang() => rays.SetActive(true);

    /// <param name="num">Which place it is.</param>
    /// <param name="num1">From where one sees it.</param>
    public void ShowChangjing(int num, int num1)
    {
        if (num is < 0 or > 2) return;
        var at = (num switch { 0 => Game.xuedi, 1 => Game.zisechangj, _ => Game.youlechangj })[num1];
        var around = Game.changj.Transform;
        around.Position = at.AsVector3();
        around.LocalEuler = new(0, at.W, 0);
        for (var i = 0; i < around.ChildCount; i++) around[i].Object.SetActive(i == num1);
    }

    protected override void OnCreate()
    {
        Game.onemanager = this;
        wineff.SetActive(false);
        SetTiankong();
    }
}

/// <summary>What differs from level to level.</summary>
public sealed class Manager : PillarPart
{
    /// <summary>Height of the tower.</summary>
    public int gezigao = 30;

    /// <summary>What guards the player's slots.</summary>
    public BanCiControl cicontrol = null!;

    /// <summary>And those of the rival.</summary>
    public AIBanCiColor cicontrol_ai = null!;

    protected override void OnCreate()
    {
        Game.kongzhiqi = this;
        Game.changezi.Onset(gezigao);
    }

    protected override void OnStart() => Game.onemanager.ShowChangjing(Game.Level.Sky, Game.Level.View);
}

/// <summary>A piece of a tower that is put together from one template: every other one shows its front, and on some of them is a quarter mark.</summary>
public sealed class GeziScr : Component
{
    public SceneObject gedan = null!, geshang = null!;
    public SceneObject baifen1 = null!, baifen2 = null!, baifen3 = null!;

    /// <param name="num">Its place, from below.</param>
    /// <param name="baifen">Quarters of the way, or 0.</param>
    public void Onset(int num, int baifen)
    {
        var isOdd = num % 2 != 0;
        gedan.SetActive(isOdd);
        geshang.SetActive(!isOdd);
        if (!isOdd || baifen is < 0 or > 3) return;
        foreach (var (i, mark) in new[] { baifen1, baifen2, baifen3 }.Index()) mark.SetActive(i + 1 == baifen);
    }
}

/// <summary>The tower: piled up as high as the level wants it.</summary>
public sealed class GeziInstaned : PillarPart
{
    private const int MarkEvery = 5;

    public SceneObject drum = null!, mark = null!;

    /// <summary>After each quarter of the way.</summary>
    public SceneObject baifen1 = null!, baifen2 = null!, baifen3 = null!;

    /// <summary>The top, with the bell.</summary>
    public SceneObject zhongdian = null!;

    public Transform bell = null!;

    public int gezinum { get; private set; } = 20;

    public void Onset(int height)
    {
        gezinum = height;
        for (var y = 0; y < gezinum; y++) World.Instantiate(y % MarkEvery == MarkEvery - 1 ? mark : drum, new(0, y, 0), parent: Transform).SetActive(true);
        zhongdian.Transform.Position = new(0, gezinum - 0.48f, 0);
        foreach (var (sign, share) in new[] { (baifen1, 0.25f), (baifen2, 0.5f), (baifen3, 0.75f) })
            sign.Transform.Position = sign.Transform.Position with { Y = (int)(gezinum * share) | 1 };
    }

    /// <summary>For whoever is up first.</summary>
    public void Ring(BallScr first)
    {
        var side = MathF.Sign(first.Transform.Position.X);
        Game.camer.Rise(bell.Position.Y);
        first.Look.Feel(Mood.Grin);
        first.Leap(bell.Position + new Vector3(side * 1.3f, -1.6f, -0.5f), 0.8f).OnDone(() =>
        {
            bell.PunchTurn(new(0, 0, 30 * side), 2, 5);
            World.Sounds.Play("gong");
            if (side > 0) Game.onemanager.ShowWinEff();
        });
    }

    protected override void OnCreate() => Game.changezi = this;
}
