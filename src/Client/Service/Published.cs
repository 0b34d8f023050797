using System.IO.Compression;
using System.IO.Hashing;
using System.Text;
using System.Text.Json;
using Zuz.Base;
using Task = System.Threading.Tasks.Task;

namespace Client.Service;

/// <summary>
/// The update service: its configuration, the list of all bundles, and the bundles. Those that are newer than the shipped ones come from
/// the content's own folder for them; any other can be published while the client runs.
/// </summary>
public sealed class Published : Feature
{
    private const string PlainList = "files2.txt", ZippedList = "files2.bytes";

    private readonly string? folder = Folders.Default.Content;
    private LocalService? service;

    /// <summary>The list as JSON; null takes the one of the content folder.</summary>
    public string? List { get; set; }

    public override void Open(LocalService service)
    {
        this.service = service;
        service.On("/update.json", visit => visit.Send(Configuration), "where the client finds its bundles");
        service.On("/resource/*", SendList, "all bundles as last published, plain and zipped");
        service.On("/bundles/*", visit => SendFile(visit, visit.Path["/bundles/".Length..]), "a bundle, enciphered if it holds scripts");
        service.On("/ip/api/ips/selfcountry", visit => visit.SendJson(new { country = "CH" }), "the country that one asks from");
    }

    /// <summary>What a client must know to begin. Each list has an address of its own, so that clients keep the one they have.</summary>
    public string Configuration => JsonSerializer.Serialize(new
    {
        version = 1,
        update_url = service!.At("/update.json"),
        files_url = service.At($"/resource/{Crc32.HashToUInt32(CurrentList) >> 1}/files.txt"),
        resource_url = service.At("/bundles/"),
        server_info_url = service.At("/server_info.json"),
        notice_url = service.At("/notices.json"),
        use_file2_zip = "true",
        use_inner_files = "true",
    });

    /// <summary>Scripts can replace what names it, and would give out any folder of the player here.</summary>
    private static string Platform => Path.GetFileName(BaseLoader.GetPlatformFolderForAssetBundles());

    private byte[] CurrentList => List is { } list ? Encoding.UTF8.GetBytes(list) : Find(PlainList) is { } file ? File.ReadAllBytes(file)
        : "{\"list\":{}}"u8.ToArray();

    /// <summary>The bundles that are newer than those which came with the program, by the names under which clients store them.</summary>
    public static IEnumerable<(string Name, byte[] Content)> NewFiles()
    {
        var root = Path.Combine(Folders.Default.Content ?? "", "published", Platform);
        if (!Directory.Exists(root)) yield break;
        foreach (var path in Directory.EnumerateFiles(root, "*", SearchOption.AllDirectories))
            if (Path.GetRelativePath(root, path).Replace('\\', '/') is var name and not PlainList) yield return (name, File.ReadAllBytes(path));
    }

    public static byte[] Zip(params ReadOnlySpan<(string Name, byte[] Content)> files)
    {
        var archive = new MemoryStream();
        using (var zip = new ZipArchive(archive, ZipArchiveMode.Create, true))
        {
            foreach (var (name, content) in files)
            {
                using var entry = zip.CreateEntry(name).Open();
                entry.Write(content);
            }
        }

        return archive.ToArray();
    }

    private Task SendList(Visit visit) => Path.GetFileName(visit.Path) switch
    {
        PlainList => visit.Send(CurrentList),
        ZippedList => visit.Send(Zip((PlainList, CurrentList))),
        _ => visit.Fail(404),
    };

    private Task SendFile(Visit visit, string name) => Find(name) is { } file ? visit.Send(File.ReadAllBytes(file)) : visit.Fail(404);

    private string? Find(string name)
    {
        if (name.Contains('\0')) return null;
        foreach (var place in new[] { "published", "AssetBundles" })
        {
            var root = Path.GetFullPath(Path.Combine(folder ?? "", place, Platform)) + Path.DirectorySeparatorChar;
            var file = Path.GetFullPath(root + name);
            if (file.StartsWith(root, StringComparison.Ordinal) && File.Exists(file)) return file;
        }

        return null;
    }
}
