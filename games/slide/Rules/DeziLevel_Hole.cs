/*
 * Holds the two triggers of a hole, and lets the ball rise on a ramp, where its own fixed step
 * would otherwise cut upward speed to zero.
 */
using Quib;

namespace DiviveZeri.Dezi;

/// <summary>Tells its board when the ball is near, and when it has dropped.</summary>
public sealed class DeziLevel_Hole : QuibMono
{
    public QuibFunc_OnTriggerEnter? holeFallTrigger;
    public QuibFunc_OnTriggerEnter? holeAreaTrigger;
}

/// <summary>Where the ball may leave the floor: a ramp.</summary>
public sealed class DeziLevel_Up : QuibMono, IContactHooks
{
    public QuibFunc_OnTriggerEnter? tri;
    public QuibFunc_OnTriggerExit? tri2;

    /// <summary>
    /// In state 3 a hop of up to 0.3 seconds does not count as a landing, which would clear canUp.
    /// </summary>
    public void OnTri(Collider other) => Lift(other, 3);

    public void OnTriExit(Collider other) => Lift(other, 0);

    void IContactHooks.OnContactEnter(Contact contact) => Allow(contact);

    void IContactHooks.OnContactStay(Contact contact) => Allow(contact);

    protected override void OnStart()
    {
        tri!.onTriggerEnter += OnTri;
        tri2!.onTriggerExit += OnTriExit;
    }

    private static void Allow(Contact contact)
    {
        if (contact.OtherObject.Get<DeziLevel_Ball>() is { } ball) ball.canUp = true;
    }

    private static void Lift(Collider other, int state)
    {
        if (DeziLevel_Ball.Of(other) is not { } ball) return;
        // Set on leaving the ramp too, so that the ball can fly on; it clears this itself when it
        // lands.
        ball.canUp = true;
        ball.SetState(state);
    }
}
