namespace basetools.DataCenterLite;

/// <summary>
/// The stack of a Lua environment. Each operation does what the one of this name does in Lua's own interface: a wrong place would be any of the
/// program's memory.
/// </summary>
[NotForScripts]
public interface ILuaInstance
{
    int lua_gettop();
    void lua_settop(int iTop);
    void lua_newtable();
    void lua_pop(int iNum);
    void lua_gettable(int iTab);
    void lua_settable(int iTab);
    void lua_pushnumber(int value);
    void lua_pushnumber(double value);
    void lua_pushstring(string value);
    bool lua_isnil(int iPos);
    bool lua_istable(int iPos);

    /// <summary>For whole numbers beyond an int; where Lua has only one kind of number, the largest lose their last digits.</summary>
    void lua_pushinteger(long value) => lua_pushnumber((double)value);

    /// <summary>A new table that will get so many items and named fields.</summary>
    void lua_createtable(int iItems, int iFields) => lua_newtable();
}
