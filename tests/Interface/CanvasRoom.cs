/*
 * Gives a test class its own Stage, a canvas with a raycaster, and helpers to fill, show and touch
 * it, where Press and Drag turn offsets from the middle into screen points.
 */
namespace Tests.Interface;

/// <summary>A world with a canvas, on which a test puts what it tries.</summary>
public abstract class CanvasRoom : IDisposable
{
    /// <summary>
    /// Half of a 720 by 1280 screen.
    /// </summary>
    protected static readonly Vector2 Middle = new(360, 640);

    /// <summary>
    /// The Stage initializer runs before this body, so its world already exists when the canvas is
    /// created in it.
    /// </summary>
    protected CanvasRoom() => Canvas = Stage.World.Create<CanvasRaycaster>("Canvas").Canvas;

    protected Stage Stage { get; } = new();

    protected Canvas Canvas { get; }

    public void Dispose() => Stage.Dispose();

    /// <summary>Places count from the middle.</summary>
    protected T Add<T>(string name, Component? parent = null, float x = 0, float y = 0, float size = 100) where T : Component
    {
        var made = Stage.World.Create(name, (parent == null ? Canvas : parent).Transform, typeof(Image), typeof(T));
        ((Rectangle)made.Transform).Put(x, y, size, size);
        return made.Get<T>()!;
    }

    protected void ShowIn(CanvasSpace space)
    {
        Canvas.Space = space;
        Canvas.Camera = Stage.World.Create<Camera>("Camera");
        Stage.Frames();
    }

    protected void Press(float x, float y) => Stage.Press(Middle.X + x, Middle.Y + y);

    protected void Drag(Vector2 from, Vector2 to) => Stage.Drag(Middle + from, Middle + to);
}
