/*
 * Shows a list of named entries and calls the Lua function registered under the name of the one
 * pressed. Scripts fill it through Register and UpdateList; OnStart finds the list and sets Render
 * as its row callback, and Render gives each row its text and Hear as its listener. Show and Close
 * only move the menu, and showState remembers which came last.
 */
using UI.UiExtend;

namespace Zuz.Script;

/// <summary>A menu for those who try the game out: each entry calls a function that scripts have registered under its name.</summary>
[NotPatchable]
public class DebugAction : Component
{
    private const string Label = "desc", Pressed = "onBtnEvent", LabelField = "name";

    /// <summary>
    /// Registering a name again replaces its function.
    /// </summary>
    private readonly Dictionary<string, LuaFunction> m_callback = [];
    private ScrollRectTable? m_list;
    private Button? m_closeBtn;

    /// <summary>Where nobody sees it.</summary>
    public Vector3 orginPos = new(10000);

    [NotStored]
    public bool showState;

    public void Register(string name, LuaFunction func) => m_callback[name] = func;

    public void Unregister(string name) => m_callback.Remove(name);

    public void Show()
    {
        if (showState) return;
        Transform.LocalPosition = Vector3.Zero;
        showState = true;
    }

    public void Close()
    {
        if (!showState) return;
        Transform.LocalPosition = orginPos;
        showState = false;
    }

    /// <summary>New entries, each with a "name". Ignored while the menu is hidden.</summary>
    public void UpdateList(LuaTable data)
    {
        if (m_list == null || !showState) return;
        m_list!.data = data;
        m_list.Refresh(0, -1);
    }

    protected override void OnStart()
    {
        m_closeBtn = Transform.Find("closeBtn")?.Get<Button>();
        m_list = Transform.Find(string.Join('/', "Bg", "root", "List", "Viewport", "Content"))?.Get<ScrollRectTable>();
        if (m_closeBtn != null) m_closeBtn!.Clicked.Add(Close);
        if (m_list != null) m_list!.onItemRenderCS = Render;
    }

    protected override void OnEnable()
    {
        // The list is null until OnStart has found it, so an earlier enabling does nothing.
        if (m_list != null) m_list!.Refresh(0, -1);
    }

    private void Render(ScrollRectItem item, int index, LuaTable? data)
    {
        // Missing data or a missing name gives an empty text, so that a row never keeps the text
        // of an entry it showed before.
        if (item.Get(Label) is Text label) label.Content = data?.Get<string>(LabelField) ?? "";
        item.InvokeFunc = Hear;
    }

    private void Hear(string happened, ScrollRectItem item)
    {
        // The text on the row is the key: a row that reads "Win" calls what was registered as
        // exactly "Win". Other events and unknown names are ignored.
        if (happened == Pressed && item.Get(Label) is Text label && m_callback.TryGetValue(label.Content, out var function))
            function.ToListener<Action>()();
    }
}
