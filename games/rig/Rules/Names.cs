using Quib;

namespace DiviveZeri.JaroHostageRig.QuibG
{
    public sealed class QuibGame : QuibRoot<QuibGame>
    {
        public override QuibCopy Copy { get; } = new("JaroHostageRig") { HapticGap = 0.1f };
    }
}

namespace DiviveZeri.JaroHostageRig
{
    /// <summary>Put a machine together that lifts the cage off a friend.</summary>
    public sealed class HostageRigEnter : QuibEnter<HostageRigEnter>
    {
        protected override string[] AssetsOf(int level) => ["divivezeri/jarohostagerig/entry.prefab"];
    }

    public static class Layer
    {
        public const int Wall = 12;
        public const int Piece = 13;
        public const int Cage = 14;
        public const int Stone = 15;
        public const int Person = 16;
        public const int Bar = 17;
    }

    public sealed class ProgressMgr : QuibFlow
    {
        protected override FlowRules Rules { get; } = new()
        {
            WinPause = 0.8f,
            LossPause = 1.2f,
            More = [("win", "tReset", "transition")],
            Apart =
            [
                (Layer.Piece, Layer.Piece), (Layer.Piece, Layer.Cage), (Layer.Piece, Layer.Stone), (Layer.Piece, Layer.Person), (Layer.Cage, Layer.Person), (Layer.Cage, Layer.Cage),
                (Layer.Bar, Layer.Piece), (Layer.Bar, Layer.Cage), (Layer.Bar, Layer.Person),
            ],
        };
    }

    public sealed class QuibLevelMgr : QuibLevels<SampleQuibLevel>;

    public sealed class CameraMgr : QuibCameras;
}
