using System.Collections;

namespace Zuz.Script;

/// <summary>Measures once a second how long a server takes to answer. All times are in milliseconds.</summary>
public class PingCheck : Component
{
    private const float Pause = 1;

    /// <summary>The one under way.</summary>
    [NotStored] public Ping? ping;

    public string? IPAddress;
    public float MaxPing;

    /// <summary>0 as long as there is none.</summary>
    public float MinPing;

    public float AvgPing;
    public int countNum;

    /// <summary>The latest one; -1 when there was no answer.</summary>
    public float delayTime;

    public record struct pingData(string? ip, float maxPing, float minPing, float avgPing, int count);

    public void Active(string ip)
    {
        IPAddress = ip;
        // Scripts call it each time their page is shown, and the last measurement has only rested.
        StopRoutines();
        StartRoutine(CheckPing(), rests: true);
    }

    public pingData GetPingData() => new(IPAddress, MaxPing, MinPing, AvgPing, countNum);

    /// <summary>Ends the measurement and forgets its results.</summary>
    public void Dispose()
    {
        StopRoutines();
        ping = null;
        IPAddress = null;
        MaxPing = 0;
        MinPing = 0;
        AvgPing = 0;
        countNum = 0;
        delayTime = 0;
    }

    public IEnumerator CheckPing()
    {
        while (true)
        {
            if (ping is { IsDone: true } done) delayTime = done.Milliseconds;
            ping = new(IPAddress!);
            if (delayTime >= 0) Count(delayTime);
            yield return Wait.RealSeconds(Pause);
        }
    }

    /// <summary>The latest known time counts again in a second that brought no other.</summary>
    private void Count(float sample)
    {
        MaxPing = Math.Max(MaxPing, sample);
        MinPing = MinPing == 0 ? sample : Math.Min(MinPing, sample);
        countNum++;
        AvgPing += (sample - AvgPing) / countNum;
    }
}
