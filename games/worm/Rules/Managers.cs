using System.Collections;
using Quib;

namespace DiviveZeri.JaroGridWorm;

public sealed class ProgressMgr : QuibFlow
{
    protected override FlowRules Rules { get; } = new()
    {
        WinPause = 2.5f,
        LossPause = 3,
        WinSound = new("Win sound 23", 2),
        // Back to play by taking a step back.
        More = [("transition", "tBack", "running"), ("fail", "tBack", "running")],
    };

    public override void FireFailRun()
    {
        if (Root.Any<QuibLevelMgr>() is { curLevel: { } level } && level.GetBelow<Worm>() is { } worm) worm.isDead = true;
        var signs = Root.Any<UIMgr>();
        // Whoever is still being taught can take it back and go on.
        if (signs != null && signs.IsTeaching) return;
        base.FireFailRun();
        if (signs != null) signs.Highlight(signs.back);
    }

    protected override void OnTran(Quib.Fsm.Transition<string, string> step)
    {
        if (step.Destination is "win" or "fail" && Root.Any<CameraMgr>() is { } cameras) cameras.target = null;
    }
}

/// <summary>Follows the worm a little, and sees the whole board.</summary>
public sealed class CameraMgr : QuibCameras
{
    private const float Seconds = 0.5f;
    private const float Near = 5;

    /// <summary>Half of the height that the level needs.</summary>
    public float orthoSize = 7;

    /// <summary>How far it may stray from the middle of the board.</summary>
    public Vector2 leash;

    private Vector3 middle;

    /// <param name="center">What shall be in the middle of the picture.</param>
    public void Frame(Vector2 center, float size)
    {
        (middle, orthoSize) = (new(center, mainCam!.Transform.Position.Z), size);
        mainCam!.Transform.Position = middle;
        if (Root.Any<BgMgr>() is { } background) background.Frame(center, size);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        middle = mainCam!.Transform.Position;
    }

    public void CamAnim() => Zoom(Near / Ratio, orthoSize / Ratio, Seconds);

    /// <summary>Closer to the worm, which is at home; nothing comes into the picture that was not there.</summary>
    public void CamAnim2()
    {
        var size = MathF.Max(Near, orthoSize * 0.8f) / Ratio;
        if (target != null)
        {
            leash = MathF.Max(0, mainCam!.HalfHeight - size) * new Vector2(mainCam.Aspect, 1);
            var way = Vector2.Clamp((target.Position - middle).AsVector2(), -leash, leash);
            mainCam.Transform.MoveTo(middle + new Vector3(way, 0), Seconds);
        }

        Zoom(null, size, Seconds);
    }

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        var place = mainCam!.Transform.Position - middle;
        mainCam.Transform.Position = middle + new Vector3(Math.Clamp(place.X, -leash.X, leash.X), Math.Clamp(place.Y, -leash.Y, leash.Y), 0);
    }
}

/// <summary>The background, which comes a little closer at the end.</summary>
public sealed class BgMgr : QuibMonoSingleton<BgMgr>
{
    private const float Seconds = 1;
    private const float Closer = 1.1f;

    /// <summary>Half of the height that the picture is made for.</summary>
    private const float MadeFor = 7.3f;

    private Vector3 initScaler;

    private float Ratio => World.Device.ScreenSize.X / World.Device.ScreenSize.Y / 0.5625f;

    public void BgAnim()
    {
        Transform.LocalScale = initScaler * Closer / Ratio;
        Glide(1);
    }

    public void BgAnim2() => Glide(Closer);

    /// <summary>Fills the view of a level.</summary>
    public void Frame(Vector2 center, float halfHeight)
    {
        initScaler = new(halfHeight / MadeFor);
        Transform.Position = new(center, Transform.Position.Z);
    }

    protected override void OnCreate() => initScaler = Transform.LocalScale;

    private void Glide(float scale)
    {
        Transform.KillTweens();
        Transform.ScaleTo(initScaler * scale / Ratio, Seconds);
    }
}

public sealed class ScrollBackground : Quib.ScrollBackground;

public sealed class QuibLevelMgr : QuibLevels<GridWormQuibLevel>
{
    /// <summary>The level that is there is begun anew; it need not be built again.</summary>
    public override IEnumerator GenLevel(int index)
    {
        if (curLevel == null) return base.GenLevel(index);
        Root.Manager<GridMgr>()!.RevertSnapshotToIndex0();
        return Enumerable.Empty<object>().GetEnumerator();
    }
}
