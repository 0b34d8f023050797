/*
 * Keeps the clips of the game and plays them through one shared source, with a combo's clip chosen
 * by its number and held within the list.
 */
namespace ZiredozEdarazEnter;

/// <summary>All sounds of the game.</summary>
public sealed class SoundBase : ComponentSingleton<SoundBase>
{
    /// <summary>
    /// Its volume is set to 0 at the start when sound is switched off.
    /// </summary>
    public SoundSource audioSource = null!;
    public List<Sound> combo = [];
    public List<Sound> swish = [];
    public List<Sound> pop = [];
    public Sound hit = null!, kreakWheel = null!, winSound = null!, aplauds = null!, OutOfMoves = null!, Boom = null!, bubble_cannon = null!, leaf = null!,
        wave = null!, baby = null!;

    public void PlaySound(Sound clip) => audioSource.PlayOnce(clip);

    /// <summary>The more in a row, the higher.</summary>
    public void PlayCombo(int number) => PlaySound(combo[Math.Clamp(number, 0, combo.Count - 1)]);
}
