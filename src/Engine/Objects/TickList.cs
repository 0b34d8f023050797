/*
 * Keeps components sorted by TickKey in two parallel arrays and calls them in that order on each
 * Run. Add only queues a component; Remove blanks its slot or takes it out of the queue. Run
 * closes the blanks and then merges the queue before it calls anyone, so no slot moves during a
 * pass.
 */
namespace Engine;

/// <summary>
/// The components that get one kind of callback, in order. Who leaves gets no further call; who joins waits for the next pass.
/// </summary>
internal abstract class TickList
{
    private Component?[] items = new Component?[16];
    private long[] keys = new long[16];
    private int count;
    private int gaps;
    private bool isRunning;
    private readonly List<Component> joining = [];

    public void Add(Component component) => joining.Add(component);

    public void Remove(Component component)
    {
        // Relies on TickKey still being the value that TakeIn copied; otherwise the search misses
        // the slot.
        var index = Array.BinarySearch(keys, 0, count, component.TickKey);
        if (index >= 0 && ReferenceEquals(items[index], component))
        {
            // The key stays, so later searches still find sorted keys and a running pass keeps its
            // index.
            items[index] = null;
            gaps++;
        }
        else
        {
            joining.Remove(component);
        }
    }

    public void Run()
    {
        if (isRunning) return;
        if (gaps > 0) CloseGaps();
        if (joining.Count > 0) TakeIn();
        isRunning = true;
        for (var index = 0; index < count; index++)
        {
            try
            {
                // The index comes back by reference: after a throw at 5, the loop goes on with 6.
                CallAll(items, count, ref index);
            }
            catch (Exception error)
            {
                Log.Exception(error, items[index]);
            }
        }

        isRunning = false;
    }

    /// <summary>Calls all from an index on, which tells afterwards how far it came.</summary>
    protected abstract void CallAll(Component?[] items, int count, ref int index);

    private void CloseGaps()
    {
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            if (items[i] is null) continue;
            items[kept] = items[i];
            keys[kept] = keys[i];
            kept++;
        }

        // The tail still holds references that were moved down.
        Array.Clear(items, kept, count - kept);
        count = kept;
        gaps = 0;
    }

    private void TakeIn()
    {
        var total = count + joining.Count;
        if (total > items.Length)
        {
            var size = Math.Max(total, items.Length * 2);
            Array.Resize(ref items, size);
            Array.Resize(ref keys, size);
        }

        var isSorted = true;
        foreach (var component in joining)
        {
            // With keys 3 and 7 held, a joining 9 keeps the order, but a 5 after it forces the
            // sort.
            isSorted &= count == 0 || keys[count - 1] < component.TickKey;
            items[count] = component;
            keys[count] = component.TickKey;
            count++;
        }

        joining.Clear();
        if (!isSorted) Array.Sort(keys, items, 0, count);
    }
}
