/*
 * Plays sounds by their index in clips, so the PoliceSound constants must match the order of that
 * list.
 */
namespace DuZhuTa;

/// <summary>The places of the sounds in their list.</summary>
public static class PoliceSound
{
    public const int Move = 0;
    public const int PickUp = 1;
    public const int Caught = 2;
    public const int Escaped = 3;
}

public sealed class MusicManager : ComponentSingleton<MusicManager>
{
    private const float LongestSound = 1.5f;

    /// <summary>By <see cref="PoliceSound"/>.</summary>
    public List<Sound> clips = [];

    public void PlayMusic(int index)
    {
        // A source of its own for each call lets sounds overlap; it is removed after 1.5 seconds.
        var source = Object.Add<SoundSource>();
        source.Sound = clips[index];
        source.Play();
        source.Destroy(LongestSound);
    }
}
