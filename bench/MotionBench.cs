/*
 * Compares stepping a world of animated objects with hand-written loops that compute the same kind
 * of motion: tweens in Running, clips in Figures. The two sides have transforms of their own in
 * separate worlds, so neither overwrites the other's. Only the engine's world is stepped; the
 * loops write straight to the transforms of the second one.
 */
namespace Bench;

[Area("motion")]
public static class MotionBench
{
    private const int Count = 10_000;
    private const float Frame = 1 / 60f;

    private struct Row
    {
        public Transform Target;
        public Vector3 From;
        public Vector3 To;
        public float Time;
        public float Length;
        public Func<float, float> Ease;
    }

    /// <summary>What one would write by hand: the same eases, the same fields.</summary>
    public static IEnumerable<Measure> Running()
    {
        var ours = new World();
        var bare = new World();
        var rows = new Row[Count];
        for (var i = 0; i < Count; i++)
        {
            // Spreads 31 eases and lengths of 1 to 7 seconds over the objects, the same on both
            // sides for the same index.
            var ease = (Ease)(i % 31);
            var to = new Vector3(i, 1, 2);
            var seconds = 1 + i % 7;
            ours.Create("toy").Transform.LocalMoveTo(to, seconds).Ease(ease).PingPong();
            rows[i] = new() { Target = bare.Create("toy").Transform, To = to, Length = seconds, Ease = ease.Formula() };
        }

        yield return new("10,000 running tweens", () => ours.Step(Frame), "bare loop", () =>
        {
            for (var i = 0; i < rows.Length; i++)
            {
                ref var row = ref rows[i];
                row.Time = (row.Time + Frame) % (row.Length * 2);
                // There and back: with a Length of 3, a Time of 4 gives 2 - 4/3, about 0.67, on
                // the way back; the wrap at twice the length starts the next round.
                var share = row.Ease(row.Time < row.Length ? row.Time / row.Length : 2 - row.Time / row.Length);
                row.Target.LocalPosition = row.From + (row.To - row.From) * share;
            }
        }, 3);
    }

    public static IEnumerable<Measure> Figures()
    {
        var world = new World();
        var model = world.Assets.Get<SceneObject>("toys/captain");
        var run = world.Assets.Get<Clip>("motions/run");
        var places = new List<(Transform, ClipTrack)>();
        var figures = new World();
        for (var i = 0; i < 100; i++)
        {
            world.Instantiate(model).Add<ClipPlayer>().Play(run);
            var figure = figures.Instantiate(model);
            // Paths are resolved here, outside the timed loop; a track whose path is not found in
            // the model is left out.
            foreach (var track in run.Tracks)
                if (figure.Transform.FindDeep(track.Path) is { } place) places.Add((place, track));
        }

        var time = 0f;
        yield return new("100 running soldiers", () => world.Step(Frame), "bare loop over their curves", () =>
        {
            time = (time + Frame) % run.Length;
            foreach (var (place, track) in places)
            {
                var value = new Vector3(track.Curves[0]!.At(time), track.Curves[1]!.At(time), track.Curves[2]!.At(time));
                if (track.Field == "Position") place.LocalPosition = value;
                else if (track.Field == "Turn") place.LocalRotation = Rotation.FromEuler(value);
                else place.LocalScale = value;
            }
        }, 4);
    }
}
