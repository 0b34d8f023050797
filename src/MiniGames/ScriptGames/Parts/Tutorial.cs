using Engine.Lua;

namespace Kesh.MiniGameBase;

/// <summary>Plays its animation, and is gone after a while.</summary>
[BareName]
public class Tutorial : Component
{
    public float aniTime = 5;
    public ClipPlayer? ani;

    protected override void OnCreate()
    {
        if (ani != null) ani.Play();
        Object.Destroy(aniTime);
    }
}
