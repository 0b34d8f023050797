namespace ZavorUzaz;

/// <summary>A level is one piece.</summary>
public sealed class LoadManager : LoadManager<LvList, lvInfo>
{
    protected override string baseAssetPath => "divivezeri/zavoruzaz/prefab/levelcomponents/";

    protected override void LoadAssest(GameSession session, int lv, Action<LvList?> done)
    {
        var list = new LvList { mLvInfo = [new($"Part_{lv}", 0, Vector3.Zero, Vector3.Zero, Vector3.One, 0)] };
        list.LoadPieces(session, baseAssetPath, () => done(list));
    }
}
