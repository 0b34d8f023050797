namespace Zuz.UI;

/// <summary>Lets a click also reach everything else under the finger.</summary>
public class UIEventPass : Component, IPointerClick
{
    private readonly List<Hit> hits = [];

    /// <summary>A click is being handed on, and not once more if it comes back.</summary>
    [NotStored]
    public bool hasPassedEvent;

    public void OnPointerClick(PointerEvent pointer) =>
        PassEvent<IPointerClick>(pointer, static (handler, pointer) => handler.OnPointerClick(pointer));

    public void PassEvent<T>(PointerEvent data, Action<T, PointerEvent> function) where T : class, IPointerHandler
    {
        if (hasPassedEvent) return;
        hasPassedEvent = true;
        try
        {
            var receiver = data.Hit.Object;
            hits.Clear();
            World.Pointers.FindAll(data.Position, hits);
            // What was touched may lie on this object, which has heard of it as well.
            foreach (var hit in hits)
                if (hit.Object != receiver && hit.Object != Object) PointerSystem.Send(hit.Object, data, function);
        }
        finally
        {
            hasPassedEvent = false;
        }
    }
}
