namespace Zuz.Script;

public delegate void OnTokenReceivedHandler(string token);

public delegate void OnMessageReceivedHandler(string title, string body, string from, string link, string data);

public delegate void StartHandler();

/// <summary>Passes on what the service for push messages sends.</summary>
public static class FirebaseLuaBridge
{
    public static OnTokenReceivedHandler? HandleTokenReceived;
    public static OnMessageReceivedHandler? HandleMessageReceived;
    public static StartHandler? HandleStart;

    public static void RegisterTokenHandler(OnTokenReceivedHandler handler) => HandleTokenReceived += handler;

    public static void RegisterMessageHandler(OnMessageReceivedHandler handler) => HandleMessageReceived += handler;

    public static void OnTokenReceived(string token) => HandleTokenReceived.Tell(handler => handler(token));

    public static void OnMessageReceived(string title, string body, string from, string link, string data) =>
        HandleMessageReceived.Tell(handler => handler(title, body, from, link, data));

    public static void Start() => HandleStart.Tell(static handler => handler());
}
