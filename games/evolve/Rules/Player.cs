/*
 * Runs the player's creature from egg to duel. PlayerInput turns the thumb's pull into moveSmooth
 * and a heading; Player reads moveSmooth in its fixed step, where it walks, bites and swallows
 * weaker rivals. GameStart lets the egg hatch, the egg calls PlayLeg, and StartAnimEnd then opens
 * steering and play. Levels arrive through LevelUp, which may switch to another LevelModel or,
 * below 1, end in BeEat. For the duel FinalFight, FinalAttack and FinalFightOver follow in that
 * order, while isFinalFight, isFinalOver, isStop and isDead decide which paths still act.
 */
namespace GrowArena;

/// <summary>The player's creature: it hatches, follows the thumb, and takes another shape at three levels.</summary>
public sealed class Player : Creature
{
    /// <summary>
    /// Still and Slow are compared with the speed in Units per second: up to 0.05 it idles, below
    /// 0.31 it walks, from there on it runs.
    /// </summary>
    private const float FirstMotion = 0.6f, Still = 0.05f, Slow = 0.31f;

    /// <summary>While it takes another shape, everything else nearly stands still.</summary>
    private const float EvolveTime = 0.8f, EvolveSpeed = 0.3f;

    private const float CalmSize = 44, DuelSize = 54;

    /// <summary>Its four shapes.</summary>
    public LevelModel[] levelGos = [];

    /// <summary>
    /// Real seconds left of the change of shape; at zero or below none is going on.
    /// </summary>
    private float evolving;
    /// <summary>
    /// The shape it is leaving, which flickers against preState while evolving is above zero.
    /// </summary>
    private int shown;

    public LevelModel model { get; private set; } = null!;

    /// <summary>The shape that belongs to its level, and the one that is shown: the highest it has reached.</summary>
    public int curState { get; private set; }

    /// <inheritdoc cref="curState"/>
    public int preState { get; private set; }

    /// <summary>0, 0.3 or 1, as the thumb pulls.</summary>
    [field: NotStored] public float moveSmooth { get; set; }

    public bool isFinalFight { get; private set; }
    public bool isFinalOver { get; private set; }
    public bool isStop { get; private set; }
    /// <summary>
    /// Null until FinalFight, so FinalAttack and FinalFightOver may only do their work after it.
    /// </summary>
    public Enemy? finalBoss { get; private set; }

    /// <summary>
    /// Looked up at each use, so motions go to the new shape as soon as Evolution swaps the model.
    /// </summary>
    protected override ClipPlayer Anim => model.anim;

    protected override float BiteAngle => 25;

    protected override int Most => 99999999;

    public void GameStart() => levelGos[0].anim_Egg!.Hatch(this);

    /// <summary>It is out of its egg.</summary>
    public void PlayLeg()
    {
        // A panel means that it has hatched already; a second call must not take another one.
        if (levelPanel != null) return;
        TakePanel(model.levelPanelPos);
        levelPanel!.Size = CalmSize;
        Play("cheer");
        CallLater(nameof(StartAnimEnd), FirstMotion);
    }

    public void StartAnimEnd()
    {
        // Two locks: canOperate lets the thumb steer, isGameStart lets OnFixedUpdate get past its
        // resizing.
        Game.playerInput.canOperate = true;
        Game.isGameStart = true;
    }

    public override void Attack()
    {
        if (isFinalFight || isFinalOver) return;
        ArenaGameData.Instance!.PlayAttack();
        base.Attack();
    }

    public override void AttackOver()
    {
        if (isFinalFight || isFinalOver) return;
        base.AttackOver();
        Game.playerInput.canOperate = true;
    }

    public override void LevelUp(int value)
    {
        if (isDead) return;
        base.LevelUp(value);
        if (level < 1)
        {
            // Having shrunk to nothing it has no eater, hence no mouth and isZero.
            BeEat(null, true);
            return;
        }

        // Once the last shape is reached, curState stays there even when the level falls.
        if (curState == levelGos.Length - 1) return;
        // curState follows the level down as well, preState does not. Falling from 10 to 9 gives 0
        // and 1, and climbing back to 10 gives 1 and 1, so the same shape is not celebrated twice.
        curState = Game.data.StageAt(level);
        if (preState < curState) Evolution();
    }

    /// <summary>What the boss loses in the duel.</summary>
    public void FinalLevelUp(int value) => LevelUp(value);

    /// <param name="isZero">Nobody has eaten it: nothing is left.</param>
    public void BeEat(Transform? mouth, bool isZero)
    {
        if (isDead) return;
        // Set before anything else happens, so that neither LevelUp nor a second eater can start
        // this again.
        isDead = true;
        DropPanel();
        ArrowPanel.Instance!.Object.SetActive(false);
        Game.playerInput.Object.SetActive(false);
        // Death may come in the middle of an evolution, which has slowed the clock.
        World.Clock.Scale = 1;
        Game.failedEvent.Raise();
        if (isZero || mouth == null)
        {
            World.Sounds.Play("shrink");
            Transform.ScaleTo(Swallowed, EatTime).Ease(Ease.Linear).OnDone(() => Go(0.5f * Unit));
            return;
        }

        // The mouth has to belong to an Enemy, who receives the player's whole level once the
        // swallowing is done.
        var eater = mouth.Object.GetAbove<Enemy>()!;
        Vanish(mouth, () =>
        {
            Go(0);
            eater.LevelUp(level);
            ArenaGameData.Instance!.PlayEatEnemyAudio();
            if (isFinalOver) Game.failedEvent.Raise();
        });

        void Go(float above)
        {
            ItemManager.Instance!.Burst(Transform.Position + new Vector3(0, above, 0), model.desColor, 1.4f);
            Object.SetActive(false);
        }
    }

    /// <summary>
    /// Raised by going back or trying again. It ends walking, biting, eating and punches for good,
    /// as nothing sets isStop back.
    /// </summary>
    public void StopOperate() => isStop = true;

    /// <summary>The boss has come: from now on only bites count.</summary>
    public void FinalFight(Enemy enemy)
    {
        finalBoss = enemy;
        isFinalFight = true;
        isAttack = false;
        // The flicker may just be showing the old shape, and with evolving at zero OnUpdate would
        // no longer correct it.
        if (evolving > 0) ShowShape(preState);
        evolving = 0;
        World.Clock.Scale = 1;
        if (levelPanel != null) levelPanel.Size = DuelSize;
        Play("idle");
    }

    /// <summary>One press.</summary>
    public void FinalAttack()
    {
        if (isStop || !isFinalFight) return;
        ForgetMotion();
        Play("punch", 0.04f);
        ArenaGameData.Instance!.PlayAttack();
        finalBoss!.BeBitten(damage);
    }

    public void FinalFightOver()
    {
        // Both flags change before anyone is eaten, because Evolution does nothing while
        // isFinalFight is set.
        isFinalFight = false;
        isFinalOver = true;
        finalBoss!.FinalFigthOver();
        // A tie goes to the player: 20 against 20 wins, 19 against 20 is eaten.
        if (level < finalBoss.level)
        {
            BeEat(finalBoss.mouthTrans, false);
            return;
        }

        World.Clock.Scale = 1;
        GrowArenaEnter.Instance.IsWon = true;
        finalBoss.BeEat(mouthTrans);
        ArenaCameraManager.Instance!.FinalFightOver();
    }

    protected override void OnStart()
    {
        model = levelGos[0];
        level = Game.data.playerStartLevel;
        damage = Game.data.playerDamage[0];
        mouthTrans = model.mouthTrans;
        Resize();
        Game.backEvent.Add(StopOperate);
        Game.retryEvent.Add(StopOperate);
    }

    protected override void OnFixedUpdate()
    {
        // Has to come before Resize, which would undo the shrinking that BeEat has started.
        if (isDead) return;
        Resize();
        if (isFinalFight || isStop || isFinalOver || !Game.isGameStart) return;
        StepBite(Clock.FixedStep);
        // While a bite lasts it neither walks nor swallows anybody.
        if (isAttack) return;
        var isDriven = Game.playerInput.isDrag && Game.playerInput.canOperate && moveSmooth > 0;
        // Measured from what Walk returns, not from the pull. Pulling without getting anywhere
        // gives about 0, which plays "idle" and tells TouchThings that it is pushing.
        var speed = isDriven ? Walk(moveSmooth * moveSpeed, Clock.FixedStep) / Clock.FixedStep / Unit : 0;
        Play(speed <= Still ? "idle" : speed < Slow ? "walk" : "run");
        // At most one rival per step: it returns right after BeEat, so the loop does not go on
        // over a list that may have changed.
        foreach (var enemy in ItemManager.Instance!.enemyList)
            if (!enemy.isBoss && !enemy.IsStronger && Meets(enemy))
            {
                enemy.BeEat(mouthTrans);
                return;
            }

        TouchThings(isDriven && speed <= Still);
    }

    protected override void OnUpdate()
    {
        if (evolving <= 0) return;
        // Unscaled, since the world runs at 0.3 meanwhile and the change would otherwise take 0.8
        // / 0.3, about 2.7 seconds.
        evolving -= Clock.UnscaledDelta;
        // Old, new, old, new.
        ShowShape((int)(evolving / EvolveTime * 6) % 2 == 0 ? preState : shown);
        if (evolving > 0) return;
        // Needed after a long frame: at -0.2 the term above is -1, and -1 % 2 is not 0, so the old
        // shape would stay.
        ShowShape(preState);
        World.Clock.Scale = 1;
    }

    protected override void BeginBite(Obstacle at)
    {
        base.BeginBite(at);
        // AttackOver gives the thumb back, or Evolution if it cuts the bite short.
        Game.playerInput.canOperate = false;
    }

    public bool Meets(Enemy enemy)
    {
        if (enemy.isDead) return false;
        // Compares squares to spare the root: radii of 1 and 1.5 meet when the squared distance is
        // below 6.25. Just touching does not count.
        var reach = Radius + enemy.Radius;
        return Vector3.DistanceSquared(enemy.Transform.Position, Transform.Position) < reach * reach;
    }

    /// <summary>
    /// Runs in each fixed step of a living player, so whoever changes the level need not care about
    /// the size.
    /// </summary>
    private void Resize() => Transform.LocalScale = new(Game.data.SizeAt(level));

    private void Evolution()
    {
        if (isFinalFight) return;
        // Must be kept before preState is overwritten. Several stages can be skipped at once, as
        // preState takes curState directly.
        shown = preState;
        preState = curState;
        model = levelGos[preState];
        mouthTrans = model.mouthTrans;
        damage = Game.data.playerDamage[preState];
        isAttack = false;
        // The marker followed a place on the old shape and has to be tied to the new one.
        if (levelPanel != null) levelPanel.SetPanel(model.levelPanelPos, this, null);
        // The bite dropped above had locked the thumb.
        Game.playerInput.canOperate = true;
        World.Sounds.Play("evolve");
        World.Effects.Play("wave", Transform.Position + new Vector3(0, 0.2f, 0), 1.6f);
        World.Effects.Play("shine", Transform.Position + new Vector3(0, Height / 2 * Transform.LocalScale.Y, 0), 1.6f, Transform);
        UIGame.Instance!.ShowAge(preState);
        // After the duel the new shape stands there at once, without flicker or slow motion.
        if (isFinalOver) ShowShape(preState);
        else
        {
            evolving = EvolveTime;
            World.Clock.Scale = EvolveSpeed;
        }

        ForgetMotion();
    }

    private void ShowShape(int stage)
    {
        // Leaves exactly one shape active, and touches only those whose state differs.
        for (var i = 0; i < levelGos.Length; i++)
            if (levelGos[i].Object.IsSelfActive != (i == stage)) levelGos[i].Object.SetActive(i == stage);
    }
}

/// <summary>One of the four shapes.</summary>
public sealed class LevelModel : Component
{
    /// <summary>
    /// Player copies it at the start and at each evolution; whatever is swallowed goes there.
    /// </summary>
    public Transform mouthTrans = null!;

    /// <summary>Where the number stands.</summary>
    public Transform levelPanelPos = null!;

    public ClipPlayer anim = null!;
    public Color desColor = Color.White;

    /// <summary>Only round the first one.</summary>
    public EggAnimScript? anim_Egg;
}

/// <summary>An egg that rocks, cracks, and lets somebody out.</summary>
public sealed class EggAnimScript : Component
{
    private const float RockTime = 0.24f;

    private Player? inside;

    public void Hatch(Player player)
    {
        // inside is never cleared, so an egg hatches once.
        if (inside != null) return;
        inside = player;
        World.Sounds.Play("crunch", 0.6f);
        // To one side in 0.12 seconds and to the other in 0.24, so it breaks after 0.36. With
        // FirstMotion the player can steer about 0.96 seconds after GameStart.
        Transform.LocalTurnTo(new Vector3(0, 0, 11), RockTime / 2).OnDone(() => Transform.LocalTurnTo(new Vector3(0, 0, -13), RockTime).OnDone(AnimEnd));
    }

    public void AnimEnd()
    {
        World.Sounds.Play("pot break", 0.6f);
        World.Effects.Play("chips", Transform.Position + new Vector3(0, 1, 0), 1.2f, color: Color.Rgb(0xFFF3DC));
        Object.SetActive(false);
        // Hatch must have run, or there is nobody inside.
        inside!.PlayLeg();
    }
}

/// <summary>The thumb: short pulls walk, all others run.</summary>
public sealed class PlayerInput : Stick
{
    private const float RunsFrom = 0.3f, Walking = 0.3f, TurnHaste = 10;

    [field: NotStored] public bool canOperate { get; set; }

    public bool isDrag => Value != Vector2.Zero;

    public void GameStart() => Enabled = true;

    public void FinalFight() => Object.SetActive(false);

    protected override void OnStart()
    {
        base.OnStart();
        Enabled = false;
        Game.finalFightEvent.Add(FinalFight);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        var player = Game.player;
        // A Strength of 0.29 gives 0.3, one of 0.3 gives 1. A locked or resting thumb gives 0,
        // which stops the walk in the next fixed step.
        player.moveSmooth = !canOperate || !isDrag ? 0 : Strength >= RunsFrom ? 1 : Walking;
        // A resting thumb has no direction to turn to, so the last heading stays.
        if (!isDrag) return;
        GameSigns.HideHint(World);
        // Up on the stick is +Z in the world. Unscaled time keeps the turning as quick as ever
        // during an evolution.
        if (canOperate) player.Transform.Rotation = Rotation.Blend(player.Transform.Rotation, Rotation.Towards(new(Value.X, 0, Value.Y)),
            Clock.UnscaledDelta * TurnHaste);
    }

    private static ArenaGameManager Game => ArenaGameManager.Instance!;
}
