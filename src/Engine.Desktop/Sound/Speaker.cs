using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>
/// Plays the sounds of all worlds on the sound card. Without one, or when it is unplugged, it says so and the program goes on silently.
/// Put it into <see cref="Device.Speaker"/>, and call <see cref="Update"/> after each frame of the worlds.
/// </summary>
public sealed unsafe class Speaker : ISpeaker, IDisposable
{
    /// <summary>More sounds at once are only noise.</summary>
    private const int MostTracks = 64;

    /// <summary>A crash over loud music must not touch the ceiling.</summary>
    private const float Headroom = 0.8f;

    private const int FramesBetweenChecks = 120;

    /// <summary>In milliseconds, since pictures are taken of thousands of frames in a second.</summary>
    private const int PauseBetweenStarts = 9000, LongestRestart = 100, LongestEnd = 1000;

    private readonly List<Track> tracks = [];

    /// <summary>A sound server may need half a minute to answer, or never do so: the game goes on meanwhile.</summary>
    private Task opening;

    private bool isReady;
    private SDL_AudioDeviceID device;
    private bool isUnplugged;
    private int frame;
    private long begun = Environment.TickCount64;

    public Speaker() => opening = Task.Run(() =>
    {
        Begin();
        isUnplugged = device == 0;
        if (isUnplugged) Log.Info("There is no sound device, so all is silent.");
    });

    private bool IsAudible => opening.IsCompleted && device != 0;

    public void Play(Voice voice)
    {
        if (!IsAudible) return;
        foreach (var known in tracks)
            if (ReferenceEquals(known.Voice, voice))
            {
                known.IsWanted = true;
                return;
            }

        // What is silent takes nobody's place.
        if (tracks.Count < MostTracks && voice.Gain > 0 && voice.Sound.Length > 0 && Track.Start(voice) is { } track) tracks.Add(track);
    }

    /// <summary>Lets the card hear what the worlds asked for since the last time.</summary>
    public void Update()
    {
        if (++frame % FramesBetweenChecks == 0 && opening.IsCompleted) CheckDevice();
        for (var i = tracks.Count - 1; i >= 0; i--)
        {
            if (tracks[i].Update(device)) continue;
            tracks[i].Dispose();
            tracks.RemoveAt(i);
        }
    }

    public void Dispose()
    {
        FallSilent();
        opening.ContinueWith(_ => End(), TaskScheduler.Default).Wait(LongestEnd);
    }

    /// <summary>ALSA offers a device even where there is none, and fills the console with errors when it is opened.</summary>
    private static bool HasCard => SDL_GetCurrentAudioDriver() != "alsa" || Directory.Exists("/dev/snd");

    /// <summary>Where there is none, SDL finds nothing more by beginning anew. One that was heard before may come back from anywhere.</summary>
    private static bool MayHaveServer => !OperatingSystem.IsLinux()
        || SDL_GetHint("SDL_AUDIO_DRIVER") != null
        || Environment.GetEnvironmentVariable("PULSE_SERVER") != null
        || new[] { "pipewire-0", "pulse/native" }.Any(name => File.Exists($"{Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR")}/{name}"));

    private void Begin()
    {
        isReady = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        if (isReady && HasCard) Open();
    }

    private void Open()
    {
        device = SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null);
        if (device == 0) return;
        SDL_SetAudioDeviceGain(device, Headroom);
        // While the sound server is away, its card must not be taken from it.
        SDL_SetHint("SDL_AUDIO_DRIVER", SDL_GetCurrentAudioDriver());
    }

    private void FallSilent()
    {
        foreach (var track in tracks) track.Dispose();
        tracks.Clear();
    }

    private void End()
    {
        if (!isReady) return;
        if (device != 0) SDL_CloseAudioDevice(device);
        device = 0;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        isReady = false;
    }

    /// <summary>
    /// SDL moves to another device by itself if there is one, and back when one is plugged in. A sound server that starts later, or again, it
    /// only finds when it begins anew.
    /// </summary>
    private void CheckDevice()
    {
        if (isUnplugged && Environment.TickCount64 - begun > PauseBetweenStarts && MayHaveServer)
        {
            begun = Environment.TickCount64;
            FallSilent();
            // What asks SDL for news of the window uses memory that this gives back. Only this thread asks.
            End();
            opening = Task.Run(Begin);
            opening.Wait(LongestRestart);
            return;
        }

        using var devices = isReady ? SDL_GetAudioPlaybackDevices() : null;
        var isGone = devices is null || devices.Count == 0 || !HasCard;
        if (!isGone && device == 0)
        {
            // Another program may hold it for a while.
            opening = Task.Run(Open);
            return;
        }

        if (isGone == isUnplugged) return;
        isUnplugged = isGone;
        if (isGone) Log.Warn("The sound device was unplugged: all is silent until there is one again.");
        else Log.Info("There is a sound device now.");
    }
}
