/*
 * Gives derived tests a world with an updater in it and clears up after them. The constructor puts
 * a small game_config bundle into the device's assets, creates the updater and listens for its
 * errors; a test then passes steps to Run and reads Errors. The updater and the bundle manager
 * keep static state, so Dispose has to reset it, or the next test would start with what this one
 * left.
 */
using Client.Service;
using Zuz.Base;

namespace Tests.Network;

/// <summary>An updater that has started already, for what can be asked of it besides.</summary>
public abstract class UpdaterTrial : IDisposable
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory();

    protected UpdaterTrial()
    {
        var device = new Device(new Folders(folder.FullName + "/shipped", folder.FullName + "/data") { Content = null });
        Bundle.FromBytes(device.Assets, Bundle.Write([("game_config", StoredForm.Write(new TextAsset("""{"CHANNEL_ID":7}""")))]));
        Stage = new(new World(device));
        // Stays in force to the end of the constructor, so the updater is created and its folder
        // looked up with this world in use.
        using var _ = Stage.World.Use();
        AssetsUpdator.first = false;
        Updater = Stage.World.Create<AssetsUpdator>("Updater");
        Persistent = BaseLoader.GetBasePersistentUrl().Replace("file://", "");
        Directory.CreateDirectory(Persistent);
        AssetsUpdator.OnError += Hear;
    }

    /// <summary>
    /// As an initializer this runs before the constructor's body, so the service is there before
    /// the updater is.
    /// </summary>
    protected LocalService Service { get; } = new(0, new Published(), new Packages(), new Patches(), new GameServer(), new DatagramServer(), new ServerList(),
        new Samples());

    protected Stage Stage { get; }

    protected AssetsUpdator Updater { get; }

    protected string Persistent { get; }

    protected List<string> Errors { get; } = [];

    public virtual void Dispose()
    {
        AssetsUpdator.OnError -= Hear;
        AssetsUpdator.first = true;
        AssetsUpdator.UpdateConfig = null;
        AssetBundleManager.ForgetLists();
        Stage.Dispose();
        Service.Dispose();
        // Goes last, when the stage and the service have been disposed and no longer need its
        // files.
        folder.Delete(true);
    }

    protected void Run(System.Collections.IEnumerator steps)
    {
        Routine routine;
        using (Stage.World.Use()) routine = Updater.StartRoutine(steps);
        Stage.Until(() => routine.IsDone, 120);
    }

    private void Hear(AssetsUpdator.ErrCode code, string message) => Errors.Add(code.ToString());
}
