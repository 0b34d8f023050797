using System.Security.Cryptography;
using System.Text.Json.Nodes;

namespace Client.Service;

/// <summary>Newer versions of the program itself, whole or in parts. There is none until one is offered.</summary>
public sealed class Packages : Feature
{
    /// <summary>The length of a part, as clients expect it.</summary>
    private const int PartLength = 6 << 20;

    private LocalService? service;

    public override void Open(LocalService service) => this.service = service;

    /// <summary>From now on the update service names this package.</summary>
    /// <param name="inParts">With a sum for each, in capital letters as some tools write them.</param>
    public void Offer(string version, byte[] package, bool inParts)
    {
        var path = $"/package/toy-camp-{version}.apk";
        service!.On(path, visit => visit.Send(package), "a newer program");
        var published = service.Features.OfType<Published>().Single();
        service.On("/update.json", visit =>
        {
            var configuration = JsonNode.Parse(published.Configuration)!.AsObject();
            configuration["downdload_url"] = service.At(path);
            if (inParts) configuration["md5"] = new JsonObject(
                package.Chunk(PartLength).Select((part, i) => KeyValuePair.Create<string, JsonNode?>($"{i:00}", Convert.ToHexString(MD5.HashData(part)))));
            return visit.Send(configuration.ToJsonString());
        });
    }
}
