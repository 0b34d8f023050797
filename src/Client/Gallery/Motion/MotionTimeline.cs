/*
 * Stages a short scene in which a knight runs up and strikes a barrel, driven wholly by a
 * timeline, and draws that timeline as a chart. Build makes the actors, fills four tracks with
 * timed clips and binds each track to what it moves or sounds. Chart turns the same tracks into
 * rows of boxes, and Needle moves a playhead over them from the player's time. The barrel's flight
 * is a behaviour of its own: Strike creates it, and Flight computes the pose from the clip's
 * progress.
 */
using Kit;

namespace Client.Gallery;

/// <summary>A knight, a barrel, and four tracks that say what becomes of them.</summary>
internal static class MotionTimeline
{
    /// <summary>
    /// Left and Right are counted inside the panel and bound the part where time runs, 524 units
    /// wide. Names stand to the left of it.
    /// </summary>
    private const float Edge = 24, Left = 126, Right = 650, RowHeight = 46;
    /// <summary>
    /// Indexed by row, so a fifth track would need a fifth colour.
    /// </summary>
    private static readonly int[] Tones = [0x4FE3AE, 0x2F86F0, 0xE8473F, 0xFFB01F];

    public static void Build(World world, Widgets widgets, Transform canvas)
    {
        MotionPage.Field(world);
        var assets = world.Assets;
        // The carrier takes the way and the knight below it takes the body motion, so the two
        // animation tracks write to different objects.
        var carrier = world.Create("Carrier");
        carrier.Transform.Position = new(-3, 0, 0);
        var knight = world.Instantiate(assets.Get<SceneObject>("toys/knight"), carrier.Transform);
        knight.Transform.LocalScale = new(1.3f);
        knight.Transform.LocalEuler = new(0, 110, 0);
        knight.Add<BlobShadow>();
        var barrel = world.Instantiate(assets.Get<SceneObject>("toys/barrel"), new Vector3(1.3f, 0, -0.5f));
        barrel.Add<BlobShadow>();

        var player = world.Create<TimelinePlayer>("Player");
        var way = new AnimationTrack { Name = "Way" };
        var moves = new AnimationTrack { Name = "Knight" };
        var hits = new StrikeTrack { Name = "Hit" };
        var sounds = new SoundTrack { Name = "Sound" };
        way.Add(new AnimationAsset(new Clip("run up", 1.3f).Add("", "Position", Curve.Flat((0, -3), (1.3f, -0.7f)))), 0, 1.3f);
        way.Add(new AnimationAsset(new Clip("stay", 1).Add("", "Position", Curve.Constant(-0.7f))), 1.3f, 3.2f);
        moves.Add(new AnimationAsset(assets.Get<Clip>("motions/run")), 0, 1.3f);
        // Neighbouring motions overlap on purpose: the run lasts until 1.3 and the swing starts at
        // 1.15, then the swing lasts until 2.05 and the cheer starts at 1.95.
        moves.Add(new AnimationAsset(assets.Get<Clip>("motions/swing")), 1.15f, 0.9f);
        moves.Add(new AnimationAsset(assets.Get<Clip>("motions/cheer")), 1.95f, 2.55f);
        // The barrel flies from 1.43 to 2.63, starting 0.28 seconds into the swing. Moving the
        // swing means moving this and the sword sound with it.
        hits.Add(new Strike { Name = "bang" }, 1.43f, 1.2f);
        sounds.Add(new SoundAsset(assets.Get<Sound>("sounds/sword")), 1.25f, 0.6f);
        sounds.Add(new SoundAsset(assets.Get<Sound>("sounds/cheer small")), 2, 2);
        player.Timeline = new() { Name = "strike", Tracks = [way, moves, hits, sounds] };
        player.Bind(way, carrier);
        player.Bind(moves, knight);
        player.Bind(hits, barrel);
        player.Bind(sounds, world.Create<SoundSource>("Source"));
        Chart(widgets, canvas, player);
        var again = widgets.Button(canvas, "Play again", Tone.Marigold, new(216, 72));
        again.Rectangle.At(252, 1092, 216, 72);
        again.Clicked.Add(() =>
        {
            // Stop ends a pass that is still running, so that Play begins a new one.
            player.Stop();
            player.Play();
        });
    }

    private static void Chart(Widgets widgets, Transform canvas, TimelinePlayer player)
    {
        var tracks = player.Timeline!.Tracks;
        // Units per second. With a duration of 4.5, the end of the latest clip, this is 524 / 4.5,
        // about 116.4.
        var scale = (Right - Left) / player.Duration;
        var panel = widgets.Panel(canvas).Rectangle.At(Edge, 24, 720 - 2 * Edge, tracks.Count * RowHeight + 34);
        for (var row = 0; row < tracks.Count; row++)
        {
            var y = 14 + row * RowHeight;
            widgets.Label(panel, tracks[row].Name, 21).Rectangle.At(22, y, 100, RowHeight);
            foreach (var clip in tracks[row].Clips)
            {
                var x = Left + clip.Start * scale;
                // The 3 units taken off leave a gap between clips that follow each other directly,
                // such as "run up" and "stay".
                var width = clip.Duration * scale - 3;
                var box = canvas.World.Create<Image>(clip.Name, panel);
                box.Rectangle.At(x, y + 5, width, RowHeight - 10);
                box.Color = Color.Rgb(Tones[row], 0.85f);
                // Narrow boxes go without a name: at 116.4 a second the sword sound of 0.6 is
                // about 67 wide, while the swing of 0.9 is about 102 and gets one.
                if (width > 80) widgets.Label(box.Transform, clip.Name, 18, alignment: TextAlignment.MiddleCenter).Rectangle.At(0, 0, width, RowHeight - 10);
            }
        }

        var head = canvas.World.Create<Image>("Playhead", panel);
        head.Color = Look.Ink;
        var needle = head.Object.Add<Needle>();
        needle.Player = player;
        needle.Scale = scale;
    }

    private sealed class Needle : Component
    {
        public TimelinePlayer Player = null!;
        public float Scale;

        /// <summary>
        /// Uses the same Left and scale as the boxes, so the line stands over the clip being
        /// played. When nothing plays it rests at the start.
        /// </summary>
        protected override void OnLateUpdate() =>
            ((Rectangle)Transform).At(Left + (Player.IsPlaying ? Player.Time : 0) * Scale, 12, 4, Player.Timeline!.Tracks.Count * RowHeight + 4);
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
            if (bound == null) return;
            // The starting place is taken only once, on the first frame processed. Read again
            // later, it would be a point in mid-flight and the path would run away.
            if (struck == null)
            {
                struck = ((SceneObject)bound).Transform;
                from = ((SceneObject)bound).Transform.Position;
            }

            var p = playable.Time / playable.Duration;
            // The last term is a parabola that is 0 at both ends and equals Height in the middle.
            // At p = 0.5 the barrel is at from + (0.7, 2.6, 2.5).
            struck.Position = from + Way * p + new Vector3(0, 4 * Height * p * (1 - p), 0);
            struck.Euler = new(0, 0, -450 * p);
        }

        public override void OnGraphStop(Playable playable)
        {
            if (struck != null)
            {
                // The turn goes back to zero, not to a remembered value, so this suits things that
                // stood unturned.
                struck.Position = from;
                struck.Euler = Vector3.Zero;
            }
        }
    }
}
