/*
 * Plays the end of a rope, from the decision that it is free to its removal from the RopeManager.
 * SetFree changes the rules at once, and the routine Free then shows it over several frames.
 * FreeEffect starts the winding in, and Trail carries the plug along until hardly any rope is
 * left.
 */
using System.Collections;

namespace ZedovaVuvavuMiniGame;

// How a rope that lies clear goes: it winds into its nut, and its plug tumbles behind.
public sealed partial class Rope
{
    private const float LeastLength = 0.05f;

    private Routine? _freeCorou;

    public void SetFree(Action? onDone)
    {
        // Opens the ropes that this key holds before any animation; those already removed are
        // skipped.
        foreach (var index in ropeLock?.indexs ?? [])
            if (ZedovaVuvavuGame.ropeManager.ropes.TryGetValue(index, out var other)) other.Open();
        // Stops the checker from reporting this rope again and keeps it from counting as an
        // obstacle in the last look.
        isFree = true;
        ropeChecker.isCheckFree = false;
        _freeCorou?.Stop();
        _freeCorou = StartRoutine(Free(onDone));
    }

    private IEnumerator Free(Action? onDone)
    {
        while (isPluggerBusy) yield return null;
        // From here only Trail may move the plug.
        _ropePluggerCorou?.Stop();
        Shine(true);
        yield return Wait.Seconds(0.15f);
        ZedovaVuvavuGame.gameController.AddConfetti(Transform.Position + new Vector3(0, 1.8f, 0));
        FreeEffect();
        while (simulatedRope.Length > LeastLength)
        {
            Trail();
            yield return null;
        }

        AudioManager.Play("chainfinish2", stopPrevious: true);
        // The place stays taken during the winding, and is cleared only if it still holds this
        // plug.
        if (curPlugPlace != null && curPlugPlace.curRopePlugger == ropePlugger) curPlugPlace.curRopePlugger = null;
        // Told before RemoveRope, so the listener still finds the rope under its number.
        onDone.Tell();
        ZedovaVuvavuGame.ropeManager.RemoveRope(ID);
    }

    private void FreeEffect()
    {
        simulatedRope.Untie(-1);
        ropeLengthController.ShortenRope();
        nut.TurnNut();
        if (curPlugPlace != null) curPlugPlace.SetUnPlugged();
        foreach (var effect in new[] { tangleParticleEffectKnut, tangleParticleEffectPlugger })
            if (effect != null) effect.SetActive(true);
        boomer.BoomerJump();
        UnLock();
        knut.Enabled = false;
    }

    private void UnLock()
    {
        if (!Key.IsSelfActive) return;
        Key.SetActive(false);
        ZedovaVuvavuGame.lockManager.DestroyLockGameobject();
    }

    /// <summary>The plug hangs on the loose end.</summary>
    private void Trail()
    {
        var plug = ropePlugger.Transform;
        var end = simulatedRope.Positions[^1];
        var before = simulatedRope.Positions[^6];
        // Ends that almost coincide give no usable direction, so the plug keeps its turn.
        if (Vector3.DistanceSquared(end, before) > 1e-5f)
            plug.Rotation = Quaternion.Slerp(plug.Rotation, Rotation.Between(Vector3.UnitY, Vector3.Normalize(before - end)) * ropePlugger.Rest, 0.3f);
        // Comes after the turn, which moves the neck.
        plug.Position += end - plug.ToWorld(ropePlugger.Neck);
    }
}
