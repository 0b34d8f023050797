namespace VoduduvIdevar;

/// <summary>
/// A part of the snake. It feels with a trigger that is a little wider than the part what it lies on, and holds as much as the first ground
/// that it touches allows.
/// </summary>
public abstract class SnakePart : Component, ITriggerHooks
{
    private readonly List<Collider> grounds = [];

    public Snake snakeController = null!;
    public Collider contactTrigger = null!;

    [NotStored] public ChainNode Node = new();

    public bool isConnectGround { get; private set; }

    /// <summary>What it adds to the support now.</summary>
    public int connectCount { get; private set; }

    protected static LevelGameController Level => LevelGameController.Instance!;

    protected virtual bool IsNumb => snakeController.isDead;

    public void InitContactCount()
    {
        grounds.Clear();
        isConnectGround = false;
        connectCount = 0;
    }

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (WeightOf(other.Object.Tag) > 0)
        {
            grounds.Add(other);
            Count();
        }

        if (!IsNumb) Meet(other);
    }

    void ITriggerHooks.OnTriggerStay(Collider other)
    {
        if (IsNumb || Level.isGameOver) return;
        if (other.Object.Tag == Tags.deadly) Burn();
        Stay(other);
    }

    void ITriggerHooks.OnTriggerExit(Collider other)
    {
        if (grounds.Remove(other)) Count();
        Leave(other);
    }

    /// <summary>What holds it now. Grounds that have vanished hold nobody.</summary>
    public void Count()
    {
        grounds.RemoveAll(static ground => ground == null || !ground.Enabled);
        var weight = grounds.Count > 0 ? WeightOf(grounds[0].Object.Tag) : 0;
        var more = weight - connectCount;
        isConnectGround = weight > 0;
        connectCount = weight;
        if (more != 0) snakeController.ChangeContactGroundCount(more);
    }

    protected abstract int WeightOf(string tag);

    protected virtual void Meet(Collider other)
    {
        if (other.Object.Tag == Tags.finish) Level.GameWin();
        else if (other.Object.Tag == Tags.deadly) Burn();
    }

    protected virtual void Stay(Collider other) { }

    protected virtual void Leave(Collider other) { }

    /// <summary>Whether a blade cuts just now; it does so once.</summary>
    protected static bool IsCutBy(Collider blade)
    {
        if (blade.GetAbove<Guillotine>() is { IsDestroyed: false } guillotine)
        {
            if (!guillotine.canCut) return false;
            guillotine.canCut = false;
            return true;
        }

        if (blade.GetAbove<Hob>() is not { IsDestroyed: false, canCut: true } wheel) return false;
        wheel.canCut = false;
        return true;
    }

    private void Burn()
    {
        if (snakeController.isFly) return;
        snakeController.Die(Loss.Burnt);
    }
}

/// <summary>Eats, is blown, and holds more than any other part.</summary>
public sealed class SnakeHead : SnakePart
{
    private const float StillInWind = 0.5f;

    protected override int WeightOf(string tag) => tag switch { Tags.ground => 3, Tags.doubleGround => 4, Tags.vanishing => 5, _ => 0 };

    public void DelayExitWind()
    {
        if (!snakeController.isInWind) return;
        snakeController.isInWind = false;
        Level.SwitchToGameCamera(1);
    }

    protected override void Meet(Collider other)
    {
        switch (other.Object.Tag)
        {
            case Tags.food:
                snakeController.Eat(other.Object);
                break;
            case Tags.blade:
                if (IsCutBy(other)) snakeController.CutSnake(2);
                break;
            case Tags.wind:
                snakeController.isInWind = true;
                Level.SwitchToFlyCamera(1);
                break;
            default:
                base.Meet(other);
                break;
        }
    }

    protected override void Stay(Collider other)
    {
        if (other.Object.Tag != Tags.wind) return;
        snakeController.isInWind = true;
        CancelCalls(nameof(DelayExitWind));
    }

    protected override void Leave(Collider other)
    {
        if (other.Object.Tag == Tags.wind) CallLater(nameof(DelayExitWind), StillInWind);
    }
}

public sealed class SnakeBody : SnakePart
{
    /// <summary>Its place behind the head.</summary>
    public int bodyIndex;

    /// <summary>It was cut off.</summary>
    [NotStored] public bool isDead;

    protected override bool IsNumb => isDead || base.IsNumb;

    protected override int WeightOf(string tag) =>
        isDead ? 0 : tag switch { Tags.ground or Tags.deadlyGround => 1, Tags.doubleGround => 2, Tags.vanishing => 4, _ => 0 };

    protected override void Meet(Collider other)
    {
        if (other.Object.Tag != Tags.blade) base.Meet(other);
        else if (IsCutBy(other)) snakeController.CutSnake(bodyIndex < 3 ? 2 : bodyIndex);
    }
}

/// <summary>What things of a level are to the snake.</summary>
public static class Tags
{
    public const string ground = "tag1", food = "tag2", finish = "tag3", deadly = "tag4", deadlyGround = "tag5", blade = "tag6", wind = "tag7", own = "tag8",
        doubleGround = "tag9", vanishing = "tag10";
}

/// <summary>How it ended.</summary>
public enum Loss
{
    None,
    Cut,
    Burnt,

    /// <summary>The cook is back.</summary>
    Caught,
}
