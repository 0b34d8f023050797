using System.Diagnostics;
using Engine.Desktop.Graphics;
using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>
/// Shows the worlds of a device in a window, and gives them what the person at the machine does.
/// The portrait screen keeps its shape in any window; what is left beside it stays quiet.
/// </summary>
public sealed unsafe class GameWindow : IDisposable
{
    /// <summary>Pictures a second. With fewer, time would go slower: a frame counts 0.1 s at most.</summary>
    private const int Most = 60, Fewest = 10;

    private readonly Device device;
    private readonly SDL_Window* window;
    private readonly SDL_GLContextState* context;
    private readonly GL gl;
    private readonly Drawer drawer;
    private readonly WindowInput input;
    private readonly Speaker speaker;
    private readonly int thread = Environment.CurrentManagedThreadId;
    private readonly Action swap, sleep;
    private ulong nextFrame;
    private long lastFrame;
    private bool hasPicture;

    /// <param name="size">Width and height; without it as large as the screen allows.</param>
    public GameWindow(Device device, string title, (int Width, int Height)? size = null)
    {
        this.device = device;
        swap = () => SDL_GL_SwapWindow(window);
        sleep = () =>
        {
            if (SDL_GetTicksNS() is var now && nextFrame > now) SDL_DelayPrecise(nextFrame - now);
        };
        // Touches come as touches; the mouse that they would imitate is left out.
        SDL_SetHint("SDL_TOUCH_MOUSE_EVENTS", "0");
        // What the window switcher and the volume control of the system call it.
        SDL_SetAppMetadata(title, device.ApplicationVersion, title);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) throw new NoScreenException("No window can be opened here", "Is there a screen?");
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        var (width, height) = size ?? FirstSize();
        window = SDL_CreateWindow(
            title, width, height,
                SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        if (window == null) throw NoCard();
        // Whose edge is pulled too far shall still be found and grasped.
        SDL_SetWindowMinimumSize(window, (int)device.ScreenSize.X / 4, (int)device.ScreenSize.Y / 4);
        context = SDL_GL_CreateContext(window);
        if (context == null) throw NoCard();
        // Frames are paced below, whatever the monitor does.
        SDL_GL_SetSwapInterval(0);
        gl = GL.GetApi(name => SDL_GL_GetProcAddress(name));
        // Windows without a driver for the card gives something much older than what it was asked for.
        if (gl.GetInteger(GLEnum.MajorVersion) < 3) throw NoCard();
        // Something quiet to look at until there is more.
        Drawer.Empty(gl, 0);
        SDL_GL_SwapWindow(window);
        drawer = new(gl);
        input = new(device, window);
        device.Speaker = speaker = new();
        DesktopServices.Offer(device);
        device.Quit = () => IsClosed = true;
        device.Photograph = Photograph;
    }

    public bool IsClosed { get; private set; }

    /// <summary>A player is at work: the person's own keys and mouse must not disturb it.</summary>
    public bool IgnoresPerson
    {
        get => input.IsDeaf;
        set => input.IsDeaf = value;
    }

    /// <summary>
    /// Only pictures that are saved matter. A processor that stands in for the graphics card then draws nothing between them, and frames
    /// do not wait for their time.
    /// </summary>
    public bool IsUnseen { get; set; }

    /// <summary>Stands for the window where the system lists them.</summary>
    public Texture Icon
    {
        set
        {
            var surface = SDL_CreateSurface(value.Width, value.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888);
            for (var y = 0; y < value.Height; y++)
                for (var x = 0; x < value.Width; x++)
                {
                    var color = value[x, y];
                    SDL_WriteSurfacePixelFloat(surface, x, value.Height - 1 - y, color.R, color.G, color.B, color.A);
                }

            SDL_SetWindowIcon(window, surface);
            SDL_DestroySurface(surface);
        }
    }

    /// <summary>As a world asks for; a window that is out of sight needs few.</summary>
    private int FrameRate
    {
        get
        {
            var rate = Most;
            var worlds = device.Worlds;
            for (var i = 0; i < worlds.Count; i++)
                if (worlds[i].Clock.TargetFrameRate is > 0 and var wanted && wanted < rate) rate = wanted;
            return Math.Max(rate, Fewest);
        }
    }

    /// <summary>Tells something in a small window of the system, also where no other can be opened, and waits until it was read.</summary>
    public static void Tell(string title, string text)
    {
        try
        {
            SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, text, null);
        }
        catch (DllNotFoundException)
        {
            // What opens windows is itself what is missing.
        }
    }

    /// <summary>One frame of everything: input, worlds, picture, and the wait until its time is over.</summary>
    /// <param name="seconds">How far the worlds go on; without it as far as the time did.</param>
    public void Frame(float? seconds = null)
    {
        // Whoever hears the news may quit meanwhile.
        if (!input.Take()) IsClosed = true;
        var now = Stopwatch.GetTimestamp();
        var passed = lastFrame == 0 ? 1 / 60f : (float)Stopwatch.GetElapsedTime(lastFrame, now).TotalSeconds;
        lastFrame = now;
        device.Worlds.BeginFrame(seconds ?? passed);
        if (IsUnseen && drawer.IsSoftware)
        {
            drawer.DrawOrders(device.Worlds, input.Area);
            device.Worlds.EndFrame();
            speaker.Update();
            return;
        }

        // Swapping only now lets the card finish the last picture while the worlds were at work.
        if (hasPicture) Show();
        Draw();
        hasPicture = true;
        device.Worlds.EndFrame();
        speaker.Update();
        Wait();
    }

    /// <summary>Runs until the window is closed.</summary>
    public void Run()
    {
        while (!IsClosed) Frame();
    }

    /// <summary>Saves what is on show as a PNG of the portrait screen in its own size.</summary>
    public void Save(string file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        File.WriteAllBytes(file, PictureFile.Write(Photograph(1), isOpaque: true));
    }

    /// <summary>Draws all worlds into the window without showing it yet.</summary>
    public void Draw()
    {
        drawer.Show(device.Worlds, input.Area);
        gl.Flush();
    }

    /// <summary>What was drawn last, with what lies beside the portrait screen.</summary>
    public Texture Read()
    {
        var size = input.PixelSize();
        var picture = new Texture((int)size.X, (int)size.Y);
        drawer.Read(0, picture);
        return picture;
    }

    public void Dispose()
    {
        device.Speaker = null;
        speaker.Dispose();
        SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    private static NoScreenException NoCard() =>
        new("This machine cannot draw the game", "It needs OpenGL 3.3; a newer driver for the graphics card may bring it.");

    private (int Width, int Height) FirstSize()
    {
        SDL_Rect room;
        var size = device.ScreenSize;
        var display = SDL_GetPrimaryDisplay();
        // Where windows are measured in pixels, fine monitors want more of them; elsewhere it is 1.
        var scale = MathF.Max(1, SDL_GetDisplayContentScale(display));
        // Title bar and frame need some room too.
        if (SDL_GetDisplayUsableBounds(display, &room)) scale = MathF.Min(scale, room.h * 0.94f / size.Y);
        return ((int)(size.X * scale), (int)(size.Y * scale));
    }

    private Texture Photograph(float size)
    {
        // At best the card draws nothing for others.
        if (Environment.CurrentManagedThreadId != thread)
            throw new InvalidOperationException("Pictures are taken on the game's own thread only; World.Post leads there.");
        var picture = new Texture((int)(device.ScreenSize.X * size), (int)(device.ScreenSize.Y * size));
        drawer.Photograph(device.Worlds, picture);
        return picture;
    }

    private void Show()
    {
        // The rest of the time is that in which nobody wanted the picture.
        if (input.Waits) gl.Finish();
        var begun = Stopwatch.GetTimestamp();
        Blocking.Wait(swap);
        input.TakeWait(Stopwatch.GetElapsedTime(begun));
    }

    private void Wait()
    {
        var now = SDL_GetTicksNS();
        nextFrame += 1_000_000_000 / (ulong)FrameRate;
        if (nextFrame > now) Blocking.Wait(sleep);
        else nextFrame = now;
    }
}

/// <summary>The machine has no screen that the client could open a window on, or cannot draw on it.</summary>
public sealed class NoScreenException(string what, string advice) : Exception($"{what}: {SDL_GetError()}.\n{advice}");
