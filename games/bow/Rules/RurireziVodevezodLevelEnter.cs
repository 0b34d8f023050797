namespace RurireziVodevezod;

/// <summary>Runs a duel: whose turn it is, what a hit costs, and the last strike for the winner.</summary>
[Order(10)]
public sealed partial class RurireziVodevezodLevelEnter : ComponentSingleton<RurireziVodevezodLevelEnter>
{
    private const int GuidedStarts = 2;
    private const float StartDelay = 0.05f, FingerDelay = 0.15f, TurnLag = 0.15f, FirstLag = 0.4f, StrikeDelay = 1, BlastTime = 1, ResultDelay = 2;

    /// <summary>A bomb reaches so far from the ground, and a shot that near is a fright.</summary>
    public float bombArea = 2, missDistance = 5;

    /// <summary>Whoever can stand on a tower.</summary>
    public SceneObject[] rolePrefabList = [];

    /// <summary>By the kind of weapon, and how each is held.</summary>
    public SceneObject[] weaponPrefabList = [];

    public Vector3[] weaponPosList = [];
    public float[] weaponAngList = [];

    /// <summary>Holds the level.</summary>
    public Transform levelParent = null!;

    private readonly List<Collider> below = [];
    private Dictionary<string, Action> btnNames = [];
    private float playerHp, enemyHp;
    private string currTags = "";
    private Role? lastTrans;
    private bool gameFlag = true;

    public static RurireziVodevezodLevelEnter Ins => Instance!;

    public int levelId { get; private set; } = 1;

    [field: NotStored] public STATE state { get; set; }

    [field: NotStored] public Player player { get; private set; } = null!;

    [field: NotStored] public Enemy enemy { get; private set; } = null!;

    public RoadType rodeType { get; private set; }

    public FixedFollowCamera Eye => FixedFollowCamera.Ins;

    public Level Row => GameData.Of(levelId);

    /// <summary>One lies low, and the other one has one more shot.</summary>
    public bool lastAttack { get; private set; }

    /// <summary>A blast was the end of somebody.</summary>
    public bool BombOver { get; private set; }

    /// <summary>It was the rival who was knocked out.</summary>
    public bool successFlag => lastTrans == enemy;

    public void Init(int levelId, Dictionary<string, Action> btnNames, SceneObject levelObj)
    {
        this.levelId = levelId;
        this.btnNames = btnNames;
        var level = World.Instantiate(levelObj, levelParent);
        level.Transform.LocalPosition = Vector3.Zero;
        rodeType = level.GetBelow<SceneType>()!.type;
        Paint();
        EventMgr.Send(EventEnum.InitRole);
        player = Object.GetBelow<Player>()!;
        enemy = Object.GetBelow<Enemy>()!;
        CallLater(InitStart, StartDelay);
    }

    public int GetLevelId() => levelId;

    public Transform GetPlayer() => player.Transform;

    public Transform GetEnemy() => enemy.Transform;

    public void InitStart()
    {
        playerHp = Row.playerHp;
        enemyHp = Row.enemyHp;
        ShowHealth();
        ShowIcons();
        EventMgr.Send(EventEnum.Init);
        StartAnimation();
    }

    public void GameStart() => ShowGuide();

    /// <summary>In how many of a hundred shots the rival aims well.</summary>
    public int GetExactPro() => Row.exactPro;

    /// <summary>Degrees between up and the way to the rival, from right above the player.</summary>
    public float GetAngles()
    {
        var way = Vector2.Normalize(enemy.Feet - player.Feet - new Vector2(0, 1));
        return MathF.Acos(way.Y) * 180 / MathF.PI;
    }

    public Transform InitWeapon(WeaponType type, Transform parent)
    {
        var made = World.Instantiate(weaponPrefabList[(int)type], parent);
        made.Transform.LocalPosition = weaponPosList[(int)type];
        made.Transform.LocalEuler = new(0, 0, weaponAngList[(int)type]);
        made.SetActive(true);
        return made.Transform;
    }

    /// <summary>Whoever it was meant for has a fright if it came down beside him.</summary>
    public void JudgeMiss(STATE shooter, Transform weapon)
    {
        Role other = shooter == STATE.PLAYER ? enemy : player;
        if (Vector2.Distance(weapon.Position.AsVector2(), other.Feet) < missDistance) other.Miss(true);
    }

    /// <summary>An arrow has hit somebody: only the first of a volley knocks him over.</summary>
    public void SetBowTarget(bool isPlayer, string tag)
    {
        if (HasNewTarget()) return;
        currTags = tag;
        EventMgr.Send(isPlayer ? EventEnum.ColliderPlayer : EventEnum.ColliderEnemy, tag, WeaponType.Bow);
    }

    /// <summary>An arrow of this volley has hit somebody.</summary>
    public bool HasNewTarget() => currTags != "";

    /// <param name="side">Whose shot it was: now it is up to the other one.</param>
    public void AttackOver(STATE side)
    {
        currTags = "";
        state = side == STATE.ENEMY ? STATE.PLAYER : STATE.ENEMY;
        Eye.SetTarget(side == STATE.ENEMY ? GetPlayer() : GetEnemy(), TurnLag, true);
        if (state == STATE.ENEMY) enemy.EnemyAttack();
        SetRoleTip();
    }

    /// <summary>Somebody was hit. Each arrow of a volley costs him something.</summary>
    /// <param name="triggerType">Whom.</param>
    /// <param name="isBombArea">It came down beside him.</param>
    public void SetBlood(string tag, WeaponType weaponType, TriggerType triggerType, bool isBombArea)
    {
        HideDistance();
        if (lastTrans != null) return;
        var isOurs = triggerType == TriggerType.Player;
        var damage = GameData.Damage(tag, isOurs ? Row.enemyAtk : Row.playerAtk, weaponType, isBombArea);
        ref var hp = ref isOurs ? ref playerHp : ref enemyHp;
        hp = Math.Max(0, hp - damage);
        ShowHealth();
        Role role = isOurs ? player : enemy;
        if (tag == Part.Head)
        {
            role.LoseHat();
            ColliderHead(role);
        }

        TextTip(new(role.Feet + new Vector2(1.9f * role.Side, 2.6f), -3), $"-{(int)damage}");
        World.Effects.Play(tag == Part.Head ? "burst" : "hit", new(role.Feet + new Vector2(0, tag == Part.Head ? 2.5f : 1), -2), 1.6f);
        Log.Info($"{(isOurs ? "我方扣血" : "2222敌方扣血")}{damage}剩余血量*****{hp}");
        if (hp > 0) return;
        Log.Info($"{(isOurs ? "失败******" : "胜利******")}{damage}剩余血量*****{hp}");
        lastTrans = role;
    }

    /// <summary>What a bomb does that lands beside somebody.</summary>
    public void BombForce(Vector3 pos)
    {
        Blow(player, TriggerType.Player);
        Blow(enemy, TriggerType.Enemy);

        void Blow(Role role, TriggerType side)
        {
            if (lastTrans != null || Vector2.Distance(role.Feet, pos.AsVector2()) >= bombArea) return;
            SetBlood("", WeaponType.Bomb, side, true);
            if (lastTrans == null) return;
            BombOver = true;
            role.LastAnimation();
            CallLater(() => GetLastTransform(), BlastTime);
        }
    }

    /// <summary>Who can't any more, if anybody: then the last strike is called out.</summary>
    public Transform? GetLastTransform()
    {
        if (lastTrans == null) return null;
        ShowLastStrike();
        CallLater(DelayNext, StrikeDelay);
        return lastTrans.Transform;
    }

    /// <summary>The last strike is for whoever still stands.</summary>
    public void DelayNext()
    {
        if (lastAttack) return;
        lastAttack = true;
        AttackOver(successFlag ? STATE.ENEMY : STATE.PLAYER);
    }

    /// <summary>Whether a shot that is over was the last one. Then the duel is over, too.</summary>
    public bool IsLastAttack()
    {
        if (!lastAttack || !gameFlag) return lastAttack;
        if (successFlag) GameSuccess();
        else GameFail();
        return true;
    }

    public void GameSuccess()
    {
        if (!gameFlag) return;
        gameFlag = false;
        HideDistance();
        Eye.SetTarget(GetPlayer(), TurnLag, true);
        player.LastAnimation(true);
        SoundManager.Ins.PlaySoundByType(SoundType.Win);
        World.Effects.Play(winEffect, new(player.Feet + new Vector2(0, 6), 0));
        GameEntry.Of(World)?.IsWon = true;
        CallLater(DelaySuccess, ResultDelay);
    }

    public void DelaySuccess()
    {
        btnNames["Finish"]();
        Log.Info("游戏成功***");
    }

    public void DelayFail()
    {
        SoundManager.Ins.PlaySoundByType(SoundType.YouLose);
        btnNames["Fail"]();
        Log.Info("游戏失败***");
    }

    /// <summary>Nothing is in the way, up to the battlements there, wherever balloons may be by then.</summary>
    public bool IsFree(Flight flight, Vector2 from, Vector2 speed, float end)
    {
        const float step = 0.02f, towerEdge = 2.6f, width = 0.7f;
        if (!Array.TrueForAll(Object.GetAllBelow<Lift>(), lift => lift.IsBelow(flight, from, speed))) return false;
        var way = MathF.Sign(speed.X);
        for (var time = 0f; (end - from.X - speed.X * time) * way > towerEdge; time += step)
        {
            World.Physics2D.OverlapAll(Probe.Ball(width), new(flight.At(from, speed, time), 0), into: below);
            foreach (var thing in below)
                if (thing.Object.Tag == Part.Ground && thing.Get<Lift>() == null) return false;
        }

        return true;
    }

    private void StartTurns()
    {
        CallLater(DelayShowFinger, FingerDelay);
        state = STATE.PLAYER;
        SetRoleTip();
        // On its way one sees what stands between the towers.
        Eye.SetTarget(GetPlayer(), FirstLag, true);
    }
}
