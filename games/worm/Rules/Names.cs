/*
 * Ties the game to the engine: the root supplies its name, languages and haptic gap, and the entry
 * names one prefab whatever the level number.
 */
using Quib;

namespace DiviveZeri.JaroGridWorm.QuibG
{
    public sealed class QuibGame : QuibRoot<QuibGame>
    {
        public override QuibCopy Copy { get; } = new("JaroGridWorm") { Languages = new("zh", "en", "en", "en"), HapticGap = 0.15f };
    }
}

namespace DiviveZeri.JaroGridWorm
{
    /// <summary>Crawl home over gaps, boxes and your own back.</summary>
    public sealed class GridWormEnter : QuibEnter<GridWormEnter>
    {
        protected override string[] AssetsOf(int level) => ["divivezeri/jarogridworm/entry.prefab"];
    }
}
