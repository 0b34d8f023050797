namespace CardRun;

/// <summary>A gate with a number: it changes how far or how fast cards are thrown. Two who run through it together have twice as much of it.</summary>
public sealed class DoorTrigger : Component, ITouched
{
    public int Number;

    /// <summary>It is about the time between two cards.</summary>
    public bool IsRate;

    /// <summary>Sinks when it is used.</summary>
    public Transform Sign = null!;

    /// <summary>Says what it changes.</summary>
    public TextRenderer Caption = null!;

    /// <summary>Nobody gets through both, and they sink together.</summary>
    public DoorTrigger? Beside;

    private readonly List<PlayerController> passed = [];
    private bool isUsed;

    public static float Changed(float range, int by, float least) => by >= 0 ? range + by : Math.Max(range + by, least);

    /// <summary>It sinks, and tells its number.</summary>
    public int AddRange()
    {
        foreach (var door in new[] { this, Beside })
        {
            if (door == null || door.isUsed) continue;
            door.isUsed = true;
            door.Sign.LocalMoveYTo(-7, 0.35f).Ease(Ease.BackIn);
        }

        return Number;
    }

    protected override void OnStart() => Caption.Text = IsRate ? CardRunEnter.ThrowRateStr : CardRunEnter.RangeStr;

    void ITouched.OnRunner(PlayerController runner)
    {
        if (passed.Contains(runner) || Beside != null && Beside.passed.Contains(runner)) return;
        passed.Add(runner);
        var group = runner.Group;
        if (group.singleEntry && group.Runners.Length == 2)
        {
            group.DataEscalation(Number, runner, this);
            return;
        }

        AddRange();
        if (IsRate) group.ThrowRateNotify(runner.throwRate + Number * PlayerController.RateStep);
        else group.Notify(Changed(runner.forwardDistance, Number, runner.minDistance));
        EffectManager.Instance!.PlayLevelUp(runner.Transform.Position, group.Transform);
        AudioManager.Instance!.PlayGate(Number);
    }
}

/// <summary>From here on each throw is two cards.</summary>
public sealed class DualShotTrigger : Component, ITouched
{
    public Transform Sign = null!;
    public TextRenderer Caption = null!;

    protected override void OnStart() => Caption.Text = CardRunEnter.DualShotStr;

    void ITouched.OnRunner(PlayerController runner)
    {
        // Where only one gate of a pair counts, it is for her alone.
        if (runner.isDoubleForm || runner.Group.singleEntry && runner.Get<SalvaorController>() != null) return;
        Sign.LocalMoveYTo(-7, 0.35f).Ease(Ease.BackIn);
        runner.Group.DualShotNotify();
        EffectManager.Instance!.PlayLevelUp(runner.Transform.Position, runner.Group.Transform);
        AudioManager.Instance!.PlaySound(AudioManager.Better);
    }
}

/// <summary>A little more of something, floating over the road.</summary>
public abstract class PickUp : Component, ITouched
{
    void ITouched.OnRunner(PlayerController runner)
    {
        Object.SetActive(false);
        World.Effects.Play("stars", Transform.Position, 0.6f);
        AudioManager.Instance!.PlaySound(AudioManager.Better);
        Take(runner);
    }

    protected abstract void Take(PlayerController runner);

    protected override void OnStart() => Transform.MoveBy(new(0, 0.35f, 0), 0.8f).Ease(Ease.SineInOut).PingPong();
}

public abstract class Upgrade : PickUp
{
    public TextRenderer Caption = null!;

    protected abstract string Says { get; }

    protected override void OnStart()
    {
        base.OnStart();
        Caption.Text = Says;
    }
}

public sealed class ThrowRangeController : Upgrade
{
    protected override string Says => CardRunEnter.RangeStr;

    protected override void Take(PlayerController runner) => runner.Group.Notify(runner.forwardDistance + 1);
}

public sealed class ThrowRateController : Upgrade
{
    protected override string Says => CardRunEnter.ThrowRateStr;

    protected override void Take(PlayerController runner) => runner.Group.ThrowRateNotify(runner.throwRate + PlayerController.RateStep);
}

/// <summary>Nobody counts it; it is only nice to have.</summary>
public sealed class MoneyController : PickUp
{
    protected override void Take(PlayerController runner) { }
}
