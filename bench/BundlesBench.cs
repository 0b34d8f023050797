using System.Text;
using Tests.Bundles;
using Zuz.Base;
using Zuz.Common;
using Aes = System.Security.Cryptography.Aes;

namespace Bench;

[Area("bundles")]
public static class BundlesBench
{
    private const int Megabytes = 20, Many = 2000, Needed = 5;

    /// <summary>A bundle of scripts, from its file until its assets can be asked for.</summary>
    public static IEnumerable<Measure> Opening()
    {
        using var client = new BundleClient();
        var content = new byte[Megabytes << 20];
        new System.Random(1).NextBytes(content);
        client.Ship("luascript", Bundle.Write([("noise", StoredForm.Write(new TextAsset(content)))])).Start();
        var file = Path.Combine(client.ShippedFolder, "luascript.zip");
        using var cipher = Aes.Create();
        cipher.Key = Encoding.UTF8.GetBytes(BundleCipher.Key);
        var vector = Encoding.UTF8.GetBytes(AlgorithmUtils.HashUtf8MD5("luascript")[8..24]);
        yield return new(
            $"a bundle of {Megabytes} MB, deciphered and opened",
            () =>
            {
                using var _ = client.Stage.World.Use();
                AssetBundleManager.LoadAssetBundle("luascript", false);
                StepUntil(client, () => BundleClient.IsInMemory("luascript"));
                AssetBundleManager.GetLoadState("luascript")!.Dispose();
            },
            "reading the file and running AES over it",
            () => cipher.DecryptCbc(File.ReadAllBytes(file), vector),
            1.5);
    }

    /// <summary>All that happens before the first bundle can be asked for.</summary>
    public static IEnumerable<Measure> Beginning()
    {
        using var client = new BundleClient();
        for (var i = 0; i < Many; i++)
            client.Ship($"levels/part {i}", [1], [.. Enumerable.Range(Math.Max(0, i - Needed), Math.Min(i, Needed)).Select(other => $"levels/part {other}")]);
        client.Start();
        var list = File.ReadAllText(Path.Combine(client.ShippedFolder, "files.txt"));
        yield return new(
            $"the start with {Many} bundles",
            () =>
            {
                using var _ = client.Stage.World.Use();
                AssetBundleManager.hashRemote = hashCheck.Parse(list, ["", ""]);
                AssetBundleManager.hashShippedAssets = null;
                var start = AssetLoader.ms_Instance!.StartRoutine(AssetBundleManager.Initialize(BaseLoader.GetPlatformFolderForAssetBundles()));
                StepUntil(client, () => start.IsDone);
            },
            "parsing the published and the shipped list",
            () =>
            {
                hashCheck.Parse(list, ["", ""]);
                hashCheck.Parse(list);
            },
            3);
    }

    /// <summary>Frame after frame, without waiting for a screen.</summary>
    private static void StepUntil(BundleClient client, Func<bool> isDone)
    {
        while (!isDone()) client.Stage.World.Step(Stage.UsualFrame);
    }
}
