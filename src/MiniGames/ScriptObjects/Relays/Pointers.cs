/*
 * Forwards what the pointer does, on colliders and through the pointer interfaces, to functions of
 * the object's Lua table. The collider relay looks up all its functions and keeps two flags, from
 * which it works out a click by itself. The other relays look up only those functions whose
 * has-flag is set, and pass the pointer event along. These flags are read in Bind alone, so a
 * change afterwards has no effect until the next binding.
 */
using Engine.Lua;

namespace DiviveZeri.lib_Ordwin.MonoFunc;

/// <summary>The pointer on a collider.</summary>
public class LuaMonoEvent_Mouse : LuaMonoEvent, IColliderTouch
{
    public Action<LuaTable>? onMouseDown, onMouseDrag, onMouseEnter, onMouseExit, onMouseOver, onMouseUp, onMouseUpAsButton;

    /// <summary>
    /// Kept up to date whether or not the table has the matching functions, since a release needs
    /// both to tell a click from a mere letting go.
    /// </summary>
    private bool isOver, isPressed;

    protected override void Bind()
    {
        Find("OnMouseDown", out onMouseDown);
        Find("OnMouseDrag", out onMouseDrag);
        Find("OnMouseEnter", out onMouseEnter);
        Find("OnMouseExit", out onMouseExit);
        Find("OnMouseOver", out onMouseOver);
        Find("OnMouseUp", out onMouseUp);
        Find("OnMouseUpAsButton", out onMouseUpAsButton);
    }

    void IColliderTouch.OnTouchDown()
    {
        isPressed = true;
        Call(onMouseDown);
    }

    void IColliderTouch.OnTouchDrag() => Call(onMouseDrag);

    void IColliderTouch.OnTouchEnter()
    {
        isOver = true;
        Call(onMouseEnter);
    }

    void IColliderTouch.OnTouchExit()
    {
        isOver = false;
        Call(onMouseExit);
    }

    void IColliderTouch.OnTouchOver() => Call(onMouseOver);

    void IColliderTouch.OnTouchUp()
    {
        Call(onMouseUp);
        // A click needs a press that began here and a pointer that is here at the end. Press,
        // leave, release gives only OnMouseUp; press, leave, return, release gives both calls, as
        // leaving does not clear isPressed.
        if (isOver && isPressed) Call(onMouseUpAsButton);
        // Cleared after the test that reads it, so that a later release without a new press is no
        // click.
        isPressed = false;
    }
}

public class LuaMonoEvent_PointerClick : LuaMonoEvent, IPointerDown, IPointerUp, IPointerClick
{
    public bool hasOnPointerDown, hasOnPointerUp, hasOnPointerClick;
    public Action<LuaTable, PointerEvent>? onPointerDown, onPointerUp, onPointerClick;

    public virtual void OnPointerDown(PointerEvent pointer) => Call(onPointerDown, pointer);

    public virtual void OnPointerUp(PointerEvent pointer) => Call(onPointerUp, pointer);

    public virtual void OnPointerClick(PointerEvent pointer) => Call(onPointerClick, pointer);

    protected override void Bind()
    {
        // With the flag off the function stays null even if the table has it, and Find does not
        // ask for a table at all.
        Find("OnPointerDown", out onPointerDown, hasOnPointerDown);
        Find("OnPointerUp", out onPointerUp, hasOnPointerUp);
        Find("OnPointerClick", out onPointerClick, hasOnPointerClick);
    }
}

public class LuaMonoEvent_PointerDrag : LuaMonoEvent, IDrag, IBeginDrag, IEndDrag
{
    public bool hasOnBeginDrag, hasOnEndDrag, hasOnDrag;
    public Action<LuaTable, PointerEvent>? onBeginDrag, onEndDrag, onDrag;

    public virtual void OnDrag(PointerEvent pointer) => Call(onDrag, pointer);

    public virtual void OnBeginDrag(PointerEvent pointer) => Call(onBeginDrag, pointer);

    public virtual void OnEndDrag(PointerEvent pointer) => Call(onEndDrag, pointer);

    protected override void Bind()
    {
        Find("OnBeginDrag", out onBeginDrag, hasOnBeginDrag);
        Find("OnEndDrag", out onEndDrag, hasOnEndDrag);
        Find("OnDrag", out onDrag, hasOnDrag);
    }
}

public class LuaMonoEvent_PointerMove : LuaMonoEvent, IPointerEnter, IPointerExit
{
    public bool hasOnPointerEnter, hasOnPointerExit;
    public Action<LuaTable, PointerEvent>? onPointerEnter, onPointerExit;

    public virtual void OnPointerEnter(PointerEvent pointer) => Call(onPointerEnter, pointer);

    public virtual void OnPointerExit(PointerEvent pointer) => Call(onPointerExit, pointer);

    protected override void Bind()
    {
        Find("OnPointerEnter", out onPointerEnter, hasOnPointerEnter);
        Find("OnPointerExit", out onPointerExit, hasOnPointerExit);
    }
}
