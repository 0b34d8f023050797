/*
 * Runs a tutorial by turning touches into gestures and comparing them with what the current step
 * asks for. Pointer events and the timers in OnUpdate fire triggers on a state machine; Follow
 * reacts to each new state and lets CompareCore complete or fail the step. BeginTutorial must come
 * first, as it builds the machine and rewinds curTutorial; Next and Pre then move through the
 * steps, and Loaded places the arrow, highlight and popup. A null fsm means that no tutorial is
 * under way, and touches then do nothing.
 */
using Quib.Fsm;

namespace Quib;

/// <summary>
/// Shows a player step by step what to do, and goes on when it is done. Its object lies over the screen and takes all touches until the
/// last step; then it is switched off.
/// </summary>
public sealed class TutorialMgr : QuibMonoSingleton<TutorialMgr>, IPointerDown, IPointerUp
{
    private const float HoldTime = 0.3f;
    private const float DoubleTime = 0.35f;
    private const float LongTime = 1.1f;

    /// <summary>
    /// doubleDown, dragEnd and moveEnd are only passed through: Follow fires tNext as soon as they
    /// are reached. Triggers also arrive in states that do not list them, such as tClickUp in
    /// default after a double touch.
    /// </summary>
    private static readonly (string From, string Trigger, string To)[] Gestures =
    [
        ("default", "tClickDown", "down"), ("down", "tClickUp", "default"), ("down", "tHold1", "holding1"), ("down", "tClickDouble", "doubleDown"),
        ("doubleDown", "tNext", "default"), ("holding1", "tClickUp", "dragEnd"), ("holding1", "tHold2", "move"), ("dragEnd", "tNext", "default"),
        ("move", "tClickUp", "moveEnd"), ("moveEnd", "tNext", "default"),
    ];

    public TutorialModule_Arrow? arrowModule;
    public TutorialModule_Highlighter? highlighterModule;
    public TutorialModule_Popup? popupModule;
    public QuibTutorial? curTutorial;
    public Action? onTutorialFinished;

    private NFsm? fsm;
    private float heldTime;
    /// <summary>
    /// Seconds spent on the step's place in holding1. Off the place it pauses and is not set back.
    /// </summary>
    private float restTime;
    private float totalTime;

    /// <summary>Left for the second touch of a double one; 0 when none is expected.</summary>
    private float doubleTime;

    /// <summary>The finger that touched last.</summary>
    public PointerEvent? eventData { get; private set; }

    /// <summary>Where the present step is, as a share of the screen.</summary>
    public Vector2 targetUvPos { get; private set; }

    public TutorialStep? curStep => curTutorial == null ? null : curTutorial.curStep;

    /// <summary>
    /// The fallback counts only while there is no current step.
    /// </summary>
    public float size => curStep?.size ?? 0.05f;

    public float power1 => curStep?.power1 ?? 0.7f;

    public float power2 => curStep?.power2 ?? 0.25f;

    public Camera? mainCam => Root.mainCam;

    /// <summary>
    /// Empty without a machine, so the state checks in OnUpdate simply fail if a tutorial ends
    /// halfway through a frame.
    /// </summary>
    public string curState => fsm?.State ?? "";

    public void BeginTutorial()
    {
        if (curTutorial == null) return;
        heldTime = 0;
        restTime = 0;
        totalTime = 0;
        doubleTime = 0;
        fsm = new("default");
        foreach (var (from, trigger, to) in Gestures) fsm.Configure(from).Permit(trigger, to);
        fsm.OnTransitioned(Follow);
        // Must precede Next: it copies the steps and sets the index to -1, so that Next lands on
        // step 0. With no steps, Next ends the tutorial at once, so onTutorialFinished has to be
        // set before BeginTutorial is called.
        curTutorial.Init();
        Log.Info($"Tutorial inited: {curTutorial.GetType().Name} ");
        Next();
    }

    public bool Next()
    {
        if (curTutorial != null && curTutorial.Next())
        {
            Loaded();
            return true;
        }

        // What the finger still does is not meant for a step.
        fsm = null;
        if (arrowModule != null) arrowModule.Hide();
        if (highlighterModule != null) highlighterModule.Hide();
        if (popupModule != null) popupModule.Hide();
        Object.SetActive(false);
        Log.Info("Tutorial is finished");
        // Comes last, so the handler finds the machine gone and the object switched off, and what
        // it switches on again stays on.
        onTutorialFinished.Tell();
        return false;
    }

    public bool Pre()
    {
        // The last step stays current after the end, so without the check of fsm one could step
        // back into a finished tutorial.
        if (fsm is null || curTutorial == null || !curTutorial.Pre()) return false;
        Loaded();
        return true;
    }

    /// <summary>Shows the present step.</summary>
    public void Loaded()
    {
        if (curStep is not { } step) return;
        var screen = World.Device.ScreenSize;
        step.GetPosition();
        // Under an overlay canvas, or without a main camera, the step's position is taken as
        // screen pixels; otherwise the camera projects it from the world.
        var point = step.target != null && step.target.Object.GetAbove<Canvas>(true) is { IsOverlay: true } || Root.mainCam is var camera && camera == null
            ? new(step.position, 0)
            : camera.WorldToScreen(new(step.position, 0));
        // On a screen of 1080 by 1920, the point (540, 480) becomes (0.5, 0.25).
        targetUvPos = new Vector2(point.X, point.Y) / screen;
        if (arrowModule != null) arrowModule.Set(step.hasArrow, module => module.SetTarget(targetUvPos, step.size));
        if (highlighterModule != null) highlighterModule.Set(step.hasHighlight, module => module.SetTarget(targetUvPos, step.size, step.power1, step.power2));
        // The index counts from 0, the text from 1: the first step shows "1." before its text.
        if (popupModule != null) popupModule.Set(step.hasPopup,
            module => module.ShowText(targetUvPos, step.size, $"{curTutorial!.currentStepIndex + 1}.{step.textInfo}"));
    }

    /// <summary>Whether a point of the screen is close enough to a place on it.</summary>
    public bool CampareWucha(Vector2 screenPos, Vector2 place, float wucha) => Vector2.Distance(screenPos / World.Device.ScreenSize, place) <= wucha;

    void IPointerDown.OnPointerDown(PointerEvent pointer)
    {
        // Whoever rests another one somewhere can go on.
        fsm?.TryFire("tClickUp");
        // Set between the two triggers: the release is judged where the former finger is, the new
        // touch where this one is.
        eventData = pointer;
        fsm?.TryFire("tClickDown");
        totalTime = 0;
    }

    void IPointerUp.OnPointerUp(PointerEvent pointer)
    {
        // A finger that another has replaced no longer counts; its release was already fired when
        // the newer one came down.
        if (pointer != eventData) return;
        fsm?.TryFire("tClickUp");
        totalTime = 0;
    }

    protected override void OnUpdate()
    {
        if (fsm is null) return;
        // Time is added only in this state, as the right side is not evaluated otherwise. Once 0.3
        // seconds are exceeded the touch is a hold, and can no longer be the first half of a
        // double one.
        if (curState == "down" && (heldTime += Clock.Delta) > HoldTime)
        {
            fsm.TryFire("tHold1");
            heldTime = 0;
            doubleTime = 0;
        }

        doubleTime = MathF.Max(0, doubleTime - Clock.Delta);
        // Starts counting after the hold is recognised, so a long press takes more than 0.3 + 1.1
        // = 1.4 seconds from the touch.
        if (curState == "holding1" && IsOnPlace() && (restTime += Clock.Delta) > LongTime)
        {
            restTime = 0;
            fsm.TryFire("tHold2");
        }

        if (curState is "down" or "holding1" or "doubleDown") totalTime += Clock.Delta;
        // Told on each update, even with no finger down, when the value is 0. In move the time
        // stands still.
        curStep?.onActionIng.Tell(totalTime);
    }

    /// <summary>
    /// Distance is measured in shares of width and height, so a size of 0.05 on 1080 by 1920
    /// reaches 54 pixels sideways but 96 up or down.
    /// </summary>
    private bool IsOnPlace() => eventData is not null && curStep is { } step && CampareWucha(eventData.Position, targetUvPos, step.size);

    private void Follow(Transition<string, string> step)
    {
        switch (step.Destination)
        {
            // Counted from the first touch, not its release: touches at 0 and 0.3 seconds make a
            // double one if the first was short, at 0 and 0.4 two single ones. The second touch is
            // compared as DoubleClick only, never as Click or Next.
            case "down" when doubleTime > 0:
                heldTime = 0;
                doubleTime = 0;
                CompareCore(TutorialActonTpe.DoubleClick);
                fsm?.TryFire("tClickDouble");
                break;
            // Judged on touching, without waiting for the release or for a possible second touch.
            case "down":
                heldTime = 0;
                doubleTime = DoubleTime;
                CompareCore(TutorialActonTpe.Click);
                // A step that waits for any touch is content with this one.
                CompareCore(TutorialActonTpe.Next);
                break;
            // Holding is enough for DragBegin; no movement is checked.
            case "holding1":
                restTime = 0;
                CompareCore(TutorialActonTpe.DragBegin);
                break;
            case "dragEnd":
                CompareCore(TutorialActonTpe.DragEnd);
                fsm?.TryFire("tNext");
                break;
            case "move":
                CompareCore(TutorialActonTpe.PressBegin);
                break;
            case "moveEnd":
                CompareCore(TutorialActonTpe.PressEnd);
                fsm?.TryFire("tNext");
                break;
            case "doubleDown":
                fsm?.TryFire("tNext");
                break;
            case "default":
                heldTime = 0;
                // A double touch was judged as such.
                if (step.Source != "doubleDown") curStep?.Fail();
                break;
        }

        Log.Info($"{step.Source} -> {step.Destination}  t:{step.Trigger} {eventData?.Position}");
    }

    /// <summary>Whether the present step is content with a gesture.</summary>
    public void CompareCore(TutorialActonTpe gesture)
    {
        // Before the level is running, or when the step asks for another gesture, nothing happens:
        // that is no failure.
        if (fsm is null || !Root.running || curStep is not { } step || step.actionType != gesture) return;
        // Next counts anywhere on the screen; the right gesture in the wrong place fails the step.
        if (gesture == TutorialActonTpe.Next || IsOnPlace()) step.Complete();
        else step.Fail();
    }
}
