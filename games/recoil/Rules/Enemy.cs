/*
 * Puts burglars into a level and runs them until they fall. EnemyPut hands its settings to the
 * level when it starts, and Init then marks the body parts and registers for TriggerRagDoll. A hit
 * comes in as that event, passes through ReduceHp, and ends either in Dead or in a short limp that
 * DelayOpen finishes; a blast or a falling weight goes straight to Fall. Attack, DelayAttack, Go
 * and DelayOpen follow each other as delayed calls. An EnemyBullet flies on its own after Launch,
 * until it hits something or is too far, and returns to the ObjectPool.
 */
namespace BulletTime;

/// <summary>Puts a burglar into the house.</summary>
public sealed class EnemyPut : Component
{
    /// <summary>Goes with him, such as a door.</summary>
    public SceneObject? destroyBlock;

    public int hpValue = 100;

    /// <summary>1 stands, 2 throws, 3 walks, 4 does both.</summary>
    public int lv = 1;

    /// <summary>Between these he walks, from side to side.</summary>
    public Vector2 MoveArea;

    /// <summary>1 to 3, and 4 to 6 for bosses.</summary>
    public int enemyType = 1;

    protected override void OnStart() => BulletTimeLevelEnter.Ins.InitEnemy(enemyType, Transform.Position, hpValue, lv, MoveArea, destroyBlock);
}

/// <summary>On each part of a burglar: whose it is.</summary>
public sealed class EnemyCollider : Component
{
    [NotStored] public Enemy targetRagDoll = null!;

    public void Init(Enemy owner) => targetRagDoll = owner;

    public Enemy GetRagDoll() => targetRagDoll;
}

/// <summary>Stands or walks, may throw something, staggers when he is hit, and falls when it was too much.</summary>
public sealed class Enemy : Component, IContactHooks
{
    private const float moveSpeed = 1, Reach = 8, ThrowDelay = 1, LimpTime = 0.3f, GoneAfter = 7, HitPush = 100, BlastPush = 60, Ahead = 65;
    private const int HighOrder = 6, NobodysLayer = 14;

    private static readonly Color Struck = Color.Rgb(0xFFB0A0), Fallen = Color.Rgb(0xB9A9D6);

    /// <summary>Over the heads of those who throw.</summary>
    public SceneObject warningTrans = null!;

    /// <summary>Holds a pale bar that follows, and the bar itself.</summary>
    public Transform HP = null!;

    public TextRenderer HpValueText = null!;
    public Figure figure = null!;

    private readonly List<MeshRenderer> skins = [];
    private SceneObject? destroyBlock;
    private ClipPlayer Anim = null!;
    private Vector2 MoveArea;
    private Vector3 originAngle;
    private int hpValue, maxHpValue, lv, enemyType;
    /// <summary>
    /// moveFlag is off during a throw, and Go sets it again from lv.
    /// </summary>
    private bool moveFlag, isHigh;
    /// <summary>
    /// 1 walks towards greater x, -1 towards smaller.
    /// </summary>
    private float side = 1;

    public bool deadFlag { get; private set; }

    public int Health => hpValue;

    private bool Walks => lv is 3 or 4;

    /// <summary>
    /// Whatever is not 1 or 3 throws, so 2 only throws and 4 does both; a number outside 1 to 4
    /// would throw as well, but not walk.
    /// </summary>
    private bool Attacks => lv is not (1 or 3);

    private static BulletTimeLevelEnter Level => BulletTimeLevelEnter.Ins;

    private static float Push => BulletTimeEnter.foreMulti;

    public void Init(int lv, int hpValue, Vector2 MoveArea, SceneObject? destroyBlock, int enemyType)
    {
        this.lv = lv;
        this.hpValue = hpValue;
        maxHpValue = hpValue;
        this.MoveArea = MoveArea;
        this.destroyBlock = destroyBlock;
        this.enemyType = enemyType;
        // The values are cast in this order, so a sender has to give an int id, then the part that
        // was struck, then the direction. Each burglar registers for himself, which is why
        // TriggerRagDoll compares the id.
        EventMgr.Register(EventEnum.TriggerRagDoll, values => TriggerRagDoll((int)values[0], (SceneObject)values[1], (Vector3)values[2]), this);
        Anim = figure.Get<ClipPlayer>()!;
        originAngle = figure.Transform.LocalEuler;
        _ = figure.Trunk;
        foreach (var part in figure.Parts)
        {
            part.Object.Add<EnemyCollider>().Init(this);
            // ReduceHp reads this tag again to choose between the damage for a head and for a
            // body.
            part.Object.Tag = part == figure.Head ? WeaponFire.Head : WeaponFire.Target;
            part.Object.Layer = 12;
        }

        figure.Object.CollectBelow(skins);
        HpValueText.Text = $"{hpValue}";
        Show(Attacks);
        warningTrans.SetActive(Attacks);
        if (Attacks) CallLater(Attack, GameData.EnemyAtkInterval, GameData.EnemyAtkInterval);
        Go();
    }

    /// <summary>A blast has reached him.</summary>
    public void OnExplosion() => Fall(new(0, 1, 0), BlastPush);

    /// <summary>
    /// The flag is set before anything else, so whatever reaches him again during these steps
    /// returns at once. Health is put to 0 here because a blast gets here without ReduceHp.
    /// </summary>
    public void Dead()
    {
        if (deadFlag) return;
        deadFlag = true;
        hpValue = 0;
        Level.RemoveEnemy(this);
        SoundManager.Ins.PlaySoundByType(enemyType switch { 1 => SoundType.ManDie, 3 => SoundType.WomenDie, 2 => SoundType.EnemyDieHit,
            _ => SoundType.BossDie }, trans: Transform);
        foreach (var part in figure.Parts)
        {
            part.Object.Tag = WeaponFire.Dead;
            // Nothing stops a light or a gun that nobody stands in.
            part.Object.Layer = NobodysLayer;
        }

        // Without this the repeated Attack, or a DelayAttack, Go or DelayOpen still waiting, would
        // come to a man who has fallen.
        CancelCalls();
        Show(false);
        warningTrans.SetActive(false);
        Highlight(false);
        foreach (var skin in skins) skin.ColorTo(Fallen, 0.4f).RealTime();
        figure.Object.Feel(Mood.Sad);
        LoseHat();
        if (Get<Collider>() is { } own) own.Destroy();
        Object.Destroy(GoneAfter);
    }

    /// <summary>What goes with him.</summary>
    public void OpenDoor()
    {
        if (destroyBlock == null) return;
        Level.World.Effects.Play("pieces", destroyBlock.Transform.Position + new Vector3(0, 1.5f, -1));
        Level.World.Sounds.Play("wood break");
        destroyBlock.Destroy();
    }

    /// <summary>Stays bright while the house is dark.</summary>
    public void Highlight(bool isOn)
    {
        // Orders are added to and taken from, not set, so the same call twice must not count: a
        // skin at 3 goes to 9 and back to 3, where a second "on" would have left it at 9.
        if (isHigh == isOn || IsDestroyed) return;
        isHigh = isOn;
        foreach (var skin in skins)
            if (skin != null) skin.Order += isOn ? HighOrder : -HighOrder;
        if (isOn && !deadFlag) figure.Object.Feel(Mood.Surprised);
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        // The normal has to point mostly down, within 60 degrees for one of length 1, so a weight
        // that only touches his side does nothing.
        if (contact.OtherObject.Tag == WallClock.Weight && contact.Normal.Y < -0.5f) Fall(new(0, -1, 0), BlastPush);
    }

    protected override void OnUpdate()
    {
        if (!moveFlag || deadFlag || figure.State != FigureState.Led) return;
        var x = Transform.Position.X + side * moveSpeed * Clock.Delta;
        Transform.Position = Transform.Position with { X = x };
        // Only the end he is heading for is checked. With MoveArea (-2, 3) he turns at 3.01, and
        // in the next frame only -2 matters, so he does not turn back and forth at the edge.
        if (side > 0 ? x >= MoveArea.Y : x <= MoveArea.X) Turn(-side);
    }

    private void Go()
    {
        moveFlag = Walks;
        if (Walks) Turn(side);
        Anim.Play(Walks ? "walk" : "idle", 0.2f);
    }

    private void Turn(float to)
    {
        side = to;
        // Side 1 gives 115 degrees and side -1 gives 245; the other two angles stay as Init found
        // them.
        figure.Transform.LocalEuler = originAngle with { Y = 180 - side * Ahead };
    }

    /// <summary>
    /// Comes again at each interval and simply skips a turn when the gun is missing or farther than
    /// Reach, or the figure is not Led. Otherwise it warns, and DelayAttack throws a second later.
    /// </summary>
    private void Attack()
    {
        if (!Level.IsStart() || Level.Gun is var gun && gun == null || Vector3.Distance(gun.Transform.Position, Transform.Position) > Reach
            || figure.State != FigureState.Led) return;
        SoundManager.Ins.PlaySoundByType(SoundType.Warning, trans: Transform);
        warningTrans.Transform.PunchScale(new(0.5f), 0.6f);
        CallLater(DelayAttack, ThrowDelay);
    }

    private void DelayAttack()
    {
        // Asked again, because within that second the gun may have gone or he may have been hit.
        // The distance counts only at the warning.
        if (Level.Gun is var gun && gun == null || figure.State != FigureState.Led) return;
        SoundManager.Ins.PlaySoundByType(SoundType.EnemyAttack, trans: Transform);
        Anim.Play("throw", 0.1f);
        moveFlag = false;
        CallLater(Go, Anim.Clip!.Length);
        var from = Transform.Position + new Vector3(0, 1.4f, 0);
        // Z is dropped before normalising, so the speed is the same at any depth: a gun 3 to the
        // right, 4 up and 2 behind gives (0.6, 0.8, 0).
        Level.EnemyLaunchBullet(from, Vector3.Normalize((gun.Transform.Position - from) with { Z = 0 }));
    }

    /// <summary>
    /// The push is given before Dead, also for the last hit. DelayOpen is not asked for twice, so
    /// further hits while he is limp do not keep him down longer.
    /// </summary>
    private void TriggerRagDoll(int id, SceneObject part, Vector3 dir)
    {
        if (deadFlag || id != Object.Id) return;
        foreach (var skin in skins) skin.Values.Set("_Color", Struck);
        var isOver = ReduceHp(part.Tag);
        // The minus turns dir round: (2, 0, 0) pushes with (-100, 0, 0), before foreMulti.
        figure.Hit(Vector3.Normalize(dir) * -HitPush * Push, part.Transform.Position);
        if (isOver)
        {
            Dead();
            EventMgr.Send(EventEnum.AimOver);
        }
        else if (!IsCallPending(nameof(DelayOpen))) CallLater(DelayOpen, LimpTime);
    }

    /// <returns>Whether that was too much.</returns>
    private bool ReduceHp(string hitTag)
    {
        Show(true);
        var isHead = hitTag == WeaponFire.Head;
        var rage = GameData.IsRage();
        if (isHead) Level.TextTip(Transform.Position, "", false, true);
        // Raised before the damage is worked out, so the hit counts itself: with gun 1, a body hit
        // that brings it to 3 takes at least 20 + 2 * 20 = 60, and a rage adds another 20.
        Level.hitCount++;
        GameSigns.HideHint(World);
        var damage = GameData.GetGunAtk(Level.GunId, isHead ? AttackPlace.Head : AttackPlace.Body, rage, Level.hitCount);
        Level.TextTip(Transform.Position, $"-{damage}", rage, false);
        hpValue -= damage;
        if (hpValue < 1) return true;
        // Without the cast whole numbers would be divided and give 0. From 100, a hit of 30 leaves
        // 0.7; the first bar shrinks to it slowly, the second at once.
        var share = (float)hpValue / maxHpValue;
        HP[0].ScaleTo(new Vector3(share, 1, 1), 0.2f).RealTime();
        HP[1].LocalScale = new(share, 1, 1);
        HpValueText.Text = $"{hpValue}";
        return false;
    }

    /// <summary>Is on his feet again, where he stood.</summary>
    private void DelayOpen()
    {
        if (deadFlag) return;
        foreach (var skin in skins) skin.Values.Set("_Color", Color.White);
        figure.Lead();
        figure.Transform.LocalMoveTo(Vector3.Zero, 0.3f);
        figure.Object.Feel(Mood.Grim);
        Go();
    }

    /// <summary>
    /// Kills whatever health is left. No AimOver is sent from here, since Explosion and WallClock
    /// send their own.
    /// </summary>
    private void Fall(Vector3 way, float push)
    {
        if (deadFlag) return;
        figure.Hit(way * push * Push, figure.Trunk.Transform.Position);
        Dead();
    }

    private void LoseHat()
    {
        if (figure.Transform.FindDeep("hat") is not { } hat) return;
        hat.SetParent(Transform);
        hat.JumpTo(hat.Position + new Vector3(World.Dice.Range(-1.5f, 1.5f), -3, -0.5f), 2.2f, 1.1f);
        hat.SpinBy(new(0, 0, 400), 1.1f);
        hat.Object.Destroy(1.1f);
    }

    private void Show(bool isShown)
    {
        HP.Object.SetActive(isShown);
        HpValueText.Object.SetActive(isShown);
    }
}

/// <summary>What burglars throw. It flies on while time stands still.</summary>
public sealed class EnemyBullet : Component, ITriggerHooks
{
    /// <summary>Units in each frame.</summary>
    private const float speed = 0.08f, Farthest = 14;

    private Vector3 moveDir, start;
    private bool flag;

    /// <summary>
    /// Has to come after the object is enabled, as OnEnable clears the flag, and after it is
    /// placed, as start is read here. A dir of (-1, 0) gives 0 degrees, (0, 1) gives -90.
    /// </summary>
    public void Launch(Vector3 dir)
    {
        moveDir = dir;
        flag = true;
        start = Transform.Position;
        Transform.LocalEuler = new(0, 0, MathF.Atan2(-dir.Y, -dir.X) * 180 / MathF.PI);
    }

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (!flag || other.Object.Tag is WeaponFire.Head or WeaponFire.Target or WeaponFire.Dead || other.Object.Get<Direction>() != null) return;
        if (other.Object.Tag == "tag28") ObjectPool.Instance.RecycleObj(other.Object);
        // Sent before End, which clears moveDir.
        if (other.Object.Tag == WeaponFire.GunTag) EventMgr.Send(EventEnum.TriggerGun, -1, moveDir);
        World.Effects.Play("hit", Transform.Position with { Z = -1.5f }, 0.8f);
        End();
    }

    protected override void OnEnable() => flag = false;

    protected override void OnUpdate()
    {
        if (!flag) return;
        Transform.Position += moveDir * speed;
        Transform.LocalEuler += new Vector3(0, 0, 9);
        // With a dir of length 1 that takes about 175 frames.
        if (Vector3.Distance(start, Transform.Position) > Farthest) End();
    }

    private void End()
    {
        // Cleared first, so another contact cannot put the same object into the pool twice.
        flag = false;
        moveDir = default;
        ObjectPool.Instance.RecycleObj(Object);
    }
}
