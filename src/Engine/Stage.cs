using System.Diagnostics;

namespace Engine;

/// <summary>
/// A world that is stepped by hand and touched like a person would: for tests, and for players that show how a game goes.
/// </summary>
/// <param name="frame">Runs a frame of so many seconds of everything the world is part of, such as a window; else only the world is stepped.</param>
/// <param name="isPaced">Such a frame takes its time by itself.</param>
[NotForScripts]
public sealed class Stage(World? world = null, Action<float>? frame = null, bool isPaced = false) : IDisposable
{
    /// <summary>As on most machines.</summary>
    public const float UsualFrame = 1 / 60f;

    /// <summary>Seconds after which frames go on although something is still being read.</summary>
    private const float LongestLoad = 60;

    private readonly Stopwatch sinceFrame = Stopwatch.StartNew();

    public World World { get; } = world ?? new World();

    /// <summary>Seconds between two pictures. Slow machines need up to twice as many.</summary>
    public float FrameTime { get; init; } = UsualFrame;

    private bool IsLoading
    {
        get
        {
            var worlds = World.Device.Worlds;
            for (var i = 0; i < worlds.Count; i++)
                if (worlds[i].IsLoading) return true;
            return World.IsLoading;
        }
    }

    /// <summary>Runs some frames, without a pause unless something is being loaded.</summary>
    public void Frames(int count = 1)
    {
        for (var i = 0; i < count; i++)
        {
            if (!isPaced) AwaitLoads();
            if (World.HasPendingWork && !isPaced) KeepPace();
            if (frame is null) World.Step(FrameTime);
            else frame(FrameTime);
            sinceFrame.Restart();
        }
    }

    /// <summary>As many frames as come closest to it; however short it is, there is one.</summary>
    public void Seconds(float seconds) => Frames(seconds > 0 ? Math.Max(1, (int)MathF.Round(seconds / FrameTime)) : 0);

    /// <summary>
    /// Runs until something is true; throws when that takes too long, both in the world and outside, where others may be at work for it.
    /// </summary>
    /// <param name="isAlone">Nobody outside is: then only the time of the world counts, which may pass quickly.</param>
    public void Until(Func<bool> condition, float seconds = 10, string what = "what was waited for", bool isAlone = false)
    {
        var outside = Stopwatch.StartNew();
        for (var left = (int)(seconds / FrameTime); !condition(); left--)
        {
            if (left <= 0)
            {
                if (isAlone || outside.Elapsed.TotalSeconds > seconds) throw new TimeoutException($"After {seconds} seconds {what} has not happened.");
                Thread.Sleep(1);
            }

            Frames();
        }
    }

    /// <summary>For players that try something out: throws when it does not do what it should.</summary>
    public static void Expect(bool holds, string what)
    {
        if (!holds) throw new InvalidOperationException($"This is not so: {what}");
    }

    public SceneObject Find(string path) => World.Find(path) ?? throw new ArgumentException($"There is no active '{path}'.");

    /// <summary>Touches a point of the screen for a moment. x counts from the left, y from the bottom.</summary>
    public void Press(float x, float y, int frames = 2)
    {
        World.Input.PointerMove(new(x, y));
        World.Input.PointerDown(new(x, y));
        Frames(frames);
        World.Input.PointerUp(new(x, y));
        Frames(2);
    }

    /// <summary>Touches the middle of something that lies over all cameras, found by its path.</summary>
    public void Press(string path) => Press(Find(path).Transform);

    /// <inheritdoc cref="Press(string)"/>
    public void Press(Component control)
    {
        var point = ((Rectangle)control.Transform).Middle;
        Press(point.X, point.Y);
    }

    /// <summary>Touches a point of the screen for a moment, whichever world it belongs to there.</summary>
    /// <param name="rest">How many frames follow.</param>
    public void Tap(Vector2 point, int rest = 2)
    {
        var screen = World.Device.Worlds;
        screen.PointerDown(point);
        Frames(2);
        screen.PointerUp(point);
        Frames(rest);
    }

    /// <inheritdoc cref="Tap(Vector2, int)"/>
    public void Tap(Transform control, int rest = 2)
    {
        var point = ((Rectangle)control).Middle;
        Tap(new Vector2(point.X, point.Y), rest);
    }

    /// <summary>Draws a finger over the screen.</summary>
    public void Drag(Vector2 from, Vector2 to, float seconds = 0.2f)
    {
        World.Input.PointerDown(from);
        Frames();
        var steps = Math.Max(1, (int)(seconds / FrameTime));
        for (var i = 1; i <= steps; i++)
        {
            World.Input.PointerMove(Vector2.Lerp(from, to, i / (float)steps));
            Frames();
        }

        World.Input.PointerUp(to);
        Frames(2);
    }

    public void Dispose() => World.Close();

    /// <summary>However long reading takes on a busy machine, it takes no frames: so the same touches always meet the same game.</summary>
    private void AwaitLoads()
    {
        while (IsLoading && sinceFrame.Elapsed.TotalSeconds < LongestLoad) Thread.Sleep(1);
    }

    /// <summary>Gives others the time of a frame, or less if they are done before.</summary>
    private void KeepPace()
    {
        while (sinceFrame.Elapsed.TotalSeconds < FrameTime && !World.HasNews) Thread.Sleep(1);
    }
}
