/*
 * The base of the game's menus and the two animations they share. A menu is a singleton of its own
 * class that switches its components on and off; derived menus fade an image with ColorLerp and
 * move their MenuComponent parts. Fade and slide are both routines that advance a share of the way
 * each frame and then set the exact end value.
 */
using System.Collections;

namespace ZedovaVuvavuMiniGame;

public interface IMenu
{
    bool isOpened { get; }

    void Open();

    void Close();
}

/// <summary>A screen over the game. Others find it by its class.</summary>
public abstract class MenuAbs<T> : QuessaSingleton<T>, IMenu where T : MenuAbs<T>
{
    /// <summary>What one sees of it.</summary>
    public SceneObject components = null!;

    /// <summary>
    /// Overrides that don't call the base have to set this themselves.
    /// </summary>
    public bool isOpened { get; protected set; }

    public virtual void Open()
    {
        isOpened = true;
        components.SetActive(true);
    }

    public virtual void Close()
    {
        isOpened = false;
        components.SetActive(false);
    }

    /// <summary>Takes the place of the fade that is kept in that routine.</summary>
    protected void ColorLerp(ref Routine? running, Image image, Color startColor, Color tarColor, float inTime, Action? onStart, Action? onDone)
    {
        // The old fade must stop first, or two routines would write the same image each frame. Its
        // onDone is then not called.
        running?.Stop();
        running = StartRoutine(ColorLerpIE(image, startColor, tarColor, inTime, onStart, onDone), rests: false);
    }

    protected IEnumerator ColorLerpIE(Image image, Color startColor, Color tarColor, float inTime, Action? onStart, Action? onDone)
    {
        image.Color = startColor;
        onStart.Tell();
        // With inTime 0.5 and frames of 0.125 s, t is 0, 0.25, 0.5 and 0.75, and the fade ends on
        // the next frame. With inTime 0 the start colour still shows for one frame.
        for (var t = 0f; t < 1; t += Clock.Delta / inTime)
        {
            image.Color = Color.Lerp(startColor, tarColor, Math.Clamp(t, 0, 1));
            yield return null;
        }

        // The loop ends without having drawn t = 1, so the target is set here, before onDone runs.
        image.Color = tarColor;
        onDone?.Invoke();
    }
}

public enum MenuState
{
    /// <summary>
    /// The default value, which a component has until its first slide.
    /// </summary>
    none,
    close,
    open,
    sub,
}

public interface IDynamicMenu
{
    void SetAsClosed();

    void Open(float inTime);

    void Close(float inTime);

    void Sub(float inTime);
}

/// <summary>A part of a menu that slides in and out.</summary>
public sealed class MenuComponent : Component, IDynamicMenu
{
    private Routine? menuCorou;

    public Vector2 _openedPos, _closedPos, _subPos;

    /// <summary>It stays as it is, whatever it is told.</summary>
    public bool isLocked;

    /// <summary>
    /// Where it is heading, not where it is: this is set as a slide begins, and SetAsClosed doesn't
    /// change it.
    /// </summary>
    public MenuState curMenuState { get; private set; }

    private Rectangle Place => (Rectangle)Transform;

    public void SetAsClosed() => Place.AnchoredPosition = _closedPos;

    public void Open(float inTime) => Slide(MenuState.open, _openedPos, inTime);

    public void Close(float inTime) => Slide(MenuState.close, _closedPos, inTime);

    public void Sub(float inTime) => Slide(MenuState.sub, _subPos, inTime);

    public IEnumerator LerpToIE(Vector2 target, float inTime, Action? onLerpStart, Action? onLerpDone)
    {
        onLerpStart.Tell();
        // Read when the slide begins, so one that interrupts another goes on from where the part
        // is now.
        var start = Place.AnchoredPosition;
        for (var t = 0f; t < 1; t += Clock.Delta / inTime)
        {
            Place.AnchoredPosition = Vector2.Lerp(start, target, Math.Clamp(t, 0, 1));
            yield return null;
        }

        Place.AnchoredPosition = target;
        onLerpDone?.Invoke();
    }

    private void Slide(MenuState state, Vector2 target, float inTime)
    {
        if (isLocked) return;
        curMenuState = state;
        menuCorou?.Stop();
        // On an inactive object only the state changes; the part keeps its position.
        if (Object.IsActive) menuCorou = StartRoutine(LerpToIE(target, inTime, null, null), rests: false);
    }
}
