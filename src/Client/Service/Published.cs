using Engine;
using Zuz.Base;
using Task = System.Threading.Tasks.Task;

namespace Client.Service;

/// <summary>
/// The update service: its configuration, the list of all bundles, and the bundles. Those that are newer than the shipped ones come from
/// the content's own folder for them; any other can be published while the client runs.
/// </summary>
public sealed class Published : Feature
{
    private readonly string? folder = Folders.Default.Content;
    private LocalService? service;

    /// <summary>The list as JSON; null takes the one of the content folder.</summary>
    public string? List { get; set; }

    public override void Open(LocalService service)
    {
        this.service = service;
        service.On("/update.json", visit => visit.Send(Configuration), "where the client finds its bundles");
        service.On("/files2.txt", visit => List is { } list ? visit.Send(list) : SendFile(visit, "files2.txt"), "all bundles as last published");
        service.On("/bundles/*", visit => SendFile(visit, visit.Path["/bundles/".Length..]), "a bundle, enciphered if it holds scripts");
    }

    /// <summary>What a client must know to begin.</summary>
    public string Configuration => $$"""
        {"version":1,"update_url":"{{service!.At("/update.json")}}","files_url":"{{service.At("/files.txt")}}","resource_url":"{{service.At("/bundles/")}}"}
        """;

    private Task SendFile(Visit visit, string name)
    {
        var platform = BaseLoader.GetPlatformFolderForAssetBundles();
        foreach (var place in new[] { "published", "AssetBundles" })
        {
            var root = Path.GetFullPath(Path.Combine(folder ?? "", place, platform)) + Path.DirectorySeparatorChar;
            var file = Path.GetFullPath(root + name);
            if (file.StartsWith(root, StringComparison.Ordinal) && File.Exists(file)) return visit.Send(File.ReadAllBytes(file));
        }

        return visit.Fail(404);
    }
}
