namespace RazoRadidEnter;

/// <summary>Where an opponent begins, and who it is.</summary>
public sealed class EnemyCreate : Component
{
    public EnemyWeaponType EnemyWeaponType;

    /// <summary>So often he gets up again after he was beaten, each time a little quicker. Such a one also hops out of the way.</summary>
    public int Lives;

    /// <summary>Comes from anywhere; others wait until the player is near.</summary>
    public bool IsCanMove = true;

    /// <summary>Which of the templates; empty takes that of the weapon.</summary>
    public string Look = "";

    public EnemyWeaponType GetEnemyType() => EnemyWeaponType;
}

/// <summary>All opponents of a fight. When the last one falls, time slows down, and the fight is won.</summary>
public sealed class EnemyMgr : Manager<EnemyMgr>
{
    public const int DEFAULT_ENEMY_BLOOD = 50;

    private const float scaleAnimTime = 0.2f, SlowTime = 1.5f, RecoverTime = 0.5f, Slowest = 0.1f;

    /// <summary>A good blow holds the time for a moment, a very good one for longer.</summary>
    private const float StopTime = 0.05f, StrongStopTime = 0.09f, StopScale = 0.04f;

    private readonly List<Vector3> near = [];
    private readonly object[] nearMessage;
    private bool isShowBulletTime, isRecoverTime;
    private float curTime, stopTime;

    public EnemyMgr() => nearMessage = [near];

    public List<EnemyItemView> EnemyItemViewList { get; } = [];

    /// <summary>Weapons that somebody has lost lie here.</summary>
    public Transform WeaponRoot { get; private set; } = null!;

    public int CreateCount { get; private set; }

    public int DeathCount { get; private set; }

    public bool AreAllBeaten => CreateCount > 0 && DeathCount == CreateCount;

    public void Init()
    {
        WeaponRoot = World.Create("WeaponRoot", ObjectPool.Instance.PoolTrans).Transform;
        Hear(SendType.PlayerATK, OnPlayerATK);
        Hear(SendType.EnemyDeath, OnEnemyDeath);
        Hear(SendType.PlayerTrapATK, OnPlayerTrapATK);
        Hear(SendType.LevelCreateComplete, _ => InitEnmey());
        Hear(SendType.CreatePlayerComplete, _ => SetTarget());
        InitEnmey();
    }

    public void StartBattle() => SetTarget();

    public void Update()
    {
        foreach (var enemy in EnemyItemViewList) enemy.Update();
        UpdateBulletTime();
        if (BattleMgr.Instance.state == BattleState.Game) UpdateNearEnemy();
    }

    public void FixedUpdate()
    {
        foreach (var enemy in EnemyItemViewList) enemy.FixedUpdate();
    }

    /// <summary>The opponent to whom something belongs, after he has taken the damage.</summary>
    public EnemyItemView? GetEnemyItemView(SceneObject itemGO, int damage)
    {
        var enemy = Find(itemGO);
        if (enemy is { IsDazed: true }) return null;
        enemy?.BeAtk(damage);
        return enemy;
    }

    /// <summary>What covers an opponent from a blow that comes from some place.</summary>
    public ColliderProxy? FindShield(SceneObject part, Vector3 from) => Find(part)?.ShieldTowards(from);

    /// <summary>The nearest one who fights.</summary>
    public Transform? GetNearEnemy(Transform? tr)
    {
        if (tr == null) return null;
        var nearest = default(Transform);
        var least = 9999f;
        foreach (var enemy in EnemyItemViewList)
        {
            if (!IsFighting(enemy)) continue;
            var distance = Vector3.Distance(enemy.BodyTR.Position, tr.Position);
            if (distance < least)
            {
                nearest = enemy.BodyTR;
                least = distance;
            }
        }

        return nearest;
    }

    /// <summary>How many fight within a distance of a place.</summary>
    public int CountNear(Vector3 place, float distance)
    {
        var count = 0;
        foreach (var enemy in EnemyItemViewList)
            if (IsFighting(enemy) && Vector3.Distance(enemy.BodyTR.Position, place) < distance) count++;
        return count;
    }

    /// <summary>All who are in the arena, beaten or not.</summary>
    public List<EnemyItemView> GetActiveEnemy() => EnemyItemViewList.FindAll(static enemy => enemy.State != RoleState.None);

    /// <summary>Somebody has struck at nothing: all who are so near use it.</summary>
    public void StrikeBack(Vector3 place, float reach)
    {
        foreach (var enemy in EnemyItemViewList)
            if (IsFighting(enemy) && Vector3.Distance(enemy.BodyTR.Position, place) < reach) enemy.GetReady();
    }

    internal void StopShort(float strength) => stopTime = StopTime + StrongStopTime * strength;

    private static bool IsFighting(EnemyItemView enemy) => enemy is { IsDazed: false, State: RoleState.Move or RoleState.DrawMove or RoleState.ATK };

    private EnemyItemView? Find(SceneObject part)
    {
        foreach (var enemy in EnemyItemViewList)
            if (enemy.State is not (RoleState.None or RoleState.Die) && enemy.IsContains(part)) return enemy;
        return null;
    }

    private void InitEnmey()
    {
        var points = LevelMgr.Instance.EnemyPointList;
        CreateCount = points.Count;
        DeathCount = 0;
        foreach (var point in points) CreateView(point);
    }

    private void CreateView(EnemyCreate point)
    {
        var (view, template) = point.GetEnemyType() switch
        {
            EnemyWeaponType.Shield => (new EnemyShieldItemView(), "Enemy"),
            EnemyWeaponType.Cannon => (new EnemyCannonItemView(), "EnemyCannon"),
            EnemyWeaponType.DoubleAxe => (new EnemyBossItemView(), "EnemyBoss"),
            _ => (new EnemyItemView(), "Enemy"),
        };
        EnemyItemViewList.Add(view);
        view.Init(ObjectPool.Instance.Get("Role", point.Look == "" ? template : point.Look)!);
        view.SetData(point.Transform);
        view.SetMove(point.IsCanMove);
        view.SetLives(point.Lives);
        view.SetBlood(DEFAULT_ENEMY_BLOOD);
        view.SetWeapon(point.GetEnemyType());
    }

    private void SetTarget()
    {
        if (PlayerMgr.Instance.ItemView is not { } player) return;
        foreach (var enemy in EnemyItemViewList)
            if (enemy.State != RoleState.None) enemy.SetTarget(player.BodyTR);
    }

    private void OnPlayerATK(object[] values) => Find((SceneObject)values[0])?.BeAtk((int)values[1]);

    private void OnPlayerTrapATK(object[] values) =>
        Find((SceneObject)values[0])?.BeTrapAtk((Vector3)values[1], (int)values[2], (float)values[3]);

    private void OnEnemyDeath(object[] values)
    {
        if (++DeathCount != CreateCount) return;
        GameEntry.Of(World)?.IsWon = true;
        isShowBulletTime = true;
        isRecoverTime = false;
        curTime = 0;
        SoundMgr.Instance.PlaySound("slow in");
    }

    /// <summary>The only one who changes the pace of the game.</summary>
    private void UpdateBulletTime()
    {
        var clock = World.Clock;
        curTime += clock.UnscaledDelta;
        if (isShowBulletTime)
        {
            clock.Scale = Maths.Blend(1, Slowest, curTime / scaleAnimTime);
            if (curTime < SlowTime) return;
            isShowBulletTime = false;
            isRecoverTime = true;
            curTime = 0;
        }

        if (isRecoverTime)
        {
            clock.Scale = Maths.Blend(Slowest, 1, curTime / scaleAnimTime);
            if (curTime < RecoverTime) return;
            clock.Scale = 1;
            isRecoverTime = false;
            Send.SendMsg(SendType.GameWin);
            return;
        }

        if (stopTime <= 0) return;
        stopTime -= clock.UnscaledDelta;
        clock.Scale = stopTime > 0 ? StopScale : 1;
    }

    private void UpdateNearEnemy()
    {
        near.Clear();
        foreach (var enemy in EnemyItemViewList)
            if (IsFighting(enemy)) near.Add(enemy.BodyTR.Position);
        if (near.Count > 0) Send.SendMsg(SendType.TryShowNearEnemy, nearMessage);
        else Send.SendMsg(SendType.HideNearEnemy);
    }
}
