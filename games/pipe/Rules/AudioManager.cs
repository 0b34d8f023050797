/*
 * Gives each configured sound a SoundSource of its own and starts or pauses it by name. Initialize
 * must run before Play or Pause, because both use the source it attaches; a sound added to the
 * list later has none. Volume is drawn anew at each call, and so is pitch, save for the one sound
 * that Play keeps in tune.
 */
using BriskShuiGuanNew.Manager;
using Clip = Engine.Sound;

namespace BriskShuiGuanNew;

/// <summary>A sound of the garden, and how much it differs from time to time.</summary>
[Stored]
public sealed class Sound
{
    public string name = "";
    public Clip? clip;
    public float volume = 0.75f;
    public float volumeVariance = 0.1f;
    public float pitch = 1;
    public float pitchVariance = 0.1f;
    public bool loop;

    [NotStored] public SoundSource source = null!;
}

/// <summary>Plays the sounds of a garden by name.</summary>
public sealed class AudioManager : InstanceBase<AudioManager>
{
    /// <summary>It ends the song of the game, so it must be in tune.</summary>
    private const string AlwaysInTune = "win";

    public MixerGroup? mixerGroup;
    public List<Sound> sounds = [];

    public override void Initialize()
    {
        foreach (var sound in sounds)
        {
            var source = sound.source = Object.Add<SoundSource>();
            source.PlaysWhenEnabled = false;
            source.Sound = sound.clip;
            source.Loops = sound.loop;
            source.Group = mixerGroup;
        }
    }

    public void Play(string sound)
    {
        if (Find(sound) is not { } found) return;
        found.source.Volume = Vary(found.volume, found.volumeVariance);
        // For "win" the source keeps the pitch it has, so the pitch set on the Sound is not
        // applied either.
        if (sound != AlwaysInTune) found.source.Pitch = Vary(found.pitch, found.pitchVariance);
        found.source.Play();
    }

    public void Pause(string sound)
    {
        if (Find(sound) is not { } found) return;
        found.source.Volume = Vary(found.volume, found.volumeVariance);
        found.source.Pitch = Vary(found.pitch, found.pitchVariance);
        found.source.Pause();
    }

    /// <summary>
    /// An unknown name gives a warning and null, which makes the callers do nothing.
    /// </summary>
    private Sound? Find(string name)
    {
        var found = sounds.Find(sound => sound.name == name);
        if (found is null) Log.Warn($"Sound: {name} not found!");
        return found;
    }

    /// <summary>
    /// The share is the whole width of the spread: 0.75 with a share of 0.1 gives 0.7125 to 0.7875.
    /// </summary>
    private float Vary(float value, float share) => value * (1 + World.Dice.Range(-share / 2, share / 2));
}
