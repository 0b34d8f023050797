namespace ZevireVirevav;

/// <summary>Tags, layers and names that levels and code agree on.</summary>
public static class NameCode
{
    /// <summary>What breaks blocks.</summary>
    public const string tag1 = "tag1";

    /// <summary>Blocks that stand.</summary>
    public const int LayerL12 = 12;

    /// <summary>Blocks that were hit.</summary>
    public const int LayerL13 = 13;

    /// <summary>Belts.</summary>
    public const int LayerL15 = 15;

    /// <summary>The arm.</summary>
    public const int LayerL16 = 16;

    public const string LPoolGoldCoin = "GoldCoin";
}
