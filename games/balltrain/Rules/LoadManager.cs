/*
 * Loads a level as a list with a single piece, so that level 7 asks for Part_7.
 */
namespace ZavorUzaz;

/// <summary>A level is one piece.</summary>
public sealed class LoadManager : LoadManager<LvList, lvInfo>
{
    protected override string baseAssetPath => "divivezeri/zavoruzaz/prefab/levelcomponents/";

    protected override void LoadAssest(GameSession session, int lv, Action<LvList?> done)
    {
        var list = new LvList { mLvInfo = [new() { mName = $"Part_{lv}" }] };
        // When nothing was loaded the asset map stays empty, and the caller gets null.
        list.LoadPieces(session, baseAssetPath, () => done(list.assetMap.Count > 0 ? list : null));
    }
}
