using Engine.Lua;
using Zuz.Script;

// Apart from its neighbours, since the engine has a Test as well.
namespace Kesh.MiniGameBase.Tasks;

/// <summary>Lets a task end well with a 2, and badly with a 3. With anything else it goes on.</summary>
[BareName]
public class Test : Component
{
    /// <summary>Tells whether it ended well.</summary>
    [Task]
    public bool L(string m, string a1)
    {
        var status = a1 switch { "2" => "Succeeded", "3" => "Failed", _ => "Running" };
        var tree = TaskTree.Current;
        if (tree != null && a1 == "2") tree.Succeed();
        else if (tree != null && a1 == "3") tree.Fail();
        Engine.Log.Info($"{m} {a1} {status}");
        return a1 == "2";
    }

    [Task] public void LVoid(string m, string a1) => L(m, a1);
}
