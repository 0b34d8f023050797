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
        if (signs == null) return;
        signs.Highlight(signs.back);
        signs.ShowTut("undo");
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
    private const float Near = 4.4f;

    /// <summary>What share of the view is left when it is home.</summary>
    private const float AtHome = 0.66f;

    /// <summary>Half of the height that the level needs.</summary>
    public float orthoSize = 7;

    /// <summary>How far it may stray from the middle of the board.</summary>
    public Vector2 leash;

    private Vector3 middle;

    /// <param name="center">What shall be in the middle of the picture.</param>
    public void Frame(Vector2 center, float size)
    {
        middle = new(center, mainCam!.Transform.Position.Z);
        orthoSize = size;
        mainCam!.Transform.Position = middle;
        if (Root.Any<BgMgr>() is { } background) background.Frame(center, size);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        middle = mainCam!.Transform.Position;
    }

    public void CamAnim() => Zoom(Near / Ratio, orthoSize / Ratio, Seconds);

    public void CamAnim2() => Zoom(null, orthoSize * AtHome / Ratio, Seconds);

    /// <summary>The end is seen where it happens.</summary>
    public void GoTo(Vector3 place)
    {
        target = null;
        mainCam!.Transform.MoveTo(place with { Z = middle.Z }, 2 * Seconds).Ease(Ease.SineInOut);
    }

    protected override void OnLateUpdate()
    {
        if (target == null) return;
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
    private const float MadeFor = 7;

    private Vector3 initScaler;

    private float Ratio => World.Device.ScreenSize.X / World.Device.ScreenSize.Y / 0.5625f;

    public void BgAnim()
    {
        Transform.LocalScale = initScaler * Closer / Ratio;
        Glide(1);
    }

    public void BgAnim2() => Glide(Closer);

    /// <summary>Far away, it moves almost as far as the camera.</summary>
    public void GoTo(Vector3 place) =>
        Transform.MoveTo(Vector3.Lerp(Transform.Position, place with { Z = Transform.Position.Z }, 0.9f), Seconds).Ease(Ease.SineInOut);

    /// <summary>One of the places where it can be.</summary>
    public void Show(int place)
    {
        for (var i = 0; i < Transform.ChildCount; i++) Transform[i].Object.SetActive(i == place);
    }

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

public sealed class ConfigMgr : QuibConfig;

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
