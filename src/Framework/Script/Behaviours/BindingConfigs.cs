/// <summary>A place for patches that want to hear of each new script environment.</summary>
public static class StaticBindingConfig
{
    public static void Init(LuaRuntime luaenv, ScriptTypes translator) { }

    public static void wrapInit0(LuaRuntime luaenv, ScriptTypes translator) { }
}

/// <summary>Whose members scripts call.</summary>
public static class OrganBaseBindingGenConfig
{
    public static List<Type> LuaCallHost = [typeof(OrganBaseComponent), typeof(OrganComponentData)];
}

/// <inheritdoc cref="OrganBaseBindingGenConfig"/>
public static class HordewayBindingGenConfig
{
    public static List<Type> LuaCallHost = [typeof(ActionInfoList)];

    /// <summary>Through which scripts are called.</summary>
    public static List<Type> HostCallLua = [typeof(ActionInfoList.MemberEventHandler)];
}
