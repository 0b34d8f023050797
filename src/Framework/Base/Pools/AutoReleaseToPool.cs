namespace Zuz.Base;

/// <summary>Gives its object back to the pool some time after it was switched on.</summary>
public class AutoReleaseToPool : Component
{
    public float m_Delay;
    private bool m_isInDelayRelease;

    public void AutoRelease()
    {
        m_isInDelayRelease = false;
        GameObjectPool.Release(Object);
    }

    /// <summary>It is in the pool already, and whoever gets it next has it for the whole time.</summary>
    internal void Forget()
    {
        CancelCalls(nameof(AutoRelease));
        m_isInDelayRelease = false;
    }

    protected override void OnEnable()
    {
        if (m_isInDelayRelease) return;
        m_isInDelayRelease = true;
        CallLater(nameof(AutoRelease), m_Delay);
    }
}
