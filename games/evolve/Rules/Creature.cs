namespace GrowArena;

/// <summary>What the player, his rivals and the boss have in common: they walk, bite what stands in their way, and swallow what is smaller.</summary>
public abstract class Creature : Component
{
    /// <summary>What the rules call 1, in units of the world.</summary>
    public const float Unit = 3.2f;

    /// <summary>A full-grown one.</summary>
    public const float Height = 1.3f * Unit;

    /// <summary>So much higher its number stands.</summary>
    public const float CrownShare = 1.12f;

    protected const float EatTime = 0.3f, Swallowed = 0.1f;

    private const float PoisonTime = 0.5f, PoisonPace = 0.7f, HitTime = 0.2f, BiteTime = 0.5f, BodyShare = 0.3f;

    /// <summary>Where it swallows.</summary>
    public Transform mouthTrans = null!;

    /// <summary>Of the burst in which it goes.</summary>
    public Color desColor = Color.White;

    public float moveSpeed = 1;

    /// <summary>Seconds from bite to bite.</summary>
    public float coldTime = 0.5f;

    private float timer, biting;
    private bool hasHit;
    private string motion = "";

    [field: NotStored] public int level { get; set; }
    [field: NotStored] public int damage { get; protected set; } = 5;
    public bool isDead { get; protected set; }
    public bool canAttack { get; private set; } = true;
    public bool isAttack { get; protected set; }
    public bool isEatPoison => slowDownTimer > 0;
    public float slowDownTimer { get; private set; }
    public Obstacle? obstacle { get; private set; }
    public LevelPanel? levelPanel { get; private set; }

    private NumberText? addText, reduceText;

    public float Radius => BodyShare * Height * Transform.LocalScale.X;

    /// <summary>Where the number stands.</summary>
    public Vector3 Crown => Transform.Position + new Vector3(0, Height * Transform.LocalScale.Y * CrownShare, 0);

    protected static ArenaGameManager Game => ArenaGameManager.Instance!;

    protected abstract ClipPlayer Anim { get; }

    /// <summary>Degrees from straight ahead within which it bites.</summary>
    protected abstract float BiteAngle { get; }

    protected abstract int Most { get; }

    public void EatPoison()
    {
        slowDownTimer = PoisonTime;
        Object.Feel(Mood.Sad);
        CallLater(() => Object.Feel(Mood.Usual), PoisonTime);
    }

    public virtual void LevelUp(int value)
    {
        var before = level;
        level = Math.Clamp(level + value, 0, Most);
        // Who has nothing left loses nothing.
        if (levelPanel == null || level == before && value != 0) return;
        levelPanel.Transform.PunchScale(new(0.25f), 0.25f);
        (value < 0 ? reduceText : addText)!.ShowText(value);
    }

    /// <summary>Its number goes with it.</summary>
    public void DropPanel()
    {
        if (levelPanel == null) return;
        levelPanel.Object.Destroy();
        addText!.Leave();
        reduceText!.Leave();
        levelPanel = null;
    }

    /// <summary>From now on one sees how large it is, and what it wins and loses.</summary>
    /// <param name="anchor">Where the number stands.</param>
    protected void TakePanel(Transform anchor)
    {
        var screen = UIGame.Instance!;
        levelPanel = screen.GetLevelPanel();
        addText = screen.GetNumberText();
        reduceText = screen.GetNumberText();
        levelPanel.SetPanel(anchor, this as Player, this as Enemy);
        addText.Init(levelPanel.Transform);
        reduceText.Init(levelPanel.Transform);
    }

    /// <summary>Runs on with what it has begun to bite, and gets ready for the next bite.</summary>
    protected void StepBite(float seconds)
    {
        slowDownTimer = Math.Max(0, slowDownTimer - seconds);
        if (!isAttack)
        {
            if (!canAttack && (timer += seconds) >= coldTime)
            {
                timer = 0;
                canAttack = true;
            }

            return;
        }

        biting += seconds;
        if (!hasHit && biting >= HitTime)
        {
            hasHit = true;
            Attack();
        }

        if (biting >= BiteTime) AttackOver();
    }

    /// <summary>The moment in which the teeth close.</summary>
    public virtual void Attack()
    {
        var bitten = obstacle;
        var isPlayer = this is Player;
        obstacle = null;
        if (bitten is { IsDestroyed: false }) bitten.BeAttacked(damage, isPlayer, mouthTrans);
    }

    public virtual void AttackOver() => isAttack = false;

    protected virtual void BeginBite(Obstacle at)
    {
        isAttack = true;
        canAttack = false;
        obstacle = at;
        biting = 0;
        hasHit = false;
        Play("punch");
    }

    /// <summary>A step straight ahead, round what stands firm. Returns how far it came.</summary>
    protected float Walk(float speed, float seconds)
    {
        var pace = isEatPoison ? PoisonPace : 1;
        var before = Transform.Position;
        var next = before + Transform.Forward * (speed * pace * Unit * seconds);
        foreach (var thing in ItemManager.Instance!.things)
        {
            if (thing is not Obstacle { IsFirm: true }) continue;
            var way = next - thing.Transform.Position;
            way.Y = 0;
            var length = way.Length();
            var least = Radius * 0.8f + thing.Radius;
            if (length < least && length > 0.001f) next += way * ((least - length) / length);
        }

        next.Y = 0;
        Transform.Position = next;
        Anim.Speed = pace;
        return Vector3.Distance(before, next);
    }

    /// <summary>Looks at all that is within its reach: food is eaten, flowers are trampled, hard things bitten.</summary>
    protected void TouchThings(bool isPushing)
    {
        var things = ItemManager.Instance!.things;
        for (var i = things.Count - 1; i >= 0; i--)
        {
            if (i >= things.Count) continue;
            var thing = things[i];
            var way = thing.Transform.Position - Transform.Position;
            way.Y = 0;
            var reach = Radius + thing.Radius;
            if (way.LengthSquared() > reach * reach) continue;
            switch (thing)
            {
                case Food { isBased: false, isDead: false } food:
                    food.BeEat(mouthTrans, this is Player);
                    break;
                case Obstacle { type: ObstacleType.Destroy } soft:
                    soft.Trample(this is Player);
                    break;
                case Obstacle { IsFirm: true } hard when canAttack && !isAttack && (isPushing || Maths.Angle(Transform.Forward, way) <= BiteAngle):
                    BeginBite(hard);
                    break;
            }
        }
    }

    /// <summary>Goes down a throat.</summary>
    protected void Vanish(Transform mouth, Action done)
    {
        Anim.Stop();
        Object.Feel(Mood.Scared);
        Transform.SetParent(mouth);
        Transform.ScaleTo(Transform.LocalScale * Swallowed, EatTime).Ease(Ease.Linear);
        Transform.LocalMoveTo(Vector3.Zero, EatTime).Ease(Ease.Linear).OnDone(done);
    }

    protected void Play(string next, float blend = 0.12f)
    {
        if (motion == next && next != "punch") return;
        motion = next;
        Anim.Play(next, blend);
    }

    /// <summary>Another figure has taken over.</summary>
    protected void ForgetMotion() => motion = "";
}
