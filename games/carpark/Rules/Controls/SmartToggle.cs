/*
 * Keeps an on or off state and shows it by the place of a knob and the colours of two texts. Init
 * measures the travel and sets the first state, and the other entry points call Begin so that this
 * has happened before they act. SetState slides the knob, while SetStateImmediately places it at
 * once; both tell OnStateChanged, and Init does not.
 */
namespace Curbline.Gourdle;

/// <summary>A switch whose knob slides from one side to the other.</summary>
public sealed class SmartToggle : Component, IPointerDown, IPointerUp
{
    private const float SlideSeconds = 0.1f;

    public bool defaultState;
    public Rectangle movableElement = null!;
    public Graphic movableElementGraphic = null!;
    public Text enableText = null!, disableText = null!;
    public Color activeOnTextColor, activeOffTextColor, disabledTextColor;
    public Graphic? icon;

    /// <summary>
    /// Half of the free travel: a track of 100 with a knob of 40 gives 30, so Place is 30 or -30.
    /// </summary>
    private float offsetValue;
    private bool isInited;
    private TweenCase? animationTweenCase;

    public event Action<bool>? OnStateChanged;

    [field: NotStored] public bool State { get; private set; }

    private Vector2 Place => new(State ? offsetValue : -offsetValue, 0);

    public void Init(bool state)
    {
        offsetValue = (((Rectangle)Transform).Width - movableElement.Width) * 0.5f;
        // Must be set before ShowAtOnce, which reads it for both place and colours.
        State = state;
        isInited = true;
        ShowAtOnce();
    }

    public void SetStateImmediately(bool state)
    {
        Begin();
        if (state == State) return;
        // A slide left running would go on moving the knob after it has been placed.
        animationTweenCase?.Kill();
        State = state;
        OnStateChanged.Tell(state);
        ShowAtOnce();
    }

    public void SetState(bool state)
    {
        Begin();
        Log.Info($"Toggle. Current state: {State}  new state: {state}");
        if (animationTweenCase is { isActive: true })
        {
            // During a slide a repeated state is ignored, and the opposite one turns the knob
            // back. At rest even the same state is told and animated again.
            if (state == State) return;
            animationTweenCase.Kill();
        }

        State = state;
        OnStateChanged.Tell(state);
        // Listeners have heard of the new state by now, but the colours change only when the slide
        // ends.
        animationTweenCase = movableElement.DOAnchoredPosition(new(Place, 0), SlideSeconds, unscaledTime: true).SetEasing(Ease.Type.CubicOut)
            .OnComplete(Recolor);
    }

    public void Toggle()
    {
        Begin();
        SetState(!State);
    }

    /// <summary>Taken, so that the release comes here as well.</summary>
    public void OnPointerDown(PointerEvent pointer) { }

    public void OnPointerUp(PointerEvent pointer) => Toggle();

    protected override void OnCreate() => Begin();

    /// <summary>Before anybody has seen it, if a script switches it by then.</summary>
    private void Begin()
    {
        if (!isInited) Init(defaultState);
    }

    private void ShowAtOnce()
    {
        movableElement.AnchoredPosition = Place;
        Recolor();
    }

    private void Recolor()
    {
        var active = State ? activeOnTextColor : activeOffTextColor;
        (enableText.Color, disableText.Color) = State ? (active, disabledTextColor) : (disabledTextColor, active);
        movableElementGraphic.Color = active;
        if (icon != null) icon.Color = active;
    }
}
