using System.Globalization;

namespace ZizuVere;

public sealed class VectorUtils : Kit.VectorUtils;

public sealed class Events : EventNames;

public sealed class EventManager : NamedHub;

public sealed class UIButton : PointerEvents;

/// <summary>On or off, and the other one at each press.</summary>
public sealed class UIButtonSwitch : PointerEvents
{
    public EventList On = new(), Off = new();

    private bool state;

    public bool State
    {
        get => state;
        set
        {
            state = value;
            if (value) On.Raise();
            // A listener may have switched it back.
            if (!state) Off.Raise();
        }
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        State = !state;
        if (string.IsNullOrEmpty(eventName)) return;
        EventManager.SetData(eventName, state);
        EventManager.EmitEvent(eventName);
    }
}

/// <summary>Tells the game of each press, release and way of a finger on its object.</summary>
public sealed class InputManager : Component, IOneFinger, IPointerDown, IPointerUp
{
    private PointerEvent? finger;
    private Vector2 prevMousePos;

    public bool isPointerDown => finger is not null;

    public void OnPointerDown(PointerEvent pointer)
    {
        finger = pointer;
        prevMousePos = pointer.Position;
        EventManager.EmitEvent(Events.INPUT_POINTER_DOWN);
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        finger = null;
        EventManager.EmitEvent(Events.INPUT_POINTER_UP);
    }

    /// <summary>It would not hear the finger go.</summary>
    protected override void OnDisable() => finger = null;

    protected override void OnUpdate()
    {
        if (finger is null) return;
        var way = finger.Position - prevMousePos;
        prevMousePos = finger.Position;
        var screen = World.Device.ScreenSize;
        EventManager.SetData(Events.INPUT_POINTER_MOVE, way / (screen.X + screen.Y));
        EventManager.EmitEvent(Events.INPUT_POINTER_MOVE);
    }
}

/// <summary>A stick without a picture: where the finger pulls, from where it came down.</summary>
public sealed class InputMouse : Component
{
    /// <summary>
    /// Parts of the screen's width: a finger that is nearer to where it came down changes nothing, and that place never stays farther behind.
    /// </summary>
    private const float Least = 1 / 20f, Most = 1 / 8f;

    private Vector2 mouseDown;
    private Vector3 direction;

    /// <summary>Over the ground, one long; nothing while nobody pulls.</summary>
    public Vector3 GetDir() => direction;

    protected override void OnUpdate()
    {
        var input = World.Input;
        var width = World.Device.ScreenSize.X;
        if (input.WentDown) mouseDown = input.Position;
        if (!input.IsHeld)
        {
            direction = Vector3.Zero;
            return;
        }

        var pull = input.Position - mouseDown;
        var far = pull.Length();
        if (far > width * Most) mouseDown = input.Position - pull * (width * Most / far);
        if (far > width * Least) direction = Vector3.Normalize(new(pull.X, 0, pull.Y));
    }
}

/// <summary>Numbers as a label shows them.</summary>
public static class TextUtils
{
    private static readonly (long Most, float By, string Sign)[] Steps =
        [(999_999, 1e3f, "K"), (999_999_999, 1e6f, "M"), (999_999_999_999, 1e9f, "B"), (long.MaxValue - 1, 1e12f, "T")];

    /// <summary>1.5M for a million and a half.</summary>
    public static string Parse(long number)
    {
        if (number <= 999) return $"{number}";
        foreach (var (most, by, sign) in Steps)
            if (number <= most) return $"{number / by:0.0}{sign}";
        return $"{number}";
    }

    public static string Comma(int number) => number.ToString("N0", CultureInfo.CurrentCulture);

    public static string SecToTime(int seconds) => $"{seconds / 60}:{seconds % 60:D2}";

    public static string Color(string text, Color color) => $"<color=#{Hex(color.R)}{Hex(color.G)}{Hex(color.B)}>{text}</color>";

    private static string Hex(float share) => ((int)MathF.Round(Math.Clamp(share, 0, 1) * 255)).ToString("X2");
}
