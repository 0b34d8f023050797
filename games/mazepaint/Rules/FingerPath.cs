/*
 * Moves a finger picture along screen points that Setup works out from places of the world.
 * OnUpdate is in one of two phases: it walks leg by leg with m_MoveTimer as the share of the leg,
 * or it fades while m_EndWaiting is set. Both phases use the same timer, so each leaves it at 0
 * for the other. Setup has to come before GameReset, which puts the finger on the first point.
 */
namespace DiviveZeri.Doderezorar;

/// <summary>A finger that shows how to swipe: a second for each leg of its way, then it fades and begins again.</summary>
public sealed class FingerPath : Component
{
    public Image m_Finger = null!;

    /// <summary>Places of the world.</summary>
    public Transform[] m_MovePath = [];

    public float m_EndWaitingTime = 0.5f;

    private Rectangle m_RectTrs = null!;
    private Vector2[] m_PathSS = [];
    private bool m_EndWaiting;
    private int m_MoveIndex;
    private float m_MoveTimer;

    public float Alpha
    {
        get => m_Finger.Opacity;
        set => m_Finger.Opacity = value;
    }

    /// <summary>Takes over where its way is seen.</summary>
    public void Setup(Camera camera)
    {
        m_RectTrs = (Rectangle)Transform;
        // Worked out once; a camera that moves later needs another Setup.
        m_PathSS = [.. m_MovePath.Select(node => camera.WorldToScreen(node.Position).AsVector2())];
    }

    public void GameReset()
    {
        if (m_PathSS.Length > 0) m_RectTrs.AnchoredPosition = m_PathSS[0];
        m_MoveIndex = 0;
        m_MoveTimer = 0;
        Alpha = 1;
        m_EndWaiting = false;
    }

    protected override void OnUpdate()
    {
        if (m_EndWaiting)
        {
            // Keeps the division below from dividing by zero when the waiting time is 0.
            var fading = MathF.Max(0.01f, m_EndWaitingTime);
            m_MoveTimer += Clock.Delta;
            Alpha = 1 - Math.Clamp(m_MoveTimer / fading, 0, 1);
            if (m_MoveTimer >= fading)
            {
                m_EndWaiting = false;
                m_MoveTimer = 0;
            }

            return;
        }

        // Three points make two legs, so index 2 ends the way. With no point or one it ends at
        // once, and no leg is read.
        if (m_MoveIndex >= m_PathSS.Length - 1)
        {
            m_EndWaiting = true;
            m_MoveIndex = 0;
            return;
        }

        // Makes the finger visible again after the fade, as a new round begins.
        if (m_MoveIndex == 0 && m_MoveTimer == 0) Alpha = 1;
        m_RectTrs.AnchoredPosition = Vector2.Lerp(m_PathSS[m_MoveIndex], m_PathSS[m_MoveIndex + 1], Math.Clamp(m_MoveTimer, 0, 1));
        m_MoveTimer += Clock.Delta;
        if (m_MoveTimer >= 1)
        {
            m_MoveIndex++;
            m_MoveTimer = 0;
        }
    }
}
