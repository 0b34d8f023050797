namespace ZedovaVuvavuMiniGame;

/// <summary>A component of which a level has one: the one that was made last.</summary>
public abstract class QuessaSingleton<T> : Component where T : QuessaSingleton<T>
{
    public static T? instance => Only<T>.Instance;

    protected override void OnCreate() => Only<T>.Instance = (T)this;
}

/// <summary>The same, but the first one stays, and later ones go with their whole object.</summary>
public abstract class PersistentSingleton<T> : Component where T : PersistentSingleton<T>
{
    public static T? instance => Only<T>.Instance;

    protected override void OnCreate()
    {
        if (instance == null) Only<T>.Instance = (T)this;
        else if (instance != this) Object.Destroy();
    }
}

/// <summary>Settings that are content: an asset with the name of its class.</summary>
public abstract class ScriptableSingleton<T> : Asset where T : ScriptableSingleton<T>, new()
{
    /// <summary>Null when there is no such asset.</summary>
    public static T? instance => World.Current.Assets.Find<T>(ZedovaVuvavuEnter.Folder + typeof(T).Name);

    /// <summary>The same, or the usual values.</summary>
    protected static T Given
    {
        get
        {
            var found = instance;
            return found != null ? found : new();
        }
    }
}

/// <summary>Shows how fast it goes, when the settings ask for it.</summary>
public sealed class GameManager : PersistentSingleton<GameManager>
{
    protected override void OnStart()
    {
        if (QuessaDebug.isDebug) Object.Add<FPSCounter>();
    }
}

/// <summary>Frames a second, on the left.</summary>
public sealed class FPSCounter : Component
{
    private Text shown = null!;

    public string label { get; private set; } = "";

    public float count { get; private set; }

    protected override void OnStart()
    {
        var canvas = Widgets.Canvas(World, "Frames", 200);
        canvas.Transform.SetParent(Transform, keepPose: false);
        shown = new Widgets(World.Assets).PictureLabel(canvas.Transform, "", 20);
        shown.Rectangle.At(1, 60, 100, 25);
    }

    protected override void OnUpdate()
    {
        if (Clock.Scale != 1 || Clock.Delta == 0) label = "Paused";
        else
        {
            count = 1 / Clock.Delta;
            label = $"FPS :{MathF.Round(count)}";
        }

        shown.Content = label;
    }
}
