/*
 * Tells the shared loader where a hoop level lies: level 3 is read from lv3.json, its parts from
 * baseAssetPath.
 */
namespace DaroVova;

public sealed class LoadManager : LoadManager<LvList, lvInfo>
{
    protected override string baseAssetPath => "divivezeri/darovova/art/prefabs/common/";

    protected override void LoadAssest(GameSession session, int lv, Action<LvList?> done) =>
        LvList.Load(session, $"divivezeri/darovova/prefab/levelcomponents/lv{lv}.json", baseAssetPath, done);
}
