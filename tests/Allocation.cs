namespace Tests;

/// <summary>Checks that something done in every frame leaves no garbage.</summary>
public static class Allocation
{
    /// <summary>
    /// The runtime itself allocates now and then, when it compiles a method anew; what a method allocates it allocates each time.
    /// </summary>
    public static void None(Action repeated)
    {
        var least = long.MaxValue;
        for (var round = 0; round < 30 && least > 0; round++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            repeated();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }

        Assert.Equal(0, least);
    }
}
