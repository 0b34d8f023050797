using System.Collections;
using Zuz.Base;

/// <summary>
/// Fetches one document for each key from whichever of its addresses answers first, and tries again until all have one.
/// </summary>
public class RockHttp : IRunnableTask
{
    private const int SentAtOnce = 8;
    private const double MorePause = 1.1, LongestPause = 10;

    /// <summary>The ways in which each address is tried.</summary>
    public static EMHTTP_METHOD[] methodList = [EMHTTP_METHOD.EMHTTP_METHOD_HTTPWEB, EMHTTP_METHOD.EMHTTP_METHOD_WWW];

    /// <summary>A longer answer is a failure.</summary>
    internal long mostBytes = Request.MostUnannounced;

    /// <summary>In seconds for each request; negative for the usual ones.</summary>
    public int timeout = -1;

    /// <summary>Set it to stop trying.</summary>
    public bool finish = true;

    public List<CCallbackResponse> sendlist = [];

    /// <summary>Called once, when every key has its answer.</summary>
    public Action<RockHttp>? callback;

    /// <summary>Hears of every request that fails, before it is sent again.</summary>
    internal Action<CCallbackResponse>? failed;

    private readonly Dictionary<string, CCallbackResponse?> _cache = [];

    /// <summary>Seconds until more are sent. Whoever has waited for long can wait a little longer, too.</summary>
    private double pause = 1;

    /// <summary>The answer of each key; null while there is none.</summary>
    public Dictionary<string, CCallbackResponse?> Cache => _cache;

    public void SetUrls(string key, string[] urls)
    {
        foreach (var url in urls)
            foreach (var method in methodList)
            {
                sendlist.Add(new() { cMethod = method, url = url, callback = OnCompleted, param = key, mostBytes = mostBytes });
                _cache[key] = null;
            }
    }

    public void Start()
    {
        finish = false;
        RunableTaskExecutor.instance.AddTask(this);
    }

    public void Send(CCallbackResponse pHandler) => CHttp.Instance.Request(pHandler.cMethod, pHandler.url, pHandler, timeout);

    public bool CheckFinish()
    {
        if (_cache.ContainsValue(null)) return false;
        finish = true;
        callback?.Invoke(this);

        // Unless it has been started anew there.
        if (finish) callback = null;
        return true;
    }

    /// <summary>Lets more time pass between tries, such as after answers that are as long as good ones and of no use.</summary>
    internal void Slow(double factor, double longest) => pause = Math.Max(pause, Math.Min(pause * factor, longest));

    public IEnumerator OnExcute()
    {
        var clock = MainThread.Instance.World.Clock;
        for (var next = clock.RealTime; ; next = clock.RealTime + pause, Slow(MorePause, LongestPause))
        {
            while (clock.RealTime < next) yield return null;
            if (finish) break;
            var batch = sendlist.GetRange(0, Math.Min(SentAtOnce, sendlist.Count));
            sendlist.RemoveRange(0, batch.Count);
            batch.ForEach(Send);
        }

        this.print("Exist RockHttp");
    }

    private void OnCompleted(CCallbackResponse response, bool success)
    {
        if (success)
        {
            // Also when the others have their answers long since.
            var isLate = finish;
            var key = response.param!.ToString()!;
            _cache[key] = response;
            // Whoever has begun anew with other addresses doesn't want this one again.
            if (isLate || !CheckFinish() || _cache.GetValueOrDefault(key) != response) return;
        }

        // It failed, or nobody could use the answer.
        if (finish) return;
        if (!success)
        {
            this.PrintError("RockHttp:error:", response.error, response.GetDesc());
            failed?.Invoke(response);
        }

        sendlist.Add(new()
        {
            cMethod = response.cMethod,
            url = response.url,
            callback = OnCompleted,
            err_callback = response.err_callback,
            param = response.param,
            mostBytes = response.mostBytes,
        });
    }
}
