namespace Brisk;

/// <summary>Something of which each level has one. A level that brings none gets one when it is first asked for.</summary>
public abstract class LevelManager<T> : Component where T : LevelManager<T>
{
    /// <summary>Only to be asked for while there is a level.</summary>
    public static T Instance
    {
        get
        {
            var known = Only<T>.Instance;
            if (known != null) return known;
            var level = BriskLevel.Current;
            if (level == null) throw new InvalidOperationException($"There is no level for a {typeof(T).Name}.");
            var found = level.World.Find<T>();
            return Only<T>.Instance = found != null ? found : level.Object.Add<T>();
        }
    }

    public virtual void Initialize() { }

    /// <summary>The next level gets another one.</summary>
    public void End() => Only<T>.Instance = null;

    protected override void OnCreate()
    {
        Initialize();
        GameEvents.AddEvent(BriskLevel.EndEvent, End);
    }
}
