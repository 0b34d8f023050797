using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>Switches the system's input method on only while something is typed, and lets it open beside that.</summary>
internal sealed unsafe class TextInput(Device device, SDL_Window* window)
{
    private Rect? shown;

    /// <param name="screen">Where the portrait screen lies in the window, as shares of it from the lower left.</param>
    public void Follow(Rect screen)
    {
        if (device.TypingArea == shown) return;
        shown = device.TypingArea;
        if (shown is not { } area)
        {
            SDL_StopTextInput(window);
            device.Composed = "";
            return;
        }

        int width, height;
        SDL_GetWindowSize(window, &width, &height);
        var size = new Vector2(width, height);
        var unit = screen.Size / device.ScreenSize;
        var low = (screen.Min + area.Min * unit) * size;
        var high = (screen.Min + area.Max * unit) * size;
        var place = new SDL_Rect { x = (int)low.X, y = (int)(height - high.Y), w = (int)(high.X - low.X), h = (int)(high.Y - low.Y) };
        SDL_SetTextInputArea(window, &place, 0);
        SDL_StartTextInput(window);
    }
}
