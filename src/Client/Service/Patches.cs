using System.IO.Hashing;
using System.Text.Json;

namespace Client.Service;

/// <summary>Archives that bring downloaded files from one version to the next: a description for each at /patch/VERSION.json.</summary>
public sealed class Patches : Feature
{
    /// <summary>The version that has the bundles which are newer than the shipped ones.</summary>
    public const long Newest = 2;

    private LocalService? service;

    public override void Open(LocalService service)
    {
        this.service = service;
        try
        {
            var files = Published.NewFiles().ToArray();
            if (files.Length > 0) Publish(Newest, true, files);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Hardly anybody asks for it, and the game must begin all the same.
            Log.Warn($"The service has no patch: {error.Message}");
        }
    }

    /// <param name="isTrue">False describes other files than there are.</param>
    public void Publish(long version, bool isTrue, params (string Name, byte[] Content)[] files)
    {
        var archive = Published.Zip(files);
        var path = $"/patch/{version}/files.zip";
        service!.On(path, visit => visit.Send(archive), $"the files of version {version}");
        service.On($"/patch/{version}.json", visit => visit.Send(JsonSerializer.Serialize(new
        {
            list = files.ToDictionary(file => file.Name,
                file => new[] { $"{version}", "", $"{file.Content.Length}", $"{Crc32.HashToUInt32(file.Content) + (isTrue ? 0u : 1u)}", "0" }),
            total_size = archive.Length,
            patch_list = new[] { service.At("/patch/$version/files.zip").Replace("%24", "$") },
        })));
    }
}
