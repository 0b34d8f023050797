namespace Engine;

/// <summary>
/// The worlds on show, the lowest first: the client, an opened game, what the client shows above it. They step together,
/// and each finger belongs to the topmost world that wants it, until it is lifted.
/// </summary>
public sealed class WorldStack
{
    private const float LongestFrame = 0.1f;

    private readonly List<(World World, int Height)> all = [];
    private readonly List<World> stepping = [];

    /// <summary>Whose each finger is, and where. What nobody has taken stays where it came down, until it moves on: then it is no tap.</summary>
    private readonly Dictionary<int, (World? Owner, Vector2 Place)> fingers = [];

    private double time;

    /// <summary>The last touch: where it began, when it ended, and whose it was. Null for a world that is gone.</summary>
    private (Vector2 Place, double Time, World? World) last = (default, double.MinValue, null);

    public int Count => all.Count;

    public World this[int index] => all[index].World;

    /// <summary>Puts a world above those of the same height. It leaves by itself when it is closed.</summary>
    public void Add(World world, int height = 0)
    {
        var index = all.FindIndex(other => other.Height > height);
        all.Insert(index < 0 ? all.Count : index, (world, height));
    }

    public void Remove(World world) => all.RemoveAll(other => other.World == world);

    public void PointerDown(Vector2 position, int id = 0)
    {
        var before = fingers.GetValueOrDefault(id).Owner;
        // Nothing shines through a paused world, but it will not remember what was tapped meanwhile.
        if (TopmostAt(position) is not { IsPaused: false, Input.IsDeaf: false } world || IsLate(position, world))
        {
            if (before is null) fingers[id] = (null, position);
            return;
        }

        // A mouse and a finger may share a number: the world that was touched first would never hear how that ended.
        if (before is not null && before != world) before.Input.CancelPointers();
        fingers[id] = (world, position);
        last = (position, time, world);
        world.Input.PointerDown(position, id);
    }

    /// <summary>A mouse that is not held is seen by the world that would be touched.</summary>
    public void PointerMove(Vector2 position, int id = 0)
    {
        if (fingers.TryGetValue(id, out var finger))
        {
            if (finger.Owner is not null) fingers[id] = (finger.Owner, position);
            else if (Vector2.Distance(position, finger.Place) > Input.Rest) PointerDown(position, id);
        }

        var world = fingers.GetValueOrDefault(id).Owner ?? TopmostAt(position);
        if (world is { IsClosed: false, IsPaused: false, Input.IsDeaf: false }) world.Input.PointerMove(position, id);
    }

    public void PointerUp(Vector2 position, int id = 0)
    {
        if (!fingers.Remove(id, out var finger) || finger.Owner is not { } world) return;
        last.Time = time;
        if (world.IsClosed) return;
        if (world.IsPaused) world.Input.PointerTaken(position, id);
        else world.Input.PointerUp(position, id);
    }

    /// <summary>Before something new takes the place of what a world shows: fingers that are there already come down on that when they move on.</summary>
    public void LetGo(World world)
    {
        world.Input.CancelPointers();
        foreach (var (id, (owner, place)) in fingers.ToArray())
            if (owner == world) fingers[id] = (null, place);
    }

    /// <summary>The system took the fingers and keys away, as when the window loses the focus.</summary>
    public void CancelInput()
    {
        fingers.Clear();
        foreach (var (world, _) in all) world.Input.Cancel();
    }

    public void TurnWheel(Vector2 position, Vector2 by)
    {
        if (TopmostAt(position) is { IsPaused: false } world) world.Input.TurnWheel(by);
    }

    /// <summary>A paused world only hears what is let go: else all that was pressed meanwhile would come when it goes on.</summary>
    public void Key(Key key, bool down)
    {
        foreach (var (world, _) in all)
        {
            if (!down) world.Input.KeyUp(key);
            else if (!world.IsPaused) world.Input.KeyDown(key);
        }
    }

    public void Type(string text)
    {
        foreach (var (world, _) in all)
            if (!world.IsPaused) world.Input.Type(text);
    }

    public void Shake(Vector3 acceleration)
    {
        foreach (var (world, _) in all) world.Input.Acceleration = acceleration;
    }

    /// <summary>Runs a frame of every world up to the moment when it can be drawn.</summary>
    public void BeginFrame(float seconds)
    {
        time += seconds;
        // What is tapped while a game loads was meant for what one saw before.
        last.Time += MathF.Max(0, seconds - LongestFrame);
        if (last.World is { IsClosed: true }) last.World = null;
        all.RemoveAll(static other => other.World.IsClosed);
        stepping.Clear();
        foreach (var (world, _) in all) stepping.Add(world);
        // One of them may step all of them itself.
        for (var i = 0; i < stepping.Count; i++)
            if (!stepping[i].IsClosed) stepping[i].BeginFrame(seconds);
    }

    public void EndFrame()
    {
        for (var i = 0; i < stepping.Count; i++)
            if (!stepping[i].IsClosed) stepping[i].EndFrame();
        all.RemoveAll(static other => other.World.IsClosed);
    }

    public void Step(float seconds)
    {
        BeginFrame(seconds);
        EndFrame();
    }

    /// <summary>The second tap of a double tap was meant for the world of the first one, not for another that has come into sight since.</summary>
    private bool IsLate(Vector2 position, World world) =>
        world != last.World && time - last.Time < world.Pointers.ClickInterval && Vector2.Distance(position, last.Place) <= PointerSystem.DoubleTapReach;

    private World? TopmostAt(Vector2 position)
    {
        for (var i = all.Count - 1; i >= 0; i--)
            if (all[i].World is { IsClosed: false } world && world.Input.Wants(position)) return world;
        return null;
    }
}
