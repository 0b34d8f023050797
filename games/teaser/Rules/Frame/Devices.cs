/*
 * Connects input, a picture at the pointer and scene changes to the running game. The key and
 * cursor managers register a method with MonoMgr, so keys are polled and the picture is moved in
 * each frame. A scene change runs as a routine that waits for OpenNewScene and reports its
 * progress through EventManager.
 */
using System.Collections;
using KeshPuzzlewick.SampleFrame02.Scripts.UI.UI;

namespace KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager;

/// <summary>Tells which of a few keys went down and up.</summary>
public sealed class InputMgr : BaseManager<InputMgr>
{
    private static readonly Key[] Keys = [Key.Back, Key.Space, Key.W, Key.S, Key.A, Key.D, Key.V, Key.J];

    private Action<Key>? OnKeyDown, OnKeyUp;
    private Action? OnMouseDown;

    /// <summary>
    /// Polling begins only when the manager is first asked for, since making it registers the call.
    /// </summary>
    public InputMgr() => MonoMgr.Instance.AddUpdate(ListenKey);

    public void AddKeyDownListener(Action<Key> listener) => OnKeyDown += listener;

    public void RemoveKeyDownListener(Action<Key> listener) => OnKeyDown -= listener;

    public void AddKeyUpListener(Action<Key> listener) => OnKeyUp += listener;

    public void RemoveKeyUpListener(Action<Key> listener) => OnKeyUp -= listener;

    public void AddMouseDownListener(Action listener) => OnMouseDown += listener;

    public void RemoveMouseDownListener(Action listener) => OnMouseDown -= listener;

    public void ListenKey()
    {
        if (OnKeyDown is not null) Array.ForEach(Keys, CheckKeyDown);
        if (OnKeyUp is not null) Array.ForEach(Keys, CheckKeyUp);
        if (World.Current.Input.WentDown) OnMouseDown.Tell();
    }

    public void CheckKeyDown(Key key)
    {
        if (World.Current.Input.DidKeyGoDown(key)) OnKeyDown.Tell(key);
    }

    public void CheckKeyUp(Key key)
    {
        if (World.Current.Input.DidKeyGoUp(key)) OnKeyUp.Tell(key);
    }

    /// <summary>Those that hear of the pointer stay.</summary>
    public void Clear() => (OnKeyDown, OnKeyUp) = (null, null);
}

/// <summary>Shows a picture where the pointer is.</summary>
public sealed class CursorMgr : BaseManager<CursorMgr>
{
    private readonly Dictionary<string, Texture?> _cursor = [];
    private Image? shown;

    public void SetCursor(string name) => UIManager.Instance.WhenThere(() =>
    {
        // A picture that was reported missing is kept as null, so its name is not loaded again;
        // showing null hides the cursor.
        if (_cursor.TryGetValue(name, out var known)) Show(known);
        else ResMgr.Instance.LoadAsync<Texture>("Icon/" + name, picture => Show(_cursor[name] = picture));
    });

    public void ReSet() => Show(null);

    private void Show(Texture? picture)
    {
        if (shown == null)
        {
            if (picture == null || UIManager.Instance.GetLayer(UILayer.top) is not { } layer) return;
            shown = World.Current.Create<Image>("Cursor", layer);
            // It lies under the pointer all the time and would otherwise catch what is meant for
            // the controls below.
            shown.CatchesPointer = false;
            // AddUpdate drops an earlier entry first, so Follow runs once in each frame even if
            // the picture has to be made anew.
            MonoMgr.Instance.AddUpdate(Follow);
        }

        shown.Object.SetActive(picture != null);
        if (picture == null) return;
        shown.Sprite = new(picture);
        shown.Rectangle.Size = new(picture.Width, picture.Height);
        // Its upper left corner points.
        shown.Rectangle.Pivot = new(0, 1);
        // Without this it could appear at its old place until the next update.
        Follow();
    }

    private void Follow()
    {
        if (shown == null) return;
        shown.Transform.Position = new(World.Current.Input.Position, shown.Transform.Position.Z);
    }
}

/// <summary>Opens another scene when the game says so, and tells how far that is.</summary>
public sealed class SceneMgr : BaseManager<SceneMgr>
{
    /// <summary>
    /// This class only reads it: while it is true, a load does not wait.
    /// </summary>
    public bool OpenNewScene;

    public void LoadScene(string path, string name) => MonoMgr.Instance.StartRoutine(StartLoadScene(path, name));

    public IEnumerator StartLoadScene(string path, string name)
    {
        // Scenes are built at once, so all there is to wait for is the leave to open one.
        const float ready = 0.9f;
        var bus = EventManager.Instance;
        while (!OpenNewScene)
        {
            bus.TriggerEvent("UpdateProcess", ready);
            yield return null;
        }

        // It must be a float like the value in the loop: a plain 1 would choose TriggerEvent with
        // int, which does not fit listeners that take a float.
        bus.TriggerEvent("UpdateProcess", 1f);
        // Listeners hear the name without its path, and before the new scene is loaded.
        bus.TriggerEvent("ChangeScene", name);
        World.Current.Scenes.Load(path + name);
    }
}
