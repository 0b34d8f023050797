using System.Text;

namespace Client.Service;

/// <summary>The first page: what there is.</summary>
public sealed class Overview : Feature
{
    public override void Open(LocalService service) => service.On("/", visit => visit.Send(Describe(service)), "this page");

    public static string Describe(LocalService service)
    {
        var text = new StringBuilder($"{service.Address}\n\n");
        foreach (var route in service.Routes.Where(route => route.About != "").OrderBy(route => route.Path, StringComparer.Ordinal))
            text.Append($"{route.Path,-16}{route.About}\n");
        return text.Append($"\nAdd to any address:\n{Trouble.Help}\n").ToString();
    }
}
