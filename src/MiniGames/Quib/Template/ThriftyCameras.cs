using DiviveZeri.lib_Ordwin.ImageEffects;

namespace Quib;

/// <summary>Does without the effects of its picture as long as frames are slow.</summary>
public abstract class ThriftyCameras : QuibCameras
{
    /// <summary>With fewer frames a second than the first, dark corners are left out; with more than the second they are back.</summary>
    public int fpsSsao1 = 45, fpsSsao2 = 55;

    /// <summary>The same for the glow of bright things.</summary>
    public int fpsBloom1 = 40, fpsBloom2 = 50;

    /// <summary>Those of the camera, if it has them.</summary>
    [NotStored] public Bloom? bloom;

    /// <inheritdoc cref="bloom"/>
    [NotStored] public Occlusion? occlusion;

    protected override void OnCreate()
    {
        base.OnCreate();
        if (mainCam != null)
        {
            bloom = mainCam.Get<Bloom>();
            occlusion = mainCam.Get<Occlusion>();
        }

        Root.WhenReady(() => Root.Bus!.Sub<int>(this, Adapt));
    }

    private void Adapt(int fps)
    {
        Switch(occlusion, fps, fpsSsao1, fpsSsao2, "fast ssao");
        Switch(bloom, fps, fpsBloom1, fpsBloom2, "bloom");
    }

    private static void Switch(Component? effect, int fps, int least, int enough, string name)
    {
        if (effect == null || !(effect.Enabled ? fps < least : fps > enough)) return;
        effect.Enabled = !effect.Enabled;
        Log.Info($"{name} {(effect.Enabled ? "on" : "off")}");
    }
}
