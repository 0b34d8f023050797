using System.Collections;

namespace ZizuVere;

/// <inheritdoc cref="PlayerState"/>
public enum EnemyState
{
    idle = PlayerState.idle,
    run = PlayerState.run,
    fall = PlayerState.fall,
    stop = PlayerState.stop,
    louti = PlayerState.louti,
    huadao = PlayerState.huadao,
    yanJiang = PlayerState.yanJiang,
    beHitDown = PlayerState.beHitDown,
    gangGan = PlayerState.gangGan,
    shangPo = PlayerState.shangPo,
    zhongDian = PlayerState.zhongDian,
}

/// <summary>Rolls about until it has enough, then goes to its way. It never looks out for others.</summary>
public sealed class EnemyControl : Racer
{
    private const float ChangeDirEvery = 2, StopTime = 2;

    /// <summary>Shares of a full ball with which it goes to its way.</summary>
    private const float LeastShare = 0.5f, MostShare = 0.8f;

    /// <summary>Shares of a field from its middle on: farther out it turns back.</summary>
    private const float Aside = 0.375f, Along = 1 / 3f;

    private const float RunOut = 2;

    /// <summary>So near he gives way, by a share of what is missing in each step; whoever stands before him is passed.</summary>
    private const float Elbow = 1.5f, Yielding = 0.3f, Passing = 0.6f;

    public Transform enemyPre = null!;

    /// <summary>
    /// Seconds in which nobody knocks him over once he is up again, for each time that it happened on this field. Else whoever just stands there
    /// with a full ball would keep him from ever getting on.
    /// </summary>
    private const float Peace = 1.5f;

    private float timer_changeDir, safeUntil;
    private int falls;
    private bool isWaiting;

    [field: NotStored] public EnemyState state { get; set; }

    [field: NotStored] public bool isInJiGuan { get; set; }

    /// <summary>Where its ways begin, the nearest to the start first.</summary>
    public List<Vector3> giveItemPoint { get; } = [];

    /// <summary>Which of them belongs to the field that it is on.</summary>
    public int giveItemIndex { get; private set; } = -1;

    public Vector3 groundCenter { get; private set; }

    /// <summary>With so much it goes to its way.</summary>
    public float thisTimeCollectNum { get; private set; }

    /// <summary>Knocked over: nobody does it twice, and it blinks.</summary>
    public bool Cd_BeHit { get; private set; }

    /// <summary>No ball knocks him over just now.</summary>
    public bool IsSafe => Race.GameTime < safeUntil;

    public override bool IsRiding
    {
        get => isInJiGuan;
        set => isInJiGuan = value;
    }

    internal override PlayerState Doing
    {
        get => (PlayerState)state;
        set => state = (EnemyState)value;
    }

    protected override Transform Model => enemyPre;

    protected override float PaleColor =>
        color switch { PlayerColor.purple => 50, PlayerColor.red => 60, PlayerColor.green => 20, _ => 100 };

    protected override bool IsBlinking => Cd_BeHit || IsSafe;

    private Vector3? Point => giveItemIndex >= 0 && giveItemIndex < giveItemPoint.Count ? giveItemPoint[giveItemIndex] : null;

    public void SetPlayerState(EnemyState next) => state = next;

    /// <summary>One of its ways begins there.</summary>
    public void SetToGivePoint(Vector3 vector)
    {
        giveItemPoint.Add(vector);
        giveItemPoint.Sort(static (one, other) => one.Z.CompareTo(other.Z));
    }

    /// <summary>Somebody with a bigger ball has met him.</summary>
    public void BeHit(bool isPlayer)
    {
        if (Cd_BeHit) return;
        Cd_BeHit = true;
        if (isPlayer)
        {
            AudioManager.Instance!.audio_hit.Play();
            Race.player.Bonk(Transform.Position);
        }

        if (state is not (EnemyState.idle or EnemyState.run) || isInJiGuan)
        {
            // Nothing throws him over there, so nothing tells when it is over.
            CallLater(() => Cd_BeHit = false, StopTime);
            return;
        }

        Fly();
        state = EnemyState.beHitDown;
        CollectNum = 0;
    }

    /// <summary>He is up again.</summary>
    public override void Attack_End()
    {
        Cd_BeHit = false;
        safeUntil = Race.GameTime + Peace * ++falls;
        if (state == EnemyState.beHitDown) state = EnemyState.run;
    }

    /// <summary>He is at the flag before all others.</summary>
    public void GameOver_thisWin()
    {
        Race.enemyCon.Remove(this);
        Race.GameOverFail(this);
        state = EnemyState.zhongDian;
        UIManager.Instance!.CloseUI();
        this.Sequence().Append(Transform.MoveBy(new(0, 0, RunOut), 1)).Call(() =>
        {
            DropBall();
            Race.player.cameraSet_start.SetActive(false);
            cameraSet_gameOver.SetActive(true);
            ani.Set("isRun", false);
        }).Append(playerRotate.TurnTo(new Vector3(0, 180, 0), 1)).OnDone(() =>
        {
            ani.Trigger("success");
            Destroy();
        });
    }

    /// <summary>Somebody else is: he stays where he is.</summary>
    public void GameOver()
    {
        state = EnemyState.idle;
        Mourn();
        Destroy();
    }

    protected override void OnStart()
    {
        base.OnStart();
        state = EnemyState.run;
    }

    protected override void OnGround(bool isNew)
    {
        if (isNew)
        {
            Log.Info("检测到了");
            falls = 0;
            groundCenter = CurrentGround!.Position;
            // Between two fields lies one way; whoever slides back needs the one before it again.
            giveItemIndex = Race.course.IndexOf(Race.At(groundCenter.Z)) / 2;
        }

        if (Race.HasBegun && !isInJiGuan && state is not (EnemyState.beHitDown or EnemyState.zhongDian)) state = EnemyState.run;
    }

    protected override void OnUpdate()
    {
        if (!Race.HasBegun || giveItemPoint.Count == 0) return;
        FollowState();
        if (state == EnemyState.run) Decide();
        else if (state == EnemyState.stop && !isWaiting) StartRoutine(GoOn());
    }

    protected override void OnFixedUpdate()
    {
        if (!Race.HasBegun || isInJiGuan || giveItemPoint.Count == 0) return;
        if (state is EnemyState.run or EnemyState.beHitDown) GiveWay();
        switch (state)
        {
            case EnemyState.idle:
                dir = Vector3.Zero;
                break;
            case EnemyState.run:
                moveItemLenth = 0;
                Run(dir);
                Turn();
                if (dir != Vector3.Zero) Roll(true);
                break;
            case EnemyState.stop:
                // Back and forth on the spot.
                dir = -dir;
                Run(dir);
                Turn();
                break;
            case EnemyState.yanJiang:
                StandOnBall(true);
                GoAlong();
                break;
            case EnemyState.louti or EnemyState.huadao or EnemyState.gangGan or EnemyState.shangPo:
                GoAlong();
                break;
        }
    }

    protected override void Enter(PlayerState now)
    {
        base.Enter(now);
        switch (now)
        {
            case PlayerState.run:
                thisTimeCollectNum = World.Dice.Range(LeastShare, MostShare) * maxCollectNum;
                dir = Somewhere(0);
                if (CollectNum < 0.1f) CollectNum = startSnowNum;
                break;
            case PlayerState.louti or PlayerState.huadao or PlayerState.yanJiang or PlayerState.gangGan or PlayerState.shangPo
                when Point is { } point:
                Stand(new(point.X, Place.Y));
                moveItemLenth = item == null ? 0 : Place.Y - item.Transform.Position.Z;
                ani.Set("isRun", true);
                break;
        }
    }

    /// <summary>Where to, on a field.</summary>
    private void Decide()
    {
        timer_changeDir += Clock.Delta;
        var here = Stretch;
        var next = Race.Next(Stretch, 1);
        if (next == here)
        {
            dir = Towards(EndTriggerGameOver.Instance!.Transform.Position);
            return;
        }

        var gap = here.IsField ? next : here;
        if (gap.WayOf(this) is { IsDone: true } way)
        {
            // He has been over there before.
            dir = Towards(new(way.Transform.Position.X, 0, gap.To + 1));
            return;
        }

        if (CollectNum > thisTimeCollectNum)
        {
            // A ride that waits is faster than a way that must be built.
            var free = next.Rides.Find(static ride => ride is { TakesAll: true, IsFree: true });
            if ((free == null ? Point : free.Transform.Position) is { } goal) dir = Towards(goal);
            return;
        }

        var x = Transform.Position.X - groundCenter.X;
        var z = Transform.Position.Z - groundCenter.Z;
        if (MathF.Abs(x) > Aside * sizeGround.X || MathF.Abs(z) > Along * sizeGround.Z) dir = Towards(groundCenter);
        else if (timer_changeDir > ChangeDirEvery)
        {
            timer_changeDir = 0;
            dir = Somewhere(1);
        }
    }

    /// <summary>Nobody stands in the player.</summary>
    private void GiveWay()
    {
        var apart = Place - Race.player.Place;
        var distance = apart.Length();
        if (distance is < 0.01f or > Elbow || Race.player.state is not (PlayerState.idle or PlayerState.run)) return;
        var aside = (apart + new Vector2(apart.Y, -apart.X) * Passing) * ((Elbow / distance - 1) * Yielding);
        Stand(Stretch.Keep(this, Place + aside));
    }

    /// <summary>On with snow, back for more without.</summary>
    private void GoAlong()
    {
        dir = CollectNum > 0 || item is null or { IsDone: true } ? Vector3.UnitZ : -Vector3.UnitZ;
        if (state == EnemyState.shangPo && dir.Z < 0) SlideDown();
        Build();
        Climb();
    }

    private Vector3 Towards(Vector3 goal) => Normal((goal - Transform.Position) with { Y = 0 });

    private Vector3 Somewhere(float mostAhead) => Normal(new(World.Dice.Range(-1f, 1), 0, World.Dice.Range(-1, mostAhead)));

    private static Vector3 Normal(Vector3 way) => way.LengthSquared() > 1e-4f ? Vector3.Normalize(way) : Vector3.Zero;

    private IEnumerator GoOn()
    {
        isWaiting = true;
        yield return Wait.Seconds(StopTime);
        isWaiting = false;
        if (state == EnemyState.stop) state = EnemyState.run;
    }
}
