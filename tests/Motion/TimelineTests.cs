/*
 * Plays timelines made of noting clips and checks the order of their hooks, their events and their
 * clock. Make gives each clip a track of its own; the player builds a graph from them, and the
 * clip behaviours report through Say. Say writes into Heard and then calls Answer, with which a
 * test can stop, replace or restart the player from inside a hook. The constructor must set both
 * before anything is played.
 */
namespace Tests.Motion;

public sealed class TimelineTests : IDisposable
{
    private readonly Stage stage = new();
    private readonly TimelinePlayer player;
    /// <summary>
    /// Static because the clips' behaviours hold no reference to the test, and AsyncLocal so that
    /// tests running side by side do not write into each other's lists.
    /// </summary>
    private static readonly AsyncLocal<List<string>> Heard = new();
    private static readonly AsyncLocal<Action<string>?> Answer = new();

    public TimelineTests()
    {
        player = stage.World.Create<TimelinePlayer>("Player");
        Heard.Value = [];
        Answer.Value = null;
    }

    public void Dispose() => stage.Dispose();

    /// <summary>Writes down what happens to it, and does what the test wants meanwhile.</summary>
    public sealed class Note : PlayableAsset
    {
        public Noting Template = new();

        public override Playable CreatePlayable(PlayableGraph graph, SceneObject owner)
        {
            // Told while the graph is being built, which lets a test tell the order of building
            // from the order of playing.
            Say($"clip {Template.Name}");
            return graph.Create(Template);
        }
    }

    [Stored]
    public sealed class Noting : PlayableBehaviour
    {
        public string Name = "";
        /// <summary>
        /// Has to be false at the start of each new run: the tests that play one timeline twice
        /// expect a second raise. Within a run it lasts, even from one loop to the next.
        /// </summary>
        public bool IsRaised;

        public override void OnGraphStart(Playable playable) => Say($"start {Name}");
        public override void OnPlay(Playable playable, FrameInfo frame) => Raise();
        /// <summary>
        /// A frame that moves time forward means the clip has ended; a delta of 0 means the player
        /// was halted inside it.
        /// </summary>
        public override void OnPause(Playable playable, FrameInfo frame) => Say($"{(frame.Delta > 0 ? "end" : "pause")} {Name}");
        /// <summary>
        /// Goes to Answer alone, since a line for each frame would drown the order that Heard is
        /// compared with.
        /// </summary>
        public override void OnProcess(Playable playable, FrameInfo frame, EngineObject? bound) =>
            Answer.Value?.Invoke($"process {Name} {(bound == null ? "" : bound.Name)}");

        public override void OnGraphStop(Playable playable)
        {
            // Makes up for a clip the run never reached or jumped over, so its event still comes
            // once before the stop.
            Raise();
            Say($"stop {Name}");
        }

        private void Raise()
        {
            if (IsRaised) return;
            // Set before Say, because Answer may stop the player in there. That leads to
            // OnGraphStop and back here, and the event would be raised twice.
            IsRaised = true;
            Say($"raise {Name}");
        }
    }

    public sealed class NoteTrack : TimelineTrack
    {
        public override Type? BoundKind => typeof(Transform);

        public override Playable CreateTrackMixer(PlayableGraph graph, SceneObject owner, int inputCount)
        {
            Say($"track {Name}");
            return base.CreateTrackMixer(graph, owner, inputCount);
        }
    }

    private static void Say(string text)
    {
        // Written down first, so that the text stands before whatever Answer sets off.
        Heard.Value!.Add(text);
        Answer.Value?.Invoke(text);
    }

    private static int Raised(string name) => Heard.Value!.Count(text => text == $"raise {name}");

    /// <summary>
    /// Tracks keep the order of the clips, so Tracks[1] belongs to the second one. The track of
    /// clip "a" is named "of a".
    /// </summary>
    private static Timeline Make(params (string Name, float Start, float Length)[] clips)
    {
        var timeline = new Timeline();
        foreach (var (name, start, length) in clips)
        {
            var track = new NoteTrack { Name = $"of {name}" };
            track.Add(new Note { Template = new() { Name = name } }, start, length);
            timeline.Tracks.Add(track);
        }

        return timeline;
    }

    [Fact]
    public void BuildsTracksThenClipsAndCallsEachHookInItsTurn()
    {
        player.Play(Make(("a", 0, 0.1f), ("b", 0.1f, 0.1f)));
        Assert.True(player.IsPlaying);
        stage.Seconds(0.5f);
        Assert.False(player.IsPlaying);
        Assert.Equal(
            ["track of a", "track of b", "clip a", "clip b", "start a", "start b", "raise a", "end a", "raise b", "end b", "stop a", "stop b"], Heard.Value!);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(-0.1f)]
    public void AClipWithoutLengthIsAMoment(float length)
    {
        using var errors = new LogProbe();
        player.Play(Make(("a", 0.1f, length), ("b", 0, 0.2f)));
        stage.Seconds(0.15f);
        // At 0.15 s clip b is still running, so the last three words show that a began and ended
        // at its moment. A negative length must behave like 0.
        Assert.Equal(["raise b", "raise a", "end a"], Heard.Value![^3..]);
        Assert.Empty(errors.Texts);
    }

    [Theory]
    [InlineData("runs out")]
    [InlineData("stopped")]
    [InlineData("replaced")]
    [InlineData("destroyed")]
    [InlineData("skipped by a long frame")]
    [InlineData("stopped from its own event")]
    [InlineData("played again from its own event")]
    [InlineData("replaced from its own event")]
    [InlineData("stopped in the middle of a frame")]
    public void RaisesEachEventOnceHoweverItEnds(string way)
    {
        // Early runs from 0.05 to 0.06 and late begins at 0.3. A run that is cut short before then
        // can raise late only through OnGraphStop.
        var first = Make(("early", 0.05f, 0.01f), ("late", 0.3f, 0.1f));
        var second = Make(("other", 0, 0.1f));
        Answer.Value = text =>
        {
            // The process text ends with the name of the bound object, which is empty here; hence
            // the space at its end.
            if (text != (way.StartsWith("stopped in") ? "process early " : "raise early")) return;
            if (way.StartsWith("stopped")) player.Stop();
            if (way.StartsWith("replaced from")) player.Play(second);
            if (!way.StartsWith("played again")) return;
            // Taken away before playing again, or the second run would restart itself at the same
            // event, and so on without end.
            Answer.Value = null;
            player.Timeline = first;
            player.Play();
        };
        player.Play(first);
        // A single step of 0.09 s passes over the whole of early.
        if (way.StartsWith("skipped")) stage.World.Step(0.09f);
        stage.Seconds(0.1f);
        if (way == "stopped") player.Stop();
        if (way == "replaced") player.Play(second);
        if (way == "destroyed") player.Object.DestroyNow();
        stage.Seconds(1);

        var runs = way.StartsWith("played again") ? 2 : 1;
        Assert.Equal((runs, runs), (Raised("early"), Raised("late")));
        Assert.Equal(way.StartsWith("replaced") ? 1 : 0, Raised("other"));
        // Each graph that was started must also have been stopped, the replaced ones included.
        Assert.Equal(Heard.Value!.Count(text => text.StartsWith("start")), Heard.Value!.Count(text => text.StartsWith("stop")));
        // IsDestroyed is asked first, so a destroyed player is not asked whether it plays.
        Assert.True(player.IsDestroyed || !player.IsPlaying);
    }

    [Fact]
    public void APlayAskedForAtTheEndWaitsUntilAllHaveHeardOfTheEnd()
    {
        Answer.Value = text =>
        {
            if (text != "raise b") return;
            player.Play();
            Assert.True(player.IsPlaying);
        };
        // Clip b begins at 5 s, far beyond three frames, so its raise comes out of Stop. The Play
        // made there counts at once, but the new tracks may be built only after "stop b".
        player.Play(Make(("a", 0, 0.1f), ("b", 5, 1)));
        stage.Frames(3);
        player.Stop();
        var ends = Heard.Value!.FindIndex(text => text == "stop b");
        Assert.Equal("track of a", Heard.Value[ends + 1]);
        Assert.True(player.IsPlaying);
    }

    [Fact]
    public void MutedTracksStayOutAndBoundObjectsComeAlong()
    {
        var timeline = Make(("a", 0, 1), ("b", 0, 1));
        var bound = stage.World.Create("Hero");
        timeline.Tracks[0].IsMuted = true;
        player.Timeline = timeline;
        // The muted track is still listed among the outputs; being muted shows only in playing,
        // where "start a" must not come.
        Assert.Equal(["of a", "of b"], player.Timeline!.Outputs.Select(output => output.StreamName));
        player.Bind(timeline.Tracks[1], bound);
        var seen = "";
        Answer.Value = text => seen = text;
        player.Play();
        stage.Frames(2);
        Assert.Equal("process b Hero", seen);
        Assert.DoesNotContain("start a", Heard.Value!);
        bound.DestroyNow();
        stage.Frames();
        // A destroyed object is no longer handed on by name, while the clip itself keeps being
        // processed.
        Assert.Equal("process b ", seen);
    }

    [Fact]
    public void AClipMaySlowItsOwnTimelineDown()
    {
        player.Play(Make(("a", 0, 1)));
        // Runs during each process call. Past 0.5 the remaining 1.5 s add only about 0.0015, and
        // the upper bound leaves room for the frame that crosses 0.5.
        Answer.Value = _ => player.Speed = player.Time > 0.5f ? 0.001f : 1;
        stage.Seconds(2);
        Assert.InRange(player.Time, 0.5f, 0.53f);
        Answer.Value = _ => player.Speed = 1;
        stage.Seconds(0.6f);
        Assert.False(player.IsPlaying);
    }

    [Fact]
    public void PausesAndGoesOn()
    {
        player.Play(Make(("a", 0, 1)));
        stage.Seconds(0.2f);
        player.Pause();
        Assert.Equal("pause a", Heard.Value![^1]);
        var there = player.Time;
        stage.Seconds(1);
        Assert.Equal(there, player.Time);
        player.Play();
        stage.Seconds(0.1f);
        // Goes on from where it was halted; the second of pause must not count.
        Assert.Equal(there + 0.1f, player.Time, 0.02f);
    }

    [Theory]
    [InlineData(TimelineEnd.Loop, true, 0.25f)]
    [InlineData(TimelineEnd.Hold, false, 0.5f)]
    [InlineData(TimelineEnd.Stop, false, 0)]
    public void EndsAsItIsTold(TimelineEnd end, bool isPlaying, float time)
    {
        player.AtEnd = end;
        player.Play(Make(("a", 0, 0.5f)));
        stage.Seconds(0.75f);
        Assert.Equal(isPlaying, player.IsPlaying);
        // After 0.75 s a loop of 0.5 s stands at 0.25 in its second round, Hold stays at 0.5 and
        // Stop goes back to 0.
        Assert.Equal(time, player.Time, 0.02f);
        player.Stop();
        Assert.Equal(1, Raised("a"));
    }

    [Fact]
    public void WhatWasPausedInItsLastMomentBeginsAnew()
    {
        player.AtEnd = TimelineEnd.Hold;
        player.Play(Make(("a", 0, 0.1f)));
        Answer.Value = _ =>
        {
            // Pauses from within the frame that reaches the end, where holding and pausing meet. A
            // later Play must then build a new run, which is why two raises are expected.
            if (player.Time >= player.Duration) player.Pause();
        };
        stage.Seconds(0.5f);
        Answer.Value = null;
        player.Play();
        stage.Frames(2);
        Assert.Equal((true, 2), (player.IsPlaying, Raised("a")));
    }

    [Fact]
    public void AnimationClipsThatOverlapAreMixedAndEndExactly()
    {
        var toy = stage.World.Create("Toy");
        var track = new AnimationTrack();
        track.Add(new AnimationAsset(new Clip("up", 1).Add("", "Position", null, Curve.Constant(4))), 0, 1);
        track.Add(new AnimationAsset(new Clip("aside", 1).Add("", "Position", Curve.Linear((0, 0), (1, 8)))), 0.5f, 1);
        player.Timeline = new() { Tracks = [track] };
        player.Bind(track, toy);
        player.Play();
        stage.Seconds(0.75f);
        // The clips overlap from 0.5 to 1. At 0.75 each weighs half, so the constant height of 4
        // counts as 2.
        Assert.Equal(2, toy.Transform.Position.Y, 0.2f);
        stage.Seconds(1);
        // Past 1.5 s the last value of "aside" must stand exactly, with nothing left of the height
        // from "up".
        Assert.Equal(new(8, 0, 0), toy.Transform.Position);
    }

    [Fact]
    public void SettingsAndNamesSurviveCloning()
    {
        var timeline = Make(("a", 0, 1));
        player.PlaysOnCreate = false;
        player.Timeline = timeline;
        player.Bind(timeline.Tracks[0], player.Transform);
        player.SetReference("me", player.Object);
        var copy = stage.World.Instantiate(player);
        // The track is the same key for both players, but what pointed into the player itself must
        // now point into the copy.
        Assert.Same(copy.Transform, copy.GetBinding(timeline.Tracks[0]));
        Assert.Same(copy.Object, copy.GetReference("me"));
        stage.Frames();
        Assert.False(copy.IsPlaying);
    }
}
