using System.Collections;

namespace Engine;

public enum ControlState
{
    Normal,
    Highlighted,
    Pressed,
    Selected,
    Disabled,
}

public enum Transition
{
    None,

    /// <summary>Tints the target graphic.</summary>
    Color,

    /// <summary>Shows another sprite on the target image.</summary>
    Sprite,

    /// <summary>Sets a trigger of the animator that has the name of the state.</summary>
    Animation,
}

[Stored]
public struct StateColors()
{
    public Color Normal = Color.White;
    public Color Highlighted = Color.White;
    public Color Pressed = new(0.8f, 0.8f, 0.8f);
    public Color Selected = Color.White;
    public Color Disabled = new(0.8f, 0.8f, 0.8f, 0.5f);
    public float FadeTime = 0.1f;
}

[Stored]
public struct StateSprites
{
    public Sprite? Highlighted;
    public Sprite? Pressed;
    public Sprite? Selected;
    public Sprite? Disabled;
}

/// <summary>What all controls share: five states that can be seen, and a switch that makes them useless.</summary>
[Requires(typeof(Rectangle))]
public class Selectable : Component, IPointerDown, IPointerUp, IPointerEnter, IPointerExit, ISelect, IDeselect
{
    [Stored] private bool isInteractive = true;

    public Transition Transition = Transition.Color;

    /// <summary>What shows the state; by default the graphic of its own object.</summary>
    public Graphic? Target;

    public StateColors Colors = new();
    public StateSprites Sprites;

    private bool isPressed;
    private bool isUnder;
    private bool isSelected;
    private ControlState? shown;
    private Graphic? tinted;
    private string? shownTrigger;

    // What it has let its target show last, and what somebody else had, such as that it is chosen. A copy must know them to undo it.
    [Stored] private Sprite? given, others;

    public Rectangle Rectangle => (Rectangle)Transform;

    /// <summary>Its own switch; groups further up can switch it off as well, see <see cref="CanBeUsed"/>.</summary>
    public bool IsInteractive
    {
        get => isInteractive;
        set
        {
            if (isInteractive == value) return;
            isInteractive = value;
            ShowState();
        }
    }

    public bool CanBeUsed => isInteractive && IsActive && CanvasGroup.AllowUse(Transform);

    public bool IsPressed => isPressed;

    /// <summary>The picture that shows the state, if it is one.</summary>
    protected Image? TargetImage => UsedTarget as Image;

    private Graphic? UsedTarget => Target != null ? Target : Object.Get<Graphic>();

    public ControlState ControlState =>
        !isInteractive || !CanvasGroup.AllowUse(Transform) ? ControlState.Disabled
        : isPressed ? ControlState.Pressed
        : isSelected ? ControlState.Selected
        : isUnder ? ControlState.Highlighted
        : ControlState.Normal;

    public void Select() => World.Pointers.Select(Object);

    public virtual void OnPointerDown(PointerEvent pointer)
    {
        if (pointer.Button != PointerButton.Left) return;
        isPressed = true;
        ShowState();
    }

    public virtual void OnPointerUp(PointerEvent pointer)
    {
        isPressed = false;
        ShowState();
    }

    public virtual void OnPointerEnter(PointerEvent pointer)
    {
        isUnder = true;
        ShowState();
    }

    public virtual void OnPointerExit(PointerEvent pointer)
    {
        isUnder = false;
        ShowState();
    }

    public virtual void OnSelect()
    {
        isSelected = true;
        ShowState();
    }

    public virtual void OnDeselect()
    {
        isSelected = false;
        ShowState();
    }

    protected override void OnEnable() => shown = null;

    protected override void OnChanged()
    {
        if (tinted != null && (Transition != Transition.Color || tinted != UsedTarget))
        {
            // It would stay grey for ever.
            tinted.FadeTo(Color.White, 0);
            tinted = null;
        }

        // An animation would begin anew.
        if (shown is not null && Transition == Transition.Animation) return;
        var isNew = shown is null || !IsSeen(UsedTarget);
        shown = ControlState;
        Show(ControlState, isNew);
    }

    protected override void OnDisable()
    {
        isPressed = false;
        isUnder = false;
        // Or it could not be selected when it comes back: it would be already.
        if (isSelected && World.Pointers.Selected == Object) World.Pointers.Select(null);
        isSelected = false;
    }

    /// <summary>Other groups may lock it there.</summary>
    protected override void OnParentChanged() => ShowState();

    /// <summary>Lets a state be seen. Override it for other kinds of show.</summary>
    /// <param name="isInstant">Without fading.</param>
    protected virtual void Show(ControlState state, bool isInstant)
    {
        var target = UsedTarget;
        switch (Transition)
        {
            case Transition.Color when target != null:
                var color = state switch
                {
                    ControlState.Highlighted => Colors.Highlighted,
                    ControlState.Pressed => Colors.Pressed,
                    ControlState.Selected => Colors.Selected,
                    ControlState.Disabled => Colors.Disabled,
                    _ => Colors.Normal,
                };
                tinted = target;
                target.FadeTo(color, isInstant ? 0 : Colors.FadeTime);
                break;
            case Transition.Sprite when target is Image image && image != null:
                var sprite = state switch
                {
                    ControlState.Highlighted => Sprites.Highlighted,
                    ControlState.Pressed => Sprites.Pressed,
                    ControlState.Selected => Sprites.Selected,
                    ControlState.Disabled => Sprites.Disabled,
                    _ => null,
                };
                if (image.OverrideSprite != given) others = image.OverrideSprite;
                image.OverrideSprite = given = sprite ?? others;
                break;
            case Transition.Animation when Object.Get<Animator>() is var animator && animator != null:
                if (shownTrigger is not null) animator.ResetTrigger(shownTrigger);
                animator.Trigger(shownTrigger = state.ToString());
                break;
        }
    }

    /// <summary>What is new must not fade from how it never looked.</summary>
    protected static bool IsSeen(Graphic? graphic) => graphic != null && graphic.IsSeen;

    /// <summary>A routine that lets it look pressed for a moment, as an answer to a key.</summary>
    protected IEnumerator Flash()
    {
        Show(ControlState.Pressed, isInstant: false);
        for (var time = 0f; time < Colors.FadeTime; time += Clock.UnscaledDelta) yield return null;
        Show(ControlState, isInstant: false);
    }

    /// <summary>Follows a change of the state.</summary>
    protected internal void ShowState()
    {
        if (!IsActive || ControlState == shown) return;
        var isFirst = shown is null;
        shown = ControlState;
        Show(ControlState, isFirst);
    }
}
