using System.Diagnostics;

namespace Zuz.Base;

/// <summary>Ends what goes on, but so slowly that it only stands in the way of others.</summary>
[NotPatchable]
internal sealed class Pace
{
    private const int LeastBytes = 10_000;

    /// <summary>In so long a time at least some thousand bytes must come.</summary>
    internal static TimeSpan Patience = TimeSpan.FromSeconds(20);

    private readonly Stopwatch watch = Stopwatch.StartNew();
    private long bytes;

    /// <exception cref="TimeoutException">Too little has come in too long a time.</exception>
    public int Count(int arrived)
    {
        bytes += arrived;
        if (watch.Elapsed < Patience) return arrived;
        if (bytes < LeastBytes && arrived > 0) throw new TimeoutException($"Only {bytes} bytes in {Patience.TotalSeconds} seconds.");
        bytes = 0;
        watch.Restart();
        return arrived;
    }
}
