/*
 * Forwards events of the device and the late step of an animated figure to functions of the
 * object's Lua table. Bind looks the functions up once the table is known; a function the table
 * lacks stays null, and Call then does nothing. The device handlers live from creation to
 * destruction, so events that come before the binding are simply dropped.
 */
using Engine.Lua;

namespace DiviveZeri.lib_Ordwin.MonoFunc;

/// <summary>What happens to the program as a whole.</summary>
public class LuaMonoEvent_Application : LuaMonoEvent
{
    public Action<LuaTable, bool>? onApplicationFocus, onApplicationPause;
    public Action<LuaTable>? onApplicationQuit;

    protected override void Bind()
    {
        Find("OnApplicationFocus", out onApplicationFocus);
        Find("OnApplicationPause", out onApplicationPause);
        Find("OnApplicationQuit", out onApplicationQuit);
    }

    protected override void OnCreate()
    {
        World.Device.FocusChanged += Focus;
        World.Device.Paused += Pause;
        World.Device.Quitting += Quit;
    }

    /// <summary>
    /// Must mirror OnCreate handler by handler, or the device would go on calling a destroyed
    /// component.
    /// </summary>
    protected override void OnDestroy()
    {
        World.Device.FocusChanged -= Focus;
        World.Device.Paused -= Pause;
        World.Device.Quitting -= Quit;
    }

    private void Focus(bool hasFocus) => Call(onApplicationFocus, hasFocus);

    private void Pause(bool isPaused) => Call(onApplicationPause, isPaused);

    private void Quit() => Call(onApplicationQuit);
}

/// <summary>After motions have moved the figure, so that a script can move it further.</summary>
public class LuaMonoEvent_Animator : LuaMonoEvent
{
    public ObjWrap<int>? wrap;
    public Action<LuaTable>? onAnimatorMove;
    public Action<LuaTable, ObjWrap<int>>? onAnimatorIK;

    protected override void Bind()
    {
        Find("OnAnimatorMove", out onAnimatorMove);
        Find("OnAnimatorIK", out onAnimatorIK);
        // Made only together with the function, which is why the null check in OnLateUpdate is
        // enough for using wrap there.
        if (onAnimatorIK is not null) wrap = new();
    }

    protected override void OnLateUpdate()
    {
        var animator = Get<Animator>();
        if (luaComp is null || animator == null || !animator.IsActive) return;
        Call(onAnimatorMove);
        // Figures have one layer.
        if (onAnimatorIK is null) return;
        // The same wrapper goes out in each frame, so its value is set again in case a script has
        // changed it.
        wrap!.obj = 0;
        Call(onAnimatorIK, wrap);
    }
}

/// <summary>For tools: never called in play.</summary>
public class LuaMonoEvent_DrawGizmo : LuaMonoEvent
{
    public Action<LuaTable>? onDrawGizmos, onDrawGizmosSelected;

    protected override void Bind()
    {
        Find("OnDrawGizmos", out onDrawGizmos);
        Find("OnDrawGizmosSelected", out onDrawGizmosSelected);
    }
}
