namespace DiviveZeri.JaroHostageRig;

/// <summary>Open below: who is in it is caught until it is lifted over his head.</summary>
public sealed class Ele_Cage : EleMonoProgress, ITriggerHooks
{
    public bool isWin => reacheEnd;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (other.GetAbove<Person>() is { isDie: false } caught && other == caught.col1) caught.SetCage(true);
    }

    void ITriggerHooks.OnTriggerExit(Collider other)
    {
        if (other.GetAbove<Person>() is { isDie: false } caught && other == caught.col1) caught.SetCage(false);
    }
}
