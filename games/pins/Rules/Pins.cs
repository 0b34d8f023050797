using Quib;

namespace DiviveZeri.JaroPinPuzzle.Level;

/// <summary>Something of a level that can be touched.</summary>
public abstract class YuanbaoLevel_Touchable : YuanbaoLevel_Base
{
    public List<UI3D> ui3dArr = [];

    protected override void OnEnable()
    {
        foreach (var handle in ui3dArr) handle.ToUI();
    }

    protected override void OnStart() => ui3dArr.ForEach(Listen);

    protected override void OnDisable()
    {
        foreach (var handle in ui3dArr) handle.ToParent();
    }

    protected abstract void Listen(UI3D handle);
}

/// <summary>A pin that is pulled out once, along itself.</summary>
public sealed class YuanbaoLevel_SinglePin : YuanbaoLevel_Touchable
{
    public float duration = 0.6f;

    /// <summary>Where its ring is, seen from itself.</summary>
    public Vector2 pointFrom;

    /// <summary>Its tip.</summary>
    public Vector2 pointTo;

    public bool isFuncDone { get; private set; }

    public bool isFunctioning { get; private set; }

    public void OnFunc()
    {
        // Touched after the end, it would only be pulled when the next run begins, and be heard there.
        if (IsDestroyed || isFuncDone || isFunctioning || pointFrom == pointTo) return;
        isFunctioning = true;
        Root.Manager<QuibSfxMgr>()!.PlaySfxForAWhile("PullPin", 2);
        Root.Manager<VibrationMgr>()!.PlayPreset(HapticType.LightImpact);
        GameSigns.HideHint(World);
        var way = Transform.ToWorld(new(pointFrom, 0)) - Transform.ToWorld(new(pointTo, 0));
        Transform.MoveTo(Transform.Position + way, duration).Ease(Ease.QuadInOut).In(TweenPass.FixedStep)
            .OnDone(() => (isFuncDone, isFunctioning) = (true, false));
    }

    protected override void Listen(UI3D handle)
    {
        handle.onPointerClick += _ => Root.Manager<ProgressMgr>()!.WhenRunning(OnFunc);
        handle.onDrag += _ =>
        {
            if (Root.running) OnFunc();
        };
    }
}

/// <summary>A pin on a rail, which follows the finger.</summary>
public sealed class YuanbaoLevel_MovablePin : YuanbaoLevel_Touchable
{
    private Vector3 start;

    /// <summary>From one end of the rail to the other.</summary>
    public Vector2 offset;

    public float lerpSmoother = 10;

    public float targetPercent { get; private set; }

    public float curPercent { get; private set; }

    /// <summary>Back to where its rail begins.</summary>
    public void SetAsZero()
    {
        targetPercent = curPercent = 0;
        Transform.Position = start;
    }

    protected override void OnCreate() => start = Transform.Position;

    protected override void OnFixedUpdate()
    {
        if (MathF.Abs(targetPercent - curPercent) < 0.0005f) return;
        curPercent = Maths.Blend(curPercent, targetPercent, Clock.FixedStep * lerpSmoother);
        Transform.Position = start + new Vector3(offset * curPercent, 0);
    }

    protected override void Listen(UI3D handle) => handle.onDrag += finger =>
    {
        if (!Root.running || offset == default) return;
        GameSigns.HideHint(World);
        var camera = Root.Manager<CameraMgr>()!.mainCam!;
        var place = camera.ScreenToWorld(new(finger.Position, -camera.Transform.Position.Z)) - start;
        targetPercent = Math.Clamp(Vector2.Dot(new(place.X, place.Y), offset) / offset.LengthSquared(), 0, 1);
    };
}

/// <summary>The lesson of the first level: its first step pulls the first pin.</summary>
public sealed class Tutorial_level1 : QuibTutorial
{
    public override void Init()
    {
        base.Init();
        if (Root.Any<JaroPinPuzzleLevelMgr>() is not { curLevel: { } level } || tutorialSteps.Count == 0) return;
        var pin = level.singlePins[0];
        tutorialSteps[0].target = pin.Transform;
        tutorialSteps[0].onActionDone = () => Root.Manager<ProgressMgr>()!.WhenRunning(pin.OnFunc);
    }
}
