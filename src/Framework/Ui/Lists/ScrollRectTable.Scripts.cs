using Zuz.Script;

namespace UI.UiExtend;

// What the list asks of scripts. Records are read in Lua: none of them becomes an object here.
public partial class ScrollRectTable
{
    /// <summary>Runs once in each script environment and returns the function that adds a record.</summary>
    public static string DataInsertStr = """
        return function(item, index, list)
          if not list.data then list.data = {} end
          table.insert(list.data, index, item)
        end
        """;

    /// <summary>Returns the function that takes one out.</summary>
    public static string DataRemoveStr = "return function(data, index, list) table.remove(data, index) end";

    /// <summary>Defines the global function that counts them.</summary>
    public static string DataGetLenStr = "function onGetLen(data) return data and #data end";

    private const string CallWithRecordText = "return function(call, item, index, data) call(item, index, data and data[index]) end";

    private static readonly Dictionary<string, LuaFunction> Compiled = [];

    private LuaTable? _data;
    private LuaFunction? render;
    private LuaFunction? dispose;
    private LuaFunction? preRender;
    private LuaFunction? renderComplete;

    /// <summary>Called after each <see cref="ScrollTo"/> of any list.</summary>
    public static LuaFunction? onScrollToComplete { get; set; }

    /// <summary>The same as <see cref="onItemRender"/>, for C#.</summary>
    public Action<ScrollRectItem, int, LuaTable?>? onItemRenderCS;

    /// <summary>The environment of the records, or that of the client.</summary>
    public LuaRuntime? luaEnv => _data is not null ? _data.Lua : LuaManager.Instance != null ? LuaManager.Instance.luaEnv : null;

    /// <summary>The records. <see cref="Refresh(int, int)"/> shows them.</summary>
    public LuaTable? data
    {
        get => _data;
        set
        {
            Take(ref _data, value);
            Clear();
            CalcBounds();
            CalcPage();
        }
    }

    /// <summary>Fills a tile: takes it, the number of its record and the record.</summary>
    public LuaFunction? onItemRender
    {
        get => render;
        set => Take(ref render, value);
    }

    /// <summary>Hears of the end of a tile: takes it and its own number.</summary>
    public LuaFunction? onItemDispose
    {
        get => dispose;
        set => Take(ref dispose, value);
    }

    /// <summary>Shows that a tile waits to be filled, instead of hiding it.</summary>
    public LuaFunction? onPreRender
    {
        get => preRender;
        set => Take(ref preRender, value);
    }

    /// <summary>Called after tiles were filled in a frame.</summary>
    public LuaFunction? onItemRenderComplete
    {
        get => renderComplete;
        set => Take(ref renderComplete, value);
    }

    /// <summary>The records, counted by the caller.</summary>
    public void SetData(LuaTable? data, int len)
    {
        Take(ref _data, data);
        Clear();
        CalcBounds();
        recordCount = len;
        SetRangeSymbol(len);
    }

    public LuaTable? GetDataFromIndex(int index) => _data?.Get<LuaTable>(index + 1);

    /// <summary>Adds a record; outside of the list, at its end. Returns where it is.</summary>
    public int InsertData(object? item, int index)
    {
        if (index < 0 || index >= recordCount) index = recordCount;
        Script(DataInsertStr)?.Call(item, index + 1, this);
        CalcPage();
        return index;
    }

    /// <summary>Takes a record out; returns -1 if there is none.</summary>
    public int RemoveDataAt(int index)
    {
        if (index < 0 || index >= recordCount) return -1;
        Script(DataRemoveStr)?.Call(_data, index + 1, this);
        CalcPage();
        return index;
    }

    /// <summary>Takes out the record of a tile.</summary>
    public int RemoveChild(ScrollRectItem item) => RemoveDataAt(GetIndex(item));

    protected override void OnDestroy()
    {
        OnItemsDispose();
        Take(ref _data, null);
        onItemDispose = null;
        onItemRenderComplete = null;
        onPreRender = null;
    }

    private int CountData()
    {
        if (_data is null) return 0;
        if (_data.Lua.Get<LuaFunction>("onGetLen") is null) _data.Lua.Run(DataGetLenStr, "Init");
        return _data.Lua.Get<Func<LuaTable, int>>("onGetLen")!(_data);
    }

    private void CallWithRecord(LuaFunction function, ScrollRectItem item, int index) =>
        Script(CallWithRecordText)!.ToListener<Action<LuaFunction, ScrollRectItem, int, LuaTable?>>()(function, item, index + 1, _data);

    /// <summary>A function of the list's own, compiled when an environment first needs it.</summary>
    private LuaFunction? Script(string text)
    {
        if (luaEnv is not { } lua) return null;
        if (Compiled.TryGetValue(text, out var known) && ReferenceEquals(known.Lua, lua)) return known;
        return Compiled[text] = (LuaFunction)lua.Run(text, nameof(ScrollRectTable))[0]!;
    }

    private static void Take<T>(ref T? place, T? value) where T : LuaReference
    {
        if (ReferenceEquals(place, value)) return;
        place?.Dispose();
        place = value;
    }
}
