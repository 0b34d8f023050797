using Kit;

namespace Client.Games;

/// <summary>Plays a small game as a person does: finds things by their names, and puts a finger where they are seen.</summary>
/// <param name="failures">How often it has just tried in vain: then the finger goes a hair beside its last way, as no hand does the same thing twice.</param>
public sealed class GamePlayer(Stage stage, GameEntry game, int failures = 0)
{
    /// <summary>Seconds for which a finger rests on what it taps, and between two things that it does.</summary>
    private const float Touch = 4 / 60f, Moment = 2 / 60f;

    /// <summary>So far beside, for each failure, as a share of the way from the middle of the screen.</summary>
    private const float Variety = 0.004f;

    /// <summary>A new one after each reset.</summary>
    public World World => game.World ?? throw new InvalidOperationException("The game was closed.");

    /// <summary>Seconds between two pictures. Whoever moves a finger in each of them goes by these.</summary>
    public float FrameTime => stage.FrameTime;

    private WorldStack Screen => stage.World.Device.Worlds;

    /// <summary>Something by its name, or by a way down from something: "Slot 1/Turn".</summary>
    public Transform Find(string path)
    {
        var names = path.Split('/', 2);
        var found = World.Find(names[0]) is { } start ? names.Length == 1 ? start.Transform : start.Transform.Find(names[1]) : null;
        return found is { Object.IsActive: true } ? found : throw new ArgumentException($"There is no active '{path}'.");
    }

    public T Find<T>() where T : Component =>
        World.Find<T>() is { } found ? found : throw new ArgumentException($"There is no active {typeof(T).Name}.");

    public void Seconds(float seconds) => stage.Seconds(seconds);

    /// <summary>Waits by the time of the game alone, so that a slow machine sees no more of it than a quick one.</summary>
    public void Until(Func<bool> condition, float seconds = 10, string what = "what was waited for")
    {
        for (var left = (int)(seconds / FrameTime); !condition(); left--)
        {
            if (left <= 0) throw new TimeoutException($"After {seconds} seconds {what} has not happened.");
            stage.Frames();
        }
    }

    /// <summary>Where the middle of something is seen.</summary>
    public Vector2 PointOf(Transform target)
    {
        if (target.Object.GetAbove<Canvas>() is { IsOverlay: true }) return Flat(((Rectangle)target).Middle);
        return PointOf(target.Object.Get<Collider>() is { } body ? target.ToWorld(body.Offset) : target.Position);
    }

    public Vector2 PointOf(Vector3 place) => Flat(World.MainCamera!.WorldToScreen(place));

    public void Press(string path) => Press(PointOf(Find(path)));

    public void Press(Transform target) => Press(PointOf(target));

    public void Press(Vector3 place) => Press(PointOf(place));

    public void Press(Vector2 point)
    {
        Screen.PointerDown(Reach(point));
        Seconds(Touch);
        Screen.PointerUp(Reach(point));
        Seconds(Moment);
    }

    /// <summary>Gives up, and begins the level once more.</summary>
    public void BeginAgain()
    {
        var world = World;
        Press("Again");
        Until(() => game.World is { } next && next != world && game.State() == GAME_STATE.PLAYING, what: "another try");
    }

    /// <summary>Takes hold of something and lets it go at a place of the game's world.</summary>
    public void Drag(Transform target, Vector3 to, float seconds = 0.5f) => Drag(seconds, PointOf(target), PointOf(to));

    /// <summary>Draws a finger over the screen from point to point.</summary>
    public void Drag(float seconds, params ReadOnlySpan<Vector2> points)
    {
        Screen.PointerDown(Reach(points[0]));
        Seconds(Moment);
        var steps = Math.Max(1, (int)(seconds / FrameTime / (points.Length - 1)));
        for (var i = 1; i < points.Length; i++)
            for (var step = 1; step <= steps; step++)
            {
                Screen.PointerMove(Reach(Vector2.Lerp(points[i - 1], points[i], step / (float)steps)));
                stage.Frames();
            }

        Seconds(Moment);
        Screen.PointerUp(Reach(points[^1]));
        Seconds(Moment);
    }

    /// <summary>Draws a line through places of a flat game, as soon as its level has come to rest.</summary>
    public void Draw(IEnumerable<Vector2> line)
    {
        Seconds(0.8f);
        Drag(1.2f, [.. line.Select(point => PointOf(new Vector3(point, 0)))]);
    }

    /// <summary>Keeps a finger on something that moves, until a condition holds.</summary>
    /// <param name="place">Where it is on the screen, asked in each frame.</param>
    public void Follow(Func<Vector2> place, Func<bool> until, float seconds = 60)
    {
        Screen.PointerDown(Reach(place()));
        Until(() =>
        {
            if (until()) return true;
            Screen.PointerMove(Reach(place()));
            return false;
        }, seconds, "the end of a long touch");
        Screen.PointerUp(Reach(place()));
        Seconds(Moment);
    }

    /// <summary>Steers whoever runs along a track, with a finger that goes from side to side, as long as the game is on.</summary>
    /// <param name="way">How far he still has to go to the right, asked in each frame.</param>
    public void Steer(Func<float> way, float seconds = 60)
    {
        const float Middle = 360, Farthest = 330, Quickest = 840, Haste = 720;
        for (var start = World.Clock.Time; IsOn(); )
        {
            var finger = new Vector2(Middle, 300);
            var wanted = 0f;
            // At the edge of the screen it lets go and begins again in the middle.
            Follow(() =>
            {
                wanted = way();
                finger.X = Math.Clamp(finger.X + Math.Clamp(wanted * Haste, -Quickest, Quickest) * FrameTime, Middle - Farthest, Middle + Farthest);
                return finger;
            }, () => !IsOn() || MathF.Abs(finger.X - Middle) == Farthest && MathF.Abs(wanted) > 0.3f, seconds - (World.Clock.Time - start));
        }

        bool IsOn() => game.State() == GAME_STATE.PLAYING;
    }

    /// <summary>Steers to the best of the next gates, and to the middle where there is none.</summary>
    /// <param name="worth">The larger the better.</param>
    /// <param name="detour">Where one rather runs, given the place of that gate from side to side, and how far ahead it is.</param>
    public void TakeGates(Leader runner, Func<IGate, float> worth, Func<float, float, float>? detour = null) => Steer(() =>
    {
        var goal = 0f;
        var ahead = float.MaxValue;
        var best = float.MinValue;
        foreach (var gate in World.FindAll<IGate>())
        {
            if (!gate.IsOpen || runner.See((Component)gate) is not { Z: > -0.5f } place || place.Z > ahead + 1) continue;
            var value = worth(gate);
            if (place.Z < ahead - 1 || value > best)
            {
                goal = place.X;
                ahead = place.Z;
                best = value;
            }
        }

        return (detour?.Invoke(goal, ahead) ?? goal) - runner.Transform.LocalPosition.X;
    });

    /// <summary>Where the finger really goes: now to one side, now to the other.</summary>
    private Vector2 Reach(Vector2 point)
    {
        var way = point - stage.World.Device.ScreenSize / 2;
        return point + new Vector2(way.X + way.Y, way.Y - way.X) * (Variety * failures * (failures % 2 == 0 ? -1 : 1));
    }

    private static Vector2 Flat(Vector3 point) => new(point.X, point.Y);
}
