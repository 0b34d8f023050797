/*
 * Prints a stored asset as text. An argument that names no existing file is taken as an asset path
 * and looked up among the device's assets; an existing file is opened as a bundle. With no name
 * given, a bundle of one asset prints that asset, and another count lists the names.
 */
namespace Client;

/// <summary>Prints what a stored asset holds: "dump toys/captain", "dump FILE" or "dump FILE NAME".</summary>
internal static class DumpCommand
{
    public static int Run(string[] args)
    {
        if (args is not [var place, .. var names] || names.Length > 1) throw new ArgumentException("dump needs a file, or the path of an asset.");
        // Log entries go to the error stream, so standard output can be piped without them.
        using var listening = Log.Listen(entry => Console.Error.WriteLine(entry.ForTerminal));
        var assets = new Device().Assets;
        if (!File.Exists(place))
        {
            Console.Write(AssetText.Of(assets.Get<EngineObject>(place), assets));
            return 0;
        }

        using var bundle = Bundle.FromFile(assets, place);
        if (bundle == null) return 1;
        if (names.Length == 0 && bundle.AssetNames.Count != 1)
        {
            foreach (var name in bundle.AssetNames) Console.WriteLine(name);
            return 0;
        }

        // With no name given the bundle holds exactly one asset here, so index 0 is that one.
        var wanted = names.FirstOrDefault(bundle.AssetNames[0]);
        if (!bundle.AssetNames.Contains(wanted)) throw new ArgumentException($"There is no '{wanted}' in {place}.");
        var asset = bundle.Find<EngineObject>(wanted);
        if (asset == null) return 1;
        Console.Write(AssetText.Of(asset, assets));
        return 0;
    }
}
