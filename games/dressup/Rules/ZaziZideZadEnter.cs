namespace ZaziZideZad;

/// <summary>Poppy runs to the ball, and is muddy from head to foot: lead her to soap and brushes, and past puddles and pigs.</summary>
public sealed class ZaziZideZadEnter : LayoutGame<ZaziZideZadEnter, LevelEnter>, IFTinyNet
{
    private static readonly int[] All =
        [LayerDefine.LAYER_Default, LayerDefine.LAYER_Tigger, LayerDefine.LAYER_PLAYER, LayerDefine.LAYER_OBSTACLE, LayerDefine.LAYER_COLLECTABLE];

    /// <summary>Kept for hosts, which set it for all their games. This one plays its song as it is.</summary>
    public static float bgmVolume = 1;

    protected override string Root => "divivezeri/zazizidezad/prefab/levelcomponents/minigame.prefab";

    /// <summary>Only the runner meets anything: the ground, what lies on it, and the rails beside it.</summary>
    protected override void Separate(Layers layers)
    {
        foreach (var (i, a) in All.Index())
            foreach (var b in All[i..])
                _ = new CollisionItem(a, b, (a, b) is not ((LayerDefine.LAYER_Default or LayerDefine.LAYER_Tigger, LayerDefine.LAYER_PLAYER)
                    or (LayerDefine.LAYER_PLAYER, LayerDefine.LAYER_COLLECTABLE)));
    }
}
