/*
 * Checks the heap that sorts by score and the timer that runs delayed and repeated calls on the
 * scaled or the real clock. Timer.Instance belongs to the world in use, so tests reach it through
 * In, then let frames pass and count the calls. Time items are pooled, and several tests make sure
 * that a finished item cannot disturb a later one.
 */
using Kesh.MiniGameBase;
using Timer = Kesh.MiniGameBase.Timer;

namespace Tests.ScriptGames;

[Collection("client")]
public sealed class TimerTests : IDisposable
{
    private readonly Stage stage = new();

    public void Dispose() => stage.Dispose();

    private T In<T>(Func<T> action)
    {
        using (stage.World.Use()) return action();
    }

    private sealed class Element(float score) : IBinaryHeapElement
    {
        public float SortScore { get; set; } = score;
        public int HeapIndex { get; set; }
        /// <summary>
        /// Relies on the heap to keep HeapIndex up to date as the element moves.
        /// </summary>
        public void RebuildHeap<T>(BinaryHeap<T> heap) where T : class, IBinaryHeapElement => heap.RebuildAtIndex(HeapIndex);
    }

    [Theory]
    [InlineData(BinaryHeapSortMode.kMin, BinaryHeapBuildMode.kNLog, new float[] { 1, 2, 3, 5, 8, 9 })]
    [InlineData(BinaryHeapSortMode.kMax, BinaryHeapBuildMode.kNLog, new float[] { 9, 8, 5, 3, 2, 1 })]
    [InlineData(BinaryHeapSortMode.kMax, BinaryHeapBuildMode.kN, new float[] { 9, 8, 5, 3, 2, 1 })]
    public void AHeapGivesTheBestFirst(BinaryHeapSortMode order, BinaryHeapBuildMode way, float[] expected)
    {
        // A capacity of 1 makes the heap grow while the six elements go in.
        var heap = new BinaryHeap<Element>(1, order);
        var elements = new float[] { 5, 1, 9, 3, 8, 4 }.Select(score => new Element(score)).ToArray();
        heap.Insert(elements, way);
        // A changed score does not move the element by itself; the heap must be told through
        // RebuildHeap.
        elements[5].SortScore = 2;
        elements[5].RebuildHeap(heap);
        // Index 0 holds no element, so nothing is removed and all six still come out below.
        heap.RemoveAt(0);
        Assert.Equal(expected, Enumerable.Range(0, 6).Select(_ => heap.Pop()!.SortScore));
        Assert.False(heap.HasValue());
        Assert.Null(heap.Pop());
        Assert.Throws<NullReferenceException>(() => heap.Insert(null!));
    }

    /// <summary>
    /// Both 0 and 1 mean a single call, and -1 repeats in each frame until it is cancelled: ten
    /// calls in ten frames, then none.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 1)]
    [InlineData(3, 3)]
    [InlineData(-1, 10)]
    public void ACallIsRepeated(int repeat, int expected)
    {
        var calls = 0;
        var item = In(() => Timer.Instance!.Post2Scale(() => calls++, 0, repeat));
        stage.Frames(10);
        item.Cancel();
        stage.Frames(5);
        Assert.Equal(expected, calls);
    }

    [Fact]
    public void OneClockStopsWithTheGameAndTheOtherGoesOn()
    {
        var heard = "";
        In(() => Timer.Instance!.Post2Scale(() => heard += "game ", 0.1f));
        In(() => Timer.Instance!.Post2Really(() => heard += "real ", 0.2f));
        stage.World.Clock.Scale = 0;
        stage.Seconds(0.5f);
        Assert.Equal("real ", heard);
        stage.World.Clock.Scale = 1;
        stage.Seconds(0.5f);
        Assert.Equal("real game ", heard);
    }

    [Fact]
    public void CancellingACallThatIsOverHurtsNobodyElse()
    {
        var calls = 0;
        var old = In(() => Timer.Instance!.Post2Scale(() => calls++, 0));
        stage.Frames(3);
        In(() => Timer.Instance!.Post2Scale(() => calls += 10, 0));
        old.Cancel();
        stage.Frames(3);
        // The first call adds 1 and the second 10. Cancelling the finished item must not stop the
        // second, even if the pool has handed the same object out again.
        Assert.Equal(11, calls);
    }

    [Fact]
    public void ACallThatGivesItselfBackIsOver()
    {
        var calls = 0;
        TimeItem? item = null;
        // The callback first runs in a later frame, when item has already been assigned.
        item = In(() => Timer.Instance!.Post2Scale(() =>
        {
            calls++;
            item!.Recycle();
        }, 0, -1));
        stage.Frames(5);
        Assert.Equal(1, calls);
        // Getting the same object back shows that it really returned to the pool.
        Assert.Same(item, TimeItem.Acquire(() => { }, 0, 1));
    }

    [Fact]
    public void ACallThatFailsKeepsNeitherItselfNorOthersFromTheNext()
    {
        var calls = 0;
        In(() => Timer.Instance!.Post2Really(() => throw new FormatException($"{calls++}"), 0, 3));
        Assert.Throws<ArgumentException>(() => In(() => Timer.Instance!.Post2Scale(() => calls += 100, float.NaN)));
        In(() => Timer.Instance!.Post2Scale(() => calls += 10, 0));
        stage.Frames(10);
        // The failing call counts before it throws, so its three runs give 3, and the later call
        // adds 10. The delay that is not a number is refused, so its 100 never arrives.
        Assert.Equal(13, calls);
    }

    [Fact]
    public void ATimerEndsWithItsWorld()
    {
        var first = In(() => Timer.Instance);
        // Dispose of the test class runs this a second time, so a stage must accept being disposed
        // twice.
        stage.Dispose();
        using var next = new Stage();
        using var _ = next.World.Use();
        Assert.NotSame(first, Timer.Instance);
        Assert.Same(next.World, Timer.Instance!.World);
        next.World.Device.RaiseQuitting();
        Assert.Null(Timer.Instance);
    }
}
