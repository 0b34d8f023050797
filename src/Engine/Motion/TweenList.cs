/*
 * Steps the tweens of a pass and drops those that are over. Each tween points back to its list, so
 * adding it to another one makes this list skip it and close the gap after its pass.
 */
namespace Engine;

/// <summary>The tweens of one pass, in the order in which they began. Who begins during a pass waits for the next one.</summary>
internal sealed class TweenList(MotionSystem motion)
{
    private Tween[] items = new Tween[64];
    private int count;
    private bool isRunning;

    public MotionSystem Motion => motion;

    public ReadOnlySpan<Tween> Items => items.AsSpan(0, count);

    public void Add(Tween tween, bool isNew = false)
    {
        tween.BelongTo(this);
        // A restarted tween may still have its entry here; a second would step it twice a pass.
        if (!isNew && Array.IndexOf(items, tween, 0, count) >= 0) return;
        if (count == items.Length) Array.Resize(ref items, count * 2);
        items[count++] = tween;
    }

    public void Run(float delta, float realDelta)
    {
        if (isRunning || count == 0) return;
        isRunning = true;
        var known = count;
        var hasGaps = false;
        for (var i = 0; i < known; i++)
        {
            try
            {
                // Shares its index with the outer loop, which goes on behind a tween that threw.
                for (; i < known; i++)
                    if (!items[i].Step(this, delta, realDelta)) hasGaps = true;
            }
            catch (Exception error)
            {
                Log.Exception(error, items[i].Owner);
                items[i].Kill();
                hasGaps = true;
            }
        }

        if (hasGaps) CloseGaps();
        isRunning = false;
    }

    private void CloseGaps()
    {
        var kept = 0;
        // Asks anew, since a later callback may have restarted a tween whose step said false.
        for (var i = 0; i < count; i++)
            if (items[i].BelongsTo(this)) items[kept++] = items[i];
        Array.Clear(items, kept, count - kept);
        count = kept;
    }
}
