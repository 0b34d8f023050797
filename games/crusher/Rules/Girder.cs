namespace ZevireVirevav;

/// <summary>A piece of steel: the saw strikes sparks from it, and it stays.</summary>
public sealed class Girder : Component, ITriggerHooks
{
    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag != NameCode.tag1 || !BreakerManager.Instance!.StrikeSteel()) return;
        World.Effects.Play("sparks", Transform.Position - Vector3.UnitZ, 0.7f);
        World.Sounds.Play("ricochet", 0.35f);
    }
}
