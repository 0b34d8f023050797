namespace Kit;

/// <summary>A component of which each game has one: the first that lives. Others find it by its class.</summary>
public abstract class ComponentSingleton<T> : Component where T : ComponentSingleton<T>
{
    /// <summary>Null as long as there is none, and when it was destroyed.</summary>
    public static T? Instance => Only<T>.Instance;

    public static bool IsInitialized => Instance != null;

    protected override void OnCreate()
    {
        if (Instance == null) Only<T>.Instance = (T)this;
        else if (Instance != this) Object.Destroy();
    }
}
