namespace BriskShuiGuanNew;

/// <summary>The gardener's patience: each turn takes a little of it, and the garden is lost when none is left.</summary>
public sealed class TurnBudget : Component
{
    /// <summary>After the last turn the water may still reach every tree.</summary>
    private const float LastWater = 6;

    /// <summary>How many turns the garden allows.</summary>
    public int Most;

    /// <summary>How often each piece is to be turned, row by row with a blank between, for players who show how it goes.</summary>
    public string Solution = "";

    private int used;

    /// <summary>For one more turn. A garden without a budget allows any.</summary>
    public static bool Take()
    {
        var budget = Only<TurnBudget>.Instance;
        return budget == null || budget.TakeOne();
    }

    protected override void OnCreate() => Only<TurnBudget>.Instance = this;

    private bool TakeOne()
    {
        if (used == Most) return false;
        used++;
        Get<GoalBar>()!.Value = 1 - used / (float)Most;
        if (used == Most) CallLater(EndIfDry, LastWater);
        return true;
    }

    private static void EndIfDry()
    {
        var trees = Script.GameCore.Level.BriskShuiGuanNewLevel.Instance!.Checker!;
        if (trees.nooftrees != trees.connectingtrees) BriskShuiGuanNewEnter.Instance.Fail();
    }
}
