using System.Text;
using System.Text.Json;

/// <summary>Lists of resources under names, for tools.</summary>
[NotPatchable]
public class ResTag : Component
{
    public string cTag = "mini";
    public List<ResTagItem> tags = [];
    public string parseList = "";
    public EngineObject? parsefile;

    public List<string> GetTags() => tags.ConvertAll(item => item.tag);

    public static string ToJson(object? o) => JsonSerializer.Serialize(o, JsonStyle.Fields);

    public static T? ToObj<T>(string s) => JsonSerializer.Deserialize<T>(s, JsonStyle.Fields);
}

[Stored]
[NotPatchable]
public class ResTagItem
{
    public string tag = "";
    public List<EngineObject?> adds = [];
    public List<string> list = [];
    public List<string> clist = [];

    /// <summary>Copies the list to where other programs can take it, a line for each.</summary>
    public void ExportClipBoard()
    {
        var text = new StringBuilder();
        foreach (var line in list) text.Append(line).Append('\n');
        LogHelp.clipboard = text.ToString();
        ObjEx.Print(this, "已经添加到粘贴板");
    }

    /// <summary>Takes what another program has copied, a piece between two spaces each.</summary>
    public void ImportClipBoard() => list.AddRange(LogHelp.clipboard.Normalize().Split(' '));

    public void ClearList() => list = [];

    public void ClearAddList() => adds = [];

    public string? ExportTag() => Export("");

    /// <summary>For tools.</summary>
    public string? Export(string path) => null;

    /// <inheritdoc cref="Export"/>
    public void addList() { }
}
