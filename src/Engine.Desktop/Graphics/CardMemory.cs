using System.Collections.Concurrent;
using Silk.NET.OpenGL;

namespace Engine.Desktop.Graphics;

/// <summary>
/// Frees what the graphics card holds for assets that are gone. Assets are not owned by anyone, so the collector finds out;
/// only the thread that draws may then speak to the card.
/// </summary>
internal sealed class CardMemory(GL gl)
{
    private readonly ConcurrentQueue<Action<GL>> gone = new();

    public void Forget(Action<GL> free) => gone.Enqueue(free);

    public void FreeWhatIsGone()
    {
        while (gone.TryDequeue(out var free)) free(gl);
    }
}
