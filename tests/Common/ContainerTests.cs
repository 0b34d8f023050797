/*
 * Tests the pool, the list, the queue and the worker threads through their contents and counters.
 * The tests of WorkerPool use a single thread, which makes the order of the jobs certain, and
 * events by which test and worker wait for each other.
 */
using Zuz.Common;

namespace Tests.Common;

[Collection("client")]
public class ContainerTests
{
    [Fact]
    public void APoolTakesNoObjectTwice()
    {
        var pool = new ClassPool<List<int>>();
        var a = pool.Get();
        var b = pool.Get();
        pool.Release(a);
        pool.Release(b);
        // The second release of the same object must be ignored. Otherwise three would seem
        // inactive, and two callers of Get could share one list.
        pool.Release(a);
        Assert.Equal((2, 2, 0), (pool.countAll, pool.countInactive, pool.countActive));
        Assert.NotSame(pool.Get(), pool.Get());
    }

    /// <summary>
    /// Removing 'b' from "abcd" puts 'd' into its place and returns it. When the last element
    /// itself is removed nothing moves, and the default comes back.
    /// </summary>
    [Theory]
    [InlineData(1, "adc", 'd')]
    [InlineData(3, "abc", default(char))]
    public void RemovingMovesTheLastElement(int index, string left, char moved)
    {
        var list = new FastList<char>();
        foreach (var letter in "abcd") list.Add(letter);
        Assert.Equal(moved, list.RemoveAtSwap(index));
        Assert.Equal(left, string.Concat(Enumerable.Range(0, list.Count).Select(i => list[i])));
        Assert.Throws<ArgumentOutOfRangeException>(() => list[3]);
    }

    [Fact]
    public void TheSmallestLeavesFirst()
    {
        var queue = new PriorityQueue<int>();
        foreach (var number in (int[])[5, 3, 8, 1]) queue.Enqueue(number);
        // The text shows the order of the heap, not a sorted one: 1 is added last and rises past 5
        // and then 3, which leaves 1 3 8 5.
        Assert.Equal("1 3 8 5 count = 4", queue.ToString());
        for (var i = 0; i < 200; i++)
        {
            // The products scatter over 0 to 100 in the same way on each run, and 200 of them
            // bring duplicates. Fewer are taken than added, so the queue does not run empty here.
            queue.Enqueue(i * 7919 % 101);
            if (i % 3 == 0) queue.Dequeue();
            Assert.True(queue.IsConsistent());
        }

        var left = new List<int>();
        while (queue.Count() > 0) left.Add(queue.Dequeue());
        Assert.Equal(left.Order(), left);
    }

    [Fact]
    public void JobsRunInOrderAndAFailureEndsOnlyItself()
    {
        var pool = new WorkerPool(1);
        var done = new List<object?>();
        using var over = new ManualResetEventSlim();
        for (var i = 0; i < 10; i++) pool.QueueUserWorkItem(done.Add, i);
        pool.QueueUserWorkItem(_ => throw new InvalidOperationException("on purpose"), null);
        // This job comes after the failing one on the same thread, so its signal proves that the
        // thread survived and that the list is complete.
        pool.QueueUserWorkItem(_ => over.Set(), null);
        Assert.True(over.Wait(TimeSpan.FromSeconds(20), TestContext.Current.CancellationToken));
        Assert.Equal(Enumerable.Range(0, 10).Cast<object>(), done);
        pool.Abort();
        Assert.All(pool.m_Threads, thread => Assert.False(thread.IsAlive));
    }

    [Fact]
    public void AfterAnAbortNothingWaitingRuns()
    {
        var pool = new WorkerPool(1);
        using var started = new ManualResetEventSlim();
        using var goOn = new ManualResetEventSlim();
        var ran = 0;
        pool.QueueUserWorkItem(_ =>
        {
            started.Set();
            goOn.Wait();
            ran++;
        }, null);
        pool.QueueUserWorkItem(_ => ran += 100, null);
        started.Wait(TestContext.Current.CancellationToken);
        // The flag is set by hand while the first job holds the only thread. Abort returns after
        // the threads have ended, so calling it before goOn is set would leave both sides waiting.
        pool.m_Abort = true;
        goOn.Set();
        pool.Abort();
        Assert.Equal(1, ran);
    }
}
