using System.Collections;

namespace Quib;

/// <summary>One thing of a batch that is being loaded.</summary>
public sealed class QuibLoadingRefer
{
    public bool loaded;
}

/// <summary>Waits until all of a batch is loaded.</summary>
public sealed class QuibLoadingHelper
{
    public List<QuibLoadingRefer> loadingList { get; } = [];

    public QuibLoadingRefer NewLoadingRefer()
    {
        var made = new QuibLoadingRefer();
        loadingList.Add(made);
        return made;
    }

    /// <param name="debug">Whose batch it is. A batch of nobody tells now and then how far it is.</param>
    public IEnumerator WaitAllLoaded(string debug = "")
    {
        Tell();
        while (loadingList.Exists(one => !one.loaded))
        {
            if (debug == "" && World.Current.Clock.Frame % 60 == 1) Tell();
            yield return null;
        }

        loadingList.Clear();

        void Tell()
        {
            var share = loadingList.Count == 0 ? 1 : loadingList.Count(one => one.loaded) / (float)loadingList.Count;
            Log.Info($"{debug} :Loading Progeress : {share:F2}");
        }
    }
}
