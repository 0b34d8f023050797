using Zuz.Base;

namespace Zuz.Script;

public enum eMusicState
{
    isStoped,

    /// <summary>It fades in.</summary>
    isBeginning,
    isPlaying,

    /// <summary>It fades out, and the next track waits.</summary>
    isStopping,
}

/// <summary>
/// Plays music, one track fading into silence before the next, and beside it one sound of each other kind. Sounds are asked for by number;
/// each lies in a bundle of its own, which is held as long as the sound may be heard again.
/// </summary>
public class MusicController : Component
{
    private const float NearlyNothing = 0.01f, NearlyAll = 0.99f;

    public static bool autoPlay = true;
    public static bool loopPlay = true;

    /// <summary>A sound that scripts hold; it is given back at the end.</summary>
    public static int uiSoundID;
    public static int recordeBGMID;

    public static string basePath = "art/sound/bgm/";
    public static string uiPath = "art/sound/ui/";
    public static string heroPath = "art/sound/hero/";

    public static eMusicState musicState;

    /// <summary>The track that waits.</summary>
    public static int nextMusicID;
    public static Sound? nextMusic;

    /// <summary>Hears the length of each track that begins.</summary>
    public static Action<float>? musicCallback;

    private static readonly Channel ui = new(), effect = new(), hero = new(), background = new();

    /// <summary>Requests for tracks so far, and the latest that has come: what was asked for before it, and comes later, is too late.</summary>
    private static int asked, come;

    /// <summary>The fade's speed, its length and where it is.</summary>
    public float curVolume;
    public float smoothTime = 0.2f;
    public float tempVolume;

    public static Mixer? mixer { get; private set; }

    /// <summary>The track that is held; 0 for none.</summary>
    public static int PlayingID { get; set; }

    public static SoundSource? AS { get; private set; }
    public static SoundSource? uiFxAudio => effect.Source;
    public static SoundSource? BGS => background.Source;
    public static SoundSource? uiAudio => ui.Source;
    public static SoundSource? heroAudio => hero.Source;

    // The sounds that are held.
    public static int recordeUIID => ui.Held;
    public static int recordeFxID => effect.Held;
    public static int recordeHEROID => hero.Held;
    public static int recordeBGSID => background.Held;

    public static string BasePath
    {
        get => basePath;
        set => basePath = value;
    }

    public static string UiPath
    {
        get => uiPath;
        set => uiPath = value;
    }

    public static string HeroPath
    {
        get => heroPath;
        set => heroPath = value;
    }

    /// <summary>Asks for a track. What plays fades out first; of several that wait only the last is heard.</summary>
    public static void SetBackgroundMusic(int id, bool autoPlay, bool loop, Action<float>? callback)
    {
        MusicController.autoPlay = autoPlay;
        loopPlay = loop;
        musicCallback = callback;
        if (AS == null) return;
        AS.PlaysWhenEnabled = autoPlay;
        AS.Loops = loop;
        var number = ++asked;
        AssetLoader.LoadAssetAsync(Track(id), "", asset =>
        {
            if (number < come)
            {
                Release(Track(id));
                return;
            }

            come = number;
            Take(id, asset as Sound);
        });
    }

    /// <summary>Makes a sound the present track at once.</summary>
    public static void PlayMusic(int id, Sound? clip)
    {
        // Also when it is the same: it was asked for, and is held, once more.
        if (PlayingID != 0) Release(Track(PlayingID));
        PlayingID = id;
        if (AS == null) return;
        AS.Sound = clip;
        musicCallback.Tell(clip == null ? 0 : clip.Seconds);
        // Whoever heard of it may have ended all music.
        if (AS == null) return;
        musicState = eMusicState.isBeginning;
        if (autoPlay) AS.Play();
    }

    public static void SetUISound(int id)
    {
        if (id != ui.Held) ui.Load(uiPath + id + ".mp3", id);
        else if (ui.Source != null) ui.Source.Play();
    }

    public static void PlayFxAudio(int id, bool autoPlay, bool loop) => effect.Load(uiPath + id + ".mp3", id, source =>
    {
        source.PlaysWhenEnabled = autoPlay;
        source.Loops = loop;
    });

    public static void PlayHeroAudio(int id) => hero.Load(heroPath + id + ".mp3", id);

    public static void StopHeroAudio() => hero.Stop();

    /// <summary>Goes on until it is stopped or another one comes.</summary>
    public static void PlayBGSAudio(int id)
    {
        if (id != 0 && id != background.Wanted) background.Load(basePath + id + ".ogg", id);
    }

    public static void StopBGSAudio() => background.Stop();

    /// <summary>Scripts ask for music as soon as they have made it. Of two, the newer one plays: what the other has begun ends.</summary>
    protected override void OnCreate()
    {
        End();
        ui.Source = Object.Add<SoundSource>();
        AS = Object.Add<SoundSource>();
        background.Source = Object.Add<SoundSource>();
        background.Source.Loops = true;
        effect.Source = Object.Add<SoundSource>();
        hero.Source = Object.Add<SoundSource>();
        musicState = eMusicState.isStoped;
        nextMusicID = 0;
        nextMusic = null;
    }

    protected override void OnStart()
    {
        World.Scenes.Keep(Object);
        if (AS == null || AS.Object != Object) return;
        mixer = SoundEngine.Instance != null ? SoundEngine.Instance.mixer : World.Device.Mixer;
        Route(ui.Source, "Master/UI");
        Route(AS, "Master/BGM");
        Route(background.Source, "Master/SFX/BGS");
        Route(effect.Source, "Master/SFX");
        Route(hero.Source, "Master/SFX/CV");
    }

    protected override void OnUpdate()
    {
        if (musicState is eMusicState.isStoped or eMusicState.isPlaying || AS == null || AS.Object != Object) return;
        var wanted = musicState == eMusicState.isBeginning ? 1 : 0;
        tempVolume = Maths.Follow(tempVolume, wanted, ref curVolume, smoothTime, Clock.Delta);
        if (wanted == 1 && tempVolume >= NearlyAll)
        {
            tempVolume = 1;
            musicState = eMusicState.isPlaying;
        }
        else if (wanted == 0 && tempVolume <= NearlyNothing)
        {
            var id = nextMusicID;
            var music = nextMusic;
            tempVolume = 0;
            musicState = eMusicState.isStoped;
            nextMusicID = 0;
            PlayMusic(id, music);
        }

        if (AS != null) AS.Volume = tempVolume;
    }

    protected override void OnDestroy()
    {
        if (AS != null && AS.Object == Object) End();
    }

    private static void End()
    {
        if (AS == null) return;
        AS.Stop();
        if (PlayingID != 0) Release(Track(PlayingID));
        if (nextMusicID != 0) Release(Track(nextMusicID));
        if (uiSoundID != 0) Release(uiPath + uiSoundID + ".mp3");
        PlayingID = 0;
        nextMusicID = 0;
        uiSoundID = 0;
        AS = null;
        foreach (var channel in (ReadOnlySpan<Channel>)[ui, effect, hero, background])
        {
            channel.Stop();
            channel.Source = null;
        }
    }

    private static string Track(int id) => basePath + id + ".mp3";

    private static void Release(string bundle) => AssetLoader.UnloadAssetBundle(bundle, false);

    private static void Take(int id, Sound? clip)
    {
        if (AS == null)
        {
            Release(Track(id));
            return;
        }

        if (nextMusicID != 0) Release(Track(nextMusicID));
        nextMusicID = 0;
        if (!AS.IsPlaying)
        {
            PlayMusic(id, clip);
            return;
        }

        nextMusicID = id;
        nextMusic = clip;
        musicState = eMusicState.isStopping;
    }

    private static void Route(SoundSource? source, string group)
    {
        if (source != null) source.Group = mixer!.Find(group) is [var first, ..] ? first : null;
    }

    /// <summary>One kind of sound, of which the last is held.</summary>
    private sealed class Channel
    {
        private string bundle = "";

        /// <summary>Requests so far, and the last of those that are not heard any more when they come.</summary>
        private int asked, past;

        public SoundSource? Source;

        public int Held { get; private set; }

        /// <summary>What was asked for last, and is held or on its way.</summary>
        public int Wanted { get; private set; }

        /// <param name="prepare">Called when the sound has come: until then the one before is heard as it was.</param>
        public void Load(string wanted, int id, Action<SoundSource>? prepare = null)
        {
            if (Source == null) return;
            Wanted = id;
            var number = ++asked;
            AssetLoader.LoadAssetAsync(wanted, "", asset =>
            {
                if (Source == null || number <= past)
                {
                    Release(wanted);
                    return;
                }

                past = number;
                GiveBack();
                Held = id;
                bundle = wanted;
                Source.Sound = asset as Sound;
                prepare?.Invoke(Source);
                Source.Play();
            });
        }

        /// <summary>What is still on its way is not heard either.</summary>
        public void Stop()
        {
            Wanted = 0;
            past = asked;
            if (Source != null) Source.Stop();
            GiveBack();
        }

        private void GiveBack()
        {
            if (Held != 0) Release(bundle);
            Held = 0;
        }
    }
}
