using Quib;

namespace DiviveZeri.JaroPlatformDuel.QuibG
{
    public sealed class QuibGame : QuibRoot<QuibGame>
    {
        public override QuibCopy Copy { get; } = new("JaroPlatformDuel") { Languages = new("zh", "en", "en", "en"), SoundGap = 0.03f };
    }
}

namespace DiviveZeri.JaroPlatformDuel
{
    /// <summary>Stand on a narrow block above the shark, and shoot the others off theirs.</summary>
    public sealed class PlatformDuelEnter : QuibEnter<PlatformDuelEnter>
    {
        protected override string[] AssetsOf(int level) => ["divivezeri/jaroplatformduel/entry.prefab"];
    }
}
