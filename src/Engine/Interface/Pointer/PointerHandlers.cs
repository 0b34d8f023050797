namespace Engine;

// What a component implements to hear of the pointer. An event goes to the topmost thing hit, or to the nearest object above it
// that has an enabled component for it.

/// <summary>Any of the interfaces below.</summary>
public interface IPointerHandler;

public interface IPointerEnter : IPointerHandler
{
    void OnPointerEnter(PointerEvent pointer);
}

public interface IPointerExit : IPointerHandler
{
    void OnPointerExit(PointerEvent pointer);
}

public interface IPointerDown : IPointerHandler
{
    void OnPointerDown(PointerEvent pointer);
}

/// <summary>Goes to what was pressed, wherever the pointer is by then.</summary>
public interface IPointerUp : IPointerHandler
{
    void OnPointerUp(PointerEvent pointer);
}

/// <summary>
/// Marks what is for one finger. It hears nothing of another one that comes down on it; when the first one goes, the next one comes down there
/// as soon as it moves, so that thumbs can take turns.
/// </summary>
public interface IOneFinger : IPointerHandler;

public interface IPointerClick : IPointerHandler
{
    void OnPointerClick(PointerEvent pointer);
}

/// <summary>The press fell on something that can be dragged; nothing has moved yet.</summary>
public interface IPrepareDrag : IPointerHandler
{
    void OnPrepareDrag(PointerEvent pointer);
}

public interface IBeginDrag : IPointerHandler
{
    void OnBeginDrag(PointerEvent pointer);
}

/// <summary>Each frame in which the pointer moves; also makes an object something that can be dragged.</summary>
public interface IDrag : IPointerHandler
{
    void OnDrag(PointerEvent pointer);
}

public interface IEndDrag : IPointerHandler
{
    void OnEndDrag(PointerEvent pointer);
}

/// <summary>Something was let go over it.</summary>
public interface IDrop : IPointerHandler
{
    void OnDrop(PointerEvent pointer);
}

public interface IScroll : IPointerHandler
{
    void OnScroll(PointerEvent pointer);
}

public interface ISelect : IPointerHandler
{
    void OnSelect();
}

public interface IDeselect : IPointerHandler
{
    void OnDeselect();
}

/// <summary>Each frame while it is selected.</summary>
public interface IUpdateSelected : IPointerHandler
{
    void OnUpdateSelected();
}

/// <summary>Enter was pressed while it is selected.</summary>
public interface ISubmit : IPointerHandler
{
    void OnSubmit();
}

/// <summary>Back was pressed while it is selected.</summary>
public interface ICancel : IPointerHandler
{
    void OnCancel();
}

/// <summary>An arrow key was pressed while it is selected.</summary>
public interface IMove : IPointerHandler
{
    void OnMove(Vector2 way);
}

/// <summary>
/// Touches on the nearest 2D or 3D collider seen through the main camera. Every component on the collider's object hears them,
/// disabled ones too. Implement only what is needed.
/// </summary>
public interface IColliderTouch
{
    void OnTouchDown() { }

    /// <summary>To what was pressed, wherever the pointer is by then.</summary>
    void OnTouchUp() { }

    /// <summary>Each frame while it is held, moved or not.</summary>
    void OnTouchDrag() { }

    void OnTouchEnter() { }

    /// <summary>Each frame while the pointer is on it.</summary>
    void OnTouchOver() { }

    void OnTouchExit() { }
}

/// <summary>What a physics space tells of colliders under a ray.</summary>
public interface IColliderSpace
{
    /// <summary>The nearest collider on one of the layers, triggers included.</summary>
    bool Find(Ray ray, float farthest, int layers, out ColliderHit hit);
}

public readonly record struct ColliderHit(Component Collider, float Distance, Vector3 Point, Vector3 Normal);
