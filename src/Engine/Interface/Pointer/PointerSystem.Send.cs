/*
 * Delivers events to components and keeps the selection. Send tells one object, Nearest climbs the
 * parents to find a listener, and SendUp joins the two. Select and UseKeys send to the selected
 * object alone, passing null as the pointer because their handlers take none.
 */
namespace Engine;

public sealed partial class PointerSystem
{
    /// <summary>The object to which Enter, Back and the arrows go.</summary>
    public SceneObject? Selected { get; private set; }

    public void Select(SceneObject? target)
    {
        // Selecting something inactive clears the selection.
        if (!IsThere(target)) target = null;
        if (Selected == target) return;
        var before = Selected;
        // Set before the old one hears of it, so its handler already sees the new selection.
        Selected = target;
        Send<IDeselect>(before, null!, static (handler, _) => handler.OnDeselect());
        // The handler for OnDeselect may have selected something else; then this target is no
        // longer selected and must not be told that it is.
        if (Selected == target) Send<ISelect>(target, null!, static (handler, _) => handler.OnSelect());
    }

    /// <summary>Tells the enabled components of one object, not those above it. False when none listens.</summary>
    public static bool Send<T>(SceneObject? target, PointerEvent pointer, Action<T, PointerEvent> call) where T : class, IPointerHandler
    {
        if (!IsThere(target)) return false;
        var heard = false;
        foreach (var part in target.Components)
        {
            // An earlier one may have switched off or destroyed the rest.
            if (part is not T handler || !part.IsActive) continue;
            // Counts before the call, so a handler that throws has still heard the event. The
            // error is logged and the remaining components get their turn.
            heard = true;
            try
            {
                call(handler, pointer);
            }
            catch (Exception error)
            {
                Log.Exception(error, part);
            }
        }

        return heard;
    }

    /// <summary>Tells the nearest object, from this one up, that listens; returns it.</summary>
    public static SceneObject? SendUp<T>(SceneObject? from, PointerEvent pointer, Action<T, PointerEvent> call) where T
        : class, IPointerHandler
    {
        // Null when nobody listens; Send then does nothing.
        var target = Nearest<T>(from);
        Send(target, pointer, call);
        return target;
    }

    /// <summary>The nearest object, from this one up, with an enabled component for that event.</summary>
    public static SceneObject? Nearest<T>(SceneObject? from) where T : class, IPointerHandler
    {
        if (!IsThere(from)) return null;
        // A PointerListeners counts only if somebody listens to that kind. One with only Click
        // listeners is passed over for IScroll, and the search goes on to its parent.
        for (var place = from; place is not null; place = place.Parent)
            foreach (var part in place.Components)
                if (part is T && part.IsActive && (part is not PointerListeners listeners || listeners.Hears(typeof(T)))) return place;
        return null;
    }

    private static bool IsThere([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] SceneObject? target) =>
        target != null && target.IsActive;

    private void UseKeys()
    {
        if (Selected is null) return;
        // An object that has gone or was switched off is dropped without OnDeselect.
        if (!IsThere(Selected))
        {
            Selected = null;
            return;
        }

        // Handlers may change the selection, and each line below reads it afresh: if Enter selects
        // another object, an arrow pressed in the same frame goes to that one.
        Send<IUpdateSelected>(Selected, null!, static (handler, _) => handler.OnUpdateSelected());
        var input = World.Input;
        if (input.DidKeyGoDown(Key.Enter)) Send<ISubmit>(Selected, null!, static (handler, _) => handler.OnSubmit());
        if (input.DidKeyGoDown(Key.Back)) Send<ICancel>(Selected, null!, static (handler, _) => handler.OnCancel());
        // Keys are not combined: Left and Up together send (-1, 0) and then (0, 1).
        if (input.DidKeyGoDown(Key.Left)) Send<IMove>(Selected, null!, static (handler, _) => handler.OnMove(-Vector2.UnitX));
        if (input.DidKeyGoDown(Key.Right)) Send<IMove>(Selected, null!, static (handler, _) => handler.OnMove(Vector2.UnitX));
        if (input.DidKeyGoDown(Key.Down)) Send<IMove>(Selected, null!, static (handler, _) => handler.OnMove(-Vector2.UnitY));
        if (input.DidKeyGoDown(Key.Up)) Send<IMove>(Selected, null!, static (handler, _) => handler.OnMove(Vector2.UnitY));
    }
}
