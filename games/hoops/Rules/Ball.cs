/*
 * Carries a ball from the hand through its flight: Throw gives it to the physics and sets
 * isThrown, by which glass and boxes tell it from a held one. Contacts then choose a sound by the
 * other's name.
 */
namespace DaroVova;

/// <summary>What they throw.</summary>
public sealed class Ball : Component, IContactHooks
{
    private const float LifeTime = 5;
    private const int Bounces = 4;

    /// <summary>The other one's are silent.</summary>
    public bool isAI;

    private int count = Bounces - 1;

    [field: NotStored] public bool isThrown { get; private set; }

    public void Throw(Vector3 force)
    {
        if (Get<Body3D>() is not { IsDestroyed: false } body) return;
        isThrown = true;
        count = Bounces;
        body.Kind = BodyKind.Dynamic;
        body.AddTorque(new(-1, 0, 0), Push.Impulse);
        // Sets the speed itself, so the mass has no say in it.
        body.Velocity = force;
        CallLater(() => Object.Destroy(), LifeTime);
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        // The fourth plain bounce uses up count; after it, boards and boxes are silent too.
        if (!isThrown || isAI || count < 1) return;
        var sounds = SoundManager.Instance!;
        var name = contact.Other.Name;
        if (name.Contains("Backboard")) sounds.PlayBall_Rim();
        else if (name.Contains("StackBox")) sounds.PlayBox_hit();
        else if (name.Contains("BezierCurve")) sounds.PlayBall_Post();
        else
        {
            count--;
            sounds.PlayBall_bouncing();
        }
    }
}
