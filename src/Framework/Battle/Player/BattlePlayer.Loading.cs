/*
 * Collects the loads of a battle into one list and works through it in a routine, telling
 * listeners the share that is done. The first task runs alone; the others pass through the slots
 * of concurrent, where null means free. When all are done the hub is prepared, the dice are saved
 * and completion is told, in that order.
 */
using System.Collections;

namespace Zuz.Battle;

public partial class BattlePlayer
{
    /// <summary>So many loads may be under way at the same time.</summary>
    private const int Window = 600;

    public List<LoadingTask> loadingTask = [];
    public LoadingTask?[] concurrent = new LoadingTask?[Window];

    /// <summary>Loads the stage alone, because all others want their places on it, and then everything else.</summary>
    public void Load() => StartRoutine(LoadAll(), rests: true);

    /// <summary>
    /// Goes from the last task to the first, so the stage is unloaded after what stands on it.
    /// </summary>
    public void Unload()
    {
        for (var i = loadingTask.Count - 1; i >= 0; i--) loadingTask[i].Unload();
    }

    private IEnumerator LoadAll()
    {
        loadingTask.Clear();
        BattleEvent.OnLoadingBegin.Tell(static listener => listener());
        CollectTasks();
        yield return null;

        TellProgress(0);
        var total = loadingTask.Count;
        // The routine goes on after the error: both loops are passed over, and listeners still
        // hear of completion.
        if (total == 0) Log.Error("A battle without a stage and actors has nothing to load.", this);
        else
        {
            loadingTask[0].Load();
            while (!loadingTask[0].IsLoaded()) yield return null;
            if (hub != null) hub.LayoutLoaded();
            TellProgress(1f / total);
        }

        // Tasks left over from a load that was stopped would be counted as finished ones of this
        // load.
        Array.Clear(concurrent);
        var done = 1;
        var next = 1;
        var isChanged = true;
        while (done < total)
        {
            // Once nothing waits, looking at the first total slots is enough, since tasks fill the
            // slots from 0 on. A freed slot is filled again on the next pass, a frame later.
            for (var i = 0; i < concurrent.Length && (next < total || i < total); i++)
            {
                if (concurrent[i] is null && next < total) (concurrent[i] = loadingTask[next++]).Load();
                else if (concurrent[i] is { } task && task.IsLoaded())
                {
                    concurrent[i] = null;
                    done++;
                    isChanged = true;
                }
            }

            if (isChanged) TellProgress((float)done / total);
            isChanged = false;
            yield return null;
        }

        if (hub != null) hub.IniatilaizeAfterLoad();
        // Replay goes back to this state to get the same throws again.
        random?.SavePlayState();
        if (UICanvas != null && hub != null) UICanvas.Camera = hub.battleCamera;
        yield return null;
        BattleEvent.OnLoadingCompleted.Tell(static listener => listener());
        if (!needSaveTimeDataDic) yield break;
        needSaveTimeDataDic = false;
        ExecuteBattleDuration();
    }

    private static void TellProgress(float share) =>
        BattleEvent.OnLoadingProgressChanged.Tell(listener => listener(share));

    /// <summary>
    /// The layout has to come first, because LoadAll loads entry 0 alone before the rest.
    /// </summary>
    private void CollectTasks()
    {
        layoutLoader.CollectLoadingTask(loadingTask);
        backgroundLoader.CollectLoadingTask(loadingTask);
        foreach (var role in roles.Values) role.CollectLoadingTask(loadingTask);
        foreach (var list in new[] { prelude, episodes, postlude })
            foreach (var episode in list) episode.CollectLoadingTask(loadingTask);
        foreach (var weapon in weapons.Values) weapon.CollectLoadingTask(loadingTask);
    }
}
