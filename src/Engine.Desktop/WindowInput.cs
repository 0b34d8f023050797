using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>Hears the window and tells the worlds, in units of the portrait screen.</summary>
internal sealed unsafe class WindowInput
{
    private readonly Device device;
    private readonly SDL_Window* window;
    private readonly TextInput text;

    public WindowInput(Device device, SDL_Window* window)
    {
        this.device = device;
        this.window = window;
        text = new(device, window);
        Fit();
    }

    /// <summary>Where the portrait screen lies in the window, in its pixels from the lower left.</summary>
    public Rect Area { get; private set; }

    /// <summary>Keys, mouse and fingers do nothing.</summary>
    public bool IsDeaf { get; set; }

    /// <summary>Takes all that has happened. False when the window is to be closed.</summary>
    public bool Take()
    {
        var goesOn = true;
        text.Follow(new(Area.X / PixelSize().X, Area.Y / PixelSize().Y, Area.Width / PixelSize().X, Area.Height / PixelSize().Y));
        SDL_Event happened;
        while (SDL_PollEvent(&happened)) goesOn &= Take(happened);
        return goesOn;
    }

    private bool Take(in SDL_Event happened)
    {
        var worlds = device.Worlds;
        if (IsDeaf && happened.Type is >= SDL_EventType.SDL_EVENT_KEY_DOWN and < SDL_EventType.SDL_EVENT_CLIPBOARD_UPDATE) return true;
        switch (happened.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
                return false;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                Fit();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                device.RaiseFocusChanged(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                worlds.CancelInput();
                device.RaiseFocusChanged(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                device.RaisePaused(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
                device.RaisePaused(false);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                worlds.PointerMove(FromWindow(happened.motion.x, happened.motion.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                TakeButton(happened.button);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                worlds.TurnWheel(FromWindow(happened.wheel.mouse_x, happened.wheel.mouse_y), new(happened.wheel.x, happened.wheel.y));
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP:
                if (Keyboard.KeyOf(happened.key.key) is var key && key != Key.None && !happened.key.repeat) worlds.Key(key, happened.key.down);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                worlds.Type(Marshal.PtrToStringUTF8((nint)happened.text.text) ?? "");
                break;
        }

        return true;
    }

    private void TakeButton(in SDL_MouseButtonEvent button)
    {
        var (worlds, place) = (device.Worlds, FromWindow(button.x, button.y));
        switch (button.Button)
        {
            case SDLButton.SDL_BUTTON_LEFT:
                if (button.down) worlds.PointerDown(place);
                else worlds.PointerUp(place);
                break;
            case SDLButton.SDL_BUTTON_RIGHT:
                worlds.Key(Key.MouseRight, button.down);
                break;
            case SDLButton.SDL_BUTTON_MIDDLE:
                worlds.Key(Key.MouseMiddle, button.down);
                break;
        }
    }

    private Vector2 FromWindow(float x, float y)
    {
        int width, height;
        SDL_GetWindowSize(window, &width, &height);
        var pixels = PixelSize();
        var place = new Vector2(x / width * pixels.X, (1 - y / height) * pixels.Y);
        return (place - Area.Min) / Area.Size * device.ScreenSize;
    }

    public Vector2 PixelSize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        return new(width, height);
    }

    private void Fit()
    {
        var (window, screen) = (PixelSize(), device.ScreenSize);
        var scale = MathF.Min(window.X / screen.X, window.Y / screen.Y);
        var size = new Vector2(MathF.Round(screen.X * scale), MathF.Round(screen.Y * scale));
        var corner = new Vector2(MathF.Floor((window.X - size.X) / 2), MathF.Floor((window.Y - size.Y) / 2));
        Area = new(corner.X, corner.Y, size.X, size.Y);
        device.PixelScale = scale;
    }
}
