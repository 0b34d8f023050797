namespace ZavorUzaz;

/// <summary>Turn a tube under a train of hopping penguins, so that they always land on something good.</summary>
public sealed class ZavorUzazEnter : GameEntry<ZavorUzazEnter>
{
    private const int Default = LayerDefine.LAYER_Default, Ground = LayerDefine.LAYER_Collider, Fever = LayerDefine.LAYER_Fever,
        Ball = LayerDefine.LAYER_Ball, EndBox = LayerDefine.LAYER_EndBox;

    /// <summary>Balls touch nothing but each other and the box at the end; where they land is found by rays.</summary>
    private static readonly (int, int)[] Apart =
    [
        (Default, Default), (Default, Ground), (Default, Fever), (Default, Ball), (Default, EndBox), (Ground, Ground), (Ground, Fever), (Ground, Ball),
        (Ground, EndBox), (Fever, Fever), (Fever, Ball), (Fever, EndBox), (EndBox, EndBox),
    ];

    public LevelEnter? curLevelEnter { get; private set; }

    /// <summary>The course comes after the root.</summary>
    protected override bool LoadsMore => true;

    protected override object[] ResultOf(bool won) => [won, won ? 100 : 51];

    protected override string[] AssetsOf(int level) => ["divivezeri/zavoruzaz/prefab/levelcomponents/minigame.prefab"];

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        foreach (var (a, b) in Apart) _ = new CollisionItem(a, b, true);
        var root = base.Begin(world, assets);
        curLevelEnter = root.Get<LevelEnter>()!;
        curLevelEnter.StartLoad(levelId);
        return root;
    }

    /// <summary>A running course is built again from what is there.</summary>
    public override void Reset()
    {
        if (state is not (GAME_STATE.PLAYING or GAME_STATE.PAUSE) || curLevelEnter == null || curLevelEnter.curPart == null)
        {
            base.Reset();
            return;
        }

        Resume();
        using (World!.Use()) curLevelEnter.GameReSet();
    }

    public override void Fail()
    {
        base.Fail();
        if (curLevelEnter == null || curLevelEnter.curPart == null || World is not { } world) return;
        using (world.Use()) curLevelEnter.GameFail();
    }

    public override void Close()
    {
        curLevelEnter = null;
        base.Close();
    }
}
