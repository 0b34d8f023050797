namespace Engine;

/// <summary>A recording: 16-bit samples, the channels of each moment side by side.</summary>
public sealed class Sound : Asset, IStoredHooks
{
    public int Rate = 44100;
    public int Channels = 2;

    /// <summary>Empty once it is packed; <see cref="SoundReader"/> reads both kinds.</summary>
    public short[] Samples = [];

    /// <summary>Made to go on from its beginning without a seam.</summary>
    public bool IsLoop;

    /// <summary>A song: it belongs to the music, which can be switched off apart from everything else.</summary>
    public bool IsMusic;

    /// <summary>Belongs to a row of notes, so it always has the same pitch. Others vary a little when they come again and again.</summary>
    public bool IsNote;

    [Stored] private PackedSamples? packed;

    /// <summary>How many samples there are, of all channels together.</summary>
    public int Length => packed?.Length ?? Samples.Length;

    public float Seconds => Length / (float)Math.Max(1, Rate * Channels);

    internal PackedSamples? Packed => packed;

    /// <summary>Takes a sixteenth of the memory from now on, and is unpacked while it plays. For songs and long sounds.</summary>
    public void Pack()
    {
        packed ??= PackedSamples.Of(this);
        Samples = [];
    }

    void IStoredHooks.OnBeforeStore() { }

    /// <summary>Whoever plays it trusts that every sample exists.</summary>
    void IStoredHooks.OnAfterLoad()
    {
        Samples ??= [];
        if (packed?.IsWhole(Channels) == false) packed = null;
    }
}
