/*
 * Runs a LocalService in the foreground until Ctrl+C. The arguments are checked before anything
 * opens, and the log listener starts before the service, so that entries from its start can reach
 * the error stream. The main thread then only waits, and at the end the service is disposed before
 * the listener.
 */
using System.Globalization;

namespace Client.Service;

/// <summary>Runs the service alone, for any client, until it is told to end.</summary>
internal static class ServiceCommand
{
    public static int Run(string[] args)
    {
        var port = 0;
        // No arguments leave 0, "--port 8080" gives 8080, and "--port -5" or "--port abc" gives
        // -1, which the check below refuses.
        if (args is ["--port", var text]) port = int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : -1;
        if (port is < 0 or > 65535 || args.Length is not (0 or 2))
            throw new ArgumentException("run service --port N, with N up to 65535; 0 takes any free one.");

        using var listening = Log.Listen(entry => Console.Error.WriteLine(entry.ForTerminal));
        using var service = new LocalService(port);
        Console.WriteLine(Overview.Describe(service));
        Console.WriteLine($"The secret, which is also the password for files: {service.Secret}");
        using var end = new ManualResetEventSlim();
        Console.CancelKeyPress += (_, press) =>
        {
            // Otherwise the runtime would end the process after this handler, and nothing declared
            // with using would be disposed.
            press.Cancel = true;
            end.Set();
        };
        end.Wait();
        return 0;
    }
}
