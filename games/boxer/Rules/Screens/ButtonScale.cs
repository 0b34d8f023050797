/*
 * Scales a target in answer to pointer events. OnHover and OnPress keep two flags and pick a
 * factor, and Scale runs the one tween towards it. Factors are shares of the target's own size,
 * read when it is first scaled: at size 2, hover leads to 2.06 and pressed to 1.94.
 */
namespace RazoRadidEnter;

/// <summary>A button grows under the pointer, and shrinks while it is pressed.</summary>
public sealed class ButtonScale : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp
{
    /// <summary>What is scaled; the button itself where nothing is named.</summary>
    public Transform? tweenTarget;

    public bool showHover, showPressed;
    public Vector3 hover = new(1.03f), pressed = new(0.97f);
    public float hoverDuration = 0.2f, pressedDuration = 0.2f;

    private Tween? scaling;
    private Vector3 _mScale;
    private bool _mStarted, _isPressed, isOver;

    void IPointerEnter.OnPointerEnter(PointerEvent pointer) => OnHover(true);

    void IPointerExit.OnPointerExit(PointerEvent pointer) => OnHover(false);

    void IPointerDown.OnPointerDown(PointerEvent pointer) => OnPress(true);

    void IPointerUp.OnPointerUp(PointerEvent pointer) => OnPress(false);

    public void OnPress(bool isPressed)
    {
        _isPressed = isPressed;
        // On release the pointer may still be over the button, so Resting decides between hover
        // and full size. The second branch makes up for a hover change that OnHover only noted
        // during the press.
        if (showPressed) Scale(isPressed ? pressed : Resting, pressedDuration);
        else if (!isPressed && showHover) Scale(Resting, hoverDuration);
    }

    public void OnHover(bool isOver)
    {
        this.isOver = isOver;
        if (showHover && !_isPressed) Scale(Resting, hoverDuration);
    }

    private Vector3 Resting => showHover && isOver ? hover : Vector3.One;

    private void Scale(Vector3 share, float seconds)
    {
        if (tweenTarget == null) tweenTarget = Transform;
        if (!_mStarted)
        {
            _mStarted = true;
            // Taken once only; read again in the middle of a tween, it would make the sizes drift.
            _mScale = tweenTarget.LocalScale;
        }

        scaling?.Kill();
        scaling = tweenTarget.ScaleTo(_mScale * share, seconds).Ease(Ease.QuadInOut).RealTime();
    }
}
