/*
 * Opens a Watch 2000 times while another thread floods the log with long lines, and counts how
 * often a message logged after the opening goes unnoticed.
 */
using Client;

namespace Tests.Launch;

[Collection("client")]
public sealed class WatchTests
{
    /// <summary>Downloads and others write to the log at the same moment.</summary>
    [Fact]
    public void AMessageThatIsWaitedForIsNeverMissed()
    {
        var isOver = false;
        var longer = new string('.', 2000);
        var others = new Thread(() =>
        {
            while (!Volatile.Read(ref isOver)) Log.Info(longer);
        });
        others.Start();
        var missed = 0;
        for (var i = 0; i < 2000; i++)
        {
            using var watch = new Watch("the awaited", isQuiet: true, isForScripts: false);
            Log.Info("Here is the awaited word.");
            Thread.SpinWait(100);
            if (!watch.IsOver) missed++;
        }

        // Stopped before the assertion: a foreground thread left running would keep the process
        // from ending.
        Volatile.Write(ref isOver, true);
        others.Join();
        Assert.Equal(0, missed);
    }
}
