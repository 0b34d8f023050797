/*
 * Yields measures that pair a piece of the client's work with other work to compare it with.
 * Starting runs the whole client as a separate process through Start, while OpeningGames and
 * ShowingResults drive worlds inside this process. Both of those build their worlds before the
 * yield, so that set-up lies outside the compared actions. The methods are iterators: nothing is
 * built until a caller enumerates them.
 */
using System.Diagnostics;
using Client.Games;
using Kesh;

namespace Bench;

/// <summary>What a player waits for.</summary>
[Area("client")]
public static class ClientBench
{
    private const int FewRounds = 5;

    public static IEnumerable<Measure> Starting()
    {
        yield return new("from nothing to the home screen", () => Start("--until", "home"), "a page with a few toys",
            () => Start("--open", "first", "--frames", "1"), 6) { Rounds = FewRounds };
    }

    /// <summary>Everything was read before, as when a player comes back.</summary>
    public static IEnumerable<Measure> OpeningGames()
    {
        var world = new World();
        world.Device.Worlds.Add(world);
        var stage = new Stage(world, world.Device.Worlds.Step, isPaced: true);
        var asked = new HashSet<string>();
        // The set is attached just for one opening that is not part of the measure. It collects
        // the names from which the copying side takes its templates.
        world.Assets.Asked = asked;
        Open();
        world.Assets.Asked = null;
        // Names the store lacks and assets that are no SceneObject drop out. ToArray runs the
        // query here, so no lookup is counted as copying.
        var templates = asked.Where(world.Assets.Has).Select(world.Assets.Get<EngineObject>).OfType<SceneObject>().ToArray();
        yield return new($"opening {GamePage.Games.Count()} games", Open, "copying all that they are made of", () =>
        {
            foreach (var template in templates) template.Copy();
        }, 6) { Rounds = FewRounds };

        void Open()
        {
            foreach (var page in GamePage.Games)
            {
                // The world is in use only while the page is built, not while the stage waits for
                // play to begin.
                using (world.Use()) page.Build(world, 1);
                stage.Until(() => page.Game.State() == GAME_STATE.PLAYING, 60, $"the start of {page.Name}");
                page.Game.Close();
            }
        }
    }

    /// <summary>It comes between two frames of a game: everybody would see it stumble.</summary>
    public static IEnumerable<Measure> ShowingResults()
    {
        var world = new World();
        world.Device.Worlds.Add(world);
        yield return new("a game is won", Show, "a page with a few toys", () =>
        {
            // This world is not added to the device's list, so it is stepped by hand. It is closed
            // in every run, or worlds would pile up.
            var other = new World(world.Device);
            using (other.Use()) Client.Page.Find("first")!.Build(other, 1);
            other.Step(Stage.UsualFrame);
            other.Close();
        }, 6) { Milliseconds = 4000 };

        void Show()
        {
            var screen = new ResultScreen(world, () => { });
            screen.ShowWin(new("Well done!", 3, 60, ""), ["captain", "knight", "pilot"], () => { }, () => { }, () => { });
            world.Device.Worlds.Step(Stage.UsualFrame);
            screen.Close();
        }
    }

    private static void Start(params string[] arguments)
    {
        // The running executable is started again with this path as its first argument, which
        // works when it is the dotnet host.
        var program = Path.Combine(AppContext.BaseDirectory, "Client.dll");
        using var process = Process.Start(new ProcessStartInfo(Environment.ProcessPath!,
            [program, "--headless", .. arguments, "--data", Path.Combine(Path.GetTempPath(), "toy-camp-bench")]) { RedirectStandardOutput = true,
            RedirectStandardError = true })!;
        // Errors are drained in the background while output is read to its end. If a pipe filled
        // up, the client would block and never exit.
        process.BeginErrorReadLine();
        process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        // A client that fails early would pass for a quick one, so its exit code stops the run.
        if (process.ExitCode != 0) throw new InvalidOperationException($"The client ended with {process.ExitCode}.");
    }
}
