/*
 * Plays child tweens on a shared timeline, itself a tween, so sequences can nest. Insert keeps the
 * parts sorted by start time, and Append, Join and the calls go through it. Show turns the
 * sequence's own progress into a moment on that timeline and moves the parts from the last shown
 * moment to the new one, in list order going forward and in reverse going back.
 */
namespace Engine;

/// <summary>Tweens, calls and pauses in an order of their own, which loop, pause and end as one.</summary>
public sealed class Sequence : Tween
{
    private readonly record struct Part(float At, float Until, Tween Tween);

    private readonly List<Part> parts = [];
    /// <summary>
    /// Start of the part inserted last, not the latest one. Wait leaves it alone, so a Join after a
    /// Wait still starts with that part.
    /// </summary>
    private float lastAt;
    private float shown;

    /// <summary>
    /// Linear keeps the parts at their own pace, since Show passes its moment through ShareAt.
    /// </summary>
    internal Sequence(EngineObject? owner) : base(owner, 0) => Ease(Engine.Ease.Linear);

    /// <summary>After all that is there.</summary>
    public Sequence Append(Tween tween) => Insert(Length, tween);

    /// <summary>Together with the one added before.</summary>
    public Sequence Join(Tween tween) => Insert(lastAt, tween);

    public Sequence Insert(float at, Tween tween)
    {
        if (tween.Has(this)) throw new InvalidOperationException("A sequence cannot be a step of itself.");
        tween.BelongTo(null);
        var part = new Part(at, at + tween.WholeLength, tween);
        // Parts with equal starts keep the order they were added in.
        var place = parts.FindIndex(other => other.At > at);
        parts.Insert(place < 0 ? parts.Count : place, part);
        Length = MathF.Max(Length, part.Until);
        lastAt = at;
        return this;
    }

    public Sequence Wait(float seconds)
    {
        Length += seconds;
        return this;
    }

    public Sequence Call(Action action) => Append(new Sequence(null).OnDone(action));

    public Sequence CallAt(float at, Action action) => Insert(at, new Sequence(null).OnDone(action));

    internal override void KillFor(EngineObject target)
    {
        base.KillFor(target);
        foreach (var part in parts) part.Tween.KillFor(target);
    }

    internal override void HandOver(Tween next)
    {
        if (!IsUnderWay) return;
        foreach (var part in parts) part.Tween.HandOver(next);
    }

    internal override bool Has(Tween tween) => base.Has(tween) || parts.Exists(part => part.Tween.Has(tween));

    private protected override void Show(float moment, bool callbacks)
    {
        moment = ShareAt(moment) * Length;
        var before = shown;
        shown = moment;
        if (moment < before)
        {
            for (var i = parts.Count - 1; i >= 0; i--)
                if (parts[i].At <= before && parts[i].Until >= moment) parts[i].Tween.GoTo(MathF.Max(moment - parts[i].At, 0));
            return;
        }

        for (var i = 0; i < parts.Count && parts[i].At <= moment; i++)
        {
            var (at, until, tween) = parts[i];
            // Sums of seconds differ in their last digits: who is due must not miss its end.
            var rest = moment >= until ? 0.001f : 0;
            // Only the time inside the part counts: going from 0.5 to 1.2, a part starting at 1
            // advances by 0.2.
            tween.Advance(moment - MathF.Max(before, at) + rest, callbacks);
            if (!IsRunning) return;
        }
    }

    private protected override void Rewind()
    {
        // Last to first, so where parts move the same value the earliest one has the final say.
        for (var i = parts.Count - 1; i >= 0; i--) parts[i].Tween.GoTo(0);
        shown = 0;
    }
}
