using System.Collections;

public enum GPS_STATE
{
    NONE = 1,
    READY,
    LOCATING,
    SUC,
    FAIL,
    TIMEOUT,
    NOT_ENABLE_BY_USER,
}

/// <summary>Asks once where the phone is.</summary>
public class GPS : Component
{
    private const float Accuracy = 100, Distance = 100;
    private const int LongestWait = 5;

    public GPS_STATE m_state = GPS_STATE.NONE;

    /// <summary>Latitude and longitude.</summary>
    private Vector2 m_v2LatLng;

    private PlaceFinder Finder => World.Device.PlaceFinder;

    public void StartGPS() => m_state = GPS_STATE.READY;

    /// <summary>Begins when it was asked for.</summary>
    public void Start()
    {
        if (m_state != GPS_STATE.READY) return;
        m_state = GPS_STATE.LOCATING;
        StartRoutine(StartGPSService(), rests: true);
    }

    public void StopGPS()
    {
        m_state = GPS_STATE.NONE;
        Finder.Stop();
    }

    public bool IsFinished() => m_state is GPS_STATE.SUC or GPS_STATE.FAIL or GPS_STATE.TIMEOUT or GPS_STATE.NOT_ENABLE_BY_USER;

    public bool IsSuc() => m_state == GPS_STATE.SUC;

    public Vector2 GetLatLng() => m_v2LatLng;

    public IEnumerator StartGPSService()
    {
        if (!Finder.IsAllowed)
        {
            m_state = GPS_STATE.NOT_ENABLE_BY_USER;
            yield break;
        }

        Finder.Start(Accuracy, Distance);
        var waits = LongestWait;
        while (Finder.State == PlaceFinderState.Starting || waits < 1)
        {
            if (waits <= 0)
            {
                m_state = GPS_STATE.TIMEOUT;
                yield break;
            }

            yield return Wait.Seconds(1);
            waits--;
        }

        if (Finder.State == PlaceFinderState.Failed)
        {
            m_state = GPS_STATE.FAIL;
            yield break;
        }

        m_v2LatLng = Finder.Place;
        m_state = GPS_STATE.SUC;
    }

    protected override void OnStart() => Start();
}
