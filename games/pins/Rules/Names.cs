using Quib;

namespace DiviveZeri.JaroPinPuzzle.QuibG
{
    public sealed class QuibGame : QuibRoot<QuibGame>
    {
        public override QuibCopy Copy { get; } = new("JaroPinPuzzle")
        {
            HapticGap = 0.2f, HearsOnce = true, ReportsFrameRate = true, TranslatesTutorial = true,
            SearchesWorld = true, ReportsMissingManagers = true, ReportsWaiting = false,
        };
    }
}

namespace DiviveZeri.JaroPinPuzzle
{
    /// <summary>Pull the pins in the right order, so that the coins pour into the cup and the bomb does not.</summary>
    public sealed class PinPuzzleEnter : QuibEnter<PinPuzzleEnter>
    {
        protected override string[] AssetsOf(int level) => ["divivezeri/jaropinpuzzle/entry.prefab"];
    }
}
