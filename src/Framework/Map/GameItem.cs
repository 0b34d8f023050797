using System.Collections;

namespace Zuz.Game;

public enum ItemType
{
    MainBattle = 1,
    TowerBattle,
    BravePractice,
    XianzhiTree,
    CallFazheng,
    CreateFazheng,
    DimondFazheng,
    SkillZhenfa,
    ActivityCopy,
    TimeLimitActivity,
    RewardPool,
    MarketHouse,
    DrinkHouse,
    MatchPlace,
    SuspendedIsland,
    Dungeon,
    Decompose,
    MAX,
    MatchPlaceReward,
}

/// <summary>The way into a feature of the game. It can pulse and blink to be noticed.</summary>
public class GameItem : MapItem, IStoredHooks
{
    private const int BlinkSteps = 15, StepShift = 4;

    public ItemType mType;

    [NotStored]
    public Action<ItemType>? onTouchItem;

    public float m_ScaleFactor, m_ScaleMax, m_ScaleDelay;
    public float m_ColorFactor, m_ColorMin, m_ColorDelay;

    private Routine? m_ScaleCoroutine, m_BlinkCoroutine;

    public ItemType iType
    {
        get => mType;
        set => mType = value;
    }

    public void OnTouched() => onTouchItem?.Invoke(mType);

    /// <summary>Grows once, and shrinks again.</summary>
    /// <param name="factor">How much with each step.</param>
    /// <param name="delay">Seconds between steps.</param>
    public void StartScaleEffect(float factor, float max, float delay)
    {
        if (m_ScaleTransform == null) return;
        m_ScaleFactor = factor;
        m_ScaleMax = max;
        m_ScaleDelay = delay;
        m_ScaleCoroutine?.Stop();
        m_ScaleCoroutine = StartRoutine(ScaleEffect());
    }

    /// <summary>Blinks until it is no longer selected.</summary>
    public void SetSelected(bool sel, float factor, float min, float delay)
    {
        if (m_Renderer == null) return;
        m_ColorFactor = factor;
        m_ColorMin = min;
        m_ColorDelay = delay;
        m_BlinkCoroutine?.Stop();
        m_BlinkCoroutine = sel ? StartRoutine(ColorEffect()) : null;
        if (!sel) m_Renderer.Color = Color.White;
    }

    /// <summary>Hidden in the middle of a pulse or a blink it does not stay as large, or as clear, as it was.</summary>
    protected override void OnDisable()
    {
        if (m_ScaleCoroutine is { IsDone: true } && m_ScaleTransform != null) m_ScaleTransform.LocalScale = m_LocalScale;
        if (m_BlinkCoroutine is { IsDone: true } && m_Renderer != null) m_Renderer.Color = Color.White;
        base.OnDisable();
    }

    /// <summary>A copy neither pulses nor blinks. This one goes on with its next step.</summary>
    void IStoredHooks.OnBeforeStore()
    {
        if (m_ScaleCoroutine is { IsRunning: true } && m_ScaleTransform != null) m_ScaleTransform.LocalScale = m_LocalScale;
        if (m_BlinkCoroutine is { IsRunning: true } && m_Renderer != null) m_Renderer.Color = m_Renderer.Color.Fade(1);
    }

    void IStoredHooks.OnAfterLoad() { }

    private IEnumerator ScaleEffect()
    {
        var scale = 1f;
        var isRising = true;
        while (m_ScaleTransform != null)
        {
            scale += isRising ? m_ScaleFactor : -m_ScaleFactor;
            if (isRising && scale > m_ScaleMax)
            {
                scale = m_ScaleMax;
                isRising = false;
            }
            else if (!isRising && scale < 1) break;
            m_ScaleTransform.LocalScale = m_LocalScale * scale;
            yield return Wait.Seconds(m_ScaleDelay);
        }

        if (m_ScaleTransform != null) m_ScaleTransform.LocalScale = m_LocalScale;
        m_ScaleCoroutine = null;
    }

    private IEnumerator ColorEffect()
    {
        var level = 1f;
        var isRising = false;
        while (m_Renderer != null)
        {
            level += isRising ? m_ColorFactor : -m_ColorFactor;
            if (!isRising && level < m_ColorMin)
            {
                level = m_ColorMin;
                isRising = true;
            }
            else if (isRising && level > 1)
            {
                level = 1;
                isRising = false;
            }

            var color = m_Renderer.Color;
            var opacity = ((int)(level * BlinkSteps) << StepShift) | (int)(color.Packed >> 24 & BlinkSteps);
            m_Renderer.Color = color.Fade(opacity / 255f);
            yield return Wait.Seconds(m_ColorDelay);
        }
    }
}
