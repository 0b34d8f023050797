/*
 * Shows a button for each level and plays the host to a mini game. A click hides this menu and
 * opens the level with Load and OnMessage as the game's way back. "Finish" asks the game to close
 * after a delay, and "Close" brings the menu back. Init runs at the start and can run again.
 */
using KeshPuzzlewick.Scripts.KESH;

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.Manager;

/// <summary>Tries the game without a host: a button for each question.</summary>
public sealed class LevelManager : Component
{
    private const float CloseAfter = 3;

    public int levelNum = 40;

    /// <summary>Its second child shows the number.</summary>
    public SceneObject? levelItem;

    public Transform? levelRoot;
    public List<SceneObject> list = [];

    [NotStored] public IFGame? miniGameCtr;

    /// <summary>Where the game's assets come from.</summary>
    [NotStored] public GameLoader? Loader;

    public static void Print(params object?[]? args) => ObjEx.Print("", args);

    public void Init()
    {
        if (levelItem == null) return;
        for (var index = 0; index < levelNum; index++)
        {
            // A new variable in each round, so that each click keeps its own number; index is
            // shared and would have moved on.
            var level = index + 1;
            // Children already there are used first: with 5 of them and levelNum 40, 35 more are
            // made.
            var item = levelRoot != null && index < levelRoot.ChildCount ? levelRoot[index].Object : World.Instantiate(levelItem, levelItem.Transform.Parent);
            item.Transform[1].Object.Get<Text>()!.Content = $"{level}";
            var clicked = item.Get<Button>()!.Clicked;
            // A reused button may still hold the handler of an earlier Init and would open the
            // level twice.
            clicked.Clear();
            clicked.Add(() =>
            {
                Object.SetActive(false);
                miniGameCtr?.Open(level, Load, OnMessage);
            });
        }

        // A game set beforehand is kept and is not given the list.
        if (miniGameCtr is not null) return;
        miniGameCtr = PuzzlewickEnter.Instance;
        PuzzlewickEnter.Instance.SetList(list);
    }

    public void Load(string assetBundleName, Action<EngineObject?> cb)
    {
        // Without a loader the callback still hears null, so the game is not left waiting.
        if (Loader is { } loader) loader(assetBundleName, cb);
        else cb(null);
    }

    public void OnMessage(string eventname, object[]? args)
    {
        Print("OnMessage", eventname);
        Print(args);
        if (eventname == "Close") Object.SetActive(true);
        if (eventname != "Finish") return;
        if (args is not { Length: >= 2 })
        {
            Log.Error("Finish ?????????");
            return;
        }

        Print("Finish", args[0], args[1]);
        // Its own object sleeps while the game is on.
        LoomManager.Instance.QueueOnMainThread(DelayCallClose, CloseAfter);
    }

    public void DelayCallClose() => miniGameCtr?.Close();

    protected override void OnStart() => Init();
}
