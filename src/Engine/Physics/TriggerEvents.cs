namespace Engine;

/// <summary>Lets content bind calls to what enters and leaves the triggers of its object.</summary>
public sealed class TriggerEvents : Component, ITriggerHooks
{
    public EventList<Collider> Entered = new();
    public EventList<Collider> Left = new();

    void ITriggerHooks.OnTriggerEnter(Collider other) => Entered.Raise(other);

    void ITriggerHooks.OnTriggerExit(Collider other) => Left.Raise(other);
}
