/*
 * Holds the start-up steps that Initialiser runs from its list of assets. It calls CreateComponent
 * on each module in list order while it is created itself, and StartInit on each when it starts,
 * after all the CreateComponent calls. What the modules make is put on the initialiser's object or
 * below it, or set in shared state such as the audio controller.
 */
namespace Curbline.Gourdle;

/// <summary>One thing that must be there before the first level.</summary>
public abstract class InitModule : Asset
{
    public virtual string moduleName => "Default Module";

    /// <summary>
    /// Must not count on a module that stands later in the list, since that one has not run yet.
    /// </summary>
    public abstract void CreateComponent(Initialiser initialiser);

    /// <summary>On the first frame.</summary>
    public virtual void StartInit(Initialiser initialiser) { }
}

public sealed class PrefsInitModule : InitModule
{
    public PrefsSettings prefsSettings = null!;

    public override string moduleName => "Prefs Settings";

    /// <summary>
    /// List this module before the audio one, which reads the volume from PrefsSettings as soon as
    /// it starts music.
    /// </summary>
    public override void CreateComponent(Initialiser initialiser) => prefsSettings.Init(initialiser.World.Device.Preferences);
}

public sealed class AudioControllerInitModule : InitModule
{
    public AudioSettings? audioSettings;
    public bool playRandomMusic = true;

    public override string moduleName => "Audio Controller";

    public override void CreateComponent(Initialiser initialiser)
    {
        // The sources are added to the initialiser's own object and so share its life.
        AudioController.Init(audioSettings, initialiser.Object);
        if (playRandomMusic) AudioController.PlayRandomMusic();
    }
}

public sealed class TweenInitModule : InitModule
{
    public int tweensUpdateCount = 300;
    public int tweensFixedUpdateCount = 30;
    public int tweensLateUpdateCount;

    public override string moduleName => "Tween";

    public override void CreateComponent(Initialiser initialiser) =>
        initialiser.Object.Add<Tween>().Init(tweensUpdateCount, tweensFixedUpdateCount, tweensLateUpdateCount);
}

public enum AllowedFrameRates
{
    /// <summary>
    /// The values are the frame rates themselves, which is why a cast to int is enough for
    /// TargetFrameRate.
    /// </summary>
    Rate30 = 30,
    Rate60 = 60,
    Rate90 = 90,
    Rate120 = 120,
}

public sealed class FrameRateInitModule : InitModule
{
    /// <summary>As fast as the screen, though never faster than 60.</summary>
    public bool setFrameRateAutomatically;

    public AllowedFrameRates defaultFrameRate = AllowedFrameRates.Rate60;
    public AllowedFrameRates batterySaveFrameRate = AllowedFrameRates.Rate30;

    public override string moduleName => "Frame Rate Manager";

    /// <summary>
    /// The automatic setting asks for 60, whatever defaultFrameRate says.
    /// </summary>
    public override void CreateComponent(Initialiser initialiser) =>
        initialiser.Clock.TargetFrameRate = (int)(setFrameRateAutomatically ? AllowedFrameRates.Rate60 : defaultFrameRate);
}

public sealed class PrefabInitModule : InitModule
{
    public List<SceneObject?> prefabs = [];

    public override string moduleName => "Custom Prefab Initialization";

    public override void CreateComponent(Initialiser initialiser)
    {
        // An empty entry is logged and passed over, so the prefabs after it are still made.
        foreach (var prefab in prefabs)
            if (prefab == null) Log.Info("[Initialiser]: Custom prefab can't be null!");
            else initialiser.World.Instantiate(prefab, initialiser.Transform);
    }
}

/// <summary>An asset that has something to do before the game begins.</summary>
public interface IInitialized
{
    /// <summary>
    /// Called once for each entry in initObjects, in list order, while the game is being brought
    /// up.
    /// </summary>
    void Init();
}

public sealed class DataAssetInitModule : InitModule
{
    public List<Asset?> initObjects = [];

    public override string moduleName => "Data Asset Initialization";

    public override void CreateComponent(Initialiser initialiser)
    {
        // An asset without IInitialized is logged too, and the rest go on.
        foreach (var asset in initObjects)
            if (asset == null) Log.Info("[Initialiser]: Data asset can't be null!");
            else if (asset is IInitialized ready) ready.Init();
            else Log.Info($"[Initialiser]: Object {asset.Name} should implement IInitialized interface!");
    }
}

public sealed class FloatingMessageInitModule : InitModule
{
    public SceneObject canvas = null!;

    public override string moduleName => "Floating Message";

    public override void CreateComponent(Initialiser initialiser)
    {
        var made = initialiser.World.Instantiate(canvas, initialiser.Transform);
        // Puts the canvas back to no offset, no turn and a scale of one below its new parent,
        // whatever pose the template had.
        made.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity, Vector3.One);
        // The template must hold a FloatingMessage; its Init is what makes ShowMessage work.
        made.GetBelow<FloatingMessage>(true)!.Init();
    }
}
