/*
 * Runs a rival from its arrival until it is eaten or taken away, and the countdown of the duel
 * with the boss. In each fixed step a rival turns to the player and walks; on contact a stronger
 * one eats him, while the boss starts the duel and stops moving. During the duel Btn_Tap passes
 * presses to the player, BeBitten takes levels off the boss, and the clock, once run out, calls
 * the player's FinalFightOver. Success is raised when the boss is eaten after FinalFigthOver. Both
 * classes need ArenaGameManager.Instance before they start.
 */
namespace GrowArena;

/// <summary>A rival. It always comes straight for the player, whoever of the two is stronger. The boss comes last, for a duel.</summary>
public sealed class Enemy : Creature
{
    private const float BossSize = 1.2f, BossSpeed = 1.2f, Speed = 0.7f, TurnShare = 0.8f;

    /// <summary>Each of the boss's steps is felt.</summary>
    private const float StepTime = 0.42f, StepSight = 26;

    private const float DuelSize = 54;

    public bool isBoss;

    /// <summary>Whose face waits at the edge.</summary>
    public string portrait = "";

    public ClipPlayer anim = null!;

    /// <summary>Where the number stands.</summary>
    public Transform levelPanelPos = null!;

    private Arrow? arrow;
    /// <summary>
    /// Taken once in OnStart. Resize multiplies from it each time, so repeated calls do not
    /// compound the growth.
    /// </summary>
    private Vector3 startScale;
    private float nextStep;

    public bool isFinalFight { get; private set; }
    public bool isFinalFightOver { get; private set; }
    public bool isPlayerDead { get; private set; }

    /// <summary>The player had better run.</summary>
    public bool IsStronger => level > Hero.level;

    protected override ClipPlayer Anim => anim;

    protected override float BiteAngle => 30;

    protected override int Most => 999999999;

    private static Player Hero => Game.player;

    public override void LevelUp(int value)
    {
        // What is bitten off in the duel belongs to the one who bites.
        if (isFinalFight && value < 0) Hero.FinalLevelUp(Math.Min(-value, level));
        // Comes after the player's share is worked out, as that is capped by the level still left:
        // a bite of 50 at level 30 passes on 30.
        base.LevelUp(value);
    }

    /// <summary>It has caught the player, who is smaller.</summary>
    public void Eat(Player player)
    {
        Play("punch");
        player.BeEat(mouthTrans, false);
    }

    /// <summary>The boss stands before the player.</summary>
    public void Challenge(Player player)
    {
        if (isFinalFight || isFinalFightOver) return;
        isFinalFight = true;
        if (levelPanel != null) levelPanel.Size = DuelSize;
        player.FinalFight(this);
        Game.finalFightEvent.Raise();
        ArenaCameraManager.Instance!.ShowDuel(player, this);
        Play("idle");
    }

    public void BeBitten(int by)
    {
        var before = level;
        LevelUp(-by);
        ForgetMotion();
        Play("hit", 0.04f);
        World.Effects.Play("hit", mouthTrans.Position, 1.4f);
        // Hero.level is read after LevelUp has passed the bite on, so by is taken off again to
        // compare the two as they stood before. The mood changes only on the bite that puts the
        // boss below the player.
        if (before >= Hero.level - by && level < Hero.level) Object.Feel(Mood.Scared);
        // One of the leaves round his neck at each tenth.
        if (before * 10 / Game.data.bossLevel != level * 10 / Game.data.bossLevel) World.Effects.Play("leaves", Crown, 0.8f, color: Color.Rgb(0xFF7A59));
    }

    /// <summary>
    /// Movement stays off, since OnFixedUpdate stops for either flag; the second one lets BeEat
    /// raise success.
    /// </summary>
    public void FinalFigthOver() => (isFinalFight, isFinalFightOver) = (false, true);

    /// <summary>The player is at least as strong.</summary>
    public void BeEat(Transform mouth)
    {
        if (isDead) return;
        // Set before anything else, so a second call returns early and OnDestroy later leaves the
        // list and the boss alone.
        isDead = true;
        DropPanel();
        if (arrow != null) arrow.Object.Destroy();
        var items = ItemManager.Instance!;
        // Must precede CallBoss in the callback below, which brings the boss only when the list is
        // empty.
        items.enemyList.Remove(this);
        World.Sounds.Play("bite");
        var eye = World.MainCamera!.Transform;
        // Above the player's number, and what he wins now.
        if (!isBoss) FlyingText.Show(World, "Gulp!", Hero.Crown + eye.Up * 1.9f, 0.9f, with: eye);
        Vanish(mouth, () =>
        {
            items.Burst(Transform.Position, desColor, 1.3f);
            Hero.LevelUp(level);
            if (!isBoss) items.CallBoss();
            if (isBoss && isFinalFightOver) Game.succeededEvent.Raise();
            ArenaGameData.Instance!.PlayEatEnemyAudio();
            Object.Destroy();
        });
    }

    /// <summary>
    /// Answers failure, leaving and retry alike. The flag is not cleared again, so this rival
    /// stands still from then on.
    /// </summary>
    public void PlayerDie()
    {
        isPlayerDead = true;
        if (!isDead) Play("idle");
    }

    protected override void OnStart()
    {
        startScale = Transform.LocalScale;
        moveSpeed = isBoss ? BossSpeed : Speed;
        // Enlarged before Resize, which gives the boss startScale as it is, whatever his level.
        if (isBoss) startScale *= BossSize;
        damage = Game.data.enemyDamage;
        Resize();
        Transform.Rotation = Rotation.Towards(Hero.Transform.Position - Transform.Position);
        TakePanel(levelPanelPos);
        arrow = ArrowPanel.Instance!.GetArrow();
        arrow.InitArrow(this);
        Game.failedEvent.Add(PlayerDie);
        Game.backEvent.Add(PlayerDie);
        Game.retryEvent.Add(PlayerDie);
        // It may come just after that.
        if (Hero.isDead || Hero.isStop) PlayerDie();
        if (!isBoss || isPlayerDead) return;
        World.Sounds.Play("roar", 0.7f);
        World.Sounds.Play("boss comes", 0.6f);
    }

    protected override void OnDestroy()
    {
        if (ArenaGameManager.Instance is not { IsDestroyed: false } game) return;
        // Done before the isDead check, so that an eaten rival also lets go of the events.
        game.failedEvent.Remove(PlayerDie);
        game.backEvent.Remove(PlayerDie);
        game.retryEvent.Remove(PlayerDie);
        if (isDead || ItemManager.Instance is not { IsDestroyed: false } items) return;
        // A script has taken it away, or the whole game goes: then there is no next frame.
        items.enemyList.Remove(this);
        items.CallLater(items.CallBoss, 0);
    }

    protected override void OnFixedUpdate()
    {
        if (isDead || isFinalFight || isFinalFightOver || isPlayerDead) return;
        // The level may have changed since the last step, and an ordinary rival's size follows it.
        if (!isBoss) Resize();
        StepBite(Clock.FixedStep);
        if (isAttack) return;
        var way = Hero.Transform.Position - Transform.Position;
        way.Y = 0;
        // With almost no distance left there is no direction to turn to, so the old rotation is
        // kept.
        if (way.LengthSquared() > 0.0001f) Transform.Rotation = Rotation.Blend(Transform.Rotation, Rotation.Towards(way), TurnShare);
        var speed = Walk(moveSpeed, Clock.FixedStep);
        Play("run");
        if ((isBoss || IsStronger) && Hero.Meets(this))
        {
            if (isBoss) Challenge(Hero);
            else Eat(Hero);
            return;
        }

        // True when the last walk covered less than a tenth of a Unit per second, that is, when
        // something holds the rival up.
        TouchThings(speed < 0.1f * Unit * Clock.FixedStep);
        if (isBoss) Stomp(way.Length());
    }

    protected override void OnUpdate()
    {
        if (!isDead && !isPlayerDead && !isFinalFight && !isEatPoison) Object.Feel(IsStronger ? Mood.Grim : Mood.Scared);
    }

    private void Stomp(float distance)
    {
        if ((nextStep -= Clock.FixedStep) > 0) return;
        // Wound up before the distance is checked, so the steps keep their rhythm while the boss
        // is too far off to be heard.
        nextStep = StepTime;
        if (distance > StepSight) return;
        // Volume falls from 1 to a half at StepSight, the trembling to nothing: at distance 13
        // they are 0.75 and 0.125.
        World.Sounds.Play("giant step", 1 - distance / StepSight / 2);
        World.Effects.Play("dust", Transform.Position, 1.4f);
        ArenaCameraManager.Instance!.Tremble(0.25f * (1 - distance / StepSight), 0.25f);
    }

    private void Resize() => Transform.LocalScale = isBoss ? startScale : startScale * Game.data.SizeAt(level);
}

/// <summary>The duel: for some seconds each press is a bite.</summary>
public sealed class PageGame : ComponentSingleton<PageGame>
{
    public SceneObject finalPanel = null!;
    public Bar slider_Final = null!;
    public Button btn_Tap = null!;

    private float finalTime;

    public float remainTime { get; private set; }
    public bool isFinal { get; private set; }
    /// <summary>
    /// Nothing sets it back: once true, no duel can open and the clock stands.
    /// </summary>
    public bool isStop { get; private set; }

    public void Btn_Tap()
    {
        if (isFinal) Game.player.FinalAttack();
    }

    public void FinalFight()
    {
        if (isStop) return;
        finalPanel.SetActive(true);
        isFinal = true;
    }

    public void StopOperate()
    {
        btn_Tap.IsInteractive = false;
        isStop = true;
    }

    public void GameFailed() => isStop = true;

    protected override void OnCreate()
    {
        base.OnCreate();
        finalPanel.SetActive(false);
    }

    protected override void OnStart()
    {
        // finalTime keeps the full length as the divisor for the bar, while remainTime runs down:
        // 2 left of 8 shows 0.25.
        finalTime = remainTime = Game.finalTime;
        btn_Tap.Clicked.Add(Btn_Tap);
        Game.backEvent.Add(StopOperate);
        Game.retryEvent.Add(StopOperate);
        Game.failedEvent.Add(GameFailed);
    }

    protected override void OnUpdate()
    {
        if (!isFinal || isStop) return;
        remainTime -= Clock.Delta;
        slider_Final.Show(remainTime / finalTime);
        if (remainTime > 0) return;
        // Cleared before the player is told, so the end is reported once and later presses do
        // nothing.
        isFinal = false;
        finalPanel.SetActive(false);
        Game.player.FinalFightOver();
    }

    private static ArenaGameManager Game => ArenaGameManager.Instance!;
}
