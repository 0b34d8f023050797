namespace Engine;

/// <summary>A recording: 16-bit samples, the channels of each moment side by side.</summary>
public sealed class Sound : Asset
{
    public int Rate = 44100;
    public int Channels = 2;
    public short[] Samples = [];

    /// <summary>Made to go on from its beginning without a seam.</summary>
    public bool IsLoop;

    public float Seconds => Samples.Length / (float)Math.Max(1, Rate * Channels);
}
