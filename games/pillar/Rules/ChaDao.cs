/*
 * Fits the throwing that Thrower drives to the two sides of the tower, the player's and the
 * rival's. Each class hands over its ball, side, timings, templates and guarding pieces, and
 * overrides the steps of a throw to add what is its own. The player's steps also move the camera,
 * play sounds, show progress and cost lives, while the rival's mostly pass straight on to the
 * base. Both enter themselves in Game when created, and both report the end to FirstManager, which
 * heeds only the first call.
 */
namespace PillarRace;

/// <summary>That of the player, on the right.</summary>
public sealed class ChaDao : Thrower
{
    private const float InputDelay = 0.2f;

    /// <summary>Seconds after a mishap, in which one sees what has happened.</summary>
    private const float Wait = 1;

    public override BallScr Ball => Game.qiuqiu.ball;

    protected override int Side => 1;
    protected override float Gap => 0.3f;
    protected override float PullRate => 6;
    protected override SceneObject Mark => Game._templates.chacao;
    protected override SceneObject Knife => Game._templates.getdao();
    protected override BanCiControl Pieces => Game.kongzhiqi.cicontrol;

    public override void OnsetChadao()
    {
        base.OnsetChadao();
        CallLater(() =>
        {
            // Set before the press is repeated, because EventClick drops a press while this is
            // false.
            Game.iskaishi = true;
            World.Input.PressAgain();
        }, InputDelay);
    }

    public override void Chayidao()
    {
        // Once the race is decided, a finger still held down throws nothing more.
        if (!isclick || Game.onemanager.isgame) return;
        base.Chayidao();
        Game.jindu.ShowJindu((float)chanum / SlotCount);
    }

    protected override void Win()
    {
        Log.Info("游戏完成，结束啦");
        Game.changezi.Ring(Ball);
        Game.onemanager.GameOver(true);
    }

    /// <summary>He waits from the throw on.</summary>
    protected override void OnBounceAhead() => PullOut(Wait + 1 / PullRate);

    protected override void OnThrow(float height, bool bounces)
    {
        Game.camer.UpHeight(height);
        // Raised before the pitch is worked out: a streak of 4 sounds at 1.12, and from 12 on it
        // stays at 1.36. A knife that will bounce adds nothing.
        if (!bounces) Ball.Liancha++;
        Game.sounds.PlaySoundByType(SoundType.charu, false, Object, pitch: 1 + 0.03f * Math.Min(Ball.Liancha, 12));
    }

    protected override void Stab(DaoziScr knife)
    {
        HuanBa();
        base.Stab(knife);
        Game.sounds.PlaySoundByType(SoundType.charu, false, Object);
        Game.camer.Shake();
        Game.tishi.ShowTip();
        // Asked before ZhaPoBall runs, so the answer belongs to the state before this mishap; the
        // race is ended only after it.
        var isLast = !Game.zhapo.GetBall();
        Game.zhapo.ZhaPoBall();
        if (isLast) Game.onemanager.GameOver(false);
    }

    protected override void Stick(float height)
    {
        base.Stick(height);
        Spark(Ball.Liancha > 2, height);
    }

    protected override void Bounce(float height, DaoziScr knife)
    {
        base.Bounce(height, knife);
        var broken = Game._templates.GetdaoSui();
        broken.Transform.SetParent(Transform);
        broken.Transform.Position = knife.Transform.Position;
        broken.SetActive(true);
        // Takes the paint of the lost knife, then scatters the pieces, which destroy themselves
        // after a second.
        broken.Get<DaoEff>()!.OnShow(knife.Paint);
        HuanBa();
        Spark(true, height);
        Game.sounds.PlaySoundByType(SoundType.chaban, false, Object);
    }

    protected override void BaChuOnedao()
    {
        base.BaChuOnedao();
        Game.sounds.PlaySoundByType(SoundType.badao, false, Object);
        Game.jindu.ShowJindu((float)chanum / SlotCount);
    }

    protected override void BadaoOver()
    {
        Log.Info("刀全部拔完了------------------");
        base.BadaoOver();
        Game.camer.UpHeight(_arrdao[chanum].Transform.Position.Y);
    }

    protected override void OnCreate() => Game.chayidao = this;

    private void HuanBa()
    {
        Log.Info("缓动拔刀--------------------------------");
        CallLater(static () => Log.Info("开始拔刀=------------------"), Wait);
        // 1 + 1/6, about 1.17 seconds. The delay lies in this argument; the call above only logs.
        PullOut(Wait + 1 / PullRate);
    }

    private static void Spark(bool isLarge, float height)
    {
        var spark = isLarge ? Game._templates.Geteff2() : Game._templates.Geteff1();
        spark.Transform.Position = new(0.9f, height, -0.3f);
    }
}

/// <summary>That of the rival, on the left. He has no lives to lose, and nobody hears him.</summary>
public sealed class AIChaDao : Thrower
{
    public override BallScr Ball => Game.qiuqiuai!.ball;

    protected override int Side => -1;
    protected override float Gap => 0.2f;
    protected override float PullRate => 5;
    protected override SceneObject Mark => Game._templates.chacaoai;
    protected override SceneObject Knife => Game._templates.getdaoai();
    protected override BanCiControl Pieces => Game.kongzhiqi.cicontrol_ai;

    /// <summary>
    /// With no knife left at chanum it gives a height above any real one, instead of reading past
    /// the end of the list.
    /// </summary>
    public float DangQianY() => chanum < _arrdao.Count ? _arrdao[chanum].Transform.Position.Y : float.MaxValue;

    public override void Chayidao()
    {
        base.Chayidao();
        Game.jindu.ShowRival((float)chanum / SlotCount);
    }

    protected override void Win()
    {
        // GameOver would ignore a second result, but Ring would still move the camera and the
        // ball.
        if (Game.onemanager.isgame) return;
        Log.Info("AI胜利，结束啦");
        Game.changezi.Ring(Ball);
        Game.onemanager.GameOver(false);
    }

    /// <summary>
    /// Nothing is put off at the throw; his pulling out starts in Bounce.
    /// </summary>
    protected override void OnBounceAhead() { }
    protected override void OnThrow(float height, bool bounces) { }

    protected override void Stab(DaoziScr knife)
    {
        base.Stab(knife);
        BaChudao();
    }

    protected override void Stick(float height)
    {
        // Counted on landing, not at the throw as for the player, and before the base step, which
        // thus runs with the new streak.
        Ball.Liancha++;
        base.Stick(height);
    }

    protected override void Bounce(float height, DaoziScr knife)
    {
        base.Bounce(height, knife);
        BaChudao();
    }

    protected override void BadaoOver()
    {
        if (chanum < 2) Log.Info("刀全部拔完了------------------");
        base.BadaoOver();
    }

    protected override void OnCreate() => Game.aichayidao = this;

    /// <summary>
    /// 1/5, so 0.2 seconds, without the player's extra second.
    /// </summary>
    private void BaChudao() => PullOut(1 / PullRate);
}
