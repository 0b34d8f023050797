/*
 * Checks how sounds play over time: voices, loops, pitch, pauses, fades, one-shots, timeline clips
 * and what reaches the speaker. Make gives a silent sound of a chosen length and Add puts one on a
 * new source. Tests then move the stage on by frames or seconds, because places, fades and the
 * list of voices change as the world steps. Without a device the same bookkeeping runs, and where
 * the speaker matters an Ear takes its place and notes what it is given.
 */
using System.Runtime.CompilerServices;

namespace Tests.Sounds;

public class SoundTests
{
    /// <summary>
    /// At a rate of 1000 with one channel a sample is a millisecond, so 0.3 seconds are 300
    /// samples. They are all zero, since the tests look at time and gain and not at the wave.
    /// </summary>
    private static Sound Make(float seconds, string name = "beep") =>
        new() { Name = name, Rate = 1000, Channels = 1, Samples = new short[(int)(seconds * 1000)] };

    private static SoundSource Add(Stage stage, float seconds)
    {
        var source = stage.World.Create<SoundSource>("Horn");
        source.Sound = Make(seconds);
        return source;
    }

    [Fact]
    public void ASoundTakesItsTimeWithoutADevice()
    {
        using var stage = new Stage();
        var source = Add(stage, 0.5f);
        source.Play();
        stage.Seconds(0.4f);
        Assert.True(source.IsPlaying);
        Assert.Equal(0.4f, source.Time, 3);
        stage.Seconds(0.2f);
        Assert.False(source.IsPlaying);
        Assert.Empty(stage.World.Sounds.Voices);
    }

    /// <summary>
    /// The place moves by real time multiplied by pitch: 0.6 * 2 = 1.2. The first row stops the
    /// game clock and still expects 0.6.
    /// </summary>
    [Theory]
    [InlineData(1f, 0f, 0.6f)]
    [InlineData(2f, 1f, 1.2f)]
    public void PitchCountsButTheGameClockDoesNot(float pitch, float clockScale, float place)
    {
        using var stage = new Stage();
        stage.World.Clock.Scale = clockScale;
        var source = Add(stage, 5);
        source.Pitch = pitch;
        source.Play();
        stage.Seconds(0.6f);
        Assert.Equal(place, source.Time, 3);
    }

    [Fact]
    public void ALoopGoesRoundUntilItIsTold()
    {
        using var stage = new Stage();
        var source = Add(stage, 0.5f);
        source.Loops = true;
        source.Play();
        stage.Seconds(1.2f);
        // Two whole rounds of 0.5 are gone after 1.2 seconds, which leaves 0.2. Switching the loop
        // off then lets the current round run out: 0.3 seconds remain, and 0.5 pass.
        Assert.Equal(0.2f, source.Time, 3);
        source.Loops = false;
        stage.Seconds(0.5f);
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void OneShotsOverlapAndLeaveTheOwnSoundAlone()
    {
        using var stage = new Stage();
        var source = Add(stage, 1);
        source.Play();
        source.PlayOnce(Make(0.3f));
        source.PlayOnce(Make(0.3f));
        // One voice is the source's own sound and two are one-shots. After half a second the
        // one-shots of 0.3 are over and the own sound goes on.
        Assert.Equal(3, stage.World.Sounds.Voices.Count);
        stage.Seconds(0.5f);
        Assert.True(source.IsPlaying);
        Assert.Single(stage.World.Sounds.Voices);
        source.PlayOnce(Make(0.3f));
        // Stop silences the one-shot just started as well as the own sound; a frame passes before
        // the list of voices is looked at.
        source.Stop();
        stage.Frames();
        Assert.Empty(stage.World.Sounds.Voices);
    }

    [Fact]
    public void ManyOfTheSameAreWeakerThanAsManyOthers()
    {
        using var stage = new Stage();
        var coin = Make(1);
        var power = 0f;
        // Thirty frames are half a second, so all 60 coins of one second still overlap at the end.
        for (var i = 0; i < 30; i++)
        {
            stage.World.Sounds.Play(coin);
            stage.World.Sounds.Play(coin);
            stage.Frames();
        }

        // Power is the sum of the squared gains. At full gain 60 voices would reach 60, but at
        // most 4 is allowed, so repeats have to be turned down.
        foreach (var voice in stage.World.Sounds.Voices) power += voice.Gain * voice.Gain;
        Assert.InRange(power, 1, 4);
    }

    /// <summary>
    /// A pause of 0.3 counts as soon and one of 2 does not. When the pitch varies, five plays must
    /// give five different pitches; otherwise the set holds a single one.
    /// </summary>
    [Theory]
    [InlineData(false, 0.3f, true)]
    [InlineData(false, 2f, false)]
    [InlineData(true, 0.3f, false)]
    public void WhatComesAgainSoonIsALittleHigherOrLowerUnlessItIsANote(bool isNote, float pause, bool varies)
    {
        using var stage = new Stage();
        var step = Make(0.2f);
        var pitches = new HashSet<float>();
        step.IsNote = isNote;
        for (var i = 0; i < 5; i++)
        {
            stage.World.Sounds.Play(step);
            // The newest voice stands last in the list.
            pitches.Add(stage.World.Sounds.Voices[^1].Pitch);
            stage.Seconds(pause);
        }

        Assert.Equal(varies ? 5 : 1, pitches.Count);
        Assert.All(pitches, static pitch => Assert.InRange(pitch, 0.9f, 1.1f));
    }

    [Fact]
    public void SoundsThatWereHeardLongAgoAreNotKept()
    {
        using var stage = new Stage();
        var sounds = new List<WeakReference>();
        for (var i = 0; i < 200; i++)
        {
            Play();
            // Five frames are about 0.083 seconds, longer than the sound of 0.05, so each one has
            // ended before the next begins.
            stage.Frames(5);
        }

        GC.Collect();
        Assert.InRange(sounds.Count(static sound => sound.IsAlive), 0, 100);

        // Without inlining the local variable dies with this call. In the test's own frame it
        // could keep the last sound alive through the collection.
        [MethodImpl(MethodImplOptions.NoInlining)]
        void Play()
        {
            var sound = Make(0.05f);
            stage.World.Sounds.Play(sound);
            sounds.Add(new(sound));
        }
    }

    [Fact]
    public void WhatIsShorterThanAFrameIsHeardFromItsStart()
    {
        var speaker = new Ear();
        using var stage = new Stage(new World(new Device { Speaker = speaker }));
        var canvas = stage.World.Create<CanvasRaycaster>("Canvas");
        var button = stage.World.Create("Button", canvas.Transform, typeof(Image), typeof(Button)).Get<Button>()!;
        var click = Make(0.05f);
        button.Clicked.Add(() => stage.World.Sounds.Play(click));
        stage.World.Input.PointerDown(new(360, 640));
        // A step of 0.1 is twice as long as the click. If its time already ran in the step that
        // starts it, it would be over before the speaker got it. Both ways in, a button's click
        // and a posted action, must therefore enter at 0.
        stage.World.Step(0.1f);
        stage.World.Input.PointerUp(new(360, 640));
        stage.World.Step(0.1f);
        stage.World.Post(() => stage.World.Sounds.Play(Make(0.05f)));
        stage.World.Step(0.1f);
        stage.World.Step(0.1f);
        Assert.Equal([0, 0], speaker.Entries);
    }

    [Fact]
    public void AnInactiveSourceIsNotPlayingAndStartsAnewWhenItComesBack()
    {
        using var stage = new Stage();
        var music = Add(stage, 5);
        var click = Add(stage, 5);
        // The two sources differ in this alone: on coming back the music starts by itself from 0,
        // and the click stays silent.
        click.PlaysWhenEnabled = false;
        music.Play();
        click.Play();
        stage.Frames(10);
        foreach (var source in new[] { music, click }) source.Object.SetActive(false);
        Assert.False(music.IsPlaying || click.IsPlaying);
        // Play on an inactive source does nothing, and it isn't made up for when the source
        // becomes active again.
        click.Play();
        Assert.False(click.IsPlaying);
        foreach (var source in new[] { music, click }) source.Object.SetActive(true);
        Assert.True(music.IsPlaying);
        Assert.Equal(0, music.Time);
        Assert.False(click.IsPlaying);
    }

    [Fact]
    public void PausesHoldTheirPlace()
    {
        using var stage = new Stage();
        var source = Add(stage, 5);
        source.Play();
        stage.Seconds(0.5f);
        source.Pause();
        stage.Seconds(1);
        Assert.False(source.IsPlaying);
        source.Resume();
        // The second pause holds the whole world instead of the source. Neither second may count,
        // so the place is still 0.5 afterwards.
        stage.World.IsPaused = true;
        stage.Seconds(1);
        stage.World.IsPaused = false;
        Assert.True(source.IsPlaying);
        Assert.Equal(0.5f, source.Time, 3);
    }

    [Fact]
    public void AFadeCanEndASoundAndGivesTheVolumeBack()
    {
        using var stage = new Stage();
        var source = Add(stage, 5);
        source.Volume = 0.8f;
        source.Play();
        source.Fade(0, 1, stops: true);
        stage.Seconds(0.5f);
        Assert.Equal(0.4f, source.Volume, 2);
        // This fade starts while the first is under way, at 0.4. The volume given back must be the
        // 0.8 from before both, not the value it found.
        source.Fade(0, 0.5f, stops: true);
        stage.Seconds(0.6f);
        Assert.False(source.IsPlaying);
        Assert.Equal(0.8f, source.Volume);

        // Its page is left, and opened again before all is silent.
        source.Play();
        source.Fade(0, 1, stops: true);
        stage.Seconds(0.5f);
        // Playing again calls off the fade together with its stop, and the full volume returns.
        source.Play();
        stage.Seconds(1);
        Assert.Equal((true, 0.8f), (source.IsPlaying, source.Volume));
    }

    [Fact]
    public void ASoundThatLastsAsLongAsAClipLeavesTheOthersOfItsSourceAlone()
    {
        using var stage = new Stage();
        var hum = Make(0.1f, "hum");
        var blow = Make(1, "blow");
        var track = new SoundTrack();
        // The hum lasts 0.1 and loops, so its clip ends it at 0.5. The blow starts at 0.3 and
        // lasts longer than its clip, so it sounds on after the clip's end at 0.4. At 0.6 the blow
        // alone is left, though both share one source.
        track.Add(new SoundAsset(hum) { Volume = 0.5f, IsLoop = true }, 0, 0.5f);
        track.Add(new SoundAsset(blow), 0.3f, 0.1f);
        var player = stage.World.Create<TimelinePlayer>("Player");
        player.Timeline = new() { Tracks = [track] };
        player.Bind(track, stage.World.Create<SoundSource>("Horn"));
        player.Play();
        stage.Seconds(0.4f);
        Assert.Equal([("hum", 0.5f), ("blow", 1)], Heard());
        stage.Seconds(0.2f);
        Assert.Equal([("blow", 1f)], Heard());

        IEnumerable<(string, float)> Heard() => stage.World.Sounds.Voices.Select(static voice => (voice.Sound.Name, voice.Gain));
    }

    [Fact]
    public void OnlyWhatSoundsReachesTheSpeaker()
    {
        var speaker = new Ear();
        using var stage = new Stage(new World(new Device { Speaker = speaker }));
        var source = Add(stage, 5);
        source.Volume = 0.5f;
        source.Group = stage.World.Device.Mixer.Find("Master/SFX")[0];
        stage.World.Device.Mixer.Set("VolumeSFX", -20);
        source.Play();
        // The source's 0.5 times the group's 0.1 for -20 gives 0.05. A muted voice still reaches
        // the speaker with gain 0, whereas a paused one isn't handed over at all.
        Assert.Equal([0.05f], speaker.Hear(stage));
        source.IsMuted = true;
        Assert.Equal([0f], speaker.Hear(stage));
        source.Pause();
        Assert.Empty(speaker.Hear(stage));
        source.Resume();
        stage.World.IsPaused = true;
        Assert.Empty(speaker.Hear(stage));
    }

    /// <summary>
    /// Notes what the world hands to its speaker. Entries grow over the whole test, while the gains
    /// are cleared at each Hear. Gains are rounded to four places so that they can be compared
    /// exactly.
    /// </summary>
    private sealed class Ear : ISpeaker
    {
        private readonly List<float> gains = [];

        public List<float> Entries { get; } = [];

        public void Play(Voice voice)
        {
            gains.Add(MathF.Round(voice.Gain, 4));
            Entries.Add(voice.Entry);
        }

        /// <summary>
        /// Runs one frame and returns the gains of the voices that were played in it.
        /// </summary>
        public float[] Hear(Stage stage)
        {
            gains.Clear();
            stage.Frames();
            return [.. gains];
        }
    }
}
