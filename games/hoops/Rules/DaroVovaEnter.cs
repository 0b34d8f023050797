namespace DaroVova;

/// <summary>Bounce from trampoline to trampoline and clear the hoops before the other one does.</summary>
public sealed class DaroVovaEnter : GameEntry<DaroVovaEnter>
{
    /// <summary>The loudness of the music; the host may set it.</summary>
    public static float bgmVolume = 0.7f;

    public LevelEnter? curLevelEnter { get; private set; }

    /// <summary>The pieces of a level come after its root.</summary>
    protected override bool LoadsMore => true;

    protected override object[] ResultOf(bool won) => [won, won ? 100 : 51];

    protected override string[] AssetsOf(int level) => ["divivezeri/darovova/prefab/levelcomponents/minigame.prefab"];

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        // What rides on a stack of boxes disturbs neither balls nor hoops.
        foreach (var other in new[] { GameDefine.ObjectLayer_Ball, GameDefine.ObjectLayer_LevelPart })
            _ = new CollisionItem(world.Layers.Find(other), world.Layers.Find(GameDefine.ObjectLayer_FololowObj), true);
        var root = base.Begin(world, assets);
        curLevelEnter = root.Get<LevelEnter>()!;
        curLevelEnter.StartLoad(levelId);
        return root;
    }

    /// <summary>A running race begins again as it stands there.</summary>
    public override void Reset()
    {
        if (state is not (GAME_STATE.PLAYING or GAME_STATE.PAUSE) || curLevelEnter == null || curLevelEnter.mLvList is null)
        {
            base.Reset();
            return;
        }

        Resume();
        using (World!.Use()) curLevelEnter.GameReSet();
    }

    /// <summary>Who gives up sees the other one win.</summary>
    public override void Fail()
    {
        var hasEnded = isEnd || state == GAME_STATE.FINISH;
        base.Fail();
        if (hasEnded || curLevelEnter == null || curLevelEnter.mLvList is null || World is not { } world) return;
        using (world.Use()) curLevelEnter.GameFail();
    }

    public override void Close()
    {
        curLevelEnter = null;
        base.Close();
    }
}
