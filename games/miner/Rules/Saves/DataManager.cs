using Morvane;
using static ZaviZaror.EventConfig;

namespace ZaviZaror;

public enum CurState
{
    Play,

    /// <summary>Nobody throws any more.</summary>
    End,
}

/// <summary>What the game knows of the player and of the level on show. Whoever changes a number tells those who show it.</summary>
public sealed class DataManager
{
    private static readonly PerGame<DataManager> One = new(() => new());

    private readonly int[] props = [1, 1, 1, 1];
    private int level = 1, money, hookCount = 1, spins;

    public static DataManager Instance => One.Value;

    /// <summary>How often each of the eight fields of the wheel comes.</summary>
    public int[] branch1 { get; } = [100, 100, 100, 100, 100, 100, 100, 100];

    /// <summary>The same for the wheel with the mystery bags, where money is rare.</summary>
    public int[] branch2 { get; } = [100, 100, 100, 100, 100, 100, 60, 40];

    public CurState CurState { get; set; }

    /// <summary>Hundreds of units a second at which an empty hook comes back.</summary>
    public float defaultSpeed { get; set; } = 10;

    public bool FreePP { get; set; } = true;

    public bool FreeAM { get; set; } = true;

    /// <summary>Pulled up in this level.</summary>
    public int LevelMoney { get; set; }

    /// <summary>What this level asks for.</summary>
    public int TargetMoney { get; set; }

    /// <summary>The next thing that the hook touches is blown up.</summary>
    public bool IsArmed { get; set; }

    /// <summary>How many times its value the next catch pays.</summary>
    public int Multiple { get; set; } = 1;

    public SummaryLevelConfig SummaryLevelConfig { get; set; } = new();

    public OreConfig OreConfig { get; set; } = new();

    public int Level
    {
        get => level;
        set => Set(ref level, value, 1, new RefreshMoneyEvent());
    }

    /// <summary>What the player owns.</summary>
    public int Money
    {
        get => money;
        set => Set(ref money, value, 0, new RefreshMoneyEvent());
    }

    /// <summary>How many throws are left.</summary>
    public int HookCount
    {
        get => hookCount;
        set => Set(ref hookCount, value, 0, new RefreshHookCountEvent());
    }

    /// <summary>Turns of the wheel of fortune.</summary>
    public int lucklySpinCount
    {
        get => spins;
        set => Set(ref spins, value, 0, new RefreshLucklySpinCountEvent());
    }

    public int Prop1 { get => GetProp(1); set => SetProp(1, value); }

    public int Prop2 { get => GetProp(2); set => SetProp(2, value); }

    public int Prop3 { get => GetProp(3); set => SetProp(3, value); }

    public int Prop4 { get => GetProp(4); set => SetProp(4, value); }

    /// <param name="number">1 to 4.</param>
    public int GetProp(int number) => props[number - 1];

    public void SetProp(int number, int count) => Set(ref props[number - 1], count, 0, new RefreshPropEvent());

    /// <summary>As on the first day.</summary>
    public void StartAnew()
    {
        Money = 0;
        for (var number = 1; number <= props.Length; number++) SetProp(number, 1);
        ArchiveLocalRWTool.ClearArchive();
    }

    private static void Set(ref int place, int value, int least, BaseEvent news)
    {
        if (value < least || value == place) return;
        place = value;
        GI.EventCtrl.Tell(news);
    }
}
