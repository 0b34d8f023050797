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

        /// <summary>Scripts of this game hear of frames from the class, for the root that is open.</summary>
        public static new event Action? onUpdate
        {
            add => ((QuibRoot)Current).onUpdate += value;
            remove => ((QuibRoot)Current).onUpdate -= value;
        }

        /// <summary>The same for fixed steps.</summary>
        public static new event Action? onFixedUpdate
        {
            add => ((QuibRoot)Current).onFixedUpdate += value;
            remove => ((QuibRoot)Current).onFixedUpdate -= value;
        }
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
