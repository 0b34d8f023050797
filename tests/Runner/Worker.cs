/*
 * Runs tests in a second process of this program and brings back their output and exit code. Run
 * sends one task as a line of JSON, and Obey, on the other side, answers with one marked line. A
 * Worker handles one task at a time and keeps its process for the next.
 */
using System.Diagnostics;
using System.Reflection;
using System.Text.Json;
using Xunit.Runner.InProc.SystemConsole;

namespace Tests.Runner;

/// <summary>Another process of this program that runs tests, one lot after another.</summary>
internal sealed class Worker(int threads) : IDisposable
{
    public const string Order = "--worker";

    /// <summary>Begins the line that holds a result; whatever else is printed comes from the tests.</summary>
    private const char Mark = '\u0001';

    private Process? process;

    private sealed record Task(string[] Arguments, string? Game);

    private sealed record Answer(string Output, int Code);

    public (string Output, int Code) Run(string[] arguments, string? game)
    {
        process ??= Start();
        // JSON escapes line breaks, so a task always fits on one line.
        process.StandardInput.WriteLine(JsonSerializer.Serialize(new Task([.. arguments, "-noLogo", "-noColor", "-maxThreads", $"{threads}"], game)));
        while (process.StandardOutput.ReadLine() is { } line)
        {
            if (line.Length > 0 && line[0] == Mark && JsonSerializer.Deserialize<Answer>(line.AsSpan(1)) is var (output, code)) return (output, code);
            Console.WriteLine(line);
        }

        // The output ended without an answer, so the process is gone. The next Run starts a new
        // one.
        process.WaitForExit();
        var end = $"The tests ended the process with code {process.ExitCode}: {string.Join(' ', arguments)}";
        process = null;
        return (end, 1);
    }

    public void Dispose()
    {
        // The end of its input is what lets Obey leave its loop.
        process?.StandardInput.Close();
        process?.WaitForExit();
    }

    /// <summary>The other side.</summary>
    public static int Obey()
    {
        while (Console.In.ReadLine() is { } line)
        {
            var (arguments, game) = JsonSerializer.Deserialize<Task>(line)!;
            // Null removes the variable, so the game of an earlier task does not linger.
            Environment.SetEnvironmentVariable("GAME", game);
            using var output = new StringWriter();
            var code = new ConsoleRunner(arguments, Assembly.GetExecutingAssembly()).EntryPoint(TextReader.Null, output).GetAwaiter().GetResult();
            Console.Out.WriteLine(Mark + JsonSerializer.Serialize(new Answer(output.ToString(), code)));
        }

        return 0;
    }

    /// <summary>
    /// Errors are not redirected and go straight to the console.
    /// </summary>
    private static Process Start() => Process.Start(new ProcessStartInfo(Environment.ProcessPath!, [Assembly.GetExecutingAssembly().Location, Order])
    {
        RedirectStandardInput = true,
        RedirectStandardOutput = true,
    })!;
}
