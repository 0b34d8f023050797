/*
 * Turns the tasks of a TaskTree into single calls of a global Lua function. Init has to fetch that
 * function first; until then a task only logs. The tree repeats its task each frame, so the script
 * sees a growing tree_ind until LReset sets it back and moves the tree on.
 */
namespace Zuz.Script;

/// <summary>Lets the tasks of an object be done by the global script function "__LuaCall".</summary>
[NotPatchable]
public class LuaMgr : Component
{
    public static LuaRuntime? luaEnv;

    public Action<string>? LuaCall;

    /// <summary>Counts the calls from 0 on.</summary>
    public int tree_ind = -1;

    public void Init()
    {
        luaEnv = LuaManager.Instance == null ? null : LuaManager.Instance!.luaEnv;
        LuaCall = luaEnv?.Get<Action<string>>("__LuaCall");
        ObjEx.Print(this, "LuaCallis", LuaCall);
    }

    /// <summary>
    /// TaskTree finds a method by its exact number of strings, hence one overload for each count.
    /// "L move 3" becomes L("move", "3") and reaches the script as "move#3".
    /// </summary>
    [Task] public void L(string m) => Send(m);
    [Task] public void L(string m, string a1) => Send(m, a1);
    [Task] public void L(string m, string a1, string a2) => Send(m, a1, a2);
    [Task] public void L(string m, string a1, string a2, string a3) => Send(m, a1, a2, a3);
    [Task] public void L(string m, string a1, string a2, string a3, string a4) => Send(m, a1, a2, a3, a4);
    [Task] public void L(string m, string a1, string a2, string a3, string a4, string a5) => Send(m, a1, a2, a3, a4, a5);

    /// <summary>Ends the task at hand.</summary>
    [Task]
    public void LReset()
    {
        tree_ind = -1;
        if (TaskTree.Current != null) TaskTree.Current!.Succeed();
    }

    private void Send(params string[] texts)
    {
        if (LuaCall is null)
        {
            Log.Info("LuaCall = null");
            return;
        }

        // Counted before the call, so the script reads 0 the first time, and an LReset from within
        // the call is not undone.
        tree_ind++;
        LuaCall(string.Join('#', texts));
    }
}
