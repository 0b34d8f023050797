/*
 * Answers the root path with a plain text table of the routes, built anew for each visit so that
 * routes added later show as well.
 */
using System.Text;

namespace Client.Service;

/// <summary>The first page: what there is.</summary>
public sealed class Overview : Feature
{
    public override void Open(LocalService service) => service.On("/", visit => visit.Send(Describe(service)), "this page");

    public static string Describe(LocalService service)
    {
        var text = new StringBuilder($"{service.Address}\n\n");
        Route[] shown = [.. service.Routes.Where(route => route.About != "").OrderBy(route => route.Path, StringComparer.Ordinal)];
        // Max fails on an empty list; the route for this page has a description and so prevents
        // that.
        var width = shown.Max(route => route.Path.Length) + 2;
        foreach (var route in shown) text.Append(route.Path.PadRight(width)).Append(route.About).Append('\n');
        return text.Append($"\nAdd to any address:\n{Trouble.Help}\n").ToString();
    }
}
