namespace ZevireVirevav;

/// <summary>Tags, layers and names that levels and code agree on.</summary>
public static class NameCode
{
    /// <summary>What breaks blocks.</summary>
    public const string tag1 = "tag1";

    // Free for levels.
    public const string tag2 = "tag2";
    public const string tag3 = "tag3";
    public const string tag4 = "tag4";
    public const string tag5 = "tag5";

    public const int LayerDefault = 0;
    public const int LayerTransparentFX = 1;
    public const int LayerIgnoreRaycast = 2;
    public const int LayerGround = 3;
    public const int LayerWater = 4;
    public const int LayerUI = 5;

    /// <summary>Blocks that stand.</summary>
    public const int LayerL12 = 12;

    /// <summary>Blocks that were hit.</summary>
    public const int LayerL13 = 13;

    public const int LayerL14 = 14;

    /// <summary>Belts.</summary>
    public const int LayerL15 = 15;

    /// <summary>The arm.</summary>
    public const int LayerL16 = 16;

    public const string LPoolGoldCoin = "GoldCoin";
    public const string Conveyor = "Conveyor";
    public const string ConveyorRight = "ConveyorRight";
}
