using System.Diagnostics;
using System.Globalization;

namespace Zuz.Script;

/// <summary>
/// Finds out, once in a while, which of two ways to the same service is quicker: directly by its number, or by its name. The preferences
/// say how often and how thoroughly.
/// </summary>
public class ConnectTest : Component
{
    public enum CONNECT_TYPE
    {
        DIRECTLY = 1,
        INDIRECTLY,
    }

    private const string Setting = "ConnectTest_", TimeFormat = "yyyy-MM-dd HH:mm:ss";
    private const int ThreeDays = 259200;
    private const int FewestSlots = 3;
    private const int LargestDice = 10_000_000;

    private static readonly HttpClient Client = new() { Timeout = Timeout.InfiniteTimeSpan };

    private readonly Series directly = new(), indirectly = new();
    private int parallelismNum;
    private int totalNum;
    private int validNum;
    private int timeOut;

    public bool GetDirectlyConnectComplete() => directly.IsComplete;

    public bool GetIndirectlyConnectComplete() => indirectly.IsComplete;

    /// <summary>Milliseconds, 0 for what has no answer.</summary>
    public double[] GetDirectlyConnectTime() => [.. directly.Times];

    public double[] GetIndirectlyConnectTime() => [.. indirectly.Times];

    /// <summary>The middle ones; no answer counts as the longest wait.</summary>
    public double[] GetValidDirectlyConnectTime() => Middle(directly);

    public double[] GetValidIndirectlyConnectTime() => Middle(indirectly);

    public double GetDirectlyAverageConnectTime() => Middle(directly).Average();

    public double GetIndirectlyAverageConnectTime() => Middle(indirectly).Average();

    /// <summary>Begins a test, unless the last one is not long ago: then the object goes.</summary>
    /// <param name="url1">The direct way.</param>
    public void SendRequest(string url1, string url2)
    {
        var now = DateTime.Now;
        // Whoever's clock was ahead once should not wait for that year.
        var isDue = (now - GetDateTimeInPreferences(Setting + "lastTime")).Duration()
            .TotalSeconds >= World.Device.Preferences.GetInt(Setting + "coolDown", ThreeDays);
        if (World.Device.Preferences.GetInt(Setting + "switch", 1) == 0 || !isDue)
        {
            Object.Destroy();
            return;
        }

        SaveDateTimeInPreferences(Setting + "lastTime", now);
        Measure(indirectly, url2, "All indirectly complete , average cost : ");
        Measure(directly, url1, "All directly complete , average cost :");
    }

    /// <summary>An address that no cache knows.</summary>
    public string AppendTime(string path) =>
        string.Create(CultureInfo.InvariantCulture,
            $"{path}?t={DateTime.UtcNow.Ticks / TimeSpan.TicksPerMinute}{Random.Shared.Next(LargestDice)}");

    public DateTime GetDateTimeInPreferences(string key) =>
        DateTime.TryParseExact(World.Device.Preferences.GetText(key), TimeFormat, CultureInfo.InvariantCulture, DateTimeStyles.None,
            out var time)
            ? time
            : DateTime.UnixEpoch;

    public void SaveDateTimeInPreferences(string key, DateTime time) =>
        World.Device.Preferences.Set(key, time.ToString(TimeFormat, CultureInfo.InvariantCulture));

    protected override void OnCreate()
    {
        var settings = World.Device.Preferences;
        totalNum = Math.Max(FewestSlots, settings.GetInt(Setting + "totalNum", 5));
        parallelismNum = Math.Clamp(settings.GetInt(Setting + "ParallelismNum", 1), 1, totalNum);
        validNum = Math.Clamp(settings.GetInt(Setting + "validNum", 3), 1, totalNum - 2);
        timeOut = Math.Max(1, settings.GetInt(Setting + "timeOut", 10000));
        directly.Times = new double[totalNum];
        indirectly.Times = new double[totalNum];
    }

    private void Measure(Series series, string url, string done)
    {
        // Answers of an earlier test go into its own slots.
        var times = series.Times = new double[totalNum];
        series.IsComplete = false;
        var count = totalNum / parallelismNum;
        var tasks = Enumerable.Range(0, parallelismNum).Select(index =>
        {
            var address = AppendTime(url);
            return Task.Run(() => PostFile(times.AsMemory(index * count, count), address));
        }).ToArray();
        _ = Task.WhenAll(tasks).ContinueWith(_ =>
        {
            Log.Info(done + Middle(series).Average().ToString(CultureInfo.InvariantCulture));
            series.IsComplete = true;
        }, TaskScheduler.Default);
    }

    private async Task PostFile(Memory<double> slots, string url)
    {
        for (var i = 0; i < slots.Length; i++)
        {
            var watch = Stopwatch.StartNew();
            try
            {
                using var limit = new CancellationTokenSource(timeOut);
                using var answer = await Client.GetAsync(url, HttpCompletionOption.ResponseHeadersRead, limit.Token).ConfigureAwait(false);
                answer.EnsureSuccessStatusCode();
                // Below 1 it would count as no answer.
                slots.Span[i] = Math.Max(1, watch.Elapsed.TotalMilliseconds);
            }
            catch (Exception error)
            {
                Log.Info($"{error.Message} url:{url}");
            }
        }
    }

    private double[] Middle(Series series)
    {
        double[] sorted = [.. series.Times.Order()];
        return [.. sorted[((totalNum - validNum) / 2)..((totalNum + validNum) / 2)].Select(time => time < 1 ? timeOut : time)];
    }

    /// <summary>Filled by other threads, each slot by one.</summary>
    private sealed class Series
    {
        public volatile double[] Times = [];
        public volatile bool IsComplete;
    }
}
