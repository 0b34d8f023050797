/*
 * Picks a sound from clipList by place or name and hands it to a single SoundSource. The lookups
 * go through Check, which finds or adds that source before it returns the list.
 */
namespace Kesh.MiniGameBase;

/// <summary>Plays sounds of a list by place or by name.</summary>
public class AudioPlayer : Component
{
    public SoundSource? audoiSource;
    public List<Sound> clipList = [];

    public Sound? GetClipByIndex(int index) => Check().At(index);

    public Sound? GetClipByName(string clipName) => Check().Named(clipName, "Audio");

    public void SwitchByIndex(int index) => Switch(GetClipByIndex(index));

    public void SwitchByName(string clipName) => Switch(GetClipByName(clipName));

    public void PlayOneShotByIndex(int index) => PlayOneShot(GetClipByIndex(index));

    public void PlayOneShotByName(string clipName) => PlayOneShot(GetClipByName(clipName));

    public void PlayByIndex(int index) => Play(GetClipByIndex(index));

    public void PlayByName(string clipName) => Play(GetClipByName(clipName));

    public void Stop()
    {
        Check();
        audoiSource!.Stop();
    }

    /// <summary>
    /// The argument is worked out first, so the lookup has already run Check and audoiSource is
    /// set; PlayOneShot and Play rely on the same order.
    /// </summary>
    private void Switch(Sound? clip) => audoiSource!.Sound = clip;

    private void PlayOneShot(Sound? clip) => audoiSource!.PlayOnce(clip);

    private void Play(Sound? clip)
    {
        // Without a clip the source keeps its sound and goes on playing, whereas Switch would
        // assign the null.
        if (clip == null) return;
        Switch(clip);
        audoiSource!.Play();
    }

    private List<Sound> Check()
    {
        if (audoiSource == null) audoiSource = Get<SoundSource>();
        if (audoiSource == null)
        {
            audoiSource = Object.Add<SoundSource>();
            audoiSource.PlaysWhenEnabled = false;
        }

        return clipList;
    }
}
