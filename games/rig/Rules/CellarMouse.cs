using Quib;

namespace DiviveZeri.JaroHostageRig;

/// <summary>Lives below the floor, hears everything, and is glad as well.</summary>
public sealed class CellarMouse : QuibMono
{
    private const float HopHeight = 0.35f, HopTime = 0.32f;

    private bool isGlad;

    protected override void OnUpdate()
    {
        if (Root.Any<QuibLevelMgr>()!.curLevel is not SampleQuibLevel level || level.isWin == isGlad) return;
        isGlad = level.isWin;
        Object.Feel(isGlad ? Mood.Grin : Mood.Smile);
        if (isGlad) Transform.Hop(HopHeight, HopTime * 6, 6);
    }
}
