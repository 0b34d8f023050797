using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>One voice on its way to the sound card: hands over its samples a little ahead, and follows its loudness and pitch.</summary>
internal sealed unsafe class Track : IDisposable
{
    /// <summary>Seconds of sound that lie ready, so that a long frame leaves no hole.</summary>
    private const float Ahead = 1;

    /// <summary>How much of its loudness a sound keeps each frame when it is cut off. Ending it at once would click.</summary>
    private const float Fading = 0.4f;

    private const float Inaudible = 0.01f;

    /// <summary>Samples handed over at once, and how often in a frame at most: unpacking takes time.</summary>
    private const int Portion = 4096, MostPortions = 6;

    private static readonly short[] Buffer = new short[Portion];

    private readonly SDL_AudioStream* stream;
    private readonly SoundReader samples;
    private readonly int bytesPerSecond;
    private int jumps;
    private bool isBound;
    private bool isWhole;
    private bool isAroundAgain;
    private float gain;

    private Track(Voice voice, SDL_AudioStream* stream)
    {
        Voice = voice;
        this.stream = stream;
        samples = new(voice.Sound);
        bytesPerSecond = voice.Sound.Rate * voice.Sound.Channels * sizeof(short);
        GoTo(voice.Entry);
    }

    public Voice Voice { get; }

    /// <summary>It was asked for in this frame.</summary>
    public bool IsWanted { get; set; } = true;

    /// <summary>Null when the card does not take such a sound.</summary>
    public static Track? Start(Voice voice)
    {
        var format = new SDL_AudioSpec { format = SDL_AUDIO_S16, channels = voice.Sound.Channels, freq = voice.Sound.Rate };
        var stream = SDL_CreateAudioStream(&format, &format);
        return stream == null ? null : new(voice, stream);
    }

    /// <summary>False when there is nothing more to hear.</summary>
    public bool Update(SDL_AudioDeviceID device)
    {
        var plays = IsWanted && Voice.Pitch > 0;
        IsWanted = false;
        if (Voice.IsOver && !Voice.WasCutOff && !isAroundAgain)
        {
            // The card is a little behind the game.
            Feed();
            return isBound && SDL_GetAudioStreamAvailable(stream) > 0;
        }

        if (!plays) return FallSilent();

        gain = Voice.Gain;
        SDL_SetAudioStreamGain(stream, gain);
        SDL_SetAudioStreamFrequencyRatio(stream, Math.Clamp(Voice.Pitch, 0.01f, 100));
        Feed();
        if (!isBound) isBound = SDL_BindAudioStream(device, stream);
        return isBound;
    }

    public void Dispose() => SDL_DestroyAudioStream(stream);

    /// <summary>Fades within a few frames, then waits unless the voice is over.</summary>
    private bool FallSilent()
    {
        if (isBound && gain > Inaudible)
        {
            SDL_SetAudioStreamGain(stream, gain *= Fading);
            return true;
        }

        if (isBound) SDL_UnbindAudioStream(stream);
        isBound = false;
        return !Voice.IsOver;
    }

    private void Feed()
    {
        if (jumps != Voice.Jumps)
        {
            SDL_ClearAudioStream(stream);
            GoTo(Voice.Place);
        }

        var missing = (int)(Ahead * bytesPerSecond * Voice.Pitch) - SDL_GetAudioStreamQueued(stream);
        for (var portions = MostPortions; missing > 0 && portions > 0 && !isWhole; portions--)
        {
            var count = samples.Read(Buffer);
            fixed (short* from = Buffer) SDL_PutAudioStreamData(stream, (nint)from, count * sizeof(short));
            missing -= count * sizeof(short);
            if (samples.Place < Voice.Sound.Length) continue;
            if (Voice.Loops)
            {
                samples.Place = 0;
                isAroundAgain = true;
            }
            else
            {
                isWhole = true;
                SDL_FlushAudioStream(stream);
            }
        }
    }

    private void GoTo(float seconds)
    {
        var channels = Voice.Sound.Channels;
        samples.Place = Math.Clamp((int)(seconds * Voice.Sound.Rate) * channels, 0, Math.Max(0, Voice.Sound.Length - channels));
        jumps = Voice.Jumps;
        isWhole = false;
        isAroundAgain = false;
    }
}
