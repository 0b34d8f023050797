using System.Collections;
using Client.Service;
using Zuz.Base;

namespace Client.Start;

/// <summary>The start on a day on which there is something new: a whole program, or archives with what has changed in its files.</summary>
internal sealed class UpdatePage : Page
{
    private const string Version = "9.9.9";
    private const int PackageLength = 24 << 20, PackagePace = 6 << 20, PatchPace = 50_000;

    public override string Name => "update";

    public override string Group => "client";

    public override string About => "the start when there is a newer program; --level 2 brings new files by a patch";

    public override void Build(World world, int level)
    {
        if (level > 1) AssetsUpdator.first = false;
        var service = ClientPage.Begin(world) ?? throw new ArgumentException("This page needs a service of its own: leave --service out.");
        if (level > 1) world.Create<Patching>("Patching").Service = service;
        else
        {
            service.Features.OfType<Packages>().Single().Offer(Version, Samples.Bytes(PackageLength), false);
            service.Spoil($"/package/toy-camp-{Version}.apk", new Trouble { Slow = PackagePace });
        }
    }

    /// <summary>Takes the place of the usual way from the updater to the scripts.</summary>
    private sealed class Patching : Component
    {
        public LocalService Service = null!;

        protected override void OnCreate() => World.Scenes.Keep(Object);

        protected override void OnStart() => StartRoutine(Run());

        private IEnumerator Run()
        {
            var updater = World.Find<AssetsUpdator>()!;
            AssetBundleManager.hashPersistent = new();
            AssetBundleManager.serverUpdateJson = Service.Features.OfType<Published>().Single().Configuration;
            // Everything is loaded after this anyway.
            World.Device.Phone.On("reboot", _ => null);
            Service.Spoil($"/patch/{Patches.Newest}/files.zip", new Trouble { Slow = PatchPace });
            yield return updater.StartRoutine(updater.HandlePatchsFromServer(Service.At("/patch/") + "$version.json", Patches.Newest - 1, Patches.Newest));
        }
    }
}
