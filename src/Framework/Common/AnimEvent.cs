namespace Zuz.Common;

/// <summary>Passes on what clips say: a clip event that names <see cref="SenAnimEvent"/> reaches every listener.</summary>
public class AnimEvent : Component
{
    public event Action<string>? animEvent;

    public void SenAnimEvent(string msg) => animEvent.Tell(msg);
}
