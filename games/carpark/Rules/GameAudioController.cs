/*
 * Plays the game's sounds and vibrations through AudioController, each only if sound or vibration
 * is switched on. Sounds that can come in quick bursts pass through PlayRarely and IsDue, which
 * remember by name when each last came; the others go straight to Play.
 */
namespace Curbline;

using Curbline.Gourdle;

/// <summary>What the game sounds like.</summary>
public sealed class GameAudioController : Component
{
    /// <summary>The same small sound does not come again before that.</summary>
    private const float LeastPause = 0.07f;

    private const float HornDelay = 0.1f;

    private static readonly PerGame<Dictionary<string, float>> lastTimes = new(() => []);

    public static bool SoundEnabled => AudioController.GetVolume() != 0;

    public static void PlayButtonAudio() => Play(AudioController.Sounds.buttonSound);

    public static void PlayFinishAudio() => Play(AudioController.Sounds.finishAudioClip);

    public static void PlayObstacleHitAudio() => Play(AudioController.Sounds.obstacleHitAudioClip);

    public static void PlayDrivingAwayAudio() => Play(AudioController.Sounds.drivingAwayAudioClip);

    public static void PlayFinalCoinCollect(float pitch) => PlayRarely(AudioController.Sounds.finalCoinCollectClip, "coin", pitch);

    public static void PlayBounceSpawn(float pitch) => PlayRarely(AudioController.Sounds.bounceSpawnAudioClip, "spawn", pitch);

    public static void PlayBounceHide(float pitch) => PlayRarely(AudioController.Sounds.bounceHideAudioClip, "hide", pitch);

    /// <summary>After a bump.</summary>
    public static void PlayHornShortAudio()
    {
        PlayObstacleHitAudio();
        // Whether sound is on is asked when the delay is over, not when the bump happens.
        Tween.DelayedCall(HornDelay, () => Play(AudioController.Sounds.hornShort));
    }

    public static void PlayHornLongAudio() => Tween.DelayedCall(HornDelay, () => Play(AudioController.Sounds.hornLong));

    public static void VibrateShort()
    {
        if (IsDue("vibration")) Vibrate(0.3f, AudioController.Vibrations.shortVibration);
    }

    public static void VibrateLevelFinish() => Vibrate(0.6f, AudioController.Vibrations.longVibration);

    /// <summary>
    /// A time left over from a later clock would make the difference in IsDue negative and hold
    /// sounds back.
    /// </summary>
    protected override void OnCreate() => lastTimes.Value.Clear();

    private static void Vibrate(float strength, int thousandths)
    {
        // The lengths are given in thousandths of a second, while Rumble gets seconds.
        if (AudioController.IsVibrationEnabled()) World.Current.Device.Rumble(strength, thousandths / 1000f);
    }

    private static void PlayRarely(Sound? clip, string name, float pitch)
    {
        // The order matters: while sound is off, IsDue is not asked and records nothing.
        if (SoundEnabled && IsDue(name)) AudioController.PlaySound(clip, 1, pitch);
    }

    private static void Play(Sound? clip)
    {
        if (SoundEnabled) AudioController.PlaySound(clip);
    }

    private static bool IsDue(string name)
    {
        var now = World.Current.Clock.Time;
        // A refused call does not renew the time. After a coin at 1.00 one at 1.05 is dropped, but
        // one at 1.08 plays, so a steady stream is thinned and not silenced.
        if (lastTimes.Value.TryGetValue(name, out var last) && now - last < LeastPause) return false;
        lastTimes.Value[name] = now;
        return true;
    }
}
