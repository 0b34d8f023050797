/*
 * Holds four numbers that several parts of the game read and change, and tells listeners when one
 * is set. Coins and the rope material are kept in the device's preferences, while the level and
 * the steps live in the running ZedovaVuvavuGame, which must exist before they are touched.
 * SubscriptionManager stands apart from this: it is a plain counter that shows whether anything
 * still holds on to its owner.
 */
namespace ZedovaVuvavuMiniGame;

/// <summary>Numbers that the game and its menus share. Whoever wants to show one hears of each change.</summary>
public static class BrenloGameUtilities
{
    /// <summary>
    /// The position decides what a list is for: 0 coins, 1 level, 2 rope material, 3 steps. The
    /// accessors and setters below use the same numbers and must change together.
    /// </summary>
    private static readonly PerGame<Listeners[]> Events = new(() => [new(), new(), new(), new()]);

    public static event Action<int>? OnChangeCoin
    {
        add => Add(0, value);
        remove => Remove(0, value);
    }

    public static event Action<int>? OnChangeCurrentLevel
    {
        add => Add(1, value);
        remove => Remove(1, value);
    }

    public static event Action<int>? OnChangeMaterialRope
    {
        add => Add(2, value);
        remove => Remove(2, value);
    }

    public static event Action<int>? OnChangeCurrentNumberOfSteps
    {
        add => Add(3, value);
        remove => Remove(3, value);
    }

    public static int CoinGame
    {
        get => Kept.GetInt("RU_COIN");
        set
        {
            // Stored before anyone is told, so a listener that reads the property gets the new
            // value. Setting the same value again tells them too; the other setters work alike.
            Kept.Set("RU_COIN", value);
            Events.Value[0].Tell<Action<int>>(listener => listener(value));
        }
    }

    public static int LevelCurrent
    {
        get => ZedovaVuvavuGame.instance!._levelCurrent;
        set
        {
            ZedovaVuvavuGame.instance!._levelCurrent = value;
            Events.Value[1].Tell<Action<int>>(listener => listener(value));
        }
    }

    public static int MaterialRopeCurrent
    {
        get => Kept.GetInt("RU_MaterialRopeCurrent");
        set
        {
            Kept.Set("RU_MaterialRopeCurrent", value);
            Events.Value[2].Tell<Action<int>>(listener => listener(value));
        }
    }

    public static int NumberOfStepsCurrent
    {
        get => ZedovaVuvavuGame.instance!.numberOfSteps;
        set
        {
            ZedovaVuvavuGame.instance!.numberOfSteps = value;
            Events.Value[3].Tell<Action<int>>(listener => listener(value));
        }
    }

    private static Engine.Preferences Kept => World.Current.Device.Preferences;

    private static void Add(int number, Action<int>? call)
    {
        // Adding or removing null is let pass without effect, as with an ordinary event.
        if (call is not null) Events.Value[number].Add(call);
    }

    private static void Remove(int number, Action<int>? call)
    {
        if (call is not null) Events.Value[number].Remove(call);
    }
}

/// <summary>Counts who is using something.</summary>
public sealed class SubscriptionManager
{
    private bool debug;
    private string name = "";

    public bool isBusy { get; private set; }

    public int subsCount
    {
        get;
        set
        {
            field = value;
            // Follows the count on each set: 0 means free, and any other number busy.
            isBusy = value != 0;
            // The count and the flag are already up to date here; only the coloured log line
            // depends on debugging.
            if (!debug) return;
            var color = isBusy ? new Color(1, 0, 0) : new Color(0, 1, 0);
            Log.Info($"{StringColor.Color(name, new Color(0, 1, 1))} | {StringColor.Color(isBusy.ToString(), color)} | {StringColor.Color($"{value}", color)}");
        }
    }

    public void DebugMode(bool isOn, string name) => (debug, this.name) = (isOn, name);
}

public interface ISubscriptionManager
{
    SubscriptionManager subscriptionManager { get; }
}
