/*
 * Sets up the game around its levels: the root, the physics layers, the rules for winning and
 * losing, the level loader and the camera. A level that has been built gets its background through
 * its index. Once a level is ready, the flow hands it first to the touch input and then to the
 * camera, which fits view and workshop to the level's size and zooms out. The layer numbers are
 * shared with the rules on which layers pass through each other.
 */
using Quib;

namespace DiviveZeri.JaroHostageRig.QuibG
{
    public sealed class QuibGame : QuibRoot<QuibGame>
    {
        public override QuibCopy Copy { get; } = new("JaroHostageRig") { HapticGap = 0.1f, SoundGap = 0.1f, ForcesSounds = true };
    }
}

namespace DiviveZeri.JaroHostageRig
{
    /// <summary>Put a machine together that frees a friend.</summary>
    public sealed class HostageRigEnter : QuibEnter<HostageRigEnter>
    {
        /// <summary>
        /// The number is ignored, so all levels draw on the same prefab.
        /// </summary>
        protected override string[] AssetsOf(int level) => ["divivezeri/jarohostagerig/entry.prefab"];
    }

    public static class Layer
    {
        /// <summary>
        /// These are bit positions too: Person shifts 1 by them to build its ground mask.
        /// </summary>
        public const int Wall = 12;

        /// <summary>What the player carries. It gets past everything but walls.</summary>
        public const int Piece = 13;
        public const int Cage = 14;

        /// <summary>All that falls on heads and roofs.</summary>
        public const int Stone = 15;
        public const int Person = 16;
        public const int Bar = 17;
        public const int Socket = 18;

        /// <summary>Notices people, balloons and stones.</summary>
        public const int Zone = 19;
    }

    public sealed class ProgressMgr : QuibFlow
    {
        /// <summary>
        /// Pairs under Apart pass through each other. The last entry runs from Wall to Zone, 12 to
        /// 19, and so frees Socket from all eight layers, itself included; a layer numbered outside
        /// that range would be missed.
        /// </summary>
        protected override FlowRules Rules { get; } = new()
        {
            WinPause = 2.5f,
            LossPause = 2.5f,
            ResetGap = 0.6f,
            WinSound = new("win_cheer", 3),
            LossSound = new("Bump", 3),
            WinEffect = new("edit_caidai", 5, new(0, 7, 0)),
            Apart =
            [
                (Layer.Piece, Layer.Piece), (Layer.Piece, Layer.Cage), (Layer.Piece, Layer.Stone), (Layer.Piece, Layer.Person), (Layer.Piece, Layer.Bar),
                (Layer.Cage, Layer.Cage), (Layer.Cage, Layer.Person), (Layer.Cage, Layer.Bar), (Layer.Person, Layer.Person), (Layer.Person, Layer.Bar),
                (Layer.Bar, Layer.Bar),
                (Layer.Zone, Layer.Zone), (Layer.Zone, Layer.Wall), (Layer.Zone, Layer.Bar),
                .. Enumerable.Range(Layer.Wall, Layer.Zone - Layer.Wall + 1).Select(layer => (Layer.Socket, layer)),
            ],
        };

        protected override void OnLevelReady(QuibLevel level)
        {
            Root.Any<UIInputMgr>()!.OnNewLevel();
            Root.Any<CameraMgr>()!.Show((SampleQuibLevel)level);
        }
    }

    public sealed class QuibLevelMgr : QuibLevels<SampleQuibLevel>
    {
        protected override void OnBuilt(SampleQuibLevel level) => Root.Any<BgColorMgr>()!.RandomCore(level.levelIndex);
    }

    /// <summary>Comes a little closer where a level begins, and sees all of it at last.</summary>
    public sealed class CameraMgr : QuibCameras
    {
        private const float Near = 0.85f, Seconds = 0.5f;

        /// <summary>
        /// The view is worked out from the usual one each time, so close-ups don't add up from
        /// level to level.
        /// </summary>
        private float usual, view;

        /// <summary>A smaller level in a smaller workshop fills the same picture.</summary>
        public void Show(SampleQuibLevel level)
        {
            var size = 1 / level.closeUp;
            var workshop = Root.Any<BgColorMgr>()!.Transform;
            // Keeps the floor at its height in the picture: with closeUp 1.25 and floor -5, size
            // is 0.8 and middle -1, and -1 + 0.8 * -5 is -5 again.
            var middle = level.floor * (1 - size);
            view = usual * size;
            mainCam!.Transform.Position = mainCam.Transform.Position with { Y = middle };
            workshop.Position = workshop.Position with { Y = middle };
            workshop.LocalScale = new(size, size, 1);
            CamAnim();
        }

        /// <summary>
        /// A picture narrower than 1 needs a larger view: 10 at a Ratio of 0.8 goes from 10.625 to
        /// 12.5. Wider ones count as 1.
        /// </summary>
        public void CamAnim() => Zoom(view * Near / MathF.Min(Ratio, 1), view / MathF.Min(Ratio, 1), Seconds);

        protected override void OnCreate()
        {
            base.OnCreate();
            usual = view = mainCam!.HalfHeight;
        }
    }

    public sealed class UIMgr : QuibInterface
    {
        protected override bool UsesUiCamera(Canvas canvas) => true;
    }

    public sealed class ConfigMgr : QuibConfig;
}
