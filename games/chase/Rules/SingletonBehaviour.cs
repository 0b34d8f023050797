namespace CarChase;

/// <summary>A component that the others of its level find by its class: the first one that lives.</summary>
public abstract class SingletonBehaviour<T> : Component where T : SingletonBehaviour<T>
{
    public static T? Instance => Only<T>.Instance;

    protected override void OnCreate()
    {
        if (Instance == null) Only<T>.Instance = (T)this;
    }
}
