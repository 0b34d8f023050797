namespace ZavorUzaz;

/// <summary>Turn a tube under a train of hopping penguins, so that they always land on something good.</summary>
public sealed class ZavorUzazEnter : LayoutGame<ZavorUzazEnter, LevelEnter>, IFTinyNet
{
    private const int Default = LayerDefine.LAYER_Default, Ground = LayerDefine.LAYER_Collider, Fever = LayerDefine.LAYER_Fever,
        Ball = LayerDefine.LAYER_Ball, EndBox = LayerDefine.LAYER_EndBox;

    private static readonly (int, int)[] Apart =
    [
        (Default, Default), (Default, Ground), (Default, Fever), (Default, Ball), (Default, EndBox), (Ground, Ground), (Ground, Fever), (Ground, Ball),
        (Ground, EndBox), (Fever, Fever), (Fever, Ball), (Fever, EndBox), (EndBox, EndBox),
    ];

    /// <summary>Kept for hosts, which set it for all their games. This one plays its song as it is.</summary>
    public static float bgmVolume = 1;

    protected override string Root => "divivezeri/zavoruzaz/prefab/levelcomponents/minigame.prefab";

    /// <summary>Balls touch nothing but each other and the box at the end; where they land is found by rays.</summary>
    protected override void Separate(Layers layers)
    {
        foreach (var (a, b) in Apart) _ = new CollisionItem(a, b, true);
    }
}
