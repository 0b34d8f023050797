/*
 * Publishes numbered patches, lets Updater.HandlePatchsFromServer go from version 1 to 4, and
 * checks the files, the list of their versions and the calls to the phone. That list is the static
 * AssetBundleManager.hashPersistent, which the constructor replaces so that no other test leaves
 * entries in it. The bytes in a published file name its patch, which shows whose copy won.
 */
using Client.Service;
using Zuz.Base;

namespace Tests.Network;

[Collection("client")]
public sealed class PatchTests : UpdaterTrial
{
    private readonly Patches patches;
    private readonly List<string> calls = [];

    public PatchTests()
    {
        patches = Service.Features.OfType<Patches>().Single();
        AssetBundleManager.hashPersistent = new();
        foreach (var name in (string[])["toastMessage", "reboot"])
            Stage.World.Device.Phone.On(name, _ =>
            {
                calls.Add(name);
                return null;
            });
    }

    [Fact]
    public void OnlyVersionsThatStillCountAreUnpackedTheOldestFirst()
    {
        patches.Publish(2, true, ("a", [2]), ("sub/b", [2]));
        patches.Publish(3, true, ("a", [3]));
        patches.Publish(4, true, ("a", [4]), ("c", [4]));
        // The first download breaks off after 20 bytes and has to be repeated without an error
        // being told.
        Service.Spoil("/patch/2/files.zip", new Trouble { Cut = 20 });
        Run(Updater.HandlePatchsFromServer(Address, 1, 4));

        Assert.Equal([4, 2, 4], ((string[])["a", "sub/b", "c"]).Select(name => File.ReadAllBytes(Persistent + name)[0]));
        Assert.Equal(["a", "c", "sub/b"], Updater.hashPersistent!.list!.Keys.Order());
        Assert.Equal("4", Updater.hashPersistent.GetVer("a"));
        // The only file of version 3 is replaced by version 4, so its archive is not worth a
        // request. Version 2 is still needed for sub/b.
        Assert.DoesNotContain(Service.Visits, visit => visit.Path == "/patch/3/files.zip");
        Assert.Equal(["toastMessage", "reboot"], calls);
        Assert.Empty(Errors);
    }

    [Fact]
    public void AnUpdateThatIsNotWholeSaysSoAndStartsNothingAnew()
    {
        patches.Publish(2, isTrue: false, ("a", [2]));
        patches.Publish(4, true, ("c", [4]), ("../evil", [4]), ("d", [4]));
        // As a virus scanner does.
        Directory.CreateDirectory(Persistent);
        using (File.Open(Persistent + "d", FileMode.Create, FileAccess.ReadWrite, FileShare.None))
            Run(Updater.HandlePatchsFromServer(Address, 1, 4));

        // The third version is not there at all.
        Assert.Equal(["ERequestPatchList", "EDownloadPatch"], Errors);
        // Of version 4 only c is listed: ../evil would leave the folder, and d is held open by the
        // test.
        Assert.Equal(["c"], Updater.hashPersistent!.list!.Keys);
        Assert.Empty(calls);
        Assert.False(File.Exists(Persistent + "../evil"));
    }

    [Fact]
    public void WhoeverFailsAfterHisArchiveHoldsUpNoOther()
    {
        var isUnpacked = false;
        using (Stage.World.Use())
        {
            Updater.UnpackResToPersistentDataPath(Published.Zip(("a", [1])), () => throw new InvalidOperationException("mine"));
            Updater.UnpackResToPersistentDataPath(Published.Zip(("b", [2])), () => isUnpacked = true);
        }

        // The callback may run on another thread, hence the volatile read.
        Stage.Until(() => Volatile.Read(ref isUnpacked));
        Assert.True(File.Exists(Persistent + "b"));
    }

    /// <summary>
    /// Not an interpolated string: $version reaches the updater as it stands.
    /// </summary>
    private string Address => Service.At("/patch/") + "$version.json";
}
