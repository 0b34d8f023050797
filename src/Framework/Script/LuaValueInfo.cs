/// <summary>A named value, written as text for scripts.</summary>
public class LuaValueInfo
{
    public string name = "";

    /// <summary>What kind of value it is.</summary>
    public string valueType = "";

    public string valueStr = "";
    public bool isValue;
}
