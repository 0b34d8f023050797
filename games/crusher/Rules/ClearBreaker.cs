namespace ZevireVirevav;

/// <summary>Takes away blocks that have fallen beside everything.</summary>
public sealed class ClearBreaker : Component, ITriggerHooks
{
    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (other.Object.Layer == NameCode.LayerL13) other.Object.SetActive(false);
    }
}
