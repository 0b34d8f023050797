/*
 * Loads a level's layout from the JSON file with its number, such as lv3.json for level 3.
 */
namespace ZaziZideZad;

public sealed class LoadManager : LoadManager<LvList, lvInfo>
{
    protected override string baseAssetPath => "divivezeri/zazizidezad/art/prefabs/common/";

    protected override void LoadAssest(GameSession session, int lv, Action<LvList?> done) =>
        LvList.Load(session, $"divivezeri/zazizidezad/prefab/levelcomponents/lv{lv}.json", baseAssetPath, done);
}
