using System.Collections;

namespace RurireziVodevezod;

/// <summary>Runs a duel: whose turn it is, what a hit costs, and the last strike for the winner.</summary>
[Order(10)]
public sealed class RurireziVodevezodLevelEnter : Component
{
    /// <summary>A bomb reaches so far from the ground, and a shot that near is a fright.</summary>
    private const float bombArea = 2, missDistance = 5;

    private const float AfterMiss = 1.1f, AfterHit = 0.4f, Opening = 1.1f, Strike = 1.4f, ResultDelay = 1.2f;

    public FixedFollowCamera Eye = null!;

    /// <summary>By the kind of weapon.</summary>
    public List<SceneObject> weaponPrefabList = [];

    public Image playerImg = null!, enemyImg = null!;
    public Bar playerHpImg = null!, enemyHpImg = null!;
    public Text playerHpText = null!, enemyHpText = null!, roleTips = null!, startName = null!;
    public Distance playerDistance = null!, enemyDistance = null!;

    /// <summary>Shown at the start, for a head that was hit, and for the last strike.</summary>
    public SceneObject startAnim = null!, headTips = null!, lastMask = null!, lastTips = null!;

    /// <summary>Behind a head that was hit, and what shows how to pull.</summary>
    public Transform Rays = null!, Hand = null!;

    private float playerHp, enemyHp;
    private bool hasHit;
    private Role? lastTrans;

    public static RurireziVodevezodLevelEnter? Ins => Only<RurireziVodevezodLevelEnter>.Instance;

    public int levelId { get; private set; } = 1;

    public STATE state { get; private set; }

    public Player player { get; private set; } = null!;

    public Enemy enemy { get; private set; } = null!;

    public Wall[] walls { get; private set; } = [];

    public Level Row => GameData.Of(levelId);

    public SceneType Hour { get; private set; } = null!;

    /// <summary>One lies low, and the other has one more shot.</summary>
    public bool IsLastAttack { get; private set; }

    /// <summary>The side that can't any more.</summary>
    public Role? Loser => lastTrans;

    public void Init(int levelId, SceneObject level)
    {
        this.levelId = levelId;
        (player, enemy, Hour) = (level.GetBelow<Player>()!, level.GetBelow<Enemy>()!, level.GetBelow<SceneType>()!);
        Hour.Paint(Eye.Town.Object);
    }

    /// <summary>Runs down while a shot flies towards somebody.</summary>
    /// <param name="x">Where the camera is.</param>
    public void SetShowDistance(float x)
    {
        if (state != STATE.WEAPON) return;
        Count(playerDistance, x - player.Feet.X);
        Count(enemyDistance, enemy.Feet.X - x);

        static void Count(Distance label, float meters)
        {
            if (!label.Object.IsActive) return;
            if (meters < 0) label.Object.SetActive(false);
            else label.Show(meters);
        }
    }

    public void Launch(Role from, Vector2 lo)
    {
        (state, hasHit) = (STATE.WEAPON, false);
        CloseFingerTip();
        // The upper one of three leads.
        float[] heights = from.weaponType == WeaponType.Bow ? [0.5f, 0, -0.5f] : [0];
        foreach (var (i, up) in heights.Index())
        {
            var made = InitWeapon(from.weaponType, Transform);
            made.Position = new(from.Hand + new Vector2(0, up), 0);
            made.Get<Weapon>()!.Launch(from, lo, i == 0);
            if (i == 0) Eye.SetTarget(made, 0.04f);
        }
    }

    public Transform InitWeapon(WeaponType type, Transform parent)
    {
        var made = World.Instantiate(weaponPrefabList[(int)type], parent);
        made.SetActive(true);
        return made.Transform;
    }

    /// <summary>Shows how to pull.</summary>
    public void DelayShowFinger()
    {
        Hand.Object.SetActive(true);
        Hand.MoveBy(new(-1.5f, -1.5f, 0), 1).Ease(Ease.SineInOut).Loop();
    }

    public void CloseFingerTip() => Hand.Object.SetActive(false);

    /// <summary>In how many of a hundred shots the rival aims well.</summary>
    public int GetExactPro() => Row.exactPro;

    /// <summary>This shot has met somebody.</summary>
    public bool HasNewTarget() => hasHit;

    /// <summary>Something has come down there.</summary>
    public void GoundEffect(Vector3 position) => World.Effects.Play("dust", position, color: Hour.Dust);

    /// <summary>Words that fly up.</summary>
    public void TextTip(Vector3 worldPos, string text) => FlyingText.Show(World, text, worldPos, 1, Color.Rgb(0xFFD23F), 0.5f);

    /// <summary>Whoever it was meant for has a fright if it came down beside him.</summary>
    public void JudgeMiss(STATE shooter, Vector2 place)
    {
        Role other = shooter == STATE.PLAYER ? enemy : player;
        if (Vector2.Distance(place, other.Feet) < missDistance) other.Miss();
    }

    /// <summary>Only the first arrow of a volley knocks somebody over; each costs him something.</summary>
    public void Hit(Role role, BodyPart part, WeaponType weapon, Vector2 point)
    {
        World.Sounds.Play(weapon == WeaponType.Javelin ? "javelin hit" : "arrow hit");
        Eye.SetTarget(role.Transform, 0.05f);
        if (IsLastAttack)
        {
            if (hasHit) return;
            hasHit = true;
            World.Effects.Play("burst", new(point, -2), 2);
            role.FlyOff();
            End();
            return;
        }

        SetBlood(role, part, weapon, false, point);
        if (!hasHit) role.BeHit(part, point);
        hasHit = true;
    }

    /// <summary>It came down somewhere, or nobody saw where.</summary>
    public void ShotIsOver(Role from, Vector2? at)
    {
        if (HasNewTarget()) return;
        if (at is { } place) JudgeMiss(from.Turn, place);
        if (IsLastAttack) End();
        else CallLater(() => AttackOver(from.Turn), AfterMiss);
    }

    /// <summary>What a bomb does that lands beside somebody.</summary>
    public void BombForce(Vector2 at)
    {
        if (IsLastAttack) return;
        foreach (var role in new Role[] { player, enemy })
        {
            if (lastTrans != null || Vector2.Distance(role.Feet + new Vector2(0, 1), at) > bombArea) continue;
            SetBlood(role, BodyPart.Body, WeaponType.Bomb, true, at);
            role.BeHit(BodyPart.Legs, at);
            hasHit = true;
        }
    }

    /// <summary>He stands again: his turn, or the end.</summary>
    public void Recovered(Role role)
    {
        if (IsLastAttack) return;
        if (GetLastTransform() == null) AttackOver(role == enemy ? STATE.PLAYER : STATE.ENEMY);
    }

    /// <summary>Who can't any more, if anybody: then the last strike is called out.</summary>
    public Transform? GetLastTransform()
    {
        if (lastTrans == null) return null;
        StartRoutine(FinishHim());
        return lastTrans.Transform;
    }

    /// <param name="side">Whose shot it was: now it is up to the other one.</param>
    public void AttackOver(STATE side) => SetTurn(side == STATE.PLAYER ? STATE.ENEMY : STATE.PLAYER);

    public void GameSuccess() => StartRoutine(End(player));

    public void GameFail() => StartRoutine(End(enemy));

    protected override void OnCreate() => Only<RurireziVodevezodLevelEnter>.Instance = this;

    protected override void OnStart()
    {
        walls = World.FindAll<Wall>();
        (playerHp, enemyHp) = (Row.playerHp, Row.enemyHp);
        (playerImg.Sprite, playerDistance.icon.Sprite, enemyImg.Sprite, enemyDistance.icon.Sprite) = (player.icon, player.icon, enemy.icon, enemy.icon);
        ShowHealth();
        StartRoutine(Begin());
    }

    /// <summary>A look at the rival first.</summary>
    private IEnumerator Begin()
    {
        Eye.SetTarget(enemy.Transform, 0);
        startName.Content = $"VS  {RurireziVodevezodEnter.RoleNameList[enemy.Number - 1]}";
        startAnim.SetActive(true);
        startAnim.Transform.PunchScale(new(0.2f), 0.3f);
        yield return Wait.Seconds(Opening);
        startAnim.SetActive(false);
        SetTurn(STATE.PLAYER);
        if (levelId == 1) DelayShowFinger();
    }

    private void SetTurn(STATE next)
    {
        if (GameIsOver) return;
        (state, hasHit) = (next, false);
        var role = next == STATE.PLAYER ? (Role)player : enemy;
        Eye.SetTarget(role.Transform, 0.15f, backView: true);
        SetRoleTip();
        if (next == STATE.ENEMY) enemy.EnemyAttack();
    }

    /// <summary>Whose turn it is, and how far the other one is.</summary>
    private void SetRoleTip()
    {
        var isOurs = state == STATE.PLAYER;
        if (!IsLastAttack) Say(roleTips.Object, $"{RurireziVodevezodEnter.RoleTip}{(isOurs ? 1 : 2)}", 0.8f);
        (isOurs ? playerDistance : enemyDistance).Object.SetActive(false);
        (isOurs ? enemyDistance : playerDistance).Show(enemy.Feet.X - player.Feet.X);
    }

    private static bool GameIsOver => RurireziVodevezodEnter.Instance.isEnd;

    private void SetBlood(Role role, BodyPart part, WeaponType weapon, bool isBlast, Vector2 point)
    {
        if (lastTrans != null) return;
        var damage = GameData.Damage(part, role == enemy ? Row.playerAtk : Row.enemyAtk, weapon, isBlast);
        ref var hp = ref role == enemy ? ref enemyHp : ref playerHp;
        hp = Math.Max(0, hp - damage);
        ShowHealth();
        playerDistance.Object.SetActive(false);
        enemyDistance.Object.SetActive(false);
        TextTip(new(point.X - 1, point.Y + 1.4f, -3), $"-{(int)damage}");
        if (part == BodyPart.Head && !isBlast) Headshot(role);
        World.Effects.Play(part == BodyPart.Head ? "burst" : "hit", new(point, -2), 1.6f);
        if (hp <= 0) lastTrans = role;
    }

    private void ShowHealth()
    {
        playerHpImg.Show(playerHp / Row.playerHp);
        enemyHpImg.Show(enemyHp / Row.enemyHp);
        (playerHpText.Content, enemyHpText.Content) = ($"{(int)playerHp}/{(int)Row.playerHp}", $"{(int)enemyHp}/{(int)Row.enemyHp}");
    }

    private void Headshot(Role role)
    {
        Say(headTips);
        Rays.Object.SetActive(true);
        Rays.Position = new(role.Feet + new Vector2(0, 3), 3);
        Rays.SpinBy(new(0, 0, 40), 1.1f);
        CallLater(() => Rays.Object.SetActive(false), 1.1f);
    }

    /// <summary>Something is there. What one stands behind oneself lets one shoot over it.</summary>
    public bool IsBlocked(Vector2 from, Vector2 point, bool isMoving = true)
    {
        if (Vector2.DistanceSquared(from, point) < Wall.Own * Wall.Own) return false;
        foreach (var wall in walls)
            if ((isMoving || wall.Way == Vector2.Zero) && wall.Covers(point))
                return true;
        return false;
    }

    /// <summary>Nothing that stands still is in the way, up to the battlements there.</summary>
    public bool IsFree(Vector2 from, Vector2 speed, float end)
    {
        const float step = 0.02f, towerEdge = 2.6f, width = 0.7f;
        var way = MathF.Sign(speed.X);
        for (var time = 0f; (end - from.X - speed.X * time) * way > towerEdge; time += step)
        {
            var place = Flight.At(from, speed, time);
            if (IsBlocked(from, place + new Vector2(0, width), false) || IsBlocked(from, place - new Vector2(0, width), false)) return false;
        }

        return true;
    }

    private IEnumerator FinishHim()
    {
        var loser = lastTrans!;
        loser.LastAnimation();
        lastMask.SetActive(true);
        Say(lastTips);
        World.Sounds.Play("drum roll");
        yield return Wait.Seconds(Strike);
        lastMask.SetActive(false);
        IsLastAttack = true;
        AttackOver(loser.Turn);
    }

    private void End()
    {
        if (lastTrans == enemy) GameSuccess();
        else GameFail();
    }

    private IEnumerator End(Role winner)
    {
        yield return Wait.Seconds(AfterHit);
        winner.LastAnimation(success: true);
        Eye.SetTarget(winner.Transform, 0.15f, backView: true);
        yield return Wait.Seconds(ResultDelay);
        if (winner == player) RurireziVodevezodEnter.Instance.Finish();
        else RurireziVodevezodEnter.Instance.Fail();
    }

    private void Say(SceneObject sign, string? words = null, float seconds = 1.1f)
    {
        if (words != null) sign.Get<Text>()!.Content = words;
        sign.SetActive(true);
        sign.Transform.KillTweens();
        sign.Transform.LocalScale = Vector3.One;
        sign.Transform.PunchScale(new(0.3f), 0.4f).OnDone(() => CallLater(() => sign.SetActive(false), seconds - 0.4f));
    }
}
