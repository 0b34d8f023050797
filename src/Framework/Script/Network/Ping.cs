using System.Net.NetworkInformation;

namespace Zuz.Script;

/// <summary>One question to a machine whether it is there.</summary>
[NotPatchable]
public sealed class Ping
{
    private const int LongestWait = 5000;

    private volatile int milliseconds;
    private volatile bool isDone;

    public Ping(string address) => _ = Ask(address);

    public bool IsDone => isDone;

    /// <summary>How long the answer took; -1 when none came.</summary>
    public int Milliseconds => milliseconds;

    private async Task Ask(string address)
    {
        try
        {
            using var sender = new System.Net.NetworkInformation.Ping();
            var answer = await sender.SendPingAsync(address, LongestWait).ConfigureAwait(false);
            milliseconds = answer.Status == IPStatus.Success ? (int)answer.RoundtripTime : -1;
        }
        catch (Exception error)
        {
            Log.Info($"{address} cannot be asked: {error.Message}");
            milliseconds = -1;
        }

        isDone = true;
    }
}
