namespace Brisk;

/// <summary>The root of a level. Its managers, screens and sounds hang here and go with it.</summary>
public abstract class BriskLevel : Component
{
    /// <summary>Heard by all who live as long as a level.</summary>
    public const string EndEvent = "LevelEnd";

    /// <summary>That of the running game, whichever game that is.</summary>
    internal static BriskLevel? Current => Only<BriskLevel>.Instance;

    public Transform LevelRoot => Transform;

    protected override void OnCreate() => Only<BriskLevel>.Instance = this;

    protected override void OnDestroy()
    {
        if (Only<BriskLevel>.Instance == this) Only<BriskLevel>.Instance = null;
        GameEvents.DispatchEvent(EndEvent);
    }
}

/// <summary>The same for one game, which finds its level by this class.</summary>
public abstract class BriskLevel<T> : BriskLevel where T : BriskLevel<T>
{
    public static T? Instance => Only<T>.Instance;

    protected override void OnCreate()
    {
        base.OnCreate();
        Only<T>.Instance = (T)this;
    }

    protected override void OnDestroy()
    {
        if (Only<T>.Instance == this) Only<T>.Instance = null;
        base.OnDestroy();
    }
}
