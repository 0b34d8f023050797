/*
 * Starts the game's modules once per game and takes the shared state down again at the end. The
 * first instance claims IsInititalized and calls CreateComponent on each module, then StartInit in
 * OnStart; a later instance destroys its own object instead.
 */
namespace Curbline.Gourdle;

/// <summary>Brings up what the game needs before its first level: settings, sounds and more, as a list of modules says.</summary>
[Order(-100)]
public sealed class Initialiser : Component
{
    private static readonly PerGame<bool> sharedIsInititalized = new(), sharedIsStartInitialized = new();
    private static readonly PerGame<Canvas?> sharedSystemCanvas = new();

    public ProjectInitSettings initSettings = null!;
    public Canvas? systemCanvas;

    /// <summary>
    /// Set on the instance that did the work. OnStart and OnDestroy ask for it, so that the end of
    /// a duplicate does not reset the running game.
    /// </summary>
    private bool isFirst;

    public static bool IsInititalized
    {
        get => sharedIsInititalized.Value;
        private set => sharedIsInititalized.Value = value;
    }

    /// <summary>
    /// Turns true after the last StartInit, whereas IsInititalized is true before the first module
    /// runs.
    /// </summary>
    public static bool IsStartInitialized
    {
        get => sharedIsStartInitialized.Value;
        private set => sharedIsStartInitialized.Value = value;
    }

    public static Canvas? SystemCanvas
    {
        get => sharedSystemCanvas.Value;
        private set => sharedSystemCanvas.Value = value;
    }

    protected override void OnCreate()
    {
        if (IsInititalized)
        {
            Log.Info("[Initialiser]: Game is already initialized!");
            Object.Destroy();
            return;
        }

        (isFirst, IsInititalized, SystemCanvas) = (true, true, systemCanvas);
        // The flags and SystemCanvas are set by now, so modules can read them.
        foreach (var module in initSettings.InitModules) module.CreateComponent(this);
    }

    protected override void OnStart()
    {
        if (!isFirst) return;
        foreach (var module in initSettings.InitModules) module.StartInit(this);
        IsStartInitialized = true;
    }

    /// <summary>The next opening begins anew.</summary>
    protected override void OnDestroy()
    {
        if (!isFirst) return;
        // The controller is static and would outlive this object, on which its sources sit.
        AudioController.Reset();
        IsInititalized = false;
        IsStartInitialized = false;
        SystemCanvas = null;
    }
}

public sealed class ProjectInitSettings : Asset
{
    /// <summary>In the order in which they are brought up.</summary>
    public List<InitModule> InitModules = [];
}
