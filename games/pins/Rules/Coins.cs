using Quib;

namespace DiviveZeri.JaroPinPuzzle.Level;

/// <summary>Golden, or asleep: then it counts for nothing until a golden one touches it.</summary>
public sealed class YuanbaoLevel_Coin : YuanbaoLevel_Base, IContactHooks
{
    private const float Nudge = 10;

    public Body2D? rb;
    public SpriteRenderer? look;
    public Sprite? awake;
    public Sprite? asleep;

    /// <summary>How far it wakes others.</summary>
    public float activeRaius = 0.5f;

    /// <summary>The cup that it is in.</summary>
    public YuanbaoLevel_Collector? collector;

    /// <summary>It was taken out of the level.</summary>
    public bool isOut;

    /// <summary>It lies somewhere for good: the level no longer counts on it.</summary>
    public bool isSleeping { get; private set; }

    public bool isCollected => collector != null;

    /// <summary>It sleeps.</summary>
    public bool isInActive { get; private set; }

    /// <summary>As new, after it was lent again.</summary>
    public void OnGen()
    {
        collector = null;
        isOut = false;
        isSleeping = false;
        isInActive = false;
        look!.Sprite = awake;
        rb!.Kind = BodyKind.Dynamic;
    }

    public void SetAsInActive(bool asleepNow, bool fromGen)
    {
        if (isInActive == asleepNow) return;
        isInActive = asleepNow;
        look!.Sprite = asleepNow ? asleep : awake;
        if (asleepNow) return;
        if (!fromGen) this.CallLater(() => Root.Manager<QuibSfxMgr>()!.PlaySfxForAWhile($"BallActivate-00{World.Dice.Range(1, 5)}", 1, false),
            World.Dice.Value * 0.15f);
        ActiveNear();
    }

    public void SetSleep(bool sleep)
    {
        if (isOut || isCollected || isSleeping == sleep) return;
        isSleeping = sleep;
        if (sleep) Level.CoinSleep(this);
        else Level.CoinAwake(this);
    }

    /// <summary>It has left the level.</summary>
    public void SetOut()
    {
        if (!isOut) Level.CoinOut(this);
    }

    /// <summary>All that sleep beside it wake up, and wake others.</summary>
    public void ActiveNear()
    {
        // Each wakes others before it is done with its own list.
        var found = World.Physics2D.OverlapAll(Probe.Ball(activeRaius), Transform.Position, 1 << Layer.Coin);
        foreach (var collider in found)
            if (collider.Get<YuanbaoLevel_Coin>() is { isInActive: true } other) other.SetAsInActive(false, false);
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (isOut || contact.OtherObject.Layer != Layer.Coin || !Root.running || contact.OtherObject.Get<YuanbaoLevel_Coin>() is not { } other) return;
        if (isCollected && !other.isCollected) collector!.Collect(other);
        if (!isInActive || other.isInActive) return;
        SetAsInActive(false, false);
        rb!.AddForceAt(contact.Normal * -Nudge, contact.Point);
        other.rb!.AddForceAt(contact.Normal * Nudge, contact.Point);
        Root.Manager<VibrationMgr>()!.PlayPreset(HapticType.SoftImpact);
    }
}

/// <summary>A cup. Coins in it take others in, and it sinks as it fills.</summary>
public sealed class YuanbaoLevel_Collector : YuanbaoLevel_Base, IContactHooks
{
    private static readonly Color Done = new(0.2f, 0.6f, 0.3f);

    private readonly List<YuanbaoLevel_Coin> coinsCollected = [];
    private Vector3 initPos;
    private const float Bite = 0.09f;

    /// <summary>So near to the middle of the cup lies a coin that may go (squared).</summary>
    private const float Deep = 2;

    private const int Mouthful = 10;

    private float curRatio;
    private float nextBite;
    private int removeIndex;

    public Body2D? rb;

    /// <summary>Its walls.</summary>
    public EdgeCollider2D? edgeCol;

    /// <summary>What it is once it flies through the air.</summary>
    public CapsuleCollider2D? capCol;

    /// <summary>Hears of what falls in.</summary>
    public JaroPinPuzzle_SubTrigger? subTrigger;

    /// <summary>Below it: coins that get there are gone.</summary>
    public JaroPinPuzzle_SubTrigger? subTrigger2;

    public TextRenderer? percentText;

    /// <summary>Whose belly it is. The fuller, the happier.</summary>
    public SceneObject? pig;

    /// <summary>How far it sinks.</summary>
    public float depth = 1;

    /// <summary>So many coins lie in it before old ones make room.</summary>
    public int targetCollctCount = 55;

    public bool isBombed { get; private set; }

    /// <summary>How full it is; 1 for its share of the coins that are needed.</summary>
    public float percent { get; private set; }

    public void Collect(YuanbaoLevel_Coin coin)
    {
        if (coin.isCollected || coin.isOut) return;
        if (coin.isInActive) coin.SetAsInActive(false, false);
        coin.collector = this;
        coinsCollected.Add(coin);
        // Thirty a second: each for itself is soft.
        if (Root.Manager<QuibSfxMgr>()!.PlaySfxForAWhile($"Coins{World.Dice.Range(2, 7)}", 1, false) is { } clink) clink.Volume = 0.55f;
        Root.Manager<VibrationMgr>()!.PlayPreset(HapticType.LightImpact);
        if (coinsCollected.Count % Mouthful == 0) World.Sounds.Play("gulp", 0.6f);
        var level = Level;
        percent = coinsCollected.Count * level.collectors.Count / (float)level.config.targetCoin;
        MakeRoom(level);
        level.Collect();
        if (level.collectedCount == level.config.targetCoin) World.Sounds.Play("burp", 0.7f);
        foreach (var cup in level.collectors) cup.ShowPercent();
        Chew();
    }

    /// <summary>It is the same for all cups of a level.</summary>
    public void ShowPercent()
    {
        var level = Level;
        var share = level.collectedCount * 100 / Math.Max(1, level.config.targetCoin);
        percentText!.Text = $"{share}%";
        percentText.Color = share >= 100 ? Done : Look.Ink;
        if (pig != null && !isBombed) pig.Feel(share > 0 ? Mood.Grin : Mood.Smile);
    }

    /// <summary>Only the picture moves, not what the coins lie in.</summary>
    private void Chew()
    {
        if (pig == null || Clock.Time < nextBite) return;
        nextBite = Clock.Time + 2 * Bite;
        pig.Transform.ScaleTo(new Vector3(1.05f, 0.95f, 1), Bite).Ease(Ease.SineInOut).PingPong(2);
    }

    /// <summary>A bomb throws it away.</summary>
    public void Blow(Vector3 push)
    {
        isBombed = true;
        rb!.Kind = BodyKind.Dynamic;
        (edgeCol!.Enabled, capCol!.Enabled) = (false, true);
        rb.Velocity = push;
        rb.Spin = new(0, 0, 180 + 180 * World.Dice.Value);
        if (pig != null) pig.Feel(Mood.Scared);
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (Root.running && contact.OtherObject.Get<YuanbaoLevel_Coin>() is { isOut: false, isCollected: false, isInActive: false } coin) Collect(coin);
    }

    protected override void OnCreate()
    {
        initPos = Transform.Position;
        subTrigger2!.onZoneEnter += other =>
        {
            if (Root.running && other.GetAbove<YuanbaoLevel_Coin>() is { isOut: false } coin) Level.DestoryCoin(coin);
        };
        subTrigger!.onZoneEnter += other =>
        {
            if (!Root.running) return;
            if (other.GetAbove<YuanbaoLevel_Bomb>() is { } bomb) bomb.OnFunc();
            else if (other.GetAbove<YuanbaoLevel_Coin>() is { isInActive: true, isOut: false } sleeper)
            {
                Root.Manager<QuibVfxMgr>()!.PlayVfxForAWhile("SmokeDestroying", 1, sleeper.Transform.Position);
                Root.Manager<QuibSfxMgr>()!.PlaySfxForAWhile("BallDestroy", 1, false);
                Level.DestoryCoin(sleeper);
            }
        };
    }

    protected override void OnFixedUpdate()
    {
        if (!Root.running || isBombed) return;
        var target = (curRatio + percent) * 0.5f;
        if (MathF.Abs(target - curRatio) < 0.001f) return;
        curRatio = Maths.Blend(curRatio, target, Clock.FixedStep * 10);
        Transform.Position = initPos - new Vector3(0, depth * Math.Clamp(curRatio, 0, 1), 0);
    }

    /// <summary>The next coin that may go, if one lies deep enough.</summary>
    public YuanbaoLevel_Coin? GetFirst()
    {
        for (var i = removeIndex; i < coinsCollected.Count; i++)
        {
            var coin = coinsCollected[i];
            if (coin.isOut || !coin.Object.IsActive || Vector3.DistanceSquared(coin.Transform.Position, Transform.Position) >= Deep) continue;
            removeIndex = i;
            return coin;
        }

        return null;
    }

    /// <summary>One wants to see it fill. Only then old coins go, the more the fuller it is.</summary>
    private void MakeRoom(YuanbaoQuibLevel level)
    {
        var fill = (coinsCollected.Count - removeIndex) / (float)targetCollctCount;
        for (var gone = (int)MathF.Ceiling(fill) - 1; gone > 0; gone--)
            if (GetFirst() is var old && old != null) level.DestoryCollectedCoin(old, false);
    }
}

/// <summary>Somebody who watches, and is glad or sad in the end.</summary>
public sealed class YuanbaoLevel_Friend : YuanbaoLevel_Base
{
    public Clip? cheer;
    public Clip? moan;

    public void End(bool isWon)
    {
        Object.Feel(isWon ? Mood.Grin : Mood.Sad);
        Get<ClipPlayer>()!.Play((isWon ? cheer : moan)!);
    }
}

/// <summary>Tells what its object touches to whoever is responsible.</summary>
public sealed class JaroPinPuzzle_SubTrigger : QuibMono, ITriggerHooks, IContactHooks
{
    public Action<Collider>? onZoneEnter;
    public Action<Contact>? onContactEnter;

    void ITriggerHooks.OnTriggerEnter(Collider other) => onZoneEnter.Tell(other);

    void IContactHooks.OnContactEnter(Contact contact) => onContactEnter.Tell(contact);
}

/// <summary>Whatever coin gets here is out of the game.</summary>
public sealed class YuanbaoLevel_Outer : YuanbaoLevel_Base, ITriggerHooks
{
    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (Root.running && other.GetAbove<YuanbaoLevel_Coin>() is { } coin) coin.SetOut();
    }
}

/// <summary>Coins that fall into it are lost; it sets bombs off unless it is their end.</summary>
public sealed class YuanbaoLevel_End : YuanbaoLevel_Base, ITriggerHooks
{
    /// <summary>It turns them against each other.</summary>
    public List<Transform> rolls = [];

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (!Root.running) return;
        if (other.GetAbove<YuanbaoLevel_Bomb>() is { } bomb) bomb.OnFunc();
        else if (other.GetAbove<YuanbaoLevel_Coin>() is { isOut: false, isCollected: false } coin) Level.DestoryCoin(coin);
    }

    protected override void OnUpdate()
    {
        for (var i = 0; i < rolls.Count; i++) rolls[i].LocalEuler = new(0, 0, (i % 2 == 0 ? 160 : -160) * Clock.Time);
    }
}
