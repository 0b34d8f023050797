namespace Brisk;

/// <summary>Plays sounds of a level so that many at once do not add up to noise: each is heard again only after a while.</summary>
public abstract class LevelSounds<T> : LevelManager<T> where T : LevelSounds<T>
{
    /// <summary>How long a sound may go on after its time.</summary>
    private const float Rest = 5;

    /// <summary>Whether each may be played again.</summary>
    public Dictionary<Sound, bool> EffectDic { get; } = [];

    /// <param name="time">Until it may be heard again.</param>
    public void PlaySound(Sound? audioClip, float time)
    {
        if (audioClip == null || !Object.IsActive || EffectDic.TryGetValue(audioClip, out var isFree) && !isFree) return;
        var source = World.Create<SoundSource>("Sound", BriskLevel.Current!.LevelRoot);
        source.Sound = audioClip;
        source.Play();
        EffectDic[audioClip] = false;
        StartRoutine(GameFunctions.WaitSecondToDo(() =>
        {
            EffectDic[audioClip] = true;
            source.Object.Destroy(Rest);
        }, time), rests: true);
    }
}
