namespace Engine;

/// <summary>The 32 layers of a world: their names, and which of them touch each other.</summary>
public sealed class Layers
{
    public const int Count = 32;

    private static readonly string[] FirstNames =
        ["Default", "TransparentFX", "Ignore Raycast", "Battle", "Water", "UI", "Terrain", "Weapon"];

    /// <summary>The parts of battle cards, and what is photographed of them.</summary>
    private static readonly string[] CardNames = ["BattleActorModelBg", "BattleActorModel", "BattleActorEffect", "Snapshot"];

    private const int FirstOfCards = 20;

    private readonly string[] names =
    [
        .. Enumerable.Range(0, Count).Select(i =>
            i < FirstNames.Length ? FirstNames[i] : i is >= FirstOfCards and < FirstOfCards + 4 ? CardNames[i - FirstOfCards] : $"L{i}"),
    ];
    private readonly uint[] touching = Enumerable.Repeat(uint.MaxValue, Count).ToArray();

    /// <summary>Rises when other layers touch.</summary>
    internal int Version { get; private set; }

    public string this[int layer]
    {
        get => names[layer];
        set => names[layer] = value;
    }

    /// <summary>The number of a name, or -1.</summary>
    public int Find(string name) => Array.IndexOf(names, name);

    /// <summary>A mask with a bit for each named layer.</summary>
    public int Mask(params ReadOnlySpan<string> layers)
    {
        var mask = 0;
        foreach (var name in layers)
            if (Find(name) is >= 0 and var layer) mask |= 1 << layer;
        return mask;
    }

    public bool Touch(int a, int b) => (touching[a] & 1u << b) != 0;

    public void SetTouch(int a, int b, bool touch)
    {
        if (Touch(a, b) == touch) return;
        Version++;
        touching[a] = touch ? touching[a] | 1u << b : touching[a] & ~(1u << b);
        touching[b] = touch ? touching[b] | 1u << a : touching[b] & ~(1u << a);
    }
}
