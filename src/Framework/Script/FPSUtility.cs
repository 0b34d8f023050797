namespace Utility;

/// <summary>Counts frames in periods of half a second. Its owner calls each frame.</summary>
public class FPSUtility
{
    private const float fpsMeasurePeriod = 0.5f;

    /// <summary>Frames in the present period, and the time at which that ends.</summary>
    public int m_FpsAccumulator;
    public float m_FpsNextPeriod;

    // Of all measurements; 0 while there is none.
    public uint m_nMinFps;
    public uint m_nMaxFps;
    public uint m_nFpsCount;
    public uint m_nTotalFps;

    /// <summary>The last measurement, in frames a second.</summary>
    public uint currentFps { get; private set; }

    private static float Now => (float)World.Current.Clock.RealTime;

    public void Start() => m_FpsNextPeriod = Now + fpsMeasurePeriod;

    public void Update()
    {
        m_FpsAccumulator++;
        if (Now <= m_FpsNextPeriod) return;
        currentFps = (uint)(m_FpsAccumulator / fpsMeasurePeriod);
        m_FpsAccumulator = 0;
        Start();
        m_nFpsCount++;
        m_nTotalFps += currentFps;
        if (m_nMinFps == 0 || currentFps < m_nMinFps) m_nMinFps = currentFps;
        m_nMaxFps = Math.Max(m_nMaxFps, currentFps);
    }

    /// <summary>Forgets all measurements; the present period goes on.</summary>
    public void Clean()
    {
        m_nFpsCount = 0;
        m_nTotalFps = 0;
        m_nMinFps = 0;
        m_nMaxFps = 0;
    }

    public uint GetMinFps() => m_nMinFps;

    public uint GetMaxFps() => m_nMaxFps;

    public uint GetFpsCount() => m_nFpsCount;

    public uint GetTotalFps() => m_nTotalFps;
}
