using Kit;
using Quib;

namespace DiviveZeri.JaroPlatformDuel;

/// <summary>
/// No bout stands still for ever: when only shields are left and nothing happens, he throws his away and fights like the others; and whoever
/// lies wedged between the blocks struggles free, and falls.
/// </summary>
public sealed class Restlessness : QuibMono
{
    private const float Patience = 9, LongestRest = 5;

    /// <summary>Out of whatever holds him, towards the open sea.</summary>
    private static readonly Vector3 Leap = new(0, 8, -5);

    private float alone, lying;

    protected override void OnUpdate()
    {
        var (man, mind, bout) = (Get<PlatformDuelPlayer>()!, Get<PlatformDuelAI>()!, Root.Any<QuibLevelMgr>()!.curLevel);
        if (bout == null || !bout.IsPlayed || man.isDead) return;
        lying = man.CanShoot ? 0 : lying + Clock.Delta;
        if (lying > LongestRest)
        {
            lying = 0;
            foreach (var part in man.ragdollRig!.Parts) part.Body.Velocity = Leap;
        }

        if (!mind.isShield || !man.CanShoot || bout.enemys.Exists(static other => !other.isDead && !other.Get<PlatformDuelAI>()!.isShield)) return;
        if ((alone += Clock.Delta) >= Patience) ThrowAway(man, mind);
    }

    private void ThrowAway(PlatformDuelPlayer man, PlatformDuelAI mind)
    {
        mind.isShield = false;
        var shield = mind.goShield!.Transform;
        shield.SetParent(null);
        shield.JumpTo(shield.Position + new Vector3(2, -5, -1), 3, 1);
        shield.Object.Destroy(1);
        man.weapon!.Object.SetActive(true);
        man.animator!.Set("IsShield", false);
        Object.Feel(Mood.Grim);
        Root.Any<QuibSfxMgr>()!.PlaySfxForAWhile("clang", 1);
    }
}
