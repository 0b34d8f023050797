using Quib;

namespace DiviveZeri.JaroNodeRope.QuibG
{
    public sealed class QuibGame : QuibRoot<QuibGame>
    {
        public override QuibCopy Copy { get; } = new("JaroNodeRope") { Languages = new("zh", "en", "en", "en") };
    }
}

namespace DiviveZeri.JaroNodeRope
{
    /// <summary>Build a tower of joints and beams up to the landing stage.</summary>
    public sealed class NodeRopeEnter : QuibEnter<NodeRopeEnter>
    {
        protected override string[] AssetsOf(int level) => ["divivezeri/jaronoderope/entry.prefab"];
    }
}
