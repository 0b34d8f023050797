namespace Zuz.UI;

/// <summary>Keeps a callback for scripts.</summary>
public class InputHandler : Component
{
    public delegate void OnHandler();

    public OnHandler? onHandler;
}
