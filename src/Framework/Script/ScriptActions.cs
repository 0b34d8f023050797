namespace Zuz.Script;

/// <summary>Hears how a login went: 0 with the token and who it is, or an error and its message.</summary>
public delegate void LoginAction(int errorCode, string errMsg, string token, string userID, string openInfo);

/// <summary>Hears whether an account was bound; the user comes as JSON.</summary>
public delegate void BindAction(bool success, int errCode, string msg, string userInfo);

/// <summary>A function of a script's object that prepares it.</summary>
public delegate void LuaInitAction(LuaTable luaModule, IList<object?> arguments);
