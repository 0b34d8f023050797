/*
 * Checks which sounds MusicController, UISound and SoundEngine play, and which bundles stay held
 * for them. The constructor puts songs in place, starts the client and creates a controller; tests
 * then make requests through Do or Ask and run frames until a static field such as musicState or
 * recordeUIID shows the stage they wait for. Listeners add track lengths to a shared list, and
 * Held reads the reference counts. Because much of this state is static, the class belongs to the
 * "client" collection, whose tests do not run side by side, and Dispose clears the callback.
 */
using Tests.Bundles;
using Zuz.Script;

namespace Tests.Interface;

[Collection("client")]
public sealed class MusicTests : IDisposable
{
    private readonly BundleClient client = new();
    /// <summary>
    /// Filled by the listener that Ask passes on, in the order in which tracks begin. The lengths
    /// differ, so 103 stands for track 3.
    /// </summary>
    private readonly List<float> lengths = [];

    public MusicTests()
    {
        // Track 4 and the interface sounds 3 and 4 are published instead of shipped, so they have
        // to come from the service and arrive later than the others. Lengths differ where a test
        // has to tell sounds apart, such as 1 second for sound 1 and 4 for sound 4.
        foreach (var track in new[] { 1, 2, 3 }) Ship($"art/sound/bgm/{track}.mp3", 100 + track);
        client.Publish("art/sound/bgm/4.mp3", Song("art/sound/bgm/4.mp3", 104));
        foreach (var place in new[] { 8, 9 }) Ship($"art/sound/bgm/{place}.ogg", 5);
        foreach (var sound in new[] { 1, 2 }) Ship($"art/sound/ui/{sound}.mp3", 1);
        foreach (var sound in new[] { 3, 4 }) client.Publish($"art/sound/ui/{sound}.mp3", Song($"art/sound/ui/{sound}.mp3", sound));
        client.Start();
        client.Stage.World.Create<MusicController>("Music");
        client.Stage.Frames();
    }

    public void Dispose()
    {
        client.Dispose();
        // The callback is static and would otherwise reach into the next test with a listener of
        // this one.
        MusicController.musicCallback = null;
    }

    private void Ship(string name, int seconds) => client.Ship(name, Song(name, seconds));

    /// <summary>
    /// Writes a bundle with one silent sound in it, stored under the name of the bundle. At a rate
    /// of 100 and one channel, 101 seconds take 10100 samples.
    /// </summary>
    private static byte[] Song(string name, int seconds) =>
        Bundle.Write([(name, StoredForm.Write(new Sound { Rate = 100, Channels = 1, Samples = new short[seconds * 100] }))]);

    private void Do(Action action)
    {
        // The controller's static methods are given no world, so the client's world is made the
        // current one just for the length of the call.
        using (client.Stage.World.Use()) action();
    }

    private void Ask(int track) => Do(() => MusicController.SetBackgroundMusic(track, true, true, lengths.Add));

    /// <summary>
    /// Counts below 0 are raised to 0, so a bundle that nobody holds compares as 0 in either case.
    /// </summary>
    private static int[] Held(string folder, string kind, params int[] numbers) =>
        [.. numbers.Select(number => Math.Max(0, BundleClient.References($"art/sound/{folder}/{number}.{kind}")))];

    [Fact]
    public void OneTrackFadesIntoTheNextAndNoneIsForgotten()
    {
        Ask(1);
        client.Stage.Until(() => MusicController.musicState == eMusicState.isPlaying, 60);
        Assert.Equal(1, MusicController.AS!.Volume);
        Ask(2);
        client.Stage.Until(() => MusicController.musicState == eMusicState.isStopping, 60);
        // Track 3 is asked for while 1 still fades out for the sake of 2. Track 2 is dropped and
        // let go before it was heard, while 1 stays held until its fade is over, hence 1, 0, 1.
        Ask(3);
        client.Stage.Until(() => MusicController.nextMusicID == 3, 60);
        Assert.Equal([1, 0, 1], Held("bgm", "mp3", 1, 2, 3));
        client.Stage.Until(() => MusicController.musicState == eMusicState.isPlaying, 60);
        // Asking for the track that is already playing starts it anew: it fades out, comes back
        // and calls its listener once more.
        Ask(3);
        client.Stage.Until(() => MusicController.musicState == eMusicState.isStopping, 60);
        client.Stage.Until(() => MusicController.musicState == eMusicState.isPlaying, 60);
        Ask(1);
        client.Stage.Until(() => MusicController.PlayingID == 1 && MusicController.musicState == eMusicState.isPlaying, 60);
        // Track 2 never began, so 102 is missing, and 103 is there twice because of the second
        // request.
        Assert.Equal([101, 103, 103, 101], lengths);
        Assert.Equal([1, 0, 0], Held("bgm", "mp3", 1, 2, 3));
        client.Stage.World.Find<MusicController>()!.Object.DestroyNow();
        Assert.Equal([0, 0, 0], Held("bgm", "mp3", 1, 2, 3));
    }

    /// <summary>As a page does that makes all it needs, also when it is opened once more.</summary>
    [Fact]
    public void ANewControllerPlaysWhatItIsAskedForAtOnceAndEndsWhatTheOldOnePlayed()
    {
        Ask(1);
        client.Stage.Until(() => MusicController.musicState == eMusicState.isPlaying, 60);
        // AS is static and will point to the source of the new controller, so the old source has
        // to be kept here to be examined later.
        var old = MusicController.AS!;
        client.Stage.World.Create<MusicController>("More music");
        Ask(2);
        client.Stage.Until(() => MusicController.musicState == eMusicState.isPlaying, 60);
        Assert.Equal((false, true, 2), (old.IsPlaying, MusicController.AS!.IsPlaying, MusicController.PlayingID));
        Assert.Equal("Master/BGM", MusicController.AS.Group!.Path);
        // The old controller goes after the new one has taken over. Its end must neither stop the
        // new source nor let go of track 2.
        old.Object.DestroyNow();
        Assert.True(MusicController.AS.IsPlaying);
        Assert.Equal([0, 1], Held("bgm", "mp3", 1, 2));
    }

    [Fact]
    public void AControlMayGetItsOwnSourceAfterItWasMade()
    {
        var sound = client.Stage.World.Create<UISound>("Control");
        // Set only after the component was created in an active object, so the source has to be
        // made later than that; the wait below therefore also allows for source being null.
        sound.createAudioSource = true;
        sound.soundID = 1;
        Do(sound.Play);
        client.Stage.Until(() => sound.source != null && sound.source.IsPlaying, 10);
        Assert.Equal("Master/UI", sound.source!.Group!.Path);
    }

    /// <summary>It was still on its way from the service when somebody wanted another one, which is there.</summary>
    [Fact]
    public void ATrackThatComesLateDoesNotTakeThePlaceOfTheOneThatWasAskedForLast()
    {
        Ask(1);
        client.Stage.Until(() => MusicController.musicState == eMusicState.isPlaying, 60);
        // Track 4 has yet to come from the service when 1 is wanted again, so its arrival falls
        // into a time when nobody waits for it.
        Ask(4);
        Ask(1);
        client.Stage.Until(() => MusicController.musicState == eMusicState.isStopping, 60);
        // Waits for the late track itself and gives it ten frames to be handled. Without that, the
        // test could end before the arrival that it is about.
        client.Stage.Until(() => BundleClient.IsInMemory("art/sound/bgm/4.mp3"), 60);
        client.Stage.Frames(10);
        client.Stage.Until(() => MusicController.musicState == eMusicState.isPlaying, 60);
        Assert.Equal(1, MusicController.PlayingID);
        // The late track is let go although it was loaded.
        Assert.Equal([1, 0], Held("bgm", "mp3", 1, 4));
    }

    [Fact]
    public void AListenerThatFailsDoesNotSilenceTheTrack()
    {
        Do(() => MusicController.SetBackgroundMusic(1, true, true, _ => throw new InvalidOperationException()));
        // The listener throws as the track begins; the track must be recorded and audible
        // nonetheless.
        client.Stage.Until(() => MusicController.PlayingID == 1, 60);
        Assert.True(MusicController.AS!.IsPlaying);
    }

    /// <summary>As a script does that leaves the game when its last track is over.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheMusicMayEndInItsOwnListener(bool fades)
    {
        using var log = new LogProbe();
        // The listener is called on two ways: at once when nothing plays yet, or after track 1 has
        // faded out. In both the controller is destroyed in the middle of its own work.
        if (fades)
        {
            Ask(1);
            client.Stage.Until(() => MusicController.musicState == eMusicState.isPlaying, 60);
        }

        Do(() => MusicController.SetBackgroundMusic(2, true, true, _ => client.Stage.World.Find<MusicController>()!.Object.DestroyNow()));
        client.Stage.Until(() => client.Stage.World.Find<MusicController>() == null, 60);
        // Leaves time for work that was still under way to fail, which the log would show, and for
        // both tracks to be let go.
        client.Stage.Frames(2);
        Assert.DoesNotContain(log.Entries, entry => entry.Kind == LogKind.Exception);
        Assert.Equal([0, 0], Held("bgm", "mp3", 1, 2));
    }

    [Fact]
    public void OfEachOtherKindOneSoundIsHeld()
    {
        Do(() => MusicController.SetUISound(1));
        client.Stage.Until(() => MusicController.recordeUIID == 1, 60);
        // A second request for the same sound must not add a second reference, or sound 1 would
        // stay held once 2 has replaced it.
        Do(() => MusicController.SetUISound(1));
        Do(() => MusicController.SetUISound(2));
        client.Stage.Until(() => MusicController.recordeUIID == 2, 60);
        Assert.Equal([0, 1], Held("ui", "mp3", 1, 2));

        Do(() => MusicController.PlayBGSAudio(9));
        // Stopped before the sound has arrived, so after 30 frames it must be neither recorded,
        // nor playing, nor held.
        Do(MusicController.StopBGSAudio);
        client.Stage.Frames(30);
        Assert.Equal((0, false), (MusicController.recordeBGSID, MusicController.BGS!.IsPlaying));
        Assert.Equal([0], Held("bgm", "ogg", 9));

        // Back again before the other one has come.
        Do(() => MusicController.PlayBGSAudio(9));
        client.Stage.Until(() => MusicController.recordeBGSID == 9, 60);
        Do(() => MusicController.PlayBGSAudio(8));
        // The request for 8 is overtaken by the return to 9. When 8 comes it is let go, and 9 is
        // still held exactly once.
        Do(() => MusicController.PlayBGSAudio(9));
        client.Stage.Frames(30);
        Assert.Equal([0, 1], Held("bgm", "ogg", 8, 9));
    }

    [Fact]
    public void ASoundThatIsStillOnItsWayChangesNothingThatIsHeard()
    {
        Do(() => MusicController.PlayFxAudio(1, false, false));
        client.Stage.Until(() => MusicController.recordeFxID == 1, 60);
        Do(() => MusicController.PlayFxAudio(3, false, true));
        // Read before sound 3 can have come: the source goes on with the setting of sound 1, and
        // the new one is applied together with the new sound.
        Assert.False(MusicController.uiFxAudio!.Loops);
        client.Stage.Until(() => MusicController.recordeFxID == 3, 60);
        Assert.True(MusicController.uiFxAudio.Loops);

        var control = client.Stage.World.Create("Control");
        // Kept inactive while it is set up, so that createAudioSource is already true when the
        // control first becomes active.
        control.SetActive(false);
        var sound = control.Add<UISound>();
        sound.createAudioSource = true;
        control.SetActive(true);
        foreach (var id in new[] { 4, 1 })
        {
            sound.soundID = id;
            Do(sound.Play);
        }

        // Serves as a signal: once sound 4 is recorded here it has arrived, and the control had
        // its chance to take it up wrongly. A length of 1 second shows that it kept sound 1.
        Do(() => MusicController.SetUISound(4));
        client.Stage.Until(() => MusicController.recordeUIID == 4, 60);
        Assert.Equal(1, sound.source!.Sound!.Seconds);
    }

    [Fact]
    public void LoudnessIsKeptWhileItIsMuted()
    {
        var mixer = client.Stage.World.Device.Mixer;
        // Set before there is a SoundEngine object; the value is remembered and reaches the mixer
        // once one is created.
        SoundEngine.SetVolume(ChannelGroup.SFX, -10);
        client.Stage.World.Create<SoundEngine>("Sounds");
        client.Stage.Frames();
        Assert.Equal(-10, mixer.Get("VolumeSFX"));
        Assert.Equal("Master/SFX/Battle", Zuz.Battle.BattleAudio.battle!.Path);
        SoundEngine.SetMute(ChannelGroup.SFX, true);
        // While muted the mixer stays at -80 and the new value is only remembered, so lifting the
        // mute brings -20 and not the earlier -10.
        SoundEngine.SetVolume(ChannelGroup.SFX, -20);
        Assert.Equal((-80, -20), (mixer.Get("VolumeSFX"), SoundEngine.GetVolume(ChannelGroup.SFX)));
        SoundEngine.SetMute(ChannelGroup.SFX, false);
        Assert.Equal(-20, mixer.Get("VolumeSFX"));
        // Volumes outlive the engine object, so the value is put back for later tests.
        SoundEngine.SetVolume(ChannelGroup.SFX, 0);
    }
}
