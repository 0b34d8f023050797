using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>Hears the window and tells the worlds, in units of the portrait screen.</summary>
internal sealed unsafe class WindowInput
{
    /// <summary>The number of the finger that Control adds to the mouse.</summary>
    private const int Twin = 1;

    /// <summary>After so many pictures that had to wait so many milliseconds nobody sees the window.</summary>
    private const int ManyLate = 20, Late = 45;

    private readonly List<SDL_FingerID> fingers = [];
    private bool hasTwin;
    private int late;
    private readonly Device device;
    private readonly SDL_Window* window;
    private readonly TextInput text;

    /// <summary>The line to the desktop under Wayland; elsewhere 0.</summary>
    private readonly nint wayland;

    public WindowInput(Device device, SDL_Window* window)
    {
        this.device = device;
        this.window = window;
        text = new(device, window);
        wayland = SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_WAYLAND_DISPLAY_POINTER, 0);
        Fit();
    }

    /// <summary>Where the portrait screen lies in the window, in its pixels from the lower left.</summary>
    public Rect Area { get; private set; }

    /// <summary>Keys, mouse and fingers do nothing, nor does it matter whether the window is seen.</summary>
    public bool IsDeaf { get; set; }

    /// <summary>
    /// Pictures wait until the desktop wants them. Many don't tell under Wayland that a window was minimised or covered, but want fewer then.
    /// </summary>
    public bool Waits { get; private set; }

    /// <summary>
    /// Takes what has happened. What comes after a press waits for the next frame: however slow that is, a finger is seen where it came down,
    /// and Erase takes what was typed before it. False when the window is to be closed.
    /// </summary>
    public bool Take()
    {
        // The desktop has ended. What draws the window's frame there would wait for ever for the rest of the news.
        if (wayland != 0 && ErrorOf(wayland) != 0) return false;
        var goesOn = true;
        text.Follow(new(Area.X / PixelSize().X, Area.Y / PixelSize().Y, Area.Width / PixelSize().X, Area.Height / PixelSize().Y));
        SDL_Event happened;
        while (SDL_PollEvent(&happened))
        {
            goesOn &= Take(happened);
            if (happened.Type is SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_FINGER_DOWN) break;
            if (happened.Type == SDL_EventType.SDL_EVENT_KEY_DOWN && !IsTyped(happened.key)) break;
        }

        return goesOn;
    }

    [DllImport("libwayland-client.so.0", EntryPoint = "wl_display_get_error")]
    private static extern int ErrorOf(nint wayland);

    /// <summary>Letters may come many in a frame, and so may what a held key repeats.</summary>
    private static bool IsTyped(in SDL_KeyboardEvent pressed) => pressed.repeat
        || (pressed.key is >= SDL_Keycode.SDLK_SPACE and < SDL_Keycode.SDLK_DELETE
            && (pressed.mod & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) == 0);

    private bool Take(in SDL_Event happened)
    {
        var worlds = device.Worlds;
        if (IsDeaf && happened.Type is not (SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED)) return true;
        switch (happened.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
                return false;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                Fit();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                device.RaisePaused(false);
                Wait(false);
                device.RaiseFocusChanged(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                worlds.CancelInput();
                device.Composed = "";
                Wait(wayland != 0);
                device.RaiseFocusChanged(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED or SDL_EventType.SDL_EVENT_WINDOW_OCCLUDED or SDL_EventType.SDL_EVENT_WINDOW_EXPOSED
                or SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
                // Not every system tells that it was minimised or lies on another desktop, but then that nothing of it can be seen.
                device.RaisePaused((SDL_GetWindowFlags(window) & (SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_OCCLUDED)) != 0);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                var place = FromWindow(happened.motion.x, happened.motion.y);
                worlds.PointerMove(place);
                if (hasTwin) worlds.PointerMove(device.ScreenSize - place, Twin);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                // It has become a gesture of the system, which must not press a button here.
                worlds.CancelInput();
                TakeFinger(happened.tfinger);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN or SDL_EventType.SDL_EVENT_FINGER_MOTION or SDL_EventType.SDL_EVENT_FINGER_UP:
                TakeFinger(happened.tfinger);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                TakeButton(happened.button);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                worlds.TurnWheel(FromWindow(happened.wheel.mouse_x, happened.wheel.mouse_y), new(happened.wheel.x, happened.wheel.y));
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP:
                TakeKey(happened.key);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                device.Composed = Marshal.PtrToStringUTF8((nint)happened.edit.text) ?? "";
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                worlds.Type(Marshal.PtrToStringUTF8((nint)happened.text.text) ?? "");
                break;
        }

        return true;
    }

    /// <summary>Takes how long the last picture had to wait.</summary>
    public void TakeWait(TimeSpan time)
    {
        late = Waits && time.TotalMilliseconds > Late ? late + 1 : 0;
        if (late == ManyLate) device.RaisePaused(true);
    }

    private void Wait(bool waits)
    {
        Waits = waits;
        SDL_GL_SetSwapInterval(waits ? 1 : 0);
    }

    private void TakeButton(in SDL_MouseButtonEvent button)
    {
        var worlds = device.Worlds;
        var place = FromWindow(button.x, button.y);
        switch (button.Button)
        {
            case SDLButton.SDL_BUTTON_LEFT:
                if (button.down) worlds.PointerDown(place);
                else worlds.PointerUp(place);
                TakeTwin(button.down, device.ScreenSize - place);
                break;
            case SDLButton.SDL_BUTTON_RIGHT:
                worlds.Key(Key.MouseRight, button.down);
                break;
            case SDLButton.SDL_BUTTON_MIDDLE:
                worlds.Key(Key.MouseMiddle, button.down);
                break;
        }
    }

    /// <summary>With Control held, a second finger mirrors the mouse: enough to pinch and turn.</summary>
    private void TakeTwin(bool isDown, Vector2 place)
    {
        if (isDown && (SDL_GetModState() & SDL_Keymod.SDL_KMOD_CTRL) != 0)
        {
            device.Worlds.PointerDown(place, Twin);
            hasTwin = true;
        }
        else if (!isDown && hasTwin)
        {
            device.Worlds.PointerUp(place, Twin);
            hasTwin = false;
        }
    }

    private void TakeFinger(in SDL_TouchFingerEvent finger)
    {
        var id = fingers.IndexOf(finger.fingerID);
        if (id < 0)
        {
            // The lowest free number: the first finger is always 0, like the mouse.
            id = fingers.IndexOf(0);
            if (id >= 0) fingers[id] = finger.fingerID;
            else id = fingers.Count;
            if (id == fingers.Count) fingers.Add(finger.fingerID);
        }

        var place = FromPixels(new Vector2(finger.x, 1 - finger.y) * PixelSize());
        switch (finger.type)
        {
            case SDL_EventType.SDL_EVENT_FINGER_DOWN: device.Worlds.PointerDown(place, id); break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION: device.Worlds.PointerMove(place, id); break;
            default:
                device.Worlds.PointerUp(place, id);
                fingers[id] = 0;
                break;
        }
    }

    private void TakeKey(in SDL_KeyboardEvent pressed)
    {
        if (pressed.repeat) return;
        if (pressed.key == SDL_Keycode.SDLK_F11)
        {
            if (pressed.down) SDL_SetWindowFullscreen(window, (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) == 0);
            return;
        }

        // A phone that is shaken feels about three times its weight.
        if (pressed.key == SDL_Keycode.SDLK_F9) device.Worlds.Shake(pressed.down ? new(2.5f, 1.5f, 0.5f) : new(0, -1, 0));
        var key = Keyboard.KeyOf(pressed.key);
        if (key != Key.None) device.Worlds.Key(key, pressed.down);
    }

    private Vector2 FromWindow(float x, float y)
    {
        int width, height;
        SDL_GetWindowSize(window, &width, &height);
        var pixels = PixelSize();
        return FromPixels(new(x / width * pixels.X, (1 - y / height) * pixels.Y));
    }

    private Vector2 FromPixels(Vector2 place) => (place - Area.Min) / Area.Size * device.ScreenSize;

    public Vector2 PixelSize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        return new(width, height);
    }

    private void Fit()
    {
        var window = PixelSize();
        var screen = device.ScreenSize;
        var scale = MathF.Min(window.X / screen.X, window.Y / screen.Y);
        var size = new Vector2(MathF.Round(screen.X * scale), MathF.Round(screen.Y * scale));
        var corner = new Vector2(MathF.Floor((window.X - size.X) / 2), MathF.Floor((window.Y - size.Y) / 2));
        Area = new(corner.X, corner.Y, size.X, size.Y);
        device.PixelScale = scale;
    }
}
