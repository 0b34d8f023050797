/*
 * Plays a knight's attack on a barrel from a timeline and shows the timeline's tracks above the
 * scene. Build creates the actors, places the clips in time and binds the four tracks to carrier,
 * knight, barrel and sound source. Chart reads the finished timeline back, so it has to come after
 * the tracks are filled, and it hands the player and its scale to Needle. During the strike,
 * Flight takes over the barrel's transform and gives it back when the graph stops.
 */
using System.Numerics;
using Engine;

namespace Client.Gallery;

/// <summary>A knight, a barrel, and four tracks that say what becomes of them.</summary>
internal static class MotionTimeline
{
    /// <summary>
    /// All of these are canvas units counted from the lower left. Time runs over the 522 units from
    /// Left to Right, and Bottom is the foot of the lowest row.
    /// </summary>
    private const float Left = 150, Right = 672, RowHeight = 46, Bottom = 1036;
    private static readonly string[] Tones = ["4FE3AE", "2F86F0", "E8473F", "FFB01F"];

    public static void Build(World world, Transform canvas)
    {
        MotionLook.Field(world);
        var assets = world.Assets;
        var carrier = world.Create("Carrier");
        carrier.Transform.Position = new(-3, 0, 0);
        // The knight is a child of the carrier, so the Way track can shift him while the Knight
        // track animates his body.
        var knight = world.Instantiate(assets.Get<SceneObject>("toys/knight"), carrier.Transform);
        knight.Transform.LocalScale = new(1.3f);
        knight.Transform.LocalEuler = new(0, 110, 0);
        knight.Add<BlobShadow>();
        var barrel = world.Instantiate(assets.Get<SceneObject>("toys/barrel"), new Vector3(1.3f, 0, -0.5f));
        barrel.Add<BlobShadow>();

        var player = world.Create<TimelinePlayer>("Player");
        var (way, moves, hits, sounds) = (new AnimationTrack { Name = "Way" }, new AnimationTrack { Name = "Knight" }, new StrikeTrack { Name = "Hit" }, new SoundTrack { Name = "Sound" });
        // The curve starts at -3, the carrier's x, so there is no jump on the first frame. It ends
        // at -0.7, the value "stay" then holds until 4.5.
        way.Add(new AnimationAsset(new Clip("run up", 1.3f).Add("", "Position", Curve.Flat((0, -3), (1.3f, -0.7f)))), 0, 1.3f);
        way.Add(new AnimationAsset(new Clip("stay", 1).Add("", "Position", Curve.Constant(-0.7f))), 1.3f, 3.2f);
        moves.Add(new AnimationAsset(assets.Get<Clip>("motions/run")), 0, 1.3f);
        moves.Add(new AnimationAsset(assets.Get<Clip>("motions/swing")), 1.15f, 0.9f);
        moves.Add(new AnimationAsset(assets.Get<Clip>("motions/cheer")), 1.95f, 2.55f);
        // The strike begins at 1.43, shortly after the sword sound at 1.25, and its length of 1.2
        // seconds is the time the barrel is in the air.
        hits.Add(new Strike { Name = "bang" }, 1.43f, 1.2f);
        sounds.Add(new SoundAsset(assets.Get<Sound>("sounds/sword")), 1.25f, 0.6f);
        sounds.Add(new SoundAsset(assets.Get<Sound>("sounds/cheer small")), 2, 2);
        player.Timeline = new() { Name = "strike", Tracks = [way, moves, hits, sounds] };
        player.Bind(way, carrier);
        player.Bind(moves, knight);
        player.Bind(hits, barrel);
        player.Bind(sounds, world.Create<SoundSource>("Source"));
        Chart(canvas, player);
        MotionLook.Button(canvas, "Play again", "marigold", 252, 116, 216, () =>
        {
            player.Stop();
            player.Play();
        });
    }

    private static void Chart(Transform canvas, TimelinePlayer player)
    {
        // With a duration of 4.5 the scale is 522 / 4.5 = 116 units a second, so "run up" is a box
        // 1.3 * 116 - 3, about 148 wide.
        var (tracks, scale) = (player.Timeline!.Tracks, (Right - Left) / player.Duration);
        MotionLook.Picture(canvas, "skin/panel/cream", 24, Bottom - 16, 672, tracks.Count * RowHeight + 32);
        for (var row = 0; row < tracks.Count; row++)
        {
            // Heights grow upwards, so the row number is turned round to put the first track on
            // top: with four tracks, row 0 lies at 1036 + 3 * 46 = 1174 and row 3 at 1036.
            var y = Bottom + (tracks.Count - 1 - row) * RowHeight;
            MotionLook.Words(canvas, tracks[row].Name, 21, 46, y, 100, RowHeight, TextAlignment.MiddleLeft);
            foreach (var clip in tracks[row].Clips)
            {
                var box = canvas.World.Create<Image>(clip.Name, canvas);
                box.Rectangle.Pin(0, 0).Put(Left + clip.Start * scale, y + 5, clip.Duration * scale - 3, RowHeight - 10);
                // The tones are bare hex digits, so the sign that marks a colour is put in front
                // for the parser.
                Color.TryParse("#" + Tones[row], out var tone);
                box.Color = tone.Fade(0.85f);
                // Short clips stay unnamed for lack of room: the sword sound of 0.6 gets no words,
                // the swing of 0.9 does.
                if (clip.Duration > 0.8f) MotionLook.Words(box.Transform, clip.Name, 18, 0, 0, clip.Duration * scale - 3, RowHeight - 10);
            }
        }

        var head = canvas.World.Create<Image>("Playhead", canvas);
        // The line reaches 4 units beyond the rows at either end: 4 * 46 + 8 = 192, starting from
        // Bottom - 4.
        head.Rectangle.Pin(0, 0).Put(Left, Bottom - 4, 4, tracks.Count * RowHeight + 8);
        head.Color = MotionLook.Ink;
        var needle = head.Object.Add<Needle>();
        (needle.Player, needle.Scale) = (player, scale);
    }

    private sealed class Needle : Component
    {
        public TimelinePlayer Player = null!;
        public float Scale;

        /// <summary>
        /// Runs in the late update and writes the whole position, so the height here must match the
        /// one Chart gave the playhead.
        /// </summary>
        protected override void OnLateUpdate() =>
            ((Rectangle)Transform).AnchoredPosition = new(Left + (Player.IsPlaying ? Player.Time : 0) * Scale, Bottom - 4);
    }

    /// <summary>Acts on the thing that is struck.</summary>
    public sealed class StrikeTrack : TimelineTrack
    {
        public override Type? BoundKind => typeof(Transform);
    }

    public sealed class Strike : PlayableAsset
    {
        public Flight Template = new();

        public override Playable CreatePlayable(PlayableGraph graph, SceneObject owner) => graph.Create(Template);
    }

    /// <summary>Sends it flying, and puts it back when all is over.</summary>
    [Stored]
    public sealed class Flight : PlayableBehaviour
    {
        public Vector3 Way = new(1.4f, 0, 5);
        public float Height = 2.6f;
        private Transform? struck;
        private Vector3 from;

        public override void OnProcess(Playable playable, FrameInfo frame, EngineObject? bound)
        {
            // A track that is bound to nothing has no effect. Anything bound must be a
            // SceneObject, as Build's barrel is, or the cast below throws.
            if (bound == null) return;
            if (struck == null) (struck, from) = (((SceneObject)bound).Transform, ((SceneObject)bound).Transform.Position);
            // Progress from 0 to 1 over the clip. The pose is worked out from it anew each frame
            // and not added up, so it does not depend on the frame rate. The clip's length must
            // not be zero.
            var p = playable.Time / playable.Duration;
            struck.Position = from + Way * p + new Vector3(0, 4 * Height * p * (1 - p), 0);
            // A full flight turns the barrel by 450 degrees, one and a quarter turns, so it ends
            // up lying on its side.
            struck.Euler = new(0, 0, -450 * p);
        }

        public override void OnGraphStop(Playable playable)
        {
            // If the strike was never processed, there is nothing to put back and struck is still
            // null.
            if (struck != null) (struck.Position, struck.Euler) = (from, Vector3.Zero);
        }
    }
}
