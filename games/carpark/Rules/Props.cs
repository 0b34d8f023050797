namespace Curbline;

using Curbline.Gourdle;

/// <summary>Something beside the lot that does a little trick when it is tapped.</summary>
public interface EnvironmentProp
{
    void Tap();
}

/// <summary>Flickers now and then, and sways in the wind.</summary>
public sealed class TrafficLight : Component, EnvironmentProp
{
    private const float FlickerEvery = 5, SwayEvery = 10, TapPause = 2;

    public SceneObject? topColoredLight, middleColoredLight, bottomColoredLight;

    /// <summary>What is seen instead of them while they are out. Not needed where a dark glass lies below.</summary>
    public SceneObject? topGrayLight, middleGrayLight, bottomGrayLight;

    private Animator animator = null!;
    private float lastTimeLightFlicked;
    private float lastTimeSlightRotation;
    private float lastTimeTap;

    public void Tap()
    {
        if (Clock.Time - lastTimeTap < TapPause) return;
        lastTimeTap = Clock.Time;
        animator.Trigger("Tap Rotation Trigger");
    }

    protected override void OnCreate()
    {
        animator = Get<Animator>()!;
        lastTimeLightFlicked = lastTimeSlightRotation = lastTimeTap = Clock.Time;
    }

    protected override void OnUpdate()
    {
        var now = Clock.Time;
        if (now - lastTimeLightFlicked >= FlickerEvery)
        {
            lastTimeLightFlicked = now;
            if (World.Dice.Chance(0.5f))
            {
                if (World.Dice.Value > 0.66f) Flicker(topColoredLight, topGrayLight);
                else if (World.Dice.Value > 0.33f) Flicker(middleColoredLight, middleGrayLight);
                else Flicker(bottomColoredLight, bottomGrayLight);
            }
        }

        if (now - lastTimeSlightRotation < SwayEvery || now - lastTimeTap < TapPause) return;
        lastTimeSlightRotation = now;
        if (World.Dice.Chance(0.5f)) animator.Trigger("Slight Rotation Trigger");
    }

    private void Flicker(SceneObject? lamp, SceneObject? gray)
    {
        Switch(false);
        CallLater(() => Switch(true), 1);

        void Switch(bool on)
        {
            if (lamp != null) lamp.SetActive(on);
            if (gray != null) gray.SetActive(!on);
        }
    }
}

/// <summary>Its arrows turn by themselves now and then; each tap turns the top one further.</summary>
public sealed class ArrowSign : Component, EnvironmentProp
{
    private const float MoveEvery = 30;

    private static readonly string[] TopTriggers = ["Top Arrow First Trigger", "Top Arrow Second Trigger", "Top Arrow Third Trigger",
        "Top Arrow Fourth Trigger"];

    private Animator animator = null!;
    private int arrowState;
    private float lastTime;
    private float lastTimeBottomArrows;

    public void Tap()
    {
        var pause = arrowState is 1 or 2 ? 1 : 2;
        if (Clock.Time - lastTime < pause) return;
        lastTime = Clock.Time;
        animator.Trigger(TopTriggers[arrowState]);
        arrowState = (arrowState + 1) % TopTriggers.Length;
    }

    protected override void OnCreate()
    {
        animator = Get<Animator>()!;
        lastTime = lastTimeBottomArrows = Clock.Time;
    }

    protected override void OnUpdate()
    {
        if (Clock.Time - lastTimeBottomArrows < MoveEvery) return;
        lastTimeBottomArrows = Clock.Time;
        if (World.Dice.Chance(0.5f)) return;
        animator.Trigger(World.Dice.Value > 0.5f ? "Bottom Arrow Trigger" : "Middle Arrow Trigger");
    }
}

/// <summary>Falls down at the first tap, and stays so.</summary>
public sealed class BuildingSign : Component, EnvironmentProp
{
    private const float FallSeconds = 0.4f;

    /// <summary>Rises where it falls.</summary>
    public SceneObject? dust;

    private bool hasFallen;

    public void Tap()
    {
        if (hasFallen) return;
        hasFallen = true;
        Get<Animator>()!.Trigger("Has Fallen Trigger");
        if (dust != null) CallLater(() => dust.SetActive(true), FallSeconds);
    }
}

/// <summary>Switches its object off some time after it was switched on.</summary>
public sealed class DelayedObjectDisabler : Component
{
    public float delay;

    private TweenCase? waiting;

    protected override void OnEnable() => waiting = Tween.DelayedCall(delay, () => Object.SetActive(false));

    protected override void OnDisable() => waiting?.Kill();
}
