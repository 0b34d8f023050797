/*
 * Guides the player through chosen levels, one swipe of one car at a time. Init loads the steps of
 * a level, and Teach frees only the car of the current step and starts the pointer. Input code is
 * expected to ask Approve about a swipe and to call NextStep when the step is done, which leads to
 * Teach again or to End. Active and CurrentStepId change together: the id is a valid index while
 * Active is true and -1 otherwise.
 */
using System.Collections;

namespace Curbline;

using Curbline.Gourdle;

/// <summary>The levels that are taught.</summary>
public sealed class TutorialDatabase : Asset
{
    public List<TutorialInfo> tutorials = [];

    /// <summary>
    /// Gives the first match, or null for a level that is not taught.
    /// </summary>
    public TutorialInfo? GetTutorial(Level level) => tutorials.Find(tutorial => tutorial.level == level);
}

[Stored]
public sealed class TutorialInfo
{
    public Level? level;
    public List<TutorialStep> steps = [];
}

/// <param name="carId">Its place among the cars of the level.</param>
[Stored]
public record struct TutorialStep(int carId, SwipeDirection direction);

public enum SwipeDirection
{
    Left,
    Top,
    Right,
    Down,
}

/// <summary>Teaches a level swipe by swipe: one car can be touched, and a hand shows the way.</summary>
public sealed class TutorialController : Component
{
    private static readonly PerGame<bool> sharedActive = new();
    private static readonly PerGame<int> sharedCurrentStepId = new();

    private const float FadeSeconds = 0.5f, WaySeconds = 1.5f, PauseSeconds = 2;

    private static TutorialController instance => Only<TutorialController>.Instance!;

    public TutorialDatabase database = null!;
    public Canvas tutorialCanvas = null!;
    public Image pointerImage = null!;

    /// <summary>Lies under the pointer and shows where it is going: to the right, before it is turned.</summary>
    public CanvasGroup? way;

    /// <summary>
    /// Cars are looked up once, in Init; FollowNewCars must replace them when the level's cars are
    /// made anew.
    /// </summary>
    private readonly List<(MovableController Movable, SwipeDirection Direction)> steps = [];
    /// <summary>
    /// The pointer tween now running. Whoever starts another kills this one first, or both would
    /// work on the same image.
    /// </summary>
    private TweenCase? pointerCase;

    public static bool Active
    {
        get => sharedActive.Value;
        private set => sharedActive.Value = value;
    }

    /// <summary>-1 when nothing is taught.</summary>
    public static int CurrentStepId
    {
        get => sharedCurrentStepId.Value;
        private set => sharedCurrentStepId.Value = value;
    }

    /// <summary>
    /// The cars of the level must exist already, as each step fetches its car by id. A level
    /// without a tutorial gets its cars released instead.
    /// </summary>
    public static void Init(Level level)
    {
        instance.steps.Clear();
        var tutorial = instance.database.GetTutorial(level);
        Active = tutorial is not null;
        CurrentStepId = Active ? 0 : -1;
        instance.tutorialCanvas.Enabled = Active;
        if (tutorial is null)
        {
            LevelObjectsSpawner.ResetInteractables();
            return;
        }

        foreach (var (carId, direction) in tutorial.steps) instance.steps.Add((LevelObjectsSpawner.GetCar(carId), direction));
        instance.Teach();
        UIController.SetReplayButtonVisibility(false);
        UIController.SetSkipButtonVisibility(false);
    }

    /// <param name="inputDelta">From where the finger is to where it came down.</param>
    public static bool Approve(Vector2 inputDelta) => instance.steps[CurrentStepId].Direction == (MathF.Abs(inputDelta.X) > MathF.Abs(inputDelta.Y)
        ? inputDelta.X > 0 ? SwipeDirection.Left : SwipeDirection.Right
        : inputDelta.Y > 0 ? SwipeDirection.Down : SwipeDirection.Top);

    public static void NextStep()
    {
        // Stops the endless pointer loop first, so that it does not fade the hand in again during
        // the fade below.
        instance.StopRoutines();
        instance.pointerCase?.Kill();
        instance.ShowWay(0);
        // Moves on at once, while the next car is freed only after the fade. With two steps the id
        // goes from 0 to 1, then reaches 2, which ends the lesson and sets it to -1.
        CurrentStepId++;
        Active = CurrentStepId < instance.steps.Count;
        if (!Active) CurrentStepId = -1;
        instance.pointerCase = instance.pointerImage.DOFade(0, FadeSeconds).OnComplete(() =>
        {
            if (Active) instance.Teach();
            else instance.End();
        });
    }

    /// <summary>Others have taken the places of the cars that it speaks of.</summary>
    public static void FollowNewCars()
    {
        if (!Active) return;
        var steps = instance.steps;
        // Steps already done are left alone. A car is recognised by equal Data, and a step without
        // a match keeps the car it had.
        for (var i = CurrentStepId; i < steps.Count; i++)
        {
            foreach (var car in LevelObjectsSpawner.Movables)
                if (car.Data.Equals(steps[i].Movable.Data)) steps[i] = (car, steps[i].Direction);
        }

        // Starts the pointer again, because its path was worked out from the old car.
        instance.Teach();
    }

    protected override void OnCreate()
    {
        Only<TutorialController>.Instance = this;
        Active = false;
        CurrentStepId = -1;
    }

    private void Teach()
    {
        // Teach may be called while a pointer loop still runs; without this two loops would move
        // the same hand.
        StopRoutines();
        pointerCase?.Kill();
        LevelObjectsSpawner.SetInteractables(steps[CurrentStepId].Movable);
        StartRoutine(PointerAnimation(), rests: false);
    }

    private void End()
    {
        tutorialCanvas.Enabled = false;
        LevelObjectsSpawner.ResetInteractables();
        // The skip button, hidden by Init, comes back only if there are cars left to move.
        if (!LevelObjectsSpawner.IsMovablesEmpty) UIController.SetSkipButtonVisibility(true);
    }

    /// <summary>From one end of the car to the other, the way it should go.</summary>
    private IEnumerator PointerAnimation()
    {
        var (car, direction) = steps[CurrentStepId];
        var start = PlaceOf(car.BackPosition);
        var end = PlaceOf(car.ForwardPosition);
        // Cars can also leave backwards. If the way from back to front runs against the swipe, the
        // ends are swapped: for Left with the back at 100 and the front at 400, the hand goes from
        // 400 to 100.
        var isWrong = direction switch
        {
            SwipeDirection.Left => end.X > start.X,
            SwipeDirection.Top => end.Y < start.Y,
            SwipeDirection.Right => end.X < start.X,
            _ => end.Y > start.Y,
        };
        if (isWrong) (start, end) = (end, start);
        if (way != null)
        {
            var place = (Rectangle)way.Transform;
            (place.AnchoredPosition, place.Size) = (start, new(Vector2.Distance(start, end), place.Size.Y));
            // The strip is stretched to the distance and turned from pointing right. From (0, 0)
            // to (0, 200) it becomes 200 long and is turned by 90 degrees.
            place.LocalEuler = new(0, 0, MathF.Atan2(end.Y - start.Y, end.X - start.X) * 180 / MathF.PI);
            ShowWay(1);
        }

        // Runs until StopRoutines. The path is fixed before the loop, so a car that moves needs a
        // new Teach.
        while (true)
        {
            pointerImage.Rectangle.AnchoredPosition = start;
            pointerCase = pointerImage.DOFade(1, FadeSeconds);
            yield return Wait.Seconds(FadeSeconds);
            pointerCase = pointerImage.Rectangle.DOAnchoredPosition(new(end, 0), WaySeconds).SetEasing(Ease.Type.SineInOut);
            yield return Wait.Seconds(WaySeconds);
            pointerCase = pointerImage.DOFade(0, FadeSeconds);
            // The fade-out is part of this pause: the hand is gone for 1.5 s, and a round takes 4
            // s.
            yield return Wait.Seconds(PauseSeconds);
        }
    }

    private void ShowWay(float opacity)
    {
        if (way != null) way.DOFade(opacity, FadeSeconds);
    }

    /// <summary>
    /// Turns a point in the world, raised by one unit, into a place on the canvas by way of its
    /// share of the screen. Pixel (540, 960) of 1080 by 1920 is one half each way, so on an area of
    /// 720 by 1280 it gives (360, 640).
    /// </summary>
    private Vector2 PlaceOf(Vector3 end)
    {
        var camera = CameraController.MainCamera;
        var seen = camera.WorldToScreen(end + Vector3.UnitY);
        return new Vector2(seen.X, seen.Y) / camera.PixelSize * tutorialCanvas.Rectangle.Area.Size;
    }
}
