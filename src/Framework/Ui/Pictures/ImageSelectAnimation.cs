/*
 * Moves and scales an object between a rest pose and a selected one, which is the rest pose with
 * an offset added and a factor multiplied in. Select and UnSelect set the phase and hand a routine
 * to Begin, which runs it frame by frame or, on an inactive object, goes straight to the end.
 * Arrive reads that end from the phase, so the phase must be set before Begin.
 */
using System.Collections;

namespace Zuz.UI;

/// <summary>Steps forward when it is selected, and back again.</summary>
public class ImageSelectAnimation : Component
{
    public enum Phase
    {
        NONE,
        SELECT,
        UNSELECT,
    }

    public float m_FadeDuration = 0.1f;

    /// <summary>From where it rests to where it is selected.</summary>
    public Vector3 m_PosOffset;
    public Vector3 m_ScaleFactor = Vector3.One;

    [NotStored]
    public Vector3 m_OriginalPos;

    [NotStored]
    public Vector3 m_OriginalScale = Vector3.One;

    [NotStored]
    public Phase m_Phase;

    public Routine? m_Tween;

    private Vector3 SelectedPos => m_OriginalPos + m_PosOffset;

    private Vector3 SelectedScale => m_OriginalScale * m_ScaleFactor;

    public void Select()
    {
        // A return still under way jumps to rest first, since the new move starts there and not
        // where the object is now.
        if (m_Phase == Phase.UNSELECT) UnSelectImmediately();
        m_Phase = Phase.SELECT;
        Begin(DoStateTransition(m_OriginalPos, SelectedPos, m_OriginalScale, SelectedScale));
    }

    public void UnSelect()
    {
        if (m_Phase == Phase.SELECT) SelectImmediately();
        m_Phase = Phase.UNSELECT;
        Begin(DoStateTransition(SelectedPos, m_OriginalPos, SelectedScale, m_OriginalScale));
    }

    public void SelectImmediately()
    {
        m_Phase = Phase.SELECT;
        Put(SelectedPos, SelectedScale);
    }

    public void UnSelectImmediately()
    {
        m_Phase = Phase.UNSELECT;
        Put(m_OriginalPos, m_OriginalScale);
    }

    public IEnumerator DoStateTransition(Vector3 fromPos, Vector3 toPos, Vector3 fromScale, Vector3 toScale)
    {
        for (var left = m_FadeDuration; left > 0;)
        {
            // With a duration of 0.1 and frames of 0.04 the shares are 0 and 0.4; the third step
            // brings what is left to -0.02, so it puts the exact end.
            var share = 1 - left / m_FadeDuration;
            left -= Clock.Delta;
            if (left <= 0) Put(toPos, toScale);
            else Put(Maths.Swing(fromPos, toPos, share), Maths.Swing(fromScale, toScale, share));
            yield return null;
        }

        m_Tween = null;
    }

    /// <summary>Hidden on the way it has arrived when it comes back.</summary>
    protected override void OnDisable()
    {
        if (m_Tween is { IsDone: true }) Arrive();
    }

    protected override void OnStart()
    {
        // Rest is the local origin at scale one, so a place set in a layout is not kept.
        m_OriginalPos = Vector3.Zero;
        m_OriginalScale = Vector3.One;
        // Scripts may have selected it on a page that was not seen yet.
        if (m_Tween is null && m_Phase == Phase.SELECT) Put(SelectedPos, SelectedScale);
        else Put(m_OriginalPos, m_OriginalScale);
    }

    private void Begin(IEnumerator steps)
    {
        // Two routines at once would both write the transform.
        m_Tween?.Stop();
        if (Object.IsActive) m_Tween = StartRoutine(steps);
        else Arrive();
    }

    private void Arrive()
    {
        m_Tween = null;
        if (m_Phase == Phase.SELECT) SelectImmediately();
        else UnSelectImmediately();
    }

    private void Put(Vector3 place, Vector3 scale) => (Transform.LocalPosition, Transform.LocalScale) = (place, scale);
}
