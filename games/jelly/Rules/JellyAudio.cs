namespace DorivUdud;

/// <summary>
/// On every dropped jelly, whose own collider is a trigger and whose solid ones lie below it. As long as it would be born inside the one
/// before it, it waits in the air.
/// </summary>
public sealed class JellyAudio : Component, ITriggerHooks
{
    private const int JellyLayer = 13;
    private const float FirstMoment = 0.5f;
    private const float LoudSpeed = 3;

    private Body2D body = null!;

    /// <summary>It has begun to fall for good.</summary>
    private bool isTrigger;

    private static DorivUdudManager Level => DorivUdudManager.Instance!;

    protected override void OnStart()
    {
        body = Get<Body2D>()!;
        CallLater(() => isTrigger = true, FirstMoment);
    }

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (!isTrigger && IsBefore(other)) DorivUdudManager.Hold(Object, true);
        if (!Level.sfxSource.IsPlaying && body != null && body.Velocity.Length() > LoudSpeed && other.Object.Layer != JellyLayer)
            Level.PlaySFX(JellySound.Splat);
    }

    void ITriggerHooks.OnTriggerExit(Collider other)
    {
        if (!IsBefore(other)) return;
        DorivUdudManager.Hold(Object, false);
        isTrigger = true;
    }

    private bool IsBefore(Collider other)
    {
        var place = Level.tempJellyList.IndexOf(Object);
        return place > 0 && other.Object == Level.tempJellyList[place - 1];
    }
}
