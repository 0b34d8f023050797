namespace Engine;

public enum PlaceFinderState
{
    Stopped,
    Starting,
    Running,
    Failed,
}

/// <summary>Finds out where the phone is. At first the player does not allow it.</summary>
public sealed class PlaceFinder
{
    public bool IsAllowed { get; set; }

    public PlaceFinderState State { get; set; }

    /// <summary>Latitude and longitude in degrees.</summary>
    public Vector2 Place { get; set; }

    /// <summary>
    /// Takes how exact it should be and how far apart news are, in metres. It sets the state and the place, now or later.
    /// </summary>
    public Action<float, float>? Search { get; set; }

    public void Start(float accuracy, float distance)
    {
        State = Search is null ? PlaceFinderState.Running : PlaceFinderState.Starting;
        Search?.Invoke(accuracy, distance);
    }

    public void Stop() => State = PlaceFinderState.Stopped;
}
