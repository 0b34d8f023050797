namespace DorivUdud;

/// <summary>
/// On every dropped jelly, whose own collider is a trigger and whose solid ones lie below it. As long as it would be born inside the one
/// before it, it waits in the air.
/// </summary>
public sealed class JellyAudio : Component, ITriggerHooks, IContactHooks
{
    private const int JellyLayer = 13;
    private const float FirstMoment = 0.5f;
    private const float LoudSpeed = 3;

    /// <summary>Of two jellies that meet: below the first nobody hears them, at the second they are as loud as they get.</summary>
    private const float SoftSpeed = 0.8f, FullSpeed = 5;

    private Body2D body = null!;

    /// <summary>It has begun to fall for good.</summary>
    private bool isTrigger;

    private static DorivUdudManager Level => DorivUdudManager.Instance!;

    protected override void OnStart()
    {
        body = Get<Body2D>()!;
        CallLater(() => isTrigger = true, FirstMoment);
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (contact.Speed > SoftSpeed && contact.Other.Object.Layer == JellyLayer)
            World.Sounds.Play($"jelly {World.Dice.Range(1, 4)}", MathF.Min(1, contact.Speed / FullSpeed));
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
