namespace Kit;

/// <summary>A component of which there is one at a time: others of its game find it by its class.</summary>
public abstract class ComponentSingleton<T> : Component where T : ComponentSingleton<T>
{
    /// <summary>Null as long as there is none, and when it was destroyed.</summary>
    public static T? Instance { get; private set; }

    public static bool IsInitialized => Instance != null;

    protected override void OnCreate()
    {
        if (Instance == null) Instance = (T)this;
        else if (Instance != this) Object.Destroy();
    }

    protected override void OnDestroy()
    {
        if (ReferenceEquals(Instance, this)) Instance = null;
    }
}
