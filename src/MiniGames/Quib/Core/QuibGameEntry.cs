using System.Collections;

namespace Quib;

/// <summary>Starts a game: registers its managers, waits for those that need time, then lets the game begin.</summary>
[Order(-50)]
public class QuibGameEntry : QuibMono
{
    public void StartInit() => StartRoutine(Init(), rests: true);

    public IEnumerator Init()
    {
        var root = Root;
        root.SetAsInstance();
        Log.Info("Add mgr start!");
        root.GetOrMake<DelegateMgr>();
        foreach (var manager in Managers(root)) root.Register(manager.GetType(), manager);
        Log.Info("wait all mgr inited!");
        while (!root.AreAllReady)
        {
            if (root.Copy.ReportsWaiting) Log.Info("QuibGame.IsAllAysncInited() : False");
            yield return null;
        }

        yield return null;
        Log.Info("Add mgr done!");
        root.FinishStart();
    }

    protected override void OnCreate() => Root.SetAsInstance();

    private static IEnumerable<QuibMonoSingleton> Managers(QuibRoot root) => root.Copy.SearchesWorld
        // Another opening may still be on its way out.
        ? root.World.FindAll<QuibMonoSingleton>(root.Copy.TakesInactive).Where(manager => manager.Root == root)
        : root.Object.GetAllBelow<QuibMonoSingleton>(root.Copy.TakesInactive);
}

/// <summary>Brings the further templates of a game to life below its root, then starts it.</summary>
[Order(-51)]
public class QuibGameEntryGenFromPrefab : QuibMono
{
    public List<QuibReferObject> list = [];

    public void StartFromScene() => StartFromLua();

    public void StartFromLua()
    {
        var helper = new QuibLoadingHelper();
        foreach (var part in Chosen())
        {
            if (Root.Copy.SkipsUnmarked && part.guid == "") continue;
            part.InitReferAndGen(helper.NewLoadingRefer(), made =>
            {
                made.Transform.SetParent(Transform);
                made.Name = part.name;
            });
        }

        StartRoutine(WaitAllLoaded(helper), rests: true);
    }

    /// <summary>The templates of this opening.</summary>
    protected virtual IEnumerable<QuibReferObject> Chosen() => list;

    protected override void OnStart() => StartFromLua();

    /// <summary>What stands in the list twice would be there twice.</summary>
    protected override void OnAuthored() => list = [.. list.Distinct()];

    private IEnumerator WaitAllLoaded(QuibLoadingHelper helper)
    {
        yield return helper.WaitAllLoaded(nameof(QuibGameEntryGenFromPrefab));
        Get<QuibGameEntry>()!.StartInit();
    }
}
