namespace DaroVova;

/// <summary>Bounce from trampoline to trampoline and clear the hoops before the other one does.</summary>
public sealed class DaroVovaEnter : LayoutGame<DaroVovaEnter, LevelEnter>
{
    /// <summary>The loudness of the music; the host may set it.</summary>
    public static float bgmVolume = 0.7f;

    protected override string Root => "divivezeri/darovova/prefab/levelcomponents/minigame.prefab";

    /// <summary>What rides on a stack of boxes disturbs neither balls nor hoops.</summary>
    protected override void Separate(Layers layers)
    {
        foreach (var other in new[] { GameDefine.ObjectLayer_Ball, GameDefine.ObjectLayer_LevelPart })
            _ = new CollisionItem(layers.Find(other), layers.Find(GameDefine.ObjectLayer_FololowObj), true);
    }
}
